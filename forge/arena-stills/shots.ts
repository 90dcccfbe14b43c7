// The pictures that are taken of the arenas, and from where.
import { DUELS } from '../../src/base/ui/load-veil/map-art';
import { DUEL_PREFIX, type Viewpoint } from './studio/order';

export interface Shot {
  /** Names its files. */
  readonly key: string;
  /** As the arena view lists it. */
  readonly arena: string;
  readonly winter: boolean;
  readonly view: Viewpoint;
}

const FIELD: Viewpoint = { x: 0.5, y: 0.5, distance: 1750, pitch: 41, yaw: -13 };
const YARD: Viewpoint = { x: 0.5, y: 0.5, distance: 1400, pitch: 39, yaw: -12 };

const SHOWDOWN_VIEWS: Record<string, Viewpoint> = {
  bramble: FIELD,
  canyons: FIELD,
  coliseum: FIELD,
  commons: { ...FIELD, yaw: 13 },
  hollow: { ...FIELD, y: 0.42, distance: 1550 },
  mirror: { ...FIELD, distance: 2150, yaw: 13 },
  oasis: { ...FIELD, distance: 2500 },
  passes: { ...FIELD, x: 0.58, y: 0.42, distance: 1950 },
  rubble: FIELD,
  santa: { ...FIELD, distance: 2300, yaw: 13 },
};
const WINTER_MAPS = ['bramble', 'canyons', 'mirror', 'oasis', 'rubble'];
const HEISTS = ['garden', 'ring', 'temple'];

export const SHOTS: readonly Shot[] = [
  ...Object.entries(SHOWDOWN_VIEWS).map(([id, view]) => shot(id, id, view)),
  ...WINTER_MAPS.map((id) => ({ ...shot(`${id}_winter`, id, SHOWDOWN_VIEWS[id]), winter: true })),
  ...HEISTS.map((id) => shot(`heist_${id}`, `heist-${id}`, FIELD)),
  ...DUELS.map((id, index) =>
    shot(DUEL_PREFIX + id, DUEL_PREFIX + id, { ...YARD, yaw: index % 2 ? YARD.yaw : -YARD.yaw }),
  ),
  shot('tutorial_trainyard', `${DUEL_PREFIX}tutorial`, YARD),
];

function shot(key: string, arena: string, view: Viewpoint): Shot {
  return { key, arena, winter: false, view };
}
