// The auras that a player can own and wear. Names are the texts `shop.skin.*`; the looks are the aura painter's.
import { keysOf } from '../../core/records';
import type { SaveRecord } from '../save-record';
import type { GiftTier } from './rewards';

/** Month × 100 + day in the device's calendar, both ends included. The shop lists them in this order. */
const AURA_SEASONS = {
  halloween: { from: 1001, to: 1110 },
  winter: { from: 1120, to: 106 },
  valentine: { from: 201, to: 221 },
} as const;
type AuraSeason = keyof typeof AURA_SEASONS;

interface AuraRow {
  gems: number;
  colour: string;
  rarity: GiftTier;
  /** Sold only inside this window. */
  season?: AuraSeason;
  /** Earned on the pass of this season, and never sold. */
  pass?: 2;
}

const AURA_ROWS = {
  none: { gems: 0, colour: '#8f7fb8', rarity: 'common' },
  gold: { gems: 500, colour: '#ffce4d', rarity: 'rare' },
  nature: { gems: 500, colour: '#4ade80', rarity: 'rare' },
  frost: { gems: 500, colour: '#7dd3fc', rarity: 'rare' },
  spidersilk: { gems: 500, colour: '#cbd5e1', rarity: 'rare', season: 'halloween' },
  pumpkinglow: { gems: 600, colour: '#fb923c', rarity: 'rare', season: 'halloween' },
  batflutter: { gems: 800, colour: '#8b5cf6', rarity: 'epic', season: 'halloween' },
  ghostwisp: { gems: 800, colour: '#a7f3d0', rarity: 'epic', season: 'halloween' },
  hollyberry: { gems: 500, colour: '#22c55e', rarity: 'rare', season: 'winter' },
  twinklelights: { gems: 600, colour: '#ffd23f', rarity: 'rare', season: 'winter' },
  snowcrown: { gems: 800, colour: '#bae6fd', rarity: 'epic', season: 'winter' },
  sleighbells: { gems: 900, colour: '#fbbf24', rarity: 'epic', season: 'winter' },
  lovebugs: { gems: 600, colour: '#ff5d8f', rarity: 'rare', season: 'valentine' },
  fireflies: { gems: 600, colour: '#d9ff3a', rarity: 'rare' },
  bubblepop: { gems: 600, colour: '#67e8f9', rarity: 'rare' },
  emerald: { gems: 700, colour: '#3ddc84', rarity: 'epic' },
  inferno: { gems: 700, colour: '#ff4500', rarity: 'epic' },
  thunder: { gems: 700, colour: '#facc15', rarity: 'epic' },
  sakura: { gems: 800, colour: '#ff9ec7', rarity: 'epic' },
  shadow: { gems: 900, colour: '#9b6dff', rarity: 'epic' },
  crimson: { gems: 900, colour: '#dc2626', rarity: 'epic' },
  cosmic: { gems: 900, colour: '#818cf8', rarity: 'epic' },
  abyss: { gems: 900, colour: '#2ce8c8', rarity: 'epic' },
  stardust: { gems: 900, colour: '#a5b4fc', rarity: 'epic' },
  lanternfloat: { gems: 900, colour: '#ffb347', rarity: 'epic' },
  prism: { gems: 1200, colour: '#ff6ec7', rarity: 'legendary' },
  rainbowcomet: { gems: 1400, colour: '#f472b6', rarity: 'legendary' },
  snowflake: { gems: 0, colour: '#bfe6ff', rarity: 'rare', pass: 2 },
  candycane: { gems: 0, colour: '#ff5a6e', rarity: 'epic', pass: 2 },
  hearth: { gems: 0, colour: '#ffae42', rarity: 'epic', pass: 2 },
  aurora: { gems: 0, colour: '#5ef2c2', rarity: 'legendary', pass: 2 },
} as const satisfies Record<string, AuraRow>;

export type AuraId = keyof typeof AURA_ROWS;
export interface AuraSkin extends AuraRow {
  id: AuraId;
}

/** How an aura stands with the player; the first that applies. */
export type AuraState = 'worn' | 'owned' | 'pass' | 'onSale' | 'later';

export interface AuraSection {
  title: AuraSeason | 'allYear' | 'pass' | 'comingBack';
  /** False for a season that is over and lists only what the player owns. */
  open: boolean;
  auras: AuraSkin[];
}

/** The first is Classic: wearing it takes the aura off. */
export const SKINS: readonly AuraSkin[] = keysOf(AURA_ROWS).map((id) => ({ id, ...AURA_ROWS[id] }));

function auraSeasonOpen(season: AuraSeason, now: number): boolean {
  const { from, to } = AURA_SEASONS[season];
  const date = new Date(now);
  const today = (date.getMonth() + 1) * 100 + date.getDate();
  return from <= to ? today >= from && today <= to : today >= from || today <= to;
}

function skinOwned({ skins }: SaveRecord, aura: AuraSkin): boolean {
  return (aura.gems === 0 && !aura.pass) || Boolean(skins.owned?.includes(aura.id));
}

export function auraState(save: SaveRecord, aura: AuraSkin, now: number): AuraState {
  if ((save.skins.global ?? 'none') === aura.id) return 'worn';
  if (skinOwned(save, aura)) return 'owned';
  if (aura.pass) return 'pass';
  return !aura.season || auraSeasonOpen(aura.season, now) ? 'onSale' : 'later';
}

/** Buys the aura if need be and puts it on. Any answer but 'bought' and 'equipped' changed nothing. */
export function buySkin(
  save: SaveRecord,
  aura: AuraSkin,
  now: number,
): 'bought' | 'equipped' | 'tooFewGems' | 'worn' | 'pass' | 'later' {
  const state = auraState(save, aura, now);
  if (state !== 'owned' && state !== 'onSale') return state;
  if (state === 'onSale') {
    if (save.gems < aura.gems) return 'tooFewGems';
    save.gems -= aura.gems;
    save.skins.owned = [...(save.skins.owned ?? []), aura.id];
  }
  save.skins.global = aura.id;
  return state === 'onSale' ? 'bought' : 'equipped';
}

/** Every aura that the shop shows, each in one section. */
export function auraSections(save: SaveRecord, now: number, passIsOn: boolean): AuraSection[] {
  const owned = (aura: AuraSkin) => skinOwned(save, aura);
  const seasons = keysOf(AURA_SEASONS).map((title): AuraSection => {
    const open = auraSeasonOpen(title, now);
    return { title, open, auras: SKINS.filter((aura) => aura.season === title && (open || owned(aura))) };
  });
  const away = SKINS.filter((aura) => aura.season && !auraSeasonOpen(aura.season, now) && !owned(aura));
  const sections: AuraSection[] = [
    ...seasons.filter(({ open }) => open),
    { title: 'allYear', open: true, auras: SKINS.filter(({ season, pass }) => !season && !pass) },
    ...seasons.filter(({ open }) => !open),
    { title: 'pass', open: true, auras: SKINS.filter((aura) => aura.pass && (passIsOn || owned(aura))) },
    { title: 'comingBack', open: true, auras: away },
  ];
  return sections.filter(({ auras }) => auras.length > 0);
}
