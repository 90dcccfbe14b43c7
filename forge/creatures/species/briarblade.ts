// A green fox with a rose behind its ear and a blade for a tail. Grown up, it stands and fences.
import {
  add,
  aim,
  any,
  arms,
  BACKWARD,
  type BipedBody,
  below,
  beside,
  biped,
  build,
  type Creature,
  cheekFur,
  chestFur,
  collar,
  cuff,
  type Design,
  ears,
  eyes,
  FOX,
  fan,
  flower,
  HEAD,
  jagged,
  LEGS,
  muzzle,
  nape,
  onLimb,
  patch,
  quadruped,
  row,
  SIDEWAYS,
  SLENDER,
  skull,
  spine,
  sprout,
  TRUNK,
  tail,
  UP,
} from '../kit';

const GREEN = '#1f7a5c';
const DEEP = '#12483c';
const CREAM = '#fffbe0';
const ROSE = ['#a8142f', '#ff4f6a'];
/**
 * Spread into the tail, the foreleg blades and the sword, so that all edges look forged alike.
 */
const EDGE = { kind: 'blade', color: [DEEP, '#c4f0a8', '#ffffff'] } as const;

export const briarblade: Design = (creature) => {
  // Shared by the four-legged and the upright body. The const assertion keeps the kind as the
  // literal 'paw' and not just a string.
  const feet = { kind: 'paw', color: CREAM } as const;
  // Both branches yield a body, because fencer returns the one it was given after adding to it.
  // What follows must work with either type of body.
  const body =
    creature.stage < 2
      ? quadruped(creature, build(creature, FOX), GREEN, feet)
      : fencer(
          creature,
          biped(
            creature,
            build(creature, SLENDER, {
              height: 2.5,
              trunk: [1.3, 0.25],
              neck: [1.5, 0.25],
              hips: 0.8,
              throat: 0.48,
              legs: [0.62, 0.28, 0.44],
            }),
            GREEN,
            feet,
          ),
        );
  skull(creature, GREEN);
  muzzle(creature, {
    color: CREAM,
    long: creature.by(0.3, 0.52, 0.66),
    wide: 0.24,
    nose: ROSE[0],
    noseSize: 0.09,
    smile: 1.1,
  });
  eyes(creature, 'sly', {
    iris: ['#8f1430', '#ff6f7f'],
    top: creature.by(0.16, 0.24, 0.24),
    tilt: 16,
    almond: 0.35,
  });
  nape(creature, CREAM, 'stripes');
  ears(creature, {
    shape: 'pointed',
    long: creature.by(1, 1.2, 1.35),
    wide: 0.44,
    color: [DEEP, DEEP, ROSE[1]],
    inner: '#ffc4c9',
    root: 40,
    lean: 34,
  });
  // The lower face and a narrow upright patch above the muzzle are joined first and made ragged
  // afterwards, so they share one edge with no line between them.
  creature.mark(
    CREAM,
    HEAD,
    jagged(any(below(creature.head[1] - 0.22), patch(creature.onHead(0, 10).at, [0.12, 0.6, 0.4])), 0.03),
  );
  cheekFur(creature, 2, creature.by(0.36, 0.5, 0.6), CREAM);
  if (creature.stage < 2) chestFur(creature, body, CREAM);
  sprout(creature, creature.onHead(0, 66), {
    kind: 'leaf',
    long: 0.95,
    color: [DEEP, '#d8f7b0'],
    toward: [0.5, 0.5, 1],
    bend: [0.2, -0.5, 0],
    face: UP,
  });
  // The negative heading puts the rose on the creature's right, and single keeps it from being
  // repeated behind the other ear.
  const rose = { ...creature.onHead(-62, 38), single: true };
  flower(creature, rose, 0.42, ROSE, ROSE[0], 6);
  // A smaller bloom, moved slightly outward, up and forward from the first, so that it shows as
  // the heart of the rose.
  flower(creature, beside(rose, [-0.06, 0.05, 0.05]), 0.25, ['#d92c4a', '#ff8f9c'], ROSE[0], 4);
  creature.mark(CREAM, TRUNK, body.bib);
  creature.mark(CREAM, LEGS, jagged(below(creature.by(0.4, 0.7, 1.2)), 0.07));
  collar(
    creature,
    body,
    { count: 4, from: 60, high: 0.4, droop: 1.2 },
    { kind: 'petal', long: creature.by(0.6, 1, 1), color: ROSE },
  );
  const stem = tail(
    creature,
    body,
    creature.by('raised', 'raised', 'level'),
    creature.by(1, 1.4, 1.8),
    [0.17, 0.13, 0.12],
    DEEP,
  );
  // Set on the end of the tail, so the tail has to exist first. The blades lean back about 17
  // degrees from upright at the first stage, and 45 at the last, where the tail is carried level.
  fan(creature, stem.end, creature.by(1, 3, 3), 70, {
    ...EDGE,
    long: creature.by(1.9, 2.5, 2.8),
    wide: 0.45,
    toward: [0, 1, creature.by(-0.3, -0.4, -1)],
    bend: [0, 0, -0.2],
    face: [0.8, 0, -0.5],
  });
  // Only the middle stage has blades on its forelegs; the last one carries a sword instead.
  if (creature.stage === 1)
    sprout(creature, onLimb(creature, 'front_shin_L', 'front_paw_L', 0.3), {
      ...EDGE,
      long: 1,
      toward: [0.5, 0.6, -0.8],
      face: SIDEWAYS,
    });
  if (creature.stage < 2)
    row(creature, spine(body, 3, 0.45, 1), {
      kind: 'thorn',
      long: creature.by(0.3, 0.5, 0),
      color: ROSE,
      bend: [0, 0, -0.4],
    });
};

/**
 * Adds the arms, sword, petal skirt and waistband to an upright body, then returns that same body
 * so the call can stand in the choice of body above.
 */
function fencer(creature: Creature, body: BipedBody): BipedBody {
  const hand = arms(creature, body, {
    elbow: [0.7, -0.9, 0],
    hand: [0.45, -0.15, 0.9],
    radii: [0.36, 0.24, 0.3],
    color: GREEN,
    hands: CREAM,
  });
  // Keeps what the hand spot holds, including its bone, and replaces only place and direction, so
  // the sword is carried by the hand. The direction works out at about [0.58, 0.79, 0.21]: up and
  // out to the left.
  const hilt = { ...hand, at: add(hand.at, [0.1, 0.25, 0.15]), out: aim(70, 52) };
  sprout(creature, hilt, { ...EDGE, long: 3.4, wide: 0.4, face: aim(-38, 0), bend: [0.12, 0, 0] });
  flower(creature, hilt, 0.5, ROSE, DEEP);
  // The petals point down and back from behind the body, like the tails of a coat.
  fan(creature, body.back(-0.3), 5, 75, {
    kind: 'petal',
    long: 3.4,
    wide: 0.75,
    color: ROSE,
    toward: [0, -1, -0.45],
    face: BACKWARD,
  });
  cuff(creature, 'spine_01', 'spine_02', 0.45, ROSE, 0.16);
  return body;
}
