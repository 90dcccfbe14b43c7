// A masked thief of a raven, with a scarf and a coin that is surely not his. At last he steals the sun.
import {
  add,
  afloat,
  BACKWARD,
  BIRD,
  badge,
  bead,
  beak,
  beside,
  biped,
  build,
  collar,
  type Design,
  DISC,
  eyes,
  FORWARD,
  fan,
  featherWings,
  HEAD,
  halo,
  hoop,
  mix,
  nape,
  skull,
  stroke,
  TRUNK,
  UP,
} from '../kit';

/**
 * Builds a bird with a scarf and a coin, and sets a sun behind it in the last stage. The body
 * comes first and supplies the bib, hip and back points that place its plumage. Scarf, scarf tails
 * and coin all hang from one knot between chest and head. The first two stages stop there; the
 * last adds the eclipse and a feather collar.
 */
const NIGHT = '#43388c';
const DARK = '#251e52';
const LILAC = '#c3b4ff';
const TEAL = '#4fe0d6';
const SCARF = ['#c8264a', '#f5506a'];
const GOLD = ['#fff3ad', '#ffc233'];
/**
 * Crest, wings and tail spread this recipe and then add their own keys. Keys written after the
 * spread win, which is how the crest turns feathers into tufts.
 */
const PINION = { kind: 'feather', color: [DARK, '#3c3a94'], tip: [0.72, TEAL, 0.03] } as const;

export const nightraven: Design = (creature) => {
  const body = biped(creature, build(creature, BIRD), NIGHT, {
    kind: 'talon',
    color: '#f5b83d',
    claws: creature.by(undefined, DARK, DARK),
  });
  skull(creature, NIGHT, { cheeks: 0.3 });
  beak(creature, {
    color: ['#ffc93d', '#f09a28'],
    long: creature.by(0.62, 0.95, 1.2),
    wide: 0.33,
    hook: 0.15,
  });
  eyes(creature, 'sly', { iris: ['#a8540f', '#ffe14d'], hood: DARK, apart: 34, high: 9 });
  nape(creature, LILAC, 'chevrons');
  creature.mark(
    LILAC,
    HEAD,
    stroke(
      [creature.onHead(14, 6), creature.onHead(38, 10), creature.onHead(66, 20), creature.onHead(92, 36)],
      0.44,
    ),
  );
  creature.mark('#9480ec', TRUNK, body.bib);
  fan(creature, creature.onHead(0, 78), 3, 70, {
    ...PINION,
    kind: 'tuft',
    long: creature.by(0.9, 1.3, 1.5),
    wide: 0.24,
    toward: [0, 1, -0.5],
    bend: [0, -0.1, -0.3],
  });
  // The raise is negative in the first two stages and positive in the last, so the wings change
  // from lowered to lifted as the span grows.
  featherWings(creature, {
    root: body.back(0, 70),
    span: creature.by(1.5, 2.8, 4.6),
    raise: creature.by(-42, -24, 24),
    arm: NIGHT,
    rows: [
      { ...PINION, count: creature.by(5, 7, 8), long: 0.58 },
      { kind: 'feather', count: 6, long: 0.32, color: [NIGHT, '#8a74e0'] },
    ],
  });
  fan(creature, beside(creature.spot(/^spine/, body.hips, BACKWARD), [0, -0.1, 0.1]), 5, 60, {
    ...PINION,
    long: creature.by(1.1, 1.9, 2.9),
    toward: [0, -0.1, -1],
    face: UP,
    bend: [0, 0.15, 0],
  });

  // The knot moves from 0.36 to 0.55 of the way towards the head. Moving it carries the hoop, both
  // ribbons and the coin along.
  const knot = mix(body.chest, creature.head, creature.by(0.36, 0.45, 0.55));
  creature.add('neck', hoop(knot, [0, 1, 0.25], creature.by(0.72, 0.7, 0.82), 0.17, SCARF, 1.3));
  fan(creature, { at: add(knot, [0, 0.15, -0.8]), out: BACKWARD, bone: 'neck' }, 2, 40, {
    kind: 'ribbon',
    long: creature.by(1.1, 1.9, 2.6),
    wide: 0.3,
    color: SCARF,
    toward: [0, 0.1, -1],
    face: UP,
  });
  // The forward offset has to stay larger than the hoop's radius, or the coin would sink into the
  // scarf: in the last stage it is 1.1 against 0.82.
  badge(
    creature,
    { at: add(knot, [0, -0.36, creature.by(0.84, 0.88, 1.1)]), out: FORWARD, bone: 'neck' },
    DISC,
    0.24,
    GOLD,
  );
  if (creature.stage < 2) return;

  const eclipse = afloat(creature, add(creature.head, [0, 1.1, -1.9]), FORWARD);
  halo(creature, eclipse, 1.5, 0.16, GOLD);
  // The sun's 1.45 just fills the halo of 1.5. The moon is 0.29 smaller, and its shift of 0.2 on
  // two axes comes to about 0.28 along the diagonal, so it nearly touches the sun's edge on one
  // side without passing it.
  bead(creature, eclipse, [1.45, 1.45, 0.06], GOLD, true);
  // The moon before it leaves a crescent free, on both sides.
  bead(creature, beside(eclipse, [-0.2, -0.2, 0]), [1.16, 1.16, 0.3], ['#4f3fb0', '#9a82f5'], true);
  collar(
    creature,
    body,
    { count: 5, to: 110, high: 0.36, droop: 1 },
    { kind: 'tuft', long: 1.1, color: [NIGHT, LILAC] },
  );
};
