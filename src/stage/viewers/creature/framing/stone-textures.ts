// The podium's cobbles and bricks. They are seeded, so the podium is the same on every visit.

import { NoColorSpace, RepeatWrapping, type Texture } from 'three';
import type { Random } from '../../../../game/core/chance';
import { TAU } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';
import { congruentialStream } from '../../../../game/core/rng';
import { blankPen, colorTexture } from '../../runtime/canvas-texture';

/**
 * `reach` is a share of half the size and `gap` of the full size: the stones go about 497 pixels
 * out, with joints of about 12.
 */
const TOP = {
  size: 1024,
  mortar: '#2a2420',
  reach: 0.97,
  gap: 0.012,
  rings: 7,
  stoneLength: 1.35,
  specks: 2600,
};
const WALL = { width: 512, height: 256, mortar: '#231e1a', rows: 3, brick: 64, joint: 2, repeats: 3 };

export function stoneTopTextures(): { map: Texture; bumpMap: Texture } {
  // The fixed seed repeats the picture only while the order of the draws stays the same; one draw
  // more changes what comes after it.
  const random = congruentialStream(7);
  const colors = filledPen(TOP.size, TOP.size, TOP.mortar);
  const heights = filledPen(TOP.size, TOP.size, '#000');
  for (let ring = 0; ring < TOP.rings; ring++) {
    for (const stone of stonesOfRing(ring, random)) {
      colors.fillStyle = stoneShade(random, 0.43);
      colors.fill(stone);
      heights.fillStyle = `hsl(0, 0%, ${46 + Math.round(random() * 30)}%)`;
      // The same path fills both canvases, so the bumps line up with the painted stones; the black
      // left between them is the lowest ground.
      heights.fill(stone);
    }
  }
  for (let i = 0; i < TOP.specks; i++) {
    const [x, y] = [random() * TOP.size, random() * TOP.size];
    colors.fillStyle = `rgba(0, 0, 0, ${0.22 * random()})`;
    colors.fillRect(x, y, 2 + random() * 3, 2 + random() * 3);
  }
  // Heights are measurements, not colours, so they must not be decoded as sRGB.
  return {
    map: colorTexture(colors),
    bumpMap: setFields(colorTexture(heights), { colorSpace: NoColorSpace }),
  };
}

export function brickTexture(): Texture {
  const { width, height, rows, brick, joint } = WALL;
  const random = congruentialStream(11);
  const pen = filledPen(width, height, WALL.mortar);
  const rowHeight = height / rows;
  for (let row = 0; row < rows; row++) {
    // Odd rows are shifted by half a brick, so column -1 covers -32 to 32 there; without it their
    // left edge would show bare mortar.
    for (let column = -1; column <= width / brick; column++) {
      const x = (column + (row % 2) / 2) * brick;
      pen.fillStyle = stoneShade(random, 0.34);
      pen.fillRect(x + joint, row * rowHeight + joint, brick - 2 * joint, rowHeight - 2 * joint);
    }
  }
  const texture = setFields(colorTexture(pen), { wrapS: RepeatWrapping });
  texture.repeat.set(WALL.repeats, 1);
  return texture;
}

function stonesOfRing(ring: number, random: Random): Path2D[] {
  const centre = TOP.size / 2;
  const gap = TOP.gap * TOP.size;
  const inner = (ring / TOP.rings) * centre * TOP.reach + gap / 2;
  const outer = ((ring + 1) / TOP.rings) * centre * TOP.reach - gap / 2;
  const middle = (inner + outer) / 2;
  // Makes stones about 1.35 times as long as they are deep. Ring 1 runs from 77 to 136, so its
  // middle circle of 669 pixels, divided by 79, gives 8 stones.
  const count =
    ring === 0 ? 1 : Math.max(1, Math.round((TAU * middle) / ((outer - inner) * TOP.stoneLength)));
  const start = random() * 6.28;
  return Array.from({ length: count }, (_, i) => {
    // Dividing by the radius turns the gap into an angle; a stone gives up half of it at each end.
    const from = start + (i / count) * TAU + gap / middle / 2;
    const to = start + ((i + 1) / count) * TAU - gap / middle / 2;
    const stone = new Path2D();
    stone.arc(centre, centre, outer, from, to);
    // Runs backwards along the inner edge, so the path encloses the band between the arcs and not
    // the whole slice.
    stone.arc(centre, centre, inner, to, from, true);
    return stone;
  });
}

function filledPen(width: number, height: number, color: string): CanvasRenderingContext2D {
  const pen = blankPen(width, height);
  pen.fillStyle = color;
  pen.fillRect(0, 0, width, height);
  return pen;
}

function stoneShade(random: Random, usualLightness: number): string {
  // Spreads by up to 0.06 either way: 0.43 comes out between 37% and 49%.
  const lightness = usualLightness + (random() - 0.5) * 0.12;
  return `hsl(${28 + random() * 10}, ${14 + random() * 10}%, ${Math.round(lightness * 100)}%)`;
}
