// A second of drama around every super: the screen's edges darken, a flash, rings, lines of speed, and
// sparks that fly out over everything.
import { Container } from 'pixi.js';
import type { Lifetime } from '../../../base/platform/lifetime';
import { clamp } from '../../../game/core/numbers';
import { randomStream } from '../../../game/core/rng';
import { artReady, type ParticleSystem, type Point, particleSystem } from '../engine';
import type { SuperKit } from '../player';
import { type EffectHost, runEffect, startEffect } from '../player/host';
import { dramaParticles } from './particles';
import { flares, flash, rings, type Screen, speedLines, vignette } from './screen';

/**
 * Builds one full-screen effect under a single root and hands it to the host's effect runner. One
 * clock drives it: advance fires the bursts that have come due and moves the particles, while draw
 * sets the screen drawings from the time alone. Without the art the drawings still run, but no
 * particles do. With `hold` the drama is wound forward to that moment before it is shown and then
 * stays there.
 */
const DRAMA_SECONDS = 1;

/**
 * At stage 2 the bursts ask for 65, 42, 38 and 23 particles, 168 together, so there the budget of
 * 150 does limit them. Stages 0 and 1 ask for 88 and 124 and stay below theirs.
 */
const BUDGET = { plain: 110, evolved: 150 };
const COUNT_FACTOR = [1, 1.4, 1.9] as const;
const LIGHT_COUNT = 0.55;
const HELD_STEP = 1 / 60;
/** The screen's shorter side at which particles fly at their plain speed. */
const PLAIN_SIDE = 480;

interface DramaOptions {
  caster: Readonly<Point>;
  kit: SuperKit;
  parent?: Container;
  /** Of evolution, from 0 to 2. */
  stage?: number;
  /** Half as strong and without lines of speed, for specials. */
  isLight?: boolean;
  /** Stays frozen at this moment. */
  hold?: number;
  seed?: number;
}

/** Covers the host. A drama that fails is reported and leaves the super as it is. */
export function fireDrama(host: EffectHost, options: DramaOptions): void {
  startEffect('fx2d.drama', (root, lifetime) => startDrama(root, lifetime, host, options));
}

function startDrama(root: Container, lifetime: Lifetime, host: EffectHost, options: DramaOptions): void {
  const { caster, kit, parent = host.stage, isLight = false, hold } = options;
  const { width, height } = host;
  // Clamping doesn't round, and the stage is an index into COUNT_FACTOR and the table of speed
  // lines, so it has to be a whole number.
  const stage = clamp(options.stage ?? 0, 0, 2);
  // The speed lines draw from this stream before the particles do, so changing the order of the
  // calls changes the picture a seed gives.
  const random = randomStream(options.seed ?? Math.random() * 2 ** 32);
  const screen: Screen = { width, height, caster, kit, stage, isLight, random, lifetime };

  const normal = new Container();
  const add = new Container();
  // The order from here on is the stacking order: the vignette lies lowest, then normal particles,
  // flash, rings and lines, with the additive layer on top.
  const drawings = [vignette(root, screen)];
  root.addChild(normal);
  drawings.push(flash(root, screen), rings(root, screen), speedLines(root, screen));
  root.addChild(add);
  drawings.push(flares(add, screen));

  const budget = stage > 0 ? BUDGET.evolved : BUDGET.plain;
  const particles = artReady() ? particleSystem({ normal, add, top: add }, budget, random) : undefined;
  if (particles) lifetime.add(() => particles.clear());
  let due = particles ? emissions(particles, screen) : [];

  let time = 0;
  const advance = (dt: number) => {
    time += dt;
    // Work runs once its time is reached, even if a long step jumps past it, and then leaves the
    // list so that it can't run twice.
    for (const { work } of due.filter(({ at }) => at <= time)) work();
    due = due.filter(({ at }) => at > time);
    particles?.update(dt);
  };
  const draw = () => {
    for (const drawAt of drawings) drawAt(time);
  };
  // A step of no length, which fires the bursts due at 0 before the first picture.
  advance(0);
  while (hold !== undefined && time < hold) advance(Math.min(HELD_STEP, hold - time));
  draw();
  parent.addChild(root);
  runEffect(host, {
    root,
    lifetime,
    isDrama: true,
    step(dt) {
      // A held drama never ends by its clock.
      if (hold !== undefined) return true;
      advance(dt);
      draw();
      return time < DRAMA_SECONDS;
    },
  });
}

function emissions(particles: ParticleSystem, screen: Screen): { at: number; work(): void }[] {
  const { width, height, caster, kit, stage, isLight, random } = screen;
  // A shorter side of 720 or more gives 1.5, and one below 288 gives 0.6.
  const defs = dramaParticles(kit, clamp(Math.min(width, height) / PLAIN_SIDE, 0.6, 1.5));
  const many = (count: number) => Math.round(count * COUNT_FACTOR[stage] * (isLight ? LIGHT_COUNT : 1));
  return [
    {
      at: 0,
      work() {
        particles.emit(defs.sparks, caster.x, caster.y, 0, many(34));
        particles.emit(defs.embers, caster.x, caster.y, 0, many(22));
      },
    },
    {
      at: 0.14,
      work() {
        // Emitted one by one, because each mote gets its own place on the screen.
        for (let index = many(20); index > 0; index--)
          particles.emit(defs.motes, random() * width, random() * height);
      },
    },
    { at: 0.22, work: () => particles.emit(defs.sparks, caster.x, caster.y, 0, many(12)) },
  ];
}
