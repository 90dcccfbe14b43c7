// A small world of particles without a canvas or a loop of its own. What a particle looks like is its `Look`.

import { between } from '../../../game/core/chance';
import { clamp, TAU } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import type { Pen } from '../../../stage/fx2d/canvas';

export interface Look {
  /** In world units, around the particle's own place. `share` is how much of its life is over. */
  draw(pen: Pen, particle: Particle, share: number, world: ParticleWorld): void;
  opacity?(share: number): number;
  /** Share of its speed lost each second, sideways and upright. */
  drag?: readonly [number, number];
  /** Not called for one that is overwritten. */
  onExpiry?(particle: Particle, world: ParticleWorld): void;
}

const AT_REST = { x: 0, y: 0, vx: 0, vy: 0, gravity: 0, spin: 0, life: 1, size: 1, variant: 0, opacity: 1 };

export type Launch = Partial<typeof AT_REST>;
export type Particle = typeof AT_REST & { look: Look | null; age: number; turn: number; phase: number };

const POOL_SIZE = 320;
const LONGEST_STEP = 0.05;
const FADES_FROM = 0.75;

export const roll = (low: number, high: number) => between(Math.random, low, high);

export class ParticleWorld {
  readonly pool = Array.from(
    { length: POOL_SIZE },
    (): Particle => ({ ...AT_REST, look: null, age: 0, turn: 0, phase: 0 }),
  );
  private next = 0;
  private drawnAt: number | undefined;

  constructor(
    readonly isCalm: boolean,
    readonly isLowQuality: boolean,
  ) {}

  /** Fewer particles. */
  get isLite(): boolean {
    return this.isCalm || this.isLowQuality;
  }

  /** Takes the oldest record, live or not. */
  spawn(look: Look, launch: Launch): void {
    setFields(setFields(this.pool[this.next], AT_REST, launch), {
      look,
      age: 0,
      turn: roll(0, TAU),
      phase: roll(0, TAU),
    });
    this.next = (this.next + 1) % POOL_SIZE;
  }

  clear(): void {
    for (const particle of this.pool) particle.look = null;
    this.drawnAt = undefined;
  }

  /** Moves and draws. `scale` is canvas units to a world unit. */
  draw(pen: Pen, scale: number, seconds: number): void {
    this.advance(seconds);
    for (const particle of this.pool) {
      const { look } = particle;
      if (!look) continue;
      const share = particle.age / particle.life;
      pen.save();
      pen.transform(scale, 0, 0, scale, particle.x * scale, particle.y * scale);
      pen.globalAlpha *= particle.opacity * (look.opacity ?? fadeLate)(share);
      look.draw(pen, particle, share, this);
      pen.restore();
    }
  }

  advance(seconds: number): void {
    const step = clamp(seconds - (this.drawnAt ?? seconds), 0, LONGEST_STEP);
    this.drawnAt = seconds;
    for (const particle of this.pool) {
      const { look } = particle;
      if (!look) continue;
      particle.age += step;
      if (particle.age >= particle.life) {
        particle.look = null;
        look.onExpiry?.(particle, this);
        continue;
      }
      move(particle, look, step);
    }
  }
}

export function fadeLate(share: number): number {
  return Math.min(1, (1 - share) / (1 - FADES_FROM));
}

function move(particle: Particle, { drag }: Look, step: number): void {
  particle.vy += particle.gravity * step;
  particle.x += particle.vx * step;
  particle.y += particle.vy * step;
  particle.turn += particle.spin * step;
  if (!drag) return;
  particle.vx *= 1 - drag[0] * step;
  particle.vy *= 1 - drag[1] * step;
}
