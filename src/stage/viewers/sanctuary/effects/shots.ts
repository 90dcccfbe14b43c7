// What happens once: bursts of sparks or dust, and the happy jump of a building.
import { Color, type Mesh, Vector3 } from 'three';
import { clamp01, lerp, TAU } from '../../../../game/core/numbers';
import type { Air } from './air';

interface Shot {
  seconds: number;
  /** `progress` runs from 0 to 1, and reaches 1 in the last call. */
  play(progress: number, air: Air): void;
}

export interface Burst {
  at: Vector3;
  colors: readonly number[];
  count: number;
  /** In world units, like the spread. */
  size: number;
  spread: number;
  /** Dust instead of light. */
  isSoft?: boolean;
}

const BURST_SECONDS = 1.2;
const POP_SECONDS = 0.7;
const POP = 0.12;
const GRAVITY = 0.9;

/**
 * The random flights are drawn once, so each spark keeps its path over the frames. `colors` needs
 * at least one entry, as the tones are dealt out in turn by index.
 */
export function burstShot({ at, colors, count, size, spread, isSoft }: Burst): Shot {
  const tones = colors.map((color) => new Color(color));
  const flights = Array.from({ length: count }, () => {
    const angle = Math.random() * TAU;
    const speed = lerp(0.4, 1.2, Math.random());
    return new Vector3(Math.cos(angle) * speed, lerp(0.6, 1.6, Math.random()), Math.sin(angle) * speed);
  });
  return {
    seconds: BURST_SECONDS,
    // The position follows from progress alone. A spark with y of 1 peaks at progress 0.56, 0.28
    // spreads up, and ends at 0.1. Alpha reaches 0 at the end, where the pool skips the points.
    play: (progress, { glow, soft }) => {
      const pool = isSoft ? soft : glow;
      const grown = isSoft ? size * (1 + progress) : size;
      const alpha = (isSoft ? 0.7 : 1) * (1 - progress);
      for (const [index, { x, y, z }] of flights.entries())
        pool.add(
          at.x + x * progress * spread,
          at.y + (y * progress - GRAVITY * progress * progress) * spread,
          at.z + z * progress * spread,
          tones[index % tones.length],
          grown,
          alpha,
        );
    },
  };
}

/**
 * Takes the x scale as the size for all three axes, so the mesh must be at rest and evenly scaled.
 * Three fading half waves stretch, squash and stretch it: at progress 1/6 it is 1.1 times as tall
 * and 0.95 as wide. Progress 1 restores the size.
 */
export function popShot(mesh: Mesh): Shot {
  const size = mesh.scale.x;
  return {
    seconds: POP_SECONDS,
    play: (progress) => {
      const stretch = Math.sin(3 * Math.PI * progress) * (1 - progress) * POP;
      mesh.scale.set(size * (1 - stretch / 2), size * (1 + stretch), size * (1 - stretch / 2));
    },
  };
}

/** Plays shots side by side; each one's end is drawn too. */
export class ShotList {
  private running: { shot: Shot; elapsed: number }[] = [];

  get isEmpty(): boolean {
    return this.running.length === 0;
  }

  add(shot: Shot): void {
    this.running.push({ shot, elapsed: 0 });
  }

  step(dt: number, air: Air): void {
    for (const entry of this.running) {
      entry.elapsed += dt;
      // Clamped, so a frame longer than the rest of the shot still plays progress 1; the entry is
      // removed just afterwards.
      entry.shot.play(clamp01(entry.elapsed / entry.shot.seconds), air);
    }
    this.running = this.running.filter(({ shot, elapsed }) => elapsed < shot.seconds);
  }
}
