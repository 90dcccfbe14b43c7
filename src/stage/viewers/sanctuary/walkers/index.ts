// All creatures on the islands. The few nearest to the middle of the view are living models, the others pictures.
import { InstancedMesh, Matrix4, MeshBasicMaterial, PlaneGeometry } from 'three';
import { clamp01 } from '../../../../game/core/numbers';
import { radialSprite } from '../../../fx2d/canvas';
import type { SanctuaryWalker } from '../../protocol/sanctuary';
import { blankPen, colorTexture } from '../../runtime/canvas-texture';
import type { Burst } from '../effects/shots';
import { DEPTH_SCALE, type Tier } from '../shared';
import type { ViewStage } from '../view-stage';
import { JobEffects } from './job-effects';
import { WALKER_SIZE, Walker } from './walker';

const MODELS: Record<Tier, number> = { high: 5, medium: 3, low: 2 };
/** In screen pixels: at the first size there are no models yet, and this much further all of them. */
const MODEL_SIZE = { from: 24, range: 30 };
const REFOCUS = { pixels: 150, zoom: 0.08 };
const SHADOWS = { most: 64, height: 0.8, ahead: 6, width: 0.8, depth: 0.5, thinnest: 0.6, gone: 90 };
const SHADOW_STOPS = [
  [0, 'rgba(0,0,0,0.5)'],
  [0.5, 'rgba(0,0,0,0.22)'],
  [0.68, 'rgba(0,0,0,0)'],
  [0.76, 'rgba(255,244,214,0)'],
  [0.86, 'rgba(255,244,214,0.3)'],
  [0.95, 'rgba(255,244,214,0)'],
] as const;

export class WalkerCrowd {
  private readonly walkers = new Map<string, Walker>();
  private readonly shadows = shadowMesh();
  private readonly effects: JobEffects;
  private view = { cx: 0, cy: 0, s: 1 };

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

  get isBusy(): boolean {
    for (const walker of this.walkers.values()) if (walker.isMoving) return true;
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

  focus(view: { cx: number; cy: number; s: number }): void {
    const { cx, cy, s } = this.view;
    const hasMoved = Math.hypot(view.cx - cx, view.cy - cy) * view.s > REFOCUS.pixels;
    if (!hasMoved && Math.abs(view.s - s) <= REFOCUS.zoom * s) return;
    this.view = view;
    this.assignModels();
  }

  step(dt: number): void {
    for (const walker of this.walkers.values()) walker.step(dt);
    this.drawShadows();
  }

  private remove(id: string, walker: Walker): void {
    walker.dispose();
    this.walkers.delete(id);
  }

  private assignModels(): void {
    const { cx, cy, s } = this.view;
    const share = clamp01((WALKER_SIZE * s - MODEL_SIZE.from) / MODEL_SIZE.range);
    const quota = Math.round(MODELS[this.stage.tier] * share);
    const distance = ({ entry }: Walker) => Math.hypot(entry.x - cx, entry.y - cy);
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
    ...{ transparent: true, depthWrite: false, toneMapped: false },
  });
  const mesh = new InstancedMesh(new PlaneGeometry(1, 1).rotateX(-Math.PI / 2), material, SHADOWS.most);
  mesh.frustumCulled = false;
  mesh.renderOrder = 1;
  mesh.userData.category = 'walkers';
  return mesh;
}
