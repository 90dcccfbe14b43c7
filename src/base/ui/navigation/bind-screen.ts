// What a freshly drawn screen needs beyond its taps, which one listener serves for all screens (see taps.ts).
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { byId, findAll, pageElement } from '../page';
import { markMoreBelow } from './scrolling';
import { screenState } from './state';

/** The data attributes that make an element a control. Where one element has several, the last listed counts. */
export const TAP_MARKS = [
  'go',
  'creature',
  'fav',
  'battle',
  'pillar',
  'enter',
  'haunted',
  'skin',
  'shoptab',
  'shop-unlock',
  'shop-creature-preview',
  'shop-preview-skin',
  'shop-pass-page',
  'season',
  'bpclaim',
  'claim',
  'missionstab',
  'claimw',
  'claima',
  'msninfo',
  'claimall',
  'act',
  'sort',
  'hatch',
  'breedcombo',
  'nxf',
  'speedhatch',
  'pick-special',
] as const;
export const TAPPABLE = TAP_MARKS.map((mark) => `[data-${mark}]`).join(',');

/** The shop's pictures have arrived by then, and may have made it longer. */
const SHOP_SETTLE_MS = 500;

export function bindScreen(): void {
  const screen = pageElement('screen');
  for (const control of findAll(TAPPABLE, screen)) offerToKeyboard(control);
  for (const button of findAll('[data-battle]', screen)) dimWhenUnplayable(button);
  attempt('shop.trade', () => MV.MVShopTrade?.wire(screen));
  bindShopViewportFade();
  bindAuraList(screen);
  attempt('prism.bind', () => MV.PrismForge?.bind(screen));
  if (byId('smCanvas')) setTimeout(() => attempt('sanctuary.map', () => MV.initSancMap?.()));
  updateScrollFade();
}

/** The reason why 3D cannot play the mode, or null. */
export function r3dOff(mode: string): string | null {
  return attempt('r3d.unavailable', () => MV.render3d?.unavailable(mode)) ?? null;
}

export function updateScrollFade(): void {
  markMoreBelow(pageElement('screen'));
}

export function bindShopViewportFade(): void {
  const viewport = document.querySelector<HTMLElement>('#screen .shop2-viewport');
  if (!viewport) return;
  const update = () => markMoreBelow(viewport);
  viewport.onscroll = update;
  update();
  requestAnimationFrame(update);
  setTimeout(update, SHOP_SETTLE_MS);
}

function offerToKeyboard(control: HTMLElement): void {
  if (control.matches('button, a[href], input, select, [tabindex]')) return;
  control.tabIndex = 0;
  if (!control.hasAttribute('role')) control.setAttribute('role', 'button');
}

/** The tap still reaches the launcher, which says why not. */
function dimWhenUnplayable(button: HTMLElement): void {
  if (!r3dOff(button.dataset.battle ?? '')) return;
  button.dataset.r3dOff = '1';
  button.setAttribute('aria-disabled', 'true');
}

function bindAuraList(screen: HTMLElement): void {
  const list = screen.querySelector<HTMLElement>('.aurashop-list');
  if (list) {
    list.scrollTop = screenState.auraListScroll;
    list.onscroll = () => {
      screenState.auraListScroll = list.scrollTop;
    };
  }
  attempt('shop.auras', () => MV.auraShopMount?.(screen));
}
