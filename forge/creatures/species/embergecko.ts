// A gecko with saucer eyes and sticky toes. It grows a frill, then stands up and grows wings.
import {
  above,
  add,
  all,
  arms,
  type BipedBody,
  below,
  biped,
  build,
  type Creature,
  type Design,
  dots,
  either,
  eyes,
  fin,
  HEAD,
  LEGS,
  LIZARD,
  leatherWings,
  muzzle,
  quadruped,
  rings,
  row,
  SAURIAN,
  skull,
  spine,
  stripes,
  TAIL,
  TORSO,
  TRUNK,
  tail,
  UP,
} from '../kit';

/**
 * Builds a gecko on four legs for stages 0 and 1 and on two for stage 2, when drake adds arms and
 * wings. Both paths leave a body of the same use to the rest, so the head, spots, stripes and tail
 * are written once. The tail's tube is kept, because the rings and the end fin are placed from it.
 * The neck frill waits for stage 1.
 */
const SKIN = '#f5483a';
const BELLY = '#ffe39a';
const SPOT = '#2fd8c8';
const FIRE = { kind: 'flame', color: ['#ff9a1c', '#ff6a1f'], core: '#fff07a' } as const;
const FRILL = { color: ['#ff6a2a', '#ffc23c', '#fff07a'], rib: '#b8242a' };

export const embergecko: Design = (creature) => {
  const feet = { kind: 'pad', color: SKIN, claws: BELLY } as const;
  // The inner biped call runs before drake, which needs a finished body to hang limbs on and hands
  // the same one back.
  const body =
    creature.stage < 2
      ? quadruped(creature, build(creature, LIZARD), SKIN, feet)
      : drake(creature, biped(creature, build(creature, SAURIAN, { hips: 1.05, chest: 1.1 }), SKIN, feet));
  skull(creature, SKIN, { size: [1.15, 0.8, 1], cheeks: 0.4 });
  muzzle(creature, {
    color: SKIN,
    chin: BELLY,
    long: creature.by(0.16, 0.32, 0.6),
    wide: 0.6,
    smile: 1.3,
    lip: '#7a1622',
    fangs: creature.by(0, 0, 0.14),
  });
  // One point serves as the centre of both the ball and the eye, so moving it carries the two
  // along together.
  const turret = add(creature.head, [0.56, 0.38, 0.4]);
  creature.ball('head', turret, creature.by(0.5, 0.46, 0.42), SKIN, { blend: 0.12 });
  eyes(creature, 'staring', {
    iris: ['#e8a010', '#fff27a'],
    pupil: 'slit',
    pupilSize: 0.5,
    from: turret,
    apart: 26,
    high: 4,
    size: 1.35,
  });
  creature.bearing = { jaw: creature.by(0, 0.9, 0.6) };
  creature.mark(BELLY, TRUNK, body.bib);
  const tube = tail(
    creature,
    body,
    creature.by('raised', 'hooked', 'trailing'),
    creature.by(2.3, 3, 4.4),
    [body.girth * 0.6, body.girth * 0.52, body.girth * 0.3, 0.12],
    SKIN,
  );
  creature.mark(
    SPOT,
    TORSO,
    dots([...spine(body, 3, 0.2, 1, 0), ...spine(body, 3, 0.35, 1.1, 50)], creature.by(0.15, 0.2, 0.28)),
  );
  // A stripe shows only where all three masks agree: in the band, below the ceiling and above
  // 0.25, which leaves the feet plain. In stage 2 the ceiling rises to 1.6 times hip height, so
  // hips at 2 allow stripes up to 3.2, high enough to take in forearms.
  creature.mark(
    '#9c1a34',
    either(LEGS, /forearm/),
    all(
      stripes(UP, creature.by(0.36, 0.5, 0.8), 0.4),
      below(body.hips[1] * creature.by(1, 1, 1.6)),
      above(0.25),
    ),
  );
  creature.mark(SPOT, TAIL, rings(tube, 4, 0.28));
  creature.mark(
    SPOT,
    HEAD,
    dots([creature.onHead(0, 50), creature.onHead(0, 85), creature.onHead(140, 50)], 0.15),
  );
  fin(creature, tube.end, {
    ...FRILL,
    long: creature.by(0.7, 1, 1.5),
    rays: 5,
    degrees: 130,
    face: [0.8, 0, -0.5],
  });
  if (creature.stage > 0)
    fin(creature, creature.onHead(112, 0), {
      ...FRILL,
      long: creature.by(0, 1.25, 1),
      rays: 5,
      degrees: creature.by(0, 140, 90),
      face: [0.2, 0, 1],
      toward: [1, 0.25, -0.2],
    });
  row(
    creature,
    [80, 115, 150].map((degrees) => creature.onHead(0, degrees)),
    { ...FIRE, long: creature.by(0.5, 0.8, 1.3), bend: [0, 0, -0.3] },
    0,
  );
};

/**
 * Runs only for stage 2, which is why its sizes are plain numbers and not by calls. The wing skin
 * borrows the frill's colours, so a change to FRILL shows in both.
 */
function drake(creature: Creature, body: BipedBody): BipedBody {
  arms(creature, body, {
    elbow: [0.6, -0.6, 0.2],
    hand: [0.1, -0.1, 0.9],
    radii: [0.42, 0.3, 0.36],
    color: SKIN,
    claws: BELLY,
  });
  leatherWings(creature, {
    root: body.back(-0.2, 35),
    span: 4.4,
    raise: 16,
    arm: '#c42c2c',
    skin: FRILL.color,
    claw: SPOT,
  });
  return body;
}
