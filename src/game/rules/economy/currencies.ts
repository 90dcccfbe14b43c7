// What the player can earn and spend.

export const CURRENCIES = ['coins', 'gems', 'dna'] as const;
export type Currency = (typeof CURRENCIES)[number];

/** The former currency, which older saves still hold. */
export const GEMS_PER_CRYSTAL = 12;

/** A missing or zero amount adds nothing. */
export interface Reward {
  coins?: number;
  gems?: number;
  dna?: number;
  xp?: number;
}
