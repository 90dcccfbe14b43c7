// What a ranked match is worth.
import { MASTER_RP, PLATINUM_RP } from './ladder';

export const RP_BAND_THRESHOLD = 100;
export const RP_DELTA = {
  beatStronger: 28,
  beatEqual: 20,
  beatWeaker: 14,
  loseStronger: -10,
  loseEqual: -20,
  loseWeaker: -26,
} as const;

/** The higher the rank, the less a bot counts and the longer the search for a person. */
const BRACKETS = [
  { from: MASTER_RP, botScale: 0.25, botWaitMs: 25_000 },
  { from: PLATINUM_RP, botScale: 0.5, botWaitMs: 12_000 },
];
const LOWEST_BRACKET = { botScale: 1, botWaitMs: 5000 };

export function rpDelta(rp: number, rivalRp: number, won: boolean): number {
  const lead = rivalRp - rp;
  const band = Math.abs(lead) <= RP_BAND_THRESHOLD ? 'Equal' : lead > 0 ? 'Stronger' : 'Weaker';
  return RP_DELTA[`${won ? 'beat' : 'lose'}${band}`];
}

export function botRpDelta(rp: number, botRp: number, won: boolean): number {
  return Math.round(rpDelta(rp, botRp, won) * botRpScale(rp));
}

export const botRpScale = (rp: number): number => bracketOf(rp).botScale;
export const botFallbackMs = (rp: number): number => bracketOf(rp).botWaitMs;

function bracketOf(rp: number) {
  return BRACKETS.find(({ from }) => rp >= from) ?? LOWEST_BRACKET;
}
