// The creature of a moment comes alive on its plinth, where the device can show it.
import type { Layer } from '../../../base/ui/overlays';
import { MV } from '../../../game/core/registry';

const LIVE = { key: 'hatch-reveal', reaction: 'win', waitForAnimation: true, pri: 4 } as const;
const RIVAL_VIEWERS = ['egg', 'pedestal', 'pedestal-pool', 'chest', 'explore'];
const LIVE_RETRIES = { firstMs: 500, everyMs: 1000, most: 30 };

/** Its pack may still be on the way, so a refusal is not the last word. */
export function bringToLife({ el, lifetime }: Pick<Layer, 'el' | 'lifetime'>, tries = 0): void {
  const art = el.querySelector('img.cx-crea');
  if (!art || art.nextElementSibling?.matches('.mv-pedestal3d')) return;
  if (tries === 0) lifetime.add(() => MV.MVPedestal3D?.release(null, LIVE.key));
  MV.viewers?.releaseAll('hatch reveal', RIVAL_VIEWERS);
  MV.MVPedestal?.attach(art, LIVE);
  if (tries >= LIVE_RETRIES.most || !MV.MVPedestal3D?.allowed()) return;
  lifetime.after(tries ? LIVE_RETRIES.everyMs : LIVE_RETRIES.firstMs, () =>
    bringToLife({ el, lifetime }, tries + 1),
  );
}
