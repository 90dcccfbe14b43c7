// One labelled arrow to the nearest objective that is not on the screen.
import { setStyle, setText } from '../../../../base/ui/dom-writes';
import type { Fighter } from '../../../../game/sim';
import { distanceBetween } from '../../../kit3d/geometry/polygons';
import type { Hud } from '../main/hud';
import type { ObjectiveMarker } from '../objectives/objective-markers';
import { add, addDrawing, addHidden, moveTo, show, turnTo } from '../screen/dom';
import { arrowDrawing } from '../screen/drawings';
import type { Viewport } from '../screen/viewport';
import { EdgeFrame, screenBearing } from './edge-frame';
import './pointers.css';

const SEEN_INSIDE = 40;
/** Further in than the foe arrows, so that both can point the same way. */
const EXTRA_INSET = 26;

export class ObjectiveArrow {
  private readonly element: HTMLElement;
  private readonly head: HTMLElement;
  private readonly label: HTMLElement;
  private readonly viewport: Viewport;
  private readonly frame: EdgeFrame;

  constructor({ root, viewport }: Hud) {
    this.viewport = viewport;
    this.frame = new EdgeFrame(viewport);
    this.element = addHidden(add(root, 'div', 'hud-layer'), 'mh-arrow');
    this.head = addDrawing(this.element, arrowDrawing());
    this.label = add(this.element, 'b');
  }

  update(markers: readonly ObjectiveMarker[], hero: Fighter): void {
    const { viewport } = this;
    let nearest: ObjectiveMarker | undefined;
    for (const marker of markers) {
      if (viewport.contains(viewport.project(marker.x, marker.y), SEEN_INSIDE)) continue;
      if (!nearest || distanceBetween(hero, marker) < distanceBetween(hero, nearest)) nearest = marker;
    }
    if (!show(this.element, hero.alive && nearest !== undefined) || !nearest) return;
    const angle = screenBearing(viewport.project(nearest.x, nearest.y), viewport);
    const { x, y } = this.frame.place(angle, EXTRA_INSET);
    moveTo(this.element, x, y);
    turnTo(this.head, angle);
    setStyle(this.element, 'color', nearest.col);
    setText(this.label, nearest.label);
  }
}
