// One emblem on the stage, with its shadow, glow, shock ring, rays, burst and sparkles.

import {
  AdditiveBlending,
  Color,
  Group,
  type Material,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  Vector3,
} from 'three';
import { clamp01, TAU, times } from '../../../game/core/numbers';
import type { EmblemTier } from '../protocol/emblems';
import { type BuiltEmblem, buildEmblem } from './build';
import type { EmblemMaterials } from './materials';
import {
  type EmblemMode,
  type EmblemPose,
  FLASH_SEC,
  idlePose,
  OUT_SEC,
  outPose,
  REVEAL_SEC,
  revealPose,
} from './motion';
import { GlintCloud, type Sprites, shockRingMaterial } from './sprites';

const COUNTS = { burst: 200, sparkles: 30 };
/**
 * Seconds the shock ring takes to spread, counted from the flash.
 */
const RING_SEC = 1.15;
const WHITE = new Color('#ffffff');

/**
 * Runs through three modes: idle, out and reveal. A swap plays the old emblem out, builds the next
 * one, reveals it and settles into idle. The owner calls step once a frame, and time counts the
 * seconds since the mode began.
 */
export class EmblemActor {
  readonly slot = new Group();
  mode: EmblemMode = 'idle';
  built: BuiltEmblem;
  private time = 0;
  private nextTier: EmblemTier;
  private hasFlashed = false;
  private readonly turntable = new Group();
  private readonly shadow;
  private readonly glow;
  private readonly rays;
  /**
   * This initialiser already calls quad, which adds to the slot, so the slot has to be declared
   * above it.
   */
  private readonly ring = this.quad(shockRingMaterial(), -0.25);
  private readonly burst: GlintCloud;
  private readonly sparkles: GlintCloud;
  /**
   * A fixed pool, one ember for each point of the burst cloud. An ember is out when its life is 0
   * or less.
   */
  private readonly embers = times(COUNTS.burst, () => ({
    place: new Vector3(),
    speed: new Vector3(),
    life: 0,
  }));
  /**
   * One random seed from 0 to 100 for each sparkle; its pace, moment and size all derive from it,
   * so they stay the same from frame to frame.
   */
  private readonly twinkles = times(COUNTS.sparkles, () => Math.random() * 100);

  constructor(
    public tier: EmblemTier,
    private readonly materials: EmblemMaterials,
    sprites: Sprites,
    private readonly phase = 0,
  ) {
    const flat = { transparent: true, depthWrite: false };
    this.shadow = this.quad(new MeshBasicMaterial({ ...flat, map: sprites.shadow, color: '#000000' }), -0.2);
    this.glow = this.quad(
      new MeshBasicMaterial({ ...flat, map: sprites.glow, blending: AdditiveBlending }),
      -0.5,
    );
    this.rays = this.quad(
      new MeshBasicMaterial({ ...flat, map: sprites.rays, blending: AdditiveBlending }),
      -0.35,
    );
    this.burst = new GlintCloud(COUNTS.burst, sprites.glint);
    this.sparkles = new GlintCloud(COUNTS.sparkles, sprites.glint);
    // The sparkles tilt, rise and grow with the emblem, while the burst stays in the slot and
    // flies free of its turning.
    this.slot.add(this.turntable.add(this.sparkles.points), this.burst.points);
    this.nextTier = tier;
    // Has to come last, because dress colours the glow, the rays, the ring and both clouds.
    this.built = this.dress();
  }

  /**
   * Exchanges the emblem at once, in whatever mode the actor is. The old one is taken off the
   * turntable and disposed of before its successor is built.
   */
  setTier(tier: EmblemTier): void {
    this.built.root.removeFromParent();
    this.built.dispose();
    this.tier = tier;
    this.built = this.dress();
  }

  reveal(): void {
    this.begin('reveal');
    this.hasFlashed = false;
    for (const ember of this.embers) ember.life = 0;
  }

  settle(): void {
    this.begin('idle');
  }

  /**
   * The old emblem stays until the way out is over. Another call before then replaces the next
   * tier and starts the way out again.
   */
  swap(tier: EmblemTier): void {
    this.nextTier = tier;
    this.begin('out');
  }

  /**
   * Time advances first, since it may change the mode and even the emblem; pose, rays and sparkles
   * then all see the same state.
   */
  step(seconds: number, elapsed: number, pixelScale: number): EmblemPose {
    this.advance(seconds);
    const { mode, time } = this;
    const pose =
      mode === 'idle' ? idlePose(elapsed + this.phase, time) : (mode === 'out' ? outPose : revealPose)(time);
    this.stand(pose);
    this.built.tick(elapsed + this.phase);
    this.twinkle(elapsed);
    this.moveEmbers(seconds);
    for (const cloud of [this.burst, this.sparkles]) cloud.upload(pixelScale);
    return pose;
  }

  private begin(mode: EmblemMode): void {
    this.mode = mode;
    this.time = 0;
  }

  private advance(seconds: number): void {
    this.time += seconds;
    if (this.mode === 'out' && this.time >= OUT_SEC) {
      this.setTier(this.nextTier);
      this.reveal();
    }
    if (this.mode !== 'reveal') return;
    // Comes before settling, so that one long frame which passes both moments still flashes.
    if (this.time >= FLASH_SEC && !this.hasFlashed) this.flash();
    if (this.time >= REVEAL_SEC) this.settle();
  }

  private quad<Look extends Material>(material: Look, z: number): Mesh<PlaneGeometry, Look> {
    const quad = new Mesh(new PlaneGeometry(), material);
    quad.position.z = z;
    this.slot.add(quad);
    return quad;
  }

