// The chat of one party room: the player's inbox, who is typing, and what the player sends.
import { type Backend, doc, type Fields, type ListChange, query } from '../../../base/backend';
import { type End, Lifetime } from '../../../base/platform/lifetime';
import { nativeBridge } from '../../../base/platform/native-bridge';
import type { ChattingParty } from '../../../base/social/party';
import { isBlocked } from '../../../base/social/state';
import { report } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import type { ChatSituation } from '../../../game/meta/social/chat-presets';
import { messageText, TYPING, TypingTracker } from '../../../game/meta/social/lobby-chat';
import { shownName } from '../../../game/meta/social/trainer';
import type { CallRequests, ChatSendReply, ChatStatus } from '../../../game/wire/backend/calls';
import { seatField, seatOf, seatWrite } from '../../../game/wire/backend/seats';
import { LONGEST_CHAT_TEXT, PARTY_SEATS } from '../../../game/wire/backend/sizes';
import { say } from '../say';
import { isMuted } from './lists';

export type ChatMessage = Fields<'chatMessage'>;
export type Wording = { kind: 'preset'; presetId: string } | { kind: 'text'; text: string };

/**
 * The limits apply at different points. quickLines trims the local list as lines come in, shown
 * trims the merged list on reading, and reported caps the message ids that go with one report.
 */
const MOST = { shown: 60, quickLines: 30, reported: 10 };
/** What was said before the player came fills the conversation, but pops no bubble. */
const FRESH_BEFORE_START_MS = 2000;
/**
 * The pause doubles each time the listening has to start again: 5, 10, 20 and 40 seconds, then 60,
 * because 80 would exceed the longest.
 */
const LISTEN_AGAIN_MS = { first: 5000, longest: 60_000 };
const TYPING_REDRAW_MS = 1000;
const AGE_GATES = [10, 13, 18];

/**
 * Belongs to one room. Whoever creates it ends life when the player leaves that room, which stops
 * the inbox watch and the timers and clears the typing mark.
 */
export class Conversation {
  readonly life = new Lifetime('chat');
  /**
   * Free text stays off until the backend has answered, and the limits come from the config until
   * then.
   */
  status: Omit<ChatStatus, 'ok'>;
  /** Set while the panel is open. */
  onChange?: () => void;

  private inbox: ChatMessage[] = [];
  private quickLines: ChatMessage[] = [];
  /**
   * Server time at the start, so that it can be compared with the at of messages.
   */
  private readonly since: number;
  private readonly tracker = new TypingTracker();
  /**
   * Server time of the last typing mark written, or 0 when the mark is cleared and there is
   * nothing left to clear.
   */
  private typingWrittenAt = 0;
  private endIdleWait?: End;
  private endTypingWatch?: End;

  constructor(
    private readonly backend: Backend,
    private readonly config: Fields<'chatConfig'>,
    public party: ChattingParty,
  ) {
    const { maxChars = LONGEST_CHAT_TEXT, disabledPresets = [] } = config;
    this.status = { freeText: false, maxChars, disabledPresets };
    this.since = backend.serverNow();
    // Leaving the room in the middle of typing would otherwise leave the mark standing for the
    // others.
    this.life.add(() => this.noteTyping(false));
    this.listen(LISTEN_AGAIN_MS.first);
    this.follow(party);
  }

  get myUid(): string {
    return this.backend.uid;
  }

  /**
   * Takes a newer state of the same room. The inbox query keeps the room id it was opened with, so
   * another room needs a new Conversation.
   */
  follow(party: ChattingParty): void {
    this.party = party;
    const others = this.members().filter(({ uid }) => uid !== this.myUid);
    // The player's own mark is left out, so nobody sees themselves typing. The tracker gets
    // performance.now() here and in typingNames(), and both calls must use the same clock.
    this.tracker.update(new Map(others.map(({ uid, typingMark }) => [uid, typingMark])), performance.now());
    this.watchTyping();
  }

