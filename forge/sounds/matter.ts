// What the seven elements are made of.
import { lerp } from '../../src/game/core/numbers';
import type { ElementId } from '../../src/game/rules/creatures';
import { filter, ringModulate } from '../audio/filters';
import { drift, hz, type Mono, shape, slide, sum } from '../audio/signal';
import { body, bubbles, cloud, crackle, noise, tone } from '../audio/sources';
import { throughMouth } from '../audio/throat';

const SPLINTER_NOTES = ['A6', 'D7', 'E7', 'G7', 'A7'].map(hz);

export const MATTER: Record<ElementId, (seconds: number, seed: number) => Mono> = {
  /** A flame that flutters, with embers that snap. */
  fire(seconds, seed) {
    const flame = shape(filter(noise(seconds, 'pink', seed), 'band', 620, 0.6), drift(seed, 23, 0.75));
    return sum(flame, shape(crackle(seconds, 70, 1100, 5200, seed), 0.3));
  },
  /** Round drops rising through a soft stream. */
  water(seconds, seed) {
    const course = drift(seed, 14, 0.4);
    const stream = filter(noise(seconds, 'white', seed), 'band', (time) => 1500 * course(time));
    return sum(bubbles(seconds, 40 * seconds + 10, 420, 2600, seed), shape(stream, 0.25));
  },
  /** Leaves brushing past, twigs giving way. */
  nature(seconds, seed) {
    const gusts = drift(seed, 46, 1.1);
    const leaves = shape(filter(noise(seconds, 'white', seed), 'band', 4300), (time) =>
      Math.max(0, gusts(time) - 0.7),
    );
    const twig = (random: () => number) =>
      body('wood', lerp(420, 1300, random()), 0.1, { ring: 0.5, seed: random() * 99 });
    return sum(leaves, shape(cloud(seconds, 9 * seconds + 4, seed, twig), 0.7));
  },
  /** An arc that cannot hold still. */
  storm(seconds, seed) {
    const [hold, wander] = [drift(seed, 38, 1), drift(seed + 5, 60, 0.35)];
    const arc = tone(
      seconds,
      (time) => hz('D3') * wander(time),
      (time) => 2.5 + 2 * hold(time),
      7.03,
    );
    const gated = shape(arc, (time) => (hold(time) > 0.9 ? 1 : 0.12));
    return sum(filter(gated, 'band', 2400, 0.5), crackle(seconds, 240, 2400, 9000, seed));
  },
  /** Stones knocking together over a low grind. */
  earth(seconds, seed) {
    const stone = (random: () => number) =>
      body('stone', lerp(210, 900, random() ** 2), 0.14, { seed: random() * 99 });
    const grind = shape(filter(noise(seconds, 'brown', seed), 'band', 170, 0.8), drift(seed, 29, 0.8));
    return sum(shape(cloud(seconds, 26 * seconds + 6, seed, stone), 0.4), grind);
  },
  /** A whisper without a mouth, over two low tones that beat against each other. */
  shadow(seconds, seed) {
    const whisper = throughMouth(
      ringModulate(noise(seconds, 'pink', seed), hz('D2'), 0.8),
      ['oo', 'ah', 'oo'],
      1.1,
      9,
    );
    return sum(
      shape(whisper, 7),
      shape(tone(seconds, hz('D3'), 1.2), 0.2),
      shape(tone(seconds, hz('Eb3'), 1.2), 0.16),
    );
  },
  /** Splinters of glass in thin, cold air. */
  ice(seconds, seed) {
    function splinter(random: () => number): Mono {
      const pitch = SPLINTER_NOTES[Math.floor(random() * SPLINTER_NOTES.length)];
      return body('glass', pitch, 0.25, { hard: 0.7, ring: 0.25, seed: random() * 99 });
    }
    const air = filter(noise(seconds, 'white', seed), 'band', slide(7200, 5200, seconds), 2.2);
    return sum(cloud(seconds, 20 * seconds + 6, seed, splinter), shape(air, 0.4));
  },
};