  private dress(): BuiltEmblem {
    const built = buildEmblem(this.tier, this.materials);
    this.turntable.add(built.root);
    this.glow.material.color.set(built.glow);
    this.rays.material.color.set(built.spark);
    this.ring.material.uniforms.uCol.value.set(built.spark).lerp(WHITE, 0.35);
    this.burst.colour.set(built.spark);
    this.sparkles.colour.set(built.spark).lerp(WHITE, 0.5);
    for (let index = 0; index < COUNTS.sparkles; index++) {
      const [angle, radius] = [
        Math.random() * TAU,
        Math.sqrt(Math.random()) * Math.min(built.extent, 1.5) * 0.95,
      ];
      // The first sparkles sit on the design's glints, and the others are scattered just in front
      // of the face.
      const [x, y, z] = built.glints.at(index) ?? [
        Math.cos(angle) * radius,
        Math.sin(angle) * radius * 0.95,
        0.15 + 0.2 * Math.random(),
      ];
      this.sparkles.places.setXYZ(index, x, y, z);
    }
    return built;
  }

  private stand({ pitch, yaw, lift, scale, shadow, glow }: EmblemPose): void {
    const { extent } = this.built;
    // Larger designs shrink, but by less than their size. An extent of 1.25 gives about 0.95 and
    // one of 2.2 about 0.63, so the larger still ends up bigger, at about 1.40 against 1.19.
    const fit = 1.12 / extent ** 0.72;
    this.turntable.rotation.set(pitch, yaw, 0);
    this.turntable.position.y = lift;
    // A scale of exactly 0 would leave a matrix that cannot be inverted.
    this.turntable.scale.setScalar(Math.max(0.0001, scale) * fit);
    this.shadow.material.opacity = shadow * Math.max(0.2, scale);
    this.shadow.position.y = -1.62 * fit * 0.98 - 0.1 * Math.max(0, lift);
    this.shadow.scale.set(2.6 * fit * scale, 0.4 * fit * scale, 1);
    this.glow.scale.setScalar((3 + Math.min(1.2, 0.45 * extent)) * fit * 0.95);
    this.glow.material.opacity = glow * (this.tier === 'rookie' ? 0.2 : 0.42);

    // Runs from 0 at the flash to 1 when the ring is gone. It is negative before the flash and
    // outside a reveal, which hides the ring and turns the rays' opacity to 0.
    const spread = this.mode === 'reveal' ? (this.time - FLASH_SEC) / RING_SEC : -1;
    this.ring.visible = spread >= 0 && spread < 1;
    this.ring.material.uniforms.uT.value = clamp01(spread);
    this.ring.scale.setScalar((2.2 + 3.2 * spread) * fit * 1.3);
    // The rays come up within the first twelfth of the spread and fade exponentially from the
    // start, so they peak at about 0.42.
    this.rays.material.opacity = 0.5 * Math.exp(-2.2 * spread) * clamp01(12 * spread);
    this.rays.scale.setScalar(2.2 + 2 * spread);
    this.rays.rotation.z = 0.35 * this.time;
  }

  private twinkle(elapsed: number): void {
    const { glints, extent } = this.built;
    const isLit = this.mode === 'idle' || this.time > FLASH_SEC;
    for (const [index, seed] of this.twinkles.entries()) {
      // The high power turns a slow wave into short flashes: 0.9 becomes about 0.23 and 0.5 almost
      // nothing. The lower half is cut first, or the even power would light it as well.
      const light = Math.max(0, Math.sin(elapsed * (0.9 + 1.1 * (seed % 1)) + 3 * seed)) ** 14;
      const size = (0.16 + 0.18 * (seed % 0.5)) * (index < glints.length ? 1.6 : 1);
      this.sparkles.alphas.setX(index, isLit ? light : 0);
      this.sparkles.sizes.setX(index, size * Math.min(1.4, 0.6 * extent));
    }
  }

  private flash(): void {
    this.hasFlashed = true;
    for (const [index, ember] of this.embers.entries()) {
      const [angle, speed] = [Math.random() * TAU, 0.6 + 2.6 * Math.random()];
      const [x, y] = [Math.cos(angle), Math.sin(angle)];
      ember.speed.set(x * speed, y * speed * 0.9 + 0.2, (Math.random() - 0.3) * 1.2);
      ember.place.set(x * 0.5, y * 0.5, 0.3);
      ember.life = 0.6 + 1.1 * Math.random();
      this.burst.sizes.setX(index, 0.05 + 0.1 * Math.random());
    }
  }

  private moveEmbers(seconds: number): void {
    // Checked before the embers age, so the frame in which the last one dies still writes its
    // alpha of 0.
    this.burst.points.visible = this.embers.some(({ life }) => life > 0);
    if (!this.burst.points.visible) return;
    for (const [index, ember] of this.embers.entries()) {
      ember.life -= seconds;
      // The exponential makes the drag independent of the frame rate. The downward pull is then
      // taken from y alone.
      ember.speed.multiplyScalar(Math.exp(-1.6 * seconds)).y -= 0.9 * seconds;
      const { x, y, z } = ember.place.addScaledVector(ember.speed, seconds);
      this.burst.places.setXYZ(index, x, y, z);
      // An ember is fully bright until 0.625 seconds of life are left, and then fades evenly.
      this.burst.alphas.setX(index, clamp01(1.6 * ember.life));
    }
  }
}
