// The swirl of light in a portal's arch.
import { AdditiveBlending, CircleGeometry, Color, DoubleSide, Mesh, ShaderMaterial } from 'three';
import type { BuildingAnchor, ViewUniforms } from '../shared';

const SEGMENTS = 28;
const STRETCH = 1.3;
/**
 * Keeps the disc out of the anchor's own plane, where it could flicker against a surface at the
 * same depth.
 */
const IN_FRONT = 0.01;

const VERTEX = /* glsl */ `
varying vec2 vPlace;
void main() {
  vPlace = uv - 0.5;
  gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
}`;
/**
 * Two layers of noise are turned by an angle that grows with the radius and shifts with time,
 * which winds them into a spiral. Brightness sits in the colour and alpha stays 1, because
 * additive blending turns black into nothing; it falls to 0 at the rim, so no edge shows.
 */
const FRAGMENT = /* glsl */ `
uniform float uTime;
uniform vec3 tone;
varying vec2 vPlace;
float corner(vec2 p) {
  p = fract(p * vec2(123.34, 456.21));
  p += dot(p, p + 45.32);
  return fract(p.x * p.y);
}
float swirlNoise(vec2 p) {
  vec2 cell = floor(p);
  vec2 f = fract(p);
  f = f * f * (3.0 - 2.0 * f);
  return mix(
    mix(corner(cell), corner(cell + vec2(1.0, 0.0)), f.x),
    mix(corner(cell + vec2(0.0, 1.0)), corner(cell + vec2(1.0, 1.0)), f.x),
    f.y
  );
}
vec2 turned(float angle) {
  return mat2(cos(angle), sin(angle), -sin(angle), cos(angle)) * vPlace;
}
void main() {
  float r = 2.0 * length(vPlace);
  if (r > 1.0) discard;
  // Turned, not measured, by its angle: an angle would leave a seam where it starts again.
  float swirl = 0.6 * swirlNoise(7.0 * turned(6.0 * r - 1.1 * uTime) + 3.0)
    + 0.4 * swirlNoise(13.0 * turned(9.0 * r - 1.6 * uTime) + 9.0);
  float strength = smoothstep(1.0, 0.2, r) * (0.2 + 0.75 * swirl) + 0.3 * smoothstep(0.35, 0.0, r);
  gl_FragColor = vec4(mix(tone, vec3(1.0), 0.6 * smoothstep(0.6, 1.0, swirl)) * strength, 1.0);
  #include <colorspace_fragment>
}`;

/** Belongs on its building's mesh. */
export function portalDisc({ x, y, z, r, color }: BuildingAnchor, { uTime }: ViewUniforms): Mesh {
  // `uTime` is the view's shared uniform, so the swirl moves without a call per frame; the tone
  // belongs to this disc alone.
  const material = new ShaderMaterial({
    vertexShader: VERTEX,
    fragmentShader: FRAGMENT,
    uniforms: { uTime, tone: { value: new Color(color) } },
    transparent: true,
    depthWrite: false,
    blending: AdditiveBlending,
    side: DoubleSide,
  });
  const disc = new Mesh(new CircleGeometry(r, SEGMENTS), material);
  // Makes an ellipse 1.3 times as tall as wide. The shader works in uv, so the swirl stretches
  // along and still ends at the rim.
  disc.scale.y = STRETCH;
  disc.position.set(x, y, z + IN_FRONT);
  return disc;
}
