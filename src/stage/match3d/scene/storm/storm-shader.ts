// The storm's shader. Its colours are the screen's own (sRGB), since it is judged by how dark it looks.

/** The inner circle of the geometry has radius 1, the outer one 2. */
export const STORM_VERTEX = /* glsl */ `
uniform vec3 uRing;
varying vec2 vGround;

const float INSIDE = 30.0, OUTSIDE = 6000.0;

void main() {
  float reach = length(position.xz);
  vGround = uRing.xy + position.xz / reach * (reach < 1.5 ? max(0.0, uRing.z - INSIDE) : uRing.z + OUTSIDE);
  gl_Position = projectionMatrix * viewMatrix * vec4(vGround.x, 0.0, vGround.y, 1.0);
}`;

export const STORM_FRAGMENT = /* glsl */ `
uniform vec3 uRing, uHaze, uCloud, uSunlit, uEdge;
uniform float uDrift, uStrength;
varying vec2 vGround;

const float HAZE_COVER = 0.74;
const vec2 TO_SUN = vec2(-0.1, -0.17);

float hash(vec2 cell) {
  vec3 mixed = fract(cell.xyx * 0.1031);
  mixed += dot(mixed, mixed.yzx + 33.33);
  return fract((mixed.x + mixed.y) * mixed.z);
}

// The way from the nearest of many strewn points, longer for the smaller ones.
vec2 fromPuff(vec2 place) {
  vec2 corner = floor(place - 0.5);
  vec2 nearest = vec2(2.0);
  for (int i = 0; i < 4; i++) {
    vec2 cell = corner + vec2(i & 1, i >> 1);
    float lot = hash(cell);
    vec2 way = (place - cell - 0.25 - 0.5 * vec2(lot, fract(lot * 17.0))) * mix(2.2, 0.9, fract(lot * 7.0));
    if (dot(way, way) < dot(nearest, nearest)) nearest = way;
  }
  return nearest;
}

float above(float level, float value) {
  float pixel = fwidth(value);
  return smoothstep(level - pixel, level + pixel, value);
}

vec4 over(vec4 below, vec3 color, float cover) {
  return mix(below, vec4(color, 1.0), cover);
}

void main() {
  float beyond = distance(vGround, uRing.xy) - uRing.z;
  float inside = above(0.0, beyond);
  vec2 heap = fromPuff(vGround / 400.0 + uDrift * vec2(0.04, 0.02));
  vec2 billow = fromPuff(vGround / 150.0 + uDrift * vec2(0.12, 0.05));
  float lobes = 0.34 * min(dot(billow, billow), 0.7);
  float cloud = smoothstep(0.52, 0.49, length(heap) + lobes);
  float sunlit = smoothstep(0.44, 0.41, length(heap - TO_SUN) + lobes);

  vec4 veil = vec4(uHaze, 1.0) * HAZE_COVER;
  veil = over(veil, uCloud, 0.7 * cloud);
  veil = over(veil, uSunlit, 0.7 * cloud * sunlit);
  veil = over(veil, uEdge, 0.5 * exp(-max(beyond, 0.0) / 42.0));
  veil *= inside;
  float line = abs(beyond);
  veil = over(veil, uHaze, 0.75 * (1.0 - above(10.0, line)));
  veil = over(veil, uEdge, 1.0 - above(7.0, line));
  veil = over(veil, vec3(1.0), (0.85 + 0.15 * sin(4.0 * uDrift)) * (1.0 - above(3.0, line)));
  veil *= uStrength;

  // Only what is drawn straight to the screen is tone mapped. Any other target blends in linear light.
  #ifndef TONE_MAPPING
    vec3 overMiddleGrey = pow(veil.rgb + 0.5 * (1.0 - veil.a), vec3(2.2));
    float kept = pow(1.0 - veil.a, 2.0);
    veil = vec4(max(overMiddleGrey - 0.218 * kept, 0.0), 1.0 - kept);
  #endif
  gl_FragColor = veil;
}`;
