// Half wolf, half sea: a dorsal fin, a fluke, and a mane that breaks like surf.
import {
  above,
  all,
  any,
  bead,
  below,
  beside,
  build,
  cheekFur,
  collar,
  type Design,
  dots,
  ears,
  eyes,
  facing,
  fan,
  fin,
  HEAD,
  jagged,
  LEGS,
  mane,
  muzzle,
  nape,
  onLimb,
  quadruped,
  SIDEWAYS,
  skull,
  sprout,
  TORSO,
  TRUNK,
  tail,
  type V2,
  WOLF,
} from '../kit';

/**
 * Builds the tidewolf on the creature it is given, choosing sizes with by, which takes one value
 * for each of the three stages. The body comes first, since its girth, hips, chest and back place
 * the later marks and tufts. The tail hands back a tube, and the fluke grows from its end. Head,
 * coat, fluke and crest belong to all stages, the collar starts at stage 1, and what follows the
 * early return is for stage 2 alone.
 */
const SEA = '#1f9cb0';
const DEEP = '#173f7a';
const FOAM = '#f0fffc';
/**
 * Spread first wherever it is used, so that keys written after it win: the crown sets thick to 0.6
 * over the 0.8 here, while collar and mane keep 0.8.
 */
const WAVE = { kind: 'tuft', color: [DEEP, '#3fc9e8'], tip: [0.62, FOAM, 0.05], thick: 0.8 } as const;

export const tidewolf: Design = (creature) => {
  const sea = creature.by('#35b8c9', SEA, '#1f7fa8');
  const body = quadruped(
    creature,
    build(creature, WOLF, {
      hips: creature.by(0.6, 0.75, 1.05),
      height: creature.by(1.15, 1.95, 2.7),
      neck: creature.by<V2>([1.25, 0.55], [1.5, 0.9], [1.9, 1.3]),
    }),
    sea,
    { kind: 'paw', color: FOAM },
  );
  skull(creature, sea);
  muzzle(creature, {
    color: FOAM,
    long: creature.by(0.34, 0.6, 0.8),
    wide: 0.36,
    nose: '#0f2f4f',
    noseSize: 0.16,
    smile: 1.2,
    fangs: creature.by(0, 0.05, 0.12),
  });
  eyes(creature, 'merry', {
    iris: ['#7a3a10', '#ffb84a'],
    wide: 0.25,
    tall: 0.33,
    bottom: 0.12,
    ageing: 1.3,
  });
  nape(creature, DEEP, 'cap');
  cheekFur(creature, 2, creature.by(0.22, 0.38, 0.5), FOAM);
  creature.bearing = { jaw: creature.by(0.6, 0, 0) };
  ears(creature, {
    shape: 'leaf',
    long: creature.by(0.85, 0.95, 1.05),
    wide: 0.36,
    color: DEEP,
    inner: '#7fe8f0',
    root: creature.by(58, 48, 44),
    lean: creature.by(118, 70, 45),
  });
  // A point is marked if either test holds: it lies more than 0.38 under the head's own height, or
  // within the small dot beside the brow.
  creature.mark(FOAM, HEAD, any(below(creature.head[1] - 0.38), dots([creature.onHead(22, 34)], 0.13)));
  // The radii are shares of the body's girth, from 0.55 at the root to 0.16 at the end, so a
  // stouter trunk gets a stouter tail without new numbers here.
  const tube = tail(
    creature,
    body,
    'flowing',
    creature.by(1.8, 2.6, 3.6),
    [body.girth * 0.55, body.girth * 0.42, body.girth * 0.16],
    sea,
  );
  // Both tests must hold, so the dark saddle keeps to skin that faces mostly upwards and lies
  // higher than the hips.
  creature.mark(DEEP, TORSO, all(facing([0, 1, -0.2], 0.4), above(body.hips[1])));
  creature.mark(FOAM, TRUNK, body.bib);
  // The foam line is a plain height for each stage, not a share of the leg: 0.45, 0.7 and 1.1
  // against build heights of 1.15, 1.95 and 2.7, or roughly two fifths. Change the two sets
  // together.
  creature.mark(FOAM, LEGS, jagged(below(creature.by(0.45, 0.7, 1.1)), 0.07, 0.5));
  creature.mark(FOAM, TORSO, dots([body.back(0.95, 62), body.back(0.6, 45)], creature.by(0.11, 0.16, 0.24)));
  // The flag stands after the spread so that it replaces any single that beside returns.
  sprout(
    creature,
    { ...beside(tube.end, [0.05, -0.1, 0.1]), single: false },
    {
      kind: 'leaf',
      long: creature.by(1, 1.4, 2),
      color: [DEEP, '#3fc9e8', FOAM],
      toward: [1, 0.7, -0.3],
      bend: [0, 0.2, -0.1],
      face: [0, 0.3, 1],
      thick: 0.3,
    },
  );
  sprout(creature, body.back(0.65), {
    kind: 'tuft',
    long: creature.by(0.75, 1.2, 1.9),
    wide: creature.by(0.36, 0.5, 0.8),
    thick: 0.3,
    color: DEEP,
    tip: [0.65, FOAM],
    face: SIDEWAYS,
    bend: [0, -0.1, -0.5],
  });

  fan(creature, creature.onHead(0, 68), 3, 80, {
    ...WAVE,
    long: creature.by(0.75, 1, 1.4),
    wide: creature.by(0.24, 0.28, 0.34),
    thick: 0.6,
    toward: [0, 1, 0],
    bend: [0, -0.15, -0.55],
  });
  // The 0 for stage 0 in the collar's length is never used, because this test keeps that stage
  // out; it only fills the first place in by.
  if (creature.stage > 0)
    collar(
      creature,
      body,
      { count: 6, from: 25, high: 0.55, droop: 0.8 },
      { ...WAVE, long: creature.by(0, 1, 1.6), bend: [0, 0.55, -0.1] },
    );
  // Sizes below are plain numbers because only stage 2 gets here. A part meant for an earlier
  // stage has to go above this line.
  if (creature.stage < 2) return;
  mane(
    creature,
    { count: 4, from: 20, to: 120, behind: 42 },
    { ...WAVE, long: 2.2, wide: 0.5, comb: [0, 0, -0.5], bend: [0, 0.4, 0.2] },
  );
  const webbing = { color: [DEEP, '#3fc9e8', '#ffb89c'], rib: DEEP, face: [0.8, 0, 0.6] } as const;
  fin(creature, onLimb(creature, 'front_shin_L', 'front_paw_L', 0.1), {
    ...webbing,
    long: 1.5,
    rays: 4,
    degrees: 60,
    toward: [0.7, 0.4, -0.8],
  });
  bead(creature, creature.spot(/spine|neck/, body.chest, [0, 0.1, 1]), 0.36, ['#ffb8c9', '#ffffff']);
};
