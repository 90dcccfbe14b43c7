// What each element adds to its island's ground.
import type { GroundPattern } from '../looks';

/** A shader knows a pattern by its place in this list. */
export const PATTERNS: readonly GroundPattern[] = ['plain', 'lava', 'ice', 'void', 'beach', 'slabs', 'grove'];

/**
 * Turns each place in the list into a macro, so 'beach' at index 4 becomes "#define BEACH 4". This
 * text must stand before the meadow, pattern and pool code, which compare uPattern with these
 * names, and the number in uPattern must come from the same list: reordering it changes what each
 * number means. A name must stay a valid identifier in capitals, and no later shader variable may
 * bear it, since the macro would replace it. No line break follows the last define, so the next
 * text must start on a new line.
 */
export const PATTERN_NAMES_GLSL = PATTERNS.map(
  (name, index) => `#define ${name.toUpperCase()} ${index}`,
).join('\n');

/**
 * addPattern belongs after the turf, which would paint over its colours, and before fillPools,
 * which reads the g.splat.a that flood raises; max keeps existing ponds. Glow is added up, so it
 * needs a starting value. veinDistance divides the noise's offset from 0.5 by a rough slope to get
 * world units: at frequency 0.0042, a height of 0.52 lies about 4.3 away. On trodden ground it
 * adds 40, beyond the widest halo of 34, so no vein shows there. Slabs are laid twice, in cells
 * about 118 and 278 units wide, and uOverview fades the small ones out as the large ones come in.
 */
