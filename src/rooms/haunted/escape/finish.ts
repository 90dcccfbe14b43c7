// The end of a won run: paid in one saved step, then celebrated.
import './escape.css';
import { commit } from '../../../base/save';
import { render } from '../../../base/ui/navigation';
import { finish } from '../../../game/meta/haunted/runs';
import { showEscapeCelebration } from './celebration';
import { showSpeedResult } from './speed-board';
import { syncHaunted } from './sync';

export function finishHouseRun(runAgain: () => void): void {
  // When finish has no outcome to give, the step is refused, and the function ends below without
  // drawing or celebrating.
  const done = commit((save) => {
    const outcome = finish(save);
    return outcome ? { ok: true, outcome } : { ok: false };
  });
  if (!done.ok) return;
  render();
  // Not awaited, so a slow network does not hold up the result. The speed card's own loading
  // queues behind this sync.
  void syncHaunted();
  if (done.outcome.isSpeedRun) showSpeedResult(done.outcome, runAgain);
  else showEscapeCelebration(done.outcome);
}
