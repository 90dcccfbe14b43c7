// Merges a formation's parts into one small geometry, and recolours it afterwards.
import { BufferAttribute, BufferGeometry, Float16BufferAttribute } from 'three';
import { clamp, clamp01 } from '../../../../game/core/numbers';
import { type FormationPart, luminance } from '../../../kit3d/geometry';
import { firstEquals } from '../../../kit3d/geometry/equal-corners';

/** As many corners as a short index can tell apart. */
const SHORT_INDEX_REACH = 2 ** 16;

/** A corner's numbers: its place, and from where on the others stand. */
const COLOR = 3;
const NORMAL = 6;
const GLOW = 9;
const ROW = 10;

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
    const { kept, index, rows } = distinctCorners(parts, corners);
    const triple = 3 * kept;
    geo
      .setAttribute('position', new BufferAttribute(columns(rows, 0, 3, new Float32Array(triple)), 3))
      .setAttribute('normal', new BufferAttribute(columns(rows, NORMAL, 3, new Int8Array(triple)), 3, true))
      .setAttribute('color', new Float16BufferAttribute(columns(rows, COLOR, 3, new Float32Array(triple)), 3))
      .setAttribute('aGlow', new BufferAttribute(columns(rows, GLOW, 1, new Uint8Array(kept)), 1, true))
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

/** Each corner that differs from those before it once, and which of them every corner of the parts is. */
function distinctCorners(parts: readonly FormationPart[], corners: number) {
  const rows = new Float32Array(ROW * corners);
  let row = 0;
  for (const part of parts) {
    const [place, normal, color, glow] = ['position', 'normal', 'color', 'aGlow'].map(
      (name) => part.getAttribute(name).array,
    );
    for (let at = 0; at < place.length; at += 3, row += ROW) {
      for (let axis = 0; axis < 3; axis++) {
        rows[row + axis] = place[at + axis];
        rows[row + COLOR + axis] = color[at + axis];
        rows[row + NORMAL + axis] = Math.round(clamp(normal[at + axis], -1, 1) * 127);
      }
      rows[row + GLOW] = Math.round(clamp01(glow[at / 3]) * 255);
    }
  }
  const index = firstEquals(rows, ROW);
  let kept = 0;
  for (let corner = 0; corner < corners; corner++) {
    const first = index[corner];
    if (first < corner) index[corner] = index[first];
    else {
      // A corner moves forward only, so none is lost that is still to be read.
      for (let at = 0; at < ROW; at++) rows[ROW * kept + at] = rows[ROW * corner + at];
      index[corner] = kept++;
    }
  }
  return { kept, index, rows };
}

/** The numbers from `offset` on in each of the first `count` rows. */
function columns<Numbers extends Float32Array | Int8Array | Uint8Array>(
  rows: Float32Array,
  offset: number,
  size: number,
  into: Numbers,
): Numbers {
  for (let at = 0, row = offset; at < into.length; row += ROW)
    for (let column = 0; column < size; column++) into[at++] = rows[row + column];
  return into;
}
