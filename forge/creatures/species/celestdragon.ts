// A dragon of pearl and midnight with stars for freckles; the eldest wears a planet's ring.
import {
  above,
  add,
  afloat,
  all,
  any,
  type Bearing,
  badge,
  bead,
  below,
  beside,
  build,
  type Design,
  DRAGON,
  either,
  eyes,
  facing,
  fan,
  featherWings,
  HEAD,
  halo,
  horn,
  LEGS,
  mix,
  muzzle,
  nape,
  patch,
  quadruped,
  row,
  SPARKLE,
  skull,
  speckles,
  star,
  stripes,
  TAIL,
  TRUNK,
  tail,
  UP,
} from '../kit';

/**
 * Builds a winged, four-legged dragon on the creature it is handed. The body comes first, because
 * the tail, wings, bib and hip line are all read from the record that quadruped returns, and the
 * star on the tail waits in turn for the tube that tail returns. A by call with three parts holds
 * the values for stages 0, 1 and 2 in that order. Stage 0 goes without the neck tufts, and only
 * stage 2 passes the early return to gain its ring.
 */
const PEARL = '#f6f0ff';
const SKY = '#3a48c4';
const GOLD = ['#f0a020', '#ffd84a', '#fff8c9'];
const PLUME = { kind: 'feather', color: ['#2a2f9c', '#6a58e8', '#ff9ce0'] } as const;

export const celestdragon: Design = (creature) => {
  const body = quadruped(creature, build(creature, DRAGON), PEARL, {
    kind: 'paw',
    color: SKY,
    claws: GOLD[1],
  });
  skull(creature, PEARL);
  muzzle(creature, {
    color: PEARL,
    long: creature.by(0.25, 0.55, 0.9),
    wide: 0.38,
    lip: '#5a4aa8',
    fangs: creature.by(0, 0.05, 0.14),
  });
  eyes(creature, 'doe', {
    iris: ['#1f2380', '#7f9cff'],
    pupil: 'star',
    core: GOLD[1],
    pupilSize: 0.5,
    glint: 0.5,
    apart: 34,
    high: 9,
    ageing: 1.3,
  });
  creature.bearing = creature.by<Bearing>({ tilt: -7 }, {}, { wave: 0.6, pitch: -5 });
  creature.gloss = GOLD[1];
  creature.mark(
    SKY,
    HEAD,
    any(patch(creature.onHead(180, 45).at, 1.25), patch(creature.onHead(0, 48).at, [0.36, 0.55, 0.6])),
  );
  badge(creature, creature.onHead(0, 42), star(5), 0.28, [GOLD[2], GOLD[1]]);
  horn(creature, creature.onHead(70, 52), {
    way: [
      [0.15, 0.3, -0.2],
      [0.3, 0.6, -0.55],
      [0.25, 1.1, -0.65],
    ],
    size: creature.by(0.7, 1.3, 2),
    radius: creature.by(0.18, 0.2, 0.25),
    color: GOLD,
  });
  fan(creature, creature.onHead(98, 0), 3, 55, {
    ...PLUME,
    long: creature.by(0.7, 1, 1.4),
    wide: 0.19,
    toward: [1, 0.3, -0.5],
  });
  // The first three radii are shares of the girth, but the tip is fixed. A girth of 1 gives 0.55,
  // 0.36, 0.2 and 0.09; below a girth of 0.45 the tip would be thicker than the radius before it.
  const tube = tail(
    creature,
    body,
    'flowing',
    creature.by(2, 3.2, 4.8),
    [body.girth * 0.55, body.girth * 0.36, body.girth * 0.2, 0.09],
    SKY,
  );
  creature.mark(SKY, either(TRUNK, /hind_leg/), all(facing([0, 0.8, -0.6], 0.15), above(body.hips[1])));
  creature.mark(SKY, LEGS, below(creature.by(0.5, 0.8, 1.2)));
  creature.mark('#ffe9a8', TRUNK, all(body.bib, stripes(UP, 0.4, 0.75)));
  creature.shine(GOLD[2], either(TRUNK, TAIL), all(speckles(0.55, 0.13), facing([0, 0.8, -0.6], 0.35)));
  nape(creature, GOLD[1], SPARKLE);
  // Only the outward direction is replaced; the position still comes from the end of the tail, so
  // tail must have run.
  badge(creature, { ...tube.end, out: [-0.8, 0, 0.6] }, star(5), creature.by(0.5, 0.7, 1), [
    GOLD[2],
    GOLD[1],
  ]);
  featherWings(creature, {
    root: body.back(0.2, 40),
    span: creature.by(1.7, 3.3, 5.4),
    raise: creature.by(12, 18, 26),
    back: 16,
    arm: PEARL,
    rows: [
      { ...PLUME, count: creature.by(4, 7, 8), long: 0.58, tip: [0.84, GOLD[1]] },
      { kind: 'feather', count: creature.by(4, 6, 7), long: 0.3, color: [PEARL, '#cfd8ff'] },
    ],
  });
  // The kind must follow the spread, or PLUME would turn the tufts back into feathers. The zero
  // length belongs to stage 0, which this test shuts out.
  if (creature.stage > 0)
    row(
      creature,
      [0.45, 0.62, 0.8].map((share) =>
        creature.spot(/neck/, mix(body.chest, creature.head, share), [0, 0.3, -1]),
      ),
      { ...PLUME, kind: 'tuft', long: creature.by(0, 0.8, 1.3), bend: [0, 0.2, 0] },
      1,
    );
  if (creature.stage < 2) return;

  const ring = afloat(creature, add(creature.head, [0, 0.9, -1.4]), [0, 0.35, 1]);
  halo(creature, ring, 1.9, 0.08, GOLD);
  // The sideways offset of 1.9 repeats the size given to halo, which keeps the bead on the ring.
  // Change both together.
  bead(creature, beside(ring, [1.9, 0, 0]), 0.3, ['#6a58e8', '#7ff0ff'], true);
  badge(creature, creature.spot(/spine|neck/, body.chest, [0, 0.3, 1]), SPARKLE, 0.8, ['#ffffff', '#5fd8ff']);
};
