// Shows what one claim, or many at once, really gave.
import { eggHTML } from '../../../base/ui/art/eggs';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { iconImageHTML, rewardArtHTML } from '../../../base/ui/markup';
import { render } from '../../../base/ui/navigation';
import { showRewards } from '../../../base/ui/overlays/rewards';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import type { Payout } from '../../../game/meta/progression/payout';
import { type GiftTier, sumRewards, tierOfRarity, tierRank } from '../../../game/meta/progression/rewards';
import type { Cosmetic } from '../../../game/meta/seasons/cosmetics';
import { cosmeticName } from '../../../game/meta/seasons/reward-names';
import { SPECIES } from '../../../game/rules/creatures';
import { shownAmounts } from './effects';
import type { ArtItem } from './plans';
import { type RevealRequest, reveal } from './reveal';

export interface PayoutOptions extends Pick<RevealRequest, 'actions'> {
  tier?: GiftTier;
  sub?: Content;
  /** Runs when the player has collected. */
  onCollect?(): void;
}

const ART_PX = 96;
const COSMETIC_FOLDERS = {
  hat: 'season2/hats/',
  ko: 'season2/ko-',
  trail: 'season2/trail-',
  frame: 'season2/frame-',
  aura: 'aura/',
  badge: 'ranks/',
};

/** One reveal of all of them, the currencies summed. */
export function showPayouts(title: string, payouts: readonly Payout[], options: PayoutOptions = {}): void {
  const { tier, sub, onCollect } = options;
  const reward = sumRewards(payouts.map((payout) => payout.reward));
  const prizes = prizesOf(payouts);
  for (const { creature } of payouts) if (creature) MV.collection.noteGained(creature.sp);
  if (funFlags.on('claimChest')) {
    reveal({ title, items: [...shownAmounts(reward), ...prizes], ...options });
    return;
  }
  const picture = prizes.length ? html`${prizes.map(({ art }) => art)}` : shownAmounts(reward)[0]?.kind;
  const names = prizes.map(({ label }) => label).join(' + ');
  render();
  showRewards({ title, sub: sub ?? names, reward, picture, chestTier: tier, onClose: onCollect });
}

export function cosmeticArtHTML({ kind, id }: Cosmetic, size: number): Markup {
  return iconImageHTML(COSMETIC_FOLDERS[kind] + id, size);
}

/** Only the first creature, and only eggs of the better rarities, get a beat of their own. */
function prizesOf(payouts: readonly Payout[]): ArtItem[] {
  const creatures = payouts.flatMap(({ creature }) => creature ?? []);
  const eggs = payouts.flatMap(({ egg }) => egg ?? []);
  return [
    ...eggs.map(
      ({ sp, rarity }): ArtItem => ({
        kind: 'egg',
        label: t(`home.collect.egg.${rarity}`),
        art: eggHTML(sp, 0, ART_PX),
        rarity: tierOfRarity(rarity),
        bulk: eggs.length > 1 && tierRank(tierOfRarity(rarity)) < tierRank('epic'),
      }),
    ),
    ...creatures.map(
      ({ sp }, index): ArtItem => ({
        kind: 'creature',
        label: SPECIES[sp].name,
        art: rewardArtHTML(sp),
        rarity: tierOfRarity(SPECIES[sp].rarity),
        bulk: index > 0,
      }),
    ),
    ...payouts
      .flatMap(({ cosmetics }) => cosmetics ?? [])
      .map(
        (cosmetic): ArtItem => ({
          kind: 'cosmetic',
          label: cosmeticName(cosmetic),
          art: cosmeticArtHTML(cosmetic, ART_PX),
          rarity: 'epic',
        }),
      ),
  ];
}
