// What a rank has unlocked stays unlocked, so the card remembers the most trophies that the trainer ever had.
import type { SaveRecord } from '../save-record';

export function peakTrophies({ card, trophies }: SaveRecord): number {
  return Math.max(card.peak, trophies);
}

/** Call where trophies may have risen. It reaches storage with the next save. */
export function notePeak(save: SaveRecord): void {
  save.card.peak = peakTrophies(save);
}
