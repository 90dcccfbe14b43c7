// What host and guest have in common: the player's input, who listens, and what this build announces.
import { type FlagName, funFlags } from '../../../game/core/flags';
import { entriesOf, isRecord } from '../../../game/core/records';
import { attempt } from '../../../game/core/report';
import { blankInput, type DuelEvent, type DuelInput, FIXED_DT } from '../../../game/sim';
import { CAPS, type Capabilities, type Capability } from '../../../game/wire/peer/capabilities';
import type { MatchSetup, NetFrame } from '../../../game/wire/remote-view';
import { type End, Lifetime } from '../../platform/lifetime';
import type { ChannelName } from './link';
import type { DuelNetOptions, DuelNetStatus, Watcher } from './types';

/**
 * What can be heard, with the arguments its listeners receive. Both tell() and the listener sets
 * take their types from here, so a new name also needs its set in `listeners`.
 */
interface Heard {
  status: [status: DuelNetStatus];
  event: [event: DuelEvent];
  emote: [seat: number, emote: number];
  cheer: [from: Watcher];
  watchers: [watchers: Watcher[]];
  app: [message: Record<string, unknown>, slot: number, channel: ChannelName];
}
type Listener<Name extends keyof Heard> = (...heard: Heard[Name]) => void;

export const TICK_MS = FIXED_DT * 1000;
/** A stall must not come back as a long run of steps. */
export const LONGEST_FRAME_MS = 250;

/**
 * A capability without an entry needs no flag. Where several are listed, all must be on.
 */
const FLAGS_NEEDED: Partial<Record<Capability, readonly FlagName[]>> = {
  partyPersist: ['partyPersist'],
  emotes: ['emotes'],
  spectateAny: ['spectateAny'],
  introHold: ['introShow'],
  partySanta: ['santaOnline'],
  cheers: ['watchFriends'],
  delayWatch: ['watchFriends', 'watchRanked'],
};
const FOR_SPECTATORS: readonly Capability[] = ['spectateAny', 'delayWatch'];

/**
 * Subclasses supply the running of the match and report through tell() and announceStart(); this
 * class keeps the listeners and the latest input. The getters read `matchSetup` afresh each time,
 * so they work before the start too, with empty answers.
 */
export abstract class MatchEnd<Options extends DuelNetOptions> {
  /** Null before the start. */
  matchSetup: MatchSetup | null = null;
  /** What every device calls the match. Hosts of earlier versions name none. */
  matchId: string | undefined;

  protected readonly life = new Lifetime('net');
  protected readonly now: () => number;
  protected localInput = blankInput();
  /**
   * announceStart() sets it, and nothing in this class clears it.
   */
  protected isPlaying = false;
  private readonly listeners: { [Name in keyof Heard]: Set<Listener<Name>> } = {
    status: new Set(),
    event: new Set(),
    emote: new Set(),
    cheer: new Set(),
    watchers: new Set(),
    app: new Set(),
  };

  constructor(protected readonly options: Options) {
    // The options' callbacks subscribe here, ahead of any listener added from outside, and are
    // therefore called first.
    this.now = options.now ?? (() => performance.now());
    if (options.onStatus) this.listen('status', options.onStatus);
    if (options.onEvent) this.listen('event', options.onEvent);
  }

  abstract start(): void;
  /** Once in every frame. True when the input was used. */
  abstract tick(): boolean;
  abstract getRenderState(): NetFrame | null;
  abstract sendEmote(emote: number): boolean;
  abstract close(): void;

  get isClosed(): boolean {
    return this.life.ended;
  }

  get players(): MatchSetup['players'] {
    return this.matchSetup?.players ?? [];
  }

  get arenaKind(): string | null {
    return this.matchSetup?.ak ?? null;
  }

  get santaIdx(): number {
    // A santa in seat 0 stays 0, as only a missing value becomes -1.
    return this.matchSetup?.santa ?? -1;
  }

  setLocalInput(input: DuelInput): void {
    // The object is kept, not copied, so later changes to it show here too.
    this.localInput = input;
  }

  /**
   * Only statuses told from now on are heard; earlier ones are not repeated.
   */
  onStatusLate(listener: Listener<'status'>): End {
    return this.listen('status', listener);
  }

  /** Every event of the match, once. */
  onEvent(listener: Listener<'event'>): End {
    return this.listen('event', listener);
  }

  /** The emotes of the others. */
  onEmote(listener: Listener<'emote'>): End {
    return this.listen('emote', listener);
  }

  onCheer(listener: Listener<'cheer'>): End {
    return this.listen('cheer', listener);
  }

  /** Who watches this device's player. */
  onWatchers(listener: Listener<'watchers'>): End {
    return this.listen('watchers', listener);
  }

  /** Messages with a member `app` are not the transport's own. */
  onApp(listener: Listener<'app'>): End {
    return this.listen('app', listener);
  }

  protected tell<Name extends keyof Heard>(name: Name, ...heard: Heard[Name]): void {
    // Each listener has its own attempt(), so one that throws does not keep the event from the
    // rest.
    for (const listener of this.listeners[name]) attempt(`net.${name}`, () => listener(...heard));
  }

  /** True when it was one. */
  protected passOnAppMessage(message: unknown, slot: number, channel: ChannelName): boolean {
    // Only an absent or undefined `app` fails the test: { app: null } is passed on as well.
    if (!isRecord(message) || message.app === undefined) return false;
    this.tell('app', message, slot, channel);
    return true;
  }

  /**
   * The order matters to listeners: onStart has run before anybody hears "playing". If onStart
   * throws, the status is still told.
   */
  protected announceStart(mySlot: number, restart: boolean): void {
    this.isPlaying = true;
    attempt('net.start', () => this.options.onStart?.({ mySlot, restart }));
    this.tell('status', 'playing');
  }

  /**
   * With watchFriends on and watchRanked off, `cheers` is offered but `delayWatch` is not. When
   * the options refuse spectators, the capabilities for them are left out whatever the flags say.
   */
  protected localCaps(): Capabilities {
    const isOffered = (name: Capability) =>
      (FLAGS_NEEDED[name] ?? []).every((flag) => funFlags.on(flag)) &&
      !(this.options.refusesSpectators && FOR_SPECTATORS.includes(name));
    return Object.fromEntries(entriesOf(CAPS).filter(([name]) => isOffered(name)));
  }

  private listen<Name extends keyof Heard>(name: Name, listener: Listener<Name>): End {
    // A function added twice under one name is held once, so it is called once, and either of the
    // returned ends removes it.
    this.listeners[name].add(listener);
    return () => this.listeners[name].delete(listener);
  }
}
