// Clear water: swell, ripples, rain rings, wakes, caustics, sky, glints and a lapping line of foam.
import { BASICS, OUTPUT, POND_VARYINGS, pondVertexStage } from './common';

/**
 * Both shader stages include this, so the slopes used for shading follow the same waves that move
 * the vertices. local * WAVES takes the dot product with each column and so yields three distances
 * at once, one along each wave; WAVES * vec3 goes the other way and sums the three directions by
 * weight. At local (100, 0) the first wave has travelled 92, which adds 0.045 * 92 = 4.14 to its
 * phase. A seed of 0.4 starts the waves at 0.4, 0.8 and 0.2 of a turn.
 */
const SWELL = /* glsl */ `
// The directions of the three waves, one to a column.
const mat3x2 WAVES = mat3x2(0.92, 0.38, -0.5, 0.87, 0.2, -0.98);
const vec3 WAVE_NUMBERS = vec3(0.045, 0.071, 0.113);
const vec3 WAVE_HEIGHTS = vec3(0.9, 0.55, 0.3);
vec3 wavePhases(vec2 local, float seed) {
  return WAVE_NUMBERS * (local * WAVES) - vec3(0.5, 0.65, 0.9) * TIME + TAU * fract(vec3(1.0, 2.0, 3.0) * seed);
}`;

/**
 * Heights follow the sine of each phase and the sideways shift its cosine, which draws vertices
 * together at the crests and spreads them in the troughs, so crests look sharper than a plain
 * sine. shift.y goes into z because the pond lies flat in x and z. Both motions fade out towards
 * the shore to keep the rim in place: the three heights add up to at most 1.75, which is halved to
 * 0.875 at aEdge 12 and is 0 at the edge.
 */
export const WATER_VERTEX = pondVertexStage(/* glsl */ `${SWELL}
vec3 displacement(vec2 local) {
  vec3 phases = wavePhases(local, aSeed);
  vec2 shift = WAVES * (vec3(0.5, 0.3, 0.16) * cos(phases));
  return vec3(shift.x, dot(WAVE_HEIGHTS, sin(phases)), shift.y) * smoothstep(0.0, 24.0, aEdge);
}`);

/**
 * Swell, ripples, rain and wakes are summed as slopes before one normal is built, so a new
 * disturbance only has to add its slope. slopedNoise gives its value in x and its slope in yz.
 * That slope belongs to the scaled and turned coordinates, so it is multiplied by the frequency
 * and turned back by putting the matrix on the other side. The caustic web lights up where two
 * noise values differ by less than 0.07. Radii are held at 0.001 or more to avoid dividing by zero
 * at a centre. A rain ring of age 1.2 has radius 9.6 and a quarter of its strength.
 */
