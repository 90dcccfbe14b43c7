// Lays a pedestal's canvas over its image, with room around the art for jumps and sparkles.

import { clamp01 } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import type { PedestalBox, PedestalItem } from './stands';

/**
 * Finds the square that the art fills inside its image and lays a larger canvas around it.
 * measureSquare reads the page and placeCanvas writes to it, so the loop can measure all its
 * pedestals before it moves one. The square is in the parent's own CSS pixels, and item.box keeps
 * the layout last applied, which is also what drawing goes by.
 */
export type ArtSquare = Pick<PedestalBox, 'x' | 'y' | 'side'>;

/** In shares of the art square's side. */
export const CANVAS = { left: 0.2, top: 0.26, width: 1.4, height: 1.34 };
const BACKING = { longestSide: 640, pixelRatio: 2 };
const SMALLEST_IMAGE = 8;
const NOTICED_MOVE = 0.5;

/** Only reads. Null while the image or its parent has no usable size. */
export function measureSquare(item: PedestalItem): ArtSquare | null {
  const parent = item.img.parentElement;
  const image = item.img.getBoundingClientRect();
  if (!parent?.offsetWidth || Math.min(image.width, image.height) < SMALLEST_IMAGE) return null;
  const around = parent.getBoundingClientRect();
  // A transform changes the rectangle but not offsetWidth: a parent 200 wide that shows as 100
  // gives 0.5, and an image measured at 60 counts as 120.
  const parentScale = around.width / parent.offsetWidth || 1;
  const [width, height] = [image.width / parentScale, image.height / parentScale];
  // The art is a square fitted into the image, and object-position shares out the spare room: 100
  // by 60 at 50% across gives a side of 60, set in by 20.
  const side = Math.min(width, height);
  item.objectPosition ??= objectPositionOf(item.img);
  const [across, down] = item.objectPosition;
  return {
    x: (image.left - around.left) / parentScale - parent.clientLeft + (width - side) * across,
    y: (image.top - around.top) / parentScale - parent.clientTop + (height - side) * down,
    side,
  };
}

/** Only writes. True when the canvas had to move or change its size. */
export function placeCanvas(item: PedestalItem, square: ArtSquare): boolean {
  const { canvas, box } = item;
  const { x, y, side } = square;
  const [canvasWidth, canvasHeight] = [Math.round(side * CANVAS.width), Math.round(side * CANVAS.height)];
  // Compared with the last applied box, not the last measurement, so slow drift still adds up to a
  // move.
  const stays = box && Math.max(Math.abs(box.x - x), Math.abs(box.y - y)) <= NOTICED_MOVE;
  if (stays && box.canvasWidth === canvasWidth && box.canvasHeight === canvasHeight) return false;

  // A side of 200 gives a canvas of 280 by 268; on a screen of ratio 3 the scale is min(2, 3,
  // 2.29) = 2.
  const scale = Math.min(
    BACKING.pixelRatio,
    devicePixelRatio || 1,
    BACKING.longestSide / Math.max(canvasWidth, canvasHeight),
  );
  item.box = { ...square, canvasWidth, canvasHeight, scale };
  item.shadow = null;
  setFields(canvas.style, {
    left: `${x - CANVAS.left * side}px`,
    top: `${y - CANVAS.top * side}px`,
    width: `${canvasWidth}px`,
    height: `${canvasHeight}px`,
  });
  // Setting the size wipes the canvas and resets its pen, so a true result must lead to a new
  // drawing.
  canvas.width = Math.max(1, Math.round(canvasWidth * scale));
  canvas.height = Math.max(1, Math.round(canvasHeight * scale));
  return true;
}

function objectPositionOf(image: HTMLImageElement): [number, number] {
  // A position that is not two plain percentages counts as the centre.
  const percentages = /^(-?[\d.]+)% (-?[\d.]+)%$/.exec(getComputedStyle(image).objectPosition);
  return percentages
    ? [clamp01(Number(percentages[1]) / 100), clamp01(Number(percentages[2]) / 100)]
    : [0.5, 0.5];
}
