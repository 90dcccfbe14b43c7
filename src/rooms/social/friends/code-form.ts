// Typing in a friend's code or name, and who was found by it.
import { isBlocked, type Lookup, lookUpCode, lookUpName } from '../../../base/social';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { render } from '../../../base/ui/navigation';
import { t } from '../../../game/core/texts';
import { TRAINER_MAX } from '../../../game/meta/collection/names';
import { codeFromParts } from '../../../game/meta/social/friend-codes';
import type { Trainer } from '../../../game/meta/social/trainer';
import { addButtonHTML, rowHTML } from './rows';
import { keepProfile } from './state';

/** A trainer, or what to say instead. */
type Result = Trainer | string | undefined;

/** Room for a pasted link. */
const LONGEST_CODE = 256;

const results: Record<'code' | 'name', Result> = { code: undefined, name: undefined };
let lookups = 0;

export function clearLookup(): void {
  lookups++;
  results.code = undefined;
}

export function codeFormHTML(): Markup {
  const find = (event: Event) => {
    const [name = '', tag = ''] = typedInto(event);
    if (!name && !tag) return;
    const code = codeFromParts(name, tag);
    if (code) void search('code', lookUpCode(code), (error) => t(`friends.find.${error}`));
    else show('code', t('friends.find.parts'));
  };
  return html`<div class="list code-box">
    <form class="code-form" @submit=${find}>
      <input class="text-field" name="name" maxlength=${LONGEST_CODE} placeholder=${t('friends.sheet.name')} aria-label=${t('friends.sheet.name-aria')}
        autocomplete="off" autocorrect="off" spellcheck="false">
      <b aria-hidden="true">#</b>
      <input class="text-field" name="tag" maxlength="5" inputmode="numeric" placeholder="1234" aria-label=${t('friends.sheet.tag-aria')} autocomplete="off">
      <button class="btn small">${t('friends.add.find')}</button>
    </form>
    ${resultHTML(results.code ?? t('friends.sheet.hint'))}
  </div>`;
}

export function nameFormHTML(): Markup {
  const find = (event: Event) => {
    const [name] = typedInto(event);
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
    ${resultHTML(results.name)}
  </div>`;
}

async function search(
  form: keyof typeof results,
  lookup: Promise<Lookup>,
  wordsFor: (error: 'format' | 'notfound' | 'self') => string,
): Promise<void> {
  const ticket = ++lookups;
  show(form, t('friends.find.looking'));
  const found = await lookup.catch(() => null);
  if (ticket !== lookups) return;
  if (!found || 'error' in found) return show(form, found ? wordsFor(found.error) : t('friends.find.net'));
  keepProfile(found.profile);
  show(form, found.profile);
  document.querySelector('.code-box .friend-row')?.scrollIntoView({ block: 'nearest' });
}

function show(form: keyof typeof results, result: Result): void {
  results[form] = result;
  render();
}

function resultHTML(result: Result): Content {
  if (typeof result !== 'object') return html`<p class="sub" role="status">${result}</p>`;
  const buttons = addButtonHTML(result.uid, result);
  return rowHTML({ ...result, online: false }, { showsTag: true, buttons, isDimmed: isBlocked(result.uid) });
}

function typedInto(event: Event): string[] {
  event.preventDefault();
  const fields = event.target instanceof HTMLFormElement ? [...event.target.querySelectorAll('input')] : [];
  return fields.map(({ value }) => value.trim());
}
