// What a player does in the nursery. Each action is one saved step, and says in a toast how it went.
import { mvNow } from '../../../base/platform/clock';
import { commit, S, scheduleNotifs } from '../../../base/save';
import { haptic } from '../../../base/ui/feel';
import { render } from '../../../base/ui/navigation';
import { toast } from '../../../base/ui/overlays';
import { t } from '../../../game/core/texts';
import { MINUTE_MS } from '../../../game/core/time-units';
import { hatch, skipEggWait } from '../../../game/meta/collection/eggs';
import {
  breedingObstacle,
  collectEgg,
  cooldownMsLeft,
  skipCooldown,
  speedUpBreeding,
  startBreeding,
} from '../../../game/meta/collection/nursery';
import type { Refusal, Shortfall } from '../../../game/meta/collection/outcome';
import { noteGained } from '../forge/duplicates';
import { playHatch } from '../moments/hatch';
import { showShortfall } from '../needs';

/**
 * What the three paid steps have in common. Only the 'short' case is read for a currency and a
 * price, which afterPayment hands on to the shortfall notice.
 */
type Payment = { ok: true } | Shortfall | Refusal<'missing' | 'idle' | 'failed' | 'notSaved'>;

export function hatchEgg(id: string): void {
  const hatching = commit((save) => hatch(save, id, Date.now()));
  if (hatching.ok) {
    haptic('success');
    // noteGained waits in the callback given to playHatch, while settle below runs without waiting
    // for that callback. The species comes from the egg in the result, so no second look into the
    // save is needed.
    playHatch(hatching.egg, () => noteGained(hatching.egg.sp));
    settle();
  } else if (hatching.reason === 'early')
    toast(t('nursery.toast.minutesLeft', { m: minutes(hatching.msLeft) }));
}

export function startNursery(uid1: string, uid2: string): void {
  // Two clocks go in, and their order matters: the nursery's countdowns are measured against
  // Date.now(), whereas recalling a worker elsewhere in this room is timed by mvNow().
  const start = commit((save) => startBreeding(save, uid1, uid2, Date.now(), mvNow()));
  if (start.ok)
    settle(`${start.recalled ? `${t('nursery.toast.recalledToBreed')} ` : ''}${t('nursery.toast.started')}`);
  else if (start.reason === 'occupied') toast(t('nursery.toast.busy'));
  else if (start.reason === 'full') toast(t('nursery.toast.slotsFullAll'));
  else if (start.reason === 'same') toast(t('nursery.toast.twoDifferent'));
  else if (start.reason === 'cooldown') toast(cooldownText());
}

export function collectNurseryEgg(): void {
  const collection = commit((save) => collectEgg(save, Date.now()));
  // A collection can succeed without yielding an egg. It still counts as a finished step, so the
  // screen is settled and only the words differ.
  if (collection.ok) settle(t(collection.egg ? 'nursery.toast.collected' : 'nursery.toast.noEgg'));
  else if (collection.reason === 'full') toast(t('nursery.toast.slotsFull'));
}

export function speedUpHatch(id: string): void {
  afterPayment(
    commit((save) => skipEggWait(save, id, Date.now())),
    t('nursery.toast.eggReady'),
  );
}

export function speedUpNursery(): void {
  afterPayment(
    commit((save) => speedUpBreeding(save, Date.now())),
    t('nursery.toast.complete'),
  );
}

export function skipBreedCooldown(): void {
  afterPayment(
    commit((save) => skipCooldown(save, Date.now())),
    t('nursery.toast.cooldownSkipped'),
  );
}

/** Before the player picks parents. When not, it says why. */
export function mayStartBreeding(): boolean {
  // This reads S and commits nothing. startNursery answers the same three obstacles again, because
  // time passes between opening the picker and agreeing to a pair.
  const obstacle = breedingObstacle(S, Date.now());
  if (obstacle?.reason === 'occupied') toast(t('nursery.toast.busyCollect'));
  if (obstacle?.reason === 'full') toast(t('nursery.toast.slotsFull3'));
  if (obstacle?.reason === 'cooldown') toast(cooldownText());
  return obstacle === null;
}

function afterPayment(payment: Payment, message: string): void {
  // Success redraws and then speaks. A shortfall changes nothing on screen here, and any other
  // refusal ends without a word.
  if (payment.ok) settle(message);
  else if (payment.reason === 'short') showShortfall(payment.currency, payment.price);
}

function settle(message?: string): void {
  // The step has just changed eggs or waits, so the notifications are scheduled again and the
  // screen redrawn before the toast appears. hatchEgg passes no message and gets no toast here.
  scheduleNotifs();
  render();
  if (message) toast(message);
}

function cooldownText(): string {
  // The time left is read from S at the moment of speaking, since neither the refusal nor the
  // obstacle is asked for it.
  return t('nursery.toast.cooldown', { m: minutes(cooldownMsLeft(S, Date.now())) });
}

function minutes(ms: number): number {
  // Rounded up, so a wait that is not over never reads as 0 minutes: 1 ms gives 1, and 61 seconds
  // give 2.
  return Math.ceil(ms / MINUTE_MS);
}
