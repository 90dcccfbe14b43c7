// The restless pulse of braziers and mutation glows.
import type { GlowSet } from '../../scenery/sprites';

/** `flare`, 0 to 1, brightens and swells all of them at once. */
export function pulseGlows(set: GlowSet, base: number, clock: number, flare = 0): void {
  for (let index = 0; index < set.glows.length; index++) {
    const { phase } = set.glows[index];
    const opacity =
      base + 0.12 * Math.sin(3.1 * clock + phase) + 0.05 * Math.sin(9 * clock + 2 * phase) + 0.5 * flare;
    set.set(index, Math.min(1, opacity), 1 + 0.35 * flare);
  }
}
