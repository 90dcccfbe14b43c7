// Merges a formation's parts into one small geometry, and recolours it afterwards.
import { BufferAttribute, type BufferGeometry, Float16BufferAttribute } from 'three';
import { clamp, clamp01 } from '../../../../game/core/numbers';
import { type FormationPart, luminance, mergeAll, triangleCount } from '../../../kit3d/geometry';

/**
 * Joins the parts of a formation into one geometry, rewrites its vertex attributes in smaller
 * types and reports it with its height and triangle count. A separate step can shift the vertex
 * colours of a geometry in place later on.
 */
export interface FormationResult {
  geo: BufferGeometry;
  /**
   * Passed in by the builder, not measured from the geometry.
   */
  h: number;
  tris: number;
}

export function packParts(parts: FormationPart[], height: number): FormationResult {
  const geo = mergeAll(parts);
  // Packing reads the normal, colour and glow attributes without checking for them, so an empty
  // list skips it.
  if (parts.length > 0) packFormation(geo);
  return { geo, h: height, tris: triangleCount(geo) };
}

/** Moves the hue of the vertex colours toward a 24-bit colour, keeping their brightness. */
export function tintFormation(geometry: BufferGeometry, color: number, strength = 0.9): void {
  if (!geometry.hasAttribute('color')) return;
  const colors = geometry.getAttribute('color');
  const [r, g, b] = [16, 8, 0].map((shift) => ((color >> shift) & 255) / 255);
  // The floor keeps a black tint from dividing by zero.
  const tintLuminance = Math.max(0.05, luminance(r, g, b));
  for (let i = 0; i < colors.count; i++) {
    const [red, green, blue] = [colors.getX(i), colors.getY(i), colors.getZ(i)];
    const gain = luminance(red, green, blue) / tintLuminance;
    const toward = (channel: number, tint: number) =>
      channel + (Math.min(1.4, gain * tint) - channel) * strength;
    colors.setXYZ(i, toward(red, r), toward(green, g), toward(blue, b));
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
  for (let i = 0; i < normals.length; i++) {
    // Clamped first, because a byte wraps: 1.01 would round to 128 and be stored as -128.
    packedNormals[i] = Math.round(clamp(normals[i], -1, 1) * 127);
  }
  for (let i = 0; i < glows.length; i++) packedGlows[i] = Math.round(clamp01(glows[i]) * 255);
  // The last argument marks the bytes as normalized, so a shader reads 127 as 1.
  geometry.setAttribute('normal', new BufferAttribute(packedNormals, 3, true));
  geometry.setAttribute('color', new Float16BufferAttribute(colors, 3));
  geometry.setAttribute('aGlow', new BufferAttribute(packedGlows, 1, true));
}
