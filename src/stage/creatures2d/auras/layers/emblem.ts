// The bold shape behind the creature: one large glyph, or a wreath of smaller ones that point outwards.
import { TAU } from '../../../../game/core/numbers';
import { stamp } from '../../../fx2d/canvas';
import { EXTENTS, largeGlyphSprite } from '../glyphs';
import { particleColour, setOpacity } from '../strokes';
import type { AuraFrame, LayerKinds } from '../types';

/** These are painted lying on their side; all others stand upright. */
const LYING: ReadonlySet<string> = new Set(['leaf', 'petal', 'candy']);
/** On the floor the shape has to show around the ring. */
const FLOOR_SHARE = 1.42;
const BREATH = { share: 0.035, rate: 1.7 };
const WREATH_TURNS_A_SECOND = 0.03;

export function emblem(frame: AuraFrame, layer: LayerKinds['emblem']): void {
  if (frame.front) return;
  const { shape, cols, n = 1, size, r = 0, a = 1 } = layer;
  const breath = 1 + BREATH.share * Math.sin(BREATH.rate * frame.t);
  const reach = breath * frame.side * (frame.flat === 1 ? FLOOR_SHARE : 1);
  const half = size * reach * EXTENTS[shape];
  setOpacity(frame, a);
  for (let index = 0; index < n; index++) {
    const angle = n > 1 ? TAU * (index / n + WREATH_TURNS_A_SECOND * frame.t - 0.25) : 0;
    const upright = n > 1 && !LYING.has(shape) ? Math.PI / 2 : 0;
    const [x, y] = [frame.cx + r * reach * Math.cos(angle), frame.cy + r * reach * Math.sin(angle)];
    const sprite = largeGlyphSprite(shape, particleColour(frame, cols, index, n));
    stamp(frame.pen, sprite, x, y, half, angle + upright);
  }
}
