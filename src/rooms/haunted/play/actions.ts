// Does something in the run as one saved step, then lets the player hear and see what came of it.
import { mvNow } from '../../../base/platform/clock';
import { commit, S } from '../../../base/save';
import { haptic, reducedMotion, sfxPlay } from '../../../base/ui/feel';
import { confetti } from '../../../base/ui/feel/confetti';
import { t } from '../../../game/core/texts';
import { outroStory } from '../../../game/meta/haunted/cast';
import { solve, use } from '../../../game/meta/haunted/hall';
import { getRun, isWon } from '../../../game/meta/haunted/record';
import { act } from '../../../game/meta/haunted/runs';
import type { HallSound, HauntedResult, LockId } from '../../../game/meta/haunted/turn';
import type { HauntedRun } from '../../../game/meta/save/parts/haunted';
import { openLock } from '../locks';
import { CONFETTI_COLOURS } from '../pictures';
import { playStory } from './panels';
import { type Play, showFor, speak } from './state';

/**
 * Each action runs inside a commit, and only its result reaches the sounds, words and pictures.
 * That result may call for a lock, whose answer comes back through the same saving and presenting.
 * Every presented result is followed by a check for a won run, which then ends the hall after a
 * short delay or the closing story. Between these steps the screen's own state lives in the play
 * object, while the run is read afresh from the save.
 */
const HOUSE_SFX: Record<HallSound, string> = {
  unlock: 'ability_unlock',
  pickup: 'pickup',
  click: 'shard',
  lever: 'crate',
  whoosh: 'whoosh',
  buzz: 'ui_deny',
  rumble: 'forge_whoosh',
  hum: 'train_levelup',
};
const MS = { newNotes: 2400, banner: 2600, lock: 250, speedWin: 500, storyWin: 900 };
const CONFETTI = { colors: CONFETTI_COLOURS, count: 50, ms: 1400 };

export function useOn(play: Play, id: string, used: string): void {
  const result = perform((run) => use(run, id, used));
  if (result) present(play, result);
}

/** Also where a run that was won before a reload goes on. */
export function endIfWon(play: Play): void {
  const run = getRun(S);
  if (!run || !isWon(run)) return;
  const { lifetime } = play.layer;
  const finish = () => {
    play.layer.close();
    play.exits.finish();
  };
  // Set at once and not when the delay is over, so that taps made in between start nothing more.
  // The line on show and its timer go too, leaving the screen quiet for the ending.
  play.isEnding = true;
  play.passing.line = undefined;
  play.timers.line?.();
  play.layer.redraw();
  // A replay has no closing story and ends after 500 ms. Otherwise the story comes after 900 ms,
  // and finish runs once it is closed.
  if (run.replay) lifetime.after(MS.speedWin, finish);
  else lifetime.after(MS.storyWin, () => playStory(play, outroStory(), finish));
}

/** Null when it could not be saved, and so has not happened. */
function perform(action: (run: HauntedRun) => HauntedResult): HauntedResult | null {
  const done = commit((save) => {
    const result = act(save, mvNow(), action);
    // An action that changed nothing reports ok as false, but its result goes along all the same.
    return { ok: Boolean(result?.changed), result };
  });
  return 'result' in done ? done.result : null;
}

function present(play: Play, result: HauntedResult): void {
  const { puzzle, newNotes, freed, reward } = result;
  const { lifetime } = play.layer;
  for (const sound of result.sounds) sfxPlay(HOUSE_SFX[sound], { vol: 0.7 });
  if (result.ok) {
    haptic('light');
    play.selected = '';
    play.fresh = result.gave;
  } else if (result.say.length === 0) sfxPlay('ui_deny', { vol: 0.4 });
  const tellOfNotes = () =>
    newNotes > 0 &&
    showFor(play, 'caption', t(newNotes > 1 ? 'haunted.notes.newMany' : 'haunted.notes.newOne'), MS.newNotes);
  // After a freed friend this runs only when the banner is over. By then the run may be ending,
  // and the words are dropped.
  const tell = () => play.isEnding || speak(play, result.say, tellOfNotes);
  // An earlier unread mark stays even when this result brings no notes; opening the notebook
  // removes it.
  play.hasUnreadNotes ||= newNotes > 0;
  if (!freed) tell();
  else {
    sfxPlay('ability_unlock');
    haptic('success');
    showFor(play, 'banner', { friend: freed, reward }, MS.banner, tell);
    if (!reducedMotion()) lifetime.add(confetti(CONFETTI));
  }
  if (puzzle) lifetime.after(MS.lock, () => tryLock(play, puzzle));
  play.layer.redraw();
  // Comes last because it clears the line that tell may just have put up.
  endIfWon(play);
}

function tryLock(play: Play, id: LockId): void {
  const shown = getRun(S);
  // A double tap asks twice.
  if (!shown || play.layer.el.inert) return;
  // The callback uses lock before the assignment is done. That works because an answer comes from
  // the player, after openLock has returned; an answer during the call would throw.
  const lock = openLock(id, shown, (answer) => {
    const result = perform((run) => solve(run, id, answer));
    if (!result?.ok) return false;
    // The lock closes before the result is presented, so that the hall is in view for whatever it
    // shows.
    lock.close();
    present(play, result);
    return true;
  });
  // A lock still open when the hall ends is closed with it.
  play.layer.lifetime.add(lock.close);
}
