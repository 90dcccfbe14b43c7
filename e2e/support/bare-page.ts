// Runs in the browser: a player of the backend and of peer connections, without any screen.
import { connectBackend, doc } from '../../src/base/backend';
import { type SignInResult, signIn } from '../../src/base/backend/sign-in';
import { FIGHTER, sampleSave } from '../../src/base/backend/testing/samples';
import { getIceServers, roomBackend } from '../../src/base/net/rooms';

/**
 * Awaited at the top level, so whoever imports this module gets it with both connections in place.
 */
export const backend = await connectBackend(60_000);
export const rooms = await roomBackend();
/**
 * Undefined until the button is clicked. Importers see the new value, as an exported `let` is a
 * live binding; another click replaces the promise.
 */
export let lastSignIn: Promise<SignInResult> | undefined;

document.querySelector('button')?.addEventListener('click', () => {
  lastSignIn = signIn(backend, 'google');
});

export const saveToCloud = (data: string) => backend.set(doc('cloudSave', backend.uid), sampleSave(data));
/**
 * Reads the document that `saveToCloud` writes, and gives undefined if there is none.
 */
export const loadFromCloud = async () => (await backend.read(doc('cloudSave', backend.uid)))?.data;
export const openRoom = () => rooms.createRoom('Brave Voltfox', 'ABCD', FIGHTER);

export function showRoomInTitle(roomId: string): void {
  rooms.watchRoom(roomId, (room) => {
    document.title = room?.status ?? 'gone';
  });
}

/** Gives what the other end has said. */
export async function greetPeer(
  roomId: string,
  role: 'host' | 'guest',
  way: RTCIceTransportPolicy,
): Promise<string> {
  // The guest takes its place in the room before it starts to signal; the host has nothing to
  // claim.
  if (role === 'guest') await rooms.claimGuestSlot(roomId, 1, '', FIGHTER);
  const signal = rooms.makeSignal(roomId, role, 's1');
  const peer = new RTCPeerConnection({ iceServers: await getIceServers(), iceTransportPolicy: way });
  // Negotiated by hand: both ends create the channel themselves with the same id, so neither waits
  // for a `datachannel` event. Different ids would never meet.
  const channel = peer.createDataChannel('ctrl', { negotiated: true, id: 0 });
  // Without an argument, `setLocalDescription` makes what the state calls for: an offer at first,
  // an answer once a remote offer is set.
  const describe = async (kind: 'offer' | 'answer') => {
    await peer.setLocalDescription();
    signal.send(kind, { sdp: peer.localDescription?.sdp });
  };
  // A null candidate marks the end of gathering and is not sent.
  peer.onicecandidate = ({ candidate }) => candidate && signal.send('ice', { candidate });
  signal.on('peer-ready', () => describe('offer'));
  signal.on('offer', ({ sdp }) =>
    peer.setRemoteDescription({ type: 'offer', sdp }).then(() => describe('answer')),
  );
  signal.on('answer', ({ sdp }) => peer.setRemoteDescription({ type: 'answer', sdp }));
  signal.on('ice', ({ candidate }) => peer.addIceCandidate(candidate));
  channel.onopen = () => channel.send(`Hello from the ${role}`);
  // Connects after all handlers are set, so no signal arrives unheard. Nothing is awaited from
  // here to the `message` listener, so that is in place in time too.
  void signal.connect();
  return new Promise((heard) => channel.addEventListener('message', ({ data }) => heard(data)));
}
