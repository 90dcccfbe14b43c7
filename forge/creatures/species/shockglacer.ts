// An arctic fox, so full of static that its tail stands out in icicles. It ends sabre-toothed, under a glacier.
import {
  add,
  all,
  type Body,
  BRUTE,
  below,
  build,
  bunch,
  type Creature,
  cheekFur,
  type Design,
  DOWN,
  ears,
  emblem,
  eyes,
  FORWARD,
  FOX,
  facing,
  HEAD,
  jagged,
  LEGS,
  midline,
  mix,
  muzzle,
  nape,
  puff,
  quadruped,
  SPARKLE,
  type Spot,
  skull,
  sprout,
  TORSO,
  tail,
  UP,
  type V3,
} from '../kit';

/**
 * Builds a slim fox for two stages and a heavy sabre-toothed beast for the last, using one path
 * for both. Two frames are prepared and `creature.by` hands one of them to `quadruped`; head,
 * ruff, marks and tail then follow with numbers for the stage. The tail's end spot carries a puff
 * and a burst of icicles. The last stage finishes in `glacier`, which adds ice to the back, fangs
 * and an open jaw.
 */
const ICE = '#a8e6f7';
const SNOW = '#ffffff';
const VIOLET = '#7a4fe0';
const ICICLE = { kind: 'shard', color: ['#3f4fd8', '#4fb8ff', '#d9f7ff'] } as const;
const SPARK = { kind: 'bolt', color: [VIOLET, '#e09cff', SNOW], glow: true } as const;

export const shockglacer: Design = (creature) => {
  // Both frames are built in each stage, because arguments are evaluated before `creature.by`
  // chooses. The zeros belong to the last stage, which takes the other frame; giving it this one
  // would mean a body of no height.
  const fox = build(creature, FOX, {
    height: creature.by(0.95, 1.7, 0),
    stance: creature.by(0.36, 0.45, 0),
    chest: creature.by(0.66, 0.82, 0),
    hips: creature.by(0.64, 0.7, 0),
  });
  const sabretooth = build(creature, BRUTE, {
    height: 3.3,
    slope: 0.8,
    length: 2.7,
    hips: 1.2,
    neck: [1.05, 2.25],
    legs: [1.05, 0.66, 0.88],
    stance: 1.65,
  });
  const body = quadruped(creature, creature.by(fox, fox, sabretooth), ICE, {
    kind: 'paw',
    color: SNOW,
    claws: creature.by(undefined, undefined, VIOLET),
  });
  skull(creature, ICE, { size: [creature.by(1.1, 1.1, 1.2), 0.9, 0.95], cheeks: 1 });
  muzzle(creature, {
    color: SNOW,
    long: creature.by(0.18, 0.38, 0.58),
    wide: creature.by(0.24, 0.24, 0.42),
    nose: VIOLET,
    noseSize: creature.by(0.09, 0.09, 0.14),
    lip: '#3a2c80',
  });
  eyes(creature, creature.by('staring', 'staring', 'fierce'), {
    iris: ['#4a24b8', '#d9a8ff'],
    wide: 0.27,
    tall: 0.33,
    irisSize: 0.8,
    pupil: 'diamond',
    ink: '#241a5f',
    ageing: creature.by(1.5, 1.5, 1),
  });
  nape(creature, VIOLET, 'stripes');
  // The ear spot is kept so that the bolts can sprout from it.
  const ear = ears(creature, {
    shape: 'round',
    long: creature.by(0.6, 0.75, 0.85),
    wide: 0.4,
    color: SNOW,
    inner: VIOLET,
    root: 42,
  });
  sprout(creature, ear, { ...SPARK, long: creature.by(0.7, 1.1, 1.1), wide: creature.by(0.13, 0.17, 0.24) });
  creature.mark(SNOW, HEAD, jagged(below(creature.head[1] - 0.2), 0.05));
  creature.mark(VIOLET, HEAD, emblem(creature.onHead(0, 40), SPARKLE, 0.26));
  cheekFur(creature, 3, creature.by(0.4, 0.52, 0.65), SNOW);
  // The ruff sits between chest and head and moves closer to the head in the last stage. There its
  // height grows from 0.62 to 2.05, more than its width or depth, so it becomes a mane.
  puff(
    creature,
    {
      at: add(mix(body.chest, creature.head, creature.by(0.3, 0.3, 0.42)), [0, -0.05, 0.1]),
      out: UP,
      bone: 'neck',
    },
    creature.by<V3>([0.85, 0.45, 0.78], [1, 0.62, 0.92], [2.15, 2.05, 1.3]),
    SNOW,
    16,
  );
  // The zigzag is 0.3 of the girth, so it widens with the body, and the second test keeps it on
  // surfaces that face up.
  creature.mark(VIOLET, TORSO, all(jagged(midline(body.girth * 0.3), 0.1, 0.5, FORWARD), facing(UP, 0.2)));
  creature.mark('#5f8fe8', LEGS, jagged(below(creature.by(0.4, 0.85, 1.4)), 0.12, 0.3));
  const tip = tail(
    creature,
    body,
    'raised',
    creature.by(1.6, 2.4, 3),
    creature.by([0.2, 0.2], [0.2, 0.2], [0.5, 0.35]),
    ICE,
  ).end;
  // One number sizes both the puff and its icicles, so the ice stands out of the fur by a like
  // amount in each stage. At 0.6 the icicles are 1.5 long and 0.252 wide.
  const size = creature.by(0.6, 0.8, 0.95);
  puff(creature, tip, size, SNOW, 10);
  // The spread keeps the tail's end point and bone, but `out` is set to up and back, so the burst
  // does not depend on how the tail's last stretch points.
  bunch(creature, { ...tip, out: [0, 1, -0.5] }, 6, 58, { ...ICICLE, long: size * 2.5, wide: size * 0.42 });
  if (creature.stage === 2) glacier(creature, body);
};

function glacier(creature: Creature, body: Body): void {
  // Keeps the icicle's colours and changes just the kind, so the back's crystals match the tail.
  const floe = { ...ICICLE, kind: 'crystal' } as const;
  bunch(creature, body.back(0.15), 4, 34, { ...floe, long: 3, wide: 0.75, toward: [0, 1, -0.15] });
  bunch(creature, body.back(0.1, 62), 2, 30, { ...floe, long: 2.1, wide: 0.55, toward: [1, 0.8, -0.1] });
  sprout(creature, body.back(0.75), { ...floe, long: 1.9, wide: 0.55, comb: [0, 0, -0.4] });
  sprout(creature, body.back(0.4, 38), { ...SPARK, long: 2.9, wide: 0.36, comb: [0.3, 0.3, -0.2] });
  // The fang's root is a fixed offset from the head: 0.36 to the side, 0.5 down and 1.15 forward.
  // A change to the muzzle's length or width in the last stage needs a matching change here.
  const gum: Spot = { at: add(creature.head, [0.36, -0.5, 1.15]), out: DOWN, bone: 'head' };
  sprout(creature, gum, {
    kind: 'horn',
    long: 1.1,
    wide: 0.16,
    color: ['#4fb8ff', '#d9f7ff'],
    bend: [0, 0, -0.2],
  });
  // The jaw is held partly open, which gives the long fangs room to show.
  creature.bearing = { jaw: 0.45, nod: -4 };
}
