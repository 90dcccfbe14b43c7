// The screens of the first ten minutes. Each is opened by hand, over a save that is past them.
import type { Stop, Tour } from '../../base/ui/testing/tour';
import type { SaveRecord } from '../../game/meta/save-record';

/**
 * Handed in where a step would lead on to the next one, so the tour stays on the screen it opened.
 */
const stay = () => {};
/**
 * Switches the lean welcome off, which brings back the fuller texts, bars and moves.
 */
const FULL = 'funoff=onbLean';

async function openStarterStage(hasWayBack = false): Promise<void> {
  // The styles are imported by the welcome's index and not by the stage itself. Without this
  // import the stage would open unstyled.
  await import('./welcome');
  const code = await import('./welcome/starter-stage');
  code.openStarterStage({ onPicked: stay, onBack: hasWayBack ? stay : undefined });
}

/**
 * Loads the code only when the stop is opened, then shows it. The extra fields are spread last, so
 * a stop can replace the new save with another, as the forge card does with 'week'.
 */
function opens<Code>(
  load: () => Promise<Code>,
  show: (code: Code) => unknown,
  more: Partial<Stop> = {},
): Stop {
  return { save: 'new', open: () => load().then(show), ...more };
}

/**
 * Ten trophies are what the scripted tutorial leaves behind.
 */
function afterTutorial(save: SaveRecord): void {
  save.trophies = 10;
}

const milestones = () => import('./moments/milestones');
const tutorialCards = () => import('./battle/tutorial-cards');

export const TOUR: Tour = {
  starter: { save: 'new', open: () => openStarterStage() },
  'starter-water': { save: 'new', open: () => openStarterStage(), taps: ['[data-starter="aquaserpent"]'] },
  'starter-full': {
    save: 'new',
    switches: FULL,
    // With a way back, the header shows the back button and the step pips in place of the
    // wordmark.
    open: () => openStarterStage(true),
    taps: ['[data-starter="thornstag"]'],
  },
  'welcome-name': opens(
    () => import('./welcome').then(() => import('./welcome/name-step')),
    (code) => code.openNameStep({ isNameOnly: false, onNamed: stay }),
  ),
  'tutorial-how-to': opens(tutorialCards, (code) => code.showHowTo(stay)),
  'tutorial-done': opens(tutorialCards, (code) => code.showTutorialDone(stay), { switches: FULL }),
  'tutorial-victory': opens(milestones, (code) => code.showVictory(), {
    switches: FULL,
    change: afterTutorial,
  }),
  'guide-level-up': opens(milestones, (code) => code.showLevelUp()),
  'guide-egg': opens(
    () => import('./moments/first-egg'),
    (code) => code.announceEgg(stay),
  ),
  'intro-nursery': opens(
    () => import('./news/intros'),
    (code) => code.showIntro('nursery'),
  ),
  'intro-forge': opens(
    () => import('./news/intros'),
    (code) => code.showIntro('forge'),
    { save: 'week' },
  ),
  'notice-renames': opens(
    () => import('./news/notices'),
    (code) => code.showRenames(),
    { save: 'everything' },
  ),
};
