// Plants are clumps of strokes: shade, body, light. Each leans its light toward the sun.
import { clamp, TAU } from '../../../src/game/core/numbers';
import { css, mix, type Rgb, type Tones } from './colour';
import type { Painter, Sheet } from './painter';
import type { PlantShape } from './regions';

/**
 * What a shape painter needs for one plant. (x, y) is the foot, and the parts are measured mostly
 * as shares of `size`, so a plant can be drawn at any distance.
 */
interface Plant {
  sheet: Sheet;
  x: number;
  y: number;
  size: number;
  lit: Rgb;
  dark: Rgb;
  /** 1 with the sun to the right, -1 with it to the left. */
  side: number;
}

const UPRIGHT = Math.PI / 2;
/**
 * Sizes are shares of the plant's size. Each shading pair is an offset in the dome's gradient and
 * the light added there, from a bright spot to a rim darker than the ball itself.
 */
const BALLS = {
  count: 22,
  size: [0.14, 0.24],
  leaves: 9,
  shading: [
    [0, 0.5],
    [0.45, 0.24],
    [0.8, -0.04],
    [1, -0.2],
  ],
} as const;
/**
 * A region can name any of these but 'ball', which has to be asked for by the caller.
 */
const SHAPES = {
  round: paintBroadleaf,
  ball: paintBalls,
  pine: paintPine,
  spike: paintSpikes,
  cactus: paintCactus,
};

export function paintPlant(
  painter: Painter,
  sheet: Sheet,
  [x, y, size]: readonly [number, number, number],
  [lit, dark]: Tones,
  shape: PlantShape | 'ball' = painter.region.plant,
): void {
  // The light turns fully to one side once the sun is 500 pixels away: a plant 250 pixels left of
  // it gets 0.5.
  SHAPES[shape](painter, { sheet, x, y, size, lit, dark, side: clamp((painter.sunX - x) / 500, -1, 1) });
}

function paintBroadleaf(painter: Painter, plant: Plant): void {
  const { sheet, x, y, size, lit, dark } = plant;
  paintTrunk(painter, plant);
  // Large trees get many small tufts, small ones a few broad tufts, so a crown seen far off does
  // not turn into speckle.
  const large = size > 110;
  // Squashed to 80% of their height and sorted with the lowest first, so upper tufts overlap the
  // ones beneath.
  const tufts = Array.from({ length: large ? 44 : 13 }, () => {
    const [dx, dy] = painter.inDisc(size * 0.5);
    return {
      dx,
      dy: dy * 0.8,
      radius: size * (large ? painter.between(0.1, 0.18) : painter.between(0.15, 0.25)),
    };
  }).sort((first, second) => second.dy - first.dy);
  // All the shade goes down before any leaf. In a single pass the shade of a later tuft would
  // cover the light of an earlier one.
  for (const { dx, dy, radius } of tufts) {
    const shade = css(mix(dark, lit, painter.between(0.05, 0.21)));
    painter.blob(sheet, x + dx, y - size * 0.8 + dy, radius * 1.3, radius * 1.12, shade);
  }
  for (const { dx, dy, radius } of tufts) paintTuft(painter, plant, dx, dy, radius);
}

