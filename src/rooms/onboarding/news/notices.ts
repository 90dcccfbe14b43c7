// What has changed since a returning player last played. Each is said until it has been answered.
import './news.css';
import { S, type SaveRecord } from '../../../base/save';
import { isLocked } from '../../../base/ui/frame/locks';
import { type Content, html } from '../../../base/ui/html';
import { currencyIconHTML, speciesThumbHTML } from '../../../base/ui/markup';
import { openDialog } from '../../../base/ui/overlays';
import { queueGift } from '../../../base/ui/unasked/gifts';
import { funFlags } from '../../../game/core/flags';
import { setFields } from '../../../game/core/records';
import { fmtInt, t } from '../../../game/core/texts';
import { renamedSpecies } from '../../../game/meta/onboarding/news';
import { SPECIES } from '../../../game/rules/creatures';
import { advance } from '../needs';

/** Both before the daily login. */
const PRIORITY = { renames: 9, gems: 8 };
/**
 * Passed to queueGift with both notices, which therefore ask for no settling time.
 */
const AT_ONCE = { settleMs: 0 };
const MOST_IN_ONE_ROW = 6;

/**
 * Queues up to two notices, one for each mark still open in the save. Neither is queued before the
 * welcome and the tutorial are done.
 */
export function queueNotices(): void {
  if (!S.welcomeDone || !S.tutorialDone) return;
  // The lock is tested when the notice's turn comes, not when it is queued. While 'daily' is
  // locked nothing is shown, and as the marks are set on closing, the notice stays unanswered for
  // a later start.
  const unlessLocked = (show: () => void) => () => isLocked('daily') || show();
  if (!S.seenRenames2026 && funFlags.on('renameNote'))
    queueGift('renames', PRIORITY.renames, unlessLocked(showRenames), AT_ONCE);
  // `gemsNote` is both the amount and the mark: a missing value or 0 queues nothing, and the
  // answer deletes the field.
  if (S.gemsNote && funFlags.on('gemsNote'))
    queueGift('gems', PRIORITY.gems, unlessLocked(showGems), AT_ONCE);
}

export function showRenames(): void {
  const markSeen = (save: SaveRecord) => setFields(save, { seenRenames2026: true });
  const renamed = renamedSpecies(S);
  // With no renamed species to list, the notice is marked as seen without a dialog. Otherwise it
  // would be queued again at every start.
  if (!renamed.length) {
    advance(markSeen);
    return;
  }
  // Up to six names stand in one row, and more are split over two: seven give four columns, so
  // four tiles and then three.
  const columns = renamed.length <= MOST_IN_ONE_ROW ? renamed.length : Math.ceil(renamed.length / 2);
  // The former name is kept from the browser's translator, since the player has to recognise it as
  // it was.
  const tiles = renamed.map(
    ({ sp, formerName }) =>
      html`<li class="well">${speciesThumbHTML(sp, 52)}<b>${SPECIES[sp].name}</b><s translate="no">${formerName}</s></li>`,
  );
  const body = html`<ul class="news-names" style="--columns:${columns}">${tiles}</ul>`;
  tell('renameNote', t('rename.note.title'), body, t('rename.note.ok'), markSeen);
}

function showGems(): void {
  const body = html`<p class="title row-x news-amount">${currencyIconHTML('gems', 40)}+${fmtInt(S.gemsNote ?? 0)}</p>
    <p>${t('gems.note.body')}</p>`;
  tell('gemsNote', t('gems.note.title'), body, t('gems.note.ok'), (save) => delete save.gemsNote);
}

/**
 * Each way of closing counts as the answer: the button and Back both close, and onClose saves the
 * mark. A reload with the dialog still open skips onClose, so the notice comes back.
 */
function tell(
  id: string,
  title: string,
  body: Content,
  answer: string,
  markSeen: (save: SaveRecord) => unknown,
): void {
  openDialog({
    id,
    title,
    className: 'news-card',
    dismissable: false,
    content: ({ close }) =>
      html`${body}<button type="button" class="btn primary" autofocus @click=${close}>${answer}</button>`,
    onBack: ({ close }) => close(),
    onClose: () => advance(markSeen),
  });
}
