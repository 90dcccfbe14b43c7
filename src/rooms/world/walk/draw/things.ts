// Clutter, obstacles and pickups on the flat ground: their pictures, or their stand-ins.
import {
  type Decoration,
  isPool,
  type Obstacle,
  type Pickup,
  type Spot,
} from '../../../../game/meta/world/field';
import { fillOval, stamp } from '../../../../stage/fx2d/canvas';
import {
  CLUTTER,
  decorationArt,
  decorationTurn,
  obstacleArt,
  PICKUP_SIZE,
  pickupArt,
  pulseAt,
  SIDE_IN_RADII,
} from '../../../../stage/viewers/protocol/explore-art';
import type { Exploration } from '../state';
import { pictureAt } from './art';
import { decorationStandIn, obstacleStandIn, pickupStandIn } from './stand-ins';

const PULSING = ['lava', 'crystal'];
const FOOT_SHADE = 'rgba(12,8,28,.22)';

export function drawDecoration({ pen, place }: Exploration, deco: Decoration, { x, y }: Spot): void {
  const path = decorationArt(place.clutter, deco);
  const picture = path ? pictureAt(path) : null;
  pen.globalAlpha = picture ? CLUTTER.opacity : 0.28 + 0.03 * (deco.seed % 5);
  if (picture)
    stamp(
      pen,
      picture,
      x,
      y,
      (SIDE_IN_RADII.decoration * CLUTTER.share * deco.r) / 2,
      decorationTurn(deco.seed),
    );
  else decorationStandIn(pen, place.obstacle[0], { x, y, r: deco.r, seed: deco.seed });
  pen.globalAlpha = 1;
}

export function drawObstacle({ pen, t }: Exploration, obstacle: Obstacle, { x, y }: Spot): void {
  const { kind, r } = obstacle;
  const picture = pictureAt(obstacleArt(kind));
  // Half the side, since stamp measures from the middle of the picture.
  const half = (SIDE_IN_RADII.obstacle * r) / 2;
  // A standing picture has its foot on its lower edge; lifted a little, its mass lies over what blocks the way.
  const middle = isPool(obstacle) ? y : y - 0.3 * r;
  if (picture && !isPool(obstacle))
    fillOval(pen, FOOT_SHADE, x + 0.1 * r, middle + 0.72 * half, 0.95 * half, 0.34 * half);
  // Set after the shade, which therefore stays steady. The pulse takes the obstacle's place in the
  // world, not on the canvas, so its rhythm does not shift as the view moves.
  if (PULSING.includes(kind)) pen.globalAlpha = pulseAt(t, obstacle.x, obstacle.y);
  if (picture) stamp(pen, picture, x, middle, half);
  else obstacleStandIn(pen, { kind, x, y, r });
  pen.globalAlpha = 1;
}

export function drawPickup({ pen }: Exploration, { kind, taken }: Pickup, { x, y }: Spot): void {
  if (taken) return;
  const picture = pictureAt(pickupArt(kind));
  const half = PICKUP_SIZE[kind] / 2;
  fillOval(pen, FOOT_SHADE, x, y + 0.85 * half, 0.8 * half, 0.28 * half);
  if (picture) stamp(pen, picture, x, y, half);
  else pickupStandIn(pen, kind, x, y);
}
