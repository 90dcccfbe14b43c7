// When each row of the sequence enters and moves, and the state in which all of them end.
import type { Lifetime } from '../../../../base/platform/lifetime';
import { restartClass } from '../../../../base/ui/dom-writes';
import { haptic } from '../../../../base/ui/feel';
import { elementOf } from '../../../../base/ui/html';
import { findAll } from '../../../../base/ui/page';
import { fmtInt } from '../../../../game/core/texts';
import { countWhile, setBar } from '../pieces';
import { cue } from '../reveal';
import type { ProgressMeter } from './meters';
import { firstToGo, roadGoalHTML, type Story } from './story';

/** Milliseconds from the mount; `p` lies over `t` while the progress meters are on. */
const CFG = {
  t: {
    tro: 250,
    troCount: 350,
    troDur: 750,
    road: 850,
    roadSlide: 1000,
    roadDur: 700,
    unlock: 1800,
    chips: 1750,
    chipsAfterUnlock: 2150,
    chipsDur: 600,
    actions: 500,
  },
  p: {
    tro: 200,
    troCount: 280,
    troDur: 600,
    road: 820,
    roadSlide: 900,
    roadDur: 600,
    unlock: 1550,
    chips: 420,
    chipsDur: 500,
    meters: 1550,
    meterAfterUnlock: 380,
    meterGap: 480,
    meterDur: 480,
  },
};

/**
 * The three rests only push `finish` back; the other pauses hold up a step of the animation
 * itself.
 */
const PAUSE = {
  rest: 80,
  beforeLoss: 260,
  lossRest: 360,
  meterRest: 260,
  meterStart: 120,
  atStop: 60,
  refill: 40,
};

/** A device that is this far behind gets all rows at once, not one after each of its long frames. */
const LATE_MS = 400;

type Times = ReturnType<typeof timesOf>;

/**
 * Lays out one story's schedule in milliseconds. In progress mode the entries of `p` replace those
 * of `t`, and keys that `p` lacks, such as `actions`, keep their value from `t`. `finish` is the
 * latest of the possible ends, so a new row that runs long needs an entry in `ends` too.
 */
export function timesOf({ progressMode, reached, lossHTML, meters }: Story) {
  const table = progressMode ? { ...CFG.t, ...CFG.p } : CFG.t;
  // An unlock enters at 1800, so the chips wait from 1750 until 2150 to come after it. In progress
  // mode they enter at 420, long before the unlock, and the meters make way instead: 1550 becomes
  // 1930.
  const chips = reached.length && !progressMode ? table.chipsAfterUnlock : table.chips;
  const loss = Math.max(chips, table.roadSlide) + PAUSE.beforeLoss;
  const firstMeter = CFG.p.meters + (reached.length ? CFG.p.meterAfterUnlock : 0);
  const ends = [chips + table.chipsDur + PAUSE.rest];
  if (lossHTML) ends.push(loss + PAUSE.lossRest);
  if (progressMode) {
    // Two meters without an unlock end at 1550 + 480 + 480 + 260 = 2770. The rest of 260 also has
    // to cover the start delay and the refill pauses, which `meterDur` leaves out.
    ends.push(firstMeter + (meters.length - 1) * CFG.p.meterGap + CFG.p.meterDur + PAUSE.meterRest);
    ends.push(table.roadSlide + table.roadDur + PAUSE.rest);
  }
  return { ...table, chips, loss, firstMeter, finish: Math.max(...ends) };
}

/**
 * Schedules everything up front on the lifetime and returns at once. `onLate` can be called by
 * more than one row, so it has to bear being repeated.
 */
export function playStory(block: HTMLElement, story: Story, lifetime: Lifetime, onLate: () => void): void {
  const times = timesOf(story);
  const startedAt = performance.now();
  // Looks the row up now, not when its time comes, so rows must be in the block already. A story
  // without such a row schedules nothing for it.
  const enterAt = (ms: number, name: string, then?: (row: HTMLElement) => void) => {
    const row = rowOf(block, name);
    if (!row) return;
    lifetime.after(ms, () => {
      // Measured from the common start: a row due at 850 that gets its turn after 1250 is late,
      // and then neither enters nor runs its own step.
      if (performance.now() - startedAt > ms + LATE_MS) {
        onLate();
        return;
      }
      row.classList.add('rsqIn');
      then?.(row);
    });
  };
  enterAt(times.tro, 'tro');
  lifetime.after(times.troCount, () => countTrophies(block, story, lifetime, times));
  enterAt(times.road, 'road');
  // The road has been in since `times.road`; adding the class again changes nothing, and this call
  // is there for the slide and the check for lateness.
  enterAt(times.roadSlide, 'road', (row) => slideRoad(row, story, lifetime, times));
  enterAt(times.unlock, 'unlock', () => {
    cue('reveal_unlock');
    haptic('medium');
  });
  enterAt(times.chips, 'chips', (row) => {
    for (const number of findAll('[data-amount]', row))
      countWhile(lifetime, number, 0, Number(number.dataset.amount), times.chipsDur);
  });
  enterAt(times.loss, 'loss');
  for (const [index, meter] of story.meters.entries())
    enterAt(times.firstMeter + index * CFG.p.meterGap, meter.kind, (row) =>
      lifetime.after(PAUSE.meterStart, () => fillMeter(row, meter, lifetime)),
    );
}

