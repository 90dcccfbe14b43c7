// One labelled arrow to the nearest objective that is not on the screen. It is the least urgent of the pointers: it
// leaves while fighters stand near it, and while the storm's own arrow already leads the same way.
import { setStyle, setText } from '../../../../base/ui/dom-writes';
import { clamp } from '../../../../game/core/numbers';
import type { Fighter } from '../../../../game/sim';
import { distanceBetween } from '../../../kit3d/geometry/polygons';
import { wrapAngle } from '../../../kit3d/rates';
import type { Game3d } from '../../world/game3d';
import type { Hud } from '../main/hud';
import type { ObjectiveMarker } from '../objectives/objective-markers';
import { add, addDrawing, addHidden, moveTo, show, turnTo } from '../screen/dom';
import { arrowDrawing } from '../screen/drawings';
import type { Box, Measured, Viewport } from '../screen/viewport';
import { EdgeFrame, screenBearing } from './edge-frame';
import { FighterRoom } from './fighter-room';
import './pointers.css';

const SEEN_INSIDE = 40;
/** It sits at the screen's edge: farther in it would lie among the things on the ground. The label under it needs some room. */
const PLACE = { inset: 30, room: 10 } as const;
/** Between its label and the screen's edge. */
const LABEL_GAP = 5;
const SAME_WAY = 0.6;

export class ObjectiveArrow {
  private readonly element: HTMLElement;
  private readonly head: HTMLElement;
  private readonly label: HTMLElement;
  private readonly labelBox: Readonly<Measured>;
  private readonly viewport: Viewport;
  private readonly frame: EdgeFrame;
  private readonly room: FighterRoom;

  constructor(
    private readonly hud: Hud,
    game: Game3d,
    /** What the other arrows take of the screen. */
    taken: readonly Box[] = [],
  ) {
    const { root, viewport } = hud;
    this.viewport = viewport;
    this.frame = new EdgeFrame(viewport, taken);
    this.room = new FighterRoom(game, hud);
    const layer = add(root, 'div', 'hud-layer');
    root.prepend(layer);
    this.element = addHidden(layer, 'mh-arrow');
    this.head = addDrawing(this.element, arrowDrawing());
    this.label = add(this.element, 'b');
    this.labelBox = viewport.watch(this.label);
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
    const { x, y } = this.frame.place(angle, PLACE);
    moveTo(this.element, x, y);
    turnTo(this.head, angle);
    setStyle(this.element, 'color', nearest.col);
    setText(this.label, nearest.label);
    const reach = this.labelBox.width / 2 + LABEL_GAP;
    setStyle(this.label, '--aside', `${Math.round(clamp(x, reach, viewport.width - reach) - x)}px`);
    const { wayOut } = this.hud;
    const isLedByStorm = wayOut !== undefined && Math.abs(wrapAngle(wayOut - angle)) < SAME_WAY;
    this.element.classList.toggle(
      'shy',
      isLedByStorm || this.room.isTaken(x, y) || this.room.isInFight(x, y),
    );
  }
}
