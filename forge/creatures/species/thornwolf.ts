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

const FUR = '#7f6a58';
const MOSS = '#2f7a3f';
const WOOD = '#ecd3a0';
const BERRY = ['#a8142f', '#ff5f5f'];
const THORN = { kind: 'thorn', color: ['#7a4a2c', WOOD, '#fffbe6'] } as const;
const SHAG = { kind: 'leaf', color: ['#17482f', MOSS, '#7fc94a'] } as const;

export const thornwolf: Design = (c) => {
  const body = quadruped(c, build(c, WOLF, { neck: c.by<V2>([1.15, 0.6], [0.95, 1.3], [0.5, 2.1]) }), FUR, {
    kind: 'paw',
    color: '#3f3028',
    claws: WOOD,
  });
  skull(c, FUR);
  muzzle(c, {
    color: WOOD,
    chin: FUR,
    long: c.by(0.38, 0.7, 0.95),
    wide: 0.36,
    nose: '#2c1f1c',
    smile: c.by(0.4, 0, -0.2),
    fangs: c.by(0.05, 0.12, 0.22),
  });
  eyes(c, 'fierce', {
    iris: ['#c9a010', '#f5ff6a'],
    white: '#241a14',
    top: c.by(0.15, 0.25, 0.25),
    irisSize: 0.85,
    pupilSize: c.by(0.58, 0.48, 0.42),
    size: 0.9,
    high: 9,
  });
  nape(c, WOOD, 'stripes');
  ears(c, {
    shape: 'pointed',
    long: 0.8,
    wide: 0.38,
    color: [FUR, '#3f3028'],
    inner: '#7fc94a',
    root: 46,
    lean: 45,
  });
  c.mark(
    WOOD,
    /^head/,
    jagged(all(patch(c.onHead(0, 18).at, [1.02, 0.75, 0.85]), above(c.head[1] - 0.3)), 0.04),
  );
  faceLines(
    c,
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
  c.mark('#a88f6f', TRUNK, body.bib);
  cheekFur(c, 3, c.by(0.34, 0.5, 0.65), FUR);
  chestFur(c, body, '#c9b08a');
  if (c.stage > 0) legFur(c, c.by(0, 0.7, 1.1), MOSS);
  c.bearing = { jaw: c.by(0, 0, 0.4) };
  mantle(
    c,
    body,
    c.by([0.5, 0.9], [-0.1, 0.25, 0.6], [-0.2, 0.1, 0.4]),
    c.by([0, 45], [0, 38, 72], [0, 32, 62, 92]),
    { ...SHAG, long: c.by(0.7, 1.15, 1.8) },
  );
  row(
    c,
    spine(body, c.by(2, 4, 5), c.by(0.6, 0.05, -0.1), 1.05),
    { ...THORN, long: c.by(0.75, 1.3, 2.1), wide: c.by(0.17, 0.24, 0.36), bend: [0, 0, -0.35] },
    0.2,
  );
  if (c.stage > 0)
    bead(
      c,
      [body.back(-0.1, 50), body.back(0.3, 22)].map((spot) => beside(spot, [0.2, 0.3, 0.1])),
      c.by(0, 0.15, 0.22),
      BERRY,
    );
  const tube = brush(c, body, {
    way: 'level',
    long: c.by(1.6, 2.4, 3.2),
    wide: c.by(0.36, 0.48, 0.7),
    color: FUR,
    tip: [0.5, [MOSS, '#7fc94a'], 0.07],
  });
  sprout(c, onTube(tube, 3, 0.35, 0.75), { ...THORN, long: c.by(0.3, 0.5, 0.8) });
  horn(c, c.onHead(50, 52), {
    way: [
      [0.2, 0.4, -0.05],
      [0.55, 0.7, 0.1],
      [0.5, 1.15, 0.5],
    ],
    size: c.by(0.4, 0.9, 1.8),
    radius: c.by(0.13, 0.19, 0.3),
    ridges: c.by(0, 3, 5),
    color: THORN.color,
  });
};
