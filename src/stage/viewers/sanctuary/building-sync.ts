// Keeps the buildings in step with the scene: one is built anew only when its kind, level or state has changed.
import { Mesh } from 'three';
import { islandOf } from '../../../game/meta/sanctuary/islands';
import type { SceneFacility } from '../protocol/sanctuary';
import { BuildingModels, type ModelLoan } from './building-models';
import { buildingMaterial, inkMaterial, selectionMaterial } from './buildings';
import type { BuildingModel, ShapeOrders } from './shape-orders';
import { type BuildingAnchor, DEPTH_SCALE } from './shared';
import type { ViewStage } from './view-stage';
import type { WorkQueue } from './work-queue';

interface Building {
  mesh: Mesh;
  model: BuildingModel;
  loan: ModelLoan;
  /** Drawn round the building, near by only. */
  outline?: Mesh;
  /** The golden shell of the one that is chosen. */
  shell?: Mesh;
  isDim: boolean;
}

/** What lives on a building beside its model. */
interface BuildingLife {
  built(id: string, mesh: Mesh, anchors: readonly BuildingAnchor[]): void;
  gone(id: string): void;
  pop(mesh: Mesh): void;
}

const LEAST_MODEL_WIDTH = 0.5;
const SHELL_ORDER = 2;

export class BuildingSync {
  /**
   * Only those that stand in the scene. One on order is in `orders` alone until `build` finishes.
   */
  private readonly buildings = new Map<string, Building>();
  /** What each facility shall look like, built or not. */
  private readonly orders = new Map<string, string>();
  /**
   * Counts the orders, so that each job has its own name in the queue even when one facility is
   * ordered repeatedly.
   */
  private ordered = 0;
  private readonly models: BuildingModels;
  private facilities: ReadonlyMap<string, SceneFacility> = new Map();
  private selected = '';

  constructor(
    private readonly stage: ViewStage,
    private readonly queue: WorkQueue,
    private readonly life: BuildingLife,
    shapes: ShapeOrders,
  ) {
    this.models = new BuildingModels(shapes);
  }

  /** Also for one that is still to be built. */
  get hasSelection(): boolean {
    return this.selected !== '';
  }

  get count(): number {
    return this.buildings.size;
  }

  meshOf(id: string): Mesh | undefined {
    return this.buildings.get(id)?.mesh;
  }

  /**
   * Takes the whole list each time: whatever is missing from it goes. Those that stay are moved at
   * once, and only a changed key orders a new model.
   */
  update(facilities: readonly SceneFacility[]): void {
    this.facilities = new Map(facilities.map((facility) => [facility.id, facility]));
    for (const id of this.orders.keys()) {
      if (this.facilities.has(id)) continue;
      // Forgetting the order also makes a build still under way give up and return its loan.
      this.orders.delete(id);
      this.remove(id);
    }
    for (const facility of facilities) {
      const building = this.buildings.get(facility.id);
      // The old mesh follows its facility even while its successor is on order.
      if (building) this.place(building, facility);
      const key = this.keyOf(facility);
      if (this.orders.get(facility.id) === key) continue;
      this.orders.set(facility.id, key);
      // Borrowed now and not in the job, so the model is already in the making while the job
      // waits. From here on `build` has to keep the loan or give it back.
      const loan = this.models.borrow(facility, this.stage.detail);
      this.queue.add(`building:${++this.ordered}`, () => this.build(facility.id, key, loan));
    }
  }

  select(id: string): void {
    this.selected = id;
    for (const [each, building] of this.buildings) this.showSelection(each, building);
  }

  /** After a change between near and far. */
  showDetails(): void {
    for (const { outline } of this.buildings.values()) if (outline) outline.visible = !this.stage.isFar;
  }

