// One draw call for many pieces of one shape. Its owner fills `data` anew in every frame and then commits.
import {
  type BufferGeometry,
  CustomBlending,
  DoubleSide,
  DynamicDrawUsage,
  InstancedBufferGeometry,
  InstancedInterleavedBuffer,
  InterleavedBufferAttribute,
  type IUniform,
  Mesh,
  OneFactor,
  OneMinusSrcAlphaFactor,
  ShaderMaterial,
} from 'three';

/** Who covers whom among the transparent effects. */
export const DRAW_ORDER = {
  marks: 2,
  groundLight: 3,
  zones: 4,
  // After the shadows and rings under the fighters, which would lie over a shot like dirt, and before the fighters.
  standing: 4.3,
  solidBodies: 4.4,
  lightBodies: 4.5,
  rings: 5,
  stones: 5,
  matter: 6,
  backing: 7,
  streaks: 7.5,
  light: 8,
} as const;

/** GLSL: the depth of what is seen at `world`, as if it were that high above the ground. */
export const SHOWN_AT_HEIGHT = /* glsl */ `
float depthAtHeight(vec3 world, float height, vec4 seen) {
  vec3 ray = world - cameraPosition;
  if (ray.y >= -0.15 * length(ray)) return seen.z;
  vec4 slid = projectionMatrix * viewMatrix * vec4(world + ray * (height - world.y) / ray.y, 1.0);
  return slid.z / slid.w * seen.w;
}`;

/**
 * Ends a fragment shader. `strength` is how much of the colour is added, `cover` how much of the picture behind it is
 * taken away: pure light (cover 0) would turn white on sand and grass, so all light covers a little.
 */
export const glowOutput = (color: string, strength: string, cover: string): string => /* glsl */ `
  gl_FragColor = vec4(${color}, 1.0);
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
  gl_FragColor = vec4(gl_FragColor.rgb * (${strength}), clamp(${cover}, 0.0, 1.0));`;

/** For shaders that end with `glowOutput`. */
export function glowMaterial(
  vertexShader: string,
  fragmentShader: string,
  uniforms: Record<string, IUniform> = {},
): ShaderMaterial {
  return new ShaderMaterial({
    vertexShader,
    fragmentShader,
    uniforms,
    transparent: true,
    depthWrite: false,
    side: DoubleSide,
    forceSinglePass: true,
    blending: CustomBlending,
    blendSrc: OneFactor,
    blendDst: OneMinusSrcAlphaFactor,
  });
}

export class InstanceLayer {
  readonly mesh: Mesh<InstancedBufferGeometry, ShaderMaterial>;
  readonly data: Float32Array;
  readonly stride: number;
  private readonly buffer: InstancedInterleavedBuffer;
  private readonly range = { start: 0, count: 0 };

  /** Every attribute is a vec4; an instance holds them in this order. */
  constructor(
    shape: BufferGeometry,
    attributes: readonly string[],
    readonly capacity: number,
    material: ShaderMaterial,
    order: number,
  ) {
    this.stride = 4 * attributes.length;
    this.data = new Float32Array(capacity * this.stride);
    this.buffer = new InstancedInterleavedBuffer(this.data, this.stride).setUsage(DynamicDrawUsage);
    const geometry = new InstancedBufferGeometry();
    geometry.setIndex(shape.index);
    geometry.setAttribute('position', shape.getAttribute('position'));
    for (const [index, name] of attributes.entries())
      geometry.setAttribute(name, new InterleavedBufferAttribute(this.buffer, 4, 4 * index));
    geometry.instanceCount = 0;
    this.mesh = new Mesh(geometry, material);
    this.mesh.frustumCulled = false;
    this.mesh.renderOrder = order;
  }

  /** Pieces shown since the last commit. */
  get count(): number {
    return this.mesh.geometry.instanceCount;
  }

  put(instance: number, attribute: number, x: number, y: number, z: number, w: number): void {
    const at = instance * this.stride + 4 * attribute;
    this.data[at] = x;
    this.data[at + 1] = y;
    this.data[at + 2] = z;
    this.data[at + 3] = w;
  }

  commit(count: number): void {
    this.mesh.geometry.instanceCount = count;
    this.mesh.visible = count > 0;
    if (count === 0) return;
    this.range.count = count * this.stride;
    this.buffer.updateRanges[0] = this.range;
    this.buffer.needsUpdate = true;
  }
}
