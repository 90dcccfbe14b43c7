// The row of status badges under each fighter's feet.
import { setStyle } from '../../../../base/ui/dom-writes';
import { clamp } from '../../../../game/core/numbers';
import type { DuelState } from '../../../../game/sim';
import { heroRef } from '../../../kit3d/page/hero-ref';
import type { FighterView } from '../../fighters/fighter-view';
import type { Hud } from '../main/hud';
import { add, addPicture, moveTo, setOpacity, setPicture } from '../screen/dom';
import { LabelSpace } from '../screen/label-space';
import { type Box, overlaps, type Viewport } from '../screen/viewport';
import { marksShow } from './status-looks';
import { type Badge, badgeKey, badgesOf } from './status-marks';
import './status-badges.css';

const ROW = { usualRadius: 24, leastScale: 0.85, mostScale: 1.35, halfWidth: 24, height: 24 } as const;

const body: Box = { left: 0, top: 0, right: 0, bottom: 0 };

export class StatusBadges {
  private readonly viewport: Viewport;
  private readonly layer: HTMLElement;
  private readonly space = new LabelSpace();
  /** By slot, made when first needed. */
  private readonly rows: ({ element: HTMLElement; key: number } | undefined)[] = [];

  constructor({ root, viewport }: Hud) {
    this.viewport = viewport;
    this.layer = add(root, 'div', 'hud-layer');
    root.prepend(this.layer);
  }

  update(state: DuelState, views: readonly FighterView[]): void {
    this.space.clear();
    for (const fighter of state.fighters) {
      const key = marksShow(fighter, views[fighter.idx]) ? badgeKey(fighter, state) : 0;
      if (key !== 0) this.rows[fighter.idx] ??= { element: add(this.layer, 'div', 'stsrow'), key: 0 };
      const row = this.rows[fighter.idx];
      if (!row) continue;
      if (key === 0 || !this.viewport.bodyOf(fighter.idx, body)) {
        setOpacity(row.element, 0);
        continue;
      }
      if (key !== row.key) {
        row.key = key;
        row.element.replaceChildren();
        for (const badge of badgesOf(fighter, state)) addCell(row.element, badge);
      }
      const x = (body.left + body.right) / 2;
      const [left, top, right] = [x - ROW.halfWidth, body.bottom + 1, x + ROW.halfWidth];
      const bottom = body.bottom + ROW.height;
      const free = fighter.idx === heroRef.i || this.space.take(left, top, right, bottom);
      const coversHero = overlaps(this.viewport.hero, left, top, right, bottom);
      setStyle(
        row.element,
        '--sc',
        clamp(fighter.r / ROW.usualRadius, ROW.leastScale, ROW.mostScale).toFixed(2),
      );
      setOpacity(row.element, free ? (coversHero ? 0.3 : 1) : 0);
      moveTo(row.element, x, body.bottom);
    }
  }
}

function addCell(row: HTMLElement, { name, text, colour }: Badge): void {
  const cell = add(row, 'i', name === 'more' || name === 'power' ? name : '');
  cell.style.setProperty('--b', colour);
  cell.setAttribute('role', 'img');
  cell.setAttribute('aria-label', text);
  setPicture(addPicture(cell), `/assets/vfx/fx/badge-${name}.webp`);
  add(cell, 'b', '', text);
}
