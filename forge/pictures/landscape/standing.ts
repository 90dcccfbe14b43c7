// What stands out from the land has the creatures' light and contour: a dark line, a sunlit edge, and a side that
// rounds off into the shade.
import { edgeOf, grown, silhouetteOf } from '../../kit/silhouette';
import { css, mix, WHITE } from './colour';
import { HEIGHT, type Landmark, WIDTH } from './composition';
import { newSheet, type Painter, type Sheet } from './painter';

/** In pixels at scale 1. What stands farther away has a finer and paler line, which ends above the grass at its foot. */
const CONTOUR = { colour: '#2c1a34', width: 3.4, least: 1.4, foot: 4, opacity: 0.95 };
const SUNLIT_EDGE = { width: 8, opacity: 0.8 };
/** Laid in coats, each narrower than the last, so that it has no edge of its own. */
const SHADED_SIDE = { colour: '#7c6cc4', width: 40, coats: 7, opacity: 0.1 };
/** Around the picture, or a thing that is cut off by its border would be lit and shaded along the cut. */
const MARGIN = 80;

export function paintStanding(
  painter: Painter,
  place: Pick<Landmark, 'x' | 'y' | 'scale'>,
  paint: () => void,
  /** Of its contour, which air makes fainter. */
  strength = 1,
): void {
  const { x, y, scale } = place;
  const { scene } = painter;
  const sheet = newSheet(WIDTH + 2 * MARGIN, HEIGHT + 2 * MARGIN);
  sheet.translate(MARGIN, MARGIN);
  painter.scene = sheet;
  paint();
  painter.scene = scene;
  const lay = ({ canvas }: Sheet) => scene.drawImage(canvas, -MARGIN, -MARGIN);

  const shape = silhouetteOf(sheet, CONTOUR.colour, MARGIN + y - CONTOUR.foot * scale);
  const contour = grown(shape, Math.max(CONTOUR.least, strength * CONTOUR.width * scale ** 0.7));
  scene.globalAlpha = CONTOUR.opacity * Math.min(1, scale) * strength;
  lay(contour);
  scene.globalAlpha = 1;
  lay(sheet);

  const [dx, dy] = [x - painter.sunX, y - painter.sunY];
  const away = Math.max(0.5, scale) / Math.hypot(dx, dy);
  const solid = silhouetteOf(sheet, SHADED_SIDE.colour);
  scene.globalAlpha = SHADED_SIDE.opacity;
  for (let coat = 1; coat <= SHADED_SIDE.coats; coat++) {
    const reach = (away * SHADED_SIDE.width * coat) / SHADED_SIDE.coats;
    const side = edgeOf(solid, -dx * reach, -dy * reach);
    painter.blended('multiply', () => lay(side));
  }
  const step = SUNLIT_EDGE.width * away;
  const sunlit = edgeOf(silhouetteOf(sheet, css(mix(painter.sun, WHITE, 0.5))), dx * step, dy * step);
  scene.globalAlpha = SUNLIT_EDGE.opacity;
  painter.blended('soft-light', () => lay(sunlit));
  scene.globalAlpha = 1;
}
