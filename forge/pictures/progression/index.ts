// The pictures of missions, gifts, the road, the pass and the shop.
import type { IconPicture } from '../icon-pictures';
import { GIFT_PICTURES } from './gifts';
import { HEAPS } from './heaps';
import { MISSION_ICONS } from './missions';
import { SHOP_PICTURES } from './shop';
import { WINTER_PRIZES } from './winter-prizes';

export { PASS_TILES } from './pass-tiles';
export { MISSION_BANNERS, PROGRESSION_BACKDROPS } from './scenes';

export const PROGRESSION_ICONS: Record<string, IconPicture> = {
  ...MISSION_ICONS,
  ...SHOP_PICTURES,
  ...GIFT_PICTURES,
  ...WINTER_PRIZES,
  ...HEAPS,
};
