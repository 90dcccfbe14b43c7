// Vines burst out of the ground under a rune and close into a cage of roots.
import { times } from '../../../../game/core/numbers';
import { EDGES, edgedSprite, leafDef, pollenDef, rockDef } from '../earthly';
import {
  dice,
  easeOut,
  fade,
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
  SUPER_KITS,
  type SuperContext,
  type SuperRecipe,
  springOut,
  TAU,
  together,
  WHITE,
} from '../parts';

const VINES = 7;
const VINE_SCALE = frameScale('nat_vine', 256);

export const rootkin: SuperRecipe = {
  label: 'Vine burst + root cage',
  kit: 'earth',
  duration: 1.55,
  reach: 110,
  anchor: 'zone',
  make(context) {
    const { reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'nat_leaf', size: [12, 18], radius: 0.9 * reach },
      { burst: 'nat_burst', burstRadius: 0.9 * reach, ring: false, ringRadius: reach, shockAlpha: 0.45 },
    );
    const ground = rootedGround(context);
    const vines = times(VINES, (index) => vine(context, index));
    // The recipe wears the earth kit, so the green of the pollen is fetched from the nature kit by
    // name.
    const pollen = pollenDef({
      startRadius: [0.5 * reach, 1.1 * reach],
      colours: [WHITE, SUPER_KITS.nature.hot, SUPER_KITS.nature.mid],
    });
    at(IMPACT, () => {
      emit(leafDef(), 0, 0, 0, 10);
      emit(rockDef({ speed: [100, 200], size: [10, 16] }), 0, 0, 0, 6);
      markGround(context, 'nat_moss', 2.2 * reach, { life: 2.3, fade: 1.1, alpha: 0.5 });
    });
    // Waits for the vines: the latest starts at 0.06 and takes 0.3 seconds, so all stand by 0.36.
    at(IMPACT + 0.4, () => emit(pollen, 0, 0, 0, 8));
    return together(opening, ground, ...vines);
  },
};

/**
 * Ends rune and vines together, from 0.95 to 1.35. It says nothing about the beginning, so each
 * caller has to hide its own sprite until it is due.
 */
function cageLasts(time: number): number {
  return fade(time, IMPACT + 0.95, IMPACT + 1.35);
}

/**
 * Hands over from one sign to the other: the ring starts to fade at 0.3, while the rune is being
 * drawn in between 0.25 and 0.55.
 */
function rootedGround(context: SuperContext): PoseFrame {
  const { reach } = context;
  const ring = context.sprite('nat_ring');
  const rune = edgedSprite(context, 'nat_rune', EDGES.nature, 0.35);
  return (time) => {
    const widened = progress(time, IMPACT, IMPACT + 0.5);
    const ringAlpha = widened > 0 ? 0.5 * fade(time, IMPACT + 0.3, IMPACT + 0.9) : 0;
    // With a reach of 110 the ring widens from about 92 to 264. No tint is given here, unlike for
    // the rune.
    pose(ring, 0, 0, 2.4 * reach * (0.35 + 0.65 * easeOut(widened)), ringAlpha);
    flatten(ring, 0.82);
    const drawn = easeOut(progress(time, IMPACT + 0.25, IMPACT + 0.55));
    pose(rune.sprite, 0, 0, 2.15 * reach, 0.55 * drawn * cageLasts(time), -0.6 * time, 0xd0ff90);
    flatten(rune.sprite, 0.82);
    // Comes last, once the rune has been posed and flattened, so that its edge can follow the
    // final shape.
    rune.edge();
  };
}

/** Leans out and straightens as it grows. */
function vine(context: SuperContext, index: number): PoseFrame {
  const { between, side } = dice(context);
  // Seven vines stand about 51 degrees apart. The roll adds at most 0.3 radians, some 17 degrees,
  // so no vine overtakes its neighbour.
  const angle = (index / VINES) * TAU + between(0, 0.3);
  // All roots lie close to the middle, on a small flat ellipse; the cage gets its width from the
  // length of the vines.
  const { x, y } = onEllipse(angle, 18, 14);
  // Either 1 or -1. It mirrors the frame through a negative width and also turns the lean, so one
  // picture gives two kinds of vine.
  const flip = side();
  const start = IMPACT + between(0, 0.06);
  const scale = VINE_SCALE * between(0.44, 0.52);
  const sprite = context.sprite('nat_vine', 'normal');
  // Near the root, so the vine lengthens outwards and swings around the place where it leaves the
  // ground.
  sprite.anchor.set(0.5, 0.95);
  return (time) => {
    const grown = springOut(progress(time, start, start + 0.3));
    poseStretched(sprite, x, y, 0.8 * flip * scale, scale * grown, grown > 0.02 ? cageLasts(time) : 0);
    // The frame stands upright, so a quarter turn more lays it along its angle: at angle 0 it
    // points right. The extra lean of up to 0.25 is used up as the vine reaches full length.
    sprite.rotation = angle + Math.PI / 2 + 0.25 * flip * (1 - grown);
  };
}
