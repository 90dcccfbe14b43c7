// Spikes and rocks that burst out of the ground, hold and sink back, and the shards that they shed.

import { type BufferGeometry, type Color, Group, Quaternion, Vector3 } from 'three';
import { setFields } from '../../../../game/core/records';
import { FIT_LIFE_GRACE, fitHeight, fitLife, fitPoint, fitSize, HitFit } from '../fit/hit-fit';
import { Pool } from '../pool';
import { type ShardPlan, ShardPool } from './shard-pool';
import { Stone, StoneLayer } from './stone-layer';
import { rockChunkGeometry, spikeGeometry } from './stone-shapes';

interface SpikePlan {
  x: number;
  y: number;
  radius: number;
  height: number;
  color: Color;
  tip?: Color;
  /** It leans by `tilt` towards the heading `yaw`. */
  yaw?: number;
  tilt?: number;
  delay?: number;
  hold?: number;
  spin?: number;
  alpha?: number;
  glow?: number;
  /** A rock instead of a spike. */
  chunk?: boolean;
}

/**
 * What is told of a spike when it ends, enough to shed shards of its colours where it stood.
 */
export type EndedSpike = Required<Pick<SpikePlan, 'x' | 'y' | 'height' | 'chunk' | 'color' | 'tip'>>;
type SpikeEnd = (spike: EndedSpike) => void;

export const SHARD_SLOTS = { rock: 14, crystal: 12 } as const;
const SLOTS = { spikes: 110, chunks: 48 } as const;
/**
 * The rise is part of the hold, as both count from age 0: by default a spike is gone 0.7 + 0.35 =
 * 1.05 seconds after it breaks out.
 */
const SECONDS = { rise: 0.2, hold: 0.7, sink: 0.35 } as const;
/** A zone's spikes begin to sink so many seconds before the cap on its effects, which is when the zone ends. */
const SINKS_EARLY = FIT_LIFE_GRACE;
const UP = new Vector3(0, 1, 0);

const leaning = new Vector3();
const spinStep = new Quaternion();

class Spike extends Stone {
  radius = 0;
  fullHeight = 0;
  hold = 0;
  spin = 0;
  opacity = 1;
  /** Shown in one frame, as it is. */
  fleeting = false;
}

/**
 * One shape with its pool and its layer. Two sorts of stone share the slots: spikes that `update`
 * ages and poses, and fleeting ones that are drawn as their taker left them and then given back.
 */
class SpikeSet {
  readonly layer: StoneLayer;
  readonly pool: Pool<Spike>;

  constructor(
    shape: BufferGeometry,
    slots: number,
    private readonly chunks: boolean,
  ) {
    // Spikes are drawn as crystals with an outline, chunks as rock.
    this.layer = new StoneLayer(shape, slots, !chunks);
    this.pool = new Pool(slots, () => new Spike());
  }

  add({
    x,
    y,
    radius,
    height,
    color,
    tip = color,
    yaw = 0,
    tilt = 0,
    delay = 0,
    hold = SECONDS.hold,
    spin = 0,
    alpha = 1,
    glow = 0.3,
  }: SpikePlan): void {
    const spike = this.pool.take();
    if (!spike) return;
    fitPoint(x, y);
    spike.place.set(HitFit.outX, 0, HitFit.outY);
    // Its length is 1 for any tilt and yaw, which `setFromUnitVectors` relies on. Without a tilt
    // it is UP itself.
    leaning.set(Math.sin(tilt) * Math.cos(yaw), Math.cos(tilt), Math.sin(tilt) * Math.sin(yaw));
    // The right factor acts first: the spike turns about its own upright axis, then leans.
    spike.turn.setFromUnitVectors(UP, leaning).multiply(spinStep.setFromAxisAngle(UP, yaw));
    // A negative age is the delay still to run. The hold is what `fitLife` grants to the whole
    // span, less the delay and the early sinking, so it can fall below 0 when the delay uses up
    // the span. The fields at the end are reset because the slot may have served `once` before.
    setFields(spike, {
      radius: fitSize(radius),
      fullHeight: fitHeight(height),
      hold: Math.min(hold, fitLife(hold + delay + SINKS_EARLY) - delay - SINKS_EARLY),
      age: -delay,
      base: color,
      tip,
      spin,
      glow,
      opacity: alpha,
      setBack: 0,
      crust: 0,
      grain: x - y,
      fleeting: false,
    });
  }

