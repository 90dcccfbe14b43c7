// The picture of each island: the loaded one, the one drawn by hand, or the grey one of an island not yet bought.

import { islandObstacleLayout } from '../../../../../game/meta/sanctuary/island-obstacles';
import {
  BUY_IDS,
  type ElementIsland,
  ISLANDS,
  type IslandId,
} from '../../../../../game/meta/sanctuary/islands';
import { newSurface, type Pen, withStops } from '../../../../../stage/fx2d/canvas';
import { HOME_PICTURE, isComing, pictureAt } from '../pictures';
import { drawIslandObstacle, obstaclePicture } from './obstacles';
import { paintedIsland } from './stand-in';

/** Where the home island's picture fades into the sea, in shares of its width. */
const FADE = { band: 0.05, middle: 0.515, whole: 0.84 };
const LOCKED_SCALE = 0.75;
const LOCKED = { grey: 0.82, tint: 'rgba(28,40,72,0.30)' };
/** Of a locked island whose obstacles have not come yet. */
export const WAITING_OPACITY = 0.55;

const paintings = new Map<IslandId, HTMLCanvasElement | null>();
const locked = new Map<ElementIsland, HTMLCanvasElement | null>();
let home: HTMLCanvasElement | null | undefined;

function pathOf(id: IslandId): string {
  return id === 'earth' ? HOME_PICTURE : `assets/sanctuary/islands/island-${id}.webp`;
}

/** Covers the island's rectangle. */
export function islandArt(id: IslandId): HTMLImageElement | HTMLCanvasElement | null {
  const picture = pictureAt(pathOf(id));
  if (picture && id === 'earth') {
    home ??= fadedAtEdges(picture);
    return home;
  }
  if (picture) return picture;
  if (isComing(pathOf(id))) return null;
  if (!paintings.has(id)) paintings.set(id, paintedIsland(id));
  return paintings.get(id) ?? null;
}

/** With all that covers it, in grey. Null until every picture has come or failed. */
export function lockedArt(id: ElementIsland): HTMLCanvasElement | null {
  const known = locked.get(id);
  if (known !== undefined) return known;
  const art = islandArt(id);
  const obstacles = islandObstacleLayout(id).toSorted((first, second) => first.y - second.y);
  if (!art || obstacles.some((obstacle) => isComing(obstaclePicture(obstacle)))) return null;
  const made = greyIsland(id, art, (pen) => {
    for (const obstacle of obstacles) drawIslandObstacle(pen, obstacle);
  });
  locked.set(id, made);
  return made;
}

/** A bought island is not shown in grey again. */
export function forgetLockedArt(id: ElementIsland): void {
  locked.delete(id);
}

/** Changes when a picture made here is ready. */
export function islandArtVersion(): string {
  const ready = BUY_IDS.filter((id) => locked.get(id) || paintings.get(id)).length;
  return `${ready}${home ? 1 : 0}${paintings.size}`;
}

function greyIsland(
  id: ElementIsland,
  art: HTMLImageElement | HTMLCanvasElement,
  drawObstacles: (pen: Pen) => void,
): HTMLCanvasElement | null {
  const { x0, y0, x1 } = ISLANDS[id].rect;
  const natural = art instanceof HTMLImageElement ? art.naturalWidth : art.width;
  const naturalHeight = art instanceof HTMLImageElement ? art.naturalHeight : art.height;
  const [width, height] = [natural, naturalHeight].map((side) => Math.round(side * LOCKED_SCALE));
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

function fadedAtEdges(picture: HTMLImageElement): HTMLCanvasElement | null {
  const { naturalWidth: width, naturalHeight: height } = picture;
  const pen = newSurface(width, height);
  if (!pen) return null;
  pen.drawImage(picture, 0, 0);
  pen.globalCompositeOperation = 'destination-out';
  for (const [fromX, fromY, toX, toY] of [
    [0, 0, FADE.band * width, 0],
    [width, 0, width - FADE.band * width, 0],
    [0, 0, 0, FADE.band * height],
    [0, height, 0, height - FADE.band * height],
  ]) {
    pen.fillStyle = withStops(pen.createLinearGradient(fromX, fromY, toX, toY), [
      [0, '#000'],
      [1, 'rgba(0,0,0,0)'],
    ]);
    pen.fillRect(0, 0, width, height);
  }
  pen.globalCompositeOperation = 'destination-in';
  pen.translate(FADE.middle * width, height / 2);
  pen.scale(1, height / width);
  const radius = width / 2;
  pen.fillStyle = withStops(pen.createRadialGradient(0, 0, 0, 0, 0, radius), [
    [FADE.whole, '#000'],
    [1, 'rgba(0,0,0,0)'],
  ]);
  pen.fillRect(-width, -width, 2 * width, 2 * width);
  return pen.canvas;
}
