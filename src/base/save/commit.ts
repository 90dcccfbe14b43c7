// A gain or a payment as one saved step: it is either in `S` and in storage, or in neither.
import { report } from '../../game/core/report';
import type { SaveRecord } from '../../game/meta/save-record';
import { checkpoint } from './in-place';
import { saveOrigin } from './origin';
import { catchUpWithOtherTabs, S, save } from './store';

/** "failed": the change threw, and that was reported. "notSaved": storage refused, and the player was told. */
interface NotCommitted {
  ok: false;
  reason: 'failed' | 'notSaved';
}

/**
 * Runs `change` on `S`, saves, and gives back its result. A change refuses by returning `{ ok: false, … }`.
 * Unless the result is `ok`, `S` is as it was, in the very objects that others hold.
 */
export function commit<const Result extends { ok: boolean }>(
  change: (record: SaveRecord) => Result,
): Result | NotCommitted {
  // Or what another tab has just claimed could be claimed here again.
  catchUpWithOtherTabs();
  const rollBack = checkpoint(S);
  const result = changeAndSave(change);
  if (!result.ok) rollBack();
  return result;
}

function changeAndSave<Result extends { ok: boolean }>(
  change: (record: SaveRecord) => Result,
): Result | NotCommitted {
  try {
    const result = change(S);
    // Without storage the player has chosen to play on unsaved.
    return !result.ok || saveOrigin() === 'unreadable' || save() ? result : { ok: false, reason: 'notSaved' };
  } catch (error) {
    report('save.update', error);
    return { ok: false, reason: 'failed' };
  }
}
