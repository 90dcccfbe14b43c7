// The app page: menus, save and the way into a match. `app/README.md` tells the order of its start.

import { catchUncaughtFailures } from '../base/backend/client-errors';
import { connectPage } from '../base/platform/page-services';
import { bringBackSave } from '../base/save';
import { loadLanguage } from '../base/texts/language';
import { toast } from '../base/ui/overlays';
import { byId, rootHasClass } from '../base/ui/page';
import { render } from '../base/ui/redraw';
import { startBackgroundWork } from './app/background';
import { boot } from './app/boot';
import { adaptToDevice } from './app/device-layout';
import { loadSounds } from './app/music';
import { installPageServices } from './app/services';
import { openSplash } from './app/splash';

async function startApp(): Promise<void> {
  // Without its styles, or cut before its end, the page could not be used. It says by itself what to do.
  if (rootHasClass('mv-load-failed') || rootHasClass('mv-load-again') || !byId('toast')) return;
  connectPage();
  catchUncaughtFailures(toast);
  adaptToDevice();
  const splash = openSplash();
  try {
    await Promise.all([loadLanguage(render), bringBackSave()]);
    installPageServices();
    await boot();
  } finally {
    await splash.lift();
  }
  loadSounds();
  startBackgroundWork();
}

void startApp();
