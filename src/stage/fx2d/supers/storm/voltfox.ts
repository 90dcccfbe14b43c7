// Forked lightning leaps at the target and strikes back behind the fox, with two arcs sweeping around it.
import { times } from '../../../../game/core/numbers';
import {
  BOLT_FRAMES,
  crackling,
  dice,
  type EmitterDef,
  easeOut,
  fade,
  flicker,
  IMPACT,
  markGround,
  openingBeats,
  type PoseFrame,
  polar,
  pose,
  poseStreak,
  progress,
  type SuperContext,
  type SuperRecipe,
  shade,
  smooth,
  streakSprite,
  together,
  WHITE,
} from '../parts';
import { boltSparks, LIGHTNING } from './bolt-sparks';

const PERIOD = 0.055;
const ARC_POINTS = 14;

/**
 * One bolt's plan, made by spokesOf and drawn by lightningSpoke. Note the two time bases: `start`
 * already contains IMPACT, while `end` is counted from it.
 */
interface Spoke {
  angle: number;
  length: number;
  thickness: number;
  start: number;
  /**
   * When the fade begins and when it is over: [0.38, 0.7] means from IMPACT + 0.38 to IMPACT +
   * 0.7.
   */
  end: [from: number, to: number];
  isMain: boolean;
}

export const voltfox: SuperRecipe = {
  label: 'Forked lightning spokes',
  kit: 'storm',
  duration: 1.1,
  reach: 175,
  anchor: 'caster',
  hollow: 0.4,
  make(context) {
    const { kit, reach, at } = context;
    const opening = openingBeats(
      context,
      { frame: 'storm_streak', size: [26, 40], stretch: 0.002, radius: 0.5 * reach },
      {
        burst: 'flare',
        burstRadius: 0.55 * reach,
        burstSpin: 3,
        ring: false,
        ringRadius: 0.9 * reach,
        shockAlpha: 0.45,
      },
    );
    const orb = stormOrb(context);
    const spokes = spokesOf(context).map((spoke, index) => lightningSpoke(context, spoke, index));
    // The speeds have opposite signs, so the two arcs sweep against each other, and the different
    // radii keep them from overlapping.
    const arcs = [
      sweepingArc(context, {
        from: -0.4 * Math.PI,
        speed: 2,
        radius: 0.72,
        width: 30,
        tint: WHITE,
        phase: 0,
      }),
      sweepingArc(context, {
        from: 0.7 * Math.PI,
        speed: -2.5,
        radius: 0.84,
        width: 22,
        tint: context.kit.mid,
        phase: 1,
      }),
    ];
    at(IMPACT, () => {
      markGround(context, 'storm_orb', 1.1 * reach, {
        life: 1.1,
        fade: 0.8,
        alpha: 0.24,
        grow: 0.2,
        tint: kit.mid,
      });
    });
    return together(opening, orb, ...spokes, ...arcs, strayCrackles(context));
  },
};

function spokesOf(context: SuperContext): Spoke[] {
  const { aim, reach } = context;
  const { about, between } = dice(context);
  // The fork at the target: three bolts 0.35 radians apart, all striking exactly at IMPACT and
  // reaching 1.3 times the reach, about 228 pixels.
  const main = [-0.35, 0, 0.35].map(
    (turn): Spoke => ({
      angle: aim + turn,
      length: 1.3 * reach,
      thickness: 84,
      start: IMPACT,
      end: [0.38, 0.7],
      isMain: true,
    }),
  );
  // The answer behind the fox, fanned around the opposite of the aim. Each starts 0.03 to 0.08
  // seconds after IMPACT, so these follow the main strike and don't go off as one.
  const back = [-1.25, -0.45, 0.45, 1.25].map(
    (turn): Spoke => ({
      angle: aim + Math.PI + turn + about(0.15),
      length: reach * between(0.9, 1.05),
      thickness: 58,
      start: IMPACT + 0.03 + between(0, 0.05),
      end: [0.28, 0.55],
      isMain: false,
    }),
  );
  // The order counts, because lightningSpoke picks bolt shapes by index: the three main bolts come
  // first and so get three different ones.
  return [...main, ...back];
}

function stormOrb({ sprite }: SuperContext): PoseFrame {
  const orb = sprite('storm_orb');
  return (time) => {
    // The orb charges from time 0 and grows from 34 to 70 by IMPACT, when the bolts leave it.
    const grown = easeOut(progress(time, 0, IMPACT));
    const spent = progress(time, IMPACT, IMPACT + 0.3);
    const flickering = 0.8 + 0.2 * Math.sin(60 * time);
    // Doubling spent makes the orb vanish in 0.15 seconds, while its size goes on swelling over
    // 0.3. The cap at 1 keeps smooth within its range.
    const alpha = (0.4 + 0.6 * grown) * (1 - smooth(Math.min(1, 2 * spent))) * flickering;
    pose(orb, 0, 0, (34 + 36 * grown) * (1 + 0.4 * easeOut(spent)), alpha, 7 * time);
  };
}

