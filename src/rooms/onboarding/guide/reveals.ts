// The small card that names what has just opened. The lean guide has none: a mark on the tab says it.

import type { Lifetime } from '../../../base/platform/lifetime';
import { haptic } from '../../../base/ui/feel';
import { elementOf, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { iconImageHTML } from '../../../base/ui/markup';
import { followLink, menusAreShown } from '../../../base/ui/navigation';
import { topLayer } from '../../../base/ui/overlays';
import { screenIsFree } from '../../../base/ui/unasked/free-screen';
import { takeTurn } from '../../../base/ui/unasked/prompts';
import { commaList } from '../../../game/core/lists';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import type { UnlockKey } from '../../../game/meta/onboarding/unlocks';
import { isLean, promptsTakeTurns } from '../needs';

const PRIORITY = 50;
const SHOWN_MS = 3200;
/**
 * Caps the pictures, not the names: a batch of seven keys shows five pictures while the aria-label
 * still lists all seven.
 */
const MOST_PICTURES = 5;
const PICTURE_SIZE = 44;
/**
 * A key without an entry falls back to `nav/` plus its own name, so 'shop' gets nav/shop. 'pass'
 * and 'prism' do not reach this table, since pictureHTML draws them as icons first.
 */
const PICTURES: Partial<Record<UnlockKey, string>> = {
  missions: 'home/missions',
  daily: 'home/daily',
  modes: 'mode/practice',
  events: 'home/event',
  ranked: 'mode/ranked',
};
/**
 * For these the key doubles as the link handed to followLink. A tap on a card for another key just
 * closes it.
 */
const LEADS_TO_ITS_VIEW: readonly UnlockKey[] = ['creatures', 'missions', 'shop', 'nursery', 'sanctuary'];

export function createReveals(lifetime: Lifetime) {
  const queue: UnlockKey[][] = [];
  let showing: Lifetime | undefined;

  // Queues batches, and one batch becomes one card. Three keys make a single batch of three while
  // prompts take turns, and three batches of one otherwise. An empty batch is not queued.
  function add(opened: UnlockKey[]): void {
    const isPointedAt = (key: UnlockKey) => key === 'world' || (key === 'creatures' && promptsTakeTurns());
    const keys = isLean() ? [] : opened.filter((key) => !isPointedAt(key));
    if (keys.length) queue.push(...(promptsTakeTurns() ? [keys] : keys.map((key) => [key])));
  }

  // Shows at most one batch per call, so it has to be called repeatedly to empty the queue. A call
  // that finds the screen taken leaves the queue as it was.
  function showNext(): void {
    // Stands before the early return so that a card already up gives way to a new layer, or to the
    // menus going, even when nothing else is queued.
    if (topLayer() || !menusAreShown()) showing?.end();
    // The turn is asked for last, so none is taken while there is nothing to show or no room to
    // show it.
    if (!queue.length || !screenIsFree() || !takeTurn('f2reveal', PRIORITY)) return;
    showing = lifetime.child();
    show(queue.shift() ?? [], showing);
  }

  // Before the first card there is no lifetime to ask, and that counts as ended: an empty queue is
  // then over at once.
  return { add, showNext, areOver: () => !queue.length && (showing?.ended ?? true) };
}

function show(keys: UnlockKey[], lifetime: Lifetime): void {
  const names = keys.map((key) => t(`ftue.unlock.${key}`));
  const [a, b] = names;
  // One name stands alone and two are joined by the pair text. From three on this is false, and
  // the card shows its kicker and pictures without a title.
  const label = names.length === 1 ? a : names.length === 2 && t('ftue.reveal.pair', { a, b });
  const follow = () => {
    lifetime.end();
    // The first key alone decides where the tap leads, even when the card names several.
    if (LEADS_TO_ITS_VIEW.includes(keys[0])) followLink(keys[0]);
  };
  const card =
    elementOf(html`<aside id="f2Reveal" class="panel" role="status" data-holds-screen data-may-overlap
      aria-label=${t('ftue.reveal.aria', { names: commaList(names) })} @click=${follow}>
    ${keys.slice(0, MOST_PICTURES).map(pictureHTML)}
    <span class="col-y"><span class="kicker">${t('ftue.new')}</span>${label && html`<b class="title">${label}</b>`}</span>
  </aside>`);
  document.body.append(card);
  // Removal hangs on the lifetime, so the timer, a tap and showNext all take the card away by the
  // same path.
  lifetime.add(() => card.remove());
  lifetime.after(SHOWN_MS, () => lifetime.end());
  haptic('success');
  MV.results?.cue('unlock_progress');
}

function pictureHTML(key: UnlockKey): Markup {
  if (key === 'pass' || key === 'prism') return icon(key === 'pass' ? 'star' : 'gems', PICTURE_SIZE);
  return iconImageHTML(PICTURES[key] ?? `nav/${key}`, PICTURE_SIZE);
}
