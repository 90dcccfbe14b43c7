// Giving out the player's friend code: as a QR code, a link, or words to copy.
import './friends.css';
import { nativeBridge } from '../../../base/platform/native-bridge';
import { copyText } from '../../../base/platform/sharing';
import { needAccount, social } from '../../../base/social';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { openDialog, toast, Z } from '../../../base/ui/overlays';
import { funFlags } from '../../../game/core/flags';
import { setFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { messageOf } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { displayCode, shareUrl } from '../../../game/meta/social/friend-codes';
import { qrMatrix, qrPath } from '../../../game/meta/social/qr-code';
import { linkOrigin } from './link-origin';

/**
 * Gives out the player's friend code as a QR picture, a share message with a link, or text on the
 * clipboard. Everything starts from ownCode(), which derives words and link from the account at
 * the moment of the call and yields null without a tag or with the flag off. Templates take that
 * null and draw something else, while showQR() and share() go through codeToGive(), which can
 * first ask for an account. The last QR path is kept at module level for the next drawing.
 */
interface OwnCode {
  words: string;
  link: string;
}

/**
 * Empty margin around the QR picture, in modules. It counts on both sides: a matrix of 25 modules
 * gets a size of 25 + 2 * 3 = 31 and the box "-3 -3 31 31".
 */
const QUIET_ZONE = 3;

/**
 * Holds one picture, keyed by its link, so redrawing the same code skips the matrix work. A
 * different link replaces it.
 */
let drawn: { link: string; size: number; path: string } | undefined;

export function ownCode(): OwnCode | null {
  const { name = '', tag } = social.account ?? {};
  // A missing account ends here too, because the destructuring falls back to an empty object and
  // leaves the tag undefined.
  if (!tag || !funFlags.on('friendCodes')) return null;
  return { words: displayCode(name, tag), link: shareUrl({ name, tag }, linkOrigin()) };
}

export function heroHTML(): Markup {
  const code = ownCode();
  const picture = code
    ? html`<button type="button" class="qr-frame" aria-label=${t('friends.hero.qr-bigger')} @click=${showQR}>${qrHTML(code)}</button>`
    : html`<span class="qr-frame is-empty">${icon('friends', 56)}</span>`;
  return html`<section class="panel paper friends-hero">
    ${picture}
    <div class="friends-hero-words">
      <h2 data-fit="11">${t(code ? 'friends.qr.title' : 'friends.hero.code')}</h2>
      ${ownCodeWordsHTML()}
    </div>
    <div class="friends-hero-buttons">
      <button type="button" class="btn small" ?disabled=${!code} @click=${share}>${icon('share', 18)}${t('friends.hero.share')}</button>
      <button type="button" class="btn small" @click=${() => MV.social.scan()}>${icon('search', 18)}${t('friends.hero.scan')}</button>
    </div>
  </section>`;
}

/** Without a code, what friends can still find the player by, or what is missing for it. */
export function ownCodeWordsHTML(): Content {
  const { account, needsName } = social;
  // The name is asked for only while there is no account. With one, the chip comes first and its
  // null leads to the bare account name.
  if (needsName && !account) return html`<p>${t('friends.add.pick-name')}</p>`;
  return ownCodeChipHTML() ?? (account && html`<b class="own-code">${account.name}</b>`);
}

export function ownCodeChipHTML(): Content {
  const code = ownCode();
  if (!code) return null;
  return html`<button type="button" class="own-code" data-fit="8" title=${t('friends.hub.copy-my-friend-code')}
    @click=${() => copy(code.words, t('friends.toast.code-copied'))}>${code.words}</button>`;
}

export async function showQR(): Promise<void> {
  // Fetched once, before the dialog opens, so the dialog keeps showing this code however often it
  // calls content.
  const code = await codeToGive();
  if (!code) return;
  const content = () => html`<div class="qr-frame">${qrHTML(code)}</div>
    <div><b class="own-code">${code.words}</b><p class="sub">${t('friends.qr.hint')}</p></div>`;
  openDialog({
    id: 'ownQr',
    className: 'mv-question qr-dialog',
    level: Z.sheet,
    title: t('friends.qr.title'),
    content,
  });
}

/** By the device's share sheet; where there is none or it fails, onto the clipboard. */
export async function share(): Promise<void> {
  const code = await codeToGive();
  if (!code) return;
  const content = { title: 'Morvalo', text: t('friends.share.text', { code: code.words }), url: code.link };
  try {
    // Only a missing share function moves on to the next choice, since the optional calls then
    // give undefined. A share that rejects lands in the catch instead.
    const sharing =
      nativeBridge()?.share?.({ ...content, dialogTitle: t('friends.share.dialog') }) ??
      navigator.share?.(content);
    // The await has to stay inside the try: returning the bare promise would let its rejection
    // pass the catch, and the clipboard would not be reached.
    if (sharing) return void (await sharing);
  } catch (error) {
    // Closing the share sheet is a choice and not a failure, so nothing is copied. Browsers report
    // it as an AbortError; otherwise a message containing "cancel" counts.
    if ((error instanceof Error && error.name === 'AbortError') || /cancel/i.test(messageOf(error))) return;
  }
  await copy(`${content.text} ${content.url}`, t('friends.toast.link-copied'));
}

/** Whoever has no code yet is asked for the name that it is made of. */
async function codeToGive(): Promise<OwnCode | null> {
  // The code is read again after needAccount(), because the first null was taken before there was
  // an account. It can still be null, for instance with the flag off, so callers must check.
  return ownCode() ?? ((await needAccount()) && ownCode());
}

function qrHTML({ words, link }: OwnCode): Markup {
  if (drawn?.link !== link) {
    // Where the link gives no matrix the words alone are encoded, and after that an empty matrix
    // keeps the drawing from failing.
    const matrix = qrMatrix(link) ?? qrMatrix(words) ?? [];
    drawn = { link, size: matrix.length + 2 * QUIET_ZONE, path: qrPath(matrix) };
  }
  const box = `${-QUIET_ZONE} ${-QUIET_ZONE} ${drawn.size} ${drawn.size}`;
  return html`<svg viewBox=${box} shape-rendering="crispEdges" role="img" aria-label=${t('friends.qr.label', { code: words })}><path d=${drawn.path} /></svg>`;
}

async function copy(text: string, done: string): Promise<void> {
  // The selection is tried only after copyText() reports no success, and the toast confirms a copy
  // that either of them reported.
  if ((await copyText(text)) || copyBySelection(text)) toast(done);
}

/** A page that is served without TLS has no clipboard. */
function copyBySelection(text: string): boolean {
  const focused = document.activeElement;
  const field = setFields(document.createElement('textarea'), {
    value: text,
    readOnly: true,
    className: 'sr-only',
  });
  // The order matters: the field must be in the document to be selected, and the copy command
  // takes the current selection. Selecting can move the focus, so it is given back below.
  document.body.appendChild(field).select();
  const isCopied = document.execCommand('copy');
  field.remove();
  if (focused instanceof HTMLElement) focused.focus();
  return isCopied;
}
