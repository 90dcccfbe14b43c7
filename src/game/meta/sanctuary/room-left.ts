// How much room a building leaves for those that are still to come.
import { cheapest, distance, overlapArea, type Point, type Rect, shifted } from './shapes';

interface StillToCome {
  shape: Rect;
  /** Where it could stand if the new building were not there. */
  spots: readonly Point[];
}

/** Gives, for a site of the new building, how many of the others find room beside it, in their order. */
export function roomCounter(building: Rect, others: readonly StillToCome[]): (site: Point) => number {
  return (site) => {
    const taken = [shifted(building, site)];
    for (const { shape, spots } of others) {
      const free = spots.filter((spot) =>
        taken.every((rect) => overlapArea(shifted(shape, spot), rect) === 0),
      );
      const nearest = cheapest(free, (spot) => distance(spot, site));
      if (!nearest) break;
      taken.push(shifted(shape, nearest));
    }
    return taken.length - 1;
  };
}
