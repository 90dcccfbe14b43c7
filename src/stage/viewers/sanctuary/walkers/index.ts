// All creatures on the islands. The few nearest to the middle of the view are living models, the others pictures.
import { Color, InstancedMesh, Matrix4, MeshBasicMaterial, PlaneGeometry } from 'three';
import { clamp01 } from '../../../../game/core/numbers';
import { radialSprite } from '../../../fx2d/canvas';
import type { SanctuaryWalker } from '../../protocol/sanctuary';
import { blankPen, colorTexture } from '../../runtime/canvas-texture';
import type { MapWindow } from '../effects/air';
import type { Burst } from '../effects/shots';
import { DEPTH_SCALE, type Tier } from '../shared';
import type { ViewStage } from '../view-stage';
import { JobEffects } from './job-effects';
import { WALKER_SIZE, Walker } from './walker';

const MODELS: Record<Tier, number> = { high: 5, medium: 3, low: 2 };
/** In screen pixels: at the first size there are no models yet, and this much further all of them. */
const MODEL_SIZE = { from: 24, range: 30 };
const REFOCUS = { pixels: 150, zoom: 0.08 };
/** One with a model keeps it until another is clearly nearer, or two would swap at every step. */
const LOYALTY = 0.75;
const SHADOWS = { most: 64, height: 0.8, ahead: 6, width: 0.8, depth: 0.5, thinnest: 0.6, gone: 90 };
const NOON = new Color(0xffffff);
const MOONLIGHT = new Color(0x8f9ad6);
const SHADOW_STOPS = [
  [0, 'rgba(0,0,0,0.5)'],
  [0.5, 'rgba(0,0,0,0.22)'],
  [0.68, 'rgba(0,0,0,0)'],
  [0.76, 'rgba(255,244,214,0)'],
  [0.86, 'rgba(255,244,214,0.16)'],
  [0.95, 'rgba(255,244,214,0)'],
] as const;

export class WalkerCrowd {
  private readonly walkers = new Map<string, Walker>();
  private readonly shadows = shadowMesh();
  private readonly effects: JobEffects;
  private readonly daylight = new Color();
  private view: MapWindow = { cx: 0, cy: 0, width: 1, height: 1, scale: 1 };
  /** Where the nearest ones were last chosen. */
  private modelsFor = this.view;

  constructor(
    private readonly stage: ViewStage,
    burst: (burst: Burst) => void,
  ) {
    this.effects = new JobEffects(stage, burst);
    stage.scene.add(this.shadows);
  }

  get count(): number {
    return this.walkers.size;
  }

  /** Those out of sight need no pictures. */
  get isBusy(): boolean {
    const { cx, cy, width, height } = this.view;
    const [across, down] = [width / 2 + WALKER_SIZE, height / 2 + WALKER_SIZE];
    for (const walker of this.walkers.values()) {
      const isSeen = Math.abs(walker.x - cx) < across && Math.abs(walker.y - cy) < down;
      if (isSeen && walker.isMoving) return true;
    }
    return false;
  }

  debug() {
    return [...this.walkers.values()].map((walker) => walker.debug());
  }

  sync(entries: readonly SanctuaryWalker[]): void {
    const listed = new Set(entries.map(({ id }) => id));
    for (const [id, walker] of this.walkers) if (!listed.has(id)) this.remove(id, walker);
    for (const entry of entries) {
      const known = this.walkers.get(entry.id);
      if (known?.isLike(entry)) {
        known.entry = entry;
        continue;
      }
      if (known) this.remove(entry.id, known);
      const walker = new Walker(this.stage, entry, (pose, at) => this.effects.play(pose, at, this.view));
      this.walkers.set(entry.id, walker);
    }
    this.assignModels();
  }

  focus(view: MapWindow): void {
    this.view = view;
    const { cx, cy, scale } = this.modelsFor;
    const hasMoved = Math.hypot(view.cx - cx, view.cy - cy) * view.scale > REFOCUS.pixels;
    if (hasMoved || Math.abs(view.scale - scale) > REFOCUS.zoom * scale) this.assignModels();
  }

  step(dt: number): void {
    // Pictures are not lit, so the night has to be laid over them.
    this.daylight.copy(NOON).lerp(MOONLIGHT, this.stage.uniforms.uNight.value);
    for (const walker of this.walkers.values()) walker.step(dt, this.daylight);
    this.drawShadows();
  }

  private remove(id: string, walker: Walker): void {
    walker.dispose();
    this.walkers.delete(id);
  }

  private assignModels(): void {
    const { cx, cy, scale } = this.view;
    this.modelsFor = this.view;
    const share = clamp01((WALKER_SIZE * scale - MODEL_SIZE.from) / MODEL_SIZE.range);
    const quota = Math.round(MODELS[this.stage.tier] * share);
    const distance = ({ entry, hasModel }: Walker) =>
      Math.hypot(entry.x - cx, entry.y - cy) * (hasModel ? LOYALTY : 1);
    const nearest = [...this.walkers.values()].sort((one, other) => distance(one) - distance(other));
    for (const [place, walker] of nearest.entries()) walker.wantModel(place < quota);
  }

  private drawShadows(): void {
    const { shadows } = this;
    const shown = [...this.walkers.values()].slice(0, SHADOWS.most);
    const place = new Matrix4();
    for (const [index, { x, y, lift, scale }] of shown.entries()) {
      const size = WALKER_SIZE * (1 - Math.min(SHADOWS.thinnest, lift / SHADOWS.gone)) * scale;
      place
        .makeScale(size * SHADOWS.width, 1, size * SHADOWS.depth)
        .setPosition(x, SHADOWS.height, y * DEPTH_SCALE + SHADOWS.ahead);
      shadows.setMatrixAt(index, place);
    }
    shadows.count = shown.length;
    shadows.visible = !this.stage.isFar && shown.length > 0;
    shadows.instanceMatrix.needsUpdate = true;
  }
}

function shadowMesh(): InstancedMesh {
  const pen = blankPen(64);
  radialSprite(pen, 0, SHADOW_STOPS);
  const material = new MeshBasicMaterial({
    map: colorTexture(pen),
    transparent: true,
    depthWrite: false,
    toneMapped: false,
  });
  const mesh = new InstancedMesh(new PlaneGeometry(1, 1).rotateX(-Math.PI / 2), material, SHADOWS.most);
  mesh.frustumCulled = false;
  mesh.renderOrder = 1;
  mesh.userData.category = 'walkers';
  return mesh;
}
