// The three shapes a question or a page over the screen takes. Titles and content are markup: escape names first.
import { esc } from '../../../game/core/escape';
import { backButton } from '../markup/headers';
import { classes } from '../page';
import { trapFocusWhile } from './focus';
import { closerFor, showOverlay } from './host';

export interface PageOptions {
  title?: string;
  /** Phone pixels, or a CSS length. */
  maxWidth?: number | string;
  onClose?: () => void;
}

export interface ConfirmOptions extends PageOptions {
  sub?: string;
  /** Where it stands between top and bottom, as a value of `align-self`. */
  align?: string;
  fullPageOnPhone?: boolean;
  style?: string;
  className?: string;
  /** Replaces the close button; false leaves out the whole header row. */
  leftHTML?: string | false;
  rightHTML?: string;
}

export interface OpenedDialog {
  el: HTMLElement;
  close(): void;
}

let openedSheet: OpenedDialog | undefined;

/** A page that covers the screen. */
export function openModal(html: string, { title, maxWidth, onClose }: PageOptions = {}): OpenedDialog {
  const content = `${headerRow(closeButton(), title)}<div class="mv-modal-body">${html}</div>`;
  return openInHost('mv-modal-page', widthStyle(maxWidth), content, onClose);
}

/** A card in the middle of the screen. */
export function confirmDialog(html: string, options: ConfirmOptions = {}): OpenedDialog {
  const { title, sub, align, fullPageOnPhone, leftHTML = closeButton() } = options;
  const header = leftHTML === false ? '' : headerRow(leftHTML, title, options.rightHTML);
  const content = `${header}${sub ? `<div class="mv-confirm-sub">${sub}</div>` : ''}${html}`;
  const style = [
    !fullPageOnPhone && widthStyle(options.maxWidth),
    align && `align-self:${align}`,
    options.style,
  ];
  const className = classes('mv-confirm', fullPageOnPhone && 'mv-modal-page', options.className);
  return openInHost(className, style.filter(Boolean).join(';'), content, options.onClose);
}

/** A sheet that slides up from the bottom. There is one at a time. */
export function openSheet(
  html: string,
  { title = '', onClose }: Omit<PageOptions, 'maxWidth'> = {},
): OpenedDialog {
  openedSheet?.close();
  const el = document.body.appendChild(document.createElement('div'));
  el.id = 'mvSheet';
  el.className = 'sheet mv-sheet';
  el.innerHTML = `<div class="sheet-card mv-sheet-card">
    <div class="mv-modal-hdrrow">${closeButton()}<h2 class="sheet-hdr mv-sheet-hdr">${title}</h2></div>
    <div class="mv-sheet-body">${html}</div>
  </div>`;
  const closeBtn = el.querySelector<HTMLElement>('.back');
  const stopWatching = watchSheet(el, { closeBtn });
  let isOpen = true;
  const close = () => {
    if (!isOpen) return;
    isOpen = false;
    stopWatching();
    el.remove();
    onClose?.();
  };
  closeBtn?.addEventListener('click', close);
  el.addEventListener('click', ({ target }) => target === el && close());
  requestAnimationFrame(() => el.classList.add('on'));
  openedSheet = { el, close };
  return openedSheet;
}

/** Makes a sheet that opens by gaining the class "on" a modal dialog while it is open. Returns its end. */
export function watchSheet(
  sheet: HTMLElement,
  options: { label?: string | (() => string); closeBtn?: HTMLElement | null } = {},
): () => void {
  const { label, closeBtn } = options;
  const dialogOptions = () => ({
    label: typeof label === 'function' ? label() : label,
    onEscape: () => (closeBtn ? closeBtn.click() : sheet.classList.remove('on')),
  });
  const changes = { attributes: true, attributeFilter: ['class'], childList: true, subtree: true };
  return trapFocusWhile(sheet, () => sheet.classList.contains('on'), dialogOptions, changes);
}

function openInHost(className: string, style: string, content: string, onClose?: () => void): OpenedDialog {
  const marks = 'data-no-x="1" data-backdrop-closes="1"';
  const el = showOverlay(`<div class="modal ${className}" style="${esc(style)}" ${marks}>${content}</div>`);
  const close = closerFor(el, onClose);
  for (const button of el.querySelectorAll('.mv-modal-hdrrow .back')) button.addEventListener('click', close);
  return { el, close };
}

function headerRow(left: string, title?: string, right = ''): string {
  const heading = title ? `<h2 class="mv-modal-title">${title}</h2>` : '';
  return `<div class="${classes('mv-modal-hdrrow', right && 'mv-hdr-split')}">${left}${heading}${right}</div>`;
}

function closeButton(): string {
  return backButton(null, { mode: 'close' });
}

function widthStyle(maxWidth?: number | string): string {
  if (maxWidth === undefined) return '';
  return `max-width:${typeof maxWidth === 'number' ? `${maxWidth / 10}rem` : maxWidth}`;
}
