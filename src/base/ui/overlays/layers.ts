// Everything that covers the screen is a layer: a modal dialog in an element of its own. Layers stack; only the top
// one can be reached, and when it closes the focus goes back to where it was.
import { Listeners } from '../../../game/core/listeners';
import { setFields } from '../../../game/core/records';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { type End, Lifetime } from '../../platform/lifetime';
import { fitLabels } from '../feel/fit-labels';
import { reducedMotion } from '../feel/motion';
import { type Content, renderInto } from '../html';
import { classes } from '../page';
import { onRender } from '../redraw';
import { keepSight } from '../taps/sights';
import { focusInside, keepTabInside } from './focus';

export interface LayerOptions {
  /** Drawn again at every `render`, like a screen. */
  content(layer: Layer): Content;
  id?: string;
  className?: string;
  /** The accessible name, when the content has no heading. */
  label?: string;
  /** Among equals, the later layer lies on top. */
  level?: number;
  /** False ignores Back, Escape and taps beside the content. */
  dismissable?: boolean;
  /** Takes the place of closing on Back, Escape and taps beside the content. */
  onBack?(layer: Layer): void;
  /** Drawn once only, for content that a timeline then moves by hand. */
  isStill?: boolean;
  afterRender?(layer: Layer): void;
  onClose?(): void;
}

export interface Layer {
  el: HTMLElement;
  /** Ends when the layer closes. */
  lifetime: Lifetime;
  /** Harmless when it is closed already. */
  close(): void;
  /** As Back would: closes it, if it lets itself be dismissed. */
  back(): void;
  /** Draws this layer alone. */
  redraw(): void;
}

/** Levels; the toast lies above them all. */
export const Z = { overlay: 1100, modal: 1200, sheet: 1300, toast: 1400 } as const;

const LEAVE_MS = 160;
/** What a layer puts out of reach, beside the layers below it. */
const PAGE = '#app, #bottomnav, body > .screen';

const stack: Layer[] = [];
const listeners = new Listeners('layer.listener');
let headingsNamed = 0;

export function openLayer(options: LayerOptions): Layer {
  const { dismissable = true, onBack } = options;
  keepSight();
  const el = newElement(options);
  const lifetime = new Lifetime(`layer.${options.id ?? 'dialog'}`);
  const focusedBefore = document.activeElement;
  const layer: Layer = { el, lifetime, close, back, redraw };

  function redraw(): void {
    if (lifetime.ended) return;
    renderInto(el, options.content(layer));
    nameDialog(el, options.label);
    fitLabels(el);
    options.afterRender?.(layer);
    if (layer === topLayer()) focusInside(el);
  }

  function back(): void {
    if (onBack) onBack(layer);
    else if (dismissable) close();
  }

  function close(): void {
    if (lifetime.ended) return;
    keepSight();
    const wasOnTop = layer === topLayer();
    lifetime.end();
    stack.splice(stack.indexOf(layer), 1);
    fadeOut(el);
    restack();
    if (wasOnTop) returnFocus(focusedBefore);
    attempt('layer.close', () => options.onClose?.());
    listeners.tell();
  }

  stack.push(layer);
  stack.sort((one, other) => Number(one.el.style.zIndex) - Number(other.el.style.zIndex));
  restack();
  listenToPlayer(layer);
  if (!options.isStill) lifetime.add(onRender(redraw));
  try {
    redraw();
  } catch (error) {
    // An empty layer would lock the page.
    close();
    throw error;
  }
  listeners.tell();
  return layer;
}

export function topLayer(): Layer | undefined {
  return stack.at(-1);
}

/** Before leading the player somewhere else entirely. Layers above `Z.sheet` are the game's own, and stay. */
export function closeLayers(): void {
  for (const layer of stack.toReversed()) if (Number(layer.el.style.zIndex) <= Z.sheet) layer.close();
}

/** Hears of every layer that has opened or closed. */
export function onLayersChange(listener: () => void): End {
  return listeners.add(listener);
}

function newElement({ id, className, level = Z.overlay }: LayerOptions): HTMLElement {
  const el = document.createElement('div');
  setFields(el, { className: classes('mv-layer', className), tabIndex: -1, ...(id && { id }) });
  el.setAttribute('role', 'dialog');
  el.setAttribute('aria-modal', 'true');
  el.style.zIndex = String(level);
  return document.body.appendChild(el);
}

/**
 * Only a press that began beside the content is a tap there: one may begin inside, as on a slider, and the press that
 * opened the layer, as on a map, may end when it is there already.
 */
function listenToPlayer({ el, lifetime, back }: Layer): void {
  let beganBeside = false;
  lifetime.listen(el, 'pointerdown', ({ target }) => {
    beganBeside = target === el;
  });
  const isTap = ({ target, detail }: MouseEvent) => target === el && (beganBeside || detail === 0);
  lifetime.listen(el, 'click', (event) => isTap(event) && back());
  lifetime.listen(el, 'keydown', (event) => keepTabInside(el, event));
}

function nameDialog(el: HTMLElement, label?: string): void {
  const heading = label ? null : el.querySelector('h1, h2, h3');
  if (heading) {
    heading.id ||= `layer-heading-${++headingsNamed}`;
    el.setAttribute('aria-labelledby', heading.id);
  } else {
    el.removeAttribute('aria-labelledby');
    el.setAttribute('aria-label', label ?? t('ui.modal.dialog'));
  }
}

function restack(): void {
  for (const element of document.querySelectorAll(PAGE)) element.toggleAttribute('inert', stack.length > 0);
  for (const layer of stack) layer.el.toggleAttribute('inert', layer !== topLayer());
}

function returnFocus(focusedBefore: Element | null): void {
  if (focusedBefore instanceof HTMLElement) focusedBefore.focus({ preventScroll: true });
  const below = topLayer()?.el ?? document.querySelector<HTMLElement>('#screen > :not([hidden])');
  const isPlaced = document.activeElement?.closest('#bottomnav') && !topLayer();
  if (below && !isPlaced) focusInside(below);
}

/** What fades is no dialog any more. A layer with an id or a viewer goes at once: its successor may need them. */
function fadeOut(el: HTMLElement): void {
  const remove = () => {
    renderInto(el, null);
    el.remove();
  };
  el.removeAttribute('role');
  el.toggleAttribute('inert', true);
  el.classList.add('mv-leaving');
  if (reducedMotion() || !el.animate || el.querySelector('iframe') || el.id) remove();
  else el.animate({ opacity: 0 }, { duration: LEAVE_MS }).finished.then(remove, remove);
}
