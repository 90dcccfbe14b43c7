// Camera, pose and light of the creature stills. The forge paints the stills from these numbers and the viewers
// lay live models over them, so a change here needs `npm run forge -- creatures`.

import {
  type AnimationAction,
  type Camera,
  DataTexture,
  DirectionalLight,
  HemisphereLight,
  LinearFilter,
  MathUtils,
  Mesh,
  MeshBasicMaterial,
  NeutralToneMapping,
  type Object3D,
  PerspectiveCamera,
  PlaneGeometry,
  type Scene,
  SkinnedMesh,
  SRGBColorSpace,
  Vector3,
  type WebGLRenderer,
} from 'three';
import { setFields } from '../../game/core/records';
import { meshesIn } from './models/resources';

export const STILL = {
  fov: 22,
  distance: 14,
  elevation: 13,
  azimuth: -38,
  fill: 0.88,
  lift: 0.04,
  height: 1.8,
} as const;
export const STILL_EXPOSURE = 1;
export const STILL_KEY_DIR: Readonly<Vector3> = new Vector3(-0.62, 0.7, 0.36).normalize();

const LIGHTS = {
  key: { color: 0xfff4e2, intensity: 2.1, from: STILL_KEY_DIR },
  fill: { color: 0xffeede, intensity: 0.9, from: new Vector3(0.15, -0.1, 1).normalize() },
  rim: { color: 0xb4d0ff, intensity: 2.6, from: new Vector3(0.95, 0.42, -0.22).normalize() },
  hemi: { sky: 0xf2f4ff, ground: 0xd6d4dc, intensity: 2.05 },
} as const;
const POSE = { times: 12, openLids: 0.9, samples: 3000 } as const;
const SHADOW = { pixels: 64, opacity: 0.3, spread: 1.5, least: 0.5 } as const;

export interface LightRig {
  key: DirectionalLight;
  fill: DirectionalLight;
  rim: DirectionalLight;
  hemi: HemisphereLight;
}

/** A box in normalised device coordinates. */
export interface ProjectedBounds {
  x0: number;
  x1: number;
  y0: number;
  y1: number;
}

/** Takes the still camera's view to the picture: x * s + ox, y * s + oy. */
export interface StillFraming {
  s: number;
  ox: number;
  oy: number;
}

export interface StillPose {
  /** Every vertex of the chosen moment, scaled by `k`, the lowest at height 0. */
  pts: Vector3[];
  k: number;
  /** Lowest height of the chosen moment before scaling. */
  low: number;
  /** The chosen moment as a fraction of the idle clip. */
  t: number;
  /** Samples of the idle clip's first moment, unscaled. */
  raw: Vector3[];
}

export function stillRendererSetup(renderer: WebGLRenderer): void {
  renderer.outputColorSpace = SRGBColorSpace;
  renderer.toneMapping = NeutralToneMapping;
  renderer.toneMappingExposure = STILL_EXPOSURE;
}

/** A warm key from the upper left, a soft fill from the front, a cool rim from behind, and the sky. */
export function stillLightRig(scene: Scene, _renderer?: WebGLRenderer): LightRig {
  const [key, fill, rim] = [LIGHTS.key, LIGHTS.fill, LIGHTS.rim].map(({ color, intensity, from }) => {
    const light = new DirectionalLight(color, intensity);
    light.position.copy(from).multiplyScalar(STILL.distance);
    return light;
  });
  const hemi = new HemisphereLight(LIGHTS.hemi.sky, LIGHTS.hemi.ground, LIGHTS.hemi.intensity);
  scene.add(key, fill, rim, hemi);
  return { key, fill, rim, hemi };
}

/** The camera of the stills; other angles (in degrees) serve the forge's sheets. */
export function stillCamera(
  azimuth: number = STILL.azimuth,
  elevation: number = STILL.elevation,
): PerspectiveCamera {
  const camera = new PerspectiveCamera(STILL.fov, 1, 0.1, 200);
  camera.position.setFromSphericalCoords(
    STILL.distance,
    MathUtils.degToRad(90 - elevation),
    MathUtils.degToRad(azimuth),
  );
  camera.lookAt(0, 0, 0);
  camera.updateMatrixWorld();
  return camera;
}

export function projectBounds(camera: Camera, points: readonly Vector3[]): ProjectedBounds {
  const bounds = { x0: Infinity, x1: -Infinity, y0: Infinity, y1: -Infinity };
  const seen = new Vector3();
  for (const point of points) {
    seen.copy(point).project(camera);
    bounds.x0 = Math.min(bounds.x0, seen.x);
    bounds.x1 = Math.max(bounds.x1, seen.x);
    bounds.y0 = Math.min(bounds.y0, seen.y);
    bounds.y1 = Math.max(bounds.y1, seen.y);
  }
  return bounds;
}

