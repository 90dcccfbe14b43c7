/*
 * Runs the cue mappings on real duel states and compares the commands they return, each shortened
 * to one telling word. The tests share one state and one cue memory, both made anew before each
 * test, so streaks and gaps carry over between calls inside a test but not from one test to the
 * next. The expectations rely on the hero being the fighter in slot 0. Match time moves only where
 * a test sets it.
 */
import { beforeEach, expect, it } from 'vitest';
import { typeMult } from '../../../game/rules/combat';
import { createDuel, type DuelEvent, type DuelOptions, type DuelState } from '../../../game/sim';
import { type CueCommand, type CueState, cueState } from './cue-command';
import { heistDangerCues } from './heist-cues';
import { arenaIntensityCues } from './intensity-cues';
import { matchCues } from './match-cues';

let state: DuelState;
let memory: CueState;

/**
 * Slot 0 is put at the origin, so an event's x with y at 0 is its distance from the hero. In team
 * mode even slots form one team and odd slots the other.
 */
function begin(count: number, options: DuelOptions = {}): void {
  const players = Array.from({ length: count }, (_, slot) => ({
    sp: 'blazelion' as const,
    lvl: 5,
    ...(options.teamMode && { team: slot % 2 }),
  }));
  state = createDuel({ seed: 1, players, ...options });
  memory = cueState();
  Object.assign(state.fighters[0], { x: 0, y: 0 });
}

/** The first telling word of each command. */
const named = (cues: CueCommand[]) =>
  cues.map((cue) => Object.values(cue).slice(cue.c === 'cry' || cue.c === 'duck' ? 0 : 1)[0]);
/**
 * The shape is fixed and foes may cry, so what is heard depends on the event, the state and the
 * memory alone.
 */
const cuesOf = (event: DuelEvent) =>
  named(matchCues(event, { state, memory, typeMult, shapeOf: () => 'dive', foeCry: true }));
const hit = { type: 'hit', x: 0, y: 0, dtype: 'fire', crit: false } as const;

beforeEach(() => begin(10));

it.each<[string, DuelEvent, unknown[]]>([
  ['a shot at the edge of hearing', { type: 'fire', idx: 1, x: 520, y: 0, a: 0 }, ['shot']],
  ['a shot beyond it', { type: 'fire', idx: 1, x: 521, y: 0, a: 0 }, []],
  ['a shot of nobody', { type: 'fire', idx: 99, x: 0, y: 0, a: 0 }, []],
  ['the own wind-up', { type: 'superWindup', idx: 0, x: 0, y: 0, aim: 0 }, ['superWindup', 'cry', 'medium']],
  ['a heavy hit taken', { ...hit, idx: 0, by: 1, dmg: 9999 }, ['medium', 'hit']],
  ['a hit dealt', { ...hit, idx: 1, by: 0, dmg: 1 }, ['light', 'hit']],
  ['a hit among others', { ...hit, idx: 1, by: 2, dmg: 1 }, []],
  ['a blocked hit dealt', { type: 'immune', idx: 1, by: 0, x: 0, y: 0 }, ['shield_block']],
  [
    'a prize crate nearby',
    { type: 'wallBreak', x: 9, y: 0, kind: 'crate', s: 2 },
    ['crate', 'intro_twinkle', 'pickup'],
  ],
  ["a foe's launch pad", { type: 'mf', k: 'launch', i: 0, idx: 3, x: 0, y: 0 }, ['heist_speed']],
])('%s', (_, event, cues) => {
  expect(cuesOf(event)).toEqual(cues);
});

it('knows its own hit by the victim when the event names no attacker', () => {
  state.fighters[1].lastHitBy = 0;
  // The event has no `by`. The round trip through JSON yields an untyped value, which lets it pass
  // the type check and reach the fallback on `lastHitBy`.
  expect(cuesOf(JSON.parse(JSON.stringify({ ...hit, idx: 1, dmg: 1 })))).toEqual(['light', 'hit']);
});

it('calls out knock-outs that follow within 3.5 s', () => {
  // The second knock-out comes 3 s after the first and makes a streak of two; the third comes 4 s
  // after the second and starts again at one.
  const calledOut = [10, 13, 17].map((t) => {
    state.t = t;
    return cuesOf({ type: 'eliminate', idx: 1, by: 0, sp: 'blazelion', bot: 1, kind: 'attack' }).includes(
      'callout',
    );
  });
  expect(calledOut).toEqual([false, true, false]);
});

// The first count of each row only fills the memory, so it gives no cue. The last row starts with
// three fighters, too few for any callout.
it.each([
  [10, [4, 3, 3, 2], [[], ['callout', 'medium', 2], [], ['callout', 'heavy', 3, 'duck']]],
  [10, [4, 2], [[], ['callout', 'heavy', 3, 'duck']]],
  [3, [3, 2], [[], []]],
])('of %d fighters with %j alive in turn', (count, living, cues) => {
  begin(count);
  const heard = living.map((alive) => {
    // Slots below the wanted number live and the rest are down, so the count falls without a
    // simulated fight.
    for (const fighter of state.fighters) fighter.alive = fighter.idx < alive;
    return named(arenaIntensityCues(state, memory));
  });
  expect(heard).toEqual(cues);
});

it('warns a wounded carrier with a foe at its heels, but not every frame', () => {
  begin(6, { teamMode: true, arenaKind: 'heist', rules: { heist: true, timed: true } });
  // Outside the phase `play` the danger cues return nothing.
  Object.assign(state.rules?.heist ?? {}, { ph: 'play' });
  Object.assign(state.rules?.heist?.fs[0] ?? {}, { cy: 1 });
  state.fighters[0].hp = 1;
  // Slot 1 is on the other team and 100 units away, well inside the 320 that count as a chase.
  Object.assign(state.fighters[1], { x: 100, y: 0 });
  // Both calls see the same match time, so the second falls into the 3.5 s gap.
  expect([1, 2].map(() => named(heistDangerCues(state, memory)))).toEqual([['heist_danger', 'medium'], []]);
});
