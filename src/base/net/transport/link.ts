// One connection between two devices: its negotiation, and its two channels. "ctrl" is ordered and reliable;
// "game" loses and reorders, because a late snapshot is worth nothing.
import { attempt, report } from '../../../game/core/report';
import type { Bytes } from '../../../game/wire/peer/bytes';
import type { GuestMessage, HostMessage } from '../../../game/wire/peer/messages';
import { Lifetime } from '../../platform/lifetime';
import type { SignalChannel, SignalPayload } from '../signal-channel';
import type { DuelNetOptions } from './types';

export type ChannelName = keyof typeof CHANNELS;
/** "closed": the other end has closed it. */
export type LinkState = 'connected' | 'disconnected' | 'failed' | 'closed';

/**
 * These run inside guarded(), except onRenewed, which greetGuest() calls after the old connection
 * is gone and before the new offer goes out. Since renew() resets hasOpened, onOpen can come again
 * for the replacement.
 */
interface LinkHandlers {
  /** Both channels are open. */
  onOpen(): void;
  /**
   * "connected" can come twice running, because two ICE states map to it. "closed" comes from the
   * ctrl channel instead, and only after onOpen.
   */
  onState(state: LinkState): void;
  onText(text: string, channel: ChannelName): void;
  onBytes?(bytes: Uint8Array): void;
  /** The guest has begun again, on a page that remembers nothing. */
  onRenewed?(): void;
}

type Settings = Pick<DuelNetOptions, 'iceServers' | 'iceGatherTimeoutMs' | 'netsim'>;

/**
 * The keys double as the channel labels, and wire() ignores a channel with another label. With no
 * retransmits, a lost game message is never sent again.
 */
const CHANNELS = { ctrl: { ordered: true }, game: { ordered: false, maxRetransmits: 0 } };
/**
 * States without an entry, such as "checking", are not passed on.
 */
const STATES: Partial<Record<RTCIceConnectionState, LinkState>> = {
  connected: 'connected',
  completed: 'connected',
  disconnected: 'disconnected',
  failed: 'failed',
};
const GATHER_LIMIT_MS = 4000;
/** Closing a connection throws away what it has not sent, such as the goodbye. */
const LAST_WORDS_MS = 300;
/**
 * Of early candidates the newest are kept. A game message is dropped while more than
 * waitingGameBytes are still queued in its channel.
 */
const MOST = { earlyCandidates: 64, waitingGameBytes: 64_000, attemptNumber: 1_000_000_000 };

/**
 * The host creates the channels and offers; the guest waits for an offer and answers it. When one
 * side starts again, renew() swaps the RTCPeerConnection inside the same Link, so its owner keeps
 * one object. `life` lasts until close(), while `connectionLife` lasts only as long as one
 * connection.
 */
export class Link {
  private readonly life = new Lifetime('net');
  private connection: RTCPeerConnection;
  private connectionLife = this.life.child();
  private channels: Partial<Record<ChannelName, RTCDataChannel>> = {};
  /** Goes with every signal, so that what is left of an earlier connection to the same seat is not heard. */
  private attemptNumber: number | undefined;
  /**
   * Set as soon as a description is handed over, not when the browser has finished with it. It
   * decides whether candidates wait, and whether a new greeting or offer means a replacement.
   */
  private hasRemoteDescription = false;
  private hasOpened = false;
  private earlyCandidates: SignalPayload[] = [];

  constructor(
    private readonly side: 'host' | 'guest',
    private readonly signal: SignalChannel,
    private readonly settings: Settings,
    private readonly handlers: LinkHandlers,
  ) {
    this.connection = this.newConnection();
    const hear = (
      kind: 'offer' | 'answer' | 'ice' | 'peer-ready',
      work: (payload: SignalPayload) => unknown,
    ) => signal.on(kind, (payload) => this.life.ended || work(payload));
    hear('ice', (payload) => this.takeCandidate(payload));
    if (side === 'guest') {
      hear('offer', (payload) => this.answer(payload).catch((error) => this.reportUnlessClosed(error)));
      return;
    }
    hear('answer', (payload) => this.takeAnswer(payload).catch((error) => this.reportUnlessClosed(error)));
    hear('peer-ready', () => this.greetGuest());
  }

  /** For a host that opens the signal itself. */
  connectAndOffer(): void {
    // The offer does not wait for the signal to connect. A "peer-ready" that arrives while this
    // offer is unanswered sends no second one, since the attempt already has its number.
    this.signal.connect().catch((error) => report('net.signal.connect', error));
    this.offer();
  }

