// The rock that hangs below an island's top, one mesh with all that clings to it.
import type { BufferGeometry } from 'three';
import { randomStream } from '../../../../../game/core/rng';
import type { Detail, IslandRing, RingPoint } from '../../shared';
import type { IslandLook } from '../looks';
import { CliffMesh } from './cliff-mesh';
import { addColumns, addJoints } from './columns';
import { addDressing } from './dressing';
import { ROCK_CUTS } from './rock-cuts';
import { RockFace } from './rock-face';
import { addTurfLip } from './turf-lip';

export { cliffMaterial } from './cliff-material';

/** The same ring, look, seed and detail give the same cliff. Boulders lie only where the coast `isFree`. */
export function buildCliff(
  ring: IslandRing,
  look: IslandLook,
  seed: number,
  detail: Detail,
  isFree: (place: RingPoint) => boolean,
): BufferGeometry {
  const mesh = new CliffMesh();
  const random = randomStream(seed);
  const face = new RockFace(ring);
  addTurfLip(mesh, face, look, detail, random);
  const cut = ROCK_CUTS[look.pattern];
  addJoints(mesh, face, cut, look);
  addColumns(mesh, face, cut, look, detail, random);
  addDressing(mesh, face, look, detail, isFree, random);
  return mesh.geometry();
}
