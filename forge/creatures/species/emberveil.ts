// A temple cat, tall and wine-dark, in gold rings and a veil of rose fire.
import {
  add,
  any,
  badge,
  below,
  build,
  bunch,
  cuff,
  type Design,
  DROP,
  ears,
  emblem,
  eyes,
  FORWARD,
  FOX,
  fan,
  hoop,
  LEGS,
  mane,
  mix,
  muzzle,
  nape,
  quadruped,
  skull,
  spine,
  TORSO,
  tail,
  UP,
  type V2,
} from '../kit';

const WINE = '#5f1f45';
const GOLD = ['#c9801c', '#ffe27a', '#ffc23c'];
const VEIL = { color: ['#b81f6a', '#ff5f8f', '#ffc27a'], glow: true } as const;

export const emberveil: Design = (c) => {
  const frame = build(c, FOX, {
    slope: c.by(0.15, 0.3, 0.6),
    throat: 0.36,
    neck: c.by<V2>([1.35, 0.3], [1.9, 0.4], [2.6, 0.5]),
    height: c.by(1.25, 2.3, 3.5),
  });
  const body = quadruped(c, frame, WINE, { kind: 'paw', color: '#ff8f9c' });
  c.bearing = { nod: -3, wave: c.by(0, 0, 0.45) };
  skull(c, WINE, { size: [c.by(1.04, 0.94, 0.9), 0.86, 0.9], cheeks: 0.2 });
  muzzle(c, {
    color: '#8f3562',
    long: c.by(0.12, 0.24, 0.36),
    wide: 0.25,
    nose: GOLD[2],
    noseSize: 0.08,
    lip: '#24081c',
  });
  eyes(c, 'feline', {
    iris: ['#ff7a1c', '#ffe680'],
    top: 0.2,
    hood: '#ff5f8f',
    ink: '#1c0616',
    flick: 0.22,
    pupil: 'diamond',
    ageing: 0.6,
  });
  nape(c, GOLD[2], 'chevrons');
  const ear = ears(c, {
    shape: 'pointed',
    long: c.by(1.15, 1.45, 1.8),
    wide: 0.4,
    color: WINE,
    inner: [GOLD[2], '#ff5f8f'],
    root: 34,
    lean: 14,
  });
  c.gloss = GOLD[2];
  c.add(
    'ear_01_L',
    hoop(add(mix(c.joint('ear_01_L'), ear.at, 0.38), [0.42, 0, 0]), FORWARD, 0.17, 0.045, GOLD),
    true,
  );
  badge(c, c.onHead(0, 34), DROP, 0.2, ['#fff3ad', '#ff7a1c']);
  for (const t of c.by([0.2], [0.3, 0.6], [0.25, 0.48, 0.7])) cuff(c, 'neck', 'head', t, GOLD, 0.1);
  if (c.stage > 0) cuff(c, 'front_shin_L', 'front_paw_L', 0.55, GOLD, 0.13);
  c.blush('#d9447a', LEGS, below(body.hips[1] * 0.35), 0.4);
  c.shine(
    '#ff8f7a',
    TORSO,
    any(
      ...[body.back(1, 80), ...spine(body, 2, 0.5, 1)].map((spot) => emblem(spot, DROP, body.girth * 0.42)),
    ),
  );
  mane(
    c,
    { count: c.by(2, 3, 4), from: 62, to: 112, behind: 25 },
    {
      ...VEIL,
      kind: 'flame',
      core: '#ff9cb8',
      long: c.by(1.1, 2, 3.2),
      wide: c.by(0.3, 0.4, 0.55),
      comb: [0, -0.9, -0.3],
      bend: [0.3, 0.15, -0.1],
    },
  );
  const tip = tail(c, body, 'curled', c.by(2.8, 4, 5.6), [0.12, 0.1, 0.09], WINE).end;
  bunch(c, tip, 2, 30, { ...VEIL, kind: 'flame', core: '#ffe6b8', long: c.by(0.8, 1.1, 1.6), toward: UP });
  if (c.stage === 2)
    fan(c, body.back(0.1, 50), 3, 50, {
      ...VEIL,
      kind: 'ribbon',
      long: 4,
      toward: [0.8, 0.5, -0.7],
      face: [0.5, 0.2, 1],
      bend: [0, 0.2, 0],
    });
};
