// For the operator: how long the game is in front each day, and on what kind of device.
import { funFlags } from '../../game/core/flags';
import { keys } from '../../game/core/keys';
import { finiteOr } from '../../game/core/numbers';
import { report } from '../../game/core/report';
import { type Backend, doc, errorCodeOf, type Fields, increment, serverTime, write } from '../backend';
import { MVFunnel } from '../backend/funnel';
import { dayToFileUnder } from '../backend/usage-counts';
import { localDate } from '../platform/clock';
import { isMultiTouch } from '../platform/device';
import type { Lifetime } from '../platform/lifetime';
import { isNativeShell, nativeBridge, platform } from '../platform/native-bridge';
import { isAway, onAway } from '../platform/visibility';
import { visibleInterval } from '../platform/visible-interval';
import { readMap, writeMap } from './sent';

/**
 * Counts the seconds the game is in front and describes the device. countPlayTime adds whole
 * seconds to a map in local storage, kept by local day, and flushPlayTime moves them to the server
 * one day at a time. Since the map outlives the page, seconds that could not be sent wait for a
 * later flush. sendDeviceInfo stands apart from the counting.
 */
const TICK_MS = 5000;
/** After a longer gap the device has slept. */
const LONGEST_GAP_MS = 15_000;
/**
 * A longer day goes out over several flushes: 2000 seconds leave as 900, 900 and 200.
 */
const MOST_SECONDS_PER_FLUSH = 900;
const LONGEST = { field: 40, host: 64, userAgent: 80 };
const DAY_FORM = /^\d{4}-\d\d-\d\d$/;

/**
 * Shared by all callers. The stored seconds go down after the commit, so a second flush in the
 * meantime would send the same ones twice.
 */
let isFlushing = false;
let describedUid = '';

export function countPlayTime(backend: Backend, life: Lifetime): void {
  let lastTickAt = Date.now();
  let wasInFront = !isAway();
  let carriedMs = 0;

  function tick(): void {
    const elapsed = Date.now() - lastTickAt;
    // Moved on even when the stretch is not counted, so time spent away cannot turn up in a later
    // tick.
    lastTickAt += elapsed;
    if (!wasInFront || !funFlags.on('playTime') || elapsed <= 0 || elapsed > LONGEST_GAP_MS) return;
    carriedMs += elapsed;
    // Whole seconds are stored and the rest is carried: 900 ms carried and 5300 ms elapsed make
    // 6200, so 6 seconds are added and 200 ms stay.
    addToDay(localDate(), Math.floor(carriedMs / 1000));
    carriedMs %= 1000;
  }

  function followPlayer(away: boolean): void {
    // Ticks before wasInFront changes, so the time up to this moment is counted under the state
    // that held during it.
    tick();
    wasInFront = !away;
    if (away) void flushPlayTime(backend);
  }

  life.add(visibleInterval(tick, TICK_MS, { catchUp: false }).stop);
  life.add(onAway(followPlayer));
}

/** The oldest day first. Its counter goes down only once the server has the seconds. */
export async function flushPlayTime(backend: Backend): Promise<void> {
  const pending = readMap(keys.playtimePending);
  // Dates written year first sort as text in the order of time.
  const day = Object.keys(pending).sort().at(0);
  if (!day || isFlushing || !funFlags.on('playTime')) return;
  const seconds = Math.min(Math.floor(finiteOr(pending[day], 0)), MOST_SECONDS_PER_FLUSH);
  // Adding minus infinity brings the total below zero, so addToDay drops the entry. Left in place,
  // a bad key or an empty day could stand first at each flush and hold up the others.
  if (seconds <= 0 || !DAY_FORM.test(day)) return addToDay(day, -Infinity);
  isFlushing = true;
  try {
    const more = { sec: increment(seconds), updatedAt: serverTime() };
    await backend.commit([
      write.merge(doc('playTime', backend.uid), more),
      write.merge(doc('playTimeDay', backend.uid, dayToFileUnder(day, backend.serverNow())), more),
    ]);
    // Subtracts what was sent instead of clearing the day, because ticks may have added seconds
    // during the commit.
    addToDay(day, -seconds);
  } catch (error) {
    if (errorCodeOf(error) !== 'unavailable') report('playtime.flush', error);
  }
  isFlushing = false;
}

/** Once a page; after a failure, again at the next start. */
export async function sendDeviceInfo(backend: Backend): Promise<void> {
  const { uid } = backend;
  if (describedUid === uid || !funFlags.on('deviceInfo')) return;
  const origin = MVFunnel.originPending() ? originOfInstall() : undefined;
  await backend.merge(doc('deviceInfo', uid), {
    ...(await describeDevice()),
    origin,
    updatedAt: serverTime(),
  });
  // Set after the write has succeeded, so a failed one leaves the way open for another call.
  // Holding the uid rather than a flag lets a different account be described too.
  describedUid = uid;
  if (origin) MVFunnel.originSent();
}

export function deviceKind(model = ''): 'ipad' | 'iphone' | 'other' {
  const names = `${model} ${navigator.userAgent}`;
  // Safari on an iPad can call itself Macintosh, and multi-touch tells it from a Mac.
  if (/iPad/.test(names) || (/Macintosh/.test(names) && isMultiTouch())) return 'ipad';
  return /iPhone/.test(names) ? 'iphone' : 'other';
}

export function timeZone(): string {
  return Intl.DateTimeFormat().resolvedOptions().timeZone ?? '';
}

async function describeDevice(): Promise<Fields<'deviceInfo'>> {
  const unknown = () => undefined;
  const device = await nativeBridge()?.device?.getInfo().catch(unknown);
  const app = await nativeBridge()?.app?.getInfo().catch(unknown);
  const cut = (text?: string) => text?.slice(0, LONGEST.field) || undefined;
  return {
    kind: deviceKind(device?.model),
    model: cut(device?.model),
    os: cut(device?.osVersion && device.platform === 'ios' ? `iOS ${device.osVersion}` : device?.osVersion),
    app: cut(app?.build ? `${app.version} (${app.build})` : app?.version),
    tz: cut(timeZone()),
    lang: cut(navigator.language),
  };
}

function originOfInstall(): Fields<'deviceInfo'>['origin'] {
  const ua = (navigator.userAgent || 'none').slice(0, LONGEST.userAgent);
  if (isNativeShell()) return { host: 'app', shell: platform.android ? 'android' : 'ios', ua };
  return { host: (location.hostname || 'local').slice(0, LONGEST.host), shell: 'web', ua };
}

/** A day of which nothing is left is forgotten. */
function addToDay(day: string, seconds: number): void {
  const { [day]: counted, ...otherDays } = readMap(keys.playtimePending);
  const total = finiteOr(counted, 0) + seconds;
  writeMap(keys.playtimePending, total > 0 ? { ...otherDays, [day]: total } : otherDays);
}