  offer(): void {
    if (this.attemptNumber !== undefined) return;
    this.attemptNumber = Math.floor(Math.random() * MOST.attemptNumber);
    this.describeSelf('offer').catch((error) => this.reportUnlessClosed(error));
  }

  isOpen(channel: ChannelName): boolean {
    // False from close() onwards, even while the channel itself stays open for the last words.
    return !this.life.ended && this.channels[channel]?.readyState === 'open';
  }

  /** False when the channel is not open. */
  sendControl(message: HostMessage | GuestMessage): boolean {
    return this.send('ctrl', JSON.stringify(message));
  }

  sendGame(data: string | Bytes): void {
    // With exactly 64,000 bytes waiting the message still goes; with one more it is dropped, and
    // the caller is not told.
    if ((this.channels.game?.bufferedAmount ?? 0) <= MOST.waitingGameBytes) this.send('game', data);
  }

  /** Of the line alone, in milliseconds. Undefined until the browser has measured it. */
  async roundTrip(): Promise<number | undefined> {
    const stats = await this.connection.getStats();
    let seconds: number | undefined;
    stats.forEach(({ type, nominated, currentRoundTripTime }) => {
      // A nominated pair without a measurement leaves the earlier value standing. A time of 0.045
      // seconds comes out as 45.
      if (type === 'candidate-pair' && nominated) seconds = currentRoundTripTime ?? seconds;
    });
    return seconds === undefined ? undefined : seconds * 1000;
  }

  close(): void {
    if (this.life.ended) return;
    const { connection } = this;
    const shut = () => attempt('net.close', () => connection.close());
    // This must be asked before `life` ends, since isOpen() is false afterwards. The timer is a
    // plain one for the same reason: it has to outlive `life`.
    if (this.isOpen('ctrl')) setTimeout(shut, LAST_WORDS_MS);
    else shut();
    this.life.end();
    attempt('net.close', () => this.signal.close());
  }

  /**
   * True means that the channel was open, not that the message has gone: a simulated loss also
   * returns true.
   */
  private send(name: ChannelName, data: string | Bytes): boolean {
    const channel = this.channels[name];
    if (!channel || !this.isOpen(name)) return false;
    const send = () => {
      // Checked again because a delayed message may find its channel closed by now.
      if (channel.readyState !== 'open') return;
      // One overload takes texts, another bytes.
      attempt('net.send', () => (typeof data === 'string' ? channel.send(data) : channel.send(data)));
    };
    const { lossPct = 0, delayMs = 0, jitterMs = 0 } = this.settings.netsim ?? {};
    if (lossPct > 0 && Math.random() * 100 < lossPct) return true;
    // A delay of 80 with a jitter of 20 waits between 60 and 100 ms. Zero or less sends at once.
    const waitMs = delayMs + (jitterMs && (2 * Math.random() - 1) * jitterMs);
    if (waitMs > 0) setTimeout(send, waitMs);
    else send();
    return true;
  }

  private newConnection(): RTCPeerConnection {
    const connection = new RTCPeerConnection({ iceServers: this.settings.iceServers ?? [] });
    connection.onicecandidate = this.guarded(({ candidate }) => {
      // A manual signal carries no single candidates; describeSelf() waits for them and sends them
      // within the description.
      if (candidate && !this.signal.manual)
        this.signal.send('ice', { candidate: candidate.toJSON(), n: this.attemptNumber });
    });
    connection.oniceconnectionstatechange = this.guarded(() => {
      const state = STATES[connection.iceConnectionState];
      if (state) this.handlers.onState(state);
    });
    if (this.side === 'guest') connection.ondatachannel = this.guarded(({ channel }) => this.wire(channel));
    else
      for (const [name, kind] of Object.entries(CHANNELS))
        this.wire(connection.createDataChannel(name, kind));
    return connection;
  }

  /**
   * The old life ends first, so that closing the old connection is not reported as "closed". The
   * new one must exist before newConnection(), because guarded() captures it there. Early
   * candidates need no reset: both callers come here with a remote description set, and by then
   * that list has been emptied.
   */
  private renew(): void {
    this.connectionLife.end();
    attempt('net.close', () => this.connection.close());
    this.connectionLife = this.life.child();
    this.channels = {};
    this.attemptNumber = undefined;
    this.hasRemoteDescription = false;
    this.hasOpened = false;
    this.connection = this.newConnection();
  }

