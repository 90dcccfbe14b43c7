// Low plants: bushes, ferns, reeds, brambles and a bed of flowers.
import { type Color, CylinderGeometry, SphereGeometry, type Vector3 } from 'three';
import { fbm3 } from '../../../../../game/core/noise';
import { clamp01, TAU, times } from '../../../../../game/core/numbers';
import { grassBlade, leafCard, thornSpike } from '../../../../kit3d/props/mesh/leaves';
import { curveTube } from '../../../../kit3d/props/mesh/shapes';
import { catmullCurve, moved, placed, point, UP, UPRIGHT, unit } from '../../../../kit3d/props/mesh/space';
import { accentAt, type PieceContext, plain, raw, tone } from './context';
import { bark, clumpDetail, foliage, GOLDEN_ANGLE, gem, onCircle } from './growth';

const POLLEN = tone(0xffd24d);

function bush(context: PieceContext, blossoms: number): void {
  const { rng, density, palette } = context;
  const around = rng() < 0.5 ? 4 : 3;
  // Drawn once, so all blossoms of a bush share one colour.
  const petals = accentAt(palette, rng.i(0, palette.accent.length - 1));
  const clumps = { low: 0, high: 0.9, sway: 0.7, lumps: 0.22 };
  times(around, (index) => {
    const [x, , z] = onCircle((index / around) * TAU + rng(), 0.3);
    const y = 0.3 + rng() * 0.08;
    const wide = 0.42 + rng() * 0.12;
    foliage(context, { at: [x, y, z], size: [wide, 0.34 + rng() * 0.08, wide], ...clumps, detail: 1 });
  });
  // The middle clump sits higher than those around it and is the one that gets rounder in rich
  // pieces; the others keep a detail of 1.
  foliage(context, {
    at: [0, 0.52, 0],
    size: [0.42, 0.3, 0.42],
    ...clumps,
    detail: clumpDetail(context),
  });
  // Half the blossoms remain however low the density. At 0.5 a count of 7 becomes 5, and 12
  // becomes 9.
  times(Math.round(blossoms * (0.5 + 0.5 * density)), () => {
    const angle = rng.angle();
    // An angle above level, from 0.6 to 1.35 radians. It puts blossoms at heights of about 0.62 to
    // 0.83, the higher the closer to the middle, and leaves the lower leaves and the very top
    // free.
    const rise = 0.3 + 1.5 * (0.2 + rng() * 0.5);
    const at = point(...onCircle(angle, 0.74 * Math.cos(rise), 0.34 + 0.5 * Math.sin(rise)));
    // Faces away from a point at height 0.2 inside the bush, so blossoms near the side look
    // outwards and those near the top look up.
    blossom(context, at, unit(at.x, at.y - 0.2, at.z), petals);
  });
}

/** Five petals around a golden heart. */
function blossom({ builder, palette }: PieceContext, at: Vector3, normal: Vector3, petal: Color): void {
  const heart = moved(at, normal, 0.1);
  // Petals and heart share glow and sway. With a different sway the heart would drift out of its
  // flower.
  const look = { normal, glow: palette.glow > 0 ? 0.5 : 0, sway: 0.5 };
  const colours = [petal.clone().multiplyScalar(0.7), petal] as const;
  times(5, (index) => {
    leafCard(builder, {
      ...{ base: heart, angle: (index / 5) * TAU, size: 0.16, halfWidth: 0.42, colours },
      ...look,
    });
  });
  builder.add(new SphereGeometry(0.05, 6, 4), placed(heart), plain(POLLEN, look.glow), { sway: look.sway });
}

function fern(context: PieceContext): void {
  const { rng, rich } = context;
  times(9, (index) => {
    // The shift of up to 0.3 is less than half the step of 0.7 between fronds, so they keep their
    // order around the middle.
    const angle = (index / 9) * TAU + rng() * 0.3;
    const length = 0.95 + rng() * 0.4;
    fernFrond(context, { angle, length, rise: 0.7 + rng() * 0.5, pairs: rich ? 7 : 5 });
  });
}

interface FernFrond {
  angle: number;
  length: number;
  rise: number;
  pairs: number;
}

