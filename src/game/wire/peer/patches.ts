// One run of bytes told as changes to another that the receiver has: new bytes, then a copy of known ones, and so on.
// Known is all of the earlier run and what has been built of this one. It takes no interest in what the bytes mean, so
// whatever snapshots may come to hold travels small as well.
import { type ByteReader, type Bytes, ByteWriter } from './bytes';

/** Telling of a copy takes three bytes; one that goes on where the last ended is worth taking sooner than another. */
const SHORTEST_COPY = { goingOn: 3, elsewhere: 5 };
/** Far beyond the snapshot of any real match, and small enough for anybody's memory. */
const LARGEST = 2 ** 20;
const WORD = 4;
const SLOT_BITS = 13;
const MIXER = 0x9e3779b1;

/** By a mix of four bytes: where they last stood. */
const lastPlaces = new Int32Array(2 ** SLOT_BITS);
const writer = new ByteWriter();

export function makePatch(earlier: Uint8Array, wanted: Uint8Array): Bytes {
  const known = joined(earlier, wanted);
  const out = writer.restart();
  out.count(wanted.length);
  lastPlaces.fill(-1);
  for (let at = 0; at < earlier.length; at++) notePlace(known, at);
  let newFrom = earlier.length;
  let copyEnd = 0;
  for (let at = newFrom; at < known.length; ) {
    // Most changes replace a few bytes by as many others.
    const next = copyEnd + at - newFrom;
    const { from, length } = bestCopy(known, at, next);
    for (const until = at + Math.max(1, length); at < until; at++) notePlace(known, at);
    if (length === 0) continue;
    out.counted(known.subarray(newFrom, at - length));
    out.count(length);
    out.difference(from - next);
    newFrom = at;
    copyEnd = from + length;
  }
  if (newFrom < known.length) out.counted(known.subarray(newFrom));
  return out.finish();
}

/** Throws when the patch leaves the known bytes, or the length that it promised. */
export function applyPatch(earlier: Uint8Array, patch: ByteReader): Bytes {
  const length = patch.count();
  if (length > LARGEST) throw new RangeError('the patch builds too much');
  const known = new Uint8Array(earlier.length + length);
  known.set(earlier);
  let at = earlier.length;
  let copyEnd = 0;
  while (at < known.length) {
    const added = patch.counted();
    known.set(added, at);
    at += added.length;
    if (at === known.length) break;
    const copied = patch.count();
    const from = copyEnd + added.length + patch.difference();
    copyEnd = from + copied;
    if (from < 0 || from >= at || at + copied > known.length)
      throw new RangeError('the patch copies too much');
    // One by one: a copy may run on into what it writes.
    for (let place = from; place < copyEnd; place++) known[at++] = known[place];
  }
  return known.slice(earlier.length);
}

function bestCopy(known: Uint8Array, at: number, next: number): { from: number; length: number } {
  const other = at + WORD <= known.length ? lastPlaces[slotOf(known, at)] : -1;
  const [goingOn, elsewhere] = [lengthAlike(known, next, at), lengthAlike(known, other, at)];
  if (elsewhere >= SHORTEST_COPY.elsewhere && elsewhere > goingOn + 1)
    return { from: other, length: elsewhere };
  return { from: next, length: goingOn >= SHORTEST_COPY.goingOn ? goingOn : 0 };
}

function lengthAlike(known: Uint8Array, from: number, at: number): number {
  if (from < 0 || from >= at) return 0;
  let length = 0;
  while (at + length < known.length && known[from + length] === known[at + length]) length++;
  return length;
}

function notePlace(known: Uint8Array, at: number): void {
  if (at + WORD <= known.length) lastPlaces[slotOf(known, at)] = at;
}

function slotOf(known: Uint8Array, at: number): number {
  const word = known[at] | (known[at + 1] << 8) | (known[at + 2] << 16) | (known[at + 3] << 24);
  return Math.imul(word, MIXER) >>> (32 - SLOT_BITS);
}

function joined(first: Uint8Array, second: Uint8Array): Uint8Array {
  const whole = new Uint8Array(first.length + second.length);
  whole.set(first);
  whole.set(second, first.length);
  return whole;
}
