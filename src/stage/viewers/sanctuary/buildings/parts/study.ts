// Small things of scholars, gardeners and hatchers: flasks, books, cogs, flower pots and eggs.
import { Matrix4 } from 'three';
import { solidHash } from '../../../../../game/core/noise';
import { clamp01, TAU } from '../../../../../game/core/numbers';
import { colorMix, shaded, type Tone } from '../../../../kit3d/geometry';
import { placed, type Triple } from '../../../../kit3d/props/mesh/space';
import { box } from '../kit/solids';
import { cylinder, knob, type Profile, rising, turned } from '../kit/turned';
import type { FacilityBuildContext } from '../site';
import { BLOSSOMS } from './greenery';

/**
 * Pairs of radius and height at scale 1, from the foot up. The final radius of 0 closes the mouth
 * under the cork.
 */
const FLASK: Profile = [
  [0.03, 0],
  [0.052, 0.03],
  [0.05, 0.07],
  [0.022, 0.11],
  [0.018, 0.16],
  [0.026, 0.175],
  [0, 0.175],
];
/**
 * Must equal the last height in FLASK: potion seats the cork on it and takes half of it as the
 * level of the liquid.
 */
const FLASK_HEIGHT = 0.175;
/**
 * Heights here run from -1.2 to 1.3 around the egg's middle; eggPart shifts them so that the egg
 * stands on its foot.
 */
const EGG: Profile = [
  [0, -1.2],
  [0.55, -1],
  [0.9, -0.45],
  [1, 0.1],
  [0.82, 0.7],
  [0.45, 1.1],
  [0, 1.3],
];
const GLASS = 0xdff4ff;
const CORK = 0x8a5a34;
const PAGES = 0xfff0cc;

/** Faces the front. */
export function cogWheel(
  site: FacilityBuildContext,
  [x, y, z]: Triple,
  radius: number,
  teeth: number,
  tone: Tone,
): void {
  // Turns the wheel's axis from upright to facing forward. Inside this frame local y is the
  // thickness and points to the front.
  const upright = new Matrix4().makeRotationX(Math.PI / 2).setPosition(x, y, z);
  site.mesh.detail(() => {
    site.mesh.within(upright, () => {
      cylinder(site, [0, 0, 0], { radius: 0.84 * radius, height: 0.035, segments: teeth }, tone, {
        low: 0.85,
        high: 1.1,
      });
      for (let tooth = 0; tooth < teeth; tooth++) {
        const turn = (tooth * TAU) / teeth;
        // The teeth are centred at 0.92 of the radius and are 0.24 of it deep, so they reach from
        // 0.8 to 1.04. Their roots sink into the disc, which ends at 0.84, and no gap can open
        // between them.
        const place: Triple = [Math.sin(turn) * 0.92 * radius, 0, Math.cos(turn) * 0.92 * radius];
        box(site, place, [0.28 * radius, 0.035, 0.24 * radius], tone, { turn });
      }
      // Thicker than the disc, 0.05 against 0.035, so that the hub stands out at the front.
      cylinder(site, [0, 0, 0], { radius: 0.3 * radius, height: 0.05, segments: 8 }, site.palette.iron);
    });
  });
}

export function potion(site: FacilityBuildContext, at: Triple, scale: number, tone: Tone): void {
  const profile = FLASK.map(([radius, height]) => [radius * scale, height * scale] as const);
  const height = FLASK_HEIGHT * scale;
  site.mesh.detail(() => {
    turned(
      site,
      at,
      profile,
      8,
      ({ p, n }, colour) => {
        // The lower half is liquid and the rest is clear glass. At scale 1 the level lies 0.0875
        // above the foot. The number returned below is the glow, strong for the liquid and faint
        // for the glass.
        const filled = p.y - at[1] < 0.5 * height;
        colour.copy(shaded(filled ? tone : GLASS, (filled ? 0.9 : 0.7) + 0.3 * n.y));
        return filled ? 1.3 : 0.25;
      },
      { flat: false },
    );
    cylinder(
      site,
      [at[0], at[1] + height, at[2]],
      { radius: 0.018 * scale, height: 0.025 * scale, segments: 6 },
      CORK,
    );
  });
}

