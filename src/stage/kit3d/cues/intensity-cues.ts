// How the match heats up: the storm starts, three are left, two are left.
import type { DuelState } from '../../../game/sim';
import { ringCloses } from '../../../game/wire/match-modes';
import { type CueCommand, type CueState, haptic, play } from './cue-command';

export function arenaIntensityCues(state: DuelState, memory: CueState): CueCommand[] {
  const cues: CueCommand[] = [];
  // The `zone` flag latches, so the storm raises the intensity once per match.
  if (!memory.zone && ringCloses(state.ring) && state.t >= state.ring.shrinkStart) {
    memory.zone = true;
    cues.push({ c: 'intensity', n: 1 });
  }

  // When a mutation gives `n0`, only that many slots from the front are counted, and fighters in
  // later slots do not affect the cues.
  const entrants = state.rules?.mutation?.n0 ?? state.fighters.length;
  let alive = 0;
  for (let slot = 0; slot < entrants; slot++) alive += Number(state.fighters[slot].alive);
  const fell = memory.aliveBefore !== null && alive < memory.aliveBefore;
  // Stored before the early return, so the next frame compares with this one. The null of the
  // first frame never counts as a fall.
  memory.aliveBefore = alive;
  if (!fell || entrants <= 3 || state.rules?.timed || state.rules?.noWin) return cues;

  // The counts are exact: a drop from four to two in one frame skips this cue and goes straight to
  // the duel.
  if (alive === 3 && !memory.final3) {
    memory.final3 = true;
    cues.push(play('callout', { delay: 0.3 }), haptic('medium'), { c: 'intensity', n: 2 });
  } else if (alive === 2 && !memory.finalDuel) {
    memory.finalDuel = true;
    cues.push(play('callout', { delay: 0.3, rate: 0.9 }), haptic('heavy'), { c: 'intensity', n: 3 });
    cues.push({ c: 'duck', depth: 0.45, ms: 1100 });
  }
  return cues;
}
