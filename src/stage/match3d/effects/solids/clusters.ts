// What has broken out of the ground and stands: clusters of crystals or thorns with volume. Each kind is one draw call.
import { type BufferGeometry, Color, DoubleSide, ShaderMaterial } from 'three';
import { setFields } from '../../../../game/core/records';
import { fitLife, fitPoint, fitSize, HitFit } from '../fit/hit-fit';
import type { GroundMatter } from '../ground-matter';
import { DRAW_ORDER, InstanceLayer, SHOWN_AT_HEIGHT } from '../instance-layer';
import { colorOf } from '../kits';
import { Pool } from '../pool';
import { CLUSTER_PARTS } from './cluster-shape';

interface ClusterPlan {
  x: number;
  y: number;
  /** From the middle to the rim of its snow. */
  size: number;
  /** How far it has risen: 1 is its full height. */
  growth?: number;
  /** From 0 to 1. */
  glare?: number;
  /** Clusters of different seeds don't look alike. */
  seed: number;
}

class Cluster {
  x = 0;
  y = 0;
  size = 0;
  growth = 1;
  glare = 0;
  seed = 0;
  age = 0;
  /** Without one it is shown in one frame, as it is. */
  life = 0;
}

const SLOTS = 64;
/** So many clusters that differ in the heights of their crystals. */
const SEEDS = 7;
const SECONDS = { rise: 0.16, sink: 0.22 } as const;
const OVERSHOOT = 0.35;
/** How much of a shadow's colour is in loose ground that lies in the shade. */
const SHADED = 0.3;
/** From the ridges that catch the light to the foot in the shade, and what was thrown up round it. */
const ICE = {
  uGlint: 0xf4fcff,
  uLight: 0x74c4ff,
  uBody: 0x2d8dff,
  uShade: 0x1a55dc,
  uFoot: 0x174cc4,
  uInk: 0x0f1c56,
  uSnow: 0xf6f8ff,
  uSnowShade: 0x93a6ea,
  uShadow: 0x1c2f86,
};
type Tones = Readonly<Record<keyof typeof ICE, number>>;

export const CLUSTER_TONES = {
  /** Saturated and clear, so that nobody takes it for the pale crystals that grow in the arenas. */
  ice: ICE,
  /** Fresh leaves with a white edge, brighter than any plant of the arenas. Only the foot is wood. */
  thorns: {
    uGlint: 0xfbffe8,
    uLight: 0xb4f05a,
    uBody: 0x5fcb35,
    uShade: 0x2b963c,
    uFoot: 0x6e4a22,
    uInk: 0x123a1c,
    uSnow: 0xdccfae,
    uSnowShade: 0x8f8468,
    uShadow: 0x120814,
  },
} satisfies Record<string, Tones>;

const VERTEX = /* glsl */ `
attribute vec4 aPlace; // place, size
attribute vec4 aLook;  // growth, glare, mirrored, turn
attribute vec4 aKind;  // seed
attribute vec3 aNormal, aOut, aEdges;
attribute vec3 aPart;  // part, share of its length, crystal
varying vec3 vNormal, vEdges;
varying vec2 vPart;
varying float vGlare;
// Wide enough to part the crystals, and never so wide that a small cluster turns dark.
const float LINE = 1.6, MOST_OF_SIZE = 0.06;
${SHOWN_AT_HEIGHT}

vec3 placed(vec3 v) {
  v.x *= aLook.z;
  float c = cos(aLook.w), s = sin(aLook.w);
  return vec3(c * v.x - s * v.z, v.y, s * v.x + c * v.z);
}

void main() {
  vPart = aPart.xy;
  vEdges = aEdges;
  vGlare = aLook.y;
  vNormal = placed(aNormal);
  // Each crystal has a height of its own in every cluster.
  float height = mix(0.68, 1.12, fract(0.618 * aKind.x + 0.377 * aPart.z * (1.0 + aKind.x)));
  vec3 grown = position * vec3(1.0, aLook.x * height, 1.0);
  // The shadow falls the same way, however the ice stands.
  vec3 shape = aPart.x < 0.5 ? position * vec3(mix(0.7, 1.0, aLook.x), 1.0, 1.0) : placed(grown);
  vec3 world = aPlace.xyz + aPlace.w * shape + min(LINE, MOST_OF_SIZE * aPlace.w) * placed(aOut);
  gl_Position = projectionMatrix * viewMatrix * vec4(world, 1.0);
  gl_Position.z = depthAtHeight(world, max(world.y, 90.0), gl_Position);
}`;