/** Close to the eye foliage is made of smooth balls, like the trees that the creatures fight among. */
function paintBalls(painter: Painter, plant: Plant): void {
  const { sheet, x, y, size, lit, dark, side } = plant;
  paintTrunk(painter, plant);
  const balls = Array.from({ length: BALLS.count }, () => {
    const [dx, dy] = painter.inDisc(0.46 * size);
    return { dx, dy: 0.8 * dy, radius: size * painter.between(...BALLS.size) };
  }).sort((first, second) => second.dy - first.dy);
  // One big ball in the middle comes first, so gaps between the scattered ones show foliage and
  // not the background.
  for (const { dx, dy, radius } of [{ dx: 0, dy: 0, radius: 0.4 * size }, ...balls]) {
    const [ballX, ballY] = [x + dx, y - 0.82 * size + dy];
    // Balls higher up and nearer the sun are lighter. With the sun fully to the right, a ball 0.3
    // of the size up and 0.2 to the right gets 0.36 + 0.24 + 0.1 = 0.7.
    const light = 0.36 - (0.8 * dy) / size + (0.5 * side * dx) / size;
    // The gradient starts off centre, up and toward the sun, which puts the highlight there and
    // the darkest rim on the far side.
    const dome = sheet.createRadialGradient(
      ballX + 0.35 * side * radius,
      ballY - 0.5 * radius,
      0,
      ballX,
      ballY,
      1.05 * radius,
    );
    for (const [offset, gain] of BALLS.shading) dome.addColorStop(offset, css(mix(dark, lit, light + gain)));
    sheet.fillStyle = dome;
    sheet.beginPath();
    sheet.ellipse(ballX, ballY, radius, 0.92 * radius, 0, 0, TAU);
    sheet.fill();
    for (let leaf = 0; leaf < BALLS.leaves; leaf++) {
      // Leaves stay within 0.72 of the radius, so the glints do not break the ball's smooth edge.
      const [leafX, leafY] = painter.inDisc(0.72 * radius);
      const glint = css(mix(dark, lit, light + 0.55 - (0.5 * leafY) / radius), 0.55);
      painter.stroke(
        sheet,
        {
          x: ballX + leafX,
          y: ballY + leafY,
          length: 0.16 * radius,
          width: 0.09 * radius,
          angle: painter.spread(0.9),
        },
        glint,
      );
    }
  }
}

/** Each tuft is its own little dome of light. */
function paintTuft(painter: Painter, plant: Plant, dx: number, dy: number, radius: number): void {
  const { sheet, size, side } = plant;
  // Between 9 and 46 strokes by the size of the plant: size 60 gives 30.
  const leaves = clamp(size * 0.5, 9, 46);
  for (let leaf = 0; leaf < leaves; leaf++) {
    // Later leaves lie higher in the dome. They are lighter, shorter and closer to the middle, and
    // they cover the darker ones painted before them.
    const height = leaf / leaves;
    const [leafX, leafY] = painter.inDisc(radius * (1 - height * 0.45));
    const lift = height * radius * 0.42;
    const light =
      height * 0.72 + 0.18 - (dy / size) * 0.5 + ((side * dx) / size) * 0.4 + painter.spread(0.13);
    // Leaves slide toward the sun as they rise, so the bright top of the tuft sits off centre.
    const x = plant.x + dx + leafX + side * lift * 0.5;
    const y = plant.y - size * 0.82 + dy + leafY * 0.8 - lift;
    const colour = css(mix(plant.dark, plant.lit, light));
    const length = radius * (0.5 - height * 0.2);
    painter.stroke(
      sheet,
      { x, y, length, width: radius * (0.36 - height * 0.16), angle: painter.chance() * TAU },
      colour,
    );
  }
}

function paintTrunk(painter: Painter, { sheet, x, y, size, dark, side }: Plant): void {
  // Plants of size 44 or less get no trunk, and then no chance values are drawn for one.
  if (size <= 44) return;
  // The middle lies 0.24 of the size above the foot and the length is 0.5, so the trunk starts
  // just below the ground line and ends inside the crown.
  const trunk = { y: y - size * 0.24, length: size * 0.5, angle: UPRIGHT };
  painter.stroke(sheet, { ...trunk, x, width: size * 0.15 }, css(mix(dark, [74, 40, 40], 0.7)));
  // A narrower, lighter stroke, moved toward the sun, leaves the wider one showing as the shaded
  // side.
  painter.stroke(
    sheet,
    { ...trunk, x: x + side * size * 0.02, width: size * 0.07 },
    css(mix(dark, [196, 130, 84], 0.7)),
  );
}

