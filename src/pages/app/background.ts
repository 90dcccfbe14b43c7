// What starts once the first screen is usable: preloads, the 3D warm-up, the offline cache, and the parts of the
// shell that are loaded only when they are needed.

import { whenBackendConnects, whenBackendIs } from '../../base/backend';
import { readSeasonDates, sendMeasurements } from '../../base/backend/background';
import { isDevelopmentPage, urlSwitch } from '../../base/platform/address';
import { afterPageLoad } from '../../base/platform/idle-time';
import { nativeBridge } from '../../base/platform/native-bridge';
import { packsAreOffered } from '../../base/platform/packs/source';
import { localStore } from '../../base/platform/storage';
import { onAway } from '../../base/platform/visibility';
import { visibleInterval } from '../../base/platform/visible-interval';
import { loadAllTexts } from '../../base/texts/language';
import { preloadCreatureArt } from '../../base/ui/art/creature-pictures';
import { mobileDataDialogs } from '../../base/ui/mobile-data';
import { render } from '../../base/ui/navigation';
import { loadTabsAhead } from '../../base/ui/navigation/bodies';
import { tellOfNewVersion } from '../../base/ui/new-version';
import { toast } from '../../base/ui/overlays/toast';
import { keys } from '../../game/core/keys';
import { MV } from '../../game/core/registry';
import { report } from '../../game/core/report';
import { t } from '../../game/core/texts';
import { MINUTE_MS } from '../../game/core/time-units';
import { runSteps } from './boot';
import { keepForOffline, noMatch } from './offline-cache';
import { ROOMS } from './rooms';

/**
 * Runs the work that can wait until the app is usable, as a table of jobs that each get a timer of
 * their own. A job that throws or rejects is reported under its tag and does not stop the others.
 * Most of the heavier code is fetched by dynamic import inside the job that needs it. The 3D
 * warm-up is no entry of the table: the pack job schedules it when it ends, and it in turn
 * schedules the pull of the configuration and the preload of the match.
 */
interface Job {
  tag: string;
  afterMs: number;
  run(): unknown;
}

/**
 * The wait before the first pull: longer when the gate already knows its configuration, shorter
 * when it has none to go by.
 */
const PULL_3D_MS = { known: 9000, unknown: 1200 };
/** A backend that is slow or gone must hold back neither the 3D warm-up nor a match. */
const CONFIG_WAIT_MS = 1500;
const ONLINE_NOTICE_MS = 8000;
const PRELOAD_MATCH_AFTER_MS = 4000;
const LOOK_FOR_UPDATE_MS = 10 * MINUTE_MS;

/**
 * Jobs with the same delay start in the order listed, but none waits for an earlier one to finish.
 * Work that depends on another job must be chained, as the packs and 3D are.
 */
const JOBS: readonly Job[] = [
  { tag: 'boot.backend', afterMs: 0, run: sendMeasurements },
  { tag: 'boot.outdated', afterMs: 0, run: askToReloadWhenOutdated },
  { tag: 'boot.newVersion', afterMs: 0, run: watchForNewVersion },
  { tag: 'boot.crowded', afterMs: 0, run: tellWhenCrowded },
  { tag: 'boot.rooms', afterMs: 0, run: startRoomsInBackground },
  { tag: 'packs.sync', afterMs: 0, run: startPacksThen3d },
  { tag: 'boot.viewers', afterMs: 0, run: startViewerHosts },
  { tag: 'boot.art', afterMs: 0, run: preloadCreatureArt },
  { tag: 'boot.sw', afterMs: 0, run: keepForOffline },
  { tag: 'boot.storage', afterMs: 0, run: askToKeepStorage },
  { tag: 'boot.debug', afterMs: 0, run: offerDebugHooks },
  { tag: 'boot.updateGate', afterMs: 0, run: startUpdateGate },
  { tag: 'boot.menus', afterMs: 0, run: loadMenusAhead },
  { tag: 'boot.words', afterMs: 0, run: learnRudeWords },
  { tag: 'boot.seasonCfg', afterMs: 8000, run: readSeasonDates },
];

export function startBackgroundWork(): void {
  for (const job of JOBS) schedule(job);
}

function startRoomsInBackground(): void {
  // Not awaited, which is fine because runSteps reports failures itself and does not reject. A
  // room without such steps falls back to an empty list.
  for (const room of ROOMS) runSteps(room.inBackground);
}

async function startViewerHosts(): Promise<void> {
  const { installViewerHosts } = await import('../../stage/viewers/hosts');
  installViewerHosts();
}

function schedule({ tag, afterMs, run }: Job): void {
  setTimeout(async () => {
    try {
      // Awaiting inside the try catches a synchronous throw and a rejected promise alike.
      await run();
    } catch (error) {
      report(tag, error);
    }
  }, afterMs);
}

