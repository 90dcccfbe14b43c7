// `MVResultSeq`: the short story at the top of the results panel. It ends by itself, or at once on a tap.
import './sequence.css';
import type { RoadClaim } from '../../../../base/needs/progression';
import { S } from '../../../../base/save';
import { icon } from '../../../../base/ui/icons';
import { closestTo } from '../../../../base/ui/page';
import { funFlags } from '../../../../game/core/flags';
import { MV } from '../../../../game/core/registry';
import { attempt } from '../../../../game/core/report';
import { t } from '../../../../game/core/texts';
import { claimableStops, roadAt } from '../../../../game/meta/road-stops';
import { cue } from '../reveal';
import { Ticker } from '../ticker';
import type { ShownResult } from '../types';
import { takeCounterPick } from './loss-card';
import { stopInfo } from './stops';
import { buildStory, type Story, storyHTML } from './story';
import { CFG, playStory, showEndState, timesOf } from './timeline';

export interface ResultSeqHandle {
  /** Jumps to the end state. */
  finish(): void;
  /** Halts where it is, and drops what waits for its end. */
  stop(): void;
  isDone(): boolean;
  onDone(action: () => void): void;
}

let current: ResultSeqHandle | undefined;

export const MVResultSeq = {
  CFG,
  enabled,
  mount,
  stop,
  stopInfo,
  roadAt,
  claimableStops: () => claimableStops(S),
};

function enabled(): boolean {
  return funFlags.on('roadResults');
}

function stop(): void {
  current?.stop();
}

function mount(dialog: HTMLElement, result: ShownResult): ResultSeqHandle | null {
  stop();
  const panel = dialog.querySelector<HTMLElement>('.arPanel');
  if (!enabled() || !panel) return null;
  const story = buildStory(result);
  panel.insertAdjacentHTML('afterbegin', storyHTML(story));
  dialog.classList.add('arSeq');
  dialog.classList.toggle('rsqHasLoss', story.lossHTML !== '');
  dialog.classList.toggle('rsqProg', story.progressMode);
  dialog.classList.toggle('rsqFast', funFlags.on('fastRequeue'));

  const sequence = start(dialog, panel, story);
  current = sequence;
  addDetailsToggle(dialog, sequence);
  panel.addEventListener('click', (event) => {
    const [counter, claim] = [closestTo(event, '[data-counter]'), closestTo(event, '[data-stop]')];
    if (counter) attempt('results.counterPick', () => takeCounterPick(counter));
    if (claim) attempt('claim.trophyRoad', () => claimStop(claim, sequence));
  });
  if (result.reduced) sequence.finish();
  return sequence;
}

function start(dialog: HTMLElement, panel: HTMLElement, story: Story): ResultSeqHandle {
  const ticker = new Ticker();
  const waiting: (() => void)[] = [];
  let isDone = false;
  const soon = (action: () => void) => setTimeout(() => attempt('results.done', action));
  const showActions = () => dialog.querySelector('.arActions')?.classList.add('rsqActIn');
  const skip = (event: Event) => closestTo(event, 'button, a, .arFtue') || finish();
  function halt(): void {
    isDone = true;
    ticker.stop();
    dialog.removeEventListener('pointerdown', skip, true);
  }
  function finish(): void {
    if (isDone) return;
    halt();
    showEndState(panel, story);
    showActions();
    dialog.classList.add('rsqDone');
    waiting.forEach(soon);
  }
  const times = timesOf(story);
  dialog.addEventListener('pointerdown', skip, true);
  playStory(panel, story, ticker);
  ticker.at(funFlags.on('fastRequeue') ? 0 : times.actions, showActions);
  ticker.at(times.finish, finish);
  return {
    finish,
    stop: halt,
    isDone: () => isDone,
    onDone: (action) => (isDone ? soon(action) : waiting.push(action)),
  };
}

/** It stands in the row of buttons, where no scrolling can hide it. */
function addDetailsToggle(dialog: HTMLElement, sequence: ResultSeqHandle): void {
  const toggle = Object.assign(document.createElement('button'), {
    type: 'button',
    className: 'iconbtn rsqToggle',
  });
  const paint = (open: boolean) => {
    toggle.title = t(open ? 'results.seq.close' : 'results.seq.details');
    toggle.innerHTML = icon(open ? 'close' : 'list', 22, toggle.title);
    toggle.setAttribute('aria-expanded', String(open));
  };
  toggle.addEventListener('click', () => {
    paint(dialog.classList.toggle('rsqDet'));
    sequence.finish();
  });
  paint(false);
  dialog.querySelector('.arActions')?.prepend(toggle);
}

function claimStop(button: HTMLElement, sequence: ResultSeqHandle): void {
  const { stop: key = '', grand } = button.dataset;
  sequence.finish();
  // The grand prize opens a choice of its own.
  const claim = MV.claimTrophyRoad?.(key, button, { inPlace: grand === undefined });
  const row = button.closest('.rsqUnlock');
  if (!claim || !row) return;
  row.classList.add('rsqClaimed');
  row.querySelector('small')?.replaceChildren(claimText(claim));
  button.innerHTML = icon('check', 22, t('results.seq.claimed'));
  button.toggleAttribute('disabled', true);
  cue('reward_consequence');
  MV.MVLobbyHud?.paintBattleRoad();
}

function claimText(claim: RoadClaim): string {
  if (claim.kind === 'egg') return t(claim.ok ? 'results.seq.sent-nursery' : 'results.seq.egg-full');
  return t(claim.kind === 'creature' ? 'results.seq.joined' : 'results.seq.claimed');
}
