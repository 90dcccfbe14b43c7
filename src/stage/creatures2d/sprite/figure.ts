// Works out where and how a creature's art stands in one frame, and draws it there.
import { finiteOr } from '../../../game/core/numbers';
import { isSpeciesId } from '../../../game/rules/creatures';
import { isLoaded, type Pen } from '../../fx2d/canvas';
import { readPixels } from '../../kit3d/models/stills';
import { letterOf } from '../forms';
import { addressOf, isStillAddress } from '../stills/addresses';
import { faceAndTurn } from './facing';
import { addBodyMotion, creatureAnim, liftOf } from './motion';
import { ART_SQUARE, artFacesLeft, baseSize, creatureArtScale } from './sizes';
import type { ArtSpriteOptions, ArtSpriteRecord, Figure } from './types';

const FEET = { usual: 0.938, probeSide: 96, opaqueAbove: 90, leastPixels: 2, highestRow: 20 };
const NARROWEST_IN_TURN = 0.55;
/** The art waves in strips, most at the top and not at all at the feet. `reach` holds for a square of `size`. */
const WAVE = {
  strips: 12,
  /** Each of them, on large art, where a step from one to the next would show. */
  parts: 5,
  lag: 0.55,
  size: 118,
  moving: { rate: 7, reach: 3.2 },
  standing: { rate: 3.2, reach: 1.8 },
};
/** Strips overlap by so much, in the picture and on the canvas, which hides their seams; large art by a share of its side. */
const OVERLAP = { source: 0.5, drawn: 0.6, share: 0.004 };

const feetLines = new WeakMap<HTMLImageElement, number>();

export function artOf({ sp, stage }: ArtSpriteRecord, options: ArtSpriteOptions): HTMLImageElement | null {
  const image = options.artFor?.(sp, letterOf(stage));
  return isLoaded(image) ? image : null;
}

/** How far below the anchor the feet stand, in sides of the art square. */
export function feetBelowAnchor(image: HTMLImageElement): number {
  const line = feetLines.get(image) ?? measureFeet(image);
  feetLines.set(image, line);
  return line - ART_SQUARE.above;
}

export function figureOf(
  image: HTMLImageElement,
  x: number,
  y: number,
  r: number,
  record: ArtSpriteRecord,
  options: ArtSpriteOptions,
): Figure {
  const { t: time = 0, groundY } = options;
  const base = baseSize(r, record, options);
  const size = base * creatureArtScale(record.sp, record.stage);
  const { moving, bob, sway } = creatureAnim({ vx: record.vx, vy: record.vy, phase: record.phase, time, r });
  const { facing, turnT } = faceAndTurn(record, time);
  const shift = Number.isFinite(groundY)
    ? finiteOr(groundY, 0) - ART_SQUARE.below * size
    : (base - size) * feetBelowAnchor(image);
  const figure: Figure = {
    image,
    size,
    x,
    bob,
    moving,
    y: y + bob + shift,
    lift: liftOf(bob, r),
    rotation: sway * facing,
    // Stills all face right; only some of the painted art looks the other way.
    mirror: artFacesLeft(record.sp) && !isStillAddress(addressOf(image)) ? -facing : facing,
    turnWidth: NARROWEST_IN_TURN + (1 - NARROWEST_IN_TURN) * turnT,
    width: 1,
    height: 1,
  };
  if (isSpeciesId(record.sp)) addBodyMotion(figure, record, facing, r, time);
  return figure;
}

/** Turns, mirrors and squashes the pen about the figure's origin, to which it has been moved. */
export function strikePose(pen: Pen, figure: Figure, mirror = figure.mirror): void {
  pen.rotate(figure.rotation);
  pen.scale(mirror * figure.turnWidth, 1);
  pen.translate(0, ART_SQUARE.below * figure.size);
  pen.scale(figure.width, figure.height);
  pen.translate(0, -ART_SQUARE.below * figure.size);
}

export function drawSquare(pen: Pen, image: HTMLImageElement, size: number): void {
  pen.drawImage(image, -size / 2, -ART_SQUARE.above * size, size, size);
}

export function drawWaving(pen: Pen, { image, size, moving }: Figure, time: number, phase: number): void {
  const { rate, reach } = moving ? WAVE.moving : WAVE.standing;
  const { naturalWidth, naturalHeight } = image;
  const isLarge = OVERLAP.share * size > OVERLAP.drawn;
  const parts = isLarge ? WAVE.parts : 1;
  const strips = WAVE.strips * parts;
  const hiddenRows = isLarge ? OVERLAP.share * naturalHeight : OVERLAP.source;
  const hidden = isLarge ? OVERLAP.share * size : OVERLAP.drawn;
  for (let strip = 0; strip < strips; strip++) {
    const from = (naturalHeight * strip) / strips;
    const rows = Math.min(naturalHeight / strips + hiddenRows, naturalHeight - from);
    const down = strip / parts;
    const freedom = Math.max(0, 1 - down / (WAVE.strips - 1)) ** 2;
    const aside = (Math.sin(time * rate + phase - WAVE.lag * down) * reach * size * freedom) / WAVE.size;
    const top = size * (strip / strips - ART_SQUARE.above);
    pen.drawImage(image, 0, from, naturalWidth, rows, aside - size / 2, top, size, size / strips + hidden);
  }
}

function measureFeet(image: HTMLImageElement): number {
  const side = FEET.probeSide;
  const pixels = readPixels(image, side, side);
  for (let row = side - 1; pixels && row > FEET.highestRow; row--) {
    let opaque = 0;
    for (let column = 0; column < side; column++)
      if (pixels[(row * side + column) * 4 + 3] > FEET.opaqueAbove) opaque++;
    if (opaque >= FEET.leastPixels) return (row + 0.5) / side;
  }
  return FEET.usual;
}
