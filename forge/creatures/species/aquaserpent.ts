// A sea snake with coral fins. Grown up, it has two more heads to argue with.
import {
  all,
  type Bearing,
  below,
  beside,
  type Creature,
  type Design,
  DROP,
  dots,
  emblem,
  extraHead,
  eyes,
  facing,
  fin,
  grin,
  HEAD,
  horn,
  muzzle,
  nape,
  rings,
  sail,
  serpent,
  skull,
  spine,
  UP,
  type V3,
} from '../kit';

const WATER = '#35b6f0';
const DEEP = '#1a52b0';
const FOAM = '#f2fcf8';
/**
 * Shared by the sails and fins of both body and head. Each use spreads it and adds its own length,
 * so a change of color here reaches them all together.
 */
const FIN = { color: ['#2f9be8', '#6fe6f2', '#ff9ec4'], rib: DEEP };

export const aquaserpent: Design = (creature) => {
  const reach = creature.by(1, 1.35, 1.85);
  // Each entry is [x, z, lift], not the [x, y, z] that V3 suggests: the map below unpacks them in
  // that order and scales them by reach. At reach 1.85 the middle entry becomes x -1.11, z -3.05,
  // lift 0.65. The path trails back and to the creature's right, rising towards its end.
  const ground: V3[] = [
    [0, -0.65, 0],
    [-0.2, -1.25, 0.05],
    [-0.6, -1.65, 0.35],
    [-0.85, -1.7, 0.9],
    [-0.9, -1.55, 1.35],
  ];
  const body = serpent(
    creature,
    {
      girth: creature.by(0.55, 0.72, 1.1),
      throat: creature.by(0.44, 0.5, 0.62),
      height: creature.by(2.7, 4.2, 6.2),
      curve: creature.by(0.6, 1, 1.4),
      ground: ground.map(([x, z, lift]) => [x * reach, z * reach, lift * reach]),
    },
    { coat: WATER, belly: FOAM, grooves: '#9fdcef' },
  );
  creature.bearing = creature.by<Bearing>({ tilt: 8 }, {}, { jaw: 0.6 });
  face(creature);
  creature.gloss = WATER;
  creature.mark(DEEP, /^coil/, all(rings(body.coil, 6, 0.45), facing(UP, 0.15)));
  sail(creature, spine(body, 4, 0.12, 0.3), { ...FIN, long: creature.by(0.4, 0.7, 1) });
  // The coil ends well off the middle, at a negative x, so without single the tail fin would get a
  // twin on the other side.
  fin(
    creature,
    { ...body.coil.end, single: true },
    {
      ...FIN,
      long: creature.by(1, 1.4, 2.1),
      rays: 5,
      degrees: 100,
      face: [-0.6, 0, 0.8],
      toward: [-0.2, 1, -0.2],
    },
  );
  if (creature.stage > 0)
    fin(creature, body.back(0.26, 90), {
      ...FIN,
      long: creature.by(0, 1.1, 1.6),
      rays: 4,
      degrees: 55,
      face: [0, 0.5, 1],
      toward: [1, -0.3, -0.3],
    });
  if (creature.stage < 2) return;

  // Starts left of the middle and swings out to x 3.1. The four radii go with the four points,
  // thinning from 0.7 to 0.42.
  const neck = creature.tube(
    'hydra_L',
    'spine_02',
    [
      [0.4, 2.2, 1.3],
      [1.7, 2.8, 0.7],
      [2.7, 3.6, 0.5],
      [3.1, 4.5, 0.7],
    ],
    [0.7, 0.55, 0.45, 0.42],
    WATER,
    { links: 1 },
  );
  creature.mark(FOAM, /^hydra/, facing([0.1, -0.2, 1], 0.8));
  // The function face is handed over, not called, so that the extra head gets its features from
  // the same code as the first. It must therefore read all it needs from the creature it is given,
  // not from variables of the design.
  extraHead(creature, beside(neck.end, [0, 0.1, 0.3]), { stage: 1, size: 0.85, heading: 14 }, face);
};

function face(creature: Creature): void {
  skull(creature, WATER);
  if (creature.stage === 0) grin(creature, { wide: 0.26, high: -20, open: 0.8, lip: '#174a8a' });
  else
    muzzle(creature, {
      color: WATER,
      chin: FOAM,
      long: creature.by(0, 0.45, 0.8),
      wide: 0.42,
      lip: '#174a8a',
      fangs: creature.by(0, 0, 0.2),
      smile: 1,
    });
  creature.mark(FOAM, /^head/, below(creature.head[1] - creature.by(0.66, 0.56, 0.56)));
  eyes(creature, 'round', {
    iris: ['#232c8f', '#4fdcff'],
    apart: creature.by(32, 35, 35),
    high: creature.by(4, 11, 12),
  });
  nape(creature, DEEP, 'cap');
  nape(creature, FOAM, 'spots');
  creature.mark(DEEP, HEAD, emblem(creature.onHead(0, 42), DROP, 0.3));
  if (creature.stage === 0) creature.blush('#ff9db8', HEAD, dots([creature.onHead(55, -18)], 0.16), 0.08);
  fin(creature, creature.onHead(98, 8), {
    ...FIN,
    long: creature.by(0.85, 1.05, 1.4),
    rays: 4,
    degrees: 80,
    face: [0.3, 0, 1],
    toward: [1, 0.45, -0.3],
  });
  // The heading stays 0 while the second angle climbs past 90, so the sail runs over the crown and
  // down the back of the head on the middle line.
  sail(
    creature,
    [75, 105, 135, 165].map((degrees) => creature.onHead(0, degrees)),
    { ...FIN, long: creature.by(0.6, 0.85, 1.2) },
  );
  if (creature.stage === 2)
    horn(creature, creature.onHead(40, 52), {
      way: [
        [0.15, 0.5, -0.3],
        [0.3, 0.9, -0.9],
        [0.35, 1.5, -1.2],
      ],
      radius: 0.2,
      color: ['#ffd9e6', FOAM],
    });
}
