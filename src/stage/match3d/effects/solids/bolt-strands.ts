// Lightning bolts and swaying strands (vines, tentacles): ribbons of 14 points that always face the camera.

import { type Color, PlaneGeometry, Vector3 } from 'three';
import { setFields } from '../../../../game/core/records';
import { randomStream } from '../../../../game/core/rng';
import { random } from '../chance';
import { fitHeight, fitPoint, fitSize, fitWidth, HitFit } from '../fit/hit-fit';
import { DRAW_ORDER, glowMaterial, glowOutput, InstanceLayer } from '../instance-layer';
import { colorOf, type Tone, WHITE } from '../kits';
import { ONE_FRAME } from '../particles/particle';
import { Pool } from '../pool';

interface StrandPlan {
  /** Its root, and where it reaches: length, heading and height. */
  x: number;
  y: number;
  length: number;
  angle: number;
  height: number;
  width: number;
  life: number;
  color: Tone;
  /**
   * Seconds to wait. The strand holds its place in the pool meanwhile, at a negative age, and
   * isn't drawn.
   */
  delay?: number;
  /**
   * Bends the heading by at most half this many radians, and that much only at the tip: 0.6 gives
   * 0.3.
   */
  curl?: number;
  /**
   * Seconds until it reaches its full length. Age is divided by this, so it must be above 0.
   */
  grow?: number;
  /**
   * Share of the width lost at the tip: 0.8 leaves a fifth, 1 ends in a point.
   */
  taper?: number;
}

const POINTS = 14;
const THINNEST_BOLT = 4;
/** A bolt's dark edge lies outside its nominal width. */
const EDGED_WIDTH = 1.15;
/**
 * Seconds for which a ribbon keeps one set of offsets.
 */
const NEW_JITTER_AFTER = { bolt: 0.05, strand: 0.12 } as const;

/** Three offsets for each point. A ribbon shakes by changing to another set. */
const jitterChance = randomStream(POINTS);
const JITTERS = Array.from({ length: 64 }, () =>
  Float32Array.from({ length: 3 * POINTS }, () => jitterChance() - 0.5),
);

/** One instance is the stretch between two points; it knows their neighbours too, so that stretches meet. */
const VERTEX = /* glsl */ `
attribute vec4 aFrom, aTo, aFromTangent, aToTangent, aColor;
varying float vAcross;
varying vec4 vColor;
void main() {
  vec4 point = position.x < 0.0 ? aFrom : aTo;
  vec3 tangent = (position.x < 0.0 ? aFromTangent : aToTangent).xyz;
  vec3 side = cross(tangent, cameraPosition - point.xyz);
  vAcross = 2.0 * position.y;
  vColor = aColor;
  gl_Position = projectionMatrix * viewMatrix * vec4(point.xyz + side / max(length(side), 0.0001) * point.w * vAcross, 1.0);
}`;

/**
 * Both looks are worked out and `uLight` picks one. From the middle outwards a bolt is near white,
 * then its colour, then that colour cubed and darkened, which keeps a hint of the hue; the
 * outermost eighth fades away.
 */
const FRAGMENT = /* glsl */ `
uniform float uLight;
varying float vAcross;
varying vec4 vColor;
void main() {
  float across = abs(vAcross);
  vec3 strand = vColor.rgb * mix(1.15, 0.3, smoothstep(0.2, 0.9, across));
  vec3 bolt = mix(vColor.rgb, vColor.rgb * vColor.rgb * vColor.rgb * 0.16, smoothstep(0.5, 0.66, across));
  bolt = mix(vec3(1.15), bolt, smoothstep(0.12, 0.34, across));
  float strength = vColor.a * (1.0 - smoothstep(0.88, 1.0, across));
  ${glowOutput('mix(strand, bolt, uLight)', 'strength', 'strength')}
}`;

class Ribbon {
  /** In the scene's axes. A strand ends where it would without its curl. */
  readonly from = new Vector3();
  readonly to = new Vector3();
  /**
   * Points into the shared `JITTERS`, so it may be swapped but its numbers must not be changed.
   */
  offsets = JITTERS[0];
  strand = false;
  color: Color = WHITE;
  age = 0;
  life = 0;
  width = 0;
  jitter = 0;
  roll = 0;
  length = 0;
  angle = 0;
  curl = 0;
  grow = 0;
  taper = 0;
}

