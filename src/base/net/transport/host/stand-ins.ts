// Bots play the fighters of people who fall silent, idle or lose their link, and hand them back.
import type { DuelInput, DuelState } from '../../../../game/sim';
import type { DuelNetStatus } from '../types';
import { IdleWatch, type Seat } from './seat';

type Reason = NonNullable<Seat['standIn']>;

const SILENCE = { takeOverMs: 3500, ownPauseMs: 900 };

export class StandIns {
  private readonly ownIdle = new IdleWatch();
  private listeningSince = -Infinity;

  constructor(
    private readonly state: DuelState,
    private readonly hasOneGuest: boolean,
    private readonly tell: (status: DuelNetStatus) => void,
  ) {}

  /** While this page itself stood still, nobody's silence counts. */
  noteFrame(now: number, gapMs: number): void {
    if (gapMs > SILENCE.ownPauseMs) this.listeningSince = now;
  }

  watch(seats: Iterable<Seat>, ownInput: DuelInput, ms: number, now: number): void {
    const { fighters, over } = this.state;
    if (over) return;
    if (this.hasOneGuest && this.ownIdle.count(fighters[0], ownInput, ms)) {
      fighters[0].isBot = true;
      this.tell('you-idle-bot');
    }
    for (const seat of seats) {
      const { heardAt, current } = seat.inputs;
      const silentMs = heardAt === null ? 0 : now - Math.max(heardAt, this.listeningSince);
      if (seat.idle.count(fighters[seat.slot], current, ms)) this.takeOver(seat, 'idle');
      else if (silentMs >= SILENCE.takeOverMs) this.takeOver(seat, 'silence');
    }
  }

  takeOver(seat: Seat, reason: Reason): void {
    const fighter = this.state.fighters[seat.slot];
    if (!fighter || this.state.over) return;
    const before = seat.standIn;
    // Who has idled and then goes altogether is gone, though the same bot plays on.
    const hasNowGone = this.hasOneGuest
      ? before === 'idle' && reason !== 'idle'
      : before === 'link' && reason === 'goodbye';
    const isNews = !fighter.isBot || hasNowGone;
    if (isNews || reason === 'goodbye') seat.standIn = reason;
    fighter.isBot = true;
    if (!isNews) return;
    if (reason === 'idle' && this.hasOneGuest) this.tell('opponent-idle-bot');
    else this.announce(seat, reason, 'bot');
  }

  /** With one guest, a link that is back and an input that arrives each prove the other. */
  handBack(seat: Seat, mended: 'silence' | 'link'): void {
    const isMended = this.hasOneGuest
      ? ['silence', 'link'].includes(seat.standIn ?? '')
      : seat.standIn === mended;
    if (isMended) this.release(seat, mended);
  }

  /** For who has rejoined. */
  release(seat: Seat, reason: Reason = 'goodbye'): void {
    const fighter = this.state.fighters[seat.slot];
    seat.standIn = null;
    if (!fighter?.isBot || this.state.over) return;
    fighter.isBot = false;
    this.announce(seat, reason, 'back');
  }

  /** Among several guests a short loss of the link is no news, and a rival's leaving neither. */
  private announce(seat: Seat, reason: Reason, change: 'bot' | 'back'): void {
    const { fighters, teamMode } = this.state;
    const isTeammate = this.hasOneGuest ? teamMode : fighters[seat.slot].team === fighters[0].team;
    const isNews = this.hasOneGuest || reason === 'silence' || (reason !== 'link' && isTeammate);
    if (isNews) this.tell(`${isTeammate ? 'teammate' : 'opponent'}-${change}`);
  }
}
