// Reads back what the effects have handed to the graphics card.
import { InterleavedBufferAttribute, Mesh, type Object3D } from 'three';
import type { InstanceLayer } from '../instance-layer';
import type { ParticleBuffer } from '../particles/buffer';
import { DANGER, type ZoneDiscs } from '../solids/zone-discs';

/**
 * Turns the packed numbers of instance layers back into plain objects that tests can compare. Each
 * reader walks count instances of stride numbers, so leftovers beyond the count are not seen.
 * Height comes second in the data and the ground's y third, as three.js has its y axis upwards.
 */
export function shownSprites({ layer }: ParticleBuffer) {
  return Array.from({ length: layer.count }, (_, index) => {
    const [x, height, y, size, r, g, b, alpha, , , , , cell, turn, , seed] = layer.data.subarray(
      index * layer.stride,
      (index + 1) * layer.stride,
    );
    return { x, y, height, size, r, g, b, alpha, cell: Math.floor(cell), turn, seed };
  });
}

/** The foot of every stone. */
export function shownStones({ count, data, stride }: InstanceLayer) {
  return Array.from({ length: count }, (_, index) => {
    const [x, height, y] = data.subarray(index * stride, (index + 1) * stride);
    return { x, y, height };
  });
}

/** Where the ground is dangerous. */
export function shownDangers({ layer: { count, data, stride } }: ZoneDiscs) {
  // The layer also holds ordinary discs; the ninth number tells the dangerous ones apart.
  return Array.from({ length: count }, (_, index) => data.subarray(index * stride, (index + 1) * stride))
    .filter((place) => place[8] === DANGER)
    .map(([x, y]) => ({ x, y }));
}

/** Whether every number of every piece in view is finite. */
export function allFinite(root: Object3D): boolean {
  let finite = true;
  root.traverseVisible((object) => {
    if (!(object instanceof Mesh)) return;
    const packed = Object.values(object.geometry.attributes).find(
      (attribute) => attribute instanceof InterleavedBufferAttribute,
    );
    // Reads just the instances in use, as the rest of the buffer may hold old numbers. A mesh
    // without interleaved attributes counts as zero and passes.
    const numbers = packed ? object.geometry.instanceCount * packed.data.stride : 0;
    for (let index = 0; index < numbers; index++) finite &&= Number.isFinite(packed?.array[index]);
  });
  return finite;
}
