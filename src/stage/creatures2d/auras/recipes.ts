// The thirty auras: their layers in drawing order, and the shape that their celebration bursts with.
import type { AuraLayer, Shape } from './types';

/**
 * Serves to check the table below through `satisfies` and isn't the type of its entries. Those
 * keep their exact literal types, so code that reads the table sees the precise names and values.
 */
interface AuraRecipe {
  /**
   * A shape without a colour or a size, and it must be one that `particles.ts` has a drawer for.
   * It need not occur among the aura's own layers: `aurora` bursts with stars although none of its
   * layers draws one.
   */
  readonly burst: Shape;
  /**
   * The order counts within one pass, where a later layer covers an earlier one; whether a layer
   * lies behind or before the creature is decided by its own function and not by its place here.
   * In `fireflies`, for instance, `drift` comes before `ground`, so the ring is painted over the
   * flies that are behind the creature, while those in front are untouched by it. `k` names the
   * kind of layer and thereby the settings it accepts. Settings left out take the defaults of the
   * layer's function: a bare `twinkle` gets a size of 0.022, a radius of 0.4 and a rate of 0.7.
   */
  readonly layers: readonly AuraLayer[];
}

/**
 * Lengths are shares of the frame's `side`, so a recipe fits any drawing size. An orbit's speed is
 * in turns a second: at 0.4 the stars of `gold` need 2.5 seconds a round, and their `rx` of 0.4 is
 * widened to 0.472. The negative speed in `shadow` runs the other way. For `rise` and `fall` the
 * speed is in trips a second, varied by particle. Write `ry` as about 0.3 of `rx` for a course
 * that is round when seen from above. `n` is the full number, which `layerCount` turns into the
 * number drawn.
 */
