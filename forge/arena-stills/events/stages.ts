// Where the events take place: a region's ground with other land around it, and what there is to pick up.
import type { EventId } from '../../../src/game/meta/world/events';
import type { PickupKind } from '../../../src/game/meta/world/field';
import type { SpeciesId } from '../../../src/game/rules/creatures';
import type { SceneryLook } from '../../../src/stage/match3d/looks';
import type { Viewpoint } from '../studio/order';

/** A creature in full run. */
export interface Runner {
  readonly species: SpeciesId;
  readonly stage: number;
  /** In shares of the arena. */
  readonly x: number;
  readonly y: number;
  /** Degrees from facing the camera; positive ones to the right. */
  readonly turn: number;
  readonly size: number;
  /** Of its stride, so that no two run in step. */
  readonly phase: number;
}

interface EventStage {
  /** As the arena view lists it. */
  readonly arena: string;
  readonly scenery?: Partial<SceneryLook>;
  /** Of the light that falls on its set piece. */
  readonly light: number;
  readonly pickups: readonly (PickupKind | 'draught')[];
  readonly runners: readonly Runner[];
}

const LEADER = { stage: 1, x: 0.42, y: 0.42, turn: 26, size: 3.7, phase: 0.1 };
const RIVAL = { stage: 1, x: 0.69, y: 0.22, turn: -24, size: 3.4, phase: 0.45 };

export const EVENT_STAGES: Readonly<Record<EventId, EventStage>> = {
  coinrush: {
    arena: 'region_sunscar',
    light: 0xffe0a0,
    pickups: ['coin', 'coin', 'chest'],
    runners: [
      { ...LEADER, species: 'tidewolf' },
      { ...RIVAL, species: 'cinderfox' },
    ],
  },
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
    runners: [
      { ...LEADER, species: 'blazelion' },
      { ...RIVAL, species: 'frostbear' },
    ],
  },
  dnalab: {
    arena: 'region_primaljungle',
    light: 0xb0ffd0,
    pickups: ['dna'],
    runners: [
      { ...LEADER, species: 'ashblaze' },
      { ...RIVAL, species: 'krakling' },
    ],
  },
  mutationshow: {
    arena: 'region_voidvale',
    light: 0xf0a0ff,
    pickups: ['draught'],
    runners: [
      { ...LEADER, species: 'voltfox' },
      { ...RIVAL, species: 'embergecko' },
    ],
  },
  speedtrial: {
    arena: 'duel_neutralarena',
    light: 0xfff4dc,
    pickups: ['gem', 'coin'],
    runners: [
      { ...LEADER, species: 'voltstag' },
      { ...RIVAL, species: 'phantomfang' },
    ],
  },
};

/** Lower and nearer than a region's, so that what the event is about fills the picture. */
export const EVENT_VIEW: Viewpoint = { x: 0.5, y: -0.3, distance: 2150, pitch: 19, yaw: -5 };
/** Words cover the lower half of its tile. */
export const EVENT_TILE_VIEW: Viewpoint = { x: 0.45, y: -0.06, distance: 2100, pitch: 15, yaw: -5 };
