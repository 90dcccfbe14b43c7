// The soft shadow under a creature. Drawn right before the sprite, it also asks for a cast shadow and a rim light.
import { finiteOr } from '../../../game/core/numbers';
import { fillOval, newSurface, type Pen, type Stops, withStops } from '../../fx2d/canvas';
import { frameClock } from '../../fx2d/frame-clock';
import { renderServices } from '../../render-services';
import { artOf, feetBelowAnchor } from './figure';
import { creatureAnim, liftOf } from './motion';
import { ART_SQUARE, baseSize, creatureArtScale } from './sizes';
import type { ArtSpriteOptions, ArtSpriteRecord } from './types';

/** Radii and offset in shares of the art square's side. */
interface Blot {
  rx: number;
  ry: number;
  x: number;
  y: number;
  stops: Stops;
}

/**
 * Everything here except `hidden` serves to recognise the creature again in `takePendingShadow`;
 * `hidden` goes on to the cast shadow, so that both shadows fade alike.
 */
interface PendingShadow {
  pen: Pen;
  x: number;
  y: number;
  r: number;
  frame: number;
  hidden: boolean;
}

/**
 * `soft` goes under a creature that may also get a cast shadow, `plain` under one that will not.
 * Each width and height is twice the furthest reach of a blot, so change them together: in `plain`
 * the first blot reaches 0.275 + 0.035 = 0.31 sideways, half of 0.62, and 0.07 + 0.012 = 0.082
 * down, half of 0.164.
 */
const KINDS = {
  plain: {
    width: 0.62,
    height: 0.164,
    blots: [
      { rx: 0.275, ry: 0.07, x: 0.035, y: 0.012, stops: fading('8,10,20', 0.34, 0.6, 0.22) },
      { rx: 0.15, ry: 0.032, x: 0.0105, y: 0, stops: fading('0,0,0', 0.42, 0.7, 0.18) },
    ],
  },
  soft: {
    width: 0.42,
    height: 0.1,
    blots: [
      { rx: 0.21, ry: 0.05, x: 0, y: 0, stops: fading('20,15,30', 0.24, 0.65, 0.12) },
      { rx: 0.14, ry: 0.03, x: 0.01, y: 0, stops: fading('10,8,16', 0.46, 0.7, 0.18) },
    ],
  },
} satisfies Record<string, { width: number; height: number; blots: Blot[] }>;
/**
 * Sizes are rounded to steps of 4 so that creatures of nearly the same size share a picture. The
 * margin is for both sides together, 3 on each.
 */
const BUCKET = { step: 4, least: 16, margin: 6 };
const PAIRS_WITHIN = 0.5;

const sprites = new Map<string, HTMLCanvasElement>();
let castsShadows = true;
/**
 * There is one slot for all creatures, so a sprite has to be drawn before the next creature's
 * shadow replaces this one.
 */
let pending: PendingShadow | undefined;

/**
 * Only an explicit `false` turns them off; `undefined` turns them on.
 */
export function setCreatureCastShadows(on: unknown): void {
  castsShadows = on !== false;
}

/** Shadows shrink and fade as the creature lifts off. */
export function shadowSize(lift: number): number {
  return 1 - 0.14 * lift;
}

/**
 * The two factors multiply: a hidden creature at full lift keeps 0.7 * 0.6 = 0.42 of the strength.
 */
export function shadowStrength(lift: number, hidden: boolean): number {
  return (1 - 0.3 * lift) * (hidden ? 0.6 : 1);
}

