// Ground that hurts whoever stands on it: gas, and the feet of ice and thorns. Places that touch melt into one calm shape,
// with one thin line round all that is others'. They are drawn with the zones, in the same call.
import { Color, type Frustum, Sphere, Vector4 } from 'three';
import { FOE_RED } from '../kits';
import { Pool } from '../pool';

export const MOST_DANGERS = 48;
/** How near to each other they melt together, and how far an outline may leave its circle. */
const MELTS = 14;
const MARGIN = 0.5 * MELTS + 4;

const reach = new Sphere();

export class DangerGround {
  /** What lies outside takes no room from what is seen. */
  view: Frustum | undefined;
  readonly places = new Pool(MOST_DANGERS, () => ({ x: 0, y: 0, radius: 0, wisps: 0 }));
  /** For the shader: x, y, radius, and 1 for others'; then the colour, and how much of the ground it covers. */
  readonly uniforms = {
    uDangers: { value: Array.from({ length: MOST_DANGERS }, () => new Vector4()) },
    uDangerTones: { value: Array.from({ length: MOST_DANGERS }, () => new Vector4()) },
    uDangerCount: { value: 0 },
    uFoeRed: { value: new Color(FOE_RED) },
  };

  /** For this frame only. `wisps` is how clearly they drift through it. */
  add(
    x: number,
    y: number,
    radius: number,
    { r, g, b }: Color,
    { cover, foes, wisps = 0 }: { cover: number; foes: boolean; wisps?: number },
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
    place.wisps = wisps;
    uniforms.uDangers.value[index].set(x, y, radius, Number(foes));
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
uniform vec3 uFoeRed;
const float MELTS = ${MELTS}.0, LINE = 2.1;

vec4 dangerAt(vec2 ground, int self, float pixel, float wisps, float time) {
  vec4 own = uDangers[self];
  float nearest = distance(ground, own.xy) - own.z;
  float outline = 1000.0, weights = 0.0;
  vec4 tone = vec4(0.0);
  vec2 slope = vec2(0.0);
  for (int i = 0; i < uDangerCount; i++) {
    vec4 other = uDangers[i];
    if (other.w != own.w) continue;
    float away = distance(ground, other.xy) - other.z;
    if (away < nearest || (away == nearest && i < self)) return vec4(0.0);
    float near = max(MELTS - abs(outline - away), 0.0) / MELTS;
    vec2 outward = normalize(ground - other.xy + 0.001);
    slope = away < outline ? mix(outward, slope, 0.5 * near) : mix(slope, outward, 0.5 * near);
    outline = min(outline, away) - 0.25 * MELTS * near * near;
    float weight = exp2(-0.4 * (away - nearest));
    tone += weight * uDangerTones[i];
    weights += weight;
  }
  tone /= weights;
  // Where two places meet the field is flat: without this the line would widen to a blot there.
  outline = (outline + 3.0 * flatNoise(0.07 * ground) - 1.5) / max(length(slope), 0.08);
  float wisp = abs(flatNoise(vec2(0.05, 0.09) * ground + vec2(0.16, -0.1) * time) - 0.5);
  tone.a += wisps * (1.0 - smoothstep(0.03, 0.05, wisp));
  // Never so thin that a far view loses it.
  float width = max(LINE, pixel);
  float inside = 1.0 - smoothstep(-0.5 * pixel, 0.5 * pixel, outline);
  float line = smoothstep(-width - 0.5 * pixel, -width + 0.5 * pixel, outline) * mix(0.4, 0.95, own.w);
  vec3 lineColor = mix(0.35 * tone.rgb, uFoeRed, own.w);
  float strength = mix(tone.a, 1.0, line);
  return vec4(mix(tone.rgb, lineColor, line / strength), strength * inside);
}`;
