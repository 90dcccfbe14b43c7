// A fixed number of sprites in one draw call. They are kept in the order of their birth, so that layers stay put.
import { type Frustum, PlaneGeometry, Sphere, type Texture } from 'three';
import { glowMaterial, InstanceLayer } from '../instance-layer';
import { BODY_SEEDS, ONE_FRAME, type ParticleSpec } from './particle';
import { PARTICLE_ATTRIBUTES, PARTICLE_FRAGMENT, PARTICLE_VERTEX } from './shader';
import { CELL_KINDS, KINDS_OF_CELLS } from './sprites';

interface BufferKind {
  capacity: number;
  shines: boolean;
  flat: boolean;
  order: number;
}

// Where things lie in a particle's record. Vectors are in the scene's axes: x, height, y.
const PLACE = 0;
const VELOCITY = 3;
const AGE = 6;
const LIFE = 7;
const SIZES = 8;
const TURN = 10;
const SPIN = 11;
const DRAG = 12;
const GRAVITY = 13;
const START_COLOR = 14;
const END_COLOR = 17;
const ALPHAS = 20;
const CELL = 22;
const ALIGN = 23;
const SEED = 24;
const RECORD = 25;

/** Room beyond the capacity that only one-frame sprites may take. */
const SHOT_RESERVE = 600;
const CULL_MARGIN = 40;
const BOUNCE = -0.3;
const FADE_IN_RATE = 12;
/** A crisp sprite at least this opaque breaks up from this share of its life on; a fainter one just fades. */
const BREAK_UP = { leastAlpha: 0.3, from: 0.45 } as const;
/**
 * From this share of its life on a puff or a flame closes in on itself, instead of fading over what lies under it.
 */
const SHRINKS_FROM = 0.55;
const GOLDEN_STEP = 0.618034;

const reach = new Sphere();

export class ParticleBuffer {
  readonly layer: InstanceLayer;
  readonly capacity: number;
  /** The ceiling at the current quality; with `priority` it is the capacity. */
  limit: number;
  priority = false;
  count = 0;
  /** Particles refused so far for lack of room. */
  full = 0;
  view: Frustum | undefined;
  /** Rims since the last update. */
  private rims = 0;
  private readonly records: Float32Array;
  private seed = 0;

  constructor({ capacity, shines, flat, order }: BufferKind, atlas: Texture) {
    const uniforms = {
      uAtlas: { value: atlas },
      uLight: { value: Number(shines) },
      uFlat: { value: Number(flat) },
    };
    const material = glowMaterial(PARTICLE_VERTEX, PARTICLE_FRAGMENT, uniforms);
    this.layer = new InstanceLayer(
      new PlaneGeometry(),
      PARTICLE_ATTRIBUTES,
      capacity + SHOT_RESERVE,
      material,
      order,
    );
    this.records = new Float32Array(this.layer.capacity * RECORD);
    this.capacity = this.limit = capacity;
  }

  /** False only when there was no room. */
  emitFx(particle: ParticleSpec): boolean {
    const ceiling =
      particle.life === ONE_FRAME ? this.layer.capacity : this.priority ? this.capacity : this.limit;
    if (this.count >= ceiling) {
      this.full++;
      return false;
    }
    if (this.mayBeSeen(particle)) this.write(particle, this.count++ * RECORD);
    return true;
  }

  /** The red rim of a foe's body. All rims lie under all bodies, so that one line runs round what belongs together. */
  emitRim(particle: ParticleSpec): void {
    if (this.count >= this.layer.capacity || !this.mayBeSeen(particle)) return;
    const at = this.count++ * RECORD;
    this.write(particle, at);
    this.records[at + SEED] = BODY_SEEDS.rim;
    this.rims++;
  }

  update(dt: number): void {
    const { records } = this;
    let kept = 0;
    let rim = 0;
    let body = this.rims;
    this.rims = 0;
    for (let at = 0; at < this.count * RECORD; at += RECORD) {
      const fleeting = records[at + LIFE] === ONE_FRAME;
      records[at + AGE] += dt;
      if (!fleeting && !(records[at + AGE] < records[at + LIFE])) continue;
      const place = kept * RECORD;
      if (place !== at) records.copyWithin(place, at, at + RECORD);
      if (!fleeting) this.advance(place, dt);
      kept++;
      this.show(place, records[place + SEED] === BODY_SEEDS.rim ? rim++ : body++, fleeting);
      if (fleeting) records[place + LIFE] = 0;
    }
    this.count = kept;
    this.layer.commit(kept);
  }

