// Short arcs around the own fighter that point at whoever has just hit it. One that would lie on another fighter stays out:
// there one sees where the blow came from.
import { setStyle } from '../../../../base/ui/dom-writes';
import { clamp, smoothstep } from '../../../../game/core/numbers';
import type { Fighter, Point } from '../../../../game/sim';
import { wrapAngle } from '../../../kit3d/rates';
import type { Hud } from '../main/hud';
import { add, addDrawing, moveTo, setOpacity, show, turnTo } from '../screen/dom';
import type { Viewport } from '../screen/viewport';
import type { FighterRoom } from './fighter-room';
import './pointers.css';

export interface Arc {
  /** On the screen. */
  angle: number;
  age: number;
}

const ARC = { most: 3, mergesWithin: 0.55, life: 0.6, fadeIn: 0.06, fadeOut: 0.25 } as const;
const HEIGHTS = { chest: 40, head: 110 } as const;
/** The drawing's own radii: the one that sets its scale, and that of its sickle. */
const UNIT = 40;
const DRAWN_RADIUS = 34;
/** How far over the body the own name and health reach, in pixels at scale 1. */
const NAME_ROOM = 34;
/** How steeply a blow has to come from above for its arc to rise over the name. */
const FROM_ABOVE = { least: 0.15, fully: 0.6 } as const;
/** A slim arc that thins out to its ends, with a small point in its middle. */
const SHAPE = 'M30.4-15.4Q34-9 34.7-2.4L38.4 0L34.7 2.4Q34 9 30.4 15.4Q32.8 8 32.8 0Q32.8-8 30.4-15.4z';
const DRAWING = `<svg viewBox="-50 -50 100 100" aria-hidden="true"><path class="rim" d="${SHAPE}"/><path d="${SHAPE}"/></svg>`;

export class HitDirectionArcs {
  private readonly viewport: Viewport;
  private readonly elements: HTMLElement[];
  private arcs: Arc[] = [];

  constructor(
    { root, viewport }: Hud,
    private readonly room: FighterRoom,
  ) {
    const layer = add(root, 'div', 'hud-layer');
    // Beneath the names and bars.
    root.prepend(layer);
    this.viewport = viewport;
    this.elements = Array.from({ length: ARC.most }, () => addDrawing(layer, DRAWING, 'hd'));
  }

  hit(hero: Point, attacker: Point): void {
    const from = { ...this.viewport.project(hero.x, hero.y, HEIGHTS.chest) };
    const to = this.viewport.project(attacker.x, attacker.y, HEIGHTS.chest);
    if (Math.hypot(to.x - from.x, to.y - from.y) < 1) return;
    addArc(this.arcs, Math.atan2(to.y - from.y, to.x - from.x) + (to.ok ? 0 : Math.PI));
  }

  update(hero: Fighter, dt: number): void {
    for (const arc of this.arcs) arc.age += dt;
    if (this.arcs.length > 0) this.arcs = this.arcs.filter(({ age }) => hero.alive && age < ARC.life);
    for (let index = 0; index < ARC.most; index++)
      if (show(this.elements[index], index < this.arcs.length))
        this.place(this.elements[index], this.arcs[index], hero);
  }

  private place(element: HTMLElement, { angle, age }: Arc, hero: Point): void {
    const head = this.viewport.project(hero.x, hero.y, HEIGHTS.head).y;
    const chest = this.viewport.project(hero.x, hero.y, HEIGHTS.chest);
    const close = clamp(Math.abs(chest.y - head) * 1.25 + 26, 44, 120);
    const scale = close / UNIT;
    const overName =
      chest.y - this.viewport.hero.top + NAME_ROOM * this.viewport.scale - DRAWN_RADIUS * scale;
    const steepness = smoothstep(FROM_ABOVE.least, FROM_ABOVE.fully, -Math.sin(angle));
    const outward = Math.max(0, overName) * steepness;
    setStyle(element, 'scale', scale.toFixed(2));
    const [aside, down] = [Math.cos(angle), Math.sin(angle)];
    moveTo(element, chest.x + outward * aside, chest.y + outward * down);
    turnTo(element, angle);
    const away = outward + DRAWN_RADIUS * scale;
    const isOnFighter = this.room.isTaken(chest.x + away * aside, chest.y + away * down);
    setOpacity(element, isOnFighter ? 0 : Math.min(age / ARC.fadeIn, (ARC.life - age) / ARC.fadeOut));
  }
}

/** A blow from about the same side renews its arc; a new side takes the oldest one's place when all are in use. */
export function addArc(arcs: Arc[], angle: number): void {
  const near = arcs.find((arc) => Math.abs(wrapAngle(angle - arc.angle)) < ARC.mergesWithin);
  if (near) {
    near.angle += wrapAngle(angle - near.angle) / 2;
    near.age = 0;
    return;
  }
  if (arcs.length === ARC.most) {
    const oldest = Math.max(...arcs.map(({ age }) => age));
    arcs.splice(
      arcs.findIndex(({ age }) => age === oldest),
      1,
    );
  }
  arcs.push({ angle, age: 0 });
}
