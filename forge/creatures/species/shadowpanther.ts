// A cat cut from the night sky, with stars in its coat and a sickle moon on its tail.
import {
  any,
  type Bearing,
  below,
  build,
  CAT,
  CRESCENT,
  type Creature,
  cheekFur,
  collar,
  type Design,
  dots,
  ears,
  emblem,
  eyes,
  FORWARD,
  HEAD,
  LEGS,
  leatherWings,
  muzzle,
  nape,
  quadruped,
  SIDEWAYS,
  SPARKLE,
  type Spot,
  skull,
  sprout,
  TORSO,
  TRUNK,
  tail,
} from '../kit';

/**
 * Builds a cat whose marks are stars and moons. The body comes first, as chest, girth and back
 * points place the crescent and the scattered stars. The tail's end is passed to `crescentBlade`,
 * which finishes the first stage. The second stage adds a flame collar, and the last adds leather
 * wings as well.
 */
const NIGHT = '#45368c';
const BLACK = '#221a4a';
const MOON = '#ffe98a';
const STARLIGHT = '#c9b8ff';

export const shadowpanther: Design = (creature) => {
  // Claws are left undefined until the last stage, when they take the moon's colour.
  const body = quadruped(creature, build(creature, CAT), NIGHT, {
    kind: 'paw',
    color: STARLIGHT,
    claws: creature.by(undefined, undefined, MOON),
  });
  skull(creature, NIGHT, { size: [creature.by(1.14, 1.04, 0.98), 0.88, 0.92] });
  muzzle(creature, {
    color: '#6a58b8',
    long: creature.by(0.1, 0.2, 0.34),
    wide: 0.3,
    nose: '#ff9cc8',
    noseSize: 0.09,
    lip: '#150f33',
    fangs: creature.by(0, 0.05, 0.16),
  });
  eyes(creature, 'feline', {
    iris: ['#8fd820', '#f5ff8a'],
    size: creature.by(1.12, 1, 1),
    pupilSize: creature.by(0.8, 0.55, 0.45),
    ink: '#120c2c',
  });
  nape(creature, MOON, CRESCENT);
  cheekFur(creature, 2, creature.by(0.22, 0.32, 0.42), NIGHT);
  // The stages set different fields, so the type is spelled out to let the three objects count as
  // one kind of value.
  creature.bearing = creature.by<Bearing>({ tilt: -8 }, { wave: 0.45, nod: 3 }, { pitch: 3, nod: -3 });
  ears(creature, {
    shape: 'pointed',
    long: creature.by(0.7, 0.72, 0.8),
    wide: 0.42,
    color: [NIGHT, BLACK],
    inner: '#b87fe8',
    root: 44,
  });
  creature.shine(
    MOON,
    HEAD,
    any(
      emblem(creature.onHead(0, 40), SPARKLE, 0.24),
      dots([creature.onHead(26, 42), creature.onHead(46, 36)], 0.06),
    ),
  );
  // The crescent is sized by the girth, so it keeps its proportion on the chest as the body grows.
  creature.mark(
    STARLIGHT,
    TRUNK,
    emblem(creature.spot(/spine|neck/, body.chest, FORWARD), CRESCENT, body.girth * 0.6),
  );
  creature.blush('#7f4fd0', LEGS, below(body.chest[1] * 0.4), 0.5);
  // Even positions in the list get the moon's colour and odd ones starlight, so inserting a spot
  // swaps the colours of those after it.
  for (const [index, spot] of [
    body.back(0.45),
    body.back(1.05, 20),
    body.back(0.95, 75),
    body.back(0.1, 80),
  ].entries()) {
    creature.shine(index % 2 ? STARLIGHT : MOON, TORSO, emblem(spot, SPARKLE, creature.by(0.24, 0.34, 0.48)));
  }
  // One factor thickens all four radii, so the taper keeps its shape: in the last stage it runs
  // from 0.224 to 0.168. Only the end spot is kept, for the blade.
  const tip = tail(
    creature,
    body,
    'hooked',
    creature.by(2.3, 3.3, 4.4),
    [0.16, 0.14, 0.14, 0.12].map((radius) => radius * creature.by(1, 1.1, 1.4)),
    NIGHT,
  ).end;
  crescentBlade(creature, tip, creature.by(0.55, 0.8, 1.2));
  if (creature.stage === 0) return;

  // The droop turns negative in the last stage, so the flames that hung a little now lift.
  collar(
    creature,
    body,
    { count: 4, from: 70, high: 0.5, droop: creature.by(0, 0.3, -0.2) },
    {
      kind: 'flame',
      long: creature.by(0, 1.1, 1.8),
      color: [BLACK, '#7f4fe8', STARLIGHT],
      comb: [0, 0, -0.5],
    },
  );
  if (creature.stage === 1) return;
  leatherWings(creature, {
    root: body.back(0.15, 30),
    span: 4,
    raise: 30,
    back: 18,
    arm: BLACK,
    skin: [BLACK, '#5a3fc4', '#d08fff'],
    claw: MOON,
  });
};

/**
 * Two horns leave the same spot, one up and one down, and together form the sickle. `up` flips the
 * height of both direction and bend, and the bend opposes the direction, so the points curve back
 * towards each other. Width follows length: 1.2 long gives 0.312 wide.
 */
function crescentBlade(creature: Creature, spot: Spot, long: number): void {
  for (const up of [1, -1]) {
    sprout(creature, spot, {
      kind: 'horn',
      long,
      wide: long * 0.26,
      thick: 0.4,
      face: SIDEWAYS,
      toward: [0, up, 0.25],
      bend: [0, -0.2 * up, -0.85],
      color: MOON,
      glow: true,
    });
  }
}
