// The warnings before signing out, starting over and deleting the account, and what the player is told afterwards.
import './account.css';
import { connectBackend } from '../../../base/backend';
import { S } from '../../../base/save';
import { spinnerHTML } from '../../../base/ui/feel/transition';
import { type Content, html } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { ask, type Layer, openDialog, toast, Z } from '../../../base/ui/overlays';
import { rich } from '../../../base/ui/rich-text';
import { t } from '../../../game/core/texts';
import { deleteAccount, resetTrainer, signOutDevice } from './leave';

/**
 * One page of a warning, shown by warn as a question of its own. Each entry of the list becomes a
 * row with a warning icon; a page without a list shows only its body.
 */
interface Warning {
  title: string;
  body: string;
  list?: readonly Content[];
}

const TOAST_MS = 3500;
/** Long enough to read what happened. */
const RESTART_AFTER_MS = 1200;

export async function confirmSignOut(): Promise<void> {
  const question = { title: t('account.signout.title'), text: t('account.signout.body'), level: Z.modal };
  if (!(await ask({ ...question, confirm: t('account.cloud.signOut'), cancel: t('account.warn.cancel') })))
    return;
  const busy = showBusy(t('account.cloud.syncing'));
  // A connection that cannot be made counts as 'failed', so it ends in the same toast as a
  // sign-out that signOutDevice gives up.
  const outcome = await connectBackend().then(signOutDevice, () => 'failed' as const);
  // The busy dialog stays open here: it keeps the player from touching the game until the reload
  // has replaced the page.
  if (outcome === 'done') return location.reload();
  busy.close();
  // The outcome is part of the text key, so 'pickFirst' and 'failed' each need a text under
  // account.signout, and so would a new outcome.
  toast(t(`account.signout.${outcome}`), TOAST_MS);
}

export async function confirmReset(): Promise<void> {
  const losses = [
    rich('account.reset.p1Name', { name: S.name }),
    t('account.reset.p1Lost'),
    t('account.reset.p1Trophies'),
  ];
  const forOthers = [t('account.reset.p2Friends'), t('account.reset.p2Leaderboard')];
  // Nothing has been touched until the last of the three pages is confirmed; cancelling on any of
  // them leaves the trainer as it was.
  const agrees = await warn([
    { title: t('account.reset.p1Title'), body: t('account.reset.p1Body'), list: losses },
    { title: t('account.reset.p2Title'), body: t('account.reset.p2Body'), list: forOthers },
    { title: t('account.reset.p3Title'), body: t('account.reset.p3Body') },
  ]);
  if (!agrees) return;
  showBusy(t('profile.acct.reset'));
  // There is no outcome to check: resetTrainer reports a failed release on the server by itself
  // and begins the new game anyway.
  await resetTrainer();
  restartWith(t('account.reset.done'));
}

export async function confirmDelete(): Promise<void> {
  const list = [
    t('account.delete.itemTrainer'),
    t('account.delete.itemOnline'),
    t('account.delete.itemSettings'),
  ];
  if (!(await warn([{ title: t('account.delete.title'), body: t('account.delete.body'), list }]))) return;
  const busy = showBusy(t('profile.acct.delete'));
  const outcome = await connectBackend().then(deleteAccount, () => 'failed' as const);
  if (outcome === 'done') return restartWith(t('account.delete.done'));
  busy.close();
  toast(t(`account.delete.${outcome}`), TOAST_MS);
}

/**
 * Asks page by page and stops at the first refusal, so true means that every page was confirmed.
 */
async function warn(pages: readonly Warning[]): Promise<boolean> {
  for (const page of pages) {
    const items = page.list?.map(
      (item) => html`<span role="listitem">${icon('warning', 16)}<span>${item}</span></span>`,
    );
    // The last page is found by identity, and only its button names the final step. Three pages
    // give continue, continue, deleteForever; the single page for deleting the account gives
    // deleteForever at once.
    const agrees = await ask({
      id: 'accountWarning',
      title: page.title,
      text: html`${page.body}${items && html`<span class="well warning-list" role="list">${items}</span>`}`,
      confirm: t(page === pages.at(-1) ? 'account.warn.deleteForever' : 'account.warn.continue'),
      cancel: t('account.warn.cancel'),
      isDangerous: true,
      level: Z.modal,
    });
    if (!agrees) return false;
  }
  return true;
}

/** Nothing may be played between the last sync and the new game. */
function showBusy(title: string): Layer {
  const content = () => spinnerHTML();
  return openDialog({
    id: 'accountBusy',
    className: 'mv-question',
    title,
    content,
    dismissable: false,
    level: Z.modal,
  });
}

/** Every room starts from the new save as it does on a new device. */
function restartWith(message: string): void {
  // The toast is set to 3500 ms but the reload comes after 1200, so the message is still up when
  // the page goes.
  toast(message, TOAST_MS);
  setTimeout(() => location.reload(), RESTART_AFTER_MS);
}
