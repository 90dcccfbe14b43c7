// @vitest-environment happy-dom
// How a gauntlet ends on either side. The document, the link, the arena and the screens are played by the test.
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { BackendError } from '../../../base/backend';
import { realBackend } from '../../../base/backend/testing/real-backend';
import type { DuelNetStatus } from '../../../base/net/transport';
import { toast } from '../../../base/ui/overlays';
import type { PickRecord } from '../../../game/meta/ranked/picks';
import type { Ending, Settlement } from '../../../game/meta/ranked/settle';
import type { MatchResultState } from '../../../game/meta/result-state';
import { SPECIES_IDS } from '../../../game/rules/creatures';
import { book, callOff } from '../booking';
import type { Side } from '../net/pairing';
import { answersCall, closeMatch, followPhases } from '../net/phases';
import { showRankedResults } from '../results';
import { playOnline } from './online';

// `book` and `callOff` are the two ways a match can end here, so `expectOneEnding` reads the
// result from their calls. `stake` answers true, which lets the match go on.
vi.mock('../booking', () => ({ stake: () => true, book: vi.fn(), callOff: vi.fn() }));
// `followPhases` only records its arguments; `battle` takes the handlers from that record and
// plays the document itself. `closeMatch` and `answersCall` get their behaviour from `rivalIs`.
vi.mock('../net/phases', () => ({
  followPhases: vi.fn(),
  closeMatch: vi.fn(),
  answersCall: vi.fn(),
  tellArrival() {},
  writeRounds() {},
}));
vi.mock('../screens/reveal', () => ({ showMapReveal() {} }));
vi.mock('../screens/draft', () => ({ showBanScreen() {} }));
vi.mock('../results', () => ({ showRankedResults: vi.fn() }));
vi.mock('../../../base/net/document-signal', () => ({
  documentSignal: () => ({ async connect() {}, close() {} }),
}));
vi.mock('../../../base/net/transport', () => ({
  DuelHost: class {
    /**
     * The host builds its own net object, so the fake's members are copied onto it. The `players`
     * array stays shared, and a later write to `net.players[1]` reaches the host too.
     */
    constructor(listeners: Listeners) {
      link.listeners = listeners;
      Object.assign(this, link.net);
    }
  },
}));
vi.mock('../screens/gauntlet', () => ({
  showGauntletHUD: () => () => {},
  async showRankedVsIntro() {},
  async showKOTransition() {},
}));
vi.mock('../../../base/ui/navigation', () => ({ menusAreShown: () => false }));
vi.mock('../../../base/ui/overlays', () => ({ toast: vi.fn(), topLayer() {} }));

const TEAM = SPECIES_IDS.slice(0, 3).map((sp): PickRecord => ({ uid: sp, sp, lvl: 3, stage: 0 }));
/**
 * Vitest moves `vi.mock` factories above the imports, so the state that the `DuelHost` factory
 * closes over has to be hoisted with them.
 */
const link = vi.hoisted((): { net: object; listeners?: Listeners } => ({ net: {} }));
/**
 * Slot 0 is the host's seat and slot 1 the guest's, the same numbers as `ownSeat` in `battle`.
 * `winner` names a slot, so this state is a lost round for the guest.
 */
const HOST_WINS: MatchResultState = {
  fighters: [],
  mySlot: 1,
  over: true,
  winner: 0,
  winningTeam: -1,
  seconds: 9,
};
const GUEST_WINS: MatchResultState = { ...HOST_WINS, mySlot: 0, winner: 1 };
/**
 * Run off on the fake clock before anything is counted, so that a second ending which comes late
 * still shows up.
 */
const LONGER_THAN_ANY_LIMIT = 60_000;
const TOGETHER_MS = 5000;

type Battle = Awaited<ReturnType<typeof battle>>;
/**
 * An `Ending` must be booked. A pattern stands for a match that is called off, and has to match
 * the toast that tells why.
 */
type Outcome = Ending | RegExp;
type Round = Record<'onRoundDecided' | 'onMatchEnd', (state: MatchResultState) => void>;

interface Listeners {
  onStart(): void;
  onStatus(status: DuelNetStatus): void;
}

// The settlement carries nothing but `won`, true just for the ending 'won'; the cast covers the
// fields left out.
beforeEach(() => {
  vi.clearAllMocks();
  const settled = (won: boolean): Pick<Settlement, 'won'> => ({ won });
  vi.mocked(book).mockImplementation((_, ending) => settled(ending === 'won') as Settlement);
});
// `expectOneEnding` goes back to real timers as well, but a test that fails before it would leave
// the fake ones to the next.
afterEach(() => vi.useRealTimers());

