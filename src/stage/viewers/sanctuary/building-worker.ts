// Builds models off the page's thread: a great hall has tens of thousands of stones.
import { buildFacility } from './buildings/factory';
import { buffersOf, type PackedGeometry, packGeometry } from './packed-geometry';
import type { BuildingAnchor, Detail } from './shared';

export interface ModelOrder {
  /**
   * Comes back unchanged in the answer, for a failure as well as for a model, so the sender can
   * tell which order was met.
   */
  number: number;
  type: string;
  level: number;
  seed: number;
  detail: Detail;
  isUnderConstruction: boolean;
}

export interface PackedModel {
  geo: PackedGeometry;
  ink: PackedGeometry;
  anchors: BuildingAnchor[];
  width: number;
}

export type ModelAnswer = { number: number } & ({ model: PackedModel } | { error: string });

addEventListener('message', ({ data }: MessageEvent<ModelOrder>) => {
  const { number } = data;
  try {
    const model = packedModel(data);
    // Transferring moves the buffers instead of copying them, so the worker can no longer read
    // `geo` and `ink` once the answer is posted. The anchors and the width are cloned.
    const transfer = [...buffersOf(model.geo), ...buffersOf(model.ink)];
    answer({ number, model }, transfer);
  } catch (error) {
    // Errors cross as text. The catch also covers a failed post of the model, and `number` is read
    // before the `try` so that it is at hand here.
    answer({ number, error: String(error) });
  }
});

function packedModel({ type, level, seed, detail, isUnderConstruction }: ModelOrder): PackedModel {
  const { geo, ink, anchors, width } = buildFacility(type, level, seed, detail, isUnderConstruction);
  return { geo: packGeometry(geo), ink: packGeometry(ink), anchors, width };
}

function answer(message: ModelAnswer, transfer: ArrayBuffer[] = []): void {
  postMessage(message, { transfer });
}
