// What there is to tap on the page, and what the player owns. Runs in the page.
import { S } from '../../src/base/save';
import { currentView } from '../../src/base/ui/navigation';
import { topLayer } from '../../src/base/ui/overlays';

export interface Target {
  name: string;
  /** The same for the same control of the same screen in another state. */
  key: string;
  x: number;
  y: number;
}

const CONTROLS = 'a[href], button, select, summary, [role="button"], [role="tab"]';

/** `spot` is where a button is tapped, as shares of its width and height. */
export function findTargets(selector = CONTROLS, spot = { across: 0.5, down: 0.5 }): Target[] {
  const place = topLayer()?.el.className ?? currentView();
  return [...document.querySelectorAll(selector)].flatMap((control) => {
    const { left, top, width, height } = control.getBoundingClientRect();
    const [x, y] = [left + width * spot.across, top + height * spot.down];
    const isHit = control.contains(document.elementFromPoint(x, y));
    if (!isHit || control.matches(':disabled')) return [];
    const name = (control.ariaLabel ?? control.textContent).replace(/\s+/g, ' ').trim();
    const where = control.closest('#bottomnav') ? '' : place;
    return [{ name, key: [where, name.replace(/\d+/g, ''), control.className].join('|'), x, y }];
  });
}

/** What nobody wants to lose by a tap. */
export function belongings(): Record<string, number> {
  const { coins, gems, dna, creatures, eggs } = S;
  return { coins, gems, dna, creatures: creatures.length, eggs: eggs.length };
}
