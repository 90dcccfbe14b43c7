// Bars of iron bark spring up in a ring and cage the target around a rune.
import { times } from '../../../../game/core/numbers';
import { dustDef, EDGES, edgedSprite, rockDef } from '../earthly';
import {
  bell,
  byDepth,
  dice,
  easeIn,
  easeOut,
  flatten,
  frameScale,
  IMPACT,
  markGround,
  onEllipse,
  openingBeats,
  type PoseFrame,
  pose,
  poseStretched,
  progress,
  type SuperContext,
  type SuperRecipe,
  smooth,
  springOut,
  TAU,
  together,
} from '../parts';

const BARS = 10;
const BAR_SCALE = frameScale('ear_shard', 96);

export const irongrove: SuperRecipe = {
  label: 'Iron-bark bar cage',
  kit: 'earth',
  duration: 1.6,
  reach: 100,
  anchor: 'zone',
  make(context) {
    const { reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'ear_shard', size: [12, 18], radius: 0.9 * reach },
      { burst: 'flare', burstRadius: 0.8 * reach, ring: false, ringRadius: 1.05 * reach, shockAlpha: 0.5 },
    );
    const rune = cageRune(context);
    // The places are worked out and put in order of depth before any bar has a sprite, so the
    // sprites are made in that order. Making them inside barOf would lose it.
    const bars = byDepth(times(BARS, (index) => barOf(context, index))).map((bar) => cageBar(context, bar));
    // The const assertion keeps the pair a pair of numbers instead of a list of any length, so
    // that it fits the start radius.
    const onRing = { startRadius: [0.8 * reach, reach] } as const;
    at(IMPACT, () => {
      markGround(context, 'ear_crack', 2.3 * reach, { life: 2.3, fade: 1.1, alpha: 0.5 });
      emit(rockDef({ ...onRing, speed: [80, 180] }), 0, 0, 0, 8);
    });
    // Dust follows the stones by a tenth of a second and starts in the same band, at the feet of
    // the bars.
    at(IMPACT + 0.1, () => emit(dustDef({ ...onRing, size: [44, 64] }), 0, 0, 0, 6));
    return together(opening, rune, ...bars);
  },
};

/**
 * Rune and bars both read this clock and the next, so the cage moves as one. It is shut at 0.4,
 * stands for 0.55 seconds, and begins to open at 0.95.
 */
function cageClosed(time: number): number {
  return easeOut(progress(time, IMPACT + 0.18, IMPACT + 0.4));
}

function cageOpened(time: number): number {
  return progress(time, IMPACT + 0.95, IMPACT + 1.35);
}

function cageRune(context: SuperContext): PoseFrame {
  const { sprite, edge } = edgedSprite(context, 'ear_rune', EDGES.earth, 0.3);
  return (time) => {
    const closed = cageClosed(time);
    const alpha = 0.6 * closed * (1 - smooth(cageOpened(time)));
    // The rune tightens as the cage closes: with a reach of 100 its size goes from about 194 to
    // 155.
    pose(sprite, 0, 0, 1.55 * context.reach * (1.25 - 0.25 * closed), alpha, 0.5 * time);
    // Comes after the pose, which sets an even size each moment; the edge is brought up to date
    // last, when the rune has its final shape.
    flatten(sprite, 0.82);
    edge();
  };
}

/**
 * Holds what stays fixed for a bar. The lean points inwards: at angle 0, on the right, it is
 * -0.18, which tips the top to the left, and on the far side the sign turns.
 */
function barOf(context: SuperContext, index: number) {
  const angle = (index / BARS) * TAU;
  return {
    at: onEllipse(angle, 0.95 * context.reach, 0.82 * context.reach),
    start: IMPACT + 0.02 + 0.035 * (index % 3),
    size: dice(context).between(0.95, 1.2),
    lean: -0.18 * Math.cos(angle),
  };
}

function cageBar({ kit, sprite }: SuperContext, bar: ReturnType<typeof barOf>): PoseFrame {
  const { at, start, size, lean } = bar;
  const glint = sprite('glow');
  const bark = sprite('ear_shard', 'top');
  // Anchors the bar near its foot, so it grows out of the ground and tips around that point rather
  // than around its middle.
  bark.anchor.set(0.5, 0.95);
  bark.tint = 0xa8a8a0;
  return (time) => {
    const risen = springOut(progress(time, start, start + 0.16));
    const sunk = easeIn(cageOpened(time));
    // Rising stretches the bar and sinking takes back 85 percent of it. Its foot slips 12 down and
    // it fades by the same measure, so nothing is left to see when the cage is open.
    const height = 1.05 * BAR_SCALE * size * risen * (1 - 0.85 * sunk);
    poseStretched(bark, at.x, at.y + 12 * sunk, 0.5 * BAR_SCALE * size, height, risen > 0.02 ? 1 - sunk : 0);
    // The lean halves while the cage closes, so the bars jerk upright, from 0.18 to 0.09 at the
    // sides.
    bark.rotation = lean * (1 - 0.5 * cageClosed(time));
    const shine = 0.8 * bell(progress(time, start + 0.08, start + 0.4));
    // The glint climbs with the bar, since its height above the foot is scaled by the same size
    // and rise.
    pose(glint, at.x, at.y - 64 * size * risen, 26, shine, 0, kit.mid);
  };
}
