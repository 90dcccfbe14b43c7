// Boulders, crystals, shards and spires, and the rocks and pebbles that lie about other props.
import type { Vector3 } from 'three';
import { fbm3 } from '../../../../game/core/noise';
import { smoothstep, TAU, times } from '../../../../game/core/numbers';
import type { Colourer } from '../mesh/mesh-builder';
import { noisyBlob, noisyRock, type RockOptions, ringedShaft, sculpt, widen } from '../mesh/shapes';
import { aimed, around, placed, point } from '../mesh/space';
import type { PropPalette } from '../paint/palette';
import { crystalColour, footShade, rockColour } from '../paint/stone';
import { detailLevel, type PropBuildContext, type Spot, scatter } from './context';

/**
 * One object carries both the shape, which goes to `noisyRock`, and the placement, which `addRock`
 * reads itself.
 */
interface PlacedRock extends Partial<RockOptions> {
  x?: number;
  y?: number;
  z?: number;
  rx?: number;
  /** Drawn by chance when missing. */
  ry?: number;
  rz?: number;
  tint?: number;
  /** Without the theme's moss, veins or dust. */
  bare?: boolean;
}

type Range = readonly [number, number];

const FLAT = { flat: true };
const BOULDERS = [
  { sx: 0.95, sy: 1.05, cuts: 6, size: 0.5 },
  { sx: 1.25, sy: 0.6, cuts: 4, size: 0.5 },
  { sx: 1, sy: 0.82, cuts: 5, size: 0.47 },
];
const CLUSTERS = [
  { count: 5, first: 0.34, others: 1 },
  { count: 3, first: 0.42, others: 1.2 },
  { count: 6, first: 0.28, others: 1 },
];
const CRYSTALS = [
  { n: 7, hs: 1 },
  { n: 9, hs: 0.72 },
  { n: 5, hs: 1.18 },
];
const SHARDS = [
  { n: 5, hs: 1 },
  { n: 4, hs: 1.2 },
  { n: 3, hs: 1.45 },
];
const SPIRES = [
  { h: 1.5, r: 0.18, sides: 2 },
  { h: 1.2, r: 0.2, sides: 3 },
  { h: 1.8, r: 0.15, sides: 1 },
];
const SHARD_RINGS: Range[] = [
  [0.45, 0.78],
  [0.8, 0.4],
];
const SPIRE_RINGS: Range[] = [
  [0.12, 1.22],
  [0.3, 0.86],
  [0.5, 0.7],
  [0.68, 0.52],
  [0.85, 0.3],
];

/**
 * Form 0 has one small rock at its foot, form 1 has two and form 2 has three.
 */
export function boulder(context: PropBuildContext): void {
  const { builder, palette, rng } = context;
  const form = context.variant % 3;
  addRock(context, { ...BOULDERS[form], rx: rng.off(0.06), rz: rng.off(0.08) });
  times(form + 1, () => {
    const at = around(rng.angle(), rng.r(0.4, 0.55), -0.01);
    // The floor of 1 keeps these small rocks from the coarsest level. They are built here because
    // `addRock` sets no such floor.
    const detail = Math.max(1, detailLevel(context, 3));
    const rock = noisyRock(rng, { detail, sx: 1.1, sy: 0.7, cuts: 3, size: rng.r(0.08, 0.15) });
    builder.add(rock, placed(at, [0, rng.angle(), 0]), rockColour(palette), FLAT);
  });
}

export function rockCluster(context: PropBuildContext): void {
  const { rng } = context;
  const { count, first, others } = CLUSTERS[context.variant % 3];
  times(count, (k) => {
    // The first rock sits in the middle and the others ring it. The rocks are sunk by 0.015 so
    // that no gap shows under them.
    const at = k === 0 ? point(0, -0.015, 0) : around(rng.angle() + 1.3 * k, rng.r(0.18, 0.4), -0.015);
    const size = k === 0 ? first : rng.r(0.17, 0.3) * others;
    const shape = { sx: rng.r(0.9, 1.2), sy: rng.r(0.6, 1), sz: rng.r(0.9, 1.15), cuts: rng.i(3, 5) };
    // Spreading a `Vector3` copies its `x`, `y` and `z`, which are the field names that `addRock`
    // expects.
    addRock(context, { ...at, ...shape, size, detail: 3, rx: rng.off(0.1), rz: rng.off(0.1) });
  });
  scatterPebbles(context, 6, [0.35, 0.6], [0.035, 0.07]);
}

export function crystal(context: PropBuildContext): void {
  const { rng } = context;
  const form = context.variant % 3;
  // Rock under crystals goes without the theme's extras, except in snow themes, where the style
  // must stay so that it matches its surroundings.
  const bare = context.palette.style !== 'snow';
  addRock(context, { sx: 1.15, sy: 0.55, cuts: 4, rough: 0.8, size: 0.34, detail: 3, ry: rng.angle(), bare });
  times(2, () => {
    const at = around(rng.angle(), 0.3, -0.01);
    addRock(context, { ...at, sx: 1.1, sy: 0.6, cuts: 3, size: rng.r(0.12, 0.18), detail: 2, bare });
  });
  // The form also picks the colours, so the three variants differ in `pair` as well as in number
  // and height.
  crystalSpikes(context, { ...CRYSTALS[form], spread: 1.25, pair: form });
}

