// A rise in the land that anyone may walk over: light and shade on the region's own ground, which runs on unbroken
// beneath them. It has neither stones nor a contour, for those mean that something stands in the way.
import { channelsOf, mixColours, withOpacity } from '../../../game/core/colour';
import { clamp, clamp01, lerp, smoothstep } from '../../../game/core/numbers';
import type { Spot } from '../../../game/meta/world/field';
import type { Pen } from '../../fx2d/canvas';
import type { Earth } from './explore-cliff';
import { footAt, type Ledge } from './explore-ledges';
import { paintSoftly } from './explore-soft';

const STEP = 5;
/** The sun shows the colour of the region's own turf, unless that would stain its stone. */
const SUNLIGHT = { colour: '#fff6b0', share: 0.42, strongest: 0.5 };
const SHADE = { colour: '#181a54', strongest: 0.44 };
/** Away from the sun, and how strongly a slope shows it. */
const SLOPE = { east: 16, south: 40 };
/** The bank is longer than the land drops, and so looks easy to climb. */
const BANK = 1.5;
/** From its edge to where it begins to rise, in world units and in shares of half its width. */
const APRON = { foot: 10, ends: 0.08 };
/** Tufts for each unit of its width. */
const TUFTS = { density: 0.022, shortest: 9, longest: 16, apart: 3.5, lighter: 0.7 };

/** `wide` and `droop` in shares of its height, the others in world units. */
const CLUMP = { blades: 7, wide: 0.62, droop: 0.5, thick: 2.1, root: 5 };

export function paintBank(pen: Pen, ledge: Ledge, { turf, grows }: Earth, chance: () => number): void {
  const { x: middle, y, half, bow, drop, depth } = ledge;
  const top = y - BANK * drop - 1.2 * depth - 0.2 * half;
  const height = y + bow + 0.2 * half - top;
  const lit = channelsOf(mixColours(turf, SUNLIGHT.colour, SUNLIGHT.share));
  const dark = channelsOf(SHADE.colour);
  paintSoftly(pen, { left: middle - half, top, width: 2 * half, height, step: STEP }, (x, down) => {
    const light = lightAt(ledge, x, down);
    const [red, green, blue] = light > 0 ? lit : dark;
    return [red, green, blue, Math.abs(light) * (light > 0 ? SUNLIGHT : SHADE).strongest];
  });
  for (let left = grows ? 2 * half * TUFTS.density : 0; left > 0; left--) {
    const x = middle + 0.85 * lerp(-half, half, chance());
    const foot = footAt(ledge, x) - BANK * drop * lerp(0.1, 1.3, chance());
    pen.fillStyle = chance() < TUFTS.lighter ? turf : withOpacity(SHADE.colour, SHADE.strongest);
    growTuft(pen, x, foot, lerp(TUFTS.shortest, TUFTS.longest, chance()));
  }
}

/** From -1 in the shade to 1 in the sun, which stands in the upper left. */
function lightAt(ledge: Ledge, x: number, y: number): number {
  const here = heightAt(ledge, x, y);
  const toEast = heightAt(ledge, x + 1, y) - here;
  const toSouth = heightAt(ledge, x, y + 1) - here;
  return clamp(SLOPE.east * toEast + SLOPE.south * toSouth, -1, 1);
}

/** 0 around it, 1 on its brow. */
function heightAt(ledge: Ledge, x: number, y: number): number {
  const { half, drop, depth } = ledge;
  const full = clamp01(1 - ((x - ledge.x) / (half * (1 - APRON.ends))) ** 2);
  const up = footAt(ledge, x) - y - APRON.foot;
  const brow = BANK * drop;
  return full * smoothstep(0, brow, up) * smoothstep(brow + depth * lerp(0.4, 1, full), 0.8 * brow, up);
}

/** A fan of blades from one root: a full one in the first paint, and a smaller one in each that follows. */
export function growClump(pen: Pen, { x, y }: Spot, height: number, paints: readonly string[]): void {
  const { blades, wide, droop, thick, root } = CLUMP;
  for (const [layer, paint] of paints.entries()) {
    pen.fillStyle = paint;
    pen.beginPath();
    for (let blade = layer; blade < blades - layer; blade++) {
      const lean = (2 * blade) / (blades - 1) - 1;
      const long = height * (1 - droop * lean ** 2) * (blade % 2 === 0 ? 1 : 0.74) * (1 - 0.14 * layer);
      const foot = x + root * lean;
      const [bend, half] = [foot + 0.22 * wide * height * lean, y - 0.62 * long];
      pen.moveTo(foot - thick, y);
      pen.quadraticCurveTo(bend - thick, half, x + wide * height * lean, y - long);
      pen.quadraticCurveTo(bend + thick, half, foot + thick, y);
    }
    pen.fill();
  }
}

export function growTuft(pen: Pen, x: number, y: number, height: number): void {
  pen.beginPath();
  for (const lean of [-1, 0, 1]) {
    const foot = x + TUFTS.apart * lean;
    pen.moveTo(foot - 2.4, y);
    pen.quadraticCurveTo(foot, y - 0.5 * height, x + 7 * lean, y - height * (1 - 0.25 * Math.abs(lean)));
    pen.quadraticCurveTo(foot + 2, y - 0.4 * height, foot + 2.4, y);
  }
  pen.fill();
}
