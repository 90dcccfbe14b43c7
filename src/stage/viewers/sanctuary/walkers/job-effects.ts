// The sparks and dust of creatures at work, few enough to stay pleasant.
import { Vector3 } from 'three';
import type { MapWindow } from '../effects/air';
import type { Burst } from '../effects/shots';
import { DEPTH_SCALE } from '../shared';
import type { ViewStage } from '../view-stage';
import type { ActivityPose, JobEffect } from './poses';
import { WALKER_SIZE, type Walker } from './walker';

type Look = Omit<Burst, 'at'> & { height?: number };

const HEAD = WALKER_SIZE * 0.95;
const TARGET_HEIGHT = 18;
const MOST_A_SECOND = 8;
/** From the middle of the view, in screen pixels. */
const SEEN_WITHIN = 560;

const LOOKS: Record<JobEffect, Look> = {
  spark: { colors: [0xffe08a, 0xfff6c8], count: 4, size: 7, spread: 26 },
  dust: { colors: [0xd8c8a8, 0xb8a888], count: 3, size: 22, spread: 22, isSoft: true, height: 6 },
  mote: { colors: [0x9fe8ff, 0xffffff], count: 3, size: 6, spread: 30 },
  arcane: { colors: [0xc9a0ff, 0xffffff], count: 4, size: 6, spread: 32 },
  gem: { colors: [0x7ff0ff, 0xff8fd8, 0xffffff], count: 5, size: 7, spread: 34 },
  bubble: { colors: [0xeef8ff], count: 1, size: 9, spread: 22, isSoft: true },
  sparkle: { colors: [0xffd24d, 0xfff2a0, 0xffffff], count: 6, size: 7, spread: 36 },
};

export class JobEffects {
  private recent = { since: 0, count: 0 };

  constructor(
    private readonly stage: ViewStage,
    private readonly burst: (burst: Burst) => void,
  ) {}

  play({ effect, atTarget }: ActivityPose, walker: Walker, view: MapWindow): void {
    const { sways, isFar } = this.stage;
    if (!effect || !sways || isFar) return;
    const now = performance.now();
    if (now - this.recent.since > 1000) this.recent = { since: now, count: 0 };
    const isSeen = Math.hypot(walker.x - view.cx, walker.y - view.cy) * view.scale <= SEEN_WITHIN;
    if (this.recent.count >= MOST_A_SECOND || !isSeen) return;
    this.recent.count++;
    const { height, ...look } = LOOKS[effect];
    const target = atTarget ? walker.focus : undefined;
    const { x, y } = target ?? walker;
    const up = height ?? (target ? TARGET_HEIGHT : HEAD);
    this.burst({ ...look, at: new Vector3(x, up, y * DEPTH_SCALE) });
  }
}
