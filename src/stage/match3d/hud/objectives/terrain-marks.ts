// What the modes paint on the ground itself: element strips, shaking bushes, fires and puddles.
import type { BushWiggleState, DuelState, LivingArenaState } from '../../../../game/sim';
import { typeColor } from '../../../kit3d/element-colors';
import type { FloorMarks } from '../marks/floor-marks';

const WIGGLE = { seconds: 2, shake: 6, dashes: 12, colour: 0xfacc15 } as const;
/**
 * Values of a bush's `s`. Whatever is neither of these is painted as a healthy green bush.
 */
const BUSH = { burning: 1, scorched: 2 } as const;
const INKED = { ink: 0.5 } as const;

export function drawElementStrips(marks: FloorMarks, { W, H }: DuelState, elements: readonly string[]): void {
  // With 4 elements on a width of 1600 each strip is 400 wide, the centres lie at 200, 600, 1000
  // and 1400, and the seams at 400, 800 and 1200.
  const width = W / elements.length;
  for (const [strip, element] of elements.entries()) {
    const centre = width * (strip + 0.5);
    marks.pen(typeColor(element)).lane(centre, 0, Math.PI / 2, H, width, 0.08);
    marks.ring(centre, 150, 82, 22, 0.6).disc(centre, 150, 40, 0.5);
    // The first strip has no neighbour on its left, so no seam is drawn at the arena's edge.
    if (strip > 0) marks.seam(width * strip, H, 64, 0.45);
  }
}

/** A bush in which somebody has been lurking shakes, and calms down after they have left. */
export function drawBushWiggles(
  marks: FloorMarks,
  { arena, t }: DuelState,
  { w }: BushWiggleState,
  clock: number,
): void {
  marks.pen(WIGGLE.colour, INKED);
  // The keys are bush indices, which `for...in` hands over as strings; hence the `Number`.
  for (const index in w) {
    const bush = arena.bushes[Number(index)];
    // Falls from 1 to 0 in two seconds after the noted time: half a second later it is 0.75, so
    // the shake reaches 4.5 instead of 6. Radius and dashes stay, while the opacity fades along.
    const unrest = 1 - (t - w[index]) / WIGGLE.seconds;
    if (!bush || unrest <= 0) continue;
    const x = bush.x + Math.sin(18 * clock) * WIGGLE.shake * unrest;
    const y = bush.y + 0.5 * Math.cos(13 * clock) * WIGGLE.shake * unrest;
    marks.ring(x, y, 1.23 * bush.r, 0.12 * bush.r, 0.85 * unrest, WIGGLE.dashes, -0.6 * clock);
  }
}

export function drawLivingArena(
  marks: FloorMarks,
  { arena }: DuelState,
  { bs, pd }: LivingArenaState,
  clock: number,
): void {
  marks.pen(0x3fb6ff);
  // The index shifts the phase, so neighbouring puddles do not shimmer as one.
  for (const [index, { x, y, r }] of pd.entries())
    marks.disc(x, y, r, 0.32 + 0.1 * Math.sin(3 * clock + index), 0.6);
  for (const index in bs) {
    const bush = arena.bushes[Number(index)];
    if (!bush) continue;
    const { x, y } = bush;
    const radius = 1.05 * bush.r;
    // The pen is chosen anew for each bush, as its state decides the colour.
    if (bs[index].s === BUSH.burning)
      marks.pen(0xff6a2a).disc(x, y, radius, 0.45 + 0.2 * Math.sin(14 * clock + Number(index)));
    else if (bs[index].s === BUSH.scorched) marks.pen(0x15110e).disc(x, y, radius, 0.55);
    else marks.pen(0x4ade80).disc(x, y, radius, 0.3);
  }
}
