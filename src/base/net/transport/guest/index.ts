// A device that plays or watches a match which another one runs. It believes the host about the match, and nothing
// else: whatever arrives is checked first.
import { isRecord, setFields } from '../../../../game/core/records';
import { attempt } from '../../../../game/core/report';
import { FIXED_DT } from '../../../../game/sim';
import type { SlotCosmetics } from '../../../../game/wire/match-request';
import { HeardBodies } from '../../../../game/wire/peer/bodies';
import { type Capabilities, hasCap, PROTO_VERSION, versionOf } from '../../../../game/wire/peer/capabilities';
import { isSoundEvent } from '../../../../game/wire/peer/events';
import type { PackedInput } from '../../../../game/wire/peer/inputs';
import {
  type HeardByGuest,
  type HeardStart,
  isEmote,
  readHostMessage,
  soundCosmetics,
} from '../../../../game/wire/peer/messages';
import { checkedSnapshot, dec, type SnapshotPacket, unpackSnap } from '../../../../game/wire/peer/snapshots';
import type { MatchSetup, NetFrame, NetQuality } from '../../../../game/wire/remote-view';
import type { End } from '../../../platform/lifetime';
import type { SignalChannel } from '../../signal-channel';
import { type ChannelName, Link, type LinkState } from '../link';
import { MatchEnd } from '../match-end';
import type { GuestOptions, LinkPace, Watcher } from '../types';
import { FollowedMatch } from './followed-match';

/**
 * Of one snapshot. Events beyond this are dropped, which bounds the work a single packet can
 * cause.
 */
const MOST_EVENTS_AT_ONCE = 512;
/**
 * Lower bounds in milliseconds: from 150 the line is at best fair, from 350 it is poor.
 */
const DELAY_MS = { good: 150, fair: 350 };
const MEASURE_EVERY_MS = 2000;

/**
 * The link calls in with text and bytes: starts build a FollowedMatch, and packets feed it. The
 * owner drives the other direction by calling tick for inputs and getRenderState for drawing. One
 * link at a time is the current one, and the handlers compare against it.
 */
export class DuelGuest extends MatchEnd<GuestOptions> {
  readonly role = 'guest';
  readonly isSpectator = Boolean(this.options.spectator);
  /** -1 for a spectator. */
  mySlot = this.isSpectator ? -1 : 1;
  hostCaps: Capabilities = {};
  /** The host lets nobody watch. */
  hostNoWatch = false;
  /** Its connection is closed. Without a goodbye, the match may well go on. */
  hostHasLeft = false;
  /**
   * Tells a host that ended things from a connection that merely closed; hostHasLeft is set in
   * both cases.
   */
  hostSaidGoodbye = false;
  /** What only a spectator is told: account ids and cosmetics by seat, the delay in seconds, and whether more follow. */
  seats: readonly (string | null)[] = [];
  specCos: Record<string, SlotCosmetics> = {};
  specDelay = 0;
  series = false;

  private link: Link | undefined;
  private match: FollowedMatch | null = null;
  /**
   * Highest event id gone through so far. Snapshots may repeat events, and those up to this id are
   * skipped.
   */
  private lastEventId = 0;
  /**
   * Emptied by each new start, so that the age of snapshots counts from the new match's first one.
   */
  private heardAt: number | undefined;
  private lineMs: number | undefined;
  /**
   * What unpackSnap can build changed snapshots on. It belongs to one connection and is replaced
   * together with the link.
   */
  private heard = new HeardBodies();
  /** The end of the match before may still be on its way. */
  private awaitsNewMatch = false;

  private watchers: Watcher[] = [];

  get matchTime(): number | null {
    const newest = this.match?.playback.newest;
    return newest ? newest.tick * FIXED_DT : null;
  }

  /** By the worse of the two: how steadily the snapshots come, and how long the way is. */
  get netQuality(): NetQuality {
    // With a round trip of 80 ms and a last snapshot 200 ms ago, 200 counts, which makes an
    // otherwise good line fair. Silence from the host thus lowers the quality even while the last
    // measured round trip looks fine.
    const delayMs = Math.max(this.roundTripMs, this.snapAgeMs);
    const steadiness = this.match?.playback.quality ?? 'good';
    if (steadiness === 'poor' || delayMs >= DELAY_MS.fair) return 'poor';
    return delayMs >= DELAY_MS.good ? 'fair' : steadiness;
  }

