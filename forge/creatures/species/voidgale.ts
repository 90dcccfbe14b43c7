// A masked thing in the shape of a bird, with a hole to somewhere else where its heart should be.
import {
  add,
  afloat,
  any,
  BACKWARD,
  BIRD,
  beak,
  beside,
  biped,
  build,
  collar,
  type Design,
  DIAMOND,
  dots,
  edgeOf,
  emblem,
  eyes,
  FORWARD,
  fan,
  featherWings,
  HEAD,
  halo,
  horn,
  nape,
  type Spot,
  skull,
  sprout,
  stroke,
  TRUNK,
  UP,
  type V2,
} from '../kit';

/**
 * Builds the voidgale on two legs, then adds the masked head, the hole in the chest, wings, ribbon
 * tail and shards. The body returned by biped gives the chest, hips, girth and back points that
 * most later parts hang on. One local helper makes each set of wings, so both sets share their
 * feathers and differ only in root, span and raise. Stage 1 adds the collar; stage 2 adds the
 * second wings, the halo behind the head and the lances on the back.
 */
const ABYSS = '#252f6b';
const INDIGO = '#3444a8';
const CYAN = '#4ff0ff';
const MASK = '#f4f7ff';
/**
 * Used for the long wing feathers and the back lances, which add their own sizes after the spread.
 */
const LANCE = { kind: 'shard', color: [ABYSS, INDIGO, CYAN], glow: true } as const;

export const voidgale: Design = (creature) => {
  const body = biped(
    creature,
    build(creature, BIRD, {
      hips: creature.by(0.75, 0.72, 0.85),
      height: creature.by(1.15, 2, 2.9),
      trunk: creature.by<V2>([0.4, 0], [0.95, 0.15], [1.5, 0.2]),
    }),
    ABYSS,
    { kind: 'talon', color: INDIGO, claws: CYAN },
  );
  skull(creature, ABYSS, { cheeks: 0 });
  beak(creature, {
    color: [MASK, '#9cb0e8'],
    long: creature.by(0.4, 0.65, 0.85),
    wide: 0.24,
    hook: 0.32,
    high: -20,
  });
  eyes(creature, 'glowing', {
    iris: ['#141a4a', '#1f6fd0'],
    core: CYAN,
    pupil: 'slit',
    pupilSize: 0.42,
    irisSize: 1.3,
    ink: '#0c1030',
    almond: 0.9,
    tilt: 30,
    wide: 0.4,
    tall: 0.27,
    flick: 0.14,
    apart: 30,
    high: 6,
    ageing: 0.6,
  });
  nape(creature, CYAN, 'stripes');
  // The stroke climbs from beside the beak, past the eye, to a point close to the horn's root at
  // 62, 48. The horn starts in the same white, so mask and horn read as one piece.
  creature.mark(
    MASK,
    HEAD,
    any(
      stroke(
        [creature.onHead(4, -18), creature.onHead(28, 4), creature.onHead(48, 30), creature.onHead(66, 52)],
        0.56,
        0.05,
      ),
    ),
  );
  creature.shine(CYAN, HEAD, emblem(creature.onHead(0, 46), DIAMOND, 0.24));
  horn(creature, creature.onHead(62, 48), {
    way: [
      [0.35, 0.35, -0.1],
      [0.5, 0.9, -0.3],
      [0.3, 1.4, -0.4],
    ],
    size: creature.by(0.65, 1.1, 1.5),
    radius: 0.24,
    thick: 0.4,
    color: [MASK, MASK, CYAN],
  });
  // The ring and the dark disc both use this spot and the same radius, 0.42 of the girth, so the
  // ring sits on the rim of the hole. Change one radius and the rim comes away from the dark.
  const heart = beside(creature.spot(/^spine/, body.chest, [0, -0.25, 1]), [0, 0, 0.02]);
  halo(creature, heart, body.girth * 0.42, 0.075, ['#ffffff', CYAN]);
  creature.shine('#05061a', TRUNK, dots([heart], body.girth * 0.42));
  // Only the edge of the dot is lit, which leaves a thin ring on the back, a little wider than the
  // hole in front.
  creature.shine(CYAN, TRUNK, edgeOf(dots([body.back(0.3)], body.girth * 0.45), 0.07));
  // The long row has four shards at stage 0 and six later; the short row has four at every stage.
  const wing = (root: Spot, span: number, raise: number): void =>
    featherWings(creature, {
      root,
      span,
      raise,
      arm: ABYSS,
      rows: [
        { ...LANCE, count: creature.by(4, 6, 6), long: 0.72, wide: 0.11 },
        { kind: 'shard', count: 4, long: 0.3, wide: 0.09, color: [ABYSS, MASK] },
      ],
    });
  wing(body.back(0, 62), creature.by(1.7, 3.1, 4.7), creature.by(-25, 10, 38));
  // The lower pair is shorter than the main one, 3.8 against 4.7, and slopes down at -22 where the
  // other rises at 38, so the two do not cover each other.
  if (creature.stage === 2) wing(body.back(0.45, 55), 3.8, -22);
  fan(creature, creature.spot(/^spine/, body.hips, BACKWARD), 2, 36, {
    kind: 'ribbon',
    long: creature.by(1.6, 2.8, 4),
    wide: 0.26,
    color: [ABYSS, INDIGO, CYAN],
    glow: true,
    toward: [0, -0.1, -1],
    face: UP,
    bend: [0, 0.3, 0],
  });
  if (creature.stage === 2)
    halo(creature, afloat(creature, add(creature.head, [0, 0.3, -1.6]), FORWARD), 2.1, 0.12, [
      '#ffffff',
      CYAN,
    ]);
  // The first two stages have empty lists, so the loop does nothing for them and its sizes can be
  // plain numbers. Each lance asks for its back point twice with the same arguments, so that it
  // faces straight out from where it stands.
  for (const around of creature.by([], [], [20, 70, 120, 160])) {
    sprout(creature, body.back(0.8, around), {
      ...LANCE,
      long: 2.3,
      wide: 0.45,
      comb: [0, -2, 0],
      face: body.back(0.8, around).out,
    });
  }
  if (creature.stage > 0)
    collar(
      creature,
      body,
      { count: 4, from: 50, high: 0.5, droop: 0.1 },
      { kind: 'shard', long: creature.by(0, 0.7, 1.1), color: [INDIGO, MASK] },
    );
};
