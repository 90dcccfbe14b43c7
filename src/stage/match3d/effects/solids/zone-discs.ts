// The disc under every zone: a disc that fills while it arms, a swirling field once it acts. Zones that act one
// after the other along a strip share one long disc, a lane.
import { CircleGeometry, Color } from 'three';
import { clamp, clamp01 } from '../../../../game/core/numbers';
import type { PrismField, ZoneEffect } from '../../../../game/sim';
import { typeColor } from '../../../kit3d/element-colors';
import { NOISE_GLSL } from '../../../kit3d/geometry/noise';
import { heroRef } from '../../../kit3d/page/hero-ref';
import { reduceMotionOn } from '../../../kit3d/switches';
import { DRAW_ORDER, glowMaterial, glowOutput, InstanceLayer } from '../instance-layer';
import { capZoneLuma, colorOf } from '../kits';
import { Pool } from '../pool';
import { DANGER_GLSL, DangerGround, MOST_DANGERS } from './danger-ground';

export const DEFAULT_ZONE_RADIUS = 80;
const PRISM = { radius: 100, seconds: 3, color: 0xff7a3c } as const;
const CAPACITY = 96;
/** The radius of the cold ground under each stone. */
const HAIL_LEAVES = 30;
const FADE_SECONDS = 0.18;
const LONGEST_WARNING = 1.2;
/** A blow that is to fall has a mark of its own, full of lines: under that lies a calm disc in two flat tones. */
const WARNS = { no: 0, alone: 1, underMark: 2 } as const;
/** In the place of a warning: not a zone, but a place of the dangerous ground. */
export const DANGER = 3;
const TOO_DIM_TO_FADE = 0.02;
const FINISH = { plain: 0, rainbow: 1, hollow: 2 } as const;

const VERTEX = /* glsl */ `
attribute vec4 aPlace, aColor, aKind; // x, y, radius, length; colour; warning, progress, finish, heading
varying vec2 vPoint, vGround;
varying vec4 vColor, vKind;
varying float vFilled, vLength;
void main() {
  vLength = aPlace.w / aPlace.z;
  vPoint = position.xy + vec2(vLength * step(0.001, position.x), 0.0);
  vColor = aColor;
  vKind = vec4(aKind.xy, step(0.5, aKind.z) * step(aKind.z, 1.5), aPlace.z);
  vFilled = step(aKind.z, 1.5);
  float c = cos(aKind.w), s = sin(aKind.w);
  vec2 ground = aPlace.xy + mat2(c, s, -s, c) * vPoint * aPlace.z;
  vGround = ground;
  gl_Position = projectionMatrix * viewMatrix * vec4(ground.x, 1.4, ground.y, 1.0);
}`;

