// A sulphur-yellow tyrant, all jaw and no arms, until it rears up as a titan with fists of black glass.
import {
  all,
  arms,
  type BipedBody,
  biped,
  build,
  bunch,
  type Creature,
  cracks,
  type Design,
  either,
  everywhere,
  eyes,
  facing,
  fan,
  muzzle,
  not,
  onLimb,
  onTube,
  patch,
  rocks,
  row,
  SAURIAN,
  skull,
  spine,
  sprout,
  stripes,
  TORSO,
  TRUNK,
  tail,
  tigerStripes,
  UP,
  type V2,
} from '../kit';

/**
 * Builds a big-jawed biped whose last stage changes its build as well as its size. `TITAN` is
 * merged into the frame for that stage, and the same test decides between `stubbyArms` and
 * `glassArms`. Both helpers need the finished body, so they run after `biped`. Head, tail, stripes
 * and the crest of glass then follow one path for all stages, with `creature.by` choosing the
 * numbers.
 */
const SULPHUR = '#f5b324';
const RUST = '#c9481c';
const OBSIDIAN = '#2c2238';
const MAGMA = '#ff6a1c';
const BELLY = '#fff0c4';
/**
 * The horns, the crest and the shoulder shards spread this recipe and set their own sizes.
 */
const GLASS = { kind: 'shard', color: [OBSIDIAN, '#4a3560', '#ff5a24'] } as const;

/**
 * None of these keys appears among the frame's other options, so merging them replaces no value
 * chosen by `creature.by`. A key added to both places would take the value given here, because
 * this object is spread last.
 */
const TITAN = {
  chest: 1.7,
  hips: 1.55,
  broad: 1.15,
  legs: [1.1, 0.72, 0.88],
  stance: 1.6,
  energy: 0.65,
} as const;

export const pyroclast: Design = (creature) => {
  // Before the last stage the condition yields `false`, and spreading `false` into an object adds
  // nothing.
  const frame = build(creature, SAURIAN, {
    trunk: creature.by<V2>([0.4, 0.3], [0.55, 0.9], [1.8, 0.35]),
    neck: creature.by<V2>([1, 0.35], [1.15, 0.8], [1.8, 1]),
    throat: creature.by(0.6, 0.7, 1),
    height: creature.by(1.1, 1.8, 2.2),
    ...(creature.stage === 2 && TITAN),
  });
  const body = biped(creature, frame, SULPHUR, { kind: 'paw', color: RUST, claws: OBSIDIAN });
  if (creature.stage < 2) stubbyArms(creature, body, creature.by(0.8, 1.1, 0));
  else glassArms(creature, body);
  skull(creature, SULPHUR, { size: [creature.by(1.02, 1.02, 1.15), 0.92, 1.05], cheeks: 0.7 });
  muzzle(creature, {
    color: SULPHUR,
    chin: BELLY,
    long: creature.by(0.36, 0.62, 0.8),
    wide: creature.by(0.52, 0.58, 0.64),
    jaw: creature.by(1.1, 1.15, 1.25),
    fangs: creature.by(0.08, 0.14, 0.22),
    smile: creature.by(1.3, 0.9, 0.3),
    lip: '#7a2410',
  });
  eyes(creature, 'fierce', {
    iris: ['#8f1414', '#ff4a24'],
    size: creature.by(0.95, 0.88, 0.85),
    top: creature.by(0.14, 0.25, 0.27),
    irisSize: creature.by(0.85, 0.7, 0.65),
    apart: 38,
    high: 18,
  });
  creature.bearing = { jaw: creature.by(0, 0, 0.5) };
  sprout(creature, creature.onHead(42, 42), {
    ...GLASS,
    long: creature.by(0.4, 0.7, 1.2),
    wide: 0.24,
    comb: [0.2, 0.4, -0.6],
  });
  sprout(creature, creature.onHead(0, creature.by(-2, -4, -5)), {
    ...GLASS,
    long: creature.by(0.25, 0.45, 0.75),
    wide: 0.2,
    toward: [0, 1, 0.4],
  });
  // The first two radii follow the hips, while the tip stays at 0.12. With the titan's hips of
  // 1.55 the tail starts at about 1.12 and passes through 0.7.
  const tube = tail(
    creature,
    body,
    'level',
    creature.by(1.8, 2.8, 4.4),
    [frame.hips * 0.72, frame.hips * 0.45, 0.12],
    SULPHUR,
  );
  // The stripes are held to surfaces that face up and a little back, and a patch of 1.3 around the
  // front of the head is cut out so that the face stays plain.
  creature.mark(
    RUST,
    either(TORSO, /^head/),
    all(
      tigerStripes(creature.by(0.55, 0.75, 1), 0.6),
      facing([0, 1, -0.3], 0.1),
      not(patch(creature.onHead(0, 0).at, 1.3)),
    ),
  );
  creature.mark(BELLY, TRUNK, body.bib);
  // The glowing bars are limited by the same bib as the pale belly, so they cannot spill onto the
  // coat when the body's shape changes.
  creature.shine(MAGMA, TRUNK, all(body.bib, stripes(UP, creature.by(0.36, 0.48, 0.72), 0.2)));
  // Head, spine and tail spots are joined into one list, so a single call lays the crest from the
  // crown to the tail with the same shard settings.
  row(
    creature,
    [creature.onHead(180, 55), ...spine(body, creature.by(2, 3, 4), 0.1, 1), ...onTube(tube, 3, 0.3, 0.8)],
    { ...GLASS, long: creature.by(0.7, 1.3, 2.3), wide: creature.by(0.28, 0.42, 0.8), comb: [0, 0.3, -0.2] },
    0.3,
  );
};

/**
 * Nearly all offsets scale with `size`, but the hand's rise of 0.05 is fixed. At 1.1 the elbow
 * offset is 0.275 out, 0.385 down and 0.275 forward.
 */
function stubbyArms(creature: Creature, body: BipedBody, size: number): void {
  arms(creature, body, {
    elbow: [0.25 * size, -0.35 * size, 0.25 * size],
    hand: [0, 0.05, 0.35 * size],
    radii: [0.2 * size, 0.15 * size, 0.17 * size],
    color: SULPHUR,
    claws: OBSIDIAN,
  });
}

/**
 * The numbers are fixed because just the last stage calls this.
 */
function glassArms(creature: Creature, body: BipedBody): void {
  arms(creature, body, {
    elbow: [1.15, -0.95, 0],
    hand: [0.25, -0.45, 1.35],
    radii: [0.92, 0.8, 0.85],
    color: SULPHUR,
    hands: OBSIDIAN,
    claws: MAGMA,
  });
  // The black glass covers the forearm, while the upper arm keeps the sulphur given to `arms`. The
  // cracks reach across both forearm and hand, joining the two.
  creature.mark(OBSIDIAN, /^forearm/, everywhere);
  creature.shine(MAGMA, /^forearm|^hand/, cracks(0.95, 0.06));
  // Rocks and shards share this spot at the very start of the upper arm, so the pauldron moves as
  // one piece.
  const pauldron = onLimb(creature, 'arm_L', 'forearm_L', 0, [0.6, 1, 0]);
  rocks(creature, pauldron, [1, 0.6, 1], [OBSIDIAN, '#4a3560']);
  bunch(creature, pauldron, 3, 38, { ...GLASS, long: 2, wide: 0.55 });
  fan(creature, body.back(-0.35, 20), 2, 35, {
    kind: 'flame',
    long: 2.7,
    color: [MAGMA, '#ff9a24'],
    core: '#ffe566',
    toward: [0.35, 1, -0.3],
  });
}
