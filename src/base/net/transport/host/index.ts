// The device that runs the match. With one guest it plays series on one connection; with several, each seat has a
// connection of its own, and guests may come, go and come back.
import { setFields } from '../../../../game/core/records';
import { attempt } from '../../../../game/core/report';
import { createDuel, type DuelState, FIXED_DT } from '../../../../game/sim';
import { newId } from '../../../../game/wire/backend/ids';
import type { MatchPlayer, SlotCosmetics } from '../../../../game/wire/match-request';
import type { Capabilities } from '../../../../game/wire/peer/capabilities';
import { isEmote, watcherList } from '../../../../game/wire/peer/messages';
import type { NetFrame } from '../../../../game/wire/remote-view';
import type { End } from '../../../platform/lifetime';
import type { SignalChannel } from '../../signal-channel';
import { MatchEnd } from '../match-end';
import type { HostOptions, MatchParams, PickedFighter, Watcher } from '../types';
import { Guests } from './guests';
import { HostedMatch, type Venue } from './hosted-match';
import { dependsOnGuest, playableOptions, startFieldsOf } from './match-options';
import { newSeatInMatch, type Seat } from './seat';
import { type SpectatorDetails, Spectators } from './spectators';
import { SnapshotStream } from './stream';

/**
 * The first attempt is immediate. For pick that makes 31 tries, at 0, 100 and so on up to 3000 ms.
 * For start it makes 35, because 50 ms are left after the 34th and one more try follows.
 */
const RETRIES = { pick: { everyMs: 100, forMs: 3000 }, start: { everyMs: 150, forMs: 5000 } };
const EMOTE_GAP_MS = 1500;

export class DuelHost extends MatchEnd<HostOptions> {
  readonly role = 'host';
  readonly mySlot = 0;
  readonly params: MatchParams = this.options.params;

  /**
   * Without maxGuests the host counts as having one guest. The choice is made once and decides how
   * seats are opened, how a start is sent and whether rosters exist.
   */
  private readonly hasOneGuest = (this.options.maxGuests ?? 1) <= 1;
  private readonly guests: Guests = new Guests(this.options, {
    hasOneGuest: this.hasOneGuest,
    life: this.life,
    now: this.now,
    // Gives null before play and once the match is over, so the guests' side sees a match only
    // while it can still change.
    running: () => (this.isPlaying && !this.match?.state.over ? this.match : null),
    tellStatus: (status) => this.tell('status', status),
    passOnAppMessage: (...heard) => this.passOnAppMessage(...heard),
    passOnEmote: (seat, emote) => this.passOnEmote(seat, emote),
    sendRoster: () => this.sendRoster(),
  });
  private readonly spectators = new Spectators(this.options, {
    now: this.now,
    currentSnapshot: () => this.match?.snapshot() ?? null,
    playerCosmetics: () => this.guests.cosmetics(),
    tellWatchers: (seat, w) =>
      seat === 0
        ? this.tell('watchers', watcherList(w))
        : this.guests.sendTo(seat, 'cheers', { kind: 'watchers', w }),
    tellCheer: (seat, from) =>
      seat === 0 ? this.tell('cheer', from) : this.guests.sendTo(seat, 'cheers', { kind: 'cheer', ...from }),
  });
  /**
   * One venue serves each match of the series. Its seats are the very map that guests keeps, so a
   * guest who joins or drops is seen by the running match without further word.
   */
  private readonly venue: Venue = {
    hasOneGuest: this.hasOneGuest,
    seats: this.guests.seats,
    spectators: this.spectators,
    stream: new SnapshotStream(this.options.names),
    tellStatus: (status) => this.tell('status', status),
    tellEvent: (event) => this.tell('event', event),
    onReplayTick: this.options.onReplayTick,
  };
  private match: HostedMatch | null = null;
  /**
   * Lifetime of the current attempt to start. It is a child of the host's own, and begin replaces
   * it, so that waiting retries of an earlier start die with it.
   */
  private starting = this.life.child();

  constructor(options: HostOptions) {
    super(options);
    // Field initialisers have run by now, so guests, spectators and venue exist when the relayed
    // state is adopted.
    if (options.relay) this.relayRestart(options.relay, this.params.players ?? []);
  }

  /** The match itself, once there is one. */
  get state(): DuelState | null {
    return this.match?.state ?? null;
  }

  get matchTime(): number {
    return (this.state?.tick ?? 0) * FIXED_DT;
  }

  start(): void {
    const { signal } = this.options;
    // Only the host of one guest opens its seat here, always as slot 1. With several guests, seats
    // come through addGuestSlot, each with its own signal channel.
    if (signal && this.hasOneGuest) {
      const seat = this.guests.newSeat(1, signal);
      this.guests.seats.set(1, seat);
      if (signal.manual) seat.link.offer();
    }
    this.tell('status', 'signaling');
  }

  close(): void {
    // A second call does nothing. The spectators close last and on a lifetime of their own,
    // because a delayed stream may have to play on after the host's lifetime has ended.
    if (this.life.ended) return;
    this.isPlaying = false;
    this.life.end();
    this.guests.seats.clear();
    this.spectators.close();
  }

