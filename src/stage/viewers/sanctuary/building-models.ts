// The models of the buildings. All of one kind, level and state share one, and a worker builds it.
import type { BufferGeometry } from 'three';
import { report } from '../../../game/core/report';
import { hashText } from '../../../game/core/rng';
import type { SceneFacility } from '../protocol/sanctuary';
import type { ModelAnswer, ModelOrder, PackedModel } from './building-worker';
import { buildFacility } from './buildings';
import { unpackGeometry } from './packed-geometry';
import type { BuildingAnchor, Detail } from './shared';

export interface BuildingModel {
  geo: BufferGeometry;
  /** The shape of its outline. */
  ink: BufferGeometry;
  anchors: readonly BuildingAnchor[];
  width: number;
}

/** Give it back with `release` when the building goes. */
export interface ModelLoan {
  readonly model: Promise<BuildingModel>;
  release(): void;
}

type Wish = Pick<SceneFacility, 'type' | 'lvl' | 'con'>;

export class BuildingModels {
  private readonly shelf = new Map<string, { model: Promise<BuildingModel>; users: number }>();
  private readonly maker = new ModelMaker();

  borrow({ type, lvl, con }: Wish, detail: Detail): ModelLoan {
    const key = [type, lvl, con, detail].join('|');
    const order = { type, level: lvl, seed: hashText(type), detail, isUnderConstruction: con };
    const entry = this.shelf.get(key) ?? { model: this.maker.make(order), users: 0 };
    this.shelf.set(key, entry);
    entry.users++;
    return {
      model: entry.model,
      release: () => {
        entry.users--;
        if (entry.users > 0) return;
        this.shelf.delete(key);
        void entry.model.then(({ geo, ink }) => [geo, ink].map((geometry) => geometry.dispose()));
      },
    };
  }
}

class ModelMaker {
  private readonly waiting = new Map<number, (answer: ModelAnswer) => void>();
  private worker?: Worker | null;
  private orders = 0;

  async make(order: Omit<ModelOrder, 'number'>): Promise<BuildingModel> {
    const packed = await this.askWorker(order);
    if (packed) return { ...packed, geo: unpackGeometry(packed.geo), ink: unpackGeometry(packed.ink) };
    const { type, level, seed, detail, isUnderConstruction } = order;
    return buildFacility(type, level, seed, detail, isUnderConstruction);
  }

  /** Nothing where there are no workers, or the worker has failed. */
  private async askWorker(order: Omit<ModelOrder, 'number'>): Promise<PackedModel | undefined> {
    if (this.worker === undefined) this.worker = this.startWorker();
    const { worker } = this;
    if (!worker) return undefined;
    const number = ++this.orders;
    const answer = await new Promise<ModelAnswer>((resolve) => {
      this.waiting.set(number, resolve);
      worker.postMessage({ ...order, number });
    });
    if ('model' in answer) return answer.model;
    report('sanctuary.model', answer.error);
    return undefined;
  }

  private startWorker(): Worker | null {
    try {
      const worker = new Worker(new URL('./building-worker.ts', import.meta.url), { type: 'module' });
      worker.onmessage = ({ data }: MessageEvent<ModelAnswer>) => this.settle(data.number, data);
      worker.onerror = (event) => {
        event.preventDefault();
        this.worker = null;
        for (const number of this.waiting.keys()) this.settle(number, { number, error: event.message });
      };
      return worker;
    } catch {
      return null; // an old phone shell: the page builds them itself
    }
  }

  private settle(number: number, answer: ModelAnswer): void {
    this.waiting.get(number)?.(answer);
    this.waiting.delete(number);
  }
}
