// What is built or has set hard: crystals and spires for slabs, and the landmarks that look down on an arena.
// Each stands on the origin, faces +z and is about 100 units wide.
import { Vector3 } from 'three';
import { TAU } from '../../../../game/core/numbers';
import { colorMix, shaded, type Tone } from '../../../kit3d/geometry';
import { ball, type Model } from './plants';
import { type Hoop, ORIGIN, type Sheet, toward } from './sheet';

/**
 * Dark, middle and light, the order in which `pillar` takes them apart.
 */
export const MARBLE = [0x6c5470, 0xb4a4ac, 0xece2d2];
const BONE = [0x8c7868, 0xf4ead4];
/**
 * An eighth of a turn sets the corners on the diagonals, so the flat sides look along x and z. A
 * block of reach 40 thus has its front about 28 from its middle, which is where `idol` puts its
 * face.
 */
export const SQUARE = { sides: 4, turn: TAU / 8, faceted: true };

/**
 * The first shaft is the tall one in the middle. The others stand 17 out and lean away from it by
 * 0.4 to 0.65 of their rise; steps of 2.4 radians keep neighbours from lining up.
 */
export const crystals: Model = (sheet, { gem: [deep, bright] }, bench) => {
  for (let shaft = 0; shaft < bench.byDetail(6, 4); shaft++) {
    const bearing = 2.4 * shaft;
    const [radius, height] = shaft === 0 ? [19, 104] : [bench.between(10, 14), bench.between(46, 74)];
    const hoops: Hoop[] = [
      [0.7 * radius, -4, shaded(deep, 0.4)],
      [radius, 0.68 * height, deep, 0.2],
      [0, height, bright, 0.45],
    ];
    const axis = toward(bearing, shaft === 0 ? 0.12 : bench.between(0.4, 0.65), 1).normalize();
    sheet.lathe(toward(bearing, shaft && 17), hoops, { sides: 5, faceted: true, axis, turn: bench.angle() });
  }
};

export const spires: Model = (sheet, { rock: [dark, light], gem }, bench) => {
  for (const [index, height] of [150, 92, 64].entries()) {
    const radius = 12 + 0.11 * height;
    const hoops: Hoop[] = [
      [radius, 0, dark],
      [0.7 * radius, 0.5 * height, colorMix(dark, light, 0.5)],
      [0.3 * radius, 0.85 * height, light],
      [0, height, gem[1], 0.4],
    ];
    const axis = toward(2.4 * index, 0.06 + 0.1 * index, 1).normalize();
    // `index && 28` is 0 for the first, so the tallest stands in the middle.
    sheet.lathe(toward(2.4 * index, index && 28), hoops, {
      sides: 5,
      faceted: true,
      axis,
      turn: bench.angle(),
    });
  }
};

export const column: Model = (sheet, _growth, bench) => {
  const isWhole = bench.chance(0.55);
  pillar(sheet, ORIGIN, { height: isWhole ? 112 : bench.between(52, 80), isWhole });
};

export const obelisk: Model = (sheet, { rock: [dark, light], gem }) => {
  block(sheet, ORIGIN, 40, 16, [dark, light]);
  // It rises from 16, the top of its plinth. The hoops at 104 and 105 are so close that rock gives
  // way to gem almost at once.
  const shaft: Hoop[] = [
    [25, 16, dark],
    [17, 104, light],
    [18, 105, gem[0], 0.4],
    [0, 132, gem[1], 0.7],
  ];
  sheet.lathe(ORIGIN, shaft, SQUARE);
};

export const peak: Model = (sheet, { rock: [dark, light], snow = 0xf0f4ff }, bench) => {
  for (const [x, height] of [
    [0, 84],
    [-36, 52],
    [34, 60],
  ]) {
    // Radii follow the height, so the three are alike in shape. Snow begins between 0.6 and 0.64
    // of the way up: at about 50 to 54 on the middle one, which is 84 high.
    const hoops: Hoop[] = [
      [0.55 * height, 0, dark],
      [0.24 * height, 0.6 * height, light],
      [0.21 * height, 0.64 * height, snow],
      [0, height, snow],
    ];
    sheet.lathe(new Vector3(x, 0, x ? 10 : 0), hoops, {
      sides: 10,
      ribs: 0.2,
      faceted: true,
      turn: bench.angle(),
    });
  }
};

