// An island's bare shape, for the moment until its picture has come.
import type { IslandId } from '../../../../../game/meta/sanctuary/islands';
import type { Point } from '../../../../../game/meta/sanctuary/shapes';
import { INK, type Pen } from '../../../../../stage/fx2d/canvas';
import { LAND_PALETTES } from './palettes';
import { shoreOf } from './shores';

/**
 * Draws an island as two flat copies of its shore, one lowered for the rock and one in place for
 * the ground. The smoothed outline is built once per island and kept, while the colours are chosen
 * at each call, so unlocking an island shows at once.
 */
const EDGE = { drop: 70, ink: 12 };
/** As grey as its picture will be. */
const LOCKED = { rock: '#4e5263', ground: '#7d8392' };

const shapes = new Map<IslandId, Path2D>();

export function drawSilhouette(pen: Pen, id: IslandId, isLocked: boolean): void {
  const shape = shapes.get(id) ?? smoothOutline(shoreOf(id));
  shapes.set(id, shape);
  const { rock, ground } = isLocked ? LOCKED : LAND_PALETTES[id];
  pen.save();
  pen.lineJoin = 'round';
  pen.lineWidth = EDGE.ink;
  pen.strokeStyle = INK;
  // The moves add up: the first goes down by 70, the second returns to the start and covers the
  // upper part of the rock.
  for (const [down, colour] of [
    [EDGE.drop, rock],
    [-EDGE.drop, ground],
  ] as const) {
    pen.translate(0, down);
    pen.fillStyle = colour;
    // Before the fill, which hides the inner half of the line and leaves 6 of its 12 outside.
    pen.stroke(shape);
    pen.fill(shape);
  }
  pen.restore();
}

/** Through the middle of every side, so that no corner is left. */
function smoothOutline(coast: readonly Point[]): Path2D {
  const path = new Path2D();
  const middle = (index: number) => {
    const [from, to] = [coast[index % coast.length], coast[(index + 1) % coast.length]];
    return { x: (from.x + to.x) / 2, y: (from.y + to.y) / 2 };
  };
  const start = middle(0);
  path.moveTo(start.x, start.y);
  // Each corner only pulls the curve towards itself. The last round wraps to corner 0 and ends at
  // the middle where the path began.
  for (let index = 1; index <= coast.length; index++) {
    const corner = coast[index % coast.length];
    const next = middle(index);
    path.quadraticCurveTo(corner.x, corner.y, next.x, next.y);
  }
  path.closePath();
  return path;
}
