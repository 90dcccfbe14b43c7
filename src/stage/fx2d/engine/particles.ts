// Particles that fly, slow down, fall, swell and fade as their definition says.
import { clamp, TAU } from '../../../game/core/numbers';
import { colourRamp, curve, type Sampler } from './curves';
import { FRAMES, type FrameName } from './frames';
import { freeSprite, sizeTo, takeSprite } from './pools';
import type { EmitterDef, LayerSet, ParticleSystem, Range, Sprite } from './types';

/**
 * Floor for the drawn life. `show` divides the age by the life, so a definition with a life of 0
 * still gets 0.05 seconds instead of a division by zero.
 */
const SHORTEST_LIFE = 0.05;
const USUAL_LIFE = [0.5, 0.8] as const;
const USUAL_SIZE = [20, 30] as const;
const USUAL_SCALE = 1;
/**
 * Pairs of time and value: 0 at birth, full at 0.12 of the life, back to 0 at the end. With a life
 * of 0.5 seconds the peak comes after 0.06 seconds.
 */
const USUAL_ALPHA = [0, 0, 0.12, 1, 1, 0];

/**
 * A definition with its defaults filled in and its curves built. All particles of one definition
 * share it.
 */
interface Compiled {
  frames: readonly FrameName[];
  scale: Sampler;
  alpha: Sampler;
  tint: Sampler | undefined;
  /** What `rate` has left over from the last step. */
  owed: number;
}

interface Particle {
  def: EmitterDef;
  compiled: Compiled;
  sprite: Sprite;
  x: number;
  y: number;
  speedX: number;
  speedY: number;
  age: number;
  life: number;
  size: number;
  spin: number;
}

/**
 * Keyed by the definition object itself: an equal copy is compiled on its own and has its own
 * `owed`. The weak key lets an entry go once nothing else holds its definition.
 */
const compiledDefs = new WeakMap<EmitterDef, Compiled>();

function compile(def: EmitterDef): Compiled {
  let compiled = compiledDefs.get(def);
  if (!compiled) {
    compiled = {
      frames: typeof def.frames === 'string' ? [def.frames] : def.frames,
      scale: curve(def.scale ?? USUAL_SCALE),
      alpha: curve(def.alpha ?? USUAL_ALPHA),
      tint: def.colours === undefined ? undefined : colourRamp(def.colours),
      owed: 0,
    };
    compiledDefs.set(def, compiled);
  }
  return compiled;
}

/**
 * `emit` and `stream` add particles, `update` ages, moves and shows them, and sprites return to
 * the pool when a life ends or on `clear`. The caller supplies `random`, so the same sequence of
 * numbers gives the same particles.
 */
