// Chips, buttons and sticks keep their painted look, but give way to half of it while a foe or the own fighter stands behind
// them. The own health and the count of players stay solid. Names are drawn over what the thumbs hold, and kept off the rest.
import { smoothK } from '../../../kit3d/rates';
import type { Game3d } from '../../world/game3d';
import { setOpacity } from '../screen/dom';
import { type Box, type Measured, overlaps, type Viewport } from '../screen/viewport';

interface Cover {
  element: HTMLElement;
  /** What carries the class that says that it is in use: it then stays as it is. */
  control: Element;
  box: Readonly<Measured>;
  yieldsTo: 'anyone' | 'hero' | 'nobody';
  /** What is left of it over a fighter. */
  fadesTo: number;
  /** Names are drawn over it. */
  isUnderNames: boolean;
  opacity: number;
  hidesFighter: boolean;
}

const FADE = { opacity: 0.45, rate: 10 } as const;
/** A body is round, and so are most controls: where only the corners of their boxes meet, nothing is hidden. */
const EMPTY_CORNER = 0.14;
const IN_USE = ['press', 'aiming', 'held'] as const;

const body: Box = { left: 0, top: 0, right: 0, bottom: 0 };

export class FoeFade {
  private readonly covers: Cover[] = [];

  constructor(
    private readonly game: Game3d,
    private readonly viewport: Viewport,
  ) {}

  /** What must be read at once yields only to the hero, and what it lives by to nobody. */
  watch(element: HTMLElement, options: Partial<Cover> = {}): void {
    this.covers.push({
      element,
      control: element,
      box: this.viewport.watch(element),
      yieldsTo: 'anyone',
      fadesTo: FADE.opacity,
      isUnderNames: false,
      opacity: 1,
      hidesFighter: false,
      ...options,
    });
  }

  update(dt: number): void {
    if (this.game.hero.alive)
      for (const slot of this.fightersInView()) {
        const corner = EMPTY_CORNER * (body.right - body.left);
        const [left, top] = [body.left + corner, body.top + corner];
        const [right, bottom] = [body.right - corner, body.bottom - corner];
        for (const cover of this.covers)
          if (cover.yieldsTo === 'anyone' || (cover.yieldsTo === 'hero' && slot === this.game.heroIdx))
            cover.hidesFighter ||= overlaps(cover.box, left, top, right, bottom);
      }
    for (const cover of this.covers) {
      const { classList } = cover.control;
      const fades = cover.hidesFighter && !IN_USE.some((name) => classList.contains(name));
      cover.opacity += ((fades ? cover.fadesTo : 1) - cover.opacity) * smoothK(FADE.rate, dt);
      cover.hidesFighter = false;
      setOpacity(cover.element, cover.opacity);
    }
  }

  /** Whether a name in this place would be cut or crossed by something that stands fixed on the screen. */
  hidesText(left: number, top: number, right: number, bottom: number): boolean {
    return this.covers.some(
      ({ box, isUnderNames }) => !isUnderNames && box.width > 0 && overlaps(box, left, top, right, bottom),
    );
  }

  /** Whether a small picture in this place would lie beneath a display, if only beneath its lines. */
  liesOver(left: number, top: number, right: number, bottom: number): boolean {
    return this.covers.some(({ box }) => box.width > 0 && overlaps(box, left, top, right, bottom));
  }

  /** Whether someone stands behind this place whom a display should not hide. */
  hidesFighter(left: number, top: number, right: number, bottom: number): boolean {
    for (const _ of this.fightersInView()) if (overlaps(body, left, top, right, bottom)) return true;
    return false;
  }

  /** The own fighter and all foes that are seen, with `body` set to each in turn. */
  private *fightersInView(): Generator<number> {
    const { game, viewport } = this;
    for (const { idx, alive } of game.state.fighters) {
      const isRival = !game.isAlly(idx) && game.fairVis[idx] !== false;
      const isSeen = idx === game.heroIdx || (alive && isRival && viewport.isInSight(idx));
      if (isSeen && !game.views[idx].far && viewport.bodyOf(idx, body)) yield idx;
    }
  }
}
