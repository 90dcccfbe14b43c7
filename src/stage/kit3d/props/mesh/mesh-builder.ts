// Collects the coloured triangles of one procedural mesh. There is no index: three vertices in a row are a triangle.
import { type BufferGeometry, Color, Matrix3, Matrix4, Vector3 } from 'three';
import { FloatList } from './float-list';
import { UP } from './space';

/** What a colourer knows of a vertex: after the shape's own placement, before the builder's matrices. */
export interface SurfacePoint {
  p: Vector3;
  n: Vector3;
  /** The shape's own measure: a noise value, a share of its length, or face (1) against bevel (0). */
  disp: number;
  /** The share of the way round the shape's axis. */
  disp2: number;
}

/** Sets `colour`, which arrives white, and returns the glow. */
export type Colourer = (at: SurfacePoint, colour: Color) => number;

export interface Corner {
  at: Vector3;
  colour: Color;
  glow?: number;
}

/** `n` vertices: positions, normals, colours, glow and sway. */
export interface MeshRecord {
  n: number;
  P: Float32Array;
  N: Float32Array;
  C: Float32Array;
  G: Float32Array;
  S: Float32Array;
}

const NO_AREA = 1e-12;
const MIDDLE_DISP = 0.5;

export class MeshBuilder {
  private readonly positions = new FloatList();
  private readonly normals = new FloatList();
  private readonly colours = new FloatList();
  private readonly glows = new FloatList();
  private readonly sways = new FloatList();
  private readonly stack = [new Matrix4()];
  private readonly normalMatrix = new Matrix3();
  private readonly scratch = new Vector3();

  /** The places so far, to be read or changed at once: the next triangle may move them elsewhere. */
  get P(): Float32Array {
    return this.positions.values;
  }

  /** The sways so far, likewise. */
  get S(): Float32Array {
    return this.sways.values;
  }

  get vertices(): number {
    return this.glows.length;
  }

  get tris(): number {
    return this.vertices / 3;
  }

  get top(): Matrix4 {
    return this.stack[this.stack.length - 1];
  }

  push(matrix: Matrix4): void {
    this.stack.push(this.top.clone().multiply(matrix));
    this.normalMatrix.getNormalMatrix(this.top);
  }

  pop(): void {
    if (this.stack.length > 1) this.stack.pop();
    this.normalMatrix.getNormalMatrix(this.top);
  }

  /** Runs `build` between a push and its pop. */
  within(matrix: Matrix4, build: () => void): void {
    this.push(matrix);
    build();
    this.pop();
  }

  /** Takes the shape over: it is changed and released. */
  add(
    shape: BufferGeometry,
    placement?: Matrix4,
    colourer?: Colourer,
    { flat = false, sway = 0 } = {},
  ): void {
    const source = flat && shape.index ? shape.toNonIndexed() : shape;
    if (flat || !source.hasAttribute('normal')) source.computeVertexNormals();
    if (placement) source.applyMatrix4(placement);
    const { position, normal, disp, disp2 } = source.attributes;
    const at: SurfacePoint = { p: new Vector3(), n: new Vector3(), disp: 0, disp2: 0 };
    const colour = new Color();
    const count = source.index?.count ?? position.count;
    for (let corner = 0; corner < count; corner++) {
      const vertex = source.index?.getX(corner) ?? corner;
      at.p.fromBufferAttribute(position, vertex);
      at.n.fromBufferAttribute(normal, vertex);
      at.disp = disp?.getX(vertex) ?? MIDDLE_DISP;
      at.disp2 = disp2?.getX(vertex) ?? 0;
      const glow = colourer?.(at, colour.setScalar(1)) ?? 0;
      this.append(at.p, at.n, colour, glow, sway);
    }
    shape.dispose();
  }

  /** One flat triangle, wound to look along `facing` if that is given. One without area is dropped. */
  triF(a: Corner, b: Corner, c: Corner, facing?: Vector3, sway = 0): void {
    const normal = b.at.clone().sub(a.at).cross(c.at.clone().sub(a.at));
    if (normal.lengthSq() < NO_AREA) return;
    const reversed = facing !== undefined && normal.dot(facing) < 0;
    if (reversed) normal.negate();
    for (const { at, colour, glow = 0 } of reversed ? [a, c, b] : [a, b, c])
      this.append(at, normal, colour, glow, sway);
  }

  /** Appends a finished mesh as it is, without the matrices pushed. */
  merge({ attributes }: BufferGeometry): void {
    this.positions.extend(attributes.position.array);
    this.normals.extend(attributes.normal.array);
    this.colours.extend(attributes.color.array);
    this.glows.extend(attributes.aGlow.array);
    this.sways.extend(attributes.aSway.array);
  }

  finish(): MeshRecord {
    const P = this.positions.values.slice();
    for (let slot = 0; slot < P.length; slot++) if (!Number.isFinite(P[slot])) P[slot] = 0;
    return {
      n: this.vertices,
      P,
      N: this.normals.values.slice(),
      C: this.colours.values.slice(),
      G: this.glows.values.slice(),
      S: this.sways.values.slice(),
    };
  }

  private append(position: Vector3, normal: Vector3, colour: Color, glow: number, sway: number): void {
    const { scratch } = this;
    scratch.copy(position).applyMatrix4(this.top);
    this.positions.push3(scratch.x, scratch.y, scratch.z);
    scratch.copy(normal).applyNormalMatrix(this.normalMatrix);
    if (!(scratch.lengthSq() > 0.25)) scratch.copy(UP);
    this.normals.push3(scratch.x, scratch.y, scratch.z);
    this.colours.push3(colour.r, colour.g, colour.b);
    this.glows.push(glow);
    this.sways.push(sway);
  }
}
