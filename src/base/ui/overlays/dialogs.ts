// The shapes that a question or a page over the screen takes. A title that is a string is text, like any other.
import { t } from '../../../game/core/texts';
import { type Content, html, type Markup } from '../html';
import { icon } from '../icons';
import { classes } from '../page';
import { type Layer, type LayerOptions, openLayer } from './layers';

export interface DialogOptions extends LayerOptions {
  title: Content;
  /** A line under the title. */
  sub?: Content;
}

export interface Question extends Pick<LayerOptions, 'id' | 'level' | 'dismissable'> {
  title: Content;
  text?: Content;
  confirm: Content;
  /** Without it, the question is a message with one button. */
  cancel?: Content;
  /** Saying yes loses something. */
  isDangerous?: boolean;
}

/** A card in the middle of the screen. `className` goes on the card. */
export function openDialog(options: DialogOptions): Layer {
  const content = (layer: Layer) => html`<div class="modal mv-confirm ${options.className}">
    ${headerHTML(layer, options)}
    ${options.sub && html`<p class="mv-confirm-sub">${options.sub}</p>`}
    ${options.content(layer)}
  </div>`;
  return openLayer({ ...options, className: undefined, content });
}

/** A page that covers the screen; an edge swipe pulls it away. */
export function openPage(options: DialogOptions): Layer {
  const content = (layer: Layer) => html`<div class="modal mv-modal-page ${options.className}">
    ${headerHTML(layer, options)}
    <div class="mv-modal-body">${options.content(layer)}</div>
  </div>`;
  return openLayer({ ...options, className: 'mv-full', content });
}

/** A sheet that slides up from the bottom. */
export function openSheet(options: DialogOptions): Layer {
  const content = (layer: Layer) => html`<div class="sheet-card ${options.className}">
    ${headerHTML(layer, options)}
    ${options.sub && html`<p class="sub">${options.sub}</p>`}
    <div class="mv-sheet-body">${options.content(layer)}</div>
  </div>`;
  return openLayer({ ...options, className: 'sheet', content });
}

/** True for the confirming button; every other way out is a no. */
export function ask({ title, text, confirm, cancel, isDangerous, ...options }: Question): Promise<boolean> {
  return new Promise((resolve) => {
    const agree = (layer: Layer) => {
      resolve(true);
      layer.close();
    };
    const content = (layer: Layer) => html`<div class="mv-actions">
      ${cancel && html`<button type="button" class="btn plain" @click=${layer.close}>${cancel}</button>`}
      <button type="button" class=${classes('btn', isDangerous ? 'danger' : 'primary')} @click=${() => agree(layer)}>${confirm}</button>
    </div>`;
    openDialog({
      ...options,
      title,
      sub: text,
      content,
      className: 'mv-question',
      onClose: () => resolve(false),
    });
  });
}

/** The cross in the corner of a card that draws its own head. */
export function closeButtonHTML(close: () => void): Markup {
  return html`<button type="button" class="modal-x" aria-label=${t('ui.common.close')} @click=${close}>${icon('close', 20)}</button>`;
}

function headerHTML(layer: Layer, { title, dismissable = true }: DialogOptions): Markup {
  const wayOut = html`<button type="button" class="back back-close" aria-label=${t('ui.common.close')} @click=${layer.back}>${icon('close', 20)}</button>`;
  return html`<div class="mv-modal-hdrrow">${dismissable && wayOut}<h2 class="mv-modal-title">${title}</h2></div>`;
}