function lightningSpoke(context: SuperContext, spoke: Spoke, index: number): PoseFrame {
  const { kit, at, emit, sprite } = context;
  const { angle, isMain, start, thickness } = spoke;
  const frame = BOLT_FRAMES[index % 3];
  // Only the main bolts get a dark copy underneath; for the others this stays undefined and the
  // shading below is skipped.
  const under = isMain ? sprite(frame, 'normal') : undefined;
  // Takes the next shape in the list, wrapping from the third back to the first, so the glow never
  // has the same outline as its bolt.
  const glow = streakSprite(context, BOLT_FRAMES[(index + 1) % 3]);
  const bolt = streakSprite(context, frame);
  const tip = sprite('storm_orb', 'top');
  glow.tint = kit.mid;
  bolt.tint = isMain ? LIGHTNING : 0xd8f4ff;
  tip.tint = LIGHTNING;
  const crackle = crackling(context, bolt, PERIOD, { mostTurn: 0.06, shapes: isMain ? 2 : 3 });
  const end = polar(angle, spoke.length);
  // Fires just before the bolt is fully grown at start + 0.07, so the sparks seem to be knocked
  // loose by the hit.
  at(start + 0.05, () => emit(boltSparks(kit, 2.2), end.x, end.y, angle, isMain ? 7 : 4));

  return (time) => {
    const { turn, flip, brightness } = crackle(time);
    const grown = easeOut(progress(time, start, start + 0.07));
    const lasting = fade(time, IMPACT + spoke.end[0], IMPACT + spoke.end[1]);
    // Hides bolt and glow before the strike, when lasting would still be at full, and again once
    // almost nothing is left.
    const shows = grown > 0 && lasting > 0.01;
    const direction = angle + turn;
    const length = spoke.length * grown;
    // Bolts begin 24 pixels out, clear of the orb's middle. The tip below adds the same 24, so the
    // two have to change together.
    const root = polar(direction, 24);
    const boltAlpha = shows ? 0.85 * lasting * brightness : 0;
    // Thins to 0.7 of its thickness as it fades, 84 down to about 59 for a main bolt. The glow
    // keeps its thickness.
    const boltThickness = thickness * (0.7 + 0.3 * lasting);
    poseStreak(bolt, root.x, root.y, direction, length, boltThickness, boltAlpha, flip);
    const glowAlpha = shows ? 0.55 * lasting : 0;
    poseStreak(glow, root.x, root.y, direction, 1.04 * length, 1.5 * thickness, glowAlpha, -flip);
    if (under) shade(under, bolt, 0x0c1660, 0.4);
    const { x, y } = polar(direction, length + 24);
    // The tip waits until the bolt is more than 0.9 grown, so it lights up at the far end and
    // isn't seen riding outwards.
    pose(tip, x, y, (isMain ? 44 : 30) * brightness, shows && grown > 0.9 ? lasting : 0, 5 * time + index);
  };
}

interface Arc {
  /**
   * Radians from the aim at time 0. The arc turns from then on, so it has already moved on when it
   * appears shortly after IMPACT.
   */
  from: number;
  speed: number;
  /** Share of the reach. */
  radius: number;
  width: number;
  tint: number;
  /**
   * Shifts the shimmer, so the two arcs don't dim at the same moment.
   */
  phase: number;
}

function sweepingArc(context: SuperContext, arc: Arc): PoseFrame {
  const ribbon = context.ribbon('storm_streak', ARC_POINTS, arc.width);
  ribbon.view.tint = arc.tint;
  const changes = flicker(PERIOD);
  let jitters: number[] = [];
  return (time) => {
    // Only the roughness changes on a flicker. The sweep below is worked out on each frame and
    // stays smooth.
    if (changes(time)) jitters = times(ARC_POINTS, () => dice(context).about(9));
    const start = context.aim + arc.from + arc.speed * time;
    for (const [index, jitter] of jitters.entries()) {
      // Fourteen points cover 1.3 radians in steps of 0.1.
      const angle = start + (1.3 * index) / (ARC_POINTS - 1);
      const { x, y } = polar(angle, arc.radius * context.reach + jitter);
      ribbon.move(index, x, y);
    }
    // The product of a quick rise and a slower fade: it is 0 until IMPACT + 0.05, full from 0.15
    // to 0.4 after IMPACT, and gone at 0.75.
    const shown = progress(time, IMPACT + 0.05, IMPACT + 0.15) * fade(time, IMPACT + 0.4, IMPACT + 0.75);
    ribbon.view.alpha = shown * (0.7 + 0.3 * Math.sin(70 * time + arc.phase));
  };
}

/**
 * Has no sprite of its own to pose; it throws single short-lived streaks at random places around
 * the fox.
 */
function strayCrackles(context: SuperContext): PoseFrame {
  const { kit, random, reach, emit } = context;
  const { between, turn } = dice(context);
  const changes = flicker(PERIOD);
  const stray: EmitterDef = {
    frames: 'storm_streak',
    life: [0.08, 0.14],
    speed: [0, 20],
    size: [30, 56],
    colours: [WHITE, kit.mid],
    alpha: [0, 1, 0.5, 0.8, 1, 0],
  };
  return (time) => {
    // The flicker is asked first so that it is called on each frame, even outside the time window.
    // The 0.6 seconds hold about eleven ticks, of which some six or seven emit a streak.
    if (!changes(time) || time < IMPACT + 0.25 || time > IMPACT + 0.85 || random() >= 0.6) return;
    const { x, y } = polar(turn(), reach * between(0.2, 0.95));
    emit(stray, x, y);
  };
}
