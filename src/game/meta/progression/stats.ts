// The lifetime counters that missions are measured against, and the trophies each creature has won itself.
import { own } from '../../core/own';
import type { CreatureRecord, SaveRecord } from '../save-record';

/**
 * What begins with `sanc` is asked only of those who have a sanctuary; what lies behind another door needs a line in
 * `hasPlaceFor`. Of a ranked match only the trophies count.
 */
export type LifeStat =
  | 'battles'
  | 'wins'
  | 'top3'
  | 'kos'
  | 'trophies'
  | 'trained'
  | 'explores'
  | 'dailyClaimed'
  | 'sancCollect'
  | 'sancAssign'
  | 'sancUpgrade'
  | 'sancLand'
  | 'sancPlace'
  | 'sancDnaEarned'
  | 'sancClear';

interface CountedMatch {
  won: boolean;
  /** Only Showdowns have a podium. */
  onPodium?: boolean;
  /** The battle itself was counted before it had come to an end. */
  isKnown?: boolean;
  kills: number;
  /** The change of the player's trophies. */
  tro: number;
  creature?: Pick<CreatureRecord, 'uid'>;
}

type Counted = Pick<SaveRecord, 'lifeStats'>;

export function statOf(save: Counted, stat: LifeStat): number {
  return own(save.lifeStats ?? {}, stat) ?? 0;
}

/** A counter only grows: lost trophies add nothing. Every other stat counts 1 unless it is told more. */
export function bumpStat(save: Counted, stat: LifeStat, amount = 0): void {
  const gain = stat === 'trophies' ? amount : amount || 1;
  save.lifeStats = { ...save.lifeStats, [stat]: statOf(save, stat) + Math.max(0, gain) };
}

/** All that one match adds to the counters. The results list them again (`missionsChip`). */
export function countMatch(save: SaveRecord, match: CountedMatch): void {
  const { won, onPodium, isKnown, kills, tro, creature } = match;
  if (!isKnown) bumpStat(save, 'battles');
  if (won) bumpStat(save, 'wins');
  if (onPodium) bumpStat(save, 'top3');
  if (kills > 0) bumpStat(save, 'kos', kills);
  bumpStat(save, 'trophies', tro);
  if (creature) trackCreatureTrophies(save, creature, tro);
}

/** Returns the creature's total before and after; it never falls below 0. */
export function trackCreatureTrophies(
  save: Pick<SaveRecord, 'creatureTrophies' | 'creatureFinishes'>,
  { uid }: Pick<CreatureRecord, 'uid'>,
  change: number,
): { before: number; after: number } {
  const before = own(save.creatureTrophies ?? {}, uid) ?? 0;
  const after = Math.max(0, before + change);
  if (change) save.creatureTrophies = { ...save.creatureTrophies, [uid]: after };
  if (change > 0) {
    const finishes = own(save.creatureFinishes ?? {}, uid) ?? 0;
    save.creatureFinishes = { ...save.creatureFinishes, [uid]: finishes + 1 };
  }
  return { before, after };
}
