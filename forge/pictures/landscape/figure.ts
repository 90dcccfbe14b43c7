// A landmark that is given as data: shapes one over the other.
import { deep, lit } from '../../../src/base/ui/icons/palette';
import { css, mix, rgb, tones, WHITE } from './colour';
import type { Landmark } from './composition';
import { type Outline, outlineAt, paintFootShade, paintForm } from './forms';
import { type Painter, wash } from './painter';

export function paintFigure(painter: Painter, place: Landmark): void {
  paintFootShade(painter, place.x, place.y, 150 * place.scale, 18 * place.scale);
  // Parts are painted in the order given, so a later one covers an earlier one. A figure without
  // parts leaves only its foot shade.
  for (const { points, colour, is } of place.parts ?? []) {
    const outline = outlineAt(place, points);
    if (is === 'light') paintLight(painter, outline, colour);
    else if (is === 'beam') paintBeam(painter, outline, colour);
    else paintSolid(painter, outline, colour, is === 'built');
  }
}

/** Its shadow on what lies behind sets each shape off from the last. */
function paintSolid(painter: Painter, outline: Outline, colour: string, built: boolean): void {
  const { scene } = painter;
  scene.save();
  // Shadow settings stay on a canvas until changed, so save and restore keep them from reaching
  // whatever is painted next.
  Object.assign(scene, { shadowColor: 'rgba(24,12,40,.6)', shadowBlur: 9, shadowOffsetY: 3 });
  paintForm(painter, outline, tones([lit(colour, 0.3), deep(colour, 2.2)]), { built, grain: 0.5 });
  scene.restore();
}

/** Strongest at its top, where it comes from. */
function paintBeam(painter: Painter, outline: Outline, colour: string): void {
  const { scene } = painter;
  const heights = outline.map(([, y]) => y);
  const fading = [0.85, 0.3, 0].map((opacity) => css(rgb(colour), opacity));
  scene.save();
  scene.filter = 'blur(7px)';
  // Canvas y grows downward, so the smallest height is the beam's top and gets the opacity of
  // 0.85. It falls to 0.3 and then to nothing at the lowest point.
  scene.fillStyle = wash(scene, Math.min(...heights), Math.max(...heights), fading);
  scene.beginPath();
  // On an empty path the first lineTo only sets the starting point, so no moveTo is needed, and
  // fill closes the outline by itself.
  for (const [x, y] of outline) scene.lineTo(x, y);
  painter.blended('hard-light', () => scene.fill());
  scene.restore();
}

function paintLight({ scene }: Painter, outline: Outline, colour: string): void {
  scene.save();
  scene.beginPath();
  for (const [x, y] of outline) scene.lineTo(x, y);
  Object.assign(scene, { shadowColor: colour, shadowBlur: 46, fillStyle: colour });
  scene.fill();
  // The same path is filled again. The first fill leaves a wide halo with a blur of 46; this one
  // adds a tight halo and a core mixed 0.4 toward white. In the reverse order the plain colour
  // would cover the bright core.
  Object.assign(scene, { shadowBlur: 14, fillStyle: css(mix(rgb(colour), WHITE, 0.4)) });
  scene.fill();
  scene.restore();
}
