// All the eggs of the page: it keeps exactly those of the last list, and draws each into a box of one canvas.

import { DirectionalLight, HemisphereLight, OrthographicCamera, Scene, type WebGLRenderer } from 'three';
import { funFlags } from '../../../game/core/flags';
import { setFields } from '../../../game/core/records';
import { hasModel } from '../../kit3d/models/catalog';
import { whenIdle } from '../../kit3d/models/warm-textures';
import type { EggViewEgg } from '../protocol/eggs';
import { loadBaby } from './baby';
import { createEggKit, EggView } from './egg-view';
import { crackLevel, UNCRACKED } from './palettes';
import { burstOf, drawingBox, poseEgg } from './pose';

const DEPTH = 4000;
const KICK_SECONDS = 1.6;
const FIRST_TAP = 1 / 7;
const IDLE_MS = { limit: 250, fallback: 30 };

export class Clutch {
  readonly views = new Map<number, EggView>();
  /**
   * The test looks at the live views whenever it is called, so a pair counts as shown for as long
   * as one egg wears it.
   */
  private readonly kit = createEggKit((pair) =>
    [...this.views.values()].some(({ textures }) => textures === pair),
  );
  private readonly scene = litScene();
  /**
   * Near and far are in window pixels, as poseEgg scales an egg by its width. The range reaches
   * behind the camera as well, since the eggs stand around z 0, where the camera is.
   */
  private readonly camera = new OrthographicCamera(0, 1, 1, 0, -DEPTH, DEPTH);
  private readonly preparesAhead = funFlags.on('noHitch3d');
  /** Runs only while eggs are drawn. */
  private now = 0;
  private isCompileAsked = false;

  constructor(private readonly renderer: WebGLRenderer) {}

  /**
   * A burst egg counts until a list drops it, for `burstAt` is not taken back. A new egg does not:
   * its `kickAt` lies far in the past.
   */
  get isLively(): boolean {
    return [...this.views.values()].some(
      (view) => view.burstAt !== null || this.now - view.kickAt < KICK_SECONDS,
    );
  }

  /**
   * One scene unit becomes one window pixel, counted upward from the bottom. `draw` takes the
   * window height from `camera.top`.
   */
  resize(width: number, height: number): void {
    this.renderer.setSize(width, height, false);
    setFields(this.camera, { right: width, top: height }).updateProjectionMatrix();
  }

  absorbArt(url: string, bitmap: ImageBitmap): void {
    this.kit.textures.absorb(url, bitmap);
    for (const view of this.views.values()) view.update(view.info, this.now);
  }

  /**
   * Views that are gone leave before new ones come. `update` precedes the two steps after it
   * because they read `view.info`.
   */
  show(eggs: readonly EggViewEgg[]): void {
    for (const [id, view] of this.views) {
      if (eggs.some((egg) => egg.id === id)) continue;
      view.dispose();
      this.views.delete(id);
    }
    for (const egg of eggs) {
      const view = this.views.get(egg.id) ?? this.add(egg);
      view.update(egg, this.now);
      void this.fetchBaby(view);
      if (this.preparesAhead) this.prepareNextCrack(view);
    }
  }

  draw(dt: number, { isAtRest = false } = {}): void {
    const { renderer, scene, camera } = this;
    renderer.setScissorTest(false);
    renderer.clear();
    if (this.views.size === 0) return;
    this.now += dt;
    const moment = {
      now: this.now,
      dt,
      windowHeight: camera.top,
      pixelRatio: renderer.getPixelRatio(),
      isAtRest,
    };
    renderer.setScissorTest(true);
    for (const view of this.views.values()) {
      const box = drawingBox(view.info, burstOf(view, this.now));
      if (!box) continue;
      poseEgg(view, moment);
      // All eggs share one scene, so the others are hidden for this pass.
      for (const other of this.views.values()) other.pivot.visible = other === view;
      // The renderer counts rows from the bottom: in a window 800 high, a box from 100 to 300
      // starts at row 500 and is 200 high.
      renderer.setScissor(box.left, camera.top - box.bottom, box.right - box.left, box.bottom - box.top);
      renderer.render(scene, camera);
    }
  }

  private add(egg: EggViewEgg): EggView {
    const view = new EggView(this.kit, egg);
    this.views.set(egg.id, view);
    this.scene.add(view.pivot);
    if (this.preparesAhead) this.compileSoon();
    return view;
  }

  /** An egg whose baby cannot be loaded hatches without one; the loader has noted why. */
  private async fetchBaby(view: EggView): Promise<void> {
    const { sp, frac, p } = view.info;
    const isNeeded = frac > UNCRACKED || (p >= 1 && this.preparesAhead);
    if (view.baby !== 'unasked' || !isNeeded || !hasModel(sp)) return;
    // Set before the wait, so that the next list does not load a second one. After a failure it
    // stays, and nothing is tried again.
    view.baby = 'asked';
    const baby = await loadBaby(sp, this.kit.glow).catch(() => null);
    // The egg may have gone during the wait. Its `dispose` saw no baby then, so the late one is
    // released here.
    if (!baby || !view.pivot.parent) return baby?.dispose();
    view.baby = baby;
    view.body.add(baby.group);
    this.compileSoon();
  }

  /** So that a tap waits for no painting and no upload. */
  private prepareNextCrack(view: EggView): void {
    const { p, frac, burst } = view.info;
    // Zero is let through although it equals the initial `preparedAt`, or the first crack would
    // not be prepared.
    if (p < 1 || burst || (frac > 0 && frac === view.preparedAt)) return;
    // Expects the next tap to go as far as the last: after one from 0 to 0.2 it prepares 0.4.
    const next = Math.min(1, frac + (frac > view.preparedAt ? frac - view.preparedAt : FIRST_TAP));
    view.preparedAt = frac;
    if (crackLevel(next) === crackLevel(frac)) return;
    const upload = () => {
      if (!view.pivot.parent) return;
      const { map, bumpMap } = this.kit.textures.pairFor({ ...view.info, frac: next });
      this.renderer.initTexture(map);
      this.renderer.initTexture(bumpMap);
    };
    whenIdle(upload, IDLE_MS.limit, IDLE_MS.fallback);
  }

  private compileSoon(): void {
    if (this.isCompileAsked) return;
    this.isCompileAsked = true;
    requestAnimationFrame(() => {
      this.isCompileAsked = false;
      // Not waited for: an egg may be gone before its shaders are done.
      this.renderer.compile(this.scene, this.camera);
    });
  }
}

/**
 * Directional lights shine the same way everywhere, so eggs are lit alike wherever they stand in
 * the window.
 */
function litScene(): Scene {
  const key = new DirectionalLight('#fff2e0', 2.4);
  const fill = new DirectionalLight('#a8c8ff', 1);
  key.position.set(-0.6, 0.9, 1);
  fill.position.set(0.8, 0.3, -0.7);
  return new Scene().add(new HemisphereLight('#fff4e6', '#6b6470', 1.7), key, fill);
}
