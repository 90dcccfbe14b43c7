// What the canvas controls are drawn with: boxes, buttons and texts in screen pixels. Whatever can be pressed is noted
// as it is drawn, so the picture and the hit areas never differ.

import { unbreakable } from '../../../base/texts/line-breaks';
import { setFields } from '../../../game/core/records';
import { contains, type Point, type Rect } from '../../../game/meta/sanctuary/shapes';
import { INK, type Paint, type Pen, withStops } from '../../../stage/fx2d/canvas';
import { hudFont, strokeWith } from '../../../stage/fx2d/strokes';
import { labelFont, textWidth } from '../common/text-width';
import { pictureAt } from '../map/draw/pictures';

export interface Edges {
  top: number;
  bottom: number;
  left: number;
}
interface Area {
  room: Rect;
  press(): void;
}
type Look = 'next' | 'gain' | 'calm' | 'plain' | 'off';

const LOOKS: Record<Look, readonly [light: string, dark: string]> = {
  next: ['#ffcf5a', '#e98a17'],
  gain: ['#8fe060', '#2b8d3c'],
  calm: ['#3b8796', '#205d70'],
  plain: ['#4f8c9c', '#285668'],
  off: ['#7d9aa3', '#536d78'],
};
const CREAM = '#fff4d8';
const PANEL = ['#2c7180', '#174759'] as const;

export function box(x: number, y: number, width: number, height: number): Rect {
  return { x0: x, y0: y, x1: x + width, y1: y + height };
}

export class Board {
  private areas: Area[] = [];

  constructor(
    readonly pen: Pen,
    /** Every size is a multiple of it. */
    readonly unit: number,
    readonly width: number,
    readonly height: number,
    readonly edges: Edges,
    /** Seconds of animation. */
    readonly time: number,
  ) {}

  /** The one on top. */
  controlAt(point: Point): (() => void) | undefined {
    return this.areas.findLast(({ room }) => contains(room, point))?.press;
  }

  /** Without an action it only keeps the tap from what lies below. */
  area(room: Rect, press: () => void = () => {}): void {
    this.areas.push({ room, press });
  }

  plate({ x0, y0, x1, y1 }: Rect, paint: Paint, corner: number, edge = INK): void {
    const { pen, unit } = this;
    pen.beginPath();
    pen.roundRect(x0, y0, x1 - x0, y1 - y0, corner * unit);
    pen.fillStyle = paint;
    pen.fill();
    strokeWith(pen, edge, 2 * unit);
  }

  panel(room: Rect): void {
    this.plate(room, this.shaded(room, PANEL), 12);
    this.area(room);
  }

  button(room: Rect, label: string, look: Look, press: () => void): void {
    this.plate(room, this.shaded(room, LOOKS[look]), 10);
    const middle = { x: (room.x0 + room.x1) / 2, y: (room.y0 + room.y1) / 2 };
    this.title(label, middle, label.length > 1 ? 16 : 26, 'center', room.x1 - room.x0 - 12 * this.unit);
    this.area(room, press);
  }

  /** In the display face, with an outline. Shrinks to the room there is. */
  title(text: string, { x, y }: Point, size: number, align: CanvasTextAlign = 'left', room = Infinity): void {
    const { pen, unit } = this;
    const wanted = size * unit;
    const fitted = wanted * Math.min(1, room / textWidth(hudFont(wanted), text));
    pen.font = hudFont(fitted);
    setFields(pen, { textAlign: align, textBaseline: 'middle', lineJoin: 'round' });
    pen.strokeStyle = INK;
    pen.lineWidth = 0.22 * fitted;
    pen.strokeText(text, x, y);
    pen.fillStyle = CREAM;
    pen.fillText(text, x, y);
  }

  /** Cut with an ellipsis where it is too long. Returns its width. */
  text(
    text: string,
    { x, y }: Point,
    { size = 13, colour = CREAM, align = 'left' as CanvasTextAlign, room = Infinity } = {},
  ): number {
    const { pen, unit } = this;
    const font = labelFont(size * unit, 800);
    const shown = shortened(font, text, room);
    pen.font = font;
    setFields(pen, { textAlign: align, textBaseline: 'middle', fillStyle: colour });
    pen.fillText(shown, x, y);
    return textWidth(font, shown);
  }

  /** A picture and a text beside it. Returns where the text ends. */
  withIcon(
    path: string,
    text: string,
    { x, y }: Point,
    { size = 13, colour = CREAM, room = Infinity } = {},
  ): number {
    const side = 1.35 * size * this.unit;
    this.picture(path, box(x, y - side / 2, side, side));
    const left = x + side + 4 * this.unit;
    return left + this.text(text, { x: left, y }, { size, colour, room: room - (left - x) });
  }

  /** As large as fits, in the middle. */
  picture(path: string, { x0, y0, x1, y1 }: Rect): void {
    const picture = pictureAt(path);
    if (!picture) return;
    const { naturalWidth, naturalHeight } = picture;
    const scale = Math.min((x1 - x0) / naturalWidth, (y1 - y0) / naturalHeight);
    const [width, height] = [naturalWidth * scale, naturalHeight * scale];
    this.pen.drawImage(picture, (x0 + x1 - width) / 2, (y0 + y1 - height) / 2, width, height);
  }

  private shaded({ y0, y1 }: Rect, [light, dark]: readonly [string, string]): CanvasGradient {
    return withStops(this.pen.createLinearGradient(0, y0, 0, y1), [
      [0, light],
      [1, dark],
    ]);
  }
}

export function shortened(font: string, text: string, room: number): string {
  if (textWidth(font, text) <= room) return text;
  let kept = text.length - 1;
  while (kept > 1 && textWidth(font, `${text.slice(0, kept)}…`) > room) kept -= 1;
  return `${text.slice(0, kept)}…`;
}

export function wrapped(font: string, text: string, room: number): string[] {
  const lines: string[] = [];
  for (const piece of unbreakable(text)) {
    const longer = (lines.at(-1) ?? '') + piece;
    if (lines.length > 0 && textWidth(font, longer.trimEnd()) <= room) lines[lines.length - 1] = longer;
    else lines.push(piece);
  }
  return lines.map((line) => line.trimEnd());
}
