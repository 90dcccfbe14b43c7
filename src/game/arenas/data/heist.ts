// The three heist arenas, side A only. Placed by hand: `npm run forge -- arenas sheet <folder>` draws them.

import type { HeistDef, HeistPadDef, HeistWallDef, Rect } from '../heist/types';
import type { Circle, Point } from '../types';

export const HEIST_SIZE = { W: 2300, H: 1260 } as const;

const at = (x: number, y: number): Point => ({ x, y });
const circle = (x: number, y: number, r: number): Circle => ({ x, y, r });
const wall = (role: string, ...r: Rect): HeistWallDef => ({ r, role });
const pillar = (role: string, x: number, y: number, r: number) => ({ x, y, r, role });
const pad = (x: number, y: number): HeistPadDef => ({ x, y, r: 44, kind: 'speed' });

const COURT_VAULT = { x: 250, y: 630, domeR: 84, padR: 34 };
const COURT_SPAWNS = [at(78, 520), at(78, 740), at(110, 630)];
const COURT_GUARD = [at(440, 630), at(400, 520), at(400, 740)];

/**
 * Three lanes: a nave through the shrine, an overgrown yard to the north, a ruined colonnade to the south.
 * An altar must break the line between the vaults: bots that see their goal walk straight at it, meet head-on
 * and hardly ever score.
 */
export const TEMPLE: HeistDef = {
  id: 'temple',
  name: 'Temple',
  ...HEIST_SIZE,
  walls: [
    wall('wing', 0, 390, 300, 450),
    wall('wing', 0, 810, 300, 870),
    wall('divider', 440, 390, 900, 434),
    wall('divider', 440, 826, 900, 870),
    wall('ruin', 660, 870, 720, 1070),
    wall('altar', 730, 550, 790, 710),
    wall('altar', 1010, 740, 1070, 820),
  ],
  pillars: [
    pillar('gate', 560, 545, 28),
    pillar('gate', 560, 715, 28),
    pillar('colonnade', 850, 1060, 28),
    pillar('colonnade', 1000, 1060, 28),
  ],
  pillarsCenter: [pillar('statue', 1150, 1085, 34)],
  bushes: [
    circle(215, 290, 56),
    circle(215, 970, 56),
    circle(690, 100, 54),
    circle(770, 135, 50),
    circle(810, 510, 48),
    circle(810, 750, 48),
    circle(785, 930, 50),
    circle(950, 250, 52),
  ],
  bushesCenter: [circle(1150, 170, 60)],
  pads: [pad(470, 205), pad(470, 1055)],
  vault: COURT_VAULT,
  spawns: COURT_SPAWNS,
  guard: COURT_GUARD,
  lanes: {
    north: [at(370, 500), at(375, 290), at(870, 320), at(1150, 320)],
    center: [at(560, 630), at(730, 485), at(1150, 630)],
    south: [at(370, 760), at(375, 1010), at(640, 1150), at(1150, 1175)],
  },
  shrine: circle(1150, 630, 96),
};

export const TEMPLE_DECOR = {
  statues: [
    { x: 270, y: 420, face: 1 },
    { x: 270, y: 840, face: 1 },
  ],
  banners: [at(70, 420), at(170, 420), at(70, 840), at(170, 840)],
  braziers: [at(630, 420), at(630, 840)],
};

const GARDEN_HEDGES: Rect[] = [
  [0, 750, 330, 806],
  [470, 880, 526, 1110],
  [470, 600, 800, 656],
  [640, 740, 696, 880],
  [470, 170, 526, 440],
  [790, 250, 846, 600],
  [760, 940, 1090, 996],
  [1000, 400, 1180, 456],
  [1010, 0, 1066, 200],
];

const halfTurn = ([x0, y0, x1, y1]: Rect): Rect => [
  HEIST_SIZE.W - x1,
  HEIST_SIZE.H - y1,
  HEIST_SIZE.W - x0,
  HEIST_SIZE.H - y0,
];

