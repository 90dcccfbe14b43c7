// The living pedestal on the creature list's focus card. It lives only while the card is in view.

import { Lifetime } from '../../../base/platform/lifetime';
import { reducedMotion } from '../../../base/ui/feel/motion';
import { isSpeciesId } from '../../../game/rules/creatures';
import { stageLetter } from '../../kit3d/models/catalog';
import { type PedestalViewer, pedestal3d } from '../pedestal';

/**
 * The selector of a list that has the 3D card; it is exported for use outside this module.
 */
export const LIST = '.crx.crx-3d';

const KEY = 'crlist';
/**
 * With 12 repeats at 400 ms, a card keeps asking for about 4.8 seconds after its first try.
 */
const GO_LIVE = { afterMs: 300, againMs: 400, mostTries: 12, seenShare: 0.05 };
const UNDER_COPY_MS = 420;

/** From the first try to go live until the card retires. */
let spell: Lifetime | undefined;

export function followCard(card: HTMLElement, visit: Lifetime): void {
  const follow = (entries: IntersectionObserverEntry[]): void => {
    // Several crossings can arrive in one call, so only the newest entry counts.
    if (!entries.at(-1)?.isIntersecting) retire();
    else if (!spell) {
      // The spell is set before the first try, because `goLive` gives up at once when its own
      // spell is not the current one.
      spell = new Lifetime('viewer');
      goLive(card, spell, 0);
    }
  };
  visit.after(GO_LIVE.afterMs, () =>
    visit.keep(new IntersectionObserver(follow, { threshold: GO_LIVE.seenShare })).observe(card),
  );
}

export function retire(): void {
  spell?.end();
  spell = undefined;
  pedestal3d.release(null, KEY);
}

function goLive(card: HTMLElement, life: Lifetime, tries: number): void {
  const image = card.querySelector<HTMLImageElement>('img.crx-art[data-sp]');
  const sp = image?.dataset.sp;
  // This runs again after timers and image loads, so a card that has retired or begun a new spell
  // meanwhile must drop the old call here.
  if (spell !== life || !image?.isConnected || !isSpeciesId(sp)) return;
  if (!pedestal3d.supports(sp)) {
    if (pedestal3d.allowed() && tries < GO_LIVE.mostTries)
      life.after(GO_LIVE.againMs, () => goLive(card, life, tries + 1));
    return;
  }
  if (!image.complete) {
    // Waiting for the art is no failed try, so the count goes on unchanged.
    image.addEventListener('load', () => goLive(card, life, tries), { once: true });
    return;
  }
  const under = underCopyOf(image);
  const fallBack = (): void => {
    under.remove();
    card.classList.remove('is-live');
  };
  // Both ends are registered before `attach`, so a card that retires at any later moment loses its
  // copy and its class.
  life.add(fallBack);
  life.add(() => pedestal3d.release(image));
  const viewer = pedestal3d.attach(image, { key: KEY }, sp, stageLetter(Number(image.dataset.st)), fallBack);
  if (viewer) fadeIn(viewer, card, under, life);
  else fallBack();
}

/** Keeps the art in sight while the host hides the image and the frame fades in. */
function underCopyOf(image: HTMLImageElement): HTMLImageElement {
  const copy = document.importNode(image);
  copy.classList.add('crx-under');
  // The copy stands before the image, so with this attribute `goLive` would find the copy first.
  copy.removeAttribute('data-sp');
  copy.setAttribute('aria-hidden', 'true');
  image.before(copy);
  return copy;
}

function fadeIn(viewer: PedestalViewer, card: HTMLElement, under: HTMLElement, life: Lifetime): void {
  viewer.frame.style.transition = reducedMotion() ? 'none' : 'opacity .32s';
  const markLive = (): void => {
    card.classList.add('is-live');
    // The copy goes 420 ms after the signal, once the 320 ms fade is over; if it went sooner, the
    // card would look empty for a moment.
    life.after(UNDER_COPY_MS, () => under.remove());
  };
  document.addEventListener('mv-pedestal-live', markLive, { once: true });
  viewer.life.add(() => {
    document.removeEventListener('mv-pedestal-live', markLive);
    under.remove();
    card.classList.remove('is-live');
  });
}
