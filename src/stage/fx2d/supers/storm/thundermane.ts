// A golden ring of lightning widens around the lion, bristling with bolts like a mane.
import { times } from '../../../../game/core/numbers';
import {
  bell,
  crackling,
  dice,
  easeOut,
  FILL_MAX,
  fade,
  flicker,
  IMPACT,
  openingBeats,
  type PoseFrame,
  polar,
  pose,
  poseStreak,
  progress,
  type SuperContext,
  type SuperRecipe,
  sparkDef,
  streakSprite,
  TAU,
  together,
  WHITE,
} from '../parts';

const PERIOD = 0.05;
/**
 * Also divides the circle in maneBolt, so another count still gives an even mane.
 */
const BOLTS = 14;

export const thundermane: SuperRecipe = {
  label: 'Lightning mane ring',
  kit: 'gold',
  duration: 1.25,
  reach: 160,
  anchor: 'caster',
  hollow: 0.45,
  make(context) {
    const { reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'storm_streak', size: [24, 36], stretch: 0.002, radius: 0.7 * reach },
      { burst: 'flare', burstRadius: 0.7 * reach, ring: false, ringRadius: reach, shockAlpha: 0.55 },
    );
    const ring = maneRing(context);
    const bolts = times(BOLTS, (index) => maneBolt(context, index));
    // Sparks start between 0.9 of the reach and the reach itself, so they seem to fly off the ring
    // and not out of the lion.
    const sparks = sparkDef([WHITE, 0xffe36a, 0xc07a10], {
      startRadius: [0.9 * reach, reach],
      speed: [120, 260],
    });
    at(IMPACT + 0.08, () => emit(sparks, 0, 0, 0, 18));
    // By now the ring has stopped widening, at IMPACT + 0.22, and this smaller burst leaves from
    // its final edge.
    at(IMPACT + 0.3, () => emit(sparks, 0, 0, 0, 8));
    return together(opening, ring, ...bolts);
  },
};

/**
 * Ring and bolts share this radius, which keeps the mane attached while it widens. A reach of 160
 * gives 48 at IMPACT and 160 from IMPACT + 0.22 on.
 */
function radiusAt(reach: number, time: number): number {
  return reach * (0.3 + 0.7 * easeOut(progress(time, IMPACT, IMPACT + 0.22)));
}

function maneRing(context: SuperContext): PoseFrame {
  const { kit, reach, sprite } = context;
  const outer = sprite('storm_ring');
  const inner = sprite('storm_ring');
  const glow = sprite('glow');
  const flickers = flicker(PERIOD);
  return (time) => {
    const lasting = time >= IMPACT ? fade(time, IMPACT + 0.5, IMPACT + 0.85) : 0;
    const radius = radiusAt(reach, time);
    // The size is off by a little only on the frame where the flicker ticks, and back to normal on
    // the next, which reads as a twitch.
    const twitch = flickers(time) ? 1 + dice(context).about(0.02) : 1;
    pose(outer, 0, 0, 2 * radius * twitch, 0.85 * lasting, 2 * time, 0xfff2b0);
    const innerAlpha = 0.6 * lasting * (0.6 + 0.4 * Math.sin(50 * time));
    // Turns against the outer ring and is 3% wider, so the two patterns cross each other.
    pose(inner, 0, 0, 2.06 * radius, innerAlpha, 1 - 3 * time, kit.mid);
    pose(glow, 0, 0, 2.3 * radius, 0.8 * FILL_MAX * lasting, 0, kit.mid);
  };
}

function maneBolt(context: SuperContext, index: number): PoseFrame {
  const { about, between } = dice(context);
  // Bolts are about 0.45 radians apart, so this small offset roughens the spacing without letting
  // neighbours swap places.
  const angle = (index / BOLTS) * TAU + about(0.075);
  // With a reach of 160 the bolts measure about 50 to 81 pixels at their longest.
  const fullLength = 0.42 * context.reach * between(0.75, 1.2);
  const bolt = streakSprite(context, 'storm_bolt3');
  bolt.tint = 0xffe36a;
  const crackle = crackling(context, bolt, PERIOD, { mostTurn: 0.06, dimmest: 0.55 });
  return (time) => {
    const { turn, flip, brightness } = crackle(time);
    const shown = bell(progress(time, IMPACT + 0.04, IMPACT + 0.8));
    // Roots lie slightly inside the ring so no gap opens between them. The turn is applied to root
    // and direction alike, so a bolt swings around the lion and keeps pointing outwards.
    const { x, y } = polar(angle + turn, 0.92 * radiusAt(context.reach, time));
    poseStreak(bolt, x, y, angle + turn, fullLength * shown, 34, 0.85 * shown * brightness, flip);
  };
}
