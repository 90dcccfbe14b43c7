import { leadCreature } from '../../../base/save';
import type { Tour } from '../../../base/ui/testing/tour';
import { rewardFor } from '../../../game/meta/seasons/santa';
import { showClosingCard, showSantaResult } from './results';

const time = '2026-12-15T12:00Z';
const ways = { close() {}, again() {} };

function showCoal(): void {
  const paid = {
    earned: rewardFor('santa', false),
    presents: [],
    oldTro: 650,
    newTro: 640,
    seasonXp: 5,
    creatureXp: 20,
  };
  const result = { outcome: 'santa', iAmSanta: false, kills: 0, santaName: 'Maximiliana Wombat' } as const;
  showSantaResult(result, { ...paid, creature: leadCreature() ?? undefined }, ways);
}

export const TOUR: Tour = {
  'santa-coal': { time, open: showCoal, waitsFor: '#arAgain' },
  'santa-closing': { time, open: () => showClosingCard(ways) },
};
