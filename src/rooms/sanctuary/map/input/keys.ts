// The map without a pointer: the arrows look around, or move what is being placed; plus and minus zoom; Enter taps
// what lies in the middle, where a ring shows.
import { own } from '../../../../game/core/own';
import type { Point } from '../../../../game/meta/sanctuary/shapes';
import { panTo } from '../camera';
import type { MapParts } from '../layers';
import { placeAt } from '../placing';
import { type MapState, wakeMap } from '../state';
import { anchorAt, zoomAround } from '../view3d/stands';
import { tapAt } from './taps';

const ARROWS: Record<string, Point> = {
  ArrowUp: { x: 0, y: -1 },
  ArrowDown: { x: 0, y: 1 },
  ArrowLeft: { x: -1, y: 0 },
  ArrowRight: { x: 1, y: 0 },
};
/**
 * Plus shares its key with the equals sign on many keyboards, so both zoom in without Shift. In
 * and out are inverse factors: one press of each leads back to the same scale, unless a zoom limit
 * lies between.
 */
const ZOOMS: Record<string, number> = { '+': 1.2, '=': 1.2, '-': 1 / 1.2 };
const PAN_PX = 60;
const PLACE_UNITS = 20;

export function listenToKeys(map: MapState, parts: MapParts): void {
  map.lifetime.listen(map.canvas, 'keydown', (event) => {
    if (event.ctrlKey || event.metaKey || event.altKey) return;
    // Keys that mean nothing here keep their default in the browser.
    if (!answer(map, parts, event.key)) return;
    event.preventDefault();
    map.flight = null;
    wakeMap();
  });
}

function middleOf({ width, height }: Pick<MapState, 'width' | 'height'>): Point {
  return { x: width / 2, y: height / 2 };
}

/**
 * Tells whether the key belongs to the map. While something is placed but has no spot yet, the
 * arrows still pan. Panning subtracts: ArrowRight lowers offsetX by 60, so the land slides left.
 */
function answer(map: MapState, parts: MapParts, key: string): boolean {
  const arrow = own(ARROWS, key);
  const zoom = own(ZOOMS, key);
  const spot = map.placing?.spot;
  // In map units: from x 100, ArrowRight leads to 120 at any zoom.
  if (arrow && spot) placeAt(map, { x: spot.x + arrow.x * PLACE_UNITS, y: spot.y + arrow.y * PLACE_UNITS });
  else if (arrow) panTo(map, map.offsetX - arrow.x * PAN_PX, map.offsetY - arrow.y * PAN_PX);
  else if (zoom) zoomAround(map, map.scale * zoom, anchorAt(map, middleOf(map)), middleOf(map));
  else if (key === 'Enter' && !map.placing) tapAt(map, parts, middleOf(map), undefined);
  return Boolean(arrow || zoom || key === 'Enter');
}
