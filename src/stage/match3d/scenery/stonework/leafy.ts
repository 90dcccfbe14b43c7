// Bushes and firs shingled with leaves, like the covers that fighters hide in. Snow lies on them as a cap of white
// leaves with a clear edge. They are seen from above only, so nothing is spent on what lies beneath.
import { type Color, Vector3 } from 'three';
import { TAU, times } from '../../../../game/core/numbers';
import { colorMix, hexColor, shaded, type Tone } from '../../../kit3d/geometry';
import type { Growth } from '../../looks/types';
import type { Model } from './plants';
import { ORIGIN, type Sheet, toward } from './sheet';
import { SNOW, SNOW_TONES, SUN } from './snow-cap';
import type { Workbench } from './workbench';

const GOLDEN_ANGLE = 2.4;
/** A leaf's own shape, as shares of its length. */
const LEAF = { width: 0.36, heel: -0.5, widestAt: 0.02, tip: 0.68, lift: 0.2 } as const;
const BUSH = {
  radius: 44,
  height: 40,
  leaves: 84,
  lite: 56,
  /** Where single leaves are asked for, a bush has so many times as many. */
  closeUp: 6,
  length: 21,
  snowFrom: 0.68,
  lobes: 0.06,
} as const;
/** Winter berries, the one warm colour in the snow: in clusters where the leaves are still green. */
const BERRIES = {
  tones: { light: 0xff6a34, dark: 0xc81e14 },
  clusters: 5,
  rise: [0.5, 0.72],
  each: 3,
  radius: 4.6,
  apart: 5.2,
  /** How far they stand out from the leaves. */
  out: 5,
  sides: 5,
} as const;
/** From the ground up: how far out the boughs of a tier reach, how high their tips hang, and how many they are. */
const FIR_TIERS = [
  { radius: 54, foot: 4, boughs: 9 },
  { radius: 39, foot: 42, boughs: 7 },
  { radius: 23, foot: 80, boughs: 6 },
] as const;
const YOUNG_FIR_TIERS = [
  { radius: 30, foot: 4, boughs: 6 },
  { radius: 18, foot: 30, boughs: 5 },
] as const;
/** Shares of a tier's radius. Snow lies on each bough, and leaves its green tip free. */
const BOUGH = { rise: 1.3, notch: 0.76, lift: 0.14, uneven: 0.08 } as const;
const BOUGH_SNOW = { tip: 0.73, notch: 0.55, above: 0.07 } as const;
/** How far the two halves of a bough turn from each other, and how far all of them lean outward. */
const BOUGH_RIDGE = 0.3;
const BOUGH_LEAN = 0.55;
const EVEN_SUN = 0.6;
/** Young firs stand on bright snow, and would be lost under much of it. */
const YOUNG_COVER = 0.78;

interface Tier {
  radius: number;
  foot: number;
  boughs: number;
}

interface LeafSeat {
  root: Vector3;
  normal: Vector3;
  /** Unit vector to the tip. */
  along: Vector3;
}

export const leafyBush: Model = (sheet, growth, bench) => {
  const { radius, height, length, snowFrom, lobes } = BUSH;
  const [dark, base] = growth.leaves;
  const lobed = bench.angle();
  const reach = (bearing: number) => radius * (1 + lobes * Math.sin(5 * bearing + lobed));
  sheet.lathe(
    ORIGIN,
    [
      [0, 0, dark],
      [0.92 * radius, 0, shaded(dark, 0.4)],
      [0.9 * radius, 0.35 * height, shaded(dark, 0.7)],
      [0.5 * radius, 0.85 * height, dark],
      [0, 0.97 * height, base],
    ],
    { sides: 10, turn: lobed },
  );
  const count = bench.leaves > 0 ? BUSH.closeUp * bench.leaves : bench.byDetail(BUSH.leaves, BUSH.lite);
  const size = length * Math.min(1, Math.sqrt(BUSH.leaves / count));
  for (let leaf = 0; leaf < count; leaf++) {
    const rise = 0.08 + (0.92 * (leaf + 0.5)) / count;
    const bearing = GOLDEN_ANGLE * leaf + lobed;
    const flat = Math.sqrt(1 - rise * rise);
    const normal = toward(bearing, flat, rise);
    const root = toward(bearing, flat * reach(bearing), rise * height);
    const along = toward(bearing + bench.plusMinus(0.5), rise, -flat);
    const isSnowed = rise + bench.plusMinus(0.05) > snowFrom;
    addLeaf(sheet, { root, normal, along }, size, leafTones(growth, rise, isSnowed));
  }
  if (growth.snow === undefined) return;
  for (let cluster = 0; cluster < BERRIES.clusters; cluster++) {
    const rise = BERRIES.rise[cluster % 2];
    const bearing = lobed + (TAU * cluster) / BERRIES.clusters;
    const flat = Math.sqrt(1 - rise * rise);
    addBerries(sheet, toward(bearing, flat * reach(bearing), rise * height), toward(bearing, flat, rise));
  }
};

/** The low sun is part of its colours, so it is to stand as it is modelled: `yaw` 0. */
export const fir: Model = (sheet, growth, bench) => {
  for (const tier of FIR_TIERS) growTier(sheet, growth, bench, tier, true);
};

