// Has shapes built by a worker, or by the page itself where there is none.
import type { BufferGeometry } from 'three';
import { report } from '../../../game/core/report';
import type { SceneIsland } from '../protocol/sanctuary';
import { buildFacility } from './buildings';
import { type PackedGeometry, unpackGeometry } from './packed-geometry';
import type { BuildingAnchor, Detail } from './shared';
import { islandCliff } from './terrain';

export interface BuildingModel {
  geo: BufferGeometry;
  /** The shape of its outline. */
  ink: BufferGeometry;
  anchors: readonly BuildingAnchor[];
  width: number;
}

interface BuildingOrder {
  type: string;
  level: number;
  seed: number;
  detail: Detail;
  isUnderConstruction: boolean;
}

export type ShapeOrder =
  ({ what: 'building' } & BuildingOrder) | { what: 'cliff'; island: SceneIsland; detail: Detail };

/**
 * `building` is present only in the answer to a building order; a cliff needs no more than its
 * geometry.
 */
export interface Shapes {
  geometries: Record<string, PackedGeometry>;
  building?: { anchors: BuildingAnchor[]; width: number };
}

export type ShapeAnswer = { number: number } & ({ shapes: Shapes } | { error: string });

/**
 * Numbers each order and keeps its promise open until the answer with that number arrives, so
 * answers may come in any order. Whenever the worker gives no shapes, the same builder runs on the
 * page, and callers get a result of the same kind either way.
 */
export class ShapeOrders {
  private readonly waiting = new Map<number, (answer: ShapeAnswer) => void>();
  /**
   * Undefined until the first order, then the worker, or null once starting it or the worker
   * itself has failed. Null is final: later orders are built on the page.
   */
  private worker?: Worker | null;
  private orders = 0;

  async building(order: BuildingOrder): Promise<BuildingModel> {
    const shapes = await this.ask({ what: 'building', ...order });
    if (shapes?.building) {
      // Anchors and width travel as plain data, while the geometries arrive packed and must be
      // unpacked before use.
      const { geo, ink } = shapes.geometries;
      return { ...shapes.building, geo: unpackGeometry(geo), ink: unpackGeometry(ink) };
    }
    const { type, level, seed, detail, isUnderConstruction } = order;
    return buildFacility(type, level, seed, detail, isUnderConstruction);
  }

  async cliff(island: SceneIsland, detail: Detail): Promise<BufferGeometry> {
    const shapes = await this.ask({ what: 'cliff', island, detail });
    return shapes ? unpackGeometry(shapes.geometries.cliff) : islandCliff(island, detail);
  }

  /** Nothing where there are no workers, or the worker has failed. */
  private async ask(order: ShapeOrder): Promise<Shapes | undefined> {
    if (this.worker === undefined) this.worker = this.startWorker();
    const { worker } = this;
    if (!worker) return undefined;
    const number = ++this.orders;
    const answer = await new Promise<ShapeAnswer>((resolve) => {
      // The resolver is stored under its number before the order is posted, so that the answer
      // finds it.
      this.waiting.set(number, resolve);
      worker.postMessage({ ...order, number });
    });
    if ('shapes' in answer) return answer.shapes;
    // A failed order is reported but not thrown, and undefined sends the caller to the page's own
    // builder. An error caught for one order leaves the worker in use for the next.
    report('sanctuary.shapes', answer.error);
    return undefined;
  }

  private startWorker(): Worker | null {
    try {
      const worker = new Worker(new URL('./shape-worker.ts', import.meta.url), { type: 'module' });
      worker.onmessage = ({ data }: MessageEvent<ShapeAnswer>) => this.settle(data);
      worker.onerror = (event) => {
        event.preventDefault();
        // Cleared before the waiting orders are settled, so that no new order is posted to the
        // failed worker.
        this.worker = null;
        // Without this the waiting promises would stay open for ever. `settle` deletes entries
        // during the loop, which a Map's iterator allows.
        for (const number of this.waiting.keys()) this.settle({ number, error: event.message });
      };
      return worker;
    } catch {
      return null; // an old phone shell
    }
  }

  /**
   * A number that is no longer waiting is ignored, so each order is settled once at most.
   */
  private settle(answer: ShapeAnswer): void {
    this.waiting.get(answer.number)?.(answer);
    this.waiting.delete(answer.number);
  }
}
