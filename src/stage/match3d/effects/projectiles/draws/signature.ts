// Strokes that the nature and shadow shots share.
import { TAU } from '../../../../../game/core/numbers';
import { anyAngle, between } from '../../chance';
import type { Tone } from '../../kits';
import type { SpriteName } from '../../particles/sprites';
import type { Shot } from '../shot';

/**
 * Only the starting size is given: scatter shrinks its pieces to 40 percent of it, starburst to
 * 60. starburst also ignores gravity, lift and spin.
 */
export interface Burst {
  readonly sprite: SpriteName;
  readonly from: Tone;
  readonly to: Tone;
  readonly speed: number;
  readonly life: number;
  readonly size: number;
  readonly solid?: boolean;
  readonly gravity?: number;
  readonly lift?: number;
  readonly spin?: number;
}

/** A dark band under a streak. */
export function underTrail(shot: Shot, length: number, width: number, color: Tone, alpha: number): void {
  // Set back by half its length, the band reaches from the shot to its tail. Stretch turns the
  // size back into the wanted length: length 120 and width 20 give size 52 and, at a flightFit of
  // 1, a stretch of about 2.3. Width must not be zero.
  shot
    .sprite('trace_04', -length / 2)
    .height(shot.height - 1)
    .solid()
    .size(2.6 * width)
    .tint(color)
    .alpha(alpha)
    .toward(shot.heading, 8)
    .stretch(length / (2.6 * width * shot.flightFit))
    .go();
}

/** As many of `count` pieces as the budget grants, thrown up in any direction. */
export function scatter(
  shot: Shot,
  count: number,
  { sprite, from, to, speed, life, size, solid = false, gravity = 0, lift = 60, spin = 0 }: Burst,
): void {
  const { vfx } = shot;
  // The flag lives on the shared vfx, so its earlier value is put back after the loop rather than
  // plain false, which would clear it for a caller that had set it.
  const inFlight = vfx.litter;
  vfx.litter = true;
  for (let left = vfx.emitter.grant(count); left > 0; left--)
    shot
      .at(sprite, 26)
      .solid(solid)
      .life(life)
      .size(size, 0.4 * size)
      .tint(from, to)
      .outward(speed)
      .rise(between(lift, 2 * lift), gravity)
      .drag(2)
      .tumble(spin / 2)
      .go();
  vfx.litter = inFlight;
}

/** Exactly `count` darts, evenly all round. */
export function starburst(
  shot: Shot,
  count: number,
  { sprite, from, to, speed, life, size, solid = false }: Burst,
  first = anyAngle(),
): void {
  // Angles are split by count itself: four darts from 0.78 leave at about 0.78, 2.35, 3.92 and
  // 5.49. A count of zero draws nothing.
  for (let dart = 0; dart < count; dart++)
    shot
      .at(sprite, 24)
      .solid(solid)
      .life(life)
      .size(size, 0.6 * size)
      .tint(from, to)
      .toward(first + (dart / count) * TAU, speed)
      .stretch(3)
      .drag(3.5)
      .go();
}
