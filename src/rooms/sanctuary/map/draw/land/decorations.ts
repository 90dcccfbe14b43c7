// What the player has set up for beauty.
import { own } from '../../../../../game/core/own';
import { DECOR_WIDTHS } from '../../../../../game/meta/sanctuary/catalogue';
import type { Point } from '../../../../../game/meta/sanctuary/shapes';
import type { Decoration } from '../../../../../game/meta/save/parts/sanctuary';
import type { Pen } from '../../../../../stage/fx2d/canvas';
import { pictureAt } from '../pictures';
import { isPointVisible, type Scene } from '../scene';

/**
 * Draws the decorations in view from back to front, each with its foot on its point. The width is
 * settled first, since it sets both the margin for visibility and the size of the picture.
 */
const USUAL_WIDTH = 70;

/**
 * The decoration's own width wins, then that of its kind, then the usual one.
 */
export function decorationWidth({ n: kind, w: width }: Pick<Decoration, 'n' | 'w'>): number {
  return width ?? own(DECOR_WIDTHS, kind) ?? USUAL_WIDTH;
}

export function drawDecorations(scene: Scene): void {
  // Sorts a copy, so the saved order stays as it is.
  for (const decoration of scene.sancMap.decor.toSorted((first, second) => first.y - second.y)) {
    const width = decorationWidth(decoration);
    if (isPointVisible(scene, decoration, 2 * width))
      drawDecoration(scene.pen, decoration.n, decoration, width);
  }
}

/** It stands on the point. */
export function drawDecoration(pen: Pen, kind: string, { x, y }: Point, width: number): void {
  const picture = pictureAt(`assets/sanctuary/${kind}.webp`);
  if (!picture) return;
  // Keeps the picture's proportions: 70 wide from a 200 by 300 picture gives 105.
  const height = width * (picture.naturalHeight / picture.naturalWidth);
  pen.drawImage(picture, x - width / 2, y - height, width, height);
}
