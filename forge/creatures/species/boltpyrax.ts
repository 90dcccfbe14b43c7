// A thunderbird whose every feather is a bolt, and who is always slightly ruffled about it.
import {
  all,
  BACKWARD,
  BIRD,
  BOLT,
  beak,
  below,
  biped,
  build,
  collar,
  cuff,
  type Design,
  emblem,
  eyes,
  FORWARD,
  facing,
  fan,
  featherWings,
  HEAD,
  jagged,
  nape,
  skull,
  sprout,
  stripes,
  TRUNK,
  type V2,
} from '../kit';

const BLUE = '#2f7ff0';
const NAVY = '#1c2f80';
const YELLOW = '#ffe033';
/**
 * Spread into the crest, the long wing feathers and the tail, while the cuff takes only its
 * colors.
 */
const STRIKE = { kind: 'bolt', color: ['#ff8a1c', '#ffc928', '#fff06a'], glow: true } as const;

export const boltpyrax: Design = (creature) => {
  const frame = build(creature, BIRD, {
    height: creature.by(1.3, 2, 2.6),
    trunk: creature.by<V2>([0.25, 0.15], [0.45, 0.7], [1.1, 0.8]),
    hips: creature.by(0.72, 0.72, 0.95),
  });
  const body = biped(creature, frame, BLUE, { kind: 'talon', color: '#ff7a2a', claws: NAVY });
  skull(creature, BLUE, { cheeks: 0.2 });
  beak(creature, {
    color: ['#ff7a2a', '#e8401c'],
    long: creature.by(0.65, 1.25, 1.6),
    wide: 0.25,
    hook: 0.02,
  });
  eyes(creature, 'fierce', { iris: ['#e8401c', '#ffb82e'], top: 0.16, size: 1.08, apart: 34, high: 8 });
  nape(creature, YELLOW, 'chevrons');
  // The beak opens only at the last stage, and the head is pitched only at the middle one.
  creature.bearing = { jaw: creature.by(0, 0, 0.5), pitch: creature.by(0, 5, 0) };
  // The ragged edge is put round the two tests combined, so it follows the limit at the sides as
  // well as the one above.
  creature.mark(YELLOW, HEAD, jagged(all(below(creature.head[1] - 0.3), facing(FORWARD, -0.2)), 0.08, 0.5));
  creature.mark(YELLOW, TRUNK, body.bib);
  // Comes after the yellow and uses the same bib as its limit, so the slanting bands lie on the
  // yellow and stop where it stops.
  creature.mark(NAVY, TRUNK, all(body.bib, stripes([-0.7, 1, 0], 0.75, 0.22)));
  // Sized by the girth, so the bolt keeps its proportion to the back at each stage.
  creature.mark(YELLOW, TRUNK, emblem(body.back(0.4), BOLT, body.girth * 0.8));
  fan(creature, creature.onHead(0, 75), creature.by(1, 3, 3), 70, {
    ...STRIKE,
    long: creature.by(1.2, 1.6, 2.1),
    wide: 0.24,
    toward: [0, 1, -0.25],
  });
  // Two rows on one arm: long bolts, and shorter shards in the blues of the body. Feather lengths
  // stay the same through the stages; growth comes from the span and the counts.
  featherWings(creature, {
    root: body.back(0, 65),
    span: creature.by(1.5, 2.7, 4.7),
    raise: creature.by(0, 4, 26),
    arm: NAVY,
    rows: [
      { ...STRIKE, count: creature.by(3, 4, 5), long: 0.78, wide: 0.1, thick: 0.25 },
      { kind: 'shard', count: creature.by(4, 6, 7), long: 0.36, color: [NAVY, BLUE, '#8fd8ff'] },
    ],
  });
  // The tail starts from a spot sought from the hips backward on the spine, so it follows the hips
  // when the frame changes.
  fan(creature, creature.spot(/^spine/, body.hips, BACKWARD), creature.by(1, 2, 3), 45, {
    ...STRIKE,
    long: creature.by(1.5, 2.6, 3.8),
    toward: [0, 0.25, -1],
    face: [0.5, 1, 0],
  });
  if (creature.stage < 2) return;
  collar(
    creature,
    body,
    { count: 6, high: 0.55, droop: 0.4 },
    { kind: 'shard', long: 1.2, color: [BLUE, '#e6f6ff'] },
  );
  sprout(creature, creature.onHead(42, 34), {
    kind: 'shard',
    long: 1.5,
    wide: 0.24,
    color: [NAVY, '#8fd8ff'],
    toward: [0.8, 0.7, -0.3],
  });
  cuff(creature, 'shin_L', 'foot_L', 0.3, STRIKE.color);
};