export const volcano: Model = (sheet, { rock: [dark, light], gem }, bench) => {
  const hoops: Hoop[] = [
    [58, 0, dark],
    [33, 26, colorMix(dark, light, 0.5)],
    [20, 54, light],
    [15, 52, gem[0], 0.6],
    [0, 48, gem[1], 1],
  ];
  sheet.lathe(ORIGIN, hoops, { sides: 14, ribs: 0.12, faceted: true });
  for (const bearing of [0.9, 1.6, 2.4]) {
    // The first three hoops are the outer slope from foot to rim, before the last two turn down
    // into the crater. The lava runs along them, so a hoop added among them changes its path too.
    const flow = hoops
      .slice(0, 3)
      .map(([radius, height]) => toward(bearing + bench.plusMinus(0.14), 0.95 * radius, height));
    sheet.tube(flow, [1.5, 4], gem);
  }
};

export const pyramid: Model = (sheet, { rock, gem }) => {
  // Reach falls by the same 14 by which the foot rises: 68, 54, 40, 26. The top is then at 56,
  // where the cap starts.
  for (let step = 0; step < 4; step++) block(sheet, new Vector3(0, 14 * step, 0), 68 - 14 * step, 14, rock);
  const cap: Hoop[] = [
    [17, 56, gem[0], 0.3],
    [0, 76, gem[1], 0.6],
  ];
  sheet.lathe(ORIGIN, cap, SQUARE);
};

export const portal: Model = (sheet, { rock, gem: [deep, bright] }) => {
  const centre = new Vector3(0, 44, 0);
  const onRing = (angle: number, radius: number) =>
    new Vector3(Math.cos(angle), Math.sin(angle), 0).multiplyScalar(radius).add(centre);
  block(sheet, ORIGIN, 42, 10, rock);
  // Thirteen points for twelve steps, as the last repeats the first and closes the ring. It begins
  // three steps back, at the lowest point, so the joint lies at the plinth.
  sheet.tube(
    Array.from({ length: 13 }, (_, step) => onRing((TAU * (step - 3)) / 12, 34)),
    [7, 7],
    rock,
  );
  // Turned about z, so heights here run forward. The edge at 31 lies inside the tube, which fills
  // 27 to 41, and no gap shows.
  const light: Hoop[] = [
    [31, 0, shaded(deep, 0.3), 0.6],
    [16, 1, deep, 0.8],
    [0, 2, bright, 1],
  ];
  sheet.lathe(centre, light, { sides: 12, axis: new Vector3(0, 0, 1) });
  for (let stone = 0; stone < 5; stone++) ball(sheet, onRing((Math.PI * stone) / 4, 50), 4.5, bright, 0.6);
};

export const lighthouse: Model = (sheet, { rock, gem }) => {
  block(sheet, ORIGIN, 32, 10, rock);
  // Both ends of a band carry its one tone, so two hoops share a joint and the stripes meet
  // sharply: at height 24 the bone of band 0 ends and the gem of band 1 begins.
  const bands = [0, 1, 2, 3].flatMap((band) =>
    [band, band + 1].map((end): Hoop => [17 - 1.5 * end, 10 + 14 * end, band % 2 ? gem[0] : BONE[1]]),
  );
  const lantern: Hoop[] = [
    [16, 68, rock[0]],
    [9, 70, 0xffe890, 1],
    [9, 80, 0xffe890, 1],
    [15, 80, gem[0]],
    [0, 94, gem[0]],
  ];
  sheet.lathe(ORIGIN, [...bands, ...lantern], { sides: 10, faceted: true });
};

export const ribs: Model = (sheet) => {
  for (let rib = 0; rib < 5; rib++) {
    const [x, height] = [22 * (rib - 2), 66 - 9 * Math.abs(rib - 1.5)];
    for (const side of [-1, 1]) {
      // Pairs of distance from the middle and share of the height. The last stops 4 short of the
      // middle, so the two sides do not meet at the top.
      const bow = [
        [22, 0],
        [30, 0.4],
        [22, 0.8],
        [4, 1],
      ];
      sheet.tube(
        bow.map(([out, up]) => new Vector3(x + 6 * up, up * height, side * out)),
        [5, 1.5],
        BONE,
      );
    }
  }
};

