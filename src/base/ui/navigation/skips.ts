// Paying gems to end a wait. Short of gems, nothing changes and the player is told how many it takes.
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { mvNow } from '../../platform/clock';
import { scheduleNotifs } from '../../save/reminders';
import { S, save } from '../../save/store';
import { breedSkipCost, nurserySpeedCost } from '../../save/waits';
import { toast } from '../overlays/toast';
import { render } from './render';

/**
 * Each skip looks up what is waiting, takes the gems through `pay`, rewrites the stored times so
 * that the wait counts as over, and ends in `finishWait`. The lookups come before `pay`, so
 * nothing is charged for a missing nursery or egg. Waits end by moving their start back: an egg
 * begun at 5000 with 3000 to hatch gets the start 2000, so it was due at 5000. `finishWait` saves
 * first, then renews reminders and redraws.
 */
export function speedUpNursery(): void {
  const { nursery } = S;
  if (!nursery || !pay(nurserySpeedCost())) return;
  nursery.startMs -= MV.nurseryMsLeft?.() ?? 0;
  finishWait(t('nursery.toast.complete'));
}

export function speedUpHatch(eggId: string): void {
  const egg = S.eggs.find(({ id }) => String(id) === eggId);
  if (!egg || !MV.eggSkipCost || !pay(MV.eggSkipCost(egg))) return;
  egg.hatchStartMs = (egg.hatchStartMs ?? mvNow()) - (egg.hatchMs ?? 0);
  finishWait(t('nursery.toast.eggReady'));
}

export function skipBreedCooldown(): void {
  if (!pay(breedSkipCost())) return;
  S.lastBreedMs = null;
  finishWait(t('nursery.toast.cooldownSkipped'));
}

function pay(gems: number): boolean {
  if (S.gems < gems) {
    MV.showInsufficientResourceScreen?.('gems', gems);
    return false;
  }
  S.gems -= gems;
  return true;
}

function finishWait(message: string): void {
  save();
  scheduleNotifs();
  render();
  toast(message);
}
