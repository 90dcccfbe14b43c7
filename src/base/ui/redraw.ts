// `render` brings everything that is showing up to date with the save: the screen, the open layers, the frame.
// Templates patch only what differs, so it is cheap, and the one thing to call after any change.
import { attempt } from '../../game/core/report';
import type { End } from '../platform/lifetime';

const painters = new Set<() => void>();
let isRendering = false;
let isDueAgain = false;

export function render(): void {
  if (isRendering) {
    isDueAgain = true;
    return;
  }
  isRendering = true;
  paintAll();
  // Once only: a painter that asks for another round every time must not hang the page.
  if (isDueAgain) paintAll();
  isRendering = false;
  isDueAgain = false;
}

export function onRender(paint: () => void): End {
  painters.add(paint);
  return () => painters.delete(paint);
}

function paintAll(): void {
  for (const paint of [...painters]) if (painters.has(paint)) attempt('ui.render', paint);
}
