// Claims a stop of the trophy road, from the road itself or from the results of a match.
import { mvNow } from '../../../base/platform/clock';
import { haptic } from '../../../base/ui/feel';
import { sanctuaryIsHome } from '../../../base/ui/frame/locks';
import { toast } from '../../../base/ui/overlays';
import { rich } from '../../../base/ui/rich-text';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { tierOfRarity } from '../../../game/meta/progression/rewards';
import {
  claimRoadStop as claimStop,
  isGrandStop,
  type RoadPayout,
} from '../../../game/meta/progression/road';
import { roadStops } from '../../../game/meta/road-stops';
import { SPECIES, type SpeciesId } from '../../../game/rules/creatures';
import { claim } from '../claiming';
import { showGain } from '../claims/moment';
import { askForNests } from '../claims/nests';
import { showPayouts } from '../claims/payouts';
import { openCreaturePick } from './pick';

/**
 * Holds the toast about gems back for a moment, so that it follows the gain shown just before it.
 */
const GEM_TOAST_DELAY_MS = 900;

/** With `inPlace`, the caller tells of an egg or a creature itself, and only the currencies fly. */
export function claimRoadStop(
  key: string,
  from?: Element | null,
  inPlace?: (paid: RoadPayout) => void,
): void {
  // Looked up just to tell a grand stop from the others. An unknown key gives undefined and takes
  // the ordinary way, where claimStop decides what it is worth.
  const stop = roadStops().find((known) => known.key === key);
  // Both ways of claiming end here: the grand stop passes the chosen species, the ordinary one
  // passes nothing. The caller's inPlace hears of a payout before this returns, and hears nothing
  // when the claim gave null.
  const claimWith = (pick?: SpeciesId) => {
    const paid = claim((save) => claimStop(save, key, mvNow(), Math.random, pick));
    if (paid) inPlace?.(paid);
    return paid;
  };
  // A grand stop is claimed later, from the dialog, once a species is confirmed. Returning here
  // keeps it away from the question about nests.
  if (stop && isGrandStop(stop)) {
    const rewardTitle = t('road.claim.rewardTitle');
    openCreaturePick({ title: t('road.grand.title'), sub: rich('road.grand.sub'), rewardTitle, claimWith });
    return;
  }
  // The real claim of an ordinary stop. When it pays nothing it ends without haptics or any
  // display.
  const take = () => {
    const paid = claimWith();
    if (!paid) return;
    haptic('medium');
    // With inPlace the prize reveal below is skipped, so the collection is told of the new
    // creature from here.
    if (inPlace && paid.creature) MV.collection.noteGained(paid.creature.sp);
    if (inPlace) showGain(paid.reward, from);
    else showRoadPrize(paid, from);
  };
  // The first function works out the payout on whatever save it is given, and take is what
  // follows. A stop that pays nothing yields an empty list, not a list holding null.
  askForNests((save) => [claimStop(save, key, mvNow(), Math.random)].filter((paid) => paid !== null), take);
}

/**
 * One display for each payout, tried in the order creature, egg, currencies. The first two open a
 * reveal; the last one shows the gain starting from the given element.
 */
function showRoadPrize(paid: RoadPayout, from?: Element | null): void {
  const { creature, egg, nestsWereFull, levelGems } = paid;
  if (creature) {
    const sub = t('road.claim.joined', { name: SPECIES[creature.sp].name });
    showPayouts(t('road.claim.rewardTitle'), [paid], { sub, plain: { chestTier: 'rare' } });
  } else if (egg) {
    const where = sanctuaryIsHome() ? 'road.egg.whereSanc' : 'road.egg.where';
    const sub = t(where, { rarity: t(`lobby.road.rarity.${egg.rarity}`) });
    // The egg's rarity sets one tier, used for the reveal and for its plain form's chest alike, so
    // that the two agree.
    const tier = tierOfRarity(egg.rarity);
    showPayouts(t('road.egg.title'), [paid], { sub, tier, plain: { chestTier: tier } });
  } else {
    showGain(paid.reward, from);
    // At most one toast follows: word of full nests takes precedence, and gems from levels are
    // mentioned when the nests were not full.
    if (nestsWereFull) toast(t('road.egg.full'));
    else if (levelGems) setTimeout(() => toast(t('road.claim.gems', { n: levelGems })), GEM_TOAST_DELAY_MS);
  }
}
