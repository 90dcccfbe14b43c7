// A fennec with soot on its nose and a tail like an autumn wood on fire.
import {
  add,
  afloat,
  any,
  type Bearing,
  bead,
  below,
  brush,
  build,
  bunch,
  cheekFur,
  chestFur,
  collar,
  type Design,
  dots,
  ears,
  eyes,
  FORWARD,
  FOX,
  faceLines,
  HEAD,
  jagged,
  LEGS,
  mix,
  muzzle,
  nape,
  onTube,
  patch,
  quadruped,
  skull,
  sprout,
  TORSO,
  TRUNK,
  UP,
  type V2,
} from '../kit';

const RUST = '#e0482c';
const SOOT = '#3a2630';
const CREAM = '#ffe9c9';
const WISP = { kind: 'flame', color: ['#ffd23c', '#9ce83c'], core: '#fffbd0' } as const;
const MAPLE = {
  kind: 'leaf',
  color: ['#b8202a', '#ff7a24', '#ffe14d'],
  core: '#ffc23c',
  glow: true,
} as const;

export const cinderfox: Design = (creature) => {
  const body = quadruped(
    creature,
    build(creature, FOX, {
      height: creature.by(0.95, 1.6, 2.4),
      neck: creature.by<V2>([1.15, 0.4], [1.35, 0.75], [1.6, 1.2]),
      stance: creature.by(0.34, 0.45, 0.8),
    }),
    RUST,
    { kind: 'paw', color: SOOT },
  );
  skull(creature, RUST);
  muzzle(creature, {
    color: CREAM,
    long: creature.by(0.26, 0.48, 0.66),
    wide: 0.23,
    nose: SOOT,
    noseSize: 0.1,
    smile: 1.2,
  });
  eyes(creature, 'merry', { iris: ['#2c5a14', '#b8f04a'], ageing: 1.1, flick: 0.08 });
  nape(creature, CREAM, 'stripes');
  cheekFur(creature, 2, creature.by(0.25, 0.4, 0.5), CREAM);
  if (creature.stage === 0) chestFur(creature, body, CREAM);
  creature.bearing = creature.by<Bearing>({ tilt: -9 }, { wave: 0.5 }, { pitch: 3, nod: -4 });
  const ear = ears(creature, {
    shape: 'leaf',
    long: creature.by(1.6, 1.9, 2.2),
    wide: creature.by(0.62, 0.66, 0.7),
    color: [RUST, RUST, SOOT],
    inner: ['#ff9a24', CREAM],
    root: 52,
    lean: 52,
  });
  creature.mark(CREAM, HEAD, any(below(creature.head[1] - 0.36), dots([creature.onHead(22, 36)], 0.12)));
  faceLines(
    creature,
    SOOT,
    0.045,
    [
      [46, -14],
      [56, -11],
      [68, -6],
    ],
    [
      [46, -24],
      [56, -23],
      [68, -20],
    ],
  );
  creature.mark(CREAM, TRUNK, body.bib);
  creature.mark(SOOT, LEGS, jagged(below(creature.by(0.5, 0.9, 1.4)), 0.08));
  creature.mark(
    SOOT,
    TORSO,
    jagged(patch(body.back(0.6).at, [body.girth * 0.7, body.girth * 0.6, body.girth * 1.5]), 0.07),
  );
  const tube = brush(creature, body, {
    way: 'raised',
    long: creature.by(1.7, 2.5, 3.4),
    wide: creature.by(0.42, 0.55, 0.75),
    color: [SOOT, RUST],
  });
  for (const share of [0.4, 0.68])
    bunch(
      creature,
      {
        ...onTube(tube, 1, share, share)[0],
        at: mix(tube.path[1], tube.path[3], share),
        out: [0, 1, -0.7 + share * 0.6],
      },
      5,
      42,
      { ...MAPLE, long: creature.by(1.15, 1.7, 2.6) },
    );
  sprout(creature, creature.onHead(0, 68), {
    kind: 'leaf',
    long: 0.6,
    color: ['#2c8f3e', '#9ce83c'],
    comb: [0.3, 0, 0.3],
  });
  if (creature.stage === 0) return;

  collar(creature, body, { count: 5, high: 0.45 }, { ...MAPLE, long: creature.by(0, 0.8, 1.5) });
  const wisp = afloat(creature, add(body.chest, [creature.by(0, 1.8, 2.6), creature.by(0, 0.1, 0.5), 0.9]));
  bead(creature, wisp, 0.26, WISP.color, true);
  bunch(creature, wisp, 2, 25, { ...WISP, long: creature.by(0, 0.9, 1.2), face: FORWARD });
  if (creature.stage === 2) bunch(creature, ear, 2, 30, { ...MAPLE, kind: 'flame', long: 1.1, toward: UP });
};
