// Vector shapes with a line style and a fill that stay in force. The renderer wants whole paths with a
// style each, so open lines are collected until their style changes or another shape begins.
import { Graphics, type StrokeInput } from 'pixi.js';
import type { VectorLayer } from './types';

interface Style {
  color: number;
  alpha: number;
}

export function newVectorLayer(): VectorLayer {
  return new GraphicsLayer();
}

/**
 * Lines and curves gather in the view's current path while `isDrawing` is set. Whatever would
 * change the style or start another shape calls `finish` first, which paints them with the style
 * they were drawn under.
 */
class GraphicsLayer implements VectorLayer {
  readonly view = new Graphics();
  private line: (Style & { width: number }) | undefined;
  private fill: Style | undefined;
  /**
   * True while the current path holds lines that aren't painted yet.
   */
  private isDrawing = false;

  clear(): this {
    // Drops open lines without painting them.
    this.isDrawing = false;
    this.line = undefined;
    this.fill = undefined;
    this.view.clear();
    return this;
  }

  lineStyle(width = 0, color = 0xffffff, alpha = 1): this {
    // Must run before the new style is stored, or the lines already drawn would take it on.
    this.finish();
    this.line = width > 0 ? { width, color, alpha } : undefined;
    return this;
  }

  beginFill(color: number, alpha = 1): this {
    this.finish();
    this.fill = { color, alpha };
    return this;
  }

  endFill(): this {
    this.finish();
    this.fill = undefined;
    return this;
  }

  /**
   * Ends the path so far, so two outlines with a `moveTo` between them are filled and stroked
   * separately.
   */
  moveTo(x: number, y: number): this {
    this.finish();
    this.view.moveTo(x, y);
    return this;
  }

  lineTo(x: number, y: number): this {
    this.view.lineTo(x, y);
    return this.drawing();
  }

  quadraticCurveTo(controlX: number, controlY: number, x: number, y: number): this {
    this.view.quadraticCurveTo(controlX, controlY, x, y);
    return this.drawing();
  }

  bezierCurveTo(x1: number, y1: number, x2: number, y2: number, x: number, y: number): this {
    this.view.bezierCurveTo(x1, y1, x2, y2, x, y);
    return this.drawing();
  }

  arc(x: number, y: number, radius: number, from: number, to: number, backwards = false): this {
    // A fresh arc starts at its own first point, even right after a `moveTo` elsewhere. While
    // lines are open the step is skipped, and the arc continues from them.
    if (!this.isDrawing) this.view.moveTo(x + Math.cos(from) * radius, y + Math.sin(from) * radius);
    this.view.arc(x, y, radius, from, to, backwards);
    return this.drawing();
  }

  /**
   * Joins the outline but doesn't paint it; that waits for `finish`.
   */
  closePath(): this {
    this.view.closePath();
    return this.drawing();
  }

  circle(x: number, y: number, radius: number): this {
    return this.shape(() => this.view.circle(x, y, radius));
  }

  ellipse(x: number, y: number, radiusX: number, radiusY: number): this {
    return this.shape(() => this.view.ellipse(x, y, radiusX, radiusY));
  }

  rect(x: number, y: number, width: number, height: number): this {
    return this.shape(() => this.view.rect(x, y, width, height));
  }

  polygon(points: readonly number[], hole?: readonly number[]): this {
    this.shape(() => this.view.poly([...points]));
    // `cut` takes the hole out of what has already been painted, so it has to follow `shape`. The
    // hole gets no outline of its own.
    if (hole) this.view.poly([...hole]).cut();
    return this;
  }

  finish(): void {
    if (!this.isDrawing) return;
    this.isDrawing = false;
    this.paint();
  }

  private drawing(): this {
    this.isDrawing = true;
    return this;
  }

  /**
   * Takes the shape as a callback so that open lines are painted before it enters the path. It is
   * painted at once, so nothing stays open.
   */
  private shape(trace: () => void): this {
    this.finish();
    trace();
    this.paint();
    return this;
  }

  private paint(): void {
    // Fill before stroke, so that the outline lies on top. With neither in force, the path is
    // dropped unpainted.
    if (this.fill) this.view.fill(this.fill);
    if (this.line) this.view.stroke({ ...this.line, join: 'round', cap: 'butt' } satisfies StrokeInput);
    // Starts an empty path; otherwise the next painting would include this shape again.
    this.view.beginPath();
  }
}
