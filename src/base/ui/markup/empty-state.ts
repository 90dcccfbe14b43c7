// What a list or a screen says when it has nothing to show.
import { type Content, html, type Markup } from '../html';

interface EmptyState {
  icon?: Content;
  title?: Content;
  /** One sentence that says what to do. */
  description?: Content;
}

export function emptyState({ icon, title, description }: EmptyState): Markup {
  return html`<div class="empty empty-rich">
    ${icon && html`<div class="empty-i">${icon}</div>`}
    ${title && html`<div class="empty-t">${title}</div>`}
    ${description && html`<div class="empty-s">${description}</div>`}
  </div>`;
}