export function flowerPot(site: FacilityBuildContext, at: Triple, pot: Tone, flower: Tone): void {
  const bowl: Profile = [
    [0.03, 0],
    [0.06, 0.02],
    [0.082, 0.06],
    [0.05, 0.06],
  ];
  site.mesh.detail(() => {
    turned(site, at, bowl, 9, rising(pot, at[1], 0.06, { low: 0.7, high: 1.15 }));
    for (let blossom = 0; blossom < 5; blossom++) {
      // Four blossoms stand a quarter turn apart; the fifth has no reach, so its angle does not
      // matter, and it sits higher in the middle.
      const angle = (blossom * TAU) / 4;
      const reach = blossom === 4 ? 0 : 0.042;
      const tone = colorMix(flower, 0xffffff, 0.12 * (blossom % 3));
      const place: Triple = [
        at[0] + Math.sin(angle) * reach,
        at[1] + (blossom === 4 ? 0.1 : 0.08),
        at[2] + Math.cos(angle) * reach,
      ];
      knob(site, place, 0.03, tone, { sides: 5 });
    }
  });
}

export function flowerRow(site: FacilityBuildContext, [x, y, z]: Triple): void {
  site.mesh.detail(() => {
    for (let flower = 0; flower < 9; flower++) {
      // Nine stems centred on x, from -0.18 to 0.18. Their heights come from a hash of the number,
      // so every row looks alike.
      const left = x + (flower - 4) * 0.045;
      const height = 0.07 + 0.05 * solidHash(flower, 3, 0);
      box(site, [left, y, z], [0.01, height, 0.01], site.palette.leaf);
      knob(site, [left, y + height, z], 0.028, BLOSSOMS[flower % 4], { sides: 5, glow: 0.1 });
    }
  });
}

/** A row of blossoms under a window, in a wooden box. */
export function flowerBox(site: FacilityBuildContext, [x, y, z]: Triple): void {
  // Nothing here is wrapped in detail, so the box and its blossoms are outlined unless the caller
  // has opened a detail itself.
  box(site, [x, y, z], [0.2, 0.04, 0.07], site.palette.wood, { bevel: 0.006 });
  for (let flower = 0; flower < 5; flower++) {
    const place: Triple = [x + (flower - 2) * 0.04, y + 0.05 + 0.012 * (flower % 2), z + 0.01];
    knob(site, place, 0.024, BLOSSOMS[flower % 4], { sides: 5 });
  }
}

export function floatingBook(site: FacilityBuildContext, at: Triple, turn: number, cover: Tone): void {
  site.mesh.detail(() => {
    site.mesh.within(placed(at, [0.2, turn, 0]), () => {
      for (const side of [-1, 1]) {
        box(site, [side * 0.05, 0, 0], [0.096, 0.014, 0.13], cover);
        // The pages lie on top of the cover and are smaller on every side, so a rim of the cover
        // shows around them.
        box(site, [side * 0.046, 0.014, 0], [0.08, 0.018, 0.11], PAGES, { glow: 0.9 });
      }
      box(site, [0, -0.004, 0], [0.02, 0.022, 0.13], site.palette.gold, { glow: 0.2 });
    });
  });
}

interface EggLook {
  shell: Tone;
  spots: Tone;
  glow: number;
}

export function eggPart(
  site: FacilityBuildContext,
  at: Triple,
  size: number,
  { shell, spots, glow }: EggLook,
): void {
  // Adding 1.2 puts the lowest point at 0, so at is where the egg rests. The whole egg is 2.5
  // times size tall.
  const profile = EGG.map(([radius, height]) => [radius * size, (height + 1.2) * size] as const);
  site.mesh.detail(() => {
    turned(
      site,
      at,
      profile,
      10,
      ({ p, n, disp: ring, disp2: facet }, colour) => {
        // The band is centred 1.5 sizes above the foot and reaches 0.2 to each side: for a size of
        // 0.1, from 0.13 to 0.17.
        const banded = Math.abs(p.y - at[1] - 1.5 * size) < 0.2 * size;
        // Spots keep away from both ends of the egg. The hash depends on ring and facet alone, so
        // eggs of any size carry the same pattern.
        const spotted = ring > 1 && ring < 5 && solidHash(7 * ring + facet, 13, 0) > 0.86;
        colour.copy(shaded(banded || spotted ? spots : shell, 0.86 + 0.2 * clamp01(n.y)));
        return glow;
      },
      { start: 0.2, flat: false },
    );
  });
}
