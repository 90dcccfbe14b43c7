// A plain depth-buffer rasteriser, for baked shadows and for the pictures. It gives the same pixels on every machine.

export interface Raster {
  readonly size: number;
  /** Per pixel: the depth, and the place in the index list of the nearest triangle (-1 where there is none). */
  readonly depth: Float32Array;
  readonly triangle: Int32Array;
}

/** `points` holds x and y in pixels and a depth for each vertex. Triangles that face away are left out. */
export function rasterise(points: Float32Array, triangles: ArrayLike<number>, size: number): Raster {
  const raster = {
    size,
    depth: new Float32Array(size * size).fill(Infinity),
    triangle: new Int32Array(size * size).fill(-1),
  };
  for (let index = 0; index < triangles.length; index += 3)
    fill(raster, points, triangles[index] * 3, triangles[index + 1] * 3, triangles[index + 2] * 3, index);
  return raster;
}

/** Twice the area of the triangle between two vertices and a point; positive when it faces the viewer. */
export function signedArea(points: Float32Array, a: number, b: number, x: number, y: number): number {
  return (points[b + 1] - points[a + 1]) * (x - points[a]) - (points[b] - points[a]) * (y - points[a + 1]);
}

function fill(
  { size, depth, triangle }: Raster,
  points: Float32Array,
  a: number,
  b: number,
  c: number,
  id: number,
): void {
  const area = signedArea(points, a, b, points[c], points[c + 1]);
  if (area <= 0) return;
  const left = Math.max(0, Math.ceil(Math.min(points[a], points[b], points[c]) - 0.5));
  const right = Math.min(size - 1, Math.max(points[a], points[b], points[c]) - 0.5);
  const top = Math.max(0, Math.ceil(Math.min(points[a + 1], points[b + 1], points[c + 1]) - 0.5));
  const bottom = Math.min(size - 1, Math.max(points[a + 1], points[b + 1], points[c + 1]) - 0.5);
  for (let y = top; y <= bottom; y++) {
    for (let x = left; x <= right; x++) {
      const ofA = signedArea(points, b, c, x + 0.5, y + 0.5);
      const ofB = signedArea(points, c, a, x + 0.5, y + 0.5);
      const ofC = area - ofA - ofB;
      if (ofA < 0 || ofB < 0 || ofC < -1e-6) continue;
      const far = (ofA * points[a + 2] + ofB * points[b + 2] + ofC * points[c + 2]) / area;
      if (far >= depth[y * size + x]) continue;
      depth[y * size + x] = far;
      triangle[y * size + x] = id;
    }
  }
}
