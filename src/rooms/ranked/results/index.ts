// The end of a ranked match: the points moment, then the summary. It only shows; the match code brings the card's look.

import type { Lifetime } from '../../../base/platform/lifetime';
import { countUp, isLowQuality, reducedMotion } from '../../../base/ui/feel';
import { answerWhenCalm } from '../../../base/ui/feel/calm';
import { confetti, PARTY_COLOURS } from '../../../base/ui/feel/confetti';
import { html } from '../../../base/ui/html';
import { type Layer, openDialog, openLayer } from '../../../base/ui/overlays';
import { findAll } from '../../../base/ui/page';
import { rich } from '../../../base/ui/rich-text';
import { setFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { attachEmblem } from '../../../stage/viewers/host/emblem-host';
import { signed } from '../screens/pieces';
import { summaryHTML } from './card';
import { PointsMoment } from './moment';
import { climbOf, type RankedResult } from './types';

/**
 * Shows the result as a card in a full layer, and unless motion is reduced plays the points moment
 * on a curtain above it first. The card is built at once but stays hidden until the moment's
 * lifetime ends; then the curtain fades and revealCard starts the card's own animations. While the
 * moment exists the back action is a tap on it, afterwards it leaves. Leaving fades the card,
 * closes the layer and then calls onLeave.
 */
const COUNT = { firstAtMs: 570, staggerMs: 90, ms: 900 };
const CONFETTI = { usual: { count: 130, fireworks: true }, low: { count: 70, fireworks: false }, ms: 2400 };
const PEDESTAL_PRIORITY = 3;
const CURTAIN_FADE_MS = 450;
const CARD_FADE_MS = 250;

export function showRankedResults(result: RankedResult, onLeave: (playsAgain: boolean) => void): void {
  let moment: PointsMoment | undefined;
  /** The first answer counts. */
  function leave(playsAgain: boolean): void {
    // The class doubles as the flag: without it a second press within the 250 ms fade would call
    // onLeave twice.
    if (layer.el.classList.contains('is-leaving')) return;
    layer.el.classList.add('is-leaving');
    layer.lifetime.after(CARD_FADE_MS, () => {
      layer.close();
      onLeave(playsAgain);
    });
  }
  const layer = openLayer({
    id: 'rk-results',
    className: 'mv-full',
    label: t('ranked.results.aria'),
    isStill: true,
    // leave reads `layer`, which has no value until openLayer returns, so the card may call it
    // from its buttons but not while it is being built.
    content: () => summaryHTML(result, leave),
    // `moment` is looked up at each press, so the same action skips, then ends the moment, and
    // later leaves without playing again.
    onBack: () => (moment ? moment.tap() : leave(false)),
  });
  const [card] = findAll('.ar-modal', layer.el);
  if (reducedMotion()) {
    revealCard(layer.lifetime, card, result);
    return;
  }
  // A lifetime of its own lets the moment end while the layer stays open.
  const life = layer.lifetime.child();
  const curtain = layer.el.appendChild(setFields(document.createElement('div'), { className: 'rk-curtain' }));
  // Hidden this way the card keeps its layout. A hidden element cannot take focus, so revealCard
  // clears this before it focuses the card.
  card.style.visibility = 'hidden';
  moment = new PointsMoment(life, curtain, result);
  // The constructor has already drawn the moment, so its button is there to take the focus.
  curtain.querySelector('button')?.focus();
  life.add(() => {
    moment = undefined;
    // The moment can also end because the whole layer does, and then there is no card left to
    // reveal.
    if (layer.lifetime.ended) return;
    // During the fade the curtain still covers the card; inert keeps it from catching clicks or
    // focus.
    curtain.inert = true;
    layer.lifetime.after(CURTAIN_FADE_MS, () => curtain.remove());
    revealCard(layer.lifetime, card, result);
  });
}

/**
 * A ghost duel has no points to show, so a plain dialog with one closing button is enough. The
 * name goes in as a value of the template, not as part of the translated text.
 */
export function showGhostResult(won: boolean, ghostName: string): void {
  const name = html`<b>${ghostName}</b>`;
  const content = ({ close }: Layer) => html`<span class="kicker">${t('ranked.ghost.title')}</span>
    <p class="mv-confirm-sub">${rich(won ? 'ranked.ghost.won' : 'ranked.ghost.lost', { name })}</p>
    <button type="button" class="btn primary" @click=${close}>${t('ranked.ghost.continue')}</button>`;
  const title = t(won ? 'ranked.ghost.victory' : 'ranked.ghost.defeat');
  openDialog({ id: 'rk-ghost', className: 'mv-question', label: t('ranked.ghost.aria'), title, content });
}

function revealCard(life: Lifetime, card: HTMLElement, result: RankedResult): void {
  const isStill = reducedMotion();
  const { to, isNewTier } = climbOf(result);
  card.style.visibility = '';
  card.focus({ preventScroll: true });
  answerWhenCalm(card.querySelector('.arActions'), life);
  const { results } = MV;
  if (results) {
    life.add(results.watchPlates(card));
    life.add(results.cancelReveal);
    results.runReveal(card, isStill);
  }
  const emblem = attachEmblem(card.querySelector('.arEmblem'), to.tierName);
  life.add(() => emblem?.destroy());
  attempt('ranked.pedestal', () => attachPedestal(card, result.won, isStill));
  if (isStill) return;
  // Each figure starts a little after the one before: the third (place 2) waits 570 + 2 * 90 = 750
  // ms and is done at 1650 ms.
  for (const [place, number] of findAll('[data-amount]', card).entries()) {
    const count = { from: 0, to: Number(number.dataset.amount), ms: COUNT.ms, format: signed };
    life.after(COUNT.firstAtMs + COUNT.staggerMs * place, () => life.add(countUp(number, count)));
  }
  const burst = CONFETTI[isLowQuality() ? 'low' : 'usual'];
  // A win that reached a new tier had its largest burst in the moment, so the card adds none.
  if (result.won && !isNewTier) life.add(confetti({ ...burst, colors: PARTY_COLOURS, ms: CONFETTI.ms }));
}

function attachPedestal(card: HTMLElement, won: boolean, isStill: boolean): void {
  const art = card.querySelector<HTMLImageElement>('.arCreatureImg');
  // A card without a creature image gets no pedestal.
  if (!art) return;
  MV.viewers?.releaseAll('results creature', ['egg', 'explore', 'pedestal-pool']);
  MV.MVPedestal?.attach(art, {
    key: 'results',
    pri: PEDESTAL_PRIORITY,
    reaction: won ? 'win' : 'loss',
    waitForAnimation: !isStill,
  });
}
