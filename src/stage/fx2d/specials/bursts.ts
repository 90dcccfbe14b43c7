// What flies at the moment a special lands.
import { type EmitterDef, TAU } from '../engine';
import { IMPACT, type SuperContext, smokeDef } from '../player';
import { risingEmbers, type ShownStatus, STATUS_LOOKS, STATUS_RING } from './statuses';
import type { Deed } from './summary';

/**
 * The first place is at 0, so the last of the eight lies 7 * 30 = 210 behind.
 */
const STREAKS = { places: 8, apart: 30 };

/**
 * Only schedules the burst; the effects are emitted once the impact comes. The sparks belong to
 * every special, while each further effect hangs on its own field of the deed, so one special may
 * set off several together.
 */
export function landSpecial(context: SuperContext, deed: Deed, statuses: readonly ShownStatus[]): void {
  context.at(IMPACT, () => {
    sparks(context);
    const { own } = deed;
    if (own.flyT) takeOff(context);
    if (own.invisibleT || own.phaseT) vanish(context);
    if (own.buffT || own.buff)
      context.emit(risingEmbers(context.kit, { speed: [40, 170], size: [12, 22] }), 0, 6, 0, 24);
    if (own.revealBushT) reveal(context);
    if (deed.damages) breakGround(context);
    if (deed.dashes) streakBehind(context);
    for (const [index, status] of statuses.entries()) ringOf(context, status, index);
  });
}

function sparks({ kit, emit }: SuperContext): void {
  const { hot, mid, deep, spark } = kit;
  const burst: EmitterDef = {
    frames: [spark, 'glow'],
    life: [0.3, 0.6],
    speed: [180, 440],
    drag: 3,
    aligned: true,
    stretch: 0.004,
    size: [10, 20],
    colours: [0xffffff, hot, mid, deep],
    alpha: [0, 1, 1, 0],
  };
  emit(burst, 0, 0, 0, 18);
}

function takeOff({ kit, emit }: SuperContext): void {
  const updraught = risingEmbers(kit, {
    frames: ['streak', 'glow'],
    life: [0.5, 0.9],
    speed: [220, 420],
    spread: 0.9,
    drag: 1.6,
    aligned: true,
    stretch: 0.006,
    size: [14, 28],
    colours: [0xffffff, kit.hot, kit.mid],
  });
  emit(updraught, 0, 10, 0, 24);
  emit(smokeDef(kit, { speed: [80, 170], lift: 0, size: [34, 52] }), 0, 24, 0, 7);
}

function vanish({ kit, reach, emit }: SuperContext): void {
  emit(smokeDef(kit, { size: [40, 62], speed: [30, 100], lift: 20 }), 0, 0, 0, 9);
  // The negative speeds carry the glow inwards from a ring around the middle. Start and speed both
  // grow with reach, so the way in takes equally long at any size: between 0.9 / 3.4 = 0.26 and
  // 1.25 / 2.6 = 0.48 seconds.
  const pulledIn: EmitterDef = {
    frames: 'glow',
    life: [0.35, 0.55],
    speed: [-2.6 * reach, -3.4 * reach],
    startRadius: [0.9 * reach, 1.25 * reach],
    size: [10, 17],
    spin: [-4, 4],
    colours: [kit.mid, kit.deep],
    alpha: [0, 0, 0.3, 1, 1, 0.4],
  };
  emit(pulledIn, 0, 0, 0, 22);
}

function reveal({ kit, emit }: SuperContext): void {
  const sparkles: EmitterDef = {
    frames: 'ice_sparkle',
    life: [0.5, 0.8],
    speed: [160, 320],
    drag: 1.6,
    spin: [-3, 3],
    size: [16, 28],
    colours: [0xffffff, kit.hot, kit.mid],
    alpha: [0, 0, 0.2, 1, 1, 0],
  };
  emit(sparkles, 0, 0, 0, 16);
}

function breakGround({ kit, reach, random, decal, emit }: SuperContext): void {
  // The random turn keeps repeated marks from looking alike.
  decal(kit.decal, 0, 0, 2.1 * reach, { life: 2.2, fade: 1.1, alpha: 0.5, rotation: random() * TAU });
  const debris: EmitterDef = {
    frames: [kit.spark, 'fire_embers'],
    life: [0.5, 0.85],
    speed: [150, 340],
    lift: 160,
    gravity: 640,
    size: [12, 22],
    spin: [-9, 9],
    colours: [kit.hot, kit.mid, kit.deep],
    alpha: [0, 1, 0.8, 1, 1, 0],
  };
  emit(debris, 0, 0, 0, 16);
}

function streakBehind({ kit, aim, along, emit }: SuperContext): void {
  const streaks: EmitterDef = {
    frames: ['streak', 'storm_streak'],
    life: [0.25, 0.45],
    speed: [40, 110],
    spread: 0.25,
    direction: Math.PI,
    aligned: true,
    stretch: 0.005,
    size: [26, 46],
    colours: [0xffffff, kit.hot, kit.mid],
    alpha: [0, 1, 1, 0],
  };
  // Two streaks at each place make 16 in all; the negative distance lays the places out behind
  // instead of ahead.
  for (let index = 0; index < STREAKS.places; index++) {
    const { x, y } = along(-index * STREAKS.apart);
    emit(streaks, x, y, aim, 2);
  }
}

function ringOf({ kit, reach, emit }: SuperContext, status: ShownStatus, place: number): void {
  const { particles, turn, radius, wider, flatness } = STATUS_RING;
  const look = STATUS_LOOKS[status](kit);
  // The first status has place 0 and stands at reach * radius; each further one moves by another
  // reach * wider.
  const distance = reach * (radius + wider * place);
  for (let index = 0; index < particles; index++) {
    // Spreads the particles evenly over a full turn, then shifts the whole ring by its place, so
    // that neighbouring rings need not line up.
    const angle = (index / particles) * TAU + turn * place;
    // Only y is flattened, which makes the ring an ellipse.
    emit(look, Math.cos(angle) * distance, Math.sin(angle) * distance * flatness);
  }
}
