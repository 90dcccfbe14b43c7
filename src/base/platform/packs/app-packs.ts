// The packs of the app page, where the download policy can ask the player.
import { funFlags } from '../../../game/core/flags';
import { register } from '../../../game/core/registry';
import { power } from '../power';
import { isAway } from '../visibility';
import { createPagePacks } from './manager';
import { type ConsentAnswer, NetPolicy } from './net-policy';
import { readNetwork, watchNetwork } from './network';

export interface MobileDataDialogs {
  /** No answer when the player cannot be asked now. */
  ask(bytes: number): Promise<ConsentAnswer>;
  /** Says that a download waits for Wi-Fi. */
  notify(): void;
}

export async function startAppPacks({ ask, notify }: MobileDataDialogs): Promise<void> {
  const net = new NetPolicy({
    network: readNetwork,
    hidden: isAway,
    lowPower: () => power.lowPower,
    ask,
    notify,
  });
  register('netPolicy', net);
  watchNetwork(() => net.resume());
  const packs = createPagePacks({ net });
  if (!funFlags.on('assetPacks')) return;
  await packs.init();
  await packs.sync({ autoUpdate: false });
}

declare module '../../../game/core/registry' {
  interface Modules {
    netPolicy: NetPolicy;
  }
}
