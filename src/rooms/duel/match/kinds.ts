// One starter for each kind of match against bots: its seats, its options and its intro.
import { urlSwitch } from '../../../base/platform/address';
import { S } from '../../../base/save';
import { mapScale, ringAtScale } from '../../../game/arenas';
import type { LookId, MapId } from '../../../game/arenas/ids';
import { funFlags } from '../../../game/core/flags';
import { showdownMercy } from '../../../game/meta/onboarding/shaping';
import {
  type BushWarSummary,
  bushWarSum,
  type HeistSummary,
  heistSum,
  type MatchResultState,
  type MutationSummary,
  mutationSum,
  tameWon,
} from '../../../game/meta/result-state';
import type { ShowdownMode } from '../../../game/rules/modes';
import type { RuleSettings } from '../../../game/sim';
import { MODE_DEFAULT_MAPS } from '../../../game/wire/match-modes';
import { showShowdownIntroCards, showTeamIntroCards } from '../intro';
import type { LocalMatchOptions, OwnFighter } from '../types';
import { backdropOf, mapFeatureRules, maps } from './arena-choice';
import { enterMatch } from './entrance';
import { exitMatch } from './exit';
import {
  freshSeed,
  OWN_NAME,
  sanctuaryBonusOf,
  seatPlayers,
  seatTeams,
  showdownCards,
  teamCards,
} from './seats';

/** For the kinds whose caller pays. */
export interface KindOptions<Summary> {
  seed?: number | string;
  onResult?(summary: Summary): void;
  /** The match is decided: book it now, or note what is due. `onResult` follows unless the player goes away. */
  onAwardDue?(summary: Summary): void;
}

/**
 * `crates` chooses between crates and dummies, so `moving` has an effect only without crates.
 */
interface PracticeOptions {
  crates?: boolean;
  preArmSuper?: boolean;
  moving?: boolean;
  sanc?: OwnFighter['sanc'];
}

type Bots = readonly OwnFighter[];

/** Wider than any arena, and it never shrinks. */
export const NO_RING = { target: 100_000, shrinkStart: 1e9, shrinkDur: 1 };
const SHOWDOWN_RING = { target: 230, shrinkStart: 10, shrinkDur: 160 };
const MUTATION_RING = { target: 230, shrinkStart: 14, shrinkDur: 200 };
const ARENAS = { practice: { W: 1400, H: 1400 }, tame: { W: 1200, H: 1200 }, bushwar: { W: 1500, H: 1500 } };
/**
 * In radians. With y growing downward this points towards smaller y, so from the player's place at
 * y = 260 (120 with crates) towards 0.
 */
const FACING_UP = -Math.PI / 2;

export function startShowdownLocal(mode: ShowdownMode, lead: OwnFighter, bots: Bots): void {
  // Null for `elementwar`, and that null goes on to `mapFeatureRules` and `backdropOf`, so both
  // have to accept it.
  const mapId = showdownMap(mode);
  const scale = mapScale();
  // Worked out before the seats are filled, because it may swap the bots. The intro cards are made
  // from the seated players and so show the bots that really fight. Without mercy the given bots
  // play and no `statMods` are set.
  const mercy = showdownMercy(S, mode, bots);
  const players = seatPlayers({ ...lead, name: OWN_NAME, sanc: sanctuaryBonusOf(lead) }, mercy?.bots ?? bots);
  const opts: LocalMatchOptions = {
    mode,
    mapId,
    seed: freshSeed(),
    introShown: true,
    shards: true,
    ring: ringAtScale(SHOWDOWN_RING, scale),
    ...(mode === 'elementwar' && { arenaScale: scale, elemZones: true }),
    rules: {
      ...(mode === 'livingarena' ? { livingArena: true } : mapFeatureRules(mapId)),
      ...(mercy && { statMods: mercy.statMods }),
    },
    funPacing: funFlags.on('pacing'),
    pacingSeed: freshSeed(),
  };
  enterMatch(players, opts, (start, load) =>
    showShowdownIntroCards(showdownCards(players), start, { mode, backdrop: backdropOf(mapId), ...load }),
  );
}

/** Ends only when the player leaves. */
export function startPracticeLocal(creature: OwnFighter, options: PracticeOptions = {}): void {
  const { crates, preArmSuper, moving = false, sanc } = options;
  // `sanc` is written even when the caller gives none, so a bonus already on `creature` does not
  // carry over by itself. `startPracticeZone` therefore passes it explicitly.
  enterMatch(seatPlayers({ ...creature, name: OWN_NAME, sanc }), {
    matchKind: 'practice',
    seed: 'practice',
    // Without an end of its own it would be paid as a Showdown.
    onLocalMatchEnd: exitMatch,
    arena: ARENAS.practice,
    ring: NO_RING,
    rules: {
      placement: { 0: [0, crates ? 120 : 260, FACING_UP] },
      ...(crates ? { crates: {} } : { dummies: { move: moving } }),
      noWin: { breakCover: true },
      ...(preArmSuper && { statMods: { 0: { preArmSuper } } }),
    },
  });
}