function fernFrond({ builder, rng, palette }: PieceContext, frond: FernFrond): void {
  const [dark, middle, light] = palette.leaf;
  const { length, rise, pairs } = frond;
  const along = unit(Math.cos(frond.angle), 0, Math.sin(frond.angle));
  const aside = unit(-along.z, 0, along.x);
  // Rises along a sine that peaks at about 0.83 of the length, after which the frond droops
  // towards its end.
  const spine = (share: number): Vector3 =>
    moved(point(0, 0.8 * rise * Math.sin(1.9 * share) + 0.05, 0), along, 0.08 + 0.95 * length * share);
  times(pairs, (pair) => {
    const share = pair / (pairs + 0.5);
    // Leaflets shorten from 0.42 at the foot to about 0.18 at the last pair, give or take a tenth.
    const half = (0.42 - 0.3 * share) * (0.9 + 0.2 * rng());
    const base = { colour: dark.clone().lerp(middle, 0.35 + 0.65 * share) };
    for (const side of [-1, 1]) {
      const tip = moved(moved(spine(share), aside, side * half), along, 0.5 * half);
      tip.y -= 0.35 * half;
      // The foot of a leaflet takes 1.25 / pairs of the spine, more than the step to the next, so
      // neighbours overlap without gaps. With 7 pairs that is 0.18 against 0.13.
      builder.triF(
        { at: spine(share), ...base },
        { at: spine(share + 1.25 / pairs), ...base },
        { at: tip, colour: light.clone().lerp(middle, 0.3 * (1 - share)), glow: 0.05 },
        ...([UP, 1.2] as const),
      );
    }
  });
  // One last leaf covers the end of the spine, which the pairs leave bare.
  const end = spine(0.9);
  builder.triF(
    { at: moved(end, aside, 0.04), colour: middle },
    { at: moved(end, aside, -0.04), colour: middle },
    { at: spine(1), colour: light },
    ...([UP, 1.2] as const),
  );
}

function reeds(context: PieceContext): void {
  const { builder, rng, rich, palette } = context;
  const [dark, , light] = palette.leaf;
  const head = plain(raw(0.4, 0.22, 0.1));
  times(rich ? 16 : 10, (index) => {
    const angle = rng.angle();
    const base = point(...onCircle(angle, rng() * 0.35));
    // One reed in four is tall, at least 1.5 where the others reach 1.4 at most.
    const height = index % 4 === 0 ? 1.5 + rng() * 0.5 : 0.8 + rng() * 0.6;
    const direction = unit(Math.cos(angle), 0, Math.sin(angle));
    grassBlade(builder, {
      base,
      direction,
      height,
      width: 0.11,
      lean: 0.3 + rng() * 0.35,
      colours: [dark, light],
      sway: 1.2,
      segments: 3,
    });
    // Multiples of 8 are multiples of 4 too, so the heads land on tall reeds. Both 16 and 10 reeds
    // give two heads, numbers 0 and 8.
    if (index % 8 !== 0) return;
    const { x, z } = moved(base, direction, 0.3);
    const place = placed([x, 0.95 * height, z]);
    builder.add(new CylinderGeometry(0.035, 0.035, 0.2, 7), place, head, { sway: 1.4 });
  });
}

const THORN_LEAF = tone(0x5a2c8a);
const VINE = tone(0x8a5ab0);
const THORN_TIP = tone(0xe0c8f0);
/**
 * Shares of the vine's length from foot to tip.
 */
const THORN_PLACES = [0.3, 0.52, 0.74, 0.96];

/** Vines that arch out of dark leaves, each with thorns and a glowing bud. */
function thorns(context: PieceContext): void {
  const { rng } = context;
  times(5, (index) => {
    // The first clump sits in the middle and the other four a quarter turn apart. The last has the
    // same angle as the first, but their distances differ, so they don't coincide.
    const [x, , z] = onCircle((index / 4) * TAU, index === 0 ? 0 : 0.38);
    foliage(context, {
      at: [x, 0.34 + rng() * 0.1, z],
      size: [0.55, 0.4, 0.55],
      low: 0,
      high: 1,
      sway: 0.6,
      lumps: 0.22,
      tint: THORN_LEAF,
    });
  });
  times(8, (index) => {
    thornVine(context, (index / 8) * TAU + rng() * 0.5);
  });
}

