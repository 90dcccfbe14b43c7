// Keeps the ground in step with the scene: an island is built anew only when something on it has changed.
import type { BufferGeometry, Object3D } from 'three';
import type { IslandId } from '../../../game/meta/sanctuary/islands';
import { releaseSceneTree } from '../../kit3d/page/dispose';
import type { SanctuaryScene, SceneBridge, SceneIsland } from '../protocol/sanctuary';
import type { ShapeOrders } from './shape-orders';
import type { IslandRing } from './shared';
import {
  Bridges,
  buildBridges,
  buildCloudDeck,
  buildCloudPuffs,
  buildFalls,
  buildIsland,
  type GroundLayers,
  type IslandModel,
} from './terrain';
import type { ViewStage } from './view-stage';
import type { WorkQueue } from './work-queue';

/** What hangs on the coasts of all islands: in this order after them. */
type Surroundings = 'clouds' | 'puffs' | 'falls' | 'homeFalls' | 'bridges';

/**
 * Each message is compared by content with the last one, and only what differs becomes a named job
 * in the queue. Islands go in before their surroundings, because those read the coasts from the
 * finished island models when their job runs.
 */
export class TerrainSync {
  private readonly islands = new Map<string, IslandModel>();
  private readonly surroundings = new Map<Surroundings, Object3D>();
  /**
   * Compared by identity, since each message gets fresh layers. Weak, so a replaced model takes
   * its entry with it.
   */
  private readonly painted = new WeakMap<IslandModel, GroundLayers>();
  /**
   * Written when a job is queued, not when it is done.
   */
  private readonly keys = new Map<string, string>();
  /**
   * Empty at first, so a bridge in the first message is unknown rather than closed.
   */
  private openBridges: ReadonlyMap<string, boolean> = new Map();

  /** `onOpened` hears of each bridge that the player has just won. */
  constructor(
    private readonly stage: ViewStage,
    private readonly queue: WorkQueue,
    private readonly shapes: ShapeOrders,
    private readonly onOpened: (bridge: SceneBridge) => void,
  ) {}

  update(scene: SanctuaryScene): void {
    const { tier } = this.stage;
    for (const island of scene.islands) {
      const layers = layersOn(island, scene);
      // Coasts never change their shape, so their length tells them apart.
      if (this.isNews(`island:${island.id}`, [island.owned, island.coast.length, tier])) {
        // Ordered at once, outside the job, which awaits it only when its turn comes.
        const cliff = this.shapes.cliff(island, this.stage.detail);
        this.queue.add(`island:${island.id}`, () => this.renewIsland(island, layers, cliff));
      }
      // For a new island both jobs are queued with the same `layers`, and the second then finds
      // nothing left to paint. A new road alone queues only this one.
      if (this.isNews(`ground:${island.id}`, layers))
        this.queue.add(`ground:${island.id}`, () => this.repaint(island, layers));
    }
    const { bounds, falls, bridges } = scene;
    const coasts = scene.islands.map(({ id, coast }) => [id, coast.length]);
    const { uniforms } = this.stage;
    const around = (what: Surroundings, from: unknown, build: Surround) => {
      // One that still waits goes behind the islands that this very message has put in front of it.
      if (this.isNews(what, [coasts, from, tier]) || this.queue.has(what))
        this.queue.add(what, () => this.surround(what, build));
    };
    // The 0 stands for no input of its own: the first three depend on coasts and tier alone, while
    // home's falls and the bridges also follow their own data.
    around('clouds', 0, (rings) => buildCloudDeck(bounds, rings, uniforms));
    around('puffs', 0, (rings) => buildCloudPuffs(bounds, rings, uniforms));
    around('falls', 0, (rings) => buildFalls([], rings, uniforms));
    around('homeFalls', falls, (rings) => buildFalls(falls, homeOf(rings), uniforms));
    around('bridges', bridges, (rings) => buildBridges(bridges, rings, uniforms));
    this.celebrateBridges(bridges);
  }

