// One friend in the lists for inviting, and what can be done with them.
import './invites.css';
import { type Content, html, type Markup } from '../../../../base/ui/html';
import { friendAvatarHTML } from '../../../../base/ui/markup/friend';
import { shownName, type Trainer } from '../../../../game/meta/social/trainer';

export function rowHTML(friend: Trainer, status: string, action: Content): Markup {
  return html`<div class="row">${friendAvatarHTML(friend)}
    <div class="grow"><b data-may-cut>${shownName(friend.name)}</b><small>${status}</small></div>${action}
  </div>`;
}

/** Without a deed it cannot be pressed. */
export function buttonHTML(label: string, look = '', press?: () => unknown): Markup {
  return html`<button type="button" class="btn small ${look}" aria-disabled=${!press} @click=${() => press?.()}>${label}</button>`;
}
