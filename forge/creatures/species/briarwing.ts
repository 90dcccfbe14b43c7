// A peafowl of the rose garden: every eye in its train is a bloom.
import {
  add,
  aim,
  BIRD,
  badge,
  bead,
  beak,
  biped,
  build,
  collar,
  type Design,
  DISC,
  eyes,
  fan,
  featherWings,
  flower,
  HEAD,
  horn,
  nape,
  skull,
  spread,
  stroke,
  TRUNK,
  type V2,
} from '../kit';

const PEACOCK = '#1f78c8';
const DEEP = '#0f5a52';
const GOLD = '#ffd84a';
const ROSE = ['#d92c6a', '#ff9cc2'];
const LEAF = { kind: 'leaf', color: ['#0c3f48', '#12706a', '#8ff0cf'], core: '#1fa88f' } as const;

export const briarwing: Design = (creature) => {
  const frame = build(creature, BIRD, {
    throat: creature.by(0.5, 0.33, 0.36),
    neck: creature.by<V2>([1.15, 0.15], [1.8, 0.25], [2.4, 0.3]),
    chest: creature.by(0.68, 0.78, 1.05),
    trunk: creature.by<V2>([0.2, 0.2], [0.35, 0.55], [0.6, 0.8]),
  });
  const body = biped(creature, frame, PEACOCK, { kind: 'talon', color: '#e8a87a' });
  skull(creature, PEACOCK, { size: [creature.by(1, 0.88, 0.84), 0.88, 0.9], cheeks: 0.2 });
  beak(creature, { color: ['#fff0c9', '#ffb87a'], long: creature.by(0.42, 0.6, 0.7), wide: 0.2, hook: 0.08 });
  eyes(creature, 'doe', {
    iris: ['#5a1450', '#e85fb8'],
    top: 0.22,
    hood: ROSE[1],
    flick: 0.2,
    ageing: 0.6,
    apart: 34,
  });
  nape(creature, GOLD, 'spots');
  creature.mark(
    '#ffffff',
    HEAD,
    stroke([creature.onHead(20, -8), creature.onHead(44, -10), creature.onHead(70, 2)], 0.28),
  );
  creature.mark('#fff3c9', TRUNK, body.bib);
  for (const lean of [0, 0.35]) {
    const stalk = horn(creature, creature.onHead(90, 90 - lean * 40), {
      way: [
        [lean * 0.4, 0.35, 0],
        [lean, 0.72 - lean * 0.3, -0.05],
      ],
      size: creature.by(0.75, 1.1, 1.4),
      radius: 0.045,
      blunt: 0.8,
      color: DEEP,
    });
    bead(creature, stalk, [0.13, 0.17, 0.13], ROSE);
  }
  featherWings(creature, {
    root: body.back(0, 80),
    span: creature.by(1.3, 2, 3.1),
    raise: creature.by(-48, -45, -25),
    back: 22,
    arm: DEEP,
    rows: [
      { ...LEAF, count: 5, long: 0.7, wide: 0.12 },
      { kind: 'petal', count: 4, long: 0.32, wide: 0.11, color: ROSE },
    ],
  });

  const rump = creature.spot(/^spine/, body.hips, [0, 0.3, -1]);
  creature.bone('tail_01', 'spine_01', rump.at);
  const train = { ...rump, bone: 'tail_01' };
  const [count, degrees, long] = creature.by([3, 110, 2.3], [7, 150, 3.9], [9, 185, 5.8]);
  fan(creature, train, count, degrees, {
    ...LEAF,
    kind: 'petal',
    tip: [0.9, GOLD],
    long,
    wide: long * creature.by(0.24, 0.16, 0.135),
    thick: 0.1,
    toward: [0, 1, -0.3],
  });
  for (const share of spread(count, -1, 1).filter((side) => side >= 0)) {
    const way = aim(90, 90 - (share * degrees) / 2);
    const far = long * 0.78 * (1 - 0.25 * share * share);
    const at = add(train.at, [way[0] * far, way[1] * far * 0.96, -way[1] * far * 0.29 - share * 0.1]);
    flower(
      creature,
      { at: add(at, [0, 0, 0.08]), out: aim(0, 16), bone: 'tail_01' },
      long * creature.by(0.16, 0.11, 0.095),
      ROSE,
      GOLD,
    );
    badge(creature, { at: add(at, [0, 0, -0.08]), out: aim(180, -16), bone: 'tail_01' }, DISC, long * 0.065, [
      GOLD,
      ROSE[0],
    ]);
  }
  if (creature.stage === 2)
    collar(creature, body, { count: 5, high: 0.36 }, { kind: 'petal', long: 0.9, color: ROSE });
};
