// A square button of the lobby. Held for a moment, it says what waits behind it.
import { haptic } from '../../../base/ui/feel';
import { type Content, html, type Markup, nothing } from '../../../base/ui/html';
import { toast } from '../../../base/ui/overlays';
import { classes, closestTo } from '../../../base/ui/page';

interface Tile {
  id: string;
  picture: Content;
  label: string;
  /** For readers, where the label does not say enough. */
  name?: string;
  hint?: string;
  isReady?: boolean;
  isDimmed?: boolean;
  marks?: Content;
  open(button: HTMLElement | null): void;
}

const HOLD_MS = 450;

let holdTimer: ReturnType<typeof setTimeout> | undefined;
let wasHeld = false;

export function tileHTML({ id, picture, label, name, hint, isReady, isDimmed, marks, open }: Tile): Markup {
  const tap = (event: MouseEvent) => {
    // A key press is never the end of a hold.
    if (wasHeld && event.detail > 0) return;
    haptic('light');
    open(closestTo(event, 'button'));
  };
  return html`<button type="button" id=${id} class=${classes('lob-tile', isReady && 'ready')} title=${hint ?? nothing}
      aria-label=${name ?? nothing} aria-disabled=${Boolean(isDimmed)} @click=${tap}
      @pointerdown=${() => beginHold(hint)} @pointerup=${endHold} @pointerleave=${endHold} @pointercancel=${endHold}
      @contextmenu=${(event: Event) => event.preventDefault()}>
    ${picture}<span class="lob-tile-label wraps" data-fit="8">${label}</span>${marks}
  </button>`;
}

function beginHold(hint?: string): void {
  endHold();
  wasHeld = false;
  if (!hint) return;
  holdTimer = setTimeout(() => {
    wasHeld = true;
    toast(hint);
  }, HOLD_MS);
}

function endHold(): void {
  clearTimeout(holdTimer);
}
