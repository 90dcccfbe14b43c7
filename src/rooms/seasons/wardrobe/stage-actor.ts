// A creature on the preview's stage: its picture, the shadow it throws and the steps it takes.

import type { CreatureRecord } from '../../../base/save';
import { artImageFor, artStageFor, creatureArtSrc } from '../../../base/ui/art/creature-pictures';
import { TAU } from '../../../game/core/numbers';
import { MV } from '../../../game/core/registry';
import { fillOval, isLoaded, type Pen, withStops } from '../../../stage/fx2d/canvas';

export type Actor = Pick<CreatureRecord, 'sp' | 'stage'>;

/** The stage's own units; the canvas is scaled to them. Its width is the canvas's. */
export const HEIGHT = 200;
export const GROUND = 0.8 * HEIGHT;

/** As wide as the feet stand. Its measures are shares of the creature's size. */
const SHADOW = {
  width: 0.3,
  height: 0.085,
  lift: 0.04,
  stops: [
    [0, '#070d30d0'],
    [0.6, '#070d3090'],
    [1, '#070d3000'],
  ],
} as const;

/**
 * The picture below the hips is drawn in narrow columns that are lifted in a wave: neighbouring legs step in turn, and
 * who has none winds along. Lengths are shares of the creature's size.
 */
const LEGS = { hips: 0.66, lift: 0.08, wave: 0.4, columns: 220 } as const;

export const AT_REST = { bob: 0, tilt: 0, squash: 0, step: 0, stride: 0, isMirrored: false };

export function pictureOf(actor: Actor) {
  return artImageFor(actor.sp, artStageFor(actor));
}

export function drawActor(pen: Pen, actor: Actor, x: number, size: number, pose = AT_REST): void {
  const { bob, tilt, squash, step, stride, isMirrored } = pose;
  const picture = pictureOf(actor);
  if (!isLoaded(picture)) return;
  const shade = withStops(pen.createRadialGradient(0, 0, 0, 0, 0, 1), SHADOW.stops);
  const [feetAcross, feetDown] = MV.podiumFeet?.offset(creatureArtSrc(actor)) ?? [0, 0];
  fillOval(pen, shade, x, GROUND - SHADOW.lift * size, SHADOW.width * size, SHADOW.height * size);
  pen.save();
  pen.translate(x, GROUND - bob);
  pen.rotate(tilt);
  pen.scale((isMirrored ? -1 : 1) * (1 + squash) * size, (1 - squash) * size);
  pen.translate(feetAcross - 0.5, feetDown - 0.92);
  if (stride) drawStriding(pen, picture, step, stride);
  else pen.drawImage(picture, 0, 0, 1, 1);
  pen.restore();
}

/** Fills the unit square. `step` is in radians; `stride`, from 0 to 1, tells how far the legs are lifted. */
function drawStriding(pen: Pen, picture: HTMLImageElement, step: number, stride: number): void {
  const { naturalWidth: width, naturalHeight: height } = picture;
  const { hips, lift, wave, columns } = LEGS;
  const legs = 1 - hips;
  // It reaches under the legs, or a hairline would part them from the body.
  const body = hips + 0.01;
  pen.drawImage(picture, 0, 0, width, body * height, 0, 0, 1, body);
  for (let column = 0; column < columns; column++) {
    const x = column / columns;
    const lifted = stride * lift * (0.5 + 0.5 * Math.sin(step - (TAU * x) / wave));
    // A little wider than its share, or the background would shine through between two columns.
    const columnWidth = Math.min(1.5 / columns, 1 - x);
    pen.drawImage(
      picture,
      x * width,
      hips * height,
      columnWidth * width,
      legs * height,
      x,
      hips,
      columnWidth,
      legs - lifted,
    );
  }
}
