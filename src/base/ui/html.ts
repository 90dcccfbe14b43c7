// The one way markup gets into a page. Only the fixed text of an `html` template is markup: whatever stands in a
// `${}` is text unless it is a template itself, so nobody has to remember to escape a name.

import { nothing, render, type TemplateResult, html as template } from 'lit-html';
import type { DirectiveResult } from 'lit-html/directive.js';
import { unsafeHTML } from 'lit-html/directives/unsafe-html.js';
import { withFields } from '../../game/core/records';
import { keepSight } from './taps/sights';

export { keyed } from 'lit-html/directives/keyed.js';
export { live } from 'lit-html/directives/live.js';
export { ref } from 'lit-html/directives/ref.js';
export { repeat } from 'lit-html/directives/repeat.js';
export { styleMap } from 'lit-html/directives/style-map.js';
export { nothing };

export type Markup = TemplateResult;

/** What can be shown. Strings and numbers are text; `false`, `null` and `undefined` show nothing. */
export type Content =
  | Markup
  | DirectiveResult
  | Node
  | string
  | number
  | false
  | null
  | undefined
  | typeof nothing
  | readonly Content[];

const OPENS_ATTRIBUTE = /=["']?$/;

const textTemplates = new Map<string, TemplateStringsArray>();

/** `${isNew && html`…`}` shows nothing when false. As an attribute's whole value, false stays "false". */
export function html(strings: TemplateStringsArray, ...values: unknown[]): Markup {
  const shown = values.map((value, index) => {
    const mayHoldFalse = value === false || Array.isArray(value);
    return mayHoldFalse && !OPENS_ATTRIBUTE.test(strings[index]) ? withoutFalse(value) : value;
  });
  return template(strings, ...shown);
}

/** Patches what `container` showed before, so focus, typed text, scrolling and animations stay as they are. */
export function renderInto(container: HTMLElement | DocumentFragment, content: Content): void {
  keepSight();
  render(withoutFalse(content), container);
}

/** A loose element, for code that places and moves it by itself. It is never patched. */
export function elementOf(markup: Markup): HTMLElement {
  const fragment = document.createDocumentFragment();
  renderInto(fragment, markup);
  const element = fragment.firstElementChild;
  if (!(element instanceof HTMLElement)) throw new Error('the markup holds no element');
  return element;
}

/** Once and for all, in an element that no template draws again. */
export function replaceContent(element: Element, content: Content): void {
  const fragment = document.createDocumentFragment();
  renderInto(fragment, content);
  element.replaceChildren(fragment);
}

/** SVG text that our own painters put together from numbers and fixed words. Never for anything from outside. */
export function drawing(svgText: string): Markup {
  return template`${unsafeHTML(svgText)}`;
}

/** For the text catalogs, whose tags are ours: `pieces` are the fixed words around the `values`. */
export function catalogMarkup(pieces: string[], values: Content[]): Markup {
  const key = pieces.join('\0');
  const strings = textTemplates.get(key) ?? withFields(pieces, { raw: pieces });
  textTemplates.set(key, strings);
  return html(strings, ...values);
}

function withoutFalse(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(withoutFalse);
  return value === false ? '' : value;
}
