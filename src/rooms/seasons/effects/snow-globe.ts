// The knock-out that pops up as a snow globe, cracks twice and shatters. Lengths are radii of its glass.

import { sfxPlay } from '../../../base/ui/feel';
import { chance } from '../../../game/core/chance';
import { clamp01, lerp, TAU } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { type Pen, stamp } from '../../../stage/fx2d/canvas';
import { thrown } from './gift-pop';
import { glassShard, globeLayer, LAYER_REACH } from './globe-art';
import { fadeLate, type Look, type Particle, type ParticleWorld, roll } from './particles';
import { flakeDot, sparkleStar } from './sprites';

/**
 * A plain pair without a unit of its own: the crack code counts it in radii from the middle of the
 * glass, `shatter` in world units.
 */
type Point = readonly [x: number, y: number];

/**
 * One straight piece of a crack. A ray is a chain of these, each starting at the age at which the
 * one before it ends.
 */
interface Crack {
  from: Point;
  to: Point;
  /** Ages of the globe between which it grows. */
  start: number;
  end: number;
}

const SIZE = 44;
const ABOVE_KNOCKOUT = 34;
/**
 * Ages in seconds since the globe was launched. `gone` is also its life in the pool, and at
 * `shatter` the drawing changes from the whole globe to the broken one.
 */
const AGE = { popped: 0.16, firstCrack: 0.3, secondCrack: 0.44, shiver: 0.5, shatter: 0.6, gone: 1.15 };
const FLASH_SECONDS = 0.18;
const LITE_FLAKES = 12;

/**
 * Rolled once when the module loads and shared by all globes, so a flake keeps its path from frame
 * to frame. The square root spreads the flakes evenly over the area; without it they would crowd
 * in the middle.
 */
const FLAKES = Array.from({ length: 28 }, () => ({
  angle: roll(0, TAU),
  reach: 0.84 * (0.12 + 0.8 * Math.sqrt(Math.random())),
  swirl: roll(0.6, 1.5),
  fall: roll(0.3, 1),
  radius: roll(0.02, 0.047),
}));

const SHARD: Look = {
  draw(pen, { size, turn, variant }, _share, { isLowQuality }) {
    // The cosine stands for a shard turning over. Its size gives the last factor of the stamp,
    // which stays between 0.2 and 1.
    const tumble = Math.cos(1.3 * turn + variant);
    stamp(pen, glassShard(variant), 0, 0, size, turn, 0.2 + 0.8 * Math.abs(tumble));
    if (tumble <= 0.75 || isLowQuality) return;
    // The sparkle fades in as the shard comes to face the viewer: a tumble of 0.75 gives nothing,
    // 0.9 gives 0.6 and 1 the full light. The changed alpha ends with the particle, because the
    // world restores the pen after each one.
    pen.globalAlpha *= (tumble - 0.75) / 0.25;
    stamp(pen, sparkleStar(), 0, 0, 1.2 * size);
  },
};

const PUFF: Look = {
  drag: [3, 3],
  // Starts at 0.9 and is 0.675 at half its life; `fadeLate` takes it down to nothing over the last
  // quarter.
  opacity: (share) => fadeLate(share) * 0.9 * (1 - share / 2),
  draw: (pen, { size }, share) => stamp(pen, flakeDot(), 0, 0, size * (1 + 0.8 * share)),
};

/**
 * Impacts, cracks and moments are rolled here once and held by this globe's own `Look`. Rolled
 * inside `draw`, the cracks would jump at every frame; shared between globes, the moments would be
 * used up by the first.
 */
export function startSnowGlobe(world: ParticleWorld, x: number, y: number): void {
  // With y pointing down, the first blow lands at the upper right and the second at the lower
  // left.
  const impacts = [toward([0, 0], roll(-1.1, -0.4), 0.5), toward([0, 0], roll(2.3, 2.9), 0.42)];
  const cracks = [
    ...crackRays(impacts[0], 7, AGE.firstCrack, 3.2),
    ...crackRays(impacts[1], 5, AGE.secondCrack, 3.6),
  ];
  // Must stay in order of age, since only the first entry is looked at. Each is taken off the list
  // before it happens, so it happens once.
  const moments = [
    { age: AGE.firstCrack, happen: (globe: Particle) => chip(world, globe, impacts[0]) },
    { age: AGE.shatter, happen: (globe: Particle) => shatter(world, globe) },
  ];
  const draw = (pen: Pen, globe: Particle) => {
    const { age } = globe;
    if (moments.length && age >= moments[0].age) moments.shift()?.happen(globe);
    const size = globe.size * popScale(age, world.isCalm);
    // The world has already put the origin at the globe's place, so it turns and grows around its
    // middle. After the scaling one unit is one radius of the glass.
    pen.rotate(world.isCalm ? 0 : tilt(age));
    pen.scale(size, size);
    if (age < AGE.shatter) {
      drawWhole(pen, age, world);
      drawCracks(pen, age, cracks, impacts);
    } else drawBroken(pen, age, world);
    stamp(pen, globeLayer('stand'), 0, 0, LAYER_REACH);
  };
  world.spawn({ draw }, { x, y: y - ABOVE_KNOCKOUT, life: AGE.gone, size: SIZE });
}

