// Speech bubbles and hearts that stay over their fighter, and are seen only while the fighter is.
import type { Lifetime } from '../../../base/platform/lifetime';
import { elementOf, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { MV } from '../../../game/core/registry';
import { type Emote, emoteHTML } from './emotes';

/**
 * Shows short-lived speech bubbles and hearts above the fighters of a match. Both go through
 * pin(), which adds an element to the overlay, moves it with the fighter's head and removes it
 * when its lifetime ends. Each slot has one bubble at most, while the cheers of all slots share
 * one list.
 */
const SHOWN_MS = { bubble: 2000, cheer: 1500 };
const HEARTS = 5;
const MOST_CHEERS = 6;

export class Bubbles {
  /**
   * Entries stay after their bubble has run out, so drop() may end a lifetime that is already
   * over.
   */
  private readonly bySlot = new Map<number, Lifetime>();
  private readonly cheers: Lifetime[] = [];

  constructor(
    private readonly overlay: HTMLElement,
    private readonly life: Lifetime,
  ) {}

  /** Replaces what that fighter said before. */
  say(slot: number, emote: Emote): void {
    this.drop(slot);
    const bubble = html`<div class="talk-bubble" data-emote=${emote.id} style="--c:${emote.colour}">${emoteHTML(emote, 32)}</div>`;
    this.bySlot.set(slot, this.pin(slot, bubble, SHOWN_MS.bubble));
  }

  drop(slot: number): void {
    this.bySlot.get(slot)?.end();
  }

  cheer(slot: number): void {
    const hearts = Array.from(
      { length: HEARTS },
      (_, index) => html`<i style="--n:${index}">${icon('heart', 20)}</i>`,
    );
    this.cheers.push(this.pin(slot, html`<div class="talk-cheer">${hearts}</div>`, SHOWN_MS.cheer));
    // A seventh entry pushes out the oldest, which may have ended by itself, since finished cheers
    // stay listed until then.
    if (this.cheers.length > MOST_CHEERS) this.cheers.shift()?.end();
  }

  private pin(slot: number, content: Markup, ms: number): Lifetime {
    const life = this.life.child();
    const pin = this.overlay.appendChild(
      elementOf(html`<div class="talk-pin" style="--ms:${ms}ms">${content}</div>`),
    );
    const follow = () => {
      const head = MV.match3d?.headOf(slot);
      // Hidden and not removed: the time runs on, and a fighter who is back within it has the pin
      // again.
      pin.style.visibility = head ? '' : 'hidden';
      if (head) pin.style.translate = `${head.x}px ${head.y}px`;
    };
    // Placed once right away, or the pin could show at its default spot before the first frame.
    follow();
    life.add(() => pin.remove());
    life.frames(follow);
    life.after(ms, () => life.end());
    return life;
  }
}
