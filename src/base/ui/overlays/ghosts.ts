// Dialogs are hidden or replaced in one step, so a lifeless copy of the old one fades out in its place.
import { reducedMotion } from '../feel/motion';
import { findAll } from '../page';

const GHOST_MS = 220;
/** These would be copied blank, or start loading again. */
const UNCOPYABLE = 'canvas, video, iframe';

export function drawGhosts(
  host: HTMLElement,
  changes: MutationObserverInit,
  isShown: () => boolean,
  hasFadedItself: () => boolean,
): void {
  let wasShown = isShown();
  let previous = [...host.children];
  new MutationObserver(() => {
    const shown = isShown();
    const replaced = previous.length > 0 && previous.every((child) => !child.isConnected);
    if (wasShown && !shown && !hasFadedItself()) drawGhost(host, previous, 'mv-ov-ghost');
    if (wasShown && shown && replaced) {
      drawGhost(host, previous, 'mv-ov-ghost mv-ov-swap');
      for (const root of findAll('.modal', host)) root.dataset.swap = '1';
    }
    wasShown = shown;
    previous = [...host.children];
  }).observe(host, changes);
}

function drawGhost(host: HTMLElement, content: Element[], className: string): void {
  if (
    reducedMotion() ||
    content.some((child) => child.matches(UNCOPYABLE) || child.querySelector(UNCOPYABLE))
  )
    return;
  const ghost = document.createElement('div');
  ghost.className = `${host.className} ${className}`.trim();
  ghost.inert = true;
  ghost.ariaHidden = 'true';
  ghost.append(...content.map((child) => child.cloneNode(true)));
  // Ids inside an SVG name its gradients, which the copy still needs.
  for (const named of findAll('[id]', ghost)) if (!named.closest('svg')) named.removeAttribute('id');
  document.body.append(ghost);
  setTimeout(() => ghost.remove(), GHOST_MS);
}
