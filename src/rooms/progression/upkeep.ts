// What the passing of time does to the save: missions expire, weeks and seasons turn, the shop changes its offers.
import { mvNow } from '../../base/platform/clock';
import { commit, S } from '../../base/save';
import { render } from '../../base/ui/navigation';
import { toast } from '../../base/ui/overlays';
import { funFlags } from '../../game/core/flags';
import { t } from '../../game/core/texts';
import { missionTitle } from '../../game/meta/progression/mission-title';
import { refreshMissions } from '../../game/meta/progression/missions';
import { syncPassSeason } from '../../game/meta/progression/pass';
import { drawRoadEggs } from '../../game/meta/progression/road';
import { rotateShop } from '../../game/meta/progression/shop-rotation';
import { noteUnseenTiers } from '../../game/meta/progression/tier-rise';
import { queueShow } from './when-free';

const WRAP_UP = { priority: 4, delayMs: 2000 };

/** Cheap, and writes nothing while nothing is due. */
export function keepUp(): void {
  // One reading of the clock serves all the steps, so they cannot fall on different sides of a
  // deadline.
  const now = mvNow();
  const outcome = commit((save) => {
    // The steps change the save directly, and not all of them report it. Comparing the whole
    // record as text before and after shows whether anything was due, whichever step did it.
    const before = JSON.stringify(save);
    const wrapUp = syncPassSeason(save, now);
    const expired = refreshMissions(save, now, Math.random);
    noteUnseenTiers(save);
    drawRoadEggs(save, Math.random);
    // With shopV3 on, the shop's offers are not turned from here.
    if (!funFlags.on('shopV3')) rotateShop(save, now);
    // An unchanged record answers not ok, which ends keepUp below without a render or a toast. A
    // new step must therefore leave the record's text alone when it has nothing to do.
    return JSON.stringify(save) === before ? { ok: false } : { ok: true, wrapUp, expired };
  });
  if (!outcome.ok) return;
  const { wrapUp, expired } = outcome;
  render();
  // Several expired missions share one toast with their count; a single one is named by its title.
  if (expired.length > 1) toast(t('missions.expired.many', { count: expired.length }));
  else if (expired.length) toast(t('missions.expired.one', { title: missionTitle(expired[0]) }));
  // The wrap-up tells of what syncPassSeason has returned in this run. For a newcomer no show is
  // queued.
  if (wrapUp && isPastFirstSteps()) {
    queueShow('seasonWrapUp', WRAP_UP, (code) => code.showSeasonWrapUp(wrapUp));
  }
}

/** A newcomer's first minutes are not interrupted. */
export function isPastFirstSteps(): boolean {
  return S.welcomeDone && S.tutorialDone;
}
