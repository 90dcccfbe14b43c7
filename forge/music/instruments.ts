// The orchestra of the soundfont.

export interface Instrument {
  bank: number;
  /**
   * Counted from 0, as in the MIDI message, so the flute is 73 where General MIDI lists print 74.
   */
  program: number;
  /** Bowed and sung notes bloom late: they start this many milliseconds before their beat. */
  earlyMs: number;
  /** Where it sounds like itself. */
  range: readonly [string, string];
  /** Its held notes swell and join. */
  sings?: boolean;
  /** Drum names to keys. */
  keys?: Readonly<Record<string, number>>;
}

/**
 * Taken from the table's own keys, so a part that names an instrument not listed there fails to
 * compile.
 */
export type InstrumentName = keyof typeof INSTRUMENTS;

/**
 * SoundFont files keep their percussion kits in this bank.
 */
export const DRUM_BANK = 128;

/**
 * The satisfies clause checks each entry yet keeps the exact keys; a plain Record annotation would
 * widen InstrumentName to string. The helpers below can be called here because function
 * declarations are hoisted, which constants holding arrow functions would not be.
 */
export const INSTRUMENTS = {
  flute: singing(0, 73, 30, 'C4', 'C7'),
  recorder: singing(0, 74, 14, 'C4', 'D7'),
  ocarina: singing(0, 79, 10, 'A4', 'F6'),
  oboe: singing(0, 68, 60, 'Bb3', 'A6'),
  clarinet: singing(0, 71, 35, 'D3', 'G6'),
  bassoon: singing(0, 70, 25, 'Bb1', 'D5'),
  fiddle: singing(0, 110, 60, 'G3', 'G6'),
  violins: singing(20, 48, 45, 'G3', 'E7'),
  violas: singing(30, 48, 70, 'C3', 'E6'),
  celli: singing(40, 48, 60, 'C2', 'A5'),
  basses: singing(50, 48, 60, 'E1', 'G3'),
  strings: singing(0, 49, 100, 'C2', 'E6'),
  tremolo: singing(0, 44, 45, 'C2', 'E6'),
  horns: singing(0, 60, 50, 'F2', 'G5'),
  trumpet: singing(0, 56, 12, 'F3', 'C6'),
  mutedTrumpet: singing(0, 59, 12, 'F3', 'C6'),
  trombone: singing(0, 57, 35, 'E2', 'A4'),
  tuba: singing(0, 58, 30, 'D1', 'F3'),
  choir: singing(0, 52, 150, 'E2', 'A5'),
  oohs: singing(0, 53, 60, 'E2', 'A5'),
  piano: struck(0, 2, 'A1', 'C7'),
  guitar: struck(24, 6, 'E2', 'B5'),
  harp: struck(46, 2, 'C2', 'G6'),
  dulcimer: struck(15, 2, 'G2', 'G6'),
  pizzicato: struck(45, 35, 'E1', 'C6'),
  acousticBass: struck(32, 12, 'E1', 'G3'),
  timpani: struck(47, 3, 'D2', 'C4'),
  marimba: struck(12, 4, 'C3', 'C7'),
  vibraphone: struck(11, 4, 'F3', 'F6'),
  glockenspiel: struck(9, 4, 'F4', 'C8'),
  celesta: struck(8, 5, 'C4', 'C8'),
  musicBox: struck(10, 4, 'C4', 'C7'),
  orchestraKit: {
    ...struck(48, 4, 'C0', 'C9'),
    bank: DRUM_BANK,
    keys: { snare: 38, crash: 57, tambourine: 54, triangle: 81, sleighBells: 83 },
  },
  taiko: { ...struck(116, 5, 'C0', 'C9'), keys: { low: 43, middle: 50, high: 57 } },
} satisfies Record<string, Instrument>;

/**
 * The range is exactly two note names, lowest first. The proofreader turns them into pitches and
 * reports notes outside them.
 */
function singing(bank: number, program: number, earlyMs: number, ...range: [string, string]): Instrument {
  return { bank, program, earlyMs, range, sings: true };
}

/**
 * The bank is fixed at 0, so the orchestra kit sets its own after the spread. Leaving out sings
 * marks notes that do not swell or join.
 */
function struck(program: number, earlyMs: number, ...range: [string, string]): Instrument {
  return { bank: 0, program, earlyMs, range };
}
