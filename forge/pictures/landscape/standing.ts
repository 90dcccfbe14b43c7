// What stands in the clearing is set off from the land behind it: a dark contour, and sunlight along its edge.
import { edgeOf, grown, silhouetteOf } from '../../kit/silhouette';
import { css, mix, WHITE } from './colour';
import type { Landmark } from './composition';
import { newSheet, type Painter } from './painter';

/** In pixels at scale 1. What stands farther away has a finer and paler line, which ends above the grass at its foot. */
const CONTOUR = { colour: '#2c1a34', width: 3.4, least: 1.4, foot: 4, opacity: 0.95 };
const SUNLIT_EDGE = { width: 7, opacity: 0.6 };

export function paintStanding(
  painter: Painter,
  place: Pick<Landmark, 'x' | 'y' | 'scale'>,
  paint: () => void,
): void {
  const { x, y, scale } = place;
  const { scene } = painter;
  const sheet = newSheet();
  painter.scene = sheet;
  paint();
  painter.scene = scene;

  const shape = silhouetteOf(sheet, CONTOUR.colour, y - CONTOUR.foot * scale);
  const contour = grown(shape, Math.max(CONTOUR.least, CONTOUR.width * scale ** 0.7));
  scene.globalAlpha = CONTOUR.opacity * Math.min(1, scale);
  scene.drawImage(contour.canvas, 0, 0);
  scene.globalAlpha = 1;
  scene.drawImage(sheet.canvas, 0, 0);

  const [dx, dy] = [x - painter.sunX, y - painter.sunY];
  const step = (SUNLIT_EDGE.width * Math.max(0.5, scale)) / Math.hypot(dx, dy);
  const sunlit = edgeOf(silhouetteOf(sheet, css(mix(painter.sun, WHITE, 0.5))), dx * step, dy * step);
  scene.globalAlpha = SUNLIT_EDGE.opacity;
  painter.blended('soft-light', () => scene.drawImage(sunlit.canvas, 0, 0));
  scene.globalAlpha = 1;
}
