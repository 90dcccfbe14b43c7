// The hosts of the creature viewer. The app page loads this once its lobby is up: until then the stills stand in.
import { installCreatureList } from './host/creature-list';
import { installEvolutionHost } from './host/evolution-host';
import { installPedestalHost } from './pedestal';

export function installViewerHosts(): void {
  installPedestalHost();
  installEvolutionHost();
  installCreatureList();
  window.dispatchEvent(new Event('mv3d-host-ready'));
}
