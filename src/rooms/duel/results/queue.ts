// Searching for the next online match while the results stay in sight.
import { html, replaceContent } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { funFlags } from '../../../game/core/flags';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import type { ResultSeqHandle } from './sequence';
import type { QueuedSearch, ShownResult } from './types';

/** The results screen that is showing. */
export interface OpenResults {
  dialog: HTMLElement;
  result: ShownResult;
  sequence?: ResultSeqHandle | null;
  /** While set, the close button cancels the search instead. */
  cancelQueue?: () => void;
  onStop(end?: () => void): void;
  stopAll(): void;
  close(): void;
}

/**
 * Shorter than a second, so the countdown is never far behind the seconds left.
 */
const POLL_MS = 150;
/** Without the results queue, the results stay only for their sequence to play out. */
const LINGER = { longestMs: 4000, afterSequenceMs: 650 };

/** True when the search runs and the results stay up. */
export function queueBehindResults(screen: OpenResults): boolean {
  const { dialog, sequence, result } = screen;
  const staysUp = funFlags.on('resultsQueue');
  // The class is set by `markButtons`, so a second press during a search reports success without
  // starting another.
  if (dialog.querySelector('.rsqSearching')) return true;
  // Without the results queue there must be a sequence still playing. A missing one compares as
  // `undefined === false` and gives no reason to stay.
  if (!funFlags.on('fastRequeue') || !(staysUp || sequence?.isDone() === false)) return false;
  const search = attempt('results.queueAgain', () => result.context.queueAgain?.());
  // Nothing on the screen has been touched yet, so the caller can go on as if no search had been
  // tried.
  if (!search) return false;

  const restoreButtons = markButtons(dialog, staysUp);
  const finish = search.showScreen;
  const poll = setInterval(() => showCountdown(dialog, search, staysUp), POLL_MS);
  showCountdown(dialog, search, staysUp);
  const limits: ReturnType<typeof setTimeout>[] = [];
  // Also runs when the screen stops, so neither the poll nor a time limit outlives the results.
  // Clearing `cancelQueue` gives the close button its usual work back.
  const endSearch = () => {
    clearInterval(poll);
    for (const limit of limits) clearTimeout(limit);
    screen.cancelQueue = undefined;
  };
  screen.onStop(endSearch);

  if (staysUp) {
    // The poll has to end here, or the next tick would write the countdown over the restored
    // label.
    screen.cancelQueue = () => {
      endSearch();
      search.cancel();
      restoreButtons();
    };
  } else {
    // Whichever limit comes first moves on to the search screen: a sequence that ends after 2000
    // ms does so at 2650, and one that is still running is cut off at 4000.
    limits.push(setTimeout(finish, LINGER.longestMs));
    sequence?.onDone(() => limits.push(setTimeout(finish, LINGER.afterSequenceMs)));
  }
  return true;
}

/** Returns what puts them back. */
function markButtons(dialog: HTMLElement, offersCancel: boolean): () => void {
  const [row, again, close] = ['.arActions', '#arAgain', '#arClose'].map((selector) =>
    dialog.querySelector(selector),
  );
  // Copies, taken before the first change, because the countdown and the cancel label replace the
  // live contents.
  const faces = [again, close].map(
    (button) => [button, [...(button?.childNodes ?? [])].map((node) => node.cloneNode(true))] as const,
  );
  const mark = (on: boolean) => {
    row?.classList.toggle('rsqQueued', on);
    again?.classList.toggle('rsqSearching', on);
    close?.classList.toggle('rsqCancel', on && offersCancel);
  };
  mark(true);
  if (close && offersCancel)
    replaceContent(close, html`${icon('close', 18)}<span>${t('results.queue.cancel')}</span>`);
  return () => {
    mark(false);
    for (const [button, face] of faces) button?.replaceChildren(...face);
  };
}

function showCountdown(dialog: HTMLElement, search: QueuedSearch, staysUp: boolean): void {
  // `null` stands for no known time and gets the wording without a number; 0 is still counted.
  const n = search.secondsLeft();
  const counted = staysUp ? 'results.queue.battle-in' : 'results.queue.searching-n';
  dialog
    .querySelector('#arAgain > span')
    ?.replaceChildren(n === null ? t('results.queue.searching') : t(counted, { n }));
}