const FRAGMENT = /* glsl */ `
uniform float uTime;
varying vec2 vPoint, vGround;
varying vec4 vColor;
varying vec4 vKind; // warning, progress, rainbow, radius
varying float vFilled, vLength;
${NOISE_GLSL}
${DANGER_GLSL}

vec4 zoneLight() {
  float along = clamp(vPoint.x, 0.0, vLength);
  vec2 beside = vPoint - vec2(along, 0.0);
  float r = length(beside);
  float angle = atan(beside.y, beside.x) / 6.2831853;
  float inside = (1.0 - r) * vKind.w;
  float ink = smoothstep(0.0, 1.0, inside) * (1.0 - smoothstep(2.5, 4.0, inside));
  float rim = smoothstep(2.5, 4.0, inside) * (1.0 - smoothstep(5.5, 7.0, inside));
  float underMark = step(1.5, vKind.x);
  float body;
  if (vKind.x > 0.5) {
    ink *= 1.0 - underMark;
    rim *= 1.0 - underMark;
    body = 0.3 * step(r, vKind.y) + 0.3 * underMark * step(r, 0.97);
    float arrows = step(0.62, fract(1.1 * (vPoint.x + abs(vPoint.y)) - 2.2 * uTime)) * step(r, 0.7);
    body = max(body, 0.5 * arrows * step(0.01, vLength));
  } else {
    float swirl = 0.6 * flatNoise(4.0 * vPoint + vec2(0.5, -0.4) * uTime) + 0.4 * flatNoise(9.0 * vPoint - 0.7 * uTime);
    // Hardly more than its edge: fighters stand on it, and arenas have marks of their own.
    body = 0.12 * swirl * (1.0 - 0.3 * r);
  }
  vec3 hue = clamp(abs(fract(0.25 * uTime + angle + vec3(0.0, 0.6667, 0.3333)) * 6.0 - 3.0) - 1.0, 0.0, 1.0);
  vec3 rimColor = mix(mix(2.0 * vColor.rgb, vec3(1.0), 0.25), mix(vec3(1.0), hue, 0.75), vKind.z);
  float strength = max(vFilled * body * (1.0 - ink), mix(0.62, 0.8, min(vKind.x, 1.0)) * rim) * vColor.a;
  // On both sides of the light rim lies a deep shade of the colour, which holds it on a bright floor.
  // Warnings come in groups that overlap, so they have fewer lines.
  float shade = (1.0 - underMark) * vColor.a * (0.03 + 0.09 * min(vKind.x, 1.0) + (0.2 - 0.1 * vKind.x) * (1.0 - smoothstep(7.0, 12.0, inside)) + mix(0.2, 0.3, min(vKind.x, 1.0)) * ink);
  vec3 light = mix(vColor.rgb, rimColor, rim);
  vec3 color = (light * strength + 0.4 * vColor.rgb * shade) / max(strength + shade, 0.001);
  return vec4(color, (strength + shade) * smoothstep(0.0, 1.0, inside));
}

void main() {
  float pixel = length(fwidth(vGround));
  vec4 light = vKind.x > 2.5 ? dangerAt(vGround, int(vKind.y + 0.5), pixel) : zoneLight();
  ${glowOutput('light.rgb', 'light.a', 'light.a')}
}`;

class Disc {
  zone: ZoneEffect | PrismField | undefined;
  readonly color = new Color();
  warning: (typeof WARNS)[keyof typeof WARNS] = WARNS.no;
  progress = 1;
  /** A pit, which a filling of light would turn into a plate. */
  hollow = false;
  /** How far a lane's end lies from its beginning, and in which direction. */
  length = 0;
  heading = 0;
  brightness = 0;
  listed = false;
  fade = 0;
}

/** Seconds until the zone acts. */
export function armingLeft({ delay, maxT, t }: ZoneEffect): number {
  return Math.max(0, delay - (maxT - t));
}

export class ZoneDiscs {
  readonly dangers = new DangerGround();
  readonly layer = new InstanceLayer(
    // A coarse plate: the shader cuts the exact circle out of it, also where a lane stretches it.
    new CircleGeometry(1.09, 16),
    ['aPlace', 'aColor', 'aKind'],
    CAPACITY + MOST_DANGERS,
    glowMaterial(VERTEX, FRAGMENT, { uTime: { value: 0 }, ...this.dangers.uniforms }),
    DRAW_ORDER.zones,
  );
  readonly pool = new Pool(CAPACITY, () => new Disc());
  private lastClock: number | undefined;

