// The gifts style: slabs of ice with stacks of wrapped boxes, fir trees, candy canes and baubles.
import {
  BoxGeometry,
  CatmullRomCurve3,
  ConeGeometry,
  CylinderGeometry,
  IcosahedronGeometry,
  SphereGeometry,
  Vector3,
} from 'three';
import {
  type ColorRule,
  colorMix,
  type GroundPoint,
  hexColor,
  noiseAt,
  noisyTube,
  pointAround,
  pointBetween,
  type ScatterSite,
  shaded,
} from '../../../kit3d/geometry';
import { SLAB_LOOKS } from '../../scenery/stonework/slab-looks';
import { laySlabs, type SlabLook } from '../../scenery/stonework/slabs';
import type { Finish, ShapeBuilder, Workbench } from '../../scenery/stonework/workbench';

/**
 * Covers an obstacle with snowy slabs and decorates each by its place in the list: every third
 * gets a tree, the others a stack of boxes, and slabs with too little room stay bare. Each
 * decoration is built upward from the height of its slab, and the heights reached come back so
 * that the tallest becomes the height of the whole shape. Sizes, places and colours are drawn from
 * the bench as the pieces are built.
 */
const GIFT_COLORS = [0xd62f3a, 0x1f8a4c, 0xf2f4f8, 0x2a6bd6, 0xe8b53a, 0xb02a7c];
const RIBBON_COLORS = [0xf2d24a, 0xf4f6fa, 0xd62f3a, 0x1f8a4c, 0xf2d24a, 0xf4f6fa];
/** Sideways and upward, in cane heights. */
const CANE_PATH = [
  [0, 0],
  [0, 0.5],
  [0, 0.9],
  [0.1, 1.04],
  [0.2, 0.9],
  [0.21, 0.78],
];

/**
 * A slab with less room than this carries nothing and counts with its bare top.
 */
const LEAST_ROOM = 14;

export const ICE_ROCK = { detail: 2, amp: 0.3, squash: 0.6, floorY: -0.2, cuts: 3 };

/**
 * The base is the underside of the box, not its middle, so boxes can be stacked by adding up
 * heights.
 */
interface GiftPlan {
  at: GroundPoint;
  base: number;
  width: number;
  height: number;
  depth: number;
  yaw: number;
}

/** Dark under its snow, or the wall would be white on white. */
const DRIFT: SlabLook = {
  ...SLAB_LOOKS.crystal,
  tops: [0x5470ac, 0x6884bc],
  edge: 0xffffff,
  bevel: 12,
  corner: 16,
  heights: [36, 50],
};

/**
 * At least one slab is needed, since Math.max of nothing is -Infinity.
 */
export const giftsShape: ShapeBuilder = (bench, outline) =>
  Math.max(
    ...laySlabs(bench, outline, DRIFT).map(({ centre, top, room, flat }, index) => {
      if (room < LEAST_ROOM) return top;
      // The trinket goes four fifths of the way from the centre to a picked point of the flat top,
      // which leaves the middle to the stack or tree.
      buildTrinket(bench, pointBetween(centre, bench.pick(flat), 0.8), top);
      // Indices 0 and 2 of each three get a stack, index 1 a tree. Both start 1 below the top, so
      // that no gap shows under them.
      if (index % 3 !== 1)
        return buildStack(bench, { ...centre, r: 0.8 * room, d: room }, top - 1, room > 34);
      // A room of 40 gives a tree of 120; from 50 on the cap of 150 holds.
      const height = Math.min(150, 3 * room);
      buildGiftTree(bench, centre, top - 1, height);
      return top + height;
    }),
  );

export function buildGiftBox(bench: Workbench, { at, base, width, height, depth, yaw }: GiftPlan): void {
  const paper = bench.pick(GIFT_COLORS);
  const ribbon = bench.pick(RIBBON_COLORS);
  const snowy = bench.chance(0.15);
  // Box geometry is centred on its origin, hence the lift by half the height. Paper and ribbon
  // bands share this placement, so they turn together.
  const centred = { at, lift: base + height / 2, yaw };
  const color: ColorRule = (x, y, z, normalY) =>
    snowy && normalY > 0.8
      ? colorMix(paper, 0xf4f8ff, 0.82)
      : shaded(paper, 0.9 + 0.2 * noiseAt(0.3, x, y, z));
  bench.bake(bench.block(width, height, depth, bench.byDetail(3, 2)), centred, { color, crease: 42 });

  // The bands are slightly larger than the box, or their faces would flicker in the plane of the
  // paper. A box 60 wide and 50 deep gets a band of 8 that stands out 0.9 at either end of its
  // width.
  const band = Math.max(2.4, 0.16 * Math.min(width, depth));
  bench.bake(new BoxGeometry(1.03 * width, 1.02 * height, band), centred, { color: ribbon, crease: 60 });
  bench.bake(new BoxGeometry(band, 1.02 * height, 1.03 * depth), centred, { color: ribbon, crease: 60 });
  // A box without snow always gets a bow, a snowy one about half the time.
  if (snowy && !bench.chance(0.5)) return;

  const loopSize = Math.max(3.4, 0.26 * Math.min(width, depth));
  // The loops are sunk into the lid: at a loop size of 13 their centre is 1.95 above it and they
  // reach 6.5 down.
  const lift = base + height + 0.15 * loopSize;
  for (const turn of [0.7, -0.7]) {
    const loop = new SphereGeometry(loopSize, bench.byDetail(9, 6), bench.byDetail(6, 4));
    bench.bake(loop, { at, lift, yaw: yaw + turn, scale: [1.5, 0.5, 0.75] }, { color: ribbon, crease: 40 });
  }
  bench.bake(
    new SphereGeometry(0.42 * loopSize, 6, 4),
    { at, lift },
    { color: shaded(ribbon, 0.8), crease: 40 },
  );
}

