// Everything the zone layer draws is an instanced mesh of fixed size, refilled in every frame.

import {
  type BufferGeometry,
  Color,
  DynamicDrawUsage,
  InstancedBufferAttribute,
  InstancedMesh,
  type Material,
  Matrix4,
  ShaderMaterial,
  type ShaderMaterialParameters,
  Vector3,
} from 'three';
import { sineHash } from '../../game/core/noise';
import { setFields } from '../../game/core/records';
import { VNOISE_GLSL } from './shading/value-noise';

/** Every zone drawing lies on, or starts from, this height. */
export const ZONE_Y = 1.2;

export const RENDER_ORDER = { ground: 3, standing: 4 } as const;

/** The page's running time in seconds, shared by all zone shaders. */
export type ZoneClock = { value: number };

const matrix = new Matrix4();
const scale = new Vector3();
const color = new Color();

export class Instances<Look extends Material = Material> {
  readonly mesh: InstancedMesh<BufferGeometry, Look>;
  /** Four numbers for each instance, which the shader knows as `aData`. */
  private readonly data: InstancedBufferAttribute | undefined;

  constructor(
    geometry: BufferGeometry,
    material: Look,
    private readonly capacity: number,
    renderOrder: number,
  ) {
    this.mesh = setFields(new InstancedMesh(geometry, material, capacity), {
      count: 0,
      visible: false,
      frustumCulled: false,
      renderOrder,
    });
    this.mesh.instanceMatrix.setUsage(DynamicDrawUsage);
    // Now, so that the shader compiled ahead of play already has instance colours.
    this.mesh.setColorAt(0, color);
    if (!(material instanceof ShaderMaterial)) return;
    this.data = new InstancedBufferAttribute(new Float32Array(capacity * 4), 4).setUsage(DynamicDrawUsage);
    geometry.setAttribute('aData', this.data);
  }

  get full(): boolean {
    return this.mesh.count >= this.capacity;
  }

  clear(): void {
    this.mesh.count = 0;
    this.mesh.visible = false;
  }

  /** What does not fit is left out. */
  add(transform: Matrix4, tint: number | Color, x = 0, y = 0, z = 0, w = 0): void {
    if (this.full) return;
    const { mesh, data } = this;
    mesh.setMatrixAt(mesh.count, transform);
    mesh.setColorAt(mesh.count, color.set(tint));
    data?.setXYZW(mesh.count, x, y, z, w);
    for (const attribute of [mesh.instanceMatrix, mesh.instanceColor, data])
      if (attribute) attribute.needsUpdate = true;
    mesh.count++;
    mesh.visible = true;
  }
}

/** Scaled, turned about the vertical axis, then moved. The matrix is reused by the next call. */
export function placed(
  x: number,
  y: number,
  z: number,
  yaw: number,
  scaleX: number,
  scaleY: number,
  scaleZ: number,
): Matrix4 {
  return matrix
    .makeRotationY(yaw)
    .scale(scale.set(scaleX, scaleY, scaleZ))
    .setPosition(x, y, z);
}

/** A steady chance value from 0 to below 1. */
export function hash01(seed: number): number {
  return sineHash(seed, 1);
}

/** Remembers when each id was first drawn, for as long as it is drawn in every frame. */
export class Births {
  private readonly since = new Map<number, number>();

  constructor(private readonly seconds: number) {}

  /** How far each row's birth has come, from 0 to 1. */
  progress(rows: readonly { id: number }[], clock: number): number[] {
    for (const id of this.since.keys()) if (!rows.some((row) => row.id === id)) this.since.delete(id);
    return rows.map(({ id }) => {
      const since = this.since.get(id) ?? clock;
      this.since.set(id, since);
      return Math.min(1, (clock - since) / this.seconds);
    });
  }
}

export interface ZoneShader {
  /** Declarations for both stages, and attributes for the vertex stage. */
  readonly shared?: string;
  readonly attributes?: string;
  /** Statements that may move the local position `p`, or set `collapsed` to draw nothing. */
  readonly vertex?: string;
  /** Statements that set `gl_FragColor`. */
  readonly fragment: string;
}

/** Both stages know `uT`, the noise, `vLocal`, `vWorld`, `vTint` and `vData`; the fragment stage also `facetLight()`. */
export function zoneMaterial(
  shader: ZoneShader,
  clock: ZoneClock,
  settings: ShaderMaterialParameters = {},
): ShaderMaterial {
  const head = `${SHARED_HEAD}\n${shader.shared ?? ''}`;
  const vertexShader = /* glsl */ `${head}
    attribute vec4 aData;
    ${shader.attributes ?? ''}
    void main() {
      vec3 p = position;
      vec2 spot = instanceMatrix[3].xz;
      bool collapsed = false;
      vTint = instanceColor;
      vData = aData;
      vLocal = position;
      ${shader.vertex ?? ''}
      vWorld = (modelMatrix * instanceMatrix * vec4(p, 1.0)).xyz;
      gl_Position = collapsed ? vec4(2.0, 2.0, 2.0, 1.0) : projectionMatrix * viewMatrix * vec4(vWorld, 1.0);
    }`;
  const fragmentShader = /* glsl */ `${head}
    ${FACET_LIGHT_GLSL}
    void main() {
      ${shader.fragment}
      #include <tonemapping_fragment>
      #include <colorspace_fragment>
    }`;
  return new ShaderMaterial({
    ...settings,
    vertexShader,
    fragmentShader,
    uniforms: { uT: clock, ...settings.uniforms },
  });
}

const SHARED_HEAD = /* glsl */ `
#define TAU 6.2831853
uniform float uT;
varying vec3 vLocal, vWorld, vTint;
varying vec4 vData;
${VNOISE_GLSL}
// 1 at "full", falling smoothly to 0 at "gone".
float fade(float full, float gone, float x) { return 1.0 - smoothstep(full, gone, x); }`;

/** Flat shading without normals: the key light in x, the rim in y. */
const FACET_LIGHT_GLSL = /* glsl */ `
vec2 facetLight() {
  vec3 across = cross(dFdx(vWorld), dFdy(vWorld));
  vec3 toEye = normalize(cameraPosition - vWorld);
  vec3 facet = dot(across, across) > 1e-12 ? normalize(across) : vec3(0.0, 1.0, 0.0);
  facet = faceforward(facet, -toEye, facet);
  float grazing = 1.0 - max(dot(facet, toEye), 0.0);
  return vec2(0.46 + 0.54 * max(dot(facet, normalize(vec3(-0.45, 0.8, -0.35))), 0.0), grazing * grazing);
}`;
