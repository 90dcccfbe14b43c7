// What changes over a particle's life: numbers along keys, colours along a ramp.
import { easeInOut, easeOut } from '../../../game/core/easing';
import { lerp } from '../../../game/core/numbers';
import type { ColourRamp, KeyCurve } from './types';

export type Sampler = (share: number) => number;

/** Flat at each key, or with `out` quick from each key and slow into the next. */
export function curve(keys: KeyCurve, mode?: 'out'): Sampler {
  if (typeof keys === 'number') return () => keys;
  const ease = mode === 'out' ? easeOut : easeInOut;
  return (share) => {
    let place = 0;
    while (place < keys.length && keys[place] < share) place += 2;
    if (place === 0) return keys[1];
    if (place >= keys.length) return keys[keys.length - 1];
    const before = keys[place - 2];
    return lerp(keys[place - 1], keys[place + 1], ease((share - before) / (keys[place] - before || 1)));
  };
}

export function colourRamp(colours: ColourRamp): Sampler {
  if (typeof colours === 'number') return () => colours;
  const last = colours.length - 1;
  return (share) => {
    if (share <= 0) return colours[0];
    if (share >= 1) return colours[last];
    const index = Math.floor(share * last);
    return mixTints(colours[index], colours[index + 1], easeInOut(share * last - index));
  };
}

export function mixTints(from: number, to: number, share: number): number {
  const channel = (shift: number) =>
    Math.trunc(lerp((from >> shift) & 255, (to >> shift) & 255, share)) << shift;
  return channel(16) | channel(8) | channel(0);
}
