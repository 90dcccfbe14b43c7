// Two comets of fox fire weave along the dash, circle its end in widening rounds and burst.
import {
  dice,
  easeOut,
  emberDef,
  FILL_MAX,
  fade,
  IMPACT,
  openingBeats,
  type Point,
  type PoseFrame,
  polar,
  pose,
  puffDef,
  type SuperContext,
  type SuperRecipe,
  smokeDef,
  sparkDef,
  together,
  WHITE,
} from '../parts';

/**
 * Points lie 0.04 of the way apart, so the tail trails the head by 15 × 0.04 = 0.6 of the dash.
 */
const TRAIL_POINTS = 16;
const DASH_SECONDS = 0.26;
const CIRCLE_SECONDS = 0.46;
/** Where the comets burst, when 1 is the end of the dash. */
const LAST_ROUND = 1.8;
/**
 * The moment at which `travelled` reaches LAST_ROUND: 0.26 + 0.46 = 0.72 seconds after impact.
 * Changing either duration moves the burst along with the flight.
 */
const BURST_TIME = IMPACT + DASH_SECONDS + CIRCLE_SECONDS;

const POP = puffDef('fire_burst', [WHITE, 0xffb040, 0xd03010], { size: [64, 80] });
const SPARKS = sparkDef([WHITE, 0xffd060, 0xff6a10]);

export const cinderfox: SuperRecipe = {
  label: 'Twin fox-fire comets',
  kit: 'fire',
  duration: 1.4,
  reach: 150,
  anchor: 'dash',
  hollow: 0.42,
  trail: 220,
  make(context) {
    const { kit, reach, at, emit, decal } = context;
    const opening = openingBeats(
      context,
      { frame: 'fire_embers', size: [14, 22], radius: 0.5 * reach },
      { burstRadius: 0.6 * reach, ring: false, ringRadius: 0.62 * reach, shockAlpha: 0.4 },
    );
    // Positions count from the end of the dash, so `start` is where the dash began. Without a
    // known start, the comets come from 220 behind the caster along the aim.
    const start = context.from ?? context.along(-220);
    const comets = [comet(context, start, 0), comet(context, start, 1)];
    // Each share is the part of the dash still ahead, timed to the comets' passage. At 0.06
    // seconds they have flown 0.23 of the way, close to the mark at 0.75 of the distance back to
    // the start.
    for (const [delay, share] of [
      [0.06, 0.75],
      [0.14, 0.38],
    ])
      at(IMPACT + delay, () => {
        const rotation = dice(context).turn();
        decal('fire_scorch', start.x * share, start.y * share, 74, {
          life: 1.9,
          fade: 0.9,
          alpha: 0.38,
          rotation,
        });
      });
    at(IMPACT + 0.82, () => emit(smokeDef(kit, { lift: 50 }), 0, -10, 0, 2));
    return together(opening, ...comets);
  },
};

/** How far a comet has come: 1 at the end of the dash, more while it circles there. */
function travelled(time: number): number {
  // Negative before impact, and not capped after the last round. The callers limit it: `pathAt`
  // treats a negative way as 0, and `comet` checks for LAST_ROUND.
  const flown = (time - IMPACT) / DASH_SECONDS;
  if (flown < 1) return flown;
  return 1 + (LAST_ROUND - 1) * ((time - IMPACT - DASH_SECONDS) / CIRCLE_SECONDS);
}

function cometPath(start: Point, which: number): (way: number) => Point {
  const length = Math.hypot(start.x, start.y);
  // Unit vector at right angles to the dash; the weaving is measured along it.
  const across = { x: -start.y / length, y: start.x / length };
  const phase = which * Math.PI;
  return (way) => {
    if (way > 1) {
      // The circle begins on the side where the weave ends. At way 1 the weave is 16 to one side,
      // which is also the first radius here, so the comet passes over without a visible leap. From
      // 1 to 1.8 it turns 7.5 × 0.8 = 6 radians, nearly a full round.
      const angle = Math.atan2(across.y, across.x) + phase + 7.5 * (way - 1);
      return polar(angle, 16 + 92 * easeOut((way - 1) / 0.45), 0.82);
    }
    const come = Math.max(0, way);
    // The sine is zero at the start, so both comets leave from the same point. Half a turn of
    // phase flips its sign for the second one, which makes the two cross over and mirror each
    // other.
    const weave = 32 * (1 - 0.5 * come) * Math.sin(2.5 * Math.PI * come + phase);
    return { x: start.x * (1 - come) + across.x * weave, y: start.y * (1 - come) + across.y * weave };
  };
}

function comet(context: SuperContext, start: Point, which: 0 | 1): PoseFrame {
  const { at, emit, sprite, ribbon } = context;
  const colour = which === 0 ? 0xff6a10 : 0xffc040;
  const pathAt = cometPath(start, which);
  const darkTrail = ribbon('streak', TRAIL_POINTS, 30, 'normal');
  const trail = ribbon('streak', TRAIL_POINTS, 22);
  const glow = sprite('glow');
  const burst = sprite('fire_burst');
  const core = sprite('flare');
  darkTrail.view.tint = 0x6a1404;
  trail.view.tint = colour;
  const embers = emberDef({ rate: 40, life: [0.3, 0.6], speed: [10, 40], lift: 40, size: [7, 13] });
  at(BURST_TIME, () => {
    const { x, y } = pathAt(LAST_ROUND);
    emit(POP, x, y);
    emit(SPARKS, x, y, 0, 7);
  });

  return (time, dt) => {
    const way = travelled(time);
    const stretch = way > 1 ? 0.8 : 1;
    for (let index = 0; index < TRAIL_POINTS; index++) {
      // Index 0 is the head and higher indexes lie further back. Clamping at 0 gathers the tail at
      // the start until the comet has flown far enough. The points draw closer together while it
      // circles.
      const { x, y } = pathAt(Math.max(0, way - 0.04 * index * stretch));
      darkTrail.move(index, x, y);
      trail.move(index, x, y);
    }
    // The trail has to be forced to 0 before impact, since the fade by itself covers only the end.
    // It lingers until 0.2 seconds after the burst.
    const lasting = time >= IMPACT ? fade(time, IMPACT + 0.67, IMPACT + 0.92) : 0;
    trail.view.alpha = 0.9 * lasting;
    darkTrail.view.alpha = 0.4 * lasting;

    // Head and embers show from impact to the last round, then vanish as the burst takes their
    // place.
    const flies = time >= IMPACT && way <= LAST_ROUND;
    const { x, y } = pathAt(Math.min(LAST_ROUND, way));
    pose(glow, x, y, 96, flies ? 1.6 * FILL_MAX : 0, 0, colour);
    pose(burst, x, y, 58, flies ? 1 : 0, 10 * time + which, which === 0 ? WHITE : 0xfff0d0);
    pose(core, x, y, 40, flies ? 0.9 : 0, 4 * time, 0xfff6e0);
    if (flies) context.stream(embers, x, y, 0, dt);
  };
}
