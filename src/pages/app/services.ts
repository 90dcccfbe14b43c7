// The page-wide services, each started by itself so that one failure does not take the others along.
import '../../base/ui/kit';
import { installHaptics } from '../../base/platform/haptics';
import { followAppState } from '../../base/platform/native-bridge';
import { listenToDevicePower } from '../../base/platform/power';
import { installImageFallbacks } from '../../base/ui/art/image-cache';
import { installBackButton } from '../../base/ui/back/back-button';
import { installSwipeBack } from '../../base/ui/back/swipe-back';
import { installTapFeel } from '../../base/ui/feel/tap-feel';
import { installNavigation } from '../../base/ui/navigation/install';
import { installOverlayHost } from '../../base/ui/overlays/host';
import { a11y } from '../../base/ui/settings/accessibility';
import { applyStoredVolumes } from '../../base/ui/settings/volume';
import { attempt } from '../../game/core/report';

const SERVICES = {
  appState: followAppState,
  power: listenToDevicePower,
  haptics: installHaptics,
  accessibility: a11y.apply,
  volumes: applyStoredVolumes,
  images: installImageFallbacks,
  overlay: installOverlayHost,
  navigation: installNavigation,
  tapFeel: installTapFeel,
  swipeBack: installSwipeBack,
  backButton: installBackButton,
};

export function installPageServices(): void {
  for (const [name, install] of Object.entries(SERVICES)) attempt(`boot.${name}`, install);
}
