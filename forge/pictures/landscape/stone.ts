// The carved stone with a mossy foot; the lead creature's feet meet its top face.
import { TAU } from '../../../src/game/core/numbers';
import { css, mix, type Rgb, rgb, type Tones } from './colour';
import { STONE } from './composition';
import { paintFootShade, paintGrassRim } from './forms';
import type { Painter, Sheet } from './painter';
import { paintStoneSnow } from './snow';

/**
 * Paints the stone from what lies lowest to what lies on top: shade on the ground, wall, face,
 * carved rings, snow if the plan has it, and last the grass around the foot. The steps share the
 * ellipse of STONE, and those that paint bare stone are handed one pair of tones, light before
 * dark. Each covers the loose edge of an earlier one, so their order has to stay.
 */
const { x, y, rx, ry } = STONE;
const SUNLIT: Rgb = [255, 251, 232];
const WALL_HEIGHT = 40;
/** Where its sides vanish in the grass. */
export const STONE_FOOT = { x, y: y + WALL_HEIGHT - 14, scale: 1 };

export function paintStone(painter: Painter): void {
  // Sand for 72 parts in a hundred; the rest is the lit ground, which ties the stone to its
  // region.
  const tone = mix(painter.ground[0], [226, 208, 178], 0.72);
  const stone: Tones = [tone, mix(tone, [58, 48, 84], 0.62)];
  paintFootShade(painter, x, y + WALL_HEIGHT + 6, rx * 1.08, ry * 1.1);
  paintWall(painter, stone);
  paintFace(painter, stone);
  carveRings(painter, stone);
  if (painter.plan.isSnowy) paintStoneSnow(painter);
  paintGrassRim(painter, x, y + WALL_HEIGHT + 2, rx * 1.06, ry * 1.03);
}

function paintWall(painter: Painter, [tone, dark]: Tones): void {
  const { scene } = painter;
  const wall = scene.createLinearGradient(x - rx, 0, x + rx, 0);
  wall.addColorStop(0, css(mix(dark, tone, 0.25)));
  wall.addColorStop(0.55, css(mix(dark, tone, 0.62)));
  wall.addColorStop(1, css(dark));
  scene.fillStyle = wall;
  scene.beginPath();
  // With y pointing down, the angles from 0 to π trace the lower, front half and end at the left.
  // The two lines carry the wall up to the widest line of the face, which is painted over that
  // edge later.
  scene.ellipse(x, y + WALL_HEIGHT, rx * 1.04, ry * 1.04, 0, 0, Math.PI);
  scene.lineTo(x - rx, y);
  scene.lineTo(x + rx, y);
  scene.fill();
  // Equal steps of angle crowd the joints toward both sides, as on a round wall. The pale stroke
  // beside each dark one makes it look cut.
  for (let joint = 0; joint <= 25; joint++) {
    const angle = (joint / 25) * Math.PI;
    const [jointX, jointY] = [x + Math.cos(angle) * rx * 1.01, y + Math.sin(angle) * ry];
    painter.stroke(
      scene,
      { x: jointX, y: jointY + 20, length: 30, width: 2.4, angle: Math.PI / 2 },
      css(dark, 0.55),
    );
    painter.stroke(
      scene,
      { x: jointX + 4, y: jointY + 18, length: 26, width: 2, angle: Math.PI / 2 },
      css(tone, 0.35),
    );
  }
}

function paintFace(painter: Painter, [tone, dark]: Tones): void {
  const { scene } = painter;
  const face = scene.createRadialGradient(x + 20, y - 20, 10, x, y, rx);
  face.addColorStop(0, css(mix(tone, SUNLIT, 0.75)));
  face.addColorStop(1, css(tone));
  // The clip keeps the strokes inside the disc. Only the restore lifts it; without it, all that is
  // painted later would be cut to the face.
  scene.save();
  scene.fillStyle = face;
  traceDisc(scene, 1);
  scene.fill();
  scene.clip();
  for (let count = 0; count < 420; count++) {
    const [dx, dy] = painter.inDisc(1);
    const toward = painter.rough(dx * 5, dy * 5) > 0.5 ? SUNLIT : dark;
    const colour = css(mix(tone, toward, painter.between(0.1, 0.35)), 0.4);
    const [length, width] = [painter.between(10, 36), painter.between(2, 7)];
    painter.stroke(
      scene,
      { x: x + dx * rx, y: y + dy * ry, length, width, angle: painter.spread(0.25) },
      colour,
    );
  }
  scene.restore();
}

function carveRings(painter: Painter, [, dark]: Tones): void {
  const { scene } = painter;
  const ring = (share: number, lower: number, width: number, colour: string) => {
    scene.strokeStyle = colour;
    scene.lineWidth = width;
    traceDisc(scene, share, lower);
    scene.stroke();
  };
  for (const share of [0.8, 0.5]) {
    ring(share, 0, 5, css(dark, 0.5));
    ring(share, 3, 2, css(SUNLIT, 0.6));
  }
  ring(0.99, 0, 3, css(SUNLIT, 0.7));
  const stud = css(mix(rgb(painter.region.bloom), dark, 0.35), 0.75);
  for (let index = 0; index < 14; index++) {
    const angle = (index / 14) * TAU;
    painter.blob(scene, x + Math.cos(angle) * rx * 0.9, y + Math.sin(angle) * ry * 0.9, 6, 3, stud);
  }
}

/**
 * Leaves a path for the caller to fill, clip or stroke. Without a new path each time, a ring would
 * stroke the earlier ones again in its own colour.
 */
function traceDisc(sheet: Sheet, share: number, lower = 0): void {
  sheet.beginPath();
  sheet.ellipse(x, y + lower, rx * share, ry * share, 0, 0, TAU);
}
