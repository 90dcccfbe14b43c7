// The private duel of an attack preview: the creature, its dummies, and what is pressed when.

import { setFields } from '../../../../game/core/records';
import type { SpeciesId } from '../../../../game/rules/creatures';
import { blankInput, createDuel, type DuelInput, type DuelState, FIXED_DT, step } from '../../../../game/sim';
import type { PreviewKind } from '../../protocol/framing';

/** From the attacker, with x towards the dummy. */
export interface Offset {
  readonly dx: number;
  readonly dy: number;
}

export interface Attack {
  readonly sp: SpeciesId;
  readonly stage: number;
  readonly kind: PreviewKind;
}

export interface Setup extends Attack {
  readonly dist: number;
  readonly extras: readonly Offset[];
  /** The shot goes to the dummy by way of a wall. */
  readonly bounce: boolean;
  readonly pressTick: number;
}

/** `wall` is how far ahead the wall stands, `half` half its length. */
export const BOUNCE = { wall: 240, aim: 0.24, dist: 130, half: 130, halfThickness: 8, aside: 0.45 } as const;
export const BOUNCE_DUMMY_Y = Math.tan(BOUNCE.aim) * (2 * BOUNCE.wall - BOUNCE.dist);

const ATTACKER = { level: 8, leftOfCentre: 300 };
const ENDLESS_HEALTH = 1e9;
const WARMUP_STEPS = 32;
const BASIC_SHOTS_AT = [0, 0.5, 1].map(ticksOf);
/** Its super only shows in the shots that follow it. */
const PHANTOM_SHOTS_AT = [0.7, 1.6].map(ticksOf);

export function ticksOf(seconds: number): number {
  return Math.round(seconds / FIXED_DT);
}

export function buildPreviewDuel({ sp, stage, kind, dist, extras, bounce }: Setup): DuelState {
  const places = [{ dx: dist, dy: bounce ? BOUNCE_DUMMY_Y : 0 }, ...extras];
  const dummy = { sp: sp === 'stonegolem' ? 'blazelion' : 'stonegolem', lvl: 1, stage: 0 } as const;
  const state = createDuel({
    seed: `atkprev:${sp}:${stage}:${kind}:0`,
    mapId: 'coliseum',
    players: [{ sp, lvl: ATTACKER.level, stage }, ...places.map(() => dummy)],
  });
  const [attacker, ...dummies] = state.fighters;
  const [x, y] = [state.W / 2 - ATTACKER.leftOfCentre, state.H / 2];
  setFields(attacker, { x, y, aim: 0 });
  for (const [i, { dx, dy }] of places.entries()) setFields(dummies[i], { x: x + dx, y: y + dy, speed: 0 });
  // The preview draws no arena, so nothing of it may stop a shot or hide a dummy.
  state.arena = { ...state.arena, obstacles: bounce ? [bumperWall(x, y)] : [], bushes: [], water: [] };
  for (let i = 0; i < WARMUP_STEPS; i++) stepWith(state, blankInput());
  return state;
}

export function stepPreview(state: DuelState, { sp, kind, bounce, pressTick }: Setup, tick: number): void {
  const [attacker] = state.fighters;
  const sincePress = tick - pressTick;
  if (kind === 'super' && sincePress <= 0)
    setFields(attacker, { superReady: true, superCharge: attacker.superMax });
  const shots =
    (kind === 'basic' && BASIC_SHOTS_AT) ||
    (kind === 'super' && sp === 'phantomfang' && PHANTOM_SHOTS_AT) ||
    [];
  stepWith(state, {
    ...blankInput(),
    aim: bounce ? BOUNCE.aim : 0,
    manualAim: true,
    fire: shots.includes(sincePress),
    special: kind === 'special' && sincePress === 0,
    super: kind === 'super' && sincePress === 0,
  });
}

function stepWith(state: DuelState, input: DuelInput): void {
  const dummies = state.fighters.slice(1);
  for (const dummy of dummies) setFields(dummy, { hp: ENDLESS_HEALTH, max: ENDLESS_HEALTH });
  step(state, [input, ...dummies.map(blankInput)]);
}

function bumperWall(x: number, y: number) {
  const { wall, half, halfThickness, aside } = BOUNCE;
  const place = { x: x + wall, y: y + half * aside };
  return { kind: 'wall', ...place, hw: halfThickness, hh: half, r: Math.hypot(halfThickness, half) } as const;
}
