// Petals and leaves storm at the target in a fan of six streams.
import { times } from '../../../../game/core/numbers';
import { EDGES, edgedSprite, leafDef, pollenDef } from '../earthly';
import {
  bell,
  during,
  type EmitterDef,
  easeOut,
  fade,
  fanAngle,
  fillCap,
  IMPACT,
  openingBeats,
  type PoseFrame,
  polar,
  pose,
  progress,
  type SuperContext,
  type SuperRecipe,
  together,
} from '../parts';

const STREAMS = 6;
const POINTS = 10;

/**
 * Also the base of PETALS, so a change to speed, drag or life here reaches both kinds and keeps
 * them flying together.
 */
const LEAVES = leafDef({
  life: [0.5, 0.75],
  speed: [300, 420],
  spread: 0.16,
  drag: 1.2,
  gravity: 0,
  lift: 0,
  spin: [-12, 12],
  size: [20, 28],
});
const PETALS: EmitterDef = { ...LEAVES, size: [18, 26], colours: [0xffd0e8, 0xff9ac8] };

export const briarwing: SuperRecipe = {
  label: 'Petal storm fan',
  kit: 'nature',
  duration: 1.3,
  reach: 200,
  anchor: 'caster',
  hollow: 0.4,
  make(context) {
    const { aim, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'nat_leaf', size: [14, 20], radius: 80 },
      { burst: 'nat_burst', burstRadius: 140, burstSpin: 4, ring: false, ringRadius: 70, shockAlpha: 0.35 },
    );
    const burst = spinningBurst(context);
    const streams = times(STREAMS, (index) => petalStream(context, index));
    const pollen = pollenDef({ spread: 2, speed: [120, 260], drag: 2, startRadius: [30, 60] });
    // Follows the first leaves a moment later and spreads far wider than they do, so the pollen
    // fills the gaps between the streams.
    at(IMPACT + 0.15, () => emit(pollen, 0, 0, aim, 12));
    return together(opening, burst, ...streams);
  },
};

function spinningBurst(context: SuperContext): PoseFrame {
  const { sprite, edge } = edgedSprite(context, 'nat_burst', EDGES.nature, 0.3);
  return (time) => {
    const spent = progress(time, IMPACT - 0.1, IMPACT + 0.5);
    // The 130 given to fillCap is the largest size that pose uses below; keep the two alike.
    const alpha = during(spent, fillCap(0.85 * bell(spent), 130));
    pose(sprite, 0, 0, 130 * (0.6 + 0.4 * easeOut(spent)), alpha, 9 * time);
    // The edge belongs to the sprite's current pose, so it is drawn after the sprite has been
    // placed.
    edge();
  };
}

/**
 * A ribbon and three volleys of leaves share one angle, so the streak seems to carry them along.
 */
function petalStream(context: SuperContext, index: number): PoseFrame {
  const { reach, at, emit, ribbon } = context;
  const angle = fanAngle(context, index, STREAMS, 0.288);
  const streak = ribbon('nes_streak', POINTS, 14);
  streak.view.tint = index % 2 === 1 ? 0xffc8e4 : 0xc8ff80;
  // Each volley throws three pieces and the middle one is petals, which makes six leaves and three
  // petals for a stream. Stream 0 fires 0.02, 0.09 and 0.16 seconds after the blow, and each later
  // stream 0.01 behind the one before it.
  for (let volley = 0; volley < 3; volley++)
    at(IMPACT + 0.02 + 0.07 * volley + 0.01 * index, () =>
      emit(volley === 1 ? PETALS : LEAVES, 0, 0, angle, 3),
    );
  const start = IMPACT + 0.012 * index;
  return (time) => {
    const flown = easeOut(progress(time, start, start + 0.3));
    const lasting = fade(time, IMPACT + 0.3, IMPACT + 0.7);
    for (let point = 0; point < POINTS; point++) {
      const share = point / (POINTS - 1);
      // The bracket comes to 0.05 + 0.95 * share. All points start 40 pixels out; with a reach of
      // 200 the tail then ends at 50 and the tip at 240, so the streak stretches as it flies.
      const { x, y } = polar(angle, 40 + reach * flown * (0.35 + 0.65 * share - 0.3 * (1 - share)));
      streak.move(point, x, y);
    }
    // Thins from 11 pixels to 2 while it fades.
    streak.width(9 * lasting + 2);
    streak.view.alpha = flown > 0.02 ? 0.8 * lasting : 0;
  };
}
