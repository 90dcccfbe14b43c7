// The fastest runs of all trainers, and the card that follows one's own.
import { S } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { type Layer, openDialog, toast } from '../../../base/ui/overlays';
import { classes } from '../../../base/ui/page';
import { rich } from '../../../base/ui/rich-text';
import { t } from '../../../game/core/texts';
import { escaped, formatRunTime } from '../../../game/meta/haunted/record';
import type { HauntedFinish } from '../../../game/meta/haunted/runs';
import { shownName } from '../../../game/meta/social/trainer';
import { QUERIES } from '../../../game/wire/backend/queries';
import { artHTML, thingHTML } from '../pictures';
import { type BoardRow, loadSpeedBoard } from './sync';

/**
 * Only for those who have escaped; others get a toast and no dialog. The rows come from load, so a
 * caller can pass its own source instead of the backend.
 */
export function openSpeedBoard(onClose?: () => void, load = loadSpeedBoard): void {
  if (!escaped(S)) {
    toast(t('haunted.board.locked'));
    return;
  }
  // The dialog opens at once with this text. Its content function reads body again at each redraw,
  // so replacing body and redrawing is enough to show the board.
  let body: Content = html`<p role="status">${t('haunted.board.loading')}</p>`;
  const layer = openDialog({
    id: 'hauntedBoard',
    className: 'hh-card hh-board',
    title: t('haunted.board.title'),
    content: () => body,
    // Not when the game itself sweeps the layers away.
    onBack: ({ close }) => {
      close();
      onClose?.();
    },
  });
  // A failed load becomes the offline text and still passes through the last step, so the loading
  // text is replaced either way.
  void load()
    .then(boardHTML, () => html`<p role="status">${t('haunted.board.offline')}</p>`)
    .then((loaded) => {
      body = loaded;
      layer.redraw();
    });
}

/**
 * Shows time and best at once from the finish, while the place on the board arrives later through
 * the variable place. The board opens above this card, but running again closes it first.
 */
export function showSpeedResult({ ms, best, isNewBest }: HauntedFinish, runAgain: () => void): void {
  let place: Content = t('haunted.speed.checking');
  const again = ({ close }: Layer) => {
    close();
    runAgain();
  };
  const layer = openDialog({
    id: 'hauntedResult',
    className: 'hh-card hh-result',
    title: t(isNewBest ? 'haunted.speed.pb' : 'haunted.speed.escaped'),
    content: (
      shown,
    ) => html`<div class="hh-head">${thingHTML('lantern')}<b class="title">${formatRunTime(ms)}</b></div>
      <p>${isNewBest ? t('haunted.speed.pbSub') : rich('haunted.speed.bestSub', { time: formatRunTime(best) })}</p>
      <p role="status">${place}</p>
      <div class="mv-actions">
        <button type="button" class="btn plain" @click=${shown.close}>${t('haunted.speed.done')}</button>
        <button type="button" class="btn" @click=${() => openSpeedBoard()}>${t('haunted.speed.board')}</button>
        <button type="button" class="btn primary" @click=${() => again(shown)}>${t('haunted.speed.again')}</button>
      </div>`,
  });
  // loadSpeedBoard waits for the sync before it reads, so the run just finished is sent first if
  // it is a new best.
  void loadSpeedBoard()
    .then(ownPlaceHTML, () => t('haunted.board.offline'))
    .then((loaded) => {
      place = loaded;
      layer.redraw();
    });
}

function ownPlaceHTML(rows: BoardRow[]): Content {
  // findIndex gives -1 when no row is one's own, which becomes 0 here. The third row, index 2,
  // becomes rank 3.
  const rank = rows.findIndex(({ isOwn }) => isOwn) + 1;
  return rank > 0 ? rich('haunted.speed.rank', { rank }) : outsideHTML(rows);
}

/**
 * Places are counted from the order of the rows, so they must arrive sorted. An empty board gets a
 * line saying so, and a player without a row of their own gets their best time below the list.
 */
function boardHTML(rows: BoardRow[]): Markup {
  const entries = rows.map(
    ({ name, sp, ms, isOwn }, index) => html`<li class=${classes(isOwn && 'own')}>
      <b class="hh-place">${index + 1}</b>${artHTML(sp)}
      <span data-may-cut>${name ? shownName(name) : t('haunted.board.trainer')}</span><b>${formatRunTime(ms)}</b>
    </li>`,
  );
  return html`<ol tabindex="0">${rows.length ? entries : html`<li>${t('haunted.board.empty')}</li>`}</ol>
    ${!rows.some(({ isOwn }) => isOwn) && html`<p>${outsideHTML(rows)}</p>`}`;
}

function outsideHTML(rows: BoardRow[]): Content {
  const best = S.haunted?.best;
  // Names how many places the board shows: with 37 rows it says 37. An empty board would say 0, so
  // the query's limit stands in.
  const top = rows.length || QUERIES.hauntedSpeedBoard.most;
  // Without a best time there is nothing to compare, and null leaves the text empty.
  return best ? rich('haunted.board.yours', { time: formatRunTime(best), top }) : null;
}
