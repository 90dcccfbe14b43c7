// Stands in for WebRTC: as much of a peer connection as the transport uses, over a line with seeded faults.
// `vi.stubGlobal('RTCPeerConnection', simulatedNetwork().PeerConnection)` lets every connection of a test meet there.
import { setFields } from '../../../../game/core/records';
import { makeRng, rng } from '../../../../game/core/rng';
import { type SignalChannel, signalHandlers } from '../../signal-channel';

export interface Line {
  /** One way. */
  delayMs?: number;
  /** Each message takes up to this much more or less. */
  jitterMs?: number;
  /** A reliable channel loses nothing, but then takes another round trip. */
  lossShare?: number;
  seed?: number;
  /**
   * Give `now` and `after` together: arrival times are computed with the one and waited for with
   * the other.
   */
  now?(): number;
  after?(ms: number, work: () => void): unknown;
}

type Data = string | Uint8Array;
type Handler<Event> = ((event: Event) => void) | null;

export function simulatedNetwork(line: Line = {}) {
  const { now = () => performance.now(), after = (ms, work) => setTimeout(work, ms) } = line;
  // One generator serves all channels, so the faults repeat only if the messages are sent in the
  // same order.
  const chance = makeRng(line.seed ?? 1);
  const connections: PeerConnection[] = [];

  class Channel {
    readyState = 'connecting';
    /**
     * It stays 0, so a sender that watches its queue never holds back here.
     */
    bufferedAmount = 0;
    sentBytes = 0;
    other: Channel | undefined;
    onopen: Handler<object> = null;
    onclose: Handler<object> = null;
    onmessage: Handler<{ data: string | ArrayBuffer }> = null;
    private lastArrival = 0;

    constructor(
      readonly label: string,
      readonly isReliable: boolean,
      private readonly owner: PeerConnection,
    ) {}

    send(data: Data): void {
      const { delayMs = 0, jitterMs = 0, lossShare = 0 } = line;
      const isLost = rng(chance) < lossShare;
      // With a delay of 75 and a jitter of 30, a message takes 45 to 105 ms. One that is lost on a
      // reliable channel takes 195 to 255, for three trips instead of one. Both random numbers are
      // drawn even for a message that is then dropped, which keeps the sequence in step.
      const ms = Math.max(0, delayMs * (isLost ? 3 : 1) + (2 * rng(chance) - 1) * jitterMs);
      this.sentBytes += data.length;
      if (this.owner.isCut || (isLost && !this.isReliable)) return;
      // The copy lets the sender reuse its array. It also has a buffer of exactly the message's
      // size, where a view's own buffer could be larger.
      const copy = typeof data === 'string' ? data : data.slice().buffer;
      this.deliver(ms, (other) => other.onmessage?.({ data: copy }));
    }

    open(): void {
      this.readyState = 'open';
      this.onopen?.({});
    }

    /**
     * Only the other end hears onclose, and over a cut line not even that one.
     */
    close(): void {
      this.readyState = 'closed';
      if (this.owner.isCut) return;
      this.deliver(line.delayMs ?? 0, (other) => {
        other.readyState = 'closed';
        other.onclose?.({});
      });
    }

    private deliver(ms: number, arrive: (other: Channel) => void): void {
      const { other } = this;
      // A reliable message never arrives before its predecessor: if that one is due at 255 ms, one
      // due at 60 waits until 255. Others may overtake.
      this.lastArrival = Math.max(now() + ms, this.isReliable ? this.lastArrival : 0);
      // Whether the other end is open is asked on arrival, so a message in flight is dropped if
      // that end closes first.
      after(this.lastArrival - now(), () => other?.readyState === 'open' && arrive(other));
    }
  }

  class PeerConnection {
    readonly channels: Channel[] = [];
    /**
     * The description is just the connection's index in `connections`, by which
     * setRemoteDescription() finds the other end.
     */
    readonly localDescription = { sdp: String(connections.push(this) - 1) };
    iceConnectionState = 'new';
    /**
     * Without any statistics, a round trip measured through this stays undefined.
     */
    getStats = async () => new Map();
    iceGatheringState = 'complete';
    isCut = false;
    isOfferer = false;
    other: PeerConnection | undefined;
    oniceconnectionstatechange: Handler<object> = null;
    ondatachannel: Handler<{ channel: Channel }> = null;

    createDataChannel(label: string, { ordered }: { ordered: boolean }): Channel {
      this.channels.push(new Channel(label, ordered, this));
      return this.channels[this.channels.length - 1];
    }

    async setLocalDescription(): Promise<void> {
      // Who offers describes itself first and knows no other end yet; who answers has already been
      // given the offer.
      this.isOfferer = !this.other;
    }

    async setRemoteDescription({ type, sdp }: { type: string; sdp: string }): Promise<void> {
      const other = connections[Number(sdp)];
      this.other = other;
      // Only the offerer receives an answer, so meet() runs on the side that created the channels.
      if (type === 'answer') after(line.delayMs ?? 0, () => this.meet(other));
    }

    close(): void {
      this.iceConnectionState = 'closed';
      for (const channel of this.channels) channel.close();
    }

    channel(label: 'ctrl' | 'game'): Channel {
      return this.channels.filter((channel) => channel.label === label)[0];
    }

    /** Both ends notice, and unless it is "connected" nothing gets through. */
    become(state: 'connected' | 'disconnected' | 'failed'): void {
      for (const end of [this, this.other]) {
        if (!end || end.iceConnectionState === 'closed') continue;
        // Both fields change before the handler runs, so whatever it sends already meets the new
        // state of the line.
        setFields(end, { iceConnectionState: state, isCut: state !== 'connected' });
        end.oniceconnectionstatechange?.({});
      }
    }

    private meet(guest: PeerConnection): void {
      // Either end may have been closed, or the guest paired with another connection, while the
      // answer was under way.
      if (guest.other !== this || [this, guest].some((end) => end.iceConnectionState === 'closed')) return;
      this.become('connected');
      for (const channel of this.channels) {
        channel.other = guest.createDataChannel(channel.label, { ordered: channel.isReliable });
        // The guest's channel is linked and open before it is handed over, so the guest may send
        // from within ondatachannel. The host's opens last.
        setFields(channel.other, { other: channel, readyState: 'open' });
        guest.ondatachannel?.({ channel: channel.other });
        channel.open();
      }
    }
  }

  /** The two ends of a signalling channel. Like the backend, it keeps what was sent before the other end listened. */
  function signalPair(): { host: SignalChannel; guest: SignalChannel } {
    const ends = [0, 1].map(() => ({ ...signalHandlers(), unread: [] as (() => void)[], listens: false }));
    const [host, guest] = ends.map((own, side): SignalChannel => {
      const other = ends[1 - side];
      const read = (end: typeof own) =>
        after(0, () => end.listens && end.unread.splice(0).map((hear) => hear()));
      const send: SignalChannel['send'] = (kind, payload) => {
        other.unread.push(() => other.tell(kind === 'join' ? 'peer-ready' : kind, payload));
        read(other);
      };
      const connect = async () => {
        own.listens = true;
        read(own);
        // The guest's arrival is what the host hears as "peer-ready".
        if (side === 1) send('join');
      };
      return { on: own.on, send, connect, close: () => setFields(own, { listens: false }) };
    });
    return { host, guest };
  }

  return {
    PeerConnection,
    signalPair,
    /** In the order in which they were made. */
    connections,
    openConnections: () => connections.filter(({ iceConnectionState }) => iceConnectionState !== 'closed'),
  };
}
