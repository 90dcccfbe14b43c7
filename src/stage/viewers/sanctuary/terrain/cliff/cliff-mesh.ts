// Collects a cliff's triangles. What the fixed camera can never face is left out, about half of every island.
import {
  BufferGeometry,
  type Color,
  InterleavedBuffer,
  InterleavedBufferAttribute,
  Matrix3,
  type Matrix4,
  Vector3,
} from 'three';
import { CAMERA_TILT } from '../../shared';

export interface SheetPoint {
  at: Vector3;
  color: Color;
  /** Weight of the island's glow colour. */
  glow?: number;
}

/** Gets the normal of the placed shape. */
type CliffColorRule = (normal: Vector3) => Color;

const TO_CAMERA = new Vector3(0, Math.cos(CAMERA_TILT), Math.sin(CAMERA_TILT));
/** Smooth normals still show a little beyond the edge. */
const TURNED_AWAY = -0.1;
/** Where a vertex keeps what, and how many numbers that takes. */
const LAYOUT = { position: [0, 3], normal: [3, 3], color: [6, 3], aLight: [9, 2] } as const;
const STRIDE = 11;
const FIRST_ROOM = 8192;

export class CliffMesh {
  private vertices = new Float32Array(FIRST_ROOM * STRIDE);
  private vertexCount = 0;
  private readonly index: number[] = [];
  private readonly face = new Vector3();
  private readonly edge = new Vector3();

  /**
   * Skins rows of points, the upper first, each running to the left for one who looks at it from outside. Large faces
   * decide the normals, so bevels look round and what they frame looks flat.
   */
  sheet(rows: readonly (readonly SheetPoint[])[]): void {
    const points = rows.flat();
    const normals = points.map(() => new Vector3());
    const width = rows[0].length;
    const first = this.vertexCount;
    const seen = this.index.length;
    const face = (a: number, b: number, c: number) => {
      this.turnFace(points[a].at, points[b].at, points[c].at);
      for (const corner of [a, b, c]) normals[corner].add(this.face);
      if (this.isSeen()) this.index.push(first + a, first + b, first + c);
    };
    for (let corner = 0; corner < points.length - width; corner++) {
      if (corner % width === width - 1) continue;
      face(corner, corner + 1, corner + width);
      face(corner + 1, corner + width + 1, corner + width);
    }
    if (this.index.length === seen) return;
    points.forEach(({ at, color, glow = 0 }, corner) => {
      this.addVertex(at, normals[corner].normalize(), color, glow, 0);
    });
  }

  /** An indexed shape, placed and coloured. A faceted one takes each triangle's own normal. */
  add(
    shape: BufferGeometry,
    placement: Matrix4,
    colorOf: CliffColorRule,
    { shine = 0, faceted = false } = {},
  ): void {
    const turn = new Matrix3().getNormalMatrix(placement);
    const { position, normal } = shape.attributes;
    const points = Array.from({ length: position.count }, (_, vertex) =>
      new Vector3().fromBufferAttribute(position, vertex).applyMatrix4(placement),
    );
    const first = this.vertexCount;
    if (!faceted) {
      points.forEach((at, vertex) => {
        const own = new Vector3().fromBufferAttribute(normal, vertex).applyMatrix3(turn).normalize();
        this.addVertex(at, own, colorOf(own), 0, shine);
      });
    }
    for (let corner = 0; corner < (shape.index?.count ?? position.count); corner += 3) {
      const triangle = [0, 1, 2].map((step) => shape.index?.getX(corner + step) ?? corner + step);
      this.turnFace(points[triangle[0]], points[triangle[1]], points[triangle[2]]);
      if (!this.isSeen()) continue;
      if (!faceted) {
        this.index.push(...triangle.map((vertex) => first + vertex));
        continue;
      }
      const flat = this.face.normalize();
      for (const vertex of triangle) {
        this.index.push(this.vertexCount);
        this.addVertex(points[vertex], flat, colorOf(flat), 0, shine);
      }
    }
  }

  /** Its `aLight` holds the glow, and the light that crystals give themselves. */
  geometry(): BufferGeometry {
    const data = new InterleavedBuffer(this.vertices.slice(0, this.vertexCount * STRIDE), STRIDE);
    const geometry = new BufferGeometry().setIndex(this.index);
    for (const [name, [offset, size]] of Object.entries(LAYOUT))
      geometry.setAttribute(name, new InterleavedBufferAttribute(data, size, offset));
    return geometry;
  }

  /** Sets `face` to the triangle's normal, as long as twice its area. */
  private turnFace(a: Vector3, b: Vector3, c: Vector3): void {
    this.face.subVectors(b, a).cross(this.edge.subVectors(c, a));
  }

  private isSeen(): boolean {
    const size = this.face.length();
    return size > 0 && this.face.dot(TO_CAMERA) >= TURNED_AWAY * size;
  }

  private addVertex(at: Vector3, normal: Vector3, color: Color, glow: number, shine: number): void {
    const start = this.vertexCount++ * STRIDE;
    if (start + STRIDE > this.vertices.length) {
      const larger = new Float32Array(2 * this.vertices.length);
      larger.set(this.vertices);
      this.vertices = larger;
    }
    const { vertices } = this;
    at.toArray(vertices, start);
    normal.toArray(vertices, start + LAYOUT.normal[0]);
    color.toArray(vertices, start + LAYOUT.color[0]);
    vertices[start + LAYOUT.aLight[0]] = glow;
    vertices[start + LAYOUT.aLight[0] + 1] = shine;
  }
}
