// Knows what lies on the graphics card, so that it can be freed between matches.
// The renderer adds a "dispose" listener to a geometry or texture when it uploads it: that is what is watched.

import { BufferGeometry, EventDispatcher, Texture } from 'three';
import { setFields } from '../../../game/core/records';
import { isPinnedResource, type Resource } from '../models/resources';

const trackers = new Set<Set<Resource>>();
let watching = false;

export class UploadTracker {
  private readonly uploaded = new Set<Resource>();

  constructor() {
    watchUploads();
    trackers.add(this.uploaded);
  }

  /** Frees all that is not pinned. What is still in use is uploaded again when it is next drawn. */
  release(spared: unknown): void {
    for (const resource of this.uploaded) {
      if (resource === spared || isPinnedResource(resource)) continue;
      this.uploaded.delete(resource);
      resource.dispose();
    }
  }

  dispose(): void {
    trackers.delete(this.uploaded);
    this.uploaded.clear();
  }
}

function watchUploads(): void {
  if (watching) return;
  watching = true;
  const listen = EventDispatcher.prototype.addEventListener;
  function addEventListener(this: Resource, type: string, listener: unknown): void {
    const belongsToTarget = this instanceof Texture && this.renderTarget !== null;
    if (type === 'dispose' && !belongsToTarget) for (const uploaded of trackers) uploaded.add(this);
    Reflect.apply(listen, this, [type, listener]);
  }
  setFields(BufferGeometry.prototype, { addEventListener });
  setFields(Texture.prototype, { addEventListener });
}
