/*
 * Opens the ends of a Santa match for the tour: a lost and a won one, both seen by an elf, and the
 * closing card by itself. The results get a payout made up here from the real reward rules, so
 * nothing has to be played first.
 */
import { leadCreature } from '../../../base/save';
import type { Tour } from '../../../base/ui/testing/tour';
import { randomStream } from '../../../game/core/rng';
import { rewardFor, rollPresent } from '../../../game/meta/seasons/santa';
import { showClosingCard, showSantaResult } from './results';

const time = '2026-12-15T12:00Z';
/**
 * No party, so the closing card shows its again button.
 */
const ways = { close() {}, again() {} };

/** As one of the elves. */
function showEnd(outcome: 'santa' | 'elves'): void {
  const earned = rewardFor(outcome, false);
  // The same seed at each opening, so the presents do not change between runs.
  const chance = randomStream(3);
  const paid = {
    earned,
    presents: Array.from({ length: earned.presents }, () => rollPresent(chance)),
    oldTro: 650,
    newTro: 650 + earned.tro,
    seasonXp: 5,
    creatureXp: 20,
  };
  const result = { outcome, iAmSanta: false, kills: 0, santaName: 'Maximiliana Wombat' };
  showSantaResult(result, { ...paid, creature: leadCreature() ?? undefined }, ways);
}

export const TOUR: Tour = {
  'santa-coal': { time, open: () => showEnd('santa'), waitsFor: '#arAgain' },
  'santa-presents': { time, open: () => showEnd('elves'), waitsFor: '#arAgain' },
  'santa-closing': { time, open: () => showClosingCard(ways) },
};
