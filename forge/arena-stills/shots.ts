// The pictures that are taken of the arenas, and from where.
import { DUELS } from '../../src/base/ui/load-veil/map-art';
import { EVENT_IDS, type EventId } from '../../src/game/meta/world/events';
import { REGION_IDS, type RegionId } from '../../src/game/meta/world/regions';
import { PLATE_ARENAS, REGION_PREFIX } from '../../src/stage/match3d/looks/plate-arenas';
import { EVENT_STAGES, EVENT_TILE_VIEW, EVENT_VIEW } from './events/stages';
import { DUEL_PREFIX, type Viewpoint } from './studio/order';

export interface Shot {
  /** Names its files. */
  readonly key: string;
  /** As the arena view lists it. */
  readonly arena: string;
  readonly winter: boolean;
  readonly view: Viewpoint;
  /** What the arena is dressed for. */
  readonly event?: EventId;
  /** The event hall's picture of it, not the one that is seen while it loads. */
  readonly isTile?: boolean;
  /** The region whose upright card this is. */
  readonly card?: RegionId;
}

const FIELD: Viewpoint = { x: 0.5, y: 0.5, distance: 1750, pitch: 41, yaw: -13 };
const YARD: Viewpoint = { x: 0.5, y: 0.3, distance: 1900, pitch: 30, yaw: -12 };

/** From low over the ground to the landmark behind it. A region's card shows only the middle of the picture. */
const VISTA: Viewpoint = { x: 0.5, y: 0.02, distance: 2150, pitch: 21, yaw: 0 };

const VISTA_TURNS = [-9, 6, -4, 10, 0];

/** For an upright picture: the landmark above, and the open ground that leads to it where the words stand. */
const CARD_VIEW: Viewpoint = { x: 0.5, y: -0.22, distance: 2400, pitch: 16, yaw: 0, haze: 2.3 };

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
  ...PLATE_ARENAS.filter(({ id }) => id.startsWith(REGION_PREFIX)).map(({ id }, index) =>
    shot(id, id, { ...VISTA, yaw: VISTA_TURNS[index % VISTA_TURNS.length] }),
  ),
  shot('tutorial_trainyard', `${DUEL_PREFIX}tutorial`, YARD),
  ...EVENT_IDS.flatMap((event) => {
    const { arena } = EVENT_STAGES[event];
    return [
      { ...shot(REGION_PREFIX + event, arena, EVENT_VIEW), event },
      { ...shot(`tile_${event}`, arena, EVENT_TILE_VIEW), event, isTile: true },
    ];
  }),
  ...REGION_IDS.map((card) => ({ ...shot(`card_${card}`, REGION_PREFIX + card, CARD_VIEW), card })),
];

function shot(key: string, arena: string, view: Viewpoint): Shot {
  return { key, arena, winter: false, view };
}