/** The same, whenever the sequence is cut short. */
export function showEndState(block: HTMLElement, story: Story): void {
  const write = (element: Element | null | undefined, amount: number) =>
    element?.replaceChildren(fmtInt(amount));
  // Every step below may follow a half-played sequence, so each writes a final value or, like
  // `showNextStop`, does nothing the second time.
  for (const step of findAll('.rsqStep', block)) step.classList.add('rsqIn');
  for (const number of findAll('[data-amount]', block)) write(number, Number(number.dataset.amount));
  write(block.querySelector('.rsqBig'), story.newTrophies);
  const road = rowOf(block, 'road');
  setBar(road, story.after.pct);
  write(road?.querySelector('.rsqToGo'), story.after.toGo);
  if (road && story.passesStop) showNextStop(road, story);
  for (const meter of story.meters) {
    const row = rowOf(block, meter.kind);
    setBar(row, meter.to);
    write(row?.querySelector('.rsqToGo'), meter.toGo?.to ?? 0);
    if (row) markCrossed(row, meter);
  }
}

function rowOf(block: HTMLElement, name: string): HTMLElement | null {
  return block.querySelector(`[data-rsq="${name}"]`);
}

/**
 * Unchanged trophies get no sound, count or pop; the number stays as the markup has it.
 */
function countTrophies(
  block: HTMLElement,
  { oldTrophies, newTrophies }: Story,
  lifetime: Lifetime,
  times: Times,
): void {
  const number = block.querySelector<HTMLElement>('.rsqBig');
  if (!number || oldTrophies === newTrophies) return;
  cue('reveal_rewards');
  countWhile(lifetime, number, oldTrophies, newTrophies, times.troDur);
  lifetime.after(times.troDur, () => restartClass(number, 'rsqPop'));
}

/**
 * Without a stop on the way, the bar and the number make one move. With one, the bar fills,
 * empties under the new goal and fills again: 350 + 60 + 40 + 350 = 800 ms for a `roadDur` of 700.
 */
function slideRoad(row: HTMLElement, story: Story, lifetime: Lifetime, { roadDur }: Times): void {
  const { before, after } = story;
  const slide = (share: number, from: number, to: number, ms: number) => {
    setBar(row, share, ms);
    countWhile(lifetime, row.querySelector('.rsqToGo'), from, to, ms);
  };
  cue('reveal_performance');
  if (!story.passesStop) {
    slide(after.pct, firstToGo(story), after.toGo, roadDur);
    return;
  }
  const half = Math.round(roadDur / 2);
  // The distance between the two goals, from which the second count starts: with goals at 500 and
  // 800 it runs from 300 down to what is left.
  const stretch = (after.next?.min ?? 0) - (before.next?.min ?? 0);
  slide(1, before.toGo, 0, half);
  lifetime.after(half + PAUSE.atStop, () => {
    setBar(row, 0);
    showNextStop(row, story);
    haptic('light');
    // The refill waits for a timer of its own so that the empty bar can be painted first. Set in
    // the same task, the zero would be overwritten before it showed.
    lifetime.after(PAUSE.refill, () => slide(after.pct, stretch, after.toGo, half));
  });
}

/**
 * Both the slide and the end state come here, in either order; the class keeps the second call
 * from swapping the goal again.
 */
function showNextStop(row: HTMLElement, { after }: Story): void {
  if (row.classList.contains('rsqPassed')) return;
  row.classList.add('rsqPassed');
  row.querySelector('.rsqGoal')?.remove();
  row.append(elementOf(roadGoalHTML(after)));
}

/**
 * A crossed meter fills in two halves: 240 to the full bar, 40 of pause, 40 empty, 240 to its new
 * share, so 560 in all. With the start delay of 120 that is 680, within the 740 that `timesOf`
 * allows. The number counts through `meterDur` without pausing.
 */
function fillMeter(row: HTMLElement, meter: ProgressMeter, lifetime: Lifetime): void {
  const { meterDur } = CFG.p;
  if (meter.toGo)
    countWhile(lifetime, row.querySelector('.rsqToGo'), meter.toGo.from, meter.toGo.to, meterDur);
  if (!meter.crossed) {
    setBar(row, meter.to, meterDur);
    return;
  }
  const half = Math.round(meterDur / 2);
  setBar(row, 1, half);
  lifetime.after(half + PAUSE.refill, () => {
    markCrossed(row, meter);
    haptic('light');
    cue('unlock_progress');
    setBar(row, 0);
    lifetime.after(PAUSE.refill, () => setBar(row, meter.to, half));
  });
}

/**
 * `crossed` is both the sign that a goal was passed and the content that replaces the gain.
 * Repeating the call gives the same row.
 */
function markCrossed(row: HTMLElement, { crossed }: ProgressMeter): void {
  if (!crossed) return;
  row.classList.add('rsqMCrossed');
  row.querySelector('.rsqGain')?.replaceChildren(crossed);
}
