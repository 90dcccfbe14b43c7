// Tells in words what time has brought to the open map.
import { toast } from '../../../base/ui/overlays';
import { own } from '../../../game/core/own';
import { t } from '../../../game/core/texts';
import { anyGoods } from '../../../game/meta/sanctuary/records';
import { announceHarvest, announceLevels, announceWork } from '../common/actions';
import { warnOfNoRoom } from '../common/enter';
import { obstacleName } from '../islands/clearing';
import type { MapLayer } from '../map/layers';
import { payBuilderRewards } from '../rank/claims';
import { advanceTutorial } from './tutorial-step';

/**
 * Keeps the word about new land from coming at the same moment as the toast about the cleared
 * obstacle.
 */
const LAND_AFTER_MS = 600;
/**
 * Functions and not finished strings, so each text is looked up when it is needed and not while
 * the module loads.
 */
const CLEARED = {
  tree: () => t('sanctuary.toast.tree-cleared'),
  rock: () => t('sanctuary.toast.rock-cleared'),
  bush: () => t('sanctuary.toast.bush-cleared'),
};

export const news: MapLayer = {
  // The builder rewards and the warning come before the early return, because they are due even
  // when nothing was collected.
  opened(map, { collected, lacksRoomForNursery }) {
    payBuilderRewards(map.lifetime);
    if (lacksRoomForNursery) warnOfNoRoom();
    if (!collected) return;
    announceLevels(collected.leveled);
    if (anyGoods(collected.totals)) announceHarvest(collected.totals);
  },

  finished(map, work) {
    for (const each of work) announceWork(each);
    payBuilderRewards(map.lifetime);
  },

  leveled: (_map, uids) => announceLevels(uids),

  cleared(map, obstacle, { plots }) {
    const { isl, type = 'tree' } = obstacle;
    // An obstacle without a type, or with one that has no text here, is told of as a tree. One
    // with `isl` set is told of by its name instead.
    const earthText = own(CLEARED, type) ?? CLEARED.tree;
    toast(isl ? t('sanctuary.world.cleared-toast', { name: obstacleName(obstacle) }) : earthText());
    // Only a clearing that opened plots moves the tutorial on from step 4 and brings the second
    // toast.
    if (plots.length === 0) return;
    advanceTutorial(map, 4);
    map.lifetime.after(LAND_AFTER_MS, () => toast(t('sanctuary.toast.land-unlocked')));
  },
};
