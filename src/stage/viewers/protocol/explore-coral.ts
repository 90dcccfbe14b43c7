// Low coral along the shore. It is painted flat, so the walker may wade through it.
import { mixColours } from '../../../game/core/colour';
import { lerp, TAU, times } from '../../../game/core/numbers';
import type { Round, Spot } from '../../../game/meta/world/field';
import type { Pen } from '../../fx2d/canvas';
import { strokeWith } from '../../fx2d/strokes';
import { paintGlow } from './explore-soft';
import { aside, type Line, STEP } from './explore-streams';

/** World units from group to group, and how far inside the shore they stand. */
const GROUPS = { apart: 250, inshore: 20, corals: 5, spread: 34 };
const COLOURS = ['#f4705f', '#f490b4', '#a778e0', '#f6b24c'];
const SHADE = '#5a1c62';
/** Taller than seen: the view looks down on them. */
const CORAL = { shortest: 22, tallest: 42, stems: 4, fan: 0.62, width: 5.5 };
/** From the outline to the light on each stem. */
const COATS = [
  { wider: 2.6, shade: SHADE, share: 0.5 },
  { wider: 0, shade: SHADE, share: 0.06 },
  { wider: -3.4, shade: '#ffffff', share: 0.42 },
];
/** Under each coral, and no wider. */
const SHADOW = { colour: '#0a4a7c', strongest: 0.6, wide: 0.62, flat: 0.36, down: 2 };

/** `taken` places stay free. */
export function growReef(
  pen: Pen,
  { line, width }: { line: Line; width: number },
  taken: readonly Round[],
  chance: () => number,
): void {
  for (let step = 0; step < line.length; step += (GROUPS.apart / STEP) * lerp(0.7, 1.3, chance())) {
    const side = chance() < 0.5 ? -1 : 1;
    const middle = aside(line, Math.floor(step), side * (width / 2 - GROUPS.inshore));
    if (taken.some(({ x, y, r }) => Math.hypot(x - middle.x, y - middle.y) < r + GROUPS.spread)) continue;
    const feet = times(GROUPS.corals, () => {
      const [angle, away] = [TAU * chance(), GROUPS.spread * chance()];
      return { x: middle.x + away * Math.cos(angle), y: middle.y + 0.5 * away * Math.sin(angle) };
    }).sort((one, other) => one.y - other.y);
    for (const foot of feet) growCoral(pen, foot, COLOURS[Math.floor(COLOURS.length * chance())], chance);
  }
}

function growCoral(pen: Pen, { x, y }: Spot, colour: string, chance: () => number): void {
  const { shortest, tallest, stems, fan, width } = CORAL;
  const height = lerp(shortest, tallest, chance());
  const wide = SHADOW.wide * height;
  paintGlow(pen, SHADOW, { x, y: y + SHADOW.down }, wide, SHADOW.flat * wide);
  const tips = times(stems, (stem) => {
    const lean = fan * ((2 * stem) / (stems - 1) - 1) + 0.16 * lerp(-1, 1, chance());
    const reach = height * lerp(0.75, 1, chance());
    return { x: x + reach * Math.sin(lean), y: y - reach * Math.cos(lean) };
  });
  pen.lineCap = 'round';
  for (const { wider, shade, share } of COATS) {
    pen.beginPath();
    for (const tip of tips) {
      pen.moveTo(x, y);
      pen.quadraticCurveTo(lerp(x, tip.x, 0.9), lerp(y, tip.y, 0.4), tip.x, tip.y);
    }
    strokeWith(pen, mixColours(colour, shade, share), width + wider);
  }
}
