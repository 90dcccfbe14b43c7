// The looks of one-on-one arenas ("duel:" and a name), and the fixed training ground.
import { own } from '../../core/own';
import type { ArenaLayout, ObstacleKind } from '../types';

export interface DuelTheme {
  biome: string;
  ground: string;
  /** One is picked for each piece of cover. */
  cover: readonly ObstacleKind[];
  bushes?: number;
  bg?: string;
  bgPad?: number;
}

export const DUEL_THEMES = {
  emberfield: { biome: 'ember', ground: 'emberwild', cover: ['rock', 'ruins', 'rock'] },
  tidepool: { biome: 'tide', ground: 'typhoonreef', cover: ['rock', 'log', 'stump'] },
  verdant: { biome: 'root', ground: 'verdant', cover: ['tree', 'stump', 'log'], bushes: 4 },
  stormpeak: { biome: 'storm', ground: 'thunder', cover: ['rock', 'ruins', 'rock'] },
  canyon: { biome: 'cliff', ground: 'sunscar', cover: ['rock', 'cactus', 'cactus'] },
  nightfall: { biome: 'dusk', ground: 'shadowabyss', cover: ['ruins', 'stump', 'tree'] },
  frostspire: { biome: 'frost', ground: 'glacier', cover: ['rock', 'rock', 'ruins'] },
  neutralarena: { biome: 'stone', ground: 'stonepeak', cover: ['crate', 'rock', 'tree'] },
  tutorial: {
    biome: 'root',
    ground: 'verdant',
    cover: ['tree', 'rock'],
    bg: 'assets/terrain/maps/trainyard_baked.webp',
    bgPad: 90,
  },
} as const satisfies Record<string, DuelTheme>;

/** The two fighters of a themed duel start this share of the width from the centre. */
export const THEMED_SPAWN_SHARE = 0.17;

export const TUTORIAL_ARENA = { W: 1505, H: 847 } as const;

type Offset = [x: number, y: number];

/** Offsets from the arena's centre. */
export const TUTORIAL_LAYOUT: { start: Offset; static: Offset[]; mover: Offset; bot: Offset } = {
  start: [0, -94],
  static: [
    [-188, -244],
    [0, -244],
    [181, -244],
  ],
  mover: [281, -124],
  bot: [-281, -124],
};

const THEME_PREFIX = 'duel:';
const TUTORIAL_SCALE = 1.125;
// biome-ignore format: rows of x, y, r
const TUTORIAL_GROUND = {
  trees: [
    [110, 60, 48], [300, 48, 50], [500, 52, 46], [840, 50, 48], [1040, 56, 50], [1230, 62, 48],
    [120, 700, 48], [330, 712, 50], [520, 700, 46], [830, 706, 50], [1030, 698, 48], [1230, 690, 50],
    [50, 190, 44], [60, 330, 46], [1290, 130, 46], [1285, 470, 48], [1260, 620, 46],
  ],
  rocks: [[150, 210, 32], [1090, 220, 30], [200, 450, 30], [1180, 590, 32]],
  bushes: [[215, 330, 56], [1150, 540, 58], [345, 590, 56], [1120, 320, 52]],
};

/** Null for an arena kind that is no theme; an unknown name is the neutral arena. */
export function duelTheme(arenaKind: unknown): DuelTheme | null {
  if (typeof arenaKind !== 'string' || !arenaKind.startsWith(THEME_PREFIX)) return null;
  return own(DUEL_THEMES, arenaKind.slice(THEME_PREFIX.length)) ?? DUEL_THEMES.neutralarena;
}

/** The region whose ground lies under a duel or a taming fight. Arenas for many have their own. */
export function regionUnder(mapKey: string): string | undefined {
  const [, kind, name] = /^(region|duel)[_:](\w+)$/.exec(mapKey) ?? [];
  return kind === 'duel' ? own(DUEL_THEMES, name)?.ground : name;
}

export function tutorialArena(): ArenaLayout {
  const circle = ([x, y, r]: number[]) => ({
    x: Math.round(x * TUTORIAL_SCALE),
    y: Math.round(y * TUTORIAL_SCALE),
    r,
  });
  const cover = (rows: number[][], kind: ObstacleKind) =>
    rows.map((row) => ({ ...circle(row), kind, rot: 0 }));
  return {
    obstacles: [...cover(TUTORIAL_GROUND.trees, 'tree'), ...cover(TUTORIAL_GROUND.rocks, 'rock')],
    bushes: TUTORIAL_GROUND.bushes.map(circle),
    water: [],
    kind: 'duel',
    biome: DUEL_THEMES.tutorial.biome,
  };
}
