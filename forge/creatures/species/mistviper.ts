// A cobra pale as morning fog, coiled on a cloud, with a second pair of eyes on its hood.
import {
  add,
  aim,
  beside,
  type Design,
  DIAMOND,
  edgeOf,
  emblem,
  eyes,
  HEAD,
  jagged,
  muzzle,
  not,
  patch,
  puff,
  rings,
  serpent,
  skull,
  sprout,
  UP,
  type V2,
  type V3,
} from '../kit';

const MIST = '#c9b8f0';
const VIOLET = '#6a3fb8';
const MINT = '#8ff5d0';
const FOG = '#f4f0ff';

export const mistviper: Design = (creature) => {
  const reach = creature.by(0.95, 1.3, 1.8);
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
  skull(creature, MIST, { size: [1.05, 0.8, 1.02], cheeks: 0.4 });
  muzzle(creature, {
    color: MIST,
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
    apart: 36,
    high: 10,
    top: 0.32,
    irisSize: 0.95,
  });
  creature.bearing = { tilt: creature.by(-8, -5, 0), jaw: creature.by(0, 0, 0.8) };
  creature.mark(VIOLET, HEAD, emblem(creature.onHead(0, 52), DIAMOND, 0.5));
  creature.mark(VIOLET, /^coil/, jagged(rings(body.coil, 8, 0.4), 0.06, 0.5, UP));

  const hood = add(creature.head, [0, creature.by(-0.35, -0.7, -0.9), -0.5]);
  const [wide, tall] = creature.by<V2>([1.4, 1.1], [2, 1.7], [2.9, 2.3]);
  creature.ball('neck', hood, [wide, tall, 0.26], VIOLET, { island: 'hood' });
  creature.mark(MIST, /hood/, not(patch(hood, [wide * 0.86, tall * 0.88, 9])));
  const eyespot = patch(add(hood, [wide * 0.58, -tall * 0.22, 0]), [wide * 0.17, tall * 0.24, 9]);
  creature.shine(MINT, /hood/, edgeOf(eyespot, creature.by(0.05, 0.08, 0.11)));
  puff(creature, body.coil.end, creature.by(0.48, 0.7, 1), FOG);
  puff(
    creature,
    creature
      .by([0.58], [0.55, 0.8], [0.5, 0.66, 0.82])
      .map((share) => beside(body.back(share), [0, -0.2, 0])),
    creature.by<V3>([0.55, 0.36, 0.5], [0.8, 0.45, 0.7], [1.1, 0.62, 1]),
    FOG,
  );
  if (creature.stage < 2) return;
  for (const degrees of [0, 28, 56, 84, 112]) {
    const way = aim(90, 90 - degrees);
    sprout(
      creature,
      { at: add(hood, [way[0] * wide * 0.95, way[1] * tall * 0.95, 0]), out: way, bone: 'neck' },
      { kind: 'flame', long: 1.15, color: ['#2fb89c', MINT, FOG], bend: [0, 0.3, 0] },
    );
  }
};
