// A wave of three crests rolls steadily at the target and dies away behind it.
import {
  dice,
  type EmitterDef,
  easeOut,
  facing,
  fade,
  frameScale,
  IMPACT,
  openingBeats,
  type PoseFrame,
  poseStretched,
  progress,
  type SuperContext,
  type SuperRecipe,
  shade,
  smokeDef,
  together,
  WHITE,
} from '../parts';

/**
 * Builds the rolling wave: a shared opening burst, then three crests that run forward together.
 * The recipe's `make` joins the opening with one frame function per crest, and each crest makes
 * its sprites, emitters and random offset once and then only poses them frame by frame. All timing
 * hangs on `IMPACT`: the crests rise there, move on at `WAVE_SPEED`, and fade near the end while
 * foam and spray trail from them.
 */
const CREST_SCALE = frameScale('water_crest', 256);
const WAVE_SPEED = 260;

export const tidewolf: SuperRecipe = {
  label: 'Rolling crest wave',
  kit: 'water',
  duration: 1.6,
  reach: 260,
  anchor: 'zone',
  hollow: 0.28,
  make(context) {
    const { reach } = context;
    const opening = openingBeats(
      context,
      { size: [10, 16], radius: 0.25 * reach },
      {
        burst: 'water_spray',
        burstRadius: 0.36 * reach,
        ring: false,
        ringRadius: 0.3 * reach,
        shockAlpha: 0.45,
      },
    );
    return together(opening, ...[-1, 0, 1].map((place) => waveCrest(context, place)));
  },
};

/** The middle one is larger, and a little ahead of the other two. */
function waveCrest(context: SuperContext, place: number): PoseFrame {
  const { aim, cosAim, kit, sprite, stream } = context;
  // The sideways roll is made here, outside the frame function, so a crest keeps its lane instead
  // of shaking.
  const side = 64 * place + dice(context).about(5);
  const lag = 16 * Math.abs(place);
  const factor = place === 0 ? 0.6 : 0.5;
  const size = CREST_SCALE * factor;
  const under = sprite('water_crest', 'normal');
  const crest = sprite('water_crest');
  crest.anchor.set(0.5, 0.75);
  crest.tint = place === 0 ? WHITE : 0xc8f0ff;
  const foam = smokeDef(kit, {
    rate: 9,
    life: [0.6, 1],
    size: [30, 48],
    speed: [10, 40],
    lift: 10,
    colours: [WHITE, 0xbfe8f8],
    alpha: [0, 0, 0.15, 0.3, 1, 0],
  });
  const spray: EmitterDef = {
    frames: ['water_spray', 'glow'],
    rate: 12,
    life: [0.3, 0.5],
    speed: [60, 140],
    spread: 1.6,
    lift: 90,
    gravity: 400,
    spin: [-3, 3],
    size: [16, 30],
    colours: [WHITE, kit.mid],
    alpha: [0, 0.9, 1, 0],
  };

  return (time, dt) => {
    // The clamp holds the crest at its starting distance until `IMPACT`. Half a second later the
    // middle crest is at 84 + 130 = 214, and the outer two, with a lag of 16, at 198.
    const distance = 84 + WAVE_SPEED * Math.max(0, time - IMPACT) - lag;
    const { x, y } = context.along(distance, side);
    const risen = easeOut(progress(time, IMPACT, IMPACT + 0.18));
    const lasting = fade(time, IMPACT + 0.95, IMPACT + 1.3);
    // Adding `place` shifts the phase, so the three crests do not bob in step.
    const bob = 1 + 0.05 * Math.sin(9 * time + place);
    const width = facing(context) * size * (0.6 + 0.4 * risen);
    const alpha = 0.9 * lasting * progress(time, IMPACT, IMPACT + 0.08);
    poseStretched(crest, x, y + 10, width, size * risen * bob, alpha);
    shade(under, crest, 0x0a3a7a, 0.4);
    // The crest is already posed at this point, so it can go on fading after its foam and spray
    // have stopped.
    if (time < IMPACT || lasting <= 0.4) return;
    const behind = context.along(distance - 40, side);
    stream(foam, behind.x, behind.y + 10, 0, dt);
    stream(spray, x + 10 * cosAim, y + 10 - 40 * factor, aim - Math.PI / 2, dt);
  };
}
