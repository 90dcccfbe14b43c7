// The full-screen card shown while a match loads. The app lays one over its menus, the match page shows its own.
import { setFields } from '../../../game/core/records';
import { art, mapArt } from './map-art';
import { tips } from './tips';
import { LoadVeil, preloadPictures, type VeilContent, wordsOfVeil } from './veil';
import css from './veil.css?inline';

export type { LoadVeil, VeilContent };

interface VeilOptions extends VeilContent {
  id?: string;
  parent?: HTMLElement;
  /** Show at once, with these options. */
  show?: boolean;
}

export const MVLoadVeil = { create, words: wordsOfVeil, preloadPictures, tips, css, art, mapArt };

declare global {
  interface Window {
    MVLoadVeil?: typeof MVLoadVeil;
  }
}
if (typeof window !== 'undefined') window.MVLoadVeil = MVLoadVeil;

let styled = false;

function create(options: VeilOptions = {}): LoadVeil {
  if (!styled) document.head.append(setFields(document.createElement('style'), { textContent: css }));
  styled = true;
  const veil = new LoadVeil();
  if (options.id) veil.el.id = options.id;
  if (options.zIndex !== undefined) veil.el.style.zIndex = String(options.zIndex);
  (options.parent ?? document.body).append(veil.el);
  if (options.show) veil.show(options);
  return veil;
}
