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

/**
 * Builds the voltfox from the plain fox proportions, with head, ears and blue markings on a golden
 * coat, then a collar and the tails. Marks on the trunk and the collar are measured from the body,
 * so they follow its size. The tails are one brush fed a list of angles, and that list alone sets
 * how many there are. Leg fur and the bolts on the back begin at stage 1.
 */
const GOLD = '#ffcf33';
const VOLT = '#3f4fe0';
const WHITE = '#fffbea';
const SPARK = ['#7ff0ff', '#ffffff'];

export const voltfox: Design = (creature) => {
  const body = quadruped(creature, build(creature, FOX), GOLD, { kind: 'paw', color: VOLT });
  skull(creature, GOLD);
  muzzle(creature, {
    color: WHITE,
    long: creature.by(0.3, 0.5, 0.68),
    wide: 0.25,
    nose: '#252a6b',
    noseSize: 0.1,
  });
  eyes(creature, 'keen', { iris: ['#1f2a9c', '#55d8ff'], tilt: 8, flick: 0.12, ink: '#1c1a4a' });
  nape(creature, VOLT, 'chevrons');
  ears(creature, {
    shape: 'pointed',
    long: creature.by(1.05, 1.3, 1.6),
    wide: 0.46,
    color: [GOLD, GOLD, VOLT, VOLT],
    inner: WHITE,
  });
  creature.mark(WHITE, HEAD, below(creature.head[1] - 0.3));
  creature.mark(VOLT, HEAD, emblem(creature.onHead(0, 40), BOLT, 0.34));
  cheekFur(creature, 2, creature.by(0.42, 0.55, 0.7), WHITE);
  if (creature.stage > 0) legFur(creature, creature.by(0, 0.45, 0.7), VOLT);
  // The middle stage passes an empty object, so it sets none of these keys. The type is named
  // because the three objects have different ones.
  creature.bearing = creature.by<Bearing>({ tilt: -6, ears: 0.3 }, {}, { wave: 0.55, pitch: -3 });
  creature.mark(VOLT, LEGS, jagged(below(creature.by(0.38, 0.85, 1.4)), 0.1, 0.3));
  // Five tests narrow the stripes: they must be on the jagged bands, face upwards, stay out of a
  // patch round the chest, and lie between two heights. With a chest at 2 and a girth of 0.5, the
  // patch reaches 0.6 and the upper limit is 2.5.
  creature.mark(
    VOLT,
    TORSO,
    all(
      jagged(stripes(FORWARD, creature.by(0.6, 0.8, 1), 0.3), 0.06, 0.5, [1, 1, 0]),
      facing(UP, 0.3),
      not(patch(body.chest, body.girth * 1.2)),
      above(body.hips[1]),
      below(body.chest[1] + body.girth),
    ),
  );
  collar(
    creature,
    body,
    { count: creature.by(3, 5, 6), to: creature.by(70, 150, 180), high: 0.4, droop: 0.8 },
    { kind: 'tuft', long: creature.by(0.62, 0.85, 1.3), color: [VOLT, '#58c8ff'] },
  );

  // One angle for each tail. The nine run from -92 to 92, a step of 184 / 8 = 23, with one upright
  // in the middle; the lone first tail leans 12 to one side.
  const fans = creature.by([-12], [-48, 0, 48], spread(9, -92, 92));
  brush(creature, body, {
    way: creature.by('flowing', 'flowing', 'raised'),
    long: creature.by(2.5, 3.6, 6),
    wide: creature.by(0.6, 0.6, 0.62),
    color: [GOLD, '#ffe98a'],
    tip: [0.62, [VOLT, '#58c8ff'], 0.06],
    fan: fans,
  });
  // The leading 0 is only a filler, as stage 0 never gets here.
  if (creature.stage > 0)
    sprout(creature, body.back(0.05, 50), {
      kind: 'bolt',
      long: creature.by(0, 1.2, 2),
      color: SPARK,
      glow: true,
      comb: [0.3, 0.2, -0.6],
    });
};
