// The timing of an evolution, in milliseconds from its start. The screen, the haptics, the 3D view and
// the score all follow this one table.
import { own } from '../../../game/core/own';

/**
 * Holds one table of moments for each mode and derives from them whatever must stay in step.
 * `timeline` hands out a table, while `heartbeats` and `arpeggio` get their times from
 * `quickeningBeats`, and `cues` joins those beats with the fixed moments of the table. The beats
 * belong to the `wow` build-up. A mode name that is not known gets the classic timing and cue.
 */
export type EvolveMode = keyof typeof TL;
export type EvolveTimeline = typeof WOW;

interface EvolveCue {
  t: number;
  kind:
    | 'drone'
    | 'riser'
    | 'heartbeat'
    | 'arp'
    | 'silence'
    | 'impact'
    | 'sting'
    | 'whoosh'
    | 'ticks'
    | 'braam';
}

/**
 * This object's shape is the type `EvolveTimeline`, so a moment added here must be added to the
 * tables that are used as one. The 160 ms between `hitstop` and `bang` are the silence before the
 * impact.
 */
const WOW = {
  total: 8000,
  skipAfter: 1200,
  hold: 0,
  build: 2400,
  hitstop: 4500,
  bang: 4660,
  flash: 4660,
  burst: 4780,
  swap: 4800,
  title: 5300,
  titleOut: 6400,
  info: 6400,
  btn: 7300,
  resume: 7800,
  settle: 6400,
};
/** For players who ask for reduced motion. */
const CALM = {
  total: 3000,
  skipAfter: 0,
  hold: 0,
  build: 0,
  hitstop: 0,
  bang: 900,
  flash: 0,
  burst: 0,
  swap: 900,
  title: 1000,
  titleOut: 2200,
  info: 1400,
  btn: 2200,
  resume: 3200,
  settle: 1400,
};
const CLASSIC = {
  total: 5500,
  skipAfter: 0,
  hold: 1850,
  build: 0,
  hitstop: 0,
  bang: 2150,
  flash: 0,
  burst: 2120,
  swap: 2200,
  title: 0,
  titleOut: 0,
  info: 4300,
  btn: 5500,
  resume: 4150,
  settle: 4300,
};

export const TL = { wow: WOW, calm: CALM, classic: CLASSIC };
export const RISER_AT = 1800;

/** Seconds, and how far the 3D morph has come by then. */
const WARP = [
  [0, 0],
  [2.4, 0.1],
  [4, 0.15],
  [4.66, 0.45],
  [5, 0.55],
  [5.4, 0.65],
  [8, 1],
];
/**
 * `until` is exclusive and lies 120 ms before the hitstop, which keeps the last beat clear of the
 * silence.
 */
const HEARTBEAT = { first: 400, until: WOW.hitstop - 120, slowGap: 900, quickening: 650, curve: 0.9 };
const ARPEGGIO = { first: 600, until: WOW.hitstop - 150, slowGap: 300, quickening: 230, curve: 1.4 };
const ARPEGGIO_SEMITONES = { lowest: 24, highest: 60, scale: [0, 3, 5, 7, 10] };

/**
 * Returns a copy, so a caller that changes its timeline leaves the shared table intact.
 */
export function timeline(mode: string): EvolveTimeline {
  return { ...(own(TL, mode) ?? CLASSIC) };
}

/**
 * Writes the keyframes as `seconds:share` pairs, starting `0:0;2.4:0.1;4:0.15`. Other modes get an
 * empty string.
 */
export function warp3d(mode: string): string {
  return mode === 'wow' ? WARP.map((keyframe) => keyframe.join(':')).join(';') : '';
}

export function heartbeats(mode: string): number[] {
  return mode === 'wow' ? quickeningBeats(HEARTBEAT) : [];
}

export function arpeggio(): { t: number; semitone: number }[] {
  const { lowest, highest, scale } = ARPEGGIO_SEMITONES;
  return quickeningBeats(ARPEGGIO).map((t, note) => {
    // Each pass through the five-note scale moves up an octave: note 6 is scale[1] + 12 = 15, so
    // semitone 39. Note 15 reaches the highest, 60, and later ones stay there.
    const climbed = scale[note % scale.length] + 12 * Math.floor(note / scale.length);
    return { t, semitone: Math.min(highest, lowest + climbed) };
  });
}

export function cues(mode: string): EvolveCue[] {
  if (mode === 'calm') return revealCues(CALM);
  if (mode !== 'wow') return [{ t: CLASSIC.bang, kind: 'braam' }];
  // The list is grouped by kind, not sorted by time: the arpeggio starts again at 600 ms after the
  // last heartbeat.
  return [
    { t: 0, kind: 'drone' },
    { t: RISER_AT, kind: 'riser' },
    ...heartbeats(mode).map((t): EvolveCue => ({ t, kind: 'heartbeat' })),
    ...arpeggio().map(({ t }): EvolveCue => ({ t, kind: 'arp' })),
    { t: WOW.hitstop, kind: 'silence' },
    { t: WOW.flash, kind: 'impact' },
    ...revealCues(WOW),
  ];
}

function revealCues({ swap, title, info }: EvolveTimeline): EvolveCue[] {
  return [
    { t: swap, kind: 'sting' },
    { t: title, kind: 'whoosh' },
    { t: info, kind: 'ticks' },
  ];
}

/**
 * Each gap shrinks with the progress made so far. Heartbeats start at 400, wait 900 to 1300, then
 * about 729 to 2029. `quickening` must stay below `slowGap`, or the time would stop advancing and
 * the loop would not end.
 */
function quickeningBeats({ first, until, slowGap, quickening, curve }: typeof HEARTBEAT): number[] {
  const beats: number[] = [];
  for (
    let time = first;
    time < until;
    time += slowGap - quickening * ((time - first) / (until - first)) ** curve
  ) {
    // Only the stored value is rounded; `time` keeps its fraction, so rounding errors do not add
    // up.
    beats.push(Math.round(time));
  }
  return beats;
}
