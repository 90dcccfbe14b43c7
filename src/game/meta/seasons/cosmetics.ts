// The winter season's hats, knock-out effects, trails and card frames: what is owned, what is worn.
// A preview owns everything, without a word of it in the save.
import { funFlags } from '../../core/flags';
import { hashText } from '../../core/rng';
import type { AuraId } from '../progression/auras';
import type { GiftTier } from '../progression/rewards';
import type { CreatureRecord, SaveRecord } from '../save-record';
import { seasonTwoActive, seasonTwoPreviewed, winterDressingOn } from './season-two';

type WinterHat = (typeof BOT_HATS)[number] | 'northstar';

export const KO_FX = { snowglobe: 'epic', giftpop: 'epic' } as const satisfies Record<string, GiftTier>;
export const TRAILS = { snowsparkle: 'rare' } as const satisfies Record<string, GiftTier>;
const FRAMES = { frosted: 'rare', gingerbread: 'epic', lantern: 'epic' } as const satisfies Record<
  string,
  GiftTier
>;

export interface Cosmetics {
  hat?: WinterHat;
  ko?: keyof typeof KO_FX;
  trail?: keyof typeof TRAILS;
  frame?: keyof typeof FRAMES;
  aura?: AuraId;
  badge?: 'season1' | 'season2';
}

const COSMETIC_KINDS = ['hat', 'ko', 'trail', 'frame', 'aura', 'badge'] as const;
type CosmeticKind = (typeof COSMETIC_KINDS)[number];

export interface Cosmetic {
  kind: CosmeticKind;
  id: string;
}

/** The kinds of which one is worn at a time, by the player and not by a creature. */
type Effect = 'ko' | 'trail' | 'frame';

const LIST_OF = { hat: 'hats', ko: 'ko', trail: 'trails', frame: 'frames' } as const;
const BOT_HATS = ['santa', 'santa', 'beanie', 'earmuffs', 'elf', 'antlers', 'tophat', 'ginger'] as const;
const BOTS_IN_TEN_WITH_A_HAT = 6;

export function cosmeticsIn(reward: Cosmetics): Cosmetic[] {
  return COSMETIC_KINDS.flatMap((kind) => {
    const id = reward[kind];
    return id ? { kind, id } : [];
  });
}

/** Returns what was new. The first effect of its kind is put on at once; hats and auras are not. */
export function grantCosmetics(save: SaveRecord, reward: Cosmetics): Cosmetic[] {
  const gained = cosmeticsIn(reward).filter(({ kind, id }) => !ownedList(save, kind).includes(id));
  for (const { kind, id } of gained) {
    ownedList(save, kind).push(id);
    if (kind === 'ko' || kind === 'trail' || kind === 'frame') cosmeticsOf(save)[`${kind}On`] ||= id;
  }
  return gained;
}

export function ownsCosmetic(save: SaveRecord, kind: keyof typeof LIST_OF, id: string): boolean {
  return seasonTwoPreviewed() || Boolean(save.cosmetics?.[LIST_OF[kind]].includes(id));
}

export function hatOf(save: SaveRecord, { hat }: Pick<CreatureRecord, 'hat'>): string | null {
  return hat && ownsCosmetic(save, 'hat', hat) ? hat : null;
}

export function equipped(save: SaveRecord, kind: Effect): string | null {
  const id = save.cosmetics?.[`${kind}On`];
  return id && ownsCosmetic(save, kind, id) ? id : null;
}

/** The hat that the player's fighter of this species wears in a match. */
export function localHatForSp(save: SaveRecord, now: number, sp: string, uid?: string): string | null {
  if (!seasonTwoActive(now)) return null;
  const ofSpecies = save.creatures.filter((creature) => creature.sp === sp);
  const wearer =
    ofSpecies.find((creature) => creature.uid === uid) ??
    ofSpecies.find((creature) => creature.uid === save.selectedFighter) ??
    ofSpecies.find((creature) => creature.hat);
  return wearer ? hatOf(save, wearer) : null;
}

/** The same bot wears the same hat on every device. */
export function botHat(botId: string, now: number): WinterHat | null {
  if (!winterDressingOn(now) || !funFlags.on('s2BotHats') || !funFlags.on('s2Hats')) return null;
  const hash = hashText(botId);
  return hash % 10 < BOTS_IN_TEN_WITH_A_HAT ? BOT_HATS[(hash >>> 8) % BOT_HATS.length] : null;
}

/** The save's record of them, created when it is first needed. */
export function cosmeticsOf(save: SaveRecord): NonNullable<SaveRecord['cosmetics']> {
  save.cosmetics ??= { hats: [], ko: [], trails: [], frames: [] };
  return save.cosmetics;
}

function ownedList(save: SaveRecord, kind: CosmeticKind): string[] {
  if (kind !== 'aura' && kind !== 'badge') return cosmeticsOf(save)[LIST_OF[kind]];
  save.skins.owned ??= [];
  save.badges ??= [];
  return kind === 'aura' ? save.skins.owned : save.badges;
}