export const throne: Model = (sheet, { rock, gem }) => {
  block(sheet, ORIGIN, 56, 9, rock);
  block(sheet, new Vector3(0, 9, 0), 40, 9, rock);
  block(sheet, new Vector3(0, 18, 2), 22, 14, gem);
  // The blades fan out: the middle one is upright and 72 long, the outermost are 45 long and lean
  // by 0.6. Their feet at 16 are sunk 2 into the step.
  for (let blade = -3; blade <= 3; blade++) {
    const height = 72 - 9 * Math.abs(blade);
    const hoops: Hoop[] = [
      [5, 0, gem[0]],
      [8, 0.6 * height, gem[0], 0.1],
      [0, height, gem[1], 0.4],
    ];
    const axis = new Vector3(0.2 * blade, 1, 0).normalize();
    sheet.lathe(new Vector3(5 * blade, 16, -16), hoops, { sides: 4, faceted: true, axis });
  }
};

export const beacon: Model = (sheet, { rock, gem: [deep, bright] }) => {
  block(sheet, ORIGIN, 44, 12, rock);
  // The last hoop drops from the lip at 47 back to 44, which leaves the bowl hollow; the flames
  // stand at that depth.
  const bowl: Hoop[] = [
    [16, 12, rock[0]],
    [11, 28, rock[1]],
    [34, 44, rock[1]],
    [30, 47, deep, 0.5],
    [0, 44, deep, 0.8],
  ];
  sheet.lathe(ORIGIN, bowl, { sides: 8, faceted: true });
  for (const [x, height] of [
    [0, 58],
    [-16, 36],
    [17, 40],
  ]) {
    const flame: Hoop[] = [
      [7, 0, bright, 1],
      [0.27 * height, 0.3 * height, bright, 0.8],
      [0.1 * height, 0.7 * height, deep, 0.8],
      [0, height, deep, 0.8],
    ];
    sheet.lathe(new Vector3(x, 44, 0), flame, { sides: 8, axis: new Vector3(0.015 * x, 1, 0).normalize() });
  }
};

/** A stone head with glowing eyes and a crest. */
export const idol: Model = (sheet, { rock, gem }) => {
  block(sheet, ORIGIN, 58, 12, rock);
  block(sheet, new Vector3(0, 12, 0), 40, 52, [rock[1], rock[1]]);
  block(sheet, new Vector3(0, 54, 2), 48, 12, rock);
  block(sheet, new Vector3(0, 29, 28), 8, 18, rock);
  for (const side of [-1, 1]) {
    ball(sheet, new Vector3(14 * side, 44, 27), 7, gem[1], 0.8);
    block(sheet, new Vector3(32 * side, 24, 0), 12, 28, rock);
  }
  sheet.tube([new Vector3(-14, 21, 28), new Vector3(14, 21, 28)], [4, 4], [rock[0], shaded(rock[0], 0.4)]);
  for (let plume = -2; plume <= 2; plume++) {
    const hoops: Hoop[] = [
      [4, 0, gem[0]],
      [8, 14, gem[0]],
      [0, 32 - 3 * Math.abs(plume), gem[1], 0.3],
    ];
    sheet.lathe(new Vector3(11 * plume, 64, 0), hoops, {
      sides: 4,
      faceted: true,
      axis: new Vector3(0.3 * plume, 1, 0).normalize(),
    });
  }
};

/** A dome of ice blocks with a lit door. */
export const vault: Model = (sheet, { rock, gem, snow = 0xf0f4ff }) => {
  const dome: Hoop[] = [
    [52, 0, rock[0]],
    [50, 18, rock[1]],
    [53, 20, snow],
    [42, 40, rock[1]],
    [44, 42, snow],
    [22, 58, snow],
    [5, 62, gem[0], 0.3],
    [0, 84, gem[1], 0.6],
  ];
  sheet.lathe(ORIGIN, dome, { sides: 10, faceted: true });
  // A tunnel laid along z from inside the dome. At its mouth the hoops turn back and close in a
  // glowing disc, which is the door.
  const porch: Hoop[] = [
    [27, 0, rock[1]],
    [27, 28, rock[1]],
    [20, 31, snow],
    [18, 28, gem[0], 0.6],
    [0, 28, gem[1], 1],
  ];
  sheet.lathe(new Vector3(0, 10, 30), porch, { sides: 8, faceted: true, axis: new Vector3(0, 0, 1) });
};

