// A lamb whose fleece is a hedge and whose golden horns wind up like coils. The ram stands up to box.
import {
  add,
  arms,
  type Bearing,
  BOLT,
  type Body,
  badge,
  beside,
  biped,
  build,
  bunch,
  type Creature,
  cuff,
  DEER,
  type Design,
  DOWN,
  ears,
  eyes,
  FORWARD,
  facing,
  fan,
  flower,
  GIANT,
  hoop,
  horn,
  muzzle,
  puff,
  quadruped,
  SIDEWAYS,
  skull,
  spiral,
  sprout,
  UP,
  type V2,
  type V3,
} from '../kit';

const FACE = '#7a6aa8';
const WOOL = '#c9f0b0';
const GOLD = ['#d9861c', '#ffd23c', '#fff3ad'];
const HOOVES = { kind: 'hoof', color: GOLD[1] } as const;
const SPARK = { kind: 'bolt', color: ['#2fc9e8', '#e6ffff'], glow: true } as const;
const LEAF = { kind: 'leaf', color: ['#1f8f5a', '#7fe05a'] } as const;

/**
 * Chooses the body by stage first, because the later steps take their measures from what comes
 * back: the tail leaves and the flower are placed with body.back and sized with body.girth. The
 * calls to creature.by list one value for stage 0, 1 and 2 in that order, so the horn size runs
 * 0.8, 1.25, 1.6 as the creature grows.
 */
export const sparkhorn: Design = (creature) => {
  // Stages 0 and 1 stand on four legs and stage 2 on two. Both builders return a Body, so
  // everything below works on either without asking which one it got.
  const body = creature.stage < 2 ? lamb(creature) : boxer(creature);
  skull(creature, FACE, { size: [creature.by(0.96, 0.96, 1.08), 0.9, 0.96], cheeks: 0.4 });
  muzzle(creature, {
    color: '#f7e0e6',
    long: creature.by(0.2, 0.42, 0.62),
    wide: 0.34,
    nose: '#d9668a',
    noseSize: 0.1,
  });
  eyes(creature, creature.by('merry', 'merry', 'fierce'), {
    iris: ['#0f7a8f', '#7ff7ff'],
    pupil: 'bar',
    bottom: 0.1,
    size: 0.92,
    apart: 33,
  });
  // The type argument is needed because the three candidates differ in shape: a tilt at stage 0,
  // and empty bearings afterwards.
  creature.bearing = creature.by<Bearing>({ tilt: -7 }, {}, {});
  ears(creature, {
    shape: 'leaf',
    long: 0.65,
    wide: 0.24,
    color: FACE,
    inner: '#ffc9d9',
    root: 92,
    lean: 112,
  });
  // The horn returns the spot where it ends, and the bolt below is rooted there. Changing the
  // spiral, the size or the root therefore carries the spark along without further edits.
  const tip = horn(creature, creature.onHead(78, 34), {
    way: spiral(creature.by(0.9, 1.1, 1.3), 1.05),
    size: creature.by(0.8, 1.25, 1.6),
    radius: creature.by(0.26, 0.38, 0.56),
    color: ['#f0a824', '#ffd23c', '#f0a824', '#ffe27a', '#f0a824', '#fff3ad'],
    face: SIDEWAYS,
  });
  sprout(creature, tip, { ...SPARK, long: creature.by(0.5, 0.9, 1.2), toward: [1, 0.5, 0.3] });
  creature.gloss = GOLD[1];

  // The two tints that follow pick their targets by the name pattern /puff/ and not by a reference
  // to this tuft. The first is limited to surfaces facing up and the second to those facing down,
  // which gives the wool a light top and a green underside.
  puff(creature, beside(creature.onHead(0, 75), [0, -0.05, 0]), [0.62, 0.42, 0.6], WOOL, 9);
  creature.hatLift = 0.2;
  creature.blush('#fbfff0', /puff/, facing(UP, 0.7), 0.4);
  creature.blush('#3fae7a', /puff/, facing(DOWN, 0.4), 0.5);
  fan(creature, beside(body.back(1.4), [0, 0.3, -0.3]), 3, 70, {
    ...LEAF,
    long: creature.by(0.7, 1, 1.6),
    toward: [0, 1, -0.8],
  });
  // On four legs the flower is lifted by a share of the girth, so it keeps clear of a thicker
  // back: a girth of 2 lifts it by 0.84. The upright body has one fixed size, so fixed offsets are
  // enough there.
  const top =
    creature.stage < 2
      ? beside(body.back(0.55), [0, body.girth * 0.42, 0])
      : beside(body.back(-0.3), [0, 0.4, -0.9]);
  flower(creature, top, body.girth * 0.6, ['#2f7fe8', '#8fe6ff'], GOLD[1], 6);
};

