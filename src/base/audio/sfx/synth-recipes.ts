// Stand-ins for the sounds a fight cannot do without, used only when their files fail to load.
import type { Layer } from '../layers';

/**
 * Each entry is a sound's whole length and the layers that are mixed for it. `at` delays a layer
 * and counts from the start when left out, so `length` has to outlast the latest `at` plus that
 * layer's own `length`, or its tail would be cut off. In `super` the last layers begin at 0.32 and
 * the longer one runs 0.22, which ends at 0.54 within 0.6; `win_sting` ends at 0.6 within 0.62.
 * Noise layers carry a `q`, wave layers none, and a wave without `to` names a single pitch. The
 * key type is any string, so a name without a recipe compiles and yields undefined.
 */
export const SYNTH_RECIPES: Readonly<Record<string, { length: number; layers: readonly Layer[] }>> = {
  shot_streak: {
    length: 0.16,
    layers: [
      { noise: 'highpass', from: 1200, to: 400, q: 0.8, length: 0.1, peak: 0.35, attack: 0.002 },
      { wave: 'triangle', from: 1100, to: 420, length: 0.1, peak: 0.42, attack: 0.002 },
    ],
  },
  shot_pulse: {
    length: 0.18,
    layers: [
      { wave: 'sine', from: 520, to: 640, length: 0.12, peak: 0.4, attack: 0.01 },
      { noise: 'lowpass', from: 900, to: 500, q: 1, length: 0.12, peak: 0.16, attack: 0.01 },
    ],
  },
  shot_orbit: {
    length: 0.22,
    layers: [
      { wave: 'triangle', from: 700, to: 560, length: 0.14, peak: 0.3, attack: 0.006 },
      { wave: 'triangle', from: 880, to: 700, length: 0.14, peak: 0.22, attack: 0.01, at: 0.02 },
      { noise: 'bandpass', from: 1500, to: 1100, q: 1.4, length: 0.1, peak: 0.14, attack: 0.004 },
    ],
  },
  shot_spokes: {
    length: 0.16,
    layers: [
      { wave: 'square', from: 900, to: 280, length: 0.09, peak: 0.26, attack: 0.002 },
      { noise: 'highpass', from: 2500, to: 1200, q: 1, length: 0.08, peak: 0.2, attack: 0.001 },
    ],
  },
  shot_static: {
    length: 0.16,
    layers: [
      { noise: 'lowpass', from: 700, to: 250, q: 1, length: 0.12, peak: 0.38, attack: 0.004 },
      { wave: 'sine', from: 180, to: 110, length: 0.12, peak: 0.28, attack: 0.004 },
    ],
  },
  hit_fire: {
    length: 0.2,
    layers: [
      { noise: 'highpass', from: 1800, to: 600, q: 1, length: 0.12, peak: 0.4, attack: 0.002 },
      { wave: 'sine', from: 150, to: 75, length: 0.14, peak: 0.38, attack: 0.003 },
    ],
  },
  hit_water: {
    length: 0.22,
    layers: [
      { noise: 'bandpass', from: 1400, to: 350, q: 0.9, length: 0.16, peak: 0.4, attack: 0.003 },
      { wave: 'sine', from: 500, to: 200, length: 0.14, peak: 0.28, attack: 0.004 },
    ],
  },
  hit_nature: {
    length: 0.2,
    layers: [
      { noise: 'lowpass', from: 1100, to: 400, q: 1, length: 0.13, peak: 0.36, attack: 0.003 },
      { wave: 'triangle', from: 340, to: 220, length: 0.12, peak: 0.3, attack: 0.003 },
    ],
  },
  hit_storm: {
    length: 0.18,
    layers: [
      { noise: 'highpass', from: 2600, to: 1000, q: 1, length: 0.09, peak: 0.34, attack: 0.001 },
      { wave: 'square', from: 820, to: 200, length: 0.1, peak: 0.28, attack: 0.002 },
    ],
  },
  hit_earth: {
    length: 0.24,
    layers: [
      { wave: 'sine', from: 95, to: 55, length: 0.2, peak: 0.48, attack: 0.004 },
      { noise: 'lowpass', from: 500, to: 200, q: 1, length: 0.16, peak: 0.3, attack: 0.004 },
    ],
  },
  hit_shadow: {
    length: 0.24,
    layers: [
      { noise: 'lowpass', from: 450, to: 150, q: 1, length: 0.18, peak: 0.3, attack: 0.006 },
      { wave: 'sine', from: 220, to: 70, length: 0.18, peak: 0.32, attack: 0.006 },
    ],
  },
  hit_ice: {
    length: 0.22,
    layers: [
      { noise: 'highpass', from: 3200, to: 1800, q: 1, length: 0.08, peak: 0.28, attack: 0.001 },
      { wave: 'sine', from: 1400, to: 1050, length: 0.16, peak: 0.28, attack: 0.002 },
      { wave: 'sine', from: 2100, to: 1600, length: 0.1, peak: 0.13, attack: 0.002 },
    ],
  },
  heavy_hit: {
    length: 0.32,
    layers: [
      { wave: 'sine', from: 130, to: 45, length: 0.28, peak: 0.55, attack: 0.004 },
      { noise: 'lowpass', from: 1200, to: 300, q: 1, length: 0.18, peak: 0.42, attack: 0.002 },
    ],
  },
  ko: {
    length: 0.7,
    layers: [
      { wave: 'sine', from: 110, to: 32, length: 0.6, peak: 0.55, attack: 0.006 },
      { wave: 'triangle', from: 420, to: 80, length: 0.35, peak: 0.28, attack: 0.004 },
      { noise: 'lowpass', from: 1500, to: 250, q: 1, length: 0.22, peak: 0.32, attack: 0.002 },
    ],
  },
  my_death: {
    length: 0.72,
    layers: [
      { wave: 'sine', from: 90, to: 26, length: 0.64, peak: 0.6, attack: 0.008 },
      { wave: 'sine', from: 45, to: 20, length: 0.6, peak: 0.36, attack: 0.01 },
      { wave: 'triangle', from: 320, to: 60, length: 0.36, peak: 0.28, attack: 0.004 },
      { noise: 'lowpass', from: 1000, to: 180, q: 1, length: 0.24, peak: 0.3, attack: 0.003 },
    ],
  },
  shard: {
    length: 0.32,
    layers: [
      { wave: 'sine', from: 1050, length: 0.1, peak: 0.3, attack: 0.002 },
      { wave: 'sine', from: 1400, length: 0.12, peak: 0.32, attack: 0.002, at: 0.05 },
      { wave: 'sine', from: 1900, length: 0.16, peak: 0.28, attack: 0.002, at: 0.1 },
    ],
  },
  crate: {
    length: 0.22,
    layers: [
      { wave: 'triangle', from: 340, to: 150, length: 0.09, peak: 0.4, attack: 0.001 },
      { noise: 'bandpass', from: 1800, to: 900, q: 1.2, length: 0.1, peak: 0.34, attack: 0.001 },
    ],
  },
  super: {
    length: 0.6,
    layers: [
      { noise: 'bandpass', from: 400, to: 2600, q: 0.7, length: 0.32, peak: 0.28, attack: 0.05 },
      { wave: 'sawtooth', from: 220, to: 640, length: 0.3, peak: 0.2, attack: 0.05 },
      { wave: 'sine', from: 140, to: 60, length: 0.22, peak: 0.48, attack: 0.003, at: 0.32 },
      { noise: 'lowpass', from: 1400, to: 300, q: 1, length: 0.18, peak: 0.38, attack: 0.002, at: 0.32 },
    ],
  },
  win_sting: {
    length: 0.62,
    layers: [
      { wave: 'triangle', from: 523.25, length: 0.16, peak: 0.32, attack: 0.004 },
      { wave: 'triangle', from: 659.25, length: 0.16, peak: 0.32, attack: 0.004, at: 0.14 },
      { wave: 'triangle', from: 783.99, length: 0.32, peak: 0.38, attack: 0.004, at: 0.28 },
    ],
  },
};
