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

export const voltstag: Design = (creature) => {
  const body = quadruped(
    creature,
    build(creature, DEER, {
      height: creature.by(1.7, 2.8, 3.7),
      chest: creature.by(0.52, 0.74, 1.2),
      hips: creature.by(0.5, 0.62, 0.85),
    }),
    NAVY,
    { kind: 'hoof', color: YELLOW },
  );
  creature.bearing = { wave: creature.by(0, 0, 0.6) };
  skull(creature, NAVY, { size: [creature.by(0.98, 0.88, 0.84), 0.9, 0.98], cheeks: 0.25 });
  muzzle(creature, {
    color: SKY,
    long: creature.by(0.28, 0.55, 0.75),
    wide: 0.27,
    nose: '#161c52',
    noseSize: 0.11,
    lip: '#161c52',
  });
  eyes(creature, 'keen', {
    iris: ['#e88a10', YELLOW],
    almond: 0.25,
    tilt: 12,
    pupil: 'diamond',
    apart: 35,
    ink: '#10143c',
  });
  nape(creature, SKY, 'chevrons');
  ears(creature, { shape: 'pointed', long: 0.85, wide: 0.27, color: NAVY, inner: SKY, root: 66, lean: 62 });
  creature.mark(
    SKY,
    HEAD,
    stroke([creature.onHead(0, 0), creature.onHead(0, 30), creature.onHead(0, 62)], 0.17),
  );
  creature.mark(SKY, TRUNK, body.bib);
  creature.shine(
    YELLOW,
    TORSO,
    any(
      emblem(body.back(0.95, 78), BOLT, body.girth * 0.62),
      emblem(body.back(0.6), BOLT, body.girth * 0.85),
    ),
  );
  creature.mark(SKY, LEGS, all(below(body.hips[1] * 0.4), stripes(UP, 0.4, 0.45)));
  fan(creature, body.back(1.35), creature.by(1, 2, 3), 40, {
    ...STRIKE,
    long: creature.by(1, 1.5, 2.3),
    toward: [0, 1, -0.8],
    face: SIDEWAYS,
  });

  const size = creature.by(0.85, 1.5, 2.3);
  const root = creature.onHead(80, 60);
  sprout(creature, root, {
    ...STRIKE,
    long: size * 1.75,
    wide: creature.by(0.22, 0.26, 0.36),
    toward: [0.5, 1, -0.1],
  });
  const tineAt = (share: number): Spot =>
    beside(root, [share * size * 0.85, share * size * 1.55, -share * size * 0.15]);
  if (creature.stage > 0)
    sprout(creature, tineAt(0.2), { ...STRIKE, long: size * 0.95, wide: size * 0.13, toward: [1, 0.3, 0.1] });
  if (creature.stage < 2) return;
  sprout(creature, tineAt(0.4), { ...STRIKE, long: 1.7, toward: [-0.25, 1, 0.2] });
  sprout(creature, tineAt(0.55), { ...STRIKE, long: 1.7, toward: [1, 0.45, 0] });
  for (const high of [0.3, 0.55])
    collar(
      creature,
      body,
      { count: 5, high, droop: 1.1 },
      { kind: 'shard', long: 1.35, wide: 0.36, color: ['#5f8fe8', '#f0faff'] },
    );
};
