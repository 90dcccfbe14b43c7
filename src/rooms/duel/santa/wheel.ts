// The wheel that names Santa before a Zuzud Oduvavur. It only lands on the seat that it is given.
import './santa.css';
import { haptic, reducedMotion, sfxPlay } from '../../../base/ui/feel';
import { drawing, html, type Markup } from '../../../base/ui/html';
import { type Layer, openLayer, Z } from '../../../base/ui/overlays';
import { plusMinus } from '../../../game/core/chance';
import { clamp01 } from '../../../game/core/numbers';
import { t } from '../../../game/core/texts';
import { faceDrawing, fittingsDrawing, POINTER_DRAWING, SLICE_COLOURS } from './wheel-art';

/**
 * Opens a layer with a disc that turns until the given seat is under the pointer, then tells the
 * outcome and closes. The resting angle is settled once, before anything is drawn, because the
 * labels are turned for it and the spin ends on it. When the spin's time is up it calls `reveal`,
 * which redraws the words, lets the player leave and starts the closing timer. Closing leads to
 * `onDone` through the layer's `onClose`.
 */
interface SantaWheelRequest {
  names: readonly string[];
  santa: number;
  mySlot: number;
  /** Runs once, however the wheel is closed. */
  onDone(): void;
}

const MS = { spin: 4300, tapsFrom: 450, reveal: 2300, pointerKick: 160 };
const FEWEST_TURNS = 5;

export function showSantaWheel(request: SantaWheelRequest): void {
  const { names, santa, mySlot, onDone } = request;
  // Negative, because the disc turns back by the seat's distance from slice 0. With 4 names, seat
  // 2 has its middle at 2.5 / 4, so the disc rests at -0.625 turn, give or take the variation
  // within the slice.
  const restsAt = -(santa + 0.5 + plusMinus(Math.random, 0.25)) / names.length;
  const art = { face: drawing(faceDrawing(names.length, santa)), fittings: drawing(fittingsDrawing()) };
  let isRevealed = false;
  let mayLeave = false;
  const layer = openLayer({
    className: 'santa-wheel-ov',
    level: Z.sheet,
    label: t('render.santa.aria'),
    onBack: leave,
    onClose: onDone,
    content: () => html`<div class="sw-wheel ${isRevealed && 'revealed'}" aria-hidden="true">
        <div class="sw-face">${art.face}${names.map((_, seat) => labelHTML(request, seat, restsAt))}</div>
        ${art.fittings}<span class="sw-pointer">${drawing(POINTER_DRAWING)}</span>
      </div>
      <div class="sw-words">
        <h2 class="sw-title">${t('render.santa.title')}</h2>
        <p class="sw-reveal" aria-live="polite">${isRevealed && revealHTML(request)}</p>
      </div>`,
  });

  function leave(): void {
    // Back and click both come here, and are ignored until the outcome has been up for
    // `MS.tapsFrom`. A tap during the spin can't skip it.
    if (mayLeave) layer.close();
  }

  function reveal(): void {
    isRevealed = true;
    layer.redraw();
    haptic(santa === mySlot ? 'success' : 'heavy');
    sfxPlay('callout');
    layer.lifetime.after(MS.tapsFrom, () => {
      mayLeave = true;
    });
    layer.lifetime.after(MS.reveal, layer.close);
  }

  layer.lifetime.listen(layer.el, 'click', leave);
  spin(layer, names.length, restsAt, reveal);
}

/** Angles are in turns. A timer ends it, so that a hidden page still starts its match with the others. */
function spin({ el, lifetime }: Layer, slices: number, restsAt: number, onRest: () => void): void {
  const turnTo = (angle: number) => el.style.setProperty('--turned', `${angle}turn`);
  const turns = FEWEST_TURNS + Math.floor(2 * Math.random());
  const startedAt = performance.now();
  let slice: number | undefined;
  const stop = lifetime.frames(() => {
    // `turns` is whole, so it doesn't change the slice at rest. The power slows the end: at half
    // the time 0.5 ** 4 = 0.0625 is left, of 5 turns 0.3125.
    const angle = restsAt - turns * (1 - clamp01((performance.now() - startedAt) / MS.spin)) ** 4;
    const passing = Math.floor(-angle * slices);
    turnTo(angle);
    // The first frame has no slice before it and stays silent. A frame that passes several slices
    // ticks once.
    if (passing !== (slice ?? passing)) tick(el);
    slice = passing;
  });
  lifetime.after(reducedMotion() ? 0 : MS.spin, () => {
    // With reduced motion the timer fires long before `MS.spin` is over, and a later frame would
    // turn the disc away from its rest.
    stop();
    turnTo(restsAt);
    onRest();
  });
}

function tick(root: HTMLElement): void {
  sfxPlay('ui_tap');
  haptic('light');
  root.querySelector('.sw-pointer')?.animate?.({ rotate: ['-26deg', '0deg'] }, MS.pointerKick);
}

/** A name that comes to rest on the left half is turned over, so that none is read upside down. */
function labelHTML({ names, mySlot }: SantaWheelRequest, seat: number, restsAt: number): Markup {
  const middle = (seat + 0.5) / names.length;
  // Judged at rest, not at the start: with 4 names and a rest of -0.625, seat 1 ends at 0.375 -
  // 0.625 = -0.25 turn, on the left.
  const isOnLeft = Math.sin((middle + restsAt) * 2 * Math.PI) < 0;
  const isPale = SLICE_COLOURS[seat % SLICE_COLOURS.length] === SLICE_COLOURS[1];
  return html`<span class="sw-label ${isOnLeft && 'over'} ${isPale && 'pale'} ${seat === mySlot && 'mine'}" style="rotate:${middle - 0.25}turn">
    <b>${names[seat] || t('render.santa.player', { n: seat + 1 })}</b>
  </span>`;
}

function revealHTML({ names, santa, mySlot }: SantaWheelRequest): Markup {
  if (santa === mySlot) return html`<b>${t('render.santa.you')}</b>${t('render.santa.youBody')}`;
  const name = names[santa] || t('render.santa.player', { n: santa + 1 });
  return html`<b>${t('render.santa.other', { name })}</b>${t('render.santa.otherBody')}`;
}
