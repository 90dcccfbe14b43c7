// The shape that a contour is drawn with: a mesh whose normals say in which direction each corner sticks out.
// Its own normals would not do: they part at hard edges, and on a thin blade they point along the line of sight.
import { BufferGeometry, Float32BufferAttribute, Vector3 } from 'three';

type Attribute = ReturnType<BufferGeometry['getAttribute']>;

const SHARED_ATTRIBUTES = ['position', 'skinIndex', 'skinWeight'];

/** By the mesh that a hull is made for, which all matches share. */
const hulls = new WeakMap<BufferGeometry, BufferGeometry>();

/** A geometry of its own, to be disposed with its mesh. */
export function hullGeometry(source: BufferGeometry): BufferGeometry {
  const hull = hulls.get(source) ?? makeHull(source);
  hulls.set(source, hull);
  return hull.clone();
}

function makeHull(source: BufferGeometry): BufferGeometry {
  const hull = new BufferGeometry().setIndex(source.index?.clone() ?? null);
  for (const name of SHARED_ATTRIBUTES)
    if (source.hasAttribute(name)) hull.setAttribute(name, plainCopy(source.getAttribute(name)));
  return hull.setAttribute('normal', new Float32BufferAttribute(outwardDirections(source), 3));
}

/** Model files weave their attributes together, and copying those by `clone` is slow and fills the console. */
function plainCopy(attribute: Attribute): Float32BufferAttribute {
  const { count, itemSize } = attribute;
  const values = new Float32Array(count * itemSize);
  for (let slot = 0; slot < values.length; slot++)
    values[slot] = attribute.getComponent(Math.floor(slot / itemSize), slot % itemSize);
  return new Float32BufferAttribute(values, itemSize);
}

interface Corner {
  readonly place: Vector3;
  /** Sums over the triangles that meet here, each weighed by its angle. */
  readonly facing: Vector3;
  readonly away: Vector3;
  angles: number;
}

/** Where the faces round a corner agree, their normal; where they cancel out, away from them, as on a blade's edge. */
export function outwardDirections(geometry: BufferGeometry): Float32Array {
  const corners = weldedCorners(geometry);
  const { index } = geometry;
  const cornerAt = (slot: number) => corners[index ? index.getX(slot) : slot];
  for (let first = 0; first + 2 < (index?.count ?? corners.length); first += 3) {
    for (let turn = 0; turn < 3; turn++)
      addAngle(
        cornerAt(first + turn),
        cornerAt(first + ((turn + 1) % 3)),
        cornerAt(first + ((turn + 2) % 3)),
      );
  }
  const directions = new Float32Array(3 * corners.length);
  const direction = new Vector3();
  for (const [vertex, { facing, away, angles }] of corners.entries()) {
    const agreement = facing.length() / (angles || 1);
    direction
      .copy(away)
      .setLength(1 - agreement)
      .addScaledVector(facing, 1 / (angles || 1));
    direction.normalize().toArray(directions, 3 * vertex);
  }
  return directions;
}

/** By vertex; vertices in the same place share one record. */
function weldedCorners(geometry: BufferGeometry): Corner[] {
  const position = geometry.getAttribute('position');
  const byPlace = new Map<string, Corner>();
  return Array.from({ length: position.count }, (_, vertex) => {
    const place = new Vector3().fromBufferAttribute(position, vertex);
    const key = `${place.x} ${place.y} ${place.z}`;
    const corner = byPlace.get(key) ?? { place, facing: new Vector3(), away: new Vector3(), angles: 0 };
    byPlace.set(key, corner);
    return corner;
  });
}

const [toNext, toLast, normal] = [new Vector3(), new Vector3(), new Vector3()];

function addAngle(corner: Corner, next: Corner, last: Corner): void {
  toNext.subVectors(next.place, corner.place).normalize();
  toLast.subVectors(last.place, corner.place).normalize();
  const angle = toNext.angleTo(toLast);
  corner.angles += angle;
  corner.facing.addScaledVector(normal.crossVectors(toNext, toLast).normalize(), angle);
  corner.away.addScaledVector(toNext.add(toLast).normalize(), -angle);
}
