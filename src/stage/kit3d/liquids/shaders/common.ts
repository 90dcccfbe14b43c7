// What the liquid shaders share: the clock, integer hashes, value noise with its slope, and the lava's bubbles.

/** The clock wraps, so that it keeps its precision in a long session. */
export const BASICS = /* glsl */ `
uniform float uTime;
#define TAU 6.2831853
#define TIME mod(uTime, 4096.0)
float sq(float x) { return x * x; }
float fall(float from, float to, float x) { return 1.0 - smoothstep(from, to, x); }
float pondScale(float radius) { return clamp(radius / 190.0, 0.4, 1.0); }
const mat2 TURN = mat2(0.8, -0.6, 0.6, 0.8);

uint pcg(uint value) {
  uint state = value * 747796405u + 2891336453u;
  uint word = ((state >> ((state >> 28u) + 4u)) ^ state) * 277803737u;
  return (word >> 22u) ^ word;
}
uvec2 cellOf(vec2 p) { return uvec2(ivec2(floor(p))); }
uint cellWord(vec2 p) {
  uvec2 cell = cellOf(p);
  return pcg(cell.x + pcg(cell.y));
}
float hash(vec2 p) { return float(cellWord(p)) / 4294967295.0; }
vec2 hash22(vec2 p) {
  uint word = cellWord(p);
  return vec2(word, pcg(word + 0x68E31DA4u)) / 4294967295.0;
}

// The value, then its slope along x and y.
vec3 slopedNoise(vec2 p) {
  uvec2 cell = cellOf(p);
  uint low = pcg(cell.y) + cell.x;
  uint high = pcg(cell.y + 1u) + cell.x;
  vec4 corner = vec4(pcg(low), pcg(low + 1u), pcg(high), pcg(high + 1u)) / 4294967295.0;
  vec2 f = fract(p);
  vec2 weight = f * f * f * (f * (6.0 * f - 15.0) + 10.0);
  vec2 rise = corner.yz - corner.x;
  float twist = corner.x - corner.y - corner.z + corner.w;
  float value = corner.x + dot(rise, weight) + twist * weight.x * weight.y;
  return vec3(value, 30.0 * f * f * (f * (f - 2.0) + 1.0) * (rise + twist * weight.yx));
}
float valueNoise(vec2 p) { return slopedNoise(p).x; }`;

/** Place within the pond and in the world, distance to the shore, the pond's seed and radius. */
export const POND_VARYINGS = /* glsl */ `
varying vec2 vLocal;
varying vec3 vWorld;
varying float vEdge;
flat varying float vSeed;
flat varying float vRadius;`;

/**
 * Belongs at the end of a fragment stage's main, after gl_FragColor is set, because both chunks
 * are statements that rewrite that colour. Their order matters: tone mapping expects linear light,
 * and the second chunk then converts the result to the output colour space. Swapped, the curve
 * would be applied to values that are already encoded. Alpha passes through unchanged, so the
 * blending of lava and sparks still gets the coverage that the shader chose. Three.js expands an
 * include only where it starts a line, so the line break at the front keeps the first one working
 * when this text is joined to other code.
 */
export const OUTPUT = /* glsl */ `
#include <tonemapping_fragment>
#include <colorspace_fragment>`;

/** A cell holds at most one bubble, which swells for six tenths of its period and then bursts. */
export const BUBBLES = /* glsl */ `
struct Site { vec2 centre; float radius; float phase; float period; float cycle; bool on; };
struct Bubble { float dome; float swell; vec2 offset; float ring; float flash; float hot; float crater; };

Site bubbleSite(vec2 cell, float size, float seed, float share) {
  vec2 timing = hash22(cell + 17.0 * seed);
  float period = 4.5 + 3.5 * timing.x;
  float cycles = TIME / period + timing.y;
  float cycle = floor(cycles);
  vec2 luck = hash22(1.37 * cell + vec2(3.17 * cycle + 5.0 * seed, 0.71 * cycle));
  vec2 centre = (cell + 0.36 + 0.28 * luck.yx) * size;
  return Site(centre, (6.5 + 4.5 * luck.y) * size / 64.0, cycles - cycle, period, cycle, luck.x <= share);
}

Bubble bubbleAt(vec2 q, float size, float seed, float share) {
  Bubble bubble = Bubble(0.0, 0.0, vec2(0.0), 0.0, 0.0, 0.0, 0.0);
  Site site = bubbleSite(floor(q / size), size, seed, share);
  if (!site.on) return bubble;
  float r = distance(q, site.centre);
  float nearness = exp(-sq(r / (1.2 * site.radius)));
  if (site.phase < 0.6) {
    float grown = site.phase / 0.6;
    float radius = site.radius * (smoothstep(0.0, 1.0, grown) * 0.98 + 0.02);
    if (r < radius) {
      bubble.dome = sqrt(1.0 - sq(r / radius));
      bubble.swell = grown;
      bubble.offset = (q - site.centre) / radius;
    }
    bubble.hot = sq(grown) * nearness * 0.3;
    return bubble;
  }
  float burst = (site.phase - 0.6) / 0.4;
  bubble.ring = exp(-sq((r - site.radius * (1.0 + 0.95 * burst)) / (2.2 + 2.2 * burst))) * sq(1.0 - burst);
  bubble.flash = fall(0.0, 0.09, site.phase - 0.6) * fall(0.0, 1.3 * site.radius, r);
  bubble.crater = (1.0 - burst) * nearness;
  bubble.hot = sq(1.0 - burst) * exp(-sq(r / (0.9 * site.radius))) * 0.6;
  return bubble;
}
Bubble smallBubble(vec2 scaled, float seed) { return bubbleAt(scaled + 91.0 * seed, 64.0, seed, 0.34); }
Bubble largeBubble(vec2 scaled, float seed) {
  return bubbleAt(TURN * scaled + 37.0 + 53.0 * seed, 90.0, seed + 0.5, 0.26);
}`;

/** `library` must declare `vec3 displacement(vec2 local)`, which only the high tier calls. */
export function pondVertexStage(library: string): string {
  // The library comes after the shared helpers and varyings, so it can use both, and displacement
  // may read vEdge, vSeed and vRadius because they are set before the call. vLocal is taken from
  // the unmoved position: a vertex at x 750, z 300 in a pond centred on (500, 300) gets (250, 0),
  // and the pattern stays fixed to the surface while the vertex moves. vWorld is taken after the
  // move. The material must define TIER. Displacements have to stay below the 6 units by which
  // pondGeometry widens its bounds, or a visible pond could be culled.
  return /* glsl */ `
attribute float aEdge;
attribute float aSeed;
attribute vec3 aPond;
${BASICS}
${POND_VARYINGS}
${library}
void main() {
  vLocal = position.xz - aPond.xy;
  vEdge = aEdge;
  vSeed = aSeed;
  vRadius = aPond.z;
  vec3 moved = position;
  #if TIER == 2
    moved += displacement(vLocal);
  #endif
  vWorld = (modelMatrix * vec4(moved, 1.0)).xyz;
  gl_Position = projectionMatrix * viewMatrix * vec4(vWorld, 1.0);
}`;
}
