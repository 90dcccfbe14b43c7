// The pictures of reward chests, by tier.
import { funFlags } from '../../../game/core/flags';
import { own } from '../../../game/core/own';
import { mapValues } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { isLowQuality, reducedMotion } from '../feel/motion';

/** One burst picture serves all tiers, recoloured by a filter. */
const BURST_FILTERS = {
  common: 'saturate(.15) brightness(.95)',
  rare: 'hue-rotate(165deg) saturate(1.15)',
  epic: 'hue-rotate(230deg) saturate(1.3)',
  legendary: 'none',
};

/**
 * A new tier needs a filter and two pictures, since both tables below build their addresses from
 * the key: rare gives `chest-rare-closed.webp` and `chest3d-rare.webp`.
 */
export type ChestTier = keyof typeof BURST_FILTERS;

/**
 * The picture has the legendary colours, which is why that tier's filter is `none`.
 */
export const CHEST_BURST = 'assets/chests/chest-legendary-opening4_burst.webp';
const CHEST_TIER_ART = mapValues(BURST_FILTERS, (filter, tier) => ({
  closed: `assets/chests/chest-${tier}-closed.webp`,
  filter,
}));
const CHEST_3D_ART = mapValues(BURST_FILTERS, (_, tier) => `assets/chests/chest3d-${tier}.webp`);

export function pumpkinArtOn(): boolean {
  return funFlags.on('pumpkinArt');
}

/**
 * Takes any string, and shows an unknown tier as common.
 */
export function chestArtOf(tier: string): { closed: string; filter: string } {
  return own(CHEST_TIER_ART, tier) ?? CHEST_TIER_ART.common;
}

function chest3dOn(): boolean {
  if (!funFlags.on('chest3d') || reducedMotion()) return false;
  // Without a 3D renderer the result is `undefined`. Comparing with `true` turns that into a plain
  // no.
  return attempt('chest.3d', () => MV.render3d?.wants3d() && !isLowQuality()) === true;
}

/**
 * The choice is made anew at each call. A tier without a 3D picture falls through to the flat one,
 * and an unknown tier so ends at the common chest.
 */
export function chestClosedSrc(tier: string): string {
  return (chest3dOn() && own(CHEST_3D_ART, tier)) || chestArtOf(tier).closed;
}
