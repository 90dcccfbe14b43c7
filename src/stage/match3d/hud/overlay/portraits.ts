// The slanted portrait tiles of the knock-out feed, and the slashes between them.
import { assetUrl } from '../../../../base/platform/assets';
import { cssHex } from '../../../../game/core/colour';
import { clamp01, TAU } from '../../../../game/core/numbers';
import type { SpeciesId } from '../../../../game/rules/creatures';
import { typeColor } from '../../../kit3d/element-colors';
import { pictureUrls } from '../../../kit3d/models/stills';
import { downward, inkedText, outline, type Pen, slanted, useFont } from './lettering';

export interface KnockOutFighter {
  sp: SpeciesId;
  stage: number;
  type: string;
  name: string;
  side: keyof typeof SIDE_COLOURS;
}

export const SIDE_COLOURS = {
  ally: { main: '#3aa0ff', dark: '#1554c9', light: '#9fd2ff' },
  enemy: { main: '#ff4a5e', dark: '#a8132b', light: '#ffb1ba' },
  neutral: { main: '#5b6a8f', dark: '#28304a', light: '#c9d3ee' },
} as const;
export const STRIKE_RED = '#ff3b4f';

const STORM_VIOLET = 0xc084fc;
const FALLEN_GREYS = ['#8b90a6', '#353950'];
const PICTURE_SCALE = 1.22;

const pictures = new Map<string, HTMLImageElement>();

/** Loads once for the life of the page, trying each address in turn. */
function stillImage(species: SpeciesId, stage: number): HTMLImageElement {
  const key = `${species}:${stage}`;
  const known = pictures.get(key);
  if (known) return known;
  const image = new Image();
  const addresses = pictureUrls(species, stage);
  const tryNext = () => {
    const address = addresses.shift();
    if (address) image.src = assetUrl(address);
  };
  image.addEventListener('error', tryNext);
  tryNext();
  pictures.set(key, image);
  return image;
}

/** No fighter stands for the storm or the arena itself. */
export function drawPortrait(
  pen: Pen,
  fighter: KnockOutFighter | null,
  x: number,
  size: number,
  { fallen = false } = {},
): void {
  const { light, dark } = SIDE_COLOURS[fighter?.side ?? 'enemy'];
  const tile = () => slanted(pen, x, 0, size * 1.08, size, size * 0.16);
  pen.save();
  tile();
  pen.fillStyle = downward(pen, -size / 2, size / 2, fallen ? FALLEN_GREYS : [light, dark]);
  pen.fill();
  pen.clip();
  if (fighter) drawFace(pen, fighter, x, size, fallen);
  else drawStormRing(pen, x, size);
  pen.restore();
  tile();
  outline(pen, Math.max(2, size * 0.055));
  if (fallen) drawCross(pen, x + size * 0.26, size * 0.26, size * 0.16);
}

/** Three claw marks in the killer's colour; `growth` runs from 0 to 1. */
export function drawSlashes(pen: Pen, killer: KnockOutFighter | null, size: number, growth = 1): void {
  pen.beginPath();
  for (const slash of [-1, 0, 1]) {
    const length = size * (slash === 0 ? 1 : 0.78);
    const drawn = length * clamp01(growth * 1.5 - (slash + 1) / 4);
    const x = slash * size * 0.36 + length * 0.25;
    if (drawn === 0) continue;
    pen.moveTo(x, -length / 2);
    pen.lineTo(x - drawn * 0.5, drawn - length / 2);
  }
  outline(pen, size * 0.13 + 3);
  outline(pen, size * 0.13, colourOf(killer));
}

export function colourOf(fighter: KnockOutFighter | null): string {
  return cssHex(typeColor(fighter?.type, STORM_VIOLET));
}

function drawFace(pen: Pen, fighter: KnockOutFighter, x: number, size: number, fallen: boolean): void {
  const image = stillImage(fighter.sp, fighter.stage);
  if (image.complete && image.naturalWidth > 0) {
    const side = size * PICTURE_SCALE;
    // Over the grey tile, taking only the picture's light and shade greys it without a costly filter.
    if (fallen) pen.globalCompositeOperation = 'luminosity';
    pen.drawImage(image, x - side / 2, -side / 2, side, side);
    return;
  }
  pen.beginPath();
  pen.arc(x, 0, size * 0.34, 0, TAU);
  pen.fillStyle = colourOf(fighter);
  pen.fill();
  useFont(pen, size * 0.44);
  inkedText(pen, [...(fighter.name || fighter.sp || '?')][0].toUpperCase(), x, 0, size * 0.07, '#fff');
}

function drawStormRing(pen: Pen, x: number, size: number): void {
  pen.beginPath();
  pen.arc(x, 0, size * 0.26, 0, TAU);
  outline(pen, size * 0.2);
  outline(pen, size * 0.11, cssHex(STORM_VIOLET));
}

function drawCross(pen: Pen, x: number, y: number, reach: number): void {
  pen.beginPath();
  for (const side of [-1, 1]) {
    pen.moveTo(x - reach, y - reach * side);
    pen.lineTo(x + reach, y + reach * side);
  }
  outline(pen, reach * 0.6 + 3);
  outline(pen, reach * 0.6, STRIKE_RED);
}
