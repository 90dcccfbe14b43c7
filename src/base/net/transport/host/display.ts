// The host's own picture of the match: the last step, carried on by the part of a step that has passed since.
import type { DuelState } from '../../../../game/sim';
import type { NetFrame, NetSnapshot } from '../../../../game/wire/remote-view';
import { coast, FrameRecords, turnTowards } from '../frame-records';

const AIM = { perSecond: 24, longestFrame: 0.05, firstFrame: 0.016 };

export class HostDisplay {
  private readonly records = new FrameRecords();
  private readonly aims: number[] = [];
  private shownAt: number | undefined;

  frame(state: DuelState, snapshot: NetSnapshot, aheadMs: number, now: number): NetFrame {
    const frame = this.records.fill(snapshot, 0);
    const seconds = this.shownAt === undefined ? AIM.firstFrame : (now - this.shownAt) / 1000;
    const share = 1 - Math.exp(-AIM.perSecond * Math.min(seconds, AIM.longestFrame));
    this.shownAt = now;
    coast(frame, state, aheadMs / 1000);
    frame.fighters.forEach((fighter, slot) => {
      this.aims[slot] = turnTowards(this.aims[slot] ?? fighter.aim, fighter.aim, share);
      fighter.aim = this.aims[slot];
    });
    return frame;
  }
}
