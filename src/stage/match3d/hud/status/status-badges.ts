// The row of status badges at each fighter's feet, set into the lower edge of its ring.
import type { Vector3 } from 'three';
import { setStyle } from '../../../../base/ui/dom-writes';
import { clamp } from '../../../../game/core/numbers';
import type { DuelState, Fighter } from '../../../../game/sim';
import { heroRef } from '../../../kit3d/page/hero-ref';
import type { FighterView } from '../../fighters/fighter-view';
import type { Hud } from '../main/hud';
import { add, addPicture, moveTo, setOpacity, setPicture } from '../screen/dom';
import { LabelSpace } from '../screen/label-space';
import { type Box, overlaps, type Viewport } from '../screen/viewport';
import { marksShow } from './status-looks';
import { type Badge, badgeKey, badgesOf } from './status-marks';
import './status-badges.css';

const ROW = { usualRadius: 24, leastScale: 0.85, mostScale: 1.35, halfWidth: 24, halfHeight: 12 } as const;
/** The own badges must be read at a glance; those of all others would shout. */
const OTHERS_SCALE = 0.75;
/** Under a small ring the row hangs a little lower (in pixels), or it would hide half the creature. */
const SMALL_RING = { share: 0.6, more: 16 } as const;

const body: Box = { left: 0, top: 0, right: 0, bottom: 0 };

export class StatusBadges {
  private readonly viewport: Viewport;
  private readonly layer: HTMLElement;
  private readonly space = new LabelSpace();
  /** By slot, made when first needed. */
  private readonly rows: ({ element: HTMLElement; key: number } | undefined)[] = [];

  constructor(private readonly hud: Hud) {
    this.viewport = hud.viewport;
    this.layer = add(hud.root, 'div', 'hud-layer');
    hud.root.prepend(this.layer);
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
        for (const badge of badgesOf(fighter, state, fighter.idx === heroRef.i ? 'own' : 'other'))
          addCell(row.element, badge);
      }
      this.place(row.element, fighter, views[fighter.idx].root.position);
    }
  }

  /** Where rows meet, the first one shows, and none lies behind a display, or on the own fighter but its own. */
  private place(row: HTMLElement, { idx, r }: Fighter, { x, z }: Vector3): void {
    const { x: centre, y: feet } = this.viewport.project(x, z);
    const ring = this.viewport.ringEdge(idx) - feet;
    const line = feet + Math.max(ring, SMALL_RING.share * ring + SMALL_RING.more) + this.hud.nameUnder(idx);
    const [left, top] = [centre - ROW.halfWidth, line - ROW.halfHeight];
    const [right, bottom] = [centre + ROW.halfWidth, line + ROW.halfHeight];
    const isClear =
      left >= 0 &&
      right <= this.viewport.width &&
      !overlaps(this.viewport.hero, left, top, right, bottom) &&
      !this.hud.fade.liesOver(left, top, right, bottom) &&
      !this.hud.overlay.hidesText(left, top, right, bottom) &&
      this.space.take(left, top, right, bottom);
    const isOwn = idx === heroRef.i;
    const scale = clamp(r / ROW.usualRadius, ROW.leastScale, ROW.mostScale) * (isOwn ? 1 : OTHERS_SCALE);
    setStyle(row, '--sc', scale.toFixed(2));
    setOpacity(row, Number(isOwn || isClear));
    moveTo(row, centre, line);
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
