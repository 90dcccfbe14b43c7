// A beet that pulled itself out of the ground. It swells, roots, and ends as a warden with lanterns in its antlers.
import {
  type AntlerOptions,
  above,
  add,
  antler,
  arms,
  bead,
  below,
  biped,
  build,
  bunch,
  collar,
  cuff,
  type Design,
  dots,
  everywhere,
  eyes,
  FORWARD,
  grin,
  HEAD,
  jagged,
  onLimb,
  SLENDER,
  skull,
  sprout,
  UP,
  type V2,
  type V3,
} from '../kit';

/**
 * Builds a root-like biped and leaves the function at a different point for each stage. The first
 * ends once the leaves on its head are in place. The second gains a coloured torso, a collar and
 * antlers, and ends with leaves on the antler tips. The last hangs glowing beads on those tips
 * instead and adds a cuff and thorns to the forearms.
 */
const ROOT = '#faecd0';
const BEET = '#c42c74';
const EARTH = '#7f5636';
const CHARD = { kind: 'leaf', color: ['#1f7a3f', '#3fb84a', '#a5e86a'], core: '#8fd85a' } as const;

export const rootkin: Design = (creature) => {
  const frame = build(creature, SLENDER, {
    height: creature.by(0.75, 1.7, 2.9),
    trunk: creature.by<V2>([0.3, 0], [0.6, 0.05], [1.3, 0.3]),
    neck: creature.by<V2>([0.95, 0], [1.35, 0.1], [1.8, 0.6]),
    chest: creature.by(0.48, 0.92, 1.5),
    hips: creature.by(0.5, 0.6, 0.62),
    throat: creature.by(0.42, 0.5, 0.6),
    legs: creature.by<V3>([0.22, 0.15, 0.22], [0.24, 0.2, 0.34], [0.4, 0.38, 0.62]),
  });
  // Legs and arms take the same colour, pale in the first stage and earthy afterwards, while feet
  // and hands are earthy throughout.
  const limbs = creature.by(ROOT, EARTH, EARTH);
  const body = biped(creature, frame, limbs, { kind: 'root', color: EARTH });
  const size = creature.by(0.8, 1.4, 2.6);
  // The hand's height changes sign with age: it is lifted by 0.24 in the first stage (0.3 times
  // 0.8) and hangs 1.82 below in the last (0.7 times 2.6).
  arms(creature, body, {
    elbow: [0.5 * size, -0.25 * size, 0],
    hand: [0.22 * size, creature.by(0.3, -0.45, -0.7) * size, 0.25 * size],
    radii: [0.15 * size, 0.2 * size, 0.2 * size],
    color: limbs,
    hands: EARTH,
    claws: creature.by(undefined, ROOT, ROOT),
  });
  skull(creature, ROOT, { size: [creature.by(1.15, 1.1, 1.05), 1, 1], cheeks: creature.by(0.6, 0.4, 0) });
  // A tapering limb from the centre of the head draws the round skull up towards a point. The beet
  // mark and the leaves that follow dress this crown.
  creature.limb(
    'head',
    { from: creature.head, to: add(creature.head, [0, 1, 0]), fromRadius: 0.7, toRadius: 0.24 },
    ROOT,
  );
  grin(creature, {
    wide: creature.by(0.13, 0.25, 0.42),
    smile: creature.by(0, 0.5, 0.1),
    wavy: creature.by(0, 0, 0.04),
    open: creature.by(0.8, 0, 0),
    high: -26,
    lip: '#5a2434',
  });
  eyes(creature, 'bead', {
    iris: ['#24101c', creature.by('#7a2450', '#b8306f', '#ffb82e')],
    wide: 0.17,
    tall: 0.29,
    apart: 25,
    high: -3,
    ageing: 1.1,
  });
  creature.mark(BEET, HEAD, jagged(above(creature.head[1] + 0.42), 0.07, 0.55));
  creature.blush('#ff9cb0', HEAD, dots([creature.onHead(46, -20)], 0.17), 0.08);
  bunch(creature, creature.onHead(0, 90), creature.by(3, 4, 5), 48, {
    ...CHARD,
    long: creature.by(1.7, 1.8, 2),
    face: FORWARD,
    toward: UP,
  });
  if (creature.stage === 0) return;

  // The order matters: the whole spine is coloured first and the lower part then gets the root
  // colour back. Turned round, the mark that covers everything would hide the narrower one.
  creature.mark(BEET, /^spine/, everywhere);
  creature.mark(ROOT, /^spine/, jagged(below(body.chest[1] - body.girth * 0.35), 0.12, 0.6));
  collar(
    creature,
    body,
    { count: 5, high: creature.by(0, 0.42, 0.6), droop: 0.35 },
    { ...CHARD, long: creature.by(0, 0.9, 1.6) },
  );
  // The order of this list is the order of growth, since the antler takes as many tines from its
  // front as the stage number: one in the second stage, both in the last.
  const tines: AntlerOptions['tines'] = [
    [0.45, [0.05, 0.55, 0.1]],
    [0.7, [0.45, -0.1, 0]],
  ];
  // The returned tips are where the leaves or the lanterns go, so those follow when `way` or
  // `size` changes.
  const tips = antler(creature, creature.onHead(90, 28), {
    way: [
      [0.5, 0.1, 0],
      [0.95, 0.4, 0],
      [1.1, 0.95, 0],
    ],
    size: creature.by(0, 1, 2),
    radius: creature.by(0, 0.16, 0.27),
    blunt: 0.3,
    color: [EARTH, '#b88a5a'],
    tines: tines.slice(0, creature.stage),
  });
  if (creature.stage === 1) {
    sprout(creature, tips, { ...CHARD, long: 0.5 });
    return;
  }
  bead(creature, tips, [0.26, 0.34, 0.26], ['#ff9a24', '#fff3ad'], true);
  cuff(creature, 'forearm_L', 'hand_L', 0.6, ['#4a5266', '#b4bfd4'], 0.3);
  // Both thorns sit nearer the elbow than the cuff, at 0.15 and 0.4 of the forearm against its
  // 0.6, so they stay clear of the metal.
  sprout(
    creature,
    [0.15, 0.4].map((share) => onLimb(creature, 'forearm_L', 'hand_L', share, [1, 0.4, -0.3])),
    { kind: 'thorn', long: 0.8, color: [EARTH, ROOT], bend: [0, 0.3, 0] },
  );
};
