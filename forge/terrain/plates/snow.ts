// The face of deep snow under a low winter sun: wide calm drifts that lie over each other like sheets, and the banks in
// which they end. All of it in flat tones with crisp edges.

import { smoothstep } from '../../../src/game/core/numbers';
import { blend, type Rgb, rgb, tonesOf } from '../colour';
import { clouds, noise, softMin } from '../noise';
import { type Field, sampled } from './field';
import type { PlateLook } from './look';
import type { Survey } from './sites';

/** The low sun's last warmth, only ever a thin line. */
const SUNLINE = rgb(0xfff4e2);
/** The floor finds the edges of snow and ice by their slope, which takes two pixels to show. */
export const TRACED = 1.5;
/** The wind draws the drifts out across the light. Each level begins where their height passes it. */
const DRIFTS = { length: 980, width: 440, levels: [0.47, 0.64] } as const;
/** A drift's edge catches the sun, or throws a shade that is widest where it turns away from it. Where it is flatter than
 * `steepest`, in height for each unit, both run out. */
const EDGE = { sunline: 8, shade: 46, flattest: 0.0003, steepest: 0.001 };
/** The rounded edge of the snow catches the sun: how wide, on the far side and on the sunny one. */
const LIP = { least: 2.5, most: 9 };
/** Below its edge one sees the side of the snow, and then its shadow: how far each reaches away from the sun. */
const BANK = { side: 11, shadow: 24, across: 0.55, samples: 4 };
const TRODDEN = { length: 230, width: 150, from: 0.5, edge: 22 };
/** Next to a wall the snow lies in its shade. */
const WALL_SHADE = { reach: 15, uneven: 12, x: 7, y: 9 };

const step = (value: number) => smoothstep(-TRACED, TRACED, value);

/** `matDepth`: how far a place lies inside the snow. */
export function snowLayer(site: Survey, { material }: PlateLook, matDepth: Field, seed: number) {
  const { dark, middle, light } = tonesOf(material.tones);
  const second = rgb(material.drift);
  const tones = [second, blend([...second], light, 0.5)];
  const height = sampled(site, 6, (x, y) => driftHeight(x, y, seed));
  return (x: number, y: number): Rgb => {
    const colour: Rgb = [...middle];
    const eastward = (height(x + 9, y) - height(x - 9, y)) / 18;
    const southward = (height(x, y + 9) - height(x, y - 9)) / 18;
    const slope = Math.hypot(eastward, southward) + 1e-6;
    const sunward =
      ((0.55 * eastward + 0.83 * southward) / slope) * smoothstep(EDGE.flattest, EDGE.steepest, slope);
    for (const [level, from] of DRIFTS.levels.entries()) {
      const inside = (height(x, y) - from) / Math.max(slope, EDGE.flattest);
      if (inside < -EDGE.shade) break;
      blend(colour, dark, 0.75 * step(inside + EDGE.shade * smoothstep(0.1, 1, -sunward)));
      blend(colour, tones[level], step(inside));
      blend(colour, SUNLINE, step(inside) * step(EDGE.sunline * smoothstep(0.3, 1, sunward) - inside));
    }
    const shade = WALL_SHADE.reach + WALL_SHADE.uneven * noise(x / 70, y / 70, seed + 21);
    blend(colour, dark, step(shade - site.wall(x - WALL_SHADE.x, y - WALL_SHADE.y)));
    const depth = matDepth(x, y);
    if (depth > 2 * LIP.most) return colour;
    const turned = (matDepth(x + 4, y + 5) - matDepth(x - 4, y - 5)) / 12.8;
    blend(colour, light, step(LIP.least + LIP.most * smoothstep(-0.2, 0.6, turned) - depth));
    return blend(colour, SUNLINE, step(LIP.most * smoothstep(0.25, 0.9, turned) - depth));
  };
}

function driftHeight(x: number, y: number, seed: number): number {
  const swayed = y + 150 * (noise(x / 330, y / 330, seed + 15) - 0.5);
  const along = 0.93 * x - 0.37 * swayed;
  const across = 0.37 * x + 0.93 * swayed;
  return clouds(along / DRIFTS.length, across / DRIFTS.width, seed + 14);
}

/** Ways trodden in the snow, flat but for a few lighter places. `open` is negative on them. */
export function troddenSnow({ earth }: PlateLook, open: Field, seed: number) {
  const { middle, light } = tonesOf(earth.tones);
  const { length, width, from, edge } = TRODDEN;
  return (colour: Rgb, x: number, y: number): void => {
    const bare = length * (noise(x / length, y / width, seed + 7) - from);
    blend(blend(colour, middle, 1), light, step(softMin(bare, -open(x, y) - edge, 30)));
  };
}

/** The side of a bank of snow, and its shadow on the ground; `depth` is positive on the snow. */
export function snowBanks({ material, earth }: PlateLook, depth: Field) {
  const { dark } = tonesOf(material.tones);
  const shadow = rgb(earth.tones[0]);
  return (colour: Rgb, x: number, y: number): void => {
    if (depth(x, y) < -2 * BANK.shadow) return;
    const covered = (reach: number) => {
      let most = -Infinity;
      for (let sample = 1; sample <= BANK.samples; sample++) {
        const away = (reach * sample) / BANK.samples;
        most = Math.max(most, depth(x - BANK.across * away, y - away));
      }
      return step(most);
    };
    blend(colour, shadow, covered(BANK.shadow));
    blend(colour, dark, covered(BANK.side));
  };
}