  private mayBeSeen({ x, y, z, vx, vy, vz, life, drag, startSize, endSize, align }: ParticleSpec): boolean {
    if (!this.view) return true;
    const travel = Math.max(0, drag > 0 ? Math.min(life, 1 / drag) : life);
    reach.center.set(x, z, y);
    reach.radius =
      CULL_MARGIN +
      Math.sqrt(vx * vx + vy * vy + vz * vz) * travel +
      0.5 * Math.max(startSize, endSize) * (1 + align);
    return this.view.intersectsSphere(reach);
  }

  private write(particle: ParticleSpec, at: number): void {
    const { records } = this;
    this.seed = (this.seed + GOLDEN_STEP) % 1;
    records[at + PLACE] = particle.x;
    records[at + PLACE + 1] = particle.z;
    records[at + PLACE + 2] = particle.y;
    records[at + VELOCITY] = particle.vx;
    records[at + VELOCITY + 1] = particle.vz;
    records[at + VELOCITY + 2] = particle.vy;
    records[at + AGE] = 0;
    records[at + LIFE] = particle.life;
    records[at + SIZES] = particle.startSize;
    records[at + SIZES + 1] = particle.endSize;
    records[at + TURN] = particle.rot;
    records[at + SPIN] = particle.spin;
    records[at + DRAG] = particle.drag;
    records[at + GRAVITY] = particle.gravity;
    particle.startColour.toArray(records, at + START_COLOR);
    particle.endColour.toArray(records, at + END_COLOR);
    records[at + ALPHAS] = particle.startOpacity;
    records[at + ALPHAS + 1] = particle.endOpacity;
    records[at + CELL] = particle.sprite;
    records[at + ALIGN] = particle.align;
    records[at + SEED] = particle.life === ONE_FRAME ? BODY_SEEDS.body : this.seed;
  }

  private advance(at: number, dt: number): void {
    const { records } = this;
    const kept = records[at + DRAG] === 0 ? 1 : Math.exp(-records[at + DRAG] * dt);
    records[at + VELOCITY] *= kept;
    records[at + VELOCITY + 1] = records[at + VELOCITY + 1] * kept - records[at + GRAVITY] * dt;
    records[at + VELOCITY + 2] *= kept;
    for (let axis = 0; axis < 3; axis++) records[at + PLACE + axis] += records[at + VELOCITY + axis] * dt;
    if (records[at + PLACE + 1] < 0) {
      records[at + PLACE + 1] = 0;
      records[at + VELOCITY + 1] *= BOUNCE;
    }
    records[at + TURN] += records[at + SPIN] * dt;
  }

  /** Writes the instance: place and size, colour and alpha, velocity and stretch, then the sprite's own four. */
  private show(at: number, instance: number, fleeting: boolean): void {
    const { records } = this;
    const { data, stride } = this.layer;
    const out = instance * stride;
    const past = fleeting ? 0 : records[at + AGE] / records[at + LIFE];
    for (let axis = 0; axis < 3; axis++) {
      const start = records[at + START_COLOR + axis];
      data[out + axis] = records[at + PLACE + axis];
      data[out + 4 + axis] = start + (records[at + END_COLOR + axis] - start) * past;
      data[out + 8 + axis] = records[at + VELOCITY + axis];
    }
    // What grows does so at once, which gives a blow its snap.
    const growth = records[at + SIZES + 1] - records[at + SIZES];
    data[out + 3] = records[at + SIZES] + growth * (growth > 0 ? past * (2 - past) : past);

    const startAlpha = records[at + ALPHAS];
    const endAlpha = records[at + ALPHAS + 1];
    const kind = KINDS_OF_CELLS[records[at + CELL]];
    const breaks = kind === CELL_KINDS.crisp && endAlpha === 0 && startAlpha >= BREAK_UP.leastAlpha;
    const closes = kind === CELL_KINDS.puff || kind === CELL_KINDS.flame;
    const shrinks = closes && endAlpha === 0 && !fleeting;
    if (shrinks) data[out + 3] *= 1 - (Math.max(0, past - SHRINKS_FROM) / (1 - SHRINKS_FROM)) ** 2;
    const faded = breaks || shrinks ? 0 : past;
    const fadeIn = fleeting ? 1 : Math.min(1, FADE_IN_RATE * past);
    data[out + 7] = (startAlpha + (endAlpha - startAlpha) * faded) * fadeIn;
    data[out + 11] = records[at + ALIGN];
    data[out + 12] = records[at + CELL] + kind;
    data[out + 13] = records[at + TURN];
    data[out + 14] = breaks ? Math.max(0, (past - BREAK_UP.from) / (1 - BREAK_UP.from)) : 0;
    data[out + 15] = records[at + SEED];
  }
}
