// The creatures that the player owns, and what is kept about each.
import { MAXLVL, type SpeciesId } from '../../../rules/creatures';
import {
  amount,
  anyNumber,
  anything,
  type Check,
  either,
  LARGEST_AMOUNT,
  listOf,
  mapOf,
  orNull,
  speciesId,
  text,
  whole,
  yesNo,
} from '../checks';
import { essential, field, group, optional, recordOf, type Shape } from '../fields';

export const STARTERS = ['blazelion', 'thornstag', 'aquaserpent'] as const satisfies readonly SpeciesId[];

const USABLE_UID = /^[\w-]{1,40}$/;
const creatureUid: Check<string> = (value) =>
  typeof value === 'string' && USABLE_UID.test(value) ? value : undefined;

const CREATURE = {
  /** Loading gives a new id to a creature without a usable one. */
  uid: field(creatureUid, ''),
  /** Loading sets aside creatures of species that this build does not know. */
  sp: essential(speciesId),
  lvl: field(whole(1, MAXLVL), 1),
  xp: field(amount, 0),
  /** Evolution stage, 0 to 2. */
  stage: field(whole(0, 2), 0),
  fav: optional(yesNo),
  /** Set on a prismatic creature. */
  prism: optional(either(yesNo, amount)),
  prismAt: optional(anyNumber),
  /** Set from a merge until its reveal has been watched. */
  prismReveal: optional(amount),
  nick: optional(text),
  /** A winter hat; it shows only while it is owned. */
  hat: optional(orNull(text)),
  /** What training and evolving have cost; a sale refunds a part. */
  spentCoins: optional(amount),
  spentDna: optional(amount),
};
export interface CreatureRecord extends Shape<typeof CREATURE> {}

export const ROSTER = {
  /** The counter behind creature ids. */
  _uid: field(whole(0, LARGEST_AMOUNT * 2), 0),
  creatures: field(listOf<CreatureRecord>(recordOf(CREATURE)), []),
  /** Creatures of a species this build does not know, waiting for a build that does. */
  creaturesSetAside: optional(listOf(anything)),
  team: field(listOf(text), []),
  selectedFighter: optional(orNull(text)),
  favoriteUid: field(orNull(text), null),
  /** Species ids, possibly of other versions. */
  unlocked: field(listOf(text), [...STARTERS]),
  /** Per species, bit `1 << stage` for every form seen. */
  dexSeen: field(mapOf(amount), {}),
  trainBumps: field(amount, 0),
  evoBumps: field(amount, 0),
  selectedSpecial: field(mapOf(amount), {}),
  skins: group({ owned: optional(listOf(text)), global: optional(text) }),
  creatureTrophies: optional(mapOf(amount)),
  /** Per creature, the matches in which it gained trophies. */
  creatureFinishes: optional(mapOf(amount)),
  /** Per creature, the highest tier milestone that was celebrated. */
  tierSeen: optional(mapOf(amount)),
};
