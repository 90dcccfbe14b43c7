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

export const ashpanther: Design = (creature) => {
  const body = quadruped(
    creature,
    build(creature, LION, {
      slope: -0.1,
      throat: creature.by(0.46, 0.52, 0.7),
      neck: creature.by<V2>([1.25, 0.5], [1.1, 1.1], [0.75, 1.9]),
      chest: creature.by(0.62, 0.8, 1.25),
    }),
    ASH,
    { kind: 'paw', color: CHAR, claws: creature.by(undefined, EMBER, EMBER) },
  );
  skull(creature, ASH);
  muzzle(creature, {
    color: '#f5f2f7',
    long: creature.by(0.14, 0.24, 0.36),
    wide: 0.34,
    nose: CHAR,
    noseSize: 0.11,
    smile: creature.by(0.2, 0, -0.3),
    fangs: creature.by(0, 0, 0.14),
  });
  eyes(creature, 'sly', {
    iris: ['#ff5a1c', '#ffd84a'],
    white: '#2a2234',
    irisSize: 0.72,
    pupil: 'slit',
    pupilSize: 0.5,
    top: creature.by(0.14, 0.22, 0.22),
  });
  nape(creature, CHAR, 'stripes');
  const ear = ears(creature, {
    shape: 'pointed',
    long: 0.8,
    wide: 0.38,
    color: [ASH, ASH, CHAR],
    inner: CHAR,
  });
  sprout(creature, ear, {
    kind: 'flame',
    long: creature.by(0.5, 0.75, 1.1),
    wide: 0.13,
    color: [CHAR, '#e8401c', '#ffc23c'],
    toward: [0.2, 1, 0],
  });
  cheekFur(creature, 4, creature.by(0.34, 0.5, 0.65), '#f5f2f7');
  chestFur(creature, body, '#f5f2f7');
  creature.mark(
    CHAR,
    HEAD,
    any(
      stroke([creature.onHead(0, 75), creature.onHead(0, 50), creature.onHead(0, 28)], 0.11),
      stroke([creature.onHead(35, 66), creature.onHead(22, 52), creature.onHead(18, 38)], 0.08),
    ),
  );
  creature.mark(
    CHAR,
    TORSO,
    all(speckles(creature.by(0.5, 0.62, 0.8), creature.by(0.15, 0.2, 0.26)), not(body.bib)),
  );
  creature.mark(CHAR, LEGS, jagged(below(body.chest[1] * 0.36), 0.1));
  creature.shine(EMBER, LEGS, edgeOf(jagged(below(body.chest[1] * 0.36), 0.1), 0.045));

  const tube = tail(creature, body, 'raised', creature.by(1.2, 1.6, 2), [0.17, 0.15, 0.14], CHAR);
  for (const index of creature.by([0], [0, 1], [0, 1, 2]))
    puff(
      creature,
      beside(tube.end, [0, 0.25 + index * 0.95, -0.1 - (index % 2) * 0.55]),
      creature.by(0.55, 0.7, 1) - index * 0.18,
      SMOKE,
    );
  if (creature.stage > 0)
    puff(creature, [body.back(0.05), body.back(-0.05, 52)], creature.by(0, 0.6, 1.05), SMOKE);
  if (creature.stage === 2)
    puff(creature, [beside(body.back(0.15), [0, 1.1, -0.3]), body.back(0.5)], 0.85, SMOKE);
  creature.blush('#e6e0f0', /puff/, facing(UP, 0.75), 0.4);
  creature.blush('#ff6a2a', /puff/, facing(DOWN, 0.55), 0.45);
};
