// Keeps the mix bounded: at most 20 voices, and the least important one gives way.
import { holdLevel } from '../web-audio';

export interface VoiceRequest {
  key: string;
  prio: number;
  level: number;
}

interface Voice extends VoiceRequest {
  /** Start and end on the engine's clock. */
  t0: number;
  end: number;
  source: AudioScheduledSourceNode;
  stage: GainNode;
}

type KeyCounter = 'calls' | 'started' | 'gap' | 'culled' | 'dropped' | 'early' | 'deferred';

const MOST_VOICES = 20;
/** At equal priority a voice this much louder than the newcomer keeps its place. */
const LOUDER_KEEPS_PLACE = 1.5;
const STEAL_SECONDS = { fade: 0.012, stop: 0.02, countsAsEarly: 0.06 };

export const totals = { stolen: 0, dropped: 0, culled: 0 };
export const keyCounts: Record<string, Record<KeyCounter, number>> = {};

const voices: Voice[] = [];

export function soundingVoices(now: number): readonly Voice[] {
  for (let index = voices.length - 1; index >= 0; index--) {
    if (voices[index].end <= now) voices.splice(index, 1);
  }
  return voices;
}

/** Makes room for the newcomer, or refuses it. `max` voices of its key may sound at once. */
export function admit(newcomer: VoiceRequest, max: number, now: number): boolean {
  const sameKey = soundingVoices(now).filter((voice) => voice.key === newcomer.key);
  if (sameKey.length >= max)
    steal(sameKey.reduce((oldest, voice) => (voice.t0 < oldest.t0 ? voice : oldest)));
  if (voices.length < MOST_VOICES) return true;
  const weakest = voices.reduce(weakerOf);
  if (outranks(weakest, newcomer)) return false;
  steal(weakest);
  return true;
}

export function addVoice(voice: Voice): void {
  voices.push(voice);
}

export function count(key: string, counter: KeyCounter): void {
  keyCounts[key] ??= { calls: 0, started: 0, gap: 0, culled: 0, dropped: 0, early: 0, deferred: 0 };
  keyCounts[key][counter]++;
  if (counter === 'culled' || counter === 'dropped') totals[counter]++;
}

function weakerOf(one: Voice, other: Voice): Voice {
  const lead = other.prio - one.prio || other.level - one.level || other.t0 - one.t0;
  return lead < 0 ? other : one;
}

function outranks(voice: Voice, newcomer: VoiceRequest): boolean {
  if (voice.prio !== newcomer.prio) return voice.prio > newcomer.prio;
  return voice.level > newcomer.level * LOUDER_KEEPS_PLACE;
}

function steal(voice: Voice): void {
  const now = holdLevel(voice.stage);
  voice.stage.gain.linearRampToValueAtTime(0, now + STEAL_SECONDS.fade);
  voice.source.stop(now + STEAL_SECONDS.stop);
  voices.splice(voices.indexOf(voice), 1);
  totals.stolen++;
  if (now - voice.t0 < STEAL_SECONDS.countsAsEarly) count(voice.key, 'early');
}