export function shards(context: PropBuildContext): void {
  shardCluster(context, SHARDS[context.variant % 3]);
  scatterPebbles(context, 4, [0.3, 0.5], [0.03, 0.06]);
}

export function spire(context: PropBuildContext): void {
  const { rng } = context;
  const { h, r, sides } = SPIRES[context.variant % 3];
  spireShaft(context, { h, r, bend: 0.08 });
  // Side shafts share the circle evenly, each turned by up to 1.2 more. They reach 0.35 to 0.6 of
  // the main height, so the middle one stays the tallest.
  times(sides, (k) => {
    const { x, z } = around((k / sides) * TAU + rng.r(0, 1.2), 0.3);
    spireShaft(context, { x, z, h: h * rng.r(0.35, 0.6), r: r * rng.r(0.6, 0.85) });
  });
  times(4, () => {
    const at = around(rng.angle(), rng.r(0.22, 0.42), -0.01);
    addRock(context, { ...at, sx: 1.1, sy: 0.7, cuts: 3, size: rng.r(0.08, 0.16), detail: 2 });
  });
}

export function addRock(context: PropBuildContext, rock: PlacedRock): void {
  const { builder, palette, rng } = context;
  const { x = 0, y = 0, z = 0, rx = 0, rz = 0 } = rock;
  // `detail` comes after the spread so that the level fitted to the context replaces the raw one.
  // The shape is drawn before the turn in the next line; swapping them would give different rocks.
  const shape = noisyRock(rng, { ...rock, detail: detailLevel(context, rock.detail ?? 4) });
  const placement = placed([x, y, z], [rx, rock.ry ?? rng.angle(), rz]);
  // For a bare rock the style is changed on a copy, because the palette is shared with the rest of
  // the prop.
  builder.add(
    shape,
    placement,
    rockColour(rock.bare ? { ...palette, style: 'bare' } : palette, rock.tint),
    FLAT,
  );
}

/**
 * Draws here come from `rd`, even those inside `noisyRock`, which leaves the sequence of `rng`
 * alone. Pebbles sink by 0.008 so they seem to lie in the ground.
 */
export function scatterPebbles(context: PropBuildContext, count: number, reach: Range, size: Range): void {
  const { builder, palette, rd } = context;
  const detail = Math.max(1, detailLevel(context, 2));
  scatter(context, count, () => {
    const at = around(rd.angle(), rd.r(...reach), -0.008);
    const pebble = noisyRock(rd, { detail, cuts: 2, sx: 1.2, sy: 0.7, size: rd.r(...size), rough: 0.6 });
    builder.add(pebble, placed(at, [0, rd.angle(), 0]), rockColour(palette), FLAT);
  });
}

/** `n` crystals, the first upright and tallest; `hs` scales their height, `pair` chooses their colours. */
export function crystalSpikes(
  { builder, palette, rng }: PropBuildContext,
  {
    n,
    hs,
    spread,
    pair = 0,
    scale = 1,
    x = 0,
    z = 0,
  }: Spot & { n: number; hs: number; spread: number; pair?: number },
): void {
  times(n, (k) => {
    const angle = rng.angle();
    // The first crystal stands on the centre and takes no draw for its offset. With a `spread` of
    // 1.25 the others stand about 0.09 to 0.34 away.
    const offset = k === 0 ? 0 : rng.r(0.07, 0.27) * spread;
    const tilt = k === 0 ? rng.r(0, 0.1) : rng.r(0.18, 0.5);
    // The first crystal's lowest draw, 0.7, is above the highest for the others, 0.66, so it stays
    // the longest.
    const h = (k === 0 ? rng.r(0.7, 0.95) : rng.r(0.28, 0.66)) * hs * scale;
    const r = rng.r(0.05, 0.095) * scale * (k === 0 ? 1.3 : 1);
    // Shifts the tip off the axis in proportion to the radius, so thin crystals are not skewed
    // more than thick ones.
    const tip: Range = [rng.off(0.3) * r, rng.off(0.3) * r];
    const shaft = ringedShaft(rng, { sides: 6, r, h, rings: [[0.72, 0.94]], jit: 0.12, tip });
    // With a chance of 0.78 a crystal takes the chosen pair, otherwise the next one, wrapping at
    // the end: with three pairs and `pair` 2 that is entry 2 or entry 0.
    const [low, high] = palette.crys[(pair + (rng() < 0.78 ? 0 : 1)) % palette.crys.length];
    const at = around(angle, offset).add(point(x, 0.05 * scale, z));
    const paint = crystalColour(low, high, palette.id === 'frost' ? 0.85 : 1);
    builder.add(shaft, aimed(at, leaning(angle, tilt)), paint, FLAT);
  });
}

/**
 * Shards are placed like the crystals but have 3 to 5 sides, a bend and, unless `base` is false, a
 * flattened mound that covers their feet.
 */
