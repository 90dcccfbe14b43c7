// All that lies under a fighter's feet, painted by one shader in one draw call:
// soft shadow, glow pool, stage glow, the dark base ring, the team ring and, inside a foe's, a line in its type's colour.
import {
  AlwaysDepth,
  type BufferGeometry,
  Color,
  LessEqualDepth,
  Mesh,
  ShaderMaterial,
  Vector2,
  Vector3,
} from 'three';
import { smoothstep } from '../../../game/core/numbers';
import { floorSquare } from '../../kit3d/floor-square';
import { pinResource } from '../../kit3d/models/resources';
import type { FighterSide } from './types';

const HEIGHT = 0.95;
const RING_COLORS = { me: 0x7cff9b, ally: 0x4dd8ff, foe: 0xff1f2e };
const COLORBLIND_RING_COLORS = { me: 0xffffff, ally: 0x3b8cff, foe: 0xff8a1e };
const POOL_OPACITY = { me: 0.62, ally: 0.4, foe: 0 };
/** In fighter radii. */
const REACH = { blob: 1.25, pool: 2.3, ring: 1.15, outermostRing: 1.7 };

const square = pinResource(floorSquare());

export class GroundMarks {
  readonly mesh: Mesh<BufferGeometry, ShaderMaterial>;
  /** In world units; a model that is wider than its fighter widens it. */
  blobRadius: number;
  /** Scale of all the marks but the blob. */
  growth = 1;
  private readonly uniforms;

  constructor(
    private readonly side: FighterSide,
    typeColor: number,
    private readonly usualRadius: number,
  ) {
    this.blobRadius = usualRadius * REACH.blob;
    this.uniforms = {
      uReach: { value: 1 },
      /** Radius and opacity. */
      uBlob: { value: new Vector2() },
      uPool: { value: new Vector2() },
      /** Radius, opacity of the ring, opacity of its base. */
      uRing: { value: new Vector3() },
      /** Radius, opacity of the ring, opacity of the disc. */
      uStage: { value: new Vector3(1, 0, 0) },
      uRingColor: { value: new Color() },
      uTypeColor: { value: new Color(typeColor) },
      uTypeLine: { value: Number(side === 'foe') },
      uNotched: { value: 0 },
      uTurn: { value: 0 },
    };
    const material = new ShaderMaterial({
      vertexShader: VERTEX,
      fragmentShader: FRAGMENT,
      uniforms: this.uniforms,
      transparent: true,
    });
    this.mesh = new Mesh(square, material);
    this.mesh.position.y = HEIGHT;
    this.mesh.renderOrder = 4;
    this.setColorblind(false);
  }

  get radius(): number {
    return this.usualRadius * this.growth;
  }

  set overScenery(on: boolean) {
    this.mesh.material.depthFunc = on ? AlwaysDepth : LessEqualDepth;
  }

  /** Foes are then told by the shape of their ring as well as by its colour. */
  setColorblind(on: boolean): void {
    const { side } = this;
    this.uniforms.uRingColor.value.set((on ? COLORBLIND_RING_COLORS : RING_COLORS)[side]);
    this.uniforms.uNotched.value = Number(on && side === 'foe');
  }

  /** `wave` runs from -1 to 1. */
  pulseStageRing(wave: number, alive: boolean): void {
    const shown = Number(alive);
    this.uniforms.uStage.value.set(
      this.radius * (1.55 + 0.1 * wave),
      (0.34 + 0.16 * wave) * shown,
      (0.22 + 0.1 * wave) * shown,
    );
  }

