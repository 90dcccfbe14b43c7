// The host's side of its guests' connections: who sits where, what they say, and what follows when a link fails.
import { setFields } from '../../../../game/core/records';
import type { SlotCosmetics } from '../../../../game/wire/match-request';
import { heardBodyOf } from '../../../../game/wire/peer/bodies';
import { type Capability, hasCap, PROTO_VERSION, versionOf } from '../../../../game/wire/peer/capabilities';
import { unpackInputBatch } from '../../../../game/wire/peer/inputs';
import { type HeardByHost, type HostMessage, readGuestMessage } from '../../../../game/wire/peer/messages';
import { dec } from '../../../../game/wire/peer/snapshots';
import type { Lifetime } from '../../../platform/lifetime';
import type { SignalChannel } from '../../signal-channel';
import { type ChannelName, Link, type LinkState } from '../link';
import type { DuelNetStatus, HostOptions } from '../types';
import type { HostedMatch } from './hosted-match';
import { newSeatInMatch, type Seat } from './seat';
import { LONGEST_GUEST_TEXT } from './spectators';

/** What the guests need of the host. */
interface Table {
  /**
   * Decides how a lost link is met: a sole guest keeps the seat without a time limit, one of
   * several loses it after a grace period.
   */
  hasOneGuest: boolean;
  life: Lifetime;
  now(): number;
  /** The match, while it is being played. */
  running(): HostedMatch | null;
  tellStatus(status: DuelNetStatus): void;
  /**
   * True means the message was taken, and it is read no further here.
   */
  passOnAppMessage(message: unknown, slot: number, channel: ChannelName): boolean;
  passOnEmote(seat: Seat, emote: number): void;
  sendRoster(): void;
}

/**
 * lostLink applies where the options give no grace period of their own.
 */
const WAIT_MS = { lostLink: 8000, refusalRead: 400 };

/**
 * Each connection belongs to a Seat object, and a slot may have two of them at once: the one in
 * seats and an heir on its way. Handlers therefore compare objects through isSeated, not slot
 * numbers.
 */
export class Guests {
  readonly seats = new Map<number, Seat>();
  /** Their guests are on the way back, and the seats' last connections still count. */
  private readonly heirs = new Map<number, Seat>();

  constructor(
    private readonly options: HostOptions,
    private readonly table: Table,
  ) {}

  /** Its connection. It has no place yet. */
  newSeat(slot: number, signal: SignalChannel, rejoinUid?: string): Seat {
    // The handlers name seat before it is declared, which works because they run later, after the
    // constant below is set.
    const link = new Link('host', signal, this.options, {
      onOpen: () => this.onOpen(seat),
      // A renewed connection may greet again: with the pick still set, greet would ignore the new
      // one.
      onRenewed: () => setFields(seat, { pick: null, heardBody: 0 }),
      onState: (state) => this.onLinkState(seat, state),
      onText: (text, channel) => text.length <= LONGEST_GUEST_TEXT && this.hear(seat, dec(text), channel),
    });
    const seat: Seat = {
      slot,
      link,
      rejoinUid,
      pick: null,
      caps: {},
      cos: null,
      emotedAt: -Infinity,
      ...newSeatInMatch(),
    };
    // When the table's life ends, the guest still gets a goodbye, seated or not.
    this.table.life.add(() => this.dismiss(seat));
    return seat;
  }

  awaitReturn(slot: number, signal: SignalChannel, uid: string): void {
    const [before, seat] = [this.heirs.get(slot), this.newSeat(slot, signal, uid)];
    // An earlier heir that never arrived gives way. One that has since been seated stays until the
    // new one has greeted.
    if (before && !this.isSeated(before)) this.dismiss(before);
    this.heirs.set(slot, seat);
    seat.link.connectAndOffer();
  }

  /** To its guest a goodbye would mean that the match is over, so there is none while it runs. */
  drop(slot: number): void {
    const [seat, match] = [this.seats.get(slot), this.table.running()];
    if (!seat) return;
    if (match) this.hangUp(seat);
    else this.dismiss(seat);
    this.seats.delete(slot);
    // Called with the seat itself, as the map no longer holds it by then.
    match?.standIns.takeOver(seat, 'goodbye');
    this.table.sendRoster();
  }

  allHave(name: Capability): boolean {
    // With no guests at all this is true.
    return [...this.seats.values()].every(({ caps }) => hasCap(caps, name));
  }

  sendTo(slot: number, needs: Capability, message: HostMessage): void {
    const seat = this.seats.get(slot);
    if (seat && hasCap(seat.caps, needs)) seat.link.sendControl(message);
  }

  cosmetics(): Record<string, SlotCosmetics> {
    return Object.fromEntries([...this.seats].flatMap(([slot, { cos }]) => (cos ? [[slot, cos]] : [])));
  }

  private dismiss(seat: Seat): void {
    seat.link.sendControl({ kind: 'bye' });
    this.hangUp(seat);
  }

  private hangUp(seat: Seat): void {
    // The grace timer drops by slot number. Left running, it could throw out the heir who has
    // taken the slot in the meantime.
    seat.endGrace?.();
    seat.link.close();
  }

  private isSeated(seat: Seat): boolean {
    return this.seats.get(seat.slot) === seat;
  }

  private onOpen(seat: Seat): void {
    // A returning guest is dealt with when its rejoin message arrives, not when the channel opens.
    if (seat.rejoinUid || this.table.running()) return;
    if (this.table.hasOneGuest) this.table.tellStatus('channels-open');
    else this.table.sendRoster();
  }

