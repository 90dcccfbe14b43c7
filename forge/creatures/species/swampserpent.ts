// A fat marsh snake with a frog's eyes and a catfish's beard. The old one grows arms and a hood, and rules the bog.
import {
  ARMS,
  add,
  afloat,
  all,
  along,
  arms,
  BACKWARD,
  bead,
  beside,
  bunch,
  type Creature,
  type Design,
  dots,
  eyes,
  FORWARD,
  facing,
  fin,
  grin,
  HEAD,
  horn,
  muzzle,
  nape,
  patch,
  rings,
  type SerpentBody,
  SIDEWAYS,
  serpent,
  skull,
  stripes,
  stroke,
  UP,
  type V3,
} from '../kit';

const POND = '#2f8f86';
const ALGAE = '#c3e65c';
const GOLD = '#ffd23c';
const MURK = '#3f3a5f';
const BELLY = '#f5e6a0';
const BUBBLE = ['#7a2cc9', '#e8b8ff'];

/**
 * Lays the coil and the neck first, adds the arms at stage 2, then dresses the head and finally
 * paints the coils. The serpent's result is the common source for the rest: body.coil and
 * body.neck guide the rings, and body.back places the bumps along the back.
 */
export const swampserpent: Design = (creature) => {
  const reach = creature.by(1.2, 1.65, 2.4);
  // The coil at unit size, as x, z and lift in that order, so the second number is depth and not
  // height. It lies flat for five points and rises over the last two, where it leads up into the
  // neck.
  const coil: V3[] = [
    [0.4, -0.7, 0],
    [-0.3, -1.3, 0],
    [-1.2, -0.7, 0],
    [-1.25, 0.4, 0],
    [-0.5, 1.15, 0],
    [0.4, 1.3, 0.1],
    [1, 1.1, 0.5],
  ];
  // The outline is multiplied by reach on all three axes, so the coil keeps its shape as it grows.
  // At stage 2 the last point [1, 1.1, 0.5] becomes [2.4, 2.64, 1.2].
  const body = serpent(
    creature,
    {
      girth: creature.by(0.6, 0.82, 1.3),
      throat: creature.by(0.62, 0.75, 0.95),
      height: creature.by(2.3, 3.6, 6.1),
      curve: creature.by(0.25, 0.5, 0.8),
      ground: coil.map(([x, z, lift]) => [x * reach, z * reach, lift * reach]),
    },
    { coat: POND, belly: BELLY, grooves: '#d9bf6a' },
  );
  if (creature.stage === 2) bogKing(creature, body);
  // The match looks down on it: a bright face, and a frog's eyes on top of it in golden sockets.
  creature.headSize = creature.by(1.05, 1.12, 1.26);
  creature.hatLift = creature.by(0.15, 0.25, 0.3);
  skull(creature, ALGAE, { size: [creature.by(1.2, 1.25, 1.4), 0.72, 1], cheeks: 0.5 });
  // The hatchling has an open grin and no muzzle. The muzzle branch serves stages 1 and 2, so its
  // lists take effect from their second value on.
  if (creature.stage === 0) grin(creature, { wide: 0.6, smile: 0.25, high: -10, open: 0.55, lip: '#2c3a1c' });
  else
    muzzle(creature, {
      color: ALGAE,
      chin: BELLY,
      long: creature.by(0.2, 0.3, 0.65),
      wide: creature.by(0.62, 0.72, 0.85),
      jaw: 1.15,
      smile: 1.6,
      lip: '#2c3a1c',
      tusks: creature.by(0, 0, 0.3),
    });
  // Centre of the raised eye socket. The ball, its gold patch and the eyes themselves are all
  // placed from it, so the eyes stay seated when the head widens from 0.6 to 0.78.
  const turret = add(creature.head, [creature.by(0.6, 0.68, 0.78), 0.5, 0.32]);
  creature.ball('head', turret, 0.54, ALGAE, { blend: 0.1 });
  creature.mark(GOLD, HEAD, patch(add(turret, [0, 0.12, 0.05]), 0.56));
  eyes(creature, 'staring', {
    iris: ['#e87a1c', '#ffe25a'],
    pupil: creature.by('round', 'bar', 'slit'),
    pupilSize: creature.by(0.55, 0.42, 0.42),
    from: turret,
    apart: 18,
    high: creature.by(10, 16, 20),
    size: creature.by(1.3, 1.4, 1.55),
  });
  creature.blush('#e88fd0', HEAD, dots([creature.onHead(52, -4)], 0.18), 0.08);
  nape(creature, POND, 'chevrons');
  creature.mark(
    POND,
    HEAD,
    stroke([creature.onHead(0, 80), creature.onHead(0, 45), creature.onHead(0, 14)], 0.2),
  );
  if (creature.stage === 2) creature.bearing = { jaw: 0.7 };
  creature.gloss = POND;
  // Both coil marks use eight rings, so they line up. The dark one is wide at 0.58 and the yellow
  // one narrow at 0.2, and the yellow is applied second to lie as a stripe within the dark band.
  // The stricter facing limit of 0.2 keeps yellow to the upper side.
  creature.mark(MURK, /^coil/, all(rings(body.coil, 8, 0.58), facing(UP, -0.2)));
  creature.mark('#f5d84a', /^coil/, all(rings(body.coil, 8, 0.2), facing(UP, 0.2)));
  creature.mark(MURK, /^spine/, all(rings(body.neck, 3, 0.5), facing(BACKWARD, 0.2)));
  horn(creature, creature.onHead(58, -22), {
    way: [
      [0.35, 0, 0.1],
      [0.6, -0.35, 0.1],
      [0.55, -0.8, 0.1],
    ],
    size: creature.by(0.6, 1.1, 1.8),
    radius: 0.1,
    color: [POND, '#e89cff'],
  });
  // A floating spot beside the head, which also serves as the origin for the second, smaller
  // bubble placed 0.7 above it.
  const bubble = {
    ...afloat(creature, add(creature.head, [creature.by(-1.7, -1.8, -3.3), 0.9, -0.6])),
    single: true,
  };
  bead(creature, bubble, creature.by(0.24, 0.32, 0.45), BUBBLE, true);
  bead(creature, beside(bubble, [-0.25, 0.7, 0]), creature.by(0.14, 0.19, 0.26), BUBBLE, true);
  // Each list holds positions along the back, and its length sets how many bumps there are: one,
  // then two, then four. All are sized at 0.3 of the girth, so a girth of 1.3 gives 0.39.
  for (const share of creature.by([0.62], [0.56, 0.7], [0.54, 0.62, 0.72, 0.86]))
    bead(creature, body.back(share), body.girth * 0.3, BUBBLE, true);
  bunch(creature, creature.onHead(180, 72), creature.by(2, 4, 6), 24, {
    kind: 'blade',
    long: creature.by(0.8, 1.4, 1.3),
    wide: 0.16,
    color: [MURK, '#c9e85a'],
    toward: UP,
  });
};

