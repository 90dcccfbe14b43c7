// The shapes of the creature catalogue: the rows a designer writes and the entries the game reads.
import type { ElementId } from './data/elements';
import type { ShotShape } from './data/shot-shapes';

export type Rarity = 'common' | 'rare' | 'epic' | 'legend';
export type Stage = 0 | 1 | 2;
type AbilityEffect = 'dmg' | 'shield' | 'heal' | 'buff' | 'stun';
export type AimShape = 'cone' | 'wave' | 'ring' | 'fan' | 'self' | 'circle' | 'ring360' | 'line' | 'target';

export interface AbilityRow {
  readonly type: ElementId;
  readonly power: number;
  readonly effect: AbilityEffect;
}

export interface SpeciesRow {
  readonly type: ElementId;
  readonly rarity: Rarity;
  readonly em: string;
  /** Emoji of stages 1 and 2, where they differ from `em`. */
  readonly evolvedEm?: readonly [string, string];
  readonly baseHp: number;
  readonly baseAtk: number;
  /** The DNA paid to evolve into stages 1 and 2. */
  readonly dna: readonly [number, number];
  readonly starter?: true;
  /** A bred hybrid. */
  readonly breed?: true;
  /** Has a lore text. */
  readonly lore?: true;
  readonly abilities: readonly [AbilityRow, AbilityRow];
  readonly megaPower: number;
  readonly shot: ShotShape;
  readonly superAim: AimShape;
}

/** A name and a description, in the current language. */
export interface Described {
  readonly name: string;
  readonly desc: string;
}

export interface TypeEntry {
  readonly name: string;
  readonly color: string;
  readonly em: string;
}

export interface AbilityEntry extends AbilityRow, Described {}

export interface EvolvedForm {
  readonly name: string;
  readonly em: string;
  readonly dna: number;
}

export interface SpeciesEntry {
  readonly name: string;
  readonly type: ElementId;
  readonly em: string;
  readonly rarity: Rarity;
  readonly baseHp: number;
  readonly baseAtk: number;
  readonly evo: EvolvedForm;
  readonly evo2: EvolvedForm;
  readonly starter?: true;
  readonly breed?: true;
  readonly lore?: string;
  readonly ab: readonly [AbilityEntry, AbilityEntry];
}
