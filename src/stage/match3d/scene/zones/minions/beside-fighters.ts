// Who bites runs right into its victim, and would look like a second head of it. So it is drawn beside.
import type { MinionKind, Point } from '../../../../../game/sim';

export const BITING: ReadonlySet<MinionKind> = new Set(['cub', 'ghost']);
/** From middle to middle, on the ground. */
const APART = 74;

/** Moves the place where a minion is drawn. */
export function moveBeside(at: Point, fighters: readonly (Point & { readonly alive?: boolean })[]): void {
  for (const { x, y, alive } of fighters) {
    const gap = Math.hypot(at.x - x, at.y - y);
    if (alive === false || gap >= APART) continue;
    // Right on top of each other there is no way out but any: toward the viewer.
    const [along, down] = gap > 1 ? [(at.x - x) / gap, (at.y - y) / gap] : [0, 1];
    at.x = x + along * APART;
    at.y = y + down * APART;
  }
}
