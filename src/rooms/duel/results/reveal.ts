// Lets the blocks of a results dialog enter group by group, each with its sound. A block names its group in
// `data-rvl`; a press shows all at once.
import { sfxPlay } from '../../../base/ui/feel';
import { findAll } from '../../../base/ui/page';
import { own } from '../../../game/core/own';
import { watchActionTaps } from './tap-watch';

/**
 * Milliseconds from the start of the reveal, except `fadeMs`, which is a duration. The reward
 * numbers and the after-story news are timed by these too.
 */
export const REVEAL = { title: 0, rewards: 450, performance: 800, unlock: 1050, action: 1250, fadeMs: 320 };

const SOUNDS = {
  reveal_title: 'result_reveal_title',
  reveal_performance: 'result_reveal_stat',
  reveal_rewards: 'shard',
  reveal_unlock: 'result_reveal_unlock',
  reveal_action: 'result_reveal_action',
  unlock_progress: 'shard',
  reward_consequence: 'result_consequence',
};

/**
 * Each name needs a delay in `REVEAL` and a `reveal_` entry in `SOUNDS`.
 */
const GROUPS = ['title', 'performance', 'rewards', 'unlock', 'action'] as const;
const CUE_VOLUME = 0.8;
const ONE_FRAME_MS = 16;
const AFTER_FADE_MS = 80;

/**
 * Undoes the reveal in progress. There is one for the whole module, so a new reveal ends the old.
 */
let endReveal: (() => void) | undefined;

export function cue(name: string): void {
  const sound = own(SOUNDS, name);
  if (sound) sfxPlay(sound, { vol: CUE_VOLUME });
}

export function runReveal(root: HTMLElement | null, instant = false): void {
  cancelReveal();
  watchActionTaps();
  const blocks = root ? findAll('[data-rvl]', root) : [];
  if (!root || !blocks.length) return;
  const enter = (group?: string) => {
    for (const block of blocks) if (!group || block.dataset.rvl === group) block.classList.add('arRvlIn');
  };
  for (const block of blocks) block.classList.add('arRvl');
  if (instant) {
    enter();
    return;
  }
  const enterWithCue = (group: string) => {
    enter(group);
    cue(`reveal_${group}`);
  };
  // Shows the remaining blocks without their sounds, then drops the timers.
  const skip = () => {
    enter();
    cancelReveal();
  };
  // The title's delay of 0 becomes 16 ms, so its hidden state can apply before it enters.
  const timers = GROUPS.map((group) =>
    setTimeout(enterWithCue, Math.max(ONE_FRAME_MS, REVEAL[group]), group),
  );
  // At 1250 + 320 + 80 = 1650 ms the listener is no longer needed.
  timers.push(setTimeout(cancelReveal, REVEAL.action + REVEAL.fadeMs + AFTER_FADE_MS));
  // Listening in the capture phase catches a press before a child can stop it.
  root.addEventListener('pointerdown', skip, true);
  endReveal = () => {
    for (const timer of timers) clearTimeout(timer);
    root.removeEventListener('pointerdown', skip, true);
  };
}

/** Blocks keep the marks they have. */
export function cancelReveal(): void {
  endReveal?.();
  endReveal = undefined;
}
