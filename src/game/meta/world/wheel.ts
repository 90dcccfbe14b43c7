// The wheel that a won Mutation Showdown spins. The win is booked with an open spin, and claiming it pays and
// closes it in one step, so that no prize is lost or paid twice, whatever happens to the screen.
import { pickOne, type Random } from '../../core/chance';
import { type SpeciesId, speciesOfRarity } from '../../rules/creatures';
import { eggFullFallback, grant } from '../../rules/economy';
import { addCreature, addEgg, nestsFull } from '../collection/eggs';
import { type Refusal, refuse } from '../collection/outcome';
import type { Currency, Reward, SaveRecord } from '../save-record';

interface Sector {
  color: string;
  weight: number;
}

export type WheelSlice = Sector &
  (
    | { gives: Currency; amount: number }
    | { gives: 'egg'; rarity: 'common' | 'rare' }
    | { gives: 'creature'; rarity: 'epic' }
  );

export interface WheelPrize {
  ok: true;
  idx: number;
  /** The currencies that were paid; for an egg, only when the nests were full. */
  reward?: Reward;
  /** The species in the egg, or of the new creature, and those it was drawn from. */
  reveal?: { sp: SpeciesId; pool: SpeciesId[] };
}

/** Clockwise, and in the order of the draw. */
export const WHEEL_SLICES: readonly WheelSlice[] = [
  { gives: 'dna', amount: 100, color: '#22c55e', weight: 12 },
  { gives: 'coins', amount: 1000, color: '#ca8a04', weight: 10 },
  { gives: 'dna', amount: 50, color: '#4ade80', weight: 14 },
  { gives: 'gems', amount: 200, color: '#6366f1', weight: 10 },
  { gives: 'coins', amount: 300, color: '#eab308', weight: 14 },
  { gives: 'gems', amount: 100, color: '#818cf8', weight: 11 },
  { gives: 'gems', amount: 72, color: '#0ea5e9', weight: 8 },
  { gives: 'coins', amount: 200, color: '#f97316', weight: 13 },
  { gives: 'egg', rarity: 'common', color: '#84cc16', weight: 3 },
  { gives: 'egg', rarity: 'rare', color: '#d946ef', weight: 1 },
  { gives: 'dna', amount: 50, color: '#10b981', weight: 11 },
  { gives: 'creature', rarity: 'epic', color: '#ef4444', weight: 0.001 },
];
export const WHEEL_TOTAL = WHEEL_SLICES.reduce((sum, { weight }) => sum + weight, 0);

export function earnSpin(save: Pick<SaveRecord, 'wheelSpins'>): void {
  save.wheelSpins = (save.wheelSpins ?? 0) + 1;
}

export function claimSpin(save: SaveRecord, now: number, chance: Random): WheelPrize | Refusal<'noSpin'> {
  if (!save.wheelSpins) return refuse('noSpin');
  save.wheelSpins -= 1;
  const idx = pickWheelSlice(chance);
  return { ok: true, idx, ...pay(save, WHEEL_SLICES[idx], now, chance) };
}

export function pickWheelSlice(chance: Random): number {
  const draw = chance() * WHEEL_TOTAL;
  let passed = 0;
  for (const [index, { weight }] of WHEEL_SLICES.entries()) {
    passed += weight;
    if (draw < passed) return index;
  }
  return 0;
}

function pay(
  save: SaveRecord,
  slice: WheelSlice,
  now: number,
  chance: Random,
): Pick<WheelPrize, 'reward' | 'reveal'> {
  if ('amount' in slice) return payCurrencies(save, { [slice.gives]: slice.amount });
  if (slice.gives === 'egg' && nestsFull(save)) return payCurrencies(save, eggFullFallback(slice.rarity));
  const pool = speciesOfRarity(slice.rarity);
  const sp = pickOne(chance, pool);
  if (slice.gives === 'egg') addEgg(save, sp, now);
  else addCreature(save, sp);
  return { reveal: { sp, pool } };
}

function payCurrencies(save: SaveRecord, reward: Reward): { reward: Reward } {
  grant(save, reward);
  return { reward };
}
