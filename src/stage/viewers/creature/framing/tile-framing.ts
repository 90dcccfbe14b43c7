// Draws the creature through the camera of its still, so that it covers that picture, and shrinks it just
// enough for its sway and its gestures to stay inside the frame.
import { Box3, type Camera, type Object3D, Vector3 } from 'three';
import { smoothK } from '../../../kit3d/rates';
import {
  contactShadow,
  pickStillPose,
  projectBounds,
  type StillFraming,
  type StillPose,
  stillCamera,
  stillFraming,
} from '../../../kit3d/still-light';
import { eachInTurns, nextTask } from '../../runtime/turns';
import type { Figure, Sampling } from '../figure';
import { ANSWERS, type IdleLife } from '../idle-life';
import type { CreatureView, Framing } from '../view';
import { reframe } from './footprint';
import { largestPassing } from './measuring';

/** `limit`: how far out a point may be drawn, where 1 is the frame's edge. `floor`: the most it is shrunk for that. */
const SWAY = { frames: 32, vertices: 8000, limit: 0.997, floor: 0.92 };
const GESTURE = { frames: 20, vertices: 4000, limit: 0.91, floor: 0.5 };
const AUDIT = { idle: { frames: 48, vertices: 8000 }, gesture: { frames: 24, vertices: 4000, offset: 0.5 } };
const PULL = { rate: 9, settled: 5e-4, steps: 14 };
const FEET_BELOW = 0.25;

export async function frameAsTile(view: CreatureView, figure: Figure, life: IdleLife): Promise<Framing> {
  figure.startIdle();
  figure.standOnOrigin();
  await nextTask();
  const pose = pickStillPose(figure.normaliser, figure.idle);
  const outlines = new Map<string, Vector3[]>();
  for (const clip of new Set(['idle', ...life.gestures, ...ANSWERS])) {
    const outline: Vector3[] = [];
    const moments = outlinesOf(figure, clip, clip === 'idle' ? SWAY : GESTURE, pose);
    await eachInTurns(moments, (points) => outline.push(...points));
    outlines.set(clip, outline);
  }
  figure.startIdle(pose.t);
  return new TileFit(view, figure, pose, outlines);
}

class TileFit implements Framing {
  readonly decor: Object3D;
  readonly feet: number;
  private readonly still: StillFraming;
  private readonly pulls = new Map<string, number>();
  private sway = 1;
  private pull = 1;
  private hatPull = 1;

  constructor(
    private readonly view: CreatureView,
    private readonly figure: Figure,
    private readonly pose: StillPose,
    /** By clip: its outermost points, in the still's units. */
    private readonly outlines: ReadonlyMap<string, readonly Vector3[]>,
  ) {
    const bounds = projectBounds(stillCamera(), pose.pts);
    this.still = stillFraming(bounds);
    this.feet = (1 - (bounds.y0 * this.still.s + this.still.oy)) / 2;
    const { min, max } = new Box3().setFromPoints(pose.pts.filter(({ y }) => y < FEET_BELOW));
    this.decor = contactShadow(min.x, max.x, min.z, max.z);
    view.world.add(this.decor);
  }

  get isEasing(): boolean {
    return Math.abs(this.pull - this.wantedPull) > PULL.settled;
  }

  fit(_width: number, _height: number, hatPull: number): void {
    const { camera, tile, query } = this.view;
    const { s, ox, oy } = this.still;
    camera.copy(stillCamera());
    reframe(camera, s * tile.sx, s * tile.sy, ox * tile.sx + tile.cx, oy * tile.sy + tile.cy);
    this.sway = query.fitsSway ? shrinkToFit(camera, this.outlines.get('idle') ?? [], 1, SWAY) : 1;
    for (const [clip, outline] of this.outlines)
      if (clip !== 'idle') this.pulls.set(clip, shrinkToFit(camera, outline, this.sway, GESTURE));
    this.hatPull = hatPull;
    this.applyScale();
  }

  update(dt: number): void {
    // The shadow lies under the feet, so it turns with them.
    this.decor.rotation.z = this.figure.root.rotation.y;
    if (!this.isEasing) return;
    this.pull += (this.wantedPull - this.pull) * smoothK(PULL.rate, dt);
    this.applyScale();
  }

  /** Measures again at other moments than the fit has seen. */
  audit(): object {
    const { figure, pose, sway } = this;
    figure.root.scale.setScalar(1);
    figure.root.position.y = 0;
    const reach = (clip: string, sampling: Sampling, scale: number) =>
      reachOf(this.view.camera, [...outlinesOf(figure, clip, sampling, pose)].flat(), scale);
    const gestures = [...this.pulls].map(([name, pull]) => ({
      name,
      pull,
      free: reach(name, AUDIT.gesture, sway),
      pulled: reach(name, AUDIT.gesture, sway * pull),
    }));
    const idle = reach('idle', AUDIT.idle, sway);
    figure.startIdle(pose.t);
    this.applyScale();
    return { idle, sway, k: pose.k, gestures: gestures.sort((one, other) => other.pulled - one.pulled) };
  }

  private get wantedPull(): number {
    return this.pulls.get(this.figure.clipName) ?? 1;
  }

  private applyScale(): void {
    const scale = this.pose.k * this.sway * this.pull * this.hatPull;
    this.figure.root.scale.setScalar(scale);
    this.figure.root.position.y = -this.pose.low * scale;
  }
}

/**
 * Of each moment of a clip, the four points that the still's camera sees farthest out. A tile only scales and
 * moves that view, so they are the outermost in every tile.
 */
function* outlinesOf(
  figure: Figure,
  clip: string,
  sampling: Sampling,
  { k, low }: StillPose,
): Generator<Vector3[]> {
  const camera = stillCamera();
  const seen = new Vector3();
  for (const points of figure.moments([clip], sampling)) {
    const outermost = [0, 1, 2, 3].map(() => ({ point: points[0], reach: -Infinity }));
    const offer = (side: number, point: Vector3, reach: number): void => {
      if (reach > outermost[side].reach) outermost[side] = { point, reach };
    };
    for (const point of points) {
      point.y -= low;
      seen.copy(point.multiplyScalar(k)).project(camera);
      offer(0, point, seen.x);
      offer(1, point, -seen.x);
      offer(2, point, seen.y);
      offer(3, point, -seen.y);
    }
    yield outermost.map(({ point }) => point);
  }
}

function shrinkToFit(
  camera: Camera,
  outline: readonly Vector3[],
  base: number,
  { limit, floor }: typeof SWAY,
): number {
  const fits = (factor: number) => reachOf(camera, outline, base * factor) <= limit;
  return fits(1) ? 1 : largestPassing(floor, 1, PULL.steps, fits);
}

function reachOf(camera: Camera, outline: readonly Vector3[], scale: number): number {
  const seen = new Vector3();
  return outline.reduce((reach, point) => {
    seen.copy(point).multiplyScalar(scale).project(camera);
    return Math.max(reach, Math.abs(seen.x), Math.abs(seen.y));
  }, 0);
}
