// From the stored save to the first screen, as a list of named steps. A step that fails is reported under its
// name, and the rest still run.
import { MVFunnel } from '../../base/backend/funnel';
import { withTimeout } from '../../base/platform/with-timeout';
import { S, scheduleNotifs } from '../../base/save';
import { preloadOwnedCreatureArt } from '../../base/ui/art/creature-pictures';
import { followLink, go, onNavigate, screenIsReady } from '../../base/ui/navigation';
import { addRoom } from '../../base/ui/navigation/rooms';
import type { Steps } from '../../base/ui/navigation/types';
import { attempt, report } from '../../game/core/report';
import { startCreatureArt, watchCreatureArt } from '../../stage/creatures2d';
import { createMusic, startMusic } from './music';
import { ROOMS } from './rooms';
import { normaliseSave, openSavedGame, tellOfSaveTrouble } from './saved-game';

const BEFORE_THE_ROOMS: Steps = {
  'boot.creatureArt': startCreatureArt,
  'boot.music': createMusic,
  'boot.ownArt': preloadOwnedCreatureArt,
  'funnel.init': startFunnel,
  'boot.normalise': normaliseSave,
};

const FIRST_SCREEN: Steps = {
  'boot.firstScreen': showFirstScreen,
  'boot.watchArt': watchCreatureArt,
  'boot.playMusic': startMusic,
};

/** A line that has gone silent must not keep the player out: what is still missing then comes later. */
const LONGEST_WAIT_MS = 15_000;

export async function boot(): Promise<void> {
  const origin = await openSavedGame();
  runSteps(BEFORE_THE_ROOMS);
  for (const room of ROOMS) attempt('boot.room', () => addRoom(room));
  for (const room of ROOMS) runSteps(room.beforeFirstScreen);
  runSteps(FIRST_SCREEN);
  for (const room of ROOMS) runSteps(room.afterFirstScreen);
  attempt('boot.reminders', scheduleNotifs);
  const behindSplash = [screenIsReady(), ...ROOMS.map((room) => runSteps(room.behindSplash))];
  await withTimeout(Promise.all(behindSplash), LONGEST_WAIT_MS, 'start').catch((error) =>
    report('boot.behindSplash', error),
  );
  tellOfSaveTrouble(origin);
}

/** No step waits for the one before. Settles when all have, and never fails. */
export async function runSteps(steps: Steps = {}): Promise<void> {
  const running = Object.entries(steps).map(([tag, step]) =>
    Promise.resolve(attempt(tag, step)).catch((error) => report(tag, error)),
  );
  await Promise.all(running);
}

function startFunnel(): void {
  MVFunnel.init(S);
  onNavigate(MVFunnel.view);
}

/** "#missions" or "#shop:gems". A fragment that names no screen is left alone. */
function showFirstScreen(): void {
  if (followLink(location.hash.slice(1))) history.replaceState(null, '', location.pathname + location.search);
  else go('home');
}
