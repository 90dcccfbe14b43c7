// What one remembers a wide field of snow by: great drifts with a sharp crest. They lie where nothing else is, flat and in the
// snow's own tones, and keep clear of the ways.

import type { Point } from '../../../src/game/arenas';
import { distance } from '../../../src/game/arenas/geometry';
import type { Survey } from './sites';
import { type Chance, type Pen, type Surface, WIND } from './snow-pen';

interface Snow {
  surface: Surface;
  /** Whether there is even snow for a thing of this radius. It is taken from then on. */
  claim(x: number, y: number, radius: number): boolean;
  chance: Chance;
}

const TRIES = 900;
/** Half lengths, from the greatest down, and how many of each there are at most. So much of a drift must lie on even ground,
 * and so far it keeps from the ways. */
const DRIFT = { halves: [190, 160, 130], each: 3, room: 0.66, apart: 400, fromWay: 0.3, turn: 0.4 } as const;
/** Where the crest runs: along, and down from the straight line, as shares of the half length. */
const CREST = [
  [-1, 0.16],
  [-0.7, 0.05],
  [-0.36, -0.08],
  [0, -0.13],
  [0.3, -0.06],
  [0.62, 0.05],
  [1, 0.04],
] as const;
/** What lies along the crest, from one line to another below it, as shares of the half length. `bluntness`: how round it ends. */
const BANDS = [
  { from: 0, to: 0.36, bluntness: 0.8, tone: 'shade', strength: 0.26 },
  { from: 0, to: 0.17, bluntness: 1, tone: 'shade', strength: 0.5 },
  { from: -0.3, to: 0, bluntness: 0.55, tone: 'sunlit', strength: 0.42 },
  { from: -0.035, to: 0, bluntness: 1, tone: 'sunlit', strength: 1 },
] as const;
const STATIONS = 32;

export function drawLandmarks(pen: Pen, site: Survey, snow: Snow): void {
  const { chance, claim } = snow;
  const drawn: Point[] = [];
  for (const half of DRIFT.halves)
    for (let tries = TRIES, left = DRIFT.each; tries > 0 && left > 0; tries--) {
      const at = { x: site.width * chance(), y: site.height * chance() };
      const isLonely = drawn.every((other) => distance(other, at) > DRIFT.apart);
      if (!isLonely || site.lane(at.x, at.y) < DRIFT.fromWay * half) continue;
      if (!claim(at.x, at.y, DRIFT.room * half)) continue;
      drawDrift(pen, at, half, snow);
      drawn.push(at);
      left--;
    }
}

function drawDrift(pen: Pen, { x, y }: Point, half: number, { surface, chance }: Snow): void {
  pen.save();
  pen.translate(x, y);
  pen.rotate(WIND + DRIFT.turn * (chance() - 0.5));
  pen.scale(half, half);
  for (const { from, to, bluntness, tone, strength } of BANDS) {
    pen.globalAlpha = strength;
    pen.fillStyle = surface[tone];
    pen.beginPath();
    for (let station = 0; station <= 2 * STATIONS; station++) {
      const isBack = station > STATIONS;
      const share = (isBack ? 2 * STATIONS - station : station) / STATIONS;
      const [along, down] = crestAt(share);
      pen.lineTo(along, down + (isBack ? to : from) * Math.sin(Math.PI * share) ** bluntness);
    }
    pen.fill();
  }
  pen.restore();
}

/** On a smooth curve through the corners of the crest. */
function crestAt(share: number): Readonly<[along: number, down: number]> {
  const last = CREST.length - 1;
  const index = Math.min(last - 1, Math.floor(share * last));
  const at = share * last - index;
  const corner = (step: number) => CREST[Math.max(0, Math.min(last, index + step))];
  const curve = (axis: 0 | 1) => {
    const [before, from, to, after] = [-1, 0, 1, 2].map((step) => corner(step)[axis]);
    const bend = 2 * before - 5 * from + 4 * to - after;
    return from + 0.5 * at * (to - before + at * (bend + at * (3 * (from - to) + after - before)));
  };
  return [curve(0), curve(1)];
}
