// Where online play begins: the room service and the ICE servers of this page.
import { connectBackend } from '../backend';
import { type RoomService, roomService } from './room-service';

const USUAL_LIMIT_MS = 20_000;
const ICE_LIMIT_MS = 4000;

/** Fails with "timeout:backend" when the backend cannot be reached in time. */
export async function roomBackend(timeoutMs = USUAL_LIMIT_MS): Promise<RoomService> {
  if (location.search.includes('mock')) return (await import('./mock-rooms')).mockRoomList();
  return connectBackend(timeoutMs).then(roomService, () => Promise.reject(new Error('timeout:backend')));
}

/** Never fails. Ask anew for each connection: the credentials of a relay run out. */
export function getIceServers(): Promise<RTCIceServer[]> {
  return connectBackend(ICE_LIMIT_MS).then(
    (backend) => backend.iceServers(),
    () => [],
  );
}
