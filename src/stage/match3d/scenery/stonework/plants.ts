// What grows on slabs, along the border and in the field. Each stands on the origin and is about 100 units wide.
import { Vector3 } from 'three';
import { TAU } from '../../../../game/core/numbers';
import { colorMix, hexColor, shaded } from '../../../kit3d/geometry';
import type { Growth } from '../../looks/types';
import { type Ball, type Corner, type Hoop, ORIGIN, type Sheet, toward, UP } from './sheet';
import type { Workbench } from './workbench';

/**
 * Draws about the origin on the sheet it is given and returns nothing; `setUp` turns, scales and
 * places the result. The exports of this module are spread into the table `MODELS`, so renaming a
 * model here changes the name by which `adorn` finds it.
 */
export type Model = (sheet: Sheet, growth: Growth, bench: Workbench) => void;

const BARK = [0x40262a, 0x96643c];
const FLESH = 0xf3e6cf;
const FLOWER_HEART = 0xffc93c;
/**
 * In radians, about 137.5 degrees. Its multiples spread round a circle without lining up, however
 * many there are.
 */
const GOLDEN_ANGLE = 2.4;
/** Where snow thins out, it is as blue as the shade around it. */
const SNOW_SHADE = 0x5078c4;
/** A drift from its middle out: share of its radius, height over the leaves, and how white it is. */
const DRIFT: readonly (readonly [share: number, height: number, white: number])[] = [
  [0.4, 5.2, 0.95],
  [0.75, 4.6, 0.45],
  [1, 0.6, 0],
];

/** So much of a ball of foliage is solid between its flat sides. */
const SOLID = 0.84;

/** Low, broad and closed, so that its rim reads as a place. Its radius is 50. */
export const bush: Model = (sheet, growth, bench) => {
  // Where there are fewer puffs they are 1.05 times as large, which narrows the gaps. Their
  // middles stand at 52 less the radius, so a puff of 18 and one of 22 end at the same rim.
  const around = bench.byDetail(8, 7);
  const puffs: Ball[] = [];
  for (let index = 0; index < around; index++) {
    const radius = bench.between(18, 22) * bench.byDetail(1, 1.05);
    const bearing = (TAU * index) / around + bench.plusMinus(0.12);
    puffs.push(puff(sheet, growth, bench, toward(bearing, 52 - radius, 9), radius, 0.7));
  }
  const crowns = 3;
  for (let index = 0; index < crowns; index++) {
    const centre = toward((TAU * index) / crowns + 0.5, 13, bench.between(21, 26));
    puffs.push(puff(sheet, growth, bench, centre, 20, 1));
  }
  // Flat sides lie within the true ball, so a puff of radius 20 is handed over as 16.8 and does
  // not claim room that its mesh leaves open.
  sheet.hollow(puffs.map(({ centre, radius }) => ({ centre, radius: SOLID * radius })));
  if (growth.snow === undefined) return;
  // One turn for all four drifts, so that they keep their places among themselves however it
  // falls. A step of 2.1 is about a third of a circle.
  const turn = bench.angle();
  drift(sheet, bench, puffs, toward(turn, 5), 25, growth.snow);
  for (let index = 0; index < 3; index++) {
    const middle = toward(turn + 1 + 2.1 * index, bench.between(33, 37));
    drift(sheet, bench, puffs, middle, bench.between(7, 12), growth.snow);
  }
};

/** A bush for a field full of them: flat, and of few triangles. */
export const tussock: Model = (sheet, growth, bench) => {
  for (let index = 0; index < 3; index++)
    puff(sheet, growth, bench, toward((TAU * index) / 3, 20, 4), 32, 0.35);
};

export const tree: Model = (sheet, growth, bench) => {
  trunk(sheet, 9, 56);
  const puffs: Ball[] = [];
  for (let index = 0; index < 4; index++) {
    const centre = toward((TAU * index) / 4, 26, bench.between(56, 68));
    puffs.push(puff(sheet, growth, bench, centre, bench.between(27, 33), 0.7));
  }
  puffs.push(puff(sheet, growth, bench, new Vector3(0, 88, 0), 33, 1));
  if (growth.snow !== undefined) drift(sheet, bench, puffs, ORIGIN, 29, growth.snow);
};

