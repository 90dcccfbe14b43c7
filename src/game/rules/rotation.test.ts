/*
 * Checks the day arithmetic of the event rotation and the folding of stake tiers in a mode list.
 * Times are plain millisecond counts from the epoch, passed in as arguments, so no clock needs
 * faking. One test sets a feature flag through withFlags, which disconnects it when that test
 * finishes.
 */
import { describe, expect, it } from 'vitest';
import { EVENT_PERIOD_MS as DAY, featuredEvent, formatEndsIn, isModeAvailable, nextEvent } from './rotation';
import { collapse, stakeLabelKey } from './stakes';
import { withFlags } from './testing/flags';

describe('the event of the day', () => {
  it('turns at UTC midnight', () => {
    expect([-1, 0, DAY, 2 * DAY].map((now) => featuredEvent(now).mode)).toEqual([
      'livingarena',
      'bushwar',
      'elementwar',
      'livingarena',
    ]);
    expect(featuredEvent(DAY - 1)).toMatchObject({ name: 'Bush War', msLeft: 1 });
    expect(nextEvent(5).startsAt).toBe(DAY);
    expect((['bushwar', 'elementwar', 'quick'] as const).map((mode) => isModeAvailable(mode, 0))).toEqual([
      true,
      false,
      true,
    ]);
  });

  it('leaves out an event that is switched off', () => {
    withFlags({ livingArena: false });
    // With two events left, day 2 falls on position 0.
    expect(featuredEvent(2 * DAY).mode).toBe('bushwar');
    expect(
      (['livingarena', 'elementwar'] as const).map((mode) => isModeAvailable(mode, 0, { allModes: true })),
    ).toEqual([false, true]);
  });

  it('rounds its time left up', () => {
    expect([0, 1, 59_000, 3_600_000, 3_600_001].map(formatEndsIn)).toEqual(['0M', '1M', '1M', '1H', '2H']);
  });
});

describe('stakes', () => {
  const [quick, heist, elite] = ['quick', 'heist', 'elite'].map((mode) => ({ mode, icon: `${mode}-icon` }));

  it('fold two or more tiers into one entry', () => {
    // The empty slot stays, and elite leaves its place after heist to join quick's entry.
    expect(collapse([null, quick, heist, elite])).toMatchObject([
      null,
      { mode: '__showdown', icon: 'quick-icon', tiers: [quick, elite] },
      heist,
    ]);
    const single = [quick, heist];
    // A single tier is not folded: toBe asks for the very same array.
    expect(collapse(single)).toBe(single);
    expect(['ranked', 'heist'].map(stakeLabelKey)).toEqual(['modes.stakes.trophy', '']);
  });
});
