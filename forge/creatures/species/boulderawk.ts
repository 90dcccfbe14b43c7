// A stout hawk that hatched from a stone and kept the shell for a helmet; its wings are slabs.
import {
  add,
  all,
  BACKWARD,
  BIRD,
  beak,
  beside,
  biped,
  build,
  collar,
  type Design,
  eyes,
  fan,
  featherWings,
  midline,
  rocks,
  row,
  skull,
  spine,
  stripes,
  TRUNK,
  UP,
  type V2,
  type V3,
} from '../kit';

const SAND = '#d9a05f';
const UMBER = '#7a4a2c';
const CREAM = '#fff0d0';
const GRANITE = '#7f8fb8';
/**
 * Wings, tail and the rocks on the back share this. Its middle color is the granite of the helmet,
 * so the stone parts match.
 */
const SLAB = { kind: 'slab', color: ['#46507c', GRANITE, '#e4ecff'] } as const;

export const boulderawk: Design = (creature) => {
  // The type arguments fix how many numbers each measure holds: two for the neck, three for the
  // legs. Throat and energy do not change with age.
  const frame = build(creature, BIRD, {
    chest: creature.by(0.8, 1.4, 1.85),
    hips: creature.by(0.9, 1.2, 1.4),
    height: creature.by(1.1, 1.6, 2.3),
    throat: 0.8,
    neck: creature.by<V2>([1, 0.1], [1.3, 0.35], [1.6, 0.8]),
    legs: creature.by<V3>([0.36, 0.15, 0.3], [0.55, 0.2, 0.42], [0.85, 0.32, 0.66]),
    stance: creature.by(0.45, 0.65, 1.05),
    energy: 0.7,
  });
  const body = biped(creature, frame, UMBER, { kind: 'talon', color: '#f0b02e', claws: '#4a4452' });
  skull(creature, CREAM, { cheeks: 0.4 });
  beak(creature, {
    color: ['#ffc933', '#f0a020', '#7a4a2c'],
    long: creature.by(0.52, 0.8, 1),
    wide: creature.by(0.34, 0.4, 0.44),
    hook: creature.by(0.28, 0.45, 0.6),
  });
  eyes(creature, 'fierce', {
    iris: ['#5a2c10', '#d98a2a'],
    top: 0.3,
    slant: creature.by(0.05, 0.25, 0.35),
    irisSize: 0.8,
    apart: 38,
    high: creature.by(8, 17, 21),
    size: creature.by(1, 1.25, 1.5),
  });
  // Sits above and slightly behind the middle of the head, and is far wider than it is tall. The
  // island name is what the mark below finds with its pattern, so the two must be renamed
  // together.
  creature.boulder('crown', add(creature.head, [0, 0.64, -0.3]), [1.15, 0.5, 0.95], GRANITE, {
    island: 'helmet',
  });
  creature.hatLift = 0.2;
  creature.mark('#d4d0cc', /helmet/, midline(0.2));
  // Two crystals at the back of the head, shifted up and backward from its surface. The youngest
  // has none, which makes the leading 0 of the length a filler.
  if (creature.stage > 0)
    row(
      creature,
      [135, 165].map((degrees) => beside(creature.onHead(0, degrees), [0, 0.1, -0.2])),
      {
        kind: 'crystal',
        long: creature.by(0, 0.75, 1.3),
        wide: 0.28,
        color: ['#c9581c', '#ffc24a'],
        comb: [0, -0.2, -0.8],
      },
      0,
    );
  creature.mark(SAND, TRUNK, body.bib);
  // Painted after the sand and held to the same bib, so the bands lie on the sand without spilling
  // over the darker body.
  creature.mark(UMBER, TRUNK, all(body.bib, stripes([-0.5, 1, 0], 0.5, 0.25)));
  collar(
    creature,
    body,
    { count: 7, high: creature.by(0.45, 0.55, 0.66), droop: 1.2 },
    { kind: 'tuft', long: creature.by(0.42, 0.7, 1.1), color: CREAM },
  );
  // The raise is negative for the first two stages and positive at the last, so the wings hang
  // until the bird is grown and are lifted then.
  featherWings(creature, {
    root: body.back(0.05, 78),
    span: creature.by(1.4, 2.3, 4),
    raise: creature.by(-45, -64, 26),
    back: 12,
    arm: UMBER,
    rows: [
      { ...SLAB, count: creature.by(3, 5, 6), long: 0.62, wide: 0.125, thick: 0.3 },
      { kind: 'petal', count: 5, long: 0.3, wide: 0.1, thick: 0.5, color: [UMBER, SAND] },
    ],
  });
  fan(creature, creature.spot(/^spine/, body.hips, BACKWARD), 3, 55, {
    ...SLAB,
    long: creature.by(0.9, 1.5, 2.3),
    toward: [0, -0.1, -1],
    face: UP,
  });
  // Here a list of spots shares one size taken from the girth; the next line passes a single spot
  // with a size for each direction.
  rocks(creature, spine(body, 2, 0.1, 0.8), body.girth * 0.45, SLAB.color);
  if (creature.stage === 2) rocks(creature, body.back(-0.35, 72), [0.95, 0.7, 0.85], SLAB.color);
};
