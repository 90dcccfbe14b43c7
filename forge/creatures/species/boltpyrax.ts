// A thunderbird whose every feather is a bolt, and who is always slightly ruffled about it.
import {
  all,
  BACKWARD,
  BIRD,
  BOLT,
  beak,
  below,
  biped,
  build,
  collar,
  cuff,
  type Design,
  emblem,
  eyes,
  FORWARD,
  facing,
  fan,
  featherWings,
  HEAD,
  jagged,
  nape,
  skull,
  sprout,
  stripes,
  TRUNK,
  type V2,
} from '../kit';

const BLUE = '#2f7ff0';
const NAVY = '#1c2f80';
const YELLOW = '#ffe033';
const STRIKE = { kind: 'bolt', color: ['#ff8a1c', '#ffc928', '#fff06a'], glow: true } as const;

export const boltpyrax: Design = (c) => {
  const frame = build(c, BIRD, {
    height: c.by(1.3, 2, 2.6),
    trunk: c.by<V2>([0.25, 0.15], [0.45, 0.7], [1.1, 0.8]),
    hips: c.by(0.72, 0.72, 0.95),
  });
  const body = biped(c, frame, BLUE, { kind: 'talon', color: '#ff7a2a', claws: NAVY });
  skull(c, BLUE, { cheeks: 0.2 });
  beak(c, { color: ['#ff7a2a', '#e8401c'], long: c.by(0.65, 1.25, 1.6), wide: 0.25, hook: 0.02 });
  eyes(c, 'fierce', { iris: ['#e8401c', '#ffb82e'], top: 0.16, size: 1.08, apart: 34, high: 8 });
  nape(c, YELLOW, 'chevrons');
  c.bearing = { jaw: c.by(0, 0, 0.5), pitch: c.by(0, 5, 0) };
  c.mark(YELLOW, HEAD, jagged(all(below(c.head[1] - 0.3), facing(FORWARD, -0.2)), 0.08, 0.5));
  c.mark(YELLOW, TRUNK, body.bib);
  c.mark(NAVY, TRUNK, all(body.bib, stripes([-0.7, 1, 0], 0.75, 0.22)));
  c.mark(YELLOW, TRUNK, emblem(body.back(0.4), BOLT, body.girth * 0.8));
  fan(c, c.onHead(0, 75), c.by(1, 3, 3), 70, {
    ...STRIKE,
    long: c.by(1.2, 1.6, 2.1),
    wide: 0.24,
    toward: [0, 1, -0.25],
  });
  featherWings(c, {
    root: body.back(0, 65),
    span: c.by(1.5, 2.7, 4.7),
    raise: c.by(0, 4, 26),
    arm: NAVY,
    rows: [
      { ...STRIKE, count: c.by(3, 4, 5), long: 0.78, wide: 0.1, thick: 0.25 },
      { kind: 'shard', count: c.by(4, 6, 7), long: 0.36, color: [NAVY, BLUE, '#8fd8ff'] },
    ],
  });
  fan(c, c.spot(/^spine/, body.hips, BACKWARD), c.by(1, 2, 3), 45, {
    ...STRIKE,
    long: c.by(1.5, 2.6, 3.8),
    toward: [0, 0.25, -1],
    face: [0.5, 1, 0],
  });
  if (c.stage < 2) return;
  collar(
    c,
    body,
    { count: 6, high: 0.55, droop: 0.4 },
    { kind: 'shard', long: 1.2, color: [BLUE, '#e6f6ff'] },
  );
  sprout(c, c.onHead(42, 34), {
    kind: 'shard',
    long: 1.5,
    wide: 0.24,
    color: [NAVY, '#8fd8ff'],
    toward: [0.8, 0.7, -0.3],
  });
  cuff(c, 'shin_L', 'foot_L', 0.3, STRIKE.color);
};
