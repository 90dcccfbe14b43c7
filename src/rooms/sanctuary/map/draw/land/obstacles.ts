// How what stands in the way looks.
import { own } from '../../../../../game/core/own';
import { OBSTACLE_KINDS } from '../../../../../game/meta/sanctuary/island-obstacles';
import { blockRadius, EARTH_TIERS } from '../../../../../game/meta/sanctuary/land';
import type { Obstacle } from '../../../../../game/meta/save/parts/sanctuary';
import { fillDisc, fillOval, type Pen, withStops } from '../../../../../stage/fx2d/canvas';
import { HOME_PICTURE, pictureAt } from '../pictures';
import { LAND_PALETTES } from './palettes';
import { drawBush, drawRock, drawTree } from './shapes';

const SHADOW = 'rgba(0,0,0,0.2)';
const SPRITE = { width: 64, usualAspect: 1.1, sunk: 0.08 };
const PAINTED_RADIUS = 70;
const ON_ISLAND = { width: 2.9, standsBelow: 0.45, liesAbove: 0.55 };
const SAND = [
  [0, 'rgba(252,191,102,0.8)'],
  [0.65, 'rgba(238,178,96,0.5)'],
  [1, 'rgba(238,178,96,0)'],
] as const;

export function obstaclePicture({ isl, kind, img }: Obstacle): string {
  return isl ? `assets/sanctuary/islands/obst-${isl}-${kind}.webp` : `assets/sanctuary/${img}.webp`;
}

/** Of one that is painted into the home island's picture. */
export function paintedRadius({ hitR }: Obstacle): number {
  return hitR ?? PAINTED_RADIUS;
}

/** The width and height of one that has a picture of its own. */
export function spriteSize(obstacle: Obstacle): { width: number; height: number } {
  const width = SPRITE.width * EARTH_TIERS[obstacle.size].scale;
  const picture = pictureAt(obstaclePicture(obstacle));
  return {
    width,
    height: width * (picture ? picture.naturalHeight / picture.naturalWidth : SPRITE.usualAspect),
  };
}

export function drawHomeObstacle(pen: Pen, obstacle: Obstacle): void {
  if (obstacle.art) drawPainted(pen, obstacle);
  else if (!obstacle.cleared) drawSprite(pen, obstacle);
}

function drawPainted(pen: Pen, obstacle: Obstacle): void {
  const hasPicture = pictureAt(HOME_PICTURE) !== null;
  const { x, y, cleared, type } = obstacle;
  const radius = paintedRadius(obstacle);
  if (!cleared && !hasPicture) {
    if (type === 'tree') drawTree(pen, { x, y: y + 0.4 * radius }, 0.62 * radius);
    else drawBush(pen, { x, y: y + 0.2 * radius }, 0.62 * radius);
  }
  if (!cleared || !hasPicture) return;
  pen.save();
  pen.translate(x, y);
  pen.scale(0.95 * radius, 0.72 * radius);
  fillDisc(pen, withStops(pen.createRadialGradient(0, 0, 0, 0, 0, 1), SAND), 0, 0, 1);
  pen.restore();
}

function drawSprite(pen: Pen, obstacle: Obstacle): void {
  const { x, y, type } = obstacle;
  const picture = pictureAt(obstaclePicture(obstacle));
  const { width, height } = spriteSize(obstacle);
  if (picture) {
    fillOval(pen, 'rgba(0,0,0,0.22)', x, y + 0.06 * height, 0.42 * width, 0.16 * width);
    pen.drawImage(picture, x - width / 2, y - (1 - SPRITE.sunk) * height, width, height);
  } else if (type === 'rock') drawRock(pen, { x, y }, 0.5 * width);
  else if (type === 'tree') drawTree(pen, { x, y }, 0.52 * width);
  else drawBush(pen, { x, y }, 0.5 * width);
}

export function drawIslandObstacle(pen: Pen, obstacle: Obstacle): void {
  const { x, y, isl = '', kind } = obstacle;
  const radius = blockRadius(obstacle);
  const picture = pictureAt(obstaclePicture(obstacle));
  fillOval(pen, SHADOW, x, y + 0.3 * radius, 0.9 * radius, 0.4 * radius);
  if (!picture) {
    const palette = own(LAND_PALETTES, isl);
    drawRock(pen, { x, y: y + 0.35 * radius }, 0.85 * radius, palette?.rock);
    return;
  }
  const isTall = own(OBSTACLE_KINDS, isl)?.some(([name, , mark]) => name === kind && mark === 'tall');
  const width = ON_ISLAND.width * radius;
  const height = width * (picture.naturalHeight / picture.naturalWidth);
  const top = isTall ? y + ON_ISLAND.standsBelow * radius - height : y - ON_ISLAND.liesAbove * height;
  pen.drawImage(picture, x - width / 2, top, width, height);
}