/** A star that hangs over its altar, circled by a ring. */
export const orrery: Model = (sheet, { rock, gem: [deep, bright] }) => {
  const centre = new Vector3(0, 56, 0);
  block(sheet, ORIGIN, 40, 10, rock);
  for (let ray = 0; ray < 8; ray++) {
    const axis = new Vector3(Math.cos((TAU * ray) / 8), Math.sin((TAU * ray) / 8), 0);
    // Long rays alternate with short ones. The one that points straight down is long and ends at
    // 18, clear of the altar's top at 10.
    const hoops: Hoop[] = [
      [10, 0, bright, 0.7],
      [0, ray % 2 ? 22 : 38, deep, 0.6],
    ];
    sheet.lathe(centre, hoops, { sides: 4, faceted: true, axis });
  }
  // Sixteen steps and one more to close the ring. The cosine lifts one side by 14 and lowers the
  // other by as much, so the ring tilts but stays flat.
  const orbit = Array.from({ length: 17 }, (_, step) =>
    toward((TAU * step) / 16, 52, 14 * Math.cos((TAU * step) / 16)).add(centre),
  );
  sheet.tube(orbit, [2, 2], rock, 4);
  for (const step of [1, 6, 11]) ball(sheet, orbit[step], 6, rock[1], 0.4);
};

export const colonnade: Model = (sheet, { gem }) => {
  const feet = [-2, -1, 0, 1, 2].map((place) => new Vector3(26 * place, 0, 5 * place * place - 10));
  for (const foot of feet) {
    pillar(sheet, foot, { height: 56, isWhole: true, girth: 0.36 });
    // `setY` changes its own vector, and the feet are needed again for the beam, hence the clones.
    ball(sheet, foot.clone().setY(69), 5, gem[1], 0.7);
  }
  sheet.tube(
    feet.map((foot) => foot.clone().setY(59)),
    [6, 6],
    [MARBLE[1], MARBLE[2]],
    4,
  );
};

export interface Pillar {
  /**
   * From the foot to the top of the capital; `girth` scales the rest but not this. It must exceed
   * 30 girths, or the shaft's hoop at 0.4 of the height falls below the base's top at 12 girths.
   */
  height: number;
  /** A broken one has lost its capital. */
  isWhole: boolean;
  girth?: number;
}

export function pillar(sheet: Sheet, foot: Vector3, { height, isWhole, girth = 1 }: Pillar): void {
  const [dark, base, light] = MARBLE;
  block(sheet, foot, 40 * girth, 12 * girth, [dark, base]);
  // The shaft ends 4 girths below the full height, hidden in the capital. On a broken one that end
  // stays bare, as a blunt cone.
  const shaft: Hoop[] = [
    [22 * girth, 12 * girth, dark],
    [21 * girth, 0.4 * height, base],
    [19 * girth, height - 6 * girth, light],
    [0, height - 4 * girth, base],
  ];
  sheet.lathe(foot, shaft, { sides: 14, ribs: 0.12, faceted: true });
  if (isWhole)
    block(sheet, foot.clone().setY(foot.y + height - 12 * girth), 36 * girth, 12 * girth, [base, light]);
}

/** A square bevelled block; `reach` is from its middle to a corner. */
export function block(
  sheet: Sheet,
  foot: Vector3,
  reach: number,
  height: number,
  [flank, top]: readonly Tone[],
): void {
  // Taken off height and reach alike: reach 40 and height 16 give 4.8, so the flank ends at 11.2
  // and the top's corners at 35.2. A height above about 3.3 times the reach would make that upper
  // radius negative.
  const bevel = 0.3 * height;
  const hoops: Hoop[] = [
    [reach, 0, shaded(flank, 0.6)],
    [reach, height - bevel, flank],
    [reach - bevel, height, shaded(top, 1.15)],
    [0, height, top],
  ];
  sheet.lathe(foot, hoops, SQUARE);
}
