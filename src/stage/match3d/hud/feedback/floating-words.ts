// Short words that rise from a point of the arena. Each key speaks at most four times a second.

import { cssHex } from '../../../../game/core/colour';
import type { Point } from '../../../../game/sim';
import type { Hud } from '../main/hud';
import { add, moveTo, setLines } from '../screen/dom';
import type { Viewport } from '../screen/viewport';
import './floating-words.css';

interface FloatOptions {
  key?: string;
  /** Above the floor. */
  height?: number;
  big?: boolean;
  sub?: string;
}

const KEY_SECONDS = 0.25;
const LIFE_MS = 1100;
/** Half a letter's width in pixels: enough to guess a word's size without measuring it. */
const HALF_LETTER = 4.2;

export class FloatingWords {
  private readonly viewport: Viewport;
  private readonly layer: HTMLElement;
  private readonly spokeAt = new Map<string, number>();
  private clock = 0;

  constructor({ root, viewport }: Hud) {
    this.viewport = viewport;
    this.layer = add(root, 'div', 'hud-layer over-controls');
  }

  update(dt: number): void {
    this.clock += dt;
  }

  float(
    { x, y }: Point,
    text: string,
    colour: number,
    { key = text, height = 90, big, sub }: FloatOptions = {},
  ): void {
    if (this.clock - (this.spokeAt.get(key) ?? Number.NEGATIVE_INFINITY) < KEY_SECONDS) return;
    this.spokeAt.set(key, this.clock);
    const { viewport } = this;
    const point = viewport.project(x, y, height);
    if (!viewport.contains(point)) return;

    const element = add(this.layer, 'div', big ? 'cfx big' : 'cfx');
    setLines(element, text, sub);
    element.style.color = cssHex(colour);
    moveTo(
      element,
      viewport.besideHero(point.x, point.y, text.length * HALF_LETTER * viewport.scale),
      point.y,
    );
    setTimeout(() => element.remove(), LIFE_MS);
  }
}
