// Eight rays of flame shoot out in a star while glowing rocks are thrown clear and land smoking.
import { times } from '../../../../game/core/numbers';
import {
  arcPoint,
  dice,
  during,
  easeOut,
  emberDef,
  fade,
  IMPACT,
  markGround,
  openingBeats,
  type PoseFrame,
  polar,
  pose,
  poseBeam,
  progress,
  type SuperContext,
  type SuperRecipe,
  shade,
  smokeDef,
  sparkDef,
  TAU,
  together,
  tongueSprite,
  WHITE,
} from '../parts';

const RAYS = 8;
const ROCKS = 8;
/**
 * Every rock leaves at this same moment, just after the blow. Each rock draws its own end time, so
 * they still land one by one.
 */
const THROW_TIME = IMPACT + 0.02;

const SPARKS = sparkDef([WHITE, 0xffd060, 0xff6a10], { speed: [260, 420] });

export const pyroclast: SuperRecipe = {
  label: 'Volcanic ray starburst',
  kit: 'fire',
  duration: 1.45,
  reach: 175,
  anchor: 'caster',
  hollow: 0.42,
  // Sprites, chances and timed bursts are all settled here, once. The function returned by
  // together then only poses, frame by frame, what was chosen.
  make(context) {
    const { kit, reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'fire_embers', size: [16, 26], radius: 0.6 * reach },
      { burstRadius: 0.9 * reach, ring: false, ringRadius: 1.05 * reach, shockAlpha: 0.7 },
    );
    const rays = times(RAYS, (index) => ray(context, index));
    const rocks = times(ROCKS, () => rock(context));
    at(IMPACT, () => {
      emit(SPARKS, 0, 0, 0, 16);
      markGround(context, 'fire_scorch', 1.9 * reach, { life: 2.4, fade: 1.1, alpha: 0.45 });
    });
    at(IMPACT + 0.55, () => emit(smokeDef(kit, { size: [56, 80], lift: 40 }), 0, -12, 0, 3));
    return together(opening, ...rays, ...rocks);
  },
};

/**
 * One flame of the star. The chance in its angle is small beside the spacing: index 2 points at 2
 * / 8 of a turn, 1.571 radians, give or take 0.09, while the next ray is 0.785 away, so neighbours
 * cannot swap places.
 */
function ray(context: SuperContext, index: number): PoseFrame {
  const { about, between } = dice(context);
  const angle = (index / RAYS) * TAU + about(0.09);
  // With a reach of 175 this gives lengths from 133 to about 175 pixels, measured from the root
  // and not from the centre.
  const fullLength = 0.95 * context.reach * between(0.8, 1.05);
  // Odd rays start 0.03 seconds late, so the star opens in two alternating sets of four.
  const start = IMPACT + 0.03 * (index % 2);
  const root = polar(angle, 0.26 * context.reach);
  const under = tongueSprite(context, 'normal');
  const outer = tongueSprite(context);
  const inner = tongueSprite(context);
  inner.tint = 0xfff6e0;
  return (time) => {
    const lasting = fade(time, IMPACT + 0.4, IMPACT + 0.75);
    // The ray shoots out within 0.12 seconds. While it fades it draws back only to three quarters
    // of its length, and the falling alpha does the rest.
    const length = fullLength * easeOut(progress(time, start, start + 0.12)) * (0.75 + 0.25 * lasting);
    poseBeam(outer, root.x, root.y, angle, length, 30, 0.75 * lasting);
    outer.tint = lasting > 0.7 ? WHITE : 0xffb070;
    poseBeam(inner, root.x, root.y, angle, 0.85 * length, 10, 0.75 * lasting);
    // Comes last because the dark copy is shaded from outer, which must already have this frame's
    // pose and tint.
    shade(under, outer, 0x601000, 0.5);
  };
}

function rock(context: SuperContext): PoseFrame {
  const { kit, reach, at, emit, sprite, stream } = context;
  const { between, turn } = dice(context);
  const angle = turn();
  const from = polar(angle, 30);
  // With a reach of 175 the rocks land between about 149 and 219 pixels out, so some come down
  // beyond the reach.
  const landing = polar(angle, reach * between(0.85, 1.25));
  const height = between(30, 56);
  const end = THROW_TIME + between(0.38, 0.5);
  const spin = turn();
  const crust = sprite('fire_scorch', 'normal');
  const ember = sprite('fire_embers');
  const trail = emberDef({ rate: 30, life: [0.2, 0.35], speed: [0, 15], lift: 0, gravity: 0, size: [6, 11] });
  const smoke = smokeDef(kit, { size: [26, 38], lift: 30, life: [0.5, 0.8] });
  // Uses the same end and landing as the flight below, so the smoke rises where and when the rock
  // comes down. Change them together.
  at(end, () => emit(smoke, landing.x, landing.y));
  return (time, dt) => {
    const flown = progress(time, THROW_TIME, end);
    const { x, y } = arcPoint(flown, from, landing, height);
    // The crust tumbles by 10 radians a second while the ember over it keeps its angle.
    pose(crust, x, y, 26, during(flown, 1), spin + 10 * time, 0x2a1408);
    pose(ember, x - 1, y - 1, 24, during(flown, 1), spin, 0xffa040);
    // The check that shows the rock also gates its trail, so no embers stream while the rock
    // itself is hidden.
    if (during(flown, 1)) stream(trail, x, y, 0, dt);
  };
}
