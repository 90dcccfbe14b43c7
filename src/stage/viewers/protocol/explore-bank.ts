// A rise in the land that anyone may walk over: a mound of the region's own ground, its southern bank in the shade.
// It has neither stones nor a contour, for those mean that something stands in the way.
import { channelsOf, hexOf, mixColours, withOpacity } from '../../../game/core/colour';
import { clamp, clamp01, lerp, smoothstep, TAU, times } from '../../../game/core/numbers';
import type { Pen } from '../../fx2d/canvas';
import type { Earth } from './explore-cliff';
import { footAt, type Ledge } from './explore-ledges';
import { paintSoftly } from './explore-soft';

const STEP = 5;
const CORNERS = 72;
/** Shade leaves more blue than red, and makes a colour richer, as paint does in a second coat. */
const SHADE = { leaves: [0.7, 0.74, 0.86], richer: 0.6 };
const SUNLIGHT = { colour: '#fff2a0', share: 0.34 };
/** Away from the sun, and how strongly a slope shows it. */
const SLOPE = { east: 16, south: 40 };
/** The bank is longer than the land drops, and so looks easy to climb. */
const BANK = 1.5;
/** From its edge to where it begins to rise, in world units and in shares of half its width. */
const APRON = { foot: 10, ends: 0.08 };
/** Touches of the brush for each square unit, and tufts for each unit of its width. */
const DABS = { density: 0.006, lighter: 0.7, opacity: 0.34 };
const TUFTS = { density: 0.022, shortest: 9, longest: 16, apart: 3.5 };

export function paintBank(pen: Pen, ledge: Ledge, { ground, grows }: Earth, chance: () => number): void {
  const { x: middle, y, half, bow, drop, depth } = ledge;
  const reach = 1.1 * half;
  const top = y - BANK * drop - 1.2 * depth - 0.2 * half;
  const bottom = y + bow + 0.2 * half;
  const colourAt = shadesOf(ledge, ground);
  const somewhere = () => ({ x: middle + lerp(-half, half, chance()), y: lerp(top, bottom, chance()) });

  pen.save();
  traceOutline(pen, ledge);
  pen.clip();
  paintSoftly(
    pen,
    { left: middle - reach, top, width: 2 * reach, height: bottom - top, step: STEP },
    (x, down) => [...colourAt(x, down), 1],
  );
  for (let left = 2 * half * (bottom - top) * DABS.density; left > 0; left--) {
    const dab = somewhere();
    pen.fillStyle = withOpacity(touchUp(colourAt(dab.x, dab.y), chance() < DABS.lighter), DABS.opacity);
    pen.beginPath();
    if (grows) pen.ellipse(dab.x, dab.y, 1.6, lerp(3, 5.5, chance()), 0, 0, TAU);
    else pen.ellipse(dab.x, dab.y, lerp(5, 16, chance()), 1.5, 0, 0, TAU);
    pen.fill();
  }
  for (let left = grows ? 2 * half * TUFTS.density : 0; left > 0; left--) {
    const x = middle + 0.85 * lerp(-half, half, chance());
    const foot = footAt(ledge, x) - BANK * drop * lerp(0.1, 1.3, chance());
    pen.fillStyle = touchUp(colourAt(x, foot), chance() < DABS.lighter);
    growTuft(pen, x, foot, lerp(TUFTS.shortest, TUFTS.longest, chance()));
  }
  pen.restore();
}

/** The ground's colour in the light that falls on each spot. */
function shadesOf(ledge: Ledge, ground: string): (x: number, y: number) => [number, number, number] {
  const plain = channelsOf(ground);
  const lit = channelsOf(mixColours(ground, SUNLIGHT.colour, SUNLIGHT.share));
  const dark = shaded(plain);
  return (x, y) => {
    const light = lightAt(ledge, x, y);
    const goal = light > 0 ? lit : dark;
    const channelAt = (index: number) => lerp(plain[index], goal[index], Math.abs(light));
    return [channelAt(0), channelAt(1), channelAt(2)];
  };
}

function shaded(colour: readonly number[]): number[] {
  return colour.map((channel, index) => channel * SHADE.leaves[index] * (channel / 255) ** SHADE.richer);
}

function touchUp(colour: readonly number[], isLighter: boolean): string {
  return isLighter
    ? mixColours(hexOf(colour), SUNLIGHT.colour, SUNLIGHT.share)
    : mixColours(hexOf(colour), hexOf(shaded(colour)), 0.6);
}

/** Round its back and along its foot, in small waves. */
function traceOutline(pen: Pen, ledge: Ledge): void {
  const { x: middle, half, depth, drop, phase } = ledge;
  const [front, back] = [0.75 * BANK * drop, depth + 0.25 * BANK * drop];
  pen.beginPath();
  for (const corner of times(CORNERS, (index) => (index / CORNERS) * TAU)) {
    const waves = 1 + 0.03 * Math.sin(5 * corner + phase) + 0.012 * Math.sin(13 * corner);
    const x = middle + half * waves * Math.cos(corner);
    const south = Math.sin(corner);
    const down = waves * Math.sign(south) * Math.abs(south) ** 0.8;
    pen.lineTo(
      x,
      footAt(ledge, clamp(x, middle - half, middle + half)) - front + (south > 0 ? front : back) * down,
    );
  }
  pen.closePath();
}

/** From -1 in the shade to 1 in the sun, which stands in the upper left. */
function lightAt(ledge: Ledge, x: number, y: number): number {
  const here = heightAt(ledge, x, y);
  const toEast = heightAt(ledge, x + 1, y) - here;
  const toSouth = heightAt(ledge, x, y + 1) - here;
  return clamp(SLOPE.east * toEast + SLOPE.south * toSouth, -1, 1);
}

/** 0 around it, 1 on its brow. */
function heightAt(ledge: Ledge, x: number, y: number): number {
  const { half, drop, depth } = ledge;
  const full = clamp01(1 - ((x - ledge.x) / (half * (1 - APRON.ends))) ** 2);
  const up = footAt(ledge, x) - y - APRON.foot;
  const brow = BANK * drop;
  return full * smoothstep(0, brow, up) * smoothstep(brow + depth * lerp(0.4, 1, full), 0.8 * brow, up);
}

function growTuft(pen: Pen, x: number, y: number, height: number): void {
  pen.beginPath();
  for (const lean of [-1, 0, 1]) {
    const foot = x + TUFTS.apart * lean;
    pen.moveTo(foot - 2.4, y);
    pen.quadraticCurveTo(foot, y - 0.5 * height, x + 7 * lean, y - height * (1 - 0.25 * Math.abs(lean)));
    pen.quadraticCurveTo(foot + 2, y - 0.4 * height, foot + 2.4, y);
  }
  pen.fill();
}
