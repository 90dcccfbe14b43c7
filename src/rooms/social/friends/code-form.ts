// Typing in a friend's code, and who was found by it.
import { isBlocked, type Lookup, lookUpCode } from '../../../base/social';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { render } from '../../../base/ui/navigation';
import { t } from '../../../game/core/texts';
import { codeFromParts } from '../../../game/meta/social/friend-codes';
import type { Trainer } from '../../../game/meta/social/trainer';
import { addButtonHTML, rowHTML } from './rows';
import { keepProfile } from './state';

/** A trainer, or what to say instead. */
type Result = Trainer | string | undefined;

/** Room for a pasted link. */
const LONGEST_CODE = 256;

/**
 * Kept outside the markup, so that a result outlasts each redraw. A string is a message, an object
 * is the trainer found.
 */
const results: Record<'code' | 'name', Result> = { code: undefined, name: undefined };
/**
 * The number of the newest search, shared by both forms: a search in one also makes a pending
 * answer in the other outdated.
 */
let lookups = 0;

/**
 * Raising the number keeps a lookup still under way from filling the form later. The result by
 * name stays, and nothing is rendered here.
 */
export function clearLookup(): void {
  lookups++;
  results.code = undefined;
}

export function codeFormHTML(): Markup {
  const find = (event: Event) => {
    // Relies on the name field standing before the tag field in the form. A pasted link may fill
    // the first alone, so one filled field is enough to go on.
    const [name = '', tag = ''] = typedInto(event);
    if (!name && !tag) return;
    // Parts that make no code are answered right here, without a lookup.
    const code = codeFromParts(name, tag);
    if (code) searchCode(code);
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
    ${resultHTML('code', t('friends.sheet.hint'))}
  </div>`;
}

export function searchCode(code: string): void {
  void search('code', lookUpCode(code), (error) => t(`friends.find.${error}`));
}

/**
 * Takes a lookup that is already running and shows its outcome in `form`. It handles a rejection
 * itself, so callers may leave the promise alone.
 */
export async function search(
  form: keyof typeof results,
  lookup: Promise<Lookup>,
  wordsFor: (error: Extract<Lookup, { error: string }>['error']) => string,
): Promise<void> {
  // If search 1 is slow and search 2 starts meanwhile, `lookups` is 2 when answer 1 arrives. 1 is
  // not 2, so the late answer is dropped before it can overwrite the newer one.
  const ticket = ++lookups;
  show(form, t('friends.find.looking'));
  // A rejected lookup becomes null, which gets the network text; an error the lookup itself
  // returned gets its words from `wordsFor`.
  const found = await lookup.catch(() => null);
  if (ticket !== lookups) return;
  if (!found || 'error' in found) return show(form, found ? wordsFor(found.error) : t('friends.find.net'));
  // Stored before show renders, so the profile is known by the time the row is drawn.
  keepProfile(found.profile);
  show(form, found.profile);
  document.querySelector('.code-box .friend-row')?.scrollIntoView({ block: 'nearest' });
}

function show(form: keyof typeof results, result: Result): void {
  results[form] = result;
  render();
}

/** Who was found, or why nobody was; `hint` until there has been a search. */
export function resultHTML(form: keyof typeof results, hint = ''): Content {
  const result = results[form] ?? hint;
  if (typeof result !== 'object') return html`<p class="sub" role="status">${result}</p>`;
  const buttons = addButtonHTML(result.uid, result);
  // A lookup is shown without presence, hence `online: false`. A blocked trainer is still shown,
  // but dimmed.
  return rowHTML({ ...result, online: false }, { showsTag: true, buttons, isDimmed: isBlocked(result.uid) });
}

/**
 * Trimmed values of the form's inputs in document order. Without preventDefault the browser would
 * submit the form and leave the page. If the event comes from no form the list is empty, so
 * callers need defaults.
 */
export function typedInto(event: Event): string[] {
  event.preventDefault();
  const fields = event.target instanceof HTMLFormElement ? [...event.target.querySelectorAll('input')] : [];
  return fields.map(({ value }) => value.trim());
}
