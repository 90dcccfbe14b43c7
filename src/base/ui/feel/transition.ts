// The full-screen loading overlay in the colours of the season, and the small loading pieces for other markup.
import { esc } from '../../../game/core/escape';
import { t } from '../../../game/core/texts';
import { assetUrl } from '../../platform/assets';
import { classes, elementOrNew, rootHasClass } from '../page';
import { reducedMotion } from './motion';

export interface TransitionContent {
  /** Path of the backdrop; the season's when absent. */
  art?: string;
  kicker?: string;
  title?: string;
  sub?: string;
  spinner?: boolean;
  spinnerSize?: string;
  /** Added as it is, after the rest. */
  html?: string;
}

export interface TransitionOptions extends TransitionContent {
  /** An overlay with this id is rebuilt rather than doubled. */
  id?: string;
  className?: string;
  z?: number;
  motes?: boolean;
  onTap?: () => void;
}

export interface Transition {
  el: HTMLElement;
  body: HTMLElement;
  set(patch: TransitionContent): void;
  close(ms?: number): void;
}

const BACKDROPS = {
  s2: 'assets/loading/blizzardvault.jpg',
  fall: 'assets/loading/splash-fall.webp',
  '': 'assets/loading/verdant.jpg',
};
const MOTE_COUNT = 9;
const FADE_MS = 320;

export const MVTransition = { art, season, spinner, loadingHTML, kickerHTML, overlay };

const removals = new WeakMap<Element, ReturnType<typeof setTimeout>>();

function season(): keyof typeof BACKDROPS {
  if (rootHasClass('s2-festive')) return 's2';
  return rootHasClass('mv-fall') ? 'fall' : '';
}

function art(name?: string): string {
  return name ? `assets/loading/${name}.jpg` : BACKDROPS[season()];
}

function spinner(size?: string): string {
  return `<span class="${classes('tkit-spin', size)}" role="progressbar" aria-label="${esc(t('ui.loading.label'))}"></span>`;
}

function loadingHTML(text = t('ui.loading.text')): string {
  return `<div class="tkit-loading">${spinner('sm')}<span>${esc(text)}</span></div>`;
}

function kickerHTML(text: string): string {
  return `<div class="tkit-kicker"><i></i><span>${esc(text)}</span><i></i></div>`;
}

function overlay(options: TransitionOptions = {}): Transition {
  const el = elementOrNew(options.id);
  clearTimeout(removals.get(el));
  el.className = classes('tkit', options.className);
  if (options.z !== undefined) el.style.zIndex = String(options.z);
  el.onpointerdown = options.onTap ?? null;
  el.innerHTML = `<div class="tkit-shade"></div>${options.motes === false ? '' : motesHTML()}`;
  const backdrop = el.insertBefore(document.createElement('div'), el.firstChild);
  const body = el.appendChild(document.createElement('div'));
  backdrop.className = 'tkit-art';
  body.className = 'tkit-body';
  body.innerHTML = bodyHTML(options);
  loadBackdrop(backdrop, options.art ?? art());
  let closed = false;
  return {
    el,
    body,
    set(patch) {
      if (patch.art) loadBackdrop(backdrop, patch.art);
      body.innerHTML = bodyHTML({ ...options, ...patch });
    },
    close(ms = FADE_MS) {
      if (closed) return;
      closed = true;
      el.classList.add('tkit-out');
      removals.set(
        el,
        setTimeout(() => el.remove(), ms),
      );
    },
  };
}

function bodyHTML(content: TransitionContent): string {
  return [
    content.kicker && kickerHTML(content.kicker),
    content.title && `<div class="tkit-title">${esc(content.title)}</div>`,
    content.sub && `<div class="tkit-sub">${esc(content.sub)}</div>`,
    content.spinner === false ? '' : spinner(content.spinnerSize),
    content.html,
  ].join('');
}

function loadBackdrop(layer: HTMLElement, path: string): void {
  const image = new Image();
  image.onload = () => {
    layer.style.backgroundImage = `url("${image.src}")`;
    layer.classList.add('tkit-in');
  };
  image.onerror = () => {
    if (path !== BACKDROPS['']) loadBackdrop(layer, BACKDROPS['']);
  };
  image.src = assetUrl(path);
}

function motesHTML(): string {
  if (reducedMotion()) return '';
  const motes = Array.from({ length: MOTE_COUNT }, (_, index) => {
    const timing = `--d:${(8 + (index % 4) * 1.7).toFixed(1)}s;--dl:${(1.1 * index).toFixed(1)}s`;
    const drift = (30 + 6 * index) * (index % 2 ? -1 : 1);
    return `<i style="left:${(6 + 11 * index) % 96}%;${timing};--dx:${drift}px"></i>`;
  });
  return `<div class="tkit-motes" aria-hidden="true">${motes.join('')}</div>`;
}
