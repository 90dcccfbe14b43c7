// The ridge of powder that a creature ploughs up as it walks. It is painted once, for the whole stage.
import { fract, lerp, TAU, times } from '../../../game/core/numbers';
import { randomStream } from '../../../game/core/rng';
import { fillDisc, fillOval, newSurface, type Pen, stamp } from '../../../stage/fx2d/canvas';
import { blend, crystalFlake, radial, sparkleStar } from '../effects/sprites';

/** In stage units, longer than the widest stage. `foot` is the way from its upper edge to the ground. */
const STRIP = { length: 560, height: 60, foot: 42, sharpness: 3 } as const;
/**
 * From the back to the front. A heap is lit from above, and melts into the ground below; `gap` is the way to the next
 * one. A row without a `crest` is a soft light or shade.
 */
const ROWS = [
  { gap: 13, down: 3, width: [16, 26], height: [4, 7], colours: ['#2f47b860', '#2f47b838', '#2f47b800'] },
  { gap: 11, down: -5, width: [20, 34], height: [10, 15], colours: ['#e2f0ff78', '#d6e8ff40', '#cfe2ff00'] },
  { gap: 6, down: -4, width: [9, 18], height: [4, 9], crest: ['#eef4ff', '#b4c4fc', '#8fa4f200'] },
  { gap: 4, down: -1, width: [6, 15], height: [3.5, 8], crest: ['#ffffff', '#d3dfff', '#adbefb00'] },
  { gap: 3, down: 2.5, width: [4, 11], height: [4, 7], crest: ['#ffffff', '#f1f6ff90', '#dfe9ff00'] },
  { gap: 9, down: -3, width: [7, 20], height: [3, 7], colours: ['#ffffffa0', '#ffffff58', '#ffffff00'] },
] as const;
/** The ridge wanders, and its crest rises and falls. */
const SWELL = { aside: 1.1, rise: 0.26, lengths: [13, 5.1] } as const;
/** Thickest along the crest. */
const GRAINS = { count: 390, lift: 7, reach: 20, radius: [0.2, 0.85] } as const;
const GLINTS = { gap: 9, lift: [0, 14], size: [3, 10], pace: [1.4, 3] } as const;
/** Small flakes that sink on to the ridge without end; `fall` is in seconds. */
const FLURRY = { gap: 13, height: 52, size: [3, 6.5], fall: [2.4, 4], sway: 4 } as const;

type Roll = (range: readonly [low: number, high: number]) => number;

/** Gives a function that draws it around the middle of the stage, glittering under a light snowfall. */
export function newRidge(): (pen: Pen, middle: number, ground: number, seconds: number) => void {
  const draw = randomStream(52);
  const roll: Roll = ([low, high]) => lerp(low, high, draw());
  const strip = newSurface(STRIP.length * STRIP.sharpness, STRIP.height * STRIP.sharpness);
  if (strip) paintStrip(strip, roll);
  const glints = times(STRIP.length / GLINTS.gap, (index) => newGlint(index, roll));
  const flurry = times(STRIP.length / FLURRY.gap, (index) => newFlake(index, roll));
  return (pen, middle, ground, seconds) => {
    if (!strip) return;
    pen.save();
    pen.translate(middle - STRIP.length / 2, ground);
    pen.drawImage(strip.canvas, 0, -STRIP.foot, STRIP.length, STRIP.height);
    for (const glint of glints) drawGlint(pen, glint, seconds);
    for (const flake of flurry) drawFlake(pen, flake, seconds);
    pen.restore();
  };
}

function newGlint(index: number, roll: Roll) {
  return {
    x: GLINTS.gap * (index + roll([0, 1])),
    y: -roll(GLINTS.lift),
    size: roll(GLINTS.size),
    pace: roll(GLINTS.pace),
    phase: roll([0, TAU]),
  };
}

function drawGlint(
  pen: Pen,
  { x, y, size, pace, phase }: ReturnType<typeof newGlint>,
  seconds: number,
): void {
  stamp(pen, sparkleStar(), x, y, size * Math.max(0, Math.sin(pace * seconds + phase)));
}

function newFlake(index: number, roll: Roll) {
  return {
    kind: index % 3,
    x: FLURRY.gap * (index + roll([0, 1])),
    size: roll(FLURRY.size),
    fall: roll(FLURRY.fall),
    phase: roll([0, 1]),
  };
}

function drawFlake(pen: Pen, flake: ReturnType<typeof newFlake>, seconds: number): void {
  const { kind, x, size, fall, phase } = flake;
  const fallen = fract(seconds / fall + phase);
  const turn = fallen + phase;
  pen.globalAlpha = Math.sin(Math.PI * fallen);
  const [across, up] = [FLURRY.sway * Math.sin(TAU * turn), FLURRY.height * (1 - fallen)];
  stamp(pen, crystalFlake(kind), x + across, -up, size, turn);
}

function paintStrip(pen: Pen, roll: Roll): void {
  const { length, foot, sharpness } = STRIP;
  pen.scale(sharpness, sharpness);
  for (const row of ROWS) {
    for (let x = 0; x < length; x += row.gap) {
      const swell = Math.sin(x / SWELL.lengths[0]) + Math.sin(x / SWELL.lengths[1]);
      const place = [x + roll([-3, 3]), foot + row.down - SWELL.aside * swell + roll([-1.5, 1.5])] as const;
      const size = [roll(row.width), (1 + SWELL.rise * swell) * roll(row.height)] as const;
      if ('crest' in row) heap(pen, row.crest, ...place, ...size);
      else fillOval(pen, radial(pen, 0, 0, 1, ...row.colours), ...place, ...size);
    }
  }
  for (let grain = 0; grain < GRAINS.count; grain++) {
    const y = foot - GRAINS.lift - GRAINS.reach * roll([-0.6, 1]) * roll([0, 1]);
    fillDisc(pen, '#ffffffd0', roll([0, length]), y, roll(GRAINS.radius));
  }
}

/** The upper half of an oval. */
function heap(
  pen: Pen,
  colours: readonly string[],
  x: number,
  y: number,
  radiusX: number,
  radiusY: number,
): void {
  pen.fillStyle = blend(pen.createLinearGradient(0, y - radiusY, 0, y), ...colours);
  pen.beginPath();
  pen.ellipse(x, y, radiusX, radiusY, 0, Math.PI, TAU);
  pen.fill();
}
