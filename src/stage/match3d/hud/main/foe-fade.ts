// Cards, chips, buttons and sticks turn see-through while a foe or the own fighter stands behind them. All but the
// sticks hide names.
import { smoothK } from '../../../kit3d/rates';
import type { Game3d } from '../../world/game3d';
import { setOpacity } from '../screen/dom';
import { type Box, type Measured, overlaps, type Viewport } from '../screen/viewport';

interface Cover {
  element: HTMLElement;
  box: Readonly<Measured>;
  yieldsTo: 'anyone' | 'hero' | 'nobody';
  /**
   * What the styles leave of it over a fighter. A see-through picture would lie like a smear on the fighter, so a
   * control is drawn in lines; a warning keeps its words.
   */
  fadesTo: 'glass' | 'lines' | 'words';
  /** Names are drawn over it. */
  isUnderNames: boolean;
  opacity: number;
  hidesFighter: boolean;
}

/** The own health must still be read at a glance. */
const FADE = { opacity: 0.35, glass: 0.8, rate: 10 } as const;
/** Below this opacity lines or words are left, which must be clear to be read. */
const FAINT = 0.6;
const CLEAR_OPACITY = 0.85;

const body: Box = { left: 0, top: 0, right: 0, bottom: 0 };

export class FoeFade {
  private readonly covers: Cover[] = [];

  constructor(
    private readonly game: Game3d,
    private readonly viewport: Viewport,
  ) {}

  /** What must be read at once yields only to the hero. */
  watch(element: HTMLElement, options: Partial<Cover> = {}): void {
    this.covers.push({
      element,
      box: this.viewport.watch(element),
      yieldsTo: 'anyone',
      fadesTo: 'glass',
      isUnderNames: false,
      opacity: 1,
      hidesFighter: false,
      ...options,
    });
  }

  update(dt: number): void {
    if (this.game.hero.alive)
      for (const slot of this.fightersInView())
        for (const cover of this.covers)
          if (cover.yieldsTo === 'anyone' || (cover.yieldsTo === 'hero' && slot === this.game.heroIdx))
            cover.hidesFighter ||= overlaps(cover.box, body.left, body.top, body.right, body.bottom);
    for (const cover of this.covers) {
      const { classList } = cover.element;
      const fades = cover.hidesFighter && !classList.contains('press') && !classList.contains('aiming');
      const least = cover.fadesTo === 'glass' ? FADE.glass : FADE.opacity;
      cover.opacity += ((fades ? least : 1) - cover.opacity) * smoothK(FADE.rate, dt);
      cover.hidesFighter = false;
      const isFaint = cover.fadesTo !== 'glass' && cover.opacity < FAINT;
      setOpacity(cover.element, isFaint ? CLEAR_OPACITY : cover.opacity);
      classList.toggle('faint', isFaint);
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
    for (const { idx, alive, hidden } of game.state.fighters) {
      const isSeen =
        idx === game.heroIdx || (alive && !hidden && !game.isAlly(idx) && game.fairVis[idx] !== false);
      if (isSeen && !game.views[idx].far && viewport.bodyOf(idx, body)) yield idx;
    }
  }
}
