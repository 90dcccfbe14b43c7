import { mvNow } from '../../base/platform/clock';
import { previewNow } from '../../base/platform/season-two';

/** The day by which the calendar is shown: a previewed one, else today. Nothing is ever paid by a previewed day. */
export function seasonClock(): number {
  return previewNow() ?? mvNow();
}
