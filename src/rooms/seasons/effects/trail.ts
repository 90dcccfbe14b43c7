// Snow crystals that sink behind a walking creature and settle as puffs.
import { rnd } from '../../../base/ui/chance';
import { chance } from '../../../game/core/chance';
import { lerp } from '../../../game/core/numbers';
import { own } from '../../../game/core/own';
import { stamp } from '../../../stage/fx2d/canvas';
import { SPARKLE } from './gift-pop';
import { type Look, type ParticleWorld, roll } from './particles';
import { crystalFlake, snowPuff, sparkleStar } from './sprites';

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

/** White and crisp at the feet, a crystal turns blue as it sinks, and shrinks to this share of itself. */
const SUNK = 0.7;

/** What a crystal leaves, measured by the crystal. Where a large one came down, it glitters. */
const PUFF_SIZE = 1.6;
const GLITTER = { size: 0.24, pace: 4, lift: 0.08 };

const SETTLED: Look = {
  opacity: (share) => (1 - share) ** 2,
  draw(pen, { size, variant, age, phase }, _share, { isCalm }) {
    stamp(pen, snowPuff(), 0, 0, size / 2);
    if (variant) return;
    const pulse = isCalm ? 0.8 : Math.abs(Math.sin(GLITTER.pace * age + phase));
    stamp(pen, sparkleStar(), 0, -GLITTER.lift * size, GLITTER.size * size * pulse);
  },
};

const CRYSTAL: Look = {
  opacity: (share) => Math.min(1, 6 * share),
  draw(pen, { size, variant, turn, age, phase }, share, { isCalm }) {
    const sway = isCalm ? 0 : Math.sin(3.2 * age + phase);
    const place = [5 * sway, 0, (size / 2) * lerp(1, SUNK, share), turn + 0.25 * sway] as const;
    stamp(pen, crystalFlake(variant, 'old'), ...place);
    pen.globalAlpha *= 1 - share;
    stamp(pen, crystalFlake(variant, 'fresh'), ...place);
  },
  onExpiry: ({ x, y, size, variant }, world) =>
    world.spawn(SETTLED, { x, y, variant, life: roll(1.4, 2), size: PUFF_SIZE * size }),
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

/** Lets what is still in the air come down as far as it otherwise would in so many seconds. */
export function hastenTrail({ pool }: ParticleWorld, seconds: number): void {
  for (const particle of pool) {
    if (particle.look !== CRYSTAL) continue;
    const step = Math.min(seconds, particle.life - particle.age);
    particle.age += step;
    particle.y += step * particle.vy;
  }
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
    size: size * (chance(rnd, 0.3) ? roll(14, 18) : roll(8, 12)),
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
