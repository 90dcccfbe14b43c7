// A curtain of ghost flames rises in a ring and sways while embers drift up.
import { times } from '../../../../game/core/numbers';
import { EDGES, edgedSprite, wispDef } from '../earthly';
import {
  byDepth,
  dice,
  type EmitterDef,
  fade,
  frameScale,
  IMPACT,
  openingBeats,
  type PoseFrame,
  polar,
  poseStretched,
  progress,
  type SuperContext,
  type SuperRecipe,
  springOut,
  TAU,
  together,
  WHITE,
} from '../parts';

const FLAMES = 11;
const FLAME_SCALE = frameScale('sha_flames', 110);

export const emberveil: SuperRecipe = {
  label: 'Ghost-flame curtain',
  kit: 'shadow',
  duration: 1.7,
  reach: 110,
  anchor: 'zone',
  hollow: 0.5,
  make(context) {
    const { reach, at, emit, stream } = context;
    const opening = openingBeats(
      context,
      { frame: 'sha_wisp', size: [16, 24], radius: 0.8 * reach },
      { burst: 'sha_wisps', burstRadius: reach, ring: false, ringRadius: 0.95 * reach, shockAlpha: 0.4 },
    );
    // The flames are first described as plain data and put in order by byDepth, and after that
    // ghostFlame makes their sprites. Sprites are therefore created in depth order, not in index
    // order.
    const flames = byDepth(times(FLAMES, (index) => flameOf(context, index))).map((flame) =>
      ghostFlame(context, flame),
    );
    const embers: EmitterDef = {
      frames: ['fire_embers', 'glow'],
      rate: 20,
      life: [0.7, 1.1],
      speed: [10, 40],
      startRadius: [0.6 * reach, 1.05 * reach],
      lift: 80,
      gravity: -20,
      size: [7, 12],
      colours: [WHITE, 0xf0c0ff, 0xff9a60, 0x8040c0],
      alpha: [0, 0, 0.15, 1, 1, 0],
      scale: [0, 1, 1, 0.4],
    };
    // A single burst of five wisps starts between 55 and 110 from the centre, inside the ring of
    // flames.
    at(IMPACT + 0.3, () => emit(wispDef({ startRadius: [0.5 * reach, reach], lift: 70 }), 0, 0, 0, 5));
    return together(opening, ...flames, (time, dt) => {
      if (time > IMPACT && time < IMPACT + 1.1) stream(embers, 0, 0, 0, dt);
    });
  },
};

/** Those in front are smaller and fainter, so that the creature shows through. */
function flameOf(context: SuperContext, index: number) {
  const { between, turn } = dice(context);
  const angle = (index / FLAMES) * TAU;
  // A positive sine is the side nearer the viewer. With eleven flames, indexes 1 to 4 have sines
  // of about 0.54, 0.91, 0.99 and 0.76 and count as front; index 5, at about 0.28, does not.
  const isFront = Math.sin(angle) > 0.3;
  return {
    at: polar(angle, context.reach, 0.8),
    start: IMPACT + 0.12 * Math.abs(Math.sin(angle / 2)),
    phase: turn(),
    scale: FLAME_SCALE * between(0.85, 1.15) * (isFront ? 0.6 : 1),
    alpha: isFront ? 0.6 : 0.85,
    tint: index % 2 === 1 ? 0xffd8c8 : WHITE,
  };
}

function ghostFlame(context: SuperContext, flame: ReturnType<typeof flameOf>): PoseFrame {
  const { at, start, phase, scale } = flame;
  const { sprite, edge } = edgedSprite(context, 'sha_flames', EDGES.shadow, 0.35);
  sprite.anchor.set(0.5, 0.92);
  sprite.tint = flame.tint;
  return (time) => {
    // Rising and dying are multiplied into one factor for the height, so a flame also leaves by
    // sinking into its foot.
    const risen = springOut(progress(time, start, start + 0.3)) * fade(time, IMPACT + 0.9, IMPACT + 1.4);
    const sway = 0.1 * Math.sin(11 * time + phase);
    // The alpha is a switch, not a fade: it hides the flame while its height is next to nothing
    // and otherwise keeps the value from flameOf. The same sway sets the width, from 0.7 to 0.9 of
    // the scale, and below it the tilt.
    poseStretched(sprite, at.x, at.y, scale * (0.8 + sway), scale * risen, risen > 0.02 ? flame.alpha : 0);
    sprite.rotation = sway;
    // This runs last, when the sprite already has its pose and rotation for the frame.
    edge();
  };
}
