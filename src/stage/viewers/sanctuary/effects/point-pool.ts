// All sparks, puffs and lights of the view are points of two pools, refilled every frame: two draws for everything.
import {
  AdditiveBlending,
  BufferAttribute,
  BufferGeometry,
  type Color,
  DynamicDrawUsage,
  NormalBlending,
  Points,
  ShaderMaterial,
} from 'three';

interface PoolLook {
  capacity: number;
  isGlow: boolean;
}

const ORDER = 3;

/** Light that adds up. */
export const GLOW: PoolLook = { capacity: 1400, isGlow: true };
/** Smoke, dust, leaves and wings. */
export const SOFT: PoolLook = { capacity: 1600, isGlow: false };

const VERTEX = /* glsl */ `
attribute vec4 tone;
attribute float size;
uniform float pixelScale;
varying vec4 vTone;
void main() {
  vTone = tone;
  gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
  gl_PointSize = max(1.0, size * pixelScale);
}`;
const FRAGMENT = (isGlow: boolean) => /* glsl */ `
varying vec4 vTone;
void main() {
  float r = 2.0 * length(gl_PointCoord - 0.5);
  if (r > 1.0) discard;
  ${
    isGlow
      ? 'gl_FragColor = vec4(vTone.rgb, vTone.a * pow(1.0 - r, 1.6));'
      : 'gl_FragColor = vec4(vTone.rgb, vTone.a * smoothstep(1.0, 0.2, r));'
  }
  #include <colorspace_fragment>
}`;

export class PointPool {
  readonly points: Points<BufferGeometry, ShaderMaterial>;
  private readonly places: BufferAttribute;
  private readonly tones: BufferAttribute;
  private readonly sizes: BufferAttribute;
  private count = 0;

  /** `pixelScale` is shared: how many device pixels a world unit takes. */
  constructor(
    private readonly look: PoolLook,
    pixelScale: { value: number },
  ) {
    const attribute = (size: number) =>
      new BufferAttribute(new Float32Array(look.capacity * size), size).setUsage(DynamicDrawUsage);
    this.places = attribute(3);
    this.tones = attribute(4);
    this.sizes = attribute(1);
    const geometry = new BufferGeometry()
      .setAttribute('position', this.places)
      .setAttribute('tone', this.tones)
      .setAttribute('size', this.sizes);
    const material = new ShaderMaterial({
      vertexShader: VERTEX,
      fragmentShader: FRAGMENT(look.isGlow),
      uniforms: { pixelScale },
      transparent: true,
      depthWrite: false,
      blending: look.isGlow ? AdditiveBlending : NormalBlending,
    });
    this.points = new Points(geometry, material);
    this.points.frustumCulled = false;
    this.points.renderOrder = ORDER;
  }

  empty(): void {
    this.count = 0;
  }

  /** In world units. What does not fit any more is left out. */
  add(x: number, y: number, z: number, { r, g, b }: Color, size: number, alpha: number): void {
    const { count, places, tones, sizes } = this;
    if (count >= this.look.capacity || alpha <= 0) return;
    places.setXYZ(count, x, y, z);
    tones.setXYZW(count, r, g, b, alpha);
    sizes.setX(count, size);
    this.count++;
  }

  /** Hands the frame's points to the graphics card. */
  close(): void {
    const { count, points } = this;
    points.visible = count > 0;
    points.geometry.setDrawRange(0, count);
    for (const attribute of [this.places, this.tones, this.sizes]) {
      attribute.clearUpdateRanges();
      attribute.addUpdateRange(0, count * attribute.itemSize);
      attribute.needsUpdate = count > 0;
    }
  }
}
