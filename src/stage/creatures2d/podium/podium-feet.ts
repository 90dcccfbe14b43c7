// Moves the lobby's creature images so that their feet stand on the podiums, wherever in its picture a creature stands.
import type { Lifetime } from '../../../base/platform/lifetime';
import { rootHasClass } from '../../../base/ui/page';
import { funFlags } from '../../../game/core/flags';
import { own } from '../../../game/core/own';
import { attempt } from '../../../game/core/report';
import { podiumFeetData } from '../measured/podium-feet';
import { addressOf, gateOk } from '../stills/addresses';
import type { FeetOffset, FeetTables } from './feet-tables';

/** The player's own creature, and those of the party beside it. */
const SLOTS = '#lobby #pcArt img, #lobby .podium-art img';
const SLOT_FRAMES = '#pcArt, .podium-art';
const ART_WRAPPERS = '.mv-hatwrap, .pz-art';
const WATCHED = {
  childList: true,
  subtree: true,
  attributeFilter: ['src', 'data-s3d', 'data-s3d-src', 'style'],
};
const SMALLEST_IMAGE = 8;

const STILL_FILE =
  /(?:^|\/)models\/creatures\/([a-z0-9_-]+)\.(still-s|still|thumb|portrait)\.webp(?:$|[?#])/i;
const PAINTED_FILE = /(?:^|\/)assets\/creatures\/([a-z0-9]+-[abc])\.webp(?:$|[?#])/;

let sweepAsked = false;

/** For screens that stand a creature on a ground of their own. */
export const podiumFeet = { offset };

/** For as long as the lobby is shown. */
export function watchPodiums(lobby: HTMLElement, lifetime: Lifetime): void {
  lifetime.keep(new MutationObserver(askForSweep)).observe(lobby, WATCHED);
  const page: EventTarget = window;
  for (const event of ['resize', 'orientationchange', 'mv3d-pref']) lifetime.listen(page, event, askForSweep);
  askForSweep();
}

function active(): boolean {
  return funFlags.on('podiumFeet') && rootHasClass('pilot-landscape') && gateOk() && !funFlags.on('podium3d');
}

/** "s:blazelion-c": the kind of picture and its id. */
export function keyOf(address: unknown): string | null {
  if (typeof address !== 'string' || address.startsWith('data:')) return null;
  const still = STILL_FILE.exec(address);
  if (still) return `${still[2][0]}:${still[1]}`.toLowerCase();
  const paintedArt = PAINTED_FILE.exec(address);
  return paintedArt && `a:${paintedArt[1]}`;
}

function offset(address: unknown): FeetOffset | null {
  const { s, t, p, a }: FeetTables = podiumFeetData;
  const [kind = '', id = ''] = keyOf(address)?.split(':') ?? [];
  return own(own({ s, t, p, a }, kind) ?? {}, id) ?? null;
}

function apply(image: HTMLImageElement): void {
  const target = targetOf(image);
  const shift = active() && offset(image.dataset.s3dSrc || addressOf(image));
  if (!shift) {
    if (target.dataset.pf) target.style.translate = '';
    delete target.dataset.pf;
    return;
  }
  const side = sideOf(image);
  if (side <= SMALLEST_IMAGE) return;
  target.style.translate = shift.map((share) => pixels(share * side)).join(' ');
  target.dataset.pf = '1';
}

export function sweep(): void {
  document.querySelectorAll<HTMLImageElement>(SLOTS).forEach(apply);
}

function askForSweep(): void {
  if (sweepAsked) return;
  sweepAsked = true;
  requestAnimationFrame(() => {
    sweepAsked = false;
    attempt('podium.sweep', sweep);
  });
}

/** The outermost wrapper inside the slot, so that a hat and a prism frame move with the creature. */
function targetOf(image: HTMLElement): HTMLElement {
  let target = image;
  for (
    let around = image.parentElement;
    around && !around.matches(SLOT_FRAMES);
    around = around.parentElement
  ) {
    if (around.matches(ART_WRAPPERS)) target = around;
  }
  return target;
}

function sideOf(image: HTMLElement): number {
  return Math.min(image.offsetWidth, image.offsetHeight);
}

function pixels(length: number): string {
  return `${length.toFixed(1)}px`;
}
