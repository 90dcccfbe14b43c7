// Bands of triangles along a line of points: strokes in one colour, and ribbons that carry a frame.
import { type Container, Mesh, MeshGeometry, Texture } from 'pixi.js';
import { TAU } from '../../../game/core/numbers';
import { frameTexture } from './atlas';
import { FRAMES, type FrameName } from './frames';
import type { Blend } from './pools';
import type { Point, Ribbon, RingStrip, StrokeSet } from './types';

/**
 * In pixels. Keeps a stroke that tapers to 0 from collapsing into triangles without area.
 */
const THINNEST = 0.5;
const RING_SEGMENTS = 72;

interface Strip {
  mesh: Mesh;
  geometry: MeshGeometry;
  points: number;
}

/**
 * Each point has two vertices, one on either edge, and each gap between points two triangles: 3
 * points make 6 vertices and 12 indices. Needs at least 2 points, as `along` divides by one less.
 */
function newStrip(points: number, texture: Texture, parent: Container, blend: Blend): Strip {
  const uvs = new Float32Array(points * 4);
  const indices = new Uint32Array((points - 1) * 6);
  for (let index = 0; index < points; index++) {
    // The texture's width runs along the line and its height across it: with 5 points, u is 0,
    // 0.25, 0.5, 0.75 and 1.
    const along = index / (points - 1);
    uvs.set([along, 0, along, 1], index * 4);
    const first = index * 2;
    if (index + 1 < points)
      indices.set([first, first + 1, first + 2, first + 1, first + 3, first + 2], index * 6);
  }
  const geometry = new MeshGeometry({ positions: new Float32Array(points * 4), uvs, indices });
  // Asks for batching whatever the number of vertices, so that neighbouring strips can share a
  // draw call.
  geometry.batchMode = 'batch';
  const mesh = new Mesh({ geometry, texture });
  mesh.blendMode = blend;
  parent.addChild(mesh);
  return { mesh, geometry, points };
}

/**
 * Destroying a mesh leaves its geometry alive, so that goes separately, and `true` takes its
 * buffers along.
 */
function destroyStrip({ mesh, geometry }: Strip): void {
  mesh.destroy();
  geometry.destroy(true);
}

/** Puts the two edge points of place `index`: half a width to either side of the line at (x, y). */
function setEdge(
  strip: Strip,
  index: number,
  x: number,
  y: number,
  alongX: number,
  alongY: number,
  width: number,
): void {
  // Dividing by the length here saves normalising the direction: along (3, 4) with width 10 gives
  // 5 / 5 = 1, so the edges lie at (-4, 3) and (4, -3) from the point, 5 pixels each. Where
  // neighbours coincide, the length counts as 1 and both edges fall on the point.
  const half = Math.max(THINNEST, width) / 2 / (Math.hypot(alongX, alongY) || 1);
  const { positions } = strip.geometry;
  positions[index * 4] = x - alongY * half;
  positions[index * 4 + 1] = y + alongX * half;
  positions[index * 4 + 2] = x + alongY * half;
  positions[index * 4 + 3] = y - alongX * half;
}

/**
 * The positions are changed in place, which the renderer doesn't notice until the buffer is marked
 * as updated.
 */
function upload(strip: Strip): void {
  strip.geometry.getBuffer('aPosition').update();
}

/**
 * Strokes have no names: the first stroke after `begin` takes the first strip, the second the
 * next, and `end` hides what is left over. Drawing in the same order with the same counts reuses
 * every mesh.
 */
