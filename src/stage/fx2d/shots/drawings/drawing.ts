import type { ShotBrush } from '../brush';

export interface ShotDrawing {
  /** How fast it turns, in radians a second. */
  spin?: number;
  /** It sparkles like that other shot. */
  sparkle?: string;
  draw(brush: ShotBrush): void;
}

export type DrawingTable = Readonly<Record<string, ShotDrawing>>;
