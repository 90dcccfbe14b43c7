// The bank's audio engine: three buses into a master level and a limiter. It rests after 15 s of silence.
import { clamp01 } from '../../../game/core/numbers';
import { mapValues } from '../../../game/core/records';
import { attempt } from '../../../game/core/report';
import { feel, feelNumber } from '../feel';
import {
  gainInto,
  hasWebAudio,
  holdLevel,
  quickFade,
  restContext,
  resumeContext,
  setLevel,
} from '../web-audio';
import type { Bus } from './manifest';
import { soundingVoices } from './voices';

/**
 * Sound runs from a bus into `master`, then through `limiter` to the speakers, so a fade of
 * `master` reaches all three buses at once.
 */
export interface Mixer {
  context: AudioContext;
  master: GainNode;
  limiter: DynamicsCompressorNode;
  buses: Record<Bus, GainNode>;
}

/**
 * The level at which a bus is created and to which dipBus brings it back.
 */
const BUS_LEVELS: Record<Bus, number> = { combat: 1, ui: 0.85, stinger: 1 };
const LIMITER = { threshold: -6, knee: 4, ratio: 16, attack: 0.002, release: 0.12 };
const IDLE_MS = 15_000;
const DIP_ATTACK_SECONDS = 0.04;

let mixer: Mixer | undefined;
let idleTimer: ReturnType<typeof setTimeout> | undefined;
/**
 * On the clock of performance.now(), in milliseconds, unlike the context's own time in seconds.
 */
let awakeUntil = 0;

export function existingMixer(): Mixer | undefined {
  return mixer;
}

/** Makes the engine at the first need, and again after a failure or after the match page closed it. */
export function openMixer(): Mixer | undefined {
  const isUsable = mixer && mixer.context.state !== 'closed';
  if (!isUsable && hasWebAudio()) mixer = attempt('sfx.engine', createMixer);
  return mixer;
}

/**
 * Starts the 15 s over on every call. A hidden page is left alone, so a late sound can't wake the
 * engine in the background.
 */
export function wake(): void {
  if (!mixer || document.hidden) return;
  resumeContext(mixer.context);
  armIdleTimer();
}

export function rest(): void {
  if (mixer) restContext(mixer.context);
}

/** Lends the engine, and keeps it from resting for `seconds`. */
export function ctx(seconds = 0): AudioContext | null {
  if (!openMixer()) return null;
  // The later deadline wins: a loan of 1 s doesn't cut short an earlier one that still has 3 s to
  // run.
  awakeUntil = Math.max(awakeUntil, performance.now() + seconds * 1000);
  wake();
  return mixer?.context ?? null;
}

export function getVolume(): number {
  return clamp01(feelNumber('sfxMaster'));
}

/**
 * Anything that isn't a number leaves the volume as it was. The result is the level now in force,
 * so 1.4 comes back as 1.
 */
export function setVolume(volume: number): number {
  if (Number.isNaN(Number(volume))) return getVolume();
  feel.set('sfxMaster', clamp01(volume));
  fadeIn();
  return getVolume();
}

export function fadeOut(): void {
  if (mixer) quickFade(mixer.master);
}

export function fadeIn(): void {
  if (mixer) setLevel(mixer.master, getVolume());
}

/** Makes room under a stinger. */
export function dipBus(bus: Bus, depth: number, ms: number): void {
  const stage = mixer?.buses[bus];
  if (!stage) return;
  // The value of holdLevel serves as the start time of the ramps. A match end then takes the
  // combat bus from there to 0.4 within 40 ms and back to 1 over the next 1200 ms.
  const lowest = holdLevel(stage) + DIP_ATTACK_SECONDS;
  stage.gain.linearRampToValueAtTime(BUS_LEVELS[bus] * (1 - depth), lowest);
  stage.gain.linearRampToValueAtTime(BUS_LEVELS[bus], lowest + ms / 1000);
}

function createMixer(): Mixer {
  const context = new AudioContext();
  const limiter = new DynamicsCompressorNode(context, LIMITER);
  limiter.connect(context.destination);
  const master = gainInto(limiter, getVolume());
  return { context, master, limiter, buses: mapValues(BUS_LEVELS, (level) => gainInto(master, level)) };
}

function armIdleTimer(): void {
  clearTimeout(idleTimer);
  idleTimer = setTimeout(restIfIdle, IDLE_MS);
}

function restIfIdle(): void {
  if (!mixer) return;
  // Either reason is enough to stay awake: a voice that still sounds, or a loan from ctx that
  // hasn't run out. The timer is then armed for another full 15 s, so rest may come later than the
  // last sound suggests.
  const isBusy = soundingVoices(mixer.context.currentTime).length > 0 || performance.now() < awakeUntil;
  if (isBusy) armIdleTimer();
  else rest();
}
