// How what stands in the way looks.
import { own } from '../../../../../game/core/own';
import { OBSTACLE_KINDS } from '../../../../../game/meta/sanctuary/island-obstacles';
import { blockRadius, EARTH_TIERS } from '../../../../../game/meta/sanctuary/land';
import type { Obstacle } from '../../../../../game/meta/save/parts/sanctuary';
import { fillOval, type Pen } from '../../../../../stage/fx2d/canvas';
import { pictureAt } from '../pictures';
import { LAND_PALETTES } from './palettes';
import { drawBush, drawRock, drawTree } from './shapes';

/**
 * Draws a single obstacle from its picture, or as a simple hand-drawn shape while the picture
 * isn't there. Home obstacles are sized by their own radius or their tier, those of other islands
 * by the block radius, so each group has its own drawing function. The picture's path and the home
 * size are shared with other modules, which keeps marks and preloading in line with what is drawn.
 */
const SHADOW = 'rgba(0,0,0,0.2)';
const SPRITE = { width: 64, usualAspect: 1.1, sunk: 0.08 };
/** The width of those with a radius of their own, as the 3D view has them. */
const PER_RADIUS = { tree: 1.5, other: 1.1 };
const ON_ISLAND = { width: 2.9, standsBelow: 0.45, liesAbove: 0.55 };

/**
 * On an island the path needs its name and the kind. At home the obstacle's own image wins;
 * without one, trees use the sapling and all else the bush.
 */
export function obstaclePicture({ isl, kind, img, type }: Obstacle): string {
  if (isl) return `assets/sanctuary/islands/obst-${isl}-${kind}.webp`;
  return `assets/sanctuary/${img ?? (type === 'tree' ? 'sapling' : 'bush')}.webp`;
}

/** Of one on the home island. */
export function spriteSize(obstacle: Obstacle): { width: number; height: number } {
  const { hitR, size, type } = obstacle;
  const perRadius = PER_RADIUS[type === 'tree' ? 'tree' : 'other'];
  // A tree with a radius of 40 is 60 wide, anything else 44. A missing or zero radius falls back
  // to the scale of its tier.
  const width = hitR ? perRadius * hitR : SPRITE.width * EARTH_TIERS[size].scale;
  const picture = pictureAt(obstaclePicture(obstacle));
  return {
    width,
    height: width * (picture ? picture.naturalHeight / picture.naturalWidth : SPRITE.usualAspect),
  };
}

export function drawHomeObstacle(pen: Pen, obstacle: Obstacle): void {
  const { x, y, type } = obstacle;
  const picture = pictureAt(obstaclePicture(obstacle));
  const { width, height } = spriteSize(obstacle);
  if (picture) {
    fillOval(pen, 'rgba(0,0,0,0.22)', x, y + 0.02 * height, 0.42 * width, 0.16 * width);
    // The lowest 8% hangs below the point: at a height of 100 the top is at y - 92 and the foot at
    // y + 8.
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
  // Tall ones are placed by their foot, so extra height grows upwards; the others lie around the
  // point. For a radius of 40 and a square picture, 116 each way, a tall one spans y - 98 to y +
  // 18, another about y - 64 to y + 52.
  const top = isTall ? y + ON_ISLAND.standsBelow * radius - height : y - ON_ISLAND.liesAbove * height;
  pen.drawImage(picture, x - width / 2, top, width, height);
}
