// Shows what one claim, or many at once, really gave.
import { artSrcFor } from '../../../base/ui/art/creature-pictures';
import { eggHTML, rarityEggHTML } from '../../../base/ui/art/eggs';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { iconImageHTML, rewardArtHTML } from '../../../base/ui/markup';
import { onDemand } from '../../../base/ui/on-demand';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import type { Payout } from '../../../game/meta/progression/payout';
import { type GiftTier, sumRewards, tierOfRarity, tierRank } from '../../../game/meta/progression/rewards';
import type { Cosmetic } from '../../../game/meta/seasons/cosmetics';
import { cosmeticName } from '../../../game/meta/seasons/reward-names';
import { SPECIES } from '../../../game/rules/creatures';
import { shownAmounts } from './effects';
import type { PlainLook } from './plain-dialog';
import type { ArtItem } from './plans';
import { type RevealRequest, reveal } from './reveal';

export interface PayoutOptions extends Pick<RevealRequest, 'actions'> {
  tier?: GiftTier;
  sub?: Content;
  /** Runs when the player has collected. */
  onCollect?(): void;
  /** What differs in the dialog that stands in for the reveal. */
  plain?: PlainLook;
}

const plainDialog = onDemand('progression.plain', () => import('./plain-dialog'));

const ART_PX = 96;
/**
 * Some values are folders and others the beginning of a file name, so the id is appended with
 * nothing in between: frame "x" becomes "season2/frame-x", hat "x" becomes "season2/hats/x".
 */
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
  // The computed `sub` stands last and replaces the one from the options, so the line about full
  // nests is in the request whichever way it is shown.
  const { plain, ...request } = { ...options, title, sub: lineUnder(payouts, options.sub) };
  const reward = sumRewards(payouts.map((payout) => payout.reward));
  const prizes = prizesOf(payouts);
  // Gained creatures are noted before the choice of display, so this happens with the flag on or
  // off.
  for (const { creature } of payouts) if (creature) MV.collection.noteGained(creature.sp);
  if (funFlags.on('claimChest')) {
    reveal({ ...request, items: [...shownAmounts(reward), ...prizes] });
  } else {
    // A `sub` of the plain look takes the place of the general one, and the line about nests is
    // joined to it anew. Below, it is written after `...plain`, which would otherwise bring back
    // the bare text; a title or picture in `plain` does replace the general one.
    const plainSub = lineUnder(payouts, plain?.sub ?? options.sub);
    plainDialog.use((code) => code.showPlainDialog({ ...request, ...plain, sub: plainSub, reward, prizes }));
  }
}

/** Nothing unless an egg was due that found no nest. */
export function nestsFullText(payouts: readonly Payout[]): string | undefined {
  // One payout counts once: two of them with full nests give the text with n = 2, a single one the
  // text without a number.
  const n = payouts.filter(({ nestsWereFull }) => nestsWereFull).length;
  if (!n) return undefined;
  return n > 1 ? t('road.egg.full-many', { n }) : t('road.egg.full');
}

export function cosmeticArtHTML({ kind, id }: Cosmetic, size: number): Markup {
  return iconImageHTML(COSMETIC_FOLDERS[kind] + id, size);
}

function lineUnder(payouts: readonly Payout[], sub: Content): Content {
  const nestsFull = nestsFullText(payouts);
  // Both parts are joined by a space when both exist. Without a `sub` the line about nests stands
  // alone, and without either the result is undefined.
  return sub && nestsFull ? html`${sub} ${nestsFull}` : (sub ?? nestsFull);
}

/** Only the first creature, and only eggs of the better rarities, get a beat of their own. */
function prizesOf(payouts: readonly Payout[]): ArtItem[] {
  // The list stays in payout order, so the creature that is not `bulk` is the one from the
  // earliest payout. `bulk` is only half the condition for a fan: `fans` in plans.ts also wants a
  // rarity below epic.
  const creatures = payouts.flatMap(({ creature }) => creature ?? []);
  return [
    ...eggItems(payouts.flatMap(({ egg }) => egg ?? [])),
    ...creatures.map(
      ({ sp }, index): ArtItem => ({
        kind: 'creature',
        label: SPECIES[sp].name,
        art: rewardArtHTML(sp),
        feetAcross: MV.podiumFeet?.offset(artSrcFor(sp))?.[0],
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

/** Several of one rarity are one item: "3 × Common Egg". */
function eggItems(eggs: readonly NonNullable<Payout['egg']>[]): ArtItem[] {
  // The set keeps the order in which rarities first appear: common, rare, common becomes one item
  // for two common eggs, then one for the rare egg.
  return [...new Set(eggs.map(({ rarity }) => rarity))].map((rarity) => {
    const [first, ...others] = eggs.filter((egg) => egg.rarity === rarity);
    const name = t(`home.collect.egg.${rarity}`);
    // A lone egg of its rarity shows its own species, several share the picture of the rarity.
    // `bulk` looks at the number of all eggs, not of this rarity: one common and one rare egg are
    // both bulk, a single egg is not, and an egg of epic rank or above is not either.
    return {
      kind: 'egg',
      label: others.length ? t('home.collect.egg-n', { n: others.length + 1, name }) : name,
      art: others.length ? rarityEggHTML(rarity, ART_PX) : eggHTML(first.sp, 0, ART_PX),
      rarity: tierOfRarity(rarity),
      bulk: eggs.length > 1 && tierRank(tierOfRarity(rarity)) < tierRank('epic'),
    };
  });
}
