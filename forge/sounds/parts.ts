// The vocabulary of the recipes. Each part gives one layer: `thump(230, 68, 0.2, { level: -3, at: 0.1 })`.
import type { ElementId } from '../../src/game/rules/creatures';
import { filter, saturate } from '../audio/filters';
import { inRoom, type Layer, layers, wide } from '../audio/mixing';
import { type Curve, hz, type Stereo, shape, slide, struck, sum, swell } from '../audio/signal';
import { body, ensemble, type Material, noise, type Strike, tone } from '../audio/sources';
import { MATTER } from './matter';

/** Makes the file of one variant. */
export type Recipe = (variant: number) => Stereo;
export type Recipes = Record<string, Recipe>;
type Placing = Omit<Layer, 'of'>;

const ROOMS = {
  close: { size: 0.4, decay: 0.22, dark: 4500, level: -26 },
  field: { size: 0.6, decay: 0.5, dark: 4200, level: -21 },
  hall: { size: 1, decay: 1, dark: 6000, level: -17 },
  valley: { size: 1.6, decay: 1.5, dark: 3200, level: -15 },
};

export function heardIn(room: keyof typeof ROOMS, ...parts: readonly Layer[]): Stereo {
  return inRoom(layers(...parts), ROOMS[room]);
}

/** The first instant of a blow. */
export function snap(colour: number, placing?: Placing): Layer {
  return {
    of: shape(filter(noise(0.04, 'white', colour), 'band', colour, 0.6), struck(0.018, 0.0005)),
    ...placing,
  };
}

/** The weight under a blow. Its first moment is full of overtones, so that phones carry it too. */
export function thump(from: number, to: number, length: number, placing?: Placing): Layer {
  const falling = tone(length * 1.3, slide(from, to, length * 0.4), (time) => 3.2 * Math.exp(-time * 16));
  return { of: saturate(shape(falling, struck(length, 0.002)), 1.8), ...placing };
}

/** Bone and gravel in the middle of the spectrum: what makes a heavy blow hurt. */
export function crunch(colour: number, length: number, placing?: Placing): Layer {
  const gravel = filter(
    noise(length * 1.3, 'pink', colour),
    'band',
    slide(colour, colour * 0.35, length * 0.6),
    0.9,
  );
  return { of: saturate(shape(gravel, struck(length)), 4), ...placing };
}

/** Air, parted by something that is nearest at `peak`. */
export function whoosh(from: number, to: number, peak: number, length: number, placing?: Placing): Layer {
  const air = filter(noise(length, 'pink', from), 'band', slide(from, to, length * 0.8), 1.3);
  return { of: wide(shape(air, swell(peak, length, 1.8)), 0.5), ...placing };
}

/** A soft tone that bends. */
export function bend(
  from: number,
  to: number,
  length: number,
  placing?: Placing,
  brightness: Curve = 0.5,
): Layer {
  return {
    of: shape(tone(length * 1.2, slide(from, to, length * 0.6), brightness), struck(length * 1.3, 0.008)),
    ...placing,
  };
}

export function knock(material: Material, pitch: string | number, strike: Strike & Placing = {}): Layer {
  const hertz = typeof pitch === 'string' ? hz(pitch) : pitch;
  const seconds = Math.min(
    2.4,
    (material === 'wood' || material === 'stone' ? 0.2 : 1.6) * (strike.ring ?? 1),
  );
  return { ...strike, of: body(material, hertz, seconds, { seed: hertz, ...strike }) };
}

/** Notes one after the other, `gap` apart, swaying from side to side. */
export function chimes(
  material: Material,
  notes: string,
  gap: number,
  strike: Strike & Placing = {},
): Layer[] {
  return notes.split(' ').map((note, step) => {
    const placing = { at: (strike.at ?? 0) + step * gap, pan: step % 2 ? 0.25 : -0.25 };
    return knock(material, note, { hard: 0.45, ring: 0.4, ...strike, ...placing });
  });
}

/** An element's matter flying off after a blow. */
export function scatter(element: ElementId, length: number, placing?: Placing): Layer {
  return { of: wide(shape(MATTER[element](length, length * 100), struck(length * 1.2, 0.01))), ...placing };
}

/** An element's matter gathering towards `peak`. */
export function gather(element: ElementId, peak: number, length: number, placing?: Placing): Layer {
  return { of: wide(shape(MATTER[element](length, length * 70), swell(peak, length, 1.4))), ...placing };
}

/** A held brass chord that opens up as it is blown. */
export function horns(notes: string, length: number, placing?: Placing, brightest = 2800): Layer {
  const scooped = (note: string) => ensemble(length + 0.2, slide(hz(note) * 0.97, hz(note), 0.05));
  const breath = (time: number) =>
    Math.min(1, time / 0.03) * Math.min(1, Math.max(0, (length + 0.2 - time) / 0.25)) ** 2;
  const colour = (time: number) => 350 + brightest * breath(time) * (0.55 + 0.45 * Math.exp(-time * 4));
  return {
    of: wide(shape(filter(sum(...notes.split(' ').map(scooped)), 'low', colour, 1.1), breath), 0.4),
    ...placing,
  };
}

/** Energy that climbs from one note to another and peaks at the end. */
export function charge(from: string, to: string, length: number, placing?: Placing): Layer {
  const climbing = ensemble(length + 0.08, slide(hz(from), hz(to), length));
  return {
    of: wide(shape(filter(climbing, 'low', slide(500, 4200, length), 2), swell(length, length + 0.08, 1.5))),
    ...placing,
  };
}

export function drum(pitch: number, placing?: Placing): Layer {
  return {
    of: saturate(body('skin', pitch, 0.7, { hard: 0.7, bend: 1.7, ring: 1.2, seed: pitch }), 1.5),
    ...placing,
  };
}
