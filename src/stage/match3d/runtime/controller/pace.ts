// The counters that the app reads to see how the match is running.
import { mapValues } from '../../../../game/core/records';
import type { PaceStats } from '../../../../game/wire/match-page';
import type { RunningMatch } from './running-match';

/**
 * Turns running totals into counts per interval. The totals come from the frame gate, the layers
 * and the public fields here; the snapshot kept from the last call is subtracted from them. Each
 * call moves that snapshot, so two callers would split the counts between them.
 */
type Totals = Omit<PaceStats, 'fps' | 'cap'>;

export class PaceCounters {
  frames = 0;
  fires = 0;
  fairHidden = 0;
  heroFires = 0;
  heroSupers = 0;
  private reported: Totals = { dr: 0, sk: 0, fi: 0, sh: 0, fh: 0, bd: 0, pf: 0 };

  constructor(private readonly match: RunningMatch) {}

  /** The counts since the last call. */
  pace(): PaceStats {
    const { frameGate, loop, layers } = this.match;
    const totals: Totals = {
      dr: frameGate.drawn,
      sk: frameGate.skipped,
      fi: this.fires,
      sh: layers.projectiles.born,
      fh: this.fairHidden,
      bd: layers.vfx.totalDropped,
      pf: layers.vfx.poolFull,
    };
    const before = this.reported;
    // With `dr` at 100 last time and 160 now, this call answers 60 and the next one counts from
    // 160.
    this.reported = totals;
    const counts = mapValues(totals, (total, name) => total - before[name]);
    return { fps: Math.round(loop.fps), cap: frameGate.cap, ...counts };
  }
}
