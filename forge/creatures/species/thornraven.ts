// A wading bird in a bone mask, hung with thorns and the berries of nightshade. It ends on four talons, a griffin.
import {
  any,
  BACKWARD,
  BIRD,
  type Body,
  bead,
  beak,
  below,
  beside,
  biped,
  build,
  bunch,
  type Creature,
  collar,
  type Design,
  DROP,
  dots,
  emblem,
  eyes,
  fan,
  featherWings,
  flower,
  HEAD,
  jagged,
  LEGS,
  LION,
  mane,
  nape,
  onLimb,
  patch,
  quadruped,
  row,
  skull,
  spine,
  sprout,
  TRUNK,
  UP,
  type V2,
  type V3,
} from '../kit';

const PLUM = '#862c7f';
const DARK = '#35163f';
const BONE = '#f7edd9';
const VENOM = '#b8f03c';
/**
 * These three are bases to be spread into options, with lengths added at each use. The const
 * assertion keeps each kind as an exact literal; without it the type would widen to string.
 */
const THORN = { kind: 'thorn', color: ['#3f7a2c', VENOM] } as const;
const TALONS = { kind: 'talon', color: '#6fa83c', claws: DARK } as const;
const QUILL = { kind: 'blade', color: [DARK, PLUM, '#f04f9c'] } as const;

/**
 * Picks a two-legged or a four-legged body, then puts the same mask, feathers and thorns on it.
 * This works because both builders return a Body, and the shared steps place things through
 * body.back, body.chest, body.hips and body.girth instead of fixed coordinates.
 */
export const thornraven: Design = (creature) => {
  const body = creature.stage < 2 ? wader(creature) : griffin(creature);
  skull(creature, PLUM, { size: [creature.by(0.94, 0.94, 1.05), 0.9, 0.94], cheeks: 0 });
  beak(creature, {
    color: ['#4a2458', DARK, '#f04f9c'],
    long: creature.by(0.95, 1.5, 1.5),
    wide: creature.by(0.27, 0.3, 0.42),
    hook: creature.by(0.28, 0.55, 0.8),
  });
  eyes(creature, creature.by('staring', 'staring', 'fierce'), {
    iris: ['#4f9c14', VENOM],
    size: creature.by(0.95, 0.85, 0.85),
    lash: 0.07,
    top: creature.by(0.1, 0.1, 0.24),
    pupil: 'diamond',
    pupilSize: creature.by(0.55, 0.45, 0.4),
    apart: 35,
    high: 12,
    ageing: 1.2,
  });
  nape(creature, VENOM, 'spots');
  // The discs near the eyes and the patch at the front of the face are joined before the edge is
  // roughened, so the mask has one ragged outline with no seams inside. The discs sit at 34, 10,
  // close to the eyes at 35, 12, and should follow if those move.
  creature.mark(
    BONE,
    HEAD,
    jagged(any(dots([creature.onHead(34, 10)], 0.52), patch(creature.onHead(0, 0).at, 0.5)), 0.025),
  );
  creature.mark(VENOM, TRUNK, emblem(body.back(0.5), DROP, body.girth * 0.7));
  mane(
    creature,
    { count: 3, to: 62, behind: 12 },
    { ...THORN, long: creature.by(0.55, 0.85, 1.3), wide: 0.18, bend: [0, 0.1, -0.25] },
  );
  collar(
    creature,
    body,
    { count: 6, high: creature.by(0.36, 0.4, 0.6), droop: creature.by(0.6, 0.6, 1) },
    { kind: 'leaf', long: creature.by(0.55, 0.85, 1.6), color: ['#1f5f36', '#6fbf3c'] },
  );
  // The spot is looked up on the spine or neck surface so that the berries rest on the body at
  // every size. The second berry subtracts the spot's own sideways position, which puts it on the
  // midline: at 0.3 the sum is 0.3 - 0.3 = 0.
  const berry = creature.spot(/spine|neck/, body.chest, [0.25, 0.4, 1]);
  bead(
    creature,
    [beside(berry, [0.05, 0, 0.2]), beside(berry, [-berry.at[0], -0.3, 0.22])],
    creature.by(0.14, 0.19, 0.27),
    ['#7f1fb8', '#f07fff'],
  );
  // The raise angle goes from -50 and -40 to 26, so the wings are held low in the first two stages
  // and lifted in the last, while the span grows from 1.4 to 4.6. The quills increase from 4 to 8
  // and the shorter leaf row stays at 5.
  featherWings(creature, {
    root: body.back(0.05, creature.by(70, 70, 40)),
    span: creature.by(1.4, 2.5, 4.6),
    raise: creature.by(-50, -40, 26),
    back: 22,
    arm: DARK,
    rows: [
      { ...QUILL, count: creature.by(4, 6, 8), long: 0.75, wide: creature.by(0.09, 0.1, 0.11) },
      { kind: 'leaf', count: 5, long: 0.34, color: [DARK, '#9c3a8f'] },
    ],
  });
  fan(creature, creature.spot(/^spine/, body.hips, BACKWARD), 5, 60, {
    ...QUILL,
    long: creature.by(1, 1.9, 3),
    toward: [0, 0.1, -1],
    face: UP,
  });
  // Stage 0 has no thorns on its back, so the zero length at the head of the list is not reached.
  if (creature.stage > 0)
    bunch(creature, body.back(0, 42), 3, 38, {
      ...THORN,
      long: creature.by(0, 0.9, 1.3),
      wide: 0.2,
      comb: [0.3, 0.6, 0],
    });
  if (creature.stage === 2)
    flower(creature, { ...creature.onHead(-75, 40), single: true }, 0.6, ['#7f1fb8', '#e8a8ff'], '#ffe14d');
};

