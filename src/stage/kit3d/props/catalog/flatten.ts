// Takes a mesh out of a loaded model file as a plain geometry and a matt material, ready for instancing.
import { BufferAttribute, BufferGeometry, DoubleSide, type Mesh, MeshStandardMaterial } from 'three';

export interface LoadedProp {
  geo: BufferGeometry;
  mat: MeshStandardMaterial;
}

const KEPT_ATTRIBUTES = ['position', 'normal', 'uv', 'color'];

/** The geometry comes out in the file's world space, as floats: quantised values could not hold that. */
export function flattenMesh(mesh: Mesh): LoadedProp {
  const geo = new BufferGeometry().setIndex(mesh.geometry.index?.clone() ?? null);
  for (const name of KEPT_ATTRIBUTES.filter((kept) => mesh.geometry.hasAttribute(kept))) {
    const source = mesh.geometry.getAttribute(name);
    const size = Math.min(3, source.itemSize);
    const values = new Float32Array(source.count * size).map((_, slot) =>
      source.getComponent(Math.floor(slot / size), slot % size),
    );
    geo.setAttribute(name, new BufferAttribute(values, size));
  }
  mesh.updateWorldMatrix(true, false);
  geo.applyMatrix4(mesh.matrixWorld);
  if (!geo.hasAttribute('normal')) geo.computeVertexNormals();
  geo.computeBoundingBox();
  geo.computeBoundingSphere();
  return { geo, mat: mattCopy(mesh) };
}

function mattCopy({ material, geometry }: Mesh): MeshStandardMaterial {
  const [source] = [material].flat();
  const matt = new MeshStandardMaterial({ vertexColors: geometry.hasAttribute('color'), side: source.side });
  if (source.transparent || source.alphaTest > 0) matt.setValues({ alphaTest: 0.5, side: DoubleSide });
  if (source instanceof MeshStandardMaterial) {
    const { map, normalMap, aoMap, roughnessMap } = source;
    matt.setValues({ map, normalMap, aoMap, roughnessMap });
  }
  return matt;
}
