// The light around an emblem: its painted sprites, the shock ring, and clouds of glints.

import {
  BufferAttribute,
  BufferGeometry,
  Color,
  CustomBlending,
  OneFactor,
  Points,
  ShaderMaterial,
  type Texture,
} from 'three';
import { TAU } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { blankPen, colorTexture } from '../runtime/canvas-texture';
import { grainStream } from './materials';

/**
 * Paints white sprites on canvases and supplies two additive shader materials that give light its
 * colour. paintSprites makes four textures in one go. GlintCloud draws a texture it is given at
 * many points, whose place, size and alpha lie in arrays that its owner writes and then sends on
 * with upload. The shock ring needs no texture, as its shader works the light out from uT and
 * uCol.
 */
export type Sprites = ReturnType<typeof paintSprites>;

/**
 * Source and target are both added whole, and alpha does not scale the source. So the shaders have
 * to fade the colour itself. No depth is written, or one glow would cut holes in those behind it.
 */
const ADDED_LIGHT = {
  transparent: true,
  depthWrite: false,
  blending: CustomBlending,
  blendSrc: OneFactor,
  blendDst: OneFactor,
} as const;
const white = (alpha: number) => `rgba(255,255,255,${alpha})`;

export function paintSprites() {
  return {
    glint: glintSprite(),
    rays: raysTexture(),
    glow: disc(1, 0.35, 0.45),
    shadow: disc(0.85, 0.5, 0.35),
  };
}

/**
 * The ring widens as uT goes from 0 to 1. Measured in half sides of the plane, its bright line
 * lies at 1.05 * uT and fades with the square of 1 - uT. At 0.5 it lies at 0.525 with a quarter of
 * its first strength, and at 1 nothing is left.
 */
export function shockRingMaterial(): ShaderMaterial {
  return new ShaderMaterial({
    ...ADDED_LIGHT,
    uniforms: { uT: { value: 0 }, uCol: { value: new Color() } },
    vertexShader: `varying vec2 vUv;
      void main() { vUv = uv; gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.); }`,
    fragmentShader: `uniform float uT; uniform vec3 uCol; varying vec2 vUv;
      void main() {
        float off = (2. * length(vUv - .5) - 1.05 * uT) / (.02 + .035 * uT);
        vec3 light = uCol * 1.5 * exp(-off * off) * (1. - uT) * (1. - uT);
        gl_FragColor = vec4(light, clamp(max(light.r, max(light.g, light.b)), 0., 1.));
      }`,
  });
}

export class GlintCloud {
  readonly places: BufferAttribute;
  readonly sizes: BufferAttribute;
  readonly alphas: BufferAttribute;
  /**
   * The material's uniform holds this very object, so a new tint has to be set in place.
   */
  readonly colour = new Color();
  readonly points: Points;
  private readonly pixelScale = { value: 1 };

  constructor(
    readonly count: number,
    sprite: Texture,
  ) {
    // For 10 points the arrays hold 30, 10 and 10 numbers. All start at zero, so a glint stays
    // unseen until its size and alpha are written.
    [this.places, this.sizes, this.alphas] = [3, 1, 1].map(
      (size) => new BufferAttribute(new Float32Array(count * size), size),
    );
    const geometry = new BufferGeometry().setAttribute('position', this.places);
    geometry.setAttribute('aSize', this.sizes).setAttribute('aA', this.alphas);
    const material = new ShaderMaterial({
      ...ADDED_LIGHT,
      uniforms: { uMap: { value: sprite }, uCol: { value: this.colour }, uPx: this.pixelScale },
      vertexShader: `attribute float aSize; attribute float aA; uniform float uPx; varying float vA;
        void main() {
          vec4 seen = modelViewMatrix * vec4(position, 1.);
          vA = aA; gl_PointSize = aSize * uPx / -seen.z; gl_Position = projectionMatrix * seen;
        }`,
      fragmentShader: `uniform sampler2D uMap; uniform vec3 uCol; varying float vA;
        void main() {
          vec4 texel = texture2D(uMap, gl_PointCoord);
          gl_FragColor = vec4(uCol * texel.rgb * 2.2, 1.) * texel.a * vA;
        }`,
    });
    // Culling would use bounds worked out once from the places, which are zero at first and then
    // change without the bounds following.
    this.points = setFields(new Points(geometry, material), { frustumCulled: false });
  }

  /**
   * Writing to the arrays does not reach the graphics card by itself, so this has to follow the
   * writes. The scale is in pixels: size 0.1 at scale 600, seen from 6 units away, gives a point
   * 10 pixels wide.
   */
  upload(pixelScale: number): void {
    this.pixelScale.value = pixelScale;
    for (const attribute of [this.places, this.sizes, this.alphas]) attribute.needsUpdate = true;
  }
}

function centredPen(side: number): CanvasRenderingContext2D {
  const pen = blankPen(side);
  pen.translate(side / 2, side / 2);
  return pen;
}

function fading(gradient: CanvasGradient, ...stops: [at: number, alpha: number][]): CanvasGradient {
  for (const [at, alpha] of stops) gradient.addColorStop(at, white(alpha));
  return gradient;
}

/**
 * The gradient ends at 64, half the side, so the corners stay clear. With a knee of 0.35 and 0.45
 * there, alpha falls from `centre` to 0.45 at 22.4 pixels, then to 0 at the rim.
 */
function disc(centre: number, knee: number, atKnee: number): Texture {
  const pen = centredPen(128);
  pen.fillStyle = fading(pen.createRadialGradient(0, 0, 0, 0, 0, 64), [0, centre], [knee, atKnee], [1, 0]);
  pen.fillRect(-64, -64, 128, 128);
  return colorTexture(pen);
}

function glintSprite(): Texture {
  const pen = centredPen(128);
  pen.fillStyle = fading(pen.createRadialGradient(0, 0, 0, 0, 0, 20.48), [0, 1], [0.37, 0.85], [1, 0]);
  pen.fillRect(-64, -64, 128, 128);
  // Each spike runs through the middle and out both ways, so four of them, an eighth of a turn
  // apart, give eight points: long and short by turns.
  for (let spike = 0; spike < 4; spike++) {
    const [length, width] = spike % 2 ? [33.28, 3.84] : [64, 5.76];
    pen.fillStyle = fading(pen.createLinearGradient(-length, 0, length, 0), [0, 0], [0.5, 1], [1, 0]);
    // A quadratic curve gets only halfway to its control point, so a width of 5.76 makes the spike
    // 2.88 thick on either side.
    pen.fill(new Path2D(`M${-length} 0Q0 ${-width} ${length} 0Q0 ${width} ${-length} 0`));
    pen.rotate(TAU / 8);
  }
  return colorTexture(pen);
}

function raysTexture(): Texture {
  const [pen, draw] = [centredPen(512), grainStream(7)];
  for (let wedge = 0; wedge < 46; wedge++) {
    // The draws are taken in this order, so one more or one fewer would shift the values of all
    // later wedges. For draws from 0 to 1 the length runs from 153.6 to 256, which is half the
    // canvas.
    const [angle, half, length, alpha] = [
      7 * draw(),
      30 * (0.012 + 0.05 * draw()),
      512 * (0.3 + 0.2 * draw()),
      0.35 + 0.5 * draw(),
    ];
    pen.rotate(angle);
    pen.fillStyle = fading(pen.createLinearGradient(0, 0, length, 0), [0, alpha], [1, 0]);
    pen.fill(new Path2D(`M0 ${-half}L${length} 0L0 ${half}z`));
    // Undoes the turn, so that each angle counts from the same start.
    pen.rotate(-angle);
  }
  return colorTexture(pen);
}
