// The driver of an online match. It never steps the simulation: its state is overwritten from the world records that
// the app hands over, and it keeps the player's presses until the app has sent them.

import { funFlags } from '../../../../game/core/flags';
import { clamp, finiteOr } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';
import { attempt } from '../../../../game/core/report';
import {
  blankInput,
  createDuel,
  type DuelEvent,
  type DuelInput,
  type DuelState,
  type Point,
} from '../../../../game/sim';
import type { RemotePace } from '../../../../game/wire/match-page';
import { soundEvents } from '../../../../game/wire/peer/events';
import { remoteDuelOptions } from '../../../../game/wire/peer/remote-options';
import type {
  ConnectionState,
  NetRenderState,
  NetRole,
  RemoteSetup,
  RemoteSource,
  RemoteView,
} from '../../../../game/wire/remote-view';
import { type MatchDriver, NO_EVENTS } from '../match-driver';
import { isIndexOf } from './checked';
import { takeRecord } from './remote-world';
import { SeamSmoother } from './seam-smoother';

export interface ConnectionStatus {
  state: ConnectionState;
  /** Milliseconds of the view's own clock. */
  since: number;
  detail?: string;
}

/**
 * These may be pressed for a single frame, so they are latched until consume. The rest of the
 * input simply takes its newest value.
 */
const PULSE_BUTTONS = ['fire', 'special', 'super', 'dash', 'pass'] as const;
/**
 * Caps the seconds that one record can add to the clock, so a dt of 3 counts as 0.1.
 */
const LONGEST_STEP = 0.1;
/**
 * Caps the interval reported to the smoothers when a record ends a long stall.
 */
const LONGEST_INTERVAL = 0.5;

/**
 * Records come in through feed, either directly or by way of pull, and leave as state, drained
 * events and smoothed positions. Input goes the other way: advance latches it, input reads it for
 * sending, and consume has to follow once it is sent, or the same presses go out again.
 */
export class RemoteMatch implements MatchDriver, RemoteView {
  readonly state: DuelState;
  readonly lead = 0;
  readonly role: NetRole;
  readonly spectator: boolean;
  readonly mySlot: number;
  /** The slot that a spectator's camera follows, unless it shows the whole arena. */
  follow: number;
  overview = false;
  status: ConnectionStatus = { state: 'playing', since: 0 };
  source: RemoteSource | null = null;
  /** The app has sent the latched presses. */
  onStep?: () => void;

  private readonly smoothers: readonly SeamSmoother[];
  private readonly humanSeats: readonly boolean[];
  private readonly events: DuelEvent[] = [];
  private readonly latched = new Set<(typeof PULSE_BUTTONS)[number]>();
  private readonly lastInput = blankInput();
  private last: NetRenderState | null = null;
  private counts: RemotePace = { fed: 0, pulled: 0, empty: 0 };
  /**
   * Moves on only with accepted records, so a status set during a stall carries the time of the
   * last record.
   */
  private clock = 0;
  /** Seconds in which pulls have given nothing. */
  private stallT = 0;

  constructor(setup: RemoteSetup) {
    this.state = createDuel(remoteDuelOptions(setup));
    const { fighters } = this.state;
    // Read once here, so switching the flag later does not change a running match.
    const smooth = funFlags.on('slickNetSmooth3d');
    this.role = setup.role;
    this.spectator = Boolean(setup.spectator);
    this.mySlot = isIndexOf(fighters, setup.mySlot) ? setup.mySlot : 0;
    this.follow = this.mySlot;
    // An empty seat and a bot's seat both count as not human.
    this.humanSeats = setup.players.map((player) => Boolean(player) && !player.isBot);
    this.smoothers = fighters.map((fighter) => new SeamSmoother(fighter, smooth));
  }

  get raw(): NetRenderState | null {
    return this.last;
  }

  humanSeat(slot: number): boolean {
    return this.humanSeats[slot] === true;
  }

  feed(
    record: NetRenderState | null | undefined,
    events: readonly DuelEvent[] | null | undefined,
    dt: number,
  ): void {
    // Returns before anything is counted or changed, so a refused record also leaves a running
    // stall as it is.
    if (!record || !Array.isArray(record.fighters)) return;
    const first = !this.last;
    const step = clamp(finiteOr(dt, 0), 0, LONGEST_STEP);
    this.counts.fed++;
    this.last = record;
    this.clock += step;
    if (this.spectator) this.setFollow(record.mySlot);

    // Has to run before takeRecord overwrites the fighters that the smoothers were built on, or
    // the positions shown so far are gone. The stall is reset only after both passes have used it.
    for (const smoother of this.smoothers) smoother.beforeRecord(this.stallT, step);
    takeRecord(this.state, record, this.clock);
    for (const smoother of this.smoothers)
      smoother.afterRecord(first, Math.min(this.stallT + step, LONGEST_INTERVAL));
    this.stallT = 0;
    // The state holds this record's events alone, while the queue gathers those of several records
    // until drain.
    this.state.events = soundEvents(events, this.state.fighters.length);
    this.events.push(...this.state.events);
  }

  pull(dt: number): void {
    if (!this.source) return;
    const pulled = attempt('remote.pull', this.source);
    if (pulled?.rs) {
      this.counts.pulled++;
      this.feed(pulled.rs, pulled.evs, dt);
      return;
    }
    // An answer without a world record counts as empty: the stall grows, and pos hands it to the
    // smoothers, which draw on from the last record.
    this.counts.empty++;
    this.stallT += dt;
    for (const smoother of this.smoothers) smoother.decay(dt);
  }

  takePace(): RemotePace {
    const { counts } = this;
    this.counts = { fed: 0, pulled: 0, empty: 0 };
    return counts;
  }

  /** Anything but a slot turns the overview on. */
  setFollow(slot: unknown): void {
    // The followed slot is kept during the overview, so there is still a valid slot to return to.
    this.overview = !isIndexOf(this.state.fighters, slot);
    if (!this.overview) this.follow = Number(slot);
  }

  setStatus(state: ConnectionState, detail?: string): void {
    // Repeating the current state changes nothing, so since keeps the moment at which the state
    // began.
    if (state !== this.status.state) this.status = { state, since: this.clock * 1000, detail };
  }

  /** Takes no step: it only latches the input. */
  advance(_dt: number, input: DuelInput | null): number {
    if (this.spectator || !input) return 0;
    setFields(this.lastInput, input);
    for (const button of PULSE_BUTTONS) {
      if (input[button]) this.latched.add(button);
    }
    return 0;
  }

  input(): DuelInput {
    // A copy, so the latched presses added to it do not get into lastInput.
    const input = { ...this.lastInput };
    for (const button of this.latched) input[button] = true;
    return input;
  }

  consume(): void {
    // The newest input may still hold a latched press, and input() would send it a second time if
    // only the latch were cleared.
    for (const button of this.latched) this.lastInput[button] = false;
    this.latched.clear();
    attempt('remote.step', () => this.onStep?.());
  }

  drain(): readonly DuelEvent[] {
    // Splicing from 0 empties the queue and hands its contents over as a new list, so later events
    // do not show up in it.
    return this.events.length > 0 ? this.events.splice(0) : NO_EVENTS;
  }

  pos(slot: number): Readonly<Point> {
    return this.smoothers[slot].position(this.stallT);
  }
}
