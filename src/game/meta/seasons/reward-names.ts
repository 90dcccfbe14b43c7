// What the rewards of the pass and the calendar are called.
import { t, td, tk } from '../../core/texts';
import { amountsOf } from '../progression/rewards';
import { type Cosmetic, cosmeticsIn } from './cosmetics';
import type { PassReward } from './pass-rewards';

/**
 * Hats and badges have keys of their own; the other kinds share one pattern, so their ids must
 * differ across kinds.
 */
export function cosmeticName({ kind, id }: Cosmetic): string {
  if (kind === 'hat') return td(`render.hat.${id}.name`, id);
  if (kind === 'badge') return t(id === 'season1' ? 'road.badge.season1.name' : 'season2.reward.badge');
  return td(`season2.cos.${id}.name`, id);
}

/** Names the most precious thing in it. */
export function rewardLabel(reward: PassReward): string {
  if (reward.wheel) return t('season2.reward.wheel');
  if (reward.creature)
    return t(`season2.reward.creature.${reward.creature === true ? 'epic' : reward.creature}`);
  if (reward.egg) return t(`season2.reward.egg.${reward.egg}`);
  const names = cosmeticsIn(reward).map(cosmeticName);
  // `names[0]` is the hat, because `cosmeticsIn` lists hats first and badges last. This must come
  // before the plain join, which would put the badge at the end.
  if (reward.badge && reward.hat) return t('season2.reward.badgePlus', { hat: names[0] });
  if (names.length) return names.join(' + ');
  if (reward.present) return t('season2.reward.present');
  return amountNames(reward)[0] ?? '';
}

/**
 * One text per amount, in the order of `amountsOf`; `rewardLabel` shows just the first.
 */
export function amountNames(reward: PassReward): string[] {
  return amountsOf(reward).map(({ kind, amount }) => tk(`season2.reward.${kind}`, { n: amount }));
}
