// What the drawings of the shots are made with. Lengths are in units of the shot's radius, but the widths
// of lines are in the canvas's own pixels, so that a small shot keeps its edge.
import { TAU } from '../../../game/core/numbers';
import type { Paint, Pen } from '../canvas';
import { type LayerName, stampLayer } from './layers';
import { disc, line, type Trace } from './outlines';

export class ShotBrush {
  /** The pen's origin is the middle of the shot. */
  constructor(
    private readonly pen: Pen,
    readonly radius: number,
    /** Seconds; everything that moves follows it. */
    readonly time: number,
    private readonly given = '',
    /** How much larger than that the pen draws; what is painted in advance gets so many more pixels. */
    private readonly zoom = 1,
  ) {
    pen.scale(radius, radius);
  }

  /** The shooter's colour, or this one for a shot without. */
  colour(otherwise: string): string {
    return this.given || otherwise;
  }

  /** How strong this and all that follows is. */
  alpha(alpha: number): this {
    this.pen.globalAlpha = alpha;
    return this;
  }

  /** The following lines have round ends and corners. */
  rounded(): this {
    this.pen.lineCap = 'round';
    this.pen.lineJoin = 'round';
    return this;
  }

  turn(angle: number): this {
    this.pen.rotate(angle);
    return this;
  }

  fill(form: Trace, paint: Paint): this {
    form(this.pen);
    this.pen.fillStyle = paint;
    this.pen.fill();
    return this;
  }

  line(form: Trace, paint: Paint, width: number): this {
    form(this.pen);
    return this.outline(paint, width);
  }

  /** Around what was drawn last. */
  outline(paint: Paint, width: number): this {
    this.pen.strokeStyle = paint;
    this.pen.lineWidth = width / this.radius;
    this.pen.stroke();
    return this;
  }

  /** A line from the middle. */
  ray(angle: number, length: number, paint: Paint, width: number): this {
    return this.line(line(0, 0, length * Math.cos(angle), length * Math.sin(angle)), paint, width);
  }

  /** A disc that far from the middle. */
  bead(angle: number, distance: number, radius: number, paint: Paint): this {
    return this.fill(disc(radius, distance * Math.cos(angle), distance * Math.sin(angle)), paint);
  }

  layer(name: LayerName, swell = 1): this {
    stampLayer(this.pen, name, this.radius * this.zoom, swell);
    return this;
  }

  /** The angles of things that stand evenly around the middle and go round at `rate` radians a second. */
  around(count: number, rate = 0, step = TAU / count): number[] {
    return Array.from({ length: count }, (_, index) => index * step + rate * this.time);
  }

  /** Swings between `middle - reach` and `middle + reach`. */
  swing(middle: number, reach: number, rate: number): number {
    return middle + reach * Math.sin(rate * this.time);
  }
}
