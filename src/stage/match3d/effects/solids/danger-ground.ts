// Ground that hurts whoever stands on it: pools of poison, and the feet of ice and thorns. Places that touch melt into one
// shape, with one soft red line round all that is others'. They are drawn with the zones, in the same call.
import { Color, type Frustum, Sphere, Vector4 } from 'three';
import { Pool } from '../pool';

export const MOST_DANGERS = 48;
/** How near to each other they melt together, and how far an outline may leave its circle. */
const MELTS = 24;
const MARGIN = 0.5 * MELTS + 8;
const GOLDEN_STEP = 0.618034;

/** The line, and what it throws on the ground around. */
const EDGE = { line: 0xe0263f, outside: 0xa0185c } as const;

const reach = new Sphere();

export class DangerGround {
  /** What lies outside takes no room from what is seen. */
  view: Frustum | undefined;
  readonly places = new Pool(MOST_DANGERS, () => ({ x: 0, y: 0, radius: 0 }));
  /**
   * For the shader: x, y, radius, and 1 for dry ground or 2 and a fraction for a pool, below 0 for the player's own; then
   * the colour, and how much of the ground it covers.
   */
  readonly uniforms = {
    uDangers: { value: Array.from({ length: MOST_DANGERS }, () => new Vector4()) },
    uDangerTones: { value: Array.from({ length: MOST_DANGERS }, () => new Vector4()) },
    uDangerCount: { value: 0 },
    uEdge: { value: new Color(EDGE.line) },
    uOutside: { value: new Color(EDGE.outside) },
  };

