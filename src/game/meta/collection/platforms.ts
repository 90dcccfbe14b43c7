// The forge's four platforms. They live in the save, so what stands on them may have been sold or taken since.
import type { SpeciesId } from '../../rules/creatures';
import type { CreatureRecord, SaveRecord } from '../save-record';
import { autoPick, type BlockReason, blockReason, mergeContext } from './copies';
import { type Refusal, refuse } from './outcome';
import { creatureOf } from './roster';

type PlacingOutcome = { ok: true; filled: number } | Refusal<'missing' | 'species' | 'placed' | BlockReason>;

const PLATFORMS = [0, 1, 2, 3];

/** By platform, without those that may no longer stand there. */
export function standing(save: SaveRecord): (CreatureRecord | null)[] {
  const context = mergeContext(save);
  const kept: CreatureRecord[] = [];
  return PLATFORMS.map((slot) => {
    const creature = creatureOf(save, save.forge.slots[slot]);
    if (!creature || blockReason(creature, context) || kept.includes(creature)) return null;
    if (kept.length > 0 && kept[0].sp !== creature.sp) return null;
    kept.push(creature);
    return creature;
  });
}

export function forgeSpecies(save: SaveRecord): SpeciesId | null {
  return standing(save).find((creature) => creature !== null)?.sp ?? null;
}

export function standingUids(save: SaveRecord): (string | null)[] {
  return standing(save).map((creature) => creature?.uid ?? null);
}

function cleanPlatforms(save: SaveRecord): void {
  save.forge = { slots: standingUids(save) };
}

export function place(save: SaveRecord, slot: number, uid: string): PlacingOutcome {
  const creature = creatureOf(save, uid);
  if (!creature || !PLATFORMS.includes(slot)) return refuse('missing');
  if ((forgeSpecies(save) ?? creature.sp) !== creature.sp) return refuse('species');
  if (standingUids(save).includes(uid)) return refuse('placed');
  const blocked = blockReason(creature, mergeContext(save));
  if (blocked) return refuse(blocked);
  cleanPlatforms(save);
  save.forge.slots[slot] = uid;
  return { ok: true, filled: save.forge.slots.filter(Boolean).length };
}

export function emptyPlatforms(save: SaveRecord, slots: readonly number[] = PLATFORMS): void {
  save.forge = { slots: standingUids(save).map((uid, slot) => (slots.includes(slot) ? null : uid)) };
}

/** The copies still to place for a merge of this species. Another species makes way only when there are any. */
export function prepareFilling(save: SaveRecord, sp: SpeciesId): string[] {
  const placed = standingUids(save);
  const picks = autoPick(save, sp, placed).filter((uid) => !placed.includes(uid));
  if (picks.length > 0 && forgeSpecies(save) !== sp) emptyPlatforms(save);
  return picks;
}
