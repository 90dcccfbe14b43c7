// What the parts of an open chat panel share.
import type { Lifetime } from '../../../base/platform/lifetime';
import type { Conversation, Wording } from './conversation';

export interface ChatView {
  chat: Conversation;
  life: Lifetime;
  /** The words of the message that is on its way. */
  pending: string | null;
  redraw(): void;
  /** A line under the conversation, which goes by itself unless it is sticky. */
  notice(text: string, options?: { isSticky?: boolean }): void;
  /** True when it went through. One at a time. */
  send(wording: Wording): Promise<boolean>;
}
