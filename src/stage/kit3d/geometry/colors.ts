// Vertex colours in the renderer's linear space. A number stands for a 24-bit sRGB value.
import { Color } from 'three';
import { clamp01 } from '../../../game/core/numbers';

export type Tone = Color | number;

const converted = new Map<number, Color>();

export function hexColor(hex: number): Color {
  return linear(hex).clone();
}

/** A new colour; `t` is clamped to 0..1. */
export function colorMix(from: Tone, to: Tone, t: number): Color {
  const a = linear(from);
  const b = linear(to);
  const k = clamp01(t);
  const mixed = new Color();
  mixed.r = a.r + (b.r - a.r) * k;
  mixed.g = a.g + (b.g - a.g) * k;
  mixed.b = a.b + (b.b - a.b) * k;
  return mixed;
}

/** A new colour with every channel scaled, not clamped. */
export function shaded(tone: Tone, factor: number): Color {
  return linear(tone).clone().multiplyScalar(factor);
}

export function mixHex(from: number, to: number, t: number): number {
  return colorMix(from, to, t).getHex();
}

export function luminance(r: number, g: number, b: number): number {
  return 0.2126 * r + 0.7152 * g + 0.0722 * b;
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
