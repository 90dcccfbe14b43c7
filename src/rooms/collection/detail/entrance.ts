// How a creature's page comes in: a ring spreads from its feet, and the panels rise one after the other.
import { reducedMotion } from '../../../base/ui/feel';
import { findAll } from '../../../base/ui/page';

const RISING = ['.cd2-nameplate', '.cd2-pills', '.cd2-stat', '.cd2-panel', '.cd2-actions'];
const RING = { duration: 600, easing: 'ease-out' };
const RISE = { duration: 280, easing: 'ease-out', fill: 'backwards', staggerMs: 45 } as const;

export function playEntrance(root: HTMLElement): void {
  root.querySelector('.cd2-ring')?.animate({ scale: [0.2, 4.5], opacity: [0.9, 0] }, RING);
  if (reducedMotion()) return;
  RISING.flatMap((selector) => findAll(selector, root)).forEach((part, index) => {
    part.animate(
      { opacity: [0, 1], translate: ['0 6px', '0 0'] },
      { ...RISE, delay: index * RISE.staggerMs },
    );
  });
}