  /** Of the line, where the browser tells; else from an input to its snapshot, which takes a few steps more. */
  get roundTripMs(): number {
    return this.lineMs ?? this.match?.prediction.roundTripMs ?? 0;
  }

  /** 0 before the first. */
  get snapAgeMs(): number {
    return this.heardAt === undefined ? 0 : this.now() - this.heardAt;
  }

  start(): void {
    if (this.life.ended) return;
    // The link must be stored before it opens: introduceSelf takes a link that is not the current
    // one for a second way in, and its states would be ignored.
    this.link = this.openLink(this.options.signal, this.options.rejoin);
    this.tell('status', 'signaling');
    this.life.every(MEASURE_EVERY_MS, async () => {
      this.lineMs = await this.link?.roundTrip();
    });
  }

  /**
   * Opens another way into the running match. It takes the place of the one before once the host answers over it, and
   * until then that one is still heard. Returns the end of the attempt.
   */
  comeBack(signal: SignalChannel, uid: string): End {
    // Deliberately not stored as the current link; changeTo does that when a usable rejoin_start
    // arrives over it.
    const link = this.openLink(signal, { uid, slot: this.mySlot });
    // Ending the attempt closes the link only while it is still a mere attempt. Once adopted it is
    // the match's own connection and must stay open.
    return this.life.add(() => link === this.link || link.close());
  }

  close(): void {
    this.isPlaying = false;
    this.life.end();
    // The goodbye has to go out before the link closes, or the host would see just a lost
    // connection.
    this.link?.sendControl({ kind: 'bye' });
    this.link?.close();
  }

  tick(): boolean {
    if (!this.isPlaying || this.isSpectator) return false;
    // The prediction decides whether a step is due, so calling this more often than the tick rate
    // sends nothing extra. The result tells whether a batch was made, not whether it arrived.
    const batch = this.match?.prediction.advance(this.localInput, this.now());
    if (batch) this.sendWithHeard(batch);
    return Boolean(batch);
  }

  getRenderState(): NetFrame | null {
    return this.match?.frame(this.localInput, this.now()) ?? null;
  }

  takePaceStats(): LinkPace | null {
    return this.match?.takePace() ?? null;
  }

  sendEmote(emote: number): boolean {
    // A host without the capability is not sent the message at all, and the caller gets false.
    const mayEmote = this.isPlaying && !this.isSpectator && isEmote(emote) && hasCap(this.hostCaps, 'emotes');
    return mayEmote && Boolean(this.link?.sendControl({ kind: 'emote', e: emote }));
  }

  sendCheer(): boolean {
    const mayCheer = this.isPlaying && this.isSpectator && hasCap(this.hostCaps, 'cheers');
    return mayCheer && Boolean(this.link?.sendControl({ kind: 'cheer' }));
  }

  sendLeave(): void {
    this.link?.sendControl({ kind: 'spec_leave' });
  }

  /** The list may have come while this device was still in its intro. */
  override onWatchers(listener: (watchers: Watcher[]) => void): End {
    // Calls the new listener at once with the stored list, which would otherwise reach it only
    // with the next change.
    if (this.watchers.length > 0) listener(this.watchers);
    return super.onWatchers(listener);
  }

  private openLink(signal: SignalChannel, rejoin: GuestOptions['rejoin']): Link {
    // States and packets count from the current link alone. Opening and text are passed on
    // together with their link, because a link opened by comeBack must introduce itself and hear
    // its answer before it is the current one.
    const link: Link = new Link('guest', signal, this.options, {
      onOpen: () => this.introduceSelf(link, rejoin),
      onState: (state) => link === this.link && this.noteState(state),
      onText: (text, channel) => this.hear(link, dec(text), channel),
      onBytes: (bytes) => link === this.link && this.takePacket(bytes),
    });
    return link;
  }

  private noteState(state: LinkState): void {
    if (state === 'closed') this.noteHostLeft();
    else this.tell('status', state);
  }