/**
 * Requires a stage below 2. The third value in these lists is zero, so a call at stage 2 would
 * build a frame with no height and no stance. The frame is kept beside the body because the rear
 * fleece needs frame.hips.
 */
function lamb(creature: Creature): Body {
  const frame = build(creature, DEER, {
    height: creature.by(1.3, 2.1, 0),
    neck: creature.by<V2>([1.15, 0.65], [1.45, 1.05], [0, 0]),
    stance: creature.by(0.38, 0.55, 0),
  });
  const body = quadruped(creature, frame, FACE, HOOVES);
  // One factor scales both fleeces from the part they cover, so wool and body stay in proportion.
  // At stage 0 hips of 1 get wool of size 1.5, and at stage 1 they get 1.45.
  const fluff = creature.by(1.5, 1.45, 0);
  fleece(creature, add(body.chest, [0, 0.12, 0]), 'spine_02', body.girth * fluff);
  fleece(creature, add(body.hips, [0, 0.15, 0]), 'spine_01', frame.hips * fluff);
  return body;
}

/**
 * Plain numbers do here because sparkhorn calls this at stage 2 alone. The result of arms feeds
 * the bolts on the fist, and the waist computed further down feeds both the belt and its badge.
 */
function boxer(creature: Creature): Body {
  const frame = build(creature, GIANT, {
    height: 2.1,
    trunk: [1.6, 0.2],
    neck: [1.75, 1.2],
    chest: 1.55,
    hips: 1.15,
    legs: [0.85, 0.5, 0.68],
    stance: 1.45,
  });
  const body = biped(creature, frame, FACE, HOOVES);
  const fist = arms(creature, body, {
    elbow: [1.15, -1, 0.1],
    hand: [0, 0.15, 1.45],
    radii: [0.8, 0.62, 0.88],
    color: FACE,
    hands: GOLD[1],
  });
  // Two bands on the same forearm, at 20% and 45% of the way from forearm to hand.
  for (const share of [0.2, 0.45]) cuff(creature, 'forearm_L', 'hand_L', share, SPARK.color, 0.1);
  bunch(creature, beside(fist, [0.4, 0.6, 0.2]), 2, 40, { ...SPARK, long: 1.2, toward: [0.7, 1, 0] });
  fleece(creature, add(body.chest, [0, 0.35, -0.35]), 'spine_02', [2.3, 1.85, 2]);
  puff(creature, { at: add(body.shoulder, [0.3, 0.35, 0]), out: UP, bone: 'spine_02' }, 1.15, WOOL, 9);
  // The belt and the badge are both measured from this point, so they must move together. The
  // badge is pushed 1.4 forward from it to stand at the front of the hoop.
  const waist = add(body.hips, [0, 0.1, 0.05]);
  creature.add('spine_01', hoop(waist, UP, 1.25, 0.14, GOLD, 2));
  badge(creature, { at: add(waist, [0, 0, 1.4]), out: FORWARD, bone: 'spine_01' }, BOLT, 0.6, SPARK.color);
  return body;
}

/**
 * Keeps direction, colour and the count of 18 the same for the wool on both bodies. A single
 * number as size serves the lamb, while the boxer passes three to get a chest that is wider than
 * it is tall.
 */
function fleece(creature: Creature, at: V3, bone: string, size: number | V3): void {
  puff(creature, { at, out: UP, bone }, size, WOOL, 18);
}