export function strokeSet(parent: Container, blend: Blend): StrokeSet {
  const strips: Strip[] = [];
  let used = 0;

  function nextStrip(points: number): Strip {
    const place = used++;
    const kept = strips[place];
    // Texture coordinates and indices are laid out for a fixed number of points, so another number
    // needs a new strip. A stroke whose count changes every frame rebuilds its mesh every frame.
    if (kept?.points === points) return kept;
    if (kept) destroyStrip(kept);
    strips[place] = newStrip(points, Texture.WHITE, parent, blend);
    return strips[place];
  }

  return {
    begin() {
      used = 0;
    },
    stroke(points, count, startWidth, endWidth, tint, alpha, closed = false) {
      // Returns before a strip is taken, so the strokes after it move up one place.
      if (count < 2) return;
      // A closed line comes back to its first point: 72 points need 73 places.
      const strip = nextStrip(closed ? count + 1 : count);
      for (let index = 0; index < strip.points; index++) {
        const place = index % count;
        // Open ends use themselves as the missing neighbour. Closed lines wrap: of 72 points,
        // place 0 lies between 71 and 1, and the extra last place gets the same edge, so the seam
        // meets exactly.
        const before = closed ? (place + count - 1) % count : Math.max(0, place - 1);
        const after = closed ? (place + 1) % count : Math.min(count - 1, place + 1);
        const alongX = points[after * 2] - points[before * 2];
        const alongY = points[after * 2 + 1] - points[before * 2 + 1];
        // From 10 to 4 over 4 points gives 10, 8, 6 and 4. A closed line keeps one width, since a
        // taper would leave a step at the seam.
        const width = closed
          ? startWidth
          : startWidth + ((endWidth - startWidth) * index) / (strip.points - 1);
        setEdge(strip, index, points[place * 2], points[place * 2 + 1], alongX, alongY, width);
      }
      upload(strip);
      strip.mesh.tint = tint;
      strip.mesh.alpha = alpha;
      // An earlier `end` may have hidden this strip.
      strip.mesh.visible = true;
    },
    end() {
      for (const strip of strips.slice(used)) strip.mesh.visible = false;
    },
    destroy() {
      for (const strip of strips.splice(0)) destroyStrip(strip);
    },
  };
}

export function ringStrip(parent: Container, blend: Blend): RingStrip {
  const strokes = strokeSet(parent, blend);
  const points = new Float32Array(RING_SEGMENTS * 2);
  return {
    set(x, y, radius, width, tint, alpha) {
      for (let index = 0; index < RING_SEGMENTS; index++) {
        const angle = (index / RING_SEGMENTS) * TAU;
        points[index * 2] = x + Math.cos(angle) * radius;
        points[index * 2 + 1] = y + Math.sin(angle) * radius;
      }
      // A whole round of its own with a single stroke, so each `set` replaces the last ring.
      strokes.begin();
      strokes.stroke(points, RING_SEGMENTS, width, width, tint, alpha, true);
      strokes.end();
    },
    // A round without strokes hides the strip but keeps it for the next `set`.
    hide() {
      strokes.begin();
      strokes.end();
    },
    destroy: () => strokes.destroy(),
  };
}

/** A ribbon together with the two calls that are its owner's: to follow its points, and to end. */
export interface OwnedRibbon {
  ribbon: Ribbon;
  update(): void;
  destroy(): void;
}

/**
 * The points start one pixel apart in a row, and the mesh has no area until the first `update`.
 * `count` must be at least 2 and stays fixed.
 */
export function newRibbon(
  parent: Container,
  frame: FrameName,
  count: number,
  startWidth: number,
  blend: Blend = FRAMES[frame][2],
): OwnedRibbon {
  const strip = newStrip(count, frameTexture(frame), parent, blend);
  const points: Point[] = Array.from({ length: count }, (_, index) => ({ x: index, y: 0 }));
  let width = startWidth;

  // `move` and `width` only note values; the mesh follows here. One call after all moves of a
  // frame is enough, and each point needs its neighbours' final places for its direction.
  function update(): void {
    for (const [index, { x, y }] of points.entries()) {
      const before = points[Math.max(0, index - 1)];
      const after = points[Math.min(count - 1, index + 1)];
      setEdge(strip, index, x, y, after.x - before.x, after.y - before.y, width);
    }
    upload(strip);
  }

  const ribbon: Ribbon = {
    view: strip.mesh,
    points,
    move(index, x, y) {
      points[index].x = x;
      points[index].y = y;
    },
    width(pixels) {
      width = pixels;
    },
  };
  return { ribbon, update, destroy: () => destroyStrip(strip) };
}