  private introduceSelf(link: Link, rejoin: GuestOptions['rejoin']): void {
    const isOtherWay = link !== this.link;
    // When the current link opens again in mid-match, the host already knows this guest, so
    // nothing is sent. A second way in must still introduce itself while the match is running.
    if (this.isPlaying && !isOtherWay) return;
    const { localCreature = null } = this.options;
    const caps = this.localCaps();
    const self = { v: PROTO_VERSION, caps, cos: soundCosmetics(this.options.cos) ?? undefined };
    // The attempt stays silent towards the listeners; the status they see still describes the
    // current link.
    if (!isOtherWay) {
      this.hostHasLeft = false;
      this.tell('status', 'channels-open');
    }
    // Being a spectator goes first, so a rejoin option has no effect on one.
    if (this.isSpectator) link.sendControl({ kind: 'spec_hello', caps });
    else if (rejoin) link.sendControl({ kind: 'rejoin', uid: rejoin.uid, ...self });
    else link.sendControl({ kind: 'pick', c: localCreature, ...self });
  }

  private noteHostLeft(): void {
    // A goodbye followed by the closing of the link reports the departure once. A newly opened or
    // adopted link arms it again.
    if (!this.hostHasLeft) this.tell('status', 'peer-left');
    this.hostHasLeft = true;
  }

  private hear(link: Link, given: unknown, channel: ChannelName): void {
    if (link !== this.link) {
      // Anything else from a link on trial is ignored, since the current one still speaks for the
      // match.
      if (isRecord(given) && given.kind === 'rejoin_start') this.changeTo(link, given);
      return;
    }
    // The app's own messages are offered first, from any channel; the host counts as slot 0. What
    // remains must be a record on the control channel.
    if (this.passOnAppMessage(given, 0, channel) || channel !== 'ctrl' || !isRecord(given)) return;
    const starts = this.isSpectator ? ['spec_start'] : ['start', 'rejoin_start'];
    const isStart = starts.some((kind) => kind === given.kind);
    // A start that is repeated during play would throw away the running match, so it needs the
    // restart mark. The rejoin_start of a second link does not pass through here.
    if (isStart && this.isPlaying && !given.restart) return;
    const message = readHostMessage(given);
    // The version is compared before the content is judged, so a start from another protocol
    // reports a mismatch rather than a failed start.
    if (isStart && versionOf(given) !== PROTO_VERSION) this.tell('status', 'version-mismatch');
    else if (isStart) this.takeStart(message && 'seed' in message ? message : null);
    else if (message) this.takeNews(message);
  }

  private changeTo(link: Link, given: Record<string, unknown>): void {
    const start = readHostMessage(given);
    // All checks come before the old link is closed: an unusable answer leaves the running match
    // and its connection as they were.
    if (!start || !('seed' in start) || versionOf(given) !== PROTO_VERSION) return;
    this.link?.close();
    this.link = link;
    // With no match before it, takeStart does not wait for a new one. It would otherwise refuse a
    // snapshot of a match that is already over.
    this.match = null;
    this.heard = new HeardBodies();
    this.hostHasLeft = false;
    this.takeStart(start);
  }

  private takeNews(message: HeardByGuest): void {
    switch (message.kind) {
      case 'roster':
        this.hostCaps = message.caps;
        this.options.onRoster?.({ host: message.host, guests: message.guests });
        break;
      case 'countdown':
        this.options.onCountdown?.(message.at);
        break;
      case 'emote':
        // The own emote coming back from the host is not shown a second time.
        if (this.isPlaying && message.s !== this.mySlot) this.tell('emote', message.s, message.e);
        break;
      case 'cheer':
        this.tell('cheer', { u: message.u, n: message.n });
        break;
      case 'watchers':
        this.watchers = message.w;
        this.tell('watchers', message.w);
        break;
      case 'version':
        this.tell('status', 'version-mismatch');
        break;
      case 'bye':
        // Set before the status is told, so a listener of peer-left can already read it.
        this.hostSaidGoodbye = true;
        this.noteHostLeft();
    }
  }

