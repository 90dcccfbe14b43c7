// Ground that hurts whoever stands on it: pools of poison, and the feet of ice and thorns. Places that touch melt into one
// shape, with one bold edge round all that is others'. They are drawn with the zones, in the same call.
import { Color, type Frustum, Sphere, Vector4 } from 'three';
import { Pool } from '../pool';

export const MOST_DANGERS = 48;
/** How near to each other they melt together, and how far an outline may leave its circle. */
const MELTS = 24;
const MARGIN = 0.5 * MELTS + 4;

/** The dark line around it holds it on snow. */
const EDGE = { line: 0xe8283a, outside: 0x4a0c34 } as const;

const reach = new Sphere();

export class DangerGround {
  /** What lies outside takes no room from what is seen. */
  view: Frustum | undefined;
  readonly places = new Pool(MOST_DANGERS, () => ({ x: 0, y: 0, radius: 0 }));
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

  /** For this frame only. What is `wet` is a pool that has sunk into the ground. */
  add(
    x: number,
    y: number,
    radius: number,
    { r, g, b }: Color,
    { cover, foes, wet = false }: { cover: number; foes: boolean; wet?: boolean },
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
    uniforms.uDangers.value[index].set(x, y, radius, (foes ? 1 : -1) * (wet ? 2 : 1));
    uniforms.uDangerTones.value[index].set(r, g, b, cover);
    uniforms.uDangerCount.value = places.count;
  }

  clear(): void {
    this.places.count = 0;
  }
}

/**
 * GLSL: colour and strength of the ground at a place, as far as it belongs to this danger. Each pixel belongs to the
 * nearest one, so that nothing is covered twice where they overlap.
 */
export const DANGER_GLSL = /* glsl */ `
uniform vec4 uDangers[${MOST_DANGERS}], uDangerTones[${MOST_DANGERS}];
uniform int uDangerCount;
uniform vec3 uEdge, uOutside;
const float MELTS = ${MELTS}.0, LINE = 1.8, OUTSIDE = 1.0;
// Of a pool: how far its bank throws a shade on it, and where the lighter middle begins.
const float BANK = 3.2, MIDDLE = 9.0;
// The sun stands there, as seen on the screen.
const vec2 UPPER_LEFT = vec2(-0.6, -0.8);

float crisp(float inside, float pixel) {
  return smoothstep(-0.6 * pixel, 0.6 * pixel, inside);
}

// It has sunk a little: the bank shades it where the sun stands, and a small shine lies in that shade.
vec4 poolAt(vec4 tone, float depth, vec2 outward, float pixel) {
  float facing = dot(outward, UPPER_LEFT);
  vec3 shaded = tone.rgb * vec3(0.3, 0.42, 0.72);
  vec3 light = tone.rgb * vec3(1.75, 1.5, 1.15);
  vec3 color = mix(tone.rgb, light, smoothstep(MIDDLE - 4.0, MIDDLE + 7.0, depth - 4.0 * facing));
  color = mix(shaded, color, crisp(depth - BANK * (0.3 + 2.2 * max(facing, 0.0)), pixel));
  float shine = crisp(1.5 - abs(depth - 3.9 * BANK) - 7.0 * max(0.9 - facing, 0.0), pixel);
  return vec4(mix(color, vec3(1.0), 0.9 * shine), tone.a);
}

vec4 dangerAt(vec2 ground, int self, float pixel) {
  vec4 own = uDangers[self];
  float nearest = distance(ground, own.xy) - own.z;
  float outline = 1000.0;
  // Pools and dry ground: how far away, and the tone.
  vec2 aways = vec2(1000.0), weights = vec2(0.0001);
  vec4 wetTone = vec4(0.0), dryTone = vec4(0.0);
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
    float weight = exp2(-0.4 * (away - nearest));
    vec2 kind = abs(other.w) > 1.5 ? vec2(1.0, 0.0) : vec2(0.0, 1.0);
    aways = min(aways, mix(vec2(1000.0), vec2(away), kind));
    weights += weight * kind;
    wetTone += weight * kind.x * uDangerTones[i];
    dryTone += weight * kind.y * uDangerTones[i];
  }
  // Where two places meet the field is flat: without this the line would widen to a blot there.
  outline = (outline + 5.0 * flatNoise(0.06 * ground) - 2.5) / max(length(slope), 0.08);
  float foes = step(0.0, own.w);
  // Never so thin that a far view loses it.
  float outside = max(OUTSIDE, pixel) * foes;
  float width = outside + max(LINE, 1.3 * pixel) * foes;
  vec4 pool = poolAt(wetTone / weights.x, -outline - width, normalize(slope + 0.001), pixel);
  // A pool runs out beneath the loose ground round what stands, whose wavy edge throws a little shade on it.
  float clear = aways.y - aways.x + 12.0 * flatNoise(0.11 * ground) - 3.0;
  pool.rgb *= mix(vec3(0.5, 0.6, 0.8), vec3(1.0), smoothstep(0.0, 9.0, clear));
  vec4 color = mix(dryTone / weights.y, pool, crisp(clear, pixel));
  float line = 1.0 - crisp(-outline - width, pixel);
  vec3 lineColor = mix(uOutside, uEdge, crisp(-outline - outside, pixel));
  color = mix(color, vec4(lineColor, 0.92), line * foes);
  return vec4(color.rgb, color.a * crisp(-outline, pixel));
}`;
