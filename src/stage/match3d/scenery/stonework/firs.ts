// Firs in the snow: tiers of round boughs, each under a soft pad of snow. They are seen from above only.
import type { Color } from 'three';
import { lerp, TAU, times } from '../../../../game/core/numbers';
import { colorMix, hexColor, shaded } from '../../../kit3d/geometry';
import type { Growth } from '../../looks/types';
import type { Model } from './plants';
import { type Corner, type Sheet, toward } from './sheet';
import { SNOW, SNOW_TONES, SUN, SUNLIT_GREEN } from './snow-cap';
import type { Workbench } from './workbench';

interface Tier {
  radius: number;
  /** How high the tips of its boughs hang, and how far it rises from there to its middle. */
  hem: number;
  rise: number;
  boughs: number;
  /** Into how many pieces each is cut where it is seen closely. */
  cuts: number;
  /** Shares of its radius: where the next tier covers it, and how far out snow lies on a bough at least and at most. */
  covered: number;
  snow: readonly [number, number];
}

/** From the ground up. */
const FIR_TIERS: readonly Tier[] = [
  { radius: 54, hem: 3, rise: 44, boughs: 8, cuts: 4, covered: 0.5, snow: [0.6, 0.74] },
  { radius: 39, hem: 37, rise: 40, boughs: 6, cuts: 4, covered: 0.42, snow: [0.66, 0.8] },
  { radius: 23, hem: 72, rise: 36, boughs: 5, cuts: 3, covered: 0, snow: [0.7, 0.86] },
];
const YOUNG_FIR_TIERS: readonly Tier[] = [
  { radius: 34, hem: 2, rise: 24, boughs: 7, cuts: 3, covered: 0.55, snow: [0.66, 0.78] },
  { radius: 24, hem: 18, rise: 20, boughs: 6, cuts: 3, covered: 0.45, snow: [0.66, 0.8] },
  { radius: 14, hem: 35, rise: 18, boughs: 4, cuts: 3, covered: 0, snow: [0.74, 0.88] },
];

/** Between two boughs the hem is drawn in, to this share of its radius, and lifted by this one. */
const NOTCH = { reach: 0.8, lift: 0.12 } as const;
const UNEVEN = 0.05;
/** How round a bough's tip is: the lower, the blunter. */
const BLUNTNESS = 0.6;
/** How far out snow lies between two boughs, as a share of the least on one; its thickness, and its rolled edge. */
const PAD = { between: 0.92, thickness: 0.11, roll: 0.13 } as const;
/** Green under the snow and between boughs lies in their shade, and so does the underside of the hem. */
const SHADES = { underSnow: 0.45, notch: 0.42, lip: 0.3, lipHeight: 0.12, lipReach: 0.93 } as const;
/** A bough is as light as its side of the tree. From the sun round to the shade. */
const SIDES = [
  { from: 0.25, green: 0.75, snow: SNOW_TONES.light, snowShare: 0.55 },
  { from: -0.55, green: 0.3, snow: SNOW_TONES.snow, snowShare: 0.3 },
  { from: -2, green: -0.4, snow: SNOW_TONES.shade, snowShare: 0.62 },
] as const;
/** The snow of all boughs meets at the top. */
const CROWN = hexColor(0xdce4fa);

/** The low sun is part of their colours, so firs are to stand as they are modelled: `yaw` 0. */
export const fir: Model = (sheet, growth, bench) => {
  for (const tier of FIR_TIERS) growTier(sheet, growth, bench, tier);
};

export const youngFir: Model = (sheet, growth, bench) => {
  for (const tier of YOUNG_FIR_TIERS) growTier(sheet, growth, bench, tier);
};

function growTier(sheet: Sheet, growth: Growth, bench: Workbench, tier: Tier): void {
  const boughs = tier.boughs - bench.byDetail(0, 1);
  const step = TAU / boughs;
  const turn = bench.angle();
  for (let bough = 0; bough < boughs; bough++) {
    const middle = turn + step * bough;
    const tones = tonesAt(growth, middle);
    const [reach, snow] = [1 + bench.plusMinus(UNEVEN), bench.between(...tier.snow)];
    const cuts = bench.byDetail(tier.cuts, 3);
    // The camera never sees the underside of those on the far side.
    const lowest = bench.lite || Math.sin(middle) < 0 ? 1 : 0;
    const columns = times(cuts + 1, (cut) =>
      cutBough(tier, tones, {
        bearing: middle + step * (cut / cuts - 0.5),
        bulge: bulgeAt(cut / cuts),
        reach,
        snow,
      }),
    );
    for (let cut = 1; cut <= cuts; cut++) {
      const [one, other] = [columns[cut - 1], columns[cut]];
      for (const [low, high] of STRIPS.slice(lowest))
        sheet.face(one[low], one[high], other[high], other[low]);
    }
  }
}

/** 0 between two boughs, 1 in the middle of one. */
function bulgeAt(share: number): number {
  return Math.max(0, Math.sin(Math.PI * share)) ** BLUNTNESS;
}

/** Of a bough, from the ground up: between which of its corners. Snow begins where green ends. */
const STRIPS = [
  [0, 1],
  [1, 2],
  [3, 4],
  [4, 5],
] as const;

interface Tones {
  green: Color;
  snow: Color;
  /** The edge of the snow, which turns down. */
  edge: Color;
}

function tonesAt({ leaves: [dark, base, light], snow = SNOW }: Growth, bearing: number): Tones {
  const sun = (SUN.x * Math.cos(bearing) + SUN.y * Math.sin(bearing)) / Math.hypot(SUN.x, SUN.y);
  const side = SIDES.find(({ from }) => sun > from) ?? SIDES[SIDES.length - 1];
  const green =
    side.green < 0
      ? colorMix(base, dark, -side.green)
      : colorMix(base, colorMix(light, SUNLIT_GREEN, 0.5), side.green);
  const top = colorMix(snow, side.snow, side.snowShare);
  return { green, snow: top, edge: colorMix(top, SNOW_TONES.shade, 0.75) };
}

interface Cut {
  bearing: number;
  bulge: number;
  reach: number;
  snow: number;
}

/** From the underside of the hem up to where the next tier covers it. */
function cutBough(
  tier: Tier,
  { green, snow, edge }: Tones,
  { bearing, bulge, reach, snow: over }: Cut,
): Corner[] {
  const { radius, hem, rise, covered } = tier;
  const out = lerp(NOTCH.reach, reach, bulge);
  const lift = NOTCH.lift * radius * (1 - bulge);
  const pad = lerp(PAD.between * tier.snow[0], over, bulge);
  const place = (share: number, above: number, color: Color, lean: number): Corner => ({
    at: toward(bearing, share * radius, hem + lift + rise * (1 - share ** 1.5) + above * radius),
    normal: toward(bearing, lean, 1).normalize(),
    color,
  });
  const leaf = colorMix(shaded(green, SHADES.notch), green, bulge);
  return [
    place(SHADES.lipReach * out, -SHADES.lipHeight, shaded(green, SHADES.lip), 1.2),
    place(out, 0, leaf, 0.7),
    place(pad, 0.02, shaded(leaf, SHADES.underSnow), 0.7),
    place(pad, 0.02, edge, 0.5),
    place(pad - PAD.roll, PAD.thickness, snow, 0.2),
    place(covered, PAD.thickness, covered > 0 ? edge : CROWN, 0),
  ];
}