/** It may be turned any way, and only the stage's own light falls on it. */
export const youngFir: Model = (sheet, growth, bench) => {
  for (const tier of YOUNG_FIR_TIERS) growTier(sheet, growth, bench, tier, false);
};

/** A star of boughs, each with a ridge, and a star of snow on it. */
function growTier(
  sheet: Sheet,
  { leaves: [dark, base, light], snow = SNOW }: Growth,
  bench: Workbench,
  { radius, foot, boughs: most }: Tier,
  isSunlit: boolean,
): void {
  const boughs = most - bench.byDetail(0, 1);
  const cover = isSunlit ? 1 : YOUNG_COVER;
  const turn = bench.angle();
  const apex = new Vector3(0, foot + BOUGH.rise * radius, 0);
  const points = times(2 * boughs, (point) => {
    const isTip = point % 2 === 0;
    const bearing = turn + (Math.PI * point) / boughs;
    const reach = radius * (isTip ? 1 + bench.plusMinus(BOUGH.uneven) : BOUGH.notch);
    const at = toward(bearing, reach, foot + (isTip ? 0 : BOUGH.lift * radius));
    const snowed = apex.clone().lerp(at, cover * (isTip ? BOUGH_SNOW.tip : BOUGH_SNOW.notch / BOUGH.notch));
    return { isTip, bearing, at, snowed: raised(snowed, radius) };
  });
  // Closed from below, or the sun would shine through it. Nobody sees how roughly.
  sheet.face(
    ...points.filter((_, point) => point % 4 === 0).map(({ at }) => ({ at, color: hexColor(dark) })),
  );
  const snowShade = colorMix(snow, SNOW_TONES.shade, 0.8);
  for (const [index, point] of points.entries()) {
    const next = points[(index + 1) % points.length];
    const facing = point.bearing + Math.PI / (2 * boughs) + (point.isTip ? BOUGH_RIDGE : -BOUGH_RIDGE);
    const sun = isSunlit ? 0.5 + 0.5 * (SUN.x * Math.cos(facing) + SUN.y * Math.sin(facing)) : EVEN_SUN;
    const normal = toward(facing, BOUGH_LEAN, 1).normalize();
    const slope = (corners: readonly Vector3[], inner: Color, outer: Color) =>
      sheet.face(...corners.map((at, corner) => ({ at, normal, color: corner ? outer : inner })));
    const leaf = colorMix(colorMix(dark, base, 0.3 + 0.7 * sun), light, 0.36 * sun * sun);
    slope([apex, next.at, point.at], hexColor(dark), leaf);
    const snowTone = colorMix(snowShade, snow, Math.min(1, 1.5 * sun));
    slope([raised(apex, radius), next.snowed, point.snowed], colorMix(snowTone, snowShade, 0.6), snowTone);
  }
}

function raised(at: Vector3, radius: number): Vector3 {
  return at.clone().setY(at.y + BOUGH_SNOW.above * radius);
}

/** Each is round where one sees it, and has no underside. */
function addBerries(sheet: Sheet, root: Vector3, normal: Vector3): void {
  const { tones, each, radius, apart, out, sides } = BERRIES;
  const aside = new Vector3(-normal.z, 0, normal.x).normalize();
  const ahead = normal.clone().cross(aside);
  for (let berry = 0; berry < each; berry++) {
    const angle = (TAU * berry) / each;
    const centre = root
      .clone()
      .addScaledVector(normal, out)
      .addScaledVector(aside, apart * Math.cos(angle))
      .addScaledVector(ahead, apart * Math.sin(angle));
    sheet.lathe(
      centre,
      [
        [radius, 0, tones.dark],
        [0, radius, tones.light],
      ],
      { sides },
    );
  }
}

function leafTones(
  { leaves: [dark, base, light], snow }: Growth,
  sun: number,
  isSnowed: boolean,
): [Tone, Tone] {
  if (isSnowed && snow !== undefined) return [colorMix(light, snow, 0.55), snow];
  return [colorMix(dark, base, 0.5 * sun), colorMix(base, light, 0.9 * sun)];
}

/** Two halves that meet in a rib, one turned a little more to the light than the other. */
function addLeaf(
  sheet: Sheet,
  { root, normal, along }: LeafSeat,
  length: number,
  [foot, tip]: [Tone, Tone],
): void {
  const aside = normal.clone().cross(along);
  const corner = (ahead: number, side: number, lift: number, tone: Tone) => ({
    at: root
      .clone()
      .addScaledVector(along, ahead * length)
      .addScaledVector(aside, side * length)
      .addScaledVector(normal, lift * length),
    normal: normal
      .clone()
      .addScaledVector(aside, 1.6 * side)
      .normalize(),
    color: colorMix(tone, tone, 0),
  });
  const [heel, point] = [corner(LEAF.heel, 0, 0.02, foot), corner(LEAF.tip, 0, LEAF.lift, tip)];
  const wing = (side: number) => corner(LEAF.widestAt, side * LEAF.width, 0.08, colorMix(foot, tip, 0.6));
  sheet.face(heel, point, wing(1));
  sheet.face(heel, wing(-1), point);
}
