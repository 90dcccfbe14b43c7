// The running match as the others get it: one snapshot and one packet body for each step, however many receive them.
import { withFields } from '../../../../game/core/records';
import { type DuelEvent, type DuelState, snapshot } from '../../../../game/sim';
import { SentBodies } from '../../../../game/wire/peer/bodies';
import type { Bytes } from '../../../../game/wire/peer/bytes';
import type { OwnBlock } from '../../../../game/wire/peer/snapshot-rows';
import { packNewestFor, packSnapShared, type Receiver } from '../../../../game/wire/peer/snapshots';
import type { NetSnapshot } from '../../../../game/wire/remote-view';
import type { HostOptions } from '../types';

/** Every snapshot repeats the events of this many steps, so a lost one loses none. */
const EVENT_SPAN_TICKS = 5;

export class SnapshotStream {
  /** It goes on through a restart: a guest hears only events with a higher number than the last. */
  private nextEventId = 1;
  private log: { tick: number; event: DuelEvent }[] = [];
  private readonly bodies = new SentBodies();
  private cached: { snapshot: NetSnapshot; body?: Bytes } | undefined;

  constructor(private readonly names: HostOptions['names']) {}

  restart(): void {
    this.log = [];
    this.cached = undefined;
  }

  /** After every step. Events stay for at least one sending, however many steps a slow frame has taken. */
  logEvents({ tick, events }: DuelState): void {
    for (const event of events) this.log.push({ tick, event: rounded(event) });
    this.nextEventId += events.length;
  }

  snapshot(state: DuelState): NetSnapshot {
    return this.current(state).snapshot;
  }

  body(state: DuelState): Bytes {
    const current = this.current(state);
    current.body ??= packSnapShared(current.snapshot);
    return current.body;
  }

  packetFor(guest: Receiver, state: DuelState, ack: number, own: OwnBlock): Bytes {
    this.bodies.add(this.body(state));
    return packNewestFor(guest, this.bodies, ack, own);
  }

  private current(state: DuelState) {
    if (this.cached?.snapshot.tick === state.tick) return this.cached;
    const forgetUpTo = Math.min(state.tick - EVENT_SPAN_TICKS, this.cached?.snapshot.tick ?? 0);
    this.log = this.log.filter(({ tick }) => tick > forgetUpTo);
    const ev = this.log.map(({ event }) => event);
    const picture = withFields(snapshot(state), { ev, evId: this.nextEventId - ev.length });
    for (const fighter of picture.f) fighter.name = this.names?.[fighter.idx] ?? fighter.name;
    this.cached = { snapshot: picture };
    return this.cached;
  }
}

/** As text, a number in full would be most of an event's size, and each is sent five times. */
function rounded(event: DuelEvent): DuelEvent {
  const shortened = Object.entries(event).map(([key, value]) => [
    key,
    typeof value === 'number' ? Math.round(value * 100) / 100 : value,
  ]);
  return { ...event, ...Object.fromEntries(shortened) };
}
