// One match on the host: steps it thirty times a second from everybody's inputs, and sends each guest what came of it.
import {
  blankKinematics,
  type DuelEvent,
  type DuelInput,
  type DuelState,
  kinematicsOf,
  step,
} from '../../../../game/sim';
import { withoutPresses } from '../../../../game/wire/peer/inputs';
import type { StartFields } from '../../../../game/wire/peer/messages';
import type { NetFrame, NetSnapshot } from '../../../../game/wire/remote-view';
import { LONGEST_FRAME_MS, TICK_MS } from '../match-end';
import type { DuelNetStatus, HostOptions } from '../types';
import { HostDisplay } from './display';
import type { Seat } from './seat';
import type { Spectators } from './spectators';
import { StandIns } from './stand-ins';
import type { SnapshotStream } from './stream';

/** What outlives a match of a series. */
export interface Venue {
  hasOneGuest: boolean;
  seats: ReadonlyMap<number, Seat>;
  spectators: Spectators;
  stream: SnapshotStream;
  tellStatus(status: DuelNetStatus): void;
  tellEvent(event: DuelEvent): void;
  onReplayTick: HostOptions['onReplayTick'];
}

/** The last snapshot is the one that nobody may miss. */
const FINAL_RESENDS = { count: 8, gapMs: 150 };

/**
 * Holds the state of a single match. The seats, the spectators and the stream belong to the venue
 * and go on to the next match, so the constructor restarts the stream before anything is sent from
 * it.
 */
export class HostedMatch {
  readonly standIns: StandIns;
  private readonly display = new HostDisplay();
  private readonly ownBlock = blankKinematics();
  private unsteppedMs = 0;
  private sentAt = 0;
  private resendsLeft = FINAL_RESENDS.count;
  private relayedTick = -1;

  constructor(
    readonly state: DuelState,
    readonly start: StartFields,
    private readonly venue: Venue,
    private frameAt: number,
  ) {
    this.standIns = new StandIns(state, venue.hasOneGuest, venue.tellStatus);
    venue.stream.restart();
  }

  /** True when it stepped. */
  advance(ownInput: DuelInput, now: number): boolean {
    const { state, standIns } = this;
    const ms = Math.min(now - this.frameAt, LONGEST_FRAME_MS);
    const tickBefore = state.tick;
    standIns.noteFrame(now, now - this.frameAt);
    this.frameAt = now;
    this.unsteppedMs += ms;
    // Time short of a whole tick stays in unsteppedMs for the next frame. At about 33 ms a tick, a
    // 50 ms frame gives one step and leaves some 17 ms.
    for (; this.unsteppedMs >= TICK_MS && !state.over; this.unsteppedMs -= TICK_MS) {
      // One frame's input may feed several steps. Presses go into the first alone, or a single tap
      // would fire again in each catch-up step.
      this.stepOnce(state.tick === tickBefore ? ownInput : withoutPresses(ownInput));
    }
    standIns.watch(this.venue.seats.values(), ownInput, ms, now);
    const hasStepped = state.tick !== tickBefore;
    if (hasStepped) {
      this.sendToGuests(now);
      this.showSpectators();
    } else if (state.over && now - this.sentAt >= FINAL_RESENDS.gapMs && this.resendsLeft-- > 0) {
      this.sendToGuests(now);
      if (!this.venue.spectators.isDelayed) this.showSpectators();
    }
    return hasStepped;
  }

  /** For a match that somebody else steps. */
  relay(): void {
    // The owner may draw more often than it steps, so an unchanged tick is not shown twice.
    // Starting at -1 lets tick 0 through.
    if (this.state.tick !== this.relayedTick) this.showSpectators();
    this.relayedTick = this.state.tick;
  }

  snapshot(): NetSnapshot {
    return this.venue.stream.snapshot(this.state);
  }

  frame(now: number): NetFrame {
    // After the end the loop no longer uses up unsteppedMs, so it is left out rather than let the
    // picture run on.
    const aheadMs = this.state.over ? 0 : Math.min(this.unsteppedMs, TICK_MS);
    return this.display.frame(this.state, this.snapshot(), aheadMs, now);
  }

  private stepOnce(ownInput: DuelInput): void {
    const { state, venue } = this;
    const inputs = [ownInput];
    // The array is indexed by slot, with the host at 0. Taking an input also moves the seat's ack
    // on, so this must happen exactly once per step.
    for (const seat of venue.seats.values()) inputs[seat.slot] = seat.inputs.take();
    step(state, inputs);
    if (venue.hasOneGuest) venue.onReplayTick?.(state.tick, ownInput, inputs[1]);
    venue.stream.logEvents(state);
    for (const event of state.events) venue.tellEvent(event);
  }

  private sendToGuests(now: number): void {
    const { state, venue } = this;
    // Noted even when no link is open, since the resends after the end measure their gap from
    // here.
    this.sentAt = now;
    for (const seat of venue.seats.values()) {
      const fighter = state.fighters[seat.slot];
      if (!fighter || !seat.link.isOpen('game')) continue;
      const own = kinematicsOf(fighter, this.ownBlock);
      seat.link.sendGame(venue.stream.packetFor(seat, state, seat.inputs.ack, own));
    }
  }

  private showSpectators(): void {
    this.venue.spectators.showSnapshot(this.snapshot(), () => this.venue.stream.body(this.state));
  }
}
