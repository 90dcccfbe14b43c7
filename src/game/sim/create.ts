// Builds a match from its options. The order of the steps fixes which draws go where.
import { HEISTMAP, mapScale, ringAtScale } from '../arenas';
import { shuffled } from '../core/chance';
import { clamp } from '../core/numbers';
import { own } from '../core/own';
import { hashSeed, makeRng } from '../core/rng';
import { SR2_TUNE } from '../rules/attack-profiles';
import { compileVariant, genArena, isArenaKind } from './arena/generate';
import { withBaseStats } from './combat/modifiers';
import { buildRoster } from './fighters/roster';
import { placeFighters } from './fighters/start-positions';
import { runRules } from './hooks/rules';
import { pacingRecord } from './pacing/objectives';
import { normalizeRules } from './plugins/registry';
import { sideStream } from './streams';
import { resolveSwitches } from './switches';
import type { DuelOptions, DuelPlayer, DuelState, Fighter, Ring, RingOptions, World } from './types';
import { halfDiagonal } from './world/bounds';

const STATE_VERSION = 3;
const DEFAULT_PAIR: readonly DuelPlayer[] = [
  { sp: 'blazelion', lvl: 5, stage: 0 },
  { sp: 'aquaserpent', lvl: 5, stage: 0 },
];
/**
 * Two fighters get 760 + 2 * 95 = 950 units a side; one gets 900 instead of 855, and ten get 1700
 * instead of 1710.
 */
const SQUARE_SIDE = { base: 760, perFighter: 95, least: 900, most: 1700 };
const RING = { target: 180, shrinkStart: 10, shrinkDur: 150 };
const ZONE_ELEMENTS = ['fire', 'water', 'storm', 'nature', 'ice'];

/**
 * World, roster and places come first because the state record is made from them. The same options
 * and seed must lead to the same match, so random choices here derive from a seed and not from a
 * clock.
 */
export function createDuel(options: DuelOptions = {}): DuelState {
  const seed = seedOf(options.seed === '' ? null : options.seed, 'duel');
  const switches = resolveSwitches(options);
  // A list with at least one player replaces `p0` and `p1`; an empty list falls back to them, and
  // each missing one to its default.
  const players = options.players?.length
    ? options.players
    : [options.p0 ?? DEFAULT_PAIR[0], options.p1 ?? DEFAULT_PAIR[1]];
  const world = buildWorld(options, seed, players.length);
  const fighters = buildRoster(players, seed, switches, options.mapMods);
  // Pacing may have a seed of its own and otherwise shares the match's. The shift turns it into an
  // unsigned 32-bit whole number; null tells `placeFighters` that pacing is off.
  const pacingSeed = switches.funPacing ? seedOf(options.pacingSeed, seed) >>> 0 : null;
  const hoods = placeFighters(world, fighters, Boolean(options.teamMode || options.duos), pacingSeed);

  const state: DuelState = {
    version: STATE_VERSION,
    t: 0,
    tick: 0,
    W: world.W,
    H: world.H,
    n: fighters.length,
    over: false,
    winner: null,
    teamMode: Boolean(options.teamMode),
    winningTeam: null,
    duos: Boolean(options.duos),
    mapId: world.mapId,
    rng: makeRng(seed),
    seed,
    funAtk: switches.funAtk,
    fighters,
    arena: world.arena,
    projectiles: [],
    effects: [],
    nextPid: 1,
    hitLogs: {},
    ring: world.ring,
    elemWarMode: Boolean(options.elemZones),
    elemZones: options.elemZones ? shuffledElements(seed) : null,
    events: [],
    posHistory: [],
    shardsOn: Boolean(options.shards),
    shards: [],
    nextShardId: 1,
    rallySpawned: false,
    funPacing: switches.funPacing,
    pacing: switches.funPacing ? pacingRecord(world, fighters, hoods, Boolean(options.shards)) : null,
    rules: normalizeRules(options.rules, seed),
    starAtk: false,
    atkFix: false,
    sr2: false,
    minions: [],
    nextMinionId: 1,
    nextFxId: 1,
  };
  // These fields are added when they apply and are otherwise absent from the record. The three
  // below need an explicit false, so an option left out changes nothing.
  if (world.arenaKind) state.arenaKind = world.arenaKind;
  if (options.crateAttacks === false) state.ca0 = 1;
  if (options.bushPads === false && (world.mapId || world.arenaKind)) state.bp0 = 1;
  if (options.mapEdges === false && world.mapId) state.me0 = 1;

  // The rules set up first, so the fighters they add get no star attack.
  runRules(state, 'init');
  state.starAtk = switches.starAtk;
  state.atkFix = switches.atkFix;
  state.sr2 = switches.sr2;
  // Runs after the rules' setup, so fighters added there are tuned as well.
  if (state.sr2) state.fighters.forEach(tuneForSecondSupers);
  return state;
}

