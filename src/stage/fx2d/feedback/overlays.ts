// What a 2D fight lays over its whole picture: the streak of knock-outs, and the wave and sign of a super.
// The records are the caller's, who lowers their `t`.

import { assetUrl } from '../../../base/platform/assets';
import { cachedImage } from '../../../base/ui/art/image-cache';
import { clamp } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { t } from '../../../game/core/texts';
import { isLoaded, type Paint, type Pen, withStops } from '../canvas';
import { hudFont, strokeArc } from '../strokes';
import { isLowQuality } from './scatter';

interface StreakBanner {
  t: number;
  maxT: number;
  txt: string;
  /** Of the text's glow. */
  col: string;
}

interface SuperWave {
  t: number;
  maxT: number;
  r: number;
  col: string;
}

interface SuperIcon {
  t: number;
  maxT: number;
  img: HTMLImageElement;
  scale?: number;
}

const BANNER = { alpha: 0.93, height: 0.36, rise: 16, edge: 0.12, tallest: 96, font: 28 };
const PLATE = { aside: 18, half: 20, corner: 12 };
const WAVE = { spread: 35, mineSeconds: 0.3, vignette: 0.3 };
const VIGNETTE = { strongest: 0.35, faintest: 0.005, clearShare: 0.55, kept: 16 };
const ICON = { seconds: 0.3, share: 0.45, side: 128 };

/**
 * Gradients kept between frames, by size and colour.
 */
const vignettes = new Map<string, Paint>();

export function killStreakText(knockOuts: number): string {
  // Fractions, zero and one get the plain count, so the lines below see whole numbers from 2 up.
  if (!Number.isInteger(knockOuts) || knockOuts < 2) return t('render.fx.streak.n', { n: knockOuts });
  if (knockOuts === 2) return t('render.fx.streak.double');
  if (knockOuts === 3) return t('render.fx.streak.triple');
  return t(knockOuts === 4 ? 'render.fx.streak.quad' : 'render.fx.streak.rampage');
}

/** Slides up into its place, and fades at its end. */
export function drawStreakBanner(pen: Pen, width: number, height: number, banner: StreakBanner): void {
  if (banner.t <= 0) return;
  const left = banner.t / banner.maxT;
  // Falls from 1 to 0 over the first 12 per cent of the life. With 0.94 left it is 0.5, and the
  // banner stands 8 below its place.
  const entering = Math.max(0, (left - 1 + BANNER.edge) / BANNER.edge);
  const middle = BANNER.height * height + BANNER.rise * entering;
  pen.save();
  pen.globalAlpha = BANNER.alpha * Math.min(1, left < BANNER.edge ? left / BANNER.edge : left);
  drawBand(pen, width, middle);
  drawStreakName(pen, width / 2, middle, banner);
  pen.restore();
}

function drawBand(pen: Pen, width: number, middle: number): void {
  const band = cachedImage(assetUrl('assets/ui/killstreak-band.webp'));
  if (isLoaded(band)) {
    // Keeps the picture's proportions across the full width until the height reaches 96; from
    // there on the band is squeezed. A band of 1000 x 200 is 80 high on a width of 400.
    const height = Math.min(BANNER.tallest, Math.round((width * band.naturalHeight) / band.naturalWidth));
    pen.drawImage(band, 0, middle - height / 2, width, height);
    return;
  }
  // Until the picture is there, two dark strips stand in, above and below the middle of the name.
  pen.fillStyle = 'rgba(0,0,0,0.72)';
  pen.fillRect(0, middle - 30, width, 22);
  pen.fillRect(0, middle + 16, width, 20);
}

function drawStreakName(pen: Pen, x: number, y: number, { txt, col }: StreakBanner): void {
  pen.font = hudFont(BANNER.font);
  pen.textAlign = 'center';
  pen.textBaseline = 'middle';
  // Measured after the font is set, as the plate takes its width from the text.
  const half = pen.measureText(txt).width / 2 + PLATE.aside;
  pen.fillStyle = 'rgba(6,4,12,0.55)';
  pen.beginPath();
  pen.roundRect(x - half, y - PLATE.half, 2 * half, 2 * PLATE.half, PLATE.corner);
  pen.fill();
  pen.lineJoin = 'round';
  pen.lineWidth = 5;
  pen.strokeStyle = 'rgba(0,0,0,0.9)';
  pen.strokeText(txt, x, y);
  // Set only after the outline and the plate, so that the glow belongs to the fill alone. The
  // caller's restore ends it.
  if (!isLowQuality()) setFields(pen, { shadowColor: col, shadowBlur: 14 });
  pen.fillStyle = '#fff7e6';
  pen.fillText(txt, x, y);
}

