// Merges a formation's parts into one small geometry, and recolours it afterwards.
import { BufferAttribute, BufferGeometry, Float16BufferAttribute } from 'three';
import { clamp, clamp01 } from '../../../../game/core/numbers';
import { type FormationPart, luminance } from '../../../kit3d/geometry';

/** As many corners as a short index can tell apart. */
const SHORT_INDEX_REACH = 2 ** 16;

export interface FormationResult {
  geo: BufferGeometry;
  h: number;
  tris: number;
}

/** A third of the parts' corners, since each is kept once, and 22 bytes for each instead of 40. */
export function packParts(parts: readonly FormationPart[], height: number): FormationResult {
  const geo = new BufferGeometry();
  const corners = parts.reduce((sum, part) => sum + part.getAttribute('position').count, 0);
  if (corners > 0) {
    const { kept, index, positions, turns, colors } = distinctCorners(parts, corners);
    geo
      .setAttribute('position', new BufferAttribute(positions.slice(0, 3 * kept), 3))
      .setAttribute('normal', new BufferAttribute(normalsOf(turns, kept), 3, true))
      .setAttribute('color', new Float16BufferAttribute(colors.subarray(0, 3 * kept), 3))
      .setAttribute('aGlow', new BufferAttribute(glowsOf(turns, kept), 1, true))
      .setIndex(new BufferAttribute(kept > SHORT_INDEX_REACH ? index : new Uint16Array(index), 1));
  }
  return { geo, h: height, tris: corners / 3 };
}

/** Moves the hue of the vertex colours toward a 24-bit colour, keeping their brightness. */
export function tintFormation(geometry: BufferGeometry, color: number, strength = 0.9): void {
  if (!geometry.hasAttribute('color')) return;
  const colors = geometry.getAttribute('color');
  const [tintRed, tintGreen, tintBlue] = [16, 8, 0].map((shift) => ((color >> shift) & 255) / 255);
  const tintLuminance = Math.max(0.05, luminance(tintRed, tintGreen, tintBlue));
  for (let index = 0; index < colors.count; index++) {
    const [red, green, blue] = [colors.getX(index), colors.getY(index), colors.getZ(index)];
    const gain = luminance(red, green, blue) / tintLuminance;
    const toward = (channel: number, tint: number) =>
      channel + (Math.min(1.4, gain * tint) - channel) * strength;
    colors.setXYZ(index, toward(red, tintRed), toward(green, tintGreen), toward(blue, tintBlue));
  }
  colors.needsUpdate = true;
}

/** The corners that differ come first in each list; `index` tells which of them every corner of the parts is. */
function distinctCorners(parts: readonly FormationPart[], corners: number) {
  const positions = new Float32Array(3 * corners);
  const colors = new Float32Array(3 * corners);
  /** Normal and glow, a byte for each number. */
  const turns = new Int32Array(corners);
  const index = new Uint32Array(corners);
  // Open addressing, at most half full.
  const table = new Int32Array(2 ** Math.ceil(Math.log2(2 * corners))).fill(-1);
  const places = new Int32Array(positions.buffer);
  let [kept, corner] = [0, 0];
  for (const part of parts) {
    const [place, normal, color, glow] = ['position', 'normal', 'color', 'aGlow'].map(
      (name) => part.getAttribute(name).array,
    );
    for (let at = 0; at < place.length; at += 3) {
      // Written behind those that are kept, where it stays if it is new.
      const last = 3 * kept;
      for (let axis = 0; axis < 3; axis++) {
        positions[last + axis] = place[at + axis];
        colors[last + axis] = color[at + axis];
      }
      turns[kept] =
        signedByte(normal[at]) |
        (signedByte(normal[at + 1]) << 8) |
        (signedByte(normal[at + 2]) << 16) |
        (Math.round(clamp01(glow[at / 3]) * 255) << 24);
      let slot = mixed(places[last], places[last + 1], places[last + 2]) & (table.length - 1);
      while (table[slot] >= 0 && !isSame(positions, colors, turns, table[slot], kept))
        slot = (slot + 1) & (table.length - 1);
      if (table[slot] < 0) table[slot] = kept++;
      index[corner++] = table[slot];
    }
  }
  return { kept, index, positions, turns, colors };
}

function isSame(
  positions: Float32Array,
  colors: Float32Array,
  turns: Int32Array,
  one: number,
  other: number,
): boolean {
  if (turns[one] !== turns[other]) return false;
  for (let axis = 0; axis < 3; axis++) {
    const [a, b] = [3 * one + axis, 3 * other + axis];
    if (positions[a] !== positions[b] || colors[a] !== colors[b]) return false;
  }
  return true;
}

function mixed(x: number, y: number, z: number): number {
  const sum = Math.imul(x, 0x9e3779b1) ^ Math.imul(y, 0x85ebca77) ^ Math.imul(z, 0xc2b2ae3d);
  return sum ^ (sum >>> 15);
}

function signedByte(share: number): number {
  return Math.round(clamp(share, -1, 1) * 127) & 255;
}

function normalsOf(turns: Int32Array, count: number): Int8Array<ArrayBuffer> {
  const normals = new Int8Array(3 * count);
  for (let corner = 0; corner < count; corner++) {
    for (let axis = 0; axis < 3; axis++) normals[3 * corner + axis] = turns[corner] >> (8 * axis);
  }
  return normals;
}

function glowsOf(turns: Int32Array, count: number): Uint8Array<ArrayBuffer> {
  return Uint8Array.from(turns.subarray(0, count), (turn) => turn >>> 24);
}
