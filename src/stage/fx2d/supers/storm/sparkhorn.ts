// A lance of lightning gallops along the dash, leaves glowing hoofprints and lands in a ring.
import { times } from '../../../../game/core/numbers';
import {
  crackling,
  dice,
  during,
  easeOut,
  FILL_MAX,
  fade,
  flatten,
  flicker,
  gatheringBeat,
  IMPACT,
  type Point,
  type PoseFrame,
  pose,
  poseStreak,
  progress,
  type SuperContext,
  type SuperRecipe,
  smooth,
  sparkDef,
  springOut,
  streakSprite,
  TAU,
  together,
  WHITE,
} from '../parts';
import { boltSparks } from './bolt-sparks';

const PERIOD = 0.05;
const PRINTS = 8;
/**
 * The ends of the trail are recognised by this count, and it also spaces the points between them.
 */
const TRAIL_POINTS = 10;
const GALLOP_SECONDS = 0.22;
/**
 * The moment the lance reaches the origin. The gallop's easing, the landing sparks and the lance's
 * fade all hang on it.
 */
const ARRIVAL = IMPACT + GALLOP_SECONDS;

/** Where the gallop starts, and which way it goes. */
interface Gallop {
  start: Point;
  /**
   * Unit vector from the start to the origin. Swapping its parts and negating one gives the
   * sideways direction used by prints and trail.
   */
  forward: Point;
  angle: number;
}

export const sparkhorn: SuperRecipe = {
  label: 'Hoofprint trail + lance',
  kit: 'lime',
  duration: 1.35,
  reach: 150,
  anchor: 'dash',
  hollow: 0.42,
  trail: 215,
  make(context) {
    const { kit, reach, at, emit, decal } = context;
    const gathering = gatheringBeat(context, kit, {
      frame: 'storm_streak',
      size: [22, 34],
      stretch: 0.002,
      radius: 0.5 * reach,
    });
    // Worked out once and handed to prints, trail and lance, so that all three follow the same
    // track.
    const gallop = gallopOf(context);
    const prints = times(PRINTS, (index) => hoofprint(context, gallop, index));
    const trail = cracklingTrail(context, gallop);
    const lance = lightningLance(context, gallop);
    const arrival = arrivalRing(context);
    at(IMPACT + 0.05, () => {
      const { start, angle } = gallop;
      // Half of start is the midpoint of the track, so the scorch mark lies in the middle of it,
      // turned along the run.
      decal('fire_scorch', start.x / 2, start.y / 2, 90, {
        life: 1.6,
        fade: 0.8,
        alpha: 0.3,
        rotation: angle,
      });
    });
    at(ARRIVAL, () => emit(sparkDef([WHITE, kit.mid, kit.deep]), 0, 0, 0, 14));
    return together(gathering, ...prints, trail, lance, arrival);
  },
};

function gallopOf(context: SuperContext): Gallop {
  // Without a known starting place the gallop comes from 215 pixels behind the aim.
  const start = context.from ?? context.along(-215);
  const length = Math.hypot(start.x, start.y);
  // The track ends at the origin, so the way forward is start reversed and divided by its length.
  // A start of (-120, 160) has length 200 and gives (0.6, -0.8).
  const forward = { x: -start.x / length, y: -start.y / length };
  return { start, forward, angle: Math.atan2(forward.y, forward.x) };
}

/**
 * Share of the track covered, 0 at IMPACT and 1 at ARRIVAL. Lance and trail both read it, which
 * keeps the trail's end on the lance.
 */
function galloped(time: number): number {
  return easeOut(progress(time, IMPACT, ARRIVAL));
}

function hoofprint(context: SuperContext, { start, forward }: Gallop, index: number): PoseFrame {
  const { kit, at, emit, sprite } = context;
  // The eight prints sit at shares 0.08 to 0.92 in steps of 0.12, clear of both ends of the track.
  const share = 0.08 + (0.84 * index) / (PRINTS - 1);
  // Left and right feet alternate, 13 pixels either side of the track.
  const side = index % 2 === 0 ? -13 : 13;
  const x = start.x * (1 - share) - side * forward.y;
  const y = start.y * (1 - share) + side * forward.x;
  const print = sprite('shock_ring');
  const glow = sprite('glow');
  // Steps are evenly timed while the lance eases out and runs ahead of them, so a print lights up
  // once the lance has gone by. The print at share 0.08 comes about 0.02 seconds after IMPACT.
  const stepTime = IMPACT + GALLOP_SECONDS * share;
  const sparks = boltSparks(kit, TAU, {
    life: [0.2, 0.35],
    speed: [80, 180],
    lift: 60,
    drag: 3,
    size: [10, 18],
  });
  at(stepTime, () => emit(sparks, x, y, 0, 2));
  return (time) => {
    const trodden = progress(time, stepTime, stepTime + 0.08);
    // The share delays the fade as well, so the prints go out in the order they were trodden.
    const lasting = trodden * fade(time, IMPACT + 0.55 + 0.2 * share, IMPACT + 0.95 + 0.2 * share);
    const pulse = 0.7 + 0.3 * Math.sin(40 * time + 9 * share);
    pose(print, x, y, 30 * (0.6 + 0.4 * springOut(trodden)), 0.9 * lasting * pulse, 0, kit.mid);
    flatten(print, 0.62);
    pose(glow, x, y, 44, 0.5 * lasting, 0, kit.mid);
  };
}

