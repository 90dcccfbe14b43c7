// What the app itself shows over the match page. It lets every touch through but those on its own buttons.
import './overlay.css';
import type { Lifetime } from '../../../base/platform/lifetime';
import { type Content, renderInto } from '../../../base/ui/html';
import { setFields } from '../../../game/core/records';

export interface Overlay {
  el: HTMLElement;
  /** Replaces that part; null takes it away. */
  show(part: string, content: Content): void;
}

export function openOverlay(life: Lifetime): Overlay {
  const el = setFields(document.createElement('div'), { id: 'netOverlay' });
  const parts = new Map<string, HTMLElement>();
  // The keyboard stays with the match.
  life.listen(el, 'mousedown', (event) => event.preventDefault());
  life.add(() => el.remove());
  if (!life.ended) document.body.append(el);
  return {
    el,
    show(name, content) {
      const part = parts.get(name) ?? el.appendChild(document.createElement('div'));
      part.dataset.part = name;
      parts.set(name, part);
      renderInto(part, content);
    },
  };
}
