// The kit walls of one arena: a layer for each piece, one material, and a see-through fade for each outline.
import { type Camera, Frustum, type IUniform, type Material, Matrix4, type Mesh } from 'three';
import { triangleCount } from '../../../kit3d/geometry';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import { patchInWorld } from '../../../kit3d/shading/world-patch';
import type { FormationStyle } from '../../looks';
import { formationMaterial } from '../../scenery/formation-material';
import { kitLodGeometry } from './heap';
import { JoinedLayer } from './joined-layer';
import { type FadingLayer, KitLayer, type OwnedInstance } from './layer';
import { layoutKit } from './placement';
import type { DressingKit, KitOutline, KitPiece } from './types';

interface KitOptions {
  tier: QualityTier;
  uTime: IUniform<number>;
  winter: boolean;
  maxTris?: number;
}

const FADE = { leastChange: 0.004, opaqueFrom: 0.999 };
/** Of all instances of one piece. */
const RARE_TRIANGLES = 1500;
const VIEW_TOLERANCE = 1e-4;

/** Its meshes go into the arena's group, and are freed with it. */
export class KitMap {
  readonly meshes: Mesh[];
  readonly mat: Material;
  /** Of each outline's tallest piece; 0 for an outline that got none. */
  readonly heights: number[];

  private readonly layers: FadingLayer[];
  private readonly fades: number[];
  private readonly view = new Matrix4();
  private readonly culledView = new Matrix4();
  private readonly frustum = new Frustum();
  private dirty = true;

  constructor(kit: DressingKit, style: FormationStyle, outlines: readonly KitOutline[], options: KitOptions) {
    const heaps = layoutKit(kit, outlines, options.tier, options.maxTris);
    const instances = heaps.flatMap((heap, outline) =>
      heap.instances.map((instance) => ({ ...instance, outline })),
    );
    this.mat = kitMaterial(style, options);
    const castShadow = options.tier !== 'low';
    const shapeOf = (piece: KitPiece) => kitLodGeometry(piece, options.tier);
    const rare: OwnedInstance[] = [];
    this.layers = [];
    for (const piece of kit.pieces) {
      const own = instances.filter((instance) => instance.piece === piece);
      if (own.length * triangleCount(shapeOf(piece)) <= RARE_TRIANGLES) rare.push(...own);
      else this.layers.push(new KitLayer(`kit-${piece.name}`, shapeOf(piece), this.mat, own, castShadow));
    }
    if (rare.length > 0)
      this.layers.push(new JoinedLayer(rare, ({ piece }) => shapeOf(piece), this.mat, castShadow));
    this.meshes = this.layers.map(({ mesh }) => mesh);
    this.heights = heaps.map(({ h }) => h);
    this.fades = outlines.map(() => 1);
  }

  setFade(outline: number, opacity: number): void {
    const fade = opacity >= FADE.opaqueFrom ? 1 : opacity;
    const last = this.fades[outline];
    if (fade === last || (fade < 1 && Math.abs(fade - last) < FADE.leastChange)) return;
    this.fades[outline] = fade;
    this.dirty = true;
  }

  /** Every frame after the fades. Costs one comparison while nothing moves. */
  update(camera: Camera): void {
    camera.updateMatrixWorld();
    this.view.multiplyMatrices(camera.projectionMatrix, camera.matrixWorldInverse);
    if (!this.dirty && nearlyEqual(this.view, this.culledView)) return;
    this.dirty = false;
    this.frustum.setFromProjectionMatrix(this.culledView.copy(this.view));
    for (const layer of this.layers) layer.cull(this.frustum, this.fades);
  }
}

function nearlyEqual({ elements: now }: Matrix4, { elements: before }: Matrix4): boolean {
  for (let index = 0; index < now.length; index++) {
    if (Math.abs(now[index] - before[index]) > VIEW_TOLERANCE * (1 + Math.abs(now[index]))) return false;
  }
  return true;
}

function kitMaterial(style: FormationStyle, { uTime, winter }: KitOptions): Material {
  return patchInWorld(formationMaterial(style, uTime, winter), {
    key: '|kit',
    vertexHead: 'attribute vec3 aTint;\nattribute float aFade;\nattribute vec3 aPivot;',
    // While their slab is see-through the pieces shrink away: they share a material, and cannot fade alone.
    vertex:
      'vColor.rgb *= aTint;\ntransformed = aPivot + (transformed - aPivot) * smoothstep(0.45, 1.0, aFade);',
  });
}
