// Full-screen layers that stack above the page, for content that must not share the one modal host.
import { type DialogHandle, trapFocus } from './focus';
import { Z } from './host';

export interface LayerOptions {
  html: string;
  id?: string;
  className?: string;
  z?: number;
  /** False ignores Escape and taps beside the content. */
  dismissable?: boolean;
  onClose?: () => void;
}

export type Layer = Pick<DialogHandle, 'el' | 'close'>;

/** The last one is on top. */
export const openLayers: Layer[] = [];

export function layer({ html, id, className, z, dismissable = true, onClose }: LayerOptions): Layer {
  const el = document.body.appendChild(document.createElement('div'));
  if (id) el.id = id;
  el.className = `mv-layer ${className ?? ''}`.trim();
  el.style.zIndex = String(z ?? Z.overlay + openLayers.length);
  Object.assign(el.dataset, { mvui: dismissable ? '1' : '0', mvuiLayer: '1' });
  el.innerHTML = html;
  const opened: Layer = trapFocus(el, {
    dismissible: dismissable,
    onClose() {
      openLayers.splice(openLayers.indexOf(opened), 1);
      el.remove();
      onClose?.();
    },
  });
  el.addEventListener('click', ({ target }) => dismissable && target === el && opened.close());
  openLayers.push(opened);
  return opened;
}