/**
 * Gives arms, a staff and a hood to a body that was built without limbs. It depends on the
 * finished serpent, because the breast is found 70% of the way along the neck path and the
 * shoulders are measured from there.
 */
function bogKing(creature: Creature, body: SerpentBody): void {
  const breast = add(along(body.neck.path, 0.7), [0, 0, -0.15]);
  const shoulder = add(breast, [1.55, 0.15, 0]);
  // Bridges the neck to the shoulder, since a serpent has nothing there for an arm to grow from.
  // It ends at a radius of 0.8 and the arm starts at 0.78, so the joint shows no step.
  creature.limb('spine_03', { from: breast, to: shoulder, fromRadius: 1.05, toRadius: 0.8 }, POND, {
    blend: 0.4,
  });
  // A shoulder point and the bone that carries it stand in for a full body here.
  const hand = arms(
    creature,
    { shoulder, carrier: 'spine_03' },
    {
      elbow: [1.05, -0.85, 0.1],
      hand: [0.25, 0.1, 1.3],
      radii: [0.78, 0.6, 0.62],
      color: POND,
      claws: BELLY,
    },
  );
  creature.mark(MURK, ARMS, stripes(SIDEWAYS, 0.8, 0.35));
  // The staff and its head are both placed from the hand. The staff starts 2.2 below and 0.3 to
  // the side, and its first way point of [0.3, 2.2, 0] cancels that offset, so the shaft passes
  // through the grip. Its end comes to [0.3, 2.4, 0], close to the brown head at [0.25, 2.3, 0].
  const grip = { ...beside(hand, [0.1, 0, 0.2]), single: true };
  horn(creature, beside({ ...grip, out: UP }, [-0.3, -2.2, 0]), {
    way: [
      [0.3, 2.2, 0],
      [0.6, 4.6, 0],
    ],
    radius: 0.17,
    blunt: 0.8,
    color: '#c9e85a',
  });
  bead(creature, beside(grip, [0.25, 2.3, 0]), [0.42, 1.1, 0.42], ['#5f3020', '#c8783c']);
  // The hood is positioned from the head but belongs to the neck bone, so it goes with the neck
  // when the two move apart.
  fin(
    creature,
    { at: add(creature.head, [0.4, -0.5, -0.7]), out: [1, 0.35, -0.1], bone: 'neck' },
    {
      long: 2.7,
      rays: 6,
      degrees: 135,
      face: FORWARD,
      color: [MURK, '#a85fd8', '#e8b8ff'],
      rib: MURK,
    },
  );
}
