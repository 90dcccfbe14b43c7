// A midnight-blue stag whose antlers are lightning, caught as it struck. At last a centaur, cloaked in its storm.
import {
  add,
  all,
  any,
  arms,
  BOLT,
  type Body,
  badge,
  below,
  beside,
  build,
  type Creature,
  cuff,
  DEER,
  type Design,
  DOWN,
  ears,
  emblem,
  eyes,
  FORWARD,
  facing,
  fan,
  HEAD,
  LEGS,
  mix,
  muzzle,
  nape,
  puff,
  quadruped,
  SIDEWAYS,
  skull,
  sprout,
  stripes,
  stroke,
  TORSO,
  TRUNK,
  UP,
  type V3,
} from '../kit';

/**
 * Builds the voltstag as a deer, and at stage 2 swaps in centaur proportions and calls stormLord
 * to add the chest, arms, storm clouds and held bolt. That call needs the finished body and the
 * head's position, so it comes after quadruped. Head, markings and tail bolts follow for all
 * stages. The antlers come last: a main bolt on each side, with forks set along its direction. One
 * bolt style serves the tail, the antlers and the weapon.
 */
const NAVY = '#3549ad';
const SKY = '#9cd4ff';
const YELLOW = '#ffe23c';
const LIGHT = ['#ffb01c', YELLOW, '#fff48a'];
const CLOUD = '#e4ecff';
const STRIKE = { kind: 'bolt', color: LIGHT, glow: true } as const;

const CENTAUR = {
  length: 2.7,
  neck: [3.9, 0.6],
  throat: 0.66,
  legs: [0.88, 0.42, 0.6],
  stance: 1.05,
} as const;

export const voltstag: Design = (creature) => {
  // Spreading false adds nothing, so the first two stages keep the deer's own length, neck and
  // legs. The centaur values share no key with the three above them, so those still count at stage
  // 2.
  const body = quadruped(
    creature,
    build(creature, DEER, {
      height: creature.by(1.7, 2.8, 3.7),
      chest: creature.by(0.52, 0.74, 1.35),
      hips: creature.by(0.5, 0.62, 1.15),
      ...(creature.stage === 2 && CENTAUR),
    }),
    NAVY,
    { kind: 'hoof', color: YELLOW },
  );
  if (creature.stage === 2) stormLord(creature, body);
  creature.headSize = creature.by(1, 1, 1.34);
  skull(creature, NAVY, { size: [creature.by(0.98, 0.88, 0.95), 0.9, 0.98], cheeks: 0.25 });
  muzzle(creature, {
    color: SKY,
    long: creature.by(0.28, 0.55, 0.75),
    wide: 0.27,
    nose: '#161c52',
    noseSize: 0.11,
    lip: '#161c52',
  });
  eyes(creature, 'keen', {
    iris: ['#e88a10', YELLOW],
    almond: 0.25,
    tilt: 12,
    pupil: 'diamond',
    apart: 35,
    ink: '#10143c',
  });
  nape(creature, SKY, 'chevrons');
  ears(creature, { shape: 'pointed', long: 0.85, wide: 0.27, color: NAVY, inner: SKY, root: 66, lean: 62 });
  creature.mark(
    SKY,
    HEAD,
    stroke([creature.onHead(0, 0), creature.onHead(0, 30), creature.onHead(0, 62)], 0.17),
  );
  creature.mark(SKY, TRUNK, body.bib);
  creature.shine(
    YELLOW,
    TORSO,
    any(
      emblem(body.back(0.95, 78), BOLT, body.girth * 0.62),
      emblem(body.back(0.6), BOLT, body.girth * 0.85),
    ),
  );
  // The limit is a share of the hip height: hips at 3 would confine the leg stripes to what lies
  // below 1.2.
  creature.mark(SKY, LEGS, all(below(body.hips[1] * 0.4), stripes(UP, 0.4, 0.45)));
  fan(creature, body.back(1.35), creature.by(1, 2, 3), 40, {
    ...STRIKE,
    long: creature.by(1, 1.5, 2.3),
    toward: [0, 1, -0.8],
    face: SIDEWAYS,
  });

  // The antlers leave the skull at its sides, so that a hat fits between them.
  const size = creature.by(0.85, 1.4, 1.65);
  const root = creature.onHead(95, 42);
  // Serves as the main bolt's direction and also as the measure by which forks are set along it,
  // so the forks stay on the beam when it is turned.
  const beam = creature.by<V3>([0.7, 0.75, -0.15], [0.75, 0.7, -0.15], [1, 0.42, -0.2]);
  sprout(creature, root, { ...STRIKE, long: size * 1.75, wide: creature.by(0.22, 0.28, 0.45), toward: beam });
  // Shares are multiples of the beam, not of the bolt's length. At stage 2 the beam is about 1.1
  // long, so the last fork sits 1.15 * 1.65 * 1.1, or about 2.1, out on a bolt of 2.89. Forks
  // farther out also lean more, from 0.16 to 0.46.
  for (const share of creature.by([], [0.4], [0.4, 0.8, 1.15])) {
    const fork = beside(root, [beam[0] * share * size, beam[1] * share * size, beam[2] * share * size]);
    sprout(creature, fork, { ...STRIKE, long: size * 0.8, wide: size * 0.15, toward: [share * 0.4, 1, 0] });
  }
};

/** A man's chest and arms where the neck was, with cloud on the shoulders and a bolt in the fist. */
function stormLord(creature: Creature, body: Body): void {
  // A little over halfway from chest to head, where the long centaur neck would be; the shoulders,
  // the rear cloud and the badge are all placed from it.
  const breast = mix(body.chest, creature.head, 0.55);
  // Given to the neck, as are the arms and both clouds, so that the whole upper body is carried by
  // one bone.
  creature.ball('neck', breast, [1.5, 1.1, 1.1], NAVY, { blend: 0.4 });
  // With a ball 1.5 wide and 1.1 high, this offset falls almost exactly on its surface, so the arm
  // grows out of the chest without a gap.
  const shoulder = add(breast, [1.45, 0.3, 0]);
  const hand = arms(
    creature,
    { shoulder, carrier: 'neck' },
    {
      elbow: [0.95, -0.9, 0],
      hand: [0.25, -0.1, 1.2],
      radii: [0.7, 0.52, 0.58],
      color: NAVY,
      hands: SKY,
    },
  );
  cuff(creature, 'forearm_L', 'hand_L', 0.55, LIGHT, 0.24);
  // Two bolts leave the same grip in nearly opposite directions, 2.9 up and 2.2 down, and so look
  // like one bolt of about 5.1 held in the fist. The flag keeps it to a single hand.
  const grip = { ...beside(hand, [0.05, 0, 0.2]), single: true };
  sprout(creature, grip, { ...STRIKE, long: 2.9, wide: 0.5, toward: [0.45, 1, 0.3] });
  sprout(creature, grip, { ...STRIKE, long: 2.2, wide: 0.42, toward: [-0.45, -1, -0.1] });
  puff(creature, { at: add(shoulder, [0, 0.35, -0.2]), out: UP, bone: 'neck' }, [1.15, 0.8, 1.05], CLOUD, 9);
  puff(creature, { at: add(breast, [0, 0.3, -1.1]), out: UP, bone: 'neck' }, [1.4, 1.1, 0.9], CLOUD, 9);
  // Tints only the downward sides of the clouds, which gives them shade beneath.
  creature.blush('#7f8fe0', /puff/, facing(DOWN, 0.3), 0.5);
  badge(creature, creature.spot(/^neck/, breast, FORWARD), BOLT, 0.75, LIGHT);
}
