// Short puffs of dust, embers, seeds and spores: one fixed pool in one draw call. The oldest slot is reused.

import {
  AdditiveBlending,
  BufferAttribute,
  BufferGeometry,
  type Object3D,
  Points,
  ShaderMaterial,
  Vector4,
} from 'three';
import { TAU } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';
import { between, plusMinus, type Random } from '../../../kit3d/geometry';
import type { Triple } from '../../looks';

/**
 * Lowest and highest value for a random draw. In `swell` the pair is a start and an end instead,
 * so it may fall.
 */
type Range = readonly [number, number];

interface MoteRow {
  color: Triple;
  /** Units a second. */
  rise: Range;
  drift: number;
  life: Range;
  size: Range;
  /**
   * Reached halfway through the life, since opacity follows half a sine wave.
   */
  peakAlpha: number;
  /** Upward acceleration. */
  lift: number;
  /** Size factor at birth and at the end. */
  swell: Range;
}

/**
 * `as const satisfies` checks each row and still keeps the exact keys, from which `MoteKind` is
 * made. Despite the negative lifts no kind falls back: the slowest, longest seed starts at 14 and
 * still rises at 2 after 3 seconds.
 */
const MOTE_KINDS = {
  dust: {
    color: [0.78, 0.68, 0.52],
    rise: [14, 38],
    drift: 30,
    life: [1, 1.7],
    size: [26, 52],
    peakAlpha: 0.38,
    lift: 0,
    swell: [0.7, 1.8],
  },
  ember: {
    color: [1, 0.62, 0.22],
    rise: [60, 130],
    drift: 40,
    life: [0.8, 1.5],
    size: [8, 15],
    peakAlpha: 0.95,
    lift: -26,
    swell: [1, 0.6],
  },
  seed: {
    color: [1, 0.98, 0.9],
    rise: [14, 40],
    drift: 46,
    life: [1.8, 3],
    size: [9, 15],
    peakAlpha: 0.85,
    lift: -4,
    swell: [1, 0.6],
  },
  spore: {
    color: [0.5, 1, 0.92],
    rise: [20, 60],
    drift: 18,
    life: [1.6, 2.8],
    size: [8, 15],
    peakAlpha: 0.85,
    lift: 0,
    swell: [1, 0.6],
  },
} as const satisfies Record<string, MoteRow>;

export type MoteKind = keyof typeof MOTE_KINDS;

interface Mote {
  row: MoteRow;
  vx: number;
  vy: number;
  vz: number;
  age: number;
  life: number;
  size: number;
  parked: boolean;
}

/**
 * A single point cannot be switched off within one draw call, so an idle one is put far below the
 * floor.
 */
const PARKED_HEIGHT = -100000;

export class Motes {
  readonly points: Points<BufferGeometry, ShaderMaterial>;
  private readonly motes: Mote[];
  private readonly position: BufferAttribute;
  private readonly size: BufferAttribute;
  private readonly color: BufferAttribute;
  /**
   * The slot that the next mote takes. It runs round the pool, which makes it the oldest one.
   */
  private next = 0;

  constructor(
    parent: Object3D,
    slots: number,
    private readonly rng: Random,
  ) {
    // Age equal to life marks a slot as finished, so a new pool counts no live motes.
    this.motes = Array.from({ length: slots }, () => ({
      row: MOTE_KINDS.dust,
      vx: 0,
      vy: 0,
      vz: 0,
      age: 1,
      life: 1,
      size: 0,
      parked: true,
    }));
    this.position = new BufferAttribute(new Float32Array(slots * 3).fill(PARKED_HEIGHT), 3);
    this.size = new BufferAttribute(new Float32Array(slots), 1);
    this.color = new BufferAttribute(new Float32Array(slots * 4), 4);
    const geometry = new BufferGeometry()
      .setAttribute('position', this.position)
      .setAttribute('aSize', this.size)
      .setAttribute('aCol', this.color);
    this.points = motePoints(geometry);
    parent.add(this.points);
  }

  get live(): number {
    return this.motes.filter((mote) => mote.age < mote.life).length;
  }

