// Searching for the next online match while the results stay in sight.
import { html, replaceContent } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { byId, isLaidOut } from '../../../base/ui/page';
import { funFlags } from '../../../game/core/flags';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import type { ResultSeqHandle } from './sequence';
import type { ShownResult } from './types';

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

const POLL_MS = 150;
/** Without the results queue, the results stay only for their sequence to play out. */
const LINGER = { longestMs: 4000, afterSequenceMs: 650 };
const BODY_MARK = 'mvQueueBehindResults';

/** True when the search runs and the results stay up. */
export function queueBehindResults(screen: OpenResults): boolean {
  const { dialog, sequence, result } = screen;
  const staysUp = funFlags.on('resultsQueue');
  if (dialog.querySelector('.rsqSearching')) return true;
  if (!funFlags.on('fastRequeue') || !(staysUp || sequence?.isDone() === false)) return false;
  if (!attempt('results.queueAgain', () => result.ctx.queueAgain?.())) return false;

  const restoreButtons = markButtons(dialog, staysUp);
  const finish = screen.close;
  const poll = setInterval(
    () => (matchHasBegun(dialog) ? finish() : showCountdown(dialog, staysUp)),
    POLL_MS,
  );
  const limits: ReturnType<typeof setTimeout>[] = [];
  const endSearch = () => {
    clearInterval(poll);
    for (const limit of limits) clearTimeout(limit);
    document.body.classList.remove(BODY_MARK);
    screen.cancelQueue = undefined;
  };
  document.body.classList.add(BODY_MARK);
  screen.onStop(endSearch);

  if (staysUp) {
    screen.cancelQueue = () => {
      endSearch();
      byId('onCancel')?.click();
      restoreButtons();
    };
  } else {
    limits.push(setTimeout(finish, LINGER.longestMs));
    sequence?.onDone(() => limits.push(setTimeout(finish, LINGER.afterSequenceMs)));
  }
  return true;
}

function matchHasBegun(dialog: HTMLElement): boolean {
  return !dialog.isConnected || isLaidOut(byId('game')) || isLaidOut(byId('pcIntro'));
}

/** Returns what puts them back. */
function markButtons(dialog: HTMLElement, offersCancel: boolean): () => void {
  const [row, again, close] = ['.arActions', '#arAgain', '#arClose'].map((selector) =>
    dialog.querySelector(selector),
  );
  const faces = [again, close].map(
    (button) => [button, [...(button?.childNodes ?? [])].map((node) => node.cloneNode(true))] as const,
  );
  const mark = (on: boolean) => {
    row?.classList.toggle('rsqQueued', on);
    again?.classList.toggle('rsqSearching', on);
    close?.classList.toggle('rsqCancel', on && offersCancel);
  };
  mark(true);
  showCountdown(dialog, offersCancel);
  if (close && offersCancel)
    replaceContent(close, html`${icon('close', 18)}<span>${t('results.queue.cancel')}</span>`);
  return () => {
    mark(false);
    for (const [button, face] of faces) button?.replaceChildren(...face);
  };
}

function showCountdown(dialog: HTMLElement, staysUp: boolean): void {
  const counting = byId('lobCountdownOverlay')?.classList.contains('on');
  const n = counting ? Number.parseInt(byId('lobCountdownNum')?.textContent ?? '', 10) : Number.NaN;
  const counted = staysUp ? 'results.queue.battle-in' : 'results.queue.searching-n';
  dialog
    .querySelector('#arAgain > span')
    ?.replaceChildren(Number.isNaN(n) ? t('results.queue.searching') : t(counted, { n }));
}
