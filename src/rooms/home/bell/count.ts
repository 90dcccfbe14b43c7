// How much waits for the player, and how such a number is worn.
import { type Content, html } from '../../../base/ui/html';
import { allNotices } from '../../../base/ui/navigation';
import { offered } from '../../../base/ui/slots';

const MOST_ON_BADGE = 9;

export function pendingCount(): number {
  return allNotices().reduce((sum, { count }) => sum + count, offered('invites')?.count ?? 0);
}

export function countBadgeHTML(count: number): Content {
  return count > 0 && html`<span class="badge">${count > MOST_ON_BADGE ? `${MOST_ON_BADGE}+` : count}</span>`;
}