export const pine: Model = (sheet, { leaves: [dark, base, light], snow }, bench) => {
  trunk(sheet, 8, 30);
  for (let tier = 0; tier < 3; tier++) {
    // Radii are 50, 38 and 26, feet 22, 56 and 90. A tier ends 58 above its foot while the next
    // starts at 34, so they overlap by 24 and no gap shows.
    const [radius, foot] = [50 - 12 * tier, 22 + 34 * tier];
    const hoops: Hoop[] = [
      [radius, foot, dark],
      [0.62 * radius, foot + 22, base],
      [0, foot + 58, snow ?? light],
    ];
    sheet.lathe(ORIGIN, hoops, { sides: 12, ribs: 0.22, faceted: true, turn: bench.angle() });
  }
};

export const palm: Model = (sheet, { leaves: [dark, base, light] }, bench) => {
  const crown = new Vector3(22, 112, 0);
  sheet.tube([ORIGIN, new Vector3(3, 45, 0), new Vector3(11, 85, 0), crown], [9, 5], [0x7c5434, 0xd8a868]);
  for (let frond = 0; frond < 7; frond++) {
    const bearing = (TAU * frond) / 7 + bench.plusMinus(0.2);
    const point = (swing: number, out: number, up: number, tone: number) => ({
      at: toward(bearing + swing, out, up).add(crown),
      color: hexColor(tone),
    });
    // The spine rises 14 halfway out and the tip drops 14 below the crown, which bends the frond.
    // Its two faces share the line from root over spine to tip. Their corners run in the same
    // sense; reversing one would make it face the other way.
    const [root, spine, tip] = [point(0, 0, 0, dark), point(0, 34, 14, light), point(0, 68, -14, base)];
    sheet.face(root, point(0.36, 38, 2, base), tip, spine);
    sheet.face(root, spine, tip, point(-0.36, 38, 2, dark));
  }
};

export const cactus: Model = (sheet, _growth, bench) => {
  const limb = (foot: Vector3, radius: number, height: number) => {
    const hoops: Hoop[] = [
      [0.9 * radius, 0, 0x24542c],
      [radius, height - radius, 0x4c9440],
      [0.65 * radius, height - 0.25 * radius, 0x84c058],
      [0, height, 0xb0dc78],
    ];
    sheet.lathe(foot, hoops, { sides: 10, ribs: 0.16 });
  };
  limb(ORIGIN, 17, 104);
  for (const side of [-1, 1]) {
    const elbow = new Vector3(33 * side, bench.between(34, 56), 0);
    // The arm starts on the trunk's axis 12 below the elbow, runs outward and bends up. The limb
    // then starts 5 below the elbow, inside the tube's end, which covers the joint.
    const path = [new Vector3(0, elbow.y - 12, 0), new Vector3(27 * side, elbow.y - 9, 0), elbow];
    sheet.tube(path, [9, 10], [0x24542c, 0x5ca448]);
    limb(elbow.clone().setY(elbow.y - 5), 11, bench.between(32, 42));
  }
};

export const deadTree: Model = (sheet, { gem }, bench) => {
  const wood = [0x1c141c, 0x54404c];
  sheet.tube([ORIGIN, new Vector3(-4, 40, 2), new Vector3(5, 80, 0), new Vector3(-2, 128, 0)], [14, 1], wood);
  for (let branch = 0; branch < 4; branch++) {
    const [bearing, fork] = [GOLDEN_ANGLE * branch, 34 + 15 * branch];
    const tip = toward(bearing + 0.4, bench.between(40, 54), fork + 44);
    sheet.tube([new Vector3(0, fork, 0), toward(bearing, 30, fork + 12), tip], [7, 1.5], wood, 4);
    ball(sheet, tip, 4.5, gem[1], 0.6);
  }
};