  /**
   * Takes slots in a ring, even those still in flight. In a pool of 220 with `next` at 215, a
   * burst of 40 fills 215 to 219 and then 0 to 34. Only `update` uploads the result.
   */
  burst(kind: MoteKind, x: number, y: number, height: number, count: number, radius: number): void {
    const { rng } = this;
    const row: MoteRow = MOTE_KINDS[kind];
    for (let made = 0; made < count; made++) {
      const mote = this.motes[this.next];
      const angle = TAU * rng();
      // The root spreads motes evenly over the disc: a draw of 0.25 lands at half the radius.
      // Without it they would crowd the centre.
      const distance = Math.sqrt(rng()) * radius;
      this.position.setXYZ(
        this.next,
        x + Math.cos(angle) * distance,
        height + 20 * rng(),
        y + Math.sin(angle) * distance * 0.8,
      );
      mote.vx = plusMinus(rng, row.drift);
      mote.vy = between(rng, row.rise[0], row.rise[1]);
      mote.vz = plusMinus(rng, row.drift);
      mote.life = between(rng, row.life[0], row.life[1]);
      mote.size = between(rng, row.size[0], row.size[1]);
      mote.row = row;
      mote.age = 0;
      mote.parked = false;
      this.next = (this.next + 1) % this.motes.length;
    }
  }

  update(dt: number): void {
    let changed = false;
    for (let slot = 0; slot < this.motes.length; slot++) {
      const mote = this.motes[slot];
      if (mote.parked) continue;
      // Set before parking, so that the frame which moves the last mote away still uploads its
      // position. The next update finds all slots parked and hides the points.
      changed = true;
      // A mote parks one update after its age reaches its life. By then its opacity is already
      // practically zero.
      mote.parked = mote.age >= mote.life;
      if (mote.parked) this.position.setY(slot, PARKED_HEIGHT);
      else this.advance(mote, slot, dt);
    }
    this.points.visible = changed;
    this.position.needsUpdate = changed;
    this.size.needsUpdate = changed;
    this.color.needsUpdate = changed;
  }

  private advance(mote: Mote, slot: number, dt: number): void {
    const { position } = this;
    const { color, lift, swell, peakAlpha } = mote.row;
    mote.age += dt;
    mote.vy += lift * dt;
    position.setXYZ(
      slot,
      position.getX(slot) + mote.vx * dt,
      position.getY(slot) + mote.vy * dt,
      position.getZ(slot) + mote.vz * dt,
    );
    // Capped at 1, because the last step can overshoot the life and the sine below would turn
    // negative.
    const spent = Math.min(1, mote.age / mote.life);
    // A dust mote of size 40 grows from 28 to 72.
    this.size.setX(slot, mote.size * (swell[0] + (swell[1] - swell[0]) * spent));
    this.color.setXYZW(slot, color[0], color[1], color[2], Math.sin(Math.PI * spent) * peakAlpha);
  }
}

function motePoints(geometry: BufferGeometry): Points<BufferGeometry, ShaderMaterial> {
  // The 800 holds only until the first draw, when `onBeforeRender` replaces it.
  const uScale = { value: 800 };
  const material = new ShaderMaterial({
    uniforms: { uScale },
    vertexShader: VERTEX,
    fragmentShader: FRAGMENT,
    transparent: true,
    blending: AdditiveBlending,
    depthWrite: false,
  });
  // Culling is off because three.js keeps the bounding sphere it once computed, while these points
  // move constantly.
  const points = setFields(new Points(geometry, material), { frustumCulled: false, renderOrder: 6 });
  const viewport = new Vector4();
  // Pixels for each unit at distance 1, taken from what is being drawn into: right at any pixel ratio.
  points.onBeforeRender = (renderer, _scene, camera) => {
    // `w` is the viewport's height, and element 5 is the cotangent of half the vertical field of
    // view. A height of 1000 at 60 degrees gives about 866.
    uScale.value = (renderer.getCurrentViewport(viewport).w * camera.projectionMatrix.elements[5]) / 2;
  };
  return points;
}

/**
 * Point size shrinks with depth: size 50 at distance 1000 and scale 866 covers about 43 pixels.
 * The floor of 1 on the depth avoids dividing by zero near the camera.
 */
const VERTEX = /* glsl */ `
uniform float uScale;
attribute float aSize;
attribute vec4 aCol;
varying vec4 vCol;

void main() {
  vec4 seen = modelViewMatrix * vec4(position, 1.0);
  vCol = aCol;
  gl_PointSize = clamp(aSize * uScale / max(1.0, -seen.z), 1.0, 90.0);
  gl_Position = projectionMatrix * seen;
}`;

/**
 * Each square point becomes a soft round spot, whose opacity reaches zero at the inscribed circle.
 */
const FRAGMENT = /* glsl */ `
varying vec4 vCol;

void main() {
  float alpha = (1.0 - smoothstep(0.15, 1.0, 2.0 * length(gl_PointCoord - 0.5))) * vCol.a;
  if (alpha < 0.01) discard;
  gl_FragColor = vec4(vCol.rgb * alpha, alpha);
}`;