function paintPine(painter: Painter, { sheet, x, y, size, lit, dark, side }: Plant): void {
  const boughs = Math.round(clamp(size * 1.6, 36, 420));
  // The brush grows with the tree up to size 80 and more slowly after that: size 200 paints with
  // 110. Big pines get more detail, not just bigger strokes.
  const brush = Math.min(size, 60 + size * 0.25);
  for (let bough = 0; bough < boughs; bough++) {
    // Runs from 0 at the foot to exactly 1 at the tip. There are at least 36 boughs, so the
    // divisor cannot be 0.
    const height = bough / (boughs - 1);
    // The reach shrinks evenly into a cone, and the extra 2 pixels keep the tip from becoming a
    // bare line.
    const reach = size * 0.4 * (1 - height) + 2;
    const out = painter.spread(1);
    const colour = css(mix(dark, lit, 0.3 + out * side * 0.6 + painter.spread(0.2)));
    // The tree stands 1.55 times its size. The outer ends hang lower by up to 40% of the reach,
    // which makes the boughs droop.
    const boughY = y - height * size * 1.55 + Math.abs(out) * reach * 0.4;
    painter.stroke(
      sheet,
      {
        x: x + out * reach,
        y: boughY,
        length: brush * 0.2 + 2,
        width: brush * 0.09 + 1,
        angle: UPRIGHT - out * 0.7,
      },
      colour,
    );
  }
}

function paintSpikes(painter: Painter, { sheet, x, y, size, lit, dark, side }: Plant): void {
  for (let spike = 0; spike < 7; spike++) {
    const out = spike / 6 - 0.5;
    // Before chance, the middle spike is 1.25 times the size high and the outermost 0.5.
    const height = size * (1.25 - Math.abs(out) * 1.5) * painter.between(0.7, 1.1);
    const foot = x + out * size * 0.85;
    // Two triangles share the edge from foot to tip, so every spike has a ridge with a lit face
    // toward the sun and a dark one away from it. With the sun straight above, `side` is 0 and
    // both faces are dark.
    for (const half of [-1, 1]) {
      sheet.fillStyle = css(mix(dark, lit, half * side > 0 ? 0.85 : 0.25));
      sheet.beginPath();
      sheet.moveTo(foot, y + 3);
      sheet.lineTo(foot + half * size * 0.15, y);
      // The tips lean farther out than the feet, which fans the clump open.
      sheet.lineTo(foot + out * size * 0.5, y - height);
      sheet.fill();
    }
  }
}

/**
 * Shares of the plant's size. The entry with `out` 0 is the trunk, and the others are arms to
 * either side.
 */
const CACTUS_ARMS = [
  { out: 0, height: 1.2, width: 0.2 },
  { out: -0.28, height: 0.55, width: 0.14 },
  { out: 0.3, height: 0.7, width: 0.14 },
];
/**
 * Painted in this order: a dark coat at full width, then narrower and lighter ones shifted toward
 * the sun.
 */
const CACTUS_COATS = [
  { light: 0, shift: 0, width: 1 },
  { light: 0.55, shift: 0.03, width: 0.7 },
  { light: 1, shift: 0.06, width: 0.26 },
];

function paintCactus(_painter: Painter, { sheet, x, y, size, lit, dark, side }: Plant): void {
  for (const arm of CACTUS_ARMS) {
    // Arms leave the trunk at 0.34 of the size, while the trunk itself starts at the foot. Nothing
    // here draws on chance, so cactuses of equal size, colours and side look alike.
    const elbow = arm.out ? y - size * 0.34 : y;
    for (const coat of CACTUS_COATS) {
      const trunk = x + side * coat.shift * size;
      sheet.strokeStyle = css(mix(dark, lit, coat.light));
      sheet.lineWidth = size * arm.width * coat.width;
      sheet.beginPath();
      sheet.moveTo(trunk, elbow);
      sheet.lineTo(trunk + arm.out * size, elbow);
      sheet.lineTo(trunk + arm.out * size, y - size * arm.height);
      sheet.stroke();
    }
  }
}
