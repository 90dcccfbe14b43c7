// @vitest-environment happy-dom
// How a gauntlet ends for its guest. The document, the arena and the screens are played by the test.
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { realBackend } from '../../../base/backend/testing/real-backend';
import { toast } from '../../../base/ui/overlays';
import type { PickRecord } from '../../../game/meta/ranked/picks';
import type { MatchResultState } from '../../../game/meta/result-state';
import { SPECIES_IDS } from '../../../game/rules/creatures';
import { book, callOff } from '../booking';
import { closeMatch, followPhases } from '../net/phases';
import { playOnline } from './online';

vi.mock('../booking', () => ({ stake: () => true, holdMatchLock() {}, book: vi.fn(), callOff: vi.fn() }));
vi.mock('../net/phases', () => ({ followPhases: vi.fn(), closeMatch: vi.fn(), writeRounds() {} }));
vi.mock('../screens/reveal', () => ({ showMapReveal() {} }));
vi.mock('../screens/draft', () => ({ showBanScreen() {} }));
vi.mock('../results', () => ({}));
vi.mock('../screens/gauntlet', () => ({
  showGauntletHUD: () => () => {},
  async showRankedVsIntro() {},
  async showKOTransition() {},
}));
vi.mock('../../../base/ui/navigation', () => ({ menusAreShown: () => false }));
vi.mock('../../../base/ui/overlays', () => ({ toast: vi.fn(), topLayer() {} }));

const TEAM = SPECIES_IDS.slice(0, 3).map((sp): PickRecord => ({ uid: sp, sp, lvl: 3, stage: 0 }));
const HOST_WINS: MatchResultState = {
  fighters: [],
  mySlot: 1,
  over: true,
  winner: 0,
  winningTeam: -1,
  t: 9,
  na: 1,
};
const LONGER_THAN_ANY_LIMIT = 60_000;

type Battle = Awaited<ReturnType<typeof battle>>;

beforeEach(() => vi.clearAllMocks());
afterEach(() => vi.useRealTimers());

async function battle() {
  const backend = await (await realBackend()).player();
  vi.useFakeTimers();
  const net = { role: 'guest', players: [TEAM[0], TEAM[0]], close() {} };
  const [connectGuest, runNetLoop] = [vi.fn().mockResolvedValue(net), vi.fn()];
  const unused = vi.fn();
  const arena = {
    ...{
      connectGuest,
      runNetLoop,
      attachView: unused,
      showMatchScreen: unused,
      exitMatch: unused,
      hostBasics: unused,
    },
    ...{ watchMatchSpectators: unused, ritualCardHit: unused, createReadyPanel: unused },
  };
  playOnline(
    { arena, searchAgain() {} },
    { backend, matchId: 'm', side: 'p2', rival: { uid: 'host', name: 'Ann', rp: 0 } },
  );
  const [[, , document]] = vi.mocked(followPhases).mock.calls;
  void document.ban(TEAM, 0);
  document.fight(TEAM, TEAM);
  await vi.advanceTimersByTimeAsync(0);
  async function startRound(ownPick = 0) {
    net.players[1] = TEAM[ownPick];
    connectGuest.mock.calls[0][0].onStart();
    await vi.advanceTimersByTimeAsync(0);
    return runNetLoop.mock.lastCall?.[1];
  }
  const backendNames = (winner: string | null) => vi.mocked(closeMatch).mockResolvedValue(winner);
  backendNames(backend.uid);
  return { document, net, startRound, backendNames };
}

it.each<[string, (battle: Battle) => unknown, 'win' | 'loss' | RegExp]>([
  ['the peers never connect', () => {}, /connect to your rival/],
  ['the host leaves a round', async ({ startRound }) => (await startRound()).onMatchLost('left'), 'win'],
  [
    'the host never starts the next round',
    async ({ startRound }) => (await startRound()).onMatchEnd(HOST_WINS),
    'win',
  ],
  [
    'the host gives up',
    async ({ startRound, document }) => (await startRound()) && document.onClosed(true, false),
    'win',
  ],
  ['the player quits', async ({ startRound }) => (await startRound()).onMatchLost('quit'), 'loss'],
  [
    'the player goes offline',
    async ({ startRound, backendNames }) => backendNames(null) && (await startRound()).onMatchLost('drop'),
    'loss',
  ],
  [
    'the host claims a win that the rounds deny',
    async ({ startRound, document }) => (await startRound()) && document.onClosed(false, false),
    /disagrees/,
  ],
  [
    'the host fields another creature',
    ({ startRound, net }) => net.players.fill({ ...TEAM[0], lvl: 11 }) && startRound(),
    /disagrees/,
  ],
  [
    'the document closes before the last round has',
    async ({ startRound, document }) => {
      for (const pick of [0, 1]) (await startRound(pick)).onMatchEnd(HOST_WINS);
      const last = await startRound(2);
      document.onClosed(false, false);
      last.onMatchEnd(HOST_WINS);
    },
    'loss',
  ],
])('ends once when %s', async (_, happen, ending) => {
  await happen(await battle());
  await vi.advanceTimersByTimeAsync(LONGER_THAN_ANY_LIMIT);
  vi.useRealTimers();
  const isVoid = ending instanceof RegExp;
  expect(vi.mocked(book).mock.calls).toEqual(isVoid ? [] : [['m', ending === 'win']]);
  expect(callOff).toHaveBeenCalledTimes(Number(isVoid));
  if (isVoid) expect(toast).toHaveBeenCalledExactlyOnceWith(expect.stringMatching(ending), expect.anything());
});
