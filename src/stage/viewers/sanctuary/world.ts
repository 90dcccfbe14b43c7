// The sanctuary as the host has told it: each message changes one part of it, and `draw` shows the whole.
import { Vector2 } from 'three';
import { islandOf } from '../../../game/meta/sanctuary/islands';
import type {
  SanctuaryCamera,
  SanctuaryEffect,
  SanctuaryScene,
  SanctuaryWalker,
} from '../protocol/sanctuary';
import { splitStretch } from '../protocol/sanctuary-height';
import { formOf, overviewShare } from '../protocol/sanctuary-overview';
import type { FrameMode } from '../runtime/frame-scheduler';
import { BuildingSync } from './building-sync';
import { aimCamera } from './camera';
import { SanctuaryEffects } from './effects';
import type { Daylight } from './light';
import { ScenerySync } from './scenery-sync';
import { ShapeOrders } from './shape-orders';
import { TerrainSync } from './terrain-sync';
import type { ViewStage } from './view-stage';
import { WalkerCrowd } from './walkers';
import { WorkQueue } from './work-queue';

/**
 * A view whose `far` is at least this counts as far; a message without `far` counts as 0 and so as
 * near.
 */
const FAR_FROM = 0.5;
/** Shadows are drawn again after a move of so many map pixels, or of the zoom in its second decimal. */
const SHADOW_STEP = 120;

/**
 * Host messages land here in whatever order they come: they change state, put pieces in the queue
 * or mark things stale, and the picture itself is rendered in `draw`. Nothing is drawn until
 * `open` has run through the queue and a camera has been set.
 */
export class SanctuaryWorld {
  readonly queue: WorkQueue;
  private readonly effects: SanctuaryEffects;
  readonly walkers: WalkerCrowd;
  private readonly terrain: TerrainSync;
  private readonly buildings: BuildingSync;
  private readonly scenery: ScenerySync;
  private readonly size = new Vector2();
  private scene?: SanctuaryScene;
  private view?: SanctuaryCamera;
  /** Of the overview's, the one that suits the screen. */
  private form = 0;
  /**
   * The rounded place and zoom of the latest camera message, joined to a string so that one
   * comparison tells whether the shadows are out of date.
   */
  private shadowView = '';
  private isShown = false;

  constructor(
    private readonly stage: ViewStage,
    private readonly light: Daylight,
    /** Replaces the hour of every scene. */
    private readonly fixedHour: number | undefined,
    onFailure: (error: unknown) => void,
  ) {
    this.queue = new WorkQueue(onFailure);
    this.effects = new SanctuaryEffects(stage);
    this.walkers = new WalkerCrowd(stage, (burst) => this.effects.burst(burst));
    const shapes = new ShapeOrders();
    this.terrain = new TerrainSync(stage, this.queue, shapes, (bridge) => this.effects.openBridge(bridge));
    this.buildings = new BuildingSync(stage, this.queue, this.effects, shapes);
    // The callback reads `this.scenery`, which is assigned only when this constructor call has
    // returned, so it may be called later but not from within it.
    this.scenery = new ScenerySync(stage, this.queue, (scene) =>
      this.effects.setAmbience(scene, this.scenery.planted),
    );
  }

  get mode(): FrameMode {
    const { stage, buildings, effects, walkers } = this;
    if (stage.hasNews || buildings.hasSelection || effects.isBusy || walkers.isBusy) return 'full';
    return stage.isAnimated ? 'idle' : 'static';
  }

  get buildingCount(): number {
    return this.buildings.count;
  }

  setScene(scene: SanctuaryScene): void {
    const { stage } = this;
    const isFirst = !this.scene;
    stage.mark('scene');
    this.scene = scene;
    this.light.setHour(this.fixedHour ?? scene.hour);
    // A scene without a tier keeps the present one, and the shadows are set up again only when the
    // tier really changes.
    if (scene.tier && scene.tier !== stage.tier) {
      stage.tier = scene.tier;
      this.light.setUpShadows();
    }
    this.terrain.update(scene);
    // The queue keeps the order of the calls, so this mark falls after the pieces that the
    // terrain's update has just added.
    if (isFirst) this.queue.add('terrain', () => stage.mark('terrain'));
    if (isFirst) {
      // The map opens at home; the other islands are built up behind the first picture.
      this.buildings.update(scene.facilities.filter(({ x, by }) => islandOf({ x, y: by }) === 'earth'));
      // The queue awaits the promise of `open`, so pieces added behind it start only when the
      // stage is compiled and handed over.
      this.queue.add('open', () => this.open());
    }
    this.buildings.update(scene.facilities);
    stage.shadowsAreStale = true;
    // Grass and trees follow behind the first picture.
    if (this.isShown) this.scenery.update(scene);
  }

