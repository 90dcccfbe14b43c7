// The people who watch: their connections, the stream that they get (late, where watching could help a player),
// their cheers, and the list that each player has of them.
import { setFields } from '../../../../game/core/records';
import type { SlotCosmetics } from '../../../../game/wire/match-request';
import { heardBodyOf, SentBodies } from '../../../../game/wire/peer/bodies';
import type { Bytes } from '../../../../game/wire/peer/bytes';
import { hasCap } from '../../../../game/wire/peer/capabilities';
import { readGuestMessage, type StartFields, seatList, shortName } from '../../../../game/wire/peer/messages';
import { dec, packNewestFor, packSnapShared, type Receiver } from '../../../../game/wire/peer/snapshots';
import type { NetSnapshot } from '../../../../game/wire/remote-view';
import { type End, Lifetime } from '../../../platform/lifetime';
import type { SignalChannel } from '../../signal-channel';
import { type ChannelName, Link } from '../link';
import { TICK_MS } from '../match-end';
import type { HostOptions, Watcher } from '../types';

export interface SpectatorDetails {
  name?: string;
  /** The account of the player who is followed. */
  watch?: string;
}

/** What the spectators need of the host. */
interface Stage {
  now(): number;
  currentSnapshot(): NetSnapshot | null;
  playerCosmetics(): Record<string, SlotCosmetics>;
  tellWatchers(seat: number, watchers: Watcher[]): void;
  tellCheer(seat: number, from: Watcher): void;
}

/**
 * caps and heardBody are what the packing of snapshots reads about a receiver. The key it was
 * added under serves as u, and it is also what remove expects.
 */
interface Spectator extends Watcher, Receiver {
  link: Link;
  follows?: string;
  isOpen: boolean;
  /** Of this match; of any. */
  hasStart: boolean;
  hadStart: boolean;
  cheeredAt: number;
}

const CHEER_GAP_MS = 4500;
const GOODBYE_AFTER_STREAM_MS = 500;
export const LONGEST_GUEST_TEXT = 4096;

export class Spectators {
  seats: (string | null)[] = [];
  cosmetics: Record<string, SlotCosmetics> = {};

  private readonly life = new Lifetime('net.spectators');
  private readonly all = new Map<string, Spectator>();
  private readonly delayMs: number;
  /**
   * Oldest first. The delay never changes, so due times rise in the order of adding, and pump need
   * only look at the head.
   */
  private readonly delayed: { dueAt: number; show(): void }[] = [];
  private readonly bodies = new SentBodies();
  /**
   * The JSON text of the list last sent to each seat, compared so that a player hears only of real
   * changes.
   */
  private readonly listsSent = new Map<number, string>();
  /** The match as the spectators have it. */
  private start: StartFields | null = null;
  private delayedSnapshot: NetSnapshot | null = null;
  private stopPump: End | undefined;

  constructor(
    private readonly options: HostOptions,
    private readonly stage: Stage,
  ) {
    this.delayMs = options.specDelayMs ?? 0;
  }

  get isDelayed(): boolean {
    return this.delayMs > 0;
  }

  get count(): number {
    return this.all.size;
  }

