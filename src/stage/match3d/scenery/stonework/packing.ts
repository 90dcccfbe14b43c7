// Merges a formation's parts into one small geometry, and recolours it afterwards.
import { BufferAttribute, BufferGeometry, Float16BufferAttribute } from 'three';
import { type FormationPart, luminance } from '../../../kit3d/geometry';
import { DistinctCorners } from './distinct-corners';
import { partMemory } from './part-memory';

/** As many corners as a short index can tell apart. */
const SHORT_INDEX_REACH = 2 ** 16;

const distinct = new DistinctCorners();

export interface FormationResult {
  geo: BufferGeometry;
  h: number;
  tris: number;
}

/** Consumes the parts. Their corners are kept once each, which is a third of them, in 22 bytes instead of 40. */
export function packParts(parts: readonly FormationPart[], height: number): FormationResult {
  const geo = new BufferGeometry();
  const corners = parts.reduce((sum, part) => sum + part.getAttribute('position').count, 0);
  if (corners > 0) {
    distinct.reset(corners);
    for (const part of parts) distinct.add(part);
    const { kept, index, places, normals, colors, glows } = distinct;
    const triple = 3 * kept;
    geo
      .setAttribute('position', new BufferAttribute(places.slice(0, triple), 3))
      .setAttribute('normal', new BufferAttribute(normals.slice(0, triple), 3, true))
      .setAttribute('color', new Float16BufferAttribute(colors.subarray(0, triple), 3))
      .setAttribute('aGlow', new BufferAttribute(glows.slice(0, kept), 1, true));
    const order = index.subarray(0, corners);
    geo.setIndex(new BufferAttribute(kept > SHORT_INDEX_REACH ? order.slice() : new Uint16Array(order), 1));
  }
  for (const part of parts) partMemory.giveBack(part);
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
