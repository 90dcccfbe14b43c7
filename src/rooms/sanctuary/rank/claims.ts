// The rewards of the sanctuary's rank: paid by a tap, or by themselves where ranks are not shown.
import { mvNow } from '../../../base/platform/clock';
import type { Lifetime } from '../../../base/platform/lifetime';
import { commit, S } from '../../../base/save';
import { haptic, sfxPlay } from '../../../base/ui/feel';
import { RARITY_LABEL } from '../../../base/ui/markup';
import { toast } from '../../../base/ui/overlays';
import { funFlags } from '../../../game/core/flags';
import { commaList } from '../../../game/core/lists';
import { t } from '../../../game/core/texts';
import { claimableMilestones, claimMilestone, type RankMilestone } from '../../../game/meta/sanctuary/rank';
import { GOODS } from '../../../game/meta/sanctuary/records';

const TOAST_AFTER_MS = 350;

export type Claim = Extract<ReturnType<typeof claimMilestone>, { ok: true }>;

/** The rank then only works behind the scenes. */
export function ranksAreShown(): boolean {
  return !funFlags.on('sancRankless');
}

/**
 * Gives a list of one or none, so that callers can treat it like the result of `claimEvery`. A
 * refused claim is an empty list.
 */
export function claim(rank: number): Claim[] {
  const outcome = commit((save) => claimMilestone(save, rank, mvNow(), Math.random));
  return outcome.ok ? [outcome] : [];
}

/** In one step, in their order. */
export function claimEvery(): Claim[] {
  // Asked before the commit, so that nothing is committed when nothing is due.
  if (claimableMilestones(S, mvNow()).length === 0) return [];
  const outcome = commit((save) => {
    // One time serves the whole step, so the list and the claims made from it agree on what is
    // due.
    const now = mvNow();
    const claims = claimableMilestones(save, now).map(({ rank }) =>
      claimMilestone(save, rank, now, Math.random),
    );
    // The step as a whole succeeds even if a single claim is refused; refused ones are left out
    // and never reach the toast.
    return { ok: true, claims: claims.filter((each) => each.ok) };
  });
  return outcome.ok ? outcome.claims : [];
}

/** Where ranks are not shown, their rewards come by themselves. */
export function payBuilderRewards(lifetime: Lifetime): void {
  const claims = ranksAreShown() ? [] : claimEvery();
  // Covers both cases: ranks that are shown, and nothing to pay. The rewards are already in the
  // save by now; only the toast and its sound wait, tied to the given lifetime.
  if (claims.length === 0) return;
  lifetime.after(TOAST_AFTER_MS, () => {
    toast(t('sanctuary.toast.builder-reward', { list: summaryOf(claims) }));
    sfxPlay('result_reveal_unlock');
    haptic('success');
  });
}

/** "+10 gems, +50 DNA, Rare Egg" */
export function summaryOf(claims: readonly Claim[]): string {
  // One text for each good, called only with a sum above zero.
  const amounts = {
    coins: (n: number) => t('sanctuary.reward.coins', { n }),
    dna: (n: number) => t('sanctuary.reward.dna', { n }),
    gems: (n: number) => t('sanctuary.reward.gems', { n }),
  };
  // Goods are added up over all claims: 10 gems and 15 gems are named once, as 25. A good that
  // nobody paid is not named.
  const paid = GOODS.flatMap((good) => {
    const sum = claims.reduce((total, { milestone }) => total + (milestone.reward[good] ?? 0), 0);
    return sum > 0 ? [amounts[good](sum)] : [];
  });
  // Eggs are not added up; each claim names its own, after the goods.
  return commaList([...paid, ...claims.flatMap(eggText)]);
}

function eggText({ milestone, egg }: Claim): string[] {
  return milestone.egg ? [eggName(milestone, Boolean(egg?.egg))] : [];
}

/**
 * The default only satisfies the type, as `eggText` asks for a name only where the milestone has
 * an egg. The text depends on whether the claim really brought an egg.
 */
function eggName({ egg = 'rare' }: RankMilestone, hasHatchling: boolean): string {
  const rarity = RARITY_LABEL[egg];
  return hasHatchling ? t('sanctuary.rank.egg', { rarity }) : t('sanctuary.reward.egg-bonus', { rarity });
}
