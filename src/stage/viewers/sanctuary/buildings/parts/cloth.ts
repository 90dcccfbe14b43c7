// Banners and bunting. Cloth sways in the wind.
import { colorMix, shaded, type Tone } from '../../../../kit3d/geometry';
import { point, type Triple } from '../../../../kit3d/props/mesh/space';
import { beam, box, quad } from '../kit/solids';
import { cylinder, knob } from '../kit/turned';
import { type FacilityBuildContext, standing } from '../site';

/**
 * Hangs cloth in two ways: as a banner on a pole, built from strips, a pointed tail and a disc, or
 * as pennants along a sagging rope. Both add their triangles inside `mesh.detail`. The cloth, its
 * disc and the pennants carry a sway of 1, which must stay under 1.5, as the building shader turns
 * whatever lies above that with the domes instead of blowing it about.
 */
const ROPE = 0x4a3a2a;
const STRIPS = 3;

/** `at` is the foot of the pole; the cloth hangs in front of it. */
export function bannerPole(
  site: FacilityBuildContext,
  at: Triple,
  poleHeight: number,
  { tone = site.palette.cloth, wide = 0.17, long = 0.34, turn = 0 }: BannerOptions = {},
): void {
  const { woodLo, gold } = site.palette;
  // Built around a pole that stands at the origin; `standing` then takes it to `at` and turns it,
  // so nothing in here may use `at`.
  const part = () => {
    cylinder(site, [0, 0, 0], { radius: 0.02, height: poleHeight, segments: 6 }, woodLo, {
      topRadius: 0.014,
    });
    knob(site, [0, poleHeight + 0.02, 0], 0.032, gold, { sides: 6, glow: 0.2 });
    box(site, [0, poleHeight - 0.04, 0.012], [wide + 0.05, 0.02, 0.02], gold, { glow: 0.12 });
    hangCloth(site, poleHeight - 0.045, wide, long, tone);
    // The cloth slants forward as it falls and reaches 0.048 only at its hem. At this height it is
    // at about 0.027, so the disc clears it.
    const disc: Triple = [0, poleHeight - 0.045 - 0.42 * long, 0.048];
    emblem(site, disc, 0.26 * wide);
  };
  site.mesh.detail(() => standing(site, at, turn, part));
}

interface BannerOptions {
  tone?: Tone;
  wide?: number;
  long?: number;
  turn?: number;
}

function hangCloth(site: FacilityBuildContext, top: number, wide: number, long: number, tone: Tone): void {
  const cloth = { sway: 1 };
  const half = wide / 2;
  const front = point(0, 0, 1);
  for (let strip = 0; strip < STRIPS; strip++) {
    const [high, low] = [top - (strip * long) / STRIPS, top - ((strip + 1) * long) / STRIPS];
    // Each strip starts at the depth where the one above ended: 0.012 to 0.024, then to 0.036,
    // then to 0.048. Without this the cloth would show gaps.
    const [near, far] = [0.012 * (strip + 1), 0.012 * (strip + 2)];
    // Light goes to the left corners and dark to the right, and each strip is a little darker than
    // the last, which suggests folds.
    const [light, dark] = [shaded(tone, 1.12 - 0.07 * strip), shaded(tone, 1 - 0.07 * strip)];
    const corners = [
      point(-half, high, near),
      point(half, high, near),
      point(half, low, far),
      point(-half, low, far),
    ] as const;
    quad(site, corners, [light, dark, dark, light], front, cloth);
  }
  const hem = top - long;
  // The same depth as the lower edge of the last strip, so the tail joins it without a step.
  const reach = 0.012 * (STRIPS + 1);
  const corner = (x: number, y: number, factor: number) => ({
    at: point(x, y, reach),
    colour: shaded(tone, factor),
  });
  // The tail comes on top of `long`: at the default sizes it adds 0.55 * 0.17 = 0.094 below a
  // cloth of 0.34.
  const tip = corner(0, hem - 0.55 * wide, 0.7);
  site.mesh.triF(corner(-half, hem, 0.8), corner(half, hem, 0.8), tip, front, cloth.sway);
}

/** A golden disc sewn onto the cloth. */
function emblem(site: FacilityBuildContext, [x, y, z]: Triple, radius: number): void {
  // The middle stands 0.004 proud of the rim, which makes the disc a very flat cone.
  const middle = { at: point(x, y, z + 0.004), colour: shaded(site.palette.gold, 1.1), glow: 0.2 };
  const rim = (step: number) => ({
    at: point(x + Math.sin((step * Math.PI) / 4) * radius, y + Math.cos((step * Math.PI) / 4) * radius, z),
    colour: shaded(site.palette.gold, 0.85),
    glow: 0.2,
  });
  // Step 0 is at the top and step 8 falls on it again, so the eighth wedge closes the disc.
  for (let step = 0; step < 8; step++) site.mesh.triF(middle, rim(step), rim(step + 1), point(0, 0, 1), 1);
}

export function bunting(
  site: FacilityBuildContext,
  from: Triple,
  to: Triple,
  tones: readonly Tone[],
  pennants = 6,
  sag = 0.07,
): void {
  // The sag is nothing at both ends and greatest halfway, so the rope meets `from` and `to`
  // exactly.
  const spot = (share: number): Triple => [
    from[0] + (to[0] - from[0]) * share,
    from[1] + (to[1] - from[1]) * share - Math.sin(Math.PI * share) * sag,
    from[2] + (to[2] - from[2]) * share,
  ];
  site.mesh.detail(() => {
    for (let index = 0; index < pennants; index++) {
      beam(site, spot(index / pennants), spot((index + 1) / pennants), [0.012, 0.012], ROPE);
      const [x, y, z] = spot((index + 0.5) / pennants);
      // Colours repeat in order, so `tones` needs at least one entry.
      const tone = tones[index % tones.length];
      const corner = (side: number) => ({
        at: point(x + side * 0.032, y, z),
        colour: colorMix(tone, tone, 0),
      });
      const tip = { at: point(x, y - 0.085, z + 0.01), colour: shaded(tone, 0.85) };
      site.mesh.triF(corner(-1), corner(1), tip, point(0, 0, 1), 1);
    }
  });
}
