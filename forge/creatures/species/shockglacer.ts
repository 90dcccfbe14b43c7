// An arctic fox, mostly fluff, so full of static that its tail stands out in icicles.
import {
  add,
  all,
  below,
  build,
  bunch,
  cheekFur,
  type Design,
  ears,
  emblem,
  eyes,
  FORWARD,
  FOX,
  facing,
  fan,
  HEAD,
  jagged,
  LEGS,
  midline,
  mix,
  muzzle,
  nape,
  puff,
  quadruped,
  SPARKLE,
  skull,
  sprout,
  TORSO,
  tail,
  UP,
  type V2,
  type V3,
} from '../kit';

const ICE = '#a8e6f7';
const SNOW = '#ffffff';
const VIOLET = '#7a4fe0';
const ICICLE = { kind: 'shard', color: ['#3f4fd8', '#4fb8ff', '#d9f7ff'] } as const;
const SPARK = { kind: 'bolt', color: [VIOLET, '#e09cff', SNOW], glow: true } as const;

export const shockglacer: Design = (creature) => {
  const body = quadruped(
    creature,
    build(creature, FOX, {
      height: creature.by(0.95, 1.7, 2.5),
      stance: creature.by(0.36, 0.45, 0.85),
      neck: creature.by<V2>([1.2, 0.4], [1.5, 0.65], [1.7, 1.2]),
      chest: creature.by(0.66, 0.82, 1.15),
      hips: creature.by(0.64, 0.7, 0.85),
    }),
    ICE,
    { kind: 'paw', color: SNOW },
  );
  skull(creature, ICE, { size: [1.1, 0.9, 0.95], cheeks: 1 });
  muzzle(creature, {
    color: SNOW,
    long: creature.by(0.18, 0.38, 0.58),
    wide: 0.24,
    nose: VIOLET,
    noseSize: 0.09,
    lip: '#3a2c80',
  });
  eyes(creature, 'staring', {
    iris: ['#4a24b8', '#d9a8ff'],
    wide: 0.27,
    tall: 0.33,
    irisSize: 0.8,
    pupil: 'diamond',
    ink: '#241a5f',
    ageing: 1.5,
  });
  nape(creature, VIOLET, 'stripes');
  const ear = ears(creature, {
    shape: 'round',
    long: creature.by(0.6, 0.75, 0.85),
    wide: 0.4,
    color: SNOW,
    inner: VIOLET,
    root: 42,
  });
  sprout(creature, ear, { ...SPARK, long: creature.by(0.7, 1.1, 1.7), wide: creature.by(0.13, 0.17, 0.24) });
  creature.mark(SNOW, HEAD, jagged(below(creature.head[1] - 0.2), 0.05));
  creature.mark(VIOLET, HEAD, emblem(creature.onHead(0, 40), SPARKLE, 0.26));
  cheekFur(creature, 3, creature.by(0.4, 0.52, 0.65), SNOW);
  puff(
    creature,
    { at: add(mix(body.chest, creature.head, 0.3), [0, -0.05, 0.1]), out: UP, bone: 'neck' },
    creature.by<V3>([0.85, 0.45, 0.78], [1, 0.62, 0.92], [1.35, 0.95, 1.25]),
    SNOW,
    16,
  );
  creature.mark(VIOLET, TORSO, all(jagged(midline(body.girth * 0.3), 0.1, 0.5, FORWARD), facing(UP, 0.2)));
  creature.mark('#5f8fe8', LEGS, jagged(below(creature.by(0.4, 0.85, 1.4)), 0.12, 0.3));
  const tip = tail(creature, body, 'raised', creature.by(1.6, 2.4, 3.5), [0.2, 0.2, 0.2], ICE).end;
  const size = creature.by(0.6, 0.8, 1.15);
  puff(creature, tip, size, SNOW, 10);
  bunch(creature, { ...tip, out: [0, 1, -0.5] }, 6, 58, { ...ICICLE, long: size * 2.5, wide: size * 0.42 });
  if (creature.stage < 2) return;
  fan(creature, body.back(0.3, 55), 4, 80, { ...ICICLE, long: 3, wide: 0.45, toward: [1, 0.7, -0.3] });
};