  /** Oldest first. */
  messages(): ChatMessage[] {
    // Blocked and muted players are filtered on reading, not on arrival, so unmuting someone
    // brings back their lines that are still held. System messages pass whoever they are from.
    const heard = [...this.inbox, ...this.quickLines].filter(
      ({ kind, from }) => kind === 'system' || isWelcome(from),
    );
    // filter has made a new array, so sorting in place leaves the inbox in its own order. With 70
    // lines, the 10 oldest are dropped.
    return heard.sort((one, other) => one.at - other.at).slice(-MOST.shown);
  }

  typingNames(): string[] {
    return this.tracker
      .typing(performance.now())
      .filter(isWelcome)
      .map((uid) => this.nameOf(uid));
  }

  nameOf(uid: string): string {
    // A player who has left has no seat any more, so the name is then taken from one of their
    // inbox messages. An empty name ends in the general word for a player.
    const name =
      this.members().find((member) => member.uid === uid)?.name ??
      this.inbox.find(({ from }) => from === uid)?.fromName;
    return name ? shownName(name) : t('chat.member.player');
  }

  situation(): ChatSituation {
    const { room, leaderStarts } = this.party;
    // An empty seat counts as ready, so a host alone in the room has nobody to wait for.
    const guestsAreReady = PARTY_SEATS.every(
      (seat) => !room[seatField(seat, 'Uid')] || room[seatField(seat, 'Ready')],
    );
    // The host holds things up only with hostReady set to false. A missing value counts as ready,
    // and with leaderStarts the field does not matter.
    return guestsAreReady && (leaderStarts || room.hostReady !== false) ? 'ready' : 'lobby';
  }

  addQuickLine(from: string, fromName: string, text: string): void {
    const at = this.backend.serverNow();
    // The id is made here from sender and time, because a quick line does not come from the inbox.
    // The rows of the panel are keyed by it.
    this.quickLines = [
      ...this.quickLines,
      { id: `quick_${from}_${at}`, kind: 'text' as const, from, fromName, text, at },
    ].slice(-MOST.quickLines);
    this.onChange?.();
  }

  /** Null when the backend could not be reached. */
  async send(wording: Wording): Promise<ChatSendReply | null> {
    this.noteTyping(false);
    return this.backend
      .call('chatSend', { roomId: this.party.roomId, clientMsgId: this.backend.newId(), ...wording })
      .catch(() => null);
  }

  /** The server quotes the messages itself, from the player's inbox. */
  async report(
    targetUid: string,
    category: CallRequests['chatReport']['category'],
    note: string,
  ): Promise<boolean> {
    // Quick lines are left out because their ids were made on this device. With 14 messages from
    // the player in the inbox, the first 10 in inbox order are sent.
    const msgIds = this.inbox
      .filter(({ from }) => from === targetUid)
      .slice(0, MOST.reported)
      .map(({ id }) => id);
    const request = { roomId: this.party.roomId, targetUid, msgIds, category, note: note || undefined };
    return this.backend.call('chatReport', request).then(
      ({ ok }) => ok,
      () => false,
    );
  }

  async refreshStatus(): Promise<void> {
    await this.takeStatus(this.backend.call('chatStatus', {}));
  }

  mayAskAge(): boolean {
    // The age is worth asking only if the config allows free text, the player does not have it
    // yet, and the native bridge can give an age range.
    return (
      this.config.freeTextEnabled === true && !this.status.freeText && nativeBridge()?.ageRange !== undefined
    );
  }

  async askAge(): Promise<void> {
    const signal = await nativeBridge()
      ?.ageRange?.(AGE_GATES)
      .catch((error) => report('chat.ageRange', error));
    // Without a bridge, or after a failed question, the backend is still told 'unavailable', so
    // the status is renewed in either case.
    const request = signal?.source
      ? { source: signal.source, lowerBound: signal.lowerBound }
      : { source: 'unavailable' };
    await this.takeStatus(this.backend.call('chatAgeSignal', request));
  }

