// Firs in the snow: round skirts on one another, each under a cap of snow. They are seen from above only.
import type { Color, Vector3 } from 'three';
import { TAU, times } from '../../../../game/core/numbers';
import { colorMix, shaded } from '../../../kit3d/geometry';
import type { Growth } from '../../looks/types';
import type { Model } from './plants';
import { type Sheet, toward, UP } from './sheet';
import { SNOW, SNOW_TONES, SUN } from './snow-cap';
import type { Workbench } from './workbench';

/** From the ground up: how far out a skirt reaches, how high its hem hangs, how many lobes that has, and how far down snow
 * lies on it in the sun and in the shade. */
const FIR_SKIRTS = [
  { radius: 54, hem: 4, lobes: 9, snow: [0, 0] },
  { radius: 39, hem: 38, lobes: 8, snow: [0.84, 0] },
  { radius: 23, hem: 70, lobes: 6, snow: [0.92, 0.86] },
] as const;
const YOUNG_FIR_SKIRTS = [
  { radius: 33, hem: 2, lobes: 8, snow: [0, 0] },
  { radius: 20, hem: 26, lobes: 6, snow: [0.92, 0.86] },
] as const;
/** Shares of a skirt's radius. Between its lobes the hem is drawn in and a little up, and the whole is as round as a bell. */
const HEM = { notch: 0.86, lift: 0.1, shoulder: 0.27, uneven: 0.04 } as const;
const BELL = { rise: 1, roundness: 1.7 } as const;
const SNOW_THICKNESS = 0.04;
/** What faces farther from the sun than this is in the shade. */
const SHADE_FROM = -0.62;
/** The green darkens inward, to this share of its light and of the radius: there the next skirt hangs over it. */
const UNDER_SKIRT = { light: 0.22, radius: 0.5 } as const;
/** How far the normals of the green lean outward. */
const SLANT = 0.8;

interface Skirt {
  radius: number;
  hem: number;
  lobes: number;
  snow: readonly [sunny: number, shady: number];
}

/** The low sun is part of their colours, so firs are to stand as they are modelled: `yaw` 0. */
export const fir: Model = (sheet, growth, bench) => {
  for (const skirt of FIR_SKIRTS) sewSkirt(sheet, growth, bench, skirt);
};

export const youngFir: Model = (sheet, growth, bench) => {
  for (const skirt of YOUNG_FIR_SKIRTS) sewSkirt(sheet, growth, bench, skirt);
};

/** A bell of green with a lobed hem, under a cap of snow that leans toward the sun. */
function sewSkirt(sheet: Sheet, growth: Growth, bench: Workbench, skirt: Skirt): void {
  const { snow, lobes } = cutLobes(growth, bench, skirt);
  const apex = placeOn(skirt, 0, 0, SNOW_THICKNESS);
  for (const [index, { leaf, deep, isSnowed, cap, normal, edge, notch, hem }] of lobes.entries()) {
    const next = lobes[(index + 1) % lobes.length];
    const green = (color: Color) => (at: Vector3) => ({ at, normal, color });
    const [inner, outer] = [green(deep), green(leaf)];
    sheet.face(inner(edge), ...[next.notch, hem[1], hem[0], notch].map(outer));
    sheet.face(inner(edge), inner(next.edge), outer(next.notch));
    const colors = isSnowed ? [snow, next.isSnowed ? next.cap : cap, cap] : [deep, deep, deep];
    sheet.face(...[apex, next.edge, edge].map((at, corner) => ({ at, normal: UP, color: colors[corner] })));
  }
}

/** Each is wholly in the sun or wholly in the shade. */
function cutLobes({ leaves: [dark, base, light], snow = SNOW }: Growth, bench: Workbench, skirt: Skirt) {
  const count = skirt.lobes - bench.byDetail(0, Math.floor(skirt.lobes / 4));
  const [turn, step] = [bench.angle(), TAU / count];
  const sunny = { leaf: colorMix(base, light, 0.35), cap: colorMix(snow, SNOW_TONES.light, 0.2) };
  const shady = { leaf: colorMix(dark, base, 0.65), cap: colorMix(snow, SNOW_TONES.shade, 0.4) };
  const lobes = times(count, (lobe) => {
    const middle = turn + step * lobe;
    const sun = (SUN.x * Math.cos(middle) + SUN.y * Math.sin(middle)) / Math.hypot(SUN.x, SUN.y);
    const [tones, cover] = sun > SHADE_FROM ? [sunny, skirt.snow[0]] : [shady, skirt.snow[1]];
    const reach = 1 + bench.plusMinus(HEM.uneven);
    return {
      ...tones,
      deep: shaded(tones.leaf, UNDER_SKIRT.light),
      isSnowed: cover > 0,
      normal: toward(middle, SLANT, 1).normalize(),
      edge: placeOn(skirt, middle, cover || UNDER_SKIRT.radius, SNOW_THICKNESS),
      notch: placeOn(skirt, middle - step / 2, HEM.notch, HEM.lift),
      hem: [-1, 1].map((side) => placeOn(skirt, middle + side * HEM.shoulder * step, reach)),
    };
  });
  return { snow: sunny.cap, lobes };
}

/** `share` and `lift` are shares of the skirt's radius. */
function placeOn({ radius, hem }: Skirt, bearing: number, share: number, lift = 0): Vector3 {
  return toward(bearing, share * radius, hem + radius * (lift + BELL.rise * (1 - share ** BELL.roundness)));
}
