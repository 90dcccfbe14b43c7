// Sparks and confetti that fly from a point of the map, and amounts that rise from it.

import { reducedMotion } from '../../../base/ui/feel/motion';
import { fmtCurrency } from '../../../base/ui/format';
import { between, plusMinus } from '../../../game/core/chance';
import { clamp01, TAU } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import type { Point } from '../../../game/meta/sanctuary/shapes';
import { INK, type Pen } from '../../../stage/fx2d/canvas';
import { hudFont } from '../../../stage/fx2d/strokes';
import { textWidth } from '../common/text-width';
import { screenUnit } from '../map/camera';
import { pictureAt } from '../map/draw/pictures';
import type { MapLayer } from '../map/layers';
import { type MapState, mapState, toScreen, wakeMap } from '../map/state';
import { currencyPicture, type Good, traceStar } from './looks';

type Shape = 'dot' | 'star' | 'strip';

/** Speeds are map units a second; the radius is in screen pixels on a phone. */
interface Spark extends Point {
  vx: number;
  vy: number;
  gravity: number;
  /**
   * Counts down to zero, where update() drops the spark; an amount's `age` counts up instead.
   */
  secondsLeft: number;
  radius: number;
  colour: string;
  shape: Shape;
  turn: number;
  spin: number;
}

interface Amount extends Point {
  text: string;
  good: Good;
  /** From the top, where several rise together. */
  row: number;
  age: number;
}

interface Burst {
  count: number;
  /** Used in turn. */
  colours: readonly string[];
  /**
   * Where these are left out, burst() fills in 160, 60, 260 and 4, and without a shape it makes
   * every third spark a star and the others dots.
   */
  speed?: number;
  up?: number;
  gravity?: number;
  radius?: number;
  shape?: Shape;
}

const SPARK = { life: [0.5, 0.95], drag: 1.6, fadeSeconds: 0.57, spin: 5 } as const;
/** Of the sparks, where the player wants little to move. */
const REDUCED_SHARE = 0.33;
const CONFETTI = {
  colours: ['#fde047', '#f472b6', '#4ade80', '#38bdf8', '#fb923c', '#a78bfa'],
  speed: 360,
  up: 260,
  gravity: 420,
  radius: 5,
};
const AMOUNT = {
  seconds: 1.3,
  rise: 38,
  riseSeconds: 0.5,
  popSeconds: 0.15,
  fadeFrom: 0.7,
  icon: 22,
  font: 24,
  apart: 26,
};
const AMOUNT_COLOURS: Record<Good, string> = { coins: '#fde047', dna: '#7dd3fc', gems: '#f5d0fe' };
/** Below the wallet. */
const HIGHEST_AMOUNT = 62;

/**
 * Both lists are shared by whichever map is open and are emptied when one opens, so nothing left
 * from the last map flies on the new one.
 */
let sparks: Spark[] = [];
let amounts: Amount[] = [];

/** Does nothing while the map is closed. */
export function burst(at: Point, { count, colours, ...look }: Burst): void {
  if (!mapState()) return;
  const { speed = 160, up = 60, gravity = 260, radius = 4, shape } = look;
  // With reduced motion a burst of 18 becomes round(5.94) = 6 sparks, and a burst of one shows
  // none.
  const shown = reducedMotion() ? Math.round(REDUCED_SHARE * count) : count;
  for (let index = 0; index < shown; index++) {
    // Each spark gets its own direction and 0.4 to 1.2 times the speed, so the default 160 spreads
    // from 64 to 192. `up` is then taken off vy, because y grows downwards.
    const [angle, pace] = [between(Math.random, 0, TAU), speed * between(Math.random, 0.4, 1.2)];
    sparks.push({
      x: at.x,
      y: at.y,
      gravity,
      vx: Math.cos(angle) * pace,
      vy: Math.sin(angle) * pace - up,
      secondsLeft: between(Math.random, ...SPARK.life),
      radius: radius * between(Math.random, 0.6, 1.4),
      colour: colours[index % colours.length],
      shape: shape ?? (index % 3 === 0 ? 'star' : 'dot'),
      turn: between(Math.random, 0, TAU),
      spin: plusMinus(Math.random, SPARK.spin),
    });
  }
  wakeMap();
}

export function throwConfetti(at: Point, count: number): void {
  // Confetti is left out altogether with reduced motion, not thinned like other bursts.
  if (!reducedMotion()) burst(at, { ...CONFETTI, count, shape: 'strip' });
}

/** "+120" beside its icon. */
export function floatAmount(at: Point, good: Good, amount: number, row = 0): void {
  amounts.push({ x: at.x, y: at.y, good, row, text: `+${fmtCurrency(amount)}`, age: 0 });
  wakeMap();
}

