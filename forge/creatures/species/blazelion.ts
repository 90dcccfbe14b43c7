// A lion whose mane is fire: a cub with one tuft, a youth ablaze, a king who wears the sun.
import {
  above,
  aim,
  all,
  BACKWARD,
  type Bearing,
  badge,
  below,
  beside,
  brows,
  build,
  bunch,
  chestFur,
  collar,
  type Design,
  DIAMOND,
  dots,
  ears,
  either,
  eyes,
  FORWARD,
  facing,
  fan,
  HEAD,
  halo,
  jagged,
  LEGS,
  LION,
  mane,
  muzzle,
  nape,
  not,
  onLimb,
  patch,
  quadruped,
  row,
  skull,
  spine,
  sprout,
  TRUNK,
  tail,
  tigerStripes,
  UP,
} from '../kit';

const FUR = '#ffa133';
const RUST = '#d9452b';
const CREAM = '#fff1d4';
const GOLD = ['#e8901c', '#ffe27a', '#ffc93c'];
const FIRE = { kind: 'flame', color: ['#f5401c', '#ff6f1f', '#ffc233'], core: '#fff07a' } as const;
const EMBERS = { kind: 'flame', color: ['#9c1a26', '#e0301f', '#ff6a22'], core: '#ff8a2a' } as const;

export const blazelion: Design = (c) => {
  c.headSize = c.by(1, 1, 1.06);
  const fur = c.by(FUR, '#ffab3d', '#ffc257');
  const body = quadruped(c, build(c, LION), fur, {
    kind: 'paw',
    color: CREAM,
    claws: c.by(undefined, undefined, RUST),
  });
  skull(c, fur);
  muzzle(c, {
    color: CREAM,
    long: c.by(0.26, 0.36, 0.48),
    wide: c.by(0.38, 0.4, 0.44),
    nose: '#6b2228',
    noseSize: 0.15,
    fangs: c.by(0, 0.06, 0.16),
  });
  eyes(c, 'keen', { iris: ['#8a2c10', '#ffb62e'], top: c.by(0, 0.1, 0.12) });
  nape(c, RUST, 'chevrons');
  if (c.stage < 2) chestFur(c, body, CREAM);
  c.bearing = c.by<Bearing>({ tilt: 7 }, { nod: 2 }, { pitch: -3, jaw: 0.65 });
  brows(c, RUST);
  ears(c, {
    shape: 'round',
    long: c.by(0.6, 0.5, 0.42),
    wide: c.by(0.42, 0.34, 0.3),
    color: fur,
    inner: RUST,
    root: 48,
  });
  c.mark(CREAM, TRUNK, body.bib);
  if (c.stage === 0) c.blush('#ff6f4a', HEAD, dots([c.onHead(54, -16)], 0.15), 0.1);
  c.mark(
    RUST,
    either(TRUNK, LEGS),
    all(
      tigerStripes(c.by(0.55, 0.7, 0.9)),
      facing(UP, 0.1),
      above(body.hips[1]),
      not(patch(body.chest, body.girth * 1.25)),
    ),
  );
  c.mark(CREAM, LEGS, jagged(below(c.by(0.5, 0.7, 1)), 0.07));
  const tailTip = tail(c, body, 'raised', c.by(2, 2.7, 3.6), [0.17, 0.12, 0.13], fur).end;
  bunch(c, tailTip, 4, 35, { ...FIRE, long: c.by(0.95, 1.2, 1.7), toward: UP });

  fan(c, c.onHead(0, 66), 3, 85, {
    ...FIRE,
    long: c.by(1.05, 1.1, 1.2),
    toward: [0, 1, 0.1],
    bend: [0, 0, -0.3],
  });
  if (c.stage === 0) {
    row(c, [c.onHead(180, 70), c.onHead(180, 35)], { ...EMBERS, long: 0.85, bend: [0, 0.1, -0.3] }, 0);
    return;
  }
  mane(
    c,
    { count: c.by(0, 5, 6), from: 42, to: 165, behind: 14 },
    { ...EMBERS, long: c.by(0, 0.95, 1.4), bend: [0, 0.2, -0.2] },
  );
  mane(
    c,
    { count: 6, from: 12, to: 150, behind: 36 },
    { ...FIRE, core: '#ff9a24', long: c.by(0, 1.55, 2.1), bend: [0, 0.22, -0.15] },
  );
  mane(
    c,
    { count: 3, from: 30, to: 130, behind: 62 },
    { ...EMBERS, long: c.by(0, 1.2, 1.9), bend: [0, 0.25, 0] },
  );
  row(
    c,
    [c.onHead(180, 25), ...spine(body, 2, 0, 0.3)],
    { ...EMBERS, long: c.by(0, 1.1, 1.8), comb: BACKWARD, bend: [0, 0.2, 0] },
    0,
  );
  if (c.stage === 1) return;

  c.gloss = GOLD[2];
  collar(c, body, { count: 3, to: 70, high: 0.5, droop: 1.3 }, { ...EMBERS, long: 1.3 });
  const sun = { ...beside(c.onHead(180, 30), [0, 0.3, -0.5]), out: FORWARD };
  halo(c, sun, 2.35, 0.14, GOLD);
  for (const degrees of [0, 32, 64, 96]) {
    const ray = aim(90, 90 - degrees);
    sprout(c, beside(sun, [ray[0] * 2.35, ray[1] * 2.35, 0]), {
      kind: 'shard',
      long: degrees % 64 ? 0.55 : 0.95,
      wide: 0.2,
      toward: ray,
      color: GOLD,
      glow: true,
    });
  }
  bunch(c, onLimb(c, 'front_shin_L', 'front_paw_L', 0.7, [1, 0, -0.5]), 2, 30, {
    ...FIRE,
    long: 1.3,
    toward: [0.5, 1, -0.5],
  });
  badge(c, c.onHead(0, 38), DIAMOND, 0.2, ['#fff6c4', '#ff4a2a']);
};
