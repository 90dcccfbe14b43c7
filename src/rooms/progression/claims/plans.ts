// How grand a claim is, and in which beats a reveal tells its rewards. Numbers only: nothing is shown here.
import type { Content } from '../../../base/ui/html';
import { clamp } from '../../../game/core/numbers';
import { bestTier, type GiftTier, type RewardKind, tierRank } from '../../../game/meta/progression/rewards';
import type { Reward } from '../../../game/meta/save-record';

// biome-ignore format: a row for each size
export const MOMENTS = {
  small: { heroPx: 64, fly: 5, flyPx: 34, holdMs: 300, countMs: 380, flyMs: 460, confetti: 0, sounds: ['shard'] },
  medium: { heroPx: 80, fly: 8, flyPx: 40, holdMs: 560, countMs: 520, flyMs: 520, confetti: 36, sounds: ['ability_unlock', 'shard'] },
  big: { heroPx: 120, fly: 12, flyPx: 46, holdMs: 0, countMs: 900, flyMs: 560, confetti: 150, sounds: ['win_short', 'ability_unlock'] },
} as const;
export type MomentSize = keyof typeof MOMENTS;

// biome-ignore format: a row for each rarity
export const BEATS = {
  common: { tone: '#9fb4cc', ms: 520, px: 84, haptic: 'light', confetti: 0, sounds: ['shard'] },
  rare: { tone: '#4cc2ff', ms: 800, px: 112, haptic: 'medium', confetti: 0, sounds: ['ability_unlock'] },
  epic: { tone: '#c084fc', ms: 1050, px: 140, haptic: 'medium', confetti: 40, sounds: ['ability_unlock', 'shard'] },
  legendary: { tone: '#ffce4d', ms: 1500, px: 176, haptic: 'heavy', confetti: 150, sounds: ['win_short', 'ability_unlock'] },
} as const;

interface AmountItem {
  kind: RewardKind;
  amount: number;
  rarity?: GiftTier;
}

export interface ArtItem {
  kind: 'creature' | 'egg' | 'cosmetic';
  label: string;
  art: Content;
  /** How far its feet are from the middle of the picture, as a share of its width. */
  feetAcross?: number;
  rarity?: GiftTier;
  /** One of several alike: fanned with others instead of having a beat of its own. */
  bulk?: boolean;
}

export type RevealItem = AmountItem | ArtItem;
/**
 * An item after `rarityOf` has filled in what was left open; grouping and beats rely on the rarity
 * being there.
 */
export type RankedItem = RevealItem & { rarity: GiftTier };

export interface Beat {
  items: RankedItem[];
  rarity: GiftTier;
  isFan: boolean;
  /** Gets a stamp, and the whole screen lights up. */
  isFull: boolean;
  px: number;
  ms: number;
}

const FLIGHTS = { fewest: 2, mostOnLowQuality: 3, perDoubling: 1 / 1.6 };
const FAN = { most: 4, shrinkPx: 8, smallestPx: 64, msPerItem: 90 };
const SMALLEST_ART_PX = 132;
const FULL_BEAT_MS = 350;
const REDUCED_BEAT_MS = 300;
/** Within one rarity. */
const ORDER: readonly string[] = ['coins', 'xp', 'dna', 'gems'];

/**
 * The legendary tier is tested first and outranks the contents. An amount of 0 counts as absent,
 * and a rare tier alone does not enlarge anything: 50 coins stay small, but two things claimed
 * together are medium.
 */
export function momentSize({ gems, dna }: Reward, tier?: GiftTier, count = 1): MomentSize {
  if (tier === 'legendary') return 'big';
  return gems || dna || tier === 'epic' || count > 1 ? 'medium' : 'small';
}

/**
 * Grows with the logarithm, so huge gains do not flood the screen. For 100 coins 2 + log2(101) /
 * 1.6 is about 6.2, thus 6 coins, which a small moment cuts to 5. The + 1 keeps the logarithm at 0
 * for an amount of 0, which gives the fewest, 2.
 */
