/*
 * Guards the simulation's determinism and its basic soundness by playing whole bot matches. The
 * golden matches are compared with a recorded text file, so any change in play shows up as a
 * changed line. Soak matches covering each mode twice must report no faults. The last group plays
 * a duel beside a twin that is repeatedly replaced by its own copy, and requires both to end in
 * the same state, which fails if copying loses something that the step needs.
 */
import { describe, expect, it } from 'vitest';
import { SPECIES_IDS } from '../../rules/creatures';
import { createDuel, type DuelState, deepClone, snapshot, step } from '../index';
import { fingerprint, goldenLines } from './fingerprint';
import { MODE_NAMES, scenario } from './scenarios';
import { soakMatch } from './soak';

const SLOW = 120_000;

/** One match goes on undisturbed; its twin is replaced by a copy of itself again and again. */
function expectCopiesToAgree(state: DuelState, rounds: number, stepsBetween: number): void {
  // The twin is the same object only until the first clone, which comes before any step.
  let twin = state;
  for (let round = 0; round < rounds; round++) {
    twin = deepClone(twin);
    // `fingerprint` steps the duel it is given, so this line also moves both on by the same
    // amount.
    expect(fingerprint(twin, stepsBetween)).toEqual(fingerprint(state, stepsBetween));
  }
  // Comparing text also catches a different order of keys, which `toEqual` would let pass.
  expect(JSON.stringify(snapshot(twin))).toBe(JSON.stringify(snapshot(state)));
  expect(deepClone(twin)).toEqual(deepClone(state));
}

// A change of rules or arenas that is meant: look it over, then record it with `vitest -u`.
it('the golden matches play out as recorded', { timeout: SLOW }, async () => {
  await expect(`${goldenLines().join('\n')}\n`).toMatchFileSnapshot('./matches.txt');
});

it('matches of every mode end in time, with sound numbers, bodies and placements', { timeout: SLOW }, () => {
  expect(
    Array.from({ length: 2 * MODE_NAMES.length }, (_, number) => soakMatch(number).faults).flat(),
  ).toEqual([]);
});

describe('a JSON copy steps on exactly like the original', { timeout: SLOW }, () => {
  it.each(MODE_NAMES)('in %s', (mode) => {
    expectCopiesToAgree(createDuel(scenario(77, mode).options), 12, 67);
  });

  it.each([true, false])('with every attack and super in flight (second generation: %s)', (superRedesign) => {
    // Each match takes the next eight species, and the last takes whatever remains.
    for (let first = 0; first < SPECIES_IDS.length; first += 8) {
      const players = SPECIES_IDS.slice(first, first + 8).map((sp, idx) => ({
        sp,
        lvl: 9,
        prism: idx % 2,
        isBot: true,
        skill: 1,
      }));
      const state = createDuel({
        seed: first,
        players,
        superRedesign,
        arena: { W: 800, H: 800 },
        shards: true,
      });
      // Ready supers can begin at once, and the large health keeps fighters standing longer.
      for (const fighter of state.fighters) Object.assign(fighter, { hp: 5000, max: 5000, superReady: true });
      step(state);
      expectCopiesToAgree(state, 30, 9);
    }
  });
});
