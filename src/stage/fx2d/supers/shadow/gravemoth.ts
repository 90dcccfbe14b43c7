// Two moth wings open behind the caster, and a death ray shoots at the target.
import { EDGES, edgedSprite, voidShardDef, wispDef } from '../earthly';
import {
  easeOut,
  fade,
  frameScale,
  IMPACT,
  openingBeats,
  type PoseFrame,
  poseBox,
  poseStretched,
  progress,
  type SuperContext,
  type SuperRecipe,
  springOut,
  together,
  WHITE,
} from '../parts';

const RAY_LENGTH = 360;
const WING_SCALE = frameScale('sha_flames', 120);

export const gravemoth: SuperRecipe = {
  label: 'Moth-wing death ray',
  kit: 'shadow',
  duration: 1.15,
  reach: 200,
  anchor: 'zone',
  hollow: 0.36,
  make(context) {
    const { aim, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'sha_shard', size: [12, 18], radius: 70 },
      { burst: 'flare', burstRadius: 90, ring: false, ringRadius: 60, shockAlpha: 0.35 },
    );
    const wings = [mothWing(context, -1), mothWing(context, 1)];
    const ray = deathRay(context);
    const sparks = voidShardDef({ speed: [80, 180], spread: 1, colours: [WHITE, 0xc8ff80, 0x9040e0] });
    // Four bursts follow the ray outwards, at distances 130, 200, 270 and 340 and at 0.05, 0.11,
    // 0.17 and 0.23 after IMPACT.
    for (let index = 0; index < 4; index++)
      at(IMPACT + 0.05 + 0.06 * index, () => {
        const { x, y } = context.along(60 + 70 * (index + 1));
        // Even indexes throw their sparks a quarter turn to one side of the aim, odd ones to the
        // other.
        emit(sparks, x, y, aim + (index % 2 === 0 ? -1 : 1) * (Math.PI / 2), 3);
      });
    // The ray has finished growing at IMPACT + 0.1, so the wisps leave its far end just after it
    // gets there.
    at(IMPACT + 0.12, () => {
      const { x, y } = context.along(RAY_LENGTH);
      emit(wispDef({ speed: [60, 140] }), x, y, aim, 3);
    });
    return together(opening, ...wings, ray);
  },
};

function mothWing(context: SuperContext, side: number): PoseFrame {
  const { sprite, edge } = edgedSprite(context, 'sha_flames', EDGES.shadow, 0.35);
  const { x, y } = context.along(-10);
  sprite.anchor.set(0.5, 0.95);
  // The two angles are mirror images about the aim. For an aim of 0 the wing with side -1 points
  // up and the other points down, both leaning back by 0.2 radians.
  sprite.rotation = context.aim + (side < 0 ? -0.2 : Math.PI + 0.2);
  sprite.tint = 0xf0c8ff;
  return (time) => {
    // The wings start to open 0.12 before the ray fires and are fully open 0.08 after it.
    const open = springOut(progress(time, IMPACT - 0.12, IMPACT + 0.08));
    const alpha = open > 0.02 ? 0.9 * fade(time, IMPACT + 0.35, IMPACT + 0.7) : 0;
    // A negative side makes the width negative, which mirrors the sprite; the height must stay
    // free of side, or the wing would flip over its root.
    poseStretched(sprite, x, y, 0.8 * side * WING_SCALE, WING_SCALE * open, alpha);
    edge();
  };
}

function deathRay(context: SuperContext): PoseFrame {
  const { aim, sprite } = context;
  const under = sprite('glow', 'normal');
  const beam = sprite('glow');
  const core = sprite('glow');
  const crackle = sprite('storm_bolt2');
  under.tint = EDGES.shadow;
  beam.tint = 0xa860ff;
  core.tint = 0xe8ffc0;
  crackle.tint = 0xd8ff90;
  // Anchored at its left end, the bolt stays fixed at the root, 30 from the caster, and stretches
  // towards the target.
  crackle.anchor.set(0, 0.5);
  for (const part of [under, beam, core, crackle]) part.rotation = aim;
  const root = context.along(30);

  return (time) => {
    const shot = easeOut(progress(time, IMPACT, IMPACT + 0.1));
    // The test on shot keeps the ray dark before IMPACT; fade takes care of the end.
    const lasting = shot > 0 ? fade(time, IMPACT + 0.3, IMPACT + 0.6) : 0;
    const length = 30 + RAY_LENGTH * shot;
    // The boxes are length + 40 long, so a centre at 20 + length / 2 holds their near end at 0
    // while the far end moves out from 70 to 430.
    const { x, y } = context.along(20 + length / 2);
    // Besides the alpha, lasting sets the thickness, so the ray thins as it dies: this layer from
    // 136 to 80, the beam from 120 to 70 and the core from 34 to 16.
    poseBox(under, x, y, length + 40, 80 + 56 * lasting, 0.4 * lasting);
    poseBox(beam, x, y, length + 40, 70 + 50 * lasting, 0.8 * lasting);
    poseBox(core, x, y, length + 40, 16 + 18 * lasting, lasting);
    // The sign changes about every 0.05 of time and turns the bolt upside down, which makes one
    // frame crackle.
    const flip = Math.sin(60 * time) < 0 ? -1 : 1;
    poseStretched(crackle, root.x, root.y, length / 512, 0.4 * flip, 0.6 * lasting);
  };
}
