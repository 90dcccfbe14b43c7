// How the sanctuary's view grows taller on an upright screen. The map that lies over it must reckon alike.

/** Seen from any higher, the islands would lose their cliffs. */
const MOST_LIFT = 1.3;

/** A stretch comes from looking down more steeply, and what that cannot give from drawing everything `taller`. */
export function splitStretch(stretch: number): { lift: number; taller: number } {
  const lift = Math.min(stretch, MOST_LIFT);
  return { lift, taller: stretch / lift };
}
