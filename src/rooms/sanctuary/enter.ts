// The upkeep that every way into the sanctuary begins with: the map exists, is sound, and its labels take room.
import { mvNow } from '../../base/platform/clock';
import { commit } from '../../base/save';
import { rnd } from '../../base/ui/chance';
import { toast } from '../../base/ui/overlays';
import { t } from '../../game/core/texts';
import { enterSanctuary } from '../../game/meta/sanctuary/entering';
import { connectTextMeasure } from '../../game/meta/sanctuary/footprints';
import { announceLevels } from './actions';
import { labelFont, textWidth } from './common/text-width';

const NO_ROOM_AFTER_MS = 1500;

export function bringUpToDate(): void {
  connectTextMeasure((text, fontSize) => textWidth(labelFont(fontSize), text));
  const entered = commit((save) => enterSanctuary(save, mvNow(), rnd));
  if (!entered.ok) return;
  announceLevels(entered.leveled);
  if (entered.noRoom) warnOfNoRoom();
}

export function warnOfNoRoom(): void {
  setTimeout(() => toast(t('sanctuary.toast.no-room-nursery')), NO_ROOM_AFTER_MS);
}
