// The touch controls of a 2D scene. Where they stand is the match's own layout (`match3d/input/control-layout.ts`).
import { assetUrl } from '../../base/platform/assets';
import { cachedImage } from '../../base/ui/art/image-cache';
import type { Round, Spot } from '../../game/meta/world/field';
import { fillDisc, isLoaded, type Pen, stamp } from './canvas';
import { type MedalName, RING_SHARE, steelMedal } from './steel-medals';
import { fillLabel, fillPlate, hudFont, strokeArc, strokeWith } from './strokes';

/** The button colour of what is no danger, in the hole of the knob, as a match's left stick has it. */
const MOVES = '#2fa8dc';

/** `knob` is how far a thumb has pulled it from the centre; absent while nobody holds it. */
export function drawJoy(pen: Pen, centre: Spot, baseR: number, knobR: number, knob?: Spot): void {
  drawMedal(pen, 'stick_base', centre.x, centre.y, baseR);
  if (knob) strokeArc(pen, 'rgba(255,214,140,.5)', 2, centre.x, centre.y, 0.9 * baseR);
  const [x, y] = [centre.x + (knob?.x ?? 0), centre.y + (knob?.y ?? 0)];
  fillDisc(pen, MOVES, x, y, 0.8 * knobR);
  drawMedal(pen, 'stick_knob', x, y, 1.08 * knobR);
}

export function drawCircleButton(pen: Pen, { x, y, r }: Round, fill: string): void {
  fillDisc(pen, fill, x, y, r);
  strokeWith(pen, 'rgba(255,255,255,.18)', 2);
}

export function drawStickLabel(pen: Pen, text: string, x: number, y: number, scale: number): void {
  pen.font = hudFont(12 * scale);
  fillPlate(pen, 'rgba(6,10,24,.58)', x, y, pen.measureText(text).width + 16 * scale, 19 * scale);
  strokeWith(pen, 'rgba(255,255,255,.12)', 1);
  fillLabel(pen, 'rgba(234,242,255,.94)', text, x, y + 1);
}

function drawMedal(pen: Pen, name: MedalName, x: number, y: number, radius: number): void {
  const painted = cachedImage(assetUrl(`assets/hud/medal_${name}.webp`));
  stamp(pen, isLoaded(painted) ? painted : steelMedal(name), x, y, radius / RING_SHARE);
}
