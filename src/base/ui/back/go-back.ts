// The one way back, for Escape, the phone's Back button, the edge swipe and every back button that is drawn.
import { withFields } from '../../../game/core/records';
import { attempt } from '../../../game/core/report';
import { nativeBridge } from '../../platform/native-bridge';
import { leaveScreen, menusAreShown } from '../navigation/navigate';
import { topLayer } from '../overlays/layers';

/** Closes the top layer, else leaves the screen. False at home. A match hears the button itself. */
export function goBack(): boolean {
  const layer = topLayer();
  layer?.back();
  return layer !== undefined || !menusAreShown() || leaveScreen();
}

export function installBackKeys(): void {
  document.addEventListener('keydown', (event) => {
    if (event.key === 'Escape' && !event.defaultPrevented && !event.repeat && !event.isComposing) goBack();
  });
  const app = nativeBridge()?.app;
  if (!app) return;
  // It never closes the app: at home it only minimises it.
  const pressBack = () => attempt('back.button', () => goBack() || app.minimize());
  app.onBackButton(pressBack);
  withFields(window, { __mvAndroidBack: pressBack });
}