export const mushrooms: Model = (sheet, { gem: [deep, bright] }, bench) => {
  const sides = bench.byDetail(12, 8);
  const one = (foot: Vector3, size: number) => {
    // Scales radius and height only; tone and glow pass unchanged. The stem ends at 42 and the cap
    // starts at 34, so the stem runs up into the cap at either size.
    const scaled = (hoops: Hoop[]) =>
      hoops.map(([radius, height, tone, glow]): Hoop => [radius * size, height * size, tone, glow]);
    const stem: Hoop[] = [
      [14, 0, shaded(FLESH, 0.4)],
      [9, 42, FLESH],
    ];
    const cap: Hoop[] = [
      [36, 34, shaded(deep, 0.35)],
      [38, 43, deep, 0.15],
      [26, 59, colorMix(deep, bright, 0.5), 0.2],
      [0, 66, bright, 0.2],
    ];
    sheet.lathe(foot, scaled(stem), { sides: 6 });
    sheet.lathe(foot, scaled(cap), { sides });
    for (let spot = 0; spot < 4 && size === 1; spot++)
      ball(sheet, toward(1.6 * spot, 12 + 4 * spot, 61 - 2.6 * spot).add(foot), 6, FLESH, 0.2);
  };
  one(new Vector3(-10, 0, -6), 1);
  one(new Vector3(30, 0, 20), 0.55);
};

export const coral: Model = (sheet, { gem }, bench) => {
  for (let arm = 0; arm < 7; arm++) {
    // Inner arms are tall and outer ones low: the first reaches 10 out and at least 84 up, the
    // last 46 out and at most 52 up.
    const [bearing, out] = [GOLDEN_ANGLE * arm, 10 + 6 * arm];
    const tip = toward(bearing, out, bench.between(84, 100) - 8 * arm);
    sheet.tube([ORIGIN, toward(bearing, 0.85 * out, 0.4 * tip.y), tip], [10, 7], gem);
    ball(sheet, tip, 10, gem[1], 0.1);
  }
};

export const tuft: Model = (sheet, { leaves: [dark, base, light] }, bench) => {
  const tones = [colorMix(dark, base, 0.6), hexColor(light)];
  for (let blade = 0; blade < 8; blade++)
    sheet.leaf(
      new Vector3(0, 2 + blade, 0),
      UP,
      GOLDEN_ANGLE * blade,
      bench.between(40, 54) - 2 * blade,
      tones,
    );
};

export const flowers: Model = (sheet, growth, bench) => {
  tuft(sheet, growth, bench);
  for (let index = 0; index < 3; index++) blossom(sheet, toward(2.1 * index, 22, 22), UP, 19, growth.bloom);
};

export function blossom(sheet: Sheet, centre: Vector3, axis: Vector3, radius: number, petal: number): void {
  const hoops: Hoop[] = [
    [radius, 0, petal],
    [0.36 * radius, 0.1 * radius, petal],
    [0, 0.3 * radius, FLOWER_HEART],
  ];
  sheet.lathe(centre, hoops, { sides: 10, ribs: 0.38, axis });
}

export function ball(sheet: Sheet, centre: Vector3, radius: number, tone: number, glow = 0): void {
  // Flatter below than above: it goes from 0.6 of the radius under `centre` to 0.9 over it. A
  // radius of 10 spans -6 to 9 and is widest at 2.
  const hoops: Hoop[] = [
    [0.7 * radius, -0.6 * radius, shaded(tone, 0.5), glow],
    [radius, 0.2 * radius, tone, glow],
    [0, 0.9 * radius, tone, glow],
  ];
  sheet.lathe(centre, hoops, { sides: 6 });
}

function trunk(sheet: Sheet, radius: number, height: number): void {
  sheet.tube([ORIGIN, new Vector3(0, height, 0)], [1.5 * radius, 0.8 * radius], BARK, 6);
}

