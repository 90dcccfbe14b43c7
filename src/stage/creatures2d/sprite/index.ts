// The sprite painter: draws one creature's painted art on a 2D canvas as a living figure.
// Loading this file puts its members on `MV.render`.
import { setFields } from '../../../game/core/records';
import { attempt } from '../../../game/core/report';
import { isSpeciesId } from '../../../game/rules/creatures';
import type { Pen } from '../../fx2d/canvas';
import { frameClock } from '../../fx2d/frame-clock';
import { renderServices } from '../../render-services';
import { hats } from '../hats';
import { artOf, drawSquare, drawWaving, figureOf, strikePose } from './figure';
import { drawCreatureShadow, setCreatureCastShadows, takePendingShadow } from './ground-shadow';
import { creatureAnim, flashOf } from './motion';
import { lightFigure, setCreatureRimBiome } from './rim-light';
import type { ArtSpriteOptions, ArtSpriteRecord, Figure } from './types';

export { creatureAnim, drawCreatureShadow, setCreatureCastShadows, setCreatureRimBiome };

/**
 * These multiply the opacity the pen already has, so a caller's own fade still counts.
 */
const HIDDEN_OPACITY = { player: 0.55, other: 0.7 };
const FLASH_OPACITY = 0.55;

const painter = {
  drawCreatureArtSprite,
  drawCreatureShadow,
  setCreatureRimBiome,
  setCreatureCastShadows,
  creatureAnim,
  frameClock,
};

/**
 * Declares the painter's members as optional on the shared services, so other modules can call
 * them without importing this one; `setFields` below puts them there.
 */
declare module '../../render-services' {
  interface RenderServices extends Partial<typeof painter> {}
}
setFields(renderServices, painter);

/** (x, y) is the centre of the creature's body and `r` its radius. False while its art has not arrived. */
export function drawCreatureArtSprite(
  pen: Pen,
  x: number,
  y: number,
  r: number,
  record: ArtSpriteRecord,
  options: ArtSpriteOptions = {},
): boolean {
  const image = artOf(record, options);
  // Leaves before the waiting shadow is taken and before anything is drawn, so the caller can put
  // something else in its place.
  if (!image) return false;
  const figure = figureOf(image, x, y, r, record, options);
  frameClock.tick();
  const shadow = takePendingShadow(pen, x, y, r);
  // The cast shadow and the halo are drawn during this call, behind the figure. What comes back
  // draws the crescent, and has to wait until the figure is painted.
  const drawCrescent = shadow && attempt('sprite.rim', () => lightFigure(pen, figure, record, shadow));

  pen.save();
  pen.translate(figure.x, figure.y);
  strikePose(pen, figure);
  if (record.hidden) pen.globalAlpha *= HIDDEN_OPACITY[record.isPlayer ? 'player' : 'other'];
  drawArt(pen, figure, record, options);
  // The flash comes before the hat, since it would otherwise brighten whatever the hat covers. The
  // hat is still inside the figure's pose and so moves with it.
  if (flashOf(record) > 0) drawFlash(pen, figure, record, options);
  attempt('sprite.hat', () => hats.drawOnSprite(pen, record, figure.size, options));
  pen.restore();
  // Runs after the restore because the crescent moves and poses the pen itself; inside the block
  // the pose would apply twice.
  drawCrescent?.();
  return true;
}

function drawArt(
  pen: Pen,
  figure: Figure,
  { sp, phase = 0 }: ArtSpriteRecord,
  { t = 0 }: ArtSpriteOptions,
): void {
  if (isSpeciesId(sp)) drawWaving(pen, figure, t, phase);
  else drawSquare(pen, figure.image, figure.size);
}

/**
 * Paints the same art once more, adding its light to what is there. A `hitFlash` of 0.11 is half
 * of the full 0.22, so this pass has an opacity of 0.55 * 0.5 = 0.275.
 */
function drawFlash(pen: Pen, figure: Figure, record: ArtSpriteRecord, options: ArtSpriteOptions): void {
  pen.save();
  pen.globalCompositeOperation = 'lighter';
  pen.globalAlpha *= FLASH_OPACITY * flashOf(record);
  drawArt(pen, figure, record, options);
  pen.restore();
}