export function drawCreatureShadow(
  pen: Pen,
  x: number,
  y: number,
  r: number,
  record: ArtSpriteRecord,
  options: ArtSpriteOptions = {},
): boolean {
  const image = artOf(record, options);
  if (!image) return false;
  const { vx, vy, phase, hidden = false } = record;
  const base = baseSize(r, record, options) * (options.scale ?? 1);
  const size = base * creatureArtScale(record.sp, record.stage);
  // The bob is worked out anew from the record, because the shadow is drawn before the figure
  // exists.
  const lift = liftOf(creatureAnim({ vx, vy, phase, r, time: options.t }).bob, r);
  const bottom = ART_SQUARE.below * base;
  // Without a `groundY` the last two terms cancel out. With one of 30 and a base of 100, the feet
  // move by 30 - 44 = -14, as the square's bottom edge does. The bob is left out, which keeps the
  // shadow on the ground while the body rises.
  const feet = y + base * feetBelowAnchor(image) + finiteOr(options.groundY, bottom) - bottom;

  frameClock.tick();
  const casts = castsShadows && !renderServices.quality?.low;
  // When nothing is to be cast this also clears a shadow that no sprite has claimed, so a later
  // sprite cannot pick it up.
  pending = casts ? { pen, x, y, r, frame: frameClock.id(), hidden } : undefined;
  const kind = casts ? 'soft' : 'plain';
  // A size of 150 gives round(37.5) * 4 = 152; anything that rounds to less than 16 uses 16.
  const bucket = Math.max(BUCKET.least, Math.round(size / BUCKET.step) * BUCKET.step);
  const sprite = shadowSprite(kind, bucket);
  if (!sprite) return false;
  // Scales the shared picture, margin included, from its bucket back to the true size. For `plain`
  // at size 150 the picture is 101 wide, and 101 * 150 / 152 is about 99.7 before the lift shrinks
  // it.
  const [width, height] = spriteSize(kind, bucket).map(
    (length) => (length * size * shadowSize(lift)) / bucket,
  );
  pen.save();
  pen.globalAlpha *= shadowStrength(lift, hidden);
  pen.drawImage(sprite, x - width / 2, feet - height / 2, width, height);
  pen.restore();
  return true;
}

/** The shadow just drawn for this very creature, if there is one. It pairs once. */
export function takePendingShadow(pen: Pen, x: number, y: number, r: number): PendingShadow | undefined {
  const shadow = pending;
  // The radius must be exactly the same, while the position may differ by half a unit. With no
  // shadow waiting, `shadow?.pen` is undefined and fails the first test.
  if (shadow?.pen !== pen || shadow.frame !== frameClock.id() || shadow.r !== r) return undefined;
  if (Math.abs(shadow.x - x) > PAIRS_WITHIN || Math.abs(shadow.y - y) > PAIRS_WITHIN) return undefined;
  pending = undefined;
  return shadow;
}

function spriteSize(kind: keyof typeof KINDS, bucket: number): number[] {
  return [KINDS[kind].width, KINDS[kind].height].map((share) => Math.ceil(share * bucket) + BUCKET.margin);
}

function shadowSprite(kind: keyof typeof KINDS, bucket: number): HTMLCanvasElement | undefined {
  const key = `${kind}|${bucket}`;
  if (sprites.has(key)) return sprites.get(key);
  const ratio = globalThis.devicePixelRatio || 1;
  const [width, height] = spriteSize(kind, bucket);
  const pen = newSurface(Math.ceil(width * ratio), Math.ceil(height * ratio));
  // A failure is not stored, so the next call tries again.
  if (!pen) return undefined;
  // The canvas is rounded up to whole pixels, so the scale comes from its real size: a width of
  // 101 at a ratio of 1.5 gives 152 pixels and a scale of 152 / 101.
  pen.scale(pen.canvas.width / width, pen.canvas.height / height);
  for (const { rx, ry, x, y, stops } of KINDS[kind].blots) {
    const paint = withStops(pen.createRadialGradient(0, 0, 0, 0, 0, 1), stops);
    fillOval(pen, paint, width / 2 + x * bucket, height / 2 + y * bucket, rx * bucket, ry * bucket);
  }
  sprites.set(key, pen.canvas);
  return pen.canvas;
}

/**
 * The last stop has no opacity at all, so that a blot ends without a visible edge.
 */
function fading(colour: string, centre: number, partWay: number, there: number): Stops {
  return [
    [0, `rgba(${colour},${centre})`],
    [partWay, `rgba(${colour},${there})`],
    [1, `rgba(${colour},0)`],
  ];
}
