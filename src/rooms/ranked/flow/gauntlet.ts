// The gauntlet of two devices. Neither can tell from its own line who has left. So a rival who falls silent is asked through
// the backend, which lets only the one who stayed win.
import { documentSignal } from '../../../base/net/document-signal';
import { DuelHost, type DuelNet, type DuelNetStatus } from '../../../base/net/transport';
import { toast } from '../../../base/ui/overlays';
import { funFlags } from '../../../game/core/flags';
import { t } from '../../../game/core/texts';
import { fallenIn, gauntletIsWon, roundIsWonBy } from '../../../game/meta/ranked/gauntlet';
import { groundOf } from '../../../game/meta/ranked/maps';
import { TEAM_SIZE } from '../../../game/meta/ranked/picks';
import type { MatchResultState } from '../../../game/meta/result-state';
import { RANKED_WAIT_MS } from '../../../game/wire/backend/sizes';
import type { Pairing } from '../net/pairing';
import { answersCall, closeMatch, tellArrival, writeRounds } from '../net/phases';
import { showKOTransition, showRankedVsIntro } from '../screens/gauntlet';
import { Contact } from './contact';
import type { RankedMatch } from './match';

const SILENCE_MS = {
  /** The backend gives the rival another while to answer. */
  asked: 6000,
  /** Both are there, but cannot play. */
  apart: 30_000,
  /** The backend is out of reach as well. */
  cutOff: 40_000,
};
/** Whoever needs longer has slept. */
const PROMPT_ANSWER_MS = 5000;
/** From one end to the next. */
const SHORTEST_ROUND_MS = 6000;
/** The host may close the document while this device still shows the last round's end. */
const OWN_LAST_ROUND_MS = 10_000;
/** A rival who sleeps again and again, and is always just back in time, would keep the match from ending. */
const MOST_SILENCES = 8;
const SPECTATOR_DELAY_MS = 15_000;
const FATAL: readonly DuelNetStatus[] = ['peer-left', 'failed', 'start-failed', 'version-mismatch'];

export class Gauntlet {
  private readonly hosts: boolean;
  private readonly isWatchable = funFlags.on('watchFriends') && funFlags.on('watchRanked');
  private readonly contact: Contact;
  private net?: DuelNet;
  private hasStarted = false;
  private isInRound = false;
  private isAsking = false;
  private silences = 0;
  /** As the transport tells the host. A guest goes by the match's clock. */
  private guestIsSilent = false;
  private heardTime: number | null = null;
  private wonLastRound = false;

  constructor(
    private readonly match: RankedMatch,
    private readonly pairing: Pairing,
  ) {
    this.hosts = pairing.side === 'p1';
    this.contact = new Contact(
      match.life,
      () => this.hearsRival(),
      () => this.contact.silentMs >= SILENCE_MS.asked && void this.askForRival(),
    );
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
    life.add(
      arena.admitLatecomers(net, {
        roomId: this.roomId,
        seatUids: this.seatUids,
        picks: me.picks,
        rejoins: true,
        spectators: this.isWatchable,
      }),
    );
    await signal.connect();
  }

  /** The server takes the rounds for the match if they say so, and else lets a side win only when the other is gone. */
  onClosed(winnerUid: string | null, isFoughtOut: boolean): void {
    const { match, pairing } = this;
    const { isSteady, apartMs } = this.contact;
    const hasWon = winnerUid === pairing.backend.uid;
    const { mine, theirs } = fallenIn(match.rounds);
    const unseenRounds = TEAM_SIZE - (hasWon ? theirs : mine) - Number(this.isInRound);
    const isCredible = !isSteady && (!isFoughtOut || apartMs >= unseenRounds * SHORTEST_ROUND_MS);
    const obey = () => {
      if (isFoughtOut && winnerUid) match.fillUp(hasWon);
      if (hasWon || (isSteady && !winnerUid)) match.finish('won');
      else if (!winnerUid) match.breakDown(t('ranked.match.unreachable'));
      else if (isCredible) match.finish(isFoughtOut ? 'lost' : 'left');
      else match.breakDown(t('ranked.match.disputed'));
    };
    // Whoever was there a moment ago is about to see how it ends.
    const seesEnd = isSteady || this.hosts || (unseenRounds === 0 && apartMs < SHORTEST_ROUND_MS);
    const showsLastRound = isFoughtOut && this.isInRound && seesEnd;
    if (showsLastRound && hasWon) match.book('won');
    if (showsLastRound) match.life.after(OWN_LAST_ROUND_MS, obey);
    else obey();
  }

  private get roomId(): string {
    return `rk-${this.match.terms.id}`;
  }

  private get seatUids(): string[] {
    const uids = [this.pairing.backend.uid, this.match.terms.rival.uid];
    return this.hosts ? uids : uids.toReversed();
  }

  private lineUp() {
    const { me, rival, pair } = this.match;
    return [
      { ...pair[0], name: me.name },
      { ...pair[1], name: rival.name },
    ];
  }

