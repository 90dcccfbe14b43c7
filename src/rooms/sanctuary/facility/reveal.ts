// Moves the map so that a facility stays in sight beside its sheet, or above it.

import { S } from '../../../base/save';
import { setFields } from '../../../game/core/records';
import { facilityOf } from '../../../game/meta/sanctuary/records';
import { flyTo } from '../map/camera';
import { mapState, toScreen, wakeMap } from '../map/state';

const SIDE_PANEL_SHARE = 0.8;
const BELOW_MIDDLE = 0.08;
const ROOM_FOR_CONTROLS = 48;
/** In map units: this near, nothing moves. */
const NEAR = 60;
const FLIGHT_SECONDS = 0.45;

export function revealBeside(facilityId: number, panel: HTMLElement | null): void {
  const map = mapState();
  const facility = facilityOf(S, facilityId);
  if (!map || !facility || !panel || map.flight) return;
  // Where it will stand: it is still sliding in.
  const { offsetLeft: left, offsetTop: top, offsetWidth: width } = panel;
  const isBeside = width < SIDE_PANEL_SHARE * map.width;
  const target = isBeside
    ? { x: left / 2, y: map.height * (0.5 + BELOW_MIDDLE) }
    : { x: map.width / 2, y: (top + ROOM_FOR_CONTROLS) / 2 };
  const shown = toScreen(map, facility);
  const near = NEAR * map.scale;
  if (Math.abs(shown.x - target.x) < near && Math.abs(shown.y - target.y) < near) return;
  const center = {
    x: facility.x + (map.width / 2 - target.x) / map.scale,
    y: facility.y + (map.height / 2 - target.y) / map.scale,
  };
  flyTo(map, center, map.scale);
  setFields(map.flight ?? {}, { seconds: FLIGHT_SECONDS });
  wakeMap();
}
