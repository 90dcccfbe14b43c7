// What grows along the edge of a step: turf that hangs over the wall, and blades that stand up against the low land behind.
import { mixColours, withOpacity } from '../../../game/core/colour';
import { lerp } from '../../../game/core/numbers';
import { distance, type Spot } from '../../../game/meta/world/field';
import type { Pen } from '../../fx2d/canvas';
import { strokeWith } from '../../fx2d/strokes';
import { growTuft } from './explore-bank';

interface Growth {
  turf: string;
  ink: string;
}

interface Lobe {
  left: Spot;
  right: Spot;
  hang: number;
}

/**
 * World units. `inland` is how far from the edge the ground must be green, and `facing` how much a wall must look towards
 * the player.
 */
const LOBES = { narrowest: 11, widest: 21, shortest: 7, longest: 17, inland: 12, facing: 0.6 };
/** Of the hanging turf, from below: how far down each coat lies, and its tone from the turf to the ink or to the light. */
const COATS = [
  { down: 3, towards: 'ink', share: 0.62 },
  { down: 0, towards: 'ink', share: 0.14 },
  { down: -4, towards: 'light', share: 0.2 },
] as const;
const LIGHT = '#f4ffb4';
const LINE = { width: 3.6, opacity: 0.85 };
const BLADES = { apart: 24, shortest: 13, longest: 26, shade: 0.4, uneven: 0.16 };

/** `edge` goes round the land clockwise. */
export function growRim(
  pen: Pen,
  edge: readonly Spot[],
  growth: Growth,
  isGreen: (spot: Spot) => boolean,
  chance: () => number,
): void {
  const sides = edge.map((from, corner) => ({ from, to: edge[(corner + 1) % edge.length] }));
  const blades = sides
    .filter(({ from, to }) => to.x > from.x)
    .flatMap(({ from, to }) => along(from, to, BLADES.apart, chance))
    .filter(({ x, y }) => isGreen({ x, y: y + LOBES.inland }));
  for (const blade of blades) growBlades(pen, blade, growth, chance);
  const lobes = sides
    .filter(({ from, to }) => from.x - to.x > LOBES.facing * distance(from, to))
    .flatMap(({ from, to }) => lobesAlong(from, to, chance))
    .filter(({ left, right }) =>
      isGreen({ x: (left.x + right.x) / 2, y: (left.y + right.y) / 2 - LOBES.inland }),
    );
  hangTurf(pen, lobes, growth);
}

function growBlades(pen: Pen, { x, y }: Spot, { turf, ink }: Growth, chance: () => number): void {
  const height = lerp(BLADES.shortest, BLADES.longest, chance());
  pen.fillStyle = withOpacity(ink, BLADES.shade);
  growTuft(pen, x + 2, y + 4, height);
  pen.fillStyle = mixColours(turf, chance() < 0.5 ? LIGHT : ink, BLADES.uneven);
  growTuft(pen, x, y + 4, height);
}

function hangTurf(pen: Pen, lobes: readonly Lobe[], { turf, ink }: Growth): void {
  pen.beginPath();
  for (const lobe of lobes) traceLobe(pen, lobe, 0);
  strokeWith(pen, withOpacity(ink, LINE.opacity), LINE.width);
  for (const { down, towards, share } of COATS) {
    pen.fillStyle = mixColours(turf, towards === 'ink' ? ink : LIGHT, share);
    pen.beginPath();
    for (const lobe of lobes) {
      traceLobe(pen, lobe, down);
      // Back over the land, into the green that grows there.
      pen.lineTo(lobe.right.x + 1, lobe.right.y - LOBES.inland / 2);
      pen.lineTo(lobe.left.x - 1, lobe.left.y - LOBES.inland / 2);
    }
    pen.fill();
  }
}

function lobesAlong(right: Spot, left: Spot, chance: () => number): Lobe[] {
  const spots = [right, ...along(right, left, (LOBES.narrowest + LOBES.widest) / 2, chance), left];
  return spots.slice(1).map((end, index) => ({
    left: end,
    right: spots[index],
    hang: lerp(LOBES.shortest, LOBES.longest, chance()),
  }));
}

function traceLobe(pen: Pen, { left, right, hang }: Lobe, down: number): void {
  const low = (left.y + right.y) / 2 + Math.max(0, 1.35 * (hang + down));
  pen.moveTo(left.x - 1, left.y - 1);
  pen.bezierCurveTo(left.x, low, lerp(left.x, right.x, 0.8), low, right.x + 1, right.y - 1);
}

/** Uneven steps between both ends. */
function along(from: Spot, to: Spot, apart: number, chance: () => number): Spot[] {
  const count = Math.round(distance(from, to) / apart);
  return Array.from({ length: Math.max(0, count - 1) }, (_, index) => {
    const share = (index + 1 + lerp(-0.3, 0.3, chance())) / count;
    return { x: lerp(from.x, to.x, share), y: lerp(from.y, to.y, share) };
  });
}
