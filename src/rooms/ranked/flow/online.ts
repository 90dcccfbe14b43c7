// A match against a person. The document leads up to the gauntlet; from there each device believes its own rounds.
import { documentSignal } from '../../../base/net/document-signal';
import { DuelHost, type DuelNet, type DuelNetStatus } from '../../../base/net/transport';
import type { End } from '../../../base/platform/lifetime';
import { withTimeout } from '../../../base/platform/with-timeout';
import { S } from '../../../base/save';
import { funFlags } from '../../../game/core/flags';
import { report } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { gauntletIsWon } from '../../../game/meta/ranked/gauntlet';
import { groundOf, pickMap } from '../../../game/meta/ranked/maps';
import { isSameFighter, rosterOf } from '../../../game/meta/ranked/picks';
import type { MatchResultState } from '../../../game/meta/result-state';
import { shownName } from '../../../game/meta/social/trainer';
import { type Breakdown, closeMatch, followPhases, writeRounds } from '../net/phases';
import type { Pairing } from '../net/search';
import { showKOTransition, showRankedVsIntro } from '../screens/gauntlet';
import { showMapReveal } from '../screens/reveal';
import { chooseBan, chooseTeam } from './choices';
import { RankedMatch, type Terms } from './match';

const LIMIT_MS = {
  connect: 25_000,
  nextRound: 30_000,
  /** A bot plays for a guest who has fallen silent. */
  silentGuest: 20_000,
  /** The host may close the document while this device still shows the last round's end. */
  ownLastRound: 10_000,
  claim: 10_000,
};
const REVEAL_MS = 2000;
const SPECTATOR_DELAY_MS = 15_000;
const FATAL: readonly DuelNetStatus[] = ['peer-left', 'failed', 'start-failed', 'version-mismatch'];

export function playOnline(venue: Pick<Terms, 'arena' | 'searchAgain'>, pairing: Pairing): void {
  const { backend, matchId: id } = pairing;
  const rival = { ...pairing.rival, name: shownName(pairing.rival.name) };
  const tellWinner = (isMe: boolean) => void closeMatch(backend, id, isMe ? backend.uid : rival.uid);
  const match = new RankedMatch({ ...venue, id, kind: 'online', rival, map: pickMap(id), tellWinner });
  const roster = rosterOf(S.creatures);
  const card = { name: rival.name, subtitle: t('ranked.reveal.opponent'), rp: rival.rp };
  showMapReveal(match.nextScreen(), match.terms.map, card, () => venue.arena.ritualCardHit(0, 0));
  const revealed = match.life.wait(REVEAL_MS);
  let counts = false;

  function onBreakdown(why: Breakdown): void {
    match.breakDown(why === 'declined' ? undefined : t(`ranked.match.${why}`));
    if (why === 'declined') venue.searchAgain();
  }

  function onClosed(namesMe: boolean, isFoughtOut: boolean): void {
    const obey = () => (namesMe && counts ? match.finish('won') : onBreakdown('disputed'));
    if (match.isInBattle && (isFoughtOut || !namesMe)) match.life.after(LIMIT_MS.ownLastRound, obey);
    else obey();
  }

  followPhases(match.life, pairing, {
    roster,
    onBreakdown,
    onClosed,
    async ban(rivals, ms) {
      const endsAt = Date.now() + ms;
      counts = true;
      match.stake();
      await revealed;
      return chooseBan(match, rivals, endsAt - Date.now());
    },
    draft: (banned, ms) => chooseTeam(match, roster, banned, ms),
    fight(mine, theirs) {
      match.field(mine, theirs);
      new Gauntlet(match, pairing).connect().catch((error) => {
        report('ranked.connect', error);
        onBreakdown('failed');
      });
    },
  });
}

class Gauntlet {
  private readonly hosts: boolean;
  private readonly isWatchable = funFlags.on('watchFriends') && funFlags.on('watchRanked');
  private net?: DuelNet;
  private hasStarted = false;
  private isInRound = false;
  private rivalHasLeft = false;
  private cancelLimit: End = () => {};
  private cancelSilence?: End;

  constructor(
    private readonly match: RankedMatch,
    private readonly pairing: Pairing,
  ) {
    this.hosts = pairing.side === 'p1';
  }

  async connect(): Promise<void> {
    const { match, hosts, pairing } = this;
    const { life, terms, me } = match;
    const { arena, id, map, rival } = terms;
    const signal = documentSignal(pairing.backend, {
      room: id,
      role: hosts ? 'host' : 'guest',
      prefix: 'ranked-',
      expect: rival.uid,
    });
    const listeners = {
      signal,
      onStart: () => void this.onStart(),
      onStatus: (status: DuelNetStatus) => this.onStatus(status),
    };
    this.awaitStart(LIMIT_MS.connect);
    const net = hosts
      ? new DuelHost({
          ...(await arena.hostBasics(me.picks[0])),
          ...listeners,
          series: true,
          specDelayMs: this.isWatchable ? SPECTATOR_DELAY_MS : 0,
          params: { ...groundOf(map), seed: id, arenaKindCap: 'duelArena' },
        })
      : await arena.connectGuest({ ...listeners, fighter: me.picks[0], picks: me.picks });
    this.net = net;
    life.add(() => net.close());
    life.add(() => signal.close());
    if (net.role !== 'host' || life.ended) return;
    net.start();
    if (this.isWatchable) life.add(arena.watchMatchSpectators(`rk-${id}`, net, me.picks));
    await signal.connect();
  }