  setCamera(view: SanctuaryCamera): void {
    const { stage, size } = this;
    const isFar = (view.far ?? 0) >= FAR_FROM;
    const { clientWidth, clientHeight } = stage.renderer.domElement;
    // A canvas without layout reports 0, so the size from the message steps in, and at last 1,
    // which keeps the divisions below from dividing by zero.
    const [width, height] = [clientWidth || view.cw || 1, clientHeight || view.ch || 1];
    stage.renderer.getSize(size);
    if (size.x !== width || size.y !== height) stage.renderer.setSize(width, height, false);
    this.view = view;
    aimCamera(stage.camera, view, width, height);
    const { cx, cy, s: scale, stretch = 1 } = view;
    stage.uniforms.uTaller.value = splitStretch(stretch).taller;
    // Screen pixels become map units: 800 by 600 at scale 0.5 and stretch 1.2 shows 1600 by 1000.
    const seen = { cx, cy, scale, width: width / scale, height: height / (scale * stretch) };
    this.walkers.focus(seen);
    this.effects.focus(seen);
    // Details are switched only when the threshold is crossed, not at each camera message.
    if (isFar !== stage.isFar) {
      stage.isFar = isFar;
      this.buildings.showDetails();
      this.scenery.showDetails();
    }
    this.showOverview(overviewShare(scale, width, height), stretch, formOf(width, height));
    // Rounding makes steps: `cx` 1000 gives 8 and 1030 gives 9, so that move makes the shadows
    // stale, while 1010 still gives 8 and does not.
    const shadowView = [view.cx / SHADOW_STEP, view.cy / SHADOW_STEP, view.s * 100].map(Math.round).join();
    if (shadowView !== this.shadowView) stage.shadowsAreStale = true;
    this.shadowView = shadowView;
  }

  private showOverview(overview: number, stretch: number, form: number): void {
    const { stage } = this;
    const { uOverview } = stage.uniforms;
    // The uniform itself remembers the last overview. Terrain and scenery are told only when one
    // of the three values differs, as this runs with every camera message.
    const isAsBefore = overview === uOverview.value && stretch === stage.stretch && form === this.form;
    if (isAsBefore) return;
    uOverview.value = overview;
    this.form = form;
    stage.stretch = stretch;
    stage.showOverview(overview, form);
    this.terrain.showOverview();
    this.scenery.showOverview();
  }

  select(id: string): void {
    this.buildings.select(id);
  }

  setWalkers(walkers: readonly SanctuaryWalker[]): void {
    this.walkers.sync(walkers);
  }

  play(effect: SanctuaryEffect): void {
    this.effects.play(effect, (id) => this.buildings.meshOf(id));
  }

  /** False while there is nothing to show yet. */
  draw(dt: number): boolean {
    const { stage, view } = this;
    // Cleared before the work, so news that comes up during this frame survives to ask for the
    // next one.
    stage.hasNews = false;
    if (!view || !stage.isCompiled) return false;
    if (stage.isAnimated) stage.uniforms.uTime.value += dt;
    this.walkers.step(dt);
    this.effects.step(dt);
    if (stage.shadowsAreStale) this.light.renewShadows({ x: view.cx, y: view.cy });
    stage.shadowsAreStale = false;
    stage.renderer.render(stage.scene, stage.camera);
    // Runs once, after the first render, so that planting cannot delay that picture.
    if (!this.isShown && this.scene) {
      this.isShown = true;
      stage.mark('ready');
      this.scenery.update(this.scene);
    }
    return true;
  }

  /**
   * The last step before the first picture. `draw` returns false until `isCompiled` is set here,
   * so a half-compiled stage is not rendered. Should a step reject, the queue reports the error
   * and goes on with its next piece.
   */
  private async open(): Promise<void> {
    const { stage } = this;
    stage.mark('buildings');
    await stage.compile(stage.scene);
    stage.mark('compiled');
    if (this.view) this.light.renewShadows({ x: this.view.cx, y: this.view.cy });
    await stage.handOver();
    stage.isCompiled = true;
    // The camera may have moved during the awaits above, so the first draw renews the shadows for
    // the view it then has.
    stage.shadowsAreStale = true;
    stage.refresh();
  }
}
