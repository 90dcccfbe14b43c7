// Five globs of magma are lobbed in a fan and splash into burning pools.
import { times } from '../../../../game/core/numbers';
import {
  arcPoint,
  cooling,
  dice,
  during,
  type EmitterDef,
  easeIn,
  easeOut,
  emberDef,
  FADING,
  fade,
  fanAngle,
  IMPACT,
  openingBeats,
  type Point,
  type PoseFrame,
  polar,
  pose,
  progress,
  puffDef,
  type SuperContext,
  type SuperRecipe,
  shade,
  smokeDef,
  springOut,
  together,
  WHITE,
} from '../parts';

/**
 * The start times in `glob` take index 2 as the middle of the fan, so another count needs that
 * changed too.
 */
const GLOBS = 5;
const FLIGHT_SECONDS = 0.36;

const SPLASH = puffDef('fire_burst', [WHITE, 0xffa030, 0xc02a08], { size: [46, 60] });
const DROPLETS: EmitterDef = {
  frames: 'glow',
  life: [0.3, 0.5],
  speed: [60, 140],
  lift: 110,
  gravity: 520,
  size: [6, 11],
  colours: [WHITE, 0xff9a30, 0xa02008],
  alpha: FADING,
};

export const embergecko: SuperRecipe = {
  label: 'Magma glob fan',
  kit: 'magma',
  duration: 1.5,
  reach: 190,
  anchor: 'caster',
  hollow: 0.36,
  make(context) {
    const { reach, at, emit, decal } = context;
    const opening = openingBeats(
      context,
      { frame: 'fire_embers', size: [14, 22], radius: 0.36 * reach },
      {
        burst: 'fire_burst',
        burstRadius: 0.42 * reach,
        ringRadius: 0.4 * reach,
        ring: false,
        shockAlpha: 0.35,
      },
    );
    const mouth = context.along(36);
    const flash = mouthFlash(context, mouth);
    const globs = times(GLOBS, (index) => glob(context, index));
    at(IMPACT, () => emit(DROPLETS, mouth.x, mouth.y, 0, 6));
    // One wide, faint scorch under all the pools: with a reach of 190 it lies about 148 out and is
    // 171 across.
    at(IMPACT + 0.32, () => {
      const { x, y } = context.along(0.78 * reach);
      decal('fire_scorch', x, y, 0.9 * reach, {
        life: 2,
        fade: 1,
        alpha: 0.2,
        rotation: dice(context).turn(),
      });
    });
    return together(opening, flash, ...globs);
  },
};

function mouthFlash(context: SuperContext, mouth: Point): PoseFrame {
  const under = context.sprite('fire_burst', 'normal');
  const flash = context.sprite('fire_burst');
  return (time) => {
    const spent = progress(time, IMPACT, IMPACT + 0.22);
    // Grows from 38 to 115 while the alpha below falls to 0; `during` keeps it hidden before and
    // after the flash.
    const size = 96 * (0.4 + 0.8 * easeOut(spent));
    pose(flash, mouth.x, mouth.y, size, during(spent, 1 - easeIn(spent)), context.aim + spent);
    shade(under, flash, 0x5a1006, 0.45);
  };
}

function glob(context: SuperContext, index: number): PoseFrame {
  const { kit, reach, at, emit } = context;
  const { about, between, turn } = dice(context);
  // A little jitter on top of the even fan keeps the globs from looking ruled. Mouth and landing
  // share this direction, so a glob flies straight outwards.
  const direction = fanAngle(context, index, GLOBS, 0.26) + about(0.025);
  const mouth = polar(direction, 30);
  // With a reach of 190 the globs land between 133 and 175 from the caster.
  const landing = polar(direction, reach * between(0.7, 0.92));
  // The middle glob leaves first, at IMPACT + 0.02, and the outermost two last, at IMPACT + 0.09.
  const start = IMPACT + 0.02 + 0.035 * Math.abs(index - 2);
  const height = between(38, 64);
  const size = between(0.85, 1.15);
  const rotation = turn();
  // The pool shares the glob's landing, start, size and rotation. It is run from this glob's own
  // pose function, so it does not appear in the list that `make` puts together.
  const pool = burningPool(context, landing, start, size, rotation);
  const shadow = context.sprite('glow', 'normal');
  const body = context.sprite('fire_burst');
  const core = context.sprite('glow');
  shadow.tint = 0x4a0e04;
  core.tint = 0xfff4d6;
  const trail = emberDef({
    rate: 45,
    life: [0.25, 0.45],
    speed: [5, 30],
    lift: 20,
    gravity: 0,
    size: [8, 15],
    alpha: [0, 0.9, 1, 0],
  });

  // The same moment at which `flown` reaches 1, so the splash covers the glob's disappearance.
  at(start + FLIGHT_SECONDS, () => {
    emit(SPLASH, landing.x, landing.y);
    emit(DROPLETS, landing.x, landing.y, 0, 4);
  });
  if (index % 2 === 0)
    at(IMPACT + 0.8, () => emit(smokeDef(kit, { size: [34, 50], lift: 40 }), landing.x, landing.y - 10));

  return (time, dt) => {
    const flown = progress(time, start, start + FLIGHT_SECONDS);
    const { x, y } = arcPoint(flown, mouth, landing, height);
    pose(body, x, y, 50 * size, during(flown, 1), rotation + 8 * time);
    pose(core, x, y, 26 * size, during(flown, 1));
    // This dark glow travels with the glob and gives it an edge against bright ground; it is not a
    // shadow cast on the floor.
    pose(shadow, x, y + 2, 50 * size, during(flown, 0.5));
    // `during` yields 0 outside the flight, so the trail neither starts early nor goes on at the
    // landing point.
    if (during(flown, 1)) context.stream(trail, x, y, 0, dt);
    pool(time, dt);
  };
}

function burningPool(
  context: SuperContext,
  { x, y }: Point,
  start: number,
  sizeFactor: number,
  rotation: number,
): PoseFrame {
  const scorch = context.sprite('fire_scorch', 'normal');
  const glow = context.sprite('glow');
  const embers = context.sprite('fire_embers');
  return (time) => {
    // Spreading begins 0.02 seconds before the glob lands, at start + 0.36, which leaves no empty
    // frame between glob and pool.
    const spread = progress(time, start + 0.34, start + 0.5);
    const cooled = progress(time, start + 0.4, start + 1);
    // Hidden until the pool starts to spread. The fade counts from impact and not from the glob's
    // start, so all the pools go out together however late their globs landed.
    const lasting = spread > 0 ? fade(time, IMPACT + 0.95, IMPACT + 1.3) : 0;
    const size = 46 * sizeFactor * springOut(spread);
    pose(scorch, x, y + 2, 1.05 * size, 0.32 * lasting, rotation, 0x5a1806);
    const heat = cooling(cooled, 0xffd070, 0xff8a30, 0xd03a10);
    // The glow loses half its strength as the pool cools, while its colour goes from yellow to
    // red.
    pose(glow, x, y, 1.5 * size, lasting * (1 - 0.5 * cooled), 0, heat);
    const emberAlpha = 0.95 * lasting * (1 - 0.55 * cooled);
    // The embers turn orange halfway through the cooling, 0.7 seconds after the glob's start. They
    // rotate slowly while the scorch beneath lies still.
    pose(embers, x, y - 2, 0.95 * size, emberAlpha, rotation - 0.6 * time, cooled < 0.5 ? WHITE : 0xffa060);
  };
}
