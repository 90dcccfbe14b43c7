// Cards, chips and buttons turn see-through while a foe or the own fighter stands behind them, and hide names.
import { smoothK } from '../../../kit3d/rates';
import type { Game3d } from '../../world/game3d';
import { setOpacity } from '../screen/dom';
import { type Box, type Measured, overlaps, type Viewport } from '../screen/viewport';

interface Cover {
  element: HTMLElement;
  box: Readonly<Measured>;
  yieldsTo: 'anyone' | 'hero' | 'nobody';
  /** Faded, it is drawn in lines: its picture would lie like a smear on the fighter. */
  isMedal: boolean;
  opacity: number;
  hidesFighter: boolean;
}

const FADE = { opacity: 0.35, rate: 10 } as const;
/** Below this opacity a medal is drawn in lines, which must be clear to be read. */
const FAINT = 0.6;
const LINES_OPACITY = 0.85;

const body: Box = { left: 0, top: 0, right: 0, bottom: 0 };

export class FoeFade {
  private readonly covers: Cover[] = [];

  constructor(
    private readonly game: Game3d,
    private readonly viewport: Viewport,
  ) {}

  /** What must be read at once yields only to the hero. */
  watch(element: HTMLElement, { yieldsTo = 'anyone', isMedal = false }: Partial<Cover> = {}): void {
    this.covers.push({
      element,
      box: this.viewport.watch(element),
      yieldsTo,
      isMedal,
      opacity: 1,
      hidesFighter: false,
    });
  }

  update(dt: number): void {
    if (this.game.hero.alive) this.findFighters();
    for (const cover of this.covers) {
      const { classList } = cover.element;
      const fades = cover.hidesFighter && !classList.contains('press') && !classList.contains('aiming');
      cover.opacity += ((fades ? FADE.opacity : 1) - cover.opacity) * smoothK(FADE.rate, dt);
      cover.hidesFighter = false;
      const isFaint = cover.isMedal && cover.opacity < FAINT;
      setOpacity(cover.element, isFaint ? LINES_OPACITY : cover.opacity);
      if (cover.isMedal) classList.toggle('faint', isFaint);
    }
  }

  /** Whether a name in this place would be cut or crossed by something that stands fixed on the screen. */
  hidesText(left: number, top: number, right: number, bottom: number): boolean {
    for (const { box, isMedal, opacity } of this.covers) {
      const isOpen = box.width === 0 || (isMedal && opacity < FAINT);
      if (!isOpen && overlaps(box, left, top, right, bottom)) return true;
    }
    return false;
  }

  private findFighters(): void {
    const { game, viewport } = this;
    for (const { idx, alive, hidden } of game.state.fighters) {
      const seen =
        idx === game.heroIdx || (alive && !hidden && !game.isAlly(idx) && game.fairVis[idx] !== false);
      if (!seen || game.views[idx].far || !viewport.bodyOf(idx, body)) continue;
      for (const cover of this.covers) {
        if (cover.yieldsTo === 'anyone' || (cover.yieldsTo === 'hero' && idx === game.heroIdx))
          cover.hidesFighter ||= overlaps(cover.box, body.left, body.top, body.right, body.bottom);
      }
    }
  }
}
