// The pictures of the floor decals, drawn on the spot from a seeded stream.
import type { CanvasTexture } from 'three';
import {
  between,
  type GroundPoint,
  plusMinus,
  pointAround,
  pointBetween,
  type Random,
} from '../../../kit3d/geometry';
import { paintedTexture } from '../../scenery/textures';

/**
 * Paints one decal picture on a square canvas, with the origin moved to the middle. Cracks grow as
 * a recursive tree of jagged lines, while the other kinds are layers of ragged blobs filled with a
 * fading gradient. All shapes come from the random stream passed in, so the same stream state and
 * the same order of draws give the same picture.
 */
export type DecalKind = 'crack' | 'stain' | 'scorch' | 'puddle';

interface Blob {
  radius: number;
  rgb: string;
  alpha: number;
  wobble: number;
  squash?: number;
}

interface Branch {
  start: GroundPoint;
  angle: number;
  length: number;
  width: number;
  depth: number;
}

const SIZE = 256;
const BLOB_POINTS = 40;
/**
 * Depths 0 to 3 are drawn, so a root has at most three generations of forks below it.
 */
const CRACK = { roots: 3, segments: 6, deepest: 3, shortest: 8 };

/**
 * Radii stay below 128, half the canvas, so the gradient is clear before the border. The puddle is
 * white because its material multiplies the picture by a tint.
 */
const BLOBS: Record<Exclude<DecalKind, 'crack'>, readonly Blob[]> = {
  scorch: [
    { radius: 118, rgb: '10,6,4', alpha: 0.8, wobble: 0.22 },
    { radius: 70, rgb: '0,0,0', alpha: 0.55, wobble: 0.3 },
  ],
  stain: [
    { radius: 110, rgb: '40,28,16', alpha: 0.55, wobble: 0.3 },
    { radius: 60, rgb: '30,20,10', alpha: 0.4, wobble: 0.35 },
  ],
  puddle: [{ radius: 120, rgb: '255,255,255', alpha: 1, wobble: 0.12, squash: 0.72 }],
};

export function decalCanvas(kind: DecalKind, rng: Random): CanvasTexture {
  const texture = paintedTexture(SIZE, SIZE, (context) => {
    context.translate(SIZE / 2, SIZE / 2);
    context.lineCap = 'round';
    if (kind === 'crack') drawCracks(context, rng);
    else for (const blob of BLOBS[kind]) drawBlob(context, blob, rng);
  });
  texture.anisotropy = 4;
  return texture;
}

function drawCracks(context: CanvasRenderingContext2D, rng: Random): void {
  for (let root = 0; root < CRACK.roots; root++) {
    const angle = (root / CRACK.roots) * 6.28 + rng();
    drawBranch(
      context,
      { start: { x: 0, y: 0 }, angle, length: between(rng, 80, 110), width: 3.4, depth: 0 },
      rng,
    );
  }
}

function drawBranch(context: CanvasRenderingContext2D, branch: Branch, rng: Random): void {
  const { start, length, width, depth } = branch;
  // Ends the recursion before anything is drawn or taken from the stream.
  if (depth > CRACK.deepest || length < CRACK.shortest) return;
  let { angle } = branch;
  let end = start;
  context.beginPath();
  context.moveTo(start.x, start.y);
  for (let segment = 0; segment < CRACK.segments; segment++) {
    angle += plusMinus(rng, 0.45);
    end = pointAround(end, angle, length / CRACK.segments);
    context.lineTo(end.x, end.y);
  }
  context.lineWidth = width;
  context.strokeStyle = `rgba(20,12,8,${0.85 - 0.15 * depth})`;
  // Stroke before forking: each fork begins a new path on the same context and would discard this
  // one.
  context.stroke();

  const fork = (from: GroundPoint, turn: number, shorter: number, thinner: number) =>
    drawBranch(
      context,
      {
        start: from,
        angle: angle + turn,
        length: length * shorter,
        width: width * thinner,
        depth: depth + 1,
      },
      rng,
    );
  // Both forks turn from the heading of the last segment. The second starts halfway along the
  // straight line between the ends, which may lie beside the jagged stroke.
  if (rng() < 0.8) fork(end, plusMinus(rng, 0.8), 0.62, 0.65);
  if (rng() < 0.7) fork(pointBetween(start, end, 0.5), (rng() < 0.5 ? 1 : -1) * (0.6 + rng()), 0.5, 0.6);
}

function drawBlob(
  context: CanvasRenderingContext2D,
  { radius, rgb, alpha, wobble, squash = 1 }: Blob,
  rng: Random,
): void {
  const gradient = context.createRadialGradient(0, 0, 0, 0, 0, radius);
  gradient.addColorStop(0, `rgba(${rgb},${alpha})`);
  gradient.addColorStop(0.7, `rgba(${rgb},${0.6 * alpha})`);
  gradient.addColorStop(1, `rgba(${rgb},0)`);
  context.fillStyle = gradient;
  context.beginPath();
  for (let point = 0; point <= BLOB_POINTS; point++) {
    const angle = (point / BLOB_POINTS) * 6.283;
    // The sine gives three broad lobes and the second term roughens each point. Where the reach
    // falls short of the radius, the gradient is cut off and leaves a visible edge.
    const reach = radius * (1 + wobble * Math.sin(3 * angle + rng() * 0.5) * 0.5 + wobble * (rng() - 0.5));
    // Only the outline is squashed, not the gradient, so a puddle is cut at about 0.72 of its
    // radius above and below, where it is still fairly opaque.
    context.lineTo(Math.cos(angle) * reach, Math.sin(angle) * reach * squash);
  }
  context.fill();
}