/** The ribbon being drawn: x, height, y and width of each point. */
const points = new Float32Array(4 * POINTS);

/**
 * Keeps bolts and strands in one pool and rebuilds their stretches in each update. `span` leaves
 * two ends in shared vectors, `take` copies them into a pooled ribbon, and `update` ages it, lays
 * its points and hands them to the layer. The constructor's `kind` sets the colouring for the
 * whole layer, while a ribbon's `strand` flag only chooses its shape and motion.
 */
export class BoltStrands {
  readonly layer: InstanceLayer;
  readonly pool: Pool<Ribbon>;
  private readonly from = new Vector3();
  private readonly to = new Vector3();

  constructor(capacity: number, kind: 'light' | 'matter') {
    const material = glowMaterial(VERTEX, FRAGMENT, { uLight: { value: Number(kind === 'light') } });
    // `show` writes floats by position, so this order must match its offsets: start, its tangent,
    // end, its tangent, colour.
    const attributes = ['aFrom', 'aFromTangent', 'aTo', 'aToTangent', 'aColor'];
    // 14 points make 13 stretches, so a capacity of 10 ribbons needs 130 instances.
    this.layer = new InstanceLayer(
      new PlaneGeometry(),
      attributes,
      capacity * (POINTS - 1),
      material,
      DRAW_ORDER[kind],
    );
    this.pool = new Pool(capacity, () => new Ribbon());
  }

  /** Names the ends of the next bolt: `span(...).bolt(...)`. */
  span(fromX: number, fromY: number, fromZ: number, toX: number, toY: number, toZ: number): this {
    fitPoint(fromX, fromY);
    // The ground's y becomes the scene's z, and height its y. This must be copied before the
    // second `fitPoint` replaces the result.
    this.from.set(HitFit.outX, fromZ, HitFit.outY);
    fitPoint(toX, toY);
    this.to.set(HitFit.outX, toZ, HitFit.outY);
    return this;
  }

  bolt(width: number, jitter: number, color: Tone, life = ONE_FRAME): void {
    const bolt = this.take(color, life, 0);
    // With no ribbon left in the pool, the bolt is silently dropped.
    if (!bolt) return;
    bolt.strand = false;
    bolt.width = fitWidth(width, THINNEST_BOLT);
    bolt.jitter = fitSize(jitter);
  }

  sway({
    x,
    y,
    length,
    angle,
    height,
    width,
    life,
    color,
    delay = 0,
    curl = 0.6,
    grow = 0.25,
    taper = 0.8,
  }: StrandPlan): void {
    this.span(x, y, 0, x + Math.cos(angle) * length, y + Math.sin(angle) * length, fitHeight(height));
    // Length and heading are measured again between the fitted ends, because fitting may have
    // changed them.
    const dx = this.to.x - this.from.x;
    const dy = this.to.z - this.from.z;
    const strand = this.take(color, life, delay);
    if (strand)
      setFields(strand, {
        strand: true,
        width: fitSize(width),
        length: Math.hypot(dx, dy),
        angle: Math.atan2(dy, dx),
        curl,
        grow,
        taper,
      });
  }

  update(dt: number): void {
    const { pool } = this;
    let stretches = 0;
    for (let index = pool.count - 1; index >= 0; index--) {
      const ribbon = pool.items[index];
      ribbon.age += dt;
      if (ribbon.age < 0) continue;
      // A one-frame ribbon is drawn whatever its age, even if the time step alone has outrun its
      // life.
      if (ribbon.life === ONE_FRAME || ribbon.age < ribbon.life) {
        shake(ribbon, dt);
        // Both functions overwrite the shared `points`, so the stretches must be copied out before
        // the next ribbon is laid.
        const alpha = ribbon.strand ? layStrand(ribbon) : layBolt(ribbon);
        for (let point = 0; point < POINTS - 1; point++) this.show(stretches++, point, ribbon.color, alpha);
      }
      // The negated test also releases a ribbon whose age or life is NaN.
      if (!(ribbon.age < ribbon.life)) pool.release(index);
    }
    this.layer.commit(stretches);
  }

  private take(color: Tone, life: number, delay: number): Ribbon | undefined {
    const ribbon = this.pool.take();
    if (!ribbon) return undefined;
    ribbon.from.copy(this.from);
    ribbon.to.copy(this.to);
    ribbon.color = colorOf(color);
    ribbon.life = life;
    ribbon.age = -delay;
    // Makes the first `shake` choose new offsets instead of keeping those of the ribbon's previous
    // use.
    ribbon.roll = 0;
    return ribbon;
  }

