// The cracks of a damaged wall block: their picture, and the quads that carry it.
import { type BufferGeometry, type CanvasTexture, PlaneGeometry } from 'three';
import { TAU } from '../../../../game/core/numbers';
import { randomStream } from '../../../../game/core/rng';
import { type GroundPoint, mergeAll, pointAround, pointBetween, type Random } from '../../../kit3d/geometry';
import { laidFlat } from '../../scenery/sprites';
import { paintedTexture } from '../../scenery/textures';

/**
 * Side of the square picture in pixels. The lengths and widths of the cracks below are in the same
 * unit.
 */
const SIZE = 256;
const STEPS = 6;

/**
 * One stroke still to be drawn, branches included. The angle is in radians.
 */
interface Crack {
  from: GroundPoint;
  angle: number;
  length: number;
  width: number;
  /** How often it has branched. */
  depth: number;
}

/**
 * The same seed gives the same picture, since every random choice comes from the one stream, in
 * drawing order.
 */
export function crackTexture(seed: number): CanvasTexture {
  const rng = randomStream(seed);
  return paintedTexture(SIZE, SIZE, (context) => {
    context.lineCap = 'round';
    context.lineJoin = 'round';
    for (let root = 0; root < 4; root++) {
      // All four roots start in the middle part of the picture, between about 77 and 179 on both
      // axes, and run outwards in any direction.
      const from = { x: SIZE * (0.3 + 0.4 * rng()), y: SIZE * (0.3 + 0.4 * rng()) };
      drawCrack(context, rng, { from, angle: TAU * rng(), length: 100 + 50 * rng(), width: 12, depth: 0 });
    }
  });
}

/** Around the origin: the front and both flanks, and the top when asked. The back is never seen. */
export function crackQuads(
  halfWidth: number,
  halfDepth: number,
  height: number,
  withTop: boolean,
): BufferGeometry {
  // Each quad spans 98 percent of its face's width and the middle 78 percent of its height, so
  // from 11 to 89 on a block 100 high. It stands 0.8 in front of the face, as the two would
  // flicker if they shared a plane. The shift comes before the turn, so the turn carries the quad
  // round to its flank.
  const face = (half: number, out: number, yaw: number) =>
    new PlaneGeometry(1.96 * half, 0.78 * height).translate(0, 0.5 * height, out + 0.8).rotateY(yaw);
  // On the flanks half width and half depth change places, because a flank is as wide as the block
  // is deep.
  const quads: BufferGeometry[] = [
    face(halfWidth, halfDepth, 0),
    face(halfDepth, halfWidth, -Math.PI / 2),
    face(halfDepth, halfWidth, Math.PI / 2),
  ];
  if (withTop)
    quads.push(laidFlat(new PlaneGeometry(1.96 * halfWidth, 1.96 * halfDepth), 0, 0, height + 0.9));
  return mergeAll(quads);
}

/**
 * Draws one bent line, then calls itself for a continuation from the tip and a branch from the
 * middle. Each child is shorter, thinner and one level deeper.
 */
function drawCrack(
  context: CanvasRenderingContext2D,
  rng: Random,
  { from, angle, length, width, depth }: Crack,
): void {
  // This ends the recursion: depths 0 to 3 are drawn. A root 150 long can go on with 97.5, then 63
  // and 41, and its next child is dropped.
  if (depth > 3 || length < 10) return;
  let end = from;
  let heading = angle;
  context.beginPath();
  context.moveTo(from.x, from.y);
  for (let step = 0; step < STEPS; step++) {
    // Each step turns by up to half a radian either way from the last heading, so the bends add up
    // to a wandering line.
    heading += rng() - 0.5;
    end = pointAround(end, heading, length / STEPS);
    context.lineTo(end.x, end.y);
  }
  // The same path is stroked twice. The pale line goes first and is 5 wider, so 2.5 of it shows on
  // either side of the dark one as a chipped edge. Both have to be done before the branches, which
  // begin a new path on the same context.
  stroke(context, width + 5, `rgba(190,170,140,${0.35 - 0.07 * depth})`);
  stroke(context, width, `rgba(14,9,6,${1 - 0.12 * depth})`);

  if (rng() < 0.85) {
    drawCrack(context, rng, {
      from: end,
      angle: heading + (rng() - 0.5) * 1.5,
      length: 0.65 * length,
      width: 0.65 * width,
      depth: depth + 1,
    });
  }
  if (rng() < 0.7) {
    // Branches leave by 0.9 radians, about 52 degrees, to either side of the last heading. They
    // start halfway between the two ends, which can lie slightly beside the bent line.
    const sideways = heading + (rng() < 0.5 ? 0.9 : -0.9);
    drawCrack(context, rng, {
      from: pointBetween(from, end, 0.5),
      angle: sideways,
      length: 0.5 * length,
      width: 0.6 * width,
      depth: depth + 1,
    });
  }
}

function stroke(context: CanvasRenderingContext2D, width: number, style: string): void {
  context.lineWidth = width;
  context.strokeStyle = style;
  context.stroke();
}