  // Guests

  get guestSlotCount(): number {
    return this.guests.seats.size;
  }

  /** Guests who are connected and have yet to send an input: they are still in their intro. */
  get guestsPending(): number {
    // heardAt is set by the first batch of inputs and is null again in a new match, so guests
    // count as pending anew after each restart. One whose link is closed is not waited for.
    const isPending = ({ pick, inputs, link }: Seat) =>
      pick && inputs.heardAt === null && link.isOpen('game');
    return this.isPlaying ? [...this.guests.seats.values()].filter(isPending).length : 0;
  }

  hasGuest(slot: number): boolean {
    return this.guests.seats.has(slot);
  }

  /** Checked against the catalogue and the limits of play. */
  guestPick(slot = 1): PickedFighter | null {
    return this.guests.seats.get(slot)?.pick ?? null;
  }

  guestHasPick(slot = 1): boolean {
    return this.guestPick(slot) !== null;
  }

  guestCaps(slot = 1): Capabilities {
    return this.guests.seats.get(slot)?.caps ?? {};
  }

  addGuestSlot(slot: number, signal: SignalChannel): void {
    // A slot that is already taken keeps its present seat and link. The seat goes into the map
    // before connecting, so that it can be found as soon as the link has something to report.
    if (this.hasOneGuest || this.hasGuest(slot) || this.life.ended) return;
    const seat = this.guests.newSeat(slot, signal);
    this.guests.seats.set(slot, seat);
    seat.link.connectAndOffer();
  }

  dropGuest(slot: number): void {
    this.guests.drop(slot);
  }

  /** Opens the way back into the running match for that one account. */
  addRejoinSlot(slot: number, signal: SignalChannel, uid: string): void {
    // Slot 0 is the host's own and has no way back through a link. A seat that the player list
    // marks as a bot has no guest to wait for, and a finished match has nothing to return to.
    if (!this.isPlaying || this.state?.over || slot < 1 || this.players[slot]?.isBot) return;
    this.guests.awaitReturn(slot, signal, uid);
  }

  setLocalCreature(creature: PickedFighter): void {
    this.options.localCreature = creature;
    this.sendRoster();
  }

  /** `at` is on the server's clock. */
  startCountdown(at: number): void {
    for (const { link } of this.guests.seats.values()) link.sendControl({ kind: 'countdown', at });
  }

  // The match

  hostStart(players: readonly MatchPlayer[]): void {
    if (!this.isPlaying) this.begin(players, { restart: false });
  }

  /** The next match of a series, on the same connection. */
  restartHost(players: readonly MatchPlayer[], changes: Pick<MatchParams, 'seed' | 'mapMods'> = {}): void {
    // Changed in place, because params is the same object as options.params and other holders of
    // the options read it too.
    setFields(this.params, changes);
    this.isPlaying = false;
    this.match = null;
    for (const seat of this.guests.seats.values()) setFields(seat, newSeatInMatch());
    this.begin(players, { restart: true });
  }

  tick(): boolean {
    // With a relay somebody else steps the state, and stepping it here as well would run the match
    // at double speed.
    if (!this.isPlaying || this.options.relay) return false;
    return this.match?.advance(this.localInput, this.now()) ?? false;
  }

  getRenderState(): NetFrame | null {
    return this.match?.frame(this.now()) ?? null;
  }

  /** A bot plays the host's own fighter until `resumeLocal`. */
  awayLocal(): void {
    // Left alone after the end, when there is nothing more to play. resumeLocal has no such check,
    // so the mark can be cleared even on a finished match.
    if (this.state && !this.state.over) this.state.fighters[0].isBot = true;
  }

  resumeLocal(): void {
    if (this.state) this.state.fighters[0].isBot = false;
  }

  sendEmote(emote: number): boolean {
    if (!this.isPlaying || !isEmote(emote)) return false;
    this.relayEmote(0, emote);
    return true;
  }

  // Spectators

  get spectatorSlotCount(): number {
    return this.spectators.count;
  }

  addSpectatorSlot(key: string, signal: SignalChannel, details: SpectatorDetails = {}): void {
    if (!this.life.ended) this.spectators.add(key, signal, details);
  }

  removeSpectatorSlot(key: string): void {
    this.spectators.remove(key);
  }

  /** Account ids by seat, so that a spectator finds the friend. */
  setSeats(uids: readonly (string | null)[] | null | undefined): void {
    this.spectators.setSeats(uids);
  }

  setSpecCos(bySeat: Record<string, SlotCosmetics>): void {
    this.spectators.cosmetics = bySeat;
  }

  override onWatchers(listener: (watchers: Watcher[]) => void): End {
    // The new listener has missed the lists sent so far, and unchanged lists are not repeated by
    // themselves, so they are sent afresh once it is registered.
    const end = super.onWatchers(listener);
    this.spectators.sendAllLists();
    return end;
  }

  /** A relay's owner calls this after each step, and `relayFrame` once in each frame. */
  relayStep(): void {
    // Does for a relayed match what stepOnce does for a hosted one. Events that are not logged
    // after their step would be missing from the stream.
    if (this.state) this.venue.stream.logEvents(this.state);
  }

