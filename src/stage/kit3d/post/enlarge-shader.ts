// Enlarges the drawn scene to a finer screen. Plain blending would leave steps and mush along every ink line, so each
// pixel is weighed from its twelve neighbours: sharply across an edge, softly along it.

/** The four around the place, and the eight around those. */
const NEIGHBOURS = [
  [0, 0],
  [1, 0],
  [0, 1],
  [1, 1],
  [0, -1],
  [1, -1],
  [-1, 0],
  [2, 0],
  [-1, 1],
  [2, 1],
  [0, 2],
  [1, 2],
] as const;

/** Text for some of the neighbours. Cards keep plain variables at hand, but not the places of a list. */
function each(
  from: number,
  text: (index: number, place: string) => string,
  to: number = NEIGHBOURS.length,
): string {
  const lines = NEIGHBOURS.map((place, index) => text(index, place.join()));
  return lines.slice(from, to).join('\n  ');
}

export const ENLARGE = /* glsl */ `
// Steps fainter than this are blended plainly.
const float LEAST_STEP = 0.03;
// How far the reach grows along an edge, and how deep the ring around a pixel's own light is cut.
const float ALONG = 0.5, RING_AWAY = 0.7, RING_AT_EDGE = 0.95;

// Roots are near to what eyes see. Weighed as it is, light would eat up dark lines.
vec3 seen(ivec2 at, ivec2 last) {
  return sqrt(clamp(texelFetch(tScene, clamp(at, ivec2(0), last), 0).rgb, 0.0, 64.0));
}

float brightness(vec3 c) { return dot(c, vec3(0.3, 0.55, 0.15)); }

vec4 weighed(vec3 color, vec2 offset, vec2 across, vec2 along, float ring) {
  vec2 turned = vec2(dot(offset, across), dot(offset, along));
  float reach = min(dot(turned, turned), 4.0);
  float bell = 1.0 - 0.25 * reach;
  return vec4(color, 1.0) * bell * bell * (1.0 - ring * reach);
}

vec3 enlarged(vec2 uv) {
  ivec2 size = textureSize(tScene, 0);
  vec2 place = uv * vec2(size) - 0.5;
  ivec2 corner = ivec2(floor(place));
  vec2 part = fract(place);
  ${each(0, (i, place) => `vec3 color${i} = seen(corner + ivec2(${place}), size - 1);`, 4)}
  vec3 darkest = min(min(color0, color1), min(color2, color3));
  vec3 lightest = max(max(color0, color1), max(color2, color3));
  if (brightness(lightest - darkest) < LEAST_STEP) return texture2D(tScene, uv).rgb;

  ${each(4, (i, place) => `vec3 color${i} = seen(corner + ivec2(${place}), size - 1);`)}
  ${each(0, (i) => `float light${i} = brightness(color${i});`)}
  vec2 slope0 = vec2(light1 - light6, light2 - light4);
  vec2 slope1 = vec2(light7 - light0, light3 - light5);
  vec2 slope2 = vec2(light3 - light8, light10 - light0);
  vec2 slope3 = vec2(light9 - light2, light11 - light1);
  vec2 rest = 1.0 - part;
  vec4 shares = vec4(rest.x * rest.y, part.x * rest.y, rest.x * part.y, part.x * part.y);
  vec2 slope = shares.x * slope0 + shares.y * slope1 + shares.z * slope2 + shares.w * slope3;
  float steepness = 1e-4 + dot(shares, vec4(length(slope0), length(slope1), length(slope2), length(slope3)));
  float steep = length(slope);
  vec2 across = steep > 1e-4 ? slope / steep : vec2(1.0, 0.0);
  // 1 where all neighbours agree on the edge's direction.
  float agreement = pow(steep / steepness, 3.0);

  float ring = mix(RING_AWAY, RING_AT_EDGE, agreement);
  vec2 along = (1.0 - ALONG * agreement) * vec2(-across.y, across.x);
  vec4 sum = vec4(0.0);
  ${each(0, (i, place) => `sum += weighed(color${i}, vec2(${place}) - part, across, along, ring);`)}
  vec3 color = clamp(sum.rgb / sum.a, darkest, lightest);
  return color * color;
}`;
