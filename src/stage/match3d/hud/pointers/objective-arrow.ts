// One labelled arrow to the nearest objective that is not on the screen. It is the least urgent of the pointers: it
// leaves while a fighter stands behind it, and while the storm's own arrow already leads the same way.
import { setStyle, setText } from '../../../../base/ui/dom-writes';
import type { DuelState, Fighter } from '../../../../game/sim';
import { distanceBetween } from '../../../kit3d/geometry/polygons';
import { wrapAngle } from '../../../kit3d/rates';
import type { Hud } from '../main/hud';
import type { ObjectiveMarker } from '../objectives/objective-markers';
import { add, addDrawing, addHidden, moveTo, show, turnTo } from '../screen/dom';
import { arrowDrawing } from '../screen/drawings';
import { type Box, overlaps, type Viewport } from '../screen/viewport';
import { EdgeFrame, screenBearing } from './edge-frame';
import './pointers.css';

const SEEN_INSIDE = 40;
/** Further in than the foe arrows, so that both can point the same way. */
const EXTRA_INSET = 26;
/** Half the side of the arrow with its label, and the room of a name over a body, in pixels at scale 1. */
const ARROW_REACH = 30;
const NAME_ROOM = 26;
const SAME_WAY = 0.6;

const body: Box = { left: 0, top: 0, right: 0, bottom: 0 };

export class ObjectiveArrow {
  private readonly element: HTMLElement;
  private readonly head: HTMLElement;
  private readonly label: HTMLElement;
  private readonly viewport: Viewport;
  private readonly frame: EdgeFrame;

  constructor(
    private readonly hud: Hud,
    /** Who shows on the screen. */
    private readonly isSeen: (slot: number) => boolean,
  ) {
    const { root, viewport } = hud;
    this.viewport = viewport;
    this.frame = new EdgeFrame(viewport);
    this.element = addHidden(add(root, 'div', 'hud-layer'), 'mh-arrow');
    this.head = addDrawing(this.element, arrowDrawing());
    this.label = add(this.element, 'b');
  }

  update(markers: readonly ObjectiveMarker[], hero: Fighter, fighters: DuelState['fighters']): void {
    const { viewport } = this;
    let nearest: ObjectiveMarker | undefined;
    for (const marker of markers) {
      if (viewport.contains(viewport.project(marker.x, marker.y), SEEN_INSIDE)) continue;
      if (!nearest || distanceBetween(hero, marker) < distanceBetween(hero, nearest)) nearest = marker;
    }
    if (!show(this.element, hero.alive && nearest !== undefined) || !nearest) return;
    const angle = screenBearing(viewport.project(nearest.x, nearest.y), viewport);
    const { x, y: onEdge } = this.frame.place(angle, EXTRA_INSET);
    const y = this.heightClearOfHero(x, onEdge);
    moveTo(this.element, x, y);
    turnTo(this.head, angle);
    setStyle(this.element, 'color', nearest.col);
    setText(this.label, nearest.label);
    const { wayOut } = this.hud;
    const isLedByStorm = wayOut !== undefined && Math.abs(wrapAngle(wayOut - angle)) < SAME_WAY;
    this.element.classList.toggle(
      'shy',
      isLedByStorm || fighters.some(({ idx }) => idx !== hero.idx && this.covers(idx, x, y)),
    );
  }

  /** On a low screen the upper edge is where the own name stands. */
  private heightClearOfHero(x: number, y: number): number {
    const { hero, scale, safe } = this.viewport;
    const reach = ARROW_REACH * scale;
    const nameTop = hero.top - NAME_ROOM * scale;
    const isBeside = x + reach < hero.left || x - reach > hero.right;
    if (isBeside || y + reach < nameTop || y - reach > hero.bottom) return y;
    return Math.max(safe.top + reach, nameTop - reach);
  }

  /** Whether the arrow would lie on a fighter, its name or its health. */
  private covers(slot: number, x: number, y: number): boolean {
    const { viewport } = this;
    if (!this.isSeen(slot) || !viewport.bodyOf(slot, body)) return false;
    body.top -= NAME_ROOM * viewport.scale;
    const reach = ARROW_REACH * viewport.scale;
    return overlaps(body, x - reach, y - reach, x + reach, y + reach);
  }
}
