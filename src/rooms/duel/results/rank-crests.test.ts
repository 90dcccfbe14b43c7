/*
 * Draws the crest of each rank and checks that none holds a broken value and that no two are alike
 * once their colours are taken out.
 */
import { expect, it } from 'vitest';
import { RANKS, rankOf } from '../../../game/meta/rank-ladder';
import { rankCrestSvg } from './rank-crests';

const COLOURS = /(#|crest-)[0-9a-f]+/g;

it('draws each rank a crest that is told apart without colour', () => {
  const crests = RANKS.map(({ min }) => rankCrestSvg(rankOf(min)));
  expect(crests.filter((crest) => /NaN|undefined/.test(crest))).toEqual([]);
  expect(new Set(crests.map((crest) => crest.replace(COLOURS, ''))).size).toBe(RANKS.length);
});
