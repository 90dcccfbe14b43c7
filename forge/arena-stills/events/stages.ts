// Where the events take place: a region's ground with other land around it, and what there is to pick up.
import type { EventId } from '../../../src/game/meta/world/events';
import type { PickupKind } from '../../../src/game/meta/world/field';
import type { SceneryLook } from '../../../src/stage/match3d/looks';
import type { Viewpoint } from '../studio/order';

interface EventStage {
  /** As the arena view lists it. */
  readonly arena: string;
  readonly scenery?: Partial<SceneryLook>;
  /** Of the light that falls on its set piece. */
  readonly light: number;
  readonly pickups: readonly (PickupKind | 'draught')[];
}

export const EVENT_STAGES: Readonly<Record<EventId, EventStage>> = {
  coinrush: { arena: 'region_sunscar', light: 0xffe0a0, pickups: ['coin', 'coin', 'chest'] },
  crystalcave: {
    arena: 'region_voidsanctum',
    scenery: {
      gem: [0x7c2ce8, 0xe0b0ff],
      land: 0x302470,
      skyline: ['crystals', 'spires', 'crystals'],
      landmark: 'crystals',
    },
    light: 0xb070ff,
    pickups: ['gem'],
  },
  dnalab: { arena: 'region_primaljungle', light: 0xb0ffd0, pickups: ['dna'] },
  mutationshow: { arena: 'region_voidvale', light: 0xf0a0ff, pickups: ['draught'] },
  speedtrial: { arena: 'duel_neutralarena', light: 0xfff4dc, pickups: ['gem', 'coin'] },
};

/** Lower and nearer than a region's, so that what the event is about fills the picture. */
export const EVENT_VIEW: Viewpoint = { x: 0.5, y: -0.3, distance: 2150, pitch: 19, yaw: -5 };