  add(key: string, signal: SignalChannel, { name = '', watch }: SpectatorDetails): void {
    // A key that is already watching keeps its link and its place in the stream.
    if (this.all.has(key)) return;
    // The callbacks use spectator, which is assigned only after this call, so they must not run
    // while the Link is being constructed. Connecting starts at the end of the method, when the
    // entry is in the map.
    const link = new Link('host', signal, this.options, {
      onOpen: () => {
        spectator.isOpen = true;
        this.sendStart(spectator);
        this.sendLists();
      },
      // The other end starts afresh and has neither a start nor a snapshot body. Clearing
      // heardBody keeps later packets from building on a body it no longer holds, and clearing
      // hadStart makes the next start a first one, not a restart.
      onRenewed: () =>
        setFields(spectator, { isOpen: false, hasStart: false, hadStart: false, heardBody: 0 }),
      onState: (state) => state === 'connected' || this.remove(key),
      // The length is checked before decoding, so an overlong text costs no parsing.
      onText: (text, channel) =>
        text.length <= LONGEST_GUEST_TEXT && this.hear(spectator, dec(text), channel),
    });
    const spectator: Spectator = {
      u: key,
      n: shortName(name),
      follows: watch,
      link,
      caps: {},
      heardBody: 0,
      isOpen: false,
      hasStart: false,
      hadStart: false,
      cheeredAt: -Infinity,
    };
    this.all.set(key, spectator);
    // One timer serves all the delayed spectators and is made with the first of them. Without a
    // delay inTurn shows things at once and no timer is needed.
    if (this.delayMs > 0) this.stopPump ??= this.life.every(TICK_MS, () => this.pump());
    link.connectAndOffer();
  }

  /**
   * Harmless for an unknown key. The lists are sent after the deletion, so the player no longer
   * sees the one who left, and the timer stops with the last spectator.
   */
  remove(key: string): void {
    this.all.get(key)?.link.close();
    this.all.delete(key);
    this.sendLists();
    if (this.all.size > 0) return;
    this.stopPump?.();
    this.stopPump = undefined;
  }

  setSeats(uids: readonly (string | null)[] | null | undefined): void {
    this.seats = seatList(uids);
    this.sendAllLists();
  }

  /** Also those that are as they were, for whoever has just begun to listen. */
  sendAllLists(): void {
    this.listsSent.clear();
    this.sendLists();
  }

  /** Only those that have changed. */
  private sendLists(): void {
    const watching = [...this.all.values()].filter(({ isOpen }) => isOpen);
    this.seats.forEach((_, seat) => {
      const list = watching.filter((one) => this.seatFollowedBy(one) === seat).map(({ u, n }) => ({ u, n }));
      const text = JSON.stringify(list);
      // A seat without an entry counts as having been sent an empty list, so a player whom nobody
      // follows is not told so at the start.
      if (text === (this.listsSent.get(seat) ?? '[]')) return;
      this.listsSent.set(seat, text);
      this.stage.tellWatchers(seat, list);
    });
  }

  showStart(start: StartFields): void {
    // Queued like the snapshots, so a delayed audience sees the last match out before the next one
    // begins.
    this.inTurn(() => {
      this.start = start;
      // Keeps the new start from going out with a snapshot of the old match. Delayed spectators
      // therefore get their start with the first snapshot that follows.
      this.delayedSnapshot = null;
      for (const spectator of this.all.values()) {
        spectator.hasStart = false;
        this.sendStart(spectator);
      }
    });
  }

  /** `body` gives the packed snapshot, as long as it is the current one. */
  showSnapshot(snapshot: NetSnapshot, body: () => Bytes): void {
    this.inTurn(() => {
      let packed: Bytes | undefined;
      this.delayedSnapshot = snapshot;
      for (const spectator of this.all.values()) {
        // A start carries a full snapshot itself, so this one needs no packet as well. This is
        // also where a start that could not be sent earlier is tried again.
        if (!spectator.hasStart) {
          this.sendStart(spectator);
          continue;
        }
        // Packed at most once per snapshot, and not at all if nobody needs it. By the time a
        // delayed snapshot is shown the host's current body has moved on, so it is packed from the
        // stored one.
        packed ??= this.delayMs > 0 ? packSnapShared(snapshot) : body();
        this.bodies.add(packed);
        spectator.link.sendGame(packNewestFor(spectator, this.bodies, 0, null));
      }
    });
  }

  showEmote(seat: number, emote: number): void {
    this.inTurn(() => {
      for (const { link, caps, hasStart } of this.all.values()) {
        if (hasStart && hasCap(caps, 'emotes')) link.sendControl({ kind: 'emote', e: emote, s: seat });
      }
    });
  }

