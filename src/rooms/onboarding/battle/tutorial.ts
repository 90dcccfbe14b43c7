// The scripted tutorial, for when the first battle is not a live one: its start, its skipping and its end.
import { MVFunnel } from '../../../base/backend/funnel';
import { Lifetime } from '../../../base/platform/lifetime';
import { leadCreature, S } from '../../../base/save';
import { prefetchHatchling } from '../../../base/ui/art/creature-pictures';
import { elementOf, html } from '../../../base/ui/html';
import { go } from '../../../base/ui/navigation';
import { ask, closeLayers } from '../../../base/ui/overlays';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { guidanceOf, STAGE } from '../../../game/meta/onboarding/record';
import { EGG_SPECIES, payTutorialBonus, reachStage } from '../../../game/meta/onboarding/stages';
import { showVictory } from '../moments/milestones';
import { askFirstTimeNavTutorial } from '../moments/nav-tour';
import { advance, isLean, matchScreenIsUp } from '../needs';
import { showHowTo, showTutorialDone } from './tutorial-cards';

/**
 * Runs the local tutorial battle from start to one of two ends. Playing it through leads to a
 * closing screen, and the battle is left from there; skipping leaves at once. Both ends record the
 * tutorial as done through the same step. The offer to skip lives in one shared lifetime, which
 * either end closes first.
 */
const TUTORIAL_RULES = { hpFloor: 0.6, dash: false, easy: true };
const LOOK_EVERY_MS = 300;

let skipOffer: Lifetime | undefined;

export function showTutorialIntro(): void {
  if (isLean()) startTutorial();
  else showHowTo(startTutorial);
}

/**
 * Without a lead creature nothing happens at all, not even a mark in the funnel.
 */
export function startTutorial(): void {
  const lead = leadCreature();
  if (!lead) return;
  MV.MVOnb?.tutStart();
  // tutStart leaves the stored step alone, so it can still be read here. A player who got to step
  // 5 less than 30 minutes ago resumes at 4, the latest step allowed; after a longer break it is
  // 0.
  const options = { ...TUTORIAL_RULES, resume: MV.MVOnb?.tutResume() ?? 0, onDone: finishTutorial };
  MV.DuelApp.startTutorialLocal({ ...lead, name: S.name }, options);
  if (guidanceOf(S)) offerSkip();
}

function finishTutorial(): void {
  // The pill goes before any closing screen comes up, so a finished tutorial can no longer be
  // skipped from it.
  skipOffer?.end();
  closeLayers();
  MVFunnel.mark('tutorial');
  markTutorialDone();
  if (guidanceOf(S)) {
    showVictory(leaveTutorialBattle);
    return;
  }
  showTutorialDone(() => {
    leaveTutorialBattle();
    askFirstTimeNavTutorial();
  });
}

/** Brings what winning brings, without the celebration. */
function skipTutorial(): void {
  skipOffer?.end();
  // Sets the stored step back to 0 and marks the skip, so a later start does not resume midway.
  MV.MVOnb?.tutSkip();
  markTutorialDone();
  advance((save) => reachStage(save, STAGE.firstMatch));
  leaveTutorialBattle();
}

function markTutorialDone(): void {
  advance((save) => {
    save.tutorialDone = true;
    // Skipping comes through here too, so a guided player gets the bonus either way.
    if (guidanceOf(save)) payTutorialBonus(save);
  });
  attempt('ftue.prefetch', () => prefetchHatchling(EGG_SPECIES));
}

function leaveTutorialBattle(): void {
  go('home');
  MV.DuelApp.exitMatch();
}

/** The pill shows while the battle does. */
function offerSkip(): void {
  // Starting again replaces the earlier offer; otherwise two pills and two timers would run side
  // by side.
  skipOffer?.end();
  const lifetime = new Lifetime('tutorial.skip');
  const pill = elementOf(
    html`<button type="button" id="f2Skip" class="btn small plain" @click=${askToSkip}>${t('ftue.skip.pill')}</button>`,
  );
  skipOffer = lifetime;
  lifetime.add(() => pill.remove());
  lifetime.every(LOOK_EVERY_MS, () => {
    // Reported on every look while the hero is up, but only the first report counts, because
    // tutReady clears its start time. A wait of 4.2 seconds is marked as tfs_b6, the first limit
    // above it.
    if (MV.match3d?.heroSig()?.up) MV.MVOnb?.tutReady();
    // Pill and screen agree: either the battle has not appeared yet, or both are there. If the
    // screen has gone while the pill stands, the offer ends for good; if only the screen is there,
    // the pill is added.
    if (pill.isConnected === matchScreenIsUp()) return;
    if (pill.isConnected) lifetime.end();
    else document.body.append(pill);
  });
}

async function askToSkip(): Promise<void> {
  const words = { title: t('ftue.skip.ask'), confirm: t('ftue.skip.yes'), cancel: t('ftue.skip.no') };
  if (await ask({ id: 'f2SkipCard', ...words })) skipTutorial();
  // The keys go back to the fight.
  else document.getElementById('mv3dFrame')?.focus();
}
