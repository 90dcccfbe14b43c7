// Walls of broken rock, as they stand under the rims of high land: a facet for each side of the rim, the western ones in
// the sun.
import { mixColours, withOpacity } from '../../../game/core/colour';
import { clamp01, lerp } from '../../../game/core/numbers';
import type { Spot } from '../../../game/meta/world/field';
import type { Pen } from '../../fx2d/canvas';
import { fillPolygon, strokeWith, traceLine } from '../../fx2d/strokes';

interface Crag {
  sunny: string;
  shady: string;
  ink: string;
}

/** Where a facet has its ridge, and how much darker it is beyond: in shares of its width and of the way to the shade. */
const RIDGE = { from: 0.35, to: 0.7, darker: 0.38 };
/** How far towards the shade a facet is that faces the player, and what its turn to either side changes. */
const TURN = { ahead: 0.42, aside: 0.7, uneven: 0.12 };
/** A block that has stayed behind sticks out: where its top lies, in shares of the wall, and how deep it is. */
const SHELF = { highest: 0.42, lowest: 0.72, deep: 4.5, light: 0.26, shade: 0.3 };
const BRINK = { deep: 7, light: 0.62 };
/** From these shares of the wall down, each a little darker. */
const FOOT = { from: [0.56, 0.74, 0.88], opacity: 0.14 };
const SEAM = { opacity: 0.6, width: 2 };

/** `edge` goes round the land clockwise. */
export function paintCrags(
  pen: Pen,
  edge: readonly Spot[],
  height: number,
  { sunny, shady, ink }: Crag,
  chance: () => number,
): void {
  const facets = edge
    .map((right, corner) => ({ left: edge[(corner + 1) % edge.length], right }))
    .filter(({ left, right }) => left.x < right.x)
    // Where the rim has a bay, its spurs stand in front.
    .sort((one, other) => one.left.y + one.right.y - other.left.y - other.right.y);
  for (const { left, right } of facets) {
    const lineAt = (across: number) => ({
      x: lerp(left.x, right.x, across),
      y: lerp(left.y, right.y, across),
    });
    const fill = (paint: string, from: number, to: number, top: number, bottom: number) => {
      const [start, end] = [lineAt(from), lineAt(to)];
      // biome-ignore format: a corner for each pair
      fillPolygon(pen, paint, start.x, start.y + top, end.x, end.y + top, end.x, end.y + bottom, start.x, start.y + bottom);
    };
    // It falls from the west to the east where it looks into the sun.
    const steepness = (right.y - left.y) / Math.hypot(right.x - left.x, right.y - left.y);
    const turned = TURN.ahead - TURN.aside * steepness + TURN.uneven * lerp(-1, 1, chance());
    const toneAt = (darker: number) => mixColours(sunny, shady, lerp(clamp01(turned), 1, darker));
    const ridge = lerp(RIDGE.from, RIDGE.to, chance());
    const shelf = height * lerp(SHELF.highest, SHELF.lowest, chance());
    const [shelfFrom, shelfTo] = chance() < 0.5 ? [0, ridge] : [ridge, 1];
    fill(toneAt(0), 0, 1, 0, height);
    fill(toneAt(RIDGE.darker), ridge, 1, 0, height);
    fill(mixColours(toneAt(0), '#ffffff', SHELF.light), shelfFrom, shelfTo, shelf, shelf + SHELF.deep);
    fill(withOpacity(ink, SHELF.shade), shelfFrom, shelfTo, shelf - SHELF.deep, shelf);
    for (const from of FOOT.from) fill(withOpacity(ink, FOOT.opacity), 0, 1, from * height, height);
    fill(mixColours(sunny, '#ffffff', BRINK.light), 0, 1, 0, BRINK.deep);
    traceLine(pen, left.x, left.y + BRINK.deep, left.x, left.y + height);
    strokeWith(pen, withOpacity(ink, SEAM.opacity), SEAM.width);
  }
}
