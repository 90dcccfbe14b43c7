// The sky behind the celebration. Lengths are CSS pixels, times are seconds.
import type { Lifetime } from '../../../base/platform/lifetime';
import { reducedMotion, sfxPlay } from '../../../base/ui/feel';
import { between, pickOne } from '../../../game/core/chance';

/**
 * One point of light. Its position is in CSS pixels, across and down are its speed in pixels per
 * second, and down grows towards the bottom of the canvas.
 */
interface Spark {
  x: number;
  y: number;
  /** Where the last frame showed it. */
  fromX: number;
  fromY: number;
  across: number;
  down: number;
  radius: number;
  /**
   * Starts at 1 and falls by 0.7 a second, so a spark lasts about 1.4 seconds. At 0 or below it is
   * dropped.
   */
  life: number;
  colour: string;
}

const PALETTE = ['#ff8a1f', '#ffd36a', '#b06aff', '#fff3e6', '#6ad6ff', '#ff5a8a'];
const SHOWS = { full: { sparks: 38, pause: [0.5, 1] }, calm: { sparks: 14, pause: [1.6, 1.6] } } as const;
const SPARK = {
  speed: [60, 190],
  radius: [1.4, 3],
  scatter: 0.2,
  gravity: 90,
  drag: 0.985,
  fading: 0.7,
  /** It kindles on its way out: at first all of a burst lie on one spot, and would make a white ball. */
  kindling: 5,
  /** With so little life left it flickers. */
  flickersBelow: 0.45,
} as const;
/** From the outside in: a soft halo, the colour, and a white-hot thread. */
const STROKES = [
  { width: 5, opacity: 0.22 },
  { width: 2, opacity: 1 },
  { width: 0.8, opacity: 1, colour: '#fffbe8' },
] as const;
/**
 * The across and down ranges are shares of the canvas, so bursts start in its upper part and away
 * from the edges. The erasing share is what one frame takes away at 60 frames per second.
 */
const SKY = {
  across: [0.12, 0.88],
  down: [0.08, 0.38],
  erasing: 0.22,
  framesPerSecond: 60,
  longestStep: 0.05,
} as const;
/**
 * Milliseconds, unlike the other times here, because they go to lifetime.after.
 */
const OPENING_BURSTS_MS = [0, 180, 360];

/**
 * Runs one loop for as long as the lifetime lasts: burst if due, move, drop the dead, fade the old
 * picture, draw. Without a 2D context it does nothing.
 */
export function playFireworks(canvas: HTMLCanvasElement, lifetime: Lifetime): void {
  const pen = canvas.getContext('2d');
  if (!pen) return;
  const show = reducedMotion() ? SHOWS.calm : SHOWS.full;
  let { width, height } = fitToSky(canvas, pen);
  lifetime.listen(window, 'resize', () => {
    ({ width, height } = fitToSky(canvas, pen));
  });
  let sparks: Spark[] = [];
  let countdown = 0;
  let lastFrame: number | undefined;
  // Reads width and height when it fires, so bursts after a resize spread over the new size.
  const fire = () =>
    sparks.push(...burst(show.sparks, width * within(SKY.across), height * within(SKY.down)));
  for (const ms of OPENING_BURSTS_MS) lifetime.after(ms, fire);
  lifetime.frames((now) => {
    // The first frame has no predecessor and counts as 0 seconds. Later steps are capped at 0.05,
    // so that after a pause, as in a hidden tab, the sparks do not leap.
    const seconds = Math.min(SKY.longestStep, (now - (lastFrame ?? now)) / 1000);
    lastFrame = now;
    countdown -= seconds;
    // The countdown starts at 0, so the very first frame fires too, besides the opening bursts.
    if (countdown <= 0) {
      fire();
      countdown = within(show.pause);
    }
    for (const spark of sparks) fly(spark, seconds);
    sparks = sparks.filter(({ life }) => life > 0);
    // Takes opacity away instead of painting a dark colour: old trails fade, and the canvas stays
    // transparent over what lies behind it.
    pen.globalCompositeOperation = 'destination-out';
    // Makes the fading independent of the frame rate. A step of 1/60 s erases 0.22; one of 1/30 s
    // erases 1 - 0.78², about 0.39, as much as two short steps.
    pen.globalAlpha = 1 - (1 - SKY.erasing) ** (seconds * SKY.framesPerSecond);
    pen.fillRect(0, 0, width, height);
    // Overlapping light adds up from here on. This must come after the erasing, which needs the
    // other mode.
    pen.globalCompositeOperation = 'lighter';
    for (const spark of sparks) draw(pen, spark);
  });
}

/**
 * Gives the canvas as many pixels as the screen really has: 400 CSS pixels at a ratio of 3 become
 * 1200. Setting the width or height also clears the canvas and resets its transform, so the scale
 * must follow, and does not pile up over several resizes.
 */
function fitToSky(canvas: HTMLCanvasElement, pen: CanvasRenderingContext2D) {
  const { clientWidth: width, clientHeight: height } = canvas;
  canvas.width = width * devicePixelRatio;
  canvas.height = height * devicePixelRatio;
  pen.scale(devicePixelRatio, devicePixelRatio);
  return { width, height };
}

function within([low, high]: readonly [number, number]): number {
  return between(Math.random, low, high);
}

function burst(count: number, x: number, y: number): Spark[] {
  const colour = pickOne(Math.random, PALETTE);
  sfxPlay('whoosh', { vol: 0.25, rate: within([0.8, 1.3]) });
  return Array.from({ length: count }, (_, index) => {
    // Spreads the sparks evenly around the circle, then turns each by up to 0.2 radians so that
    // the ring looks less regular.
    const angle = (2 * Math.PI * index) / count + Math.random() * SPARK.scatter;
    const speed = within(SPARK.speed);
    const [across, down] = [Math.cos(angle) * speed, Math.sin(angle) * speed];
    return { x, y, fromX: x, fromY: y, across, down, radius: within(SPARK.radius), life: 1, colour };
  });
}

function fly(spark: Spark, seconds: number): void {
  // Keeps the old position before moving, because draw makes its line from there to the new one.
  [spark.fromX, spark.fromY] = [spark.x, spark.y];
  spark.down += SPARK.gravity * seconds;
  spark.x += spark.across * seconds;
  spark.y += spark.down * seconds;
  spark.across *= SPARK.drag;
  spark.life -= SPARK.fading * seconds;
}

/** Drawn from where it was, so that its trail has no gaps however slow the device is. */
function draw(pen: CanvasRenderingContext2D, { x, y, fromX, fromY, radius, life, colour }: Spark): void {
  // The smaller of two curves. At life 0.9 the kindling gives (0.1 × 5)² = 0.25 and wins; at 0.8
  // it has reached 1, so life itself sets the glow from then on.
  const glow = Math.min(life, ((1 - life) * SPARK.kindling) ** 2);
  // Anything from dark to twice the glow. As life is below 0.45 here, the result stays under 0.9
  // and is a valid opacity.
  const brightness = life < SPARK.flickersBelow ? glow * Math.random() * 2 : glow;
  pen.lineCap = 'round';
  pen.beginPath();
  pen.moveTo(fromX, fromY);
  pen.lineTo(x, y);
  // Strokes the same path three times, widest first, so the thin bright line ends on top. A radius
  // of 2 gives widths of 10, 4 and 1.6.
  for (const { width, opacity, ...own } of STROKES) {
    pen.globalAlpha = brightness * opacity;
    pen.strokeStyle = 'colour' in own ? own.colour : colour;
    pen.lineWidth = radius * width;
    pen.stroke();
  }
}
