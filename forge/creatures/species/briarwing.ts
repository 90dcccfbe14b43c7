// A peafowl of the rose garden: every eye in its train is a bloom. At last the bloom is hers: she stands in a gown of
// rose petals, and from above she is the rose.
import {
  add,
  aim,
  BIRD,
  type BipedBody,
  badge,
  bead,
  beak,
  biped,
  build,
  type Creature,
  type Design,
  DISC,
  eyes,
  fan,
  featherWings,
  flower,
  HEAD,
  horn,
  nape,
  type Spot,
  skull,
  spread,
  sprout,
  stroke,
  TRUNK,
  UP,
  type V2,
} from '../kit';

const PEACOCK = '#1f78c8';
const DEEP = '#0f5a52';
const GOLD = '#ffd84a';
const ROSE = ['#d92c6a', '#ff9cc2'];
const LEAF = { kind: 'leaf', color: ['#0c3f48', '#12706a', '#8ff0cf'], core: '#1fa88f' } as const;

/** From the hem up to the waist: degrees that the petals hang, and their measures. */
const GOWN = [
  {
    count: 9,
    high: -0.3,
    out: 0.9,
    drop: 58,
    long: 2.95,
    wide: 0.6,
    color: ['#0c3f48', '#12706a', '#3fd0a4'],
  },
  {
    count: 11,
    high: -0.2,
    out: 1,
    drop: 52,
    long: 2.5,
    wide: 0.85,
    color: ['#8f1450', '#d92c6a', '#ff7fb0'],
  },
  {
    count: 9,
    high: 0.15,
    out: 0.85,
    drop: 38,
    long: 1.9,
    wide: 0.78,
    color: ['#c22262', '#f0568e', '#ffb0cf'],
  },
  {
    count: 7,
    high: 0.55,
    out: 0.6,
    drop: 18,
    long: 1.25,
    wide: 0.65,
    color: ['#e8487f', '#ff9cc2', '#ffe6f0'],
  },
] as const;

/**
 * Measures for the last stage only; they are spread into the frame there. Hips and stance are
 * small, as the gown covers what is below the waist.
 */
const GOWNED = { height: 2.5, hips: 0.7, stance: 0.55 } as const;

export const briarwing: Design = (creature) => {
  // Spreading false adds nothing, so the first two stages keep the frame's own height, hips and
  // stance.
  const frame = build(creature, BIRD, {
    throat: creature.by(0.5, 0.33, 0.3),
    neck: creature.by<V2>([1.15, 0.15], [1.8, 0.25], [2.3, 0.3]),
    chest: creature.by(0.68, 0.78, 0.74),
    trunk: creature.by<V2>([0.2, 0.2], [0.35, 0.55], [1.6, 0.15]),
    ...(creature.stage === 2 && GOWNED),
  });
  const body = biped(creature, frame, PEACOCK, { kind: 'talon', color: '#e8a87a' });
  skull(creature, PEACOCK, { size: [creature.by(1, 0.88, 0.84), 0.88, 0.9], cheeks: 0.2 });
  beak(creature, { color: ['#fff0c9', '#ffb87a'], long: creature.by(0.42, 0.6, 0.7), wide: 0.2, hook: 0.08 });
  eyes(creature, 'doe', {
    iris: ['#5a1450', '#e85fb8'],
    top: 0.22,
    hood: ROSE[1],
    flick: 0.2,
    ageing: 0.6,
    apart: 34,
  });
  nape(creature, GOLD, 'spots');
  creature.mark(
    '#ffffff',
    HEAD,
    stroke([creature.onHead(20, -8), creature.onHead(44, -10), creature.onHead(70, 2)], 0.28),
  );
  creature.mark('#fff3c9', TRUNK, body.bib);
  // Two stalks. With a lean of 0 the first starts at the very top and rises straight to 0.72; with
  // 0.35 the second starts at 76 degrees and ends 0.35 out and 0.615 up. Each horn returns the
  // spot at which its bead is set.
  for (const lean of [0, 0.35]) {
    const stalk = horn(creature, creature.onHead(90, 90 - lean * 40), {
      way: [
        [lean * 0.4, 0.35, 0],
        [lean, 0.72 - lean * 0.3, -0.05],
      ],
      size: creature.by(0.75, 1.1, 1.4),
      radius: 0.045,
      blunt: 0.8,
      color: DEEP,
    });
    bead(creature, stalk, [0.13, 0.17, 0.13], ROSE);
  }
  featherWings(creature, {
    root: body.back(0, 80),
    span: creature.by(1.3, 2, 3.1),
    raise: creature.by(-48, -45, -12),
    back: creature.by(22, 22, 5),
    arm: DEEP,
    rows: [
      { ...LEAF, count: 5, long: 0.7, wide: 0.12 },
      { kind: 'petal', count: 4, long: 0.32, wide: 0.11, color: ROSE },
    ],
  });
  // The last stage calls wheel too, from within roseQueen, so the third values in wheel are in use
  // while those in train are not.
  if (creature.stage === 2) roseQueen(creature, body);
  else train(creature, body);
};