/** One's own also colours the edges of the picture, whose size it then needs. */
export function drawSuperWave(
  pen: Pen,
  wave: SuperWave,
  x: number,
  y: number,
  ownScreen?: { width: number; height: number },
): void {
  const gone = 1 - wave.t / wave.maxT;
  // A negative radius is raised to 0, because a canvas arc throws on one.
  const radius = Math.max(0, wave.r) + WAVE.spread * gone;
  pen.save();
  pen.globalAlpha = 0.55 * (1 - gone);
  strokeArc(pen, wave.col, 3 + 7 * (1 - gone), x, y, radius);
  pen.globalAlpha = 0.35 * (1 - gone);
  strokeArc(pen, '#ffffff', 2, x, y, 0.82 * radius);
  pen.restore();
  // Counts the seconds since the start, not a share of the life: the edges fade within the first
  // 0.3 seconds, however long the wave lasts. After 0.15 seconds the strength is 0.15.
  const share = (wave.maxT - wave.t) / WAVE.mineSeconds;
  if (ownScreen && share < 1)
    drawEdgeVignette(pen, ownScreen.width, ownScreen.height, wave.col, WAVE.vignette * (1 - share));
}

export function drawEdgeVignette(
  pen: Pen,
  width: number,
  height: number,
  colour: string,
  strength: number,
): void {
  const alpha = clamp(strength, 0, VIGNETTE.strongest);
  // Returns before a gradient is made or looked up for something that could not be seen.
  if (alpha <= VIGNETTE.faintest) return;
  pen.save();
  pen.globalAlpha = alpha;
  // Rounded sizes keep fractions from filling the store with near copies.
  pen.fillStyle = vignette(pen, Math.round(width), Math.round(height), colour);
  pen.fillRect(0, 0, width, height);
  pen.restore();
}

function vignette(pen: Pen, width: number, height: number, colour: string): Paint {
  // A gradient has its coordinates fixed in it, so one made for another size would sit wrongly.
  const key = `${width}x${height}${colour}`;
  const kept = vignettes.get(key);
  if (kept) return kept;
  // Empties the whole store when a new gradient finds more than 16 in it. Those still in use are
  // simply made again.
  if (vignettes.size > VIGNETTE.kept) vignettes.clear();
  // The reach is half the diagonal, so the full colour falls on the corners. At 400 x 300 it is
  // 250, and the inner 137.5 stay clear.
  const [x, y, reach] = [width / 2, height / 2, Math.hypot(width, height) / 2];
  const paint = withStops(pen.createRadialGradient(x, y, VIGNETTE.clearShare * reach, x, y, reach), [
    [0, 'rgba(0,0,0,0)'],
    [1, colour],
  ]);
  vignettes.set(key, paint);
  return paint;
}

/** Swells while it fades. */
export function drawSuperIcon(
  pen: Pen,
  icon: SuperIcon,
  x: number,
  y: number,
  width = Number.POSITIVE_INFINITY,
  height = Number.POSITIVE_INFINITY,
): void {
  // Seconds since the start over 0.3, so the icon is done after that time even if its record lives
  // on.
  const share = (icon.maxT - icon.t) / ICON.seconds;
  if (share > 1 || !isLoaded(icon.img)) return;
  // Without a size the limit is infinite and the icon's own side counts. On 200 x 300 it is 0.45 *
  // 200 = 90 instead of 128.
  const rest = Math.min(ICON.share * Math.min(width, height), ICON.side * (icon.scale ?? 1));
  const side = rest * (0.8 + 0.35 * share);
  pen.save();
  // The square makes it fade quickly at first and slowly at the end.
  pen.globalAlpha = 0.5 * (1 - share) ** 2;
  pen.drawImage(icon.img, x - side / 2, y - side / 2, side, side);
  pen.restore();
}
