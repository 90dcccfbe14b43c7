// The page-wide services, each started by itself so that one failure does not take the others along.
import { installHaptics } from '../../base/platform/haptics';
import { followAppState } from '../../base/platform/native-bridge';
import { listenToDevicePower } from '../../base/platform/power';
import { S } from '../../base/save';
import { installImageFallbacks } from '../../base/ui/art/image-cache';
import { installTapFeel } from '../../base/ui/feel/tap-feel';
import { installMenus } from '../../base/ui/install';
import { a11y } from '../../base/ui/settings/accessibility';
import { applyStoredVolumes } from '../../base/ui/settings/volume';
import { attempt } from '../../game/core/report';

/**
 * Calls a table of installers one after another in the order written, each through attempt under a
 * name made from its key, such as boot.power. A further service needs only an entry here that can
 * be called without arguments.
 */
const SERVICES = {
  appState: followAppState,
  power: listenToDevicePower,
  // Only an explicit false turns haptics off, so a save without the field has them on.
  haptics: () => installHaptics(() => S.haptics !== false),
  accessibility: a11y.apply,
  volumes: applyStoredVolumes,
  images: installImageFallbacks,
  menus: installMenus,
  tapFeel: installTapFeel,
};

export function installPageServices(): void {
  for (const [name, install] of Object.entries(SERVICES)) attempt(`boot.${name}`, install);
}
