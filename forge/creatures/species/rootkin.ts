// A beet that pulled itself out of the ground. It swells, roots, and ends as a warden with lanterns in its antlers.
import {
  type AntlerOptions,
  above,
  add,
  antler,
  arms,
  bead,
  below,
  biped,
  build,
  bunch,
  collar,
  cuff,
  type Design,
  dots,
  everywhere,
  eyes,
  FORWARD,
  grin,
  HEAD,
  jagged,
  onLimb,
  SLENDER,
  skull,
  sprout,
  UP,
  type V2,
  type V3,
} from '../kit';

const ROOT = '#faecd0';
const BEET = '#c42c74';
const EARTH = '#7f5636';
const CHARD = { kind: 'leaf', color: ['#1f7a3f', '#3fb84a', '#a5e86a'], core: '#8fd85a' } as const;

export const rootkin: Design = (c) => {
  const frame = build(c, SLENDER, {
    height: c.by(0.75, 1.7, 2.9),
    trunk: c.by<V2>([0.3, 0], [0.6, 0.05], [1.3, 0.3]),
    neck: c.by<V2>([0.95, 0], [1.35, 0.1], [1.8, 0.6]),
    chest: c.by(0.48, 0.92, 1.5),
    hips: c.by(0.5, 0.6, 0.62),
    throat: c.by(0.42, 0.5, 0.6),
    legs: c.by<V3>([0.22, 0.15, 0.22], [0.24, 0.2, 0.34], [0.4, 0.38, 0.62]),
  });
  const limbs = c.by(ROOT, EARTH, EARTH);
  const body = biped(c, frame, limbs, { kind: 'root', color: EARTH });
  const size = c.by(0.8, 1.4, 2.6);
  arms(c, body, {
    elbow: [0.5 * size, -0.25 * size, 0],
    hand: [0.22 * size, c.by(0.3, -0.45, -0.7) * size, 0.25 * size],
    radii: [0.15 * size, 0.2 * size, 0.2 * size],
    color: limbs,
    hands: EARTH,
    claws: c.by(undefined, ROOT, ROOT),
  });
  skull(c, ROOT, { size: [c.by(1.15, 1.1, 1.05), 1, 1], cheeks: c.by(0.6, 0.4, 0) });
  c.limb('head', c.head, add(c.head, [0, 1, 0]), 0.7, 0.24, ROOT);
  grin(c, {
    wide: c.by(0.13, 0.25, 0.42),
    smile: c.by(0, 0.5, 0.1),
    wavy: c.by(0, 0, 0.04),
    open: c.by(0.8, 0, 0),
    high: -26,
    lip: '#5a2434',
  });
  eyes(c, 'bead', {
    iris: ['#24101c', c.by('#7a2450', '#b8306f', '#ffb82e')],
    wide: 0.17,
    tall: 0.29,
    apart: 25,
    high: -3,
    ageing: 1.1,
  });
  c.mark(BEET, HEAD, jagged(above(c.head[1] + 0.42), 0.07, 0.55));
  c.blush('#ff9cb0', HEAD, dots([c.onHead(46, -20)], 0.17), 0.08);
  bunch(c, c.onHead(0, 90), c.by(3, 4, 5), 48, {
    ...CHARD,
    long: c.by(1.7, 1.8, 2),
    face: FORWARD,
    toward: UP,
  });
  if (c.stage === 0) return;

  c.mark(BEET, /^spine/, everywhere);
  c.mark(ROOT, /^spine/, jagged(below(body.chest[1] - body.girth * 0.35), 0.12, 0.6));
  collar(c, body, { count: 5, high: c.by(0, 0.42, 0.6), droop: 0.35 }, { ...CHARD, long: c.by(0, 0.9, 1.6) });
  const tines: AntlerOptions['tines'] = [
    [0.45, [0.05, 0.55, 0.1]],
    [0.7, [0.45, -0.1, 0]],
  ];
  const tips = antler(c, c.onHead(90, 28), {
    way: [
      [0.5, 0.1, 0],
      [0.95, 0.4, 0],
      [1.1, 0.95, 0],
    ],
    size: c.by(0, 1, 2),
    radius: c.by(0, 0.16, 0.27),
    blunt: 0.3,
    color: [EARTH, '#b88a5a'],
    tines: tines.slice(0, c.stage),
  });
  if (c.stage === 1) {
    sprout(c, tips, { ...CHARD, long: 0.5 });
    return;
  }
  bead(c, tips, [0.26, 0.34, 0.26], ['#ff9a24', '#fff3ad'], true);
  cuff(c, 'forearm_L', 'hand_L', 0.6, ['#4a5266', '#b4bfd4'], 0.3);
  sprout(
    c,
    [0.15, 0.4].map((t) => onLimb(c, 'forearm_L', 'hand_L', t, [1, 0.4, -0.3])),
    { kind: 'thorn', long: 0.8, color: [EARTH, ROOT], bend: [0, 0.3, 0] },
  );
};
