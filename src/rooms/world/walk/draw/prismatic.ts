// The rainbow around a prismatic creature in the wild: one half behind it, one before it.
import { withOpacity } from '../../../../game/core/colour';
import { TAU } from '../../../../game/core/numbers';
import type { Roamer, Spot } from '../../../../game/meta/world/field';
import { SPECIES } from '../../../../game/rules/creatures';
import { formFor } from '../../../../game/rules/prism';
import { fillDisc, fillOval, type Pen, withStops } from '../../../../stage/fx2d/canvas';
import { fillPolygon, strokeArc, strokeWith } from '../../../../stage/fx2d/strokes';
import { SIDE_IN_RADII } from '../../../../stage/viewers/protocol/explore-art';

/** In a second: radians, and degrees of hue. */
const TURNING = { ring: 0.7, hue: 70 };
/**
 * One arc takes 360 / 14, about 25.7 degrees, of which 0.8 is drawn; the rest is the gap before
 * the next.
 */
const RING_ARCS = 14;
const ORBITERS = 3;

/**
 * The look depends on the arguments alone, with no state kept between frames, so the same seconds
 * give the same picture. The pen's opacity is not set here: the caller's applies.
 */
export function drawPrismaticBack(
  pen: Pen,
  { sp, r }: Pick<Roamer, 'sp' | 'r'>,
  { x, y }: Spot,
  seconds: number,
): void {
  const size = SIDE_IN_RADII.creature * r;
  // Grows without end; CSS wraps hues at 360, so the colours come round about every 5.1 seconds.
  const hue = TURNING.hue * seconds;
  const { glow } = formFor(SPECIES, sp);
  // For a size of 100 the ring lies 24 below the creature's spot and reaches 36 to either side and
  // 12 up and down, which makes it look flat on the ground.
  const [feet, wide, deep] = [y + 0.24 * size, 0.36 * size, 0.12 * size];
  // Laid on a circle of radius 1 at the origin, not at the feet, so it counts on fillOval painting
  // in the oval's own scaled space.
  const pool = withStops(pen.createRadialGradient(0, 0, 0.115, 0, 0, 1), [
    [0, withOpacity(glow, 0.4)],
    [1, withOpacity(glow, 0)],
  ]);
  fillOval(pen, pool, x, feet, 1.3 * wide, 1.5 * deep);
  for (let arc = 0; arc < RING_ARCS; arc++) {
    const from = TURNING.ring * seconds + (arc * TAU) / RING_ARCS;
    pen.beginPath();
    pen.ellipse(x, feet, wide, deep, 0, from, from + (0.8 * TAU) / RING_ARCS);
    strokeWith(pen, `hsla(${hue + (arc * 360) / RING_ARCS},95%,68%,.85)`, Math.max(2, 0.028 * size));
  }
  const middle = middleOf(y, size);
  // Both ends are fully clear, which leaves the creature's middle untouched and the outer edge
  // soft. The strongest stop, 0.72, lies at 0.18 + 0.72 * 0.32, about 0.41 of the size.
  const halo = withStops(pen.createRadialGradient(x, middle, 0.18 * size, x, middle, 0.5 * size), [
    [0, `hsla(${hue},100%,72%,0)`],
    [0.72, `hsla(${hue},100%,72%,.22)`],
    [0.86, `hsla(${hue + 140},100%,75%,.16)`],
    [1, `hsla(${hue + 140},100%,75%,0)`],
  ]);
  fillDisc(pen, halo, x, middle, 0.5 * size);
}

export function drawPrismaticFront(
  pen: Pen,
  { sp, r }: Pick<Roamer, 'sp' | 'r'>,
  { x, y }: Spot,
  seconds: number,
): void {
  const size = SIDE_IN_RADII.creature * r;
  const [middle, radius, turn] = [middleOf(y, size), 0.44 * size, TURNING.ring * seconds];
  const { prismA, prismB } = formFor(SPECIES, sp);
  const onRing = (angle: number) =>
    [x + Math.cos(angle) * radius, middle + Math.sin(angle) * radius] as const;
  pen.save();
  pen.lineCap = 'round';
  for (let index = 0; index < ORBITERS; index++) {
    // The minus sign sends the arcs round against the sparkles, which run at 2 * turn. An arc of
    // 1.1 radians is about 63 degrees, so gaps of some 57 remain between the three.
    const from = (index * TAU) / ORBITERS - 1.3 * turn;
    const to = from + 1.1;
    // Runs straight from one end of the arc to the other and is made anew for each, so the white
    // stays at the arc's middle as it turns.
    const sheen = withStops(pen.createLinearGradient(...onRing(from), ...onRing(to)), [
      [0, prismA],
      [0.5, '#fff'],
      [1, prismB],
    ]);
    pen.globalAlpha = 0.6;
    strokeArc(pen, sheen, Math.max(1.5, 0.018 * size), x, middle, radius, from, to);

    const angle = 2 * turn + (index * TAU) / ORBITERS;
    // Sparkles follow an oval, wider than tall, while the arcs keep to a true circle.
    const sparkle = { x: x + 0.46 * size * Math.cos(angle), y: middle + 0.3 * size * Math.sin(angle) };
    pen.globalAlpha = 0.95;
    // The size swings between 0.018 and 0.038 of the creature's and so never reaches zero; 2 *
    // index keeps the three from twinkling together.
    drawSparkle(
      pen,
      sparkle,
      size * (0.028 + 0.01 * Math.sin(6 * seconds + 2 * index)),
      TURNING.hue * seconds + 120 * index,
    );
  }
  pen.restore();
}

/**
 * Shared by both halves, so that halo, arcs and sparkles keep one centre: 8 above the spot for a
 * size of 100.
 */
function middleOf(y: number, size: number): number {
  return y - 0.08 * size;
}

function drawSparkle(pen: Pen, { x, y }: Spot, size: number, hue: number): void {
  fillPolygon(pen, `hsl(${hue},100%,76%)`, x, y - 1.7 * size, x + size, y, x, y + 1.7 * size, x - size, y);
  fillDisc(pen, '#fff', x, y, 0.38 * size);
}
