// Small pieces that the panel and the sequence both use.

import type { Lifetime } from '../../../base/platform/lifetime';
import { artStageFor, artThumbFor } from '../../../base/ui/art/creature-pictures';
import { countUp } from '../../../base/ui/feel';
import { type Content, html } from '../../../base/ui/html';
import { clamp01 } from '../../../game/core/numbers';
import { fmtInt } from '../../../game/core/texts';

/**
 * Gives what `countUp` returns to `lifetime`, so callers have nothing to keep or stop themselves.
 */
export function countWhile(
  lifetime: Lifetime,
  node: Element | null,
  from: number,
  to: number,
  ms: number,
): void {
  lifetime.add(countUp(node, { from, to, ms }));
}

/** With a real minus sign. */
export function signOf(amount: number): string {
  return amount < 0 ? '−' : '+';
}

/**
 * A change of 0 gives no markup. The sign is written apart and the number formatted without it, so
 * -1200 does not get a hyphen from the formatter.
 */
export function deltaHTML(amount: number, className = ''): Content {
  if (!amount) return '';
  return html`<span class="${className} ${amount < 0 ? 'arNeg' : 'arPos'}">${signOf(amount)}${fmtInt(Math.abs(amount))}</span>`;
}

/**
 * Without a picture for the species the result is empty rather than a broken image.
 */
export function faceHTML(sp: string | undefined, stage: number | undefined, size: number): Content {
  const address = artThumbFor(sp ?? '', artStageFor({ stage }));
  return address ? html`<img class="ico arFace" src="${address}" alt="" style="--i:${size}" data-fb="">` : '';
}

export function barHTML(share: number, colour = 'var(--go)'): Content {
  return html`<span class="bar arBar" style="--c:${colour}"><i style="--v:${clamp01(share)}"></i></span>`;
}

/** Moves the bar inside `row` over the given time; at once without one. */
export function setBar(row: Element | null, share: number, ms = 0): void {
  // A missing row is passed over quietly. The duration is written on every call, so a slow fill
  // from before does not carry over to a jump with the default of 0.
  const fill = row?.querySelector<HTMLElement>('.arBar > i');
  fill?.style.setProperty('transition-duration', `${ms}ms`);
  fill?.style.setProperty('--v', String(clamp01(share)));
}