  private takeStart(start: HeardStart | null): void {
    const mySlot = (start && 'mySlot' in start ? start.mySlot : undefined) ?? this.mySlot;
    // A player needs a seat above 0 with somebody in it; a spectator needs none. Any missing piece
    // ends in start-failed below, with the match before left untouched.
    const setup = start && (this.isSpectator || (mySlot > 0 && start.players[mySlot])) && setupOf(start);
    const match =
      setup && attempt('net.start', () => new FollowedMatch(setup, mySlot, this.options.onCorrection));
    if (!start || !setup || !match) {
      this.tell('status', 'start-failed');
      return;
    }
    // Must be read before the match is replaced. From then until the first accepted snapshot,
    // those marked over are taken as stragglers of the previous match.
    this.awaitsNewMatch = this.match !== null;
    this.match = match;
    this.heardAt = undefined;
    const { caps: hostCaps, nw: hostNoWatch, id: matchId } = start;
    setFields<DuelGuest>(this, { mySlot, matchSetup: setup, matchId, hostCaps, hostNoWatch });
    if (start.kind === 'spec_start')
      setFields<DuelGuest>(this, {
        seats: start.seats,
        specCos: start.cs,
        specDelay: start.dl,
        series: start.gx,
      });
    // Whoever joins in the middle gets a picture at once. With own set to null the prediction gets
    // no body from it; that comes with a later packet.
    const snapshot = start.kind !== 'start' && checkedSnapshot(start.snap);
    if (snapshot) this.takeSnapshot({ ack: 0, own: null, s: snapshot });
    // For a guest still playing, this is a return and not a new beginning, so the start is not
    // announced again.
    if (this.isPlaying && start.kind === 'rejoin_start') this.tell('status', 'connected');
    else this.announceStart(mySlot, start.restart);
  }

  private takePacket(bytes: Uint8Array): void {
    this.takeSnapshot(unpackSnap(bytes, this.heard));
    // A spectator has no inputs to carry the acknowledgement, so each packet is answered with an
    // otherwise empty batch.
    if (this.isSpectator) this.sendWithHeard([]);
  }

  /** A host that sends only changes must know what they can build on. */
  private sendWithHeard(batch: readonly PackedInput[]): void {
    const { last } = this.heard;
    // The number goes last, after the inputs: two inputs and a last of 17 make a list of three.
    // With neither inputs nor a number, nothing is sent.
    if (last > 0) this.link?.sendGame(JSON.stringify([...batch, last]));
    else if (batch.length > 0) this.link?.sendGame(JSON.stringify(batch));
  }

  private takeSnapshot(packet: SnapshotPacket | null): void {
    // Refused packets do not refresh heardAt, so the snapshot age goes on growing.
    if (!packet || !this.match?.fits(packet.s) || (this.awaitsNewMatch && packet.s.over)) return;
    const { ev, evId, f: fighters } = packet.s;
    this.awaitsNewMatch = false;
    this.heardAt = this.now();
    this.match.take(packet, this.heardAt);
    ev.slice(0, MOST_EVENTS_AT_ONCE).forEach((event, place) => {
      // evId numbers the first event of the list. With evId 40, three events and 41 as the last
      // seen, 40 and 41 are skipped and 42 is told.
      if (evId + place <= this.lastEventId) return;
      // Counted before the check, so a malformed event is passed over once and not looked at
      // again.
      this.lastEventId = evId + place;
      if (isSoundEvent(event, fighters.length)) this.tell('event', event);
    });
  }
}

/** A host that lacks a capability plays without it, whether it says so or not. */
function setupOf(start: HeardStart): MatchSetup {
  // A missing capability switches the matching flag on: without bushPads, bp0 is true even if the
  // start leaves it out. me0 also needs a mapId.
  const { seed, players, teamMode, duos, mapMods, mapId, shards, arena, ring, ak, santa, mf, caps } = start;
  return {
    seed,
    players,
    teamMode,
    duos,
    mapMods,
    mapId,
    shards,
    arena,
    ring,
    ak,
    santa,
    mf,
    me0: Boolean(mapId) && (start.me0 || !hasCap(caps, 'mapEdges')),
    bp0: start.bp0 || !hasCap(caps, 'bushPads'),
    ca0: start.ca0 || !hasCap(caps, 'crateAttacks'),
  };
}
