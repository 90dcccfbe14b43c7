// What the player sees of the download policy: the question about mobile data, and the word that a download waits.
import { t } from '../../game/core/texts';
import type { MobileDataDialogs } from '../platform/packs/app-packs';
import type { ConsentAnswer } from '../platform/packs/net-policy';
import { ask, toast, topLayer } from './overlays';
import { rootHasClass } from './page';

const MEBIBYTE = 1_048_576;

export const mobileDataDialogs: MobileDataDialogs = {
  ask: askToUseMobileData,
  notify: () => toast(t('packs.cellular.deferred')),
};

/** Never interrupts another dialog or a match. However the dialog goes away, the answer is "wait" unless it was "now". */
export async function askToUseMobileData(bytes: number): Promise<ConsentAnswer> {
  if (topLayer() || rootHasClass('mv-covered')) return undefined;
  const agreed = await ask({
    title: t('packs.cellular.title'),
    text: t('packs.cellular.body', { n: Math.max(1, Math.round(bytes / MEBIBYTE)) }),
    confirm: t('packs.cellular.now'),
    cancel: t('packs.cellular.wait'),
  });
  return agreed ? 'now' : 'wait';
}
