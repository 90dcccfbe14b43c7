// The thin dark line round what stands or lies on the painted ground: without it, a model would look pasted on.
import {
  BackSide,
  BufferAttribute,
  BufferGeometry,
  InstancedMesh,
  type IUniform,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
} from 'three';
import { inkShell } from '../../kit3d/geometry';
import { meshesIn } from '../../kit3d/models/resources';
import { propInkMaterial } from '../../kit3d/props/prop-material';

const INK = new MeshBasicMaterial({ color: 0x3a2236, side: BackSide, toneMapped: false });

/** For grown props. It goes into the scene beside them, and sways with them. */
export function inkRound(props: InstancedMesh, uTime: IUniform<number>): InstancedMesh {
  const line = new InstancedMesh(inkShell(props.geometry), propInkMaterial(uTime, true), props.count);
  line.instanceMatrix.copy(props.instanceMatrix);
  return line;
}

/** For ready-made props, which stand still. `width` is in the model's own units. */
export function thinInkRound(props: InstancedMesh, width: number): InstancedMesh {
  const line = new InstancedMesh(shellAround(props.geometry, width), INK, props.count);
  line.instanceMatrix.copy(props.instanceMatrix);
  return line;
}

/** Adds the line to a model that is drawn once. `width` is in the model's own units. */
export function drawInkRound(model: Object3D, width: number): void {
  model.updateMatrixWorld(true);
  for (const mesh of meshesIn(model)) model.add(new Mesh(shellAround(plainPlaces(mesh), width), INK));
}

function shellAround(shape: BufferGeometry, width: number): BufferGeometry {
  const shell = inkShell(shape);
  const places = shell.getAttribute('position');
  const normals = shell.getAttribute('normal');
  for (const [index, normal] of normals.array.entries()) places.array[index] += width * normal;
  return shell;
}

/** A shipped model keeps its places packed, and within a part of its own. */
function plainPlaces({ geometry, matrixWorld }: Mesh): BufferGeometry {
  const packed = geometry.getAttribute('position');
  const places = new Float32Array(3 * packed.count);
  for (let index = 0; index < packed.count; index++)
    places.set([packed.getX(index), packed.getY(index), packed.getZ(index)], 3 * index);
  return new BufferGeometry()
    .setIndex(geometry.index)
    .setAttribute('position', new BufferAttribute(places, 3))
    .applyMatrix4(matrixWorld);
}
