// Builds the largest shapes off the page's thread: a great hall and an island's cliff have tens of thousands of stones.
import { buildFacility } from './buildings/factory';
import { buffersOf, packGeometry } from './packed-geometry';
import type { ShapeAnswer, ShapeOrder, Shapes } from './shape-orders';
import { islandCliff } from './terrain/island';

// Every order is answered under its own number, also when building throws; otherwise the page
// would wait for it without end.
addEventListener('message', ({ data }: MessageEvent<ShapeOrder & { number: number }>) => {
  const { number } = data;
  try {
    const shapes = shapesFor(data);
    // The buffers are handed over instead of copied, which matters for large shapes. After posting
    // they are detached here, so nothing in the worker may read them again.
    const transfer = Object.values(shapes.geometries).flatMap(buffersOf);
    answer({ number, shapes }, transfer);
  } catch (error) {
    // Sent as a string, which is the form that `ShapeAnswer` promises.
    answer({ number, error: String(error) });
  }
});

function shapesFor(order: ShapeOrder): Shapes {
  if (order.what === 'cliff')
    return { geometries: { cliff: packGeometry(islandCliff(order.island, order.detail)) } };
  // A building gives two geometries, body and outline, under the names that `ShapeOrders.building`
  // reads.
  const { type, level, seed, detail, isUnderConstruction } = order;
  const { geo, ink, anchors, width } = buildFacility(type, level, seed, detail, isUnderConstruction);
  return { geometries: { geo: packGeometry(geo), ink: packGeometry(ink) }, building: { anchors, width } };
}

function answer(message: ShapeAnswer, transfer: ArrayBuffer[] = []): void {
  postMessage(message, { transfer });
}
