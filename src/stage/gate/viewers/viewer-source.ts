// Where a viewer's page is. A switch in the address may name another copy of it, but never a foreign page.
import { urlSwitch } from '../../../base/platform/address';
import { releaseUrl } from '../../../base/platform/release';
import { sessionStore } from '../../../base/platform/storage';
import { keys } from '../../../game/core/keys';
import { own } from '../../../game/core/own';
import { delivery } from '../store';

export type ViewerPage = 'creatureview' | 'emblemview' | 'eggview' | 'exploreview' | 'sanctview';

export interface SourceOptions {
  /** False: an address from a switch is not kept for the tab's life. */
  remember?: boolean;
  /** The kinds of delivery under which the page lies among the app's own files. */
  modes?: readonly string[];
}

const GATE_VIEWER_MODES = ['embed', 'bundle'] as const;

const OVERRIDES: Partial<Record<ViewerPage, { name: string; key: string; beside?: string }>> = {
  creatureview: { name: 'pedestal3d', key: keys.session.p3dSrc },
  emblemview: { name: 'emblem3d', key: keys.session.e3dSrc, beside: 'pedestal3d' },
  eggview: { name: 'egg3d', key: keys.session.egg3dSrc, beside: 'pedestal3d' },
};

/** Empty when this build has no such page. */
export function viewerSrc(page: ViewerPage = 'creatureview', options: SourceOptions = {}): string {
  const { remember = true, modes = GATE_VIEWER_MODES } = options;
  return overrideOf(page, remember) || (modes.includes(delivery()) ? ownAddress(page) : '');
}

export function ownAddress(page: ViewerPage): string {
  return releaseUrl(`3d/${page}.html`);
}

/** Whether an address from outside leads to that viewer's page on this very origin. */
function isOwnViewerPage(address: string, page: ViewerPage): boolean {
  if (/[?#]/.test(address)) return false;
  try {
    const { protocol, origin, pathname } = new URL(address, location.href);
    const isOurs = /^https?:$/.test(protocol) && origin === location.origin;
    return isOurs && pathname.replace(/\.html$/, '').endsWith(`/${page}`);
  } catch {
    return false; // not an address at all
  }
}

function overrideOf(page: ViewerPage, remember: boolean): string {
  const override = own(OVERRIDES, page);
  if (!override) return '';
  const neighbour = override.beside && urlSwitch(override.beside);
  const asked = urlSwitch(override.name) || neighbour?.replace(/[^/]*$/, `${page}.html`);
  if (asked && isOwnViewerPage(asked, page)) {
    if (remember) sessionStore.set(override.key, asked);
    return asked;
  }
  const kept = sessionStore.get(override.key);
  return kept && isOwnViewerPage(kept, page) ? kept : '';
}
