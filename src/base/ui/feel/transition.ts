// The full-screen loading overlay in the colours of the season, and the small loading pieces for other markup.
import { setFields } from '../../../game/core/records';
import { t } from '../../../game/core/texts';
import { assetUrl } from '../../platform/assets';
import { type Content, html, type Markup, renderInto } from '../html';
import { rootHasClass } from '../page';
import { reducedMotion } from './motion';

interface TransitionContent {
  /** Path of the backdrop; the season's when absent. */
  art?: string;
  kicker?: string;
  title?: string;
  sub?: string;
  /**
   * Shown unless this is false; leaving it out keeps the spinner.
   */
  spinner?: boolean;
  /** Shown after the rest. */
  more?: Content;
}

interface Transition {
  el: HTMLElement;
  /**
   * Changes only the fields given; the others stay as they were last set.
   */
  set(patch: TransitionContent): void;
  close(): void;
}

const BACKDROPS = {
  winter: 'assets/loading/blizzardvault.jpg',
  autumn: 'assets/loading/splash-fall.webp',
  plain: 'assets/loading/verdant.jpg',
};
const MOTE_COUNT = 9;
const FADE_MS = 320;

export function spinnerHTML(size?: 'sm'): Markup {
  return html`<span class="tkit-spin ${size}" role="progressbar" aria-label=${t('ui.loading.label')}></span>`;
}

export function loadingHTML(text = t('ui.loading.text')): Markup {
  return html`<div class="tkit-loading">${spinnerHTML('sm')}<span>${text}</span></div>`;
}

export function kickerHTML(text: string): Markup {
  return html`<div class="tkit-kicker"><i></i><span>${text}</span><i></i></div>`;
}

/**
 * The winter class is asked first, so it wins when the root has both.
 */
export function seasonBackdrop(): string {
  if (rootHasClass('s2-festive')) return BACKDROPS.winter;
  return rootHasClass('mv-fall') ? BACKDROPS.autumn : BACKDROPS.plain;
}

export function openTransition(first: TransitionContent = {}): Transition {
  const el = document.body.appendChild(setFields(document.createElement('div'), { className: 'tkit' }));
  // A copy, because later patches are written into it and the caller's object must stay as it was.
  // Opened with a title and then patched with a sub, the overlay shows both.
  const content = { ...first };
  renderInto(el, overlayHTML(content));
  return {
    el,
    set: (patch) => renderInto(el, overlayHTML(setFields(content, patch))),
    // The element stays in the page for another 320 ms with its closing class, and only then is
    // removed.
    close() {
      el.classList.add('tkit-out');
      setTimeout(() => el.remove(), FADE_MS);
    },
  };
}

function overlayHTML({
  art = seasonBackdrop(),
  kicker,
  title,
  sub,
  spinner = true,
  more,
}: TransitionContent): Markup {
  return html`<img class="tkit-art" src=${assetUrl(art)} data-fb=${assetUrl(BACKDROPS.plain)} alt="" @load=${fadeIn}>
    <div class="tkit-shade"></div>
    ${!reducedMotion() && motesHTML()}
    <div class="tkit-body">
      ${kicker && kickerHTML(kicker)}
      ${title && html`<div class="tkit-title">${title}</div>`}
      ${sub && html`<div class="tkit-sub">${sub}</div>`}
      ${spinner && spinnerHTML()}${more}
    </div>`;
}

/**
 * The class comes only once the picture has loaded, so a slow backdrop is not marked as ready too
 * early.
 */
function fadeIn({ target }: Event): void {
  if (target instanceof Element) target.classList.add('tkit-in');
}

/**
 * Everything is worked out from the index, not from chance, so each redraw through set gives the
 * motes the same styles.
 */
function motesHTML(): Markup {
  const motes = Array.from({ length: MOTE_COUNT }, (_, index) => {
    // Durations run through 8.0, 9.7, 11.4 and 13.1 seconds and then repeat, while delays grow by
    // 1.1 seconds: the mote at index 5 gets 9.7 and 5.5.
    const timing = `--d:${(8 + (index % 4) * 1.7).toFixed(1)}s;--dl:${(1.1 * index).toFixed(1)}s`;
    // Even indexes drift one way and odd ones the other, each further than the last: 30, -36, 42,
    // up to 78 pixels.
    const drift = (30 + 6 * index) * (index % 2 ? -1 : 1);
    return html`<i style="left:${(6 + 11 * index) % 96}%;${timing};--dx:${drift}px"></i>`;
  });
  return html`<div class="tkit-motes" aria-hidden="true">${motes}</div>`;
}
