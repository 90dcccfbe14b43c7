// The minions that stand still: a shroom, a totem, two turrets and the wall pieces. Each stands on height 0 and
// faces +z. Wall pieces are pale, since the game tints them by their element.
import { sprig } from '../creatures/ornament/sprigs';
import type { Tint } from '../creatures/sculpt/color';
import type { Mesh } from '../creatures/sculpt/mesh';
import { chunk, hoop, orb, sweep, turned } from '../creatures/sculpt/pieces';
import { add, aim, scale, UP, type V3, ZERO } from '../creatures/sculpt/vector';

/**
 * The lists below run from dark to light and are shared: stone by post and rampart, ice by totem
 * and mirror wall, copper by storm turret and pylon. Changing one recolours each minion that uses
 * it.
 */
const INK = '#2a1838';
const STONE = ['#8d8f9e', '#e6e4e0'];
const ICE = ['#6fb8f0', '#c8f0ff', '#ffffff'];
const LEAF = ['#2f8f3a', '#8fe05a'];
const COPPER = ['#a85a28', '#f0a850'];

/**
 * Profile points are radius, then height. The eyes sit on the stem: at height 0.72 its radius is
 * about 0.69, and an eye 0.27 to the side at depth 0.63 lies equally far from the axis. Reshaping
 * the stem means moving the face too.
 */
export function shroom(): Mesh[] {
  // Both rings follow the cap's profile. Between its points (0.72, 1.98) and (0.3, 2.12), radius
  // 0.42 gives height 2.08, so those spots are half sunk. The upper three start at 30 degrees,
  // midway between two of the lower six.
  const spots = [...around(6, 0.92, 1.78, 0), ...around(3, 0.42, 2.08, 30)];
  return [
    turned(
      ZERO,
      UP,
      [
        [0, 0],
        [0.55, 0.02],
        [0.72, 0.3],
        [0.68, 0.8],
        [0.5, 1.4],
      ],
      ['#e8cfa0', '#fff6e0'],
    ),
    turned(
      ZERO,
      UP,
      [
        [0, 1.3],
        [1, 1.24],
        [1.22, 1.38],
        [1.12, 1.66],
        [0.72, 1.98],
        [0.3, 2.12],
        [0, 2.14],
      ],
      ['#f0d8ff', '#7a34c0', '#a04ee0', '#cf7cf5'],
      18,
    ),
    ...spots.map((at) => orb(at, [0.2, 0.11, 0.2], '#d8ff7a')),
    ...face([0, 0.72, 0.63], 0.27, 0.15),
    ...around(5, 0.6, 0.05, 36).map((at) =>
      sprig(at, outward(at, 0.3), { kind: 'leaf', long: 0.65, color: LEAF, face: UP }),
    ),
  ];
}

/**
 * The five crystals at the base start at 36 degrees, half their spacing of 72, so none stands in
 * front of the face. The pair at the shoulders is one crystal mirrored by the sign of its x.
 */
export function totem(): Mesh[] {
  return [
    chunk([0, 0.25, 0], [0.95, 0.34, 0.95], ['#46588a', '#93a8d4'], 1),
    turned(
      ZERO,
      UP,
      [
        [0.52, 0.3],
        [0.56, 0.9],
        [0.42, 1],
        [0.68, 1.2],
        [0.72, 1.7],
        [0.55, 2.02],
        [0, 2.08],
      ],
      ['#6f94d0', '#e4f4ff'],
      10,
    ),
    hoop([0, 1, 0], UP, 0.5, 0.1, '#38d8ff'),
    orb([0, 1.36, 0.68], [0.26, 0.18, 0.3], '#ffffff'),
    orb([0, 1.45, 0.95], 0.09, INK),
    ...face([0, 1.68, 0.6], 0.32, 0.13),
    ...[-1, 1].map((side) => shard([0.42 * side, 1.85, 0], [0.45 * side, 1, 0], 0.75, 0.2, ICE)),
    shard([0, 1.95, -0.1], UP, 1.3, 0.32, ['#2aa8ff', '#9ff0ff', '#ffffff']),
    ...around(5, 0.62, 0.35, 36).map((at) => shard(at, outward(at, 1.3), 0.8, 0.17, ICE)),
  ];
}