  /** After the islands have moved. */
  showOverview(): void {
    const bridges = this.surroundings.get('bridges');
    if (bridges instanceof Bridges) bridges.hang();
  }

  /**
   * Asks and records in one step, so a second call with the same content answers false.
   */
  private isNews(name: string, from: unknown): boolean {
    const key = JSON.stringify(from);
    if (this.keys.get(name) === key) return false;
    this.keys.set(name, key);
    return true;
  }

  private async renewIsland(
    island: SceneIsland,
    layers: GroundLayers,
    cliff: Promise<BufferGeometry>,
  ): Promise<void> {
    const { stage, islands } = this;
    // The old model stays in place until the new one is compiled and added. If either wait fails,
    // the map still holds the old one.
    const model = buildIsland(island, layers, stage.uniforms, stage.detail, await cliff);
    await this.show(model.group, island.id);
    islands.get(island.id)?.group.removeFromParent();
    islands.get(island.id)?.dispose();
    islands.set(island.id, model);
    this.painted.set(model, layers);
  }

  private repaint({ id }: SceneIsland, layers: GroundLayers): void {
    const model = this.islands.get(id);
    // Its first paint, or a newer one, came with the island itself.
    if (!model || this.painted.get(model) === layers) return;
    model.repaint(layers);
    this.painted.set(model, layers);
    this.stage.refresh();
  }

  private async surround(what: Surroundings, build: Surround): Promise<void> {
    // Read when the job runs, so it includes the islands renewed just before.
    const rings = new Map([...this.islands].map(([id, { ring }]) => [id, ring]));
    const built = await build(rings);
    await this.show(built, what === 'homeFalls' ? 'earth' : undefined);
    const old = this.surroundings.get(what);
    old?.removeFromParent();
    if (old) releaseSceneTree(old);
    this.surroundings.set(what, built);
    // New bridges have to hang where the islands stand now, without waiting for the next move.
    this.showOverview();
  }

  private async show(object: Object3D, island?: IslandId): Promise<void> {
    await this.stage.compile(object);
    this.stage.add(object, 'terrain', island);
  }

  private celebrateBridges(bridges: readonly SceneBridge[]): void {
    // Only a known `false` counts: closed then open is celebrated, while one first seen open gives
    // `undefined` and stays quiet.
    for (const bridge of bridges)
      if (bridge.open && this.openBridges.get(nameOf(bridge)) === false) this.onOpened(bridge);
    // Replaced as a whole, so a bridge that a message leaves out counts as unseen when it returns.
    this.openBridges = new Map(bridges.map((bridge) => [nameOf(bridge), bridge.open]));
  }
}

type Rings = ReadonlyMap<string, IslandRing>;
type Surround = (rings: Rings) => Object3D | Promise<Object3D>;

function homeOf(rings: Rings): Rings {
  return new Map([...rings].filter(([id]) => id === 'earth'));
}

function nameOf({ a, b }: SceneBridge): string {
  return `${a}>${b}`;
}

/**
 * A road belongs to an island if one of its points lies strictly inside the coast's bounding box:
 * with x from 100 to 400, a point at 399 can count, one at 400 cannot. Islands not owned get no
 * roads, except `earth`.
 */
function layersOn({ id, owned, coast }: SceneIsland, { roads, clears, ponds }: SanctuaryScene): GroundLayers {
  const [columns, rows] = [coast.map(([x]) => x), coast.map(([, y]) => y)];
  const [left, right] = [Math.min(...columns), Math.max(...columns)];
  const [top, bottom] = [Math.min(...rows), Math.max(...rows)];
  const touches = (road: SanctuaryScene['roads'][number]) =>
    road.some(([x, y]) => x > left && x < right && y > top && y < bottom);
  return {
    roads: owned || id === 'earth' ? roads.filter(touches) : [],
    clears: clears.filter(({ isl }) => isl === id),
    ponds: ponds.filter(({ isl }) => isl === id),
  };
}
