// Leaves, when the player slips into a bush or out of it. Synthesized, so that no two are alike.
import { funFlags } from '../../../game/core/flags';
import { playLayer } from '../layers';
import { fadeIn } from './mixer';
import { audibleMixer } from './play';

const GAP_MS = 400;
const ENTERING = { level: 0.1, sweepToHz: 5200 };
const LEAVING = { level: 0.07, sweepToHz: 2200 };
const SWISH = { noise: 'bandpass', q: 0.9, from: 3200, length: 0.22, attack: 0.012 } as const;
/**
 * The second, higher layer: it follows the swish by about 75 ms at 0.7 of its level.
 */
const SETTLE = {
  noise: 'highpass',
  q: 1.1,
  from: 4200,
  length: 0.14,
  attack: 0.012,
  share: 0.7,
  at: 0.075,
} as const;

let lastRustleAt = Number.NEGATIVE_INFINITY;

export function rustle(isEntering: boolean): void {
  // The time is noted further down, after the other checks, so a rustle that stays silent doesn't
  // use up the 400 ms.
  if (performance.now() - lastRustleAt < GAP_MS || !funFlags.on('creatureAudio')) return;
  const mixer = audibleMixer();
  // Unlike startVoice, this doesn't wake a resting engine; the rustle is skipped instead.
  if (!mixer || mixer.context.state === 'suspended') return;
  lastRustleAt = performance.now();
  fadeIn();

  const { level, sweepToHz } = isEntering ? ENTERING : LEAVING;
  const swish = { ...SWISH, from: SWISH.from * around(1, 0.1), to: sweepToHz, peak: level * around(1, 0.2) };
  const settle = {
    ...SETTLE,
    from: SETTLE.from * around(1, 0.1),
    peak: level * SETTLE.share,
    at: around(SETTLE.at, 0.02),
  };
  // On the combat bus, so the leaves dip together with the fight.
  for (const layer of [swish, settle]) playLayer(mixer.buses.combat, layer, mixer.context.currentTime);
}

function around(middle: number, spread: number): number {
  // Evenly spread on both sides: around(1, 0.1) lies between 0.9 and 1.1.
  return middle + (Math.random() * 2 - 1) * spread;
}