export function poisonTurret(): Mesh[] {
  // The petals are rooted at radius 0.42, where the bulb is about 0.49 wide at height 1.75, so
  // their ends stay hidden inside it.
  const petals = around(7, 0.42, 1.75, 0).map((at) =>
    sprig(at, outward(at, 0.35), {
      kind: 'leaf',
      long: 0.9,
      wide: 0.34,
      color: ['#a02a9c', '#ff7ad0'],
      face: UP,
    }),
  );
  // The bulb starts at 1.5, below the stem's end at 1.6, so no gap shows. Its profile climbs to
  // the lip at 2.6 and then drops to 2.3 on the axis, which makes a hollow mouth for the glowing
  // orb.
  return [
    turned(
      ZERO,
      UP,
      [
        [0, 0],
        [0.55, 0.05],
        [0.7, 0.45],
        [0.55, 0.95],
        [0.26, 1.25],
        [0.24, 1.6],
      ],
      ['#3f9a3c', '#a8e860'],
    ),
    turned(
      ZERO,
      UP,
      [
        [0.2, 1.5],
        [0.55, 1.8],
        [0.5, 2.15],
        [0.28, 2.4],
        [0.38, 2.6],
        [0.24, 2.6],
        [0, 2.3],
      ],
      ['#6a2aa8', '#c060e8', '#e8ff70'],
    ),
    orb([0, 2.58, 0], 0.2, '#c8ff3a'),
    ...petals,
    ...face([0, 0.62, 0.6], 0.26, 0.14),
    ...around(6, 0.5, 0.1, 30).map((at) =>
      sprig(at, outward(at, 0.25), { kind: 'leaf', long: 0.95, color: LEAF, face: UP }),
    ),
  ];
}

export function stormTurret(): Mesh[] {
  // The coils rise and narrow together: heights 0.72, 1 and 1.28 with radii 0.52, 0.43 and 0.34.
  // The ball reaches down to 1.38 and so covers the open end of the mast at 1.6.
  return [
    turned(
      ZERO,
      UP,
      [
        [0, 0],
        [0.85, 0],
        [0.85, 0.25],
        [0.6, 0.45],
        [0.3, 0.55],
        [0.2, 1.6],
      ],
      ['#343c78', '#7080c8'],
    ),
    ...[0, 1, 2].map((coil) => hoop([0, 0.72 + 0.28 * coil, 0], UP, 0.52 - 0.09 * coil, 0.11, COPPER)),
    orb([0, 2, 0], 0.62, ['#ffb01c', '#fff7a8']),
    ...face([0, 2.1, 0.53], 0.24, 0.13),
    ...around(3, 0.5, 1.65, 60).map((at) => shard(at, outward(at, 1.5), 1.1, 0.13, ['#3a8cff', '#c8f4ff'])),
  ];
}

export function post(): Mesh[] {
  // The last number given to chunk differs for each block in these minions, from 1 in the totem to
  // 10 in the rampart.
  return [
    chunk([0, 0.3, 0], [0.8, 0.4, 0.8], STONE, 2),
    chunk([0, 1.1, 0], [0.62, 0.75, 0.62], STONE, 3),
    chunk([0, 2, 0], [0.68, 0.45, 0.68], STONE, 4),
    hoop([0, 1.6, 0], UP, 0.52, 0.1, '#ffffff'),
  ];
}

export function mirrorWall(): Mesh[] {
  // The tallest pane is in the middle. The 2 subtracted below is the middle index of these five,
  // so another count needs another offset.
  const heights = [0.65, 0.9, 1.05, 0.85, 0.7];
  // Place and lean share a sign, so the panes spread like a fan: the first stands at x -0.76 and
  // leans by -0.2. Every other pane is 0.05 further forward, which keeps neighbours out of one
  // plane.
  const panes = heights.map((long, i) =>
    shard([0.38 * (i - 2), 0, 0.05 * (i % 2)], [0.1 * (i - 2), 1, 0], long, 0.27, ICE),
  );
  return [chunk([0, 0.08, 0], [1, 0.12, 0.36], ICE, 5), ...panes];
}

