// The ground shader's common part. Turf lies on bare earth like a thick mat: it has a light rim towards the sun, throws
// a little shade on the earth beside it, and is painted in a few flat tones.

/** What all steps read and change. Lengths are world units. */
export const GROUND_STATE_GLSL = /* glsl */ `
struct Ground {
  vec2 at;
  vec3 color;
  float glow;
  // From the raster: nearness of a road, bareness, nearness of the shore, pond.
  vec4 splat;
  // How far inside the turf; negative on bare earth.
  float turf;
  // 1 on turf, 0 on bare earth.
  float cover;
  float broad;
  float fine;
  // 1 where nobody lives, seen from far.
  float wild;
  // The size of a pixel, for edges that are neither blurred nor jagged.
  float pixel;
  // 1 near by, 0 from where stones and veins would only be specks.
  float detail;
};

// 1 above the edge and 0 below it, over one pixel or \`least\` world units.
float above(float edge, float value, float pixel, float least) {
  float soft = max(pixel, least);
  return smoothstep(edge - soft, edge + soft, value);
}`;

/**
 * These steps build on each other: layTurf paints over g.color by g.cover, so earth and pebbles,
 * which no cover masks, must come first or stones would lie on grass. They need g.turf, g.cover
 * and the noise fields filled beforehand. matDepth turns nearness back into length: 56 and 72
 * match the reaches in splat.ts. With no road, clearing or shore it gives -9 + 31.36 = 22.36; a
 * road at 0.56 gives -9. Off the beach, -99 never wins the max. layTurf skips rimFacing's two
 * extra samples from 7 inwards, where the rim is zero anyway. sowFlowers picks index 0 to 3, so
 * uFlowers needs four entries.
 */
export const MEADOW_GLSL = /* glsl */ `
// Round lobes, as a loaded brush leaves them.
float lobes(vec2 at) {
  return 13.0 * abs(2.0 * sNoise(0.023 * at) - 1.0) + 8.0 * abs(2.0 * sNoise(0.061 * at + 9.0) - 1.0);
}

// How far a place lies from bare earth, before the rim is broken up.
float matDepth(vec4 splat) {
  float trail = 56.0 * (splat.r - 0.56);
  float clearing = 90.0 * (splat.g - 0.4);
  float beach = uPattern == BEACH ? 72.0 * (splat.b - 0.3) : -99.0;
  return -9.0 - max(max(trail, clearing), beach);
}

// More than 0 where the mat's rim looks to the sun, at the upper left.
float rimFacing(vec2 at) {
  const vec2 SUNWARD = vec2(-9.0, -14.0);
  return matDepth(splatAt(at)) - matDepth(splatAt(at + SUNWARD));
}

void layEarth(inout Ground g) {
  float worn = above(0.55, sFbm(0.011 * g.at + 11.0), g.pixel * 0.01, 0.02);
  g.color = mix(uDirt, uSand, 0.25 + 0.45 * worn);
  if (uPattern == BEACH) g.color = mix(g.color, uSand, 0.7);
  // The mat shades the earth beside it.
  g.color *= 1.0 - 0.34 * smoothstep(-9.0, -1.0, g.turf);
}

// A flat stone with a light upper side and its own small shade.
void strewPebbles(inout Ground g) {
  vec2 cell = floor(0.045 * g.at);
  vec2 jitter = vec2(sHash(cell + 31.0), sHash(cell + 57.0)) - 0.5;
  vec2 f = (fract(0.045 * g.at) - 0.5 - 0.5 * jitter) * vec2(1.0, 0.8);
  float radius = 0.09 + 0.12 * sHash(cell + 83.0);
  float edge = 0.045 * g.pixel + 0.015;
  float there = step(0.72, sHash(cell + 5.0)) * g.detail;
  float shade = 1.0 - smoothstep(radius - edge, radius + edge, length(f - vec2(0.03, 0.05)));
  float stone = 1.0 - smoothstep(radius - edge, radius + edge, length(f));
  float top = 1.0 - smoothstep(0.6 * radius - edge, 0.6 * radius + edge, length(f + vec2(0.02, 0.035)));
  g.color *= 1.0 - 0.35 * shade * there;
  vec3 tone = mix(uDirt, vec3(0.62, 0.6, 0.58), 0.5);
  g.color = mix(g.color, tone * (0.95 + 0.4 * top), stone * there);
}

vec3 turfTone(Ground g) {
  vec3 color = mix(uGrassLo, uGrassHi, 0.62);
  color = mix(color, uGrassHi, 0.85 * above(0.54, g.broad, 0.004 * g.pixel, 0.006));
  color = mix(color, mix(uGrassLo, uGrassHi, 0.3), 0.8 * above(0.6, 1.0 - g.broad, 0.004 * g.pixel, 0.006));
  color = mix(color, uGrassDry, 0.22 * above(0.66, g.fine, 0.02 * g.pixel, 0.015));
  return color * (0.97 + 0.06 * sNoise(g.at * vec2(0.11, 0.05)));
}

void layTurf(inout Ground g) {
  vec3 color = turfTone(g);
  if (g.turf < 7.0) {
    float facing = rimFacing(g.at);
    float rim = 1.0 - smoothstep(3.0, 7.0, g.turf);
    color = mix(color, 1.16 * uGrassHi, rim * smoothstep(-2.0, 5.0, facing));
    color = mix(color, uGrassLo, 0.6 * rim * (1.0 - smoothstep(-5.0, 2.0, facing)));
  }
  g.color = mix(g.color, color, g.cover);
}

// Five petals round a golden heart, each with a little shade below it.
void sowFlowers(inout Ground g, float size, float rare, float strength) {
  float frequency = 0.042 / size;
  vec2 cell = floor(frequency * g.at);
  vec2 jitter = vec2(sHash(cell + 19.0), sHash(cell + 43.0)) - 0.5;
  vec2 f = (fract(frequency * g.at) - 0.5 - 0.6 * jitter) / 0.042 * vec2(1.0, 0.72);
  float bed = step(rare, 0.7 * sNoise(0.11 * cell + 31.0) + 0.3 * sNoise(0.34 * cell.yx + 7.0));
  float there = bed * step(0.55, sHash(cell + 71.0)) * step(10.0, g.turf) * step(g.splat.b, 0.7);
  if (there == 0.0) return;
  float petals = 3.6 + 0.9 * cos(5.0 * atan(f.y, f.x) + 6.0 * jitter.x);
  float pixel = g.pixel / size;
  float soft = max(pixel, 0.4);
  vec3 color = mix(g.color, 0.72 * g.color, 1.0 - smoothstep(3.5, 5.5, length(f - vec2(1.0, 1.8))));
  vec3 petal = uFlowers[int(3.99 * sHash(cell + 97.0))];
  color = mix(color, petal, 1.0 - smoothstep(petals - soft, petals + soft, length(f)));
  color = mix(color, vec3(1.0, 0.62, 0.1), 1.0 - smoothstep(1.3 - soft, 1.3 + soft, length(f)));
  // Smaller than a pixel they would flicker.
  g.color = mix(g.color, color, min(1.0, 2.5 / pixel) * strength);
}`;
