// Two ways of signalling that need no backend: a relay on a WebSocket, and copy and paste.
import { isRecord } from '../../game/core/records';
import { type SignalChannel, signalHandlers } from './signal-channel';

interface SocketSignal extends Omit<SignalChannel, 'connect'> {
  connect(room: string, role: 'host' | 'guest'): void;
}

interface HandCarriedSignal extends SignalChannel {
  /** Takes what the other player has copied. */
  acceptBlob(text: string): void;
  onLocalBlob(handler: (text: string) => void): void;
}

/** The relay at `base` passes each message to the room's other end, and tells the host "peer-ready". */
export function WorkerSignal(base: string): SocketSignal {
  const { on, tell } = signalHandlers();
  let socket: WebSocket | undefined;
  return {
    on,
    connect(room, role) {
      socket = new WebSocket(`${base}?room=${encodeURIComponent(room)}&role=${role}`);
      socket.addEventListener('message', ({ data }) => tellParsed(tell, () => data));
      for (const event of ['open', 'close', 'error']) socket.addEventListener(event, () => tell(event));
    },
    send(kind, payload) {
      if (socket?.readyState === WebSocket.OPEN) socket.send(JSON.stringify({ kind, ...payload }));
    },
    close: () => socket?.close(),
  };
}

export function ManualSignal(): HandCarriedSignal {
  const { on, tell } = signalHandlers();
  let handOver = (_text: string) => {};
  return {
    manual: true,
    on,
    send(kind, payload) {
      if (kind === 'offer' || kind === 'answer') handOver(btoa(JSON.stringify({ kind, sdp: payload?.sdp })));
    },
    acceptBlob: (text) => tellParsed(tell, () => atob(text.trim())),
    onLocalBlob(handler) {
      handOver = handler;
    },
    connect: async () => {},
    close() {},
  };
}

function tellParsed(tell: ReturnType<typeof signalHandlers>['tell'], json: () => string): void {
  let message: unknown;
  try {
    message = JSON.parse(json());
  } catch {
    // A slip in pasting is no message.
    return;
  }
  if (isRecord(message) && typeof message.kind === 'string') tell(message.kind, message);
}
