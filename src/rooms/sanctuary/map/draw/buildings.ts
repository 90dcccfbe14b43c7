// A building as its picture shows it, or drawn by hand while there is none.
import { isPortal } from '../../../../game/meta/sanctuary/catalogue';
import { artTier, artWidth, footLine } from '../../../../game/meta/sanctuary/footprints';
import type { Point } from '../../../../game/meta/sanctuary/shapes';
import type { Facility } from '../../../../game/meta/save/parts/sanctuary';
import { newSurface, type Pen } from '../../../../stage/fx2d/canvas';
import { drawStandInBuilding } from './building-stand-ins';
import { pictureAt } from './pictures';

const DIM = { grey: 'rgba(128,128,128,0.25)', shade: '#bdbdbd' };

/**
 * Keyed weakly by the picture, so a copy can be freed together with the picture it was made from.
 */
const dimmed = new WeakMap<HTMLImageElement, HTMLCanvasElement>();

/** `isDimmed`: nobody works there. */
export function drawBuilding(
  pen: Pen,
  { type, level }: Pick<Facility, 'type' | 'level'>,
  at: Point,
  { time = 0, isDimmed = false } = {},
): void {
  // Portals have one picture for all their levels; other types change theirs with the tier of the
  // level.
  const picture = pictureAt(`assets/sanctuary/${type}-${isPortal(type) ? 1 : artTier(level)}.webp`);
  if (!picture) {
    drawStandInBuilding(pen, type, level, at, time);
    return;
  }
  const width = artWidth(type, level);
  // Keeps the picture's proportions: 400 by 300 pixels shown 200 wide become 150 high. The lower
  // edge then lies on the foot line, so a taller picture grows upwards.
  const height = width * (picture.naturalHeight / picture.naturalWidth);
  const shown = isDimmed ? dimmedCopy(picture) : picture;
  pen.drawImage(shown, at.x - width / 2, at.y + footLine(level) - height, width, height);
}

/** Made once: a filter on every frame is slow, and some web views have none. */
function dimmedCopy(picture: HTMLImageElement): CanvasImageSource {
  const known = dimmed.get(picture);
  if (known) return known;
  const { naturalWidth: width, naturalHeight: height } = picture;
  const pen = newSurface(width, height);
  // Without a surface the building shows undimmed. Nothing is remembered, so the next call tries
  // again.
  if (!pen) return picture;
  pen.drawImage(picture, 0, 0);
  // The first fill takes away part of the colour, the second darkens what is left to about 74
  // percent.
  for (const [blend, colour] of [
    ['saturation', DIM.grey],
    ['multiply', DIM.shade],
  ] as const) {
    pen.globalCompositeOperation = blend;
    pen.fillStyle = colour;
    pen.fillRect(0, 0, width, height);
  }
  // The fills also coloured the transparent surroundings of the building. Keeping only what lies
  // under the picture's own pixels cuts the silhouette out again.
  pen.globalCompositeOperation = 'destination-in';
  pen.drawImage(picture, 0, 0);
  dimmed.set(picture, pen.canvas);
  return pen.canvas;
}
