// Keeps what grows and stands on the islands in step with the scene, island by island and a layer at a time.
import type { Object3D } from 'three';
import { BUY_IDS, ISLANDS, type IslandId, islandOf } from '../../../game/meta/sanctuary/islands';
import { contains, type Point } from '../../../game/meta/sanctuary/shapes';
import type { SanctuaryScene, SceneIsland } from '../protocol/sanctuary';
import {
  buildGroundCover,
  dressIsland,
  dressingDensity,
  IslandLandmarks,
  placeScenery,
  prepareLandmarks,
  SceneryLayer,
  sceneryGround,
} from './scenery';
import { asDrawn } from './terrain';
import type { Category, ViewStage } from './view-stage';
import type { WorkQueue } from './work-queue';

/**
 * Keeps three layers per island (scenery, dressing and cover), and rebuilds them when the island's
 * own part of the scene changes. A call to update compares a key per island and only queues work.
 * Each job then builds its layer off stage and hands it to replace, which compiles it before it
 * takes the old one's place. The landmarks are one object for all islands and are renewed when the
 * list of owned islands changes. Visibility follows from the stage's near or far state and from
 * the zoom, so it is applied again after each swap.
 */
interface Layer {
  root: Object3D;
  dispose(): void;
}

export class ScenerySync {
  /**
   * Keyed by category and island, as in "cover:ice". An entry stays until its successor has been
   * compiled.
   */
  private readonly layers = new Map<string, Layer>();
  /**
   * What was last queued for each island, not what already stands on the stage: the key is set
   * before the jobs run.
   */
  private readonly keys = new Map<IslandId, string>();
  private landmarks?: IslandLandmarks;
  /**
   * Undefined until the first update. That differs from the empty text of an empty list, so
   * landmarks are raised even when no island is owned.
   */
  private owned?: readonly IslandId[];

  /** `onChange` hears when all islands are as the last scene wants them. */
  constructor(
    private readonly stage: ViewStage,
    private readonly queue: WorkQueue,
    private readonly onChange: (scene: SanctuaryScene) => void,
  ) {}

  /** The landmarks, decorations and wild growth of all islands. */
  get planted(): SceneryLayer[] {
    return [...this.layers.values()].filter((layer) => layer instanceof SceneryLayer);
  }

  update(scene: SanctuaryScene): void {
    // Before all the rest: without them far islands are bare plates.
    this.raiseLandmarks(scene.islands);
    let isChanged = false;
    for (const island of scene.islands) {
      const local = partOn(island.id, scene);
      const { obstacles, decor, keep } = local;
      // The tier belongs in the key because the dressing's density and the cover are both built
      // from it.
      const key = JSON.stringify([obstacles, decor, keep, island.owned, this.stage.tier]);
      if (this.keys.get(island.id) === key) continue;
      this.keys.set(island.id, key);
      isChanged = true;
      this.queue.add(`scenery:${island.id}`, () =>
        this.plant(island, 'scenery', (layer) => placeScenery(layer, local)),
      );
      this.queue.add(`dressing:${island.id}`, () => this.dress(island, local));
      this.queue.add(`cover:${island.id}`, () => this.cover(island, local));
    }
    // Added after the island jobs. A scene that changes no key does not reach onChange.
    if (isChanged) this.queue.add('ambience', () => this.onChange(scene));
  }

  /** After a change between near and far. */
  showDetails(): void {
    for (const { root } of this.layers.values()) this.showDetailsOf(root);
  }

  /** While the zoom changes. */
  showOverview(): void {
    const { uniforms, stretch } = this.stage;
    const risen = uniforms.uOverview.value;
    this.landmarks?.show(risen, stretch);
    // Around the landmark of a foreign island all else would only be specks.
    for (const id of BUY_IDS) {
      // The rest of a foreign island goes only when the overview has fully risen: at 0.99 it is
      // still drawn, at 1 it is hidden. Cover is left out here because showDetailsOf governs it.
      const isSeen = risen < 1 || Boolean(this.owned?.includes(id));
      for (const category of ['scenery', 'dressing']) {
        const layer = this.layers.get(`${category}:${id}`);
        if (layer) layer.root.visible = isSeen;
      }
    }
  }

