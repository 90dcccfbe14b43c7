// Takes the match page's place for the monkey: the real request check, simulation and result, with nothing drawn.
// A match is over in a moment, so that the monkey sees the ways in and out of hundreds.
import { hashSeed } from '../../src/game/core/rng';
import { createDuel, type DuelState, step } from '../../src/game/sim';
import { kill } from '../../src/game/sim/combat/elimination';
import { MATCH_MODES } from '../../src/game/wire/match-modes';
import type { MatchPage, MatchStartOptions } from '../../src/game/wire/match-page';
import {
  type MatchRequest,
  requestFromLive,
  simOptionsFromRequest,
  validateRequest,
} from '../../src/game/wire/match-request';
import type { EndedBy, MatchResult } from '../../src/game/wire/match-result';
import { buildMatchResult } from '../../src/stage/match3d/runtime/controller/build-result';

export type Ending = 'won' | 'played' | 'fell' | 'quit';

/** Written in by the build: one of them is drawn for each match. */
declare const ENDINGS: readonly Ending[];

const LONGEST_MATCH_STEPS = 30 * 60 * 10;
/** To play all matches to their end takes most of the monkey's time. */
const STEPS_BEFORE_A_FALL = 30 * 10;
const FLOURISH_MS = 50;

let frames = 0;
let end: ((endedBy: EndedBy) => void) | undefined;
let release = () => {};

const quickMatchPage: MatchPage = {
  version: 1,
  startMatch,
  requestFromLive,
  remote: () => null,
  pace: () => null,
  abort: () => end?.('quit'),
  go: () => release(),
  ready: () => end !== undefined,
  pending: () => 0,
  progress: () => ({ frac: 1, stage: 'settle', label: '', done: true }),
  back: () => end?.('quit'),
  snapshot: () => null,
  beat: () => ({ frames: ++frames, paused: false }),
  hero: () => null,
  headOf: () => null,
  unlock() {},
  setForeground() {},
  dispose() {
    end = undefined;
  },
  info() {
    throw new Error('nothing is drawn here');
  },
};
window.MV3D = quickMatchPage;

async function startMatch(request: MatchRequest, options: MatchStartOptions = {}): Promise<MatchResult> {
  const problems = validateRequest(request);
  if (problems.length > 0) throw new Error(`bad MatchRequest: ${problems.join('; ')}`);
  const state = createDuel(simOptionsFromRequest(request));
  const ending = ENDINGS[hashSeed(request.seed) % ENDINGS.length];
  return new Promise((resolve) => {
    end = (endedBy) => resolve(buildMatchResult(state, request, endedBy));
    release = () => {
      if (ending === 'quit') {
        end?.('quit');
        return;
      }
      decide(state, request, ending);
      const endedBy = state.over ? 'over' : 'eliminated';
      options.onDecided?.(buildMatchResult(state, request, endedBy));
      setTimeout(() => end?.(endedBy), FLOURISH_MS);
    };
    if (!options.hold) release();
  });
}

function decide(state: DuelState, { mode }: MatchRequest, ending: Ending): void {
  const [hero] = state.fighters;
  hero.isBot = true;
  const isDecided = () => state.over || (!hero.alive && !MATCH_MODES[mode].respawn);
  if (ending === 'won')
    for (const foe of state.fighters.filter(({ team }) => team !== hero.team)) kill(state, foe);
  for (let steps = 0; steps < LONGEST_MATCH_STEPS && !isDecided(); steps++) {
    if (ending === 'fell' && steps === STEPS_BEFORE_A_FALL) kill(state, hero);
    step(state, []);
  }
}
