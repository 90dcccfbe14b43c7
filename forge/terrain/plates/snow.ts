// The face of deep snow under a low winter sun: wide calm drifts that lie over each other like sheets, and the banks in
// which they end. All of it in flat tones with crisp edges.

import { lerp, smoothstep } from '../../../src/game/core/numbers';
import { blend, type Rgb, rgb, tonesOf } from '../colour';
import { clouds, noise, softMin } from '../noise';
import { type Field, sampled } from './field';
import type { PlateLook } from './look';
import type { Survey } from './sites';

/** The edges on which the low sun lies, only ever a thin line. */
const SUNLINE = rgb(0xfff6ec);
/** The floor finds the edges of snow and ice by their slope, which takes two pixels to show. */
export const TRACED = 1.5;
/** The wind draws the drifts out across the light. Each level begins where their height passes it. Only some catch the
 * sun: several such lines side by side would be a map's lines of height. */
const DRIFTS = {
  length: 700,
  width: 320,
  /** Makes their edges wander a little, in height. */
  crumbled: 0.016,
  levels: [
    { from: 0.425, isSunlit: true },
    { from: 0.54, isSunlit: false },
    { from: 0.655, isSunlit: true },
  ],
} as const;
/** Between the drifts lies old snow, which the wind has packed: lower than this, and so much darker at its middle. */
const PACKED = { levels: [0.36, 0.3], strength: 0.3 } as const;
/** So far from the border the drifts begin to turn toward it. */
const SETTLING = 130;
/** The way its light runs over the ground. */
const SUN = { x: 0.55, y: 0.83 } as const;
/** A drift's edge catches the sun on one side and throws a shade on the other, deepest next to it. Both swell and run
 * out along the way (`wave`), as a brush would draw them, and so they do where the ground is flatter than `steepest`, in
 * height for each unit, and before they would meet a wall or a path (`clear`). A place lower than its `foot` is far from it. */
const EDGE = {
  wave: 170,
  clear: 115,
  sunline: 8.5,
  back: 3,
  shade: { most: 30, core: 0.4, samples: 4, strength: 0.56 },
  foot: 0.12,
  least: 0.004,
  flattest: 0.0001,
  steepest: 0.001,
} as const;
/** The rounded edge of the snow catches the sun: how wide, on the far side and on the sunny one. */
const LIP = { least: 2.5, most: 9 };
/** Below its edge one sees the side of the snow, and then its shadow: how far each reaches away from the sun. What the
 * shadow leaves of the ground's light. */
const BANK = { side: 11, shadow: 26, across: 0.55, samples: 4, shade: [0.8, 0.84, 0.93] } as const;
/** Beside a trodden way the snow is lower than round a lake, and in most places there is no edge to see. */
const LOW_BANK = { most: 0.55, wave: 150, from: 0.45, to: 0.7, steep: [150, 70] } as const;
/** Feet have spread the snow at the edge of a way, so far. */
const TRODDEN = { length: 230, width: 150, from: 0.5, edge: 30, spread: [3, 26], wave: 80 } as const;
/** Next to a wall the snow lies in its shade. */
const WALL_SHADE = { reach: 15, uneven: 12, x: 7, y: 9 };

const step = (value: number) => smoothstep(-TRACED, TRACED, value);

/** The snow and the banks in which it ends. `matDepth`: how far a place lies inside it. `court`: the way to a paved or frozen
 * court. */
export function snowLayers(site: Survey, look: PlateLook, matDepth: Field, court: Field, seed: number) {
  const bank = bankHeight(site, look, court, seed);
  return [snowLayer(site, look, matDepth, bank, seed), snowBanks(look, matDepth, bank)] as const;
}

/** From 0 to 1. Far from waters and courts, feet have worn it down. */
function bankHeight(site: Survey, { earth }: PlateLook, court: Field, seed: number): Field {
  if (earth.surface === 'ice') return () => 1;
  const { most, wave, from, to, steep } = LOW_BANK;
  return sampled(site, 12, (x, y) => {
    const low = most * smoothstep(from, to, noise(x / wave, y / wave, seed + 18));
    return lerp(low, 1, smoothstep(...steep, Math.min(site.water(x, y), court(x, y))));
  });
}

/** How far down the snow at a place is taken from. */
export function bowAt({ width, height }: Survey, { bows = [] }: PlateLook, x: number, y: number): number {
  return bows.reduce((sum, bow) => {
    const away = ((x - bow.x * width) ** 2 + (y - bow.y * height) ** 2) / bow.reach ** 2;
    return sum + bow.rise * Math.exp(-away);
  }, 0);
}

