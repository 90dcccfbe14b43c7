// Everything the app tells the match page about one match. Plain data: it is copied across the frame's border.
import { own } from '../core/own';
import { isRecord } from '../core/records';
import { isSpeciesId } from '../rules/creatures';
import type { DuelOptions, DuelPlayer } from '../sim';
import { isMatchModeId, MATCH_MODES, type MatchModeId, MODE_DEFAULT_MAPS } from './match-modes';

export const TEXT_SIZES = ['default', 'large', 'xl'] as const;
export type TextSize = (typeof TEXT_SIZES)[number];

type DifficultyTier = 'quick' | 'ranked' | 'elite';
export type ControlName = 'move' | 'aim' | 'special' | 'superB' | 'dash';
/** How far the player has dragged each touch control from its usual place, in pixels. */
export type ControlOffsets = Partial<Record<ControlName, { dx: number; dy: number }>>;

export interface HostSettings {
  colorblind?: boolean;
  textSize?: TextSize;
  dblTapDash?: boolean;
  haptics?: boolean;
  sfxVol?: number;
  musicVol?: number;
  musicOn?: boolean;
  controlOffsets?: ControlOffsets | null;
}

/** What the in-match coach still has to show. */
export interface MatchHints {
  typeAdv: boolean;
  shardCoach: boolean;
  shardsSeen: number;
}

/** Aura, hat, hat by species, trail and knock-out effect. */
export interface SlotCosmetics {
  a?: string;
  h?: string;
  hs?: Record<string, string>;
  t?: string;
  k?: string;
}

export interface MatchPlayer extends DuelPlayer {
  /** The stage to draw, when it is not the one that fights. */
  dispStage?: number;
}

type MatchOptions = Pick<
  DuelOptions,
  | 'mapId'
  | 'shards'
  | 'ring'
  | 'elemZones'
  | 'arena'
  | 'arenaScale'
  | 'funPacing'
  | 'pacingSeed'
  | 'rules'
  | 'teamMode'
  | 'duos'
  | 'arenaKind'
  | 'mapMods'
>;

interface Presentation {
  musicTrack?: string;
  /** Laid over the page's settings without being stored. */
  prefs?: HostSettings;
  /** By slot number. */
  cos?: Record<string, SlotCosmetics>;
  winter?: boolean;
  hints?: MatchHints;
}

export interface MatchRequest extends Presentation {
  version: 1;
  mode: MatchModeId;
  seed: string;
  /** The arena to draw. The arena to play comes from `opts.mapId`. */
  map: string;
  difficulty: { trophies: number; tier: DifficultyTier };
  /** Slot 0 is the human hero. */
  players: readonly MatchPlayer[];
  opts: MatchOptions;
  lang?: string;
  settings?: HostSettings;
  /** The `state` of a hand-off to continue from. */
  resume?: string;
  /** Say nothing about incoming supply caches. */
  quietCache?: boolean;
}

export interface LiveSetup extends Presentation {
  kind: LiveKind;
  players: readonly MatchPlayer[];
  /** `biome` names the look of an arena that has no map id, such as "duel_canyon". */
  opts?: MatchOptions & { seed?: string | number | null; biome?: string };
  trophies?: number;
}

/** The app's kinds of match, and the mode each is played as. */
const LIVE_KINDS = {
  quick: 'showdown',
  ranked: 'showdown',
  elite: 'showdown',
  elementwar: 'elementwar',
  livingarena: 'livingarena',
  bushwar: 'bushwar',
  heist: 'heist',
  partyheist: 'heist',
  mutation: 'mutation',
  tame: 'duel',
  duel: 'duel',
  santa: 'santa',
  partysanta: 'santa',
  ranked_bot: 'ranked',
  versus: 'ranked',
  duos: 'duos',
  trio: 'trio',
  solo: 'quickmatch',
  practice: 'practice',
  attackpreview: 'crates',
  tutorial: 'tutorial',
} as const satisfies Record<string, MatchModeId>;

export type LiveKind = keyof typeof LIVE_KINDS;

const MOST_PLAYERS = 10;

export function requestFromLive(setup: LiveSetup): MatchRequest {
  const { kind, players, musicTrack, prefs, cos, winter, hints } = setup;
  const mode = own(LIVE_KINDS, kind);
  if (!mode) throw new Error(`unknown live mode: ${kind}`);
  const { seed, ...opts } = setup.opts ?? {};
  return {
    version: 1,
    mode,
    seed: String(seed ?? 'local'),
    map: opts.mapId || opts.biome || MODE_DEFAULT_MAPS[mode] || 'coliseum',
    difficulty: {
      trophies: setup.trophies || 0,
      tier: kind === 'ranked' || kind === 'elite' ? kind : 'quick',
    },
    players,
    opts,
    musicTrack,
    prefs,
    cos,
    winter,
    hints,
  };
}

/** What is wrong with a request; nothing when it can be played. Takes anything, since it stands at the border. */
export function validateRequest(request: unknown): string[] {
  const { version, mode, seed, map, players } = isRecord(request) ? request : ({} as Record<string, unknown>);
  const problems: string[] = [];
  if (version !== 1) problems.push('version must be 1');
  if (!isMatchModeId(mode)) problems.push('unknown mode');
  if (!seed) problems.push('seed is required');
  if (!map || typeof map !== 'string') problems.push('map is required');
  if (!Array.isArray(players) || players.length === 0)
    return [...problems, 'players must start with the hero'];

  if (players[0]?.isBot) problems.push('slot 0 must be the human player');
  const miscount = isMatchModeId(mode) && countProblem(mode, players.length);
  if (miscount) problems.push(miscount);
  for (const [slot, player] of players.entries()) {
    if (!isPlayable(player)) problems.push(`player ${slot} needs sp and lvl`);
  }
  return problems;
}

export function simOptionsFromRequest({ seed, players, opts }: MatchRequest): DuelOptions {
  const given: MatchOptions = opts ?? {};
  return {
    seed,
    players,
    mapMods: given.mapMods,
    mapId: given.mapId || null,
    shards: Boolean(given.shards),
    ring: given.ring,
    elemZones: Boolean(given.elemZones),
    arena: given.arena || null,
    arenaScale: given.arenaScale,
    funPacing: Boolean(given.funPacing),
    pacingSeed: given.pacingSeed,
    teamMode: Boolean(given.teamMode),
    ...(given.rules && { rules: given.rules }),
    ...(given.duos && { duos: given.duos }),
    ...(given.arenaKind && { arenaKind: given.arenaKind }),
  };
}

function countProblem(mode: MatchModeId, count: number): string | false {
  if (mode === 'quickmatch')
    return count > MOST_PLAYERS && `quickmatch plays at most ${MOST_PLAYERS} players`;
  if (mode === 'showdown') {
    return (count < 2 || count > MOST_PLAYERS) && `showdown plays 2 to ${MOST_PLAYERS} players, got ${count}`;
  }
  const seats = MATCH_MODES[mode].players;
  return count !== seats && `${mode} plays ${seats} players, got ${count}`;
}

/** The species id ends up in file paths, so only the catalogue's own will do. */
function isPlayable(player: unknown): boolean {
  return isRecord(player) && isSpeciesId(player.sp) && Number.isFinite(player.lvl) && Number(player.lvl) >= 1;
}
