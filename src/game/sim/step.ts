// One thirtieth of a second. The order of the phases is a contract: guests, replays and resumed matches depend on it.
import { botInput } from './bots/input';
import { FIXED_DT } from './constants';
import { advanceClock, closeRing, testForWinner } from './ending';
import { advanceFighter } from './fighters/advance';
import { rescueFighters, respawnDuoMembers, separateFighters } from './fighters/crowd';
import { takeActionInput, takeMoveInput } from './fighters/intent';
import { filterInput, ruleBotInput, runRules } from './hooks/rules';
import { kitOf } from './hooks/super-kit';
import { blankInput, sanitizeInput } from './input';
import { tickPacing } from './pacing/director';
import { placeRallyCrate, tickShards } from './shards';
import { tickProjectiles } from './shots/stage';
import { tickEffects } from './supers/lasting-effects';
import type { DuelInput, DuelState } from './types';
import { recordPositions } from './world/history';

/** By fighter index. A missing entry is a blank input; a living bot's entry is ignored. */
type StepInputs = readonly (Partial<DuelInput> | null | undefined)[];

interface Turn {
  given: StepInputs;
  /** What each fighter does in this step, once cleaned or thought up. */
  inputs: DuelInput[];
}

const PHASES = [
  { name: 'rules before', run: (state) => runRules(state, 'preTick') },
  { name: 'rally crate', run: placeRallyCrate },
  { name: 'pacing', run: tickPacing },
  { name: 'inputs', run: gatherInputs },
  { name: 'intent', run: takeMoveInputs },
  { name: 'movement', run: advanceFighters },
  { name: 'respawn', run: respawnDuoMembers },
  { name: 'separation', run: separateFighters },
  { name: 'rescue', run: rescueFighters },
  { name: 'history', run: recordPositions },
  { name: 'actions', run: takeActionInputs },
  { name: 'ring', run: closeRing },
  { name: 'projectiles', run: tickProjectiles },
  { name: 'shards', run: tickShards },
  { name: 'second supers', run: (state) => kitOf(state)?.tick(state, FIXED_DT) },
  { name: 'effects', run: tickEffects },
  { name: 'rules after', run: (state) => runRules(state, 'postTick') },
  { name: 'win test', run: testForWinner },
  { name: 'clock', run: advanceClock },
] as const satisfies readonly { name: string; run(state: DuelState, turn: Turn): void }[];

export type PhaseName = (typeof PHASES)[number]['name'];

const NO_INPUT = blankInput();

/** Advances the match in place; one that is over stays as it is. `afterPhase` is for measuring and checking. */
export function step(
  state: DuelState,
  inputs: StepInputs = [],
  afterPhase?: (name: PhaseName) => void,
): DuelState {
  if (state.over) return state;
  state.events = [];
  const turn = { given: inputs, inputs: [] };
  for (const phase of PHASES) {
    phase.run(state, turn);
    afterPhase?.(phase.name);
  }
  return state;
}

function gatherInputs(state: DuelState, { given, inputs }: Turn): void {
  for (const fighter of state.fighters) {
    if (fighter.isBot && fighter.alive) inputs.push(ruleBotInput(state, fighter) ?? botInput(state, fighter));
    else inputs.push(filterInput(state, fighter, sanitizeInput(given[fighter.idx])));
  }
}

function takeMoveInputs(state: DuelState, { inputs }: Turn): void {
  for (const fighter of state.fighters) {
    if (fighter.alive) takeMoveInput(state, fighter, inputs[fighter.idx] ?? NO_INPUT);
  }
}

function advanceFighters(state: DuelState): void {
  for (const fighter of state.fighters) {
    if (fighter.alive) advanceFighter(state, fighter);
  }
}

function takeActionInputs(state: DuelState, { inputs }: Turn): void {
  for (const fighter of state.fighters) {
    if (fighter.alive) takeActionInput(state, fighter, inputs[fighter.idx] ?? NO_INPUT);
  }
}
