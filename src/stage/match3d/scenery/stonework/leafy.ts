// Bushes and firs shingled with leaves, like the covers that fighters hide in. Snow lies on them as a cap of white
// leaves with a clear edge. They are seen from above only, so nothing is spent on what lies beneath.
import { Vector3 } from 'three';
import { TAU } from '../../../../game/core/numbers';
import { colorMix, shaded, type Tone } from '../../../kit3d/geometry';
import type { Growth } from '../../looks/types';
import type { Model } from './plants';
import { ORIGIN, type Sheet, toward } from './sheet';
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
/** From the ground up: how far out the leaves of a tier hang, how high it starts, and how many they are. */
const FIR_TIERS = [
  { radius: 50, foot: 2, leaves: 13 },
  { radius: 40, foot: 34, leaves: 11 },
  { radius: 29, foot: 64, leaves: 9 },
  { radius: 17, foot: 92, leaves: 7 },
] as const;
const FIR_SLOPE = 0.9;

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

export const fir: Model = (sheet, growth, bench) => growTiers(sheet, growth, bench, 0);

/** The upper half of a fir, on the ground. */
export const youngFir: Model = (sheet, growth, bench) => growTiers(sheet, growth, bench, 2);

function growTiers(sheet: Sheet, growth: Growth, bench: Workbench, from: number): void {
  const [dark] = growth.leaves;
  const ground = FIR_TIERS[from].foot - FIR_TIERS[0].foot;
  for (const { radius, foot: level, leaves } of FIR_TIERS.slice(from)) {
    const foot = level - ground;
    const turn = bench.angle();
    const apex = foot + 1.15 * radius;
    sheet.lathe(
      ORIGIN,
      [
        // Closed from below, or the sun would shine through it.
        [0, foot, dark],
        [0.6 * radius, foot, shaded(dark, 0.7)],
        [0, apex, dark],
      ],
      { sides: 6, turn },
    );
    for (const [row, out] of [0.72, 0.36].entries())
      for (let leaf = 0; leaf < leaves; leaf++) {
        const bearing = turn + (TAU * (leaf + 0.5 * row)) / leaves + bench.plusMinus(0.08);
        const seat = {
          root: toward(bearing, out * radius, apex - 1.15 * out * radius),
          normal: toward(bearing, FIR_SLOPE, 1).normalize(),
          along: toward(bearing, 1, -FIR_SLOPE).normalize(),
        };
        addLeaf(sheet, seat, (row ? 0.78 : 0.74) * radius, leafTones(growth, 0.35, row > 0));
      }
  }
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
