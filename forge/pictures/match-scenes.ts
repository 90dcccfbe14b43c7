// The landscapes behind the results. The creature stands at the left, so the light falls there.
import type { Composition } from './landscape/composition';

/**
 * Describes the scenes as plain data, built on one base layout that the others vary. The standing
 * stones frame the creature's place: the smaller pair lies 250 to either side of the valley's
 * middle at 440. Nothing is painted here; make.ts passes the plans to paintLandscape.
 */
const RING_OF_STONES: Composition = {
  region: 'triumph',
  seed: 91,
  sun: [430, 330],
  valleyX: 440,
  drop: 70,
  rises: [280, 170, 110],
  lake: 70,
  clouds: [
    [90, 190, 105],
    [800, 150, 80],
    [1130, 290, 120],
    [1520, 150, 110],
  ],
  far: [
    { kind: 'isle', x: 880, y: 330, scale: 0.6 },
    { kind: 'isle', x: 1400, y: 300, scale: 0.9 },
  ],
  near: [
    { kind: 'menhir', x: 190, y: 690, scale: 0.95, colour: '#ffc62e' },
    { kind: 'menhir', x: 690, y: 690, scale: 0.95, colour: '#ffc62e' },
    { kind: 'menhir', x: 60, y: 790, scale: 1.5, colour: '#ff7a3c' },
    { kind: 'menhir', x: 830, y: 790, scale: 1.5, colour: '#ff7a3c' },
  ],
  foreground: [
    [-40, 1030, 190],
    [1700, 1000, 260],
    [1480, 1040, 160],
  ],
};

/**
 * Spreading replaces whole lists instead of merging them, so a changed "far" drops the base's
 * isles, while clouds and foreground stay shared. The arena recolours copies of the stones, which
 * leaves the base's gold and orange ones untouched.
 */
export const MATCH_SCENES: Record<string, Composition> = {
  'assets/backgrounds/results-win.webp': RING_OF_STONES,
  'assets/backgrounds/match-results-arena.webp': {
    ...RING_OF_STONES,
    region: 'home',
    seed: 17,
    sun: [380, 220],
    rises: [330, 150, 130],
    far: [{ kind: 'isle', x: 1200, y: 280, scale: 1 }],
    near: RING_OF_STONES.near?.map((stone) => ({ ...stone, colour: '#7df0e0' })),
    dim: 0.12,
  },
  'assets/backgrounds/results-loss.webp': {
    ...RING_OF_STONES,
    region: 'dusk',
    seed: 44,
    sun: [560, 470],
    rises: [220, 140, 120],
    lake: 110,
    far: [{ kind: 'isle', x: 150, y: 360, scale: 0.6 }],
    near: [
      { kind: 'menhir', x: 110, y: 760, scale: 1.3, colour: '#9fd8ff' },
      { kind: 'menhir', x: 760, y: 720, scale: 1, colour: '#9fd8ff' },
      { kind: 'tree', x: 1450, y: 760, scale: 1.7 },
    ],
    dim: 0.15,
  },
};
