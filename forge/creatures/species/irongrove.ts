// A stump in an iron hoop that grows into an armoured oak with a golden crown.
import {
  add,
  all,
  arms,
  beside,
  biped,
  build,
  cuff,
  type Design,
  either,
  eyes,
  fan,
  foliage,
  GIANT,
  grin,
  HEAD,
  hoop,
  horn,
  type Mask,
  not,
  onLimb,
  patch,
  type Sprig,
  skull,
  sprout,
  TRUNK,
  turned,
  UP,
  type V2,
  type V3,
} from '../kit';

/**
 * Builds a heavy two-legged tree whose head is a cut stump, then adds bark, iron and leaves by
 * stage. The frame and the body supply the measures for hoops, so the iron follows the girth of
 * the wood. Work is ordered by age: the shared parts first, then a single twig and an early return
 * for stage 0, then boughs and foliage, and after a second return the armour and beard of the last
 * stage.
 */
const BARKS = ['#9c6840', '#9c6840', '#754838'] as const;
const GROOVE = '#573520';
const WOOD = '#f0cf94';
const IRON = ['#4a5266', '#b4bfd4', '#7a869c'];
const GOLD = '#ffae2a';
/**
 * Holds only the look that all foliage shares; length, width and direction are added where a leaf
 * is used.
 */
type Leaf = Pick<Sprig, 'kind' | 'color' | 'core'>;
const LEAF: Leaf = { kind: 'leaf', color: ['#d9581c', GOLD, '#ffe680'], core: '#ffd84a' };
/** The last autumn. */
const EMBER_LEAF: Leaf = { ...LEAF, color: ['#a01c24', '#f0442c', '#ffc04a'], core: '#ff8a3c' };

