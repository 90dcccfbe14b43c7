// A lynx of pale ash that smoulders inside and trails smoke wherever it pads.
import {
  all,
  any,
  below,
  beside,
  build,
  cheekFur,
  chestFur,
  type Design,
  DOWN,
  ears,
  edgeOf,
  eyes,
  facing,
  HEAD,
  jagged,
  LEGS,
  LION,
  muzzle,
  nape,
  not,
  puff,
  quadruped,
  skull,
  speckles,
  sprout,
  stroke,
  TORSO,
  tail,
  UP,
  type V2,
} from '../kit';

const ASH = '#c4bfcc';
const CHAR = '#3c3548';
const SMOKE = '#6f6884';
const EMBER = '#ff7a2a';

export const ashpanther: Design = (c) => {
  const body = quadruped(
    c,
    build(c, LION, {
      slope: -0.1,
      throat: c.by(0.46, 0.52, 0.7),
      neck: c.by<V2>([1.25, 0.5], [1.1, 1.1], [0.75, 1.9]),
      chest: c.by(0.62, 0.8, 1.25),
    }),
    ASH,
    { kind: 'paw', color: CHAR, claws: c.by(undefined, EMBER, EMBER) },
  );
  skull(c, ASH);
  muzzle(c, {
    color: '#f5f2f7',
    long: c.by(0.14, 0.24, 0.36),
    wide: 0.34,
    nose: CHAR,
    noseSize: 0.11,
    smile: c.by(0.2, 0, -0.3),
    fangs: c.by(0, 0, 0.14),
  });
  eyes(c, 'sly', {
    iris: ['#ff5a1c', '#ffd84a'],
    white: '#2a2234',
    irisSize: 0.72,
    pupil: 'slit',
    pupilSize: 0.5,
    top: c.by(0.14, 0.22, 0.22),
  });
  nape(c, CHAR, 'stripes');
  const ear = ears(c, { shape: 'pointed', long: 0.8, wide: 0.38, color: [ASH, ASH, CHAR], inner: CHAR });
  sprout(c, ear, {
    kind: 'flame',
    long: c.by(0.5, 0.75, 1.1),
    wide: 0.13,
    color: [CHAR, '#e8401c', '#ffc23c'],
    toward: [0.2, 1, 0],
  });
  cheekFur(c, 4, c.by(0.34, 0.5, 0.65), '#f5f2f7');
  chestFur(c, body, '#f5f2f7');
  c.mark(
    CHAR,
    HEAD,
    any(
      stroke([c.onHead(0, 75), c.onHead(0, 50), c.onHead(0, 28)], 0.11),
      stroke([c.onHead(35, 66), c.onHead(22, 52), c.onHead(18, 38)], 0.08),
    ),
  );
  c.mark(CHAR, TORSO, all(speckles(c.by(0.5, 0.62, 0.8), c.by(0.15, 0.2, 0.26)), not(body.bib)));
  c.mark(CHAR, LEGS, jagged(below(body.chest[1] * 0.36), 0.1));
  c.shine(EMBER, LEGS, edgeOf(jagged(below(body.chest[1] * 0.36), 0.1), 0.045));

  const tube = tail(c, body, 'raised', c.by(1.2, 1.6, 2), [0.17, 0.15, 0.14], CHAR);
  for (const i of c.by([0], [0, 1], [0, 1, 2]))
    puff(
      c,
      beside(tube.end, [0, 0.25 + i * 0.95, -0.1 - (i % 2) * 0.55]),
      c.by(0.55, 0.7, 1) - i * 0.18,
      SMOKE,
    );
  if (c.stage > 0) puff(c, [body.back(0.05), body.back(-0.05, 52)], c.by(0, 0.6, 1.05), SMOKE);
  if (c.stage === 2) puff(c, [beside(body.back(0.15), [0, 1.1, -0.3]), body.back(0.5)], 0.85, SMOKE);
  c.blush('#e6e0f0', /puff/, facing(UP, 0.75), 0.4);
  c.blush('#ff6a2a', /puff/, facing(DOWN, 0.55), 0.45);
};
