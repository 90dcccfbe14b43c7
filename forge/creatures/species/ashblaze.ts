// A sabre-toothed tiger, white as ash, whose stripes are still burning.
import {
  above,
  all,
  any,
  below,
  build,
  bunch,
  cheekFur,
  type Design,
  ears,
  either,
  eyes,
  faceLines,
  facing,
  fan,
  HEAD,
  jagged,
  LEGS,
  LION,
  legFur,
  muzzle,
  nape,
  not,
  quadruped,
  rings,
  row,
  SIDEWAYS,
  skull,
  spine,
  stroke,
  TAIL,
  TRUNK,
  tail,
  tigerStripes,
  UP,
  type V2,
} from '../kit';

const ASH = '#f7f0e8';
const COAL = '#30242c';
const BLAZE = '#ff4a24';
/**
 * The middle color is BLAZE, which also paints the nose, the face lines and the glow in the
 * stripes, so changing it shifts them along with the flames.
 */
const FIRE = { kind: 'flame', color: ['#b8142a', BLAZE, '#ff9a24'], core: '#ffd23c' } as const;

export const ashblaze: Design = (creature) => {
  const frame = build(creature, LION, {
    chest: creature.by(0.72, 1.02, 1.55),
    slope: creature.by(0.1, 0.35, 0.7),
    neck: creature.by<V2>([1.1, 0.65], [0.9, 1.3], [0.45, 2]),
    throat: creature.by(0.55, 0.68, 0.9),
    length: creature.by(1.05, 1.9, 2.7),
    stance: creature.by(0.5, 0.75, 1.35),
  });
  const body = quadruped(creature, frame, ASH, { kind: 'paw', color: COAL, claws: '#ff9a24' });
  skull(creature, ASH, { cheeks: 0.9 });
  muzzle(creature, {
    color: '#ffffff',
    long: creature.by(0.2, 0.34, 0.48),
    wide: 0.44,
    nose: BLAZE,
    fangs: creature.by(0.22, 0.5, 0.85),
  });
  eyes(creature, 'fierce', {
    iris: ['#b8142a', '#ff8a24'],
    top: creature.by(0.12, 0.25, 0.27),
    irisSize: 0.82,
    lash: 0.08,
    flick: 0.16,
  });
  nape(creature, COAL, 'chevrons');
  ears(creature, { shape: 'round', long: 0.45, wide: 0.32, color: COAL, inner: BLAZE, root: 50 });
  cheekFur(creature, 3, creature.by(0.3, 0.48, 0.65), ASH);
  if (creature.stage > 0) legFur(creature, creature.by(0, 0.6, 1), COAL);
  creature.bearing = { jaw: creature.by(0, 0, 0.8), nod: -3 };
  // Three bars up the forehead, each starting on the middle line and running out to one side. A
  // height of 54 gives the points (0, 54), (16.2, 57) and (37.8, 56). The headings grow with the
  // height because circles round a head narrow towards the crown; a fixed span would make the top
  // bar much the shortest.
  creature.mark(
    COAL,
    HEAD,
    any(
      ...[38, 54, 70].map((high) =>
        stroke(
          [
            creature.onHead(0, high),
            creature.onHead(high * 0.3, high + 3),
            creature.onHead(high * 0.7, high + 2),
          ],
          0.075,
        ),
      ),
    ),
  );
  faceLines(
    creature,
    BLAZE,
    0.055,
    [
      [52, -6],
      [64, -3],
      [78, 3],
    ],
    [
      [50, -19],
      [62, -18],
      [76, -14],
    ],
  );
  // Kept because the rings below need the whole tube and the flames need its end. The three radii
  // scale together: the last stage gets 0.3, 0.255 and 0.27.
  const tube = tail(
    creature,
    body,
    creature.by('level', 'raised', 'level'),
    creature.by(1.7, 2.4, 3.2),
    [0.2, 0.17, 0.18].map((radius) => radius * creature.by(1, 1.1, 1.5)),
    ASH,
  );
  // Shared by the coal stripes and the glow inside them. With different periods the glow would
  // drift off the coal.
  const period = creature.by(0.55, 0.7, 0.95);
  const flanks = all(not(body.bib), above(body.hips[1] * 0.6));
  creature.mark(COAL, either(TRUNK, LEGS), all(tigerStripes(period, 0.9), flanks));
  // The same stripes again, at width 0.42 against 0.9, so coal is left showing on both sides of
  // the glow. The extra facing test keeps the fire to surfaces that look upward.
  creature.shine(BLAZE, either(TRUNK, LEGS), all(tigerStripes(period, 0.42), flanks, facing(UP, 0.1)));
  creature.mark(COAL, TAIL, rings(tube, 4, 0.5));
  creature.mark(COAL, LEGS, jagged(below(creature.by(0.45, 0.7, 1.1)), 0.1));
  bunch(creature, tube.end, 3, 30, { ...FIRE, long: creature.by(0.8, 1.1, 1.6), toward: [0, 1, -0.3] });
  // The guard makes the leading zeros here mere fillers: the youngest stage has no flames along
  // its spine.
  if (creature.stage > 0)
    row(
      creature,
      spine(body, creature.by(0, 3, 5), -0.1, creature.by(0, 0.5, 0.9)),
      { ...FIRE, long: creature.by(0, 1.2, 2.2), bend: [0, 0, -0.35] },
      0.15,
    );
  if (creature.stage === 2)
    fan(creature, body.back(0, 55), 3, 50, { ...FIRE, long: 1.8, toward: [0.7, 1, -0.4], face: SIDEWAYS });
};
