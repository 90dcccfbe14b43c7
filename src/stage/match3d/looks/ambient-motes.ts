// The drifting motes of painted maps, which the map scatter draws on the high tier.
import type { MapTable } from './types';

type Range = readonly [number, number];

export interface MoteLayer {
  /** Motion mode; 5 is reserved for glints. */
  mode: number;
  col: number;
  /** Alpha at a mote's centre. */
  a: number;
  /** Number of motes. */
  n: number;
  /** Size. */
  r: Range;
  /** Height of the motion. */
  h: Range;
  amp: number;
  /** Speed. */
  sp: Range;
  /** Drift direction; the first layer's drives all layers of a map. */
  wind: readonly [x: number, y: number];
  /** How many motes hug the map's landmarks. */
  near?: number;
  /** Extra glints at landmarks. */
  glint?: number;
}

export const AMBIENT_MOTES: MapTable<readonly MoteLayer[]> = {
  canyons: [
    {
      mode: 0,
      col: 0xfff0d0,
      a: 0.8,
      n: 70,
      r: [30, 52],
      h: [14, 70],
      amp: 70,
      sp: [0.7, 1.3],
      wind: [1, 0.25],
    },
    {
      mode: 2,
      col: 0xffe8c0,
      a: 0.1,
      n: 16,
      r: [80, 120],
      h: [8, 36],
      amp: 46,
      sp: [0.4, 0.8],
      wind: [0, 0],
    },
  ],
  passes: [
    {
      mode: 0,
      col: 0xfff0d0,
      a: 0.75,
      n: 46,
      r: [28, 48],
      h: [14, 60],
      amp: 60,
      sp: [0.6, 1.1],
      wind: [1, 0.08],
    },
    {
      mode: 2,
      col: 0xfff2d0,
      a: 0.1,
      n: 16,
      r: [80, 120],
      h: [8, 36],
      amp: 46,
      sp: [0.4, 0.8],
      wind: [0, 0],
    },
  ],
  mirror: [
    {
      mode: 1,
      col: 0xf4faff,
      a: 0.9,
      n: 80,
      r: [14, 24],
      h: [160, 320],
      amp: 90,
      sp: [0.8, 1.4],
      wind: [0.3, 0.1],
      glint: 14,
    },
  ],
  bramble: [
    { mode: 2, col: 0xfff7a0, a: 1, n: 74, r: [22, 34], h: [30, 130], amp: 70, sp: [0.7, 1.2], wind: [0, 0] },
  ],
  rubble: [
    {
      mode: 3,
      col: 0xffa040,
      a: 1,
      n: 76,
      r: [14, 24],
      h: [160, 340],
      amp: 50,
      sp: [0.8, 1.5],
      wind: [0.15, -0.3],
    },
    {
      mode: 3,
      col: 0xff8a40,
      a: 0.12,
      n: 18,
      r: [80, 130],
      h: [60, 150],
      amp: 36,
      sp: [0.4, 0.8],
      wind: [0.1, -0.2],
    },
  ],
  coliseum: [
    {
      mode: 4,
      col: 0xd2a45c,
      a: 0.9,
      n: 38,
      r: [20, 32],
      h: [20, 90],
      amp: 80,
      sp: [0.7, 1.2],
      wind: [0.8, 0.4],
    },
  ],
  hollow: [
    {
      mode: 2,
      col: 0x8af4ff,
      a: 1,
      n: 66,
      r: [14, 22],
      h: [40, 180],
      amp: 55,
      sp: [0.7, 1.2],
      wind: [0, 0],
      near: 40,
    },
  ],
};
