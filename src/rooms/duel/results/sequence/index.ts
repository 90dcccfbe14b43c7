// The short story at the top of the results panel. It ends by itself, or at once on a tap.
import './sequence.css';
import { Lifetime } from '../../../../base/platform/lifetime';
import { fitLabels } from '../../../../base/ui/feel/fit-labels';
import { elementOf, renderInto, replaceContent } from '../../../../base/ui/html';
import { icon } from '../../../../base/ui/icons';
import { closestTo } from '../../../../base/ui/page';
import { funFlags } from '../../../../game/core/flags';
import { setFields } from '../../../../game/core/records';
import { MV } from '../../../../game/core/registry';
import { attempt } from '../../../../game/core/report';
import { t } from '../../../../game/core/texts';
import type { RoadPayout } from '../../../../game/meta/progression/road';
import { cue } from '../reveal';
import type { ShownResult } from '../types';
import { takeCounterPick } from './loss-card';
import { buildStory, type Story, storyHTML } from './story';
import { playStory, showEndState, timesOf } from './timeline';

/**
 * Mounts the result story at the top of the panel, plays it, and brings it to its end state by
 * timer, by tap or by request. mountSequence stops the previous sequence, inserts the markup and
 * hands over to start, whose closure holds the done flag, the waiting callbacks and the lifetime
 * of the timers. Finishing paints the end state and releases the callbacks; stopping does neither.
 * The module keeps the latest handle, so that stopSequence can reach it from outside.
 */
export interface ResultSeqHandle {
  /** Jumps to the end state. */
  finish(): void;
  /** Halts where it is, and drops what waits for its end. */
  stop(): void;
  isDone(): boolean;
  onDone(action: () => void): void;
}

let current: ResultSeqHandle | undefined;

export function stopSequence(): void {
  current?.stop();
}

export function mountSequence(dialog: HTMLElement, result: ShownResult): ResultSeqHandle | null {
  // Comes before the early return, so an older sequence is halted even when no new one is mounted.
  stopSequence();
  const panel = dialog.querySelector<HTMLElement>('.arPanel');
  if (!funFlags.on('roadResults') || !panel) return null;
  const story = buildStory(result);
  panel.prepend(elementOf(storyHTML(story)));
  dialog.classList.add('arSeq');
  // The forced toggles also take a class away, so a dialog used again does not keep the state of
  // its last result.
  dialog.classList.toggle('rsqHasLoss', Boolean(story.lossHTML));
  dialog.classList.toggle('rsqProg', story.progressMode);
  dialog.classList.toggle('rsqFast', funFlags.on('fastRequeue'));
  fitLabels(panel);

  const sequence = start(dialog, panel, story);
  current = sequence;
  addDetailsToggle(dialog, sequence);
  // One listener on the panel serves both kinds of button, found by their data attributes.
  panel.addEventListener('click', (event) => {
    const [counter, claim] = [closestTo(event, '[data-counter]'), closestTo(event, '[data-stop]')];
    if (counter) attempt('results.counterPick', () => takeCounterPick(counter));
    if (claim) attempt('claim.trophyRoad', () => claimStop(claim, sequence));
  });
  // With reduced motion the story is still mounted and wired in full, then jumps straight to its
  // end state.
  if (result.reduced) sequence.finish();
  return sequence;
}

function start(dialog: HTMLElement, panel: HTMLElement, story: Story): ResultSeqHandle {
  const lifetime = new Lifetime('results');
  const waiting: (() => void)[] = [];
  let isDone = false;
  // Puts the action off to a later task, each in its own attempt, so callers of onDone never have
  // it run inside their own call.
  const soon = (action: () => void) => setTimeout(() => attempt('results.done', action));
  const showActions = () => dialog.querySelector('.arActions')?.classList.add('rsqActIn');
  // A tap on a button, a link or .arFtue keeps its own meaning and does not skip. The listener
  // sits in the capture phase, so it sees the tap before the elements inside the dialog do.
  const skip = (event: Event) => closestTo(event, 'button, a, .arFtue') || finish();
  // Shared by stop and finish. Setting isDone here makes a later finish do nothing, so a stopped
  // sequence never paints its end state.
  function halt(): void {
    isDone = true;
    lifetime.end();
    dialog.removeEventListener('pointerdown', skip, true);
  }
  function finish(): void {
    if (isDone) return;
    // The lifetime has to end before the end state is painted, or steps still due could change it
    // afterwards.
    halt();
    showEndState(panel, story);
    showActions();
    dialog.classList.add('rsqDone');
    waiting.forEach(soon);
  }
  const times = timesOf(story);
  dialog.addEventListener('pointerdown', skip, true);
  playStory(panel, story, lifetime, finish);
  // Under fastRequeue the buttons come at once while the story plays on. A skip before this moment
  // shows them through finish.
  lifetime.after(funFlags.on('fastRequeue') ? 0 : times.actions, showActions);
  lifetime.after(times.finish, finish);
  return {
    finish,
    stop: halt,
    isDone: () => isDone,
    // Before the end the action joins the queue; afterwards it is scheduled directly, so a late
    // caller is not left waiting.
    onDone: (action) => (isDone ? soon(action) : waiting.push(action)),
  };
}

/** It stands in the row of buttons, where no scrolling can hide it. */
function addDetailsToggle(dialog: HTMLElement, sequence: ResultSeqHandle): void {
  const toggle = setFields(document.createElement('button'), {
    type: 'button',
    className: 'iconbtn rsqToggle',
  });
  const paint = (open: boolean) => {
    // The title is set first because the icon below takes it as its label.
    toggle.title = t(open ? 'results.seq.close' : 'results.seq.details');
    renderInto(toggle, icon(open ? 'close' : 'list', 22, toggle.title));
    toggle.setAttribute('aria-expanded', String(open));
  };
  toggle.addEventListener('click', () => {
    // classList.toggle returns whether the class is now present, so the button is painted from the
    // dialog's real state.
    paint(dialog.classList.toggle('rsqDet'));
    sequence.finish();
  });
  paint(false);
  dialog.querySelector('.arActions')?.prepend(toggle);
}

function claimStop(button: HTMLElement, sequence: ResultSeqHandle): void {
  // The skip listener passes over buttons, so a claim has to finish the sequence itself.
  sequence.finish();
  // The row changes only in the callback, once the payout is known; until then the button keeps
  // its claim label.
  MV.progression.claimRoadStop(button.dataset.stop ?? '', button, (paid) => {
    const row = button.closest('.rsqUnlock');
    row?.classList.add('rsqClaimed');
    row?.querySelector('small')?.replaceChildren(claimText(paid));
    replaceContent(button, icon('check', 22, t('results.seq.claimed')));
    button.toggleAttribute('disabled', true);
    cue('reward_consequence');
  });
}

/**
 * The egg texts come before the creature's: a payout with an egg reads as sent to the nursery,
 * even if nestsWereFull is set too.
 */
function claimText({ egg, nestsWereFull, creature }: RoadPayout): string {
  if (egg || nestsWereFull) return t(egg ? 'results.seq.sent-nursery' : 'results.seq.egg-full');
  return t(creature ? 'results.seq.joined' : 'results.seq.claimed');
}
