// Opens the save at start, and tells the player honestly whenever something is wrong with it.

import { autoDetectDevice } from '../../base/platform/device';
import { followOtherTabs, onSaveEvent, openSave, S, type SaveOrigin, save } from '../../base/save';
import { render } from '../../base/ui/navigation';
import { layer, toast } from '../../base/ui/overlays';
import { MV } from '../../game/core/registry';
import { attempt } from '../../game/core/report';
import { t } from '../../game/core/texts';
import { forgetSoldFavourite, spareVeteranTheTutorial } from '../../game/meta/normalise';
import { migrateOneRoad } from '../../game/rules/economy';

/** Storage that is only busy answers a moment later. */
const RETRY_AFTER_MS = [100, 300];
const WARNING_MS = 6000;
const WARN_AGAIN_AFTER_MS = 60_000;
/** Above every dialog that start-up may open. */
const QUESTION_LEVEL = 1350;

export async function openSavedGame(): Promise<SaveOrigin> {
  watchSave();
  let origin = openSave();
  for (const waitMs of RETRY_AFTER_MS) {
    if (origin !== 'unreadable') break;
    await new Promise((resolve) => setTimeout(resolve, waitMs));
    origin = openSave();
  }
  return origin;
}

/** Each fix-up is harmless when repeated. Those that pay something are saved at once. */
export function normaliseSave(): void {
  attempt('boot.migrate', () => MV.PlayerCard?.migrate(S));
  forgetSoldFavourite(S);
  spareVeteranTheTutorial(S);
  S.device = autoDetectDevice();
  const conversions: (() => unknown)[] = [
    () => MV.gemsNote?.migrate(S),
    () => MV.sanc?.migrateGems(S),
    () => migrateOneRoad(S),
  ];
  if (conversions.map((convert) => attempt('boot.migrate', convert)).some(Boolean)) save();
}

export function tellOfSaveTrouble(origin: SaveOrigin): void {
  if (origin === 'repaired' || origin === 'lost') toast(t(`save.${origin}`), WARNING_MS);
  if (origin === 'unreadable') askAboutUnreadableStorage();
}

function watchSave(): void {
  let warnedAt = Number.NEGATIVE_INFINITY;
  followOtherTabs();
  onSaveEvent((event) => {
    if (event === 'replaced') {
      render();
    } else if (performance.now() - warnedAt > WARN_AGAIN_AFTER_MS) {
      warnedAt = performance.now();
      toast(t('save.writeFailed'), WARNING_MS);
    }
  });
}

function askAboutUnreadableStorage(): void {
  const question = layer({
    id: 'saveUnreadable',
    z: QUESTION_LEVEL,
    dismissable: false,
    html: `<div class="modal mv-confirm">
      <h2 class="mv-modal-title">${t('save.unreadable.title')}</h2>
      <p class="mv-confirm-sub">${t('save.unreadable.body')}</p>
      <div class="mv-actions">
        <button type="button" class="btn plain" data-answer="play">${t('save.unreadable.play')}</button>
        <button type="button" class="btn primary" data-answer="retry">${t('save.unreadable.retry')}</button>
      </div>
    </div>`,
  });
  question.el.querySelector('[data-answer="play"]')?.addEventListener('click', question.close);
  question.el.querySelector('[data-answer="retry"]')?.addEventListener('click', () => location.reload());
}