/**
 * Finite numbers are used as they are, while strings, NaN and infinities are hashed. The fallback
 * steps in for null and undefined, not for 0.
 */
function seedOf(given: number | string | null | undefined, fallback: number | string): number {
  const seed = given ?? fallback;
  return typeof seed === 'number' && Number.isFinite(seed) ? seed : hashSeed(seed);
}

function buildWorld(options: DuelOptions, seed: number, count: number): World & { ring: Ring } {
  const noEdges = options.mapEdges === false;
  const legacyBush = options.bushPads === false;
  const map = compileVariant(options.mapId, noEdges, legacyBush);
  // An id that compiles to no map is dropped, and the match goes on as one without a map.
  const mapId = (map && options.mapId) || null;
  const arenaKind =
    !map && options.arenaKind && isArenaKind(options.arenaKind) ? options.arenaKind : undefined;
  const { W, H } = map ?? sizeWithoutMap(options, count);
  // Starting at half the diagonal around the centre, the ring reaches the corners, so nobody
  // begins in the gas. A square of 950 gives a radius of about 672.
  const startR = halfDiagonal(W, H);
  // Only the defaults are scaled to the map; ring numbers given in the options are taken as they
  // come.
  const defaults: RingOptions = ringAtScale(RING, mapId ? mapScale() : 1);
  const ring = {
    cx: W / 2,
    cy: H / 2,
    r: startR,
    startR,
    target: options.ring?.target ?? defaults.target,
    shrinkStart: options.ring?.shrinkStart ?? defaults.shrinkStart,
    shrinkDur: options.ring?.shrinkDur ?? defaults.shrinkDur,
    dmg: 0,
  };
  const arena = genArena({ seed, W, H, mapId, arenaKind, shards: options.shards, noEdges, legacyBush });
  return { W, H, seed, mapId, ring, arena, arenaKind };
}

/**
 * A heist kind fixes its own size, then a given arena counts, and last comes the square that grows
 * with the number of fighters. The scale is applied after the clamp, so 1700 at a scale of 1.5
 * becomes 2550. A scale of 0 counts as 1.
 */
function sizeWithoutMap(
  { arenaKind, arena, arenaScale }: DuelOptions,
  count: number,
): { W: number; H: number } {
  if (HEISTMAP.isKind(arenaKind)) return HEISTMAP.sizeOf(HEISTMAP.idOf(arenaKind));
  if (arena) return arena;
  const { base, perFighter, least, most } = SQUARE_SIDE;
  const side = Math.round(clamp(base + perFighter * count, least, most) * (arenaScale || 1));
  return { W: side, H: side };
}

/**
 * Draws from a side stream made from the seed, so switching element zones on does not shift the
 * draws of `state.rng`.
 */
function shuffledElements(seed: number): string[] {
  return shuffled(sideStream(seed, 'elementZones'), ZONE_ELEMENTS);
}

/**
 * `superRate` is not a scalable stat and can be multiplied directly. `atkDmgMult` is one, so it
 * must change in the base values or the next modifier would undo it. Fighters without an archetype
 * get the new rate alone.
 */
function tuneForSecondSupers(fighter: Fighter): void {
  const tuning = own(SR2_TUNE, fighter.sp);
  if (!tuning) return;
  fighter.superRate *= tuning.sr;
  if (!fighter.archetype) return;
  withBaseStats(fighter, () => {
    fighter.atkDmgMult *= tuning.dm;
  });
}
