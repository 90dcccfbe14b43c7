// May this device and player have a viewer in the menus at all? Every host asks before it builds a frame.
import { attempt } from '../../../game/core/report';
import { note } from '../log';
import { wants3d } from '../preference';
import { lowDevice, lowReasons } from '../restraint';
import { delivery } from '../store';
import { checkCreaturePacks, type PackCheck } from './creature-packs';
import { ownAddress, type SourceOptions, type ViewerPage, viewerSrc } from './viewer-source';

interface GateOptions extends SourceOptions {
  /** Under this name a refusal goes into the fallback log. */
  surface?: string;
  species?: string;
}

export interface ViewerGateResult {
  ok: boolean;
  wants3d: boolean;
  src: string;
  low: boolean;
  reasons: string[];
  /** Only where the viewers come in packs. */
  pack?: PackCheck;
}

export function gate(page: ViewerPage = 'creatureview', options: GateOptions = {}): ViewerGateResult {
  const result: ViewerGateResult = { ok: false, wants3d: wants3d(), src: '', low: false, reasons: [] };
  if (!result.wants3d) return result;
  result.src = viewerSrc(page, options);
  if (!result.src && !options.modes && delivery() === 'pack') {
    result.pack = checkCreaturePacks(options.species);
    if (result.pack.ok) result.src = ownAddress(page);
    else if (options.surface) note(options.surface, `pack: ${result.pack.why}`);
  }
  if (!result.src) return result;
  const low = lowDevice(options.surface);
  return { ...result, ok: !low, low, reasons: lowReasons() };
}

/** Stills cost nothing to draw, so a device that is held back still gets them. */
export function stillsOk(): boolean {
  const isDelivered = () => viewerSrc('creatureview', { remember: false }) !== '' || delivery() === 'pack';
  return attempt('r3d.stillsOk', () => wants3d() && isDelivered()) ?? false;
}
