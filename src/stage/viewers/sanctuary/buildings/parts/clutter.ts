// What stands about a busy place: barrels, crates, sacks, hay, signs, fences and ladders.
import { solidHash } from '../../../../../game/core/noise';
import { clamp01 } from '../../../../../game/core/numbers';
import { colorMix, type GroundPoint, shaded, type Tone } from '../../../../kit3d/geometry';
import { placed, type Triple } from '../../../../kit3d/props/mesh/space';
import { beam, box } from '../kit/solids';
import { cylinder, type Profile, turned } from '../kit/turned';
import { type FacilityBuildContext, standing } from '../site';

/**
 * Builds the small props that stand about, each from a few solids added inside `mesh.detail`.
 * Round ones spin a profile of radius and height pairs, listed from the foot up, and a callback
 * colours each vertex. Shades vary through `solidHash` of fixed indices instead of the site's
 * random numbers, so adding a prop here shifts no later random draw. In this profile both numbers
 * are shares of the barrel's size, and the last row, of radius 0, closes the lid.
 */
const BARREL: Profile = [
  [0.82, 0],
  [0.96, 0.25],
  [1, 0.5],
  [0.96, 0.75],
  [0.84, 0.97],
  [0, 0.97],
];
const HOOPS = [0.18, 0.82];
/**
 * Both numbers are multiples of `size`. The sack narrows to its neck at 1.6 and opens again into a
 * tuft.
 */
const SACK: Profile = [
  [0.6, 0],
  [1, 0.55],
  [0.85, 1.2],
  [0.3, 1.6],
  [0.45, 1.85],
  [0, 1.9],
];
/**
 * Compared with the ring number of a vertex, so it depends on the rows of `SACK` and must be
 * checked when one is added or removed.
 */
const SACK_TUFT = 4;
const STRAW = { light: 0xe0c060, dark: 0xb08a30, twine: 0x6a4a2a };
const LINEN = 0xd8c090;
const RUNG_STEP = 0.07;

export function barrel(site: FacilityBuildContext, at: Triple, radius = 0.075, height = 0.17): void {
  const { wood, woodLo, iron } = site.palette;
  const profile = BARREL.map(([share, level]) => [share * radius, level * height] as const);
  site.mesh.detail(() => {
    turned(site, at, profile, 9, ({ p, n, disp2: stave }, colour) => {
      const share = clamp01((p.y - at[1]) / height);
      // Only the lid faces up this steeply, so it gets one plain, light tone.
      if (n.y > 0.7) colour.copy(shaded(wood, 1.05));
      else
        colour.copy(shaded(colorMix(wood, woodLo, 0.15 + 0.45 * solidHash(stave, 4, 0)), 0.78 + 0.3 * share));
      return 0;
    });
    for (const hoop of HOOPS) {
      // At the edges of the hoops the barrel is about 0.95 of its radius wide, so 0.965 lets them
      // stand just proud of the wood.
      const reach = radius * 0.965;
      cylinder(
        site,
        [at[0], at[1] + (hoop - 0.05) * height, at[2]],
        { radius: reach, height: 0.1 * height, segments: 9 },
        iron,
        {
          cap: false,
        },
      );
    }
  });
}

export function crate(site: FacilityBuildContext, at: Triple, size = 0.13, turn = 0): void {
  const { wood, woodLo } = site.palette;
  const part = () => {
    box(site, [0, 0, 0], [size, 0.9 * size, size], colorMix(wood, woodLo, 0.15), { bevel: 0.01 });
    for (const side of [-1, 1]) {
      // The strips are 0.012 deep, so with their middle 0.004 outside the face they still reach
      // into the crate and leave no gap. Only front and back have them.
      const face = side * (size / 2 + 0.004);
      const reach = 0.42 * size;
      beam(site, [-reach, 0.06 * size, face], [reach, 0.8 * size, face], [0.018, 0.012], woodLo);
      box(site, [0, 0, face], [size, 0.016, 0.012], woodLo);
      box(site, [0, 0.76 * size, face], [size, 0.016, 0.012], woodLo);
    }
  };
  site.mesh.detail(() => standing(site, at, turn, part));
}

export function sack(site: FacilityBuildContext, at: Triple, size = 0.07, tone: Tone = LINEN): void {
  const profile = SACK.map(([radius, height]) => [radius * size, height * size] as const);
  const height = 1.9 * size;
  site.mesh.detail(() => {
    const paint = ({ p, disp: ring }: { p: { y: number }; disp: number }) =>
      (ring === SACK_TUFT ? 0.7 : 0.8) + 0.3 * clamp01((p.y - at[1]) / height);
    turned(
      site,
      at,
      profile,
      7,
      (vertex, colour) => {
        colour.copy(shaded(tone, paint(vertex)));
        return 0;
      },
      { start: 0.4 },
    );
  });
}