  private show(stretch: number, first: number, color: Color, alpha: number): void {
    const { data, stride } = this.layer;
    for (let end = 0; end < 2; end++) {
      const point = first + end;
      const before = 4 * Math.max(0, point - 1);
      const after = 4 * Math.min(POINTS - 1, point + 1);
      const out = stretch * stride + 8 * end;
      for (let axis = 0; axis < 4; axis++) {
        data[out + axis] = points[4 * point + axis];
        // The tangent runs from the previous point to the next, or from the end point itself where
        // there is no neighbour. Stretches 3 and 4 both get point 5 minus point 3 at point 4, so
        // their edges coincide. The fourth number, a difference of widths, goes unread in the
        // shader.
        data[out + 4 + axis] = points[after + axis] - points[before + axis];
      }
    }
    this.layer.put(stretch, 4, color.r, color.g, color.b, alpha);
  }
}

function shake(ribbon: Ribbon, dt: number): void {
  ribbon.roll -= dt;
  if (ribbon.roll > 0) return;
  ribbon.roll = ribbon.strand ? NEW_JITTER_AFTER.strand : NEW_JITTER_AFTER.bolt;
  ribbon.offsets = JITTERS[Math.floor(random() * JITTERS.length)];
}

/** Fills `points` and gives the alpha. */
function layBolt({ from, to, offsets, age, life, width, jitter }: Ribbon): number {
  const fleeting = life === ONE_FRAME;
  // A lasting bolt starts at 30% of its span and arrives after 0.035 seconds.
  const reach = fleeting ? 1 : Math.min(1, age / 0.05 + 0.3);
  for (let point = 0; point < POINTS; point++) {
    const share = point / (POINTS - 1);
    // 0 at both ends and 1 in the middle: it pins the ends against the jitter and narrows them to
    // 55% of the width.
    const belly = Math.sin(Math.PI * share);
    const sway = belly * jitter;
    points[4 * point] = from.x + (to.x - from.x) * share * reach + 2 * sway * offsets[3 * point];
    points[4 * point + 1] = from.y + (to.y - from.y) * share * reach + 1.6 * sway * offsets[3 * point + 1];
    points[4 * point + 2] = from.z + (to.z - from.z) * share * reach + 2 * sway * offsets[3 * point + 2];
    points[4 * point + 3] = EDGED_WIDTH * width * (0.55 + 0.45 * belly);
  }
  // Fades in over 0.025 seconds and out with the square of its age: halfway through a life of 0.2
  // the alpha is 0.75.
  return fleeting ? 1 : (1 - (age / life) ** 2) * Math.min(1, 40 * age);
}

function layStrand({
  from,
  to,
  offsets,
  age,
  life,
  width,
  length,
  angle,
  curl,
  grow,
  taper,
}: Ribbon): number {
  // Fast at first, then slowing: after half of `grow` it has 75% of its length.
  const growth = 1 - (1 - Math.min(1, age / grow)) ** 2;
  for (let point = 0; point < POINTS; point++) {
    const share = point / (POINTS - 1);
    const out = share * growth;
    // The swing grows with `out`, so the root holds its heading. Adding the angle to the phase
    // keeps strands of different headings out of step.
    const heading = angle + 0.5 * curl * out * Math.sin(4.2 * out + 4 * age + 3 * angle);
    points[4 * point] = from.x + length * out * Math.cos(heading) + 2 * offsets[3 * point];
    // Rises, then droops: for a height of 100 it is about 75 at three quarters of the way and 65
    // at the tip, before the ripple. `from.y` plays no part, as `sway` roots strands at height 0.
    points[4 * point + 1] =
      to.y * (1 - (1 - out) ** 2) * (1 - 0.35 * out * out) + 3 * out * Math.sin(7 * out - 5 * age);
    points[4 * point + 2] = from.z + length * out * Math.sin(heading) + 2 * offsets[3 * point + 2];
    points[4 * point + 3] = width * (1 - share * taper);
  }
  // Opaque until the last 30% of its life: with a life of 2, alpha is 0.5 at 1.7.
  return Math.min(1, (1 - age / life) / 0.3);
}