export function cagePost(): Mesh[] {
  const trunk = sweep({
    path: [ZERO, [0.1, 0.8, 0], [-0.08, 1.5, 0.05], [0, 2.1, 0]],
    // The trunk narrows from 0.55 to 0.3 over a height of 2.1, about 0.12 for each unit. The hoops
    // below shrink by 0.11 a unit to follow it, so change both together.
    width: (t) => 0.55 - 0.25 * t,
    color: ['#8a6040', '#d8a870'],
  });
  // A negative rise sends the four roots outward and down. The const assertion keeps the top leaf
  // ball's place a tuple of three, where a plain array literal would widen to a list of numbers.
  return [
    trunk,
    ...around(4, 0.3, 0.3, 45).map((at) => shard(at, outward(at, -0.5), 0.6, 0.2, '#8a6040')),
    ...[0.7, 1.4].map((height) =>
      hoop([0, height, 0], UP, 0.55 - 0.11 * height, 0.09, ['#78849a', '#e0e8f0'], 1.5),
    ),
    ...[...around(4, 0.3, 2, 0), [0, 2.25, 0] as const].map((at) => orb(at, 0.33, LEAF)),
  ];
}

export function pylon(): Mesh[] {
  // The orb reaches down to 1.59 and hides the open top of the mast at 1.7.
  return [
    turned(
      ZERO,
      UP,
      [
        [0, 0],
        [0.7, 0],
        [0.62, 0.3],
        [0.3, 0.45],
        [0.18, 1.7],
      ],
      ['#586090', '#d8dcf0'],
      8,
    ),
    ...[0.8, 1.1, 1.4].map((height) => hoop([0, height, 0], UP, 0.55 - 0.15 * height, 0.09, COPPER)),
    orb([0, 1.95, 0], 0.36, ['#ffd23c', '#ffffff']),
    ...[-1, 1].map((side) =>
      shard([0.15 * side, 1.55, 0], [0.7 * side, 1, 0], 1, 0.11, ['#d8dcf0', '#ffffff']),
    ),
  ];
}

export function rampart(): Mesh[] {
  // The two upper stones are centred at 0.35 either side, close to the joints at 0.33 between the
  // lower three, as in laid masonry.
  return [
    ...[-0.66, 0, 0.66].map((x, i) => chunk([x, 0.3, 0], [0.42, 0.36, 0.46], STONE, 6 + i)),
    ...[-0.35, 0.35].map((x, i) => chunk([x, 0.85, 0], [0.44, 0.34, 0.4], STONE, 9 + i)),
    orb([0.38, 1.1, 0], [0.3, 0.1, 0.26], LEAF),
    orb([-0.78, 0.56, 0.05], [0.2, 0.08, 0.22], LEAF),
  ];
}

/** Two glossy eyes and a small open mouth. */
function face(middle: V3, apart: number, size: number): Mesh[] {
  const eyes = [-1, 1].flatMap((side) => {
    const at = add(middle, [apart * side, 0, 0]);
    // The highlight's sideways shift is not multiplied by the side, so both eyes catch the light
    // on the same side. Its forward shift assumes a face that looks along +z.
    return [
      orb(at, [size * 0.85, size * 1.15, size * 0.6], INK),
      orb(add(at, [size * 0.25, size * 0.45, size * 0.42]), size * 0.32, '#ffffff'),
    ];
  });
  return [
    ...eyes,
    orb(add(middle, [0, -size * 1.3, size * 0.5]), [size * 0.55, size * 0.35, size * 0.3], '#a02848'),
  ];
}

function shard(root: V3, toward: V3, long: number, wide: number, color: Tint): Mesh {
  return sprig(root, toward, { kind: 'crystal', long, wide, color, toward });
}

/** Evenly spaced places on a level circle, starting `first` degrees from the front. */
function around(count: number, radius: number, height: number, first: number): V3[] {
  // A start of 180 / count leaves the front free: five places from 36 degrees fall at 36, 108,
  // 180, 252 and 324.
  return Array.from({ length: count }, (_, i) =>
    add(scale(aim(first + (360 * i) / count, 0), radius), [0, height, 0]),
  );
}

/**
 * The level part always has length 1, so the rise is a slope: 1 means 45 degrees. The point must
 * lie off the axis, or the division gives NaN; the callers pass places from rings with a radius
 * above zero.
 */
function outward([x, , z]: V3, rise: number): V3 {
  const length = Math.hypot(x, z);
  return [x / length, rise, z / length];
}
