// An abyssal wave with fangs and ghost flames rolls out at the target.
import { EDGES, edgedSprite, wispDef } from '../earthly';
import {
  bell,
  during,
  type EmitterDef,
  easeIn,
  easeOut,
  FADING,
  facing,
  frameScale,
  IMPACT,
  openingBeats,
  type PoseFrame,
  pose,
  poseStretched,
  progress,
  type SuperContext,
  type SuperRecipe,
  together,
  WHITE,
} from '../parts';

const CREST_SCALE = frameScale('sha_crest', 256);

const SPRAY: EmitterDef = {
  frames: 'glow',
  life: [0.4, 0.65],
  speed: [80, 180],
  spread: 1.6,
  lift: 90,
  gravity: 380,
  size: [9, 15],
  colours: [WHITE, 0xd080ff, 0x5020a0],
  alpha: FADING,
};

export const phantomfang: SuperRecipe = {
  label: 'Abyssal fang tide',
  kit: 'shadow',
  duration: 1.5,
  reach: 240,
  anchor: 'caster',
  hollow: 0.38,
  make(context) {
    const { aim, reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'sha_shard', size: [12, 18], radius: 80 },
      { burst: 'sha_wisps', burstRadius: 110, ring: false, ringRadius: 80, shockAlpha: 0.35 },
    );
    const wave = fangWave(context);
    // Spray breaks off along the path of the wave: for a reach of 240 at distances 84, 124.8,
    // 165.6 and 206.4, one burst every 0.1, the first 0.1 after IMPACT.
    for (let index = 0; index < 4; index++)
      at(IMPACT + 0.1 + 0.1 * index, () => {
        const { x, y } = context.along(reach * (0.35 + 0.17 * index));
        emit(SPRAY, x, y - 30, aim, 4);
      });
    at(IMPACT + 0.5, () => {
      const { x, y } = context.along(0.6 * reach);
      emit(wispDef({ speed: [30, 80] }), x, y, aim, 4);
    });
    return together(opening, wave);
  },
};

function fangWave(context: SuperContext): PoseFrame {
  const { aim, reach, along, sprite } = context;
  const crest = edgedSprite(context, 'sha_crest', 0x12021e, 0.6);
  const inner = sprite('sha_crest');
  const fangs = edgedSprite(context, 'sha_claws', EDGES.shadow, 0.4);
  const flame = sprite('sha_flames');
  crest.sprite.anchor.set(0.5, 0.75);
  inner.anchor.set(0.5, 0.75);
  flame.anchor.set(0.5, 0.9);
  crest.sprite.tint = 0xb878ff;
  inner.tint = 0xe0b0ff;
  flame.tint = 0xffc0ff;
  // The facing goes into the widths of the crests and the flame, not into their heights, so it can
  // mirror them without turning them upside down. The fangs follow the aim by rotation instead.
  const width = CREST_SCALE * facing(context);
  const flameWidth = frameScale('sha_flames', 190) * facing(context);
  const flameHeight = frameScale('sha_flames', 150);

  return (time) => {
    const rolled = progress(time, IMPACT, IMPACT + 0.85);
    const come = easeOut(rolled);
    const swell = bell(rolled);
    // The wave starts at 0.3 of the reach, not at the caster, and runs from 72 to 240 for a reach
    // of 240. The easing makes it fast at first and slow at the end.
    const distance = reach * (0.3 + 0.7 * come);
    // The first factor is full after a sixth of the roll, about 0.14 of time; the second then
    // wears the wave down to nothing at the end. All four layers multiply their alpha by this
    // value.
    const strength = during(rolled, Math.min(1, 6 * rolled) * (1 - easeIn(rolled)));

    const front = along(distance);
    // The crest keeps a base height of 0.6 and swells to 1.05, while the inner crest and the flame
    // below have no base and flatten completely when swell is 0.
    const height = CREST_SCALE * (0.6 + 0.45 * swell);
    poseStretched(crest.sprite, front.x, front.y + 10, width * (0.75 + 0.4 * come), height, 0.95 * strength);
    crest.edge();
    // The layers are strung out along the aim around the crest: the fangs 6 ahead, the flame 20
    // behind and the inner crest 34 behind and 30 to the side. They share one distance, so they
    // move as one body.
    const behind = along(distance - 34, 30);
    poseStretched(inner, behind.x, behind.y + 6, 0.45 * width, 0.36 * CREST_SCALE * swell, 0.7 * strength);
    const jaw = along(distance + 6);
    // The fangs grow from 84 to 120 with the swell and are tilted 0.6 radians back from the aim.
    pose(fangs.sprite, jaw.x, jaw.y - 34, 120 * (0.7 + 0.3 * swell), strength, aim - 0.6);
    fangs.edge();
    const tail = along(distance - 20);
    poseStretched(flame, tail.x, tail.y + 14, flameWidth, flameHeight * swell, 0.85 * strength);
  };
}
