// Everybody else, a little in the past: far enough that there are two snapshots to draw between, and no further.
import { clamp, clamp01, lerp } from '../../../../game/core/numbers';
import type { ProjectileRow, World } from '../../../../game/sim';
import type { NetFrame, NetQuality, NetSnapshot } from '../../../../game/wire/remote-view';
import { coast, FrameRecords, turnTowards } from '../frame-records';
import { TICK_MS } from '../match-end';

const MOST_SNAPSHOTS = 24;
const DELAY = { leastMs: 60, mostMs: 200, ticks: 1.5, perLateness: 2.2, smoothing: 0.05 };
/** A snapshot this late tells of a host that stood still, not of the line. */
const CLOCK = { drift: 0.004, lostAboveMs: 500 };
const STEERING = { jumpAboveTicks: 6, gain: 0.2, most: 0.25 };
const LONGEST_COAST_MS = 120;
/** A longer way between two snapshots was a leap. */
const LONGEST_WALK = 300;
const LATENESS_MS = { good: 15, fair: 45 };

export class Playback {
  delayMs = DELAY.leastMs;
  latenessMs = 0;
  hardestSteer = 0;

  private readonly buffer: NetSnapshot[] = [];
  private readonly records = new FrameRecords();
  private readonly earlierShots = new Map<number, ProjectileRow>();
  /** When tick 0 would have arrived over the line at its quickest. */
  private clockOffsetMs: number | undefined;
  private playedTick: number | undefined;

  get newest(): NetSnapshot | undefined {
    return this.buffer.at(-1);
  }

  get quality(): NetQuality {
    if (this.latenessMs < LATENESS_MS.good) return 'good';
    return this.latenessMs < LATENESS_MS.fair ? 'fair' : 'poor';
  }

  /** True when it is the newest. One that comes late only fills its gap. */
  add(snapshot: NetSnapshot, now: number): boolean {
    const { buffer } = this;
    const place = buffer.findLastIndex(({ tick }) => tick <= snapshot.tick) + 1;
    if (buffer[place - 1]?.tick === snapshot.tick) return false;
    buffer.splice(place, 0, snapshot);
    if (buffer.length > MOST_SNAPSHOTS) buffer.shift();
    if (this.newest !== snapshot) return false;
    this.followClock(now - snapshot.tick * TICK_MS);
    return true;
  }

  /** The fighter in `predicted` is left for the caller to place. */
  frame(world: World, now: number, frameMs: number, mySlot: number, predicted: number): NetFrame | null {
    const { buffer, newest } = this;
    if (!newest) return null;
    const tick = this.play(now, frameMs);
    const next = buffer.findIndex((snapshot) => snapshot.tick > tick);
    const [from, to] = next < 0 ? [newest, newest] : [buffer[Math.max(0, next - 1)], buffer[next]];
    const frame = this.records.fill(to, mySlot);
    if (from !== to) this.blend(frame, from, clamp01((tick - from.tick) / (to.tick - from.tick)));
    if (!frame.over)
      coast(frame, world, Math.min((tick - newest.tick) * TICK_MS, LONGEST_COAST_MS) / 1000, predicted);
    return frame;
  }

  private followClock(offsetMs: number): void {
    const known = this.clockOffsetMs ?? offsetMs;
    const isNewClock = offsetMs < known || offsetMs - known > CLOCK.lostAboveMs;
    this.clockOffsetMs = isNewClock ? offsetMs : lerp(known, offsetMs, CLOCK.drift);
    this.latenessMs = lerp(this.latenessMs, offsetMs - this.clockOffsetMs, DELAY.smoothing);
    const wanted = DELAY.ticks * TICK_MS + DELAY.perLateness * this.latenessMs;
    this.delayMs = lerp(this.delayMs, clamp(wanted, DELAY.leastMs, DELAY.mostMs), DELAY.smoothing);
  }

  /** Runs at the speed of time, a little faster or slower until it is where it should be. */
  private play(now: number, frameMs: number): number {
    const target = (now - (this.clockOffsetMs ?? now) - this.delayMs) / TICK_MS;
    const played = this.playedTick ?? -Infinity;
    const steer = clamp(STEERING.gain * (target - played), -STEERING.most, STEERING.most);
    const isLost = Math.abs(target - played) > STEERING.jumpAboveTicks;
    if (!isLost) this.hardestSteer = Math.max(this.hardestSteer, Math.abs(steer));
    this.playedTick = isLost ? target : played + (frameMs / TICK_MS) * (1 + steer);
    return this.playedTick;
  }

  private blend(frame: NetFrame, from: NetSnapshot, share: number): void {
    frame.fighters.forEach((fighter, slot) => {
      const earlier = from.f[slot];
      if (!fighter.alive || !earlier?.alive) return;
      if (Math.abs(fighter.x - earlier.x) + Math.abs(fighter.y - earlier.y) >= LONGEST_WALK) return;
      fighter.x = lerp(earlier.x, fighter.x, share);
      fighter.y = lerp(earlier.y, fighter.y, share);
      fighter.aim = turnTowards(earlier.aim, fighter.aim, share);
    });
    this.earlierShots.clear();
    for (const shot of from.p) this.earlierShots.set(shot.id, shot);
    for (const shot of frame.projectiles) {
      const earlier = this.earlierShots.get(shot.id) ?? shot;
      shot.x = lerp(earlier.x, shot.x, share);
      shot.y = lerp(earlier.y, shot.y, share);
    }
  }
}
