// A fawn with two budding twigs, who ends up carrying a whole blossoming tree.
import {
  type AntlerOptions,
  antler,
  type Bearing,
  below,
  brows,
  build,
  bunch,
  collar,
  DEER,
  type Design,
  DOWN,
  dots,
  ears,
  eyes,
  fan,
  flower,
  foliage,
  jagged,
  LEGS,
  mantle,
  muzzle,
  nape,
  quadruped,
  skull,
  spine,
  sprout,
  TORSO,
  TRUNK,
} from '../kit';

const HIDE = '#d98f4e';
const BARK = '#6b4028';
const CREAM = '#fff3dc';
const BLOSSOM = ['#ffffff', '#ff8fb8'];
const LEAF = { kind: 'leaf', color: ['#2c8f3e', '#6fd148', '#c3f06a'], core: '#a5e86a' } as const;
const WOOD = [BARK, '#a8703e'];

/**
 * Shares its body and face across all stages, then splits at the antlers. Stages 0 and 1 finish
 * inside the branch that returns early, and the code after it dresses the full-grown tree, relying
 * on the number of tips the antler gives back at stage 2.
 */
export const thornstag: Design = (creature) => {
  // The coat darkens with the stage. Body, skull and ears all read this one value, so they match.
  const hide = creature.by(HIDE, '#c77c42', '#b06c3a');
  const body = quadruped(creature, build(creature, DEER), hide, { kind: 'hoof', color: '#43281e' });
  skull(creature, hide, {
    size: [creature.by(1, 0.92, 0.88), 0.92, 0.96],
    cheeks: creature.by(0.6, 0.3, 0.3),
  });
  muzzle(creature, {
    color: CREAM,
    long: creature.by(0.25, 0.5, 0.7),
    wide: 0.3,
    nose: '#43281e',
    noseSize: 0.13,
  });
  eyes(creature, 'doe', { iris: ['#14502a', '#72e060'], apart: 34, ageing: 0.8 });
  nape(creature, CREAM, 'spots');
  creature.bearing = creature.by<Bearing>({ tilt: 8 }, { wave: 0.45 }, { nod: -2 });
  ears(creature, {
    shape: 'leaf',
    long: 0.95,
    wide: 0.33,
    color: hide,
    inner: '#ffc9b8',
    root: 62,
    lean: 68,
  });
  creature.mark(CREAM, TRUNK, body.bib);
  // Merges two rows of spots into one list: three higher on the flank and two lower, at 24 and 58
  // degrees, five in total. The ranges differ, so the rows do not line up.
  creature.mark(
    CREAM,
    TORSO,
    dots(
      [...spine(body, 3, 0.35, 1.1, 24), ...spine(body, 2, 0.55, 0.95, 58)],
      creature.by(0.13, 0.17, 0.24),
    ),
  );
  creature.mark(BARK, LEGS, jagged(below(creature.by(0.55, 1, 1.9)), 0.1));
  // Keeps the position and bone of the spot on the back but replaces its direction, so the tail
  // leaves point up and backward.
  bunch(creature, { ...body.back(1.35), out: [0, 1, -0.9] }, 2, 35, {
    ...LEAF,
    long: creature.by(0.75, 1, 1.5),
  });
  collar(
    creature,
    body,
    { count: creature.by(5, 6, 7), high: creature.by(0.36, 0.45, 0.62) },
    { ...LEAF, long: creature.by(0.55, 0.95, 1.5) },
  );

  // Each entry is a share along the antler followed by the direction of the branch. The order
  // matters, because the young stages take entries from the front of the list.
  const tines: AntlerOptions['tines'] = [
    [0.45, [-0.3, 0.45, 0.2]],
    [0.6, [0.5, 0.12, 0]],
    [0.25, [0.3, 0.25, 0.4]],
  ];
  // The slice gives one tine at stage 0, two at stage 1 and three at stage 2. With the main beam,
  // three tines make the four tips that the last stage reads by index, so shortening the list
  // would leave tips[3] undefined.
  const tips = antler(creature, creature.onHead(80, 62), {
    way: [
      [0.15, 0.35, -0.05],
      [0.45, 0.7, -0.12],
      [0.55, 1.1, -0.1],
    ],
    size: creature.by(0.7, 1.6, 2.1),
    radius: creature.by(0.1, 0.15, 0.26),
    blunt: 0.4,
    color: WOOD,
    tines: tines.slice(0, creature.stage + 1),
  });
  // Young antlers get leaves on each tip, one at stage 0 and three at stage 1, and a single
  // blossom on the head. The mantle of leaves along the back is added at stage 1.
  if (creature.stage < 2) {
    for (const tip of tips) fan(creature, tip, creature.by(1, 3, 3), 110, { ...LEAF, long: 0.68 });
    flower(creature, creature.onHead(52, 48), 0.26, BLOSSOM, '#ffd23c');
    if (creature.stage === 1) mantle(creature, body, [0.1, 0.35], [0, 35], { ...LEAF, long: 0.9 });
    return;
  }
  // Tips 0 and 2 bear blossom, and the loop below gives leaves to 1 and 3, so each of the four is
  // dressed once.
  foliage(creature, [tips[0], tips[2]], [0.85, 0.58, 0.8], '#e8609c', {
    kind: 'petal',
    long: 0.8,
    wide: 0.3,
    color: ['#f76fa8', '#ffb3d1', '#fff0f4'],
  });
  for (const tip of [tips[1], tips[3]]) fan(creature, tip, 2, 90, { ...LEAF, long: 0.9 });
  // A second ruff under the first. It sits lower, at 0.35 against 0.62, and its leaves are longer,
  // 1.7 against 1.5, so the darker layer shows beyond the light one. The colour follows the spread
  // to override the one in LEAF.
  collar(
    creature,
    body,
    { count: 7, high: 0.35 },
    { ...LEAF, long: 1.7, color: ['#1c5f36', '#2f9a44', '#6fd148'] },
  );
  sprout(creature, creature.onHead(0, -62), { kind: 'tuft', long: 1, color: CREAM, toward: DOWN });
  brows(creature, CREAM, 10, 0.08);
  for (const spot of spine(body, 2, 0.6, 1)) flower(creature, spot, 0.42, BLOSSOM, '#ffd23c');
};
