// The app page as the viewers' hosts see it, in a test document that lays nothing out and loads no frames.

import { vi } from 'vitest';
import { setFields, withFields } from '../../../game/core/records';
import type { MessageFields, ViewerMessage } from '../protocol/envelope';

export const FRAME = 'mute-frame';

const told = new WeakMap<Element, ViewerMessage[]>();

/** From now on a new frame is a plain element that keeps its address and remembers what it is told. */
export function muteFrames(): void {
  document.head.innerHTML = '<meta name="mv-has-3d" content="bundle">';
  const create = document.createElement.bind(document);
  const createElement = (name: string): HTMLElement => {
    if (name !== 'iframe') return create(name);
    const frame = create(FRAME);
    const messages: ViewerMessage[] = [];
    const contentWindow = {
      postMessage: (message: ViewerMessage) => messages.push(message),
      addEventListener() {},
    };
    told.set(frame, messages);
    return withFields(frame, { src: '', contentWindow });
  };
  setFields(document, { createElement });
}

export function firstImage(): HTMLImageElement {
  return document.getElementsByTagName('img')[0];
}

/** What a frame has been told since the last call. */
export function heardBy(frame: HTMLIFrameElement): ViewerMessage[] {
  return told.get(frame)?.splice(0) ?? [];
}

export function reply(
  frame: HTMLIFrameElement,
  type: string,
  fields: MessageFields = {},
  origin = location.origin,
): void {
  const event = withFields(new Event('message'), { data: { mv3dView: 1, type, ...fields }, origin });
  window.dispatchEvent(withFields(event, { source: frame.contentWindow }));
}

export function putAt(
  element: Element | null,
  left: number,
  top: number,
  width: number,
  height = width,
): void {
  const rect = new DOMRect(left, top, width, height);
  if (!element) throw new Error('nothing to put anywhere');
  withFields(element, { getBoundingClientRect: () => rect, getClientRects: () => [rect] });
  Object.defineProperty(element, 'offsetWidth', { value: width, configurable: true });
}

/** A still, 200 pixels square, in a holder of its size at (100, 100). */
export function standArt(sp = 'blazelion'): HTMLImageElement {
  const image = setFields(document.createElement('img'), { src: `/models/creatures/${sp}.still-s.webp` });
  const holder = document.body.appendChild(document.createElement('div'));
  holder.append(image);
  for (const element of [holder, image]) putAt(element, 100, 100, 200);
  return image;
}

export function queryOf(frame: HTMLIFrameElement): Record<string, string> {
  return frame.src ? Object.fromEntries(new URL(frame.src).searchParams) : {};
}

export async function pass(ms: number): Promise<void> {
  await vi.advanceTimersByTimeAsync(ms);
}
