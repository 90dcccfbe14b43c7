// When the page syncs, when it asks, and how a pulled save becomes the game in hand.
import { type Backend, errorCodeOf } from '../../../base/backend';
import { trainerHasLeft } from '../../../base/backend/signing-out';
import { autoDetectDevice } from '../../../base/platform/device';
import { Lifetime } from '../../../base/platform/lifetime';
import { localStore, sessionStore } from '../../../base/platform/storage';
import { isTabLockHeld } from '../../../base/platform/tab-locks';
import { onAway } from '../../../base/platform/visibility';
import { visibleInterval } from '../../../base/platform/visible-interval';
import {
  acceptRescue,
  copyAgain,
  mvAdoptPulledSave,
  saveOrigin,
  storeOtherSave,
  takeStoredChanges,
} from '../../../base/save';
import { deviceKind } from '../../../base/social/play-time';
import { menusAreShown, render } from '../../../base/ui/navigation';
import { keys } from '../../../game/core/keys';
import { report } from '../../../game/core/report';
import { MINUTE_MS } from '../../../game/core/time-units';
import { askWhichSave } from './dialogs';
import { CloudEngine, type Question, type SyncResult } from './engine';

type CloudStatus = 'off' | 'syncing' | 'synced' | 'pull' | 'conflict' | 'error' | 'too-large';
export type Outcome = SyncResult['status'] | 'error';

const PUSH_EVERY_MS = 60_000;
const QUIET_AFTER_QUESTION_MS = 10 * MINUTE_MS;
const LOOK_FOR_MENUS_MS = 4000;
/** Past this many in a session, a reload may be a loop. */
const MOST_RELOADS = 2;
const DEVICE_NAMES = { ipad: 'iPad', iphone: 'iPhone', other: 'Browser' };

/** `at` is the time of the last sync that went through. */
export const cloud: { status: CloudStatus; at: number } = { status: 'off', at: 0 };

let running: { engine: CloudEngine; life: Lifetime } | undefined;
let isBusy = false;
let lastQuestionAt = -Infinity;

/** Resolves once the first check has left the device's save in place. */
export async function startCloudSave(backend: Backend): Promise<void> {
  if (running || saveOrigin() === 'unreadable') return;
  const { uid } = backend;
  const life = new Lifetime('cloud');
  const token = localStore.get(keys.authToken);
  const engine = new CloudEngine(backend, {
    // A tab that was frozen may hear only now, when the device has long had another account.
    hasLeft: () => trainerHasLeft() || ![null, token].includes(localStore.get(keys.authToken)),
    store: localStore,
    name: DEVICE_NAMES[deviceKind()],
    kind: autoDetectDevice(),
    isRescued: () => saveOrigin() === 'repaired' || saveOrigin() === 'lost',
    acceptRescue,
    replaceSave: storeOtherSave,
    changeChoices: takeStoredChanges,
  });
  running = { engine, life };
  const unlessAsking = (work: () => Promise<SyncResult>) => void (isAsking() || run(work));
  const check = () => unlessAsking(() => engine.check());
  const push = () => unlessAsking(() => engine.pushIfChanged());
  life.add(visibleInterval(() => menusAreShown() && push(), PUSH_EVERY_MS, { catchUp: false }).stop);
  // Also from the results. What the match has earned is booked in this very moment, and goes along.
  life.add(onAway((away) => (away ? queueMicrotask(push) : check())));
  life.add(
    backend.onStatus((status) => (backend.uid === uid ? status === 'online' && check() : stopCloudSave())),
  );
  await run(() => engine.check(), { isShown: true });
}

export function stopCloudSave(): void {
  running?.life.end();
  running = undefined;
  cloud.status = 'off';
}

/** For the player's own tap, so a question that was put off is asked again. Null while a sync is under way. */
export async function syncNow(): Promise<Outcome | null> {
  const engine = running?.engine;
  if (!engine) return null;
  lastQuestionAt = -Infinity;
  return run(() => engine.check({ isThorough: true }), { isShown: true });
}

function isAsking(): boolean {
  return cloud.status === 'pull' || cloud.status === 'conflict';
}

async function run(work: () => Promise<SyncResult>, { isShown = false } = {}): Promise<Outcome | null> {
  // Once another tab has signed out, this one would bring the trainer back.
  if (isBusy || !running || trainerHasLeft()) return null;
  const { engine, life } = running;
  isBusy = true;
  if (isShown) show('syncing');
  try {
    let result = await work();
    if (result.status === 'behind') {
      await untilMenusShow(life);
      result = await engine.pull();
    }
    if (!life.ended) await settle(result, engine, life);
    return result.status;
  } catch (error) {
    if (errorCodeOf(error) !== 'unavailable') report('cloud.sync', error);
    show('error');
    return 'error';
  } finally {
    isBusy = false;
  }
}

async function settle(result: SyncResult, engine: CloudEngine, life: Lifetime): Promise<void> {
  if (result.status === 'pull' || result.status === 'conflict') {
    show(result.status);
    void putQuestion(result, engine, life);
  } else if (result.status === 'too-large') show('too-large');
  else {
    if (result.status === 'pulled') await adoptPulledSave();
    if (result.status === 'pushed') copyAgain();
    cloud.at = Date.now();
    show('synced');
  }
}

async function putQuestion(question: Question, engine: CloudEngine, life: Lifetime): Promise<void> {
  if (Date.now() - lastQuestionAt < QUIET_AFTER_QUESTION_MS) return;
  lastQuestionAt = Date.now();
  if (await untilMenusShow(life)) {
    // What was won meanwhile may make it another question.
    lastQuestionAt = -Infinity;
    await run(() => engine.check());
    return;
  }
  askWhichSave(question, async (choice) => {
    const outcome = await run(() =>
      choice === 'cloud' ? engine.pull({ isChosen: true }) : engine.keepDevice(),
    );
    // The next disagreement is a new one.
    lastQuestionAt = -Infinity;
    return outcome ?? 'error';
  });
}

/** After a reload nothing goes on here, so this then never resolves. */
async function adoptPulledSave(): Promise<void> {
  const reloads = Number(sessionStore.get(keys.session.cloudReloads)) || 0;
  if (reloads >= MOST_RELOADS || !sessionStore.set(keys.session.cloudReloads, String(reloads + 1)))
    return mvAdoptPulledSave();
  location.reload();
  await new Promise(() => {});
}

/** True if that took time. A ranked match shows its ban and draft among the menus, and a reload there would lose it. */
async function untilMenusShow(life: Lifetime): Promise<boolean> {
  let hasWaited = false;
  for (; !menusAreShown() || (await isTabLockHeld('mv-ranked-match')); hasWaited = true)
    await life.wait(LOOK_FOR_MENUS_MS);
  return hasWaited;
}

function show(status: CloudStatus): void {
  cloud.status = status;
  render();
}
