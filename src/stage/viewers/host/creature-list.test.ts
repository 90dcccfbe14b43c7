// @vitest-environment happy-dom
import { beforeAll, expect, it, vi } from 'vitest';
import { elementOf, html } from '../../../base/ui/html';
import { lend } from '../../../base/ui/testing/app-page';
import type { SpeciesId } from '../../../game/rules/creatures';
import { firstImage } from '../testing/host-page';
import { list3d } from './creature-list';

/**
 * `vi.mock` is lifted above the imports, so its factory can use this value only if it is hoisted
 * too.
 */
const player = vi.hoisted(() => ({ lead: { uid: 'c2' } }));
vi.mock('../../../base/save', () => ({ leadCreature: () => player.lead, displayName: () => '"Rumbo"' }));

const scrolled = vi.fn();
// Replaced for all elements, so that scrolls can be counted. The count runs on across calls of
// `show`.
beforeAll(() => void Object.assign(HTMLElement.prototype, { scrollIntoView: scrolled }));

/**
 * Renders a new list, mounts it and returns the id of the card in focus.
 */
function show(ids: string[], refresh = false): string | undefined {
  const cards = ids.map((id) => `<div class="crx-card" data-creature="${id}"><b></b></div>`).join('');
  document.body.innerHTML = `<div class="crx crx-3d"><div class="crx-grid">${cards}</div></div>`;
  list3d.mount(document.body, { refresh });
  return document.querySelector<HTMLElement>('.is-focus')?.dataset.creature;
}

it('focuses the remembered card, else the lead, else the first; only a fresh visit scrolls', () => {
  // The order matters, as the module remembers its focus between calls. First nothing is
  // remembered, so the lead c2 wins. Then neither the remembered c2 nor the lead has a card, so
  // the first one, c3, is taken. Last, the remembered c3 beats the lead c2, and the refresh leaves
  // the count at two scrolls.
  expect([show(['c1', 'c2']), show(['c3', 'c4']), show(['c2', 'c3'], true)]).toEqual(['c2', 'c3', 'c3']);
  expect(scrolled).toHaveBeenCalledTimes(2);
});

it('gives a card its still, or leaves the art that the screen brought', () => {
  lend({ MVStill: { hasModel: (sp: SpeciesId) => sp === 'voltfox', art: () => 'best' } });
  const artOf = (sp: 'voltfox' | 'krakling') => {
    const art = list3d.artHTML({ uid: 'c1', sp, lvl: 9, xp: 0, stage: 2 }, html`<img src="painted">`);
    document.body.replaceChildren(elementOf(art));
    const image = firstImage();
    return { src: image.getAttribute('src'), alt: image.alt, ...image.dataset };
  };
  // The alt text shows that quotes in a name come through the attribute whole. The stage is a
  // string because `dataset` holds strings.
  expect(artOf('voltfox')).toEqual({
    src: 'best',
    alt: '"Rumbo"',
    sp: 'voltfox',
    st: '2',
  });
  expect(artOf('krakling')).toEqual({ src: 'painted', alt: '' });
});