  /** For this frame only. With a `seed` it is a pool, whose bubbles lie in other places than those of other seeds. */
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
    uniforms.uDangers.value[index].set(
      x,
      y,
      radius,
      (foes ? 1 : -1) * (seed === undefined ? 1 : 2 + (Math.abs(GOLDEN_STEP * seed) % 1)),
    );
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
const float MELTS = ${MELTS}.0, LINE = 3.0, GLOW = 10.0;
// Where a pool meets the heap on which something stands. It counts for less than the heap, within its circle and beyond,
// as equals would be parted by a straight line; it runs in under the heap's rim, and its corners are round.
const float WITHIN = 0.3, BEYOND = 2.0, UNDER = 5.0, ROUNDED = 22.0;
// Of a pool: how wide its dark bank is on average, and over which way it grows light towards its middle.
const float BANK = 7.0, DEEPENS = 42.0;
const float BUBBLES = 3.0, SMALLEST_BUBBLE = 3.0, LARGEST_BUBBLE = 11.0;
// The sun stands there, as seen on the screen.
const vec2 UPPER_LEFT = vec2(-0.6, -0.8);

float crisp(float inside, float pixel) {
  return smoothstep(-0.6 * pixel, 0.6 * pixel, inside);
}

// How large a bubble there may be: neither the bank nor the border to another place cuts it.
float roomAt(vec2 middle, int self) {
  vec4 own = uDangers[self];
  float inside = own.z - distance(middle, own.xy);
  float room = inside - 1.5 * BANK;
  for (int i = 0; i < uDangerCount; i++) {
    vec4 other = uDangers[i];
    if (i != self && other.w * own.w > 0.0) room = min(room, 0.5 * (distance(middle, other.xy) - other.z + inside));
  }
  return room;
}

// Balls that are dark where the sun stands and let the light through on the other side, with a glint.
vec3 bubblesOn(vec3 color, vec3 light, vec3 deep, vec2 ground, int self, float pixel) {
  vec4 own = uDangers[self];
  for (float bubble = 0.0; bubble < BUBBLES * step(1.5, abs(own.w)); bubble++) {
    float angle = 6.2832 * fract(own.w) + 2.3 * bubble;
    vec2 middle = own.xy + own.z * (0.24 + 0.13 * bubble) * vec2(cos(angle), sin(angle));
    vec2 off = ground - middle;
    float away = length(off), size = min(LARGEST_BUBBLE, own.z * (0.19 - 0.045 * bubble));
    if (away > size + pixel) continue;
    size = min(size, roomAt(middle, self));
    if (size < SMALLEST_BUBBLE) continue;
    vec3 skin = mix(mix(color, deep, 0.5), light, smoothstep(-0.5, 1.0, dot(off, -UPPER_LEFT) / size));
    skin = mix(deep, skin, crisp(size - away - 1.6, pixel));
    float glint = crisp(0.3 * size - distance(off, 0.42 * size * UPPER_LEFT), pixel);
    color = mix(color, mix(skin, vec3(1.0), glint), crisp(size - away, pixel));
  }
  return color;
}

// It has sunk into the ground: a dark bank that is widest where the sun stands, and a middle that glows from below.
vec4 poolAt(vec4 tone, vec2 ground, float depth, float fromEdge, vec2 outward, int self, float pixel) {
  float facing = dot(outward, UPPER_LEFT);
  vec3 deep = tone.rgb * vec3(0.16, 0.24, 0.5);
  vec3 light = 2.0 * tone.rgb + max(tone.g - tone.r, 0.0) * vec3(0.3, 0.9, 0.2);
  float bank = BANK * (1.0 + 0.55 * facing);
  vec3 color = mix(tone.rgb, light, 0.9 * smoothstep(0.0, DEEPENS, depth - bank - 2.0 * facing));
  color = mix(deep, color, smoothstep(bank - 1.0, bank + 2.0, depth));
  color = bubblesOn(color, light, deep, ground, self, pixel);
  // The far bank catches the light.
  float lip = crisp(2.6 - fromEdge, pixel) * smoothstep(0.1, 0.7, -facing);
  return vec4(mix(color, mix(light, vec3(1.0), 0.25), 0.8 * lip), tone.a);
}

// Round what is others' runs a soft red line, which throws a breath of its colour on the ground outside.
vec4 edged(vec4 color, float outline, float depth, float foes, float pixel) {
  vec4 lined = mix(color, vec4(uEdge, 0.95), foes * (1.0 - smoothstep(-0.5, 0.5 + 0.5 * pixel, depth)));
  float glow = 0.5 * foes * pow(clamp(1.0 - outline / GLOW, 0.0, 1.0), 2.0);
  vec4 outside = vec4(mix(color.rgb, uOutside, foes), glow);
  return mix(outside, lined, smoothstep(-0.5 - 0.5 * pixel, 0.5, -outline));
}

vec4 dangerAt(vec2 ground, int self, float pixel) {
  vec4 own = uDangers[self];
  float nearest = distance(ground, own.xy) - own.z;
  float outline = 1000.0;
  // Pools and dry ground: how far away, and the tone.
  vec2 aways = vec2(1000.0), weights = vec2(0.0001);
  vec4 wetTone = vec4(0.0), dryTone = vec4(0.0);
  vec2 slope = vec2(0.0), toDry = vec2(0.0);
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
    if (kind.y * away < kind.y * aways.y) toDry = -outward;
    aways = min(aways, mix(vec2(1000.0), vec2(away), kind));
    weights += weight * kind;
    wetTone += weight * kind.x * uDangerTones[i];
    dryTone += weight * kind.y * uDangerTones[i];
  }
  // Where two places meet the field is flat: without this the line would widen to a blot there.
  float level = outline + 5.0 * flatNoise(0.06 * ground) - 2.5;
  outline = level / max(length(slope), 0.08);
  float foes = step(0.0, own.w);
  // Never so thin that a far view loses it.
  float width = max(LINE, 1.6 * pixel) * foes;
  float depth = -outline - width;
  float clear = aways.y - (aways.x > 0.0 ? BEYOND : WITHIN) * aways.x + 9.0 * flatNoise(0.065 * ground) + UNDER;
  float sunk = -level - width;
  float corner = max(ROUNDED - abs(sunk - clear), 0.0);
  corner *= 0.25 * corner / ROUNDED;
  vec2 outward = normalize(mix(normalize(slope + 0.001), toDry, smoothstep(-6.0, 6.0, sunk - clear)) + 0.001);
  vec4 pool = poolAt(wetTone / weights.x, ground, min(sunk, clear) - corner, min(depth, clear), outward, self, pixel);
  vec4 dry = dryTone / weights.y;
  // The heap is bright where it drops to the pool.
  dry.a *= mix(1.5, 0.5, smoothstep(0.0, 18.0, sunk)) * smoothstep(0.0, 16.0, -clear);
  vec4 color = mix(dry, pool, crisp(clear - corner, pixel));
  return edged(color, outline, depth, foes, pixel);
}`;
