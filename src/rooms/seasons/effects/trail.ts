// Snow crystals that sink behind a walking creature and glitter where they came down.
import { chance } from '../../../game/core/chance';
import { fract, lerp, smoothstep } from '../../../game/core/numbers';
import { own } from '../../../game/core/own';
import { stamp } from '../../../stage/fx2d/canvas';
import { SPARKLE } from './gift-pop';
import { type Look, type ParticleWorld, roll } from './particles';
import { crystalFlake, sparkleStar } from './sprites';

interface Walker {
  x: number;
  y: number;
  radius: number;
  /** From its middle down to its feet. */
  footOffset: number;
  type: string;
}

/**
 * `gap` is the way walked between two crystals; every `glint`-th has a sparkle. `opacity` is the whole trail's: it is
 * drawn as one layer, or crystals would show through each other.
 */
const FAINT = { gap: 18, opacity: 0.45, size: 1.1, glint: 0, strength: 'faint' } as const;
const VERY_FAINT = { gap: 26, opacity: 0.3, size: 1, glint: 0, strength: 'veryFaint' } as const;
const BRIGHT = { gap: 7, opacity: 0.95, size: 1.5, glint: 3, strength: 'bright' } as const;
const STYLES = { ice: BRIGHT, fire: VERY_FAINT, water: VERY_FAINT };
const MOST_AT_ONCE = 4;
const JUMP_RADII = 4;

/**
 * When a crystal is seen, in shares of its life: it appears clear of the creature and melts into the snow on the
 * ground. On its way it is whirled up and blown aside by at most so much, in world units.
 */
const DRIFT = { appears: [0.1, 0.34], melts: [0.78, 1], up: 12, aside: 18 } as const;
/** Some are far, and small. */
const FLAKE_SIZE = { least: 0.42, most: 0.7 } as const;
/** Where one came down, it glitters for a while. Measured by the flake. */
const GLITTER = { size: 0.42, pace: 4 };

const SETTLED: Look = {
  opacity: (share) => (1 - share) ** 2,
  draw(pen, { size, age, phase }, _share, { isCalm }) {
    const pulse = isCalm ? 0.8 : Math.abs(Math.sin(GLITTER.pace * age + phase));
    stamp(pen, sparkleStar(), 0, 0, (GLITTER.size * size * pulse) / 2);
  },
};

const CRYSTAL: Look = {
  opacity: (share) =>
    smoothstep(...DRIFT.appears, share) * (1 - smoothstep(...DRIFT.melts, share)) * (1 - 0.4 * share),
  draw(pen, { size, variant, turn, age, phase }, share, { isCalm }) {
    const sway = isCalm ? 0 : Math.sin(3.2 * age + phase);
    const nearness = fract(7 * phase);
    const up = isCalm ? 0 : DRIFT.up * nearness * Math.sin(Math.PI * share);
    const aside = isCalm ? 0 : 5 * sway + DRIFT.aside * share * Math.cos(5 * phase);
    const half = (size / 2) * lerp(FLAKE_SIZE.least, FLAKE_SIZE.most, nearness);
    stamp(pen, crystalFlake(variant), aside, -up, half, turn + 0.25 * sway);
  },
  onExpiry: ({ x, y, size }, world) => world.spawn(SETTLED, { x, y, life: roll(1.4, 2), size: 1.6 * size }),
};

export function trailStyle(type: string) {
  return own(STYLES, type) ?? FAINT;
}

/** Call what it gives at every frame. A jump starts the trail anew. */
export function newTrail(world: ParticleWorld): (walker: Walker) => void {
  let last: Walker | undefined;
  let walked = 0;
  let dropped = 0;
  return (walker) => {
    const way = last ? Math.hypot(walker.x - last.x, walker.y - last.y) : Number.POSITIVE_INFINITY;
    const gap = trailStyle(walker.type).gap * (world.isLite ? 2 : 1);
    last = walker;
    walked = way > JUMP_RADII * walker.radius ? 0 : walked + way;
    for (let count = 0; count < MOST_AT_ONCE && walked >= gap; count++) {
      walked -= gap;
      dropped += 1;
      dropCrystal(world, walker, dropped);
    }
    if (walked > gap) walked = 0;
  };
}

function dropCrystal(world: ParticleWorld, walker: Walker, number: number): void {
  const { size, glint } = trailStyle(walker.type);
  const x = walker.x + roll(-0.7, 0.7) * walker.radius;
  const ground = walker.y + walker.footOffset * roll(0.85, 1.05);
  const life = roll(1.1, 1.6);
  const height = world.isCalm ? 0 : roll(0.9, 1.7) * walker.radius;
  world.spawn(CRYSTAL, {
    x,
    y: ground - height,
    vy: height / life,
    life,
    variant: number % 3,
    size: size * (chance(Math.random, 0.3) ? roll(14, 18) : roll(8, 12)),
    spin: world.isCalm ? 0 : roll(-1.2, 1.2),
  });
  if (!glint || world.isLowQuality || number % glint) return;
  const place = { x: x + roll(-6, 6), y: ground - height * roll(0.3, 1) };
  world.spawn(SPARKLE, {
    ...place,
    vy: (0.6 * height) / life,
    life: roll(0.6, 0.9),
    size: roll(10, 15),
  });
}
