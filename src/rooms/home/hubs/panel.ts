// A panel beside the button that opened it, pulled back where it would leave the screen.
import './hubs.css';
import { type Content, html } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { iconImageHTML } from '../../../base/ui/markup';
import { type Layer, openLayer } from '../../../base/ui/overlays';
import { t } from '../../../game/core/texts';

interface Panel {
  kind: 'rewards' | 'social' | 'bell';
  /** A path under assets/icons. */
  picture: string;
  title: string;
  anchor: HTMLElement | null;
  content(layer: Layer): Content;
  /** It closes by itself once this is true. */
  isEmpty?(): boolean;
}

const BESIDE = { right: 10, above: 4 };

export function openPanel({ kind, picture, title, anchor, content, isEmpty }: Panel): void {
  const panel = openLayer({
    className: `home-hub hub-${kind}`,
    content: (layer) => html`<div class="hub-panel panel">
      <header>${iconImageHTML(picture, 32)}<h2>${title}</h2>
        <button type="button" class="back back-close" aria-label=${t('friends.close')} @click=${layer.close}>${icon('close', 20)}</button>
      </header>
      <div class="hub-body">${content(layer)}</div>
    </div>`,
    afterRender: (layer) => isEmpty?.() && layer.close(),
  });
  // The style sheet keeps it inside the screen, whatever its size.
  const place = () => {
    const box = anchor?.getBoundingClientRect();
    panel.el.classList.toggle('is-anchored', Boolean(box?.width));
    if (!box) return;
    panel.el.style.setProperty('--x', `${Math.round(box.right + BESIDE.right)}px`);
    panel.el.style.setProperty('--y', `${Math.round(box.top - BESIDE.above)}px`);
  };
  place();
  panel.lifetime.listen(window, 'resize', place);
}
