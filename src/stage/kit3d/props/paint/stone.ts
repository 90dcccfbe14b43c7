// How rock, cut stone and crystal are painted. All of it darkens toward the ground, in place of a real shadow.
import type { Color, Vector3 } from 'three';
import { fbm3 } from '../../../../game/core/noise';
import { clamp01, smoothstep } from '../../../../game/core/numbers';
import type { Colourer, SurfacePoint } from '../mesh/mesh-builder';
import type { PropPalette } from './palette';

/**
 * Mixes the stone tones by grain and slope, darkens them, and leaves the cover and the glow to
 * `weatherRock`, which must come last so that the cover is not darkened too.
 */
export function rockColour(palette: PropPalette, tint = 1, shadeTop = 0.3): Colourer {
  return (at, colour) => {
    const { p, n, disp } = at;
    const grain = noiseAt(p, 3.1, 11);
    // The grain shifts the phase, so the level bands waver; they change the brightness by 7
    // percent at most.
    const banding = 1 + 0.07 * Math.sin(26 * p.y + 7 * grain);
    colour
      .lerpColors(palette.stone, palette.stoneLo, clamp01((0.55 - grain) * 1.8) * 0.85)
      .lerp(palette.stoneHi, smoothstep(0.25, 0.95, n.y) * (0.25 + 0.55 * grain))
      .multiplyScalar(banding * (0.7 + 0.55 * disp) * footShade(p, 0.58, shadeTop) * tint);
    return weatherRock(palette, at, grain, colour);
  };
}

export function blockColour(palette: PropPalette, tint: number, shadeTop = 0.3): Colourer {
  return ({ p, n, disp }, colour) => {
    // For blocks `disp` marks the part of the surface: below 0.5 is the bevel, which is darkened
    // to 0.52 and so draws the edges.
    const bevel = disp < 0.5;
    const grain = noiseAt(p, 2.6, 41);
    colour
      .lerpColors(palette.stone, palette.stoneHi, smoothstep(0.4, 0.95, grain) * 0.45)
      .lerp(palette.stoneLo, clamp01((0.5 - grain) * 1.6) * 0.55)
      .multiplyScalar(tint * footShade(p, 0.62, shadeTop) * (0.86 + 0.14 * n.y) * (bevel ? 0.52 : 1));
    if (palette.style === 'crack') {
      const vein = veinAt(p);
      colour.lerp(palette.cover, 0.9 * vein * (bevel ? 0.6 : 1));
      return 0.8 * vein * palette.crackGlow;
    }
    // The grain frays the border of the cover. An upright side stays bare even at a grain of 1, as
    // 0.3 is still below 0.5.
    const onTop = smoothstep(0.5, 0.85, n.y + (grain - 0.5) * 0.6);
    // Moss also climbs from the ground, thinning out up to a height of 0.1.
    const atFoot = palette.style === 'moss' ? 0.2 * grain * (1 - smoothstep(0, 0.1, p.y)) : 0;
    if (palette.style === 'glow') colour.lerp(palette.lichen, 0.5 * onTop);
    else colour.lerp(palette.cover, (palette.style === 'snow' ? 0.95 : 0.3) * onTop + atFoot);
    return 0;
  };
}

/**
 * `disp` runs from the `low` colour at 0 to the `high` one at 1, while the glow grows from a
 * quarter of `glowFactor` to all of it. It must not be negative, because a fractional power would
 * then give NaN.
 */
export function crystalColour(low: Color, high: Color, glowFactor: number): Colourer {
  return ({ n, disp }, colour) => {
    colour.lerpColors(low, high, disp ** 1.1).multiplyScalar(0.8 + 0.35 * smoothstep(-0.3, 0.8, n.y));
    return (0.25 + 0.75 * disp ** 1.5) * glowFactor;
  };
}

/** From `darkest` on the ground to 1 at the height `top`. */
export function footShade(p: Vector3, darkest: number, top: number): number {
  // With `darkest` 0.6 and `top` 0.3, a point at 0.15 gets 0.8. Points below the ground stay at
  // `darkest`.
  return darkest + (1 - darkest) * smoothstep(0, top, p.y);
}

export function noiseAt(p: Vector3, frequency: number, seed: number, shift = 0): number {
  return fbm3(frequency * p.x + shift, frequency * p.y, frequency * p.z, seed);
}

/** 1 on the thin line where a noise crosses its middle. */
export function crossing(noise: number, width: number): number {
  // `width` counts to either side: at 0.03, a noise of 0.515 gives 0.5 and one of 0.53 gives 0.
  return 1 - smoothstep(0, width, Math.abs(noise - 0.5));
}

/**
 * Depends on the position alone, so rocks and blocks get the same vein at the same point.
 */
function veinAt(p: Vector3): number {
  return crossing(noiseAt(p, 5, 23, 5), 0.03);
}

/** Lays the theme's moss, snow, veins or dust over the rock, and returns the glow. */
function weatherRock(palette: PropPalette, { p, n }: SurfacePoint, grain: number, colour: Color): number {
  const { cover, stoneLo } = palette;
  // The slope, roughened by the grain: a normal of 0.6 with a grain of 0.7 and a roughness of 0.8
  // counts as 0.76.
  const upward = (roughness: number) => n.y + (grain - 0.5) * roughness;
  switch (palette.style) {
    case 'moss':
      colour.lerp(cover, smoothstep(0.42, 0.78, upward(0.8)) * 0.9);
      return 0;
    case 'snow':
      colour.lerp(cover, smoothstep(0.5, 0.8, upward(0.5)));
      return 0;
    case 'crack': {
      const vein = veinAt(p);
      // The dark top goes on before the vein, which would otherwise be dulled by it.
      colour.lerp(stoneLo, smoothstep(0.6, 1, n.y) * 0.25).lerp(cover, 0.95 * vein);
      return vein * palette.crackGlow;
    }
    case 'glow': {
      const patch = smoothstep(0.56, 0.74, noiseAt(p, 4, 31, 9));
      colour.lerp(palette.lichen, smoothstep(0.45, 0.8, upward(0.7)) * 0.75).lerp(cover, 0.8 * patch);
      return patch * palette.crackGlow;
    }
    case 'strata': {
      // 1 in a light band and 0 in a dark one; the grain bends the bands. The cover follows last,
      // so it hides them on flat tops.
      const band = 0.5 + 0.5 * Math.sin(22 * p.y + 5 * grain);
      colour
        .lerp(palette.stoneHi, 0.5 * band)
        .lerp(stoneLo, (1 - band) * (0.25 + 0.55 * smoothstep(0.4, 1, grain)))
        .lerp(cover, smoothstep(0.72, 0.95, n.y) * 0.45);
      return 0;
    }
    // There is no default: a new style needs its own case, or no glow is returned.
    case 'bare':
      return 0;
  }
}
