// The match page's texts by their short keys (`locales/en/match-page.ts`), and the names it takes from other areas.
import { own } from '../../../../game/core/own';
import { type TextKey, type TextValues, td, tk } from '../../../../game/core/texts';
import { SHARD_ABILITIES } from '../../../../game/rules/combat';
import type { SpeciesId } from '../../../../game/rules/creatures';
import type { MatchModeId } from '../../../../game/wire/match-modes';
import { formatInt, upperText } from './formats';

export { formatFixed, formatInt, upperText } from './formats';
export { setMatchLang } from './language';

type WithinArea<Key> = Key extends `matchPage.${infer Short}` ? Short : never;

export type MatchTextKey = WithinArea<TextKey>;

const BUILT_IN_NAMES = {
  You: 'name.you',
  Rival: 'name.rival',
  Wild: 'name.wild',
  Zone: 'name.zone',
  Santa: 'name.santa',
} as const;

const STREAK_TEXTS: Partial<Record<number, MatchTextKey>> = {
  2: 'ov.double',
  3: 'ov.triple',
  4: 'ov.quad',
  5: 'ov.rampage',
};

/** Values go in as they are: format numbers first, and write the result to the page as text. */
export function matchText(key: MatchTextKey, values?: TextValues): string {
  return tk(`matchPage.${key}`, values);
}

/** A text with one whole number in it. */
export function countText(key: MatchTextKey, count: number): string {
  return matchText(key, { n: formatInt(count) });
}

export function superLabel(species: SpeciesId, fallback: string, secondGeneration = true): string {
  const classic = td(`super.name.${species}`, fallback);
  return secondGeneration ? td(`super2.name.${species}`, classic) : classic;
}

export function typeLabel(type: string): string {
  return td(`type.name.${type}`, type);
}

/** The headline and the explanation for a shard ability that a fighter of this type has just unlocked. */
export function shardUnlockTexts(type: string, abilityId: string): { title: string; description: string } {
  const ability = own(SHARD_ABILITIES, abilityId);
  const stem = `shard.ability.${type}`;
  const name = ability ? td(`${stem}.name`, ability.name) : matchText('fx.shardAbility');
  return {
    title: matchText('fx.unlocked', { name: upperText(name) }),
    description: ability ? td(`${stem}.desc`, ability.desc) : '',
  };
}

/** Only the simulation's built-in names are translated, never a player's or a creature's. */
export function fighterLabel(name: string | null | undefined, fallback = ''): string {
  if (!name) return fallback;
  const key = own(BUILT_IN_NAMES, name);
  return key ? matchText(key) : name;
}

export function modeLabel(mode: MatchModeId): string {
  return matchText(`mode.${mode}`);
}

export function killStreakText(knockOuts: number): string {
  return countText(STREAK_TEXTS[knockOuts] ?? 'ov.nKo', knockOuts);
}
