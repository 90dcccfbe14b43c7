// The guide: it decides what a start begins with, and then looks again and again at what the player should see next.
import './guide.css';
import { skipsOnboarding } from '../../../base/platform/address';
import { Lifetime } from '../../../base/platform/lifetime';
import { visibleInterval } from '../../../base/platform/visible-interval';
import { S } from '../../../base/save';
import { go, menusAreShown, render } from '../../../base/ui/navigation';
import { offer } from '../../../base/ui/slots';
import { MV, register } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { guidanceOf, STAGE } from '../../../game/meta/onboarding/record';
import { firstEggIsDue, reachStage, stageEarned } from '../../../game/meta/onboarding/stages';
import { beginFirstBattle, endLiveMatch, guidedPlay, isLiveMatch } from '../battle/first-battle';
import { decorate } from '../battle/first-wins';
import { liveCoach } from '../battle/live-coach';
import { tutorial3d } from '../battle/planner';
import { advance, fightFillsScreen, locked } from '../needs';
import { showWelcomeScreen } from '../welcome';
import { locks, syncDoors } from './doors';
import { createMarks, type Marks } from './marks';
import { createNudges } from './nudges';
import { createPointer } from './pointer';
import { createReveals } from './reveals';
import { walkGuide } from './wild-one';

/**
 * Puts the guide's modules and slot offers in place, sends a new player to the first screen, and
 * then runs a repeated tick for as long as there is something to show. Each tick brings the stored
 * stage up to date first, then the locks, and only then the cards and the pointer that depend on
 * them. A slow timer serves the whole guide, and a quick one runs beside it while the player is
 * being led. The declarations below merge into the registry's own types, so that MV knows these
 * modules.
 */
declare module '../../../game/core/registry' {
  interface Modules {
    MVOnb: Marks;
    liveCoach: typeof liveCoach;
    tutorial3d: typeof tutorial3d;
  }
}

const TICK_MS = 700;
/** While the pointer leads, it follows every change of screen at once. */
const QUICK_TICK_MS = 120;

/** Settles when the first thing to see is whole. */
export async function startGuide(): Promise<void> {
  // Comes before lead, whose loop reports the variant through MV.MVOnb?. and would silently lose
  // it if nothing were registered.
  register('MVOnb', createMarks());
  register('liveCoach', liveCoach);
  register('tutorial3d', tutorial3d);
  await lead(new Lifetime('ftue'));
}

export async function lead(page: Lifetime): Promise<void> {
  page.add(offer('locks', () => locks));
  page.add(offer('guidedPlay', guidedPlay));
  page.add(offer('walkGuide', () => walkGuide));
  page.add(offer('guidedResults', () => ({ decorate })));
  page.add(offer('coachedMatch', () => isLiveMatch() || undefined));
  // A child of the page's lifetime, because the loop ends its own when it is done, while the
  // offers above must stay.
  if (guidanceOf(S)) keepLooking(page.child());
  render();
  // The address can skip the first screens only for a save without a guide record; one that has
  // begun goes on.
  if (S.tutorialDone || (skipsOnboarding() && !S.ftue2)) return;
  go('home');
  if (S.welcomeDone) beginFirstBattle();
  else await showWelcomeScreen();
}

/** Ends by itself, and for good, when nothing is left to show. */
function keepLooking(lifetime: Lifetime): void {
  const nudge = createNudges(lifetime);
  const reveals = createReveals(lifetime);
  const pointer = createPointer(lifetime);

  function tick(): void {
    if (fightFillsScreen()) return;
    syncStage();
    // Needs the stage from the line above, since what is open follows from it.
    reveals.add(syncDoors());
    // The pointer is updated further down, so this asks whether it was showing after the tick
    // before.
    if (!pointer.isShown()) reveals.showNext();
    nudge();
    pointer.update();
    // Nothing starts the quick ticks again; an egg that falls due later is led to at the slow
    // pace.
    if (!isLeading()) endQuickTicks();
    if (isComplete() && reveals.areOver()) lifetime.end();
  }

  // Must be set before the first tick below, which may already call endQuickTicks; reading it
  // earlier would throw.
  const endQuickTicks = lifetime.every(QUICK_TICK_MS, () => document.hidden || !menusAreShown() || tick());
  lifetime.add(visibleInterval(() => attempt('ftue.tick', tick), TICK_MS).stop);
  MV.MVOnb?.variant(S.ftue2?.arm);
  tick();
}

function syncStage(): void {
  const stage = guidanceOf(S)?.stage;
  const earned = stageEarned(S);
  if (stage === undefined || earned === stage) return;
  // Tests for crossing the mark rather than landing on it, so a jump straight past training ends
  // the live match as well.
  if (stage < STAGE.training && earned >= STAGE.training) endLiveMatch();
  advance((save) => reachStage(save, earned));
}

function isLeading(): boolean {
  // A save without a record counts as done, so only a due first egg can still lead it.
  return (guidanceOf(S)?.stage ?? STAGE.done) < STAGE.done || firstEggIsDue(S);
}

function isComplete(): boolean {
  const { fresh = {}, nameLater } = guidanceOf(S) ?? {};
  // A feature still locked or a tab still marked as new keeps the loop alive, since the tick is
  // what opens the one and clears the other.
  return !isLeading() && !nameLater && !locked().length && !Object.keys(fresh).length;
}
