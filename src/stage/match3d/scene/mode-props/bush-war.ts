// Bush war: a flowery field inside a ring of big bushes, kept low on the camera's side.
import { pickOne } from '../../../kit3d/geometry';
import { obstacleSpritePath } from '../looks';
import { groupedBy, type SpriteItem } from '../sprites';
import { type ModeDressing, standingOn } from './prop-yard';

const CLUTTER = ['clutter_flower_single', 'clutter_flower_triple', 'clutter_grass', 'clutter_leaves'];
const BORDER_BUSHES = ['bush', 'bush2', 'bush3'];
const BORDER_STEP = 70;

export const dressBushWar: ModeDressing = (yard) => {
  const { rng, cliff } = yard;
  const { W, H } = yard.site.state;
  yard.scatter({ names: CLUTTER, count: 260, sizes: [32, 58], area: yard.inset(60) });

  const bushes: (SpriteItem & { name: string })[] = [];
  const plant = (x: number, y: number, size: number) =>
    bushes.push({ ...standingOn({ x, y }, size), z: cliff.terrain(x, y), name: pickOne(rng, BORDER_BUSHES) });
  const big = () => 130 + 60 * rng();
  for (let x = 0; x <= W; x += BORDER_STEP) {
    plant(x + 30 * rng(), -28 - 40 * rng(), big());
    plant(x + 30 * rng(), H + 22 + 24 * rng(), 30 + 14 * rng());
  }
  for (let y = 0; y <= H; y += BORDER_STEP) {
    plant(-28 - 40 * rng(), y + 30 * rng(), big());
    plant(W + 28 + 40 * rng(), y + 30 * rng(), big());
  }
  for (const [name, items] of groupedBy(bushes, (bush) => bush.name))
    yard.sprites(obstacleSpritePath(name), items, { lean: 0.55, sway: 0.8 });
  return undefined;
};
