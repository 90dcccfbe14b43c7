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

const CHOICES: Readonly<Record<string, Choice>> = {
  picture: fields('trainerPortrait', 'badgePic', 'avatarImg', 'iconBg'),
  masteryTitle: fields('equippedTitle'),
  streakTitle: fieldIn('daily', 'equippedTitleId'),
  cardTitle: fieldIn('card', 'title'),
  cardFrame: fieldIn('card', 'frame'),
  cardBadges: fieldIn('card', 'badges'),
  aura: fieldIn('skins', 'global'),
  companion: fields('favoriteUid'),
  lead: fields('selectedFighter'),
  team: fields('team'),
  specials: fields('selectedSpecial'),
  mode: fields('lastHomeMode'),
  music: fields('battleTrack', 'battleTrackPicked'),
  watching: fields('watchPrivacy'),
};

/** What is chosen about each creature. Each is a choice of its own, so that two devices may name two of them. */
const OF_CREATURES = ['fav', 'nick', 'hat'];
const nameOf = (name: string, { uid }: StoredRecord) => `${name} ${uid}`;

export function choicesIn(save: StoredRecord): ChoicePrints {
  const ofCreatures = recordsIn(save.creatures).flatMap((creature) =>
    OF_CREATURES.filter((name) => creature[name]).map((name) => [nameOf(name, creature), creature[name]]),
  );
  const all = [...Object.entries(CHOICES).map(([name, choice]) => [name, choice.of(save)]), ...ofCreatures];
  return Object.fromEntries(all.map(([name, chosen]) => [name, hashText(JSON.stringify(chosen))]));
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
  if (!Object.keys({ ...here, ...there }).some(isLater)) return save;
  const joined = Object.entries(CHOICES)
    .filter(([name]) => isLater(name))
    .reduce((chosen, [, choice]) => choice.put(chosen, choice.of(other)), save);
  return { ...joined, creatures: withLooksOf(other, save, isLater) };
}

function withLooksOf(other: StoredRecord, save: StoredRecord, isLater: (name: string) => boolean) {
  const others = new Map(recordsIn(other.creatures).map((creature) => [creature.uid, creature]));
  return recordsIn(save.creatures).map((creature) => {
    const theirs = others.get(creature.uid) ?? creature;
    const later = OF_CREATURES.filter((name) => isLater(nameOf(name, creature)));
    return { ...creature, ...Object.fromEntries(later.map((name) => [name, theirs[name]])) };
  });
}
