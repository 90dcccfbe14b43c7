// A playable setup of every mode, as the app would send it: for tests, benches and screenshots.

import { isMapId, type MapId } from '../../../game/arenas/ids';
import { SPECIES_IDS, type SpeciesId } from '../../../game/rules/creatures';
import { TUTORIAL_ARENA, TUTORIAL_LAYOUT } from '../../../game/sim';
import { MATCH_MODES, type MatchModeId } from '../../../game/wire/match-modes';
import {
  type LiveKind,
  type LiveSetup,
  type MatchRequest,
  requestFromLive,
} from '../../../game/wire/match-request';

/**
 * A table gives each match mode its live kind, team size and options, and one function turns an
 * entry into a match request. It fills the seats from the caller's species and then from the
 * catalogue, lays the caller's options over those of the mode, and passes the result to
 * `requestFromLive`. No randomness is drawn here, so the same mode and choices give the same
 * players and options.
 */
export interface SampleChoices {
  /** A map id, or for heist and ranked the arena's own name ("ring", "canyon"). */
  map?: string;
  /** The hero first; the other seats are filled from the catalogue. */
  species?: readonly SpeciesId[];
  /**
   * Applies to every seat, bots included; 1 when left out.
   */
  stage?: number;
  seed?: string;
  /** Laid over the mode's options. */
  opts?: LiveSetup['opts'];
}

/**
 * Without `teamSize` the players carry no `team` field at all.
 */
interface Sample {
  kind: LiveKind;
  teamSize?: number;
  opts(map?: string): LiveSetup['opts'];
}

/**
 * The modes share this object by reference, so nothing may write to it.
 */
const NO_RING = { target: 100_000, shrinkStart: 1e9, shrinkDur: 1 };
const STORM = { shards: true, ring: { target: 299, shrinkStart: 10, shrinkDur: 184 } };
const PRACTICE = { arena: { W: 1400, H: 1400 }, ring: NO_RING };
/**
 * Cosine 0 and sine -1: a heading along negative y.
 */
const UP = -Math.PI / 2;

/**
 * The `Record` type makes the compiler demand an entry for each mode id. Keys and kinds can
 * differ: `duel` is sent as `tame`, `quickmatch` as `solo`.
 */
