// A polar cub with a snuffly nose and a back of hoarfrost. The king of the ice walks on two legs.
import {
  arms,
  type Bearing,
  type BipedBody,
  BRUTE,
  below,
  biped,
  brows,
  build,
  bunch,
  type Creature,
  cheekFur,
  collar,
  cuff,
  type Design,
  dots,
  ears,
  emblem,
  eyes,
  fan,
  GIANT,
  HEAD,
  jagged,
  LEGS,
  muzzle,
  nape,
  onLimb,
  patch,
  puff,
  quadruped,
  SPARKLE,
  skull,
  spine,
  sprout,
  star,
  TORSO,
  TRUNK,
  UP,
} from '../kit';

/**
 * Builds a bear that walks on four legs in stages 0 and 1 and on two in stage 2, where king adds
 * the arms and their ice. The face, fur and markings after that are shared, since both paths yield
 * a body. Ice is set along the spine at every stage, but on the head it changes from a small fan
 * to a crown. The collar of shards belongs to stage 2.
 */
const FUR = '#f1f6ff';
const FROST = '#7fb4ec';
const NAVY = '#27408c';
/** Of nose, mouth and brows, which must show on a white face that is as small as a thumbnail. */
const COAL = '#141c4a';
const ICE = { kind: 'crystal', color: ['#2f7fe0', '#6fdcff', '#f0ffff'] } as const;

export const frostbear: Design = (creature) => {
  const feet = { kind: 'paw', color: FUR, claws: creature.by(undefined, NAVY, NAVY) } as const;
  // The upright frame is passed through biped and then king, so the arms are in place before any
  // shared marking is laid. The feet are the same record for both forms.
  const body =
    creature.stage < 2
      ? quadruped(creature, build(creature, BRUTE), FUR, feet)
      : king(
          creature,
          biped(
            creature,
            build(creature, GIANT, {
              hips: 1.5,
              height: 2.7,
              trunk: [1.6, 0.3],
              neck: [1.8, 0.8],
              broad: 1.1,
            }),
            FUR,
            feet,
          ),
        );
  skull(creature, FUR, { cheeks: 1 });
  muzzle(creature, {
    color: '#ffffff',
    long: creature.by(0.28, 0.48, 0.55),
    wide: 0.38,
    nose: COAL,
    noseSize: 0.25,
    lip: COAL,
    fangs: creature.by(0, 0, 0.12),
  });
  // The eye angles are kept in one record because the frost patches are placed from them too. Each
  // patch sits 4 and 3 degrees further on, so stage 1 has eyes at 37 and 17 and patches at 41 and
  // 20.
  const gaze = { apart: creature.by(32, 37, 33), high: creature.by(6, 17, 14) } as const;
  eyes(creature, 'bead', { ...gaze, iris: ['#141f52', '#3f8fe8'], size: creature.by(1.15, 1.45, 1.4) });
  creature.mark(
    FROST,
    HEAD,
    jagged(dots([creature.onHead(gaze.apart + 4, gaze.high + 3)], creature.by(0.4, 0.42, 0.38)), 0.05),
  );
  nape(creature, FROST, SPARKLE);
  cheekFur(creature, creature.by(2, 2, 3), creature.by(0.14, 0.22, 0.36), FUR);
  creature.bearing = creature.by<Bearing>({ tilt: 9 }, {}, { jaw: 0.4 });
  brows(creature, COAL, creature.by(-7, 5, 12), 0.05, creature.by(35, 41, 34));
  ears(creature, { shape: 'round', long: 0.42, wide: 0.32, color: FROST, inner: FUR, root: 48 });
  puff(creature, creature.spot(/^spine/, body.hips, [0, 0.1, -1]), body.girth * 0.32, FROST, 5);
  creature.gloss = '#6fdcff';
  if (creature.stage === 0) creature.blush('#ffb3c8', HEAD, dots([creature.onHead(50, -20)], 0.16), 0.08);
  creature.mark(FROST, LEGS, jagged(below(creature.by(0.45, 0.85, 1)), 0.12));
  creature.mark(
    '#4f8fe0',
    TORSO,
    jagged(
      patch(body.back(0.5).at, [
        body.girth * 0.85,
        body.girth * creature.by(0.7, 0.7, 1.2),
        body.girth * 1.1,
      ]),
      0.08,
    ),
  );
  // Each cluster is a fifth of the first one's length shorter than the one before. In stage 2
  // three clusters measure 2.4, 1.92 and 1.44. More than five would bring the length to zero and
  // below, so the count and the step depend on each other.
  for (const [index, spot] of spine(
    body,
    creature.by(2, 3, 3),
    creature.by(0.7, 0.15, -0.1),
    creature.by(1.2, 1, 0.8),
  ).entries()) {
    bunch(creature, spot, 3, 42, {
      ...ICE,
      long: creature.by(1, 1.9, 2.4) * (1 - index * 0.2),
      comb: [0, 0.4, -0.2],
    });
  }
  // The crown's crystals shrink from front to back: headings 0, 50, 110 and 180 give lengths of
  // 1.3, about 1.11, 0.88 and 0.61. The zero in the fan's length is for stage 2, which takes the
  // other branch.
  if (creature.stage < 2)
    fan(creature, creature.onHead(0, 72), 3, 70, {
      ...ICE,
      long: creature.by(0.45, 0.6, 0),
      wide: 0.14,
      toward: UP,
    });
  else
    for (const heading of [0, 50, 110, 180])
      sprout(creature, creature.onHead(heading, 56), {
        ...ICE,
        long: 1.3 - heading / 260,
        wide: 0.22,
        comb: [0, 2, 0],
      });
  if (creature.stage === 2)
    collar(creature, body, { count: 7, high: 0.66, droop: 0.7 }, { ...ICE, kind: 'shard', long: 1.15 });
};

/**
 * Expects a body from biped. The arms must come first, because the shoulder ice and the cuff are
 * fixed to arm, forearm and hand joints by name. The body is returned so that the call can wrap
 * biped.
 */
function king(creature: Creature, body: BipedBody): BipedBody {
  arms(creature, body, {
    elbow: [0.8, -1.1, 0.1],
    hand: [0, -0.8, 0.9],
    radii: [0.85, 0.72, 0.75],
    color: FUR,
    hands: FROST,
    claws: NAVY,
  });
  bunch(creature, onLimb(creature, 'arm_L', 'forearm_L', 0, [0.7, 1, 0]), 4, 42, { ...ICE, long: 1.7 });
  cuff(creature, 'forearm_L', 'hand_L', 0.55, ['#2f7fe0', '#8fe6ff'], 0.34);
  creature.mark(FROST, TRUNK, emblem(body.back(0.75, 180), star(8, 0.42), 0.9));
  return body;
}
