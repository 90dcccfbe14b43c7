// Reminders that the phone shell schedules: the plan that it reads, the player's switch, and one question.
import { mvNow } from '../../../base/platform/clock';
import { nativeBridge } from '../../../base/platform/native-bridge';
import { localStore } from '../../../base/platform/storage';
import { S, scheduleNotifs } from '../../../base/save';
import { menusAreShown } from '../../../base/ui/navigation';
import { ask, Z } from '../../../base/ui/overlays';
import { funFlags } from '../../../game/core/flags';
import { keys } from '../../../game/core/keys';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { dayAt } from '../../../game/meta/day-index';
import { guidanceOf, STAGE } from '../../../game/meta/onboarding/record';
import { claimedStreak } from '../../../game/meta/progression/login-streak';
import { type ComebackNotice, localDay, planComeback } from '../../../game/meta/social/comeback';
import { preferences } from './preferences';

/**
 * Gives the phone shell a plan of reminders to schedule, through functions on window, and asks the
 * player for permission. offerPlanToShell has to run before offerReminders, because it stores the
 * first day; without that day the comparison falls back to 0 and today would already count as
 * later. The switch, the first day and the question already put are kept in local storage.
 */
declare global {
  interface Window {
    mvComebackPlan?(): ComebackNotice[];
    mvComebackOn?(): boolean;
  }
}

export function offerPlanToShell(): void {
  if (!nativeBridge()?.notifications?.schedulesReminders) return;
  // When currentPlan fails, the shell still gets a list, an empty one.
  window.mvComebackPlan = () => attempt('comeback.plan', currentPlan) ?? [];
  window.mvComebackOn = () => funFlags.on('comebackHooks');
  if (localStore.get(keys.comebackFirstDay) === null) localStore.set(keys.comebackFirstDay, String(today()));
}

export function canRemind(): boolean {
  return funFlags.on('comebackHooks') && nativeBridge()?.notifications?.schedulesReminders === true;
}

export function remindersOn(): boolean {
  // Reminders are on until switched off, since a missing key is not '1'.
  return localStore.get(keys.remindersOff) !== '1';
}

export function setReminders(on: boolean): void {
  // Stored before rescheduling, because currentPlan reads the switch.
  localStore.set(keys.remindersOff, on ? '0' : '1');
  attempt('comeback.setReminders', scheduleNotifs);
}

/** Once on a device, and not on its first day. */
export async function offerReminders(reason: 'egg' | 'daily'): Promise<void> {
  const notifications = nativeBridge()?.notifications;
  // With a stored first day of 20000, nothing is due on day 20000 and the question may come from
  // 20001 on.
  const isDue = () =>
    !localStore.get(keys.comebackAsked) && today() > (Number(localStore.get(keys.comebackFirstDay)) || 0);
  if (!notifications || !canRemind() || isNewcomer() || !menusAreShown() || !isDue()) return;
  const answer = await notifications.getPermissionStatus().catch(() => undefined);
  // Checked again because another call may have asked while the status was being read.
  if (!answer || !isDue()) return;
  // Noted even if the permission is already decided, which spares later calls the look at the
  // shell.
  localStore.set(keys.comebackAsked, String(Date.now()));
  if (answer.status !== 'notDetermined') return;
  const quietly = answer.mayAskQuietly === true;
  const question = { title: t(`comeback.ask.${reason}`), text: t('comeback.ask.note'), level: Z.sheet };
  // Where the shell may ask quietly, the game's own question is skipped.
  if (quietly || (await ask({ ...question, confirm: t('comeback.ask.yes'), cancel: t('comeback.ask.no') })))
    await notifications.requestPermission({ quietly }).catch(() => undefined);
}

function currentPlan(): ComebackNotice[] {
  if (!canRemind() || !remindersOn() || isNewcomer()) return [];
  const { quiet, quietStart, quietEnd } = preferences();
  // An egg is due at its start plus its duration: 1000 and 500 give 1500. The daily claim goes by
  // mvNow, the rest by the device's clock.
  return planComeback({
    now: Date.now(),
    tzOffsetMin: minutesEast(),
    quiet: { on: quiet, start: quietStart, end: quietEnd },
    eggs: S.eggs.map(({ id, hatchStartMs, hatchMs }) => ({ id, atMs: hatchStartMs + hatchMs })),
    daily: { claimedToday: S.daily.last === dayAt(mvNow()), streak: claimedStreak(S, mvNow()) },
  });
}

function isNewcomer(): boolean {
  // A save without a guidance record counts as done, not as a newcomer's.
  return (guidanceOf(S)?.stage ?? STAGE.done) < STAGE.training;
}

function today(): number {
  return localDay(Date.now(), minutesEast());
}

function minutesEast(): number {
  // getTimezoneOffset counts minutes west, so two hours east of UTC gives -120 and becomes 120
  // here.
  return -new Date().getTimezoneOffset();
}
