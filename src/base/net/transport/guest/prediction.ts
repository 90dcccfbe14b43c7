// The guest's own fighter, ahead of the host. Each snapshot says where the host had it after a numbered input; the
// inputs since are played again from there, and the difference to what was shown melts away.

import { lerp } from '../../../../game/core/numbers';
import { setFields, withFields } from '../../../../game/core/records';
import {
  blankKinematics,
  type DuelInput,
  FIXED_DT,
  type FighterKinematics,
  type PredictionView,
  predictMove,
} from '../../../../game/sim';
import {
  type NumberedInput,
  type PackedInput,
  packInput,
  packInputBatch,
  unpackInput,
  withoutPresses,
} from '../../../../game/wire/peer/inputs';
import type { SnapshotPacket } from '../../../../game/wire/peer/snapshots';
import type { ShownFighter } from '../../../../game/wire/remote-view';
import { LONGEST_FRAME_MS, TICK_MS } from '../match-end';

const MOST_INPUTS = 120;
const OFFSET = { jumpAbove: 200, longest: 120, meltsPerSecond: 12, goneBelow: 0.01 };
const LONGEST_LEAD_MS = 100;
const ROUND_TRIP_SMOOTHING = 0.1;

export class Prediction {
  /** From an input to the snapshot that holds it. */
  roundTripMs = 0;

  private history: (NumberedInput & { at: number })[] = [];
  private seq = 0;
  private unsteppedMs = 0;
  private tickedAt: number | undefined;
  private body: FighterKinematics | null = null;
  private readonly shownBody = blankKinematics();
  private others: readonly ShownFighter[] = [];
  /** A heist holds everybody still outside its play. */
  private isFrozen = false;
  private readonly offset = { x: 0, y: 0 };

  constructor(
    private readonly view: PredictionView,
    private readonly onCorrection: (distance: number) => void,
  ) {}

  /** The batch to send, when a step has passed. */
  advance(input: DuelInput, now: number): PackedInput[] | null {
    this.unsteppedMs += Math.min(LONGEST_FRAME_MS, Math.max(0, now - (this.tickedAt ?? now)));
    this.tickedAt = now;
    const seqBefore = this.seq;
    for (; this.unsteppedMs >= TICK_MS; this.unsteppedMs -= TICK_MS) {
      this.stepOnce(this.seq === seqBefore ? input : withoutPresses(input), now);
    }
    return this.seq === seqBefore ? null : packInputBatch(this.history);
  }

  reconcile({ ack, own, s: snapshot }: SnapshotPacket, mySlot: number, now: number): void {
    const row = snapshot.f[mySlot];
    this.isFrozen = snapshot.hs !== undefined && snapshot.hs.ph !== 'play';
    if (!own || !row) return;
    const before = this.body;
    const body = { ...own, type: row.type };
    const answered = this.history.find(({ seq }) => seq === ack);
    if (answered)
      this.roundTripMs = lerp(
        this.roundTripMs,
        now - answered.at,
        this.roundTripMs ? ROUND_TRIP_SMOOTHING : 1,
      );
    this.others = snapshot.f.filter((other) => other !== row && other.alive);
    this.history = this.history.filter(({ seq }) => seq > ack);
    for (const input of this.history) this.move(body, input, FIXED_DT);
    this.body = body;
    if (before?.alive && body.alive) this.absorb(before.x - body.x, before.y - body.y);
    else this.keepOfOffset(0);
  }

  /** Where to draw the fighter now; null while it is down. */
  shown(input: DuelInput, now: number, frameMs: number): FighterKinematics | null {
    if (!this.body?.alive) return null;
    const leadMs = Math.min(LONGEST_LEAD_MS, this.unsteppedMs + now - (this.tickedAt ?? now));
    const body = setFields(this.shownBody, this.body);
    this.move(body, input, leadMs / 1000);
    this.keepOfOffset(Math.exp((-OFFSET.meltsPerSecond * frameMs) / 1000));
    body.x += this.offset.x;
    body.y += this.offset.y;
    return body;
  }

  /** The guest predicts with exactly the rounded values that the host will get. */
  private stepOnce(given: DuelInput, now: number): void {
    // The wire knows no "keep facing as you are".
    const aim = given.aim ?? this.body?.aim ?? null;
    const input = withFields(unpackInput(packInput(++this.seq, { ...given, aim })), { at: now });
    this.history.push(input);
    if (this.history.length > MOST_INPUTS) this.history.shift();
    if (this.body) this.move(this.body, input, FIXED_DT);
  }

  private move(body: FighterKinematics, input: DuelInput, seconds: number): void {
    const allowed = this.isFrozen ? { ...input, mx: 0, my: 0, dash: false } : input;
    predictMove(this.view, body, allowed, seconds, this.others);
  }

  private absorb(dx: number, dy: number): void {
    const { offset } = this;
    const distance = Math.hypot(dx, dy);
    this.onCorrection(distance);
    offset.x += dx;
    offset.y += dy;
    this.keepOfOffset(
      distance <= OFFSET.jumpAbove ? Math.min(1, OFFSET.longest / Math.hypot(offset.x, offset.y)) : 0,
    );
  }

  private keepOfOffset(share: number): void {
    const shrunk = (length: number) => (Math.abs(length * share) >= OFFSET.goneBelow ? length * share : 0);
    this.offset.x = shrunk(this.offset.x);
    this.offset.y = shrunk(this.offset.y);
  }
}
