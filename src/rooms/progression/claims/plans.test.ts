/*
 * Pins down the sizes of claim moments, the number of flying coins, and the order, size and length
 * of reveal beats. Each beat is turned into a short text of item count, rarity, pixels and
 * milliseconds, so a changed constant shows up as a readable difference.
 */
import { expect, it } from 'vitest';
import { flyCount, momentSize, planReveal, type RevealItem } from './plans';

const art = (kind: 'egg' | 'creature', more = {}): RevealItem => ({ kind, label: '', art: '', ...more });
const coins: RevealItem = { kind: 'coins', amount: 120 };

it('sizes a moment by what it holds', () => {
  const sizes = [
    momentSize({ coins: 50 }, 'rare'),
    momentSize({ gems: 5 }),
    momentSize({ coins: 50 }, undefined, 2),
    momentSize({ coins: 50 }, 'legendary'),
  ];
  expect(sizes).toEqual(['small', 'medium', 'medium', 'big']);
  // 47 and 48 lie on either side of a rounding step: 2 + log2(48) / 1.6 is about 5.49, 2 +
  // log2(49) / 1.6 about 5.51. The last amount runs into the cap of 12.
  expect([1, 4, 5, 47, 48, 1e9].map((amount) => flyCount(amount, 'big', false))).toEqual([3, 3, 4, 5, 6, 12]);
  expect([flyCount(50, 'small', false), flyCount(50, 'big', true)]).toEqual([5, 3]);
});

// In the last row four bulk eggs fill a fan: 84 - 3 × 8 = 60 is raised to 64 px, and 520 + 3 × 90
// gives 790 ms. The coins would fan too, but the group is full.
it.each([
  [
    'epic',
    [{ kind: 'gems', amount: 5 }, coins, { kind: 'dna', amount: 0 }],
    ['1 common 84 520', '1 epic 140 1050'],
  ],
  ['rare', [art('creature')], ['1 epic 140 1400 full']],
  ['legendary', [art('egg')], ['1 legendary 176 1850 full']],
  ['common', [...Array(4).fill(art('egg', { bulk: true })), coins], ['4 common 64 790', '1 common 84 520']],
] as const)('plans a %s reveal with the best last', (tier, items, expected) => {
  const beats = planReveal(items, tier, false);
  const told = beats.map(
    (beat) => `${beat.items.length} ${beat.rarity} ${beat.px} ${beat.ms}${beat.isFull ? ' full' : ''}`,
  );
  expect(told).toEqual(expected);
});
