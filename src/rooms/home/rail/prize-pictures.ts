// The lobby's pictures of eggs and waiting rewards. Their tables are too large for the first script.
import { mvNow, trustedTime } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { dailyEntryIconHTML } from '../../../base/ui/art/daily-entry';
import type { Content } from '../../../base/ui/html';
import { currencyIconHTML } from '../../../base/ui/markup';
import { dailyCycleDayPreview } from '../../../game/meta/progression/daily-login';
import { dailyEntry } from '../../../game/meta/progression/daily-rewards';
import { readyMissions } from '../../../game/meta/progression/missions';
import { CURRENCIES } from '../../../game/meta/save-record';
import type { HomeCounts } from './counts';

export { eggHTML } from '../../../base/ui/art/eggs';

const PEEK = { size: 20, most: 2 };

/** Today's login prize, then the currencies of the finished missions, none twice. */
export function peekHTML({ daily, missions }: HomeCounts): Content {
  const entry = daily ? dailyEntry(dailyCycleDayPreview(S, trustedTime)) : undefined;
  const shown = entry?.kind === 'currency' ? entry.reward : {};
  const finished = missions ? readyMissions(S, 'daily', mvNow()) : [];
  const paid = finished.flatMap(({ reward }) => CURRENCIES.filter((kind) => reward[kind] && !shown[kind]));
  const icons = [...new Set(paid)].map((kind) => currencyIconHTML(kind, PEEK.size));
  return (entry ? [dailyEntryIconHTML(entry, PEEK.size), ...icons] : icons).slice(0, PEEK.most);
}