function thornVine(context: PieceContext, angle: number): void {
  const { builder, rng, palette } = context;
  const foot = 0.1 + rng() * 0.2;
  const reach = 0.4 + rng() * 0.3;
  const height = 1 + rng() * 0.5;
  // Starts at 0.25, among the leaves, then climbs outwards. The last point is turned by 0.25
  // radians, which bends the vine sideways.
  const vine = catmullCurve([
    onCircle(angle, foot, 0.25),
    onCircle(angle, foot + 0.6 * reach, 0.6 * height),
    onCircle(angle + 0.25, foot + reach, height),
  ]);
  const skin = palette.bark[0].clone().lerp(VINE, 0.35);
  const wood = bark(context);
  // Runs the bark paint first and tints its result, so the grooves still show through the violet.
  const paint: typeof wood = (at, colour) => {
    wood(at, colour);
    colour.lerp(skin, 0.35);
    return 0;
  };
  const { geo } = curveTube(vine, 5, 6, (along) => 0.05 * (1 - 0.55 * along));
  builder.add(geo, undefined, paint, { sway: 0.5 });
  for (const [index, share] of THORN_PLACES.entries()) {
    // Thorns point alternately to either side of the vine's direction.
    const turn = angle + (index % 2 === 0 ? 0.9 : -0.9);
    thornSpike(builder, {
      base: vine.getPointAt(share),
      direction: unit(Math.cos(turn), 0.5, Math.sin(turn)),
      length: 0.17,
      radius: 0.034,
      colours: [palette.bark[0], THORN_TIP],
      sway: 0.5,
    });
  }
  // The vine's tip. The bud sits on it and hides the open end of the tube.
  const { x, y, z } = vine.getPointAt(1);
  const bud = placed([x, y, z], UPRIGHT, [1, 1.4, 1]);
  builder.add(gem(0.085), bud, plain(accentAt(palette, 0), 0.9), { flat: true, sway: 0.8 });
}

const SOIL = raw(0.32, 0.2, 0.12);
const BED_FLOWERS = 17;

function flowerbed(context: PieceContext): void {
  const { builder, rng, palette } = context;
  builder.add(
    new CylinderGeometry(0.95, 1, 0.18, 16),
    placed([0, 0.09, 0], UPRIGHT, [1, 1, 0.72]),
    ({ p, n }, colour) => {
      // The top of the bed is earth; its steep side falls through to the stone edging.
      if (n.y > 0.5) colour.copy(SOIL);
      else {
        // Multiplied by the height below, so the speckles vanish at the ground and are strongest
        // at the upper edge.
        const speckle = 0.9 + 0.2 * fbm3(7 * p.x, 7 * p.y, 7 * p.z, 2, 2);
        colour.copy(palette.rock[0]).multiplyScalar(0.7 + 0.3 * clamp01(p.y / 0.18) * speckle);
      }
      return 0;
    },
  );
  // Three clumps in a row cover the earth and hide where the flowers begin, as blossoms have no
  // stems.
  for (const x of [-0.45, 0, 0.45])
    foliage(context, { at: [x, 0.14, 0], size: [0.42, 0.24, 0.46], low: 0, high: 0.5, sway: 0.3, detail: 1 });
  times(BED_FLOWERS, (index) => {
    // The square root gives each flower the same share of ground; without it they would crowd in
    // the middle. The first lies at 0.14, the last at 0.79.
    const out = 0.8 * Math.sqrt((index + 0.5) / BED_FLOWERS);
    const [x, , z] = onCircle(GOLDEN_ANGLE * index, out);
    // Squeezed along z to fit the oval bed, and lower towards the edge: about 0.41 in the middle
    // and 0.23 outside, before the small random lift.
    const at = point(x, 0.42 - 0.3 * out * out + 0.06 * rng(), 0.62 * z);
    blossom(context, at, unit(0.5 * x, 1, 0.5 * z + 0.3), rng.pick(palette.accent));
  });
}

export const PLANTS = {
  // Blossoms at full density; `bush` thins them out for lower ones.
  bush: (context: PieceContext) => bush(context, 7),
  flowerBush: (context: PieceContext) => bush(context, 12),
  fern,
  reeds,
  thorns,
  flowerbed,
};
