// Breeding, eggs and the Prism Forge.
import { anyNumber, count, listOf, mapOf, orNull, text } from '../checks';
import { field, group, optional, recordOf, type Shape } from '../fields';

/** Species are kept as text here: one that this build does not know must not cost the player an egg. */
const BREEDING = {
  uid1: field(text, ''),
  uid2: field(text, ''),
  sp1: field(text, ''),
  sp2: field(text, ''),
  /** Paying to skip the wait moves it back. */
  startMs: field(anyNumber, 0),
  durationMs: field(anyNumber, 0),
};
export interface NurseryRecord extends Shape<typeof BREEDING> {}

const EGG = {
  id: field(text, 'egg'),
  sp: field(text, ''),
  em: field(text, ''),
  rarity: field(text, 'common'),
  createdMs: field(anyNumber, 0),
  /** Paying to skip the wait moves it back. */
  hatchStartMs: field(anyNumber, 0),
  hatchMs: field(anyNumber, 0),
};
export interface EggRecord extends Shape<typeof EGG> {}

export const NURSERY = {
  nursery: field(orNull<NurseryRecord>(recordOf(BREEDING)), null),
  eggs: field(listOf<EggRecord>(recordOf(EGG)), []),
  /** When the last egg was collected; the breeding cooldown runs from it. */
  lastBreedMs: optional(orNull(anyNumber)),
  /** Bred species, in the order of their first hatching. */
  discoveredBreeds: field(listOf(text), []),
  /** Who stands on the forge's four platforms. */
  forge: group({ slots: field(listOf(orNull(text)), [null, null, null, null]) }),
  /** By species, when its first prismatic was made or tamed. */
  prismDex: field(mapOf(anyNumber), {}),
  prismMerges: field(count, 0),
};
