// Keeps the modelled walls and pond banks of the latest map, so that a rematch does not sculpt them again.
// Only the vertex data is kept: an arena frees its copies on the graphics card as usual.

import type { BufferGeometry } from 'three';
import type { LookId } from '../../../game/arenas/ids';

const CAP_BYTES = 40 * 1024 * 1024;

export class GeometryCache<Value extends { geo: BufferGeometry }> {
  private readonly entries = new Map<string, Value>();
  private mapId: LookId | undefined;
  private bytes = 0;

  constructor(private readonly capBytes = CAP_BYTES) {}

  /** Another map empties the cache. A value that would pass the cap is built but not kept. */
  forMap(mapId: LookId, key: string, build: () => Value): Value {
    if (mapId !== this.mapId) {
      this.entries.clear();
      this.bytes = 0;
      this.mapId = mapId;
    }
    const kept = this.entries.get(key);
    if (kept) return kept;

    const value = build();
    const size = Object.values(value.geo.attributes).reduce((sum, { array }) => sum + array.byteLength, 0);
    if (this.bytes + size <= this.capBytes) {
      this.entries.set(key, value);
      this.bytes += size;
    }
    return value;
  }
}
