// A lion with a thundercloud for a mane. The cloud darkens with the years, and the old king takes wing.
import {
  above,
  add,
  aim,
  all,
  below,
  beside,
  brows,
  build,
  type Design,
  eyes,
  facing,
  featherWings,
  jagged,
  LEGS,
  LION,
  legFur,
  muzzle,
  not,
  patch,
  puff,
  quadruped,
  SIDEWAYS,
  type Spot,
  skull,
  spread,
  sprout,
  TORSO,
  tail,
  tigerStripes,
  UP,
  type V2,
} from '../kit';

const FUR = '#f7e3a0';
const STORM = '#565f9c';
const LIGHT = ['#ffb01c', '#ffe23c', '#fff48a'];
const STRIKE = { kind: 'bolt', color: LIGHT, glow: true } as const;

/**
 * Places the mane as a ring of spots around the head and uses that ring twice, for the cloud and
 * for the bolts. One cloud colour, chosen by stage, ties the mane, the tail tuft and the wings
 * together. The wings come after the final stage check.
 */
export const thundermane: Design = (creature) => {
  const body = quadruped(
    creature,
    build(creature, LION, { neck: creature.by<V2>([1.35, 0.6], [1.6, 1], [1.9, 1.4]) }),
    FUR,
    {
      kind: 'paw',
      color: STORM,
      claws: creature.by(undefined, undefined, LIGHT[1]),
    },
  );
  creature.headSize = 1;
  const cloud = creature.by('#9fb0e8', '#6f7cc4', '#444a85');
  skull(creature, FUR, { cheeks: 0.5 });
  muzzle(creature, {
    color: '#ffffff',
    long: creature.by(0.22, 0.34, 0.46),
    wide: 0.46,
    jaw: 1.25,
    nose: STORM,
    noseSize: 0.19,
    smile: creature.by(-0.4, 0.2, -0.3),
    tusks: creature.by(0, 0.04, 0.1),
  });
  eyes(creature, 'fierce', { iris: ['#4a2cb8', '#b89cff'], size: 0.85, top: 0.2, irisSize: 0.85, high: 9 });
  if (creature.stage > 0) legFur(creature, creature.by(0, 0.6, 1), STORM);
  creature.bearing = { jaw: creature.by(0, 0, 0.6), nod: -3 };
  brows(creature, STORM, creature.by(6, 10, 14), 0.095, creature.by(33, 30, 27));
  // Spaces the spots by angle from the crown downward: 0 degrees gives 90 - 0 = 90, straight up,
  // and the widest angle at stage 0 gives 90 - 110 = -20, below the middle of the head. Only the
  // first two parts of the direction are scaled, and the depth is fixed at -0.35 so the ring stays
  // flat behind the face.
  const ring = spread(creature.by(4, 5, 6), 0, creature.by(110, 150, 160)).map((degrees): Spot => {
    const out = aim(90, 90 - degrees);
    const far = creature.by(0.98, 1.15, 1.4);
    return { at: add(creature.head, [out[0] * far, out[1] * far, -0.35]), out, bone: 'crown' };
  });
  // One more puff at the back of the head fills the middle of the ring.
  puff(
    creature,
    [...ring, beside(creature.onHead(180, 10), [0, 0, creature.by(0.1, -0.1, -0.3)])],
    creature.by(0.5, 0.7, 0.95),
    cloud,
    6,
  );
  // Keeps the odd places in the ring and then limits their number. Four spots leave 1 and 3, of
  // which stage 0 uses 1. Six leave 1, 3 and 5, of which stage 2 uses 1 and 3. The bolts thus come
  // out between bare puffs.
  for (const spot of ring.filter((_, index) => index % 2).slice(0, creature.by(1, 2, 2)))
    sprout(creature, beside(spot, [spot.out[0] * creature.by(0.1, 0.3, 0.45), spot.out[1] * 0.25, 0.3]), {
      ...STRIKE,
      long: creature.by(1.3, 1.7, 2.3),
      wide: creature.by(0.2, 0.26, 0.34),
      comb: [0, 0.15, 0.1],
    });
  // Just the end of the tail is kept, as the anchor for its tuft of cloud.
  const tip = tail(creature, body, 'raised', creature.by(1.8, 2.5, 3.2), [0.16, 0.12, 0.12], FUR).end;
  puff(creature, tip, creature.by(0.4, 0.52, 0.75), cloud);
  creature.blush('#e6ecff', /puff/, facing(UP, creature.by(0.6, 0.85, 1)), 0.4);
  // Three conditions must hold together: inside the ragged stripes, above 85% of the hip height,
  // and outside a zone around the chest. With hips at height 2 the stripes stop at 1.7, which
  // leaves the belly plain.
  creature.mark(
    STORM,
    TORSO,
    all(
      jagged(tigerStripes(creature.by(0.55, 0.7, 0.95)), 0.05, 0.45, SIDEWAYS),
      above(body.hips[1] * 0.85),
      not(patch(body.chest, body.girth * 1.15)),
    ),
  );
  creature.mark(STORM, LEGS, jagged(below(creature.by(0.5, 0.75, 1.1)), 0.12));
  // Wings belong to the last stage, so the short petal row always takes the darkest of the three
  // cloud colours.
  if (creature.stage < 2) return;
  featherWings(creature, {
    root: body.back(0.35, 45),
    span: 5.2,
    raise: 26,
    back: 22,
    arm: STORM,
    rows: [
      { kind: 'feather', count: 7, long: 0.6, color: [STORM, '#c9d4ff'], tip: [0.75, LIGHT[1], 0.04] },
      { kind: 'petal', count: 5, long: 0.28, color: cloud },
    ],
  });
};
