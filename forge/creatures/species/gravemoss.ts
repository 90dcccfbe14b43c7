// A grub that lives in a fossil shell and lets things grow on it, until one day it spreads wings of stone.
import {
  above,
  add,
  all,
  BACKWARD,
  BRUTE,
  below,
  beside,
  build,
  type Design,
  dots,
  eyes,
  FORWARD,
  facing,
  grin,
  HEAD,
  horn,
  jagged,
  LEGS,
  mix,
  mothWings,
  nape,
  puff,
  quadruped,
  skull,
  stripes,
  TRUNK,
  toadstool,
  UP,
  type V2,
  type V3,
} from '../kit';

/**
 * Builds a squat four-legged creature with a round shell on its back, in a look that changes with
 * creature.stage. The frame from build goes to quadruped, and the body that comes back gives the
 * places and girth that later steps lean on. Head and face come next, then the shell, whose middle
 * and size steer its two painted patterns and everything planted on top. Wings come last and are
 * skipped at stage 0.
 */
const CHALK = '#e6dcc0';
const STONE = '#b8a888';
const MOSS = '#5fa83a';
const OCHRE = '#e8792c';
const CAP = ['#1f8fb8', '#6fe6f0'];

export const gravemoss: Design = (creature) => {
  const frame = build(creature, BRUTE, {
    height: creature.by(0.85, 1.4, 2.1),
    slope: 0,
    length: creature.by(1.3, 1.8, 2.4),
    chest: creature.by(0.68, 0.95, 1.35),
    hips: creature.by(0.68, 1, 1.35),
    neck: creature.by<V2>([0.75, 0.75], [0.85, 1.2], [1.1, 1.7]),
    legs: creature.by<V3>([0.22, 0.18, 0.22], [0.3, 0.2, 0.25], [0.5, 0.32, 0.38]),
    stance: creature.by(0.6, 1.15, 1.8),
    sprawl: true,
    energy: 0.7,
  });
  const body = quadruped(creature, frame, creature.by(CHALK, CHALK, STONE), {
    kind: 'nub',
    color: '#5f5548',
  });
  creature.headSize = creature.by(1, 1.1, 1.42);
  skull(creature, CHALK, { cheeks: 0.6 });
  grin(creature, { wide: 0.24, smile: 0.15, wavy: 0.035, high: -26, lip: '#4a3f34' });
  eyes(creature, 'sleepy', {
    iris: ['#0f4a66', CAP[1]],
    irisSize: 1.05,
    top: 0.24,
    slant: creature.by(-0.22, -0.15, 0.1),
    hood: STONE,
    size: creature.by(1.05, 1.25, 1.45),
    apart: 35,
    high: creature.by(5, 15, 20),
  });
  // Both conditions must hold: at least 0.5 above the head's centre and turned far enough to the
  // rear, which keeps the moss off the face.
  creature.mark(MOSS, HEAD, jagged(all(above(creature.head[1] + 0.5), facing(BACKWARD, -0.25)), 0.05, 0.55));
  nape(creature, CHALK, 'spots');
  creature.mark(OCHRE, TRUNK, stripes(FORWARD, creature.by(0.5, 0.65, 0.85), 0.28));
  creature.mark('#5f5548', LEGS, below(body.hips[1] * 0.55));
  if (creature.stage < 2) creature.blush('#f5a58c', HEAD, dots([creature.onHead(52, -18)], 0.17), 0.08);
  else
    horn(creature, creature.onHead(0, 6), {
      way: [
        [0, 0.15, 0.45],
        [0, 0.5, 0.85],
        [0, 1.05, 0.95],
      ],
      radius: 0.26,
      color: [STONE, OCHRE],
    });
  // The path climbs to 0.95, then drops and turns back from 0.85 to 0.62 sideways, so the tip
  // curls in like a young fern.
  const frond: V3[] = [
    [0.15, 0.5, 0],
    [0.45, 0.95, 0],
    [0.85, 0.9, 0],
    [0.85, 0.6, 0],
    [0.62, 0.62, 0],
  ];
  horn(creature, creature.onHead(50, 58), {
    way: frond,
    size: creature.by(0.8, 1.1, 1.5),
    radius: 0.1,
    blunt: 0.9,
    color: ['#3f7a2c', '#b8e85a'],
  });
  if (creature.stage > 0)
    puff(
      creature,
      { at: mix(body.chest, creature.head, 0.45), out: UP, bone: 'neck' },
      [body.girth * 1.2, body.girth * 1.05, body.girth * 0.6],
      MOSS,
      16,
    );

  const size = creature.by(1.15, 1.35, 1.75);
  const seat = body.back(creature.by(0.85, 0.95, 1));
  // The shell sinks into the back: its centre is 0.62 of size above the seat but it reaches 1.05
  // of size down. With size 1.75 that leaves about 0.75 below the seat, so no gap shows.
  const middle = add(seat.at, [0, size * 0.62, -0.2]);
  creature.ball('spine_01', middle, [size * 0.66, size * 1.05, size * 1.05], '#f0d9a8', { island: 'shell' });
  // Gives a point's place on the shell seen from the side: the turn around the middle as a
  // fraction from -0.5 to 0.5, and the distance in units of size. Sideways position is ignored, so
  // both flanks carry the same pattern.
  const fromMiddle = (at: V3): V2 => [
    Math.atan2(at[1] - middle[1], at[2] - middle[2]) / (2 * Math.PI),
    Math.hypot(at[1] - middle[1], at[2] - middle[2]) / size,
  ];
  // Distance to the nearest whole number, from 0 to 0.5; 2.8 gives 0.2. It turns a steadily rising
  // value into evenly repeated lines.
  const offWhole = (value: number): number => Math.abs(value - Math.round(value));
  // Below zero means painted, so Math.max keeps only what passes both tests: twelve ribs, and only
  // beyond 0.7 of size. The 12 must stay whole, or the ribs would not meet where the turn jumps
  // from 0.5 to -0.5.
  creature.mark(
    OCHRE,
    /shell/,
    (at) => Math.max(offWhole(fromMiddle(at)[0] * 12) - 0.22, 0.7 - fromMiddle(at)[1]) * 0.5,
  );
  // Adding the turn to the distance makes a spiral that moves out by 1/2.8, about 0.36 of size,
  // per round. The jump of one whole turn at the rear vanishes in offWhole, so the line runs on
  // unbroken until 0.86.
  creature.mark(
    '#6b4a30',
    /shell/,
    (at) =>
      Math.max(offWhole(fromMiddle(at)[1] * 2.8 + fromMiddle(at)[0]) - 0.15, fromMiddle(at)[1] - 0.86) * 0.4,
  );
  // Slightly under the shell's peak, 1.64 against 1.67 of size, so the moss and toadstool are
  // rooted in it. The direction is replaced by UP to keep them upright whatever way the seat
  // leans.
  const top = { ...beside(seat, [0, size * 1.64, -0.2]), out: UP };
  puff(creature, top, [size * 0.48, size * 0.25, size * 0.62], MOSS, 8);
  toadstool(creature, top, size * 0.46, CAP);
  if (creature.stage === 0) return;
  mothWings(creature, {
    root: body.back(0.2, 55),
    span: creature.by(0, 2.6, 4.8),
    raise: creature.by(0, 0, 12),
    back: 26,
    pitch: 0,
    ragged: 0.12,
    thick: 0.12,
    zones: [
      [0.6, ['#fff3d0', CHALK]],
      [0.8, OCHRE],
      [1, MOSS],
    ],
    eye: [CAP[1], '#14607c'],
  });
};