/**
 * Runs `playOnline` up to the first moment of the gauntlet and returns the handles by which a test
 * plays the rest: `document` for the match document, `hear` for the link's status, `line` for its
 * clock, and `startRound`. The guest's side is the default.
 */
async function battle(side: Side = 'p2') {
  // The backend is set up in real time. After the next line the clock moves only when a test
  // advances it.
  const backend = await (await realBackend()).player();
  vi.useFakeTimers();
  const [ownSeat, role] = side === 'p1' ? [0, 'host'] : [1, 'guest'];
  const unused = vi.fn();
  const line = { isUp: true };
  const net = {
    role,
    players: [TEAM[0], TEAM[0]],
    guestsPending: 0,
    getRenderState: () => ({ fighters: [{ bot: false }, { bot: false }] }),
    close: unused,
    // A link that is up shows a clock that runs with the fake time. Once `isUp` is false it stands
    // at 0, which is how a test makes the rival fall silent.
    get matchTime() {
      return line.isUp ? Date.now() : 0;
    },
  };
  // `net` itself is the target, so the `matchTime` getter stays live for the guest, who gets this
  // very object.
  link.net = Object.assign(net, { start: unused, hostStart: unused, restartHost: unused });
  const runNetLoop = vi.fn();
  const connectGuest = vi.fn().mockImplementation(async (listeners: Listeners) => {
    link.listeners = listeners;
    return net;
  });
  const arena = {
    connectGuest,
    runNetLoop,
    attachView: unused,
    showMatchScreen: unused,
    exitMatch: unused,
    hostBasics: unused,
    admitLatecomers: unused,
    ritualCardHit: unused,
    createReadyPanel: unused,
  };
  playOnline(
    { arena, searchAgain() {} },
    { backend, matchId: 'm', side, rival: { uid: 'rival', name: 'Ann', rp: 0 } },
  );
  // `playOnline` calls `followPhases` before it returns, so the handlers are there already. The
  // local name hides the page's `document` inside `battle`.
  const [[, , document]] = vi.mocked(followPhases).mock.calls;
  // `ban` marks the match as counting before its first await, so it need not be awaited. Without
  // this call a cut-off would not count as leaving.
  void document.ban(TEAM, 0);
  document.fight(TEAM, TEAM);
  await vi.advanceTimersByTimeAsync(0);
  // Puts the player's creature into their own seat, tells of the start, and returns the callbacks
  // handed to `runNetLoop`. The loser of a round fields the next creature while the winner stays,
  // so `ownPick` goes up only with the player's defeats.
  async function startRound(ownPick = 0) {
    // Only the own seat is written. A test that has filled both seats with a foreign creature
    // therefore leaves it on the rival's seat alone.
    net.players[ownSeat] = TEAM[ownPick];
    link.listeners?.onStart();
    await vi.advanceTimersByTimeAsync(0);
    return runNetLoop.mock.lastCall?.[1];
  }
  const hear = (status: DuelNetStatus) => link.listeners?.onStatus(status);
  /** As the backend has it: only the one who has stayed can win. */
  function rivalIs(answer: 'there' | 'gone' | 'out of reach'): void {
    vi.mocked(answersCall).mockImplementation(async () => {
      if (answer === 'out of reach') throw new BackendError('unavailable');
      return answer === 'there';
    });
    // With the rival 'there', a claim that names this player as winner changes nothing; a close
    // that names the rival or nobody goes through. In the other two cases each close is told back
    // at once through `onClosed`.
    vi.mocked(closeMatch).mockImplementation(async (_, __, winner) => {
      if (answer !== 'there' || winner !== backend.uid) document.onClosed(winner, false);
    });
  }
  rivalIs('gone');
  return { uid: backend.uid, document, net, line, startRound, rivalIs, hear };
}

/**
 * For 'won' the only booking must be ['m', 'won'] with no `callOff`. For a pattern there must be
 * no booking and exactly one `callOff`, as `Number(true)` is 1.
 */
async function expectOneEnding(ending: Outcome): Promise<void> {
  await vi.advanceTimersByTimeAsync(LONGER_THAN_ANY_LIMIT);
  vi.useRealTimers();
  const isVoid = ending instanceof RegExp;
  expect(vi.mocked(book).mock.calls).toEqual(isVoid ? [] : [['m', ending]]);
  expect(callOff).toHaveBeenCalledTimes(Number(isVoid));
  if (isVoid) expect(toast).toHaveBeenLastCalledWith(expect.stringMatching(ending), expect.anything());
}

