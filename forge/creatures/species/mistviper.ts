// A cobra pale as morning fog, coiled on a cloud, with a second pair of eyes on its hood.
import {
  add,
  aim,
  beside,
  type Design,
  DIAMOND,
  emblem,
  eyes,
  FORWARD,
  HEAD,
  halo,
  jagged,
  muzzle,
  nape,
  plate,
  polar,
  puff,
  rings,
  rotate,
  SIDEWAYS,
  serpent,
  skull,
  sprout,
  UP,
  type V2,
  type V3,
} from '../kit';

/**
 * Builds a snake whose numbers come from `creature.by`, which holds three values in stage order.
 * The serpent body comes first, because its coil and the points along its back place later marks
 * and puffs. The head follows, and the hood is then set out from the head's position. The stages
 * share this path up to the hood and its puffs, and the last one goes on to grow flames around the
 * rim.
 */
const MIST = '#c9b8f0';
const VIOLET = '#6a3fb8';
const MINT = '#8ff5d0';
const FOG = '#f4f0ff';
/** Degrees by which the hood leans back, so that its eyes look up. */
const LEAN = 36;

export const mistviper: Design = (creature) => {
  // One factor scales the whole ground path, lift included, so the coil keeps its shape while it
  // grows: at 0.95 the point [1.25, 0, 0] becomes [1.1875, 0, 0].
  const reach = creature.by(0.95, 1.3, 1.8);
  // The entries are x, z and lift, with height last, unlike the positions elsewhere in this
  // design. Lift stays zero until the last two points, where the path leaves the ground.
  const coil: V3[] = [
    [0.5, -0.7, 0],
    [1.25, 0, 0],
    [0.8, 1.15, 0],
    [-0.5, 1.25, 0],
    [-1.3, 0.2, 0],
    [-1.3, -0.8, 0.3],
    [-1.4, -1, 1.1],
  ];
  const body = serpent(
    creature,
    {
      girth: creature.by(0.46, 0.58, 0.85),
      throat: creature.by(0.38, 0.44, 0.55),
      height: creature.by(2.9, 4.6, 6.6),
      curve: creature.by(0.3, 0.6, 0.9),
      ground: coil.map(([x, z, lift]) => [x * reach, z * reach, lift * reach]),
    },
    { coat: MIST, belly: FOG, grooves: MINT },
  );
  // The match looks down on it: the face is broad and pale, and its eyes sit on top.
  creature.headSize = creature.by(1.05, 1.15, 1.32);
  skull(creature, FOG, { size: [1.12, 0.8, 1.05], cheeks: 0.5 });
  muzzle(creature, {
    color: FOG,
    chin: FOG,
    long: creature.by(0.16, 0.34, 0.5),
    wide: 0.42,
    lip: '#4a2a80',
    fangs: creature.by(0.08, 0.18, 0.32),
  });
  eyes(creature, 'sly', {
    iris: ['#12806a', MINT],
    pupil: 'slit',
    hood: VIOLET,
    apart: 38,
    high: creature.by(16, 26, 32),
    top: 0.22,
    size: creature.by(1, 1.15, 1.4),
    irisSize: 0.95,
  });
  creature.bearing = { tilt: creature.by(-8, -5, 0), jaw: creature.by(0, 0, 0.8) };
  nape(creature, VIOLET, 'cap');
  creature.mark(VIOLET, HEAD, emblem(creature.onHead(0, 78), DIAMOND, 0.42));
  creature.mark(VIOLET, /^coil/, jagged(rings(body.coil, 8, 0.4), 0.06, 0.5, UP));

  const hood = add(creature.head, [0, creature.by(-0.3, -0.45, -0.65), creature.by(-0.55, -0.85, -1.1)]);
  const [wide, tall] = creature.by<V2>([1.6, 1.25], [2.4, 1.95], [3.3, 2.7]);
  // The rim, face, eyespot and flames all pass through this one turn, so changing `LEAN` moves
  // them together.
  const leaning = (way: V3): V3 => rotate(way, SIDEWAYS, -LEAN);
  // The round outline is stretched by `wide` and `tall` before it is leaned. Leaning first would
  // stretch it along axes that no longer lie in the hood.
  creature.add(
    'neck',
    plate({
      middle: hood,
      rim: polar(36, () => 1).map(([x, y]) => add(hood, leaning([x * wide, y * tall, 0]))),
      face: leaning(FORWARD),
      thick: 0.3,
      zones: [
        [0.86, ['#5a2fa8', VIOLET]],
        [1, MIST],
      ],
    }),
  );
  const eyespot = {
    at: add(hood, leaning([wide * 0.66, tall * 0.02, 0.2])),
    out: leaning(FORWARD),
    bone: 'neck',
  };
  halo(creature, eyespot, wide * 0.16, creature.by(0.05, 0.08, 0.13), MINT);
  puff(creature, body.coil.end, creature.by(0.48, 0.7, 1), FOG);
  // The list of shares grows from one to three puffs, each dropped by 0.2 from its point on the
  // back.
  puff(
    creature,
    creature
      .by([0.58], [0.55, 0.8], [0.5, 0.66, 0.82])
      .map((share) => beside(body.back(share), [0, -0.2, 0])),
    creature.by<V3>([0.55, 0.36, 0.5], [0.8, 0.45, 0.7], [1.1, 0.62, 1]),
    FOG,
  );
  if (creature.stage < 2) return;
  // The second angle runs from 90 down to -22, so the flames start at the top and pass just below
  // the side. Leaning turns height partly into depth, which is why y and z both take `tall`.
  for (const degrees of [0, 28, 56, 84, 112]) {
    const way = leaning(aim(90, 90 - degrees));
    sprout(
      creature,
      {
        at: add(hood, [way[0] * wide * 0.95, way[1] * tall * 0.95, way[2] * tall * 0.95]),
        out: way,
        bone: 'neck',
      },
      { kind: 'flame', long: 1.15, color: ['#2fb89c', MINT, FOG], bend: [0, 0.3, 0] },
    );
  }
};
