// The packs of the app page, where the download policy can ask the player.
import { funFlags } from '../../../game/core/flags';
import { register } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { confirmDialog, overlayHasContent, overlayHost, overlayIsShown, toast } from '../../ui/overlays';
import { byId } from '../../ui/page';
import { power } from '../power';
import { isAway } from '../visibility';
import { createPagePacks } from './manager';
import { type ConsentAnswer, NetPolicy } from './net-policy';
import { readNetwork, watchNetwork } from './network';

const MEBIBYTE = 1_048_576;
const DIALOG_WIDTH = 360;

export async function startAppPacks(): Promise<void> {
  const net = new NetPolicy({
    network: readNetwork,
    hidden: isAway,
    lowPower: () => power.lowPower,
    ask: askToUseMobileData,
    notify: () => toast(t('packs.cellular.deferred')),
  });
  register('netPolicy', net);
  watchNetwork(() => net.resume());
  const packs = createPagePacks({ net });
  if (!funFlags.on('assetPacks')) return;
  await packs.init();
  await packs.sync({ autoUpdate: false });
}

/** Never interrupts another dialog or a match. However the dialog goes away, the answer is "wait" unless it was "now". */
export async function askToUseMobileData(bytes: number): Promise<ConsentAnswer> {
  if (overlayHasContent() || byId('mv3dFrame')) return undefined;
  const dialog = confirmDialog(
    `<div class="mv-actions">
      <button type="button" class="btn plain" data-answer="wait">${t('packs.cellular.wait')}</button>
      <button type="button" class="btn primary" data-answer="now">${t('packs.cellular.now')}</button>
    </div>`,
    {
      title: t('packs.cellular.title'),
      sub: t('packs.cellular.body', { n: Math.max(1, Math.round(bytes / MEBIBYTE)) }),
      maxWidth: DIALOG_WIDTH,
    },
  );
  return new Promise((resolve) => {
    const answer = (given: ConsentAnswer) => {
      removal.disconnect();
      dialog.close();
      resolve(given);
    };
    const removal = new MutationObserver(() => (dialog.el.isConnected && overlayIsShown()) || answer('wait'));
    removal.observe(overlayHost(), { childList: true, attributes: true });
    for (const given of ['now', 'wait'] as const) {
      dialog.el.querySelector(`[data-answer="${given}"]`)?.addEventListener('click', () => answer(given));
    }
  });
}

declare module '../../../game/core/registry' {
  interface Modules {
    netPolicy: NetPolicy;
  }
}
