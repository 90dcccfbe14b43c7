// A long, low ghost of a newt under a skull that is too big for it, fading into wisps at the tail.
import {
  all,
  any,
  below,
  build,
  bunch,
  type Design,
  endOf,
  eyes,
  FORWARD,
  faceLines,
  facing,
  fan,
  featherWings,
  horn,
  jagged,
  LIZARD,
  midline,
  muzzle,
  quadruped,
  row,
  skull,
  spine,
  stripes,
  TAIL,
  TRUNK,
  tail,
  tigerStripes,
  UP,
  type V2,
  type V3,
} from '../kit';

/**
 * Builds a low four-legged body with a bone-coloured skull, then a tail whose tube carries the
 * glow and the wisps at its end. The frame is used twice: it shapes the body, and its hips set how
 * thick the tail starts. Horns begin with the second stage. The last stage goes on to add a ridge
 * of wisps and wings with wisps for feathers.
 */
const TEAL = '#1f5f6b';
const BONE = '#f4f0dc';
const GHOST = '#5fffc9';
/**
 * Ear fans, tail end, ridge and wings all spread this flame, so a change of colour here reaches
 * all four.
 */
const WISP = { kind: 'flame', color: ['#1f9c9c', GHOST], core: '#e6fff7' } as const;

export const phantomfang: Design = (creature) => {
  const frame = build(creature, LIZARD, {
    chest: creature.by(0.5, 0.62, 0.9),
    hips: creature.by(0.48, 0.58, 0.8),
    length: creature.by(1.3, 2.4, 3.4),
    neck: creature.by<V2>([1.2, 0.5], [2.1, 0.6], [3.2, 0.8]),
    throat: creature.by(0.42, 0.48, 0.62),
    legs: creature.by<V3>([0.2, 0.15, 0.22], [0.27, 0.19, 0.27], [0.45, 0.3, 0.42]),
    stance: creature.by(0.65, 0.9, 1.4),
  });
  const body = quadruped(creature, frame, TEAL, { kind: 'paw', color: TEAL, claws: BONE });
  skull(creature, BONE, { cheeks: 0.3 });
  muzzle(creature, {
    color: BONE,
    chin: TEAL,
    long: creature.by(0.3, 0.6, 0.85),
    wide: 0.42,
    fangs: creature.by(0.26, 0.48, 0.75),
    lip: '#143a44',
    smile: 0.4,
  });
  eyes(creature, 'round', {
    iris: ['#1fb890', '#8fffd8'],
    white: '#0f2630',
    ink: '#0f2630',
    irisSize: 0.68,
    pupil: 'slit',
    pupilSize: 0.55,
    tilt: -14,
    size: 1.08,
    apart: 33,
    high: 8,
    ageing: 1.5,
  });
  // The skull is bone all over, so the coat colour is brought back on the side that faces
  // backwards and slightly down, which leaves the face as a mask.
  creature.mark(TEAL, /^head/, jagged(facing([0, -0.4, -1], 0.1), 0.12));
  faceLines(creature, '#143a44', 0.03, [
    [8, 66],
    [20, 56],
    [10, 47],
    [17, 38],
  ]);
  fan(creature, creature.onHead(105, 15), 3, 75, {
    ...WISP,
    long: creature.by(0.9, 1.3, 1.9),
    wide: creature.by(0.2, 0.25, 0.34),
    toward: [1, 0.45, -0.4],
    bend: [0, 0.25, 0],
  });
  if (creature.stage > 0)
    horn(creature, creature.onHead(110, 55), {
      way: [
        [0.1, 0.3, -0.4],
        [0.15, 0.4, -1],
      ],
      size: creature.by(0, 1, 1.8),
      radius: 0.24,
      color: BONE,
    });
  // The radii shrink with the hips and end at a fixed 0.16. In the last stage, hips of 0.8 give
  // 0.64, 0.48, 0.32 and 0.16, an even taper; smaller hips taper less evenly.
  const tube = tail(
    creature,
    body,
    'hooked',
    creature.by(2.2, 3.4, 4.8),
    [frame.hips * 0.8, frame.hips * 0.6, frame.hips * 0.4, 0.16],
    TEAL,
  );
  // A point must pass all three tests: lie on a stripe or the middle line, face upwards, and stay
  // below a height of 1.3 girths above the chest. The last test keeps the bone pattern from
  // climbing the neck.
  creature.mark(
    BONE,
    TRUNK,
    all(
      any(tigerStripes(creature.by(0.5, 0.6, 0.8), 0.4), midline(0.1)),
      facing(UP, 0.05),
      below(body.chest[1] + body.girth * 1.3),
    ),
  );
  creature.mark('#7fc9c0', /neck/, all(facing(FORWARD, 0.6), stripes(UP, 0.4, 0.7)));
  // Blush and glow measure along the same tube, at 0.4 and 0.72, so they keep their spacing when
  // the tail changes length.
  creature.blush('#2fc9a8', TAIL, endOf(tube, 0.4), 0.6);
  creature.shine(GHOST, TAIL, jagged(endOf(tube, 0.72), 0.1));
  bunch(creature, tube.end, 3, 35, { ...WISP, long: creature.by(0.9, 1.3, 1.9), toward: [0, 1, -0.3] });
  if (creature.stage < 2) return;
  row(creature, spine(body, 4, 0.25, 1), { ...WISP, long: 1.5, bend: [0, 0, -0.3] });
  featherWings(creature, {
    root: body.back(0.15, 50),
    span: 3.8,
    raise: 12,
    arm: BONE,
    rows: [{ ...WISP, count: 5, long: 0.62, wide: 0.09 }],
  });
};
