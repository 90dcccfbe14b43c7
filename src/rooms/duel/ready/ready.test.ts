// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { renderInto } from '../../../base/ui/html';
import { findAll } from '../../../base/ui/page';
import { lend } from '../../../base/ui/testing/app-page';
import { createReadyPanel, type ReadyFacts } from '.';
import { tipsFor } from './tips';

// One panel is used for all the draws, because the sound and the kept number depend on what the
// draw before left behind.
it('fills its seats across the teams, sounds for a newcomer, and pulses a number once', () => {
  const play = vi.fn();
  // Lent before the first draw, so that a sound made there would be counted too.
  lend({ sfx: { play } });
  const panel = createReadyPanel({ sp: 'voltfox' });
  const draw = (facts: ReadyFacts) => {
    renderInto(document.body, panel.html({ seats: 4, groups: [3, 3], ...facts }));
    panel.afterRender(document.body);
    return document.querySelector('.ready-count > b');
  };
  expect(draw({ filled: 2, countdown: 0 })).toBeNull();
  // Two groups of 3 offer six places, but with 4 seats the second group keeps one.
  expect(findAll('.ready-group').map((group) => findAll('.ready-seat', group).length)).toEqual([3, 1]);
  expect(play).not.toHaveBeenCalled();
  // `toBe` compares identity: two draws with the same number must give the same element, or the
  // number would pop in again.
  expect(draw({ filled: 3, countdown: 3 })).toBe(draw({ filled: 3, countdown: 3 }));
  // The first draw with 3 filled sounds, and the second finds no new seat lit, which leaves one
  // call.
  expect([findAll('.ready-seat.on').length, play.mock.calls.length]).toEqual([3, 1]);
  renderInto(document.body, null);
});

it('has a tip about the type only inside the ring of types', () => {
  expect(tipsFor({ sp: 'blazelion', name: 'Leo' })).toContain(
    'Leo is Fire: strong against Nature, careful around Shadow.',
  );
  // This type has no place in the ring, so its tip is dropped from the list.
  expect(tipsFor({ sp: 'frostbear' }).filter((tip) => tip.includes('strong against'))).toEqual([]);
});