  /**
   * Both awaits leave room for `update` to run, so the facility is looked up and the key compared
   * only after them.
   */
  private async build(id: string, key: string, loan: ModelLoan): Promise<void> {
    const building = this.assemble(await loan.model, loan);
    await this.stage.compile(building.mesh);
    const facility = this.facilities.get(id);
    // It has gone or risen meanwhile: its successor waits in the queue.
    if (!facility || this.orders.get(id) !== key) return loan.release();
    // The predecessor stands until this moment, so a building that rises leaves no gap in the
    // scene.
    this.remove(id);
    this.buildings.set(id, building);
    // Scales the model to the width drawn on the map: a model 8 wide for a facility of 120 grows
    // 15 times. The minimum keeps a very narrow model from growing without bounds.
    building.mesh.scale.setScalar(facility.w / Math.max(LEAST_MODEL_WIDTH, building.model.width));
    this.place(building, facility);
    this.stage.add(building.mesh, 'buildings', islandOf({ x: facility.x, y: facility.by }));
    this.life.built(id, building.mesh, building.model.anchors);
    if (facility.pop && this.stage.isCompiled) this.life.pop(building.mesh);
    // A new mesh comes without a shell, so a chosen building gets its shell again after
    // rebuilding.
    this.showSelection(id, building);
  }

  private assemble(model: BuildingModel, loan: ModelLoan): Building {
    const { uniforms, sways, tier, isFar } = this.stage;
    // Starts undimmed to match `isDim: false`. `place` swaps the material only when the two
    // differ.
    const mesh = new Mesh(model.geo, buildingMaterial(uniforms, { dim: false, sway: sways }));
    mesh.castShadow = true;
    mesh.receiveShadow = true;
    if (tier === 'low') return { mesh, model, loan, isDim: false };
    const outline = new Mesh(model.ink, inkMaterial(uniforms));
    outline.visible = !isFar;
    mesh.add(outline);
    return { mesh, model, loan, outline, isDim: false };
  }

  /**
   * Holds what needs a new model or mesh. Place and `dim` are left out, since `place` can change
   * them on the standing mesh. Of the tier only low or not counts, because low has no outline.
   */
  private keyOf({ type, lvl, con }: SceneFacility): string {
    const { detail, tier } = this.stage;
    return [type, lvl, con, detail, tier === 'low'].join('|');
  }

  private place(building: Building, { x, by, dim }: SceneFacility): void {
    const { mesh } = building;
    const z = by * DEPTH_SCALE;
    // Compared before the position is set, so that a scene that moves nothing leaves the shadows
    // as they are.
    if (mesh.position.x !== x || mesh.position.z !== z) this.stage.shadowsAreStale = true;
    mesh.position.set(x, 0, z);
    const ground = this.stage.groundOf(islandOf({ x, y: by }));
    // A new mesh has no parent yet, and `build` adds it through the stage. One that has moved to
    // another island changes its ground here.
    if (mesh.parent && mesh.parent !== ground) ground.add(mesh);
    if (dim === building.isDim) return;
    building.isDim = dim;
    mesh.material = buildingMaterial(this.stage.uniforms, { dim, sway: this.stage.sways });
  }

  private showSelection(id: string, building: Building): void {
    const isSelected = id === this.selected;
    if (isSelected === Boolean(building.shell)) return;
    // The shell borrows the model's ink geometry, so it is only taken off and never disposed here.
    building.shell?.removeFromParent();
    building.shell = undefined;
    if (!isSelected) return;
    building.shell = new Mesh(building.model.ink, selectionMaterial(this.stage.uniforms));
    building.shell.renderOrder = SHELL_ORDER;
    building.mesh.add(building.shell);
  }

  /**
   * Leaves `orders` alone, because `build` also calls this to make way for a successor whose order
   * must stay.
   */
  private remove(id: string): void {
    const building = this.buildings.get(id);
    if (!building) return;
    this.buildings.delete(id);
    this.life.gone(id);
    building.mesh.removeFromParent();
    // Only after the mesh has left the scene, since the last loan to end disposes the geometry.
    building.loan.release();
    this.stage.shadowsAreStale = true;
  }
}
