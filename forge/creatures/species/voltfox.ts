// A golden fox charged to the tips: one tail, then three, then nine.
import {
  above,
  all,
  type Bearing,
  BOLT,
  below,
  brush,
  build,
  cheekFur,
  collar,
  type Design,
  ears,
  emblem,
  eyes,
  FORWARD,
  FOX,
  facing,
  HEAD,
  jagged,
  LEGS,
  legFur,
  muzzle,
  nape,
  not,
  patch,
  quadruped,
  skull,
  spread,
  sprout,
  stripes,
  TORSO,
  UP,
} from '../kit';

const GOLD = '#ffcf33';
const VOLT = '#3f4fe0';
const WHITE = '#fffbea';
const SPARK = ['#7ff0ff', '#ffffff'];

export const voltfox: Design = (c) => {
  const body = quadruped(c, build(c, FOX), GOLD, { kind: 'paw', color: VOLT });
  skull(c, GOLD);
  muzzle(c, { color: WHITE, long: c.by(0.3, 0.5, 0.68), wide: 0.25, nose: '#252a6b', noseSize: 0.1 });
  eyes(c, 'keen', { iris: ['#1f2a9c', '#55d8ff'], tilt: 8, flick: 0.12, ink: '#1c1a4a' });
  nape(c, VOLT, 'chevrons');
  ears(c, {
    shape: 'pointed',
    long: c.by(1.05, 1.3, 1.6),
    wide: 0.46,
    color: [GOLD, GOLD, VOLT, VOLT],
    inner: WHITE,
  });
  c.mark(WHITE, HEAD, below(c.head[1] - 0.3));
  c.mark(VOLT, HEAD, emblem(c.onHead(0, 40), BOLT, 0.34));
  cheekFur(c, 2, c.by(0.42, 0.55, 0.7), WHITE);
  if (c.stage > 0) legFur(c, c.by(0, 0.45, 0.7), VOLT);
  c.bearing = c.by<Bearing>({ tilt: -6, ears: 0.3 }, {}, { wave: 0.55, pitch: -3 });
  c.mark(VOLT, LEGS, jagged(below(c.by(0.38, 0.85, 1.4)), 0.1, 0.3));
  c.mark(
    VOLT,
    TORSO,
    all(
      jagged(stripes(FORWARD, c.by(0.6, 0.8, 1), 0.3), 0.06, 0.5, [1, 1, 0]),
      facing(UP, 0.3),
      not(patch(body.chest, body.girth * 1.2)),
      above(body.hips[1]),
      below(body.chest[1] + body.girth),
    ),
  );
  collar(
    c,
    body,
    { count: c.by(3, 5, 6), to: c.by(70, 150, 180), high: 0.4, droop: 0.8 },
    { kind: 'tuft', long: c.by(0.62, 0.85, 1.3), color: [VOLT, '#58c8ff'] },
  );

  const fans = c.by([-12], [-48, 0, 48], spread(9, -92, 92));
  brush(c, body, {
    way: 'flowing',
    long: c.by(2.5, 3.6, 5.6),
    wide: c.by(0.6, 0.6, 0.62),
    color: [GOLD, '#ffe98a'],
    tip: [0.62, [VOLT, '#58c8ff'], 0.06],
    fan: fans,
  });
  if (c.stage > 0)
    sprout(c, body.back(0.05, 50), {
      kind: 'bolt',
      long: c.by(0, 1.2, 2),
      color: SPARK,
      glow: true,
      comb: [0.3, 0.2, -0.6],
    });
};
