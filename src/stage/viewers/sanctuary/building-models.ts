// The models of the buildings. All of one kind, level and state share one.
import { hashText } from '../../../game/core/rng';
import type { SceneFacility } from '../protocol/sanctuary';
import type { BuildingModel, ShapeOrders } from './shape-orders';
import type { Detail } from './shared';

/** Give it back with `release` when the building goes. */
export interface ModelLoan {
  readonly model: Promise<BuildingModel>;
  /**
   * Call it once for each loan: a second call would take away another borrower's share.
   */
  release(): void;
}

type Wish = Pick<SceneFacility, 'type' | 'lvl' | 'con'>;

export class BuildingModels {
  private readonly shelf = new Map<string, { model: Promise<BuildingModel>; users: number }>();

  constructor(private readonly shapes: ShapeOrders) {}

  borrow({ type, lvl, con }: Wish, detail: Detail): ModelLoan {
    const key = [type, lvl, con, detail].join('|');
    const order = { type, level: lvl, seed: hashText(type), detail, isUnderConstruction: con };
    // The promise itself is shelved, so whoever borrows while the model is still being made shares
    // that one order.
    const entry = this.shelf.get(key) ?? { model: this.shapes.building(order), users: 0 };
    this.shelf.set(key, entry);
    entry.users++;
    return {
      model: entry.model,
      release: () => {
        entry.users--;
        if (entry.users > 0) return;
        // Off the shelf before the geometries are disposed, so that a later borrower gets a new
        // order and not a dead model.
        this.shelf.delete(key);
        // The loan may end before the model is ready, so disposal waits for it.
        void entry.model.then(({ geo, ink }) => [geo, ink].map((geometry) => geometry.dispose()));
      },
    };
  }
}
