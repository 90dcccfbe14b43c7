// Shrinks nicknames that are too long for their plates.
import { attempt } from '../../../game/core/report';
import { findAll } from '../page';

const PLATE = { smallestPx: 11, stepPx: 0.5, steps: 24, usualPx: 16 };
const SMALLEST_LABEL_PX = 8;

const observed = new WeakSet<Element>();

/** For the large name plates; each is fitted again whenever its plate changes size. */
export function fitNickLabels(root: ParentNode): void {
  for (const label of findAll('.cd2-nameplate.has-nick .cd2-nmtx', root)) {
    shrinkToFit(label);
    if (observed.has(label) || !label.parentElement) continue;
    observed.add(label);
    const observer = new ResizeObserver(() =>
      label.isConnected ? shrinkToFit(label) : observer.disconnect(),
    );
    observer.observe(label.parentElement);
  }
}

/** For lists: everything is measured before anything is changed, so the page is laid out once. */
export function mvFitNicks(root: ParentNode): void {
  attempt('fitNicks', () => {
    const measured = findAll('.crx-nick, .cd2-spnm', root)
      .filter(overflows)
      .map((label) => ({ label, size: fontSizeOf(label), share: label.clientWidth / label.scrollWidth }));
    for (const { label, size, share } of measured) {
      const fitting = Math.max(SMALLEST_LABEL_PX, Math.floor(size * share * 2) / 2);
      if (fitting < size) label.style.fontSize = `${fitting}px`;
    }
  });
}

export function overflows(label: Element): boolean {
  return label.scrollWidth > label.clientWidth + 1;
}

export function fontSizeOf(label: Element): number {
  return Number.parseFloat(getComputedStyle(label).fontSize) || PLATE.usualPx;
}

function shrinkToFit(label: HTMLElement): void {
  if (!label.clientWidth) return;
  label.style.fontSize = '';
  let size = fontSizeOf(label);
  for (let step = 0; step < PLATE.steps && size > PLATE.smallestPx && overflows(label); step++) {
    size -= PLATE.stepPx;
    label.style.fontSize = `${size}px`;
  }
}
