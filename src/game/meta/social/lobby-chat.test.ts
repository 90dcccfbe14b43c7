/*
 * These tests pin down the order in which phrases are found and suggested, and when someone counts
 * as typing. The tracker is fed made-up times instead of a real clock, so its limits can be
 * checked to the millisecond.
 */
import { expect, it } from 'vitest';
import { availablePresets, searchPresets, suggestedPresets, TypingTracker } from './lobby-chat';

const idsOf = (presets: readonly { id: string }[]) => presets.map(({ id }) => id).join(' ');

it('finds phrases by their start, their words, their keywords and their category, in that order', () => {
  expect(idsOf(searchPresets(availablePresets([]), ' Thanks'))).toBe(
    'thanks_help thanks_playing good_you no_thanks thank_you no_problem',
  );
  expect(idsOf(searchPresets(availablePresets(['no_way']), 'no'))).toBe('no no_thanks no_problem i_know');
});

it('suggests what fits the moment, then what was sent lately', () => {
  const suggested = suggestedPresets(
    availablePresets(['wow']),
    'ready',
    ['wow', 'lets_go', 'gone', 'haha'],
    10,
  );
  // Nothing disabled or unknown gets in: `wow` is missing although it was sent last. `lets_go`
  // both fits and is recent, so it appears once, among the fitting ones.
  expect(idsOf(suggested)).toBe(
    'good_luck lets_go grab_shards stick_together follow_me save_super hide_bushes im_ready haha',
  );
});

it('shows someone typing for nine seconds after their mark changed, unless they send or stop', () => {
  const tracker = new TypingTracker();
  const marks = (ann: number, bob: number) => new Map(Object.entries({ ann, bob }));
  tracker.update(marks(5, 0), 0);
  expect(tracker.typing(0)).toEqual([]);
  tracker.update(marks(6, 7), 1000);
  // Both marks changed at 1000, so 8999 ms later they still count and 9000 ms later they don't.
  expect([tracker.typing(9999), tracker.typing(10_000)]).toEqual([['ann', 'bob'], []]);
  tracker.heard('ann');
  // Ann's mark is still 6, so sending keeps her hidden; Bob's 0 removes him.
  tracker.update(marks(6, 0), 2000);
  expect(tracker.typing(2000)).toEqual([]);
});
