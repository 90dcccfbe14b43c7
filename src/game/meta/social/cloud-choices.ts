// What a player chooses and neither pays nor earns for, such as the portrait. Two devices never ask about it: whatever was
// chosen on either since they last agreed goes to both. Saves are taken as they are stored: unchecked.
import { finiteOr } from '../../core/numbers';
import { isRecord } from '../../core/records';
import { hashText } from '../../core/rng';
import type { StoredRecord } from '../migrations';

/** A hash of each choice. */
export type ChoicePrints = Readonly<Record<string, unknown>>;

interface Choice {
  of(save: StoredRecord): unknown[];
  /** A copy of the save with that choice. */
  put(save: StoredRecord, chosen: readonly unknown[]): StoredRecord;
}

const record = (value: unknown): StoredRecord => (isRecord(value) ? value : {});
const recordsIn = (value: unknown) => (Array.isArray(value) ? value.map(record) : []);

/** Fields that are chosen together, so that half a choice never meets half of another. */
function fields(...names: string[]): Choice {
  return {
    of: (save) => names.map((name) => save[name]),
    put: (save, chosen) => ({ ...save, ...Object.fromEntries(names.map((name, at) => [name, chosen[at]])) }),
  };
}

function fieldIn(holder: string, name: string): Choice {
  return {
    of: (save) => [record(save[holder])[name]],
    put: (save, [chosen]) => ({ ...save, [holder]: { ...record(save[holder]), [name]: chosen } }),
  };
}

/** What is kept about each creature. */
function ofCreatures(name: string): Choice {
  return {
    of: ({ creatures }) =>
      recordsIn(creatures).flatMap((creature) => (creature[name] ? [[creature.uid, creature[name]]] : [])),
    put(save, chosen) {
      const byUid = new Map(chosen.filter(Array.isArray).map(([uid, value]) => [uid, value]));
      const creatures = recordsIn(save.creatures).map((creature) => ({
        ...creature,
        [name]: byUid.get(creature.uid),
      }));
      return { ...save, creatures };
    },
  };
}

const CHOICES: Readonly<Record<string, Choice>> = {
  picture: fields('trainerPortrait', 'badgePic', 'avatarImg', 'iconBg'),
  masteryTitle: fields('equippedTitle'),
  streakTitle: fieldIn('daily', 'equippedTitleId'),
  cardTitle: fieldIn('card', 'title'),
  cardFrame: fieldIn('card', 'frame'),
  cardBadges: fieldIn('card', 'badges'),
  aura: fieldIn('skins', 'global'),
  favourites: ofCreatures('fav'),
  nicknames: ofCreatures('nick'),
  hats: ofCreatures('hat'),
  companion: fields('favoriteUid'),
  lead: fields('selectedFighter'),
  team: fields('team'),
  specials: fields('selectedSpecial'),
  mode: fields('lastHomeMode'),
  music: fields('battleTrack', 'battleTrackPicked'),
  watching: fields('watchPrivacy'),
};

export function choicesIn(save: StoredRecord): ChoicePrints {
  return Object.fromEntries(
    Object.entries(CHOICES).map(([name, choice]) => [name, hashText(JSON.stringify(choice.of(save)))]),
  );
}

/** `save` itself, or a copy with what was chosen in `other` since they agreed, and not in `save`. */
export function withChoicesOf(
  other: StoredRecord,
  save: StoredRecord,
  agreed: ChoicePrints | undefined,
): StoredRecord {
  const matches = ({ matchesPlayed }: StoredRecord) => finiteOr(matchesPlayed, 0);
  // A game that was begun anew has nothing to do with the one before.
  if (!agreed || matches(other) > matches(save)) return save;
  const [here, there] = [choicesIn(save), choicesIn(other)];
  const isLater = (name: string) => here[name] === agreed[name] && there[name] !== agreed[name];
  return Object.entries(CHOICES)
    .filter(([name]) => isLater(name))
    .reduce((joined, [, choice]) => choice.put(joined, choice.of(other)), save);
}
