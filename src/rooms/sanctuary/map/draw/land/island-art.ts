// The picture of each island, and the grey one of an island that is not yet bought.
import { islandObstacleLayout } from '../../../../../game/meta/sanctuary/island-obstacles';
import { type ElementIsland, ISLANDS, type IslandId } from '../../../../../game/meta/sanctuary/islands';
import { newSurface, type Pen } from '../../../../../stage/fx2d/canvas';
import { islandPath } from '../../../common/island-path';
import { isComing, pictureAt } from '../pictures';
import { drawIslandObstacle, obstaclePicture } from './obstacles';

const LOCKED_SCALE = 0.75;
const LOCKED = { grey: 0.82, tint: 'rgba(28,40,72,0.30)' };

interface LockedPicture {
  picture: HTMLCanvasElement | HTMLImageElement;
  /** With its obstacles, which come later. */
  isWhole: boolean;
}

const locked = new Map<ElementIsland, LockedPicture>();

/** Covers the island's rectangle. Null until it has come. */
export function islandPicture(id: IslandId): HTMLImageElement | null {
  return pictureAt(islandPath(id));
}

/** In grey, with all that covers it as soon as that has come. Null until it has been made. */
export function lockedPicture(id: ElementIsland): LockedPicture['picture'] | null {
  return locked.get(id)?.picture ?? null;
}

/** Takes a good part of a frame: once for the bare island, and once more when its obstacles have come or failed. */
export function makeLockedPicture(id: ElementIsland): void {
  const picture = islandPicture(id);
  const known = locked.get(id);
  if (!picture || known?.isWhole) return;
  const obstacles = islandObstacleLayout(id).toSorted((first, second) => first.y - second.y);
  // Asks for all of them at once.
  const isWhole = obstacles.filter((obstacle) => isComing(obstaclePicture(obstacle))).length === 0;
  if (known && !isWhole) return;
  const made = greyIsland(id, picture, (pen) => {
    if (isWhole) for (const obstacle of obstacles) drawIslandObstacle(pen, obstacle);
  });
  locked.set(id, { picture: made ?? picture, isWhole });
}

/** Changes when another one is ready. */
export function lockedPicturesMade(): number {
  return locked.size + [...locked.values()].filter(({ isWhole }) => isWhole).length;
}

function greyIsland(
  id: ElementIsland,
  art: HTMLImageElement,
  drawObstacles: (pen: Pen) => void,
): HTMLCanvasElement | null {
  const { x0, y0, x1 } = ISLANDS[id].rect;
  const [width, height] = [art.naturalWidth, art.naturalHeight].map((side) =>
    Math.round(side * LOCKED_SCALE),
  );
  const pen = newSurface(width, height);
  const copy = newSurface(width, height);
  if (!pen || !copy) return null;
  pen.drawImage(art, 0, 0, width, height);
  pen.save();
  pen.scale(width / (x1 - x0), width / (x1 - x0));
  pen.translate(-x0, -y0);
  drawObstacles(pen);
  pen.restore();
  copy.drawImage(pen.canvas, 0, 0);
  pen.globalCompositeOperation = 'saturation';
  pen.fillStyle = `rgba(128,128,128,${LOCKED.grey})`;
  pen.fillRect(0, 0, width, height);
  pen.globalCompositeOperation = 'source-atop';
  pen.fillStyle = LOCKED.tint;
  pen.fillRect(0, 0, width, height);
  // Greying has also filled what was clear.
  pen.globalCompositeOperation = 'destination-in';
  pen.drawImage(copy.canvas, 0, 0);
  return pen.canvas;
}
