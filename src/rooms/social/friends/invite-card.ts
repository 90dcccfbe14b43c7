// Who stands behind a link or a scanned code, with one button to add them.
import { addStateOf, lookUpCode, needAccount } from '../../../base/social';
import { html } from '../../../base/ui/html';
import { friendAvatarHTML } from '../../../base/ui/markup/friend';
import { type Layer, openDialog, Z } from '../../../base/ui/overlays';
import { funFlags } from '../../../game/core/flags';
import { t } from '../../../game/core/texts';
import type { Trainer } from '../../../game/meta/social/trainer';
import { showProfile } from '../profile/sheet';
import { say } from '../say';
import { addButtonHTML, nameHTML, standingHTML } from './rows';
import { keepProfile } from './state';

/**
 * Leaves time to see on the button that it worked before the card goes.
 */
const CLOSE_WHEN_DONE_MS = 1600;

/**
 * Has an answer for each error a lookup can return. A malformed code and an unknown one get the
 * same words.
 */
const ANSWERS = {
  self: 'friends.open.self',
  format: 'friends.open.none',
  notfound: 'friends.open.none',
  wait: 'friends.find.wait',
} as const;

let card: Layer | undefined;

/**
 * Ends quietly if there is no account. A lookup that rejects becomes null and gets the network
 * text, apart from the errors the lookup returns itself.
 */
export async function openCode(text: string): Promise<void> {
  if (!(await needAccount())) return;
  const found = await lookUpCode(text).catch(() => null);
  if (!found) say(t('friends.open.net'));
  else if ('error' in found) say(t(ANSWERS[found.error]));
  else if (funFlags.on('friendInviteCard')) showInviteCard(found.profile);
  else showProfile(found.profile);
}

/**
 * Opens the card and closes it again by itself once the trainer can no longer be added or
 * accepted.
 */
export function showInviteCard(trainer: Trainer): void {
  const canAct = () => ['add', 'accept'].includes(addStateOf(trainer.uid, trainer));
  // The state before the first drawing, to compare with later ones. On a card opened for someone
  // who is already a friend it starts out false, so that card stays until it is closed by hand.
  let couldAct = canAct();
  const seeProfile = (layer: Layer) => {
    // The card goes first, so the profile does not open beneath or behind it.
    layer.close();
    showProfile(trainer);
  };
  keepProfile(trainer);
  // A second link or scan replaces the card still open instead of stacking another on it.
  card?.close();
  card = openDialog({
    id: 'friendInvite',
    className: 'mv-question add-card',
    level: Z.modal,
    title: t('friends.invite.title'),
    content: (layer) => html`<div class="add-who">
        ${friendAvatarHTML({ ...trainer, online: false })}
        <span class="row-words"><b>${nameHTML(trainer, { showsTag: true })}</b><small>${standingHTML(trainer)}</small></span>
      </div>
      <div class="mv-actions">
        <button type="button" class="btn plain small" @click=${() => seeProfile(layer)}>${t('friends.invite.profile')}</button>
        ${addButtonHTML(trainer.uid, trainer, { add: t('friends.invite.add'), accept: t('friends.invite.accept') })}
      </div>`,
    afterRender(layer) {
      // Acts just on the change from true to false: after pressing add, the state leaves 'add' and
      // the card closes 1600 ms later. Updating `couldAct` below keeps further renders from
      // setting the timer again.
      if (couldAct && !canAct()) layer.lifetime.after(CLOSE_WHEN_DONE_MS, layer.close);
      couldAct = canAct();
    },
  });
}
