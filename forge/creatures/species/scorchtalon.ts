// A firebird: a fluffy spark that grows a swan's neck, wings of flame and a train of burning ribbons.
import {
  BACKWARD,
  BIRD,
  beak,
  biped,
  build,
  bunch,
  collar,
  type Design,
  eyes,
  facing,
  fan,
  featherWings,
  HEAD,
  nape,
  skull,
  stroke,
  TRUNK,
  type V2,
} from '../kit';

/**
 * Builds a bird, then dresses it in flame from the crest to the tail. The frame and body supply
 * the bib, back and hip points on which plumage and marks are placed. No stage returns early: the
 * collar and the tail ribbons are guarded one by one, and the rest runs each time with numbers
 * from `creature.by`.
 */
const SCARLET = '#e82c3c';
const WINE = '#8f1638';
const GOLD = '#ffd23c';
const BLAZE = { kind: 'flame', color: [SCARLET, '#ff7a1c', '#ffe14d'], core: '#ffb62e' } as const;

export const scorchtalon: Design = (creature) => {
  // The throat narrows from 0.55 to 0.36 while the neck's first number rises from 1.1 to 2, which
  // is what turns the chick's short neck into a long one.
  const frame = build(creature, BIRD, {
    throat: creature.by(0.55, 0.36, 0.4),
    neck: creature.by<V2>([1.1, 0.1], [2, 0.2], [2.9, 0.3]),
    chest: creature.by(0.7, 0.82, 1.15),
    trunk: creature.by<V2>([0.3, 0.1], [0.5, 0.5], [0.9, 0.8]),
  });
  const body = biped(creature, frame, SCARLET, { kind: 'talon', color: '#4a2430', claws: GOLD });
  skull(creature, SCARLET, {
    size: [creature.by(1.04, 0.9, 0.86), 0.88, 0.96],
    cheeks: creature.by(0.6, 0.1, 0),
  });
  beak(creature, { color: [GOLD, '#fff3ad'], long: creature.by(0.42, 0.75, 0.95), wide: 0.25, hook: 0.2 });
  eyes(creature, 'doe', {
    iris: ['#0f5a7a', '#4fe8e0'],
    flick: 0.2,
    tilt: 10,
    almond: 0.2,
    ageing: 1.4,
    apart: 34,
  });
  nape(creature, GOLD, 'stripes');
  creature.bearing = { jaw: creature.by(0.6, 0, 0.5) };
  creature.mark(
    GOLD,
    HEAD,
    stroke(
      [creature.onHead(25, 4), creature.onHead(50, 8), creature.onHead(78, 20), creature.onHead(105, 38)],
      0.4,
    ),
  );
  creature.mark(GOLD, TRUNK, body.bib);
  // This direction points backwards and partly up, so the wine colour falls on the back, away from
  // the golden bib.
  creature.mark(WINE, TRUNK, facing([0, 0.6, -1], 0.55));
  fan(creature, creature.onHead(0, 72), 3, 80, {
    ...BLAZE,
    long: creature.by(1, 1.5, 2.1),
    wide: creature.by(0.24, 0.28, 0.34),
    toward: [0, 1, -0.1],
    bend: [0, 0, -0.4],
  });
  // Two rows make the wing: long flames that grow from four to eight, and a constant row of six
  // shorter feathers in the coat's colours.
  featherWings(creature, {
    root: body.back(0, 62),
    span: creature.by(1.6, 2.8, 5.2),
    raise: creature.by(-5, -16, 30),
    arm: WINE,
    rows: [
      { ...BLAZE, count: creature.by(4, 6, 8), long: 0.68, wide: 0.1 },
      { kind: 'feather', count: 6, long: 0.3, color: [WINE, SCARLET] },
    ],
  });
  if (creature.stage === 2)
    collar(creature, body, { count: 6, high: 0.36, droop: 0.5 }, { ...BLAZE, long: 1.2, bend: [0, 0.3, 0] });
  // The flames and the ribbons grow from this one spot. The flames aim up and back and the ribbons
  // down and back, so the two layers of the tail part.
  const rump = creature.spot(/^spine/, body.hips, BACKWARD);
  bunch(creature, rump, 3, 32, { ...BLAZE, long: creature.by(1.3, 1.5, 2.2), toward: [0, 0.5, -1] });
  // From the second stage on there are three ribbons, then five. Their length of 4.8 in the last
  // stage is more than twice that of the flames above them.
  if (creature.stage > 0)
    fan(creature, rump, creature.by(0, 3, 5), 80, {
      kind: 'ribbon',
      long: creature.by(0, 3.2, 4.8),
      color: [WINE, '#ff7a1c', GOLD],
      tip: [0.8, ['#2fc9d8', '#c9fff7']],
      glow: true,
      toward: [0, -0.5, -1],
      bend: [0, 0.25, 0],
      face: [0, 1, -0.3],
      wide: 0.5,
    });
};
