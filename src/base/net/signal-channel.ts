// What two devices tell each other before they are connected, and what the transport needs of any way to carry it.
import { attempt } from '../../game/core/report';
import type { Fields } from '../backend';

type Message = Fields<'hostSignal'>;

export type SentKind = Message['kind'];
export type SignalPayload = Pick<Message, 'sdp' | 'candidate' | 'r' | 'n'>;
/** A host hears of a guest's "join" as "peer-ready". The last three are a socket's own events. */
type HeardKind = SentKind | 'peer-ready' | 'open' | 'close' | 'error';
type SignalHandler = (payload: SignalPayload) => void;

export interface SignalChannel {
  connect(): Promise<void>;
  send(kind: SentKind, payload?: SignalPayload): void;
  /** One handler for each kind: a later one replaces the earlier. */
  on(kind: HeardKind, handler: SignalHandler): void;
  close(): void;
  /** Descriptions are carried by hand, and so must hold all their candidates. */
  manual?: true;
}

export function signalHandlers() {
  const handlers = new Map<string, SignalHandler>();
  return {
    on: (kind: HeardKind, handler: SignalHandler): void => void handlers.set(kind, handler),
    tell: (kind: string, payload: SignalPayload = {}): void =>
      void attempt('net.signal', () => handlers.get(kind)?.(payload)),
  };
}