function popScale(age: number, isCalm: boolean): number {
  // `left` runs from -1 to 0 while the globe pops up. The size starts at 0.35, overshoots to about
  // 1.03 near an age of 0.1 and settles at 1; a calm world only grows from 0.9 to 1.
  const left = clamp01(age / AGE.popped) - 1;
  return isCalm ? 1 + 0.1 * left : 1 + 0.65 * (2.2 * left ** 3 + 1.2 * left ** 2);
}

function tilt(age: number): number {
  // In radians. The wobble has died away at 0.35, so the globe stands still until the shiver,
  // which swells from 0 to 0.025 just before the glass breaks.
  const wobble = Math.sin(20 * age) * 0.06 * Math.max(0, 1 - age / 0.35);
  const shivers = age > AGE.shiver && age < AGE.shatter;
  return shivers ? Math.sin(80 * age) * 0.25 * (age - AGE.shiver) : wobble;
}

function drawWhole(pen: Pen, age: number, { isCalm, isLite }: ParticleWorld): void {
  // The swirl is quick at first and then slows: by the age of 0.6 about three quarters of the full
  // turn is done.
  const stirred = (isCalm ? 0.8 : 3.2) * (1 - Math.exp(-2.4 * age));
  stamp(pen, globeLayer('sky'), 0, 0, LAYER_REACH);
  stamp(pen, globeLayer('scene'), 0, 0, LAYER_REACH);
  for (const [index, { angle, reach, swirl, fall, radius }] of FLAKES.entries()) {
    if (isLite && index === LITE_FLAKES) break;
    const [x, y] = toward([0, 0], angle + swirl * stirred * (index % 2 ? 1 : -1), reach);
    // The circle is flattened to 0.6 of its height and sinks with age, by up to 0.18 at 0.6
    // seconds. `within` keeps a sinking flake from leaving the glass.
    stamp(pen, flakeDot(), ...within([x, 0.6 * y - 0.1 + 0.3 * age * fall], 0.9), radius);
  }
  stamp(pen, globeLayer('glass'), 0, 0, LAYER_REACH);
}

function drawCracks(pen: Pen, age: number, cracks: readonly Crack[], impacts: readonly Point[]): void {
  if (age < AGE.firstCrack) return;
  pen.beginPath();
  for (const { from, to, start, end } of cracks) {
    // A piece that has not begun is left out of the path; the others are drawn from their start as
    // far as they have grown.
    if (start >= age) continue;
    const grown = clamp01((age - start) / (end - start));
    pen.moveTo(...from);
    pen.lineTo(lerp(from[0], to[0], grown), lerp(from[1], to[1], grown));
  }
  // Both strokes use the same path. The wide dark one has to come first, so that it remains as an
  // edge around the thin light one.
  setFields(pen, { lineCap: 'round', strokeStyle: '#14325a73', lineWidth: 0.04 }).stroke();
  setFields(pen, { strokeStyle: '#fffffff2', lineWidth: 0.017 }).stroke();
  // Shrinks from 0.14 to 0.07 in the quarter second after the first crack. The second impact
  // shares it, and so begins at about 0.1.
  const glint = 0.14 * (1 - clamp01((age - AGE.firstCrack) / 0.25) / 2);
  stamp(pen, sparkleStar(), ...impacts[0], glint);
  if (age > AGE.secondCrack) stamp(pen, sparkleStar(), ...impacts[1], glint);
}

function drawBroken(pen: Pen, age: number, { isLite }: ParticleWorld): void {
  const spread = (age - AGE.shatter) / FLASH_SECONDS;
  stamp(pen, globeLayer('scene'), 0, 0, LAYER_REACH);
  if (spread >= 1 || isLite) return;
  // The flash fades through the pen's alpha. Without the save and restore, the stand that `draw`
  // stamps afterwards would fade with it.
  pen.save();
  pen.globalAlpha *= 1 - spread;
  pen.beginPath();
  pen.arc(0, 0, 1 + spread / 2, 0, TAU);
  setFields(pen, { strokeStyle: '#e6f6ff', lineWidth: 0.012 + 0.06 * (1 - spread) }).stroke();
  pen.globalAlpha *= 0.6;
  stamp(pen, flakeDot(), 0, 0, 1 + 0.4 * spread);
  pen.restore();
}

/**
 * The impact is in radii, so it is multiplied by the globe's size to find the place in the world
 * where the two splinters fly off.
 */
