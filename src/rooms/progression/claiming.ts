// The one way this room changes the save.
import { announceLevels, commit, S, type SaveRecord } from '../../base/save';
import { render } from '../../base/ui/navigation';
import { oneRoadOn } from '../../game/rules/economy';

/**
 * Runs a rule as one saved step. Null when the rule had nothing to give or storage refused: nothing has changed
 * then, and the page is drawn again, because another tab may have been quicker.
 */
export function claim<Result>(rule: (save: SaveRecord) => Result | null): Result | null {
  const levelBefore = S.lvl;
  const outcome = commit((save) => {
    const result = rule(save);
    return result === null ? { ok: false } : { ok: true, result };
  });
  if (!outcome.ok) {
    render();
    return null;
  }
  if (!oneRoadOn()) announceLevels(S.lvl - levelBefore);
  return outcome.result;
}
