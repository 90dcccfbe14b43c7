// Tells whoever plays of a new release at the next quiet moment: once, and again only when this one fails them.
import { t } from '../../game/core/texts';
import { newerRelease } from '../platform/release';
import { ask } from './overlays/dialogs';
import { queueGift } from './unasked/gifts';

/** After everything that the player has won. */
const PRIORITY = 0;

let putOff: string | undefined;

export async function tellOfNewVersion(): Promise<void> {
  const release = await newerRelease();
  if (release && release !== putOff) queueGift('newVersion', PRIORITY, () => askToReload(release));
}

/** For when the game could not load something: perhaps the server has no more of this release. */
export function offerNewVersion(): void {
  putOff = undefined;
  void tellOfNewVersion();
}

async function askToReload(release: string): Promise<void> {
  // The server is asked again while the question stands.
  putOff = release;
  const answers = { confirm: t('nav.load.reload'), cancel: t('update.gate.later') };
  if (await ask({ id: 'newVersion', title: t('update.gate.title'), ...answers })) location.reload();
}