const GARDEN_BUSHES = [
  at(120, 130),
  at(130, 640),
  at(390, 330),
  at(680, 110),
  at(720, 530),
  at(590, 950),
  at(630, 1195),
  at(910, 470),
  at(830, 870),
  at(930, 110),
].map(({ x, y }) => circle(x, y, 48));

/**
 * A maze of hedges between opposite corners; every way through turns at least twice. The short hedge before
 * each court forks the way out, as the temple's altar does.
 */
export const GARDEN: HeistDef = {
  id: 'garden',
  name: 'Hedge Garden',
  ...HEIST_SIZE,
  sym: 'rot',
  tint: '#16281a',
  art: 'assets/heist/maps/garden_baked.webp',
  biome: 'clipped hedges, gravel walks',
  walls: [],
  wallsCenter: GARDEN_HEDGES.flatMap((rect) => [wall('hedge', ...rect), wall('hedge', ...halfTurn(rect))]),
  bushes: GARDEN_BUSHES,
  pads: [pad(894, 1134), pad(639, 378)],
  vault: { x: 235, y: 1040, domeR: 84, padR: 34 },
  spawns: [at(90, 1160), at(330, 1180), at(110, 900)],
  guard: [at(390, 1030), at(370, 900), at(420, 1160)],
  lanes: {
    east: [
      at(420, 1160),
      at(894, 1134),
      at(1165, 1045),
      at(1150, 900),
      at(1040, 885),
      at(1030, 720),
      at(1150, 630),
    ],
    north: [
      at(400, 900),
      at(400, 700),
      at(410, 520),
      at(600, 510),
      at(639, 378),
      at(730, 190),
      at(920, 210),
      at(925, 560),
      at(1150, 630),
    ],
  },
  shrine: circle(1150, 630, 96),
  navLattice: true,
  navStep: 60,
  enabled: true,
};

const ringBushes = (southMiddleX: number) => [
  circle(215, 290, 54),
  circle(215, 970, 54),
  circle(810, 630, 56),
  circle(760, 90, 50),
  circle(1010, 335, 48),
  circle(southMiddleX, 1060, 52),
  circle(1080, 925, 48),
  circle(700, 1180, 50),
];

/** One block of stone fills the middle: north is the shrine's way, south the quiet one. */
export const RING: HeistDef = {
  id: 'ring',
  name: 'Monolith Ring',
  ...HEIST_SIZE,
  sym: 'mirror',
  tint: '#1a2414',
  art: 'assets/heist/maps/ring_baked.webp',
  biome: 'standing stones on a moor',
  walls: [
    wall('wing', 0, 390, 300, 450),
    wall('wing', 0, 810, 300, 870),
    wall('cover', 630, 150, 690, 270),
    wall('cover', 630, 990, 690, 1110),
    wall('cover', 860, 60, 920, 170),
    wall('cover', 1000, 1130, 1090, 1190),
    wall('cover', 420, 370, 500, 430),
    wall('cover', 420, 830, 500, 890),
  ],
  wallsCenter: [wall('monolith', 880, 400, 1420, 860)],
  pillars: [
    pillar('gate', 560, 550, 28),
    pillar('gate', 560, 710, 28),
    pillar('column', 745, 490, 26),
    pillar('column', 745, 770, 26),
    pillar('column', 820, 1130, 26),
  ],
  bushes: ringBushes(925),
  pads: [pad(500, 230), pad(500, 1030)],
  vault: COURT_VAULT,
  spawns: COURT_SPAWNS,
  guard: COURT_GUARD,
  lanes: {
    north: [at(480, 500), at(640, 390), at(860, 270), at(1150, 250)],
    south: [at(480, 760), at(640, 870), at(860, 980), at(1150, 1030)],
  },
  shrine: circle(1150, 170, 96),
  navLattice: true,
  enabled: true,
};

/** Side A's bushes as older peers know them. */
export const LEGACY_HEIST_BUSHES: Record<string, Circle[]> = {
  garden: [...GARDEN_BUSHES, circle(1411, 131, 48)],
  ring: ringBushes(960),
};