export function startTameLocal(
  fighter: OwnFighter,
  wild: OwnFighter,
  options: KindOptions<boolean> & { statMods?: RuleSettings['statMods']; biome?: LookId } = {},
): void {
  // The keys in `placement` are seats: the fighter at y = 170 and the wild creature at y = -170,
  // which puts them 340 apart on one line.
  enterMatch(seatPlayers(fighter, [wild]), {
    ...callersPart(options, tameWon),
    matchKind: 'tame',
    biome: options.biome,
    arena: ARENAS.tame,
    ring: NO_RING,
    rules: {
      placement: { 0: [0, 170], 1: [0, -170] },
      ...(options.statMods && { statMods: options.statMods }),
    },
  });
}

export function startBushWarLocal(
  fighter: OwnFighter,
  allies: Bots,
  rivals: Bots,
  options: KindOptions<BushWarSummary> = {},
): void {
  enterTeamMatch('bush-showdown-3v3', seatTeams(fighter, allies, rivals), {
    ...callersPart(options, bushWarSum),
    matchKind: 'bushwar',
    arena: ARENAS.bushwar,
    arenaKind: 'bushfield',
    rules: { timed: {}, bushWiggle: {} },
  });
}

export function startHeistLocal(
  fighter: OwnFighter,
  allies: Bots,
  rivals: Bots,
  options: KindOptions<HeistSummary> & { duration?: number } = {},
): void {
  // Only a length above 0 reaches the rules: 90 becomes `{ duration: 90 }`, while 0 or nothing
  // leaves `timed` empty, and the mode keeps its own length.
  const { duration = 0 } = options;
  enterTeamMatch('creature-heist-3v3', seatTeams(fighter, allies, rivals), {
    ...callersPart(options, heistSum),
    matchKind: 'heist',
    arenaKind: maps.pickHeistKind(),
    rules: { heist: {}, timed: duration > 0 ? { duration } : {} },
  });
}

/** Played in teams of one, so that a fighter's clones fight on its side. */
export function startMutationLocal(
  fighter: OwnFighter,
  bots: Bots,
  options: KindOptions<MutationSummary> = {},
): void {
  // A player without a team gets its seat number as its team, so seats 0, 1 and 2 become teams 0,
  // 1 and 2. `??` keeps a team of 0 that is already set.
  const players = seatPlayers(fighter, bots).map((player, seat) => ({
    ...player,
    team: player.team ?? seat,
  }));
  // Does not go through `enterTeamMatch`, which would replace the shrinking ring with `NO_RING`
  // and show team cards. The number of seats is handed to `mutationSum` along with the state.
  enterMatch(players, {
    ...callersPart(options, (state) => mutationSum(state, players.length)),
    matchKind: 'mutation',
    mode: 'mutation',
    teamMode: true,
    ring: MUTATION_RING,
    rules: { mutation: {} },
  });
}

function enterTeamMatch(
  layout: 'bush-showdown-3v3' | 'creature-heist-3v3',
  players: OwnFighter[],
  opts: LocalMatchOptions,
): void {
  // A heist's arena is picked for each match, so its backdrop follows that pick. Any other kind
  // passed here would get the Bush War map, so a third team mode needs a case of its own.
  const backdrop = backdropOf(opts.matchKind === 'heist' ? opts.arenaKind : MODE_DEFAULT_MAPS.bushwar);
  // These fields follow the spread and so win over the same ones in `opts`: a ring set by a caller
  // would be lost.
  enterMatch(players, { ...opts, mode: opts.matchKind, teamMode: true, ring: NO_RING }, (start, load) =>
    showTeamIntroCards(layout, teamCards(players), start, { backdrop, ...load }),
  );
}

/**
 * Turns a caller's handlers, which take a summary, into match hooks, which take the end state. The
 * default seed is drawn anew on each call, and only when none was given.
 */
export function callersPart<Summary>(
  { seed = freshSeed(), onResult, onAwardDue }: KindOptions<Summary>,
  sumUp: (state: MatchResultState) => Summary,
): LocalMatchOptions {
  return {
    seed,
    // Set even when the caller gave no `onResult`, since a match without an end of its own would
    // be paid as a Showdown. Without a handler the optional call also skips `sumUp`. With both
    // handlers each hook sums up for itself, so they do not share one summary object.
    onLocalMatchEnd: (state) => onResult?.(sumUp(state)),
    onAwardDue: (state) => onAwardDue?.(sumUp(state)),
  };
}

function showdownMap(mode: ShowdownMode): MapId | null {
  if (mode === 'elementwar') return null;
  if (mode === 'livingarena') return 'commons';
  // The `funmap` switch counts for `quick` alone; `ranked` and `elite` get a picked map whatever
  // it says.
  return mode === 'quick' && urlSwitch('funmap') === '1' ? 'oasis-clash' : maps.pickShowdownMap('ffa');
}
