// The one field for a whole friend code, and the search by name.
import { lookUpName } from '../../../../base/social';
import { html, type Markup } from '../../../../base/ui/html';
import { t } from '../../../../game/core/texts';
import { TRAINER_MAX } from '../../../../game/meta/collection/names';
import { resultHTML, search, searchCode, typedInto } from '../code-form';

/**
 * Two small search forms, one for a friend code typed in one piece and one for a trainer's name.
 * Each reads its field through typedInto on submit and hands the text to code-form, which also
 * draws the outcome through resultHTML. The first argument of resultHTML, 'code' or 'name', keeps
 * the two outcomes apart.
 */
const LONGEST_CODE = 60;

export function wholeCodeFormHTML(): Markup {
  // The button has no type, so it submits the form, and a press of Enter takes this same path. An
  // empty field starts no search.
  const find = (event: Event) => {
    const [code] = typedInto(event);
    if (code) searchCode(code);
  };
  return html`<div class="list code-box">
    <form class="code-form" @submit=${find}>
      <input class="text-field whole-code" name="name" maxlength=${LONGEST_CODE} placeholder=${t('friends.find.example')} aria-label=${t('friends.add.code-aria')}
        autocapitalize="characters" autocomplete="off" autocorrect="off" spellcheck="false">
      <button class="btn small">${t('friends.add.find')}</button>
    </form>
    ${resultHTML('code', t('friends.add.code-hint'))}
  </div>`;
}

export function nameFormHTML(): Markup {
  const find = (event: Event) => {
    const [name] = typedInto(event);
    // Only the error 'self' has words of its own. Any other error reads as nobody found under the
    // typed name.
    const wordsFor = (error: string) =>
      error === 'self' ? t('friends.search.you') : t('friends.search.none', { name });
    if (name) void search('name', lookUpName(name), wordsFor);
  };
  const label = t('friends.find.search-a-trainer-name');
  return html`<div class="list code-box">
    <form class="code-form" @submit=${find}>
      <input class="text-field" name="name" maxlength=${TRAINER_MAX} placeholder=${label} aria-label=${label} autocomplete="off">
      <button class="btn small">${t('friends.find.find')}</button>
    </form>
    ${resultHTML('name')}
  </div>`;
}
