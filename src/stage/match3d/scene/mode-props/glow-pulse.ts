// The restless pulse of braziers and mutation glows.
import type { GlowSet } from '../sprites';

/** `flare`, 0 to 1, brightens and swells all of them at once. */
export function pulseGlows(set: GlowSet, base: number, t: number, flare = 0): void {
  for (let i = 0; i < set.glows.length; i++) {
    const { phase } = set.glows[i];
    const opacity =
      base + 0.12 * Math.sin(3.1 * t + phase) + 0.05 * Math.sin(9 * t + 2 * phase) + 0.5 * flare;
    set.set(i, Math.min(1, opacity), 1 + 0.35 * flare);
  }
}
