// Plays the cues of one match: those of each event, and those read from the state every frame.

import { funFlags } from '../../../game/core/flags';
import { own } from '../../../game/core/own';
import { typeMult } from '../../../game/rules/combat';
import { PROJ_SHAPES, type SpeciesId } from '../../../game/rules/creatures';
import type { DuelEvent, DuelState } from '../../../game/sim';
import { type CueCommand, cueState } from '../../kit3d/cues/cue-command';
import { hapticPulse } from '../../kit3d/cues/haptic-pulse';
import { heistDangerCues } from '../../kit3d/cues/heist-cues';
import { arenaIntensityCues } from '../../kit3d/cues/intensity-cues';
import { matchCues } from '../../kit3d/cues/match-cues';
import { matchMusic } from './match-music';
import { bank, playOnBank } from './sound-bank';
import { fighterStatusRecord } from './status-record';

/**
 * The names double as the flags' keys in the cue memory, and their order here is the order in
 * which frameCues reports them.
 */
const FINAL_PHASES = ['final3', 'finalDuel'] as const;
type FinalPhase = (typeof FINAL_PHASES)[number];

export class CuePlayer {
  private memory = cueState();
  private id = '';
  /**
   * Read once, when the player is created; a later change of the flag does not reach it.
   */
  private readonly foeCry = funFlags.on('foeCry3d');

  /**
   * Call it with the fighter's id before the first frame of a match. Without a fresh memory,
   * phases noted in the last match would count as already begun. The heartbeat is stopped on the
   * bank directly, so this also happens on a silent page.
   */
  resetCues(id: string): void {
    this.memory = cueState();
    this.id = id;
    bank.stopHeartbeat();
  }

  eventCues(event: DuelEvent, state: DuelState): void {
    matchCues(event, { state: state, memory: this.memory, typeMult, shapeOf, foeCry: this.foeCry }).forEach(
      dispatchCue,
    );
  }

  /** Only while the fight is on: the bank's heartbeat goes on for as long as it is told of low health. */
  watchHero(state: DuelState): void {
    playOnBank((bank) => bank.watchPlayer(fighterStatusRecord(state, this.id)));
  }

  /** Answers with the final phases that began in this frame. */
  frameCues(state: DuelState): FinalPhase[] {
    const { memory } = this;
    // Must be read before the two cue calls, which share this memory and can set the flags. A
    // phase unset here and set afterwards has just begun; in the next frame it is filtered out
    // here, so it is reported once.
    const ahead = FINAL_PHASES.filter((phase) => !memory[phase]);
    arenaIntensityCues(state, memory).forEach(dispatchCue);
    heistDangerCues(state, memory).forEach(dispatchCue);
    return ahead.filter((phase) => memory[phase]);
  }
}

/**
 * Sounds go through playOnBank and are dropped on a silent page. Haptics and intensity do not pass
 * that gate, so they are still carried out there.
 */
export function dispatchCue(cue: CueCommand): void {
  switch (cue.c) {
    case 'haptic':
      hapticPulse(cue.kind);
      break;
    case 'intensity':
      matchMusic.raiseIntensity(cue.n);
      break;
    case 'sfx':
      playOnBank((bank) => bank[cue.fn](cue.o));
      break;
    case 'play':
      playOnBank((bank) => bank.play(cue.name, cue.o));
      break;
    case 'ui':
      playOnBank((bank) => bank.ui(cue.key));
      break;
    case 'cry':
      playOnBank((bank) => bank.cry(cue.sp, cue.kind, cue.o));
      break;
    case 'duck':
      playOnBank((bank) => bank.duck(cue.depth, cue.ms));
      break;
  }
}

function shapeOf(species: SpeciesId): string | undefined {
  return own(PROJ_SHAPES, species);
}
