// A fennec with soot on its nose and a tail like an autumn wood on fire. It rises as a conjurer with five tails.
import {
  add,
  afloat,
  any,
  arms,
  type Bearing,
  type BipedBody,
  type Body,
  bead,
  below,
  beside,
  biped,
  brush,
  build,
  bunch,
  type Creature,
  cheekFur,
  chestFur,
  collar,
  type Design,
  dots,
  ears,
  eyes,
  FORWARD,
  FOX,
  faceLines,
  HEAD,
  hoop,
  jagged,
  LEGS,
  mix,
  muzzle,
  nape,
  onTube,
  patch,
  type QuadrupedBody,
  quadruped,
  SLENDER,
  type Spot,
  skull,
  sprout,
  TORSO,
  TRUNK,
  UP,
  type V2,
} from '../kit';

/**
 * Builds a fox that changes skeleton as it grows: four-legged in stages 0 and 1, upright in stage
 * 2. Each of the two builders returns a body, so the face, ears, markings and collar after them
 * are shared code. What only one form has is either added inside its builder or held behind a
 * stage test. The tail and the flames follow that split: burningTail serves the first two stages,
 * while the conjurer brings its own fan of tails and lights its own flame.
 */
const RUST = '#e0482c';
const SOOT = '#3a2630';
const CREAM = '#ffe9c9';
const PAWS = { kind: 'paw', color: SOOT } as const;
const WISP = { kind: 'flame', color: ['#ffd23c', '#9ce83c'], core: '#fffbd0' } as const;
const MAPLE = {
  kind: 'leaf',
  color: ['#b8202a', '#ff7a24', '#ffe14d'],
  core: '#ffc23c',
  glow: true,
} as const;

/**
 * The body has to exist before the markings, since the bib, the back and the girth are read from
 * it. Stage 0 wears chest fur, and the later stages wear a leaf collar in its place.
 */
export const cinderfox: Design = (creature) => {
  const body = creature.stage < 2 ? fennec(creature) : conjurer(creature);
  skull(creature, RUST);
  muzzle(creature, {
    color: CREAM,
    long: creature.by(0.26, 0.48, 0.66),
    wide: 0.23,
    nose: SOOT,
    noseSize: 0.1,
    smile: 1.2,
  });
  eyes(creature, 'merry', { iris: ['#2c5a14', '#b8f04a'], ageing: 1.1, flick: 0.08 });
  nape(creature, CREAM, 'stripes');
  cheekFur(creature, 2, creature.by(0.25, 0.4, 0.5), CREAM);
  if (creature.stage === 0) chestFur(creature, body, CREAM);
  creature.bearing = creature.by<Bearing>({ tilt: -9 }, { wave: 0.5 }, { nod: 2 });
  ears(creature, {
    shape: 'leaf',
    long: creature.by(1.6, 1.9, 1.8),
    wide: creature.by(0.62, 0.66, 0.7),
    color: [RUST, RUST, SOOT],
    inner: ['#ff9a24', CREAM],
    root: 52,
    lean: 52,
  });
  // The cream line is measured down from the head, not up from the ground, so it follows the head
  // as the fox grows. With the head at height 2 it lies at 1.64.
  creature.mark(CREAM, HEAD, any(below(creature.head[1] - 0.36), dots([creature.onHead(22, 36)], 0.12)));
  faceLines(
    creature,
    SOOT,
    0.045,
    [
      [46, -14],
      [56, -11],
      [68, -6],
    ],
    [
      [46, -24],
      [56, -23],
      [68, -20],
    ],
  );
  creature.mark(CREAM, TRUNK, body.bib);
  creature.mark(SOOT, LEGS, jagged(below(creature.by(0.5, 0.9, 1.1)), 0.08));
  // The three sizes of the patch scale with the girth, so the saddle keeps its proportions on both
  // skeletons. A girth of 2 gives 1.4, 1.2 and 3.
  creature.mark(
    SOOT,
    TORSO,
    jagged(patch(body.back(0.6).at, [body.girth * 0.7, body.girth * 0.6, body.girth * 1.5]), 0.07),
  );
  sprout(creature, creature.onHead(0, 68), {
    kind: 'leaf',
    long: 0.6,
    color: ['#2c8f3e', '#9ce83c'],
    comb: [0.3, 0, 0.3],
  });
  if (creature.stage < 2) burningTail(creature, body);
  if (creature.stage === 0) return;

  collar(
    creature,
    body,
    { count: 5, high: creature.by(0, 0.45, 0.6) },
    { ...MAPLE, long: creature.by(0, 0.8, 1.5) },
  );
  // Only stage 1 has this flame floating beside the chest. In stage 2 conjurer has already lit one
  // over the hand.
  if (creature.stage === 1) foxfire(creature, afloat(creature, add(body.chest, [1.8, 0.1, 0.9])), 0.9);
};

