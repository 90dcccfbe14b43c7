// The hosts of the creature and egg viewers. The app page loads this once its lobby is up: until then the stills stand in.
import { installEggHost } from './egg-host';
import { installCreatureList } from './host/creature-list';
import { installEvolutionHost } from './host/evolution-host';
import './host/sanctuary-host';
import { installPedestalHost } from './pedestal';

export function installViewerHosts(): void {
  installPedestalHost();
  installEvolutionHost();
  installCreatureList();
  installEggHost();
  window.dispatchEvent(new Event('mv3d-host-ready'));
}
