// A midnight-blue stag whose antlers are lightning, caught as it struck.
import {
  all,
  any,
  BOLT,
  below,
  beside,
  build,
  collar,
  DEER,
  type Design,
  ears,
  emblem,
  eyes,
  fan,
  HEAD,
  LEGS,
  muzzle,
  nape,
  quadruped,
  SIDEWAYS,
  type Spot,
  skull,
  sprout,
  stripes,
  stroke,
  TORSO,
  TRUNK,
  UP,
} from '../kit';

const NAVY = '#3549ad';
const SKY = '#9cd4ff';
const YELLOW = '#ffe23c';
const LIGHT = ['#ffb01c', YELLOW, '#fff48a'];
const STRIKE = { kind: 'bolt', color: LIGHT, glow: true } as const;

export const voltstag: Design = (c) => {
  const body = quadruped(
    c,
    build(c, DEER, {
      height: c.by(1.7, 2.8, 3.7),
      chest: c.by(0.52, 0.74, 1.2),
      hips: c.by(0.5, 0.62, 0.85),
    }),
    NAVY,
    { kind: 'hoof', color: YELLOW },
  );
  c.bearing = { wave: c.by(0, 0, 0.6) };
  skull(c, NAVY, { size: [c.by(0.98, 0.88, 0.84), 0.9, 0.98], cheeks: 0.25 });
  muzzle(c, {
    color: SKY,
    long: c.by(0.28, 0.55, 0.75),
    wide: 0.27,
    nose: '#161c52',
    noseSize: 0.11,
    lip: '#161c52',
  });
  eyes(c, 'keen', {
    iris: ['#e88a10', YELLOW],
    almond: 0.25,
    tilt: 12,
    pupil: 'diamond',
    apart: 35,
    ink: '#10143c',
  });
  nape(c, SKY, 'chevrons');
  ears(c, { shape: 'pointed', long: 0.85, wide: 0.27, color: NAVY, inner: SKY, root: 66, lean: 62 });
  c.mark(SKY, HEAD, stroke([c.onHead(0, 0), c.onHead(0, 30), c.onHead(0, 62)], 0.17));
  c.mark(SKY, TRUNK, body.bib);
  c.shine(
    YELLOW,
    TORSO,
    any(
      emblem(body.back(0.95, 78), BOLT, body.girth * 0.62),
      emblem(body.back(0.6), BOLT, body.girth * 0.85),
    ),
  );
  c.mark(SKY, LEGS, all(below(body.hips[1] * 0.4), stripes(UP, 0.4, 0.45)));
  fan(c, body.back(1.35), c.by(1, 2, 3), 40, {
    ...STRIKE,
    long: c.by(1, 1.5, 2.3),
    toward: [0, 1, -0.8],
    face: SIDEWAYS,
  });

  const size = c.by(0.85, 1.5, 2.3);
  const root = c.onHead(80, 60);
  sprout(c, root, { ...STRIKE, long: size * 1.75, wide: c.by(0.22, 0.26, 0.36), toward: [0.5, 1, -0.1] });
  const tineAt = (share: number): Spot =>
    beside(root, [share * size * 0.85, share * size * 1.55, -share * size * 0.15]);
  if (c.stage > 0)
    sprout(c, tineAt(0.2), { ...STRIKE, long: size * 0.95, wide: size * 0.13, toward: [1, 0.3, 0.1] });
  if (c.stage < 2) return;
  sprout(c, tineAt(0.4), { ...STRIKE, long: 1.7, toward: [-0.25, 1, 0.2] });
  sprout(c, tineAt(0.55), { ...STRIKE, long: 1.7, toward: [1, 0.45, 0] });
  for (const high of [0.3, 0.55])
    collar(
      c,
      body,
      { count: 5, high, droop: 1.1 },
      { kind: 'shard', long: 1.35, wide: 0.36, color: ['#5f8fe8', '#f0faff'] },
    );
};
