// What stands in for a screen that is still on its way, did not come, or could not draw itself.
import { t } from '../../../game/core/texts';
import { loadingHTML } from '../feel/transition';
import { html, type Markup } from '../html';
import { icon } from '../icons';
import { emptyState } from '../markup/empty-state';

/**
 * Builds the markup for the three cases where a screen's own content cannot be shown: a loading
 * sign, a failed load and a failed drawing. The two failures share one alert panel and differ in
 * their words and buttons. The caller passes in `goHome`, so nothing here navigates by itself.
 */
export function waitingHTML(): Markup {
  return html`<div class="screen-waiting">${loadingHTML()}</div>`;
}

/**
 * Reloading the whole page is the main choice, as it fetches the screen afresh; home remains as
 * the plain button.
 */
export function failedLoadHTML(goHome: () => void): Markup {
  return messageHTML(
    t('nav.load.title'),
    t('nav.load.body'),
    html`<button type="button" class="btn plain" @click=${goHome}>${t('nav.error.home')}</button>
      <button type="button" class="btn primary" @click=${() => location.reload()}>${t('nav.load.reload')}</button>`,
  );
}

export function brokenScreenHTML(goHome: () => void): Markup {
  return messageHTML(
    t('nav.error.title'),
    t('nav.error.body'),
    html`<button type="button" class="btn primary" @click=${goHome}>${t('nav.error.home')}</button>`,
  );
}

/**
 * The `alert` role makes screen readers announce the message when it takes the screen's place.
 */
function messageHTML(title: string, description: string, buttons: Markup): Markup {
  return html`<div class="panel screen-message" role="alert">
    ${emptyState({ icon: icon('warning', 42), title, description })}
    <div class="mv-actions">${buttons}</div>
  </div>`;
}