/** The 3D gate looks into the pack store, so that comes first. */
async function startPacksThen3d(): Promise<void> {
  try {
    if (packsAreOffered())
      await (await import('../../base/platform/packs/app-packs')).startAppPacks(mobileDataDialogs);
  } finally {
    // In finally, so the warm-up also follows a failed pack start, whose error still reaches the
    // report as "packs.sync". Scheduling it anew gives its own failures the tag "boot.3d".
    schedule({ tag: 'boot.3d', afterMs: 0, run: warmUp3d });
  }
}

async function warmUp3d(): Promise<void> {
  const gate = MV.render3d;
  if (!gate) return;
  void gate.noteAlive();
  // Whichever comes first ends the wait: the refresh, or false after 1500 ms. A refresh that loses
  // the race is not cancelled.
  const pullConfig = () =>
    Promise.race([
      whenBackendConnects().then(gate.refresh),
      new Promise<boolean>((resolve) => setTimeout(resolve, CONFIG_WAIT_MS, false)),
    ]);
  const pull = async () => {
    // A failed pull is reported and then passed over, so the match host is warmed either way.
    await pullConfig().catch((error) => report('boot.3dConfig', error));
    warmMatchHost();
    MV.match3d?.prepare();
  };
  gate.pullHook = pullConfig;
  // Set before the awaits below, so the 9000 or 1200 ms count from here and not from the end of
  // the device check.
  schedule({ tag: 'boot.3d', afterMs: gate.cfgKnown() ? PULL_3D_MS.known : PULL_3D_MS.unknown, run: pull });
  // On return to the page, pulls again only if the gate wants it and no match is busy. Without a
  // match3d entry the busy test counts as not busy.
  onAway(
    (away) =>
      !away &&
      gate.needsRefresh() &&
      !MV.match3d?.busy() &&
      schedule({ tag: 'boot.3d', afterMs: 0, run: pull }),
  );
  // Caught here so that the sentinel check still runs. An error from that check would instead end
  // this job before the match host is warmed.
  await gate.primeDevice().catch((error) => report('boot.3dDevice', error));
  await gate.checkSentinel();
  warmMatchHost();
}

function warmMatchHost(): void {
  MV.match3d?.warm();
  // Looks up match3d again when the timer fires, so one registered in the meantime is still
  // preloaded. Each call of this method sets another timer.
  schedule({ tag: 'boot.3d', afterMs: PRELOAD_MATCH_AFTER_MS, run: () => MV.match3d?.preload() });
}

/** The first script knows few of them, and a name that holds another may be showing. */
async function learnRudeWords(): Promise<void> {
  await new Promise<void>(afterPageLoad);
  await import('../../game/core/rude-words');
  render();
}

async function askToReloadWhenOutdated(): Promise<void> {
  await whenBackendIs('outdated');
  toast(t('nav.online.outdated'), ONLINE_NOTICE_MS);
}

/** A server that is updated drops its players for a moment. */
async function watchForNewVersion(): Promise<void> {
  // Started before the wait for the backend, so the regular look goes on even if no connection
  // comes about.
  visibleInterval(tellOfNewVersion, LOOK_FOR_UPDATE_MS);
  (await whenBackendConnects()).onStatus((status) => status === 'online' && void tellOfNewVersion());
}

async function tellWhenCrowded(): Promise<void> {
  await whenBackendIs('crowded');
  toast(t('nav.online.crowded'), ONLINE_NOTICE_MS);
}

/** Or a browser that runs out of room may delete the save. Firefox would interrupt the player with the question. */
async function askToKeepStorage(): Promise<void> {
  if (!/Firefox/.test(navigator.userAgent)) await navigator.storage?.persist?.();
}

async function offerDebugHooks(): Promise<void> {
  // One of the three is enough. The stored script counts too, as it could not run without the
  // hooks.
  const isWanted = isDevelopmentPage() || urlSwitch('debug') === '1' || localStore.get(keys.debugNav);
  if (isWanted) (await import('./debug')).installDebugHooks();
}

async function startUpdateGate(): Promise<void> {
  const app = nativeBridge()?.app;
  if (app) await (await import('../../base/ui/update-gate')).startUpdateGate(app);
}

/**
 * One step at a time, so the preloads do not compete with each other. If one fails, those after it
 * are skipped and the job is reported.
 */
async function loadMenusAhead(): Promise<void> {
  await new Promise<void>(afterPageLoad);
  await loadAllTexts();
  await loadTabsAhead(noMatch);
  await noMatch();
  (await import('../../base/ui/menu-pictures')).prefetchMenuPictures();
}
