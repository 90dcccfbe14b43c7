// A boulder that lands with a ring of dust, lies there for a moment, and breaks.
import { TAU } from '../../../../../game/core/numbers';
import { anyAngle, between } from '../../chance';
import { fitSize } from '../../fit/hit-fit';
import type { CastContext } from '../types';

/**
 * Fixed colors of stone and dust, so the boulder breaks alike for every kit. Only the pop in
 * `thud` takes the kit's color.
 */
const BLOW = {
  ring: 0xfff0cc,
  underRing: 0x5a2c18,
  flash: 0xfff0cc,
  lit: 0xe08a5c,
  shaded: 0x94452a,
  chips: 0x7a3018,
} as const;
const CRACKS = { count: 5, color: 0x2a120a, slimness: 3.2 } as const;
const CHUNKS = 8;

/** The ring ends where the blow did. */
export function thud({ vfx, x, y, reach, kit }: CastContext): void {
  // Takes out both size factors, so the ring follows the reach alone.
  const unit = reach / (vfx.sizeFactor * fitSize(1));
  vfx.supers.pop(x, y, kit.hot);
  // The dark ring comes first and is 5 percent wider, which leaves a thin rim round the light one.
  for (const [tint, share] of [
    [BLOW.underRing, 1.05],
    [BLOW.ring, 1],
  ] as const)
    vfx
      .sprite('circle_03', x, y, 3)
      .flat()
      .solid()
      .life(0.34)
      .size(0.8 * share * unit, 2.1 * share * unit)
      .tint(tint)
      .go();
}

/** Cracks run from the place, and large pieces fly off. */
export function shatter({ vfx, x, y, reach }: CastContext): void {
  const unit = reach / (vfx.sizeFactor * fitSize(1));
  const first = anyAngle();
  // The five cracks are not thinned out by `vfx.count`: 72 degrees apart, give or take 0.2
  // radians.
  for (let crack = 0; crack < CRACKS.count; crack++) {
    const heading = first + (crack / CRACKS.count) * TAU + between(-0.2, 0.2);
    const length = between(0.7, 0.95) * unit;
    // `reach / unit` turns the length from a sprite size into a distance. Set 0.55 of its length
    // out, the crack starts close to the middle. Dividing the size by the slimness and stretching
    // by it again keeps the length.
    vfx
      .sprite('trace_04', x, y, 2)
      .flat()
      .solid()
      .away(heading, (0.55 * length * reach) / unit / fitSize(1))
      .life(1)
      .size(length / CRACKS.slimness)
      .stretch(CRACKS.slimness)
      .tint(CRACKS.color)
      .point(heading + Math.PI)
      .go();
  }
  vfx
    .sprite('star_08', x, y, 40)
    .life(0.14)
    .size(1 * unit, 1.9 * unit)
    .tint(BLOW.flash)
    .go();
  // Odd and even pieces take turns between the lit and the shaded tone, so eight give four of
  // each.
  for (let left = vfx.count(CHUNKS); left > 0; left--)
    vfx
      .sprite('dirt_01', x, y, 30)
      .solid()
      .life(between(0.45, 0.7))
      .size(between(0.6, 0.95) * unit, 0.3 * unit)
      .tint(left % 2 === 0 ? BLOW.lit : BLOW.shaded, BLOW.chips)
      .toward(anyAngle(), (between(2.6, 4.4) * reach) / fitSize(1))
      .rise(between(160, 380), 1100)
      .drag(1)
      .tumble(12)
      .go();
}
