// Hats on a 2D canvas: worn, tossed off by a knock-out, and the twinkle of the North Star Crown.
import { reducedMotion } from '../../../base/ui/feel/motion';
import { clamp01 } from '../../../game/core/numbers';
import { isOwnKey } from '../../../game/core/own';
import { deviceScale, type Pen, radialSprite, type Sprite, spriteCache, stamp } from '../../fx2d/canvas';
import { ART_SQUARE } from '../sprite/sizes';
import type { ArtSpriteRecord } from '../sprite/types';
import { wornCopy } from './pictures';
import { type HatId, type HatPlacement, type HatSeat, PICTURE_SIZES, SEAT } from './seats';
import { isShownHat, placeOnForm } from './wearing';

/** A copy is chosen a little larger than it is drawn, to stay crisp when turned. */
const SHARPNESS = 1.1;
/**
 * Distances are in hat spans, turns in radians, `fadesFrom` and `goneAt` in seconds since the
 * knock-out.
 */
const TOSS = { seconds: 0.5, back: 0.7, rise: 1.3, gravity: 1.8, turn: 3.2, fadesFrom: 0.35, goneAt: 0.6 };
const SPARKLE_ANGLES = [-0.6, 2.3];
const GLINT_WAIST = 0.2;

const keptSprite = spriteCache();

interface HatPose {
  rotation?: number;
  /** Seconds, for what twinkles. */
  time?: number;
  mirror?: boolean;
}

/** Draws a hat by itself, its seat at (x, y) and its span `width` wide. */
export function draw(
  pen: Pen,
  id: string,
  x: number,
  y: number,
  width: number,
  { rotation = 0, time = 0, mirror = false }: HatPose = {},
): boolean {
  // An inherited name such as "constructor" is refused here, before it can index the seat table.
  if (!isOwnKey(SEAT, id)) return false;
  const seat = SEAT[id];
  // Units per picture pixel; `sq` stretches or flattens the height alone.
  const s = width / seat.span;
  return drawAt(
    pen,
    id,
    { x, y, s, sy: s * (seat.sq ?? 1), rot: rotation, face: mirror ? -1 : 1, st: seat },
    time,
  );
}

/** The pen stands at the sprite's anchor, posed as the sprite is. */
export function drawOnSprite(
  pen: Pen,
  record: ArtSpriteRecord,
  size: number,
  { t = 0 }: { t?: number } = {},
): void {
  const { hat, deadT } = record;
  if (!isShownHat(hat)) return;
  const at = placeOnForm(hat, record.sp, record.stage);
  // A hat without a knock-out time counts as 0 here and stays on the head.
  if (!at || (deadT ?? 0) > TOSS.goneAt) return;
  // From shares of the art square to pen units, with the sprite's anchor as origin. The placement
  // is changed in place, here and in `toss`.
  at.x = (at.x - 0.5) * size;
  at.y = (at.y - ART_SQUARE.above) * size;
  at.s *= size;
  at.sy *= size;
  // `toss` multiplies the pen's opacity before `drawAt` does its own save, so this outer pair
  // keeps the fade off later drawing.
  pen.save();
  if (typeof deadT === 'number') toss(pen, at, deadT);
  drawAt(pen, hat, at, t);
  pen.restore();
}

/**
 * At 0.5 s `flown` is 1: the hat lies 0.7 spans behind its seat and 1.8 - 1.3 = 0.5 spans below
 * it, with opacity 1 - 0.15 / 0.25 = 0.4. Flight stops there, while the fade runs on to 0.6 s.
 */
function toss(pen: Pen, at: HatPlacement, seconds: number): void {
  const flown = Math.min(1, seconds / TOSS.seconds);
  const span = at.st.span * at.s;
  at.x -= TOSS.back * span * flown * at.face;
  at.y -= span * (TOSS.rise * flown - TOSS.gravity * flown ** 2);
  at.rot -= TOSS.turn * flown * at.face;
  pen.globalAlpha *= 1 - clamp01((seconds - TOSS.fadesFrom) / (TOSS.goneAt - TOSS.fadesFrom));
}

/** `at` is in the pen's units. */
function drawAt(pen: Pen, id: HatId, at: HatPlacement, time: number): boolean {
  // The drawn width in device pixels decides which copy is fetched. Until the picture has loaded
  // there is none, and false is returned.
  const copy = wornCopy(id, PICTURE_SIZES[id][0] * at.s * deviceScale(pen) * SHARPNESS);
  if (!copy) return false;
  const { canvas, k } = copy;
  pen.save();
  // The seat goes to the origin last, so turning and mirroring pivot on it.
  pen.translate(at.x, at.y);
  pen.rotate(at.rot);
  pen.scale(at.face * at.s, at.sy);
  pen.translate(-at.st.sx, -at.st.sy);
  // Dividing by `k` gives back the picture's own size, so seat and star keep their picture
  // coordinates whichever copy is used.
  pen.drawImage(canvas, 0, 0, canvas.width / k, canvas.height / k);
  if (at.st.star) twinkle(pen, at.st.star, time);
  pen.restore();
  return true;
}

function twinkle(pen: Pen, [x, y, radius]: NonNullable<HatSeat['star']>, time: number): void {
  const still = reducedMotion();
  // Under reduced motion the pulse rests at its middle, which leaves the glow at exactly `radius`,
  // and the glints are skipped.
  const pulse = still ? 0.5 : 0.5 + 0.5 * Math.sin(3.1 * time);
  pen.globalCompositeOperation = 'lighter';
  pen.globalAlpha *= 0.35 + 0.35 * pulse;
  stamp(pen, starGlow(), x, y, radius * (0.9 + 0.2 * pulse));
  if (still) return;
  SPARKLE_ANGLES.forEach((angle, index) => {
    const strength = Math.sin(1.7 * time + 2.4 * index);
    if (strength <= 0.05) return;
    pen.globalAlpha = 0.85 * strength;
    glint(
      pen,
      x + Math.cos(angle) * 0.9 * radius,
      y + Math.sin(angle) * 0.8 * radius,
      0.32 * radius * strength,
    );
  });
}

/** Two thin diamonds, one upright and one lying. */
function glint(pen: Pen, x: number, y: number, reach: number): void {
  pen.fillStyle = 'rgb(255,251,230)';
  pen.beginPath();
  // For a reach of 10 the upright diamond is 2 wide to each side and 10 high. Both run the same
  // way round in one path, so their shared middle is filled once and gets no brighter.
  for (const [across, down] of [
    [GLINT_WAIST * reach, reach],
    [reach, GLINT_WAIST * reach],
  ]) {
    pen.moveTo(x, y - down);
    pen.lineTo(x + across, y);
    pen.lineTo(x, y + down);
    pen.lineTo(x - across, y);
  }
  pen.fill();
}

function starGlow(): Sprite {
  return keptSprite('star', 64, (pen) =>
    radialSprite(pen, 0, [
      [0, 'rgba(255,250,215,.9)'],
      [0.35, 'rgba(255,220,120,.4)'],
      [1, 'rgba(255,200,80,0)'],
    ]),
  );
}
