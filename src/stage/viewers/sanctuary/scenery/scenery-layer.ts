// Collects the pieces of one build and draws equal ones together. Fill it, commit it once, dispose it as a whole.
import {
  type BufferGeometry,
  Color,
  Euler,
  Group,
  InstancedMesh,
  type Material,
  Matrix4,
  MeshBasicMaterial,
  PlaneGeometry,
  Quaternion,
  type Texture,
  Vector3,
} from 'three';
import { TAU } from '../../../../game/core/numbers';
import { inkShell, triangleCount } from '../../../kit3d/geometry';
import { procPropMaterial, propInkMaterial } from '../../../kit3d/props/prop-material';
import { eachInTurns } from '../../runtime/turns';
import { DEPTH_SCALE, type Detail, type ViewUniforms } from '../shared';
import { HALOS, haloColour, POOLS, pieceTint, type SceneryKind, SMOKERS, sceneryEntry } from './catalogue';
import { pieceGeometry } from './piece-cache';
import { sceneryShadowTexture } from './shadow-texture';
import type { Theme } from './themes';

interface LayerOptions {
  uTime: ViewUniforms['uTime'];
  /** Lamps, lava and crystals follow the hour by it. */
  uGlowK?: ViewUniforms['uGlowK'];
  detail: Detail;
  sway: boolean;
  /** Its pieces get the dark outline that the buildings have. */
  inked?: boolean;
}

/** `x` and `y` are map pixels, and so is `size`: what a piece's one unit becomes. */
export interface PieceOrder {
  kind: SceneryKind;
  theme: Theme;
  seed: number;
  x: number;
  y: number;
  size: number;
  height?: number;
  /** Pieces of one group are culled together: an island's id, or nothing for what may stand anywhere. */
  group?: string;
  detail?: Detail;
  yaw?: number;
}

interface ShapeOrder {
  x: number;
  y: number;
  scale: number;
  /** Radius of the soft shadow. */
  shadow: number;
}

/** Places are map pixels; heights and widths are world units. */
export interface SmokeSource {
  x: number;
  y: number;
  top: number;
  w: number;
  n: number;
  rise: number;
}
export interface HaloSource {
  x: number;
  y: number;
  h: number;
  s: number;
  col: number;
}
export interface PoolSource {
  x: number;
  y: number;
  r: number;
}

interface Item {
  place: Matrix4;
  tint?: readonly [number, number, number];
}
interface PieceGroup {
  make: () => BufferGeometry;
  geometry?: BufferGeometry;
  far: boolean;
  items: Item[];
}

const MOST_FRONT_TURN = 0.4;
const YAW_STEP = 0.6180339;
const FAR_VARIANTS = 2;
const SHADOW_HEIGHT = 0.6;
const SHADOW_OPACITY = 0.8;
const PIECE_SHADOW = [2.3, 1.9] as const;
const SHAPE_SHADOW = [2.2, 1.8] as const;
/** Pieces are built once for the page, and so are their outlines. */
const shells = new WeakMap<BufferGeometry, BufferGeometry>();
const UPRIGHT = new Vector3(0, 1, 0);
const LYING = new Quaternion().setFromEuler(new Euler(-Math.PI / 2, 0, 0));

export class SceneryLayer {
  /** Its meshes carry `userData.far` when they stay visible with the whole world in view. */
  readonly root = new Group();
  readonly smokers: SmokeSource[] = [];
  readonly halos: HaloSource[] = [];
  readonly pools: PoolSource[] = [];
  private readonly groups = new Map<string, PieceGroup>();
  private readonly shadows: Matrix4[] = [];

  constructor(readonly options: LayerOptions) {}

  addPiece(order: PieceOrder): void {
    const { kind, theme, seed, x, y, size, height = 1, group = '' } = order;
    const detail = order.detail ?? this.options.detail;
    const { variants, ground, far = false, front } = sceneryEntry(kind);
    const yaw = order.yaw ?? ((seed * YAW_STEP) % 1) * TAU;
    const variant = Math.abs(seed | 0) % variants;
    const key = [kind, theme, variant, detail, group].join('|');
    this.groupOf(key, far && variant < FAR_VARIANTS, () =>
      pieceGeometry(kind, theme, variant, detail),
    ).items.push({
      place: placeOf(x, y, front ? MOST_FRONT_TURN * Math.sin(yaw) : yaw, size, height),
      tint: pieceTint(theme, seed),
    });
    this.addSources(order, height);
    if (ground > 0) this.addShadow(x, y, size * ground, PIECE_SHADOW);
  }

