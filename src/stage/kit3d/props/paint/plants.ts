// How foliage, bark, cut wood, succulents and small details are painted.
import type { Color } from 'three';
import { valueNoise3 } from '../../../../game/core/noise';
import { clamp01, smoothstep, TAU } from '../../../../game/core/numbers';
import { colorMix, shaded } from '../../geometry/colors';
import type { GrainRing } from '../mesh/leaves';
import type { Colourer, SurfacePoint } from '../mesh/mesh-builder';
import type { PropPalette } from './palette';
import { crossing, footShade } from './stone';

/**
 * One share for each entry of `tones` in `endGrain`, from the heart at 0 to the bark at 1, so both
 * lists must keep the same length and order. The step from a middle tone to a dark one takes just
 * 0.03, and the way back 0.14 to 0.18, which gives a ring one sharp and one soft edge.
 */
const GRAIN_SHARES = [0, 0.18, 0.34, 0.37, 0.55, 0.58, 0.75, 0.78, 0.92, 1];
/**
 * `ring` picks the colour from the full list: 0 is the pale heart, 4 a middle tone, 9 the bark.
 * The share here replaces the full list's own, so ring 4 moves from 0.55 to 0.5.
 */
const COARSE_GRAIN = [
  { ring: 0, share: 0 },
  { ring: 4, share: 0.5 },
  { ring: 9, share: 1 },
];

export function foliageColour(palette: PropPalette, centreY: number, halfHeight: number): Colourer {
  // Like the other colourers here, it writes into the `colour` it is handed and returns the
  // strength of the glow.
  return ({ p, n, disp }, colour) => {
    // 0 at the lobe's foot and 1 at its top. With a centre at 1 and a half height of 0.4, a point
    // at 1.2 gives 0.75.
    const up = clamp01(((p.y - centreY) / halfHeight) * 0.5 + 0.5);
    colour
      .lerpColors(palette.leafLo, palette.leafMid, smoothstep(0.12, 0.6, up))
      .lerp(palette.leafHi, smoothstep(0.5, 1, up) * (0.45 + 0.55 * disp))
      .lerp(palette.leafWarm, palette.dead ? 0 : smoothstep(0.78, 1, up) * 0.35 * disp)
      .multiplyScalar((0.8 + 0.4 * disp) * footShade(p, 0.68, 0.6));
    // Snow is laid on after the darkening, so it keeps its own brightness, and it follows the
    // normal, not the height.
    if (palette.style === 'snow')
      colour.lerp(palette.cover, smoothstep(0.55, 0.85, n.y) * (0.55 + 0.45 * disp));
    else if (palette.id === 'santa')
      colour.lerp(palette.cover, smoothstep(0.8, 0.95, n.y) * (0.25 + 0.4 * disp));
    return palette.leafGlow * smoothstep(0.5, 1, up) * disp;
  };
}

/** For standing wood. */
export function barkColour(palette: PropPalette, seed: number): Colourer {
  return (at, colour) => {
    const grain = tubeNoise(at, 2.4, 3.5 * at.disp, seed);
    // The two blends share the pivot 0.55, so a point leans to the dark or to the light tone,
    // never to both. A grain of 0.3 gives 0.45 of `barkLo` and none of `barkHi`.
    colour
      .lerpColors(palette.bark, palette.barkLo, clamp01((0.55 - grain) * 2) * 0.9)
      .lerp(palette.barkHi, clamp01((grain - 0.55) * 2.2) * 0.55)
      .multiplyScalar(footShade(at.p, 0.55, 0.28));
    if (palette.style === 'crack') {
      // Another seed and a shifted circle keep the cracks from following the grain. The vein is
      // 0.9 at a noise of 0.5 and gone at 0.42 and 0.58.
      const vein = 0.9 * crossing(tubeNoise(at, 3, 6 * at.disp, seed + 9, 4), 0.08);
      colour.lerp(palette.cover, vein);
      return vein * palette.crackGlow;
    }
    if (palette.style === 'glow') {
      const glow = 0.25 * smoothstep(0.62, 0.8, grain);
      colour.lerp(palette.cover, 1.2 * glow);
      return glow;
    }
    // Full up to a height of 0.02 and gone at 0.16.
    const moss = (1 - smoothstep(0.02, 0.16, at.p.y)) * 0.5 * grain;
    colour.lerp(palette.cover, palette.style === 'snow' ? smoothstep(0.6, 0.9, at.n.y) * 0.8 : moss);
    return 0;
  };
}