/**
 * Serves stages 0 and 1 only, so the last value in each by call is a filler. Calling it for stage
 * 2 would ask for a height and a neck of zero.
 */
function fennec(creature: Creature): QuadrupedBody {
  const frame = build(creature, FOX, {
    height: creature.by(0.95, 1.6, 0),
    neck: creature.by<V2>([1.15, 0.4], [1.35, 0.75], [0, 0]),
    stance: creature.by(0.34, 0.45, 0),
  });
  return quadruped(creature, frame, RUST, PAWS);
}

function conjurer(creature: Creature): BipedBody {
  const frame = build(creature, SLENDER, {
    height: 2.3,
    hips: 0.95,
    chest: 1.08,
    throat: 0.55,
    legs: [0.72, 0.36, 0.52],
    stance: 1.15,
  });
  const body = biped(creature, frame, RUST, PAWS);
  const hand = arms(creature, body, {
    elbow: [0.8, -0.75, 0.1],
    hand: [0.7, 0.1, 0.8],
    radii: [0.46, 0.4, 0.4],
    color: RUST,
    hands: SOOT,
  });
  foxfire(creature, { ...beside(hand, [0.15, 0.7, 0.15]), out: UP }, 1.3);
  creature.add(
    'spine_01',
    hoop(add(body.hips, [0, 0.45, 0.05]), UP, 0.95, 0.14, ['#2c8f3e', '#9ce83c'], 1.8),
  );
  // The back is sampled twice with the same arguments, once to place the leaf and once to face it
  // outwards; change both together or the leaf will turn away from its root.
  for (const around of [0, 50, 100, 145])
    sprout(creature, body.back(0.85, around), {
      ...MAPLE,
      long: 1.7,
      comb: [0, -1.5, 0],
      face: body.back(0.85, around).out,
    });
  brush(creature, body, {
    way: 'raised',
    long: 6,
    wide: 0.92,
    color: [SOOT, '#b8202a', RUST, '#ff9a24', '#ffe14d'],
    fan: [-68, -35, 0, 35, 68],
  });
  return body;
}

/**
 * Places two leaf clusters between the second and fourth points of the tail's path, so brush must
 * return at least four. Each spot starts from a sample of the tube, then takes its own position
 * and direction. The last part of that direction is -0.46 at share 0.4 and about -0.29 at 0.68, so
 * the outer cluster leans less.
 */
function burningTail(creature: Creature, body: Body): void {
  const tube = brush(creature, body, {
    way: 'raised',
    long: creature.by(1.7, 2.5, 0),
    wide: creature.by(0.42, 0.55, 0),
    color: [SOOT, RUST],
  });
  for (const share of [0.4, 0.68]) {
    const at = mix(tube.path[1], tube.path[3], share);
    const spot: Spot = { ...onTube(tube, 1, share, share)[0], at, out: [0, 1, -0.7 + share * 0.6] };
    bunch(creature, spot, 5, 42, { ...MAPLE, long: creature.by(1.15, 1.7, 0) });
  }
}

/**
 * Draws a glowing bead with two flames at the same spot. The bead's size follows the flame length:
 * 0.9 gives about 0.26, and 1.3 gives about 0.38.
 */
function foxfire(creature: Creature, spot: Spot, long: number): void {
  bead(creature, spot, long * 0.29, WISP.color, true);
  bunch(creature, spot, 2, 25, { ...WISP, long, face: FORWARD });
}