  private lineUp() {
    const { me, rival, pair } = this.match;
    return [
      { ...pair[0], name: me.name },
      { ...pair[1], name: rival.name },
    ];
  }

  private awaitStart(ms: number): void {
    this.cancelLimit = this.match.life.after(ms, () => this.onRivalGone());
  }

  private async onStart(): Promise<void> {
    const { match, net, isWatchable, hosts } = this;
    const { arena, id, rival } = match.terms;
    if (!net || match.life.ended) return;
    this.endSilence();
    if (!this.hasStarted) {
      this.hasStarted = true;
      this.cancelLimit();
      match.enterArena();
      arena.attachView(net, { isRanked: true });
      await showRankedVsIntro(match.life, ...match.pair);
    }
    const uids = [this.pairing.backend.uid, rival.uid];
    // This also ends a round whose finale is still showing, so the pair is known only afterwards.
    arena.runNetLoop(net, {
      seatUids: hosts ? uids : uids.toReversed(),
      talkScope: `ranked:${id}`,
      matchRoomId: isWatchable ? `rk-${id}` : null,
      watchesSpectators: isWatchable && hosts,
      onRoundDecided: (state) => this.bookIfLast(state),
      onMatchEnd: (state) => void this.onRoundEnd(state),
      onMatchLost: (how) => (how === 'quit' ? match.leave() : this.claim()),
    });
    if (match.life.ended) return;
    this.cancelLimit();
    this.isInRound = true;
    match.showHud();
    const seated = hosts ? net.players : net.players.toReversed();
    if (seated.length !== 2 || !match.pair.every((pick, seat) => isSameFighter(pick, seated[seat])))
      match.breakDown(t('ranked.match.disputed'));
  }

  /** A round without a winner goes to the guest. */
  private hasWon({ winner }: MatchResultState): boolean {
    return (winner === 0) === this.hosts;
  }

  /** Before the round's end is shown: the page may not outlive it. */
  private bookIfLast(state: MatchResultState): void {
    const { match } = this;
    const won = this.hasWon(state);
    const isOver = gauntletIsWon([...match.rounds, { won }]) !== undefined;
    if (isOver && (won || !this.cancelSilence)) match.book(won ? 'won' : 'lost');
  }

  private async onRoundEnd(state: MatchResultState): Promise<void> {
    const { match, net, hosts } = this;
    const won = this.hasWon(state);
    if (match.life.ended) return;
    this.isInRound = false;
    // What a bot has won for a guest who is gone is no win of theirs.
    if (this.cancelSilence && !won) return this.claim();
    const goesOn = match.recordRound(state, won);
    if (hosts) writeRounds(this.pairing, match.rounds);
    if (!goesOn) return match.finish(won ? 'won' : 'lost');
    if (this.rivalHasLeft) return this.claim();
    this.awaitStart(LIMIT_MS.nextRound);
    await showKOTransition(match.life);
    if (net?.role === 'host') net.restartHost(this.lineUp());
  }

  private onStatus(status: DuelNetStatus): void {
    const { net, match } = this;
    if (status === 'channels-open' && net?.role === 'host' && !this.hasStarted) net.hostStart(this.lineUp());
    if (status === 'opponent-bot' && this.hosts && !net?.getRenderState()?.over)
      this.cancelSilence ??= match.life.after(LIMIT_MS.silentGuest, () => this.onRivalGone());
    if (status === 'opponent-back') this.endSilence();
    if (!FATAL.includes(status)) return;
    this.rivalHasLeft = true;
    // A running round tells by itself, after a last snapshot that may still be on its way.
    if (!this.isInRound) this.onRivalGone();
  }

  private endSilence(): void {
    this.cancelSilence?.();
    this.cancelSilence = undefined;
  }

  private onRivalGone(): void {
    if (this.hasStarted) void this.claim();
    else this.match.breakDown(t('ranked.match.unreachable'));
  }

  /** Who still reaches the backend has stayed. */
  private async claim(): Promise<void> {
    const { match } = this;
    const { backend, matchId } = this.pairing;
    if (match.life.ended) return;
    const closing = closeMatch(backend, matchId, backend.uid, () => !match.life.ended);
    const winner = await withTimeout(closing, LIMIT_MS.claim).catch(() => null);
    if (winner === match.terms.rival.uid) match.breakDown(t('ranked.match.disputed'));
    else match.finish(winner === backend.uid ? 'won' : 'lost');
  }
}