/** For logs and stumps. */
export function logBarkColour(palette: PropPalette, seed: number): Colourer {
  return (at, colour) => {
    const { p, n, disp } = at;
    const grain = tubeNoise(at, 2, 2.2 * disp + seed, seed);
    // Nine against two for the grain: the larger circle crosses more of the noise, so ridges are
    // narrow round the log.
    const ridge = tubeNoise(at, 9, 1.4 * disp, seed + 5);
    colour
      .lerpColors(palette.bark, palette.barkLo, clamp01((0.5 - grain) * 2.2) * 0.85)
      .lerp(palette.barkHi, clamp01((ridge - 0.52) * 2.4) * 0.6)
      .multiplyScalar((n.y < -0.3 ? 0.6 : 1) * footShade(p, 0.6, 0.22));
    if (palette.style === 'crack') {
      const vein = crossing(tubeNoise(at, 4, 5 * disp, seed + 9, 4), 0.07);
      colour.lerp(palette.cover, 0.85 * vein);
      return 0.8 * vein * palette.crackGlow;
    }
    const onTop = smoothstep(0.45, 0.8, n.y);
    if (palette.style === 'glow') {
      // Needs both an upward face and a high ridge, so the glow breaks up into patches.
      const patch = onTop * smoothstep(0.45, 0.62, ridge);
      colour.lerp(palette.cover, 0.8 * patch);
      return 0.5 * patch;
    }
    const moss = smoothstep(0.55, 0.85, n.y) * smoothstep(0.4, 0.6, ridge) * 0.7;
    colour.lerp(palette.cover, palette.style === 'snow' ? 0.9 * onTop : moss);
    return 0;
  };
}

/** One colour, a little darker underneath. */
export function flatColour(tone: Color, glow = 0, shade = 0.5): Colourer {
  return ({ n }, colour) => {
    // The tone is copied before it is scaled, since it may belong to a shared palette. A shade of
    // 0.5 runs from 0.75 underneath to 1 on top; 0 leaves the tone even.
    colour.copy(tone).multiplyScalar(1 - 0.5 * shade + 0.5 * shade * clamp01(0.5 * n.y + 0.5));
    return glow;
  };
}

export function succulentColour(palette: PropPalette, glow = 0): Colourer {
  return ({ p, disp, disp2 }, colour) => {
    // Five light ribs round the shape, with factors from 0.55 to 1.05. The whole number of waves
    // makes them meet where `disp2` wraps from 1 to 0.
    colour
      .lerpColors(palette.succLo, palette.succHi, 0.25 + 0.5 * disp)
      .multiplyScalar((0.8 + 0.25 * Math.cos(5 * TAU * disp2)) * footShade(p, 0.6, 0.2));
    return glow;
  };
}

/** A pale heart, three thin rings and the bark. Burnt wood is charred, and its rings glow. */
export function endGrain(palette: PropPalette, lod: number): GrainRing[] {
  const pale = colorMix(palette.barkHi, 0xffffff, 0.45).multiplyScalar(0.95);
  const dark = shaded(palette.bark, 0.7);
  const middle = colorMix(pale, dark, 0.45);
  const tones = [pale, pale, middle, dark, middle, dark, middle, dark, middle, palette.bark];
  const rings = tones.map((colour, ring): GrainRing => {
    const share = GRAIN_SHARES[ring];
    if (palette.style !== 'crack') return { share, colour, glow: 0 };
    // Compares the objects, not their values: the glowing rings must be the very `dark` that
    // stands in `tones`.
    return colour === dark
      ? { share, colour: palette.cover, glow: 0.8 }
      : { share, colour: shaded(colour, 0.4), glow: 0 };
  });
  return lod < 2 ? rings : COARSE_GRAIN.map(({ ring, share }) => ({ ...rings[ring], share }));
}

/** Noise that closes seamlessly round a tube. */
function tubeNoise({ disp2 }: SurfacePoint, round: number, along: number, seed: number, shift = 0): number {
  // `disp2` becomes an angle on a circle in the noise, so 0 and 1 read the same spot. `round` is
  // that circle's radius, and `shift` moves its centre.
  return valueNoise3(round * Math.cos(TAU * disp2) + shift, round * Math.sin(TAU * disp2), along, seed);
}
