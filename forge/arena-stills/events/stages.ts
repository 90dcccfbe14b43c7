// Where the events take place: a region's ground with other land around it, and what there is to pick up.
import type { EventId } from '../../../src/game/meta/world/events';
import type { PickupKind } from '../../../src/game/meta/world/field';
import type { SceneryLook } from '../../../src/stage/match3d/looks';
import type { Viewpoint } from '../studio/order';

interface EventStage {
  /** As the arena view lists it. */
  readonly arena: string;
  readonly scenery?: Partial<SceneryLook>;
  readonly pickups: readonly (PickupKind | 'draught')[];
}

export const EVENT_STAGES: Readonly<Record<EventId, EventStage>> = {
  coinrush: { arena: 'region_sunscar', pickups: ['coin', 'coin', 'chest'] },
  crystalcave: {
    arena: 'region_voidsanctum',
    scenery: { skyline: ['crystals', 'spires', 'crystals'], gem: [0x7c2ce8, 0xe0b0ff], land: 0x241c58 },
    pickups: ['gem'],
  },
  dnalab: { arena: 'region_primaljungle', pickups: ['dna'] },
  mutationshow: { arena: 'region_voidvale', pickups: ['draught'] },
  speedtrial: { arena: 'duel_neutralarena', pickups: ['gem', 'coin'] },
};

/** Lower and nearer than a region's, so that what the event is about fills the picture. */
export const EVENT_VIEW: Viewpoint = { x: 0.5, y: -0.2, distance: 2050, pitch: 18, yaw: -5 };
