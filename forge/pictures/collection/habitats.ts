// The land behind a creature's own page, one for each type. The middle stays free for the creature.
import type { ElementId } from '../../../src/game/rules/creatures';
import type { Composition } from '../landscape/composition';

/**
 * Values shared by all seven lands. HABITATS omits these keys from its type, so a land that sets
 * one is rejected by the compiler.
 */
const COMMON = {
  valleyX: 836,
  clouds: [
    [330, 150, 90],
    [1330, 190, 110],
  ],
  foreground: [
    [-20, 1000, 230],
    [1700, 1000, 230],
  ],
  dim: 0.12,
} as const;

/**
 * The record type demands an entry for each element. Landmarks stand at x 570 or less, or at 1090
 * or more, which leaves the space around valleyX 836 open for the creature; new ones should keep
 * to that. The inner spread merely groups the short values on one line.
 */
const HABITATS: Record<ElementId, Omit<Composition, keyof typeof COMMON>> = {
  fire: {
    ...{ region: 'emberwild', seed: 301, sun: [640, 250], drop: 10, rises: [230, 150, 110], lake: 0 },
    far: [{ kind: 'volcano', x: 1090, y: 520, scale: 1 }],
  },
  water: {
    ...{ region: 'tidereef', seed: 302, sun: [1040, 190], drop: -10, rises: [120, 0, 80], lake: 210 },
    afloat: [{ kind: 'arch', x: 570, y: 570, scale: 0.8 }],
  },
  nature: {
    ...{ region: 'primaljungle', seed: 303, sun: [900, 160], drop: -30, rises: [260, 200, 150], lake: 70 },
    near: [
      { kind: 'tree', x: 470, y: 650, scale: 1.3 },
      { kind: 'tree', x: 1240, y: 640, scale: 1.1 },
    ],
  },
  storm: {
    ...{ region: 'thunder', seed: 304, sun: [836, 170], drop: 50, rises: [330, 180, 100], lake: 0 },
    far: [
      { kind: 'isle', x: 570, y: 290, scale: 0.8 },
      { kind: 'isle', x: 1110, y: 230, scale: 0.55 },
    ],
  },
  earth: {
    ...{ region: 'sunscar', seed: 305, sun: [1080, 230], drop: 0, rises: [300, 210, 120], lake: 0 },
    near: [
      { kind: 'menhir', x: 560, y: 640, scale: 1.1, colour: '#ffc62e' },
      { kind: 'arch', x: 1150, y: 610, scale: 0.7 },
    ],
  },
  shadow: {
    ...{ region: 'shadowabyss', seed: 306, sun: [620, 180], drop: 20, rises: [280, 220, 140], lake: 110 },
    near: [{ kind: 'shards', x: 1130, y: 640, scale: 0.9 }],
  },
  ice: {
    ...{ region: 'glacier', seed: 307, sun: [1010, 270], drop: 20, rises: [380, 200, 110], lake: 120 },
    near: [{ kind: 'shards', x: 550, y: 650, scale: 0.9 }],
  },
};

/**
 * The element's key becomes part of the file name. The spread copies one level deep, so all scenes
 * share the same cloud and foreground arrays, and changing them in one scene would change them in
 * all.
 */
export const HABITAT_SCENES: Record<string, Composition> = Object.fromEntries(
  Object.entries(HABITATS).map(([type, land]) => [
    `assets/ui/detail/habitat-${type}.webp`,
    { ...COMMON, ...land },
  ]),
);
