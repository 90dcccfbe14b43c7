// How the profile changes the save.
import { commit, type SaveRecord } from '../../../base/save';
import { render } from '../../../base/ui/navigation';

/** One saved step, and the page drawn again. False when storage refused, and then nothing has changed. */
export function choose(change: (save: SaveRecord) => void): boolean {
  const { ok } = commit((save) => {
    change(save);
    return { ok: true };
  });
  render();
  return ok;
}
