// The sheet of quick messages, and the small box that shows the last few.
import './quick-chat.css';
import { setFields } from '../../../game/core/records';
import { t } from '../../../game/core/texts';
import { CATEGORY_RANGES, labelOf, msgAt } from '../../../game/meta/social/quick-chat';
import type { Lifetime } from '../../platform/lifetime';
import { html, renderInto, repeat } from '../html';
import { icon } from '../icons';
import { type Layer, openSheet, Z } from '../overlays';
import { classes } from '../page';

interface ChatBox {
  /** For the caller to place. It draws itself, and leaves the page with its lifetime. */
  el: HTMLElement;
  /**
   * An index that has no text adds no line.
   */
  add(name: string, index: number): void;
}

interface ChatBoxOptions {
  /** False refuses the message. */
  onSend(index: number): boolean;
  /**
   * How many lines stay at most, 3 if not given. It has to be 1 or more, as `slice(-0)` would keep
   * them all.
   */
  max?: number;
}

const LINE_MS = 7400;

export function openChatPanel(onPick: (index: number) => void): Layer {
  const messageHTML = (index: number, layer: Layer) => {
    // The sheet is closed before the caller hears of the pick, so whatever `onPick` shows does not
    // come up under it.
    const pick = () => {
      layer.close();
      onPick(index);
    };
    return html`<button type="button" class="btn small plain" @click=${pick}>${msgAt(index)}</button>`;
  };
  const content = (layer: Layer) =>
    CATEGORY_RANGES.map((range) => {
      // `end` is not included: a range from 4 to 7 gives 4, 5 and 6.
      const indexes = Array.from({ length: range.end - range.start }, (_, place) => range.start + place);
      return html`<h3 class="kicker">${labelOf(range)}</h3>
        <div class="quick-messages">${indexes.map((index) => messageHTML(index, layer))}</div>`;
    });
  return openSheet({ id: 'quickChat', title: t('chat.quick.open'), level: Z.modal, content });
}

export function chatBox(life: Lifetime, { onSend, max = 3 }: ChatBoxOptions): ChatBox {
  const el = setFields(document.createElement('div'), { className: 'chat-box' });
  let lines: { name: string; text: string; isMine: boolean }[] = [];

  function add(name: string, index: number, isMine = false): void {
    const line = { name, text: msgAt(index) ?? '', isMine };
    if (!line.text) return;
    // The oldest lines give way: with a `max` of 3, a fourth line pushes out the first, whose
    // timer later finds nothing to remove.
    show([...lines, line].slice(-max));
    // Compared by identity, not by text, so the same message sent twice makes two lines, and each
    // goes at its own time.
    life.after(LINE_MS, () => show(lines.filter((other) => other !== line)));
  }

  function openPanel(): void {
    // The player's own line appears only if `onSend` accepted the message. Handing `close` to
    // `life` takes an open sheet away together with the box.
    life.add(openChatPanel((index) => onSend(index) && add(t('chat.list.you'), index, true)).close);
  }

  // Lines change only through here, so that the list and what is drawn stay in step.
  function show(shown: typeof lines): void {
    const lineHTML = ({ name, text, isMine }: (typeof lines)[number]) =>
      html`<p class=${classes('chat-line', isMine && 'mine')}><b>${name}</b> ${text}</p>`;
    lines = shown;
    renderInto(
      el,
      html`<div class="chat-lines" role="log">${repeat(lines, (line) => line, lineHTML)}</div>
        <button type="button" class="iconbtn" aria-label=${t('chat.quick.open')} @click=${openPanel}>${icon('chat', 24)}</button>`,
    );
  }

  // Draws the button before there is any message.
  show([]);
  life.add(() => el.remove());
  return { el, add };
}