export function particleSystem(layers: LayerSet, budget: number, random: () => number): ParticleSystem {
  const particles: Particle[] = [];

  // A pair [20, 30] with a random 0.25 gives 22.5. A plain number uses up no random number.
  const draw = (range: Range): number =>
    typeof range === 'number' ? range : range[0] + (range[1] - range[0]) * random();

  function spawn(def: EmitterDef, x: number, y: number, emissionAngle: number): Particle {
    const compiled = compile(def);
    // The window lies half to each side: a spread of 1 turns the particle by -0.5 to 0.5 radians.
    // The same angle serves the start radius and the speed.
    const angle = emissionAngle + (def.direction ?? 0) + (random() - 0.5) * (def.spread ?? TAU);
    const radius = draw(def.startRadius ?? 0);
    const speed = draw(def.speed ?? 0);
    const frame = compiled.frames[Math.floor(random() * compiled.frames.length)];
    const layer = def.layer ?? FRAMES[frame][2];
    const sprite = takeSprite(frame, layers[layer], def.blend);
    // Hidden until the first `update`: position and size only reach the sprite in `show`, and
    // before that it would appear at its layer's origin in natural size.
    sprite.alpha = 0;
    sprite.rotation = def.aligned ? 0 : draw(def.rotation ?? [0, TAU]);
    return {
      def,
      compiled,
      sprite,
      x: x + Math.cos(angle) * radius + draw(def.offsetX ?? 0),
      y: y + Math.sin(angle) * radius + draw(def.offsetY ?? 0),
      speedX: Math.cos(angle) * speed,
      speedY: Math.sin(angle) * speed - (def.lift ?? 0),
      age: 0,
      life: Math.max(SHORTEST_LIFE, draw(def.life ?? USUAL_LIFE)),
      size: draw(def.size ?? USUAL_SIZE),
      spin: draw(def.spin ?? 0),
    };
  }

  const system: ParticleSystem = {
    budget,
    get count() {
      return particles.length;
    },
    emit(def, x, y, angle = 0, count = def.count ?? 1) {
      // With a budget of 100 and 95 alive, an emission of 10 adds 5 and the rest is dropped. A
      // budget lowered beneath the number alive makes the difference negative, which counts as 0.
      const room = clamp(system.budget - particles.length, 0, count);
      for (let index = 0; index < room; index++) particles.push(spawn(def, x, y, angle));
    },
    stream(def, x, y, angle, dt) {
      const compiled = compile(def);
      // Carries fractions over, so that slow rates work with short steps: a rate of 30 at 0.016
      // seconds adds 0.48 a step, and the third step reaches 1.44, emits one and keeps 0.44.
      compiled.owed += (def.rate ?? 0) * dt;
      const due = Math.floor(compiled.owed);
      // Taken off even if the budget then refuses the particles, so no backlog bursts out later.
      compiled.owed -= due;
      system.emit(def, x, y, angle, due);
    },
    update(dt) {
      // Runs backwards because a dead particle's place is filled by the last one, which has then
      // already had its step.
      for (let index = particles.length - 1; index >= 0; index--) {
        const particle = particles[index];
        particle.age += dt;
        if (particle.age < particle.life) {
          fly(particle, dt);
          show(particle, dt);
          continue;
        }
        freeSprite(particle.sprite);
        const last = particles.pop();
        // If the dead particle was itself the last, `pop` has already removed it, and writing it
        // back would keep it in the list.
        if (last && last !== particle) particles[index] = last;
      }
    },
    clear() {
      for (const { sprite } of particles) freeSprite(sprite);
      particles.length = 0;
    },
  };
  return system;
}

function fly(particle: Particle, dt: number): void {
  const { drag, gravity = 0 } = particle.def;
  if (drag) {
    // A drag of 3 over 0.1 seconds keeps 0.7 of the speed. The floor of 0 stops a long step from
    // turning the flight around.
    const kept = Math.max(0, 1 - drag * dt);
    particle.speedX *= kept;
    particle.speedY *= kept;
  }
  particle.speedY += gravity * dt;
  particle.x += particle.speedX * dt;
  particle.y += particle.speedY * dt;
}

function show(particle: Particle, dt: number): void {
  const { def, compiled, sprite, speedX, speedY } = particle;
  const share = particle.age / particle.life;
  sizeTo(sprite, particle.size * compiled.scale(share));
  // Follows the present speed, so an aligned particle tips over as gravity bends its path.
  if (def.aligned || def.stretch) sprite.rotation = Math.atan2(speedY, speedX);
  else sprite.rotation += particle.spin * dt;
  // Must come after `sizeTo`, which sets both scales afresh; otherwise the factor would pile up
  // step by step. A stretch of 0.002 at 500 pixels a second doubles the length.
  if (def.stretch) sprite.scale.x *= 1 + Math.hypot(speedX, speedY) * def.stretch;
  sprite.position.set(particle.x, particle.y);
  // `alphaMax` cuts the curve off and doesn't scale it: with 0.5, a value of 0.8 becomes 0.5 while
  // 0.3 stays 0.3.
  sprite.alpha = Math.min(def.alphaMax ?? 1, compiled.alpha(share));
  if (compiled.tint) sprite.tint = compiled.tint(share);
}