export function shardCluster(
  context: PropBuildContext,
  { n, hs, scale = 1, x = 0, z = 0, base = true }: Spot & { n: number; hs: number; base?: boolean },
): void {
  const { builder, palette, rng } = context;
  if (base) {
    const mound = noisyBlob(rng, detailLevel(context, 3), 0.2);
    const placement = placed([x, 0, z], [0, rng.angle(), 0], [0.36 * scale, 0.2 * scale, 0.36 * scale]);
    builder.add(mound, placement, moundColour(palette));
  }
  times(n, (k) => {
    const angle = rng.angle();
    // Distances here are drawn for scale 1 and multiplied by `scale` where the position is worked
    // out.
    const offset = k === 0 ? 0 : rng.r(0.06, 0.24);
    const tilt = k === 0 ? rng.r(0, 0.12) : rng.r(0.12, 0.42);
    // With `hs` 1.45 and scale 1, the first shard is 1.16 to 1.52 high and the others 0.58 to
    // 1.16.
    const h = (k === 0 ? rng.r(0.8, 1.05) : rng.r(0.4, 0.8)) * hs * scale;
    const r = rng.r(0.06, 0.11) * scale * (k === 0 ? 1.15 : 1);
    const sides = rng.i(3, 5);
    const bend: Range = [rng.off(0.14) * scale, rng.off(0.14) * scale];
    const tip: Range = [rng.off(0.4) * r, rng.off(0.4) * r];
    const shaft = ringedShaft(rng, { sides, r, h, rings: SHARD_RINGS, jit: 0.18, bend, tip });
    const at = around(angle, offset * scale).add(point(x, 0.04 * scale, z));
    builder.add(shaft, aimed(at, leaning(angle, tilt)), shardColour(palette), FLAT);
  });
}

function spireShaft(
  { builder, palette, rng }: PropBuildContext,
  { r, h, bend = 0.1, x = 0, z = 0 }: { r: number; h: number; bend?: number; x?: number; z?: number },
): void {
  // The bend keeps its strength but goes to either side by chance; the second axis gets 0.4 of it.
  const lean = bend * rng.sign();
  const form = { sides: 7, r, h, rings: SPIRE_RINGS, jit: 0.22 };
  const shaft = ringedShaft(rng, { ...form, bend: [lean, 0.4 * lean], tip: [0.02, 0.02] });
  const seed = rng.i(0, 500);
  // The result is not used, so this relies on `sculpt` changing the shaft itself.
  sculpt(shaft, (vertex) => {
    const noise = fbm3(5 * vertex.x, 4 * vertex.y, 5 * vertex.z, seed, 2);
    // The roughness fades with height: its factor of 0.28 at the foot falls to 0.112 at the top,
    // so the thin tip is not torn out of shape.
    widen(vertex, 1 + (noise - 0.5) * 0.28 * (1 - (0.6 * vertex.y) / h));
    return vertex.y / h;
  });
  const rock = rockColour(palette, 1, 0.2);
  // The rock colourer has to run first because it writes the colour that is then scaled, from 0.8
  // at the foot to 1.1 at the top. Its glow is passed on unchanged.
  const paint: Colourer = (at, colour) => {
    const glow = rock(at, colour);
    colour.multiplyScalar(0.8 + 0.3 * at.disp);
    return glow;
  };
  builder.add(shaft, placed([x, -0.02, z]), paint, FLAT);
}

/**
 * Sine and cosine give a direction of length 1. Tilt 0 points straight up, and 0.5 gives about
 * 0.48 sideways and 0.88 up.
 */
function leaning(angle: number, tilt: number): Vector3 {
  return around(angle, Math.sin(tilt), Math.cos(tilt));
}

/**
 * Two themes have a mound of plain rock. The others use snow, mixed with up to 0.35 of the dark
 * ice colour where `disp` is low, and darken it towards the foot.
 */
function moundColour(palette: PropPalette): Colourer {
  if (palette.id === 'ember' || palette.id === 'cinder') return rockColour(palette, 0.9, 0.15);
  return ({ p, n, disp }, colour) => {
    colour
      .lerpColors(palette.snow, palette.iceLo, (1 - disp) * 0.35)
      .multiplyScalar(footShade(p, 0.62, 0.14) * (0.9 + 0.2 * n.y));
    return 0;
  };
}

/**
 * Plain shards have a faint glow of 0.04 to 0.12. In glowing themes the lower part has none, and
 * heat sets in from 0.45: at 0.725 it is half, giving 0.4 of `crackGlow`.
 */
function shardColour(palette: PropPalette): Colourer {
  const glowing = palette.style === 'crack' || palette.id === 'hollow';
  return ({ n, disp }, colour) => {
    colour
      .lerpColors(palette.iceLo, palette.iceHi, disp ** 0.75)
      .multiplyScalar(0.82 + 0.3 * smoothstep(-0.2, 0.9, n.y));
    if (!glowing) return 0.04 + 0.08 * disp;
    const heat = smoothstep(0.45, 1, disp);
    colour.lerp(palette.cover, heat * (palette.id === 'storm' ? 0.55 : 0.85));
    return 0.8 * heat * palette.crackGlow;
  };
}
