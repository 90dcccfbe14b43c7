// Opens the save at start, and tells the player honestly whenever something is wrong with it.

import { signingOut } from '../../base/backend/signing-out';
import { autoDetectDevice } from '../../base/platform/device';
import { sleep } from '../../base/platform/with-timeout';
import {
  followOtherTabs,
  onLevelReached,
  onSaveEvent,
  openSave,
  S,
  type SaveOrigin,
  save,
} from '../../base/save';
import { render } from '../../base/ui/navigation';
import { ask, toast } from '../../base/ui/overlays';
import { report } from '../../game/core/report';
import { t } from '../../game/core/texts';
import { LEVEL_BADGE_LEVELS } from '../../game/meta/badges';
import { forgetSoldFavourite, spareVeteranTheTutorial } from '../../game/meta/normalise';
import { migrateOneRoad } from '../../game/rules/economy';

/** Storage that is only busy answers a moment later. */
const RETRY_AFTER_MS = [100, 300];
const WARNING_MS = 6000;
const WARN_AGAIN_AFTER_MS = 60_000;
const BADGE_TOAST_DELAY_MS = 1300;
/** Above every dialog that start-up may open. */
const QUESTION = { level: 1350, dismissable: false };

export async function openSavedGame(): Promise<SaveOrigin> {
  if (signingOut()?.print)
    await import('../../rooms/social/account/leave')
      .then(({ finishSignOut }) => finishSignOut())
      .catch((error) => report('auth.finishSignOut', error));
  watchSave();
  let origin = openSave();
  for (const waitMs of RETRY_AFTER_MS) {
    if (origin !== 'unreadable') break;
    await sleep(waitMs);
    origin = openSave();
  }
  return origin;
}

/** Each fix-up is harmless when repeated. Those that pay something are saved at once. */
export function normaliseSave(): void {
  forgetSoldFavourite(S);
  spareVeteranTheTutorial(S);
  S.device = autoDetectDevice();
  if (migrateOneRoad(S)) save();
}

export function tellOfSaveTrouble(origin: SaveOrigin): void {
  if (origin === 'repaired' || origin === 'lost') toast(t(`save.${origin}`), WARNING_MS);
  if (origin === 'unreadable') void askAboutUnreadableStorage();
}

function watchSave(): void {
  let warnedAt = Number.NEGATIVE_INFINITY;
  let reloadAsked = false;
  followOtherTabs();
  onLevelReached(tellOfLevel);
  onSaveEvent((event) => {
    if (event === 'replaced') {
      render();
    } else if (event === 'outdated') {
      if (!reloadAsked) void askToReload();
      reloadAsked = true;
    } else if (performance.now() - warnedAt > WARN_AGAIN_AFTER_MS) {
      warnedAt = performance.now();
      toast(t('save.writeFailed'), WARNING_MS);
    }
  });
}

function tellOfLevel(lvl: number): void {
  toast(t('player.level.toast', { lvl }));
  if (LEVEL_BADGE_LEVELS.includes(lvl))
    setTimeout(() => toast(t('player.level.badgeToast', { lvl })), BADGE_TOAST_DELAY_MS);
}

/** There is no other way on: nothing that is done in this page would be saved. */
async function askToReload(): Promise<void> {
  const words = { title: t('save.outdated.title'), text: t('save.outdated.body') };
  await ask({ id: 'saveOutdated', ...QUESTION, ...words, confirm: t('save.outdated.reload') });
  location.reload();
}

async function askAboutUnreadableStorage(): Promise<void> {
  const words = { title: t('save.unreadable.title'), text: t('save.unreadable.body') };
  const answers = { confirm: t('save.unreadable.retry'), cancel: t('save.unreadable.play') };
  if (await ask({ id: 'saveUnreadable', ...QUESTION, ...words, ...answers })) location.reload();
}
