// What the app and the match page exchange while the page shows a match that is simulated elsewhere.

import type { MapId } from '../arenas/ids';
import type {
  DuelEvent,
  DuelInput,
  DuelSnapshot,
  FighterRow,
  MapMods,
  ProjectileRow,
  RingOptions,
} from '../sim';
import type { MatchPlayer } from './match-request';

export type NetRole = 'host' | 'guest' | 'spectator';
export type NetQuality = 'good' | 'fair' | 'poor';

export type ConnectionState =
  | 'connecting'
  | 'playing'
  | 'unstable'
  | 'connection-lost'
  | 'desync'
  | 'version-mismatch'
  | 'peer-left'
  | 'ended';

type Mark = number | boolean | null;

/** All that a device needs to build the host's arena. */
export interface MatchSetup {
  seed: number | string;
  players: readonly MatchPlayer[];
  teamMode?: Mark;
  duos?: Mark;
  mapMods?: MapMods | null;
  mapId?: MapId | null;
  shards?: Mark;
  arena?: { W: number; H: number } | null;
  /** Arena kind. */
  ak?: string | null;
  /** Set when map edges, bush pads and crate attacks are off. */
  me0?: Mark;
  bp0?: Mark;
  ca0?: Mark;
  /** Set when the host plays with map features. Without it the viewer would not see the host's gates. */
  mf?: Mark;
  /** Santa's slot, -1 for none. */
  santa?: number;
  ring?: RingOptions | null;
}

export interface RemoteSetup extends MatchSetup {
  /** The own slot, or the one a spectator follows. */
  mySlot: number;
  role: NetRole;
  spectator?: boolean;
}

type HostsOwn = 'atk' | 'ko' | 'dd' | 'dtk' | 'mh' | 'mnhp' | 'lhk' | 'fbk';

/** A guest hears the score only when the match is over, and never of attacks in progress. */
export type ShownFighter = Omit<FighterRow, HostsOwn> & Partial<Pick<FighterRow, HostsOwn>>;

export interface NetSnapshot extends Omit<DuelSnapshot, 'f'> {
  f: ShownFighter[];
  /** The number of the first event in `ev`, which holds those of the last few steps. */
  evId: number;
}

/** A snapshot with the transport's smoothing applied. Whatever it leaves out stays as it was. */
export interface NetRenderState extends Partial<Omit<DuelSnapshot, 'f' | 'p' | 'ev' | 'over'>> {
  fighters: readonly (ShownFighter | null | undefined)[];
  projectiles?: readonly ProjectileRow[];
  over?: Mark;
  /** For a spectator: the slot to follow, or -1 for the whole arena. */
  mySlot?: number;
}

/** What the transport gives for each frame. It is one record, refilled: copy what you keep. */
export interface NetFrame extends Omit<NetSnapshot, 'f' | 'p' | 'ev' | 'evId' | 'over'> {
  fighters: ShownFighter[];
  projectiles: ProjectileRow[];
  over: boolean;
  mySlot: number;
}

export type RemoteSource = () =>
  | { rs?: NetRenderState | null; evs?: readonly DuelEvent[] }
  | null
  | undefined;

/** The app's side of the page's remote match. */
export interface RemoteView {
  /** Once set, the page pulls a record on each of its own frames instead of being fed. */
  source?: RemoteSource | null;
  feed(
    record: NetRenderState | null | undefined,
    events: readonly DuelEvent[] | null | undefined,
    dt: number,
  ): void;
  /** The input to send. Presses stay in it until `consume`. */
  input(): DuelInput;
  consume(): void;
  setStatus(state: ConnectionState, detail?: string): void;
}
