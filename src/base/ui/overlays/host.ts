// `#overlay`, the page's one modal host. It holds one content at a time, whose root has the class "modal", and is
// shown by its inline display. Screens may write to it directly: `installOverlayHost` watches it either way.
import { esc } from '../../../game/core/escape';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { reducedMotion } from '../feel/motion';
import { icon } from '../icons';
import { elementOrNew } from '../page';
import { listenToDialogKeys, trapFocusWhile } from './focus';
import { drawGhosts } from './ghosts';

export interface ModalOptions {
  html: string;
  show?: boolean;
  /** False leaves the content without a close button, a backdrop tap or Escape. */
  dismissable?: boolean;
  /** Not called when other content takes the host. */
  onClose?: () => void;
}

export const Z = { overlay: 1100, modal: 1200, sheet: 1300, toast: 1400 } as const;

const LEAVE_MS = 160;
const CLOSE_CONTROL = '.modal-x, .mv-modal-hdrrow .back';
const CHANGES = { childList: true, attributes: true, attributeFilter: ['style'] };

/** What closing means for a content, by its root. */
const dismissals = new WeakMap<Element, () => void>();
let faded = false;

export function overlayHost(): HTMLElement {
  return elementOrNew('overlay');
}

export function overlayIsShown(): boolean {
  const { display } = overlayHost().style;
  return display !== '' && display !== 'none';
}

export function overlayHasContent(): boolean {
  return overlayIsShown() && overlayHost().innerHTML.trim() !== '';
}

/** Returns the content's root. */
export function showOverlay(markup: string): HTMLElement {
  const host = overlayHost();
  host.classList.remove('mv-ov-leaving');
  host.style.display = 'flex';
  host.innerHTML = markup;
  return currentModal() ?? host;
}

export function hideOverlay({ empty = false } = {}): void {
  overlayHost().style.display = 'none';
  if (empty) overlayHost().replaceChildren();
}

export function modal({ html, show = true, dismissable = true, onClose }: ModalOptions): {
  el: HTMLElement;
  close(): void;
} {
  const el = showOverlay(html);
  if (!show) hideOverlay();
  el.dataset.mvui = dismissable ? '1' : '0';
  injectCloseButton(el);
  return { el, close: closerFor(el, onClose) };
}

/** The way out of this content: works once, and only while the content is still in the host. */
export function closerFor(root: HTMLElement, onClose?: () => void): () => void {
  const close = () => {
    if (!root.isConnected || !dismissals.delete(root)) return;
    hideOverlay({ empty: true });
    onClose?.();
  };
  dismissals.set(root, close);
  return close;
}

/** Lets a screen that wrote to the host itself say what its close button does. */
export function mvSetOverlayDismiss(dismiss: () => void): void {
  const root = currentModal();
  if (!root) return;
  dismissals.set(root, () => {
    dismissals.delete(root);
    dismiss();
  });
}

/** Closes whatever the host shows, as its close button would. */
export function closeOverlay(): void {
  const root = currentModal();
  const dismiss = root && dismissals.get(root);
  if (dismiss) dismiss();
  else hideOverlay();
}

/** Fades the host out; content that arrives meanwhile stays. */
export function leave(): void {
  const host = overlayHost();
  const leaving = host.firstChild;
  if (reducedMotion()) {
    hideOverlay();
    return;
  }
  host.classList.add('mv-ov-leaving');
  setTimeout(() => {
    host.classList.remove('mv-ov-leaving');
    if (host.firstChild !== leaving || !overlayIsShown()) return;
    faded = true;
    hideOverlay();
  }, LEAVE_MS);
}

export function injectCloseButton(root: HTMLElement | null): void {
  if (!root || !takesCloseButton(root) || root.querySelector('.modal-x')) return;
  const label = esc(t('boot.modal.close'));
  root.insertAdjacentHTML(
    'afterbegin',
    `<button type="button" class="modal-x" aria-label="${label}">${icon('close', 20)}</button>`,
  );
  root.firstElementChild?.addEventListener('click', dismissByPlayer);
}

export function installOverlayHost(): void {
  const host = overlayHost();
  const closeControl = () => host.querySelector<HTMLElement>(CLOSE_CONTROL);
  const dialogOptions = () => ({
    dismissible: () => closeControl() !== null,
    onEscape: () => closeControl()?.click(),
  });
  new MutationObserver(() => overlayIsShown() && injectCloseButton(currentModal())).observe(host, CHANGES);
  trapFocusWhile(host, () => overlayIsShown() && currentModal() !== null, dialogOptions, CHANGES);
  drawGhosts(host, CHANGES, overlayIsShown, takeFadedMark);
  listenToDialogKeys();
  host.addEventListener('click', ({ target }) => {
    const root = currentModal();
    if (target === host && root && (takesCloseButton(root) || root.dataset.backdropCloses)) dismissByPlayer();
  });
}

function currentModal(): HTMLElement | null {
  return overlayHost().querySelector('.modal');
}

/** Content that fills the page, lets taps through or draws its own way out gets no close button. */
function takesCloseButton({ dataset, style }: HTMLElement): boolean {
  if (dataset.mvui !== undefined) return dataset.mvui === '1';
  const isBare =
    style.minHeight === '100vh' ||
    Number.parseFloat(style.borderRadius) === 0 ||
    style.pointerEvents === 'none';
  return !isBare && dataset.noX === undefined;
}

function dismissByPlayer(): void {
  const root = currentModal();
  if (root && !dismissals.has(root) && MV.explore?.active()) MV.explore.close();
  else closeOverlay();
}

function takeFadedMark(): boolean {
  const was = faded;
  faded = false;
  return was;
}
