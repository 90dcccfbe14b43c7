// Where the closing storm stands at a moment of the match, and how strongly the HUD should say so.
import { clamp01 } from '../../../game/core/numbers';

interface StormPhase {
  phase: 'calm' | 'warn' | 'shrinking' | 'closed';
  /** Whole seconds until the ring starts to shrink. */
  secs: number;
  /** How far it has shrunk, 0 to 1. */
  frac: number;
  /** The zone chip shows, at this opacity. */
  banner: boolean;
  alpha: number;
}

const SECONDS = { warning: 5, fadeIn: 0.35, fadeOut: 1.5 } as const;

export function stormPhase(
  time: number,
  { shrinkStart = 10, shrinkDur = 150 }: { shrinkStart?: number; shrinkDur?: number },
): StormPhase {
  const ahead = shrinkStart - time;
  const frac = clamp01(-ahead / Math.max(1e-6, shrinkDur));
  const secs = Math.max(0, Math.ceil(ahead));
  if (ahead > SECONDS.warning) return { phase: 'calm', secs, frac, banner: false, alpha: 0 };
  if (ahead > 0) {
    const alpha = Math.min(1, (SECONDS.warning - ahead) / SECONDS.fadeIn);
    return { phase: 'warn', secs, frac, banner: true, alpha };
  }
  const alpha = frac < 1 ? Math.max(0, 1 + ahead / SECONDS.fadeOut) : 0;
  return { phase: frac < 1 ? 'shrinking' : 'closed', secs, frac, banner: alpha > 0, alpha };
}
