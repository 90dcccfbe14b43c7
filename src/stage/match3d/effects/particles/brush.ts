// The words that effects are written in: `vfx.sprite('flare_01', x, y, 30).life(0.2).size(70, 22).tint(hot, mid).go()`.
// A system has one brush and one record, so finish a sprite with `go` before beginning the next.
import { anyAngle, plusMinus, random } from '../chance';
import { colorOf, type Tone, WHITE } from '../kits';
import { blankParticle, ONE_FRAME, type ParticleSpec } from './particle';
import { INKED_FROM_ALPHA } from './shader';
import { atlasIndex, type SpriteName } from './sprites';

interface ParticleSink {
  emitFx(particle: ParticleSpec): void;
  /** The direction on the screen of a heading on the ground, counter-clockwise from the right. */
  screenTurn(heading: number): number;
}

const QUARTER_TURN = Math.PI / 2;
const JUST_UNLINED = INKED_FROM_ALPHA - 0.01;

export class Brush {
  private readonly particle = blankParticle();
  private pointed = false;
  private heading = 0;

  constructor(private readonly sink: ParticleSink) {}

  /** White, upright, at rest, made of light, and there for one frame. */
  begin(sprite: SpriteName, x: number, y: number, z: number): this {
    const { particle } = this;
    particle.sprite = atlasIndex(sprite);
    particle.x = x;
    particle.y = y;
    particle.z = z;
    particle.vx = particle.vy = particle.vz = 0;
    particle.rot =
      particle.spin =
      particle.drag =
      particle.gravity =
      particle.align =
      particle.endOpacity =
        0;
    particle.life = ONE_FRAME;
    particle.startColour = particle.endColour = WHITE;
    particle.startOpacity = 1;
    particle.add = true;
    particle.flat = this.pointed = false;
    return this;
  }

  life(seconds: number): this {
    this.particle.life = seconds;
    return this;
  }

  size(from: number, to = from): this {
    this.particle.startSize = from;
    this.particle.endSize = to;
    return this;
  }

  tint(from: Tone, to = from): this {
    this.particle.startColour = colorOf(from);
    this.particle.endColour = colorOf(to);
    return this;
  }

  alpha(from: number, to = 0): this {
    this.particle.startOpacity = from;
    this.particle.endOpacity = to;
    return this;
  }

  /** Without the dark line of a crisp body, so that several melt into one shape. */
  unlined(): this {
    return this.alpha(JUST_UNLINED);
  }

  /** Matter: it covers what is behind it instead of shining. */
  solid(solid = true): this {
    this.particle.add = !solid;
    return this;
  }

  /** Lies on the ground. */
  flat(): this {
    this.particle.flat = true;
    return this;
  }

  height(z: number): this {
    this.particle.z = z;
    return this;
  }

  /** Starts so far away in that direction. */
  away(angle: number, distance: number): this {
    this.particle.x += Math.cos(angle) * distance;
    this.particle.y += Math.sin(angle) * distance;
    return this;
  }

  /** Starts up to so far off on each ground axis. */
  jitter(reach: number): this {
    this.particle.x += plusMinus(reach);
    this.particle.y += plusMinus(reach);
    return this;
  }

  /** Ground velocities add up. */
  move(vx: number, vy: number): this {
    this.particle.vx += vx;
    this.particle.vy += vy;
    return this;
  }

  toward(angle: number, speed: number): this {
    return this.move(Math.cos(angle) * speed, Math.sin(angle) * speed);
  }

  outward(speed: number): this {
    return this.toward(anyAngle(), speed);
  }

  drift(speed: number): this {
    return this.move(plusMinus(speed), plusMinus(speed));
  }

  rise(speed: number, gravity = 0): this {
    this.particle.vz = speed;
    this.particle.gravity = gravity;
    return this;
  }

  drag(rate: number): this {
    this.particle.drag = rate;
    return this;
  }

  stretch(factor: number): this {
    this.particle.align = factor;
    return this;
  }

  turn(angle: number): this {
    this.particle.rot = angle;
    return this;
  }

  spin(rate: number): this {
    this.particle.spin = rate;
    return this;
  }

  /** Any turn, and a spin of up to `rate` either way. */
  tumble(rate = 0): this {
    return this.turn(6 * random()).spin(rate === 0 ? 0 : plusMinus(rate));
  }

  /** The sprite's top points along a heading on the ground, from wherever the camera looks. `turn` adds to it. */
  point(heading: number): this {
    this.pointed = true;
    this.heading = heading;
    return this;
  }

  go(): void {
    const { particle, sink } = this;
    if (this.pointed)
      particle.rot += (particle.flat ? this.heading : sink.screenTurn(this.heading)) - QUARTER_TURN;
    sink.emitFx(particle);
  }
}