  relayFrame(): void {
    this.match?.relay();
  }

  relayRestart(state: DuelState, players: readonly MatchPlayer[]): void {
    // Must come before adopt, which reads the players from params when it builds the start fields.
    this.params.players = players;
    this.adopt(state);
    this.isPlaying = true;
  }

  private begin(players: readonly MatchPlayer[], { restart }: { restart: boolean }): void {
    this.starting.end();
    this.starting = this.life.child();
    this.params.players = players;
    // Several guests are never waited for. A single one is, but only while its pick is unknown and
    // the map or arena depends on what it can play.
    const isKnown = () => !this.hasOneGuest || this.guestHasPick() || !dependsOnGuest(this.params);
    const create = () => this.createMatch(restart);
    // create stands for both outcomes: when the guest stays silent for the whole wait, the match
    // is made anyway from what is known by then.
    this.retry(RETRIES.pick, isKnown, create, create);
  }

  private createMatch(restart: boolean): void {
    const state = createDuel(playableOptions(this.params, (name) => this.guests.allHave(name)));
    const { start } = this.adopt(state);
    // Looks the seat up at each attempt, so a guest who was replaced meanwhile gets the start on
    // its new link. An empty slot gives undefined, which is not true and so counts as a failed
    // attempt.
    const sendStart = (slot: number) => () =>
      this.guests.seats.get(slot)?.link.sendControl({ ...start, kind: 'start', mySlot: slot, restart }) ===
      true;
    const play = () => this.announceStart(0, restart);
    // A single guest must have been sent the start before play begins, and if that fails to the
    // end the status says so. With several, play begins at once and each start is retried by
    // itself, so one slow link holds nobody up.
    if (this.hasOneGuest) {
      this.retry(RETRIES.start, sendStart(1), play, () => this.tell('status', 'start-failed'));
      return;
    }
    // Nobody's fighter may stand idle because its player has gone between the line-up and the start.
    for (const fighter of state.fighters.slice(1)) fighter.isBot ||= !this.hasGuest(fighter.idx);
    for (const slot of this.guests.seats.keys()) this.retry(RETRIES.start, sendStart(slot));
    play();
  }

  private adopt(state: DuelState): HostedMatch {
    this.matchId = newId((numbers) => crypto.getRandomValues(numbers));
    const fields = startFieldsOf(state, this.params, this.localCaps(), this.options.refusesSpectators);
    const start = { ...fields, id: this.matchId };
    this.matchSetup = start;
    // The match must be in place before showStart. Without a delay that call runs at once and asks
    // currentSnapshot for the snapshot, which comes from this.match.
    this.match = new HostedMatch(state, start, this.venue, this.now());
    this.spectators.showStart(start);
    return this.match;
  }

  private retry(
    pace: typeof RETRIES.start,
    succeeds: () => boolean,
    then?: () => void,
    orElse?: () => void,
  ): void {
    // Kept in a local, because this.starting may point to a newer attempt by the time a timer
    // fires. The old loop must look at its own lifetime, or two starts would run side by side.
    const { starting } = this;
    const attemptFor = (leftMs: number) => {
      if (starting.ended) return;
      if (succeeds()) then?.();
      else if (leftMs <= 0) orElse?.();
      else starting.after(pace.everyMs, () => attemptFor(leftMs - pace.everyMs));
    };
    attemptFor(pace.forMs);
  }

  private sendRoster(): void {
    if (this.hasOneGuest || this.life.ended) return;
    const brief = ({ sp, lvl, stage = 0 }: PickedFighter) => ({ sp, lvl, stage });
    const { localCreature } = this.options;
    const seats = [...this.guests.seats.values()];
    const roster = {
      host: localCreature ? brief(localCreature) : null,
      guests: seats.flatMap(({ pick }) => (pick ? [brief(pick)] : [])),
    };
    // Each seat is told, even one without a pick, though only guests with a pick appear in the
    // roster. The host's own callback runs inside attempt, apart from the sending.
    for (const { link } of seats) link.sendControl({ kind: 'roster', ...roster, caps: this.localCaps() });
    attempt('net.roster', () => this.options.onRoster?.(roster));
  }

  private passOnEmote(seat: Seat, emote: number): void {
    // An emote that comes too soon is dropped, not queued. The time is noted only for those let
    // through, so tapping on does not lengthen the wait: after one at 0 ms, one at 1000 is lost
    // and one at 1600 passes.
    if (!this.isPlaying || this.now() - seat.emotedAt < EMOTE_GAP_MS) return;
    seat.emotedAt = this.now();
    this.relayEmote(seat.slot, emote);
    this.tell('emote', seat.slot, emote);
  }

  private relayEmote(from: number, emote: number): void {
    for (const slot of this.guests.seats.keys()) {
      // The sender is left out, since it needs no echo of its own emote.
      if (slot !== from) this.guests.sendTo(slot, 'emotes', { kind: 'emote', e: emote, s: from });
    }
    this.spectators.showEmote(from, emote);
  }
}
