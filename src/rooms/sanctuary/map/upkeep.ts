// What time does to the sanctuary while the map is open: constructions and clearings end, and the layers hear of it.
import { commit, S } from '../../../base/save';
import { completeClear, dueObstacle } from '../../../game/meta/sanctuary/clearing';
import { resolveConstruction } from '../../../game/meta/sanctuary/construction';
import { spreadFacilities } from '../../../game/meta/sanctuary/spread';
import type { FinishedWork } from '../../../game/meta/save/parts/sanctuary';
import { constructionHasEnded } from '../common/figures';
import type { MapLayer } from './layers';
import type { MapState } from './state';

const CHECK_SECONDS = 1;
/** When storage refuses, so that the player is not told once a second. */
const RETRY_SECONDS = 20;

/** Gives what is called once a frame. */
export function upkeep(map: MapState, layers: readonly MapLayer[]): (seconds: number, now: number) => void {
  let untilCheck = 0;
  let untilRetry = 0;
  return (seconds, now) => {
    untilCheck -= seconds;
    untilRetry -= seconds;
    if (untilRetry > 0) return;
    // One clearing a frame, so that each gets its own cheer.
    let isSaved = finishClearing(map, layers, now);
    if (untilCheck <= 0) {
      untilCheck = CHECK_SECONDS;
      isSaved &&= finishConstructions(map, layers, now);
      isSaved &&= announceFinishedWork(map, layers);
    }
    if (!isSaved) untilRetry = RETRY_SECONDS;
  };
}

function finishConstructions(map: MapState, layers: readonly MapLayer[], now: number): boolean {
  if (!constructionHasEnded(now)) return true;
  const news = commit((save) => {
    const result = resolveConstruction(save, now, Math.random);
    if (save.sancMap) spreadFacilities(save.sancMap);
    return { ok: true, ...result };
  });
  if (news.ok && news.leveled.length > 0) for (const layer of layers) layer.leveled?.(map, news.leveled);
  return news.ok;
}

/** Also of what ended while other screens were open. */
function announceFinishedWork(map: MapState, layers: readonly MapLayer[]): boolean {
  if (!S.sanctuary?.unseenUpgrades?.length) return true;
  const taken = commit(({ sanctuary }) => {
    const work: FinishedWork[] = sanctuary?.unseenUpgrades ?? [];
    if (sanctuary) sanctuary.unseenUpgrades = [];
    return { ok: true, work };
  });
  if (taken.ok) for (const layer of layers) layer.finished?.(map, taken.work);
  return taken.ok;
}

function finishClearing(map: MapState, layers: readonly MapLayer[], now: number): boolean {
  const obstacle = dueObstacle(S, now);
  if (!obstacle) return true;
  const outcome = commit((save) => completeClear(save, obstacle.id, now));
  if (outcome.ok) for (const layer of layers) layer.cleared?.(map, obstacle, outcome);
  return outcome.ok;
}
