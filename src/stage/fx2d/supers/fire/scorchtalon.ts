// A phoenix dives in and spreads two wings of flame over a hanging tail.
import { times } from '../../../../game/core/numbers';
import {
  approach,
  dice,
  during,
  easeIn,
  emberDef,
  fade,
  IMPACT,
  markGround,
  openingBeats,
  type PoseFrame,
  polar,
  poseBeam,
  poseStreak,
  progress,
  type SuperContext,
  type SuperRecipe,
  shade,
  smokeDef,
  sparkDef,
  springOut,
  streakSprite,
  together,
  tongueSprite,
  WHITE,
} from '../parts';

/**
 * For one wing. It must be at least 2, because feather divides by FEATHERS - 1 to spread them from
 * share 0 to share 1.
 */
const FEATHERS = 6;

const SPARKS = sparkDef([WHITE, 0xffd060, 0xff6a10]);

export const scorchtalon: SuperRecipe = {
  label: 'Phoenix wingspread',
  kit: 'fire',
  duration: 1.45,
  reach: 170,
  anchor: 'zone',
  hollow: 0.42,
  make(context) {
    const { kit, reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'fire_embers', size: [16, 26], radius: 0.55 * reach },
      { burstRadius: 0.85 * reach, ring: false, ringRadius: 0.75 * reach, shockAlpha: 0.5 },
    );
    const dive = [-1, 0, 1].map((side) => divingStreak(context, side));
    // Side -1 is the left wing and 1 the right. Both run through the same indices, which gives 12
    // feathers in mirrored pairs.
    const wings = [-1, 1].flatMap((side) => times(FEATHERS, (index) => feather(context, side, index)));
    const tail = tailFlame(context);
    at(IMPACT, () => {
      emit(SPARKS, 0, 0, 0, 14);
      markGround(context, 'fire_scorch', 1.6 * reach, { life: 2.4, fade: 1.1, alpha: 0.48 });
    });
    at(IMPACT + 0.7, () => emit(smokeDef(kit, { size: [56, 80], lift: 46 }), 0, -12, 0, 3));
    return together(opening, ...dive, ...wings, tail);
  },
};

/** The outer two fly a little to the side, and a little later. */
function divingStreak(context: SuperContext, side: number): PoseFrame {
  const streak = streakSprite(context, 'streak');
  streak.tint = 0xffb050;
  // Points from the target back to where the attacker came from. The fallback is close to unit
  // length and leads up and to the right, as y grows downwards.
  const direction = approach(context, { x: 0.35, y: -0.94 });
  const angle = Math.atan2(direction.y, direction.x);
  const late = 0.02 * Math.abs(side);
  return (time) => {
    const fallen = progress(time, IMPACT - 0.02 + late, IMPACT + 0.1 + late);
    // Runs from 230 pixels down to 0 and gathers speed on the way.
    const distance = 230 * (1 - easeIn(fallen));
    // The second term moves the outer streaks 20 pixels at right angles to the dive. With the
    // fallback direction, side 1 is shifted by 18.8 in x and 7 in y. The shift does not shrink, so
    // the three stay parallel and come down side by side.
    const x = direction.x * distance - 20 * side * direction.y;
    const y = direction.y * distance + 20 * side * direction.x;
    poseStreak(streak, x, y, angle, 150 * (1 - 0.5 * fallen), 30, during(fallen, 0.85));
  };
}

/**
 * Shared by the feathers and the tail, as is wingsLast, so that the whole bird opens and fades in
 * step.
 */
function wingsOpen(time: number): number {
  return springOut(progress(time, IMPACT + 0.04, IMPACT + 0.3));
}

function wingsLast(time: number): number {
  return fade(time, IMPACT + 0.6, IMPACT + 0.95);
}

function feather(context: SuperContext, side: number, index: number): PoseFrame {
  const share = index / (FEATHERS - 1);
  // The right wing fans from -1 radian, well above the horizontal, to 0.2 below it. The left wing
  // starts from PI with the sign turned round, which mirrors it exactly.
  const angle = (side < 0 ? Math.PI : 0) + side * (-1 + 1.2 * share);
  // Gives the wing its rounded outline. With a reach of 170 the top feather is about 145 long,
  // index 2 almost the full 170 and the lowest about 124.
  const fullLength = context.reach * (0.5 + 0.5 * Math.sin(Math.PI * (0.25 + 0.6 * share)));
  const width = dice(context).between(34, 44);
  const under = tongueSprite(context, 'normal');
  const outer = tongueSprite(context);
  const inner = tongueSprite(context);
  outer.tint = 0xffc070;
  inner.tint = 0xfff4dc;
  const root = { x: 26 * Math.cos(angle), y: 14 * Math.sin(angle) - 8 };
  const embers = emberDef({ rate: 9, life: [0.5, 0.9], speed: [30, 80], lift: 110, size: [8, 15] });

  return (time, dt) => {
    const open = wingsOpen(time);
    const lasting = wingsLast(time);
    // The lower feathers lag by up to 1.4 radians, which at this speed is 0.1 seconds, so the beat
    // ripples down through the wing.
    const beat = Math.sin(14 * (time - IMPACT) - 1.4 * share);
    // Multiplying by side makes both wings swing down and up together instead of turning the same
    // way round.
    const direction = angle + 0.1 * side * beat;
    const length = fullLength * open * (1 + 0.08 * beat) * (0.6 + 0.4 * lasting);
    poseBeam(outer, root.x, root.y, direction, length, width, 0.75 * lasting);
    poseBeam(inner, root.x, root.y, direction, 0.7 * length, 0.4 * width, 0.7 * lasting);
    shade(under, outer, 0x701400, 0.5);
    // The beams are posed by now, so leaving here skips only the embers. They fall from wings that
    // are more than 0.6 open and have not faded to half.
    if (open <= 0.6 || lasting <= 0.5) return;
    // Uses the beaten direction and length, so the embers leave from the tip as it moves.
    const tip = polar(direction, length);
    context.stream(embers, root.x + tip.x, root.y + tip.y, 0, dt);
  };
}

function tailFlame(context: SuperContext): PoseFrame {
  const tail = tongueSprite(context);
  tail.tint = 0xffa040;
  return (time) => {
    // PI / 2 points straight down the screen. The tail sways by 0.05 radians around it.
    const direction = Math.PI / 2 + 0.05 * Math.sin(20 * time);
    poseBeam(tail, 0, 18, direction, 70 * wingsOpen(time), 40, 0.7 * wingsLast(time));
  };
}
