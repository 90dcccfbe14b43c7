// The time of day of a match, picked from its seed. Light and ground read the same hash, so they agree.

import { Color, DirectionalLight, HemisphereLight, type Scene } from 'three';
import type { LookId } from '../../../../game/arenas/ids';
import { lerp } from '../../../../game/core/numbers';
import { own } from '../../../../game/core/own';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import type { MapTable, Triple } from '../../looks';
import { detailOff, numberSwitch } from '../switches';

interface LightingMood {
  /** Factors on the colour and on the intensity. */
  sun: Triple;
  sunK: number;
  sky: Triple;
  skyK: number;
  /** The fog moves toward this colour by `fogK`. */
  fog: number;
  fogK: number;
  bg: number;
}

export interface GroundMood {
  tint: Triple;
  /** Turn of the light's direction, in radians. */
  ang: number;
  /** Factor on the tint around cover. */
  cw: number;
  wet: number;
}

const MOOD = { day: 0, warm: 1, dusk: 2, weather: 3 };

const LIGHTING_MOODS: Record<number, LightingMood | undefined> = {
  [MOOD.warm]: {
    sun: [1.1, 0.95, 0.74],
    sunK: 1,
    sky: [1.05, 0.97, 0.84],
    skyK: 1,
    fog: 0xd9a86a,
    fogK: 0.18,
    bg: 1,
  },
  [MOOD.dusk]: {
    sun: [1, 0.7, 0.84],
    sunK: 0.74,
    sky: [0.8, 0.74, 1],
    skyK: 0.84,
    fog: 0x3a2a54,
    fogK: 0.34,
    bg: 0.7,
  },
};

/** A map that is dark already takes only a share of the dimming. */
const MOOD_DIM_SCALE: MapTable<number> = { hollow: 0.45 };

const MOOD_TINTS: readonly Triple[] = [
  [1, 1, 1],
  [1.16, 0.98, 0.76],
  [1.1, 0.8, 0.98],
  [1, 1, 1],
];

const WET_MOODS: MapTable<Omit<GroundMood, 'ang'>> = {
  bramble: { tint: [0.8, 0.96, 1], cw: 1.2, wet: 1 },
  coliseum: { tint: [0.84, 0.96, 1.02], cw: 1, wet: 1 },
  rubble: { tint: [0.86, 0.82, 0.86], cw: 1.8, wet: 0 },
  canyons: { tint: [1.18, 0.96, 0.74], cw: 1.6, wet: 0 },
  mirror: { tint: [0.84, 1, 1.16], cw: 2.4, wet: 0 },
};

/** Changes the scene's lights, fog and background in place. The stage sets them afresh for every match. */
export function applyLightingMood(scene: Scene, seed: number, tier: QualityTier, mapId = ''): void {
  const mood = LIGHTING_MOODS[lightingMoodOf(seed)];
  if (!mood || tier === 'low' || detailOff()) return;
  const dimming = own(MOOD_DIM_SCALE, mapId) ?? 1;
  scene.traverse((light) => {
    if (light instanceof DirectionalLight) {
      light.color.multiply(new Color(...mood.sun));
      light.intensity *= lerp(1, mood.sunK, dimming);
    } else if (light instanceof HemisphereLight) {
      light.color.multiply(new Color(...mood.sky));
      light.groundColor.multiply(new Color(...mood.sky));
      light.intensity *= lerp(1, mood.skyK, dimming);
    }
  });
  scene.fog?.color.lerp(new Color(mood.fog), mood.fogK);
  scene.backgroundIntensity = mood.bg;
}

/** 0 to 3; the switch `detailmood` forces one. */
function lightingMoodOf(seed: number): number {
  return (numberSwitch('detailmood') ?? moodHash(seed) >>> 30) & 3;
}

export function detailMoodOf(mapId: LookId, seed: number): GroundMood {
  const mood = lightingMoodOf(seed);
  const ang = (((moodHash(seed) >>> 8) & 255) / 255 - 0.5) * 0.7;
  const weather = mood === MOOD.weather ? own(WET_MOODS, mapId) : undefined;
  return { tint: MOOD_TINTS[mood], cw: 1, wet: 0, ...weather, ang };
}

function moodHash(seed: number): number {
  return Math.imul(seed ^ 2654435769, 2654435761) >>> 0;
}