  noteTyping(isTyping: boolean): void {
    const now = Math.round(this.backend.serverNow());
    // Called on every keystroke, so a mark is written again only after TYPING.refreshMs. The first
    // one is due at once because typingWrittenAt is 0. Clearing is due only if a mark stands,
    // which makes repeated calls with false cheap.
    const isDue = isTyping ? now - this.typingWrittenAt >= TYPING.refreshMs : this.typingWrittenAt > 0;
    // The idle wait starts afresh even when no write is due. Otherwise the mark would be cleared
    // while the player is still typing.
    this.endIdleWait?.();
    if (isTyping) this.endIdleWait = this.life.after(TYPING.idleMs, () => this.noteTyping(false));
    if (!isDue) return;
    this.typingWrittenAt = isTyping ? now : 0;
    // Without a seat of their own the player is taken for the host, whose mark has a separate
    // field.
    const seat = seatOf(this.party.room, this.myUid);
    const mark = seat ? seatWrite(seat, { Typ: this.typingWrittenAt }) : { hostTyp: this.typingWrittenAt };
    // A mark that does not arrive lapses by itself.
    this.backend.update(doc('room', this.party.roomId), mark).catch(() => {});
  }

  private members() {
    const { room } = this.party;
    const guests = PARTY_SEATS.map((seat) => ({
      uid: room[seatField(seat, 'Uid')] ?? '',
      name: room[seatField(seat, 'Name')],
      typingMark: room[seatField(seat, 'Typ')] ?? 0,
    }));
    // Empty seats got the uid '' above and drop out here.
    return [{ uid: room.hostUid, name: room.hostName, typingMark: room.hostTyp ?? 0 }, ...guests].filter(
      ({ uid }) => uid,
    );
  }

  private listen(pauseMs: number): void {
    const inbox = query('chatInbox', { roomId: this.party.roomId, uid: this.myUid });
    const listenAgain = () =>
      this.life.after(pauseMs, () => this.listen(Math.min(2 * pauseMs, LISTEN_AGAIN_MS.longest)));
    this.life.add(this.backend.watchList(inbox, (change) => this.hear(change), listenAgain));
  }

  private hear({ rows, added }: ListChange<'chatMessage'>): void {
    // Must be collected before the inbox is replaced, or every added message would count as known
    // and pop no bubble.
    const known = new Set(this.inbox.map(({ id }) => id));
    this.inbox = rows.map(({ fields }) => fields);
    for (const { fields: message } of added.toReversed()) {
      // A row already in the inbox gets no second bubble, even if it is listed as added again. As
      // for age, a message from 1.5 seconds before the start still pops, one from 3 seconds before
      // does not.
      if (known.has(message.id) || message.at < this.since - FRESH_BEFORE_START_MS) continue;
      this.tracker.heard(message.from);
      // onChange is set while the panel is open, and there the safety notice already stands among
      // the rows. It is said aloud only when the panel is closed.
      if (message.kind !== 'system' && isWelcome(message.from))
        this.party.showBubble(message.from, messageText(message));
      else if (message.kind === 'system' && !this.onChange) say(t('chat.notice.safety'));
    }
    this.onChange?.();
  }

  /**
   * Typing names lapse with time, without any change from the backend, so the view is redrawn each
   * second while someone types. The loop stops at an empty list, and follow() starts it again.
   * Ending the earlier wait first keeps two loops from running side by side.
   */
  private watchTyping(): void {
    this.endTypingWatch?.();
    this.onChange?.();
    if (this.typingNames().length)
      this.endTypingWatch = this.life.after(TYPING_REDRAW_MS, () => this.watchTyping());
  }

  private async takeStatus(answer: Promise<ChatStatus>): Promise<void> {
    // A failed call keeps the status as it was, so callers need not handle a rejection of the
    // answer.
    this.status = await answer.catch(() => this.status);
    this.onChange?.();
  }
}

export function isWelcome(uid: string): boolean {
  return !isBlocked(uid) && !isMuted(uid);
}