  private raiseLandmarks(islands: readonly SceneIsland[]): void {
    const owned = islands.filter((island) => island.owned).map(({ id }) => id);
    if (owned.join() === this.owned?.join()) return;
    this.owned = owned;
    this.queue.add('landmarks', async () => {
      const { stage } = this;
      await prepareLandmarks(islands);
      const landmarks = new IslandLandmarks(islands, stage.uniforms, stage.sways);
      await stage.compile(landmarks.root);
      this.landmarks?.dispose();
      this.landmarks = landmarks;
      // Needs the new landmarks in the field already, and runs before they join the stage so that
      // they enter in the state of the current zoom.
      this.showOverview();
      stage.add(landmarks.root, 'landmarks');
    });
  }

  private dress(island: SceneIsland, local: SanctuaryScene): Promise<void> {
    const density = dressingDensity(island, this.stage.tier);
    return this.plant(island, 'dressing', (layer) =>
      dressIsland(layer, asDrawn(island), sceneryGround(local), density),
    );
  }

  private async plant(
    island: SceneIsland,
    category: Category,
    fill: (layer: SceneryLayer) => void,
  ): Promise<void> {
    const { uniforms, detail, sways } = this.stage;
    const layer = new SceneryLayer({ ...uniforms, detail, sway: sways, inked: category === 'scenery' });
    fill(layer);
    await layer.prepare();
    layer.commit();
    return this.replace(island, category, layer);
  }

  private cover(island: SceneIsland, local: SanctuaryScene): Promise<void> {
    const { uniforms, sways, tier } = this.stage;
    const options = { uTime: uniforms.uTime, sway: sways, tier };
    return this.replace(island, 'cover', buildGroundCover([asDrawn(island)], sceneryGround(local), options));
  }

  private async replace({ id }: SceneIsland, category: Category, layer: Layer): Promise<void> {
    const name = `${category}:${id}`;
    // The old layer stays on the stage during this wait, so the island is not bare while the new
    // one compiles.
    await this.stage.compile(layer.root);
    this.layers.get(name)?.root.removeFromParent();
    this.layers.get(name)?.dispose();
    this.layers.set(name, layer);
    this.stage.add(layer.root, category, id);
    this.showDetailsOf(layer.root);
    this.showOverview();
  }

  /**
   * Seen from afar, cover goes as a whole, while dressing keeps the meshes marked as far. Scenery
   * is not touched.
   */
  private showDetailsOf(root: Object3D): void {
    const { isFar } = this.stage;
    if (root.userData.category === 'cover') root.visible = !isFar;
    if (root.userData.category !== 'dressing') return;
    for (const mesh of root.children) mesh.visible = !isFar || mesh.userData.far === true;
  }
}

/**
 * Cuts the scene down to one island, so that a change elsewhere leaves this island's key alone. A
 * keep rectangle belongs where its centre lies: one from x 100 to 300 is judged at 200. A road
 * belongs to each island whose rectangle holds one of its points, so two islands can share it.
 */
function partOn(id: IslandId, scene: SanctuaryScene): SanctuaryScene {
  const isHere = (point: Point) => islandOf(point) === id;
  const { rect } = ISLANDS[id];
  return {
    ...scene,
    obstacles: scene.obstacles.filter(({ isl }) => isl === id),
    decor: scene.decor.filter(isHere),
    keep: scene.keep.filter(({ x0, y0, x1, y1 }) => isHere({ x: (x0 + x1) / 2, y: (y0 + y1) / 2 })),
    roads: scene.roads.filter((road) => road.some(([x, y]) => contains(rect, { x, y }))),
  };
}
