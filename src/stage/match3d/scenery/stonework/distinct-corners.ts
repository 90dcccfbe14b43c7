// Finds the corners of a formation that are the same. A match's start does it for some hundred thousand corners, so it
// makes no object for a corner, and all formations use the same memory in turn.
import { clamp, clamp01 } from '../../../../game/core/numbers';
import type { FormationPart } from '../../../kit3d/geometry';

/** What most matches need. Memory is only taken up as it is used. */
const LEAST_ROOM = 2 ** 16;

export class DistinctCorners {
  /** Only the first `kept` are of this formation. */
  places = new Float32Array(0);
  colors = new Float32Array(0);
  normals = new Int8Array(0);
  glows = new Uint8Array(0);
  /** Which of the kept corners each corner is. */
  index = new Uint32Array(0);
  kept = 0;

  private placeBits = new Uint32Array(0);
  /** One more than the kept corner; 0 is free. */
  private slots = new Uint32Array(0);
  private lastSlot = 0;
  private seen = 0;

  /** Makes room for so many corners. */
  reset(corners: number): void {
    this.kept = 0;
    this.seen = 0;
    this.lastSlot = slotsFor(corners) - 1;
    if (this.index.length < corners) this.grow(Math.max(LEAST_ROOM, Math.ceil(1.5 * corners)));
    this.slots.fill(0, 0, this.lastSlot + 1);
  }

  private grow(room: number): void {
    this.slots = new Uint32Array(slotsFor(room));
    this.places = new Float32Array(3 * room);
    this.placeBits = new Uint32Array(this.places.buffer);
    this.colors = new Float32Array(3 * room);
    this.normals = new Int8Array(3 * room);
    this.glows = new Uint8Array(room);
    this.index = new Uint32Array(room);
  }

  add(part: FormationPart): void {
    const [place, normal, color, glow] = ['position', 'normal', 'color', 'aGlow'].map(
      (name) => part.getAttribute(name).array,
    );
    const { places, colors, normals, glows, index } = this;
    for (let corner = 0; corner < glow.length; corner++) {
      // It stands behind the kept ones until it is known to differ from them.
      const to = 3 * this.kept;
      for (let axis = 0; axis < 3; axis++) {
        const at = 3 * corner + axis;
        places[to + axis] = place[at];
        colors[to + axis] = color[at];
        normals[to + axis] = Math.round(clamp(normal[at], -1, 1) * 127);
      }
      glows[this.kept] = Math.round(clamp01(glow[corner]) * 255);
      index[this.seen++] = this.keepLast();
    }
  }

  /** Returns the kept corner that is the same as the last one, which may be itself. */
  private keepLast(): number {
    const { slots, placeBits: bits, lastSlot } = this;
    const at = 3 * this.kept;
    // Without its sign, since 0 has two.
    let hash = Math.imul(bits[at] << 1, 73856093) ^ Math.imul(bits[at + 1] << 1, 19349663);
    hash ^= Math.imul(bits[at + 2] << 1, 83492791);
    let slot = (hash ^ (hash >>> 15)) & lastSlot;
    for (; slots[slot] > 0; slot = (slot + 1) & lastSlot)
      if (this.isLast(slots[slot] - 1)) return slots[slot] - 1;
    slots[slot] = this.kept + 1;
    return this.kept++;
  }

  private isLast(corner: number): boolean {
    const { places, colors, normals, glows, kept } = this;
    if (glows[corner] !== glows[kept]) return false;
    for (let one = 3 * corner, last = 3 * kept; last < 3 * kept + 3; one++, last++)
      if (places[one] !== places[last] || colors[one] !== colors[last] || normals[one] !== normals[last])
        return false;
    return true;
  }
}

function slotsFor(corners: number): number {
  return 2 ** Math.ceil(Math.log2(2 * corners + 1));
}
