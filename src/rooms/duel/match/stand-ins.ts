// The little that the app itself puts on the screen around a match.

import { sfxPlay } from '../../../base/ui/feel';
import { ask } from '../../../base/ui/overlays';
import { byId, elementOrNew } from '../../../base/ui/page';
import { setFields } from '../../../game/core/records';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';

/** Null takes the button away. */
export function offerPracticeExit(leave: (() => void) | null): void {
  byId('practiceExit')?.remove();
  if (!leave) return;
  const button = setFields(document.createElement('button'), {
    id: 'practiceExit',
    type: 'button',
    className: 'btn small plain',
    textContent: t('match.end.exit'),
  });
  button.dataset.notap = '';
  button.addEventListener('click', () => {
    sfxPlay('ui_tap');
    leave();
  });
  document.body.append(button);
}

/** Covers the wait for a missing pack. */
export function showWarmVeil(): void {
  elementOrNew('warmVeil').classList.add('on');
}

export function hideWarmVeil(): void {
  byId('warmVeil')?.classList.remove('on');
}

/** For a match that must be played: the only way on is to try again. */
export function showCannotPlayCard(text: string, retry: () => void): void {
  const question = ask({ title: text, confirm: t('duel.r3d.retry'), dismissable: false });
  void question.then((retries) => retries && attempt('r3d.retry', retry));
}
