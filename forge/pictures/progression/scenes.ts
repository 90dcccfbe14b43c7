// The places behind missions, road and pass, and the strips of landscape behind the mission cards.
import { BEACON, banner, LANTERN, NOTICE_BOARD, SIGNPOST, standing, TROPHY } from '../foregrounds';
import type { Composition, Landmark } from '../landscape/composition';
import { REGIONS, type RegionName } from '../landscape/regions';

/**
 * Describes painted backgrounds purely as data, keyed by image path: where the sun, hills, lake,
 * clouds and landmarks go, with nothing drawn here. The four large scenes are written out by hand,
 * one entry for one picture. The mission strips are derived instead, from a short table that names
 * a region and a landmark, while the rest of their layout is shared. Where a prop comes from
 * standing(), its result is spread into near, so one call can place the same prop several times
 * among the plain landmarks.
 */
export const PROGRESSION_BACKDROPS: Record<string, Composition> = {
  // The trailhead under the high peaks.
  'assets/ui/missions-landscape-bg.webp': {
    region: { ...REGIONS.stonepeak, ground: ['#b4d878', '#4c8058'] },
    seed: 311,
    sun: [1240, 150],
    valleyX: 1100,
    drop: 60,
    rises: [470, 220, 90],
    lake: 90,
    clouds: [
      [420, 120, 90],
      [1520, 230, 80],
    ],
    near: [
      { kind: 'stall', x: 520, y: 680, scale: 0.6, colour: '#63c94d' },
      ...standing(SIGNPOST, [1290, 730, 0.75]),
      ...standing(NOTICE_BOARD, [230, 850, 1.45]),
      ...standing(LANTERN, [1490, 850, 1.35]),
    ],
    foreground: [[1700, 1020, 220]],
    path: true,
    dim: 0.18,
  },
  // Islands that climb into the sky, each larger than the last.
  'assets/ui/road-landscape-bg.webp': {
    region: 'home',
    seed: 402,
    sun: [1480, 130],
    valleyX: 300,
    drop: 170,
    rises: [210, 120, 60],
    lake: 110,
    clouds: [
      [240, 190, 100],
      [700, 110, 70],
      [1080, 520, 130],
      [1580, 440, 110],
    ],
    afloat: [
      { kind: 'isle', x: 330, y: 480, scale: 0.45 },
      { kind: 'isle', x: 620, y: 390, scale: 0.7 },
      { kind: 'isle', x: 970, y: 290, scale: 0.95 },
      { kind: 'isle', x: 1390, y: 220, scale: 1.4 },
    ],
    near: [
      ...standing(banner('#3a8cf0'), [150, 850, 1.15], [500, 850, 1.15]),
      ...standing(TROPHY, [1440, 856, 1.25]),
    ],
    foreground: [[-20, 1020, 220]],
    dim: 0.15,
  },
  // The way up to a gate at dusk.
  'assets/ui/pass-landscape-bg.webp': {
    region: 'dusk',
    seed: 520,
    sun: [1180, 300],
    valleyX: 1180,
    drop: 20,
    rises: [400, 240, 100],
    lake: 0,
    clouds: [
      [300, 160, 120],
      [820, 110, 70],
    ],
    afloat: [{ kind: 'arch', x: 1180, y: 590, scale: 1.5 }],
    near: [
      ...standing(BEACON, [900, 720, 0.7], [1480, 730, 0.75]),
      ...standing(banner('#a04cf0'), [180, 860, 1.5], [1590, 870, 1.5]),
    ],
    foreground: [[20, 1000, 300]],
    path: true,
    dim: 0.15,
  },
  // A village in deep snow, when the lamps are lit.
  'assets/ui/pass-winter-bg.webp': {
    region: 'holiday',
    isSnowy: true,
    seed: 612,
    sun: [520, 210],
    valleyX: 700,
    drop: 20,
    rises: [380, 190, 130],
    lake: 120,
    clouds: [
      [1000, 130, 90],
      [160, 170, 70],
    ],
    near: [
      { kind: 'cottage', x: 1080, y: 620, scale: 0.6, colour: '#3aa8f0' },
      { kind: 'cottage', x: 1420, y: 740, scale: 1.2, colour: '#d62839' },
      { kind: 'stall', x: 230, y: 790, scale: 1.2, colour: '#d62839' },
    ],
    foreground: [[1700, 1030, 220]],
    dim: 0.15,
  },
};

/** A card's words stand on the left, so each landmark stands on the right. */
const BANNERS: Record<string, [RegionName, Omit<Landmark, 'x'>]> = {
  red: ['emberwild', { kind: 'volcano', y: 560, scale: 1.1 }],
  gold: ['sunscar', { kind: 'arch', y: 600, scale: 1.3 }],
  green: ['verdant', { kind: 'falls', y: 600, scale: 1.3 }],
  teal: ['tidereef', { kind: 'isle', y: 400, scale: 1.5 }],
  blue: ['glacier', { kind: 'shards', y: 600, scale: 1.1 }],
  purple: ['shadowabyss', { kind: 'menhir', y: 620, scale: 1.7, colour: '#e0a0ff' }],
};

/**
 * Turns each row of BANNERS into a full composition; only the path, region, seed and landmark
 * differ from strip to strip. The seed is 900 plus the row's position: teal is the fourth row, so
 * its index is 3 and bg_teal.jpg gets seed 903. Rows inserted or reordered therefore shift the
 * seeds of the rows they pass, so a new colour that must leave the others alone goes at the end.
 * The x of 1300 is written after the spread, and the table's type leaves x out, so a row cannot
 * move its landmark towards the words.
 */
export const MISSION_BANNERS: Record<string, Composition> = Object.fromEntries(
  Object.entries(BANNERS).map(([group, [region, landmark]], index) => [
    `assets/ui/missions/bg_${group}.jpg`,
    {
      region,
      seed: 900 + index,
      sun: [1000, 300],
      valleyX: 1150,
      drop: 40,
      rises: [220, 130, 70],
      lake: 140,
      clouds: [[500, 330, 90]],
      afloat: [{ ...landmark, x: 1300 }],
      foreground: [],
    },
  ]),
);
