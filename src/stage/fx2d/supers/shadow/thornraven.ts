// A volley of quills flies at the target while a fan of guard quills rises behind the raven.
import { times } from '../../../../game/core/numbers';
import { EDGES, edgedSprite, voidShardDef } from '../earthly';
import {
  during,
  easeIn,
  easeOut,
  fanAngle,
  frameScale,
  IMPACT,
  lerp,
  onEllipse,
  openingBeats,
  type PoseFrame,
  polar,
  poseStretched,
  progress,
  type SuperContext,
  type SuperRecipe,
  shade,
  springOut,
  together,
  WHITE,
} from '../parts';

const VOLLEY = 5;
/**
 * Must be at least 2, because the points are spread by dividing by VOLLEY_POINTS - 1.
 */
const VOLLEY_POINTS = 10;
const GUARDS = 9;
const TIP_SCALE = frameScale('sha_shard', 30);
const GUARD_SCALE = frameScale('sha_shard', 46);

export const thornraven: SuperRecipe = {
  label: 'Quill volley + quill guard',
  kit: 'shadow',
  duration: 1.25,
  reach: 200,
  anchor: 'caster',
  hollow: 0.4,
  make(context) {
    const opening = openingBeats(
      context,
      { frame: 'sha_shard', size: [12, 18], radius: 80 },
      { burst: 'sha_ring', burstRadius: 110, ring: false, ringRadius: 70, shockAlpha: 0.35 },
    );
    const volley = times(VOLLEY, (index) => flyingQuill(context, index));
    const guards = times(GUARDS, (index) => guardQuill(context, index));
    return together(opening, ...volley, ...guards);
  },
};

function flyingQuill(context: SuperContext, index: number): PoseFrame {
  const { reach, at, emit, ribbon, sprite } = context;
  const angle = fanAngle(context, index, VOLLEY, 0.28);
  const streak = ribbon('nes_streak', VOLLEY_POINTS, 12);
  const tip = sprite('sha_shard');
  const under = sprite('sha_shard', 'normal');
  streak.view.tint = 0xc070ff;
  tip.tint = 0xd8ffa0;
  // The shard frame points up, so a quarter turn is added to lay its tip along the flight.
  tip.rotation = angle + Math.PI / 2;
  const end = polar(angle, reach);
  const splinters = voidShardDef({ speed: [80, 180], colours: [WHITE, 0xc8ff80, 0x60a030] });
  // Scheduled once while the quill is being set up, not from the frame callback. The burst comes
  // at the same moment for all five quills, though their starts are staggered by 0.02. The tips
  // fly on to 30 + reach, so they pass this point before their flight ends.
  at(IMPACT + 0.3, () => emit(splinters, end.x, end.y, angle, 2));
  const start = IMPACT + 0.02 * index;
  return (time) => {
    const flown = progress(time, start, start + 0.34);
    // Head and tail both start at 30, but the head is quick at first and the tail quick at last.
    // The streak therefore stretches in mid-flight and shortens again to 50, with the head at 230
    // and the tail at 180 for a reach of 200.
    const headDistance = 30 + reach * easeOut(flown);
    const tailDistance = 30 + 0.75 * reach * easeIn(flown);
    for (let point = 0; point < VOLLEY_POINTS; point++) {
      const { x, y } = polar(angle, lerp(tailDistance, headDistance, point / (VOLLEY_POINTS - 1)));
      streak.move(point, x, y);
    }
    streak.view.alpha = during(flown, 0.85);
    const head = polar(angle, headDistance);
    poseStretched(tip, head.x, head.y, TIP_SCALE, TIP_SCALE, during(flown, 1));
    // The under sprite gets no pose of its own here, so this has to follow the posing of the tip.
    shade(under, tip, EDGES.shadow, 0.6);
  };
}

function guardQuill(context: SuperContext, index: number): PoseFrame {
  // Runs from -4 to 4, with 0 for the middle quill. That one points straight away from the aim,
  // and the outermost stand 1.2 radians, about 69 degrees, to either side of it.
  const fromMiddle = index - (GUARDS - 1) / 2;
  const angle = context.aim + Math.PI + 0.3 * fromMiddle;
  // The fan opens from the middle outwards: the middle quill rises 0.04 after IMPACT, the
  // outermost 0.12 after it.
  const start = IMPACT + 0.04 + 0.02 * Math.abs(fromMiddle);
  const { x, y } = onEllipse(angle, 46, 40);
  const { sprite, edge } = edgedSprite(context, 'sha_shard', EDGES.shadow, 0.6);
  // The anchor near the foot makes the quill grow outwards from its place on the ellipse.
  sprite.anchor.set(0.5, 0.95);
  sprite.rotation = angle + Math.PI / 2;
  sprite.tint = 0xe0b0ff;
  return (time) => {
    const folded = easeIn(progress(time, IMPACT + 0.75, IMPACT + 1));
    // Folding multiplies the height, so the quills sink back to their feet between 0.75 and 1
    // after IMPACT. The alpha below merely switches off what is too short to see.
    const risen = springOut(progress(time, start, start + 0.18)) * (1 - folded);
    poseStretched(sprite, x, y, 0.7 * GUARD_SCALE, GUARD_SCALE * risen, risen > 0.02 ? 0.95 : 0);
    edge();
  };
}
