// One ranked match on this device, against a person, a bot or a ghost: its record, its rounds, and its one ending.

import { Lifetime } from '../../../base/platform/lifetime';
import { holdTabLock } from '../../../base/platform/tab-locks';
import { onSaveEvent, S } from '../../../base/save';
import { noteRecentPlayers } from '../../../base/social/recent';
import { menusAreShown } from '../../../base/ui/navigation';
import { toast } from '../../../base/ui/overlays';
import { MV, type RoomFaces } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { fallenIn, gauntletIsWon, type RankedRound } from '../../../game/meta/ranked/gauntlet';
import type { RankedMap } from '../../../game/meta/ranked/maps';
import { rivalDisplay } from '../../../game/meta/ranked/names';
import { isSameFighter, type PickRecord } from '../../../game/meta/ranked/picks';
import type { Ending, Settlement } from '../../../game/meta/ranked/settle';
import { type MatchResultState, statsOf } from '../../../game/meta/result-state';
import type { MatchPlayer } from '../../../game/wire/match-request';
import { book, callOff, stake } from '../booking';
import { TOAST_MS } from '../door';
import { ownName } from '../net/own-entry';
import { showGhostResult, showRankedResults } from '../results';
import { type Contender, showGauntletHUD } from '../screens/gauntlet';

/** What ranked uses of the match application. */
export type Arena = Omit<Awaited<ReturnType<RoomFaces['online']['load']>>, keyof RoomFaces['online']>;

export interface Terms {
  id: string;
  kind: 'online' | 'bot' | 'ghost';
  map: RankedMap;
  rival: { uid: string; name: string; rp: number };
  arena: Arena;
  searchAgain(): void;
  /** Tells the rival who has won. */
  tellWinner?(isMe: boolean): void;
}

const EXIT_CHECK_MS = 400;
const NO_FIGURES = { sec: 0, dealt: 0, taken: 0, maxHit: 0 };

export class RankedMatch {
  readonly life = new Lifetime('ranked.match');
  readonly rounds: RankedRound[] = [];
  readonly me: Contender = { name: ownName(), rp: S.rankedRp ?? 0, picks: [] };
  readonly rival: Contender;
  private screen = this.life.child();
  private settlement: Settlement | null = null;
  private redrawHud?: () => void;
  private isStaked = false;

  constructor(readonly terms: Terms) {
    const { name, rp, uid } = terms.rival;
    this.rival = { name: rivalDisplay(name, uid), rp, picks: [] };
    // The game's other tabs must not book it as left.
    holdTabLock('mv-ranked-match', this.life);
    this.life.add(onSaveEvent((event) => event === 'replaced' && this.hearOtherTab()));
  }

  /** The two who fight next. */
  get pair(): [mine: PickRecord, theirs: PickRecord] {
    const { mine, theirs } = fallenIn(this.rounds);
    return [this.me.picks[mine], this.rival.picks[theirs]];
  }

  get isInBattle(): boolean {
    return this.me.picks.length > 0;
  }

  /** Closes the page before it. Whatever else closes a page leads the player away, which is leaving. */
  nextScreen(): Lifetime {
    const [before, screen] = [this.screen, this.life.child()];
    this.screen = screen;
    before.end();
    screen.add(() => this.screen === screen && this.leave());
    return screen;
  }

  /** From the ban on, the match counts. */
  stake(): void {
    const { id: matchId, kind, rival, map } = this.terms;
    const pending = {
      matchId,
      rivalUid: rival.uid,
      rivalName: rival.name,
      rp: this.me.rp,
      rivalRp: rival.rp,
      mapId: map.id,
      pickUids: this.me.picks.map(({ uid }) => uid),
      ...(this.isInBattle && { startedAt: Date.now() }),
    };
    if (kind === 'ghost') return;
    if (stake(pending)) this.isStaked = true;
    else this.breakDown(t('ranked.match.failed'));
  }

  field(mine: PickRecord[], theirs: PickRecord[]): void {
    this.me.picks = mine;
    this.rival.picks = theirs;
    this.stake();
  }