  /** A stone for this frame only; whoever takes it says all about it. */
  once(): Stone | undefined {
    // Ask for it anew before every `update`, which gives it back. It still carries the looks of
    // whatever used the slot last, and there is none when the pool is full.
    const stone = this.pool.take();
    if (stone) stone.fleeting = true;
    return stone;
  }

  update(dt: number, onEnd: SpikeEnd): void {
    const { pool } = this;
    for (let index = pool.count - 1; index >= 0; index--) {
      const spike = pool.items[index];
      // Ageing or posing it would overwrite the size and place that its taker has set.
      if (spike.fleeting) continue;
      spike.age += dt;
      if (spike.age < spike.hold + SECONDS.sink) {
        pose(spike, dt);
        continue;
      }
      // One whose zone ended before its turn came has never stood there.
      if (spike.age > dt) {
        // The place is the fitted one, with the scene's z as the ground's y again, and the height
        // is that of the full-grown spike, not what is left after sinking.
        const { place, fullHeight: height, base: color, tip } = spike;
        onEnd({ x: place.x, y: place.z, height, chunk: this.chunks, color, tip });
      }
      pool.release(index);
    }
    // Fleeting stones must still be in the pool while the layer reads it, so they are released in
    // a pass of their own afterwards.
    this.layer.show(pool.items, pool.count, dt);
    for (let index = pool.count - 1; index >= 0; index--) if (pool.items[index].fleeting) pool.release(index);
  }
}

/**
 * Sends each plan to the set of its kind and gathers the four meshes in one group for the scene.
 */
export class SpikeField {
  readonly group = new Group();
  readonly spikes = new SpikeSet(spikeGeometry(), SLOTS.spikes, false);
  readonly chunks = new SpikeSet(rockChunkGeometry(), SLOTS.chunks, true);
  readonly rockShards = new ShardPool(rockChunkGeometry(), SHARD_SLOTS.rock, false);
  readonly crystalShards = new ShardPool(spikeGeometry(), SHARD_SLOTS.crystal, true);

  constructor() {
    for (const set of [this.spikes, this.chunks, this.rockShards, this.crystalShards])
      this.group.add(set.layer.mesh);
  }

  add(plan: SpikePlan): void {
    (plan.chunk ? this.chunks : this.spikes).add(plan);
  }

  /** Ignored while `limit` shards of the kind are alive. */
  shard(kind: keyof typeof SHARD_SLOTS, limit: number, plan: ShardPlan): void {
    (kind === 'rock' ? this.rockShards : this.crystalShards).add(limit, plan);
  }

  update(dt: number, onEnd: SpikeEnd): void {
    // Spikes and chunks go first: shards that `onEnd` adds through `shard` are then moved and
    // drawn in this same frame.
    this.spikes.update(dt, onEnd);
    this.chunks.update(dt, onEnd);
    this.rockShards.update(dt);
    this.crystalShards.update(dt);
  }
}

/**
 * Works out the stone's size from its age alone, so a long step leaves no error behind; the spin
 * is the one thing that adds up.
 */
function pose(spike: Spike, dt: number): void {
  const { age, hold, radius, fullHeight } = spike;
  const short = Math.min(1, age / SECONDS.rise) - 1;
  // With `short` going from -1 to 0 this climbs from 0 to 1 and shoots over on the way: at half
  // the rise it is 1 - 0.3625 + 0.475, about 1.11.
  const rise = age > 0 ? 1 + 2.9 * short ** 3 + 1.9 * short ** 2 : 0;
  // Sinking starts slowly: halfway through, a quarter of the height is gone. It stays below 1
  // because `update` ends the spike first.
  const sunk = (Math.max(0, age - hold) / SECONDS.sink) ** 2;
  const growth = Math.max(0, rise) * (1 - sunk);
  spike.place.y = -0.04 * fullHeight * (1 - growth);
  // A width of 0 hides a spike that waits for its turn, and the layer then leaves out its outline
  // too.
  spike.width = growth > 0 ? radius * (0.55 + 0.45 * growth) : 0;
  spike.height = fullHeight * growth;
  spike.alpha = spike.opacity;
  // Multiplied from the right, so it spins about its own leaning axis and keeps its lean.
  if (spike.spin !== 0) spike.turn.multiply(spinStep.setFromAxisAngle(UP, spike.spin * dt));
}
