/*
 * Checks the pay of three event modes as plain figures, before any save is touched. Each pair of
 * outcome flags is merged into a summary, and the pay is compared with fixed numbers. Chance
 * enters as a constant function, so the limit for gems can be met from both sides.
 */
import { expect, it } from 'vitest';
import { bushWarPay, heistPay, mutationPay } from './event-pay';

const OUTCOMES = {
  win: { won: true, draw: false },
  draw: { won: false, draw: true },
  loss: { won: false, draw: false },
};

// One deed of each sort brings 30 + 12 + 10 = 52 coins, so a win with 2 kills makes 180 + 40 + 52
// = 272. The draw must lie below 0.45: at 0.45 itself the `gems` key is absent.
it.each([
  ['win', 0.44, { tro: 23, reward: { coins: 272, xp: 105, dna: 14, gems: 5 }, seasonXp: 40, creatureXp: 86 }],
  ['win', 0.45, { tro: 23, reward: { coins: 272, xp: 105, dna: 14 }, seasonXp: 40, creatureXp: 86 }],
  ['draw', 0, { tro: 0, reward: { coins: 92, xp: 20 }, seasonXp: 10, creatureXp: 51 }],
  ['loss', 0, { tro: -5, reward: { coins: 106, xp: 27 }, seasonXp: 6, creatureXp: 46 }],
] as const)('a heist %s with a draw of %f', (outcome, draw, pay) => {
  const summary = {
    ...OUTCOMES[outcome],
    kills: 2,
    deeds: { caps: 1, returns: 1, carrierKOs: 1 },
    score: { mine: 1, theirs: 1 },
  };
  expect(heistPay(summary, () => draw)).toEqual({ outcome, kills: 2, ...pay });
});

it.each([
  ['win', 7, 3, { tro: 4, reward: { coins: 156, xp: 76 }, seasonXp: 30 }],
  ['draw', 4, 4, { tro: 0, reward: { coins: 40, xp: 15 }, seasonXp: 8 }],
  ['loss', 2, 5, { tro: -3, reward: { coins: 50, xp: 20 }, seasonXp: 5 }],
] as const)('a bush war %s at %i to %i', (outcome, myTeamKills, theirKills, pay) => {
  expect(bushWarPay({ ...OUTCOMES[outcome], myTeamKills, theirKills, myKills: 2 })).toMatchObject(pay);
});

it('a mutation match pays trophies by place and no currency', () => {
  const pays = [1, 4, 5, 10].map((place) =>
    mutationPay({ won: place === 1, place, kills: 3, winnerName: '', total: 10 }),
  );
  expect(pays.map(({ tro, seasonXp, reward }) => [tro, seasonXp, reward])).toEqual([
    [20, 20, {}],
    [14, 5, {}],
    [-2, 5, {}],
    [-12, 5, {}],
  ]);
});
