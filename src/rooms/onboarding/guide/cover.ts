// Hides the lobby for the moment in which the game changes screens by itself, so that nothing there is tapped.
import { waitingHTML } from '../../../base/ui/navigation/stand-ins';
import { openLayer } from '../../../base/ui/overlays';
import { t } from '../../../game/core/texts';

const LOOK_EVERY_MS = 100;

export function coverUntil(isOver: () => boolean, longestMs: number): void {
  if (isOver()) return;
  const cover = openLayer({
    className: 'f2-cover',
    label: t('boot.splash.preparing-creatures'),
    dismissable: false,
    content: waitingHTML,
  });
  cover.lifetime.every(LOOK_EVERY_MS, () => isOver() && cover.close());
  cover.lifetime.after(longestMs, cover.close);
}
