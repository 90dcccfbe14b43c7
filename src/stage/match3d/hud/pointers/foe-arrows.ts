// Arrows at the screen's edge that show a player who has lost sight of the fight where to find it.
import { funFlags } from '../../../../game/core/flags';
import { clamp01 } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';
import type { Point } from '../../../../game/sim';
import { distanceBetween } from '../../../kit3d/geometry/polygons';
import { wrapAngle } from '../../../kit3d/rates';
import { angleTo } from '../../input/aim-helpers';
import type { Game3d } from '../../world/game3d';
import type { Hud } from '../main/hud';
import { add, addDrawing, addHidden, moveTo, setOpacity, show, turnTo } from '../screen/dom';
import { arrowDrawing } from '../screen/drawings';
import type { Box, Viewport } from '../screen/viewport';
import { EdgeFrame, screenBearing } from './edge-frame';
import { FighterRoom } from './fighter-room';
import './pointers.css';

const DELAY_SECONDS = { hint: 0.5, tutorial: 2, usual: 4 } as const;
const FADE_SECONDS = { in: 0.6, out: 0.25 } as const;
/** Shares of the screen within which a foe counts as seen. */
const IN_VIEW = { side: 0.035, top: 0.1, bottom: 0.96 } as const;
const LEAST_ANGLE_APART = 0.4;
/** Half an arrow, in pixels. */
const REACH = 16;
const NOWHERE: Readonly<Box> = { left: 0, top: 0, right: 0, bottom: 0 };

export class FoeArrows {
  /** What the arrows take of the screen; empty for those that don't show. */
  readonly places: Box[];
  private readonly layer: HTMLElement;
  private readonly arrows: { element: HTMLElement; head: HTMLElement }[];
  private readonly viewport: Viewport;
  private readonly frame: EdgeFrame;
  private readonly room: FighterRoom;
  private readonly delay: number;
  private readonly unseen: Point[] = [];
  private secondsAlone = 0;
  private opacity = 0;

  constructor(
    private readonly game: Game3d,
    hud: Hud,
    tutorial: boolean,
    /** A practice yard opens with its targets out of sight, so they are pointed at from the start. */
    atOnce = false,
  ) {
    const hint = funFlags.on('foeHint3d');
    const usualDelay = hint ? DELAY_SECONDS.hint : DELAY_SECONDS.usual;
    const delay = tutorial ? DELAY_SECONDS.tutorial : usualDelay;
    this.delay = atOnce ? 0 : delay;
    this.viewport = hud.viewport;
    this.room = new FighterRoom(game, hud);
    this.layer = addHidden(hud.root, 'hud-layer fa-box');
    hud.root.prepend(this.layer);
    this.arrows = Array.from({ length: hint ? 1 : 3 }, () => {
      const element = add(this.layer, 'div', 'fa');
      return { element, head: addDrawing(element, arrowDrawing()) };
    });
    this.places = this.arrows.map(() => ({ ...NOWHERE }));
    this.frame = new EdgeFrame(hud.viewport, this.places);
  }

  update(dt: number): void {
    const { hero, state } = this.game;
    const lost = hero.alive && !state.over && this.collectUnseen();
    this.secondsAlone = lost ? this.secondsAlone + dt : 0;
    if (!lost) this.opacity = clamp01(this.opacity - dt / FADE_SECONDS.out);
    else if (this.secondsAlone >= this.delay) this.opacity = clamp01(this.opacity + dt / FADE_SECONDS.in);
    const isShown = show(this.layer, this.opacity > 0);
    if (isShown) setOpacity(this.layer, this.opacity);
    if (isShown && !lost) return;
    for (const place of this.places) setFields(place, NOWHERE);
    if (!isShown) return;

    const targets = pickTargets(hero, this.unseen, this.arrows.length);
    for (const [index, { element, head }] of this.arrows.entries()) {
      if (!show(element, index < targets.length)) continue;
      const angle = screenBearing(this.viewport.project(targets[index].x, targets[index].y), this.viewport);
      const { x, y } = this.frame.place(angle);
      setFields(this.places[index], { left: x - REACH, top: y - REACH, right: x + REACH, bottom: y + REACH });
      moveTo(element, x, y);
      turnTo(head, angle);
      // Half a foe at the screen's edge needs no arrow on top.
      element.classList.toggle('shy', this.room.isTaken(x, y));
    }
  }

  /** Answers whether there are foes to point at, and none in view. */
  private collectUnseen(): boolean {
    const { game, viewport } = this;
    this.unseen.length = 0;
    for (const foe of game.state.fighters) {
      if (!foe.alive || foe.hidden || foe.team === game.hero.team) continue;
      const { x, y, ok } = viewport.project(foe.x, foe.y, game.views[foe.idx].size * 0.4);
      const across = Math.abs(x / viewport.width - 0.5) < 0.5 - IN_VIEW.side;
      const down = y > IN_VIEW.top * viewport.height && y < IN_VIEW.bottom * viewport.height;
      if (ok && across && down && game.fairVis[foe.idx] !== false) return false;
      this.unseen.push(foe);
    }
    return this.unseen.length > 0;
  }
}

/** The nearest foes, leaving out those that lie in much the same direction as a nearer one. */
export function pickTargets(hero: Point, foes: Point[], most: number): Point[] {
  const bearing = ({ x, y }: Point) => angleTo(hero.x, hero.y, x, y);
  const targets: Point[] = [];
  for (const foe of foes.sort((a, b) => distanceBetween(hero, a) - distanceBetween(hero, b))) {
    if (targets.length === most) break;
    if (targets.every((other) => Math.abs(wrapAngle(bearing(foe) - bearing(other))) >= LEAST_ANGLE_APART))
      targets.push(foe);
  }
  return targets;
}
