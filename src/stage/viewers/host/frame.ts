// A viewer's frame as a host sees it: the element, its address, its replies, and when it must be laid out again.

import type { Lifetime } from '../../../base/platform/lifetime';
import { setFields } from '../../../game/core/records';
import { type ViewerMessage, viewerMessageOf } from '../protocol/envelope';

type FrameStyle = Partial<
  Record<'position' | 'width' | 'height' | 'zIndex' | 'opacity' | 'transition', string>
>;

/** Transparent, hidden, and out of the way of taps, keys and screen readers. */
export function overlayFrame(className: string, style: FrameStyle): HTMLIFrameElement {
  const frame = setFields(document.createElement('iframe'), { className, tabIndex: -1 });
  frame.setAttribute('aria-hidden', 'true');
  frame.setAttribute('scrolling', 'no');
  setFields(frame.style, {
    position: 'absolute',
    left: '0',
    top: '0',
    maxWidth: 'none',
    display: 'block',
    border: '0',
    background: 'transparent',
    // A frame whose colour scheme differs from its page's gets an opaque backdrop.
    colorScheme: 'normal',
    pointerEvents: 'none',
    visibility: 'hidden',
    ...style,
  });
  return frame;
}

/** Empty values are left out. */
export function frameAddress(
  source: string,
  query: Record<string, string | number | false | null | undefined>,
): string {
  const address = new URL(source, location.href);
  for (const [key, value] of Object.entries(query)) {
    if (value || value === 0) address.searchParams.set(key, String(value));
  }
  return address.href;
}

export function onReply(
  life: Lifetime,
  frame: HTMLIFrameElement,
  hear: (reply: ViewerMessage) => void,
): void {
  life.listen(window, 'message', (event) => {
    const reply = viewerMessageOf(event, frame.contentWindow);
    if (reply) hear(reply);
  });
}

/** Spares a periodic check the layout while nothing has moved. */
export class LayoutMemory {
  private signature = '';
  private at = 0;

  constructor(private readonly freshMs: number) {}

  /** `layOut` says whether it could. */
  renew(element: Element, holder: HTMLElement | null, layOut: () => boolean): void {
    const { left, top, width, height } = element.getBoundingClientRect();
    const measures = [left, top, width, height, innerWidth, innerHeight, holder?.offsetWidth ?? 0];
    const signature = measures.map((measure) => Math.round(measure * 2)).join();
    if (signature === this.signature && Date.now() - this.at < this.freshMs) return;
    this.signature = layOut() ? signature : '';
    this.at = Date.now();
  }

  forget(): void {
    this.signature = '';
  }
}