export function stillFraming(
  bounds: ProjectedBounds,
  fill: number = STILL.fill,
  lift: number = STILL.lift,
): StillFraming {
  const { x0, x1, y0, y1 } = bounds;
  const s = (2 * fill) / Math.max(x1 - x0, y1 - y0, 1e-6);
  return { s, ox: (-(x0 + x1) / 2) * s, oy: (-(y0 + y1) / 2) * s + lift };
}

/** The taller a creature holds itself, the better the picture. */
function scoreStillPose(camera: Camera, points: readonly Vector3[]): number {
  const { y0, y1 } = projectBounds(camera, points);
  return y1 - y0;
}

/** World positions of every `stride`-th vertex under `root`, as posed now. */
export function collectVertices(root: Object3D, stride = 1): Vector3[] {
  const points: Vector3[] = [];
  root.updateWorldMatrix(true, false);
  root.updateMatrixWorld(true);
  for (const mesh of meshesIn(root)) {
    if (mesh instanceof SkinnedMesh) mesh.skeleton.update();
    const { count } = mesh.geometry.getAttribute('position');
    for (let i = 0; i < count; i += stride) {
      points.push(mesh.getVertexPosition(i, new Vector3()).applyMatrix4(mesh.matrixWorld));
    }
  }
  return points;
}

export function countVertices(root: Object3D): number {
  return meshesIn(root).reduce((sum, mesh) => sum + mesh.geometry.getAttribute('position').count, 0);
}

/**
 * The moment of the idle clip that the still shows: eyes open, best score. Samples are world positions, so
 * whatever holds `root` must stand unscaled and unturned at the origin. Leaves all actions stopped.
 */
export function pickStillPose(root: Object3D, idle: AnimationAction): StillPose {
  const mixer = idle.getMixer();
  const stride = Math.max(1, Math.floor(countVertices(root) / POSE.samples));
  const seek = (fraction: number): void => {
    idle.time = fraction * idle.getClip().duration;
    mixer.update(0);
  };
  mixer.stopAllAction();
  idle.reset().setEffectiveWeight(1).play();
  seek(0);
  const raw = collectVertices(root, stride);
  const floor = lowest(raw);
  const k = STILL.height / Math.max(raw.reduce((top, p) => Math.max(top, p.y), floor) - floor, 1e-6);

  const camera = stillCamera();
  const best = { t: -1, score: -1 };
  const widest = { t: 0, openness: -1 };
  for (let i = 0; i < POSE.times; i++) {
    const t = i / POSE.times;
    seek(t);
    const openness = lidOpenness(root);
    if (openness > widest.openness) setFields(widest, { t, openness });
    if (openness < POSE.openLids) continue;
    const score = scoreStillPose(camera, grounded(collectVertices(root, stride), floor, k));
    if (score > best.score) setFields(best, { t, score });
  }

  const t = best.t >= 0 ? best.t : widest.t;
  seek(t);
  const all = collectVertices(root);
  const low = lowest(all);
  mixer.stopAllAction();
  return { pts: grounded(all, low, k), k, low, t, raw };
}

/** A soft blot on the ground under a footprint. Its texture goes when its material is disposed. */
export function contactShadow(minX: number, maxX: number, minZ: number, maxZ: number): Mesh {
  const map = blotTexture();
  const material = new MeshBasicMaterial({
    map,
    transparent: true,
    opacity: SHADOW.opacity,
    depthWrite: false,
  });
  material.addEventListener('dispose', () => map.dispose());
  const across = (size: number): number => Math.max(SHADOW.least, size) * SHADOW.spread;
  const blot = new Mesh(new PlaneGeometry(across(maxX - minX), across(maxZ - minZ)), material);
  blot.rotation.x = -Math.PI / 2;
  blot.position.set((minX + maxX) / 2, 0.002, (minZ + maxZ) / 2);
  blot.renderOrder = -1;
  return blot;
}

function blotTexture(): DataTexture {
  const size = SHADOW.pixels;
  const pixels = new Uint8Array(size * size * 4);
  for (let i = 0; i < size * size; i++) {
    const distance =
      Math.hypot((i % size) + 0.5 - size / 2, Math.floor(i / size) + 0.5 - size / 2) / (size / 2);
    pixels[i * 4 + 3] = 255 * (1 - MathUtils.smoothstep(distance, 0.2, 1));
  }
  const texture = new DataTexture(pixels, size, size);
  texture.magFilter = LinearFilter;
  texture.needsUpdate = true;
  return texture;
}

function lidOpenness(root: Object3D): number {
  return Math.min(...['lid_L', 'lid_R'].map((name) => root.getObjectByName(name)?.scale.z ?? 1));
}

function lowest(points: readonly Vector3[]): number {
  return points.reduce((low, point) => Math.min(low, point.y), Infinity);
}

function grounded(points: readonly Vector3[], floor: number, scale: number): Vector3[] {
  return points.map((point) => new Vector3(point.x, point.y - floor, point.z).multiplyScalar(scale));
}
