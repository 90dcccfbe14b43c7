// A long-necked river dragon with whiskers, a sail, and a rain cloud that follows it about.
import {
  type AntlerOptions,
  add,
  afloat,
  all,
  antler,
  bead,
  beside,
  build,
  type Design,
  DRAGON,
  dots,
  eyes,
  FORWARD,
  facing,
  fin,
  horn,
  mix,
  muzzle,
  nape,
  puff,
  quadruped,
  SIDEWAYS,
  sail,
  skull,
  spine,
  spread,
  stripes,
  TORSO,
  TRUNK,
  tail,
  UP,
  type V2,
  type V3,
} from '../kit';

/**
 * Builds the torrentdrake in one pass: frame, body, head, horns, tail, markings, fins, and last a
 * cloud with two drops under it. The frame is kept apart from the body because the tail is
 * measured from the frame's hips, while marks and sails are placed by the body. The neck sail
 * starts at stage 1 and the great side fins and cheek frills at stage 2. The cloud is placed from
 * the head, and the drops from the cloud, so moving the neck carries them all along.
 */
const INDIGO = '#3f62c4';
const AQUA = '#7ff0e0';
const SAND = '#fff0c4';
const CORAL = ['#ff7a5a', '#ffc9a0'];
/**
 * Shared by sails and fins alike, so that all webbing matches; each use adds its own length and
 * shape.
 */
const FIN = { color: ['#1f8fc9', AQUA, '#f0fffc'], rib: '#1c3a94' };

export const torrentdrake: Design = (creature) => {
  const frame = build(creature, DRAGON, {
    height: creature.by(0.9, 1.4, 2),
    slope: 0.05,
    length: creature.by(1.1, 1.9, 2.8),
    chest: creature.by(0.72, 1, 1.45),
    hips: creature.by(0.7, 0.92, 1.3),
    neck: creature.by<V2>([1.6, 0.6], [2.5, 1], [3.5, 1.5]),
    stance: creature.by(0.75, 1.1, 1.6),
    sprawl: true,
  });
  const body = quadruped(creature, frame, INDIGO, { kind: 'pad', color: INDIGO, claws: AQUA });
  skull(creature, INDIGO, { size: [0.98, 0.84, 1] });
  muzzle(creature, {
    color: INDIGO,
    chin: SAND,
    long: creature.by(0.4, 0.7, 1),
    wide: 0.48,
    jaw: 1.15,
    lip: '#14205f',
    fangs: creature.by(0, 0, 0.14),
  });
  eyes(creature, 'round', {
    iris: ['#b8401c', '#ffb85f'],
    wide: 0.26,
    tall: 0.3,
    top: 0.14,
    slant: -0.2,
    hood: AQUA,
    apart: 37,
    high: 15,
    ageing: 1.7,
  });
  nape(creature, AQUA, 'spots');
  creature.bearing = { jaw: creature.by(0, 0, 0.6) };
  creature.gloss = INDIGO;
  const snout = { ...creature.onHead(creature.by(24, 19, 16), -14) };
  horn(creature, snout, {
    way: [
      [0.4, 0.1, 0],
      [0.8, -0.1, -0.1],
      [1.05, -0.45, -0.1],
      [1.4, -0.4, -0.2],
    ],
    size: creature.by(0.6, 1.1, 1.6),
    radius: 0.065,
    color: CORAL,
  });
  // Tines grow in number with the stage: none, one, then two. The type is named because an empty
  // list says nothing of what its items would be.
  antler(creature, creature.onHead(105, 52), {
    way: [
      [0.15, 0.35, -0.2],
      [0.35, 0.8, -0.5],
    ],
    size: creature.by(0.6, 1.2, 1.8),
    radius: 0.15,
    blunt: 0.6,
    color: CORAL,
    tines: creature.by<AntlerOptions['tines']>(
      [],
      [[0.5, [0.45, 0.15, 0]]],
      [
        [0.4, [0.5, 0.1, 0]],
        [0.65, [-0.15, 0.4, 0.2]],
      ],
    ),
  });
  // Root and middle follow the hips while the end stays at 0.12. Hips of 1.3 give 0.845 and 0.468,
  // so the tail thickens with age but still ends in a thin tip, where the fin is set.
  const tube = tail(
    creature,
    body,
    'level',
    creature.by(1.6, 2.6, 3.6),
    [frame.hips * 0.65, frame.hips * 0.36, 0.12],
    INDIGO,
  );
  // Kept as one test and used twice, so that the stripes cannot stray outside the sand-coloured
  // throat.
  const throat = facing([0, -0.5, 1], 0.6);
  creature.mark(SAND, TRUNK, throat);
  creature.mark('#f0c47a', TRUNK, all(throat, stripes(UP, 0.42, 0.2)));
  creature.mark(AQUA, TORSO, dots([...spine(body, 3, 0.2, 1.1, 42)], body.girth * 0.17));
  sail(creature, spine(body, 5, 0.3, 1.2), { ...FIN, long: creature.by(0.8, 1.5, 2.5) });
  fin(creature, tube.end, { ...FIN, long: creature.by(0.8, 1.2, 1.8), rays: 4, degrees: 90, face: SIDEWAYS });
  // The shares run from 0.75 to 0.35 of the way from chest to head, so the sail is laid from high
  // on the neck downwards. Stage 0 is shut out, which leaves the 0 in its length unused.
  if (creature.stage > 0)
    sail(
      creature,
      spread(4, 0.75, 0.35).map((share) =>
        creature.spot(/neck/, mix(body.chest, creature.head, share), [0, 0.35, -1]),
      ),
      { ...FIN, long: creature.by(0, 0.55, 0.9) },
    );

  if (creature.stage === 2) {
    fin(creature, body.back(0.1, 62), {
      ...FIN,
      long: 3.6,
      rays: 6,
      degrees: 85,
      face: [0.3, 0.2, 1],
      toward: [1, 0.6, -0.3],
    });
    fin(creature, creature.onHead(102, -8), { ...FIN, long: 1.2, rays: 4, degrees: 80, face: FORWARD });
  }

  // An offset from the head, upwards and back: 0.8 and 2.3 at first, 1.2 and 3.9 at last, so the
  // cloud stays clear of a head that grows.
  const cloud = afloat(
    creature,
    add(creature.head, [0, creature.by(0.8, 0.9, 1.2), creature.by(-2.3, -3, -3.9)]),
  );
  puff(
    creature,
    cloud,
    creature.by<V3>([0.65, 0.4, 0.65], [0.9, 0.52, 0.95], [1.4, 0.75, 1.5]),
    creature.by('#f0f6ff', '#c4d2f0', '#7f8cc4'),
    9,
  );
  // Only the drop's fall is scaled by stage. The first hangs 0.75 * 0.8 = 0.6 under the cloud at
  // stage 0 and 1.05 at stage 2, to keep below a cloud that grows thicker.
  for (const [x, y, z] of [
    [0.35, -0.75, 0.2],
    [0, -1, -0.35],
  ])
    bead(
      creature,
      beside(cloud, [x, y * creature.by(0.8, 1.1, 1.4), z]),
      [0.09, 0.17, 0.09],
      ['#2f9be8', AQUA],
      true,
    );
};
