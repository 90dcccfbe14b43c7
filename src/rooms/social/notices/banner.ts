// A card that slides in at the top, about one friend or several. A newer one replaces it.
import './banner.css';
import { Lifetime } from '../../../base/platform/lifetime';
import { friendOf, isBlocked, onSocialChange } from '../../../base/social/state';
import { type Content, html, renderInto } from '../../../base/ui/html';
import { friendAvatarHTML } from '../../../base/ui/markup/friend';
import { elementOrNew } from '../../../base/ui/page';
import type { Trainer } from '../../../game/meta/social/trainer';

/**
 * Shows one card in the friendBanner element until time runs out, a button is pressed or the
 * friend is blocked. Each card has its own Lifetime that holds its listener, its timer and the
 * removal of the element, so ending it undoes them together.
 */
export interface Banner {
  friend: Trainer;
  title: string;
  line: Content;
  open(): void;
  action?: { label: string; press(): void };
}

let showing: Lifetime | undefined;

export function showBanner({ friend, title, line, open, action }: Banner, ms: number): void {
  // The old card must end before the element is fetched, or its timer would later remove the
  // element that the new card is using.
  showing?.end();
  const life = new Lifetime('friends.banner');
  showing = life;
  const el = elementOrNew('friendBanner');
  el.setAttribute('role', 'status');
  // The card goes first, so it is no longer there when work opens something.
  const closeThen = (work: () => void) => () => {
    life.end();
    work();
  };
  // A new friend's picture arrives a moment after the news.
  const draw = () =>
    renderInto(
      el,
      html`<button type="button" class="banner-card" @click=${closeThen(open)}>
          ${friendAvatarHTML(friendOf(friend.uid) ?? friend)}<span><b data-may-cut>${title}</b><small data-may-cut>${line}</small></span>
        </button>
        ${action && html`<button type="button" class="btn yes small" @click=${closeThen(action.press)}>${action.label}</button>`}`,
    );
  draw();
  life.add(onSocialChange(() => (isBlocked(friend.uid) ? life.end() : draw())));
  life.add(() => el.remove());
  life.after(ms, () => life.end());
}
