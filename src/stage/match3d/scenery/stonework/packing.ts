// Merges a formation's parts into one small geometry, and recolours it afterwards.
import { BufferAttribute, BufferGeometry, Float16BufferAttribute } from 'three';
import { clamp, clamp01 } from '../../../../game/core/numbers';
import { type FormationPart, luminance } from '../../../kit3d/geometry';

export interface FormationResult {
  geo: BufferGeometry;
  h: number;
  tris: number;
}

/** 22 bytes a vertex instead of the parts' 40. */
export function packParts(parts: readonly FormationPart[], height: number): FormationResult {
  const geo = new BufferGeometry();
  const corners = parts.reduce((sum, part) => sum + part.getAttribute('position').count, 0);
  if (corners > 0) {
    geo
      .setAttribute('position', new BufferAttribute(joined(parts, 'position', 3 * corners), 3))
      .setAttribute('normal', new BufferAttribute(packedNormals(parts, 3 * corners), 3, true))
      .setAttribute('color', new Float16BufferAttribute(joined(parts, 'color', 3 * corners), 3))
      .setAttribute('aGlow', new BufferAttribute(packedGlows(parts, corners), 1, true));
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

function joined(parts: readonly FormationPart[], name: string, length: number): Float32Array<ArrayBuffer> {
  const all = new Float32Array(length);
  let end = 0;
  for (const part of parts) {
    const { array } = part.getAttribute(name);
    all.set(array, end);
    end += array.length;
  }
  return all;
}

function packedNormals(parts: readonly FormationPart[], length: number): Int8Array<ArrayBuffer> {
  const packed = new Int8Array(length);
  let end = 0;
  for (const part of parts) {
    const { array } = part.getAttribute('normal');
    for (let at = 0; at < array.length; at++) packed[end++] = Math.round(clamp(array[at], -1, 1) * 127);
  }
  return packed;
}

function packedGlows(parts: readonly FormationPart[], length: number): Uint8Array<ArrayBuffer> {
  const packed = new Uint8Array(length);
  let end = 0;
  for (const part of parts) {
    const { array } = part.getAttribute('aGlow');
    for (let at = 0; at < array.length; at++) packed[end++] = Math.round(clamp01(array[at]) * 255);
  }
  return packed;
}