export const PATTERN_GLSL = /* glsl */ `
// World units from a line that wanders through the noise, where a second noise lets it run. It ends before paths and
// buildings.
float veinDistance(Ground g, float frequency, float shift) {
  float height = sFbm(frequency * g.at + 5.0);
  float away = abs(height - 0.5) / (1.1 * frequency);
  float trodden = smoothstep(0.04, 0.3, max(g.splat.r, g.splat.g));
  return away + 40.0 * (1.0 - smoothstep(0.42, 0.56, sFbm(0.0021 * g.at + shift)) * (1.0 - trodden));
}

// Fire shines through cracks in a crust, whose rims are burnt.
void crackOpen(inout Ground g) {
  float away = veinDistance(g, 0.0042, 40.0);
  float breath = 0.8 + 0.2 * sin(1.4 * uTime + 0.01 * g.at.x);
  float open = 1.0 - smoothstep(4.0, 4.0 + max(g.pixel, 1.5), away);
  float heart = 1.0 - smoothstep(0.5, 3.0, away);
  g.color *= 1.0 - 0.5 * (1.0 - smoothstep(6.0, 13.0, away));
  g.color = mix(g.color, mix(vec3(0.75, 0.12, 0.01), vec3(1.0, 0.6, 0.12), heart), open);
  g.glow += open * breath * (0.16 + 0.4 * heart) + 0.05 * (1.0 - smoothstep(5.0, 34.0, away));
}

void driftSnow(inout Ground g) {
  float drift = sFbm(g.at * vec2(0.004, 0.009) + 3.0);
  float pack = above(0.56, drift, 0.008 * g.pixel, 0.008);
  float rim = pack * (1.0 - above(0.585, drift, 0.008 * g.pixel, 0.01));
  g.color = mix(g.color, vec3(0.4, 0.66, 1.05), mix(0.4, 0.75, uOverview) * (1.0 - pack) * above(0.52, drift, 0.01, 0.03) * g.cover);
  g.color = mix(g.color, vec3(0.76, 0.92, 1.2), 0.6 * rim * g.cover);
  // Snow shows the blue of the sky, which the warm sun would drown.
  g.color *= mix(vec3(1.0), vec3(0.97, 1.02, 1.17), g.cover);
  vec2 cell = floor(0.14 * g.at);
  float glint = g.detail * step(0.992, sHash(cell)) * (0.5 + 0.5 * sin(3.0 * uTime + 30.0 * sHash(cell + 2.0)));
  glint *= 1.0 - smoothstep(0.1, 0.3, length(fract(0.14 * g.at) - 0.5));
  g.color += 0.5 * glint;
  g.glow += glint + 0.12 * g.cover * (1.0 - 0.8 * uNight);
}

void veinWithVoid(inout Ground g) {
  float away = veinDistance(g, 0.0048, 17.0);
  float shown = max(g.detail, uOverview);
  float wide = mix(2.5, 8.0, uOverview);
  float light = shown * (1.0 - smoothstep(wide, wide + max(g.pixel, 1.5), away));
  g.color *= 1.0 - 0.4 * shown * (1.0 - smoothstep(wide, 3.0 * wide, away));
  g.color = mix(g.color, vec3(0.72, 0.5, 1.0), light);
  g.glow += (light + 0.16 * shown * (1.0 - smoothstep(2.0, 30.0, away))) * (0.75 + 0.25 * sin(uTime + 0.02 * g.at.y));
  vec2 cell = floor(0.06 * g.at);
  vec2 f = fract(0.06 * g.at) - 0.5 - 0.5 * (vec2(sHash(cell + 7.0), sHash(cell + 23.0)) - 0.5);
  float mote = g.detail * step(0.93, sHash(cell)) * (1.0 - smoothstep(0.07, 0.07 + max(0.06 * g.pixel, 0.04), length(f)));
  g.color = mix(g.color, vec3(0.4, 0.95, 0.85), mote);
  g.glow += 0.6 * mote * (0.6 + 0.4 * sin(2.0 * uTime + 40.0 * sHash(cell + 3.0)));
}

// Seen from far, and while nobody lives there, water stands wherever the ground is low, up to a rim along the coast.
void flood(inout Ground g, float low) {
  g.splat.a = max(g.splat.a, g.wild * low * (1.0 - smoothstep(0.08, 0.42, g.splat.b)));
}

void leaveTidePools(inout Ground g) {
  float pool = smoothstep(0.58, 0.66, sFbm(0.008 * g.at + 4.0));
  g.splat.a = max(g.splat.a, pool * smoothstep(0.34, 0.46, g.splat.b) * (1.0 - smoothstep(0.7, 0.8, g.splat.b)));
  flood(g, mix(0.72, 0.95, smoothstep(0.42, 0.58, g.broad)));
}

// Worn flagstones: a light upper rim, a dark lower one, and shade round them. So many lie in a world unit.
void laySlabs(inout Ground g, float frequency, float strength) {
  vec2 cell = floor(frequency * g.at);
  float pick = sHash(cell);
  vec2 jitter = vec2(sHash(cell + 17.0), sHash(cell + 43.0)) - 0.5;
  vec2 f = fract(frequency * g.at) - 0.5 - 0.3 * jitter;
  float angle = atan(f.y, f.x);
  float radius = 0.2 + 0.1 * pick + 0.022 * cos(3.0 * angle + 9.0 * pick) + 0.016 * cos(5.0 * angle + 20.0 * pick);
  float inside = (radius - length(f)) / frequency;
  float there = step(mix(0.7, 0.5, uOverview), pick) * step(8.0, g.turf) * strength;
  float soft = max(g.pixel, 0.8);
  g.color *= 1.0 - 0.35 * there * smoothstep(-7.0, 0.0, inside);
  vec3 stone = mix(vec3(0.38, 0.43, 0.52), vec3(0.5, 0.55, 0.64), pick);
  float rim = 1.0 - smoothstep(3.0, 6.0, inside);
  stone *= 1.0 + 0.35 * rim * clamp(-(f.x + f.y) * 4.0, -1.0, 1.0);
  g.color = mix(g.color, stone, there * smoothstep(-soft, soft, inside));
}

// Clover: dark round cushions in the grass.
void deepenGrove(inout Ground g) {
  float clover = sFbm(0.009 * g.at + 60.0) + 0.1 * abs(2.0 * sNoise(0.05 * g.at + 5.0) - 1.0);
  float there = above(0.63, clover, 0.015 * g.pixel, 0.012) * step(8.0, g.turf);
  float rim = there * (1.0 - above(0.66, clover, 0.015 * g.pixel, 0.012));
  g.color = mix(g.color, mix(uGrassLo, uGrassHi, 0.12), 0.8 * there);
  g.color = mix(g.color, uGrassHi, 0.5 * rim);
}

void addPattern(inout Ground g) {
  if (uPattern == LAVA) crackOpen(g);
  else if (uPattern == ICE) {
    driftSnow(g);
    flood(g, 0.9 * smoothstep(0.5, 0.56, g.broad));
  }
  else if (uPattern == VOID) veinWithVoid(g);
  else if (uPattern == BEACH) leaveTidePools(g);
  else if (uPattern == SLABS) {
    laySlabs(g, 0.0085, g.detail * (1.0 - uOverview));
    laySlabs(g, 0.0036, uOverview);
  }
  else if (uPattern == GROVE) deepenGrove(g);
}`;