  private async onStart(): Promise<void> {
    const { match, net, isWatchable, hosts } = this;
    const { arena, id } = match.terms;
    if (!net || match.life.ended) return;
    this.guestIsSilent = false;
    if (!this.hasStarted) {
      this.hasStarted = true;
      tellArrival(this.pairing);
      match.enterArena();
      arena.attachView(net, { isRanked: true });
      await showRankedVsIntro(match.life, ...match.pair);
    }
    // This also ends a round whose finale is still showing, so the pair is known only afterwards.
    arena.runNetLoop(net, {
      seatUids: this.seatUids,
      talkScope: `ranked:${id}`,
      matchRoomId: this.roomId,
      watchesSpectators: isWatchable && hosts,
      onRoundDecided: (state) => this.onRoundDecided(state),
      onMatchEnd: (state) => void this.onRoundEnd(state),
      onMatchLost: (how) => (how === 'quit' ? match.leave() : this.onLinkLost()),
    });
    if (match.life.ended) return;
    this.isInRound = true;
    const isNext = match.catchUp(hosts ? net.players : net.players.toReversed());
    match.showHud();
    if (!isNext) match.breakDown(t('ranked.match.disputed'));
  }

  /** Before the round's end is shown: the page may not outlive it. */
  private onRoundDecided({ winner }: MatchResultState): void {
    const { match, net, hosts } = this;
    const bots = net?.getRenderState()?.fighters.map(({ bot }) => Boolean(bot)) ?? [];
    const won = roundIsWonBy(winner, bots) === (hosts ? 0 : 1);
    const rounds = [...match.rounds, { won }];
    this.wonLastRound = won;
    // With nobody at the other end, the rival may have left, or this device, or only the line between them.
    if (gauntletIsWon(rounds) !== undefined && this.guestIsSilent) return;
    if (hosts) writeRounds(this.pairing, rounds);
    if (gauntletIsWon(rounds) !== undefined) match.book(won ? 'won' : 'lost');
  }

  private async onRoundEnd(state: MatchResultState): Promise<void> {
    const { match, net, wonLastRound } = this;
    if (match.life.ended) return;
    this.isInRound = false;
    if (!match.recordRound(state, wonLastRound)) {
      if (!match.isBooked) return this.settleAlone();
      match.finish(wonLastRound ? 'won' : 'lost');
      // A host that has lost touch cannot know that this device has seen the end.
      if (!wonLastRound) match.terms.tellWinner?.(false);
      return;
    }
    await showKOTransition(match.life);
    if (net?.role === 'host') net.restartHost(this.lineUp());
  }

  /** A bot has played the end for the guest. One who was there all the time, and only cut off, has not lost by it. */
  private async settleAlone(): Promise<void> {
    const { match, pairing } = this;
    const isThere = await answersCall(pairing, match.life, PROMPT_ANSWER_MS).catch(() => undefined);
    if (isThere === false) writeRounds(pairing, match.rounds);
    else if (!match.life.ended) this.onLinkLost();
  }

  private onStatus(status: DuelNetStatus): void {
    const { net, match } = this;
    if (status === 'channels-open' && net?.role === 'host' && !this.hasStarted) net.hostStart(this.lineUp());
    if (status === 'opponent-bot' || FATAL.includes(status)) this.guestIsSilent = this.hosts;
    if (status === 'opponent-back') this.guestIsSilent = false;
    // Whoever comes back may find the next round.
    const isElsewhere = () => !net?.players.every(({ sp }) => match.pair.some((pick) => pick.sp === sp));
    if (status === 'connected' && net?.role === 'guest' && this.isInRound && isElsewhere())
      void this.onStart();
    if (FATAL.includes(status) && !this.isInRound) this.onLinkLost();
  }

  private hearsRival(): boolean {
    const { net } = this;
    if (!net || !this.hasStarted) return false;
    if (net.role === 'host') return !this.guestIsSilent && net.guestsPending === 0;
    const isNews = net.matchTime !== this.heardTime;
    this.heardTime = net.matchTime;
    return isNews;
  }

  /** There is no way back. */
  private onLinkLost(): void {
    this.isInRound = false;
    this.contact.silentMs = Math.max(this.contact.silentMs, SILENCE_MS.apart);
    toast(t('net.host.waiting'), RANKED_WAIT_MS.battle);
    void this.askForRival();
  }

  /** What comes of it is heard through the document. */
  private async askForRival(): Promise<void> {
    const { match, pairing, contact } = this;
    const { backend, matchId } = pairing;
    if (this.isAsking || match.life.ended) return;
    this.isAsking = true;
    this.silences++;
    const isThere = await answersCall(pairing, match.life).catch(() => undefined);
    this.isAsking = false;
    if (match.life.ended || contact.silentMs === 0) return;
    const isApart = !this.isInRound && contact.silentMs >= SILENCE_MS.apart;
    const isCutOff = isThere && (isApart || this.silences >= MOST_SILENCES);
    // Against one who is often cut off from others, the server lets it be won.
    if (isThere === false || isCutOff) await closeMatch(backend, matchId, backend.uid);
    if (isCutOff) void closeMatch(backend, matchId, null);
    else if (isThere === undefined && contact.silentMs >= SILENCE_MS.cutOff) match.finish('left');
  }
}