/** The wheel of a peacock, with a flower for every eye. */
function train(creature: Creature, body: BipedBody): void {
  const rump = creature.spot(/^spine/, body.hips, [0, 0.3, -1]);
  // The bone is made at the rump before the wheel names it. Giving the spot this bone lets the
  // whole wheel move as one tail.
  creature.bone('tail_01', 'spine_01', rump.at);
  wheel(creature, { ...rump, bone: 'tail_01' }, creature.by([3, 110, 2.3], [7, 150, 3.9], [7, 150, 3.9]));
}

/**
 * Lays a fan of petals and then sets a flower on the front and a disc on the back of each. The
 * three numbers are the count, the full angle of the fan in degrees and the petal length.
 */
function wheel(creature: Creature, root: Spot, [count, degrees, long]: readonly number[]): void {
  fan(creature, root, count, degrees, {
    ...LEAF,
    kind: 'petal',
    tip: [0.9, GOLD],
    long,
    wide: long * creature.by(0.24, 0.16, 0.17),
    thick: 0.1,
    toward: [0, 1, -0.3],
  });
  // Takes the middle and one side only, leaving the other to the twins of spots off the middle. A
  // count of 7 gives shares 0, 1/3, 2/3 and 1. The counts in use are odd, so one petal stands on
  // the middle.
  for (const share of spread(count, -1, 1).filter((side) => side >= 0)) {
    const way = aim(90, 90 - (share * degrees) / 2);
    // Eyes sit at 78 percent of the petal length in the middle and a quarter nearer at the rim:
    // for a length of 3.9, about 3.04 and 2.28.
    const far = long * 0.78 * (1 - 0.25 * share * share);
    // The factors 0.96 and 0.29 are the fan's direction [0, 1, -0.3] brought to length one. They
    // tilt the eyes back with the petals, so a change to that direction must be made here as well.
    const at = add(root.at, [way[0] * far, way[1] * far * 0.96, -way[1] * far * 0.29 - share * 0.1]);
    flower(
      creature,
      { at: add(at, [0, 0, 0.08]), out: aim(0, 16), bone: root.bone },
      long * creature.by(0.16, 0.11, 0.11),
      ROSE,
      GOLD,
    );
    // Faces exactly opposite to the flower and sits as far behind the petal as the flower is in
    // front, so the eye also shows from the back.
    badge(creature, { at: add(at, [0, 0, -0.08]), out: aim(180, -16), bone: root.bone }, DISC, long * 0.065, [
      GOLD,
      ROSE[0],
    ]);
  }
}

/** Tiers of petals from the waist to the ground, and what is left of the wheel as a collar. */
function roseQueen(creature: Creature, body: BipedBody): void {
  creature.ball('spine_01', add(body.hips, [0, -0.35, 0]), [1.35, 0.9, 1.35], ROSE[0], { blend: 0.3 });
  for (const { count, high, out, drop, long, wide, color } of GOWN) {
    for (let index = 0; index < count; index++) {
      // An odd count is turned by half a step. With 9 petals they stand at 20, 60, 100 and so on,
      // which leaves a gap at the very front, puts one petal at 180 and keeps both sides alike.
      const heading = ((index + (count % 2) / 2) * 360) / count;
      const way = aim(heading, 0);
      // The loop already goes all the way round, so single is needed: twins would double the
      // petals at the sides.
      const spot = {
        at: add(body.hips, [way[0] * out, high, way[2] * out]),
        out: way,
        bone: 'spine_01',
        single: true,
      };
      // The drop turns each petal down from level, 58 degrees at the hem but 18 at the waist, so
      // the upper tiers spread out over the lower ones.
      sprout(creature, spot, {
        kind: 'petal',
        long,
        wide,
        color,
        toward: aim(heading, -drop),
        face: add(way, UP),
        bend: [way[0] * 0.22, 0.12, way[2] * 0.22],
      });
    }
  }
  // A span of 200 degrees takes the outer petals 10 degrees below level on both sides, which makes
  // the wheel frame the shoulders as a collar.
  wheel(creature, { at: add(body.chest, [0, 0.2, -0.6]), out: UP, bone: 'spine_02' }, [9, 200, 3.7]);
}
