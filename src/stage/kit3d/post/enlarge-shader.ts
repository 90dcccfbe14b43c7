// Enlarges the drawn scene to a finer screen. Plain blending would leave steps and mush along every ink line, so each
// pixel is weighed from its twelve neighbours: sharply across an edge, softly along it.

export const ENLARGE = /* glsl */ `
// The four around the place, and the eight around those.
const ivec2 NEIGHBOURS[12] = ivec2[12](
  ivec2(0, 0), ivec2(1, 0), ivec2(0, 1), ivec2(1, 1),
  ivec2(0, -1), ivec2(1, -1), ivec2(-1, 0), ivec2(2, 0),
  ivec2(-1, 1), ivec2(2, 1), ivec2(0, 2), ivec2(1, 2)
);
// Steps fainter than this are blended plainly.
const float LEAST_STEP = 0.03;
// How far the reach grows along an edge, and how deep the ring around a pixel's own light is cut.
const float ALONG = 0.5, RING_AWAY = 0.7, RING_AT_EDGE = 0.95;

// Roots are near to what eyes see. Weighed as it is, light would eat up dark lines.
vec3 seen(ivec2 at, ivec2 last) {
  return sqrt(clamp(texelFetch(tScene, clamp(at, ivec2(0), last), 0).rgb, 0.0, 64.0));
}

float brightness(vec3 c) { return dot(c, vec3(0.3, 0.55, 0.15)); }

vec3 enlarged(vec2 uv) {
  ivec2 size = textureSize(tScene, 0);
  vec2 place = uv * vec2(size) - 0.5;
  ivec2 corner = ivec2(floor(place));
  vec2 part = fract(place);
  vec3 colors[12];
  float lights[12];
  for (int i = 0; i < 4; i++) colors[i] = seen(corner + NEIGHBOURS[i], size - 1);
  vec3 darkest = min(min(colors[0], colors[1]), min(colors[2], colors[3]));
  vec3 lightest = max(max(colors[0], colors[1]), max(colors[2], colors[3]));
  if (brightness(lightest - darkest) < LEAST_STEP) return texture2D(tScene, uv).rgb;

  for (int i = 4; i < 12; i++) colors[i] = seen(corner + NEIGHBOURS[i], size - 1);
  for (int i = 0; i < 12; i++) lights[i] = brightness(colors[i]);
  vec2 slopes[4] = vec2[4](
    vec2(lights[1] - lights[6], lights[2] - lights[4]),
    vec2(lights[7] - lights[0], lights[3] - lights[5]),
    vec2(lights[3] - lights[8], lights[10] - lights[0]),
    vec2(lights[9] - lights[2], lights[11] - lights[1])
  );
  vec2 rest = 1.0 - part;
  vec4 shares = vec4(rest.x * rest.y, part.x * rest.y, rest.x * part.y, part.x * part.y);
  vec2 slope = vec2(0.0);
  float steepness = 1e-4;
  for (int i = 0; i < 4; i++) {
    slope += shares[i] * slopes[i];
    steepness += shares[i] * length(slopes[i]);
  }
  float steep = length(slope);
  vec2 across = steep > 1e-4 ? slope / steep : vec2(1.0, 0.0);
  // 1 where all neighbours agree on the edge's direction.
  float agreement = pow(steep / steepness, 3.0);

  float ring = mix(RING_AWAY, RING_AT_EDGE, agreement);
  vec4 sum = vec4(0.0);
  for (int i = 0; i < 12; i++) {
    vec2 offset = vec2(NEIGHBOURS[i]) - part;
    vec2 turned = vec2(dot(offset, across), (1.0 - ALONG * agreement) * dot(offset, vec2(-across.y, across.x)));
    float reach = min(dot(turned, turned), 4.0);
    float bell = 1.0 - 0.25 * reach;
    sum += vec4(colors[i], 1.0) * bell * bell * (1.0 - ring * reach);
  }
  vec3 color = clamp(sum.rgb / sum.a, darkest, lightest);
  return color * color;
}`;
