// A reward arriving in the wallet. It is in the save before: nothing here pays, and nothing is lost if it is cut short.
import { Lifetime } from '../../../base/platform/lifetime';
import { countUp, flashScreen, haptic, reducedMotion, sfxPlay } from '../../../base/ui/feel';
import { confetti, PARTY_COLOURS } from '../../../base/ui/feel/confetti';
import { type Content, elementOf, html, type Markup } from '../../../base/ui/html';
import { render } from '../../../base/ui/navigation';
import { type Layer, openLayer } from '../../../base/ui/overlays';
import { findAll } from '../../../base/ui/page';
import { funFlags } from '../../../game/core/flags';
import { clamp } from '../../../game/core/numbers';
import { t } from '../../../game/core/texts';
import type { GiftTier } from '../../../game/meta/progression/rewards';
import type { Reward } from '../../../game/meta/save-record';
import {
  type Amount,
  amountIconHTML,
  amountText,
  announceClaim,
  centreOf,
  gainText,
  type Point,
  shownAmounts,
  wantsFireworks,
} from './effects';
import { type Delivery, floatIcons, holdForDelivery } from './flights';
import { MOMENTS, type MomentSize, momentSize } from './plans';
import { queueTurn } from './queue';

interface ClaimMoment {
  reward: Reward;
  /** What was tapped. */
  from?: Element | null;
  /** "legendary" opens a card to collect; the words below are for that card. */
  tier?: GiftTier;
  /** How many things were claimed together. */
  count?: number;
  title?: string;
  sub?: string;
  eyebrow?: string;
  picture?: Content;
}

const SECOND_SOUND_MS = 160;
const STACK = { leaveMs: 320, reducedMs: 1200, marginPx: 12, confettiMs: 1600 };
const CARD = { iconPx: 44, confettiMs: 2600 };

/** Draws the page again itself: call it straight after the commit. */
export function playClaim(moment: ClaimMoment): void {
  const amounts = shownAmounts(moment.reward);
  // The first time, the player can have gone on while this code was still on its way.
  const isLate = moment.from?.isConnected === false;
  const from = centreOf(moment.from) ?? middleOfScreen();
  const size = momentSize(moment.reward, moment.tier, moment.count);
  const deliver = holdForDelivery(moment.reward);
  render();
  if (!amounts.length) return;
  if (size === 'big') queueCard(moment, amounts, deliver);
  else if (isLate) {
    deliver(undefined, size);
    announceClaim(amounts.map(amountText));
  } else playStack(amounts, size, from, deliver);
}

/** For the road, the pass, the trade and the calendar. */
export function showGain(reward: Reward, from?: Element | null): void {
  if (funFlags.on('claimRoad')) playClaim({ reward, from });
  else {
    floatIcons(reward, centreOf(from) ?? middleOfScreen());
    render();
  }
}

/** The first sound at once, a second one a moment later. */
export function playSounds([first, second]: readonly string[], lifetime: Lifetime): void {
  sfxPlay(first, { vol: 0.8 });
  if (second) lifetime.after(SECOND_SOUND_MS, () => sfxPlay(second, { vol: 0.6 }));
}

/** Counts every `[data-amount]` in `root` up from nothing. */
export function countAmounts(root: Element, ms: number, lifetime: Lifetime): void {
  for (const number of findAll('[data-amount]', root)) {
    lifetime.add(countUp(number, { from: 0, to: Number(number.dataset.amount), ms, format: gainText }));
  }
}

function playStack(amounts: Amount[], size: MomentSize, from: Point, deliver: Delivery): void {
  const { countMs, holdMs, heroPx } = MOMENTS[size];
  const lifetime = new Lifetime('claim.stack');
  const stack = elementOf(
    html`<div class="clm-stack clm-${size}" aria-hidden="true">${amounts.map((gain) => amountHTML(gain, heroPx))}</div>`,
  );
  lifetime.add(() => stack.remove());
  const shown = lifetime.child();
  const leave = () => {
    shown.end();
    const lastArrival = deliver(from, size);
    stack.classList.toggle('clm-out', !reducedMotion());
    lifetime.after(reducedMotion() ? STACK.reducedMs : Math.max(STACK.leaveMs, lastArrival), () =>
      lifetime.end(),
    );
  };
  shown.after(reducedMotion() ? 0 : countMs + holdMs, leave);
  // Whoever goes on at once has seen it, and must not find it lying over what comes next.
  const goOn = () => {
    if (!shown.ended) leave();
    stack.remove();
  };
  // The click that brought it is still on its way.
  lifetime.after(0, () => lifetime.listen(document, 'click', goOn, { capture: true }));
  document.body.append(stack);
  const [halfWidth, height] = [stack.offsetWidth / 2 + STACK.marginPx, stack.offsetHeight];
  stack.style.left = `${clamp(from.x, halfWidth, innerWidth - halfWidth)}px`;
  stack.style.top = `${clamp(from.y - height / 3, height, innerHeight - height / 2)}px`;
  celebrate(stack, amounts, size, lifetime);
}

function queueCard(moment: ClaimMoment, amounts: Amount[], deliver: Delivery): void {
  let button: Point | undefined;
  const collect = (layer: Layer) => {
    button = centreOf(layer.el.querySelector('#clmCollect'));
    sfxPlay('shard', { vol: 0.6 });
    layer.close();
  };
  const content = (layer: Layer) => html`<div class="clm-card">
    <div class="burst">${moment.picture ?? amountIconHTML(amounts[0].kind, MOMENTS.big.heroPx)}</div>
    <div class="clm-card-words">
      ${moment.eyebrow && html`<p class="kicker">${moment.eyebrow}</p>`}
      <h2 class="clm-stamp">${moment.title ?? t('claim.moment.title')}</h2>
      ${moment.sub && html`<p class="title">${moment.sub}</p>`}
      <div class="row-x">${amounts.map((gain) => amountHTML(gain, CARD.iconPx))}</div>
      <button type="button" id="clmCollect" class="btn yes" @click=${() => collect(layer)}>${t('claim.moment.collect')}</button>
    </div>
  </div>`;
  const open = () => {
    const layer = openLayer({
      id: 'clmCard',
      className: 'clm-scene',
      content,
      isStill: true,
      onBack: collect,
    });
    celebrate(layer.el, amounts, 'big', layer.lifetime);
    return layer;
  };
  queueTurn({ open, isPatient: true, done: () => deliver(button, 'big') });
}

function celebrate(root: Element, amounts: Amount[], size: MomentSize, lifetime: Lifetime): void {
  const { sounds, countMs, confetti: count } = MOMENTS[size];
  playSounds(sounds, lifetime);
  haptic('success');
  announceClaim(amounts.map(amountText));
  countAmounts(root, countMs, lifetime);
  if (!count || !wantsFireworks()) return;
  flashScreen(PARTY_COLOURS[0]);
  const isBig = size === 'big';
  confetti({
    colors: PARTY_COLOURS,
    count,
    fireworks: isBig,
    ms: isBig ? CARD.confettiMs : STACK.confettiMs,
  });
}

function amountHTML({ kind, amount }: Amount, size: number): Markup {
  return html`<span class="clm-amount">${amountIconHTML(kind, size)}<b data-amount=${amount}></b></span>`;
}

function middleOfScreen(): Point {
  return { x: innerWidth / 2, y: innerHeight * 0.45 };
}
