// Seven stars fall one after another and are joined into a constellation before the last one flares.
import { times } from '../../../../game/core/numbers';
import {
  bell,
  dice,
  during,
  type EmitterDef,
  easeIn,
  easeOut,
  fade,
  IMPACT,
  lerp,
  openingBeats,
  type Point,
  type PoseFrame,
  pose,
  poseStreak,
  progress,
  puffDef,
  type SuperContext,
  type SuperRecipe,
  streakSprite,
  together,
  WHITE,
} from '../parts';

const STARS = 7;
const FALL_HEIGHT = 250;
const FALL_SECONDS = 0.2;

/**
 * One star's plan, shared by its fall, its landing burst and the lines that touch it. The landing
 * place is `at`, while `start` is when the fall begins, so it lands FALL_SECONDS later.
 */
interface Star {
  at: Point;
  start: number;
  isGold: boolean;
}

export const celestdragon: SuperRecipe = {
  label: 'Starfall constellation',
  kit: 'astral',
  duration: 1.8,
  reach: 210,
  anchor: 'zone',
  hollow: 0.3,
  make(context) {
    const { kit, reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'ice_sparkle', size: [14, 22], radius: 0.32 * reach },
      {
        burst: 'storm_orb',
        burstRadius: 0.38 * reach,
        burstTint: 0xe8d8ff,
        ring: false,
        ringRadius: 0.32 * reach,
        shockAlpha: 0.4,
      },
    );
    const stars = times(STARS, (index) => starOf(context, index));
    const falling = stars.map((star) => fallingStar(context, star));
    // Dropping the first star shifts the indices by one, so stars[index] is the star before
    // `star`. Seven stars give six lines.
    const lines = stars.slice(1).map((star, index) => line(context, stars[index], star, index));

    const ringPop = puffDef('shock_ring', [WHITE, kit.mid], { size: [50, 64], life: [0.3, 0.4], spin: 0 });
    const finale = puffDef('flare', [WHITE, 0xfff0c0, kit.mid], { size: [150, 180], life: [0.35, 0.45] });
    const glitter: EmitterDef = {
      frames: ['ice_sparkle', 'glow'],
      life: [0.5, 0.9],
      speed: [10, 40],
      lift: 20,
      spin: [-3, 3],
      size: [8, 16],
      colours: [WHITE, 0xffe8a0, kit.mid],
      alpha: [0, 0, 0.3, 1, 1, 0],
    };
    // Shared by the ordinary landings and the finale, which differ only in how much glitter they
    // throw.
    const land = ({ x, y }: Point, glitters: number) => {
      emit(ringPop, x, y);
      emit(glitter, x, y, 0, glitters);
    };
    // Landings run from IMPACT + 0.22 for the first star to IMPACT + 0.58 for the last, so every
    // star is down before the first line starts at IMPACT + 0.62.
    for (const star of stars) at(star.start + FALL_SECONDS, () => land(star.at, 3));
    // The sixth line starts at IMPACT + 0.92 and takes 0.12 seconds, so the flare goes off as it
    // is about to reach the last star.
    at(IMPACT + 1, () => {
      const last = stars[STARS - 1].at;
      emit(finale, last.x, last.y);
      land(last, 8);
    });
    return together(opening, ...falling, ...lines);
  },
};

/** The stars land in a zigzag along the aim. */
function starOf(context: SuperContext, index: number): Star {
  const isGold = index % 2 === 0;
  // Even stars go to one side and odd ones to the other. The first keeps only 0.3 of its offset,
  // about 8 to 18 pixels, so the chain begins close to the aim line.
  const side = (isGold ? -1 : 1) * dice(context).between(26, 60) * (index === 0 ? 0.3 : 1);
  return {
    at: context.along(context.reach * (0.3 + (0.78 * index) / (STARS - 1)), side),
    start: IMPACT + 0.02 + 0.06 * index,
    isGold,
  };
}

/**
 * Used by stars and lines alike, so the whole constellation goes out together.
 */
function starsLast(time: number): number {
  return fade(time, IMPACT + 1.15, IMPACT + 1.55);
}

function fallingStar(context: SuperContext, { at, start, isGold }: Star): PoseFrame {
  const { kit, sprite } = context;
  const slant = dice(context).about(0.15);
  const streak = streakSprite(context, 'streak');
  const halo = sprite('glow');
  const star = sprite('flare');
  const core = sprite('ice_sparkle');
  streak.tint = isGold ? 0xfff0b0 : 0xd8c8ff;
  halo.tint = isGold ? 0xffd870 : kit.mid;
  star.tint = isGold ? 0xfff2c0 : 0xe8dcff;
  return (time) => {
    const fallen = progress(time, start, start + FALL_SECONDS);
    // Height still to fall, from 250 down to 0. The sideways offset is scaled by it too, so the
    // star arrives exactly at its landing place whatever its slant.
    const above = FALL_HEIGHT * (1 - easeIn(fallen));
    const x = at.x + slant * above;
    const y = at.y - above;
    // Before the fall begins starsLast alone would show the star hanging at full height, hence the
    // check on fallen.
    const lasting = fallen > 0 ? starsLast(time) : 0;
    // The landing x serves as a phase, so the stars twinkle out of step.
    const twinkle = 0.8 + 0.2 * Math.sin(13 * time + at.x);
    const pulse = bell(progress(time, start + FALL_SECONDS, start + 0.45));
    // The streak points back up the slanted path from the star, and shortens from 130 to 52 as it
    // comes down.
    poseStreak(streak, x, y, slant - Math.PI / 2, 130 * (1 - 0.6 * fallen), 22, during(fallen, 0.85));
    pose(halo, x, y, 70 + 40 * pulse, 0.55 * lasting);
    pose(star, x, y, (fallen < 1 ? 34 : 46 + 30 * pulse) * twinkle, lasting, 1.5 * time + at.x);
    pose(core, x, y, 22, lasting, -2 * time);
  };
}

/** Draws itself from one star to the next. */
function line(context: SuperContext, from: Star, to: Star, index: number): PoseFrame {
  const ribbon = context.ribbon('streak', 4, 8);
  ribbon.view.tint = 0xf0e8ff;
  const start = IMPACT + 0.62 + 0.06 * index;
  return (time) => {
    const drawn = easeOut(progress(time, start, start + 0.12));
    for (let point = 0; point < 4; point++) {
      // Spreads the four points over the part drawn so far. Half drawn, they sit at shares 0, 1/6,
      // 1/3 and 1/2 of the way to the next star.
      const share = (drawn * point) / 3;
      ribbon.move(point, lerp(from.at.x, to.at.x, share), lerp(from.at.y, to.at.y, share));
    }
    // While almost nothing is drawn the points all lie on one spot, so the ribbon stays hidden.
    ribbon.view.alpha = drawn > 0.02 ? 0.85 * starsLast(time) : 0;
  };
}