function snowLayer(site: Survey, look: PlateLook, matDepth: Field, bank: Field, seed: number) {
  const { material } = look;
  const { dark, middle, light } = tonesOf(material.tones);
  const second = rgb(material.drift);
  const tones = [second, blend([...second], light, 0.24), blend([...second], light, 0.5)];
  const height = sampled(site, 2, (x, y) =>
    driftHeight(settled(x, site.width), settled(y + bowAt(site, look, x, y), site.height), seed),
  );
  const swelling = sampled(site, 12, (x, y) => noise(x / EDGE.wave, y / EDGE.wave, seed + 16));
  return (x: number, y: number): Rgb => {
    const colour: Rgb = [...middle];
    const here = height(x, y);
    const eastward = (height(x + 9, y) - height(x - 9, y)) / 18;
    const southward = (height(x, y + 9) - height(x, y - 9)) / 18;
    const slope = Math.max(Math.hypot(eastward, southward), EDGE.flattest);
    const steepness = smoothstep(EDGE.flattest, EDGE.steepest, slope);
    const sunward = ((SUN.x * eastward + SUN.y * southward) / slope) * steepness;
    const depth = matDepth(x, y);
    const swell = swelling(x, y) * smoothstep(0, EDGE.clear, Math.min(depth, site.wall(x, y)));
    const reach = EDGE.shade.most * smoothstep(0.3, 0.72, swell);
    const highestWithin = (length: number) => {
      let highest = -Infinity;
      for (let sample = 1; sample <= EDGE.shade.samples; sample++) {
        const away = (length * sample) / EDGE.shade.samples;
        highest = Math.max(highest, height(x - SUN.x * away, y - SUN.y * away));
      }
      return highest;
    };
    for (const below of PACKED.levels) blend(colour, dark, PACKED.strength * step((below - here) / slope));
    for (const [level, { from, isSunlit }] of DRIFTS.levels.entries()) {
      const inside = (here - from) / slope;
      if (inside < 0 && here < from - EDGE.foot) break;
      for (const length of [reach, EDGE.shade.core * reach]) {
        const covered = (highestWithin(length) - from - EDGE.least) / slope;
        blend(colour, dark, EDGE.shade.strength * step(covered));
      }
      blend(colour, tones[level], step(inside));
      const sunline = isSunlit
        ? EDGE.sunline * smoothstep(0.2, 0.9, sunward) * smoothstep(0.25, 0.6, swell)
        : 0;
      const line = Math.max(
        sunline,
        EDGE.back * smoothstep(0.1, 0.6, -sunward) * smoothstep(0.1, 0.3, swell),
      );
      blend(colour, SUNLINE, step(inside) * step(line - inside) * smoothstep(0.5, 2, line));
    }
    const shade = WALL_SHADE.reach + WALL_SHADE.uneven * noise(x / 70, y / 70, seed + 21);
    blend(colour, dark, step(shade - site.wall(x - WALL_SHADE.x, y - WALL_SHADE.y)));
    if (depth > 2 * LIP.most) return colour;
    const turned = (matDepth(x + 4, y + 5) - matDepth(x - 4, y - 5)) / 12.8;
    const lip = bank(x, y) * (LIP.least + LIP.most * smoothstep(-0.2, 0.8, turned));
    return blend(colour, SUNLINE, step(lip - depth) * smoothstep(0.5, 2, lip));
  };
}

/** Beyond the arena its floor goes on as in a mirror. So the drifts meet its border squarely, or they would fold there. */
function settled(at: number, length: number): number {
  const gap = Math.max(0, Math.min(at, length - at));
  const inward = gap < SETTLING ? (gap ** 2 / SETTLING + SETTLING) / 2 : gap;
  return at < length / 2 ? inward : length - inward;
}

function driftHeight(x: number, y: number, seed: number): number {
  const swayed = y + 150 * (noise(x / 330, y / 330, seed + 15) - 0.5);
  const along = 0.93 * x - 0.37 * swayed;
  const across = 0.37 * x + 0.93 * swayed;
  const crumbled = DRIFTS.crumbled * (noise(x / 74, y / 58, seed + 17) - 0.5);
  return clouds(along / DRIFTS.length, across / DRIFTS.width, seed + 14) + crumbled;
}

/** Ways trodden in the snow, flat but for a few lighter places and the snow at their edges. */
export function troddenSnow({ material, earth }: PlateLook, matDepth: Field, seed: number) {
  const { middle, light } = tonesOf(earth.tones);
  const spread = blend([...light], rgb(material.drift), 0.5);
  const { length, width, from, edge, wave } = TRODDEN;
  return (colour: Rgb, x: number, y: number): void => {
    const inside = -matDepth(x, y);
    const bare = length * (noise(x / length, y / width, seed + 7) - from);
    blend(blend(colour, middle, 1), light, step(softMin(bare, inside - edge, 30)));
    const reach = lerp(...TRODDEN.spread, noise(x / wave, y / wave, seed + 19));
    blend(colour, spread, step(reach - inside));
  };
}

/** The side of a bank of snow, and its shadow on the ground; `depth` is positive on the snow. */
function snowBanks({ material }: PlateLook, depth: Field, bank: Field) {
  const { dark } = tonesOf(material.tones);
  return (colour: Rgb, x: number, y: number): void => {
    if (depth(x, y) < -2 * BANK.shadow) return;
    const height = bank(x, y);
    const covered = (reach: number) => {
      let most = -Infinity;
      for (let sample = 1; sample <= BANK.samples; sample++) {
        const away = (height * reach * sample) / BANK.samples;
        most = Math.max(most, depth(x - BANK.across * away, y - away));
      }
      return step(most) * smoothstep(0, 0.25, height);
    };
    const [red, green, blue] = colour;
    const shaded: Rgb = [BANK.shade[0] * red, BANK.shade[1] * green, BANK.shade[2] * blue];
    blend(colour, shaded, covered(BANK.shadow));
    blend(colour, dark, covered(BANK.side));
  };
}
