// The land on top of a ledge: a patch of turf that stands out from the ground, and fades into it at its back.
import { mixColours, shadeColour, withOpacity } from '../../../game/core/colour';
import { lerp, TAU, times } from '../../../game/core/numbers';
import type { Spot } from '../../../game/meta/world/field';
import { INK, type Pen, withStops } from '../../fx2d/canvas';
import type { Earth } from './explore-cliff';
import { cliffOf, type Ledge } from './explore-ledges';

const STEP = 6;
const CORNERS = 48;
/** How much of the ground it covers, from its rim to its back. */
const COVERS = { rim: 0.96, middle: 0.92, back: 0.84 };
const LIGHT = { rim: 0.14, back: 0.16 };
/** Touches of the brush for each square unit. */
const TOUCHES = { density: 0.003, opacity: 0.32, light: 0.35, dark: -0.3 };
const BRIM = { width: 14, opacity: 0.5, light: 0.4 };
const OUTLINE = { width: 3.5, front: 0.95, back: 0.3 };
/** To the lower right, away from the sun. */
const SHADOW = { x: 15, y: 9, colour: 'rgba(20,18,58,.2)' };

export function paintKnoll(pen: Pen, ledge: Ledge, earth: Earth, chance: () => number): void {
  const { y, depth } = ledge;
  const back = backOf(ledge);
  const toBack = pen.createLinearGradient(0, y, 0, y - depth);
  pen.save();
  pen.translate(SHADOW.x, SHADOW.y);
  pen.fillStyle = SHADOW.colour;
  trace(pen, back);
  pen.fill();
  pen.restore();

  pen.save();
  trace(pen, [...back, ...rimOf(ledge)]);
  pen.fillStyle = withStops(toBack, [
    [0, withOpacity(shadeColour(earth.turf, LIGHT.rim), COVERS.rim)],
    [0.45, withOpacity(earth.turf, COVERS.middle)],
    [1, withOpacity(mixColours(earth.turf, earth.stone, LIGHT.back), COVERS.back)],
  ]);
  pen.fill();
  pen.clip();
  dabTurf(pen, ledge, earth.turf, chance);
  trace(pen, back);
  pen.lineWidth = BRIM.width;
  pen.strokeStyle = withOpacity(shadeColour(earth.turf, BRIM.light), BRIM.opacity);
  pen.stroke();
  pen.restore();

  trace(pen, back);
  pen.lineWidth = OUTLINE.width;
  pen.strokeStyle = withStops(pen.createLinearGradient(0, y, 0, y - depth), [
    [0, withOpacity(INK, OUTLINE.front)],
    [1, withOpacity(INK, OUTLINE.back)],
  ]);
  pen.stroke();
}

function trace(pen: Pen, spots: readonly Spot[]): void {
  pen.beginPath();
  for (const { x, y } of spots) pen.lineTo(x, y);
}

/** From the right end of the ledge round the north to its left one. */
function backOf(ledge: Ledge): Spot[] {
  const { x, half, depth, phase } = ledge;
  const { from, to, rimAt } = cliffOf(ledge);
  return times(CORNERS + 1, (corner) => {
    const share = corner / CORNERS;
    const [cos, sin] = [Math.cos(share * Math.PI), Math.max(0, Math.sin(share * Math.PI))];
    const waves = 1 + 0.1 * Math.sin(8 * share + phase) + 0.05 * Math.sin(21 * share + 2 * phase);
    return {
      x: x + half * cos * (1 + 0.07 * sin),
      y: lerp(rimAt(to), rimAt(from), share) - depth * sin ** 0.72 * waves,
    };
  });
}

function rimOf(ledge: Ledge): Spot[] {
  const { from, to, rimAt } = cliffOf(ledge);
  return times(Math.ceil((to - from) / STEP), (step) => {
    const x = from + step * STEP;
    return { x, y: rimAt(x) };
  });
}

function dabTurf(pen: Pen, { x, y, half, depth }: Ledge, turf: string, chance: () => number): void {
  for (let touch = 0; touch < half * depth * TOUCHES.density; touch++) {
    const [across, down] = [half * lerp(-1, 1, chance()), depth * lerp(-1.1, 0.2, chance())];
    const tint = chance() < 0.5 ? TOUCHES.light : TOUCHES.dark;
    pen.fillStyle = withOpacity(shadeColour(turf, tint), TOUCHES.opacity);
    pen.beginPath();
    pen.ellipse(x + across, y + down, lerp(3, 9, chance()), lerp(1.5, 3, chance()), 0, 0, TAU);
    pen.fill();
  }
}
