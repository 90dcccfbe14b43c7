// The lesson in hand: its place among the five, what to do, and how.

import { coarsePointer } from '../../../../base/platform/device';
import { setText } from '../../../../base/ui/dom-writes';
import { funFlags } from '../../../../game/core/flags';
import type { Fighter, TutorialState } from '../../../../game/sim';
import type { Announcer } from '../main/announcer';
import { add, addHidden, show } from '../screen/dom';
import { formatInt, type MatchTextKey, matchText } from '../texts';
import type { Panel } from './panels';

type Lesson = 'move' | 'shoot' | 'moving' | 'dash' | 'super' | 'trainer';
type Line = MatchTextKey | { keyCap: string };

/**
 * A device without a line of its own gets an empty one, which is how the lean wording stays silent
 * on touch screens.
 */
interface Wording {
  title: MatchTextKey;
  touch?: Line;
  keys?: Line;
}

const FULL_WORDING: Readonly<Record<Lesson, Wording>> = {
  move: { title: 'tut.move', touch: 'tut.moveTouch', keys: 'tut.moveKeys' },
  shoot: { title: 'tut.shoot', touch: 'tut.shootTouch', keys: 'tut.shootMouse' },
  moving: { title: 'tut.moving', touch: 'tut.movingSub', keys: 'tut.movingSub' },
  dash: { title: 'tut.dash', touch: 'tut.dashTouch', keys: 'tut.dashKey' },
  super: { title: 'tut.trainer', touch: 'tut.superReadyTouch', keys: 'tut.superReadyKey' },
  trainer: { title: 'tut.trainer' },
};

/** On touch screens the animated finger shows how, so no line has to. */
const LEAN_WORDING: Readonly<Record<Lesson, Wording>> = {
  move: { title: 'tut.move', keys: 'tut.moveKeys' },
  shoot: { title: 'tut.shoot', keys: 'tut.l.fireMouse' },
  moving: { title: 'tut.l.moving', touch: 'tut.l.movingSub', keys: 'tut.l.movingSub' },
  dash: { title: 'tut.dash', keys: { keyCap: 'Shift' } },
  super: { title: 'tut.l.bot', keys: { keyCap: 'E' } },
  trainer: { title: 'tut.l.bot' },
};

/**
 * The position in this list is the step number, so the order must follow the rule's steps 0, 1 and
 * 2.
 */
const FIRST_LESSONS: readonly Lesson[] = ['move', 'shoot', 'moving'];
/** The rule's step 3 does not exist. */
const STEP_OF_DOT = [0, 1, 2, 4, 5];
const PRAISE_GREEN = '#3ddc84';

export function tutorialPanel(parent: HTMLElement, announcer: Announcer): Panel {
  const panel = addHidden(parent, 'mh-tut');
  const row = add(panel, 'span', 'dots');
  const dots = STEP_OF_DOT.map(() => add(row, 'i'));
  const title = add(panel, 'b');
  const line = add(panel, 'small');
  const wording = funFlags.on('onbLean') ? LEAN_WORDING : FULL_WORDING;
  // Read once, when the panel is built. The two values double as the property names of `Wording`,
  // so they have to match them.
  const device = coarsePointer() ? 'touch' : 'keys';
  let lastStep: number | undefined;

  return ({ rules, over, fighters }, hero) => {
    const tutorial = rules?.tutorial;
    if (!tutorial) return;
    // Finishing counts as a step beyond all others, so the last lesson earns its praise like the
    // rest.
    const step = tutorial.done ? Number.POSITIVE_INFINITY : tutorial.step;
    // On the first frame the step is compared with itself, so joining in the middle praises
    // nothing. Going from 1 to 2 praises once, because `lastStep` is 2 by the next frame.
    if (step > (lastStep ?? step)) announcer.banner(matchText('mh.nice'), PRAISE_GREEN);
    lastStep = step;
    // This return has to stay below the praise: the frame that ends the tutorial also hides the
    // panel, and the banner would be lost.
    if (!show(panel, !tutorial.done && !over && hero.alive)) return;

    const lesson = lessonOf(tutorial);
    const counted = lesson === 'shoot' || lesson === 'moving';
    setText(
      title,
      matchText(wording[lesson].title) + (counted ? `  ${formatInt(targetsLeft(tutorial, fighters))}` : ''),
    );
    setText(line, lineText(wording[lesson][device]));
    // In step 4 the dots for 0, 1 and 2 are done, the fourth dot is current and the fifth is still
    // open.
    for (const [index, dot] of dots.entries()) {
      dot.classList.toggle('done', STEP_OF_DOT[index] < step);
      dot.classList.toggle('cur', STEP_OF_DOT[index] === step);
    }
  };
}

/**
 * Past the first three steps the number no longer decides: the dash comes first for as long as its
 * phase lasts, then the super until it has been used, then plain fighting.
 */
function lessonOf({ step, dashPhase, superUsed }: TutorialState): Lesson {
  if (step < FIRST_LESSONS.length) return FIRST_LESSONS[step];
  if (dashPhase) return 'dash';
  return superUsed ? 'trainer' : 'super';
}

/**
 * Both shooting lessons show this same count, the moving target included. A slot without a fighter
 * counts as already beaten.
 */
function targetsLeft({ slots }: TutorialState, fighters: readonly Fighter[]): number {
  return [...slots.s, slots.m].filter((slot) => fighters[slot]?.alive).length;
}

/**
 * Key caps are shown as they are, untranslated.
 */
function lineText(line: Line | undefined): string {
  return typeof line === 'string' ? matchText(line) : (line?.keyCap ?? '');
}
