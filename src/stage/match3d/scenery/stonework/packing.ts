// Merges a formation's parts into one small geometry, and recolours it afterwards.
import { BufferAttribute, type BufferGeometry, Float16BufferAttribute } from 'three';
import { clamp, clamp01 } from '../../../../game/core/numbers';
import { type FormationPart, luminance, mergeAll, triangleCount } from '../../../kit3d/geometry';

export interface FormationResult {
  geo: BufferGeometry;
  h: number;
  tris: number;
}

export function packParts(parts: FormationPart[], height: number): FormationResult {
  const geometry = mergeAll(parts);
  if (parts.length > 0) packFormation(geometry);
  return { geo: geometry, h: height, tris: triangleCount(geometry) };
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

/** 22 bytes a vertex instead of 40. */
function packFormation(geometry: BufferGeometry): void {
  const normals = geometry.getAttribute('normal').array;
  const colors = geometry.getAttribute('color').array;
  const glows = geometry.getAttribute('aGlow').array;
  const packedNormals = new Int8Array(normals.length);
  const packedGlows = new Uint8Array(glows.length);
  for (let index = 0; index < normals.length; index++) {
    packedNormals[index] = Math.round(clamp(normals[index], -1, 1) * 127);
  }
  for (let index = 0; index < glows.length; index++)
    packedGlows[index] = Math.round(clamp01(glows[index]) * 255);
  geometry.setAttribute('normal', new BufferAttribute(packedNormals, 3, true));
  geometry.setAttribute('color', new Float16BufferAttribute(colors, 3));
  geometry.setAttribute('aGlow', new BufferAttribute(packedGlows, 1, true));
}
