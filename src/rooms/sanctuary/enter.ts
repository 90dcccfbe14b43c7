// The upkeep that every way into the sanctuary begins with: the map exists, is sound, and its labels take room.
import { mvNow } from '../../base/platform/clock';
import { commit } from '../../base/save';
import { toast } from '../../base/ui/overlays';
import { t } from '../../game/core/texts';
import { enterSanctuary } from '../../game/meta/sanctuary/entering';
import { announceLevels } from './actions';
import { lendTextMeasure } from './common/text-width';

const NO_ROOM_AFTER_MS = 1500;

export function bringUpToDate(): void {
  lendTextMeasure();
  const entered = commit((save) => enterSanctuary(save, mvNow(), Math.random));
  if (!entered.ok) return;
  announceLevels(entered.leveled);
  if (entered.noRoom) warnOfNoRoom();
}

export function warnOfNoRoom(): void {
  setTimeout(() => toast(t('sanctuary.toast.no-room-nursery')), NO_ROOM_AFTER_MS);
}