const together = () => vi.advanceTimersByTimeAsync(TOGETHER_MS);

/**
 * Here `document` is the page's own. Only the `hidden` property changes, and no visibility event
 * is sent, so code under test has to read the property to notice.
 */
async function lookAway(ms: number): Promise<void> {
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  await vi.advanceTimersByTimeAsync(ms);
  hidden.mockRestore();
}

// Each case gets a fresh guest's battle, does its harm, and names the one ending that may follow.
// Unless a case says otherwise, the rival is 'gone' and a claim to win goes through.
it.each<[string, (battle: Battle) => unknown, Outcome]>([
  ['the host never comes', () => {}, 'won'],
  ['the peers cannot connect', ({ rivalIs }) => rivalIs('there'), /connect to your rival/],
  [
    'the host falls silent in a round',
    async ({ startRound, line }) => {
      await startRound();
      line.isUp = false;
    },
    'won',
  ],
  ['the host leaves a round', async ({ startRound }) => (await startRound()).onMatchLost('left'), 'won'],
  [
    'the link breaks, and the host is still there',
    async ({ startRound, rivalIs }) => {
      rivalIs('there');
      (await startRound()).onMatchLost('drop');
    },
    /connect to your rival/,
  ],
  [
    'the host gives up',
    async ({ startRound, document, uid }) => (await startRound()) && document.onClosed(uid, false),
    'won',
  ],
  ['the player quits', async ({ startRound }) => (await startRound()).onMatchLost('quit'), 'left'],
  [
    'the player goes offline',
    async ({ startRound, rivalIs, line }) => {
      rivalIs('out of reach');
      line.isUp = false;
      (await startRound()).onMatchLost('drop');
    },
    'left',
  ],
  [
    'the host has won while this device slept',
    async ({ startRound, document }) => {
      await startRound();
      await together();
      // Moving the system time runs no timers, just as on a device that sleeps: the clock is 40 s
      // ahead, and nothing has happened in between.
      vi.setSystemTime(Date.now() + 40_000);
      document.onClosed('rival', false);
    },
    'left',
  ],
  [
    'nobody has answered for a player who looked away, though the two heard each other',
    async ({ startRound, document }) => {
      await startRound();
      await together();
      // The close names the rival but does not say that it was fought out, so 20 s out of sight
      // end as 'left'. The next case is hidden for only 8 s and hears of a fought-out win, which
      // is disputed.
      await lookAway(20_000);
      document.onClosed('rival', false);
    },
    'left',
  ],
  [
    'the host claims more rounds than a short look away can have hidden',
    async ({ startRound, document }) => {
      await startRound();
      await together();
      await lookAway(8000);
      document.onClosed('rival', true);
    },
    /disagrees/,
  ],
  [
    'the host sleeps again and again, and is always back in time',
    async ({ startRound, rivalIs, line }) => {
      rivalIs('there');
      await startRound();
      // Twelve naps of 11 s with 1 s of link after each make 144 s, and no single silence is
      // longer than 11 s. As the rival is 'there', the match may not end in a win.
      for (let nap = 0; nap < 12; nap++) {
        line.isUp = false;
        await vi.advanceTimersByTimeAsync(11_000);
        line.isUp = true;
        await vi.advanceTimersByTimeAsync(1000);
      }
    },
    /connect to your rival/,
  ],
  [
    'the host claims a win that the rounds deny',
    async ({ startRound, document }) => {
      await startRound();
      await together();
      document.onClosed('rival', true);
    },
    /disagrees/,
  ],
  [
    'the host claims all three rounds before the first has begun',
    ({ document }) => document.onClosed('rival', true),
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
      // Two rounds are lost and the third is running when the document closes. The round's own end
      // comes after that, and the match must still be booked just once.
      for (const pick of [0, 1]) endRound(await startRound(pick), HOST_WINS);
      const last = await startRound(2);
      await together();
      document.onClosed('rival', true);
      endRound(last, HOST_WINS);
    },
    'lost',
  ],
  [
    'two rounds went by while this device slept',
    async ({ startRound }) => {
      await startRound();
      // The own creature goes from the first straight to the third, so the first two must have
      // fallen unseen. With this round that makes three defeats.
      endRound(await startRound(2), HOST_WINS);
    },
    'lost',
  ],
])('ends once for the guest when %s', async (_, happen, ending) => {
  await happen(await battle());
  await expectOneEnding(ending);
});

