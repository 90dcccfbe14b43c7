// A cheerful dollop of bog under a lily-pad hat, on which more and more of the pond comes to live.
import {
  add,
  aim,
  arms,
  bead,
  beside,
  biped,
  build,
  bunch,
  type Creature,
  type Design,
  dots,
  either,
  eyes,
  fan,
  flower,
  GIANT,
  grin,
  HEAD,
  horn,
  type Mask,
  not,
  onLimb,
  patch,
  rocks,
  type Spot,
  skull,
  spine,
  TORSO,
  TRUNK,
  turned,
  UP,
  type V2,
  type V3,
} from '../kit';

/**
 * Builds a squat biped that gathers pond life over three stages, with `creature.by` giving the
 * value for the current one. The frame shapes the body, and the body and hand spots then place
 * fingers, mud, rocks and plants. The mud lines are measured from hip, hand and chest heights, so
 * they follow the body when its proportions change. `lilyPad` makes the hat at all stages, and
 * `lilyShoulder` reuses it in the last one.
 */
const MUD = '#b07c50';
const MIRE = '#5f3f2c';
const CLAY = '#d9b07a';
const PAD = ['#2c8f3e', '#6fd148', '#a5e86a'];
const LOTUS = ['#ffffff', '#ff8fb8'];

export const mudgolem: Design = (creature) => {
  const frame = build(creature, GIANT, {
    hips: creature.by(1, 1.4, 2),
    height: creature.by(1, 1.5, 2.2),
    trunk: creature.by<V2>([0.25, 0], [0.8, 0.15], [1.4, 0.4]),
    chest: creature.by(0.85, 1.1, 1.6),
    throat: 0.9,
    neck: creature.by<V2>([0.9, 0.05], [1.1, 0.3], [1.4, 0.8]),
  });
  const body = biped(creature, frame, MUD, { kind: 'nub', color: MIRE });
  // Arms, fingers, rocks and stems share this scale. It is separate from the frame, so a change to
  // the frame's numbers does not resize them.
  const size = creature.by(1, 1.7, 2.6);
  const hand = arms(creature, body, {
    elbow: [0.45 * size, -0.2 * size, 0.1],
    hand: [0.15 * size, -0.42 * size, 0.25 * size],
    radii: [0.26 * size, 0.34 * size, 0.38 * size],
    color: MUD,
  });
  // Three stubby fingers spread from the hand in a triangle, all reaching down by the same 0.46 of
  // `size`. At size 2.6 the first ends 0.52 to the side and about 1.2 below the hand.
  for (const [x, z] of [
    [0.2, 0],
    [-0.1, 0.22],
    [-0.1, -0.2],
  ])
    creature.limb(
      'hand_L',
      {
        from: hand.at,
        to: add(hand.at, [x * size, -0.46 * size, z * size]),
        fromRadius: 0.14 * size,
        toRadius: 0.13 * size,
      },
      MIRE,
      { blend: 0.08 },
    );
  creature.headSize = creature.by(1, 1.05, 1.3);
  skull(creature, MUD, { size: [1.15, 0.88, 1], cheeks: 0.7 });
  grin(creature, {
    wide: creature.by(0.3, 0.45, 0.55),
    smile: creature.by(0.25, 0.25, 0.05),
    high: -16,
    open: creature.by(0.9, 0, 0.8),
    fangs: creature.by(0, 0, 0.14),
    lip: '#3a2418',
  });
  eyes(creature, 'bead', {
    iris: ['#1c2414', '#5fae3c'],
    wide: 0.25,
    tall: 0.28,
    bottom: 0.08,
    apart: 32,
    high: creature.by(8, 18, 22),
    size: creature.by(1, 1.15, 1.35),
    ageing: 1.1,
  });
  creature.mark(CLAY, HEAD, patch(creature.onHead(0, 4).at, [1.02, 0.66, 0.95]));
  creature.blush('#f58f7a', HEAD, dots([creature.onHead(50, -18)], 0.16), 0.08);
  creature.gloss = MIRE;
  creature.mark(CLAY, TRUNK, patch(creature.spot(/^spine/, body.hips, [0, 0.2, 1]).at, frame.hips * 0.65));
  // Gives a signed height: negative below a wavy line around `height`, positive above it. The
  // product of sine and cosine stays between -1 and 1, so the edge strays by at most 0.16. Where x
  // is 0 the sine vanishes and the edge is exactly at `height`.
  const drips =
    (height: number): Mask =>
    (at) =>
      at[1] - height - 0.16 * Math.sin(at[0] * 6) * Math.cos(at[2] * 5);
  creature.mark(MIRE, TORSO, drips(body.hips[1] * 0.62));
  creature.mark(MIRE, /^hand|^forearm/, drips(hand.at[1] + 0.1));
  // `not` turns the drip line over, so the moss takes the upper side of a line near the chest,
  // while the mire marks use the lower side of theirs.
  if (creature.stage > 0)
    creature.mark('#6fae3c', either(/^spine/, /^arm/), not(drips(body.chest[1] + body.girth * 0.35)));

  rocks(
    creature,
    [
      creature.spot(/^spine/, body.hips, [1, 0.2, 0.8]),
      onLimb(creature, 'forearm_L', 'hand_L', 0.5, [1, 0.6, 0.3]),
    ],
    0.17 * size,
    ['#7f8494', '#d4d4dc'],
  );
  if (creature.stage === 2) lilyShoulder(creature);
  if (creature.stage > 0)
    fan(creature, creature.spot(/^spine/, body.chest, [0.7, 0.7, 0.6]), 3, 50, {
      kind: 'ribbon',
      long: size * 0.55,
      wide: 0.2,
      color: PAD,
      toward: [0.1, -1, 0.7],
    });

  creature.mark(CLAY, TRUNK, dots([...spine(body, 2, 0.1, 1.2, 22), body.back(0.6, 55)], 0.14 * size));

  // Pushed back like a sun hat: from above, a level one would hide the face.
  const hat = beside(creature.onHead(180, 66), [0, -0.07, 0.02]);
  // The axis leans back by 0.52 for 0.9 of height, which is about 30 degrees.
  lilyPad(creature, hat, [0.12, 0.9, -0.52], creature.by(1.05, 1.2, 1.45));
  // The spread keeps the hat's place and bone, but `out` is replaced, so the lotus stands upright
  // although the pad beneath it is tilted.
  const bloom = { ...beside(hat, [0, creature.by(0.24, 0.3, 0.34), 0.1]), out: UP };
  flower(creature, bloom, creature.by(0.45, 0.6, 0.9), LOTUS, '#ffd23c', 7);
  bunch(creature, bloom, 5, 35, { kind: 'petal', long: creature.by(0.7, 0.95, 1.25), color: LOTUS });
  // The first stage has an empty list and so grows no stems. The angle also sets how far a stem
  // leans: 30 gives 0.65 in its second step and 62 gives 0.81, so the outer one spreads wider.
  for (const around of creature.by([], [45], [30, 62])) {
    const stem = horn(creature, body.back(0, around), {
      way: [
        [0.2, 0.5, -0.1],
        [0.5 + around / 200, 1, -0.1],
      ],
      size: size * 1.05,
      radius: 0.07,
      blunt: 0.7,
      color: PAD,
    });
    bead(creature, stem, [0.19, 0.55, 0.19], ['#5f3020', '#a8602c']);
    fan(creature, body.back(0, around), 3, 50, {
      kind: 'blade',
      long: size * 0.8,
      wide: 0.14,
      color: PAD,
      comb: [0, 2, 0],
    });
  }
};