function chip(world: ParticleWorld, { x, y, size }: Particle, impact: Point): void {
  sfxPlay('forge_crack', { vol: 0.45 });
  for (const variant of [0, 1]) {
    world.spawn(SHARD, {
      x: x + impact[0] * size,
      y: y + impact[1] * size,
      vx: roll(40, 120),
      vy: roll(-140, -60),
      life: 0.4,
      size: 0.09 * size,
      variant,
      gravity: 520,
      spin: roll(-14, 14),
    });
  }
}

function shatter(world: ParticleWorld, globe: Particle): void {
  const force = world.isCalm ? 0.45 : 1;
  const [shards, puffs] = world.isLite ? [8, 10] : [18, 24];
  sfxPlay('shield_break', { vol: 0.65 });
  for (let variant = 0; variant < shards; variant++) {
    // Shards are shared out evenly around the circle and then nudged: 18 of them lie 20 degrees
    // apart, give or take about 11 degrees each.
    const [angle, speed] = [(variant / shards) * TAU + roll(-0.2, 0.2), roll(170, 360) * force];
    const [x, y] = toward([globe.x, globe.y], angle, roll(0.35, 1) * SIZE);
    world.spawn(SHARD, {
      ...thrown(angle, speed, speed, roll(60, 140) * force),
      x,
      y,
      variant,
      life: roll(0.42, 0.58),
      size: SIZE * roll(0.13, 0.3),
      gravity: world.isCalm ? 260 : 560,
      spin: roll(-12, 12) * force,
    });
  }
  // Every third puff, from the first on, is a large one: 8 of 24, or 4 of 10 in a lite world.
  for (let puff = 0; puff < puffs; puff++) {
    const angle = roll(0, TAU);
    const [x, y] = toward([globe.x, globe.y], angle, 0.45 * SIZE);
    world.spawn(PUFF, {
      ...thrown(angle, roll(60, 200) * force, roll(40, 160) * force, 40 * force),
      x,
      y,
      life: roll(0.4, 0.56),
      gravity: 40,
      size: SIZE * (puff % 3 ? roll(0.04, 0.08) : roll(0.12, 0.18)),
    });
  }
}

/** Jagged rays from an impact, some with a branch, and a broken ring around it. */
function crackRays(impact: Point, rays: number, start: number, speed: number): Crack[] {
  const [firstAngle, ring] = [roll(0, TAU), roll(0.1, 0.15)];
  const cracks: Crack[] = [];
  // `way` is how far the crack has run from the impact, so a piece begins when the crack reaches
  // it. With a start of 0.3 and a speed of 3.2, a piece of 0.16 that lies 0.16 out grows from 0.35
  // to 0.4.
  const add = (from: Point, to: Point, way: number, length: number) =>
    cracks.push({ from, to, start: start + way / speed, end: start + (way + length) / speed });
  for (let ray = 0; ray < rays; ray++) {
    const angle = firstAngle + (ray * TAU) / rays;
    let [heading, at, way] = [angle + roll(-0.25, 0.25), impact, 0];
    // A ray ends after four pieces or at the rim. The limit is a little under the 0.97 to which
    // points are pulled back, so a piece that was cut short there is the last.
    for (let step = 0; step < 4 && Math.hypot(...at) < 0.96; step++) {
      const length = roll(0.12, 0.26);
      heading += roll(-0.4, 0.4);
      const next = within(toward(at, heading, length), 0.97);
      add(at, next, way, length);
      [at, way] = [next, way + length];
      // Only the second piece can fork, with a chance of 0.6. The branch leaves from that piece's
      // far end, and so starts to grow when the ray gets there.
      if (step !== 1 || !chance(Math.random, 0.6)) continue;
      const branch = roll(0.08, 0.16);
      add(
        at,
        within(toward(at, heading + (chance(Math.random, 0.5) ? 0.8 : -0.8), branch), 0.97),
        way,
        branch,
      );
    }
    // Joins neighbouring directions around the impact, leaving out about a quarter of the joins.
    // They wait until the cracks have run as far as the ring.
    if (chance(Math.random, 0.75))
      add(toward(impact, angle, ring), toward(impact, angle + TAU / rays, ring), ring, 0.6 * ring);
  }
  return cracks;
}

function toward([x, y]: Point, angle: number, length: number): Point {
  return [x + Math.cos(angle) * length, y + Math.sin(angle) * length];
}

/**
 * Pulls a point outside the circle straight back onto it and leaves others alone: [1.2, 0] with
 * 0.97 becomes [0.97, 0]. For the middle itself the division gives infinity, which the minimum
 * turns into 1.
 */
function within([x, y]: Point, radius: number): Point {
  const share = Math.min(1, radius / Math.hypot(x, y));
  return [x * share, y * share];
}
