// One match as a guest or a spectator has it: the host's arena, its snapshots, and the frame made of them.
import { setFields } from '../../../../game/core/records';
import { createDuel, type DuelInput, type DuelState } from '../../../../game/sim';
import { takeGround } from '../../../../game/wire/peer/ground';
import { remoteDuelOptions } from '../../../../game/wire/peer/remote-options';
import type { SnapshotPacket } from '../../../../game/wire/peer/snapshots';
import type { MatchSetup, NetFrame } from '../../../../game/wire/remote-view';
import type { LinkPace } from '../types';
import { Playback } from './playback';
import { Prediction } from './prediction';

/** Of drawing. The match's own clock may make up for more. */
const LONGEST_DRAWN_FRAME_MS = 100;

/**
 * Snapshots enter through take, which feeds both playback and prediction; frame then draws
 * everybody from playback and lays the predicted own fighter on top.
 */
export class FollowedMatch {
  readonly playback = new Playback();
  readonly prediction: Prediction;

  /** Never stepped: it is there for its walls. */
  private readonly world: DuelState;
  private corrections = { sum: 0, count: 0, largest: 0 };
  private shownAt: number | undefined;

  constructor(
    setup: MatchSetup,
    private readonly mySlot: number,
    onCorrection?: (distance: number) => void,
  ) {
    this.world = createDuel(remoteDuelOptions(setup));
    // Each correction is tallied here before the caller's listener hears of it, so takePace works
    // without a listener.
    this.prediction = new Prediction(this.world, (distance) => {
      const { sum, count, largest } = this.corrections;
      this.corrections = { sum: sum + distance, count: count + 1, largest: Math.max(largest, distance) };
      onCorrection?.(distance);
    });
  }

  /** A snapshot of another match is none of this one's. */
  fits({ f: fighters }: SnapshotPacket['s']): boolean {
    // Other code finds fighters by slot, so each idx must equal its place in the list, not merely
    // the count match.
    return fighters.length === this.world.fighters.length && fighters.every(({ idx }, slot) => idx === slot);
  }

  take(packet: SnapshotPacket, now: number): void {
    // A duplicate or late snapshot stops here, or the ground and the own fighter would be set back
    // to an older state.
    if (!this.playback.add(packet.s, now)) return;
    // Comes before reconcile, which replays inputs against this same world and needs its current
    // obstacles.
    takeGround(this.world.arena.obstacles, packet.s);
    this.prediction.reconcile(packet, this.mySlot, now);
  }

  frame(input: DuelInput, now: number): NetFrame | null {
    const { playback, mySlot } = this;
    // The first frame counts as 0 ms, and a pause of 700 ms as 100.
    const frameMs = Math.min(LONGEST_DRAWN_FRAME_MS, now - (this.shownAt ?? now));
    const ownRow = playback.newest?.f[mySlot];
    // A spectator's slot of -1 finds no row, so nothing is predicted for it.
    const isSteered = ownRow?.alive && !ownRow.bot && !playback.newest?.over;
    const body = isSteered ? this.prediction.shown(input, now, frameMs) : null;
    const frame = playback.frame(this.world, now, frameMs, mySlot, body ? mySlot : -1);
    this.shownAt = now;
    if (frame && body) {
      const { x, y, vx, vy, aim } = body;
      setFields(frame.fighters[mySlot], ownRow, { x, y, vx, vy, aim });
    }
    return frame;
  }

  takePace(): LinkPace {
    const { playback } = this;
    const { sum, count, largest } = this.corrections;
    const tenths = (value: number) => Math.round(value * 10) / 10;
    const steer = Math.round(playback.hardestSteer * 100);
    // Reading starts a new measuring span. Corrections of 3 and 5 give corr 4, corrMax 5 and corrN
    // 2; with none, corr is 0 and not NaN.
    playback.hardestSteer = 0;
    this.corrections = { sum: 0, count: 0, largest: 0 };
    return {
      delay: Math.round(playback.delayMs),
      late: Math.round(playback.latenessMs),
      steer,
      corr: tenths(count && sum / count),
      corrMax: tenths(largest),
      corrN: count,
    };
  }
}