  private wire(channel: RTCDataChannel): void {
    const name = channel.label;
    if ((name !== 'ctrl' && name !== 'game') || this.channels[name]) return;
    this.channels[name] = channel;
    // Bytes then arrive as an ArrayBuffer, which can be wrapped at once; a Blob could not.
    channel.binaryType = 'arraybuffer';
    channel.onopen = this.guarded(() => this.noteOpen());
    channel.onclose = this.guarded(
      () => name === 'ctrl' && this.hasOpened && this.handlers.onState('closed'),
    );
    channel.onmessage = this.guarded(({ data }) => {
      if (typeof data === 'string') this.handlers.onText(data, name);
      else if (name === 'game') this.handlers.onBytes?.(new Uint8Array(data));
    });
    this.noteOpen();
  }

  /** A channel may arrive open, and still fire its event. */
  private noteOpen(): void {
    if (this.hasOpened || !this.isOpen('ctrl') || !this.isOpen('game')) return;
    this.hasOpened = true;
    this.handlers.onOpen();
  }

  /** Silent once this connection has been closed or replaced; a failure ends in a report. */
  private guarded<Given>(handler: (event: Given) => unknown): (event: Given) => void {
    // Captured when the handler is attached, not when the event comes. Otherwise a late event of a
    // replaced connection would be checked against the life of its successor.
    const life = this.connectionLife;
    return (event) => void (life.ended || attempt('net.receive', () => handler(event)));
  }

  private greetGuest(): void {
    // The guest had already answered, so this greeting comes from a fresh start and the old
    // connection is of no use to it.
    if (this.hasRemoteDescription) {
      this.renew();
      this.handlers.onRenewed?.();
    }
    this.offer();
  }

  private async answer({ sdp, n }: SignalPayload): Promise<void> {
    // The same offer delivered twice is answered once; another number means that the host has
    // begun a new attempt.
    if (this.hasRemoteDescription && n === this.attemptNumber) return;
    if (this.hasRemoteDescription) this.renew();
    // Set before describeOther(), which replays the early candidates and compares their number
    // with this one.
    this.attemptNumber = n;
    const life = this.connectionLife;
    await this.describeOther({ type: 'offer', sdp });
    if (!life.ended) await this.describeSelf('answer');
  }

  private async takeAnswer({ sdp, n }: SignalPayload): Promise<void> {
    if (this.isCurrent(n) && !this.hasRemoteDescription) await this.describeOther({ type: 'answer', sdp });
  }

  private async describeSelf(kind: 'offer' | 'answer'): Promise<void> {
    // Held across the waits below, so that a renewal in the meantime cannot mix two connections;
    // the ended life then stops the send.
    const { connection, connectionLife, signal, settings } = this;
    await connection.setLocalDescription();
    if (signal.manual) await waitIceGathered(connection, settings.iceGatherTimeoutMs ?? GATHER_LIMIT_MS);
    if (!connectionLife.ended)
      signal.send(kind, { sdp: connection.localDescription?.sdp, n: this.attemptNumber });
  }

  /** The connection itself keeps its operations in order, so the candidates may follow at once. */
  private describeOther(description: RTCSessionDescriptionInit): Promise<void> {
    const described = this.connection.setRemoteDescription(description);
    this.hasRemoteDescription = true;
    for (const payload of this.earlyCandidates.splice(0)) this.takeCandidate(payload);
    return described;
  }

  private takeCandidate(payload: SignalPayload): void {
    if (!this.hasRemoteDescription) {
      this.earlyCandidates = [...this.earlyCandidates, payload].slice(-MOST.earlyCandidates);
    } else if (payload.candidate && this.isCurrent(payload.n)) {
      this.connection.addIceCandidate(payload.candidate).catch((error) => report('net.ice', error));
    }
  }

  private isCurrent(attemptNumber: number | undefined): boolean {
    // A signal without a number counts as current.
    return attemptNumber === undefined || attemptNumber === this.attemptNumber;
  }

  private reportUnlessClosed(error: unknown): void {
    if (!this.life.ended) report('net.sdp', error);
  }
}

/** False when the time ran out first. */
function waitIceGathered(connection: RTCPeerConnection, timeoutMs: number): Promise<boolean> {
  const isComplete = () => connection.iceGatheringState === 'complete';
  // If gathering is already complete no further event would come, and the wait would last for the
  // whole timeout.
  if (isComplete()) return Promise.resolve(true);
  const waiting = new Lifetime('net.gather');
  waiting.after(timeoutMs, () => waiting.end());
  waiting.listen(connection, 'icegatheringstatechange', () => isComplete() && waiting.end());
  return new Promise((resolve) => waiting.add(() => resolve(isComplete())));
}
