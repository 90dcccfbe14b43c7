// What all parts of the view share: the scene, its camera, its clocks, and how much the device can take.
import { Group, type Object3D, OrthographicCamera, Scene, type WebGLRenderer } from 'three';
import { ISLAND_IDS, type IslandId } from '../../../game/meta/sanctuary/islands';
import { islandStand } from '../protocol/sanctuary-overview';
import { nextTask } from '../runtime/turns';
import { DEPTH_SCALE, type Detail, newViewUniforms, type Tier } from './shared';

/** Under these names the debug handle adds the triangles up. */
export type Category = 'terrain' | 'buildings' | 'scenery' | 'dressing' | 'cover' | 'landmarks' | 'walkers';

const LONGEST_COMPILE_MS = 2500;

export class ViewStage {
  readonly scene = new Scene();
  /** All that is built from the scene message. */
  readonly world = new Group();
  /** The parts of the world that stand on an island. */
  private readonly grounds: ReadonlyMap<IslandId, Group> = new Map(ISLAND_IDS.map((id) => [id, new Group()]));
  readonly camera = new OrthographicCamera();
  readonly uniforms = newViewUniforms();
  tier: Tier = 'high';
  /** False where motion is unwanted or power is short: then nothing moves by itself. */
  isAnimated = true;
  /** The whole world is in view, and small things are hidden. */
  isFar = false;
  /** How much the map is stretched downwards, on an upright screen. */
  stretch = 1;
  /** The first picture can be drawn without a stall. */
  isCompiled = false;
  /** The next frame must be drawn. */
  hasNews = true;
  /** When each step of the start was first done, in milliseconds of the page's clock. */
  readonly marks: Partial<
    Record<'start' | 'scene' | 'terrain' | 'buildings' | 'compiled' | 'ready', number>
  > = {};
  shadowsAreStale = true;

  constructor(
    readonly renderer: WebGLRenderer,
    private readonly wake: () => void,
  ) {
    this.scene.add(this.world);
    this.world.add(...this.grounds.values());
    this.mark('start');
  }

  mark(step: keyof ViewStage['marks']): void {
    this.marks[step] ??= Math.round(performance.now());
  }

  get detail(): Detail {
    return this.tier === 'low' ? 2 : 1;
  }

  /** Whether leaves, cloth and water move. */
  get sways(): boolean {
    return this.isAnimated && this.tier !== 'low';
  }

  refresh(): void {
    this.hasNews = true;
    this.wake();
  }

  /** What stands on an island comes with its name. */
  add(object: Object3D, category: Category, island?: IslandId): void {
    object.userData.category = category;
    this.groundOf(island).add(object);
    this.shadowsAreStale = true;
    this.refresh();
  }

  groundOf(island?: IslandId): Group {
    return (island && this.grounds.get(island)) ?? this.world;
  }

  /** The islands move apart. Nothing on them can be touched while they do: a tap then means the island. */
  showOverview(overview: number, form: number): void {
    for (const [index, [id, ground]] of [...this.grounds].entries()) {
      const { x, y, size } = islandStand(id, overview, form);
      ground.scale.setScalar(size);
      ground.position.set(x, 0, y * DEPTH_SCALE);
      this.uniforms.uStands.value[index].set(x, y * DEPTH_SCALE, size - 1);
    }
  }

  /** Ends when the object can be drawn without a stall, or when that takes too long. */
  async compile(object: Object3D): Promise<void> {
    const compiled = this.renderer.compileAsync(object, this.camera, this.scene);
    const limit = new Promise((resolve) => setTimeout(resolve, LONGEST_COMPILE_MS));
    // A slow or failed compile only costs a stall; the renderer tells of broken shaders itself.
    await Promise.race([compiled.catch(() => {}), limit]);
  }

  /**
   * Hands the graphics card all that stands in the world, a thing between two tasks: shapes, pictures and shadows, which
   * the first picture would else hand over at once. What is drawn is one pixel, and nobody sees it yet.
   */
  async handOver(): Promise<void> {
    const { renderer, scene, camera, world } = this;
    const grounds: readonly Object3D[] = [...this.grounds.values()];
    const things = [...grounds, world].flatMap(({ children }) =>
      children.filter((thing) => !grounds.includes(thing)),
    );
    renderer.setScissor(0, 0, 1, 1);
    renderer.setScissorTest(true);
    for (const thing of things) thing.visible = false;
    for (const thing of things) {
      thing.visible = true;
      renderer.shadowMap.needsUpdate = true;
      renderer.render(scene, camera);
      thing.visible = false;
      await nextTask();
    }
    for (const thing of things) thing.visible = true;
    renderer.setScissorTest(false);
  }
}
