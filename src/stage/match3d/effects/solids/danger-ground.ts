// Ground that hurts whoever stands on it: pools of poison, and the feet of ice and thorns. Places that touch melt into one
// shape, with one bold edge round all that is others'. They are drawn with the zones, in the same call.
import { Color, type Frustum, Sphere, type Vector3, Vector4 } from 'three';
import { TAU } from '../../../../game/core/numbers';
import { Pool } from '../pool';

export const MOST_DANGERS = 48;
/** How near to each other they melt together, and how far an outline may leave its circle. */
const MELTS = 24;
const MARGIN = 0.5 * MELTS + 4;

/** The dark line around it holds it on snow. */
const EDGE = { line: 0xe8283a, outside: 0x4a0c34 } as const;
/** Two swell and burst, then two at other places. Sizes are shares of the pool's radius. */
const BUBBLE = { seconds: 2.4, size: 0.17, aside: 0.3, bursts: 0.85, turn: 2.4 } as const;

const reach = new Sphere();

export class DangerGround {
  /** What lies outside takes no room from what is seen. */
  view: Frustum | undefined;
  readonly places = new Pool(MOST_DANGERS, () => ({ x: 0, y: 0, radius: 0, pool: 0, seed: 0 }));
  /**
   * For the shader: x, y, radius, and 1 for dry ground or 2 for a pool, below 0 for the player's own; then the colour, and
   * how much of the ground it covers.
   */
  readonly uniforms = {
    uDangers: { value: Array.from({ length: MOST_DANGERS }, () => new Vector4()) },
    uDangerTones: { value: Array.from({ length: MOST_DANGERS }, () => new Vector4()) },
    uDangerCount: { value: 0 },
    uEdge: { value: new Color(EDGE.line) },
    uOutside: { value: new Color(EDGE.outside) },
  };

  /** For this frame only. With a `seed` it is a glossy pool, whose bubbles are out of step with those of other seeds. */
  add(
    x: number,
    y: number,
    radius: number,
    { r, g, b }: Color,
    { cover, foes, seed }: { cover: number; foes: boolean; seed?: number },
  ): void {
    const { places, uniforms, view } = this;
    reach.center.set(x, 0, y);
    reach.radius = radius + MARGIN;
    if (view && !view.intersectsSphere(reach)) return;
    const index = places.count;
    const place = places.take();
    if (!place) return;
    place.x = x;
    place.y = y;
    place.radius = reach.radius;
    place.pool = seed === undefined ? 0 : radius;
    place.seed = seed ?? 0;
    uniforms.uDangers.value[index].set(x, y, radius, (foes ? 1 : -1) * (seed === undefined ? 1 : 2));
    uniforms.uDangerTones.value[index].set(r, g, b, cover);
    uniforms.uDangerCount.value = places.count;
  }

  clear(): void {
    this.places.count = 0;
  }
}

/** How far the larger bubble of a pool is from its middle now, and how large. */
export function bubbleOf(
  { pool, seed }: DangerGround['places']['items'][number],
  clock: number,
  to: Vector3,
) {
  const cycle = clock / BUBBLE.seconds + 0.37 * seed;
  const count = Math.floor(cycle);
  const age = cycle - count;
  const angle = (BUBBLE.turn * (count + seed)) % TAU;
  const swollen = age < BUBBLE.bursts ? Math.sqrt(age / BUBBLE.bursts) : 0;
  const aside = BUBBLE.aside * pool;
  return to.set(aside * Math.cos(angle), aside * Math.sin(angle), BUBBLE.size * pool * swollen);
}

/**
 * GLSL: colour and strength of the ground at a place, as far as it belongs to this danger. Each pixel belongs to the
 * nearest one, so that nothing is covered twice where they overlap.
 */
