// The fields of the save that the economy reads and writes, and the switches it obeys.
import { funFlags } from '../../core/flags';
import { finiteOr } from '../../core/numbers';

/** The save record, or a parsed copy of it. A missing or broken number counts as 0, a level as 1. */
export interface Ledger {
  trophies?: number;
  wins?: number;
  losses?: number;
  matchesPlayed?: number;
  seasonXp?: number;
  coins?: number;
  gems?: number;
  dna?: number;
  xp?: number;
  lvl?: number;
  /** The highest trainer level whose gems the trophy road has paid. */
  roadLvlPaid?: number;
  oneRoadV1?: boolean;
  peakRankIdx?: number;
  dailyCaps?: DailyCaps;
}

interface DailyCaps {
  /** Local day number. */
  day: number;
  counts: Record<string, number>;
}

/** A creature's progress; its XP accrues in fractions. */
export interface Trainee {
  xp?: number;
  lvl?: number;
}

/** With one road, the trainer level follows trophies and trainer XP is ignored. */
export function oneRoadOn(): boolean {
  return funFlags.on('oneRoad');
}

export function rankedLadderOn(): boolean {
  return funFlags.on('rankedLadder');
}

export function rankedFoldOn(): boolean {
  return oneRoadOn() && !rankedLadderOn();
}

export function amountOf(value: unknown): number {
  return finiteOr(value, 0);
}

export function levelOf(holder: Trainee): number {
  return amountOf(holder.lvl) || 1;
}
