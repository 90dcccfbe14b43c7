// A title of the login streak, in the look of its tier.
import '../look/daily-titles.css';
import { tk } from '../../../game/core/texts';
import { DAILY_TITLES } from '../../../game/meta/daily-titles';
import { type Content, html } from '../html';

export function dailyTitleName(id: string): string {
  return tk(`daily.title.name.${id.replaceAll('_', '')}`);
}

/** The id may be another player's: one that names no title shows nothing. */
export function dailyTitleHTML(id: string | null | undefined): Content {
  const title = DAILY_TITLES.find((known) => known.id === id);
  return title && html`<span class="mv-title mv-title-${title.tier}">${dailyTitleName(title.id)}</span>`;
}
