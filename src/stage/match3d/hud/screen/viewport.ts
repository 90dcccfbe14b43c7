// All that the HUD knows of the screen. Sizes are read on a timer between frames, when the page's layout is settled,
// so the frame loop itself never makes the browser lay anything out.

import { Vector3 } from 'three';
import { clamp } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';
import { controlScale } from '../../input/sticks';
import type { Game3d, ScreenPoint } from '../../world/game3d';

export interface Box {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** An element's place at the last measuring. An element that is not displayed has no width. */
export interface Measured extends Box {
  width: number;
  height: number;
}

export type { ScreenPoint };

const MEASURE_EVERY_MS = 400;
/** A body is taken to be a disc of this radius (in fighter radii), seen from above, whose back lies at a share of its height. */
const BODY = { leastRadius: 1.2, mostRadius: 1.9, back: 0.6, foreshortening: 0.88 } as const;
/** The lower edge of a fighter's ring on the screen, in fighter radii from its middle. */
const RING_EDGE = 1.3;
/** Room for the name tag over the own fighter, and the gap under its feet. */
const HERO_ROOM = { above: 22, below: 10 } as const;
/** How far below the hero a floating text can start and still rise across it, in pixels at scale 1. */
const TEXT_RISE = 48;

const nose = new Vector3();
const tail = new Vector3();

export class Viewport {
  width = innerWidth;
  height = innerHeight;
  /** 1 on a phone, up to 1.5 on larger screens. */
  scale = 1;
  /** The device's own edges. */
  readonly safe: Box = { left: 0, top: 0, right: 0, bottom: 0 };
  /** The own fighter's body in this frame; far off screen while it is down. */
  readonly hero: Box = { left: 0, top: 0, right: 0, bottom: 0 };

  private readonly point: ScreenPoint = { x: 0, y: 0, ok: false };
  /** Asking the real window for its size can force a layout. */
  private readonly window = { innerWidth, innerHeight };
  private readonly watched = new Map<Element, Measured>();
  private readonly probe = document.createElement('div');
  private readonly timer = setInterval(() => this.measure(), MEASURE_EVERY_MS);

  constructor(
    private readonly root: HTMLElement,
    private readonly game: Game3d,
  ) {
    this.probe.className = 'safe-probe';
    root.append(this.probe);
    window.addEventListener('resize', this.measure);
    this.followHero();
    queueMicrotask(this.measure);
  }

  /** An arena point at a height, in CSS pixels. The record is reused: copy what you keep. */
  project(x: number, y: number, height = 0): Readonly<ScreenPoint> {
    return this.game.project(x, y, height, this.point, this.window);
  }

  /** Negative margins reach beyond the screen. */
  contains({ x, y, ok }: ScreenPoint, sideMargin = 0, endMargin = sideMargin): boolean {
    const across = x >= sideMargin && x <= this.width - sideMargin;
    return ok && across && y >= endMargin && y <= this.height - endMargin;
  }

  /** A radius in the arena, in pixels. */
  radiusAt(x: number, y: number, radius: number): number {
    const { x: centreX, y: centreY } = this.project(x, y);
    const { yaw } = this.game.rig;
    const edge = this.project(x + radius * Math.cos(yaw), y - radius * Math.sin(yaw));
    return Math.hypot(edge.x - centreX, edge.y - centreY);
  }

  /** A record that follows the element's place from now on. */
  watch(element: Element): Readonly<Measured> {
    const box = this.watched.get(element) ?? { left: 0, top: 0, right: 0, bottom: 0, width: 0, height: 0 };
    this.watched.set(element, box);
    return box;
  }

  watchAll(selector: string): Readonly<Measured>[] {
    return [...this.root.querySelectorAll(selector)].map((element) => this.watch(element));
  }

  /** Writes the box that a fighter's body covers, and answers whether it is in front of the camera. */
  bodyOf(slot: number, out: Box): boolean {
    const view = this.game.views[slot];
    const { r } = this.game.state.fighters[slot];
    const { x, z } = view.root.position;
    const radius = this.radiusAt(x, z, clamp(view.bodyRadius(), BODY.leastRadius * r, BODY.mostRadius * r));
    const tag = view.placeTag(nose);
    const head = this.project(tag.x, tag.z, tag.y).y;
    const feet = this.project(x, z);
    out.left = feet.x - radius;
    out.right = feet.x + radius;
    out.top = Math.min(head, feet.y + (head - feet.y) * BODY.back - radius * BODY.foreshortening);
    out.bottom = feet.y + radius * BODY.foreshortening;
    const isSeen = feet.ok;
    if (view.reach(nose, tail))
      for (const end of [nose, tail]) out.top = Math.min(out.top, this.project(end.x, end.z, end.y).y);
    return isSeen;
  }

  /** Whether one sees a fighter where it stands: in a bush only while it, or a hit of the own fighter, gives it away. */
  isInSight(slot: number): boolean {
    const { hidden, revealBushT } = this.game.state.fighters[slot];
    return !hidden || revealBushT > 0 || this.game.views[slot].spotted;
  }

  /** How far down the screen the ring at a fighter's feet reaches. */
  ringEdge(slot: number): number {
    const { x, z } = this.game.views[slot].root.position;
    return this.project(x, z).y + this.radiusAt(x, z, RING_EDGE * this.game.state.fighters[slot].r);
  }

  followHero(): void {
    const { hero, game } = this;
    if (game.hero.alive && this.bodyOf(game.heroIdx, hero)) return;
    hero.left = hero.right = hero.top = hero.bottom = Number.MAX_SAFE_INTEGER;
  }

  /**
   * The top of a strip across the screen that leaves the own fighter free: where it is wanted, else raised as far
   * as `highest`, else under the fighter (the camera leaves it high on the screen near the arena's upper edge).
   */
  laneClearOfHero(wanted: number, height: number, highest = wanted): number {
    const { hero, scale } = this;
    if (hero.bottom < wanted) return wanted;
    if (highest + height > hero.top) return hero.bottom + HERO_ROOM.below * scale;
    return Math.max(highest, Math.min(wanted, hero.top - HERO_ROOM.above * scale - height));
  }

  /** Where a rising text that wants to start at this point can go up without crossing the own fighter or its tag. */
  besideHero(x: number, y: number, halfWidth: number): number {
    const { left, top, right, bottom } = this.hero;
    const inTheWay = y > top - HERO_ROOM.above * this.scale && y < bottom + TEXT_RISE * this.scale;
    if (!inTheWay || x + halfWidth < left || x - halfWidth > right) return x;
    return x < (left + right) / 2 ? left - halfWidth : right + halfWidth;
  }

  readonly measure = (): void => {
    this.width = this.window.innerWidth = innerWidth;
    this.height = this.window.innerHeight = innerHeight;
    this.scale = controlScale(this.width, this.height);
    const insets = getComputedStyle(this.probe);
    this.safe.left = Number.parseFloat(insets.paddingLeft) || 0;
    this.safe.top = Number.parseFloat(insets.paddingTop) || 0;
    this.safe.right = Number.parseFloat(insets.paddingRight) || 0;
    this.safe.bottom = Number.parseFloat(insets.paddingBottom) || 0;
    for (const [element, box] of this.watched) {
      const { left, top, right, bottom, width, height } = element.getBoundingClientRect();
      setFields(box, { left, top, right, bottom, width, height });
    }
  };

  dispose(): void {
    clearInterval(this.timer);
    window.removeEventListener('resize', this.measure);
  }
}

export function overlaps(box: Box, left: number, top: number, right: number, bottom: number): boolean {
  return left < box.right && right > box.left && top < box.bottom && bottom > box.top;
}
