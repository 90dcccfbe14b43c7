// The face of the first ten minutes. It only decides what a save still needs; a veteran loads none of it.
import { skipsOnboarding } from '../../base/platform/address';
import { S, saveOrigin, updateSave } from '../../base/save';
import type { Room } from '../../base/ui/navigation';
import { offerReload } from '../../base/ui/on-demand';
import { funFlags } from '../../game/core/flags';
import { convertCrystals, mayNeedGuide, spareOlderSave } from '../../game/meta/onboarding/record';

export const onboardingRoom: Room = {
  beforeFirstScreen: { 'onboarding.olderSave': bringOlderSaveAlong },
  behindSplash: { 'ftue.boot': startGuide, 'boot.notices': queueNotices },
  inBackground: { 'boot.featureIntros': watchForIntros },
};

/** While storage cannot be read, nobody knows whether this player is new. */
function isStandIn(): boolean {
  return saveOrigin() === 'unreadable';
}

function bringOlderSaveAlong(): void {
  if (!skipsOnboarding() && !isStandIn()) spareOlderSave(S);
  if (S.crystals !== undefined || !S.gemsV2) updateSave(convertCrystals);
}

async function startGuide(): Promise<void> {
  if (mayNeedGuide(S) && !isStandIn()) await (await import('./guide').catch(startAgain)).startGuide();
}

/** A bad line has lost a file, and without the guide nobody would pick a starter. Once the page does it by itself. */
async function startAgain(error: unknown): Promise<never> {
  const [load] = performance.getEntriesByType('navigation');
  if (!(load instanceof PerformanceNavigationTiming) || load.type !== 'navigate') {
    void offerReload();
    throw error;
  }
  location.reload();
  // The splash stays until then.
  return new Promise(() => {});
}

async function queueNotices(): Promise<void> {
  if (S.gemsNote || !S.seenRenames2026) (await import('./news/notices')).queueNotices();
}

async function watchForIntros(): Promise<void> {
  const areAllSeen = S.featureIntros?.nursery && S.featureIntros.forge;
  if (funFlags.on('featureIntros') && !areAllSeen) (await import('./news/intros')).watchForIntros();
}
