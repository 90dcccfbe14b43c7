// Lets the 3D view build its islands while the player looks at the lobby, so that the map opens on a finished world.
import { S } from '../../../base/save';
import { currentView, onNavigate, type ViewName } from '../../../base/ui/navigation';

/** The lobby's own creature and pictures come first. */
const AFTER_MS = 5000;

export async function warmUpBehindLobby(): Promise<void> {
  // It keeps itself from devices that are weak or short of power.
  const { sanctuary3d } = await import('../../../stage/viewers/host/sanctuary-host');
  const warmAt = (view: ViewName) => {
    if (view === 'home' && S.sancMap?.facilities.length) sanctuary3d.warm(AFTER_MS);
  };
  onNavigate(warmAt);
  warmAt(currentView());
}