/** A ball of foliage: deep where it meets the next, light on its crown by as much as it stands in the `sun`. */
function puff(
  sheet: Sheet,
  growth: Growth,
  bench: Workbench,
  centre: Vector3,
  radius: number,
  sun: number,
): Ball {
  const [dark, base, light] = growth.leaves;
  // `sun` limits how light the crown gets: 0.35 in `tussock` allows a share of at most 0.175,
  // while a full 1 gives 0.3 to 0.5.
  const crown = colorMix(base, light, sun * bench.between(0.3, 0.5));
  const hoops: Hoop[] = [
    [0.88 * radius, -0.5 * radius, shaded(dark, 0.5)],
    [radius, 0.1 * radius, dark],
    [0.66 * radius, 0.72 * radius, colorMix(base, crown, 0.5)],
    [0, radius, crown],
  ];
  sheet.lathe(centre, hoops, {
    sides: bench.byDetail(10, 8),
    ribs: bench.byDetail(0.08, 0),
    turn: bench.angle(),
  });
  const { leaves } = bench;
  for (let leaf = 0; leaf < leaves; leaf++) {
    // Runs from 0.25 to just under 0.98, so the leaves sit on the upper part. The square root
    // below makes the normal one long: a rise of 0.6 goes with 0.8 outward, which puts the leaf's
    // root on the ball.
    const rise = 0.25 + (0.73 * leaf) / leaves;
    const normal = toward(GOLDEN_ANGLE * leaf + centre.x, Math.sqrt(1 - rise * rise), rise);
    const root = centre.clone().addScaledVector(normal, radius);
    const tip = colorMix(base, light, sun * rise * bench.between(0.45, 1.05));
    const length = radius * bench.between(0.42, 0.52);
    sheet.leaf(root, normal, bench.plusMinus(0.5), length, [colorMix(dark, tip, 0.5), tip]);
    // One flower a puff, on the fifth leaf from the last; with fewer than five leaves there is
    // none. `root` is moved in place, which works because nothing reads it afterwards.
    if (leaf === leaves - 5 && !bench.lite) ball(sheet, root.addScaledVector(normal, 4), 2.8, growth.bloom);
  }
  return { centre, radius };
}

/** A cushion of snow over the leaves, round but never a circle. */
function drift(
  sheet: Sheet,
  bench: Workbench,
  puffs: readonly Ball[],
  middle: Vector3,
  radius: number,
  snow: number,
): void {
  const sides = bench.byDetail(14, 9);
  const [long, lobed] = [bench.angle(), bench.angle()];
  const corner = (bearing: number, [share, thick, white]: (typeof DRIFT)[number]): Corner => {
    // Whole multiples of the bearing make the outline meet itself after a full turn. The bulge
    // stays between 0.81 and 1.19.
    const bulge = 1 + 0.13 * Math.sin(2 * bearing + long) + 0.06 * Math.sin(3 * bearing + lobed);
    const at = topOf(puffs, toward(bearing, share * bulge * radius).add(middle));
    const normal = toward(bearing, share, 1).normalize();
    return { at: at.setY(at.y + thick), normal, color: colorMix(SNOW_SHADE, snow, white) };
  };
  const top = corner(0, [0, DRIFT[0][1], 1]);
  // Bearings run backwards, which together with the order of corners below decides which side of a
  // face is its front. Changing one without the other turns the snow over.
  const spokes = Array.from({ length: sides }, (_, side) =>
    DRIFT.map((hoop) => corner((-TAU * side) / sides, hoop)),
  );
  spokes.forEach((spoke, side) => {
    const next = spokes[(side + 1) % sides];
    sheet.face(top, spoke[0], next[0]);
    for (let ring = 1; ring < DRIFT.length; ring++)
      sheet.face(spoke[ring - 1], spoke[ring], next[ring], next[ring - 1]);
  });
}

/** The highest leaves over a place. */
function topOf(puffs: readonly Ball[], { x, z }: Vector3): Vector3 {
  const heights = puffs.map(({ centre, radius }) => {
    // By Pythagoras, 12 to the side of a ball of radius 20 leaves 400 - 144 = 256, so its skin is
    // 16 above the centre. Outside the ball the root would be NaN and spoil the maximum, so 0, the
    // ground, is taken.
    const room = radius ** 2 - (x - centre.x) ** 2 - (z - centre.z) ** 2;
    return room > 0 ? centre.y + Math.sqrt(room) : 0;
  });
  // Needs at least one puff, as the maximum of nothing is -Infinity.
  return new Vector3(x, Math.max(...heights), z);
}
