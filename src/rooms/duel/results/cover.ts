// Marks the match view as covered while the results' backdrop hides it, so that it can stop drawing.
import { byId } from '../../../base/ui/page';

const MARK = 'mv-under-results';

let endWatch: (() => void) | undefined;

export function coverGameUnderResults(host: HTMLElement, backdrop: HTMLImageElement | null): void {
  endWatch?.();
  const game = byId('game');
  if (!game || !backdrop) return;
  const isShowing = () => host.style.display !== 'none' && backdrop.isConnected;
  const mark = () => game.classList.toggle(MARK, isShowing());
  const observer = new MutationObserver(() => isShowing() || endWatch?.());
  endWatch = () => {
    observer.disconnect();
    backdrop.removeEventListener('load', mark);
    game.classList.remove(MARK);
    endWatch = undefined;
  };
  observer.observe(host, { attributes: true, attributeFilter: ['style'], childList: true });
  if (backdrop.complete && backdrop.naturalWidth) mark();
  else backdrop.addEventListener('load', mark);
}