export const DANGER_GLSL = /* glsl */ `
uniform vec4 uDangers[${MOST_DANGERS}], uDangerTones[${MOST_DANGERS}];
uniform int uDangerCount;
uniform vec3 uEdge, uOutside;
const float MELTS = ${MELTS}.0, LINE = 1.8, OUTSIDE = 1.2, RIM = 4.0;
// The sun stands there, as seen on the screen.
const vec2 UPPER_LEFT = vec2(-0.6, -0.8);

float crisp(float inside, float pixel) {
  return smoothstep(-0.6 * pixel, 0.6 * pixel, inside);
}

// A light ball with a dark skin and a glint.
vec4 bubbleOn(vec4 pool, vec3 light, vec3 deep, vec2 off, float size, float pixel) {
  float away = length(off);
  float ball = crisp(size - away, pixel) * step(2.0, size);
  float skin = crisp(away - size + 1.8, pixel);
  float glint = crisp(0.3 * size - distance(off, 0.42 * size * UPPER_LEFT), pixel);
  vec3 color = mix(mix(light, deep, skin), vec3(1.0), glint);
  return mix(pool, vec4(color, mix(pool.a, 0.9, max(skin, glint))), ball);
}

// A pool is thick: its lip throws a shade on the lower right, its surface bulges towards the light, and the edge shines wet.
// The lip is violet, which no plant is.
vec4 poolAt(vec4 tone, vec2 fromMiddle, float depth, vec2 outward, vec3 bubble, float pixel) {
  float facing = dot(outward, UPPER_LEFT);
  vec3 deep = mix(0.5 * tone.rgb, vec3(0.07, 0.01, 0.2), 0.62);
  vec3 shaded = mix(tone.rgb * vec3(0.42, 0.52, 0.6), deep, 0.15);
  vec3 light = min(1.3 * tone.rgb + vec3(0.14, 0.12, 0.0), 1.0);
  float rim = 1.0 - crisp(depth - RIM * (0.75 - 0.4 * facing), pixel);
  float slope = 1.0 - crisp(depth - RIM * (1.9 - 1.5 * facing), pixel);
  vec3 body = mix(tone.rgb, light, crisp(depth - RIM * (3.4 + 1.2 * facing), pixel));
  vec4 pool = vec4(mix(mix(body, shaded, slope), deep, rim), tone.a);
  pool = bubbleOn(pool, light, deep, fromMiddle - bubble.xy, bubble.z, pixel);
  pool = bubbleOn(pool, light, deep, fromMiddle + 1.2 * bubble.xy, 0.6 * bubble.z, pixel);
  float shine = crisp(1.5 - abs(depth - 1.5 * RIM) - 8.0 * max(0.82 - facing, 0.0), pixel);
  return mix(pool, vec4(1.0, 1.0, 1.0, 0.95), shine);
}

vec4 dangerAt(vec2 ground, int self, float pixel, vec3 bubble) {
  vec4 own = uDangers[self];
  float nearest = distance(ground, own.xy) - own.z;
  float outline = 1000.0, weights = 0.0, wet = 0.0;
  vec4 tone = vec4(0.0);
  vec2 slope = vec2(0.0);
  for (int i = 0; i < uDangerCount; i++) {
    vec4 other = uDangers[i];
    if (other.w * own.w < 0.0) continue;
    float away = distance(ground, other.xy) - other.z;
    if (away < nearest || (away == nearest && i < self)) return vec4(0.0);
    float near = max(MELTS - abs(outline - away), 0.0) / MELTS;
    vec2 outward = normalize(ground - other.xy + 0.001);
    slope = away < outline ? mix(outward, slope, 0.5 * near) : mix(slope, outward, 0.5 * near);
    outline = min(outline, away) - 0.25 * MELTS * near * near;
    // A pool ends at dry ground with a clear edge.
    float weight = exp2(-1.6 * (away - nearest));
    tone += weight * uDangerTones[i];
    wet += weight * (abs(other.w) - 1.0);
    weights += weight;
  }
  tone /= weights;
  // Where two places meet the field is flat: without this the line would widen to a blot there.
  outline = (outline + 3.0 * flatNoise(0.07 * ground) - 1.5) / max(length(slope), 0.08);
  float foes = step(0.0, own.w);
  // Never so thin that a far view loses it.
  float outside = max(OUTSIDE, pixel) * foes;
  float width = outside + max(LINE, 1.3 * pixel) * foes;
  vec4 color = mix(tone, poolAt(tone, ground - own.xy, -outline - width, normalize(slope + 0.001), bubble, pixel), wet / weights);
  float line = 1.0 - crisp(-outline - width, pixel);
  vec3 lineColor = mix(uOutside, uEdge, crisp(-outline - outside, pixel));
  color = mix(color, vec4(lineColor, 0.92), line * foes);
  return vec4(color.rgb, color.a * crisp(-outline, pixel));
}`;