  /** A delayed stream first plays to its end. */
  close(): void {
    // Each spectator is told goodbye before its link is closed. Deleting the entry being visited
    // is allowed while going through a Map.
    const dismiss = () => {
      for (const [key, { link }] of this.all) {
        link.sendControl({ kind: 'bye' });
        this.remove(key);
      }
      this.life.end();
    };
    // The last thing queued is due one full delay from now at the latest, and the extra half
    // second leaves it time to arrive. With a delay of 10000 ms the goodbye comes after 10500.
    if (this.all.size > 0 && this.delayed.length > 0)
      this.life.after(this.delayMs + GOODBYE_AFTER_STREAM_MS, dismiss);
    else dismiss();
  }

  private inTurn(show: () => void): void {
    // With a delay of 5000, something queued at 2000 is shown at 7000. With none it is due at
    // once, and the pump below runs it within this same call.
    this.delayed.push({ dueAt: this.stage.now() + this.delayMs, show });
    this.pump();
  }

  private pump(): void {
    const now = this.stage.now();
    // On an empty queue the comparison is with undefined, which is false and ends the loop. An
    // entry is taken out before it is shown, so showing cannot run it twice.
    while (this.delayed[0]?.dueAt <= now) this.delayed.shift()?.show();
  }

  private sendStart(spectator: Spectator): void {
    const { start, delayMs, seats } = this;
    // A delayed spectator must get the delayed snapshot, since the current one would give away the
    // present. A closed link or a missing snapshot leaves hasStart false, and showSnapshot tries
    // again later.
    const snap = spectator.isOpen && (delayMs > 0 ? this.delayedSnapshot : this.stage.currentSnapshot());
    if (!start || !snap) return;
    // Cosmetics set from outside win over those that the guests brought, seat by seat.
    const cs = { ...this.stage.playerCosmetics(), ...this.cosmetics };
    // hasStart follows whether the message could be sent, and packets flow only after that. The
    // delay is told in whole seconds, so 2400 ms becomes 2.
    spectator.hasStart = spectator.link.sendControl({
      ...start,
      kind: 'spec_start',
      snap,
      dl: delayMs > 0 ? Math.round(delayMs / 1000) : undefined,
      gx: this.options.series ? 1 : undefined,
      cs: Object.keys(cs).length > 0 ? cs : undefined,
      seats: seats.length > 0 ? seats : undefined,
      restart: spectator.hadStart ? 1 : undefined,
    });
    spectator.hadStart ||= spectator.hasStart;
  }

  private hear(spectator: Spectator, given: unknown, channel: ChannelName): void {
    if (channel === 'game') {
      // On the game channel a spectator sends only which snapshot body it has. The next packets
      // are built on that.
      if (Array.isArray(given)) spectator.heardBody = heardBodyOf(given);
      return;
    }
    const message = readGuestMessage(given);
    if (message?.kind === 'spec_leave' || message?.kind === 'bye') this.remove(spectator.u);
    if (message?.kind === 'spec_hello') spectator.caps = message.caps;
    if (message?.kind === 'cheer') this.passOnCheer(spectator);
  }

  private passOnCheer(spectator: Spectator): void {
    const [now, seat] = [this.stage.now(), this.seatFollowedBy(spectator)];
    // A cheer needs a running view and a followed player who has a seat. One that comes within
    // 4500 ms of the last is dropped and does not restart the wait.
    if (!spectator.hasStart || seat < 0 || now - spectator.cheeredAt < CHEER_GAP_MS) return;
    spectator.cheeredAt = now;
    this.stage.tellCheer(seat, { u: spectator.u, n: spectator.n });
  }

  private seatFollowedBy({ follows }: Spectator): number {
    // Gives -1 both for someone who follows nobody and for an account without a seat. Such a
    // spectator watches as usual but appears in no player's list.
    return follows ? this.seats.indexOf(follows) : -1;
  }
}