  /** With an `end` that is another zone, one lane from here to there. */
  zone(zone: ZoneEffect, color: Color, end = zone): void {
    // A fence, a beam and a lane are no circles; the zone layer draws their true shape.
    const round = zone.mode !== 'fence' && zone.mode !== 'beam' && zone.ex?.ll === undefined;
    const wait = armingLeft(zone);
    const hasMark = wait > 0 && zone.mode === 'blast' && end === zone;
    // Nobody runs from their own hail: the marks and then the ice are enough, where ten discs would cover the ground.
    const ofHail = zone.ex?.fl === 'hail' || (zone.vt === 'ice' && zone.r <= HAIL_LEAVES && zone.dps === 0);
    const ownHail = ofHail && zone.o === heroRef.i;
    // A blow that has fallen warns of nothing: its burst shows instead.
    const spent = zone.mode === 'blast' && zone.fired;
    const disc = round && !ownHail && !spent && this.discOf(zone);
    if (!disc) return;
    capZoneLuma(disc.color.copy(color));
    const warns = zone.mode === 'blast' || (wait > 0 && zone.mode !== 'field');
    disc.warning = hasMark ? WARNS.underMark : warns ? WARNS.alone : WARNS.no;
    disc.progress = 1 - Math.min(1, wait / LONGEST_WARNING);
    disc.hollow = Boolean(zone.ex?.well || zone.ex?.rift);
    disc.length = Math.hypot(end.x - zone.x, end.y - zone.y);
    disc.heading = Math.atan2(end.y - zone.y, end.x - zone.x);
    // A warning has no time to fade in, and matters most in its last moment.
    disc.brightness =
      wait > 0 && warns
        ? clamp01(8 * (zone.maxT - zone.t))
        : clamp01(4 * zone.t) * clamp01(Math.max(2 * (zone.maxT - zone.t), zone.delay > 0 ? 1 : 0));
  }

  prismField(field: PrismField): void {
    const disc = this.discOf(field);
    if (!disc) return;
    disc.hollow = false;
    disc.length = 0;
    const left = clamp01(field.t / (field.maxT || PRISM.seconds));
    disc.color.copy(colorOf(typeColor(field.type, PRISM.color)));
    disc.warning = WARNS.no;
    disc.brightness = Math.min(1, 4 * left) * Math.min(1, 10 * (1 - left) + 0.2);
  }

  /** Draws what was listed since the last call, and lets the rest fade. */
  draw(clock: number): void {
    const { pool, layer } = this;
    const step = clamp(clock - (this.lastClock ?? clock), 0, 0.1);
    this.lastClock = layer.mesh.material.uniforms.uTime.value = clock;
    let shown = this.drawDangers();
    for (let index = pool.count - 1; index >= 0; index--) {
      const disc = pool.items[index];
      const { zone, color, listed, hollow, length, heading } = disc;
      disc.fade = listed ? FADE_SECONDS : disc.fade - step;
      disc.listed = false;
      if (!zone || (!listed && (disc.fade <= 0 || disc.brightness < TOO_DIM_TO_FADE || reduceMotionOn()))) {
        pool.release(index);
        continue;
      }
      const prism = zone.kind === 'prismfield';
      layer.put(shown, 0, zone.x, zone.y, zone.r || (prism ? PRISM.radius : DEFAULT_ZONE_RADIUS), length);
      layer.put(shown, 1, color.r, color.g, color.b, (disc.brightness * disc.fade) / FADE_SECONDS);
      const finish = prism ? FINISH.rainbow : hollow ? FINISH.hollow : FINISH.plain;
      layer.put(shown++, 2, disc.warning, disc.progress, finish, heading);
    }
    layer.commit(shown);
  }

  /** Under the zones. */
  private drawDangers(): number {
    const { dangers, layer } = this;
    const { items, count } = dangers.places;
    for (let index = 0; index < count; index++) {
      const place = items[index];
      layer.put(index, 0, place.x, place.y, place.radius, 0);
      layer.put(index, 2, DANGER, index, 0, 0);
    }
    dangers.clear();
    return count;
  }

  private discOf(zone: ZoneEffect | PrismField): Disc | undefined {
    const { items, count } = this.pool;
    let index = 0;
    while (index < count && items[index].zone !== zone) index++;
    const disc = index < count ? items[index] : this.pool.take();
    if (!disc) return undefined;
    disc.zone = zone;
    disc.listed = true;
    return disc;
  }
}
