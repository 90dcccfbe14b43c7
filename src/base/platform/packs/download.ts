// One attempt to bring a pack's bytes from the server. What has arrived is saved as it comes, so that a later
// attempt, even after a restart, goes on from there.
import { isRecord, setFields } from '../../../game/core/records';
import { attempt, messageOf } from '../../../game/core/report';
import { sha256Of } from './hashing';
import { PART_PREFIX } from './pack-store';
import { addressIn, orReport, type PackEntry, PackError, type PackState } from './state';

export type Progress = (receivedBytes: number, totalBytes: number) => void;

/**
 * Bytes move from `pending` into `part`, and `received` is kept equal to the size of both
 * together. Code that replaces one of the three must keep that sum true, because the resume offset
 * and the flush threshold are computed from it.
 */
interface Transfer {
  state: PackState;
  entry: PackEntry;
  partKey: string;
  part: Blob;
  pending: Uint8Array<ArrayBuffer>[];
  received: number;
  onProgress?: Progress;
}

/** An interrupted download loses at most this much. */
const FLUSH_BYTES = 4_194_304;
const PARTIAL_CONTENT = 206;
const SERVER_ERRORS_FROM = 500;

/** The whole container, verified by size and hash. */
export async function download(
  state: PackState,
  name: string,
  entry: PackEntry,
  onProgress?: Progress,
): Promise<Blob> {
  const partKey = PART_PREFIX + name;
  const part = await resumePoint(state, partKey, entry);
  // Counting starts at the size of the saved part, so progress after a restart goes on from there
  // instead of from zero.
  const transfer: Transfer = { state, entry, partKey, part, pending: [], received: part.size, onProgress };
  await receive(transfer);
  // The last chunks usually stay below the flush threshold and exist only in `pending`, so they
  // are joined on here.
  const container = new Blob([transfer.part, ...transfer.pending]);
  const sizeIsRight = container.size === entry.bytes;
  // The hash is computed only when the size is right. A wrong size already decides the outcome and
  // spares the work.
  const hashIsRight = sizeIsRight && (await sha256Of(container, state.hashTimeoutMs)) === entry.sha256;
  // The part goes in both cases: after success it is no longer needed, and after a mismatch the
  // next attempt must not build on bad bytes.
  await orReport('packs.store.del', state.store?.del(partKey));
  if (!hashIsRight) throw new PackError(sizeIsRight ? 'pack hash mismatch' : 'pack size mismatch');
  return container;
}

/**
 * A saved part counts only if it was written for the same hash and is neither empty nor full. With
 * 1000 bytes listed, a part of 999 is resumed with `bytes=999-`, while one of 1000 would leave no
 * byte to ask for and is dropped. A new version of the pack has another hash and so starts from
 * zero.
 */
async function resumePoint(state: PackState, partKey: string, entry: PackEntry): Promise<Blob> {
  const stored = await orReport('packs.resume', state.store?.get(partKey));
  const blob = isRecord(stored) && stored.sha256 === entry.sha256 ? stored.blob : undefined;
  if (blob instanceof Blob && blob.size > 0 && blob.size < entry.bytes) return blob;
  if (stored) await orReport('packs.store.del', state.store?.del(partKey));
  return new Blob([]);
}

async function receive(transfer: Transfer): Promise<void> {
  const stall = new AbortController();
  let stallTimer: ReturnType<typeof setTimeout> | undefined;
  const expectData = () => {
    clearTimeout(stallTimer);
    stallTimer = setTimeout(() => stall.abort(), transfer.state.idleMs);
  };
  try {
    // The timer starts before the request, so a server that never answers counts as a stall too.
    expectData();
    const reader = (await request(transfer, stall.signal)).body?.getReader();
    for (let chunk = await reader?.read(); chunk && !chunk.done; chunk = await reader?.read()) {
      await take(transfer, chunk.value);
      expectData();
      // More bytes than listed can't become a valid pack, so reading stops, and the size check in
      // `download` rejects the result.
      if (transfer.received > transfer.entry.bytes) return await reader?.cancel();
    }
  } catch (error) {
    // Chunks that arrived before the break are saved first, so that the next attempt can resume
    // after them.
    await flush(transfer);
    // Errors from `request` keep their own code, or the lack of one: `ensure` retries only errors
    // that carry a code, so a 404 fails at once and a 503 gets a second try.
    if (error instanceof PackError) throw error;
    throw stall.signal.aborted
      ? new PackError('pack download stalled', 'stalled')
      : new PackError(messageOf(error), 'network');
  } finally {
    clearTimeout(stallTimer);
  }
}

async function request(transfer: Transfer, signal: AbortSignal): Promise<Response> {
  const { state, entry, received } = transfer;
  // Range positions count from zero, so with 5000 bytes held, `bytes=5000-` asks for the first
  // missing one.
  const headers = received ? { Range: `bytes=${received}-` } : undefined;
  const response = await state.fetch(addressIn(state.base, entry.file), { headers, signal });
  if (!response.ok) {
    throw new PackError(
      `pack download failed: ${response.status}`,
      response.status >= SERVER_ERRORS_FROM ? 'server' : undefined,
    );
  }
  // A server that ignores the range sends the whole pack.
  if (response.status !== PARTIAL_CONTENT) setFields(transfer, { part: new Blob([]), received: 0 });
  return response;
}

async function take(transfer: Transfer, chunk: Uint8Array<ArrayBuffer>): Promise<void> {
  transfer.pending.push(chunk);
  transfer.received += chunk.length;
  attempt('packs.progress', () => transfer.onProgress?.(transfer.received, transfer.entry.bytes));
  // The difference is the number of bytes waiting in `pending`. With a part of 1,000,000 bytes,
  // the next write comes once `received` reaches 5,194,304.
  if (transfer.received - transfer.part.size >= FLUSH_BYTES) await flush(transfer);
}

async function flush(transfer: Transfer): Promise<void> {
  if (!transfer.pending.length) return;
  transfer.part = new Blob([transfer.part, ...transfer.pending]);
  transfer.pending = [];
  // The hash stored beside the bytes is what `resumePoint` compares before it trusts them.
  const record = { sha256: transfer.entry.sha256, blob: transfer.part };
  await orReport('packs.part.write', transfer.state.store?.put(transfer.partKey, record));
}
