// All streaks of a frame: one quad each, facing the camera, drawn twice: a dark backing, then the light on it.
import { Mesh, PlaneGeometry } from 'three';
import { fitPoint, fitSize, fitVector, fitWidth, HitFit } from '../fit/hit-fit';
import { DRAW_ORDER, glowMaterial, glowOutput, InstanceLayer } from '../instance-layer';
import { colorOf, type Tone } from '../kits';

export const STREAK_CAPACITY = 320;
const THINNEST = 6;
const CONTRAST_TINT = 0.7;
const BACKING_WIDTH = 1.32;

const VERTEX = /* glsl */ `
uniform float uWidth;
attribute vec4 aHead, aAxis, aColor; // with the width; with the head weight; with the foe flag
varying vec3 vShape;
varying vec4 vColor;
void main() {
  vec3 side = cross(normalize(aAxis.xyz + 0.0001), normalize(cameraPosition - aHead.xyz));
  side /= max(length(side), 0.0001);
  vShape = vec3(position.x + 0.5, 2.0 * position.y, aAxis.w);
  vColor = aColor;
  vec3 world = aHead.xyz + aAxis.xyz * (position.x - 0.5) + side * position.y * aHead.w * uWidth;
  gl_Position = projectionMatrix * viewMatrix * vec4(world, 1.0);
}`;

/** x runs from the tail to the head, y from the centre line to the edge of a comet's outline. */
const COMET = /* glsl */ `
varying vec3 vShape;
varying vec4 vColor;
vec2 comet() {
  float x = clamp(vShape.x, 0.0, 1.0);
  float nose = max(0.0, x - 0.82) / 0.18;
  float outline = min(1.0, 0.12 + 1.1 * x) * sqrt(max(1.0 - nose * nose, 0.0));
  return vec2(x, min(1.0, abs(vShape.y) / max(outline, 0.001)));
}`;

/**
 * Three flat tones with hard edges, as everything else is drawn: a deep rim, which is red round a foe's, the colour, and a
 * light heart near the head.
 */
const LIGHT = /* glsl */ `
uniform float uTint;
${COMET}
void main() {
  vec2 at = comet();
  float heart = 1.0 - smoothstep(0.0, 0.07, at.y - 0.5 * smoothstep(0.3, 0.75, at.x) * (0.55 + 0.45 * vShape.z));
  vec3 hot = mix(vec3(1.0), vColor.rgb, 0.5 * uTint);
  vec3 deep = mix(vColor.rgb * mix(vColor.rgb, vec3(0.3), 0.5), vec3(0.84, 0.012, 0.012), vColor.w);
  vec3 color = mix(mix(vColor.rgb, deep, smoothstep(0.66, 0.73, at.y)), 1.15 * hot, heart);
  float strength = (1.0 - smoothstep(0.9, 1.0, at.y)) * smoothstep(0.0, 0.2, at.x);
  ${glowOutput('color', 'strength', 'strength')}
}`;

const BACKING = /* glsl */ `
${COMET}
void main() {
  vec2 at = comet();
  float strength = (1.0 - smoothstep(0.88, 0.98, at.y)) * smoothstep(0.02, 0.25, at.x);
  ${glowOutput('mix(vec3(0.004, 0.002, 0.007), 0.1 * vColor.rgb, 0.5)', 'strength', 'strength')}
}`;

export class Streaks {
  readonly layer = new InstanceLayer(
    new PlaneGeometry(),
    ['aHead', 'aAxis', 'aColor'],
    STREAK_CAPACITY,
    glowMaterial(VERTEX, LIGHT, { uWidth: { value: 1 }, uTint: { value: 0 } }),
    DRAW_ORDER.streaks,
  );
  readonly under = new Mesh(
    this.layer.mesh.geometry,
    glowMaterial(VERTEX, BACKING, { uWidth: { value: BACKING_WIDTH } }),
  );
  /** Whose shot is being drawn. */
  foe = false;
  private count = 0;

  constructor() {
    this.under.frustumCulled = false;
    this.under.renderOrder = DRAW_ORDER.backing;
  }

  /** The head is at (x, height, y) and the tail one axis behind it. */
  push(
    x: number,
    height: number,
    y: number,
    axisX: number,
    up: number,
    axisY: number,
    width: number,
    tone: Tone,
    head = true,
  ): void {
    if (this.count >= STREAK_CAPACITY) return;
    const { r, g, b } = colorOf(tone);
    fitPoint(x, y);
    this.layer.put(this.count, 0, HitFit.outX, height, HitFit.outY, fitWidth(width, THINNEST));
    fitVector(axisX, axisY);
    this.layer.put(
      this.count,
      1,
      HitFit.outX,
      HitFit.isotropic ? fitSize(up) : up,
      HitFit.outY,
      Number(head),
    );
    this.layer.put(this.count++, 2, r, g, b, Number(this.foe));
  }

  commit(contrast: boolean): void {
    this.layer.mesh.material.uniforms.uTint.value = contrast ? CONTRAST_TINT : 0;
    this.layer.commit(this.count);
    this.under.visible = contrast && this.count > 0;
    this.count = 0;
  }
}
