// A blazing head charges at the target with two swept horns and draws a trail of lava behind it.
import { times } from '../../../../game/core/numbers';
import {
  dice,
  easeOut,
  emberDef,
  FADING,
  FILL_MAX,
  fade,
  IMPACT,
  openingBeats,
  type PoseFrame,
  pose,
  poseBeam,
  progress,
  type SuperContext,
  type SuperRecipe,
  shade,
  smokeDef,
  together,
  tongueSprite,
  WHITE,
} from '../parts';

const START_DISTANCE = 30;
/**
 * With a reach of 230 the head covers its 241.5 in 0.575 seconds. A change here shifts it against
 * the fixed times of the scorches and of the fade in `staying`.
 */
const CHARGE_SPEED = 420;
const TRAIL_POINTS = 12;

export const magmabull: SuperRecipe = {
  label: 'Charging lava chevron',
  kit: 'magma',
  duration: 1.35,
  reach: 230,
  anchor: 'zone',
  hollow: 0.3,
  make(context) {
    const { aim, kit, reach, at, emit, decal } = context;
    const opening = openingBeats(
      context,
      { frame: 'fire_embers', size: [14, 24], radius: 0.3 * reach },
      {
        burst: 'fire_burst',
        burstRadius: 0.38 * reach,
        ringRadius: 0.32 * reach,
        ring: false,
        shockAlpha: 0.45,
      },
    );
    const trail = lavaTrail(context);
    const horns = [horn(context, -1), horn(context, 1)];
    const head = burningHead(context);
    const smoke = smokeDef(kit, { life: [0.6, 1], size: [40, 62], speed: [30, 80], lift: 24 });
    const spray = emberDef({
      rate: 55,
      life: [0.3, 0.55],
      speed: [120, 240],
      spread: 1.1,
      lift: 60,
      gravity: 260,
      drag: 1.5,
      size: [8, 16],
      alpha: FADING,
    });
    at(IMPACT, () => emit(smoke, 0, 8, 0, 4));
    // The marks appear just ahead of the head. The first lies about 78 out at 0.08 seconds, when
    // the head is at 64; the last lies about 225 out at 0.4 seconds, when it is at 198.
    for (const [index, share] of [0.34, 0.66, 0.98].entries())
      at(IMPACT + 0.08 + 0.16 * index, () => {
        const { x, y } = context.along(share * reach);
        decal('fire_scorch', x, y, 76, { life: 1.8, fade: 0.9, alpha: 0.42, rotation: dice(context).turn() });
      });

    return together(opening, ...horns, head, trail, (time, dt) => {
      const { x, y } = context.along(chargedDistance(context, time));
      // Sparks fly backwards, against the aim, and stop once the head has faded to half, so none
      // come from a head that can hardly be seen.
      if (time >= IMPACT && staying(time) > 0.5) context.stream(spray, x, y, aim + Math.PI, dt);
    });
  },
};

/** How far the head has come along the aim. */
function chargedDistance({ reach }: SuperContext, time: number): number {
  // Horns, head, trail and sparks all take their place from here, which holds them together.
  // Before impact the distance stays at 30; the cap ends the charge at 30 + 1.05 times the reach.
  return START_DISTANCE + Math.min(1.05 * reach, CHARGE_SPEED * Math.max(0, time - IMPACT));
}

function staying(time: number): number {
  // Zero before impact, because the fade alone would leave the head showing while it waits to
  // charge.
  return time >= IMPACT ? fade(time, IMPACT + 0.5, IMPACT + 0.75) : 0;
}

function horn(context: SuperContext, side: number): PoseFrame {
  const under = tongueSprite(context, 'normal');
  const outer = tongueSprite(context);
  const inner = tongueSprite(context);
  outer.tint = 0xffc890;
  inner.tint = 0xfff2d0;
  // Points backwards and 0.6 radians to one side, as `side` is -1 or 1, so the two horns sweep
  // back from the head in a V.
  const direction = context.aim + Math.PI + 0.6 * side;
  return (time) => {
    const { x, y } = context.along(chargedDistance(context, time));
    const grown = easeOut(progress(time, IMPACT, IMPACT + 0.1));
    // The length flickers between about 99 and 118. Adding `side` to the sine puts the horns out
    // of step with each other.
    const length = 118 * grown * (0.92 + 0.08 * Math.sin(30 * time + side));
    poseBeam(outer, x, y, direction, length, 52, 0.75 * staying(time));
    poseBeam(inner, x, y, direction, 0.72 * length, 22, 0.75 * staying(time));
    // Follows the pose of the outer horn, whose shape the dark copy takes on.
    shade(under, outer, 0x5a0e00, 0.55);
  };
}

function burningHead(context: SuperContext): PoseFrame {
  const glow = context.sprite('glow');
  const burst = context.sprite('fire_burst');
  const core = context.sprite('glow');
  return (time) => {
    const { x, y } = context.along(chargedDistance(context, time));
    // The burst grows out of nothing in a tenth of a second, in step with the horns; the two glows
    // keep their size and merely fade.
    const grown = easeOut(progress(time, IMPACT, IMPACT + 0.1));
    pose(glow, x, y - 4, 150, FILL_MAX * staying(time), 0, context.kit.mid);
    pose(burst, x, y, 84 * grown, staying(time), 9 * time, WHITE);
    pose(core, x, y, 44, staying(time), 0, 0xfff4d6);
  };
}

function lavaTrail(context: SuperContext): PoseFrame {
  const under = context.ribbon('streak', TRAIL_POINTS, 22, 'normal');
  const lava = context.ribbon('streak', TRAIL_POINTS, 10);
  under.view.tint = 0x2a0a02;
  lava.view.tint = 0xff8a30;
  // Drawn once, so the crack keeps its shape instead of shaking on each frame. The first point has
  // no jitter and stays on the line of the aim.
  const jitters = times(TRAIL_POINTS, (index) => (index === 0 ? 0 : dice(context).about(12)));
  return (time) => {
    const length = Math.max(0, chargedDistance(context, time) - 26);
    for (const [index, jitter] of jitters.entries()) {
      // Spreads the points evenly over the length so far, so the trail stretches as the head
      // advances. The last one lies at 8 + length, which is 18 behind the head and tucked under
      // its glow.
      const distance = 8 + (length * index) / (TRAIL_POINTS - 1);
      // Jitter grows in over the first 40: a point at 20 gets half of its own. Early on, while the
      // points are bunched up, this keeps the trail from being a tangle.
      const { x, y } = context.along(distance, jitter * Math.min(1, distance / 40));
      lava.move(index, x, y);
      under.move(index, x, y);
    }
    // The lava outlives the head, which is gone at 0.75 seconds after impact, and cools until
    // 1.12.
    const lasting = time >= IMPACT ? fade(time, IMPACT + 0.7, IMPACT + 1.12) : 0;
    // Narrows from 12 to 8 as it fades. The dark streak keeps its width of 22, so more of the rim
    // shows towards the end.
    lava.width(8 + 4 * lasting);
    lava.view.alpha = 0.95 * lasting;
    under.view.alpha = 0.75 * lasting;
  };
}