export const sparkLayer: MapLayer = {
  opened() {
    sparks = [];
    amounts = [];
  },

  update(_map, seconds) {
    for (const spark of sparks) step(spark, seconds);
    sparks = sparks.filter(({ secondsLeft }) => secondsLeft > 0);
    for (const amount of amounts) amount.age += seconds;
    amounts = amounts.filter(({ age }) => age < AMOUNT.seconds);
  },

  drawWorld(map, pen) {
    // Map units per screen pixel on a phone. The pen works in map units here, so this keeps sparks
    // the same size on the screen at any zoom.
    const size = screenUnit(map) / map.scale;
    for (const spark of sparks) drawSpark(pen, spark, size);
  },

  drawScreen(map, pen) {
    for (const amount of amounts) drawAmount(map, pen, amount);
  },

  isBusy: () => sparks.length + amounts.length > 0,
};

/**
 * Gravity is added before the move, so a spark already falls faster within the same step. Drag
 * slows only the sideways speed; the fall is left to gravity.
 */
function step(spark: Spark, seconds: number): void {
  spark.secondsLeft -= seconds;
  spark.vy += spark.gravity * seconds;
  spark.x += spark.vx * seconds;
  spark.y += spark.vy * seconds;
  spark.vx *= 1 - SPARK.drag * seconds;
  spark.turn += spark.spin * seconds;
}

function drawSpark(pen: Pen, spark: Spark, size: number): void {
  const { x, y, colour, shape, turn } = spark;
  const radius = spark.radius * size;
  pen.save();
  // Full strength until 0.57 seconds are left, then an even fade. A spark born with just 0.5
  // seconds starts at about 0.88.
  pen.globalAlpha = clamp01(spark.secondsLeft / SPARK.fadeSeconds);
  pen.fillStyle = colour;
  pen.translate(x, y);
  if (shape === 'strip') {
    pen.rotate(turn);
    // The height follows the cosine of the turn, so the strip seems to tumble as it spins. The
    // added `size` keeps it at least a pixel high when it is edge-on.
    pen.fillRect(-0.6 * radius, -radius, 1.2 * radius, 2 * radius * Math.abs(Math.cos(1.3 * turn)) + size);
  } else {
    if (shape === 'star') traceStar(pen, 1.3 * radius, 0.4 * radius, turn);
    else {
      pen.beginPath();
      pen.arc(0, 0, radius, 0, TAU);
    }
    pen.fill();
  }
  pen.restore();
}

function drawAmount(map: MapState, pen: Pen, amount: Amount): void {
  const { age, good, row, text } = amount;
  const { seconds, rise, riseSeconds, fadeFrom, icon, font } = AMOUNT;
  const unit = screenUnit(map);
  const at = toScreen(map, amount);
  // Quick at first, then slowing: after 0.25 of the 0.5 seconds it has risen 1 - 0.5 ** 3 = 0.875
  // of the way, about 33 of 38 pixels. Then it stays at the top.
  const risen = rise * unit * (1 - (1 - Math.min(1, age / riseSeconds)) ** 3);
  const width = icon + 4 + textWidth(hudFont(font), text);
  const picture = pictureAt(currencyPicture(good));
  pen.save();
  // Opaque until 0.7 of its life, at 0.91 seconds, then fading to nothing at 1.3. At 1.105 seconds
  // it is half gone.
  pen.globalAlpha = clamp01((1 - age / seconds) / (1 - fadeFrom));
  // The limit below the wallet is applied before the row is added. Rows that rise together thus
  // stay 26 pixels apart even where the limit holds them down.
  pen.translate(at.x, Math.max(HIGHEST_AMOUNT * unit, at.y - risen) + AMOUNT.apart * unit * row);
  pen.scale(unit * popScale(age), unit * popScale(age));
  // Without a picture the text keeps its place, since the width already counts the icon and its
  // gap of 4.
  if (picture) pen.drawImage(picture, -width / 2, -icon / 2, icon, icon);
  pen.font = hudFont(font);
  // The outline is stroked before the fill, so the inner half of its thick line is covered and the
  // letters stay clear.
  setFields(pen, { textBaseline: 'middle', lineJoin: 'round', lineWidth: 5, strokeStyle: INK });
  pen.strokeText(text, icon + 4 - width / 2, 0);
  pen.fillStyle = AMOUNT_COLOURS[good];
  pen.fillText(text, icon + 4 - width / 2, 0);
  pen.restore();
}

/** Swells past its size, then settles. */
function popScale(age: number): number {
  const { popSeconds } = AMOUNT;
  // Grows from 0.6 to 1.1 within 0.15 seconds, then shrinks back to 1 by 0.3 seconds. Both
  // branches give 1.1 where they meet, so the size does not jump.
  if (age < popSeconds) return 0.6 + (0.5 * age) / popSeconds;
  return Math.max(1, 1.1 - (0.1 * (age - popSeconds)) / popSeconds);
}
