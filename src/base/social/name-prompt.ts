// Asks for a trainer name, when something online needs one and the save has none that will do.
import { t } from '../../game/core/texts';
import { TRAINER_MAX, type TrainerNameIssue } from '../../game/meta/collection/names';
import { html } from '../ui/html';
import { type Layer, openDialog, Z } from '../ui/overlays';

/**
 * Turns a name issue into words and asks for a name in a dialog. askForName wraps the dialog in a
 * promise: submitting the form resolves it with the trimmed name, closing it otherwise resolves it
 * with null.
 */
export function trainerIssueText(reason: TrainerNameIssue): string {
  return reason === 'long' ? t('trainer.name.long', { n: TRAINER_MAX }) : t(`trainer.name.${reason}`);
}

/** Null when the player backs out. */
export function askForName(title: string, sub: string, initial = ''): Promise<string | null> {
  return new Promise((resolve) => {
    const submit = (event: Event, layer: Layer) => {
      event.preventDefault();
      const name = layer.el.querySelector('input')?.value.trim();
      // An empty name, or one of spaces alone, leaves the dialog open and the promise pending.
      if (!name) return;
      // This must come before the close. onClose resolves with null, and a promise keeps the first
      // value it gets.
      resolve(name);
      layer.close();
    };
    const content = (
      layer: Layer,
    ) => html`<form class="list" @submit=${(event: Event) => submit(event, layer)}>
      <input class="text-field" maxlength=${TRAINER_MAX} autocomplete="off" enterkeyhint="done" value=${initial} aria-label=${title}>
      <div class="mv-actions">
        <button type="button" class="btn plain" @click=${layer.close}>${t('account.warn.cancel')}</button>
        <button class="btn primary">${t('account.warn.continue')}</button>
      </div>
    </form>`;
    openDialog({
      id: 'namePrompt',
      className: 'mv-question',
      level: Z.sheet,
      title,
      sub,
      content,
      onClose: () => resolve(null),
    });
  });
}
