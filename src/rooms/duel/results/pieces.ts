// Small pieces that the panel and the sequence both use.
import { artStageFor, artThumbFor } from '../../../base/ui/art/creature-pictures';
import { esc } from '../../../game/core/escape';
import { clamp01 } from '../../../game/core/numbers';
import { fmtInt } from '../../../game/core/texts';

/** With a real minus sign. */
export function signOf(amount: number): string {
  return amount < 0 ? '−' : '+';
}

export function deltaHTML(amount: number, className = ''): string {
  if (!amount) return '';
  return `<span class="${className} ${amount < 0 ? 'arNeg' : 'arPos'}">${signOf(amount)}${fmtInt(Math.abs(amount))}</span>`;
}

export function faceHTML(sp: string | undefined, stage: number | undefined, size: number): string {
  const address = artThumbFor(sp ?? '', artStageFor({ stage }));
  return address
    ? `<img class="ico arFace" src="${esc(address)}" alt="" style="--i:${size}" data-fb="">`
    : '';
}

export function barHTML(share: number, colour = 'var(--go)'): string {
  return `<span class="bar arBar" style="--c:${colour}"><i style="--v:${clamp01(share)}"></i></span>`;
}

/** Moves the bar inside `row` over the given time; at once without one. */
export function setBar(row: Element | null, share: number, ms = 0): void {
  const fill = row?.querySelector<HTMLElement>('.arBar > i');
  fill?.style.setProperty('transition-duration', `${ms}ms`);
  fill?.style.setProperty('--v', String(clamp01(share)));
}
