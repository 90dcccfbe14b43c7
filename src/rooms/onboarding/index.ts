// The face of the first ten minutes. It only decides what a save still needs; a veteran loads none of it.
import { skipsOnboarding } from '../../base/platform/address';
import { S, saveOrigin, updateSave } from '../../base/save';
import type { Room } from '../../base/ui/navigation';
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
  if (mayNeedGuide(S) && !isStandIn()) await (await import('./guide')).startGuide();
}

async function queueNotices(): Promise<void> {
  if (S.gemsNote || !S.seenRenames2026) (await import('./news/notices')).queueNotices();
}

async function watchForIntros(): Promise<void> {
  const areAllSeen = S.featureIntros?.nursery && S.featureIntros.forge;
  if (funFlags.on('featureIntros') && !areAllSeen) (await import('./news/intros')).watchForIntros();
}