it.each<[string, (battle: Battle) => unknown, Outcome]>([
  [
    'the guest falls silent',
    async ({ startRound, hear }) => (await startRound()) && hear('opponent-bot'),
    'won',
  ],
  [
    'a bot wins for a guest who is gone',
    async ({ startRound, hear, net }) => {
      const round = await startRound();
      hear('opponent-bot');
      net.getRenderState = () => ({ fighters: [{ bot: false }, { bot: true }] });
      endRound(round, GUEST_WINS);
    },
    'won',
  ],
  [
    'a bot loses the last round for a guest who is cut off, and still there',
    async ({ startRound, hear, rivalIs, net }) => {
      rivalIs('there');
      // The host keeps the first creature and the guest's seat moves on, so the guest loses three
      // times. A bot sits there only for the last, and with the guest 'there' that is not enough
      // for a win.
      for (const pick of [0, 1, 2]) {
        net.players[1] = TEAM[pick];
        const round = await startRound();
        if (pick === 2) hear('opponent-bot');
        endRound(round, HOST_WINS);
      }
    },
    /connect to your rival/,
  ],
  [
    'the guest comes back and wins',
    async ({ startRound, hear }) => {
      for (const pick of [0, 1, 2]) {
        const round = await startRound(pick);
        // The bot takes over and hands back within the round, so the guest's three wins count as
        // their own.
        for (const status of ['opponent-bot', 'opponent-back'] as const) hear(status);
        endRound(round, GUEST_WINS);
      }
    },
    'lost',
  ],
  [
    'the guest leaves between two rounds',
    async ({ startRound, hear }) => {
      endRound(await startRound(), GUEST_WINS);
      hear('peer-left');
    },
    'won',
  ],
])('ends once for the host when %s', async (_, happen, ending) => {
  await happen(await battle('p1'));
  await expectOneEnding(ending);
});

/**
 * The order matters: a round is decided first, and only then does its match end. The booking is
 * due at the first of the two.
 */
function endRound({ onRoundDecided, onMatchEnd }: Round, state: MatchResultState): void {
  onRoundDecided(state);
  onMatchEnd(state);
}

it('books the match as soon as its last round is over, and who leaves that end tells the rival the truth', async () => {
  const { startRound, net, uid } = await battle();
  for (const pick of [0, 1]) {
    // The guest wins each round, so it is the host's seat that moves on while `startRound()` keeps
    // the own first creature.
    net.players[0] = TEAM[pick];
    const round = await startRound();
    round.onRoundDecided(GUEST_WINS);
    round.onMatchEnd(GUEST_WINS);
  }
  net.players[0] = TEAM[2];
  const last = await startRound();
  expect(book).not.toHaveBeenCalled();
  last.onRoundDecided(GUEST_WINS);
  expect(book).toHaveBeenCalledExactlyOnceWith('m', 'won');
  // Leaving the end screen after the booking still names this player as the winner in the
  // document, and books nothing more.
  last.onMatchLost('quit');
  expect(vi.mocked(closeMatch).mock.lastCall?.slice(1)).toEqual(['m', uid]);
  expect(book).toHaveBeenCalledOnce();
});

it.each([
  ['a loser who looked away a moment before the last blow', HOST_WINS, 1000, true],
  ['a loser who has put the phone away by then', HOST_WINS, 1000, false],
  ['the winner of a very short round', GUEST_WINS, 0, true],
])('tells %s of all rounds, though the document closes first', async (_, state, awayMs, seesEnd) => {
  const { startRound, document, net, uid } = await battle();
  const won = state === GUEST_WINS;
  for (const pick of [0, 1]) {
    // The winner's rival goes through the creatures 0, 1, 2 while the own one stays. For a loser
    // it is the other way round.
    net.players[0] = TEAM[won ? pick : 0];
    endRound(await startRound(won ? 0 : pick), state);
  }
  net.players[0] = TEAM[won ? 2 : 0];
  const last = await startRound(won ? 0 : 2);
  if (awayMs) await together();
  await lookAway(awayMs);
  document.onClosed(won ? uid : 'rival', true);
  await vi.advanceTimersByTimeAsync(1000);
  // A second after the close the results are still held back, since the last round may yet report
  // its end.
  expect(showRankedResults).not.toHaveBeenCalled();
  // Without that report the last round has to be filled in from what the document claims. The list
  // must hold three rounds either way.
  if (seesEnd) endRound(last, state);
  await expectOneEnding(won ? 'won' : 'lost');
  const [[{ rounds }]] = vi.mocked(showRankedResults).mock.calls;
  expect(rounds.map((round) => round.won)).toEqual([won, won, won]);
});