export const AURA_RECIPES = {
  gold: {
    burst: 'star',
    layers: [
      { k: 'rim', col: '#ffd76a', a: 0.2 },
      { k: 'ground', col: '#ffce4d', dash: true },
      { k: 'rise', shape: 'dot', cols: ['#ffe28a', '#fff4c2'], n: 8, size: 0.013, speed: 0.35 },
      { k: 'orbit', shape: 'star', cols: ['#fff3b0'], n: 3, size: 0.026, speed: 0.4, rx: 0.4, ry: 0.11 },
    ],
  },
  nature: {
    burst: 'leaf',
    layers: [
      { k: 'ground', col: '#4ade80' },
      {
        k: 'orbit',
        shape: 'leaf',
        cols: ['#4ade80', '#86efac', '#22c55e'],
        n: 4,
        size: 0.028,
        speed: 0.3,
        rx: 0.4,
        ry: 0.13,
        bob: 0.03,
      },
      { k: 'rise', shape: 'dot', cols: ['#bbf7d0'], n: 6, size: 0.011 },
    ],
  },
  frost: {
    burst: 'flake',
    layers: [
      { k: 'rim', col: '#7dd3fc', a: 0.2 },
      { k: 'ground', col: '#a5f3fc' },
      { k: 'fall', shape: 'flake', cols: ['#e0f2fe', '#bae6fd'], n: 9, size: 0.02 },
      { k: 'twinkle', cols: ['#e0f2fe'], n: 3 },
    ],
  },
  emerald: {
    burst: 'gem',
    layers: [
      { k: 'ground', col: '#3ddc84' },
      {
        k: 'rise',
        shape: 'ember',
        cols: ['#3ddc84', '#a7f3d0'],
        n: 10,
        size: 0.016,
        speed: 0.6,
        shrink: true,
      },
      { k: 'orbit', shape: 'gem', cols: ['#6ee7b7'], n: 2, size: 0.024, speed: 0.4, rx: 0.4, ry: 0.12 },
    ],
  },
  inferno: {
    burst: 'ember',
    layers: [
      { k: 'ground', col: '#ff6a1a', glowA: 0.45 },
      { k: 'flames', cols: ['#ff4500', '#ffc040'], n: 9 },
      {
        k: 'rise',
        shape: 'ember',
        cols: ['#ff7a1a', '#ffd166'],
        n: 12,
        size: 0.014,
        speed: 0.7,
        shrink: true,
      },
    ],
  },
  thunder: {
    burst: 'star',
    layers: [
      { k: 'ground', col: '#facc15', dash: true },
      { k: 'arcs', col: '#fde047', n: 2, rate: 1.3 },
      { k: 'rise', shape: 'dot', cols: ['#fff7b0'], n: 6, size: 0.01, speed: 0.9 },
      { k: 'twinkle', cols: ['#fef08a'], n: 2 },
    ],
  },
  shadow: {
    burst: 'dot',
    layers: [
      { k: 'rim', col: '#9b6dff', a: 0.26 },
      { k: 'ground', col: '#7c3aed', glowCol: '#4c1d95' },
      {
        k: 'rise',
        shape: 'soft',
        cols: ['#4c1d95', '#6d28d9'],
        n: 7,
        size: 0.04,
        speed: 0.25,
        back: 0.6,
        a: 0.7,
      },
      { k: 'orbit', shape: 'dot', cols: ['#c4b5fd'], n: 3, size: 0.012, speed: -0.45, rx: 0.38, ry: 0.12 },
    ],
  },
  crimson: {
    burst: 'ember',
    layers: [
      { k: 'ground', col: '#dc2626' },
      {
        k: 'rise',
        shape: 'ember',
        cols: ['#ef4444', '#fca5a5'],
        n: 10,
        size: 0.014,
        speed: 0.6,
        shrink: true,
      },
      { k: 'arcs', col: '#f87171', n: 1, rate: 0.9 },
    ],
  },
  cosmic: {
    burst: 'star',
    layers: [
      { k: 'rim', col: '#818cf8', a: 0.18 },
      { k: 'ground', col: '#818cf8' },
      {
        k: 'orbit',
        shape: 'star',
        cols: ['#c7d2fe', '#a5b4fc', '#ffffff'],
        n: 8,
        size: 0.012,
        speed: 0.25,
        rx: 0.42,
        ry: 0.14,
        tilt: -0.25,
      },
      { k: 'twinkle', cols: ['#e0e7ff'], n: 4 },
    ],
  },
  abyss: {
    burst: 'bubble',
    layers: [
      { k: 'ground', col: '#2ce8c8' },
      { k: 'rise', shape: 'bubble', cols: ['#5eead4'], n: 7, size: 0.016, speed: 0.4, pop: true },
      { k: 'wisp', col: '#2ce8c8', n: 2, size: 0.022, speed: 0.4, rx: 0.4, ry: 0.12 },
    ],
  },
  prism: {
    burst: 'gem',
    layers: [
      { k: 'ground', col: '#ffffff', rainbow: true },
      { k: 'orbit', shape: 'gem', cols: 'rainbow', n: 5, size: 0.022, speed: 0.35, rx: 0.42, ry: 0.13 },
      { k: 'twinkle', cols: 'rainbow', n: 4 },
    ],
  },
  snowflake: {
    burst: 'flake',
    layers: [
      { k: 'ground', col: '#bfe6ff' },
      {
        k: 'orbit',
        shape: 'flake',
        cols: ['#f0f9ff', '#bfe6ff'],
        n: 6,
        size: 0.024,
        speed: 0.18,
        rx: 0.42,
        ry: 0.13,
        bob: 0.03,
      },
      { k: 'fall', shape: 'flake', cols: ['#e0f2fe'], n: 4, size: 0.014 },
    ],
  },
  candycane: {
    burst: 'candy',
    layers: [
      { k: 'ground', col: '#ff5a6e' },
      { k: 'helix', cols: ['#ff3b4f', '#ffffff'], rx: 0.4, turns: 1.6, stripes: 14, w: 1.2 },
      {
        k: 'orbit',
        shape: 'candy',
        cols: ['#e11d48'],
        n: 2,
        size: 0.026,
        speed: 0.3,
        rx: 0.42,
        ry: 0.12,
        oy: 0.12,
      },
    ],
  },
  hearth: {
    burst: 'ember',
    layers: [
      { k: 'rim', col: '#ffae42', a: 0.24 },
      { k: 'ground', col: '#ffae42' },
      { k: 'flames', cols: ['#ff8a00', '#ffd27a'], n: 6, h: 0.055 },
      {
        k: 'rise',
        shape: 'ember',
        cols: ['#ffae42', '#ffe0a3'],
        n: 9,
        size: 0.012,
        speed: 0.45,
        shrink: true,
      },
    ],
  },
  aurora: {
    burst: 'star',
    layers: [
      { k: 'aurora', cols: ['#5ef2c2', '#8b5cf6', '#38bdf8'] },
      { k: 'ground', col: '#5ef2c2' },
      { k: 'rise', shape: 'dot', cols: ['#a7f3d0', '#c4b5fd'], n: 6, size: 0.011, speed: 0.3 },
    ],
  },
  batflutter: {
    burst: 'bat',
    layers: [
      { k: 'ground', col: '#8b5cf6', glowCol: '#fb923c', glowA: 0.3 },
      {
        k: 'orbit',
        shape: 'bat',
        cols: ['#241433'],
        n: 4,
        size: 0.03,
        speed: 0.38,
        rx: 0.44,
        ry: 0.15,
        oy: -0.1,
        bob: 0.04,
      },
      { k: 'twinkle', cols: ['#fdba74'], n: 2 },
    ],
  },
  pumpkinglow: {
    burst: 'pumpkin',
    layers: [
      { k: 'ground', col: '#fb923c', glowA: 0.45 },
      {
        k: 'orbit',
        shape: 'pumpkin',
        cols: ['#f97316'],
        n: 3,
        size: 0.034,
        speed: 0.16,
        rx: 0.4,
        ry: 0.1,
        oy: 0.36,
      },
      {
        k: 'rise',
        shape: 'ember',
        cols: ['#fdba74', '#fde68a'],
        n: 6,
        size: 0.011,
        speed: 0.4,
        shrink: true,
      },
    ],
  },
  ghostwisp: {
    burst: 'soft',
    layers: [
      { k: 'ground', col: '#a7f3d0', a: 0.5 },
      { k: 'wisp', col: '#e6fff4', n: 3, size: 0.05, speed: 0.32, rx: 0.42, ry: 0.15, oy: -0.04 },
      { k: 'rise', shape: 'soft', cols: ['#bbf7d0'], n: 4, size: 0.022, speed: 0.25, a: 0.6 },
    ],
  },
  spidersilk: {
    burst: 'star',
    layers: [
      { k: 'ground', col: '#cbd5e1', a: 0.6, web: true },
      { k: 'spider', col: '#f97316' },
      { k: 'twinkle', cols: ['#f8fafc'], n: 3, size: 0.016 },
    ],
  },
  twinklelights: {
    burst: 'dot',
    layers: [
      { k: 'lights', cols: ['#ff4d4d', '#ffd23f', '#3ddc84', '#4da6ff', '#ff7ad9'], n: 12 },
      { k: 'twinkle', cols: ['#fff7d6'], n: 2 },
    ],
  },
  snowcrown: {
    burst: 'flake',
    layers: [
      {
        k: 'orbit',
        shape: 'flake',
        cols: ['#f0f9ff', '#bae6fd'],
        n: 7,
        size: 0.02,
        speed: 0.3,
        rx: 0.2,
        ry: 0.05,
        oy: -0.47,
      },
      { k: 'fall', shape: 'flake', cols: ['#e0f2fe'], n: 7, size: 0.013, speed: 0.28, spread: 0.24 },
      { k: 'ground', col: '#bae6fd', a: 0.55 },
    ],
  },
  hollyberry: {
    burst: 'holly',
    layers: [
      { k: 'ground', col: '#22c55e' },
      {
        k: 'orbit',
        shape: 'holly',
        cols: ['#e11d48'],
        n: 3,
        size: 0.03,
        speed: 0.25,
        rx: 0.42,
        ry: 0.12,
        bob: 0.03,
      },
      { k: 'twinkle', cols: ['#ffd76a'], n: 5 },
    ],
  },
  sleighbells: {
    burst: 'bell',
    layers: [
      { k: 'ground', col: '#fbbf24', dash: true },
      {
        k: 'orbit',
        shape: 'bell',
        cols: ['#fbbf24'],
        n: 3,
        size: 0.032,
        speed: 0.28,
        rx: 0.42,
        ry: 0.12,
        oy: -0.06,
      },
      { k: 'twinkle', cols: ['#fff3b0'], n: 4 },
    ],
  },
  lovebugs: {
    burst: 'heart',
    layers: [
      { k: 'ground', col: '#ff5d8f' },
      {
        k: 'rise',
        shape: 'heart',
        cols: ['#ff5d8f', '#ff9ec0', '#ff3d6e'],
        n: 7,
        size: 0.026,
        speed: 0.3,
        wob: 0.035,
      },
    ],
  },
  fireflies: {
    burst: 'dot',
    layers: [
      { k: 'drift', cols: ['#d9ff3a', '#fff176'], n: 9, size: 0.015 },
      { k: 'ground', col: '#d9f99d', a: 0.45 },
    ],
  },
  bubblepop: {
    burst: 'bubble',
    layers: [
      { k: 'ground', col: '#67e8f9', a: 0.6 },
      {
        k: 'rise',
        shape: 'bubble',
        cols: ['#a5f3fc', '#c7d2fe', '#fbcfe8'],
        n: 9,
        size: 0.02,
        speed: 0.32,
        wob: 0.03,
        pop: true,
      },
    ],
  },
  sakura: {
    burst: 'petal',
    layers: [
      { k: 'ground', col: '#ffb3cf', a: 0.6 },
      {
        k: 'fall',
        shape: 'petal',
        cols: ['#ffc0d9', '#ff9ec7', '#ffe4ee'],
        n: 10,
        size: 0.02,
        speed: 0.2,
        sway: 0.07,
      },
    ],
  },
  stardust: {
    burst: 'star',
    layers: [
      {
        k: 'orbit',
        shape: 'star',
        cols: ['#ffffff', '#c7d2fe', '#fde68a'],
        n: 10,
        size: 0.012,
        speed: 0.22,
        rx: 0.43,
        ry: 0.13,
        tilt: -0.3,
      },
      {
        k: 'orbit',
        shape: 'dot',
        cols: ['#a5b4fc', '#f0abfc'],
        n: 8,
        size: 0.008,
        speed: -0.3,
        rx: 0.36,
        ry: 0.11,
        tilt: 0.35,
      },
      { k: 'twinkle', cols: ['#ffffff'], n: 3 },
      { k: 'ground', col: '#a5b4fc', a: 0.5 },
    ],
  },
  rainbowcomet: {
    burst: 'star',
    layers: [
      { k: 'ground', col: '#ffffff', rainbow: true },
      { k: 'comet', speed: 0.55, tilt: -0.2 },
      { k: 'twinkle', cols: 'rainbow', n: 3 },
    ],
  },
  lanternfloat: {
    burst: 'lantern',
    layers: [
      { k: 'ground', col: '#ffb347', a: 0.6 },
      {
        k: 'rise',
        shape: 'lantern',
        cols: ['#ff8a4c', '#ffb347', '#ff6f61'],
        n: 4,
        size: 0.03,
        speed: 0.16,
        h: 0.85,
        back: 0.45,
        wob: 0.03,
      },
      { k: 'drift', cols: ['#ffe9a8'], n: 4, size: 0.008 },
    ],
  },
} as const satisfies Record<string, AuraRecipe>;
