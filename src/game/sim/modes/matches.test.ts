// Whole bot matches under every rule. A JSON copy, taken again and again, must step on exactly like the original.
import { describe, expect, it } from 'vitest';
import { HEISTMAP } from '../../arenas';
import type { MapId } from '../../arenas/ids';
import { SPECIES_IDS } from '../../rules/creatures';
import { createDuel, snapshot, step } from '..';
import { TICK_HZ } from '../constants';
import { NO_STORM } from '../testing/scene';
import type { DuelEventType, DuelOptions, DuelPlayer, DuelState } from '../types';

/**
 * Plays each match of the table with bots alone until it is over, and checks three things on the
 * way. A JSON copy of the state must give the same result as the original, which fails if a rule
 * keeps state outside it or in a form JSON loses. The numbers in the snapshot must be finite. At
 * the end, the events listed for the match must have happened, which shows that its rules really
 * came into play.
 */
const QUICK_STORM = { target: 120, shrinkStart: 15, shrinkDur: 50 };
const COPY_EVERY = 7 * TICK_HZ;
/**
 * In seconds of match time. It is checked between rounds of 7 s, so a match can run a little past
 * it.
 */
const LONGEST = 400;

/**
 * Without `teams` each bot is a team of its own. With 6 bots and 2 teams the teams run 0, 1, 0, 1,
 * 0, 1. Species wrap around at the end of the list.
 */
function bots(count: number, firstSpecies: number, teams = count): DuelPlayer[] {
  return Array.from({ length: count }, (_, idx) => {
    const sp = SPECIES_IDS[(firstSpecies + idx) % SPECIES_IDS.length];
    return { sp, lvl: 8, stage: 1, isBot: true, skill: 0.7, team: idx % teams };
  });
}

function heistOn(id: string, firstSpecies: number): DuelOptions {
  const arena = { arenaKind: HEISTMAP.kindOf(id), arena: HEISTMAP.sizeOf(id), ring: NO_STORM };
  const rules = { heist: true, timed: { duration: 90, overtime: 20 } };
  return { ...arena, players: bots(6, firstSpecies, 2), teamMode: true, rules };
}

function showdownOn(mapId: MapId, firstSpecies: number, rules: DuelOptions['rules']): DuelOptions {
  return { mapId, players: bots(10, firstSpecies), shards: true, ring: QUICK_STORM, rules };
}

const HEIST_EVENTS: DuelEventType[] = ['hsBreach', 'hsPickup', 'respawn', 'timedEnd'];
const BUSH_FIELD = { arenaKind: 'bushfield', arena: { W: 1500, H: 1500 }, ring: NO_STORM };

/**
 * The name is also the seed, so renaming a match plays a different one, in which the listed events
 * may not occur. In the mutation match `endOnDeath: -1` watches no fighter; the default of 0 would
 * end it as soon as the first bot falls.
 */
const MATCHES: [name: string, options: DuelOptions, happens: DuelEventType[]][] = [
  ['heist in the temple', heistOn('temple', 0), HEIST_EVENTS],
  ['heist in the garden', heistOn('garden', 6), HEIST_EVENTS],
  ['heist in the ring', heistOn('ring', 12), HEIST_EVENTS],
  [
    'bush war',
    {
      ...BUSH_FIELD,
      players: bots(6, 18, 2),
      teamMode: true,
      rules: { timed: { duration: 60 }, bushWiggle: true },
    },
    ['teamScore', 'respawn', 'timedEnd'],
  ],
  [
    'mutation',
    {
      players: bots(10, 24),
      teamMode: true,
      ring: QUICK_STORM,
      rules: { mutation: { every: 10, endOnDeath: -1 } },
    },
    ['mutWave', 'cloneDeploy'],
  ],
  ['living arena', showdownOn('commons', 0, { livingArena: true }), ['la']],
  ['coliseum', showdownOn('coliseum', 34, { mapFeatures: true }), ['mf']],
  ['hollow', showdownOn('hollow', 44, { mapFeatures: true }), ['mf']],
  ['passes', showdownOn('passes', 10, { mapFeatures: true }), ['mf']],
  ['the giant', showdownOn('santa', 20, { santa: true, statMods: { 0: { preArmSuper: true } } }), ['super']],
  [
    'practice',
    {
      arenaKind: 'duel:tutorial',
      players: bots(2, 30),
      ring: QUICK_STORM,
      rules: { dummies: { move: true }, crates: true, placement: { 0: [0, 200] } },
    },
    ['respawn'],
  ],
];

describe.each(MATCHES)('%s', (name, options, happens) => {
  it('plays to its end, and a copy plays alike', () => {
    // Options are spread last, so a `seed` among them would win over the name.
    const state = createDuel({ seed: name, ...options });
    const seen = new Set<DuelEventType>();
    while (!state.over && state.t < LONGEST) {
      // A fresh copy is taken each round, so a mismatch must have arisen within the last 7 s of
      // play.
      const copy: DuelState = JSON.parse(JSON.stringify(state));
      for (let tick = 0; tick < COPY_EVERY; tick++) {
        for (const { type } of step(state, []).events) seen.add(type);
        step(copy, []);
      }
      // Comparing to a boolean keeps a failure down to one short message instead of a diff of two
      // huge strings. The order of keys counts too.
      expect(JSON.stringify(copy) === JSON.stringify(state), `the copy is alike at ${state.t} s`).toBe(true);
      // The string is thrown away; the call serves to visit every value. The replacer sees NaN and
      // Infinity before JSON would quietly turn them into null.
      JSON.stringify(snapshot(state), (key, value) => {
        if (typeof value === 'number' && !Number.isFinite(value))
          throw new Error(`${key} is ${value} at ${state.t}`);
        return value;
      });
    }
    // The loop also stops at the time limit, so this is what catches a match that never ends.
    expect(state.over).toBe(true);
    // Other events may occur as well; the listed ones must each have come up at least once.
    expect([...seen]).toEqual(expect.arrayContaining(happens));
  });
});
