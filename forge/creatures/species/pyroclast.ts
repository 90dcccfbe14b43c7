// All jaw and no arms: a sulphur-yellow tyrant armoured in black glass, with magma in its throat.
import {
  all,
  arms,
  biped,
  build,
  cracks,
  type Design,
  either,
  eyes,
  facing,
  muzzle,
  not,
  onTube,
  patch,
  row,
  SAURIAN,
  skull,
  spine,
  sprout,
  TORSO,
  TRUNK,
  tail,
  tigerStripes,
  UP,
  type V2,
} from '../kit';

const SULPHUR = '#f5b324';
const RUST = '#c9481c';
const OBSIDIAN = '#2c2238';
const MAGMA = '#ff6a1c';
const GLASS = { kind: 'shard', color: [OBSIDIAN, '#4a3560', '#ff5a24'] } as const;

export const pyroclast: Design = (creature) => {
  const frame = build(creature, SAURIAN, {
    trunk: creature.by<V2>([0.4, 0.3], [0.55, 0.9], [0.8, 1.5]),
    neck: creature.by<V2>([1, 0.35], [1.15, 0.8], [1.3, 1.3]),
    throat: creature.by(0.6, 0.7, 0.9),
    height: creature.by(1.1, 1.8, 2.6),
  });
  const body = biped(creature, frame, SULPHUR, { kind: 'paw', color: RUST, claws: OBSIDIAN });
  const size = creature.by(0.8, 1.1, 1.6);
  arms(creature, body, {
    elbow: [0.25 * size, -0.35 * size, 0.25 * size],
    hand: [0, 0.05, 0.35 * size],
    radii: [0.2 * size, 0.15 * size, 0.17 * size],
    color: SULPHUR,
    claws: OBSIDIAN,
  });
  skull(creature, SULPHUR, { size: [1.02, 0.92, 1.05], cheeks: 0.7 });
  muzzle(creature, {
    color: SULPHUR,
    chin: '#fff0c4',
    long: creature.by(0.36, 0.85, 1.2),
    wide: creature.by(0.52, 0.66, 0.72),
    jaw: creature.by(1.25, 1.55, 1.9),
    tusks: creature.by(0, 0.2, 0.3),
    fangs: creature.by(0.08, 0, 0.16),
    smile: 1.3,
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
  creature.bearing = { jaw: creature.by(0, 0, 0.8) };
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
  const tube = tail(
    creature,
    body,
    'level',
    creature.by(1.8, 2.8, 4),
    [frame.hips * 0.72, frame.hips * 0.45, 0.12],
    SULPHUR,
  );
  creature.mark(
    RUST,
    either(TORSO, /^head/),
    all(
      tigerStripes(creature.by(0.55, 0.75, 1), 0.6),
      facing([0, 1, -0.3], 0.1),
      not(patch(creature.onHead(0, 0).at, 1.3)),
    ),
  );
  creature.mark(OBSIDIAN, TRUNK, body.bib);
  creature.shine(MAGMA, TRUNK, all(body.bib, cracks(creature.by(0.5, 0.62, 0.8), 0.05)));
  row(
    creature,
    [creature.onHead(180, 55), ...spine(body, creature.by(2, 3, 4), 0.1, 1), ...onTube(tube, 3, 0.3, 0.8)],
    { ...GLASS, long: creature.by(0.7, 1.3, 2.3), wide: creature.by(0.28, 0.42, 0.65), comb: [0, 0.3, -0.2] },
    0.3,
  );
  if (creature.stage === 2)
    row(creature, spine(body, 3, 0, 0.9, 40), {
      kind: 'flame',
      long: 1.6,
      color: [MAGMA, '#ff9a24'],
      core: '#ffe566',
      comb: UP,
    });
};
