// What the two ends of a match are told, and what both offer to whoever runs it.
import type { MapParams } from '../../../game/arenas/map-choice';
import type { DuelEvent, DuelInput, DuelOptions, DuelState } from '../../../game/sim';
import type { MatchPlayer, SlotCosmetics } from '../../../game/wire/match-request';
import type { Capability } from '../../../game/wire/peer/capabilities';
import type { PickedFighter, Roster, Watcher } from '../../../game/wire/peer/messages';
import type { SignalChannel } from '../signal-channel';

export type { PickedFighter, Roster, Watcher };

/** Problems are told this way, never thrown. */
export type DuelNetStatus =
  | 'signaling'
  | 'connected'
  | 'channels-open'
  | 'playing'
  | 'start-failed'
  | 'peer-left'
  | 'failed'
  | 'disconnected'
  | 'version-mismatch'
  | `${'teammate' | 'opponent'}-${'bot' | 'back'}`
  | `${'you' | 'opponent'}-idle-bot`;

/** Read when the match is created, so a lobby may change them until then. */
export interface MatchParams
  extends Pick<DuelOptions, 'seed' | 'teamMode' | 'duos' | 'mapMods' | 'mapId' | 'shards'>,
    Pick<DuelOptions, 'arena' | 'arenaKind' | 'rules' | 'ring'>,
    Partial<Omit<MapParams, 'mapId'>> {
  players?: readonly MatchPlayer[];
  /** `arenaKind` is played only when every guest has this. */
  arenaKindCap?: Capability;
  arenaKindFallback?: string;
}

/** Bad weather on purpose, for every send. */
interface NetConditions {
  lossPct?: number;
  delayMs?: number;
  jitterMs?: number;
}

export interface DuelNetOptions {
  localCreature?: PickedFighter | null;
  iceServers?: RTCIceServer[];
  /** For signalling by hand. */
  iceGatherTimeoutMs?: number;
  netsim?: NetConditions;
  /** The player lets nobody watch. */
  refusesSpectators?: boolean;
  /** Monotonic, in milliseconds. */
  now?(): number;
  onStatus?(status: DuelNetStatus): void;
  /** Also for every restart. */
  onStart?(info: { mySlot: number; restart: boolean }): void;
  onEvent?(event: DuelEvent): void;
  onRoster?(roster: Roster): void;
}

export interface HostOptions extends DuelNetOptions {
  params: MatchParams;
  /** Above 1, every guest comes with a signal of its own through `addGuestSlot`. */
  maxGuests?: number;
  /** The only guest's. The caller connects it after `start`. */
  signal?: SignalChannel;
  guestDiscGraceMs?: number;
  specDelayMs?: number;
  series?: boolean;
  /** A match that somebody else steps, to be passed on to spectators under these `names`. */
  relay?: DuelState;
  names?: readonly (string | null | undefined)[];
  onGuestJoin?(creature: PickedFighter, slot: number): void;
  onReplayTick?(tick: number, hostInput: DuelInput, guestInput: DuelInput): void;
}

export interface GuestOptions extends DuelNetOptions {
  /** The caller connects it after `start`. */
  signal: SignalChannel;
  cos?: SlotCosmetics | null;
  spectator?: boolean;
  rejoin?: { uid: string; slot: number };
  /** `at` is on the server's clock. */
  onCountdown?(at: number): void;
  /** For measuring: how far each snapshot found the own fighter from where it was predicted. */
  onCorrection?(distance: number): void;
}

/** Since they were last taken. Times in milliseconds, corrections in arena units, `steer` in percent. */
export interface LinkPace {
  delay: number;
  late: number;
  steer: number;
  corr: number;
  corrMax: number;
  corrN: number;
}
