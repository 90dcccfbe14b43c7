// The sheet in which a creature gets, changes or loses its nickname.
import { type CreatureRecord, commit, displayName } from '../../../base/save';
import { haptic } from '../../../base/ui/feel';
import { html } from '../../../base/ui/html';
import { render } from '../../../base/ui/navigation';
import { type Layer, openDialog } from '../../../base/ui/overlays';
import { own } from '../../../game/core/own';
import { t } from '../../../game/core/texts';
import { NICKNAME_MAX, nicknameOf, rename } from '../../../game/meta/collection/names';

/**
 * Shows a dialog with one text field and saves what was typed through rename, inside a commit. The
 * error text lives in the closure of the open sheet, and content reads it again whenever the sheet
 * is redrawn. Success closes the sheet and draws the page behind it anew; a refusal keeps the
 * sheet open with the typed text. This table turns reasons for a refusal into texts.
 */
const ERRORS = {
  long: 'creature.nick.errLong',
  chars: 'creature.nick.errChars',
  blocked: 'creature.nick.errBlocked',
} as const;
const FOCUS_AFTER_MS = 60;

export function openNicknameSheet(creature: CreatureRecord): void {
  const before = nicknameOf(creature);
  let error = '';

  // The handlers use sheet, which is assigned further down. That works because they run on events
  // or a timer, after openDialog has returned; calling one while content is first built would
  // throw.
  const showError = (text: string) => {
    error = text;
    sheet.redraw();
  };
  const focusInput = () => {
    const input = sheet.el.querySelector('input');
    input?.focus();
    // Start and end are both the length, so nothing is selected and the caret stands behind the
    // last letter.
    input?.setSelectionRange(input.value.length, input.value.length);
  };
  const submit = (event: Event) => {
    // Without this the browser would submit the form itself and reload the page.
    event.preventDefault();
    const outcome = commit((save) =>
      rename(save, creature.uid, sheet.el.querySelector('input')?.value ?? ''),
    );
    haptic(outcome.ok ? 'light' : 'error');
    if (outcome.ok) {
      sheet.close();
      return render();
    }
    // A reason that is not in the table leaves the message empty, so the player just feels the
    // error buzz and gets the field back.
    const key = own(ERRORS, outcome.reason);
    showError(key ? t(key) : '');
    focusInput();
  };
  const content = ({ close }: Layer) => html`<form @submit=${submit}>
    <input class="well" type="text" value=${before} maxlength=${NICKNAME_MAX} placeholder=${displayName(creature)}
      aria-label=${t('creature.nick.title')} autocomplete="off" autocorrect="off" spellcheck="false" autocapitalize="words"
      enterkeyhint="done" @input=${() => showError('')}>
    <p role="alert">${error}</p>
    <div class="mv-actions">
      <button type="button" class="btn plain" @click=${close}>${t('creature.nick.cancel')}</button>
      <button class="btn primary">${t('creature.nick.done')}</button>
    </div>
  </form>`;

  const sheet = openDialog({ title: t('creature.nick.title'), className: 'cd2-nickname', content });
  sheet.lifetime.after(FOCUS_AFTER_MS, focusInput);
}