/**
 * Requires a stage below 2. Every list ends in zeros, so at stage 2 it would produce a frame
 * without height, trunk or legs.
 */
function wader(creature: Creature): Body {
  const frame = build(creature, BIRD, {
    height: creature.by(1.3, 2, 0),
    hips: creature.by(0.72, 0.88, 0),
    chest: creature.by(0.66, 0.95, 0),
    trunk: creature.by<V2>([0.2, 0.2], [0.4, 0.55], [0, 0]),
    throat: creature.by(0.42, 0.45, 0),
    neck: creature.by<V2>([1.2, 0.1], [1.7, 0.3], [0, 0]),
    legs: creature.by<V3>([0.38, 0.16, 0.33], [0.54, 0.21, 0.46], [0, 0, 0]),
    stance: creature.by(0.45, 0.62, 0),
  });
  const body = biped(creature, frame, PLUM, TALONS);
  // Bone names depend on the build: the two-legged body has 'shin_L' and 'foot_L', while the
  // four-legged one uses 'front_shin_L' and 'front_paw_L' for its forelegs. The names passed to
  // spur must match the body just made.
  spur(creature, 'shin_L', 'foot_L', creature.by(0.3, 0.5, 0));
  return body;
}

/**
 * Fixed numbers are enough because stage 2 is the one stage that leads here. The body has to exist
 * before the spine thorns, which are laid out along it.
 */
function griffin(creature: Creature): Body {
  const frame = build(creature, LION, {
    height: 2.7,
    chest: 1.55,
    hips: 1.15,
    neck: [2.1, 1.2],
    legs: [0.92, 0.46, 0.68],
    stance: 1.25,
  });
  const body = quadruped(creature, frame, PLUM, TALONS);
  // Takes the colour from the talons themselves, so the lower legs and the feet cannot drift apart
  // in hue. The ragged line at height 1.1 hides the change into plum.
  creature.mark(TALONS.color, LEGS, jagged(below(1.1), 0.1));
  spur(creature, 'front_shin_L', 'front_paw_L', 0.9);
  row(creature, spine(body, 3, 0.3, 1.1), { ...THORN, long: 1.1, comb: [0, 0, -0.4] });
  return body;
}

/**
 * Puts one thorn 35% of the way down the shin, pointing outward and back. The caller chooses the
 * limb, which lets both bodies share it.
 */
function spur(creature: Creature, shin: string, foot: string, long: number): void {
  sprout(creature, onLimb(creature, shin, foot, 0.35, [1, 0, -0.6]), { ...THORN, long, comb: [0, 0.6, 0] });
}
