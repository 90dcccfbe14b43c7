// Where the name pills go: below their building if there is room, else a little lower, higher or above it.
import { overlapArea, type Rect } from '../../../../game/meta/sanctuary/shapes';

export interface LabelWish {
  /** The middle of the facility on the screen, and the edge that the label hangs from by default. */
  x: number;
  below: number;
  /** The upper edge of the building. */
  top: number;
  width: number;
  height: number;
  art: Rect;
}

const APART = 3;
const MARGIN = { x: 4, y: 3 };

/** The upper edge of each label, in the order of the wishes: earlier ones choose first. */
export function placeLabels(wishes: readonly LabelWish[], abovePx: number): number[] {
  const taken: Rect[] = [];
  return wishes.map((wish, index) => {
    const buildings = wishes.filter((_, other) => other !== index).map(({ art }) => art);
    const blocked = [...taken, ...buildings];
    const isFree = (top: number) => {
      const { x0, y0, x1, y1 } = rectOf(wish, top);
      const room = { x0: x0 - MARGIN.x, x1: x1 + MARGIN.x, y0: y0 - MARGIN.y, y1: y1 + MARGIN.y };
      return blocked.every((other) => overlapArea(room, other) === 0);
    };
    const top = candidates(wish, abovePx).find(isFree) ?? wish.below;
    taken.push(rectOf(wish, top));
    return top;
  });
}

function candidates({ below, top, height }: LabelWish, abovePx: number): number[] {
  const step = height + APART;
  const above = top - height - abovePx;
  return [below, below + step, below - 0.5 * step, below + 2 * step, above, above - step];
}

function rectOf({ x, width, height }: LabelWish, top: number): Rect {
  return { x0: x - width / 2, x1: x + width / 2, y0: top, y1: top + height };
}
