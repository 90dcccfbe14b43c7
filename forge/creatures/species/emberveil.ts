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

/**
 * Builds a long-necked cat that keeps four legs through all its stages while the coat darkens and
 * the neck and height grow. Gold hoops and cuffs are fitted to named joints, and flames are set on
 * the mane and at the tail's end. Some calls feed later ones: the earring needs the spot that ears
 * returns, and the last flame needs the end of the tail. Ribbons from the back are added in stage
 * 2 alone.
 */
const SILK = '#ffd2b0';
const GOLD = ['#c9801c', '#ffe27a', '#ffc23c'];
/**
 * It names no kind, so each use must add its own: flame for the mane and tail, ribbon for the
 * back.
 */
const VEIL = { color: ['#b81f6a', '#ff5f8f', '#ffc27a'], glow: true } as const;

export const emberveil: Design = (creature) => {
  const coat = creature.by('#d8456f', '#9c2b62', '#4c1d5c');
  const frame = build(creature, FOX, {
    slope: creature.by(0.15, 0.3, 0.6),
    throat: 0.36,
    neck: creature.by<V2>([1.35, 0.3], [1.9, 0.4], [2.6, 0.5]),
    height: creature.by(1.25, 2.3, 3.5),
  });
  const body = quadruped(creature, frame, coat, { kind: 'paw', color: '#ff8f9c' });
  creature.bearing = { nod: -3, wave: creature.by(0, 0, 0.45) };
  skull(creature, coat, { size: [creature.by(1.04, 0.94, 0.9), 0.86, 0.9], cheeks: 0.2 });
  muzzle(creature, {
    color: SILK,
    long: creature.by(0.12, 0.24, 0.36),
    wide: 0.25,
    nose: GOLD[2],
    noseSize: 0.08,
    lip: '#24081c',
  });
  eyes(creature, 'feline', {
    iris: ['#ff7a1c', '#ffe680'],
    top: 0.2,
    hood: '#ff5f8f',
    ink: '#1c0616',
    flick: 0.22,
    pupil: 'diamond',
    ageing: 0.6,
  });
  nape(creature, GOLD[2], 'chevrons');
  const ear = ears(creature, {
    shape: 'pointed',
    long: creature.by(1.15, 1.45, 1.8),
    wide: 0.4,
    color: coat,
    inner: [GOLD[2], '#ff5f8f'],
    root: 34,
    lean: 14,
  });
  creature.gloss = GOLD[2];
  // The hoop sits 0.38 of the way from the ear's joint to the spot that ears returned, then 0.42
  // to the side, so it follows the ear as that lengthens. It cannot be placed before ears has run.
  creature.add(
    'ear_01_L',
    hoop(add(mix(creature.joint('ear_01_L'), ear.at, 0.38), [0.42, 0, 0]), FORWARD, 0.17, 0.045, GOLD),
    true,
  );
  badge(creature, creature.onHead(0, 34), DROP, 0.2, ['#fff3ad', '#ff7a1c']);
  // The list sets both the number and the places of the neck rings: one in stage 0, two in stage 1
  // and three in stage 2, as shares of the way from neck to head.
  for (const share of creature.by([0.2], [0.3, 0.6], [0.25, 0.48, 0.7]))
    cuff(creature, 'neck', 'head', share, GOLD, 0.1);
  if (creature.stage > 0) cuff(creature, 'front_shin_L', 'front_paw_L', 0.55, GOLD, 0.13);
  creature.mark(SILK, LEGS, below(body.hips[1] * 0.42));
  creature.mark(SILK, TORSO, body.bib);
  // Three or so drops are merged into one shining mask: one on the flank and those from spine.
  // Their size is 0.42 of the girth, so they grow with the body.
  creature.shine(
    '#ff8f7a',
    TORSO,
    any(
      ...[body.back(1, 80), ...spine(body, 2, 0.5, 1)].map((spot) => emblem(spot, DROP, body.girth * 0.42)),
    ),
  );
  mane(
    creature,
    { count: creature.by(2, 3, 4), from: 62, to: 112, behind: 25 },
    {
      ...VEIL,
      kind: 'flame',
      core: '#ff9cb8',
      long: creature.by(1.1, 2, 3.2),
      wide: creature.by(0.3, 0.4, 0.55),
      comb: [0, -0.9, -0.3],
      bend: [0.3, 0.15, -0.1],
    },
  );
  // Unlike a tail sized from the girth, this one has fixed radii and stays thin at every stage
  // while its length doubles from 2.8 to 5.6.
  const tip = tail(creature, body, 'curled', creature.by(2.8, 4, 5.6), [0.12, 0.1, 0.09], coat).end;
  bunch(creature, tip, 2, 30, {
    ...VEIL,
    kind: 'flame',
    core: '#ffe6b8',
    long: creature.by(0.8, 1.1, 1.6),
    toward: UP,
  });
  if (creature.stage === 2)
    fan(creature, body.back(0.1, 50), 3, 50, {
      ...VEIL,
      kind: 'ribbon',
      long: 4,
      toward: [0.8, 0.5, -0.7],
      face: [0.5, 0.2, 1],
      bend: [0, 0.2, 0],
    });
};
