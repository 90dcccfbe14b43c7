// A wooden fence, as people have set up in the snow around the arena.
import { Vector3 } from 'three';
import type { GroundPoint } from '../../../kit3d/geometry';
import type { Hoop, Sheet } from '../../scenery/stonework/sheet';
import { SNOW_TONES } from '../../scenery/stonework/snow-cap';

const WOOD = { dark: 0x4a2a2c, light: 0x9c6244 } as const;
const FENCE = { post: 5, height: 34, rails: [14, 27], rail: 3 } as const;

/** From post to post. */
export function buildFence(sheet: Sheet, posts: readonly GroundPoint[], ground: number): void {
  // The ground's y is the scene's z, and height goes into the scene's y.
  const feet = posts.map(({ x, y }) => new Vector3(x, ground, y));
  for (const foot of feet) standPost(sheet, foot, FENCE.post, FENCE.height);
  // Rails join neighbouring posts only: three posts get two stretches at each height, and a single
  // post gets none.
  for (const rise of FENCE.rails)
    for (let post = 1; post < feet.length; post++) {
      // `setY` changes the vector it is called on, so clones keep the feet on the ground.
      const ends = [feet[post - 1], feet[post]].map((foot) => foot.clone().setY(ground + rise));
      sheet.tube(ends, [FENCE.rail, FENCE.rail], [WOOD.dark, WOOD.light], 4);
    }
}

function standPost(sheet: Sheet, foot: Vector3, radius: number, height: number): void {
  // From the foot up. Two hoops at the same height form the snow cap's overhang: a post of radius
  // 5 and height 34 gets a cap 6.5 in radius that closes to a point at 39.5.
  const hoops: Hoop[] = [
    [radius, 0, WOOD.dark],
    [radius, height, WOOD.light],
    [1.3 * radius, height, SNOW_TONES.snow],
    [0, height + 1.1 * radius, SNOW_TONES.light],
  ];
  sheet.lathe(foot, hoops, { sides: 5 });
}
