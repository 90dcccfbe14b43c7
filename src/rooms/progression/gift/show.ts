// The stage on which a gift is opened: a script that waits for taps, told as an async function.
import './gift.css';
import type { Lifetime } from '../../../base/platform/lifetime';
import { type Content, html } from '../../../base/ui/html';
import { openLayer, Z } from '../../../base/ui/overlays';
import { setFields } from '../../../game/core/records';
import { closeWhenRemoved } from '../claims/queue';

interface GiftScene {
  title: string;
  tone: string;
  hint: Content;
  art: Content;
  /** Between the gift and the hint. */
  below?: Content;
  className?: string;
}

export interface GiftShow {
  /** Ends with the show; a script that waits on it simply stops. */
  lifetime: Lifetime;
  set(changes: Partial<GiftScene>): void;
  find(selector: string): HTMLElement | null;
  /** The next tap, or the end of `ms`. Taps that nobody waits for do nothing. */
  tap(ms?: number): Promise<void>;
}

/** `onDone` runs once: after the script, or when the player or anything else ends the show before. */
export function playGiftShow(
  first: GiftScene,
  script: (show: GiftShow) => Promise<void>,
  onDone: () => void,
): void {
  const scene = { ...first };
  let onTap: (() => void) | undefined;
  const layer = openLayer({
    id: 'giftShow',
    className: 'mv-full',
    level: Z.modal,
    onClose: onDone,
    content:
      () => html`<div class="chest-ov clm-scene ${scene.className}" style="--scene-tone:${scene.tone}" @click=${() => onTap?.()}>
      <h2>${scene.title}</h2>
      <button type="button" class="cov-stage" aria-live="polite" aria-labelledby="covHint"><span class="cov-gift">${scene.art}</span></button>
      ${scene.below}
      <p id="covHint" class="title" aria-live="polite">${scene.hint}</p>
    </div>`,
  });
  const { lifetime } = layer;
  const show: GiftShow = {
    lifetime,
    set(changes) {
      setFields(scene, changes);
      layer.redraw();
    },
    find: (selector) => layer.el.querySelector(selector),
    tap: (ms) =>
      new Promise((resolve) => {
        const cancel = ms === undefined ? undefined : lifetime.after(ms, () => onTap?.());
        onTap = () => {
          onTap = undefined;
          cancel?.();
          resolve();
        };
      }),
  };
  closeWhenRemoved(layer);
  show.find('.cov-stage')?.focus();
  lifetime.after(0, () => script(show).finally(layer.close));
}
