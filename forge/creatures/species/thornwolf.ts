// A shaggy wolf of the thickets behind a mask of wood, with brambles down its back.
import {
  above,
  all,
  bead,
  beside,
  brush,
  build,
  cheekFur,
  chestFur,
  type Design,
  ears,
  eyes,
  faceLines,
  horn,
  jagged,
  legFur,
  mantle,
  muzzle,
  nape,
  onTube,
  patch,
  quadruped,
  row,
  skull,
  spine,
  sprout,
  TRUNK,
  type V2,
  WOLF,
} from '../kit';

const FUR = '#6f7c88';
const MOSS = '#3f9a3a';
const WOOD = '#ecd3a0';
const BERRY = ['#a8142f', '#ff5f5f'];
const THORN = { kind: 'thorn', color: ['#7a4a2c', WOOD, '#fffbe6'] } as const;
const SHAG = { kind: 'leaf', color: ['#1f5a2f', MOSS, '#b4e85a'] } as const;

/**
 * Runs straight through for every stage, with no early return: growth comes from the value lists
 * and from a few stage checks. The body is made first, and the fur, brambles and tail are then
 * fitted to it.
 */
export const thornwolf: Design = (creature) => {
  const body = quadruped(
    creature,
    build(creature, WOLF, { neck: creature.by<V2>([1.15, 0.6], [0.95, 1.3], [0.5, 2.1]) }),
    FUR,
    {
      kind: 'paw',
      color: '#333c48',
      claws: WOOD,
    },
  );
  creature.headSize = creature.by(1, 1.08, 1.3);
  skull(creature, FUR);
  muzzle(creature, {
    color: WOOD,
    chin: FUR,
    long: creature.by(0.38, 0.7, 0.95),
    wide: 0.36,
    nose: '#2c1f1c',
    smile: creature.by(0.4, 0, -0.2),
    fangs: creature.by(0.05, 0.12, 0.22),
  });
  eyes(creature, 'fierce', {
    iris: ['#c9a010', '#f5ff6a'],
    white: '#241a14',
    top: creature.by(0.15, 0.25, 0.25),
    irisSize: 0.85,
    pupilSize: creature.by(0.58, 0.48, 0.42),
    size: creature.by(0.95, 1.2, 1.45),
    high: creature.by(9, 15, 20),
  });
  nape(creature, WOOD, 'stripes');
  ears(creature, {
    shape: 'pointed',
    long: 0.8,
    wide: 0.38,
    color: [FUR, '#333c48'],
    inner: '#7fc94a',
    root: 46,
    lean: 45,
  });
  // The wooden mask is an oval patch on the face cut off by a height limit, with the cut and the
  // rim roughened together. The limit is relative to the head: for a head at height 3 nothing
  // below 2.7 turns to wood.
  creature.mark(
    WOOD,
    /^head/,
    jagged(all(patch(creature.onHead(0, 18).at, [1.02, 0.75, 0.85]), above(creature.head[1] - 0.3)), 0.04),
  );
  faceLines(
    creature,
    '#c9302c',
    0.05,
    [
      [30, -11],
      [36, -15],
      [46, -15],
    ],
    [
      [8, 26],
      [10, 38],
      [18, 50],
    ],
  );
  creature.mark('#c8b592', TRUNK, body.bib);
  cheekFur(creature, 3, creature.by(0.34, 0.5, 0.65), FUR);
  chestFur(creature, body, '#c9b08a');
  // Stage 0 is skipped, so leg fur starts with the second value, 0.7.
  if (creature.stage > 0) legFur(creature, creature.by(0, 0.7, 1.1), MOSS);
  creature.bearing = { jaw: creature.by(0, 0, 0.4) };
  // Two lists set the layout, positions along the back and angles down the side. They need not be
  // equally long: the last stage pairs three positions with four angles. More angles bring the
  // shag further down the flank, from 45 degrees to 92.
  mantle(
    creature,
    body,
    creature.by([0.5, 0.9], [-0.1, 0.25, 0.6], [-0.2, 0.1, 0.4]),
    creature.by([0, 45], [0, 38, 72], [0, 32, 62, 92]),
    { ...SHAG, long: creature.by(0.7, 1.15, 1.8) },
  );
  // The number of thorns rises from 2 to 4 to 5 while the row starts ever closer to the front,
  // from 0.6 to -0.1. The end stays at 1.05, so the brambles spread forward along the spine with
  // age.
  row(
    creature,
    spine(body, creature.by(2, 4, 5), creature.by(0.6, 0.05, -0.1), 1.05),
    { ...THORN, long: creature.by(0.75, 1.3, 2.1), wide: creature.by(0.17, 0.24, 0.36), bend: [0, 0, -0.35] },
    0.2,
  );
  // Both berry spots receive the same offset, which lifts them out of the shag that covers the
  // back from stage 1 on.
  if (creature.stage > 0)
    bead(
      creature,
      [body.back(-0.1, 50), body.back(0.3, 22)].map((spot) => beside(spot, [0.2, 0.3, 0.1])),
      creature.by(0, 0.15, 0.22),
      BERRY,
    );
  // The tail's tube is kept so that the thorns can be set along it. They stay between 0.35 and
  // 0.75 of its length, clear of the root and the very tip.
  const tube = brush(creature, body, {
    way: 'level',
    long: creature.by(1.6, 2.4, 3.2),
    wide: creature.by(0.36, 0.48, 0.7),
    color: FUR,
    tip: [0.5, [MOSS, '#7fc94a'], 0.07],
  });
  sprout(creature, onTube(tube, 3, 0.35, 0.75), { ...THORN, long: creature.by(0.3, 0.5, 0.8) });
  // Uses the bramble colours directly, so horns and thorns stay alike if the palette changes. The
  // last way point bends forward, and the ridges go from none to 3 to 5.
  horn(creature, creature.onHead(50, 52), {
    way: [
      [0.2, 0.4, -0.05],
      [0.55, 0.7, 0.1],
      [0.5, 1.15, 0.5],
    ],
    size: creature.by(0.4, 0.9, 1.8),
    radius: creature.by(0.13, 0.19, 0.3),
    ridges: creature.by(0, 3, 5),
    color: THORN.color,
  });
};
