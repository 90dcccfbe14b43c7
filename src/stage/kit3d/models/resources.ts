// Walking, weighing and freeing the geometries, materials and textures of an object tree.
// A pinned resource is shared: it keeps its copy on the graphics card and is spared by `disposeTree`.
import {
  type BufferGeometry,
  InstancedMesh,
  Line,
  type Material,
  Mesh,
  type Object3D,
  Points,
  ShaderMaterial,
  SkinnedMesh,
  Sprite,
  Texture,
} from 'three';
import { isRecord } from '../../../game/core/records';

export type Resource = BufferGeometry | Texture;
type Drawn = Mesh | Points | Line | Sprite;

/**
 * Membership is by object identity and weak, so a pin alone never keeps a resource in memory; once
 * nothing else refers to it, the entry goes too.
 */
const pinned = new WeakSet<object>();

/**
 * Hands back the same object, so a pin can wrap an expression in place. Pinning twice has no
 * further effect: there is no count, and a single `unpinResource` lifts it.
 */
export function pinResource<Shared extends Resource>(resource: Shared): Shared {
  pinned.add(resource);
  return resource;
}

export function unpinResource(resource: Resource): void {
  pinned.delete(resource);
}

export function isPinnedResource(value: unknown): boolean {
  return typeof value === 'object' && value !== null && pinned.has(value);
}

export function isDrawn(object: Object3D): object is Drawn {
  return (
    object instanceof Mesh || object instanceof Points || object instanceof Line || object instanceof Sprite
  );
}

export function meshesIn(root: Object3D): Mesh[] {
  const meshes: Mesh[] = [];
  root.traverse((object) => {
    if (object instanceof Mesh) meshes.push(object);
  });
  return meshes;
}

export function skinnedMeshesIn(root: Object3D): SkinnedMesh[] {
  return meshesIn(root).filter((mesh) => mesh instanceof SkinnedMesh);
}

export function materialsIn(root: Object3D): Set<Material> {
  const materials = new Set<Material>();
  root.traverse((object) => {
    // A mesh may carry one material or an array of them; wrapping and flattening treats both
    // alike, and the set keeps a shared material from being listed twice.
    if (isDrawn(object)) for (const material of [object.material].flat()) materials.add(material);
  });
  return materials;
}

/** Held in a property or a uniform. */
export function texturesOf(material: Material): Texture[] {
  const uniforms = material instanceof ShaderMaterial ? Object.values(material.uniforms) : [];
  // Looks one level deep: a texture inside an array held by a uniform is not found. One that sits
  // in two slots is listed twice, so callers gather the result in a set.
  const values: unknown[] = [...Object.values(material), ...uniforms.map((uniform) => uniform.value)];
  return values.filter((value) => value instanceof Texture);
}

/** The distinct geometries and textures of a tree. */
export function sceneResources(root: Object3D): Resource[] {
  const geometries = meshesIn(root).map((mesh) => mesh.geometry);
  return [...new Set([...geometries, ...[...materialsIn(root)].flatMap(texturesOf)])];
}

export function sceneBytes(root: Object3D): number {
  const bytesOf = (resource: Resource) =>
    resource instanceof Texture ? textureBytes(resource) : geometryBytes(resource);
  return sceneResources(root).reduce((sum, resource) => sum + bytesOf(resource), 0);
}

/** Frees a tree's materials, skeletons and unpinned geometries. Textures are left alone. */
export function disposeTree(root: Object3D): void {
  root.traverse((object) => {
    // A geometry used by several objects may be disposed more than once here, which three.js
    // allows.
    if (isDrawn(object) && !isPinnedResource(object.geometry)) object.geometry.dispose();
    if (object instanceof SkinnedMesh) object.skeleton.dispose();
    if (object instanceof InstancedMesh) object.dispose();
  });
  // Materials wait until the walk is over and come as a set, so one shared by many meshes is
  // disposed once.
  for (const material of materialsIn(root)) material.dispose();
}

/** Frees everything, pinned or not. */
export function disposeScene(root: Object3D): void {
  for (const resource of sceneResources(root)) resource.dispose();
  for (const material of materialsIn(root)) material.dispose();
}

function geometryBytes(geometry: BufferGeometry): number {
  // Interleaved attributes all point at one array, so arrays are counted by identity: position,
  // normal and uv woven into one buffer of 32,000 bytes add 32,000, not 96,000.
  const arrays = new Set(Object.values(geometry.attributes).map((attribute) => attribute.array));
  return [...arrays].reduce((sum, array) => sum + array.byteLength, geometry.index?.array.byteLength ?? 0);
}

function textureBytes(texture: Texture): number {
  // Where a texture brings its own mipmap levels, they are summed instead of the image, not on top
  // of it.
  const levels: unknown[] = texture.mipmaps.length > 0 ? [...texture.mipmaps] : [texture.image];
  return levels.reduce((sum: number, level) => sum + imageBytes(level), 0);
}

function imageBytes(image: unknown): number {
  if (!isRecord(image)) return 0;
  // Raw data counts by its real length, which also suits compressed levels. Otherwise four bytes a
  // pixel are assumed, so 512 by 256 gives 524,288; a missing width or height makes NaN, which
  // becomes 0.
  return ArrayBuffer.isView(image.data)
    ? image.data.byteLength
    : Number(image.width) * Number(image.height) * 4 || 0;
}