export const WATER_FRAGMENT = /* glsl */ `
uniform vec3 uSun;
uniform vec3 uWho[10];
uniform vec3 uCol;
uniform vec3 uSky;
uniform float uPale;
uniform float uGlow;
uniform float uLit;
${BASICS}
${POND_VARYINGS}
${SWELL}
const mat2 STEEP_TURN = mat2(0.5, -0.866, 0.866, 0.5);

// The slope of a rain ring, then its brightness.
vec3 rainRing(vec2 q) {
  vec2 cell = floor(q / 64.0);
  vec2 timing = hash22(cell);
  float period = 4.0 + 3.0 * timing.x;
  float cycles = TIME / period + timing.y;
  float cycle = floor(cycles);
  float age = (cycles - cycle) * period;
  vec2 luck = hash22(1.9 * cell + vec2(2.3 * cycle, 0.77 * cycle + 5.0));
  if (luck.x < 0.5 || age > 2.4) return vec3(0.0);
  vec2 away = q - (cell + 0.3 + 0.4 * luck.yx) * 64.0;
  float r = max(length(away), 0.001);
  float x = r - 8.0 * age;
  float envelope = sq(1.0 - age / 2.4) * exp(-x * x / 30.0);
  float slope = (-0.7 * sin(0.7 * x) - x / 15.0 * cos(0.7 * x)) * envelope;
  return vec3(away / r * slope * 0.55, abs(cos(0.7 * x)) * envelope * 0.5);
}

vec2 wakes() {
  vec2 slope = vec2(0.0);
  for (int i = 0; i < 10; i++) {
    vec2 away = vWorld.xz - uWho[i].xy;
    float r = max(length(away), 0.001);
    if (uWho[i].z > 0.0 && r < 300.0) slope += away / r * cos(0.35 * r - 7.0 * TIME) * 0.12 * exp(-0.018 * r) * uWho[i].z;
  }
  return slope;
}

float glints(vec2 q, float lobe) {
  vec2 grid = 0.3 * q + vec2(0.5, 0.3) * TIME;
  float luck = hash(grid);
  float speck = fall(0.0, 0.32, length(fract(grid) - 0.5 - 0.4 * (hash22(grid + 3.0) - 0.5)));
  float twinkle = speck * pow(max(0.5 + 0.5 * sin(4.0 * TIME + 80.0 * luck), 0.0), 3.0);
  // The match camera looks almost straight into the mirrored sun; at full strength a pond would be all glare.
  float sheen = 0.04 * pow(lobe, 12.0);
  float glare = 0.1 * pow(lobe, 90.0);
  #if TIER >= 1
    return 5.0 * glare + sheen + step(0.93, luck) * twinkle * (0.25 + 4.0 * pow(lobe, 3.0));
  #else
    return 2.2 * glare + sheen + step(0.95, luck) * twinkle * 0.8;
  #endif
}

float foamAt(vec2 q, float breakUp) {
  float lap = 0.5 + 0.5 * sin(0.85 * TIME + TAU * fract(vSeed) + 5.0 * valueNoise(0.025 * q));
  float behindFront = vEdge - 6.0 - 9.0 * lap;
  float line = fall(0.0, 2.6, abs(behindFront));
  float wash = fall(-8.0, 1.5, behindFront) * 0.3 * (1.0 - 0.4 * lap);
  return clamp((line + wash) * (0.55 + 0.45 * breakUp), 0.0, 1.0);
}

void main() {
  vec2 q = vLocal + 173.0 * vSeed;
  float depth = 1.0 - exp(-0.022 * vEdge);
  float shallow = fall(0.0, 0.62, depth);

  vec3 swell = WAVE_HEIGHTS * WAVE_NUMBERS * cos(wavePhases(vLocal, vSeed)) * vec3(1.0, 1.0, TIER >= 1);
  vec3 ripple = slopedNoise(0.042 * q + vec2(0.21, 0.08) * TIME);
  vec3 rain = rainRing(q);
  vec2 slope = 0.8 * (WAVES * swell) + 1.1 * 0.042 * ripple.yz + rain.xy + wakes();
  vec2 caustics = vec2(ripple.x, fract(3.0 * ripple.x));
  float breakUp = ripple.x;
  #if TIER >= 1
    vec3 fine = slopedNoise((q * TURN) * 0.095 - vec2(0.17, -0.12) * TIME + 7.3);
    slope += 0.5 * 0.095 * (TURN * fine.yz);
    caustics.y = breakUp = fine.x;
  #endif
  #if TIER == 2
    slope += 0.2 * 0.21 * (slopedNoise(STEEP_TURN * q * 0.21 + vec2(0.11, 0.37) * TIME + 3.1).yz * STEEP_TURN);
    caustics.x = valueNoise(0.06 * q + vec2(0.08, -0.05) * TIME);
    caustics.y = valueNoise(0.078 * q + vec2(-0.06, 0.07) * TIME + 9.0);
    breakUp = valueNoise(0.2 * q + vec2(0.3, 0.1) * TIME);
  #endif
  vec3 normal = normalize(vec3(-5.0 * slope.x, 1.0, -5.0 * slope.y));
  vec3 view = normalize(cameraPosition - vWorld);
  vec3 mirrored = reflect(-view, normal);

  vec3 colour = mix(1.15 * uCol + 0.05 + uPale * vec3(0.32, 0.36, 0.4), 0.42 * uCol, smoothstep(0.0, 1.0, depth));
  colour += uCol * (ripple.x - 0.5) * 0.35;
  vec3 bed = mix(vec3(0.3, 0.27, 0.21), uCol, 0.35);
  float web = fall(0.0, 0.07, abs(caustics.x - caustics.y));
  colour = mix(colour, bed * (0.75 + 0.5 * ripple.x), 0.32 * shallow);
  colour += mix(vec3(0.8, 1.0, 0.95), 1.8 * uCol, 0.4) * web * (0.05 + 0.5 * shallow);

  float fresnel = 0.12 + 0.88 * pow(1.0 - clamp(dot(normal, view), 0.0, 1.0), 3.0);
  vec3 sky = uSky * mix(vec3(1.15), vec3(0.55, 0.75, 1.1), clamp(mirrored.y, 0.0, 1.0));
  float mirroring = clamp(fresnel * (1.0 + 0.8 * uLit), 0.0, 0.85);
  colour = mix(colour, sky, mirroring * (0.35 + 0.65 * smoothstep(0.0, 0.5, depth + 0.25)));
  colour *= mix(1.0, 0.86 + 0.24 * max(dot(normal, uSun), 0.0), uLit);
  colour += vec3(1.0, 0.97, 0.88) * glints(q, max(dot(mirrored, uSun), 0.0)) * (0.4 + 0.6 * smoothstep(0.0, 0.5, depth));

  float foam = foamAt(q, breakUp);
  colour *= 1.0 - 0.3 * fall(1.0, 8.0, vEdge) * (1.0 - foam);
  colour = mix(colour, vec3(0.97, 1.0, 1.0), 0.88 * foam) + rain.z * vec3(0.5, 0.65, 0.7) * 0.5;
  float pulse = (0.22 + 0.12 * sin(0.8 * TIME + 6.0 * ripple.x)) * (0.5 + 0.5 * depth);
  colour += uCol * uGlow * (1.5 * pulse + 0.5 * web);

  float alpha = mix(0.58, 0.93, smoothstep(0.0, 0.6, depth)) * smoothstep(0.0, 5.0, vEdge);
  gl_FragColor = vec4(colour, max(alpha, 0.92 * foam * smoothstep(0.0, 3.0, vEdge)));
  ${OUTPUT}
}`;
