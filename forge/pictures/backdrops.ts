// The landscapes behind the screens, by their path under public/. To add one, add a composition.
import type { Composition } from './landscape/composition';

/**
 * Two entries of BACKDROPS use this landscape, the second through a spread, so moving a cloud or a
 * hill here changes both pictures. The spread copies only the top level: clouds, far and
 * foreground remain the same arrays in both, and neither may be altered in place. The isles grow
 * as they come down the picture, from 0.4 at y 206 to 1.04 at y 300, which makes the lower ones
 * look nearer. The foreground keeps to the two sides, with x at most 300 or at least 1390, and
 * leaves the middle open.
 */
const LOBBY: Composition = {
  region: 'home',
  seed: 711,
  sun: [1022, 205],
  valleyX: 962,
  drop: 0,
  rises: [290, 165, 150],
  lake: 130,
  clouds: [
    [170, 250, 120],
    [420, 130, 64],
    [1390, 235, 135],
    [1600, 120, 80],
    [700, 300, 58],
    [1180, 330, 60],
  ],
  far: [
    { kind: 'isle', x: 728, y: 206, scale: 0.4 },
    { kind: 'isle', x: 458, y: 236, scale: 0.62 },
    { kind: 'isle', x: 632, y: 300, scale: 1.04 },
  ],
  foreground: [
    [-30, 985, 270],
    [150, 1010, 190],
    [300, 1035, 130],
    [1705, 985, 280],
    [1530, 1015, 190],
    [1390, 1040, 120],
    [-40, 250, 210],
    [1715, 240, 220],
  ],
  path: true,
  stone: true,
};

/**
 * Each key is the picture's whole path, extension included, so renaming a key names another
 * picture. In the autumn lobby the overrides must follow the spread, or LOBBY's region would win.
 * Each entry has a foreground, even if it is empty, while near, far, afloat, path and dim appear
 * where wanted. Things that stand on each other are placed separately: the cottage at 735, 384
 * belongs to the isle at 690, 400 and must move with it. The menhirs form a ring by size, from 0.8
 * at the back to 1.5 in front.
 */