/** In the end the whole pond wears bloom: a pad with a lotus on each shoulder, as wide as armour. */
function lilyShoulder(creature: Creature): void {
  // The flower and petals share one spot, raised 0.3 above the shoulder and turned outwards,
  // unlike the upright bloom on the hat.
  const shoulder = onLimb(creature, 'arm_L', 'forearm_L', 0.15, [0.5, 1, 0]);
  lilyPad(creature, shoulder, [0.6, 1, -0.1], 1.5);
  const bloom = { ...beside(shoulder, [0.14, 0.3, 0]), out: aim(90, 63) };
  flower(creature, bloom, 0.95, LOTUS, '#ffd23c', 7);
  bunch(creature, bloom, 6, 38, { kind: 'petal', long: 1.3, color: LOTUS });
}

/**
 * Turns a profile of radius and height pairs around `axis`. The profile starts and ends at radius
 * 0, so the pad closes both below and above. Heights do not scale with `radius`: the middle is
 * 0.22 high on a pad of 1.05 and on one of 1.5, so wider pads look flatter.
 */
function lilyPad(creature: Creature, spot: Spot, axis: V3, radius: number): void {
  creature.attach(
    spot,
    turned(
      spot.at,
      axis,
      [
        [0, 0],
        [radius * 0.9, -0.1],
        [radius, 0],
        [radius * 0.9, 0.02],
        [radius * 0.5, 0.14],
        [0, 0.22],
      ],
      ['#2f8a44', '#4fae4a', '#e6ffa0', '#2c9448', '#46b452'],
      20,
    ),
  );
}