  update(t: number, alive: boolean, death: number, groundLuma: number, glowing: boolean): void {
    const { uniforms, side } = this;
    const shown = Number(alive);
    uniforms.uBlob.value.set(this.blobRadius, 0.4 * (1 - death));
    uniforms.uPool.value.set(this.radius * REACH.pool, glowing ? POOL_OPACITY[side] * shown : 0);
    uniforms.uRing.value.x = this.radius * REACH.ring;
    uniforms.uRing.value.y = shown;
    uniforms.uRing.value.z = (0.7 + 0.2 * smoothstep(0.4, 0.72, groundLuma)) * shown;
    uniforms.uTurn.value = 0.4 * t;
    uniforms.uReach.value = Math.max(
      this.blobRadius,
      this.radius * (glowing ? REACH.pool : REACH.outermostRing),
    );
    this.mesh.scale.setScalar(uniforms.uReach.value);
  }
}

const VERTEX = /* glsl */ `
uniform float uReach;
varying vec2 vPlace, vRaised;

// The ring's depth is that of this height, just above the dust and splashes that would bury it.
const float RAISED = 6.5;

void main() {
  vPlace = position.xz * uReach;
  gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
  vec3 world = (modelMatrix * vec4(position, 1.0)).xyz;
  vec3 raised = mix(world, cameraPosition, RAISED / cameraPosition.y);
  vRaised = (projectionMatrix * viewMatrix * vec4(raised, 1.0)).zw;
}`;

const FRAGMENT = /* glsl */ `
uniform vec2 uBlob, uPool;
uniform vec3 uRing, uStage, uRingColor, uTypeColor;
uniform float uTypeLine, uNotched, uTurn;
varying vec2 vPlace, vRaised;

const vec3 BASE_COLOR = vec3(0.003, 0.0024, 0.0018);
const float NOTCHES_PER_RADIAN = 8.0 / 6.2831853;

float glow(float r) {
  return r < 0.45 ? mix(1.0, 0.7, r / 0.45) : 0.7 * max(0.0, (1.0 - r) / 0.55);
}

float band(float r, float from, float to) {
  float pixel = 0.6 * fwidth(r);
  return smoothstep(from - pixel, from + pixel, r) - smoothstep(to - pixel, to + pixel, r);
}

void main() {
  float reach = length(vPlace);
  float notch = uNotched * step(4.0 / 6.0, fract((atan(vPlace.y, vPlace.x) + uTurn) * NOTCHES_PER_RADIAN));
  float halo = uPool.y * glow(reach / uPool.x) + uStage.z * glow(reach / uStage.x) + uStage.y * band(reach / uStage.x, 0.78, 1.0);
  // The sun's shadow falls far to the side. This one, darkest right under the feet, keeps them on the ground.
  vec4 sum = vec4(0.0, 0.0, 0.0, uBlob.y * (glow(reach / uBlob.x) + 0.8 * glow(reach / (0.7 * uBlob.x))));
  sum = mix(sum, vec4(uTypeColor, 1.0), min(halo, 1.0));
  // A pale ring is lost on snow without a broad dark edge.
  float base = uRing.z * band(reach / uRing.x, 0.92 - 0.09 * uTypeLine, mix(1.45, 1.38, uTypeLine));
  sum = mix(sum, vec4(BASE_COLOR, 1.0), base);
  sum = mix(sum, vec4(uTypeColor, 1.0), uRing.y * uTypeLine * band(reach / uRing.x, 0.87, 0.93));
  sum = mix(sum, vec4(uRingColor, 1.0), uRing.y * band(reach / uRing.x, 0.99, 1.31) * (1.0 - notch));
  // Red is a dark colour: on dark ground, and to some eyes, this line is what shows of a foe's ring.
  sum = mix(sum, vec4(mix(uRingColor, vec3(1.0), 0.85), 1.0), uRing.y * uTypeLine * band(reach / uRing.x, 1.22, 1.31) * (1.0 - notch));
  if (sum.a < 0.004) discard;
  gl_FragDepth = base > 0.3 ? 0.5 + 0.5 * vRaised.x / vRaised.y : gl_FragCoord.z;
  gl_FragColor = vec4(sum.rgb / max(sum.a, 1e-4), sum.a);
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
}`;
