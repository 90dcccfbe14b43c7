// Decides when the sun's shadow map is drawn: once while nothing moves, at a cadence while something does.

import {
  DepthTexture,
  type DirectionalLight,
  LessEqualCompare,
  LinearFilter,
  Mesh,
  RedFormat,
  type Scene,
  SkinnedMesh,
  UnsignedShortType,
  type Vector3,
  WebGLRenderTarget,
} from 'three';
import { clamp } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { SHADOW_LAYER } from '../shading/shadow-proxies';
import { freeColors, type StageRenderer } from './renderer';

const SUN_DISTANCE = 2000;
const SHADOW_BOX = 1150;
/** A static shadow is redrawn when the followed point crosses a line of this grid. */
const SNAP_GRID = 96;
const FADE_PER_SECOND = 2.4;
const MAP_TEXEL_BYTES = 2;
const WATCH = { everyFrames: 4, rescanFrames: 60, quietChecks: 45 };

export class SunShadows {
  dynamic = false;
  /** A one-time redraw is due. */
  dirty = true;
  /** The governor asks for shadows to fade out. */
  askedOff = false;
  /** A live change went to a tier without shadows: they fade, since switching them off would recompile everything. */
  tierOff = false;

  private snapX = Number.POSITIVE_INFINITY;
  private snapZ = Number.POSITIVE_INFINITY;
  private casters: Mesh[] = [];
  private signature = 0;
  private childCount = -1;
  private quietChecks = 0;
  private hasSkinnedCaster = false;

  constructor(
    private readonly scene: Scene,
    private readonly sun: DirectionalLight,
    private readonly renderer: StageRenderer,
  ) {
    const { shadow } = sun;
    setFields(shadow.camera, {
      left: -SHADOW_BOX,
      right: SHADOW_BOX,
      top: SHADOW_BOX,
      bottom: -SHADOW_BOX,
      near: 50,
      far: 4200,
    });
    shadow.camera.updateProjectionMatrix();
    shadow.camera.layers.enable(SHADOW_LAYER);
    shadow.bias = -0.0004;
    shadow.normalBias = 1.5;
    shadow.radius = 2.4;
  }

  get mapBytes(): number {
    const { map } = this.sun.shadow;
    return map ? map.width * map.height * MAP_TEXEL_BYTES : 0;
  }

  resizeMap(texels: number): void {
    const { shadow } = this.sun;
    this.dirty = true;
    if (texels <= 0 || shadow.mapSize.x === texels) return;
    shadow.mapSize.set(texels, texels);
    shadow.map?.dispose();
    shadow.map = null;
  }

  /** Also lets go of the casters, which may belong to a match that is over. */
  rescan(): void {
    this.childCount = -1;
    this.casters = [];
  }

  follow(target: Vector3, sunDir: Vector3): void {
    const centre = this.sun.target.position.copy(target);
    if (this.sun.castShadow && !this.dynamic) {
      const x = Math.round(target.x / SNAP_GRID) * SNAP_GRID;
      const z = Math.round(target.z / SNAP_GRID) * SNAP_GRID;
      if (x !== this.snapX || z !== this.snapZ) this.dirty = true;
      this.snapX = x;
      this.snapZ = z;
      centre.set(x, 0, z);
    }
    this.sun.position.copy(centre).addScaledVector(sunDir, SUN_DISTANCE);
  }

  /** Fades the shadow and answers whether its map is to be drawn in this frame. */
  step(frame: number, dt: number, cadence: () => number): boolean {
    if (!this.sun.castShadow) return false;
    if (!this.tierOff && frame % WATCH.everyFrames === 0) this.watchCasters(frame);
    const { shadow } = this.sun;
    const target = this.askedOff || this.tierOff ? 0 : 1;
    shadow.intensity += clamp(target - shadow.intensity, -FADE_PER_SECOND * dt, FADE_PER_SECOND * dt);
    // Materials sample the map even at intensity 0, so a missing one is always made.
    if (shadow.map) {
      if (target === 0 && shadow.intensity <= 0) return false;
      if (this.dynamic) return frame % cadence() === 0;
      if (!this.dirty) return false;
    }
    this.dirty = false;
    if (!shadow.map) {
      const map = depthMap(shadow.mapSize.x);
      shadow.map = map;
      freeColors(this.renderer, map);
    }
    return true;
  }

  private watchCasters(frame: number): void {
    const childrenChanged = this.scene.children.length !== this.childCount;
    if (this.hasSkinnedCaster && this.dynamic && !childrenChanged) return;
    if (childrenChanged || frame % WATCH.rescanFrames === 0) this.collectCasters(childrenChanged);
    const signature = positionSignature(this.casters);
    const moved = this.signature !== 0 && Math.abs(signature - this.signature) > 0.001;
    this.signature = signature;
    this.hasSkinnedCaster = this.casters.some((caster) => caster instanceof SkinnedMesh);
    if (this.hasSkinnedCaster || moved) {
      this.dynamic = true;
      this.quietChecks = 0;
    } else if (this.dynamic && ++this.quietChecks > WATCH.quietChecks) {
      this.dynamic = false;
      this.dirty = true;
    }
  }

  private collectCasters(childrenChanged: boolean): void {
    if (childrenChanged && this.childCount >= 0) this.dirty = true;
    this.childCount = this.scene.children.length;
    this.casters = [];
    this.scene.traverse((object) => {
      if (object instanceof Mesh && object.castShadow) this.casters.push(object);
    });
  }
}

/** One number that changes when any caster moves or turns. */
function positionSignature(casters: readonly Mesh[]): number {
  let sum = casters.length;
  for (const { matrixWorld } of casters) {
    const m = matrixWorld.elements;
    sum += m[12] * 1.31 + m[13] * 1.73 + m[14] * 2.17 + m[0] * 0.37 + m[10] * 0.59;
  }
  return sum;
}

/** What the renderer would make itself, but for its colours, which are freed at once and therefore small. */
function depthMap(texels: number): WebGLRenderTarget {
  const depthTexture = new DepthTexture(texels, texels, UnsignedShortType);
  setFields(depthTexture, {
    compareFunction: LessEqualCompare,
    minFilter: LinearFilter,
    magFilter: LinearFilter,
  });
  return new WebGLRenderTarget(texels, texels, { format: RedFormat, depthTexture });
}
