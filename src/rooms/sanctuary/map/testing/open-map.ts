// The map as if it were open on a phone held sideways, without its drawing and its clockwork.
import { Lifetime } from '../../../../base/platform/lifetime';
import { S } from '../../../../base/save';
import { setFields } from '../../../../game/core/records';
import { headquarters } from '../../../../game/meta/sanctuary/placement';
import { facilitiesOf } from '../../../../game/meta/sanctuary/records';
import { centerOn, updatePanBounds, zoomLimits } from '../camera';
import { blankMap, type MapState, setMapState } from '../state';

const [WIDTH, HEIGHT] = [844, 390];

/** The HQ is in the middle. End `lifetime` after the test. */
export function openMapForTest(): MapState {
  const canvas = document.body.appendChild(document.createElement('canvas'));
  const lifetime = new Lifetime('test');
  const map = blankMap({ outer: document.body, canvas, context: Object.create(null), lifetime });
  const limits = zoomLimits(WIDTH, HEIGHT);
  setFields(map, { width: WIDTH, height: HEIGHT, limits, scale: limits.home });
  updatePanBounds(map);
  centerOn(map, headquarters(facilitiesOf(S)) ?? { x: 0, y: 0 });
  setMapState(map);
  map.lifetime.add(() => {
    canvas.remove();
    setMapState(null);
  });
  return map;
}