  private onLinkState(seat: Seat, state: LinkState): void {
    if (!this.isSeated(seat)) {
      // Someone without a seat gets no grace: a connection in trouble is given up at once.
      if (state !== 'connected') this.dismiss(seat);
    } else if (state === 'closed') this.onGoodbye(seat);
    else if (this.table.hasOneGuest) this.watchOnlyLink(seat, state);
    else this.watchOneOfSeveral(seat, state);
  }

  private watchOnlyLink(seat: Seat, state: Exclude<LinkState, 'closed'>): void {
    const standIns = this.table.running()?.standIns;
    if (state === 'connected' || !standIns) this.table.tellStatus(state);
    if (state === 'connected') standIns?.handBack(seat, 'link');
    else standIns?.takeOver(seat, 'link');
  }

  private watchOneOfSeveral(seat: Seat, state: Exclude<LinkState, 'closed'>): void {
    const standIns = this.table.running()?.standIns;
    if (state === 'failed') {
      this.drop(seat.slot);
    } else if (state === 'connected') {
      // The timer must be cleared as well as stopped, or the ??= below would start none at the
      // next loss.
      seat.endGrace?.();
      seat.endGrace = undefined;
      standIns?.handBack(seat, 'link');
    } else {
      const graceMs = this.options.guestDiscGraceMs ?? WAIT_MS.lostLink;
      // The first loss sets the deadline. Trouble at 0 s and again at 5 s, with no connection
      // between, still ends at 8 s by default.
      seat.endGrace ??= this.table.life.after(graceMs, () => this.drop(seat.slot));
      standIns?.takeOver(seat, 'link');
    }
  }

  private onGoodbye(seat: Seat): void {
    const match = this.table.running();
    if (!this.table.hasOneGuest) {
      this.drop(seat.slot);
      return;
    }
    seat.link.close();
    if (match) match.standIns.takeOver(seat, 'goodbye');
    else this.table.tellStatus('peer-left');
  }

  private hear(seat: Seat, given: unknown, channel: ChannelName): void {
    const { table } = this;
    if (table.passOnAppMessage(given, table.hasOneGuest ? 0 : seat.slot, channel)) return;
    if (channel === 'game') {
      // An heir's inputs do not count until welcomeBack has cleared its rejoinUid. The game
      // channel carries nothing else, so control messages on it are not read.
      if (Array.isArray(given) && !seat.rejoinUid) this.takeInputs(seat, given);
      return;
    }
    const message = readGuestMessage(given);
    // Comes before the seat check, because an heir gets its seat only through this greeting.
    if (message?.kind === 'pick' || message?.kind === 'rejoin') this.greet(seat, message);
    if (!this.isSeated(seat)) return;
    if (message?.kind === 'emote') table.passOnEmote(seat, message.e);
    if (message?.kind === 'bye') this.onGoodbye(seat);
  }

  private takeInputs(seat: Seat, batch: readonly unknown[]): void {
    seat.inputs.add(unpackInputBatch(batch), this.table.now());
    seat.heardBody = heardBodyOf(batch);
    // Inputs arriving again end a takeover that was due to silence.
    this.table.running()?.standIns.handBack(seat, 'silence');
  }

  private greet(seat: Seat, message: Extract<HeardByHost, { kind: 'pick' | 'rejoin' }>): void {
    // One pick per connection, and none from a seat kept for a return. A rejoin must name the uid
    // the seat was made for; after the welcome that is cleared, so a repeat finds no match.
    const isExpected =
      message.kind === 'pick' ? !seat.pick && !seat.rejoinUid : message.uid === seat.rejoinUid;
    if (!isExpected) return;
    if (versionOf(message) !== PROTO_VERSION) {
      this.refuse(seat);
      return;
    }
    setFields(seat, { caps: message.caps, cos: message.cos });
    if (message.kind === 'rejoin') {
      this.welcomeBack(seat);
    } else if (message.c) {
      seat.pick = message.c;
      this.options.onGuestJoin?.(message.c, seat.slot);
      this.table.sendRoster();
    }
  }

  private refuse(seat: Seat): void {
    seat.link.sendControl({ kind: 'version', v: PROTO_VERSION });
    seat.link.sendControl({ kind: 'bye' });
    // A guest that greets again is answered again, but the status and the timer happen once.
    if (seat.isRefused) return;
    seat.isRefused = true;
    this.table.tellStatus('version-mismatch');
    // Evaluated when the wait is over, not now, since the seating may change in those 400 ms. The
    // delay gives the guest time to read the refusal.
    const keepsItsPlace = () => this.table.hasOneGuest || !this.isSeated(seat);
    this.table.life.after(WAIT_MS.refusalRead, () =>
      keepsItsPlace() ? seat.link.close() : this.drop(seat.slot),
    );
  }

  /** Whoever held the seat until now is dismissed only here, when its heir has really come. */
  private welcomeBack(seat: Seat): void {
    const match = this.table.running();
    if (!match) return;
    const former = this.seats.get(seat.slot);
    // Happens before the map is changed, and passes over the seat itself, which must not hang up
    // on its own guest.
    if (former && former !== seat) this.dismiss(former);
    this.seats.set(seat.slot, seat);
    // From here on the seat counts as an ordinary one, and its inputs are accepted.
    seat.rejoinUid = undefined;
    seat.pick = match.start.players[seat.slot] ?? null;
    match.standIns.release(seat);
    // The start is spread first so that kind and mySlot replace its own values; the snapshot shows
    // the match as it stands now.
    seat.link.sendControl({
      ...match.start,
      kind: 'rejoin_start',
      mySlot: seat.slot,
      snap: match.snapshot(),
    });
  }
}
