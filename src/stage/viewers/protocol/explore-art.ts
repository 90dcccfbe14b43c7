// What a walk's canvas and its 3D view must agree on: the tilt, the pictures and their sizes.
import type { Decoration, PickupKind } from '../../../game/meta/world/field';

/** From straight above. The view squashes the ground's y by its cosine, and so does the canvas over it. */
export const TILT = (38 * Math.PI) / 180;
/** World units after which the ground's picture repeats: more than a phone shows at once. */
export const GROUND_TILE = 1024;
export const PICKUP_SIZE: Readonly<Record<PickupKind, number>> = { chest: 78, gem: 48, coin: 34, dna: 36 };
/** The side of a picture in radii. */
export const SIDE_IN_RADII = { obstacle: 2.6, decoration: 1.9, creature: 4.4 };
/** Wild creatures are seen from afar, so they are drawn larger than they are. */
export const WILD_SIZE = 1.15;
/** Clutter is painted to fill its square. Drawn at full size it would pass for an obstacle. */
export const CLUTTER = { share: 0.55, opacity: 0.9 };

export const obstacleArt = (kind: string): string => `assets/terrain/obstacle/${kind}.webp`;
export const pickupArt = (kind: PickupKind): string => `assets/terrain/pickup/${kind}.webp`;

/** Empty for a place without clutter. */
export function decorationArt(clutter: readonly string[], { seed }: Decoration): string {
  return clutter.length > 0 ? obstacleArt(clutter[seed % clutter.length]) : '';
}

export function decorationTurn(seed: number): number {
  return (((seed * 0.618) % 1) - 0.5) * 0.5;
}

/** The opacity of what glows and fades in place. */
export function pulseAt(seconds: number, x: number, y: number): number {
  return 0.72 + 0.28 * Math.sin(2.8 * seconds + 0.004 * (x + y));
}
