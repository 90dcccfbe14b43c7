// Small tumbling pieces that bounce once and slide to rest.

import { type BufferGeometry, type Color, Quaternion, Vector3 } from 'three';
import { setFields } from '../../../../game/core/records';
import { anyAngle, between, plusMinus } from '../chance';
import { fitPoint, fitSize, HitFit } from '../fit/hit-fit';
import { Pool } from '../pool';
import { Stone, StoneLayer } from './stone-layer';

/**
 * Here x and y lie on the ground and z points up, while in the scene y is up; `add` swaps them,
 * for the velocity too.
 */
export interface ShardPlan {
  x: number;
  y: number;
  z: number;
  vx: number;
  vy: number;
  vz: number;
  size: number;
  color: Color;
  tip: Color;
  glow?: number;
}

const GRAVITY = 950;
const BOUNCE = { fasterThan: 60, up: 0.38, kept: 0.6 } as const;
const SLIDE = { speed: 0.82, spin: 0.9 } as const;
const SHRINK_SHARE = 0.3;

const spinStep = new Quaternion();

/**
 * Being a Stone, it can be handed to the layer as it is; the fields here serve the flight alone.
 */
class Shard extends Stone {
  readonly velocity = new Vector3();
  readonly axis = new Vector3();
  spin = 0;
  size = 0;
  life = 0;
  bounced = false;
}

export class ShardPool {
  readonly layer: StoneLayer;
  readonly pool: Pool<Shard>;

  constructor(shape: BufferGeometry, slots: number, crystal: boolean) {
    this.layer = new StoneLayer(shape, slots, crystal);
    this.pool = new Pool(slots, () => new Shard());
  }

  /**
   * The limit is checked before a slot is taken, so a refused shard costs nothing. A limit above
   * the number of slots changes nothing, as the pool then runs out first.
   */
  add(limit: number, { x, y, z, vx, vy, vz, size, color, tip, glow = 0.25 }: ShardPlan): void {
    const shard = this.pool.count < limit && this.pool.take();
    if (!shard) return;
    // The fitted point is read back from the shared HitFit, so nothing that fits another point may
    // come between these two lines.
    fitPoint(x, y);
    shard.place.set(HitFit.outX, z, HitFit.outY);
    shard.velocity.set(fitSize(vx), vz, fitSize(vy));
    shard.axis.set(plusMinus(0.5), between(0.05, 0.5), plusMinus(0.5)).normalize();
    shard.turn.setFromAxisAngle(shard.axis, anyAngle());
    setFields(shard, {
      size: fitSize(size),
      age: 0,
      life: between(0.8, 1.4),
      spin: between(5, 14),
      bounced: false,
      base: color,
      tip,
      glow,
      grain: x - y,
    });
  }

  update(dt: number): void {
    const { pool } = this;
    for (let index = pool.count - 1; index >= 0; index--) {
      const shard = pool.items[index];
      shard.age += dt;
      if (shard.age > shard.life) pool.release(index);
      else if (dt > 0) fly(shard, dt);
    }
    this.layer.show(pool.items, pool.count, dt);
  }
}

/**
 * Moves the shard by one step. A first landing at 300 downwards sends it up again at 300 * 0.38 =
 * 114, with 0.6 of its speed along the ground; after that it slides.
 */
function fly(shard: Shard, dt: number): void {
  const { place, velocity, size } = shard;
  velocity.y -= GRAVITY * dt;
  place.addScaledVector(velocity, dt);
  const floor = 0.35 * size;
  if (place.y < floor) {
    const bounces = !shard.bounced && velocity.y < -BOUNCE.fasterThan;
    const up = bounces ? -velocity.y * BOUNCE.up : 0;
    place.y = floor;
    // Scaling touches all three parts of the velocity, so the upward one, worked out before, is
    // put in afterwards.
    velocity.multiplyScalar(bounces ? BOUNCE.kept : SLIDE.speed).setY(up);
    shard.spin *= bounces ? BOUNCE.kept : SLIDE.spin;
    // Set by a landing too slow to bounce as well, so a shard has one chance at most.
    shard.bounced = true;
  }
  shard.turn.premultiply(spinStep.setFromAxisAngle(shard.axis, shard.spin * dt));
  // It shrinks over the last 0.3 of its life: with 0.15 left it has half its size.
  shard.width = shard.height = size * Math.min(1, (1 - shard.age / shard.life) / SHRINK_SHARE);
}
