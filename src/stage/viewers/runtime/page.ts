// What every viewer's page does with the windows around it. One opened by itself has no host, and hears nothing.
import type { WebGLRenderer } from 'three';
import { type ViewerMessage, viewerMessageOf } from '../protocol/envelope';

export const hostOfPage = (): Window | null => (window.parent === window ? null : window.parent);

export function hearHost(hear: (message: ViewerMessage) => void, kind?: string): void {
  const host = hostOfPage();
  window.addEventListener('message', (event) => {
    const message = viewerMessageOf(event, host, kind);
    if (message) hear(message);
  });
}

/** A browser has only so many contexts, and would keep this one until it collects the page. */
export function loseContextOnLeaving(renderer: Pick<WebGLRenderer, 'forceContextLoss'>): void {
  window.addEventListener('pagehide', ({ persisted }) => persisted || renderer.forceContextLoss());
}