function cracklingTrail(context: SuperContext, { start, forward }: Gallop): PoseFrame {
  const { about, between } = dice(context);
  const trail = context.ribbon('storm_streak', TRAIL_POINTS, 30);
  trail.view.tint = context.kit.mid;
  const changes = flicker(PERIOD);
  let jitters: number[] = [];
  let brightness = 1;
  return (time) => {
    if (changes(time)) {
      brightness = between(0.6, 1);
      // The two end points get no jitter, which pins the trail to its start and to the lance while
      // the middle writhes.
      jitters = times(TRAIL_POINTS, (index) => (index === 0 || index === TRAIL_POINTS - 1 ? 0 : about(9)));
    }
    for (const [index, jitter] of jitters.entries()) {
      // Index 0 keeps the value 1 and stays at the start; the last index follows the lance. With
      // half the track covered, the ten points spread from 1 down to 0.5.
      const left = 1 - (galloped(time) * index) / (TRAIL_POINTS - 1);
      trail.move(index, start.x * left - jitter * forward.y, start.y * left + jitter * forward.x);
    }
    const lasting = time >= IMPACT ? fade(time, IMPACT + 0.45, IMPACT + 0.85) : 0;
    trail.view.alpha = 0.8 * lasting * (0.7 + 0.3 * brightness);
  };
}

function lightningLance(context: SuperContext, { start, forward, angle }: Gallop): PoseFrame {
  const wide = streakSprite(context, 'storm_bolt2');
  const lance = streakSprite(context, 'storm_bolt');
  const head = context.sprite('flare');
  wide.tint = context.kit.mid;
  lance.tint = 0xf4ffd8;
  const crackle = crackling(context, lance, PERIOD, { shapes: 2 });
  return (time) => {
    const { flip, brightness } = crackle(time);
    const left = 1 - galloped(time);
    // A point on the track at a distance in front of the lance's present position, or behind it
    // when negative.
    const ahead = (distance: number): Point => ({
      x: start.x * left + forward.x * distance,
      y: start.y * left + forward.y * distance,
    });
    // The fade begins on arrival and takes 0.2 seconds, so the lance is at full strength for the
    // whole run.
    const lasting = time >= IMPACT ? fade(time, ARRIVAL, IMPACT + 0.42) : 0;
    // Starting 60 behind with a length of 160, the lance reaches 100 ahead. The wide copy starts
    // 66 behind and is 172 long, so it sticks out 6 at each end.
    const tail = ahead(-60);
    poseStreak(lance, tail.x, tail.y, angle, 160, 50, 0.85 * lasting * brightness, flip);
    const wideTail = ahead(-66);
    poseStreak(wide, wideTail.x, wideTail.y, angle, 172, 84, 0.5 * lasting, -flip);
    const point = ahead(70);
    pose(head, point.x, point.y, 54 * brightness, lasting, 6 * time, 0xf4ffd8);
  };
}

function arrivalRing({ kit, reach, sprite }: SuperContext): PoseFrame {
  const ring = sprite('storm_ring');
  const glow = sprite('glow');
  return (time) => {
    // Begins 0.02 seconds before ARRIVAL, so the ring is already opening when the lance lands.
    const widened = progress(time, IMPACT + 0.2, IMPACT + 0.62);
    const lasting = during(widened, 1 - smooth(widened));
    // Twice the reach is the full width: with a reach of 150 the ring widens from 75 to 300.
    pose(ring, 0, 0, 2 * reach * (0.25 + 0.75 * easeOut(widened)), 0.85 * lasting, time, 0xe8ffa0);
    pose(glow, 0, -10, 1.8 * reach * (0.5 + 0.5 * easeOut(widened)), FILL_MAX * lasting, 0, kit.mid);
  };
}
