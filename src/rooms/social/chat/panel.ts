// The party's chat panel: the conversation on one side, the phrases on the other, and a line to type where that is allowed.
import './chat.css';
import type { End } from '../../../base/platform/lifetime';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { type Layer, openLayer } from '../../../base/ui/overlays';
import { classes } from '../../../base/ui/page';
import { own } from '../../../game/core/own';
import { setFields } from '../../../game/core/records';
import { t } from '../../../game/core/texts';
import { messageText } from '../../../game/meta/social/lobby-chat';
import type { Conversation, Wording } from './conversation';
import { setListed } from './lists';
import { messagesHTML } from './messages';
import { PhrasePicker } from './picker';
import { acceptsRules, rulesAreAccepted } from './sheets';
import type { ChatView } from './view';

const NOTICE_MS = 5000;
/**
 * nearBottom is how far the list may be from its end and still count as read to the end. keyboard
 * is how much height must be lost before a keyboard is assumed, so a small change of the browser's
 * bars does not count.
 */
const PIXELS = { nearBottom: 40, keyboard: 60 };

const REFUSALS = {
  chat_off: 'chat.notice.chatoff',
  not_member: 'chat.notice.notmember',
  slow_down: 'chat.notice.slowdown',
  preset_unavailable: 'chat.notice.presetunavailable',
  unavailable: 'chat.notice.unavailable',
  preset_only: 'chat.notice.presetonly',
  room_preset_only: 'chat.notice.roompresetonly',
  empty: 'chat.notice.empty',
  too_long: 'chat.notice.toolong',
  pii: 'chat.notice.pii',
  restricted: 'chat.notice.restricted',
} as const;

/** A newer server may have more reasons. */
const wordsFor = (refusal: string) => own(REFUSALS, refusal) ?? 'chat.notice.cantsend';

/**
 * Ties the panel and the conversation together for as long as the layer is open. The conversation
 * outlives the panel, so closing must undo whatever was set on it here.
 */
export function openChatPanel(chat: Conversation): Layer {
  let panel: ChatPanel | undefined;
  const layer = openLayer({
    id: 'partyChat',
    className: 'chat-layer',
    label: t('chat.lobby.label'),
    // The panel needs the layer, which exists only once content is called. Later renders reuse the
    // same panel, because scroll state, notice and pending text live in it.
    content(opened) {
      panel ??= new ChatPanel(chat, opened);
      return panel.html();
    },
    afterRender: () => panel?.keepAtBottom(),
  });
  // From here on each change in the conversation redraws the panel, and hear() no longer says
  // safety notices aloud.
  chat.onChange = layer.redraw;
  // When the conversation ends, for example on leaving the room, its panel closes too.
  layer.lifetime.add(chat.life.add(layer.close));
  layer.lifetime.add(() => {
    chat.onChange = undefined;
    chat.noteTyping(false);
  });
  // The status may have changed since the last opening. The restriction notice is sticky because
  // it describes a lasting state, not the outcome of one tap.
  void chat.refreshStatus().then(() => {
    if (chat.status.restrictedUntil) panel?.notice(t('chat.notice.restricted'), { isSticky: true });
  });
  return layer;
}

class ChatPanel implements ChatView {
  /**
   * The words being sent, or null when nothing is on its way. It also serves as the lock that lets
   * one message out at a time.
   */
  pending: string | null = null;
  readonly life;
  readonly redraw;

  private readonly picker: PhrasePicker;
  private noticeText = '';
  private endNotice?: End;
  private isAtBottom = true;
  /**
   * The newest message seen at the bottom. The jump button shows while the list ends in a
   * different one.
   */
  private lastReadId?: string;

  constructor(
    readonly chat: Conversation,
    private readonly layer: Layer,
  ) {
    this.life = layer.lifetime;
    this.redraw = layer.redraw;
    this.picker = new PhrasePicker(this);
    this.fitToKeyboard();
  }

  html(): Markup {
    const messages = this.chat.messages();
    // Say the player reads up to message 5 and scrolls up. Message 6 arrives, lastReadId stays at
    // 5, and the jump button appears. The jump sets isAtBottom, so the next render marks 6 as read
    // and keepAtBottom() scrolls down to it.
    if (this.isAtBottom || this.pending) this.lastReadId = messages.at(-1)?.id;
    const jump = () => {
      this.isAtBottom = true;
      this.redraw();
    };
    return html`<div class="modal chat-panel">
      <div class="mv-modal-hdrrow">
        <button type="button" class="back back-close" aria-label=${t('chat.lobby.close')} @click=${this.layer.close}>${icon('close', 20)}</button>
        <h2 class="mv-modal-title">${t('chat.lobby.title')}</h2>
      </div>
      <div class="chat-talk">
        <div class="well chat-list" role="log" tabindex="0" aria-label=${t('chat.lobby.label')} @scroll=${this.noteScroll}>${messagesHTML(this, messages)}</div>
        ${messages.at(-1)?.id !== this.lastReadId && html`<button type="button" class="btn small chat-jump" @click=${jump}>${t('chat.jump.new')}</button>`}
        <p class=${classes('chat-notice', !this.noticeText && 'sr-only')} role="status">${this.noticeText}</p>
        ${this.composeHTML()}
      </div>
      ${this.picker.html()}
    </div>`;
  }

