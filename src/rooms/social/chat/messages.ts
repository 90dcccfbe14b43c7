// The rows of the conversation. Messages that follow each other closely share one heading.
import { serverNow } from '../../../base/backend';
import { type Content, html, type Markup, repeat } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { classes } from '../../../base/ui/page';
import { locale, t } from '../../../game/core/texts';
import { messageText, typingLabel } from '../../../game/meta/social/lobby-chat';
import type { ChatMessage } from './conversation';
import { openMemberSheet } from './sheets';
import type { ChatView } from './view';

/**
 * Measured from the message just before, not from the first of the group, so a steady exchange by
 * one player can run on under one heading for longer than two minutes.
 */
const GROUPED_WITHIN_MS = 120_000;
const JUST_NOW_MS = 45_000;

export function messagesHTML(view: ChatView, messages: readonly ChatMessage[]): Content {
  const typing = typingLabel(view.chat.typingNames());
  // pending is compared with null because an empty text would still be a message on its way.
  if (!messages.length && !typing && view.pending === null)
    return html`<p class="sub chat-empty">${t('chat.list.empty')}</p>`;
  const row = (message: ChatMessage, index: number) =>
    message.kind === 'system' ? safetyHTML(view, message) : messageHTML(view, message, messages[index - 1]);
  const pending = html`<div class="chat-message is-own is-pending"><small>${t('chat.list.sending')}</small><p>${view.pending}</p></div>`;
  // Rows are keyed by message id, so an element stays with its message when older rows drop off
  // the top.
  return [
    repeat(messages, ({ id }) => id, row),
    view.pending !== null && pending,
    typing && html`<small class="chat-typing"><i></i><i></i><i></i>${typing}</small>`,
  ];
}

function messageHTML(view: ChatView, message: ChatMessage, before: ChatMessage | undefined): Markup {
  const { from, at } = message;
  const isOwn = from === view.chat.myUid;
  // The first row has no message before it, and undefined never equals from, so it gets a heading.
  // A message 119 seconds after the same player's last one goes on without a heading, one after
  // 120 seconds gets a new one. A safety notice in between also breaks the group.
  const goesOn = before?.kind !== 'system' && before?.from === from && at - before.at < GROUPED_WITHIN_MS;
  const name = isOwn ? t('chat.list.you') : view.chat.nameOf(from);
  const heading = html`<b>${name}</b> ${timeLabel(at)}`;
  // For other players the heading is also the way to their member sheet. The player's own heading
  // is plain text, since there is nothing to mute or report.
  const options = html`<button type="button" class="chat-who" title=${t('chat.list.optionsfor', { name })} @click=${() => openMemberSheet(view, from)}>
    <small>${heading}</small>${icon('settings', 14)}
  </button>`;
  return html`<div class=${classes('chat-message', isOwn && 'is-own')}>
    ${!goesOn && (isOwn ? html`<small>${heading}</small>` : options)}<p>${messageText(message)}</p>
  </div>`;
}

/**
 * The options button needs a player to act on, so a notice without aboutUid shows the words alone.
 */
function safetyHTML(view: ChatView, { aboutUid }: ChatMessage): Markup {
  return html`<div class="chat-safety">${icon('shield', 22)}<small>${t('chat.notice.safety')}</small>
    ${aboutUid && html`<button type="button" class="btn plain small" @click=${() => openMemberSheet(view, aboutUid)}>${t('chat.list.options')}</button>`}
  </div>`;
}

function timeLabel(at: number): string {
  // A time slightly ahead of the server clock gives a negative age and also reads as now.
  if (serverNow() - at < JUST_NOW_MS) return t('chat.time.now');
  return new Date(at).toLocaleTimeString(locale(), { hour: 'numeric', minute: '2-digit' });
}
