// Instanced billboards, flat marks on the ground, and additive glows: one draw call for each picture.

import {
  AdditiveBlending,
  type BufferGeometry,
  Color,
  type ColorRepresentation,
  InstancedBufferAttribute,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  type MeshBasicMaterialParameters,
  PlaneGeometry,
  Sphere,
  Vector3,
} from 'three';
import { setFields } from '../../../game/core/records';
import { makeSpriteMaterial } from '../../kit3d/billboard';
import { billboardPlane } from '../../kit3d/geometry';
import { GLOW_SPRITE } from '../looks';
import { SpreadMesh } from './culling';
import type { ScenerySite } from './site';

/** A square of size `w` whose bottom centre stands `z` above the ground point. */
export interface SpriteItem {
  x: number;
  y: number;
  w: number;
  z?: number;
}

export interface SpriteStyle {
  lean: number;
  alphaTest: number;
  tint: ColorRepresentation;
  sway?: number;
  /** Gives every instance the attribute `aFade`. */
  fade?: boolean;
}

/** However a billboard leans and sways, it stays within this many of its sizes from its lower third. */
const BILLBOARD_REACH = 0.95;
const scratch = new Matrix4();
const scratchColor = new Color();

export function spriteMesh(
  site: ScenerySite,
  path: string,
  items: readonly SpriteItem[],
  style: SpriteStyle,
): InstancedMesh {
  const material = makeSpriteMaterial({ ...style, softEdge: true, tex: site.textures.sprite(path) });
  material.uniforms.uSway.value = style.sway ?? 0;
  if (style.sway) site.sway.push(material);

  const geometry = billboardPlane();
  if (style.fade) geometry.setAttribute('aFade', fadeAttribute(items.length));
  const reaches = items.map(
    ({ x, y, w, z = 0 }) => new Sphere(new Vector3(x, z + 0.3 * w, y), BILLBOARD_REACH * w),
  );
  const mesh = new SpreadMesh(geometry, material, reaches);
  items.forEach((item, index) => {
    mesh.setMatrixAt(index, placement(item, item.w));
  });
  return mesh;
}

export function fadeAttribute(count: number): InstancedBufferAttribute {
  return new InstancedBufferAttribute(new Float32Array(count).fill(1), 1);
}

/** An unlit, transparent material for marks on the floor; `pull` draws it in front of what lies as high. */
export function markMaterial(parameters: MeshBasicMaterialParameters, pull = 0): MeshBasicMaterial {
  return new MeshBasicMaterial({
    transparent: true,
    depthWrite: false,
    polygonOffset: pull > 0,
    polygonOffsetFactor: -pull,
    polygonOffsetUnits: -pull,
    ...parameters,
  });
}

/** Lays an upright geometry on the ground, in place. */
export function laidFlat(geometry: BufferGeometry, x: number, y: number, height = 0.8): BufferGeometry {
  return geometry.rotateX(-Math.PI / 2).translate(x, height, y);
}

export function markMesh(
  geometry: BufferGeometry,
  material: MeshBasicMaterial,
  renderOrder = 1,
): Mesh<BufferGeometry, MeshBasicMaterial> {
  return setFields(new Mesh(geometry, material), { renderOrder });
}

/** Items by a key, in the order in which the keys were first met. */
export function groupedBy<Item, Key>(
  items: readonly Item[],
  keyOf: (item: Item, index: number) => Key,
): Map<Key, Item[]> {
  const groups = new Map<Key, Item[]>();
  items.forEach((item, index) => {
    const key = keyOf(item, index);
    const group = groups.get(key);
    if (group) group.push(item);
    else groups.set(key, [item]);
  });
  return groups;
}

/** Centred `z` above its ground point. */
interface Glow extends SpriteItem {
  color: Color;
  phase: number;
}

/** An upright glow leans back to face the match's camera, or the ground would cut off its lower half. */
const GLOW_LEAN = (-62 * Math.PI) / 180;

/** Round additive glows, upright or lying, each with a strength and a size of its own. */
export class GlowSet {
  readonly mesh: InstancedMesh;

  constructor(
    site: ScenerySite,
    readonly glows: readonly Glow[],
    { opacity, lying = false }: { opacity: number; lying?: boolean },
  ) {
    const geometry = new PlaneGeometry(1, 1).rotateX(lying ? -Math.PI / 2 : GLOW_LEAN);
    const material = markMaterial({ map: site.textures.sprite(GLOW_SPRITE), blending: AdditiveBlending });
    this.mesh = new InstancedMesh(geometry, material, glows.length);
    this.mesh.renderOrder = lying ? 4 : 5;
    this.mesh.frustumCulled = false;
    for (let index = 0; index < glows.length; index++) this.set(index, opacity);
  }

  /** Added light has no use for alpha, so the opacity goes into the instance's colour. */
  set(index: number, opacity: number, swell = 1): void {
    const glow = this.glows[index];
    this.mesh.setMatrixAt(index, placement(glow, glow.w * swell));
    this.mesh.setColorAt(index, scratchColor.copy(glow.color).multiplyScalar(opacity));
    this.mesh.instanceMatrix.needsUpdate = true;
    if (this.mesh.instanceColor) this.mesh.instanceColor.needsUpdate = true;
  }
}

function placement({ x, y, z = 0 }: SpriteItem, size: number): Matrix4 {
  return scratch.makeScale(size, size, size).setPosition(x, z, y);
}
