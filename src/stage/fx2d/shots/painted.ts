// Paints a shot from its pictures: a still, or a loop of frames.
import { assetUrl } from '../../../base/platform/assets';
import { cachedImage } from '../../../base/ui/art/image-cache';
import { funFlags } from '../../../game/core/flags';
import { own } from '../../../game/core/own';
import { isLoaded, type Pen } from '../canvas';
import { LOOP_FRAMES, MOTIONS, PAINTED_LOOPS, SPINS } from './painted-table';
import { PICTURE_PLACES } from './picture-places';
import type { Shot } from './shot';

const SMALLEST_RADIUS = 7;
const FRAMES_PER_SECOND = 12;

const loops: ReadonlySet<string> = new Set(PAINTED_LOOPS);

/** Whether there are pictures of this shot. They may be on their way still. */
export function hasPaintedShot(shape: string, element: string): boolean {
  return funFlags.on('paintedShots') && own(PICTURE_PLACES, `${shape}-${element}`) !== undefined;
}

/** False, with nothing drawn, for a shot without pictures and while they are on their way. */
export function drawPaintedShot(pen: Pen, { x, y, radius, shape, element, time = 0 }: Shot): boolean {
  const name = `${shape}-${element}`;
  const place = own(PICTURE_PLACES, name);
  if (!place || !(radius > 0) || !funFlags.on('paintedShots')) return false;
  const frames = framesOf(name);
  const due = Math.floor(Math.max(0, time) * FRAMES_PER_SECOND) % frames.length;
  // The first frame stands still until all are in.
  const picture = frames.every(isLoaded) ? frames[due] : frames[0];
  if (!isLoaded(picture)) return false;
  const scale = Math.max(radius, SMALLEST_RADIUS) / place.scale;
  const [stretchX, stretchY] = stretchAt(shape, time);
  pen.save();
  pen.translate(x, y);
  pen.rotate(time * (own(SPINS, shape) ?? 0));
  pen.scale(scale * stretchX, scale * stretchY);
  pen.drawImage(picture, -place.x, -place.y, place.width, place.height);
  pen.restore();
  return true;
}

/** Requests the pictures of a shot that has some. */
export function warmPaintedShot(shape: string, element: string): void {
  framesOf(`${shape}-${element}`);
}

function framesOf(name: string): HTMLImageElement[] {
  const files = loops.has(name)
    ? Array.from({ length: LOOP_FRAMES }, (_, frame) => `${name}-f${frame}`)
    : [name];
  return files.map((file) => cachedImage(assetUrl(`assets/vfx/shots/${file}.webp`)));
}

function stretchAt(shape: string, time: number): [x: number, y: number] {
  const motion = own(MOTIONS, shape);
  const flicker = 1 + 0.05 * Math.sin(26 * time) + 0.03 * Math.sin(41 * time + 1.3);
  const squash = 0.06 * Math.sin(9 * time);
  if (motion === 'flicker') return [flicker, flicker];
  return motion === 'wobble' ? [1 + squash, 1 - squash] : [1, 1];
}
