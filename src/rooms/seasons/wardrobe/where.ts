/*
 * Puts into translated words which tier of the free or premium track gives a cosmetic, or just
 * names the pass if no stop gives it.
 */
import { t } from '../../../game/core/texts';
import type { Cosmetic } from '../../../game/meta/seasons/cosmetics';
import { stopGiving } from '../../../game/meta/seasons/pass-rewards';

/** Where on the pass a cosmetic is won. */
export function unlockWhere(cosmetic: Cosmetic): string {
  const place = stopGiving(cosmetic);
  if (!place) return t('season2.fx.pass');
  return t(place.track === 'free' ? 'season2.fx.freeTier' : 'season2.fx.premTier', { tier: place.stop });
}
