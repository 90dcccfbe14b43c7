// Puts the match page and its scripts into the browser's cache while the player is still in the lobby.
import { assetUrl } from '../../../base/platform/assets';
import { whenIdle } from '../../../base/platform/idle-time';
import { warmImage } from '../../../base/ui/art/image-cache';
import { messageOf } from '../../../game/core/report';
import { note } from '../../../stage/gate/log';
import { decideLaunch, enabled } from './decide';
import { MATCH_PAGE } from './frame';
import { busy, earlyOn } from './state';
import { LOBBY_BACKDROP } from './veil';

const IDLE = { limitMs: 8000, fallbackMs: 3000 };
const OWN_SCRIPT_OR_SHEET = /(?:src|href)="(\/[^/"][^"]*\.(?:js|css))"/g;

let started = false;

export function preload(): void {
  if (started || busy() || !navigator.onLine || !decideLaunch('quick', { force: enabled() }).use3d) return;
  started = true;
  whenIdle(
    () => fetchPage().catch((error) => note('preload', messageOf(error))),
    IDLE.limitMs,
    IDLE.fallbackMs,
  );
}

/** One file at a time, so that it never competes with the menus. */
async function fetchPage(): Promise<void> {
  warmImage(assetUrl(LOBBY_BACKDROP));
  // The offline cache begins with the rest.
  if ('serviceWorker' in navigator) return;
  const markup = await (await fetch(MATCH_PAGE)).text();
  for (const [, address] of markup.matchAll(OWN_SCRIPT_OR_SHEET)) {
    if (busy() || earlyOn()) return;
    await (await fetch(address, { cache: 'force-cache' })).arrayBuffer();
  }
}
