// A game controller in the menus: one button plays, from the lobby or the results, and another leads home from them.
import { gamepad } from '../../base/platform/gamepad';
import type { End } from '../../base/platform/lifetime';
import { findAll, isLaidOut } from '../../base/ui/page';
import { hasBeenSeen } from '../../base/ui/taps';

export function offerPadShortcuts(): End {
  return gamepad.offerMenuShortcuts({
    play: () => press('#arAgain, #onlineBtn'),
    home: () => press('#arClose'),
  });
}

/** Only what a finger could press as well. */
function press(selector: string): boolean {
  const button = findAll(selector).find((found) => isLaidOut(found) && !found.closest('[inert], :disabled'));
  if (!button || !hasBeenSeen(button)) return false;
  button.click();
  return true;
}
