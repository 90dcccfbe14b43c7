// `MVPedestal` brings a creature's image to life in the best form it can have: a live 3D viewer, else a still,
// else the painted art moving on a canvas.
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { isSpeciesId } from '../../../game/rules/creatures';
import { note } from '../../gate/log';
import { addressOf, ident } from '../stills/addresses';
import { isOnScreen } from '../stills/hand-over';
import { removeCanvas, standOnCanvas } from './canvas-form';
import { noteGreeter, noteResult, resultMood } from './greeting';
import { poke } from './poke';
import { canvasPedestals, NEVER, type PedestalOptions, type Stand, stillPedestals } from './stands';
import { standStill, stillMode } from './still-form';

const FORM_AT_END = /([a-z0-9_]+)-([abc])\.webp(?:[?#].*)?$/i;
const QUOTED_LENGTH = 40;

export const MVPedestal = {
  attach,
  attachIn,
  poke,
  noteResult,
  resultMood,
  _items: canvasPedestals,
  _stills: stillPedestals,
};

/** Answers with the record of the form it took; null leaves the image as it was. */
function attach(img: Element | null | undefined, options: PedestalOptions = {}): object | null {
  if (!(img instanceof HTMLImageElement)) return null;
  const stand = standFor(img, options);
  if (!stand) return null;
  clearStands(stand);
  noteGreeter(stand);
  const live = attempt('pedestal.attach3d', () => attachLive(stand));
  return live ?? (stillMode() ? standStill(stand) : standOnCanvas(stand, () => import('./canvas-loop')));
}

/** Stills and canvases change places when the player's 3D preference does. */
export function followPreference(): void {
  if (stillMode()) {
    for (const { img, options } of inPage(canvasPedestals))
      attach(img, { ...options, no3d: !isOnScreen(img) });
    return;
  }
  for (const pedestal of inPage(stillPedestals)) attach(pedestal.img, { ...pedestal.options, no3d: true });
}

/** The live viewer's host is loaded after the first screen, whose creature has meanwhile stood as a still. */
export function offerToLiveHost(): void {
  for (const { img, options } of inPage(stillPedestals)) if (!options.no3d) attach(img, options);
}

function attachIn(container: ParentNode | null | undefined, options?: PedestalOptions): object | null {
  return attach(container?.querySelector('img'), options);
}

function standFor(img: HTMLImageElement, options: PedestalOptions): Stand | null {
  const address = img.dataset.art2d || addressOf(img);
  const [, species, letter] = FORM_AT_END.exec(address) ?? [];
  const form = ident(address) ?? (isSpeciesId(species) && { sp: species, stage: letter.toLowerCase() });
  if (form && img.parentElement) {
    const key = options.key || `ped${Math.random().toString(36).slice(2, 8)}`;
    return { img, key, sp: form.sp, stage: form.stage, options, lastPoke: NEVER, lastCry: NEVER };
  }
  const why = form
    ? 'img has no parent'
    : `img src does not name a creature form (${address.slice(-QUOTED_LENGTH)})`;
  note('pedestal', `attach refused: ${why}`);
  return null;
}

/** Also lets go of stills whose screen is gone: unlike a canvas they have no loop that would notice. */
function clearStands({ img, key }: Stand): void {
  const isReplaced = (stand: Stand) => stand.img === img || stand.key === key;
  canvasPedestals.filter(isReplaced).forEach(removeCanvas);
  for (const still of stillPedestals.filter((stand) => isReplaced(stand) || !stand.img.isConnected))
    still.detach();
}

function attachLive({ img, sp, stage, options }: Stand): object | null | undefined {
  const host = MV.MVPedestal3D;
  host?.release(img, options.key);
  if (options.no3d) return null;
  return host?.attach(img, options, sp, stage, () => attach(img, { ...options, no3d: true }));
}

function inPage<Pedestal extends Stand>(pedestals: readonly Pedestal[]): Pedestal[] {
  return pedestals.filter(({ img }) => img.isConnected);
}