  enterArena(): void {
    this.nextScreen();
    this.terms.arena.showMatchScreen();
    // Whichever way the player leaves a round, the menus come back.
    this.screen.every(EXIT_CHECK_MS, () => menusAreShown() && this.leave());
  }

  showHud(): void {
    this.redrawHud ??= showGauntletHUD(this.life, this);
    this.redrawHud();
  }

  /** True when the gauntlet goes on. */
  recordRound(state: MatchResultState, won: boolean): boolean {
    const [me, opp] = this.pair;
    const stats = statsOf(state, 0, 0);
    const damage = { dealt: stats?.dmgDealt ?? 0, taken: stats?.dmgTaken ?? 0, maxHit: stats?.maxHit ?? 0 };
    this.rounds.push({ me, opp, won, sec: stats?.durationSec ?? 0, ...damage });
    this.redrawHud?.();
    return gauntletIsWon(this.rounds) === undefined;
  }

  /**
   * Adds the rounds that ended while this device heard nothing: who fights now tells how they went. False when those two
   * cannot be next.
   */
  catchUp(fighting: readonly MatchPlayer[]): boolean {
    const [mine, theirs] = [this.me, this.rival].map(({ picks }, seat) =>
      picks.findIndex((pick) => fighting[seat] && isSameFighter(pick, fighting[seat])),
    );
    while (fallenIn(this.rounds).mine < mine) this.addUnseen(false);
    while (fallenIn(this.rounds).theirs < theirs) this.addUnseen(true);
    const fallen = fallenIn(this.rounds);
    return fallen.mine === mine && fallen.theirs === theirs;
  }

  /** One that was fought out has all its rounds, also where this device did not see the last. */
  fillUp(won: boolean): void {
    while (gauntletIsWon(this.rounds) === undefined) this.addUnseen(won);
  }

  get isBooked(): boolean {
    return this.settlement !== null;
  }

  /** The first verdict stands. */
  book(ending: Ending): void {
    if (!this.life.ended && this.terms.kind !== 'ghost') this.settlement ??= book(this.terms.id, ending);
  }

  finish(ending: Ending): void {
    if (this.life.ended) return;
    const { kind, rival, map, arena, searchAgain } = this.terms;
    this.book(ending);
    this.close();
    if (kind === 'ghost') showGhostResult(ending === 'won', this.rival.name);
    if (!this.settlement) return;
    if (kind === 'online')
      attempt('friends.recent', () => noteRecentPlayers([{ uid: rival.uid, name: rival.name }], 'ranked'));
    MV.MVPedestal?.noteResult(this.settlement.won);
    arena.showMatchScreen();
    showRankedResults({ ...this.settlement, map, rounds: this.rounds }, (playsAgain) => {
      arena.exitMatch();
      if (playsAgain) searchAgain();
    });
  }

  leave(): void {
    if (this.life.ended) return;
    // One that is booked already was left while its last end was still on screen.
    this.terms.tellWinner?.(this.settlement?.won ?? false);
    if (this.terms.kind === 'ghost') this.close();
    else this.finish('left');
  }

  /** Ends it without a result. */
  breakDown(message?: string): void {
    if (this.life.ended) return;
    callOff(this.terms.id);
    this.close();
    if (message) toast(message, TOAST_MS.news);
  }

  private addUnseen(won: boolean): void {
    const [me, opp] = this.pair;
    this.rounds.push({ me, opp, won, ...NO_FIGURES });
  }

  /** Where there are no locks, a tab that was frozen for long passes for crashed, and its match was booked as left. */
  private hearOtherTab(): void {
    if (!this.isStaked || S.rankedPending?.matchId === this.terms.id) return;
    // This tab may be booking it at this very moment.
    this.life.after(0, () => this.isBooked || this.breakDown(t('ranked.match.left')));
  }

  private close(): void {
    this.life.end();
    this.terms.arena.exitMatch();
  }
}
