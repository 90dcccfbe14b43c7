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

const NIGHT = '#43388c';
const DARK = '#251e52';
const LILAC = '#c3b4ff';
const TEAL = '#4fe0d6';
const SCARF = ['#c8264a', '#f5506a'];
const GOLD = ['#fff3ad', '#ffc233'];
const PINION = { kind: 'feather', color: [DARK, '#3c3a94'], tip: [0.72, TEAL, 0.03] } as const;

export const nightraven: Design = (c) => {
  const body = biped(c, build(c, BIRD), NIGHT, {
    kind: 'talon',
    color: '#f5b83d',
    claws: c.by(undefined, DARK, DARK),
  });
  skull(c, NIGHT, { cheeks: 0.3 });
  beak(c, { color: ['#ffc93d', '#f09a28'], long: c.by(0.62, 0.95, 1.2), wide: 0.33, hook: 0.15 });
  eyes(c, 'sly', { iris: ['#a8540f', '#ffe14d'], hood: DARK, apart: 34, high: 9 });
  nape(c, LILAC, 'chevrons');
  c.mark(LILAC, HEAD, stroke([c.onHead(14, 6), c.onHead(38, 10), c.onHead(66, 20), c.onHead(92, 36)], 0.44));
  c.mark('#9480ec', TRUNK, body.bib);
  fan(c, c.onHead(0, 78), 3, 70, {
    ...PINION,
    kind: 'tuft',
    long: c.by(0.9, 1.3, 1.5),
    wide: 0.24,
    toward: [0, 1, -0.5],
    bend: [0, -0.1, -0.3],
  });
  featherWings(c, {
    root: body.back(0, 70),
    span: c.by(1.5, 2.8, 4.6),
    raise: c.by(-42, -24, 24),
    arm: NIGHT,
    rows: [
      { ...PINION, count: c.by(5, 7, 8), long: 0.58 },
      { kind: 'feather', count: 6, long: 0.32, color: [NIGHT, '#8a74e0'] },
    ],
  });
  fan(c, beside(c.spot(/^spine/, body.hips, BACKWARD), [0, -0.1, 0.1]), 5, 60, {
    ...PINION,
    long: c.by(1.1, 1.9, 2.9),
    toward: [0, -0.1, -1],
    face: UP,
    bend: [0, 0.15, 0],
  });

  const knot = mix(body.chest, c.head, c.by(0.36, 0.45, 0.55));
  c.add('neck', hoop(knot, [0, 1, 0.25], c.by(0.72, 0.7, 0.82), 0.17, SCARF, 1.3));
  fan(c, { at: add(knot, [0, 0.15, -0.8]), out: BACKWARD, bone: 'neck' }, 2, 40, {
    kind: 'ribbon',
    long: c.by(1.1, 1.9, 2.6),
    wide: 0.3,
    color: SCARF,
    toward: [0, 0.1, -1],
    face: UP,
  });
  badge(
    c,
    { at: add(knot, [0, -0.36, c.by(0.84, 0.88, 1.1)]), out: FORWARD, bone: 'neck' },
    DISC,
    0.24,
    GOLD,
  );
  if (c.stage < 2) return;

  const eclipse = afloat(c, add(c.head, [0, 1.1, -1.9]), FORWARD);
  bead(c, eclipse, [1.5, 1.5, 0.12], '#150f33', true);
  halo(c, eclipse, 1.55, 0.13, GOLD);
  collar(
    c,
    body,
    { count: 5, to: 110, high: 0.36, droop: 1 },
    { kind: 'tuft', long: 1.1, color: [NIGHT, LILAC] },
  );
};