export const BACKDROPS: Record<string, Composition> = {
  'assets/ui/lobby-landscape-bg.jpg': LOBBY,
  'assets/backgrounds/home-fall.webp': {
    ...LOBBY,
    region: 'autumn',
    near: [
      { kind: 'pumpkin', x: 660, y: 690, scale: 0.8 },
      { kind: 'pumpkin', x: 1260, y: 720, scale: 1 },
      { kind: 'pumpkin', x: 1350, y: 750, scale: 0.6 },
    ],
  },
  // A ring of standing stones, one for each kind of creature, under an old tree.
  'assets/ui/creatures-landscape-bg.jpg': {
    region: 'verdant',
    seed: 23,
    sun: [1320, 170],
    valleyX: 1060,
    drop: -70,
    rises: [200, 150, 130],
    lake: 0,
    clouds: [
      [760, 150, 90],
      [1560, 260, 70],
    ],
    near: [
      { kind: 'menhir', x: 1060, y: 570, scale: 0.8, colour: '#b07cff' },
      { kind: 'menhir', x: 860, y: 590, scale: 0.95, colour: '#37bdf8' },
      { kind: 'menhir', x: 1260, y: 595, scale: 0.95, colour: '#56d97a' },
      { kind: 'menhir', x: 690, y: 700, scale: 1.4, colour: '#ff7a3c' },
      { kind: 'menhir', x: 1450, y: 720, scale: 1.5, colour: '#ffc62e' },
      { kind: 'tree', x: 250, y: 700, scale: 1.9 },
    ],
    foreground: [
      [60, 1050, 190],
      [1690, 1020, 220],
    ],
    dim: 0.2,
  },
  // From a headland over the sea: every far shore is a place to go.
  'assets/ui/world-landscape-bg.jpg': {
    region: 'tidereef',
    seed: 58,
    sun: [380, 190],
    valleyX: 520,
    drop: -60,
    rises: [150, 46, 0],
    lake: 380,
    clouds: [
      [820, 170, 110],
      [120, 300, 70],
      [1560, 130, 84],
    ],
    far: [{ kind: 'volcano', x: 1130, y: 400, scale: 0.9 }],
    afloat: [
      { kind: 'shards', x: 130, y: 450, scale: 0.36 },
      { kind: 'arch', x: 700, y: 590, scale: 0.9 },
      { kind: 'falls', x: 1500, y: 690, scale: 1.4 },
    ],
    foreground: [
      [-20, 1000, 260],
      [190, 1050, 160],
    ],
    path: true,
    dim: 0.15,
  },
  // A nest among blossoming trees at first light.
  'assets/ui/nursery-landscape-bg.jpg': {
    region: 'dawn',
    seed: 91,
    sun: [620, 330],
    valleyX: 700,
    drop: -20,
    rises: [170, 110, 190],
    lake: 130,
    clouds: [
      [300, 170, 100],
      [1000, 140, 76],
    ],
    near: [
      { kind: 'tree', x: 1480, y: 660, scale: 1.7 },
      { kind: 'nest', x: 1090, y: 790, scale: 1.25 },
    ],
    foreground: [
      [-30, 240, 260],
      [170, 130, 170],
      [40, 1040, 200],
    ],
    dim: 0.15,
  },
  // Almost all sky: the islands that the player builds on.
  'assets/ui/sanctuary-landscape-bg.jpg': {
    region: 'home',
    seed: 134,
    sun: [1380, 230],
    valleyX: 1200,
    drop: 290,
    rises: [170, 80, 70],
    lake: 130,
    clouds: [
      [180, 640, 170],
      [1120, 620, 150],
      [1560, 520, 110],
      [420, 170, 80],
      [1050, 130, 60],
    ],
    afloat: [
      { kind: 'isle', x: 1500, y: 330, scale: 0.5 },
      { kind: 'isle', x: 200, y: 300, scale: 0.9 },
      { kind: 'isle', x: 1210, y: 470, scale: 1.2 },
      { kind: 'cottage', x: 1235, y: 462, scale: 0.42, colour: '#3aa8f0' },
      { kind: 'isle', x: 690, y: 400, scale: 2.5 },
      { kind: 'cottage', x: 735, y: 384, scale: 0.95 },
    ],
    foreground: [],
    dim: 0.15,
  },
  // A market street in the dunes.
  'assets/ui/shop-landscape-bg.jpg': {
    region: 'sunscar',
    seed: 47,
    sun: [760, 190],
    valleyX: 850,
    drop: -30,
    rises: [260, 170, 70],
    lake: 0,
    clouds: [
      [260, 170, 84],
      [1380, 200, 110],
    ],
    afloat: [{ kind: 'arch', x: 850, y: 530, scale: 0.9 }],
    near: [
      { kind: 'stall', x: 600, y: 610, scale: 0.7, colour: '#63c94d' },
      { kind: 'stall', x: 1110, y: 630, scale: 0.85, colour: '#b35cff' },
      { kind: 'stall', x: 290, y: 770, scale: 1.6, colour: '#f2503f' },
      { kind: 'stall', x: 1450, y: 810, scale: 1.7, colour: '#3aa8f0' },
    ],
    foreground: [[20, 990, 200]],
    path: true,
    dim: 0.15,
  },
  // A waterfall feeds the lake at the edge of the woods.
  'assets/loading/verdant.jpg': {
    region: 'verdant',
    seed: 12,
    sun: [700, 210],
    valleyX: 900,
    drop: 40,
    rises: [300, 150, 110],
    lake: 220,
    clouds: [
      [300, 200, 120],
      [1120, 150, 80],
    ],
    far: [{ kind: 'tree', x: 330, y: 490, scale: 0.95 }],
    afloat: [{ kind: 'falls', x: 1330, y: 610, scale: 1.75 }],
    foreground: [
      [-20, 1000, 280],
      [210, 1050, 170],
      [1690, 1010, 240],
    ],
  },
  // A lit cottage at the end of a pumpkin field.
  'assets/loading/splash-fall.webp': {
    region: 'autumn',
    seed: 77,
    sun: [440, 370],
    valleyX: 560,
    drop: 50,
    rises: [230, 130, 170],
    lake: 0,
    clouds: [
      [800, 190, 130],
      [180, 150, 70],
      [1400, 130, 90],
    ],
    near: [
      { kind: 'tree', x: 1520, y: 680, scale: 1.4 },
      { kind: 'cottage', x: 1250, y: 720, scale: 1.3, colour: '#8a4ab0' },
      { kind: 'pumpkin', x: 1040, y: 770, scale: 0.8 },
      { kind: 'pumpkin', x: 330, y: 760, scale: 0.9 },
      { kind: 'pumpkin', x: 190, y: 860, scale: 1.7 },
      { kind: 'pumpkin', x: 1440, y: 880, scale: 1.4 },
    ],
    foreground: [[-40, 230, 230]],
    path: true,
  },
  // Ice spires between high peaks.
  'assets/loading/blizzardvault.jpg': {
    region: 'glacier',
    seed: 36,
    sun: [1180, 200],
    valleyX: 1000,
    drop: 70,
    rises: [430, 210, 120],
    lake: 170,
    clouds: [
      [700, 140, 80],
      [1500, 190, 110],
    ],
    afloat: [{ kind: 'shards', x: 1330, y: 620, scale: 1.25 }],
    near: [
      { kind: 'cottage', x: 380, y: 770, scale: 0.95, colour: '#f2503f' },
      { kind: 'shards', x: 1420, y: 830, scale: 0.4 },
    ],
    foreground: [
      [50, 1000, 380],
      [1650, 1010, 260],
    ],
    path: true,
  },
};