const FRAGMENT = /* glsl */ `
uniform vec3 ${Object.keys(ICE).join(', ')};
varying vec3 vNormal, vEdges;
varying vec2 vPart;
varying float vGlare;
const vec3 SUN = vec3(-0.66, 0.66, 0.36);

vec3 iceColor() {
  float light = dot(normalize(vNormal), SUN);
  vec3 color = light > 0.92 ? uGlint : light > 0.6 ? uLight : light > 0.12 ? uBody : uShade;
  color = mix(mix(color, uFoot, 0.6), color, smoothstep(0.17, 0.21, vPart.y));
  // The ridges catch the light, where the faces are large enough to be told apart.
  vec3 pixel = max(fwidth(vEdges), 0.0001);
  vec3 inside = smoothstep(vec3(0.0), 1.3 * pixel, vEdges);
  float ridge = 1.0 - min(inside.x, min(inside.y, inside.z));
  float small = smoothstep(0.1, 0.2, max(pixel.x, max(pixel.y, pixel.z)));
  return mix(color, uGlint, 0.5 * ridge * (1.0 - small) * step(0.12, light) * smoothstep(0.2, 0.4, vPart.y));
}

void main() {
  float alpha = 1.0;
  vec3 color;
  if (vPart.x < ${CLUSTER_PARTS.shadow}.5) {
    color = uShadow;
    alpha = 0.3;
  } else if (vPart.x < ${CLUSTER_PARTS.snow}.5) color = vPart.y > 0.5 ? uSnow : uSnowShade;
  else if (vPart.x < ${CLUSTER_PARTS.line}.5) color = uInk;
  else color = mix(iceColor(), uGlint, vGlare);
  gl_FragColor = vec4(color, alpha);
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
}`;

export class Clusters {
  readonly layer: InstanceLayer;
  readonly pool = new Pool(SLOTS, () => new Cluster());

  constructor(shape: BufferGeometry, tones: Tones) {
    const material = new ShaderMaterial({
      vertexShader: VERTEX,
      fragmentShader: FRAGMENT,
      uniforms: Object.fromEntries(
        Object.entries(tones).map(([name, tone]) => [name, { value: new Color(tone) }]),
      ),
      transparent: true,
      depthWrite: false,
      side: DoubleSide,
      forceSinglePass: true,
    });
    this.layer = new InstanceLayer(shape, ['aPlace', 'aLook', 'aKind'], SLOTS, material, DRAW_ORDER.standing);
    for (const name of ['aNormal', 'aOut', 'aPart', 'aEdges'])
      this.layer.mesh.geometry.setAttribute(name, shape.getAttribute(name));
  }

  /** What it throws up round its foot. */
  standIn({ raised, settled, shadow }: GroundMatter): void {
    const { uSnow, uSnowShade, uShadow } = this.layer.mesh.material.uniforms;
    uSnow.value.set(raised);
    uSnowShade.value.set(settled).lerp(colorOf(shadow), SHADED);
    uShadow.value.set(shadow);
  }

  /** For this frame only; or, with a `life`, it breaks out by itself and sinks back. */
  add({ x, y, size, growth = 1, glare = 0, seed }: ClusterPlan, life = 0): void {
    const cluster = this.pool.take();
    if (!cluster) return;
    fitPoint(x, y);
    setFields(cluster, {
      x: HitFit.outX,
      y: HitFit.outY,
      size: fitSize(size),
      growth,
      glare,
      seed,
      age: 0,
      life: fitLife(life),
    });
  }

  update(dt: number): void {
    const { pool, layer } = this;
    for (let index = pool.count - 1; index >= 0; index--) {
      const cluster = pool.items[index];
      if (cluster.life === 0) continue;
      cluster.age += dt;
      if (cluster.age >= cluster.life) pool.release(index);
      else cluster.growth = standing(cluster.age, cluster.life);
    }
    this.sort();
    for (let index = 0; index < pool.count; index++) {
      const { x, y, size, growth, glare, seed } = pool.items[index];
      layer.put(index, 0, x, 0, y, size);
      layer.put(index, 1, growth, glare, seed % 2 === 0 ? 1 : -1, 0.22 * ((seed % 3) - 1));
      layer.put(index, 2, seed % SEEDS, 0, 0, 0);
    }
    layer.commit(pool.count);
    for (let index = pool.count - 1; index >= 0; index--)
      if (pool.items[index].life === 0) pool.release(index);
  }

  /** The nearer ones cover the farther ones. */
  private sort(): void {
    const { items, count } = this.pool;
    for (let index = 1; index < count; index++)
      for (let at = index; at > 0 && items[at - 1].y > items[at].y; at--)
        [items[at - 1], items[at]] = [items[at], items[at - 1]];
  }
}

/** It shoots up past its height, settles, and sinks back at its end. */
export function standing(age: number, life = Number.POSITIVE_INFINITY): number {
  const short = Math.min(1, age / SECONDS.rise);
  const settled = Math.min(1, age / (2.5 * SECONDS.rise));
  const sunk = Math.max(0, 1 - (life - age) / SECONDS.sink);
  return short * (1 + OVERSHOOT * (1 - settled)) * (1 - sunk * sunk);
}
