// Finds the corners of a mesh that are the same. A match does it for each creature and formation at its start, so it makes
// neither an object nor a text for a corner.

/** A corner is a row of `width` numbers that begins with its place. By corner, the first one with the same numbers. */
export function firstEquals(rows: Float32Array, width: number): Uint32Array {
  const bits = new Uint32Array(rows.buffer, rows.byteOffset, rows.length);
  const first = new Uint32Array(rows.length / width);
  const lastSlot = 2 ** Math.ceil(Math.log2(2 * first.length + 1)) - 1;
  /** One more than the corner; 0 is free. */
  const slots = new Uint32Array(lastSlot + 1);
  for (let corner = 0; corner < first.length; corner++) {
    const at = width * corner;
    // Without its sign, since 0 has two.
    let hash = Math.imul(bits[at] << 1, 73856093) ^ Math.imul(bits[at + 1] << 1, 19349663);
    hash ^= Math.imul(bits[at + 2] << 1, 83492791);
    let slot = (hash ^ (hash >>> 15)) & lastSlot;
    while (slots[slot] > 0 && !isSame(rows, width, at, width * (slots[slot] - 1)))
      slot = (slot + 1) & lastSlot;
    slots[slot] ||= corner + 1;
    first[corner] = slots[slot] - 1;
  }
  return first;
}

function isSame(rows: Float32Array, width: number, one: number, other: number): boolean {
  for (let at = 0; at < width; at++) if (rows[one + at] !== rows[other + at]) return false;
  return true;
}
