// The face of deep snow under a low winter sun: long drifts with a warm slope toward it, a sharp crest, and blue shade
// behind, over wide calm stretches.

import { fract, lerp, smoothstep } from '../../../src/game/core/numbers';
import { blend, type Rgb, rgb, tonesOf } from '../colour';
import { clouds, lot, noise } from '../noise';
import { type Field, sampled } from './field';
import type { PlateLook } from './look';
import type { Survey } from './sites';

interface Drift {
  /** From crest to crest. */
  length: number;
  /** How far the crests wind. */
  winding: number;
  /** Side of the patches in which they lie, and where in the noise these begin and are full. */
  patch: number;
  from: readonly [number, number];
  /** Greatest width of the slope and of the shade behind it. */
  slope: number;
  lee: number;
  strength: number;
}

/** Large ones to rest the eye, and small ripples between them. */
const DRIFTS: readonly Drift[] = [
  { length: 190, winding: 2.4, patch: 300, from: [0.36, 0.64], slope: 100, lee: 68, strength: 1 },
  { length: 64, winding: 4.6, patch: 170, from: [0.6, 0.78], slope: 26, lee: 20, strength: 0.55 },
];
/** Light and shade in full strength, as shares of the two tones. */
const LIGHT = { slope: 0.95, rim: 0.9, glade: 0.32 };
const SHADE = { crest: 0.9, foot: 0.42, hollow: 0.4, wall: 0.45 };
/** Half the width of a drift's crest: as thin as the floor can still draw sharply. */
const EDGE = 2.2;
/** Where crests wind so much that they would be a plain, they are taken for this steep, as a share of the usual. */
const FLATTEST = 0.35;
/** Where every crest carried a drift, or crests crowd closer than these shares of their length, the snow would look
 * ploughed. */
const SHARE_OF_CRESTS = 0.75;
const CROWDED = [0.34, 0.62] as const;

/** `matDepth`: how far a place lies inside the snow. */
export function snowLayer(site: Survey, { material }: PlateLook, matDepth: Field, seed: number) {
  const { dark, middle, light } = tonesOf(material.tones);
  const second = rgb(material.drift);
  const glades = sampled(site, 8, (x, y) => clouds(x / 430, y / 330, seed + 14));
  const hues = sampled(site, 16, (x, y) => clouds(x / 900, y / 760, seed + 16));
  const drifts = DRIFTS.map((drift, index) => driftLayer(site, drift, light, dark, seed + 19 * index));
  return (x: number, y: number): Rgb => {
    const colour = blend([...middle], second, smoothstep(0.42, 0.68, hues(x, y)));
    const glade = glades(x, y);
    blend(colour, light, LIGHT.glade * smoothstep(0.5, 0.66, glade));
    blend(colour, dark, SHADE.hollow * smoothstep(0.42, 0.28, glade));
    for (const drift of drifts) drift(colour, x, y);
    blend(colour, dark, SHADE.wall * smoothstep(90, 0, site.wall(x, y)));
    const facesSun = smoothstep(-2, 5, matDepth(x + 5, y + 7) - matDepth(x - 5, y - 7));
    return blend(colour, light, LIGHT.rim * facesSun * smoothstep(20, 6, matDepth(x, y)));
  };
}

/** They run across the light, and taper to points where their patch ends. */
function driftLayer(site: Survey, drift: Drift, light: Rgb, dark: Rgb, seed: number) {
  const { length, winding, patch, from, slope, lee, strength } = drift;
  const crests = sampled(
    site,
    6,
    (x, y) => 100 + (0.9 * y + 0.42 * x) / length + winding * clouds(x / 460, y / 460, seed + 19),
  );
  return (colour: Rgb, x: number, y: number): void => {
    const along = crests(x, y);
    if (lot(Math.floor(along), 0, seed) > SHARE_OF_CRESTS) return;
    const steepness = Math.hypot(crests(x + 6, y) - along, crests(x, y + 6) - along) / 6;
    const spacing = 1 / Math.max(steepness, FLATTEST / length);
    const room = smoothstep(...CROWDED, spacing / length);
    const size = room * smoothstep(...from, noise(x / patch, y / (0.7 * patch), seed + 20));
    if (size === 0) return;
    const beyond = (fract(along) - 0.5) * spacing;
    const sunny =
      smoothstep(-Math.min(slope * size, 0.5 * spacing), 0, beyond) * smoothstep(EDGE, -EDGE, beyond);
    blend(colour, light, strength * LIGHT.slope * sunny * smoothstep(0, 0.3, size));
    const shaded = beyond / Math.min(lee * size, 0.5 * spacing);
    const depth = lerp(SHADE.crest, SHADE.foot, smoothstep(0.3, 0.5, shaded)) * smoothstep(1, 0.72, shaded);
    blend(colour, dark, strength * depth * smoothstep(-EDGE, EDGE, beyond));
  };
}