  /**
   * Has to run after rendering, when scrollHeight includes the new rows. A pending message scrolls
   * down even a player who was reading further up, so they see their own words.
   */
  keepAtBottom(): void {
    const list = this.layer.el.querySelector('.chat-list');
    if (list && (this.isAtBottom || this.pending)) list.scrollTop = list.scrollHeight;
  }

  notice(text: string, { isSticky = false } = {}): void {
    // Without this, the wait of an earlier notice would wipe out the new one too soon.
    this.endNotice?.();
    this.noticeText = text;
    if (text && !isSticky) this.endNotice = this.life.after(NOTICE_MS, () => this.notice(''));
    this.redraw();
  }

  async send(wording: Wording): Promise<boolean> {
    // A second tap during sending is dropped, and false tells sendTyped() to leave the field as it
    // is.
    if (this.pending !== null) return false;
    // A preset has no text of its own, so the empty default fills that place. A typed text
    // overrides it.
    this.pending = messageText({ text: '', ...wording });
    this.redraw();
    const reply = await this.chat.send(wording);
    this.pending = null;
    // A phrase becomes recent only once the server has taken it.
    if (reply?.ok && wording.kind === 'preset') setListed('Recent', wording.presetId, true);
    // Called even with an empty text, because notice() does the redraw that removes the pending
    // row. No reply at all means the network, while a reply that is not ok carries a reason.
    this.notice(reply?.ok ? '' : t(reply ? wordsFor(reply.error) : 'chat.notice.network'));
    return reply?.ok ?? false;
  }

  private readonly noteScroll = ({ target }: Event): void => {
    if (!(target instanceof Element)) return;
    // With 1000 pixels of content in a list 400 high, scrollTop 570 leaves 30 and counts as the
    // bottom, 550 leaves 50 and does not.
    const isAtBottom = target.scrollHeight - target.scrollTop - target.clientHeight < PIXELS.nearBottom;
    // Scroll events come in quick succession, so a redraw is made only when the answer changes.
    if (isAtBottom === this.isAtBottom) return;
    this.isAtBottom = isAtBottom;
    this.redraw();
  };

  private composeHTML(): Content {
    const { chat } = this;
    // The age question takes the place of the text field. Where neither is allowed, the phrases
    // remain the way to talk.
    if (chat.mayAskAge())
      return html`<button type="button" class="btn plain small" @click=${() => this.askAge()}>${t('chat.compose.ask')}</button>`;
    if (!chat.status.freeText) return null;
    const submit = (event: Event) => {
      // The browser would otherwise submit the form and load the page anew.
      event.preventDefault();
      void this.sendTyped();
    };
    return html`<form class="chat-compose" @submit=${submit}>
      <button type="button" class="back" aria-label=${t('chat.compose.quick')} @click=${() => this.field()?.blur()}>${icon('back', 20)}</button>
      <input class="text-field" maxlength=${chat.status.maxChars} placeholder=${t('chat.compose.placeholder')} aria-label=${t('chat.compose.label')}
        autocomplete="off" enterkeyhint="send" @focus=${() => this.agreeToRules()} @input=${() => chat.noteTyping(Boolean(this.field()?.value.trim()))}>
      <button class="btn small" aria-disabled=${this.pending !== null}>${t('chat.compose.send')}</button>
    </form>`;
  }

  private field(): HTMLInputElement | null {
    return this.layer.el.querySelector('.chat-compose input');
  }

  private async askAge(): Promise<void> {
    await this.chat.askAge();
    if (!this.chat.status.freeText) this.notice(t('chat.compose.presetonly'));
  }

  private async agreeToRules(): Promise<void> {
    // Runs on every focus of the field. After acceptance it must return here, since the focus()
    // below triggers it again.
    if (rulesAreAccepted()) return;
    // Or closing the rules would give the focus back, and ask again.
    this.field()?.blur();
    if (await acceptsRules(this.life)) this.field()?.focus();
  }

  /** What was refused stays in the field. */
  private async sendTyped(): Promise<void> {
    // The field is held across the wait, so it is this element that is emptied after a successful
    // send. If the rules are not accepted yet, they are shown first and the text waits for another
    // press.
    const field = this.field();
    const text = field?.value.trim();
    if (!field || !text) this.notice(t('chat.notice.empty'));
    else if (!rulesAreAccepted()) await this.agreeToRules();
    else if (await this.send({ kind: 'text', text })) field.value = '';
  }

  /** A phone's keyboard covers the page without making it smaller. */
  private fitToKeyboard(): void {
    const viewport = window.visualViewport;
    if (!viewport) return;
    const { el } = this.layer;
    // The height without a keyboard, renewed whenever no input has the focus. If it was 800 and
    // the viewport shrinks to 480 while typing, 320 are covered and the layer is set to 480. A
    // shrink to 750 loses only 50 and changes nothing.
    let tallest = viewport.height;
    const fit = () => {
      const isTyping = document.activeElement instanceof HTMLInputElement;
      if (!isTyping) tallest = viewport.height;
      const isCovered = tallest - viewport.height > PIXELS.keyboard;
      el.classList.toggle('has-keyboard', isCovered);
      setFields(el.style, {
        top: isCovered ? `${viewport.offsetTop}px` : '',
        height: isCovered ? `${viewport.height}px` : '',
      });
      // A lower layer moves the end of the list out of sight, so it is scrolled again.
      this.keepAtBottom();
    };
    // scroll matters as well as resize, because offsetTop can change while the height stays the
    // same.
    for (const type of ['resize', 'scroll']) this.life.listen(viewport, type, fit);
  }
}
