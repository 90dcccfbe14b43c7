// The match page's own texts, and the few names it borrows from the app's catalogues.
import { own } from '../../../../game/core/own';
import { tables } from '../../../../game/core/texts';
import { SHARD_ABILITIES } from '../../../../game/rules/combat';
import type { MatchModeId } from '../../../../game/wire/match-modes';
import { hostWindow } from '../../../kit3d/switches';
import { MATCH_CATALOG_EN, type MatchTextKey } from './en';
import { formatInt, upperText } from './formats';
import { matchLang, pseudoTextsOn } from './language';
import { pseudoLocalize } from './pseudo';

export { formatClock, formatFixed, formatInt, upperText } from './formats';
export { matchLang, setMatchLang } from './language';
export type { MatchTextKey };

/** Translations by page language. English stands in for whatever is not here. */
const MATCH_CATALOGS: Record<string, Readonly<Record<MatchTextKey, string>>> = {};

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
export function matchText(key: MatchTextKey, params?: Readonly<Record<string, string | number>>): string {
  const text = own(MATCH_CATALOGS, matchLang())?.[key] ?? untranslated(own(MATCH_CATALOG_EN, key) ?? '');
  return params
    ? text.replace(/\{(\w+)\}/g, (placeholder, name) => String(own(params, name) ?? placeholder))
    : text;
}

/** A text with one whole number in it. */
export function countText(key: MatchTextKey, count: number): string {
  return matchText(key, { n: formatInt(count) });
}

/** The first of the keys that the app has in the page's language. Only the host has loaded its translations. */
export function firstMatchText(keys: readonly string[], fallback: string): string {
  const table = own(hostWindow()?.MV?.i18n?.tables ?? tables, matchLang()) ?? {};
  return keys.map((key) => own(table, key)).find((text) => text !== undefined) ?? untranslated(fallback);
}

export function superLabel(species: string, fallback: string, secondGeneration = true): string {
  const classic = `super.name.${species}`;
  return firstMatchText(secondGeneration ? [`super2.name.${species}`, classic] : [classic], fallback);
}

export function typeLabel(type: string): string {
  return firstMatchText([`type.name.${type}`], type);
}

/** The headline and the explanation for a shard ability that a fighter of this type has just unlocked. */
export function shardUnlockTexts(type: string, abilityId: string): { title: string; description: string } {
  const ability = own(SHARD_ABILITIES, abilityId);
  const stem = `shard.ability.${type}`;
  const name = ability ? firstMatchText([`${stem}.name`], ability.name) : matchText('fx.shardAbility');
  return {
    title: matchText('fx.unlocked', { name: upperText(name) }),
    description: ability ? firstMatchText([`${stem}.desc`], ability.desc) : '',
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

function untranslated(english: string): string {
  return pseudoTextsOn() ? pseudoLocalize(english, matchLang()) : english;
}
