// Numbered bot matches over all modes, arenas and species. The same number is always the same match.
import { HEISTMAP, mapIds } from '../../arenas';
import { pickOne, type Random } from '../../core/chance';
import { keysOf } from '../../core/records';
import { hashSeed, randomStream } from '../../core/rng';
import { SPECIES_IDS } from '../../rules/creatures';
import { DUEL_THEMES } from '../arena/themes';
import type { DuelOptions, DuelPlayer } from '../types';

/**
 * What a mode adds to a scenario. `teamSize` left out means that each fighter is a team of its
 * own.
 */
interface Mode {
  fighters: number;
  teamSize?: number;
  /** Seconds by which it must have ended. */
  limit: number;
  /**
   * Takes its random choices from `draw` alone; any other source would make the same number give
   * different matches.
   */
  options(draw: Random): DuelOptions;
}

export interface Scenario {
  mode: keyof typeof MODES;
  limit: number;
  options: DuelOptions;
}

const NO_RING = { shrinkStart: 9999 };
const RING_LIMIT = 300;
const CLOCK_LIMIT = 420;

/**
 * Spread first in the modes that use it, so the map is drawn before the mode's own choices.
 */
const onMap = (draw: Random): DuelOptions => ({ mapId: pickOne(draw, mapIds()), shards: true });

const MODES = {
  showdown: {
    fighters: 10,
    limit: RING_LIMIT,
    options: (draw) => ({ ...onMap(draw), funPacing: draw() < 0.5 }),
  },
  'living arena': {
    fighters: 10,
    limit: RING_LIMIT,
    options: (draw) => ({ ...onMap(draw), rules: { livingArena: true, mapFeatures: true } }),
  },
  'element war': { fighters: 8, limit: RING_LIMIT, options: () => ({ shards: true, elemZones: true }) },
  duos: {
    fighters: 10,
    teamSize: 2,
    limit: RING_LIMIT,
    options: (draw) => ({ ...onMap(draw), teamMode: true, duos: true }),
  },
  trios: {
    fighters: 12,
    teamSize: 3,
    limit: RING_LIMIT,
    // `duos` is set for trios too; the groups of three come from `teamSize`, through the team
    // numbers in `scenario`.
    options: (draw) => ({ ...onMap(draw), teamMode: true, duos: true }),
  },
  duel: {
    fighters: 2,
    limit: RING_LIMIT,
    options: (draw) => ({
      arenaKind: `duel:${pickOne(draw, keysOf(DUEL_THEMES))}`,
      arena: { W: 1505, H: 847 },
    }),
  },
  mutation: {
    fighters: 10,
    limit: RING_LIMIT,
    options: (draw) => ({ ...onMap(draw), rules: { mutation: { endOnDeath: -1 } } }),
  },
  santa: {
    fighters: 5,
    limit: RING_LIMIT,
    options: () => ({ mapId: 'santa', shards: true, rules: { santa: true } }),
  },
  'bush war': {
    fighters: 6,
    teamSize: 3,
    limit: CLOCK_LIMIT,
    options: () => ({
      arenaKind: 'bushfield',
      teamMode: true,
      ring: NO_RING,
      rules: { timed: true, bushWiggle: true },
    }),
  },
  heist: {
    fighters: 6,
    teamSize: 3,
    limit: CLOCK_LIMIT,
    options: (draw) => ({
      arenaKind: HEISTMAP.kindOf(pickOne(draw, HEISTMAP.ids())),
      teamMode: true,
      ring: NO_RING,
      rules: { heist: true, timed: true },
    }),
  },
} satisfies Record<string, Mode>;

/** Mostly the game as it ships; now and then each older generation of attacks and supers. */
const GENERATIONS: readonly DuelOptions[] = [
  {},
  {},
  {},
  {},
  { superRedesign: false },
  { atkFix: false },
  { starAtk: false },
  { funAtk: false, superRedesign: false },
];
/**
 * Written out in full so that a generation only needs to name the switches it changes.
 */
const SHIPPED = { funAtk: true, starAtk: true, atkFix: true, superRedesign: true };
const PRISMATIC_SHARE = 0.1;

/**
 * The order of the keys decides which number plays which mode. Adding or moving a mode therefore
 * changes existing scenarios, and the recorded golden matches with them.
 */
export const MODE_NAMES = keysOf(MODES);

/**
 * Without a given mode the number picks one by remainder: with ten modes, 13 gives index 3, duos.
 * A given mode keeps the number's random stream, so scenario 77 has the same level and stage in
 * every mode.
 */
export function scenario(number: number, mode = MODE_NAMES[number % MODE_NAMES.length]): Scenario {
  // All choices come from this one stream in a fixed order: level, stage, each player in turn,
  // generation, then the mode's options. A draw added or removed shifts everything after it.
  const draw = randomStream(hashSeed(`scenario ${number}`));
  const { fighters, teamSize, limit, options }: Mode = MODES[mode];
  // Levels run from 1 to 11 and stages from 0 to 2, shared by all fighters of the match. A draw of
  // 0.5 gives level 6.
  const lvl = 1 + Math.floor(draw() * 11);
  const stage = Math.floor(draw() * 3);
  // Teams are filled in order: in trios, fighters 0 to 2 form team 0 and fighter 7 is in team 2.
  // Skill lies between 0.1 and 0.9.
  const players = Array.from(
    { length: fighters },
    (_, idx): DuelPlayer => ({
      sp: pickOne(draw, SPECIES_IDS),
      lvl,
      stage,
      prism: draw() < PRISMATIC_SHARE,
      isBot: true,
      skill: 0.1 + draw() * 0.8,
      team: Math.floor(idx / (teamSize ?? 1)),
    }),
  );
  // Later spreads win, so the mode's options override the generation, which overrides the shipped
  // switches. Four of the eight generations are empty and leave those switches as they are.
  return {
    mode,
    limit,
    options: { seed: number, players, ...SHIPPED, ...pickOne(draw, GENERATIONS), ...options(draw) },
  };
}