/** A roll of straw that lies along x before it is turned. */
export function hayBale(site: FacilityBuildContext, at: Triple, radius = 0.1, length = 0.24, turn = 0): void {
  // Colours are set per vertex, so the rings at 0.26, 0.34, 0.66 and 0.74 are there to carry the
  // twine. Moved outside its bands, they would leave the bale without any.
  const profile: Profile = [
    [0, 0],
    [0.9 * radius, 0],
    [radius, 0.15 * length],
    [radius, 0.26 * length],
    [radius, 0.34 * length],
    [radius, 0.66 * length],
    [radius, 0.74 * length],
    [radius, 0.85 * length],
    [0.9 * radius, length],
    [0, length],
  ];
  site.mesh.detail(() => {
    // Raised by its radius, so that the roll rests on the ground instead of sinking halfway in.
    const lying = placed([at[0], at[1] + radius, at[2]], [0, turn, 0]);
    // Tips the profile's upward axis over to point along -x. Starting at half the length centres
    // the bale on `at`.
    const side = placed([length / 2, 0, 0], [0, 0, Math.PI / 2]);
    site.mesh.within(lying.multiply(side), () => {
      turned(site, [0, 0, 0], profile, 9, ({ p, n, disp: ring, disp2: facet }, colour) => {
        const share = p.y / length;
        // The bands run from 0.25 to 0.35 and from 0.65 to 0.75 of the length.
        const twined = Math.abs(share - 0.3) < 0.05 || Math.abs(share - 0.7) < 0.05;
        const straw = colorMix(STRAW.light, STRAW.dark, 0.5 * solidHash(facet, ring, 1));
        // It lies on its side, so what was its side is now up.
        colour.copy(twined ? shaded(STRAW.twine, 1) : shaded(straw, 0.85 + 0.25 * n.x));
        return 0;
      });
    });
  });
}

export function signpost(
  site: FacilityBuildContext,
  at: Triple,
  height: number,
  turn = 0,
  tone: Tone = site.palette.wood,
): void {
  site.mesh.detail(() => {
    standing(site, at, turn, () => {
      cylinder(site, [0, 0, 0], { radius: 0.022, height, segments: 6 }, site.palette.woodLo);
      // Set 0.07 aside, so the board reaches from -0.03 to 0.17 and points to one side of its
      // post.
      box(site, [0.07, height - 0.1, 0.022], [0.2, 0.09, 0.02], tone, { bevel: 0.006 });
      box(site, [0.07, height - 0.06, 0.034], [0.13, 0.012, 0.004], site.palette.woodLo);
    });
  });
}

/** Posts at all points, with rails between each and the next but after the one at `gap`. */
export function fence(
  site: FacilityBuildContext,
  points: readonly GroundPoint[],
  height = 0.2,
  gap = -1,
  ground = 0,
): void {
  const { wood, woodLo } = site.palette;
  site.mesh.detail(() => {
    // Ground points are flat, so their `y` is the depth, z, in the model.
    for (const [index, { x, y: z }] of points.entries()) {
      const tone = colorMix(wood, woodLo, 0.2 + 0.4 * solidHash(index, 3, 0));
      cylinder(site, [x, ground, z], { radius: 0.024, height, segments: 6 }, tone, { topRadius: 0.021 });
      const next = points[index + 1];
      // The last post has no next, and the fence doesn't close back to the first. The default gap
      // of -1 matches no index and so leaves out no rails.
      if (!next || index === gap) continue;
      for (const share of [0.45, 0.82]) {
        const y = ground + share * height;
        beam(site, [x, y, z], [next.x, y, next.y], [0.016, 0.024], wood);
      }
    }
  });
}

/** Leans against what stands behind it; its feet are `foot` in front of its top. */
export function ladder(site: FacilityBuildContext, at: Triple, height: number, turn = 0, foot = 0.2): void {
  const { wood, woodLo } = site.palette;
  site.mesh.detail(() => {
    standing(site, at, turn, () => {
      for (const side of [-0.05, 0.05]) beam(site, [side, 0, foot], [side, height, 0], [0.016, 0.016], wood);
      // Stops short of the top: a ladder 0.5 high has its last rung at 0.42, as 0.49 would pass
      // the limit of 0.48.
      for (let y = RUNG_STEP; y < height - 0.02; y += RUNG_STEP) {
        // Follows the slant of the side rails: the full `foot` at the ground, half of it halfway
        // up.
        const z = foot * (1 - y / height);
        beam(site, [-0.05, y, z], [0.05, y, z], [0.012, 0.012], woodLo);
      }
    });
  });
}
