// A slash of brambles unrolls up to the target, and vines spring up beside it.
import { times } from '../../../../game/core/numbers';
import { EDGES, edgedRibbon, leafDef } from '../earthly';
import {
  dice,
  easeIn,
  easeOut,
  fade,
  frameScale,
  IMPACT,
  openingBeats,
  type PoseFrame,
  poseStretched,
  progress,
  type SuperContext,
  type SuperRecipe,
  springOut,
  together,
  wideningRing,
} from '../parts';

/**
 * Measured back from the target, against the aim, which is why the distances given to `along` are
 * negative.
 */
const SLASH_LENGTH = 200;
const SLASH_POINTS = 16;
const VINE_SCALE = frameScale('nat_vine', 92);

export const briarblade: SuperRecipe = {
  label: 'Bramble slash trail',
  kit: 'nature',
  duration: 1.25,
  reach: 120,
  anchor: 'zone',
  hollow: 0.42,
  make(context) {
    const { aim, at, emit, decal } = context;
    const opening = openingBeats(
      context,
      { frame: 'nat_leaf', size: [12, 18], radius: 70 },
      { burst: 'nat_burst', burstRadius: 120, ring: false, ringRadius: 80, shockAlpha: 0.45 },
    );
    const slash = brambleSlash(context);
    const ring = wideningRing(context, {
      frame: 'nat_ring',
      seconds: 0.45,
      size: 150,
      from: 0.4,
      alpha: 0.75,
      flatness: 0.8,
    });
    const vines = times(3, (index) => vine(context, index));
    at(IMPACT, () => {
      const leaves = leafDef({ speed: [60, 160] });
      // Scatters leaves at 0, 40, 80, 120 and 160 pixels back from the target, so they come off
      // the slash rather than one spot.
      for (let index = 0; index < 5; index++) {
        const { x, y } = context.along((-SLASH_LENGTH * index) / 5);
        emit(leaves, x, y, 0, 3);
      }
      const { x, y } = context.along(-SLASH_LENGTH / 2);
      decal('nat_moss', x, y, 180, { life: 1.9, fade: 1, alpha: 0.35, rotation: aim });
    });
    return together(opening, slash, ring, ...vines);
  },
};

/**
 * Draws the slash as two ribbons over the same points, the dark one wider so that it shows as a
 * rim.
 */
function brambleSlash(context: SuperContext): PoseFrame {
  const { light, dark, move } = edgedRibbon(context, SLASH_POINTS, EDGES.nature);
  light.view.tint = 0xe4ffa0;
  return (time) => {
    const drawn = easeOut(progress(time, IMPACT - 0.04, IMPACT + 0.1));
    const lasting = fade(time, IMPACT + 0.25, IMPACT + 0.7);
    for (let index = 0; index < SLASH_POINTS; index++) {
      const share = index / (SLASH_POINTS - 1);
      // All points start bunched 10 pixels short of the target. The last one stays there while the
      // first runs back to 210; at full length the point with share 1 / 3 lies about 143 back.
      const distance = -SLASH_LENGTH * (1 - share) * drawn - 10;
      // The sine bows the slash 10 pixels sideways in the middle and leaves both ends on the line
      // of the aim.
      move(index, context.along(distance, 10 * Math.sin(Math.PI * share)));
    }
    // As it fades, the slash thins from 36 to 10 pixels and the dark one from 46 to 16, so the rim
    // narrows from 5 to 3 on each side.
    light.width(10 + 26 * lasting);
    dark.width(16 + 30 * lasting);
    // Nothing shows while the points still lie on top of each other. The dark ribbon takes its
    // alpha from this one, so this must be set first.
    light.view.alpha = drawn > 0.02 ? lasting : 0;
    dark.view.alpha = 0.35 * light.view.alpha;
  };
}

function vine(context: SuperContext, index: number): PoseFrame {
  const side = index === 1 ? 1 : -1;
  // The three vines stand 24, 84 and 144 pixels back. The start below uses the same share, so the
  // one nearest the target springs up first.
  const share = 0.12 + 0.3 * index;
  const { x, y } = context.along(-SLASH_LENGTH * share, 12 * side);
  const start = IMPACT + 0.12 * share;
  const scale = VINE_SCALE * dice(context).between(0.85, 1.05);
  const sprite = context.sprite('nat_vine', 'normal');
  // Anchored near its foot, so that the vine grows out of the ground and shrinks back into it.
  sprite.anchor.set(0.5, 0.95);
  sprite.rotation = context.aim - Math.PI / 2 + 0.25 * side;
  return (time) => {
    const withered = easeIn(progress(time, IMPACT + 0.65, IMPACT + 1));
    const grown = springOut(progress(time, start, start + 0.25)) * (1 - withered);
    // Only the height follows the growth. The sign of side in the width mirrors the vine to suit
    // the side it stands on.
    poseStretched(sprite, x, y, 0.55 * scale * side, scale * grown, grown > 0.02 ? 0.95 : 0);
  };
}