const SAMPLES: Record<MatchModeId, Sample> = {
  showdown: {
    kind: 'quick',
    opts: (map) => ({
      ...STORM,
      mapId: mapOr(map, 'canyons'),
      funPacing: true,
      rules: { mapFeatures: true },
    }),
  },
  elementwar: { kind: 'elementwar', opts: () => ({ ...STORM, elemZones: true, arenaScale: 1.3 }) },
  livingarena: {
    kind: 'livingarena',
    opts: (map) => ({ ...STORM, mapId: mapOr(map, 'commons'), rules: { livingArena: true } }),
  },
  bushwar: {
    kind: 'bushwar',
    teamSize: 3,
    opts: () => ({
      arena: { W: 1500, H: 1500 },
      arenaKind: 'bushfield',
      ring: NO_RING,
      teamMode: true,
      rules: { timed: {}, bushWiggle: {} },
    }),
  },
  heist: {
    kind: 'heist',
    teamSize: 3,
    // The name is not checked against the map ids: "ring" becomes `heist:ring`, and no name leaves
    // plain `heist`.
    opts: (map) => ({
      arenaKind: map ? `heist:${map}` : 'heist',
      ring: NO_RING,
      teamMode: true,
      rules: { heist: {}, timed: {} },
    }),
  },
  mutation: {
    kind: 'mutation',
    opts: () => ({
      ring: { target: 230, shrinkStart: 14, shrinkDur: 200 },
      teamMode: true,
      rules: { mutation: {} },
    }),
  },
  duel: {
    kind: 'tame',
    opts: () => ({
      arena: { W: 1200, H: 1200 },
      ring: NO_RING,
      rules: { placement: { 0: [0, 170], 1: [0, -170] } },
    }),
  },
  santa: { kind: 'santa', opts: () => ({ ...STORM, mapId: 'santa', rules: { santa: { santa: 1 } } }) },
  ranked: {
    kind: 'ranked_bot',
    // One name feeds both fields: "ring" gives `duel:ring` and `duel_ring`.
    opts: (map = 'canyon') => ({
      arena: { W: 1500, H: 900 },
      arenaKind: `duel:${map}`,
      biome: `duel_${map}`,
      ring: NO_RING,
    }),
  },
  duos: {
    kind: 'duos',
    teamSize: 2,
    opts: (map) => ({ ...STORM, mapId: mapOr(map, 'mirror'), teamMode: true, duos: true }),
  },
  trio: {
    kind: 'trio',
    teamSize: 3,
    // Trios set `duos` as well; what sets them apart here is the kind, the team size and the usual
    // map.
    opts: (map) => ({ ...STORM, mapId: mapOr(map, 'bramble'), teamMode: true, duos: true }),
  },
  quickmatch: { kind: 'solo', opts: (map) => ({ ...STORM, mapId: mapOr(map, 'oasis') }) },
  practice: {
    kind: 'practice',
    opts: () => ({
      ...PRACTICE,
      rules: { placement: { 0: [0, 260, UP] }, dummies: {}, noWin: { breakCover: true } },
    }),
  },
  crates: {
    kind: 'attackpreview',
    opts: () => ({
      ...PRACTICE,
      rules: {
        placement: { 0: [0, 120, UP] },
        crates: {},
        noWin: true,
        statMods: { 0: { preArmSuper: true } },
      },
    }),
  },
  tutorial: {
    kind: 'tutorial',
    opts: () => ({
      arena: TUTORIAL_ARENA,
      arenaKind: 'duel:tutorial',
      ring: NO_RING,
      rules: { tutorial: { layout: TUTORIAL_LAYOUT } },
    }),
  },
};

/**
 * Slot 1 takes the first name and slot 11 the last. Slot 0 looks up index -1, finds nothing and
 * becomes "You", as would slots past 11.
 */
const BOT_NAMES = ['Pip', 'Juno', 'Moss', 'Kiko', 'Bram', 'Tuli', 'Odo', 'Fenn', 'Zaza', 'Rook', 'Nim'];
/** Shares no factor with the number of species, so that a full match shows no species twice. */
const SPECIES_STRIDE = 7;

export function sampleRequest(mode: MatchModeId, choices: SampleChoices = {}): MatchRequest {
  const { map, species = [], stage = 1, seed = 'sample' } = choices;
  const { kind, teamSize, opts } = SAMPLES[mode];
  // Teams are runs of neighbouring slots: with a `teamSize` of 3, slots 0 to 2 are team 0 and
  // slots 3 to 5 are team 1. Species given by the caller are not compared with those from the
  // catalogue, so the two can coincide.
  const players = Array.from({ length: MATCH_MODES[mode].players }, (_, slot) => ({
    sp: species[slot] ?? SPECIES_IDS[(slot * SPECIES_STRIDE) % SPECIES_IDS.length],
    lvl: 6,
    stage,
    name: BOT_NAMES[slot - 1] ?? 'You',
    isBot: slot > 0,
    ...(teamSize && { team: Math.floor(slot / teamSize) }),
  }));
  // Later spreads win, so a seed inside `choices.opts` beats `choices.seed`. The merge is shallow:
  // passing `rules` replaces the mode's whole `rules` object.
  return requestFromLive({ kind, players, opts: { ...opts(map), seed, ...choices.opts } });
}

/**
 * An unknown name falls back to the usual map without an error, so a misspelt one goes unnoticed.
 */
function mapOr(asked: string | undefined, usual: MapId): MapId {
  return isMapId(asked) ? asked : usual;
}
