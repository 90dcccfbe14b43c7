// The script time and the garbage of the battle effects in a frame, with ten fighters who all fire at each other.
// No objects are made in a frame without events; the bytes are numbers that the engine boxes between calls.
import { setFields } from '../src/game/core/records';
import { SPECIES_IDS } from '../src/game/rules/creatures';
import { ORIGIN, range, STURDY } from '../src/game/sim/testing/range';
import { EffectsDriver } from '../src/stage/match3d/effects/testing/effects-driver';
import { printFigure, printTiming, summarize } from './measure';

/**
 * Puts ten fighters in a ring, each aiming at its centre and firing, and measures what drawing the
 * effects takes in a frame: time, heap bytes and particles. Groups follow one another until each
 * species has had a turn, once without supers and once with them. The simulation runs before the
 * clock starts, so its cost stays out of the samples.
 */
const FIGHTERS = 10;
const RING = 230;
const FRAMES = { warm: 400, timed: 600, betweenSupers: 60 } as const;
const BUDGET_MS = 2;

export async function run(): Promise<void> {
  for (const supers of [false, true]) {
    // Rounded up, and brawl wraps round the list to fill the last group: 24 species would make 3
    // groups, the last with species 20 to 23 and then 0 to 5.
    const samples = Array.from({ length: Math.ceil(SPECIES_IDS.length / FIGHTERS) }, (_, group) =>
      brawl(group, supers),
    ).flat();
    printTiming(
      `ten fighters firing${supers ? ', a super a second' : ''}`,
      samples.map(({ ms }) => ms),
      BUDGET_MS,
    );
    printFigure('  particles, median', summarize(samples.map(({ particles }) => particles)).median);
    printFigure('  bytes taken from the heap, median', summarize(samples.map(({ bytes }) => bytes)).median);
  }
}

function brawl(group: number, supers: boolean) {
  const players = Array.from({ length: FIGHTERS }, (_, slot) => ({
    sp: SPECIES_IDS[(group * FIGHTERS + slot) % SPECIES_IDS.length],
    lvl: 8,
    stage: 2,
  }));
  const { state } = range(
    players[0].sp,
    players.slice(1).map(() => [0, 0]),
    { players, superRedesign: true },
  );
  const angles = players.map((_, slot) => (2 * Math.PI * slot) / FIGHTERS);
  const inputs = angles.map((angle) => ({
    aim: angle + Math.PI,
    manualAim: true,
    fire: true,
    super: supers,
  }));
  const driver = new EffectsDriver(state);
  const samples = [];
  for (let frame = 0; frame < FRAMES.warm + FRAMES.timed; frame++) {
    for (const [slot, fighter] of state.fighters.entries()) {
      // The fighters are charged in turn, 60 frames apart, in a cycle of 600: slot 3 at frames 180
      // and 780. These frames are all even, so the reset below does not skip them.
      const charged = supers && frame % (FIGHTERS * FRAMES.betweenSupers) === slot * FRAMES.betweenSupers;
      const place = {
        x: ORIGIN.x + RING * Math.cos(angles[slot]),
        y: ORIGIN.y + RING * Math.sin(angles[slot]),
      };
      // Place, health and ammunition are restored every second frame, so that the ring holds and
      // the firing goes on.
      if (frame % 2 === 0)
        setFields(fighter, place, {
          hp: STURDY,
          max: STURDY,
          ammo: fighter.ammoMax,
          superReady: charged,
          superCharge: charged ? fighter.superMax : 0,
        });
    }
    const events = driver.simulate(inputs);
    // The heap is read outside the timed stretch. A garbage collection during the drawing can make
    // the difference negative.
    const heap = process.memoryUsage().heapUsed;
    const start = performance.now();
    driver.draw(events);
    const ms = performance.now() - start;
    const bytes = process.memoryUsage().heapUsed - heap;
    // The first 400 frames are drawn but not recorded; the 600 after them hold one full cycle of
    // supers.
    if (frame >= FRAMES.warm)
      samples.push({ ms, bytes, particles: driver.vfx.buffers.reduce((sum, { count }) => sum + count, 0) });
  }
  driver.dispose();
  return samples;
}