  /** For shapes that all look alike: `make` runs once, and its geometry stays the caller's. */
  addShape(key: string, make: () => BufferGeometry, { x, y, scale, shadow }: ShapeOrder): void {
    this.groupOf(key, false, make).items.push({ place: placeOf(x, y, 0, scale, 1) });
    if (shadow > 0) this.addShadow(x, y, shadow, SHAPE_SHADOW);
  }

  /** Builds the shapes that the page has not seen yet, and pauses for its other work. Else `commit` builds them at once. */
  prepare(): Promise<void> {
    return eachInTurns(this.groups.values(), (group) => {
      group.geometry ??= group.make();
    });
  }

  /** Makes the meshes, and tells how many triangles they draw. */
  commit(shadowTexture: Texture = sceneryShadowTexture()): number {
    const { uTime, uGlowK, sway, inked } = this.options;
    const material = procPropMaterial({ uTime, sway, glow: uGlowK, drawn: true });
    let triangles = 0;
    for (const [name, { make, geometry = make(), far, items }] of this.groups) {
      const mesh = new InstancedMesh(geometry, material, items.length);
      items.forEach(({ place, tint }, index) => {
        mesh.setMatrixAt(index, place);
        if (tint) mesh.setColorAt(index, new Color(...tint));
      });
      mesh.castShadow = true;
      mesh.receiveShadow = true;
      mesh.name = name;
      mesh.userData.far = far;
      mesh.computeBoundingSphere();
      this.root.add(mesh);
      if (inked) this.root.add(outlineOf(mesh, propInkMaterial(uTime, sway)));
      triangles += triangleCount(geometry) * items.length;
    }
    if (this.shadows.length > 0) this.root.add(shadowMesh(this.shadows, shadowTexture));
    return triangles;
  }

  dispose(): void {
    for (const mesh of this.root.children) {
      if (!(mesh instanceof InstancedMesh)) continue;
      mesh.dispose();
      if (mesh.material instanceof MeshBasicMaterial) {
        mesh.geometry.dispose();
        mesh.material.dispose();
      }
    }
    this.root.removeFromParent();
    this.root.clear();
  }

  private groupOf(key: string, far: boolean, make: () => BufferGeometry): PieceGroup {
    const known = this.groups.get(key);
    if (known) return known;
    const group: PieceGroup = { make, far, items: [] };
    this.groups.set(key, group);
    return group;
  }

  private addSources({ kind, theme, x, y, size }: PieceOrder, height: number): void {
    const [pool, halo, smoke] = [POOLS[kind], HALOS[kind], SMOKERS[kind]];
    if (pool) this.pools.push({ x, y, r: size * pool });
    if (halo) this.halos.push({ x, y, h: halo.y * size * height, s: halo.s * size, col: haloColour(theme) });
    if (!smoke) return;
    this.smokers.push({
      x,
      y,
      top: smoke.top * size * height,
      w: smoke.w * size,
      n: this.options.detail === 2 ? Math.ceil(smoke.n / 2) : smoke.n,
      rise: smoke.rise * size * height,
    });
  }

  private addShadow(x: number, y: number, radius: number, [wide, deep]: readonly [number, number]): void {
    const at = new Vector3(x, SHADOW_HEIGHT, y * DEPTH_SCALE);
    this.shadows.push(new Matrix4().compose(at, LYING, new Vector3(radius * wide, radius * deep, 1)));
  }
}

function outlineOf(mesh: InstancedMesh, material: Material): InstancedMesh {
  const shell = shells.get(mesh.geometry) ?? inkShell(mesh.geometry);
  shells.set(mesh.geometry, shell);
  const outline = new InstancedMesh(shell, material, mesh.count);
  outline.instanceMatrix.copy(mesh.instanceMatrix);
  outline.name = `${mesh.name} outline`;
  outline.userData.far = false;
  outline.computeBoundingSphere();
  return outline;
}

function placeOf(x: number, y: number, yaw: number, size: number, height: number): Matrix4 {
  const turn = new Quaternion().setFromAxisAngle(UPRIGHT, yaw);
  return new Matrix4().compose(
    new Vector3(x, 0, y * DEPTH_SCALE),
    turn,
    new Vector3(size, size * height, size),
  );
}

function shadowMesh(places: readonly Matrix4[], map: Texture): InstancedMesh {
  const material = new MeshBasicMaterial({
    map,
    transparent: true,
    opacity: SHADOW_OPACITY,
    depthWrite: false,
    toneMapped: false,
  });
  const mesh = new InstancedMesh(new PlaneGeometry(1, 1), material, places.length);
  places.forEach((place, index) => {
    mesh.setMatrixAt(index, place);
  });
  mesh.name = 'shadows';
  mesh.userData.far = false;
  mesh.renderOrder = 1;
  mesh.frustumCulled = false;
  return mesh;
}