const snowColor: ColorRule = (x, y, z, normalY) =>
  colorMix(colorMix(0xdce8ff, 0xfafcff, noiseAt(0.05, x, y, z)), 0xa9c0ee, normalY < 0.5 ? 0.5 : 0);

const firColor: ColorRule = (x, y, z, normalY) =>
  colorMix(colorMix(0x1d5a34, 0x2f8048, noiseAt(0.2, x, y, z)), 0xf2f7ff, normalY > 0.5 ? 0.12 : 0);

function speckled(bench: Workbench): Finish {
  // The colour is picked anew at each call, not once per ball, which is what makes the speckles.
  return { color: () => hexColor(bench.pick(GIFT_COLORS)), crease: 80, glow: 0.7 };
}

function buildStack(bench: Workbench, site: ScatterSite, ground: number, big: boolean): number {
  let base = ground;
  // A radius of 32 gives a lowest box 49.6 wide; the cap of 86 sets in at about 55.
  let width = Math.min(1.55 * site.r, 86);
  // A big stack has exactly three boxes. A small one has one, and a second on an even chance that
  // is drawn only once, before box 1.
  const goesOn = (box: number) => (big ? box < 3 : box < 1 || (box < 2 && bench.chance(0.5)));
  for (let box = 0; goesOn(box); box++) {
    const height = width * bench.between(0.62, 0.92);
    const yaw = bench.between(0, 3.1);
    const at = box > 0 ? bench.near(site, 0.125 * width) : site;
    buildGiftBox(bench, { at, base, width, height, depth: width * bench.between(0.82, 1.07), yaw });
    base += height;
    width *= bench.between(0.7, 0.82);
  }
  return base;
}

function buildGiftTree(bench: Workbench, at: GroundPoint, base: number, size: number): void {
  const trunk = new CylinderGeometry(0.04 * size, 0.05 * size, 0.16 * size, 6);
  bench.bake(trunk, { at, lift: base + 0.08 * size }, { color: 0x5a3a22, crease: 60 });
  const tiers = bench.byDetail(4, 3);
  for (let tier = 0; tier < tiers; tier++) {
    const rise = tier / tiers;
    const radius = size * (0.3 - 0.2 * rise);
    const height = size * (0.34 - 0.06 * rise);
    // The tiers overlap. At size 100 with four tiers they start at 12, 27.5, 43 and 58.5, and the
    // lowest is 34 tall, so it reaches 46, well into the second.
    const bottom = base + size * (0.12 + 0.62 * rise);
    const cone = new ConeGeometry(radius, height, bench.byDetail(12, 8), 1);
    bench.bake(
      cone,
      { at, lift: bottom + height / 2, yaw: bench.between(0, 3) },
      { color: firColor, crease: 55 },
    );
    // The coarser detail gives a count of 0 and leaves the tree without ornaments.
    for (let ornament = 0; ornament < bench.byDetail(3, 0); ornament++) {
      const spot = pointAround(at, bench.angle(), radius * bench.between(0.55, 0.85));
      bench.bake(
        new SphereGeometry(0.022 * size, 6, 4),
        { at: spot, lift: bottom + height * bench.between(0.12, 0.42) },
        speckled(bench),
      );
    }
  }
  bench.bake(
    new IcosahedronGeometry(0.05 * size),
    { at, lift: base + 0.98 * size },
    { color: 0xffe27a, crease: 60, glow: 1 },
  );
}

function buildTrinket(bench: Workbench, at: GroundPoint, ground: number): void {
  // One draw decides among all three, so the shares are 0.4 canes, 0.4 baubles and 0.2 ice stones.
  // A fresh draw for each test would shift them.
  const kind = bench.rng();
  if (kind < 0.4) {
    buildCandyCane(bench, at, ground);
  } else if (kind < 0.8) {
    const radius = bench.between(4, 8);
    bench.bake(new SphereGeometry(radius, 8, 6), { at, lift: ground + 0.85 * radius }, speckled(bench));
  } else {
    bench.stone(ICE_ROCK, at, ground - 1, bench.between(6, 14), 0.65, { color: snowColor, crease: 34 });
  }
}

function buildCandyCane(bench: Workbench, at: GroundPoint, ground: number): void {
  const height = bench.between(34, 64);
  const tilt = bench.between(0.1, 0.24);
  const direction = bench.angle();
  const curve = new CatmullRomCurve3(CANE_PATH.map(([out, up]) => new Vector3(out * height, up * height, 0)));
  bench.bake(
    noisyTube(curve, 14, 6, () => Math.max(2.1, 0.045 * height), bench.rng, 0.02),
    { at, lift: ground - 1, rot: bench.tipped(direction, tilt) },
    {
      // A full red and white turn takes 2π / 0.46, about 13.7 units of height. The shares of x and
      // z make the stripes slant round the cane.
      color: (x, y, z) => hexColor(Math.sin(0.46 * (y + 0.6 * x + 0.6 * z)) > 0 ? 0xdd2d3c : 0xf7f7f7),
      crease: 60,
    },
  );
}
