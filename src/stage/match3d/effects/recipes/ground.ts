// What happens on the ground: dust, lasting marks, and the debris of a spike that has sunk.
import { clamp } from '../../../../game/core/numbers';
import { anyAngle, between } from '../chance';
import type { EffectTools } from '../effect-tools';
import type { DecalKind } from '../kit-tables';
import { type EndedSpike, SHARD_SLOTS } from '../solids/spike-field';

/**
 * Marks and puddles lie just above the floor, and the ring of a void mark slightly higher, at 1.
 */
const MARK_HEIGHT = 0.9;
/** Dust has no hard shade and no dark line, so that it is never taken for an attack. */
const FAINT = 0.4;
/** Without a colour of its own a mark has that of burnt ground. */
const MARKS = {
  scorch: { sprite: 'scorch_02', color: undefined, alpha: 0.5 },
  frost: { sprite: 'scorch_03', color: 0x8cc8fa, alpha: 0.6 },
  moss: { sprite: 'scorch_03', color: 0x2f6a2a, alpha: 0.45 },
  sludge: { sprite: 'scorch_03', color: 0x3a2810, alpha: 0.6 },
  void: { sprite: 'scorch_01', color: 0x1a0a2e, alpha: 0.6 },
} as const;
/**
 * Upper limit in seconds, whatever life the caller asks for.
 */
const PUDDLE_DRIES_IN = 3.5;
const LEAST_QUALITY_FOR_SHARDS = 0.5;

interface Dust {
  x: number;
  y: number;
  count: number;
  /** The velocity of what raised it. */
  vx: number;
  vy: number;
  size: number;
}

/**
 * Puffs take on a fifth of the given velocity. The count is used as it comes, without scaling by
 * quality.
 */
export function dust(vfx: EffectTools, { x, y, count, vx, vy, size }: Dust): void {
  for (let left = count; left > 0; left--)
    vfx
      .sprite('smoke_05', x, y, 4)
      .solid()
      .jitter(6)
      .life(between(0.24, 0.38))
      .size(0.3 * size, 0.62 * size)
      .tint(vfx.ground.raised, vfx.ground.settled)
      .alpha(FAINT)
      .move(0.2 * vx, 0.2 * vy)
      .drift(25)
      .rise(between(30, 60))
      .tumble(0.75)
      .drag(2.2)
      .go();
}

/**
 * Sends wet marks to puddle and looks up the rest in MARKS. A new DecalKind needs an entry there
 * or a branch before the lookup.
 */
export function decal(
  vfx: EffectTools,
  kind: DecalKind,
  x: number,
  y: number,
  radius: number,
  life: number,
): void {
  if (kind === 'none') return;
  if (kind === 'wet') {
    puddle(vfx, x, y, radius, life);
    return;
  }
  // Sprites are sized by width, hence twice the radius: at radius 100 the mark creeps from 200 to
  // 205 over its life.
  const { sprite, color, alpha } = MARKS[kind];
  vfx
    .sprite(sprite, x, y, MARK_HEIGHT)
    .flat()
    .solid()
    .life(life)
    .size(2 * radius, 2.05 * radius)
    .tint(color ?? vfx.ground.burnt)
    .alpha(alpha)
    .tumble()
    .go();
  // A void mark also sends out a short violet ring, which is gone after 1.2 seconds while the mark
  // stays for its full life.
  if (kind === 'void')
    vfx
      .sprite('circle_03', x, y, 1)
      .flat()
      .life(1.2)
      .size(0.6 * radius, 2.2 * radius)
      .tint(0x8a5ae0)
      .alpha(0.5)
      .go();
}

function puddle(vfx: EffectTools, x: number, y: number, radius: number, life: number): void {
  // A life of 6 is cut to 3.5, while one of 1.6 stands. The water spreads from 0.6 to 1.1 times
  // the radius.
  vfx
    .sprite('circle_05', x, y, MARK_HEIGHT)
    .flat()
    .solid()
    .life(Math.min(life, PUDDLE_DRIES_IN))
    .size(1.2 * radius, 2.2 * radius)
    .tint(0x2a6aa0)
    .alpha(0.3)
    .go();
}

/**
 * Throws solid pieces, two for rock and one for crystal, from the lower third of the spike.
 */
function shardBurst(vfx: EffectTools, { x, y, height, chunk: rock, color, tip }: EndedSpike): void {
  // A factor of exactly 0.5 still gets shards.
  if (vfx.countFactor < LEAST_QUALITY_FOR_SHARDS) return;
  const kind = rock ? 'rock' : 'crystal';
  // The slots in use shrink with quality: at factor 0.5 half of the kind's SHARD_SLOTS is passed
  // on.
  const limit = Math.round(SHARD_SLOTS[kind] * vfx.countFactor);
  // A rock spike 50 high gives 10, and one 100 high gives 20, cut to 18. A crystal 30 high gives
  // 3.6, raised to 5. Each piece then varies this by 0.8 to 1.3, so the final size can leave the
  // range.
  const size = rock ? clamp(0.2 * height, 5, 18) : clamp(0.12 * height, 5, 12);
  for (let left = rock ? 2 : 1; left > 0; left--) {
    const angle = anyAngle();
    const speed = between(90, 240);
    // The upward speed starts at 240, the most the sideways speed can reach, so pieces leap up
    // rather than skid.
    const flight = { vx: Math.cos(angle) * speed, vy: Math.sin(angle) * speed, vz: between(240, 500) };
    vfx.spikes.shard(kind, limit, {
      x,
      y,
      z: 0.3 * height,
      ...flight,
      size: size * between(0.8, 1.3),
      color,
      tip,
      glow: 0.2,
    });
  }
}

/**
 * Adds small sprites to the solid shards. At low quality shardBurst returns early, and these
 * sprites are then the whole debris.
 */
export function spikeDebris(vfx: EffectTools, spike: EndedSpike): void {
  const { x, y, height, chunk, color, tip } = spike;
  shardBurst(vfx, spike);
  // Chunks shed opaque dirt, crystals fewer and smaller stars that are not solid.
  for (let left = vfx.count(chunk ? 3 : 2); left > 0; left--)
    vfx
      .sprite(chunk ? 'dirt_01' : 'star_06', x, y, 0.4 * height)
      .solid(chunk)
      .life(0.45)
      .size(chunk ? 14 : 9, 3)
      .tint(tip, color)
      .alpha(0.9)
      .outward(110)
      .rise(between(120, 220), 700)
      .drag(1.5)
      .tumble()
      .spin(6)
      .go();
}
