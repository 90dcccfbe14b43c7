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

interface PortraitOptions {
  fallen?: boolean;
  shows?: keyof typeof FRAMES;
}

export const SIDE_COLOURS = {
  ally: { main: '#3aa0ff', dark: '#1554c9', light: '#9fd2ff' },
  enemy: { main: '#ff4a5e', dark: '#a8132b', light: '#ffb1ba' },
  neutral: { main: '#5b6a8f', dark: '#28304a', light: '#c9d3ee' },
} as const;
export const STRIKE_RED = '#ff3b4f';

const STORM_VIOLET = 0xc084fc;
const FALLEN_GREYS = ['#8b90a6', '#353950'];
/**
 * Each tile with the point of the picture that stands in its middle, and the place of a fallen one's cross. On a small tile
 * only a face can be recognised; all look to the right, so the cross is on the left.
 */
const FRAMES = {
  body: { tileWidth: 1.08, scale: 1.22, x: 0.5, y: 0.5, cross: 0.26 },
  face: { tileWidth: 1.45, scale: 1.8, x: 0.59, y: 0.41, cross: -0.47 },
} as const;
/** What a fallen one keeps of its colours, or many would be the same grey. */
const FALLEN_COLOUR = 0.4;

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

/** How wide the tile with a face is. */
export function faceWidth(size: number): number {
  return size * FRAMES.face.tileWidth;
}

/** No fighter stands for the storm or the arena itself. */
export function drawPortrait(
  pen: Pen,
  fighter: KnockOutFighter | null,
  x: number,
  size: number,
  { fallen = false, shows = 'body' }: PortraitOptions = {},
): void {
  const { light, dark } = SIDE_COLOURS[fighter?.side ?? 'enemy'];
  const tile = () => slanted(pen, x, 0, size * FRAMES[shows].tileWidth, size, size * 0.16);
  pen.save();
  tile();
  pen.fillStyle = downward(pen, -size / 2, size / 2, fallen ? FALLEN_GREYS : [light, dark]);
  pen.fill();
  pen.clip();
  if (fighter) drawPicture(pen, fighter, x, size, { fallen, shows });
  else drawStormRing(pen, x, size);
  pen.restore();
  tile();
  outline(pen, Math.max(2, size * 0.055));
  if (fallen) drawCross(pen, x + size * FRAMES[shows].cross, size * 0.26, size * 0.16);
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

function drawPicture(
  pen: Pen,
  fighter: KnockOutFighter,
  x: number,
  size: number,
  { fallen, shows }: Required<PortraitOptions>,
): void {
  const image = stillImage(fighter.sp, fighter.stage);
  if (image.complete && image.naturalWidth > 0) {
    const frame = FRAMES[shows];
    const side = size * frame.scale;
    const draw = () => pen.drawImage(image, x - frame.x * side, -frame.y * side, side, side);
    // Over the grey tile, taking only the picture's light and shade greys it without a costly filter.
    if (fallen) pen.globalCompositeOperation = 'luminosity';
    draw();
    if (!fallen) return;
    pen.globalCompositeOperation = 'source-over';
    pen.globalAlpha *= FALLEN_COLOUR;
    draw();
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
