// Plays one part through the soundfont: notes to a MIDI file, the file through fluidsynth.
import { execFile, execFileSync } from 'node:child_process';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { clamp, lerp } from '../../src/game/core/numbers';
import { readAudio } from '../audio/files';
import { chance, RATE, type Stereo } from '../audio/signal';
import type { Note } from './figures';
import { DRUM_BANK, type Instrument } from './instruments';

/**
 * Turns a part's notes into sound by way of two temporary files. The notes become timed MIDI
 * messages in eventsOf, midiFile packs those into a one-track file, and fluidsynth renders it to a
 * WAV that is read back as stereo. Times stay in absolute seconds until midiFile turns them into
 * waits between messages, so the events must reach it sorted. The temporary folder is removed even
 * when the synth fails.
 */
interface MidiEvent {
  seconds: number;
  bytes: number[];
}

const STATUS = { noteOff: 0x80, noteOn: 0x90, control: 0xb0, program: 0xc0 };
const CONTROLS = { bank: 0, expression: 11 };
const DRUM_CHANNEL = 9;
const END_OF_TRACK = [0, 0xff, 0x2f, 0];
/** A file without a tempo runs at two beats a second. */
const TICKS = { perBeat: 960, perSecond: 1920 };
const PLAYING = { loosenessSeconds: 0.012, legato: 1.04, breathSeconds: 0.03, ringOutSeconds: 3 };
/** Held notes breathe: in, bloom, and give way to the next. */
const EXPRESSION = { short: 106, held: [94, 104, 111, 114, 113, 109, 102, 94], fromBeats: 1.5 };
/**
 * Reverb and chorus are off (-R 0, -C 0) because studio.ts adds its own hall. The split on spaces
 * means no single option may contain one.
 */
const SYNTH_OPTIONS =
  `-ni -q -g 1.2 -R 0 -C 0 -r ${RATE} -o synth.dynamic-sample-loading=1 -O float -T wav`.split(' ');

export async function playInstrument(
  instrument: Instrument,
  notes: readonly Note[],
  beatSeconds: number,
  startSeconds: number,
): Promise<Stereo> {
  const folder = mkdtempSync(join(tmpdir(), 'morvalo-part-'));
  const [score, recording] = [join(folder, 'part.mid'), join(folder, 'part.wav')];
  try {
    writeFileSync(score, midiFile(eventsOf(instrument, notes, beatSeconds, startSeconds)));
    await promisify(execFile)('fluidsynth', [...SYNTH_OPTIONS, '-F', recording, soundfont(), score]);
    return readAudio(recording);
  } finally {
    rmSync(folder, { recursive: true });
  }
}

function soundfont(): string {
  if (process.env.SOUNDFONT) return process.env.SOUNDFONT;
  const packaged = execFileSync('dpkg', ['-L', 'musescore-general-soundfont'], { encoding: 'utf8' });
  return packaged.split('\n').find((file) => /\.sf[23]$/.test(file)) ?? '';
}

function eventsOf(
  instrument: Instrument,
  notes: readonly Note[],
  beatSeconds: number,
  startSeconds: number,
): MidiEvent[] {
  const channel = instrument.bank === DRUM_BANK ? DRUM_CHANNEL : 0;
  const events: MidiEvent[] = [];
  const send = (seconds: number, status: number, ...data: number[]) =>
    events.push({ seconds, bytes: [status | channel, ...data] });
  const secondsAt = (beats: number) => startSeconds + beats * beatSeconds - instrument.earlyMs / 1000;
  const keyOf = (note: Note) => instrument.keys?.[note.hit ?? ''] ?? note.pitch;
  const random = chance(instrument.program + notes.length);

  // Bank before program: a bank choice takes effect at the next program change. Both sit at second
  // 0, and the stable sort keeps them in this order.
  send(0, STATUS.control, CONTROLS.bank, instrument.bank % DRUM_BANK);
  send(0, STATUS.program, instrument.program);
  const inOrder = notes.toSorted((one, other) => one.at - other.at);
  for (const note of inOrder) {
    const again = inOrder.find((later) => later.at > note.at && keyOf(later) === keyOf(note));
    const heldUntil = secondsAt(note.at + note.length * (instrument.sings ? PLAYING.legato : 1));
    // A note-off names only its key, so a late one would cut the repeated note. A one-beat sung
    // note at 0.5 s a beat would hold until 0.52, but a repeat at 0.5 ends it at 0.47.
    const end = again ? Math.min(heldUntil, secondsAt(again.at) - PLAYING.breathSeconds) : heldUntil;
    // Level 0.7 gives about 92 before the random spread. The floor of 12 matters too: a note-on
    // with velocity 0 counts as a note-off.
    const velocity = Math.round(clamp(22 + 100 * note.level * lerp(0.95, 1.05, random()), 12, 125));
    send(
      secondsAt(note.at) + (random() - 0.5) * PLAYING.loosenessSeconds,
      STATUS.noteOn,
      keyOf(note),
      velocity,
    );
    send(end, STATUS.noteOff, keyOf(note), 0);
    if (!instrument.sings) continue;
    const curve = note.length < EXPRESSION.fromBeats ? [EXPRESSION.short] : EXPRESSION.held;
    for (const [step, value] of curve.entries()) {
      // Eight values over a four-beat note land half a beat apart, the first on the beat itself.
      send(
        secondsAt(note.at + (note.length * step) / curve.length),
        STATUS.control,
        CONTROLS.expression,
        value,
      );
    }
  }
  events.sort((one, other) => one.seconds - other.seconds);
  // A harmless note-off three seconds after the last event holds the track open while the final
  // notes fade. It is added after the sort because it must stay last.
  send(events[events.length - 1].seconds + PLAYING.ringOutSeconds, STATUS.noteOff, 0, 0);
  return events;
}

function midiFile(events: readonly MidiEvent[]): Buffer {
  let lastTick = 0;
  const body = events.flatMap(({ seconds, bytes }) => {
    // Rounding the absolute time, not the gap, keeps rounding errors from adding up over a long
    // part.
    const wait = Math.round(seconds * TICKS.perSecond) - lastTick;
    lastTick += wait;
    return [...variableLength(wait), ...bytes];
  });
  const oneTrack = [0, 0, 0, 1, TICKS.perBeat >> 8, TICKS.perBeat & 255];
  return Buffer.concat([chunk('MThd', oneTrack), chunk('MTrk', [...body, ...END_OF_TRACK])]);
}

function variableLength(value: number): number[] {
  const bytes = [value & 127];
  // Seven bits a byte, highest first, with the top bit set on all but the last: 1920 becomes 143,
  // 0.
  for (let rest = value >> 7; rest > 0; rest >>= 7) bytes.unshift((rest & 127) | 128);
  return bytes;
}

function chunk(kind: string, body: readonly number[]): Buffer {
  const head = Buffer.alloc(8);
  head.write(kind, 'latin1');
  head.writeUInt32BE(body.length, 4);
  return Buffer.concat([head, Buffer.from(body)]);
}
