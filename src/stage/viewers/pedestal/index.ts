// `MVPedestal3D`: lays a living 3D creature over an art image. Screens go through the living pedestal, which asks here first.
import { funFlags } from '../../../game/core/flags';
import { register } from '../../../game/core/registry';
import type { SpeciesId } from '../../../game/rules/creatures';
import { wants3d } from '../../gate/preference';
import { lowDevice } from '../../gate/restraint';
import { viewers } from '../../gate/viewers/viewer-registry';
import { attach, release } from './attach';
import { endViewer, fallBack } from './ending';
import { isListed, isManifestLoaded, prime, supports } from './manifest';
import { allowed, gatedSource, gateFor, hatFor, isStruck, needsPack, strikeSpecies } from './permission';
import { preview, previewLive, previewWhy } from './preview';
import { poolDispose } from './seats';
import { closeFull, openFull } from './showcase';
import { host, SURFACE } from './state';
import { greet, poke } from './touch';
import { sweepSoon } from './waiters';

export type { PedestalOptions, PedestalViewer } from './state';

/**
 * Gathers the pedestal's functions into one object and registers it for the rest of the game.
 * Installing also connects the window's events: some sweep the images that wait, a memory warning
 * empties the pool, and a changed preference may close everything. The species list is requested
 * last.
 */
export const pedestal3d = {
  attach,
  release,
  poke,
  greet,
  allowed,
  supports,
  hatFor,
  attachWhy,
  preview,
  previewLive,
  previewWhy,
  openFull,
  closeFull,
  // A strike alone: a viewer that is already open is not ended here.
  markBad: (sp: SpeciesId): void => strikeSpecies(sp, 'marked bad by a surface'),
  gate: { src: gatedSource },
  // A function, so that callers get the viewer of the moment and not the one at load time.
  _active: () => host.active,
};

declare module '../../../game/core/registry' {
  interface Modules {
    MVPedestal3D: typeof pedestal3d;
  }
}

export function installPedestalHost(): void {
  register('MVPedestal3D', pedestal3d);
  for (const event of ['mv3d-viewer-freed', 'mv3d-device', 'mv3d-pack'])
    window.addEventListener(event, sweepSoon);
  window.addEventListener('mvMemoryWarning', poolDispose);
  window.addEventListener('mv3d-pref', closeWhenForbidden);
  prime();
}

function closeWhenForbidden(): void {
  // The event's own `on` is not read; the current permission decides.
  if (allowed()) return;
  const viewer = host.active;
  // The fallback runs, but the image is not queued: there is nothing to wait for while viewers are
  // forbidden. The pool and the showcase are closed even without an active viewer.
  if (viewer) {
    endViewer(viewer);
    fallBack(viewer);
  }
  poolDispose();
  closeFull();
}

/** For diagnosis: the first thing that keeps this species from a viewer. */
function attachWhy(sp: SpeciesId): string {
  // The checks run from the general to the particular and the first that fails answers, so a later
  // cause stays hidden until the earlier one is gone.
  if (!funFlags.on('creature3d')) return 'creature3d flag off';
  if (!wants3d()) return 'Battle view is Classic';
  if (lowDevice(SURFACE)) return 'held back as a low device';
  const { ok, reasons, pack } = gateFor(sp);
  if (!ok) return `gate: ${[...reasons, ...(pack && !pack.ok ? [`pack ${pack.why}`] : [])].join(',')}`;
  if (!isManifestLoaded()) return 'species list not loaded yet';
  if (!isListed(sp)) return `no model listed for ${sp}`;
  if (isStruck(sp)) return 'marked bad this session';
  if (needsPack(sp)) return 'creature pack not installed';
  const kinds = viewers.list().map(({ kind }) => kind);
  if (kinds.length >= viewers.cap()) return `viewer slots full: ${kinds.join(',')}`;
  // An empty `lastRefusal` adds nothing to the sentence.
  const last = host.lastRefusal && `; last attach null: ${host.lastRefusal}`;
  return `no refusal found (the viewer may have started and failed)${last}`;
}