export const irongrove: Design = (creature) => {
  // BARKS is a const tuple, so the spread hands over exactly three barks. The first two are equal,
  // and only the third is darker.
  const bark = creature.by(...BARKS);
  const leaf = creature.by(LEAF, LEAF, EMBER_LEAF);
  const frame = build(creature, GIANT, {
    chest: creature.by(0.85, 1, 1.4),
    broad: 1.05,
    hips: creature.by(0.85, 0.95, 1.3),
    throat: creature.by(0.85, 0.85, 1),
    trunk: creature.by<V2>([0.1, 0], [1, 0], [1.7, 0.1]),
    neck: creature.by<V2>([0.95, 0], [1.3, 0.05], [1.7, 0.4]),
  });
  const body = biped(creature, frame, bark, { kind: 'root', color: GROOVE });
  const size = creature.by(1, 1.8, 2.8);
  arms(creature, body, {
    elbow: [0.5 * size, -0.15 * size, 0],
    hand: [0.15 * size, -0.42 * size, 0.3 * size],
    radii: [0.22 * size, 0.22 * size, 0.25 * size],
    color: bark,
    claws: GROOVE,
  });
  skull(creature, bark, { size: [1.02, 1.15, 1], cheeks: 0 });
  creature.hatLift = 0.12;
  creature.headSize = creature.by(1, 1.08, 1.3);
  const top = add(creature.head, [0, 0.25, 0]);
  // Each pair is a radius and a height. The outline climbs the side, then runs inwards at height 1
  // to the centre, which makes the flat sawn top. The colours match the eight points one to one,
  // so adding a point needs a colour too; points close together, such as 0.5 and 0.46, give the
  // sharp edge of a year ring.
  creature.attach(
    creature.onHead(0, 90),
    turned(
      top,
      UP,
      [
        [0.9, 0.3],
        [0.93, 0.8],
        [0.98, 0.98],
        [0.84, 1],
        [0.8, 1],
        [0.5, 1],
        [0.46, 1],
        [0, 1],
      ],
      [bark, bark, GROOVE, GROOVE, WOOD, WOOD, '#c99a5a', WOOD],
      16,
    ),
  );
  grin(creature, { wide: 0.32, smile: creature.by(0.4, 0, -0.3), wavy: 0.025, high: -28, lip: '#2c1a12' });
  eyes(creature, 'glowing', {
    iris: ['#ff9a1c', '#ffe680'],
    white: '#24140f',
    irisSize: 0.8,
    core: '#24140f',
    pupilSize: 0.45,
    almond: 0,
    glint: 0.9,
    apart: 29,
    high: creature.by(8, 16, 20),
    size: creature.by(1.1, 1.45, 1.7),
  });
  sprout(creature, creature.onHead(0, -8), {
    kind: 'horn',
    long: creature.by(0.25, 0.45, 0.6),
    wide: 0.16,
    color: [bark, WOOD],
  });
  // Below zero is groove, which happens where the sine is under 0.25 in size. Six waves cross zero
  // twelve times around the trunk, so there are twelve grooves; the inner sine sways them by up to
  // 0.1 radian with height. The 6 must stay whole for the grain to close at the back.
  const grain: Mask = (at) =>
    Math.abs(Math.sin(Math.atan2(at[0], at[2]) * 6 + Math.sin(at[1] * 2.2) * 0.6)) * 0.2 - 0.05;
  // The patch is taken out of the mask to keep the grooves off the face.
  creature.mark(GROOVE, either(TRUNK, HEAD), all(grain, not(patch(creature.onHead(0, -5).at, 1))));
  // The radius is the hips plus a small gap, so the hoop lies just outside the wood; hips of 0.85
  // with a gap of 0.14 give 0.99.
  creature.add(
    'spine_01',
    hoop(
      add(body.hips, [0, creature.by(0, 0.3, 0.5), 0]),
      UP,
      frame.hips + creature.by(0.14, 0.06, 0.04),
      0.1,
      IRON,
      creature.by(1.6, 2.2, 3.2),
    ),
  );
  // A sapling gets one twig on one side, with three leaves at the place horn returns, and leaves
  // before any of the iron or boughs below.
  if (creature.stage === 0) {
    fan(
      creature,
      horn(
        creature,
        { ...creature.onHead(-90, 35), single: true },
        {
          way: [
            [-0.3, 0.1, 0],
            [-0.55, 0.35, 0],
          ],
          radius: 0.1,
          blunt: 0.6,
          color: bark,
        },
      ),
      3,
      130,
      { ...leaf, long: 0.85 },
    );
    return;
  }

  creature.gloss = IRON[2];
  cuff(creature, 'forearm_L', 'hand_L', 0.55, IRON, size * 0.14);
  // Kept in a variable because the foliage is placed beside the end of this bough.
  const bough = horn(creature, creature.onHead(100, 30), {
    way: [
      [0.5, 0.15, -0.1],
      [0.85, 0.55, -0.25],
    ],
    size: creature.by(0, 1.3, 1.9),
    radius: 0.3,
    blunt: 0.5,
    color: bark,
  });
  // The crown grows on the boughs and leaves the stump bare for a hat, and, from above, the face in sight.
  foliage(
    creature,
    [beside(bough, [0.1, 0.1, 0])],
    creature.by<V3>([0, 0, 0], [0.55, 0.5, 0.55], [0.9, 0.8, 0.9]),
    '#c9501c',
    { ...leaf, long: creature.by(0, 0.65, 1), wide: creature.by(0, 0.28, 0.4) },
  );
  sprout(creature, creature.onHead(14, 42), { ...leaf, long: 0.85, toward: [1, 0.5, -0.1] });
  if (creature.stage === 1) return;
  fan(creature, creature.onHead(0, -42), 5, 70, {
    kind: 'tuft',
    long: 1.7,
    wide: 0.3,
    color: ['#7f9c5a', '#dcebb8'],
    toward: [0, -1, 0.45],
  });
  // Takes its radius from the chest as the lower hoop does from the hips, so a change to the frame
  // moves both.
  creature.add('spine_02', hoop(body.chest, UP, frame.chest + 0.12, 0.1, IRON, 3.6));
  const pauldron = onLimb(creature, 'arm_L', 'forearm_L', 0.2, [0.5, 1, 0]);
  // The profile flares from 1.05 to 1.4 at one height for a flat lower rim, closes to a dome, then
  // runs from radius 0.3 at 0.46 to a point at 1.5, which makes the spike.
  creature.attach(
    pauldron,
    turned(
      pauldron.at,
      [0.55, 1, 0],
      [
        [1.05, -0.6],
        [1.4, -0.6],
        [1.25, -0.08],
        [0.75, 0.36],
        [0.3, 0.46],
        [0, 1.5],
      ],
      IRON,
    ),
  );
};