export function flyCount(amount: number, size: MomentSize, isLowQuality: boolean): number {
  const wanted = Math.round(FLIGHTS.fewest + Math.log2(amount + 1) * FLIGHTS.perDoubling);
  return clamp(wanted, FLIGHTS.fewest, isLowQuality ? FLIGHTS.mostOnLowQuality : MOMENTS[size].fly);
}

export function isArt(item: RevealItem): item is ArtItem {
  return 'art' in item;
}

/** The least rare comes first, and the best last. */
export function planReveal(
  items: readonly RevealItem[],
  tier: GiftTier | undefined,
  isReduced: boolean,
): Beat[] {
  // Art ranks behind the currencies of the same rarity. Pieces of art tie with each other there,
  // and the stable sort leaves them in the order given.
  const place = (item: RevealItem) => (isArt(item) ? ORDER.length : ORDER.indexOf(item.kind));
  // Amounts of 0 get no beat. Filtering and mapping make new arrays and items, so the sort does
  // not touch the caller's list.
  const sorted = items
    .filter((item) => isArt(item) || item.amount > 0)
    .map((item): RankedItem => ({ ...item, rarity: rarityOf(item, tier) }))
    .sort((one, other) => tierRank(one.rarity) - tierRank(other.rarity) || place(one) - place(other));
  const groups: RankedItem[][] = [];
  for (const item of sorted) {
    const last = groups.at(-1);
    // Only the latest group can grow, which is enough because the list is sorted. Testing its
    // first item suffices: an item that does not fan stays alone in its group. Five bulk common
    // eggs become a group of four and a group of one.
    if (last && fans(item) && fans(last[0]) && last.length < FAN.most) last.push(item);
    else groups.push([item]);
  }
  return groups.map((group) => beatOf(group, isReduced));
}

/**
 * Without a tier, art counts as rare. A creature with its own beat is raised to at least epic, a
 * bulk one keeps its rarity. Gems follow the tier but do not fall below rare; coins, XP and dna
 * ignore it unless the item names a rarity itself.
 */
function rarityOf(item: RevealItem, tier: GiftTier = 'rare'): GiftTier {
  if (isArt(item)) {
    const rarity = item.rarity ?? tier;
    return item.kind === 'creature' && !item.bulk ? bestTier([rarity, 'epic']) : rarity;
  }
  const usual = { coins: 'common', xp: 'common', dna: 'rare', gems: bestTier([tier, 'rare']) } as const;
  return item.rarity ?? usual[item.kind];
}

/**
 * Common amounts may share a beat, so coins and XP usually appear together. Art needs both the
 * `bulk` mark and a rarity below epic.
 */
function fans(item: RankedItem): boolean {
  return isArt(item)
    ? Boolean(item.bulk) && tierRank(item.rarity) < tierRank('epic')
    : item.rarity === 'common';
}

function beatOf(items: RankedItem[], isReduced: boolean): Beat {
  const rarity = bestTier(items.map((item) => item.rarity));
  const [isFan, hasArt, further] = [fans(items[0]), items.some(isArt), items.length - 1];
  // Epic gems alone do not light up the screen, an epic egg or creature does; legendary does so
  // for anything.
  const isFull = rarity === 'legendary' || (hasArt && rarity === 'epic');
  // A fan starts from the common size even if it holds rare items, and shrinks as it fills: two
  // items get 84 - 8 = 76 px. Outside a fan, art is at least 132 px, so a single rare egg is
  // enlarged from 112.
  const px = isFan
    ? Math.max(FAN.smallestPx, BEATS.common.px - FAN.shrinkPx * further)
    : Math.max(BEATS[rarity].px, hasArt ? SMALLEST_ART_PX : 0);
  // Outside a fan `further` is 0, so a lone epic creature takes 1050 + 350 = 1400 ms. With reduced
  // motion this sum is dropped for a flat 300 ms, while size and grouping stay the same.
  const ms = BEATS[rarity].ms + FAN.msPerItem * further + (isFull ? FULL_BEAT_MS : 0);
  return { items, rarity, isFan, isFull, px, ms: isReduced ? REDUCED_BEAT_MS : ms };
}
