// Bush war: a few flowers in the gaps between the bushes.
import type { ModeDressing } from './prop-yard';

const CLUTTER = ['clutter_flower_single', 'clutter_flower_triple'];

export const dressBushWar: ModeDressing = (yard) => {
  yard.scatter({ names: CLUTTER, count: 40, area: yard.inset(60) });
  return undefined;
};
