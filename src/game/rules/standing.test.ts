/*
 * Pins the thresholds of two trophy ladders: the four mastery titles of a species and the
 * open-ended creature tiers. Calls go through the exported objects, which also hold functions that
 * their modules do not export by name, such as tierCrossed and progress. The last cases match a
 * fielded creature against a list by form and level.
 */
import { describe, expect, it } from 'vitest';
import { SPECIES_IDS } from './creatures';
import { mastery } from './mastery';
import { creatureTiers } from './tiers';

describe('mastery', () => {
  it('has 184 different titles', () => {
    const titles = SPECIES_IDS.flatMap((sp) => [0, 1, 2, 3].map((tier) => mastery.titleAtTier(sp, tier)));
    // Four titles for each species: 184 means 46 species with no title repeated.
    expect(new Set(titles).size).toBe(184);
    // A null title fails the match too, so it would show up in this list.
    expect(titles.filter((title) => !title?.match(/^[A-Z][\w -]+$/))).toEqual([]);
  });

  it('goes by thresholds', () => {
    expect([249, 250, 1000, 5000].map(mastery.tierIndexForTrophies)).toEqual([-1, 0, 3, 3]);
    expect([undefined, 249, 750].map((trophies) => mastery.titleFor('blazelion', trophies))).toEqual([
      'Rumbo Cub',
      null,
      'Inferno Monarch',
    ]);
    expect([mastery.tierCrossed(240, 760)?.id, mastery.tierCrossed(250, 300)]).toEqual(['bronze', null]);
    expect(mastery.nextTierInfo('voltfox', 600)).toMatchObject({
      tierIndex: 2,
      trophiesNeeded: 750,
      prevTrophies: 500,
      pct: 40,
    });
    expect(mastery.nextTierInfo('voltfox', 1000)).toBeNull();
  });

  it('never shows an equipped tier that is not reached', () => {
    expect(
      [
        [800, 5],
        [800, -1],
        [800, Number.NaN],
        [100, 1],
      ].map(([trophies, tier]) => mastery.resolveEquippedTier(trophies, tier)),
    ).toEqual([2, 0, 2, -1]);
  });
});

describe('creature tiers', () => {
  it('count on past Rainbow', () => {
    // Steps are 250 wide up to 1000, then 1000 wide: 999 gives 3, 1000 gives 3 + 1, and 2999 gives
    // 3 + 2.
    expect([-5, 'x', 999, 1000, 2999].map(creatureTiers.milestone)).toEqual([0, 0, 3, 4, 5]);
    expect(creatureTiers.progress(1500)).toMatchObject({
      next: { id: 'rainbow', rainbows: 2 },
      need: 2000,
      pct: 50,
    });
  });

  it('wait for their celebration', () => {
    // 800 trophies reach 3, but c1 is recorded as seen only up to 1; c2 has no record and shows
    // what it reached.
    expect(
      ['c1', 'c2'].map((uid) => creatureTiers.shownMilestone({ tierSeen: { c1: 1 } }, uid, 800)),
    ).toEqual([1, 3]);
  });

  it.each([
    [
      'the one of that level',
      [
        [3, 10],
        [4, 20],
      ],
      10,
    ],
    ['the only one of that form', [[9, 30]], 30],
    [
      'none among several of other levels',
      [
        [8, 30],
        [9, 30],
      ],
      null,
    ],
    [
      'none where twins disagree',
      [
        [3, 10],
        [3, 11],
      ],
      null,
    ],
  ])('find a fielded creature: %s', (_case, rows, trophies) => {
    const list = rows.map(([lvl, tro]) => ({ sp: 'voltfox', lvl, tro }));
    // The prismatic one shares species and level, yet its 99 must not count, since prism belongs
    // to the form.
    expect(
      creatureTiers.fieldedTro([...list, { sp: 'voltfox', lvl: 3, prism: 1, tro: 99 }], {
        sp: 'voltfox',
        lvl: 3,
      }),
    ).toBe(trophies);
  });
});
