// The land costs thousands of strokes and hardly ever changes, so it is painted once, with a margin for panning, and
// copied from then on. A new copy is painted over several frames, while the old one still shows.
import { setFields } from '../../../../game/core/records';
import { BUY_IDS, isOwned } from '../../../../game/meta/sanctuary/islands';
import type { SanctuaryMap } from '../../../../game/meta/save/parts/sanctuary';
import { newSurface, type Pen } from '../../../../stage/fx2d/canvas';
import type { MapState } from '../state';
import { drawGrounds, lockedPicturesMade, paintLand } from './land';
import { picturesSettled } from './pictures';
import type { Scene } from './scene';

type View = Pick<MapState, 'width' | 'height' | 'scale' | 'stretch' | 'offsetX' | 'offsetY'>;

interface Frame {
  /** In CSS pixels, on every side of the screen. */
  margin: number;
  pixelRatio: number;
}
interface Copy extends Frame {
  pen: Pen;
  view: View;
  signature: string;
  /** What is still to be painted. */
  work: Generator<void, void>;
}

/** Of one copy, in device pixels. A very large screen gets a softer one. */
const MOST_PIXELS = 8_400_000;
const MARGIN = { widest: 160, step: 16 };
/** The next copy is begun while the old one still covers the screen. */
const RENEW_FROM = 0.5;
/** In each frame. */
const BUDGET_MS = { first: 12, usual: 5 };

/** Gives what draws the land. The pen is in screen pixels. True while there is still something to paint. */
export function staticLand(): (map: MapState, scene: Scene, isZooming: boolean) => boolean {
  let shown: Copy | undefined;
  let next: Copy | undefined;
  let spare: Pen | undefined;

  function begin(map: MapState, scene: Scene, signature: string): void {
    next = newCopy(map, scene, signature, next?.pen ?? spare);
    spare = undefined;
  }

  return (map, scene, isZooming) => {
    const signature = signatureOf(scene.sancMap);
    const fits = (copy: Copy | undefined, share: number) =>
      copy?.view.scale === map.scale && covers(copy, map, share);
    const isCurrent = shown?.signature === signature && fits(shown, RENEW_FROM);
    // A copy of what was true a moment ago is finished first, or a stream of news would keep it from ever showing.
    // Each step of a zoom would need another one.
    if (!isZooming && !isCurrent && !fits(next, 1)) begin(map, scene, signature);
    if (next && !isZooming && isPainted(next, shown ? BUDGET_MS.usual : BUDGET_MS.first)) {
      spare = shown?.pen;
      shown = next;
      next = undefined;
    }
    if (!fits(shown, 1)) inMapUnits(map, () => drawGrounds(scene));
    if (shown) stamp(map, shown);
    return next !== undefined;
  };
}

export function frameFor(width: number, height: number, pixelRatio: number): Frame {
  const pixels = (margin: number) => (width + 2 * margin) * (height + 2 * margin) * pixelRatio ** 2;
  let margin = MARGIN.widest;
  while (margin > 0 && pixels(margin) > MOST_PIXELS) margin -= MARGIN.step;
  return { margin, pixelRatio: pixelRatio * Math.min(1, Math.sqrt(MOST_PIXELS / pixels(margin))) };
}

/** `share`: how much of the margin may be used up. */
function covers({ view, margin }: Copy, map: MapState, share: number): boolean {
  if (view.width !== map.width || view.height !== map.height) return false;
  const moved = Math.max(Math.abs(map.offsetX - view.offsetX), Math.abs(map.offsetY - view.offsetY));
  return moved <= margin * share;
}

function newCopy(map: MapState, scene: Scene, signature: string, oldPen?: Pen): Copy | undefined {
  const { width, height, scale, stretch, offsetX, offsetY } = map;
  const { margin, pixelRatio } = frameFor(width, height, map.pixelRatio);
  const pixels = (side: number) => Math.round((side + 2 * margin) * pixelRatio);
  const size = { width: pixels(width), height: pixels(height) };
  const pen = oldPen ?? newSurface(size.width, size.height);
  if (!pen) return undefined;
  // Setting the size also clears the canvas, and whatever an unfinished painting has left on the pen.
  setFields(pen.canvas, size);
  const zoom = scale * pixelRatio;
  pen.setTransform(
    zoom,
    0,
    0,
    zoom * stretch,
    (margin + offsetX) * pixelRatio,
    (margin + offsetY) * pixelRatio,
  );
  const visible = {
    x0: (-margin - offsetX) / scale,
    y0: (-margin - offsetY) / (scale * stretch),
    x1: (width + margin - offsetX) / scale,
    y1: (height + margin - offsetY) / (scale * stretch),
  };
  const work = paintLand({ ...scene, pen, visible });
  return {
    pen,
    view: { width, height, scale, stretch, offsetX, offsetY },
    margin,
    pixelRatio,
    signature,
    work,
  };
}

/** Paints on for as long as a frame can spare. */
function isPainted({ work }: Copy, budgetMs: number): boolean {
  const start = performance.now();
  while (performance.now() - start < budgetMs) if (work.next().done) return true;
  return false;
}

/** On whole device pixels, so that it stays sharp; while the zoom differs it is stretched. */
function stamp(map: MapState, { pen, view, margin, pixelRatio }: Copy): void {
  const { context, scale, stretch, offsetX, offsetY } = map;
  const across = scale / view.scale;
  const down = (across * stretch) / view.stretch;
  const place = (offset: number, drawn: number, zoom: number) => {
    const exact = offset - (drawn + margin) * zoom;
    return zoom === 1 ? Math.round(exact * map.pixelRatio) / map.pixelRatio : exact;
  };
  const size = (pixels: number, zoom: number) => (pixels / pixelRatio) * zoom;
  const { canvas } = pen;
  const [x, y] = [place(offsetX, view.offsetX, across), place(offsetY, view.offsetY, down)];
  context.drawImage(canvas, x, y, size(canvas.width, across), size(canvas.height, down));
}

function inMapUnits({ context: pen, offsetX, offsetY, scale, stretch }: MapState, draw: () => void): void {
  pen.save();
  pen.translate(offsetX, offsetY);
  pen.scale(scale, scale * stretch);
  draw();
  pen.restore();
}

/** Buildings are no part of it, so their levels are not either. */
function signatureOf(map: SanctuaryMap): string {
  const { facilities, decor, obstacles } = map;
  return [
    facilities.map(({ id, type, x, y }) => `${id}${type}${x},${y}`).join(';'),
    decor.map(({ n, x, y, w = 0 }) => `${n}${x},${y},${w}`).join(';'),
    obstacles.map(({ cleared }) => Number(cleared)).join(''),
    BUY_IDS.map((id) => Number(isOwned(map, id))).join(''),
    picturesSettled(),
    lockedPicturesMade(),
  ].join('|');
}
