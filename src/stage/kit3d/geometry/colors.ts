// Vertex colours in the renderer's linear space. A number stands for a 24-bit sRGB value.
import { Color } from 'three';
import { clamp01 } from '../../../game/core/numbers';

export type Tone = Color | number;

const converted = new Map<number, Color>();

export function hexColor(hex: number): Color {
  return linear(hex).clone();
}

/** A new colour; `share` is clamped to 0..1. */
export function colorMix(from: Tone, to: Tone, share: number): Color {
  const start = linear(from);
  const end = linear(to);
  const clamped = clamp01(share);
  const mixed = new Color();
  mixed.r = start.r + (end.r - start.r) * clamped;
  mixed.g = start.g + (end.g - start.g) * clamped;
  mixed.b = start.b + (end.b - start.b) * clamped;
  return mixed;
}

/** A new colour with every channel scaled, not clamped. */
export function shaded(tone: Tone, factor: number): Color {
  return linear(tone).clone().multiplyScalar(factor);
}

export function mixHex(from: number, to: number, share: number): number {
  return colorMix(from, to, share).getHex();
}

export function luminance(red: number, green: number, blue: number): number {
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** Colour rules run for every vertex, so each constant is converted from sRGB only once. */
function linear(tone: Tone): Color {
  if (typeof tone !== 'number') return tone;
  let color = converted.get(tone);
  if (!color) {
    color = new Color(tone);
    converted.set(tone, color);
  }
  return color;
}
