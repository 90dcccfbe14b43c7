// The tutorial battle. It has to be played, so whatever stands in its way ends in a card that tries again.
import { MV } from '../../../game/core/registry';
import { attempt, messageOf, report } from '../../../game/core/report';
import { TUTORIAL_ARENA, TUTORIAL_LAYOUT } from '../../../game/sim';
import type { TutorialPlan, TutorialPlanner } from '../../../stage/creatures2d/needs';
import { cantText, noteCant, unavailable } from '../../../stage/gate/decision';
import { note } from '../../../stage/gate/log';
import { waitFor3d } from '../host/packs';
import { busy } from '../host/state';
import { showMatchScreen } from '../screens';
import { takeMatchToken } from '../state';
import type { OwnFighter } from '../types';
import { enterMatch } from './entrance';
import { guardStart } from './failures';
import { NO_RING } from './kinds';
import { seatPlayers } from './seats';
import { showCannotPlayCard } from './stand-ins';

interface TutorialOptions {
  hpFloor?: number;
  dash?: boolean;
  easy?: boolean;
  resume?: number;
  onDone?(): void;
}

/**
 * In milliseconds. `inAll` spans both waits of `preload`, while `modelList` is handed to the first
 * one alone.
 */
const WAIT_MS = { modelList: 3000, inAll: 20_000 };
const NOTED_LENGTH = 80;

/**
 * Takes the token before the wait, so a start that is no longer current when `preload` settles
 * does nothing. A failed preload is reported and `begin` still runs, since the plan decides there
 * whether 3D is possible.
 */
export function startTutorialLocal(fighter: OwnFighter, options: TutorialOptions = {}): void {
  if (busy()) return;
  const isCurrent = takeMatchToken();
  void preload(fighter)
    .catch((error) => report('tutorial.preload', error))
    .then(() => isCurrent() && guardStart(() => begin(fighter, options)));
}

async function preload(fighter: OwnFighter): Promise<void> {
  const planner = MV.tutorial3d;
  if (!planner?.whenReady) return;
  const deadline = performance.now() + WAIT_MS.inAll;
  await planner.whenReady(WAIT_MS.modelList);
  // Offline there is no point in waiting for packs, so `begin` follows at once.
  if (!navigator.onLine) return;
  const { foeSp, staticSp, moverSp } = planner.plan(fighter).rules ?? {};
  const species = [fighter.sp, foeSp, staticSp, moverSp].filter((sp) => sp !== undefined);
  // The second wait gets what the first one left: after 3 seconds there, about 17 remain. Past the
  // deadline it is 0, not a negative time.
  await waitFor3d('tutorial', species, Math.max(0, deadline - performance.now()));
}

function begin(fighter: OwnFighter, options: TutorialOptions): void {
  // `onDone` is split off because the remaining options are spread into the tutorial rules.
  const { onDone, ...lessons } = options;
  // Goes through the whole start again, with a new token and a new preload. The refusal card and
  // the match options share it.
  const retry = () => startTutorialLocal(fighter, options);
  // A missing planner, a plan that throws and a plan without `use3d` all end in the same refusal.
  const plan = attempt('tutorial.plan', () => MV.tutorial3d?.plan(fighter));
  if (!plan?.use3d) {
    refuse(MV.tutorial3d, retry);
    return;
  }
  note('tutorial', 'started in 3D');
  // No other players are passed, so the fighter is the single seat. In the rules below,
  // `plan.rules` is spread last and wins over an option of the same name.
  enterMatch(seatPlayers(fighter), {
    ...groundsOf(plan),
    rules: { tutorial: { layout: TUTORIAL_LAYOUT, ...lessons, ...plan.rules } },
    retry3d: retry,
    onLocalMatchEnd: () => finish(onDone),
  });
}

function groundsOf({ biome }: TutorialPlan) {
  const ground = { arena: TUTORIAL_ARENA, arenaKind: 'duel:tutorial', ring: NO_RING, biome };
  return { ...ground, matchKind: 'tutorial', tut3d: true, seed: 'tutorial' } as const;
}

/**
 * The gate's own reason comes first, then the planner's last one, then `error`. The same reason
 * goes to the log, to `noteCant` and into the card's text.
 */
function refuse(planner: TutorialPlanner | undefined, retry: () => void): void {
  const reason = unavailable('tutorial') ?? planner?.last?.why ?? 'error';
  note('tutorial', `3D plan refused (${reason}): Try again`);
  noteCant(reason, 'tutorial');
  showMatchScreen();
  showCannotPlayCard(cantText(reason), retry);
}

/** A throw goes on to the runner, which brings the player back to the menus. */
function finish(onDone: TutorialOptions['onDone']): void {
  note('tutorial', 'finished');
  try {
    onDone?.();
  } catch (error) {
    note('tutorial', `done handler threw: ${messageOf(error).slice(0, NOTED_LENGTH)}`);
    throw error;
  }
}
