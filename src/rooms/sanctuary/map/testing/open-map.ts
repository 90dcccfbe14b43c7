// The map as if it were open on a phone held sideways, without its drawing and its clockwork.
import { Lifetime } from '../../../../base/platform/lifetime';
import { S } from '../../../../base/save';
import { headquarters } from '../../../../game/meta/sanctuary/placement';
import { facilitiesOf } from '../../../../game/meta/sanctuary/records';
import { centerOn, updatePanBounds, zoomLimits } from '../camera';
import { type MapState, setMapState } from '../state';

const [WIDTH, HEIGHT] = [844, 390];

/** The HQ is in the middle. End `lifetime` after the test. */
export function openMapForTest(): MapState {
  const canvas = document.body.appendChild(document.createElement('canvas'));
  const limits = zoomLimits(WIDTH, HEIGHT);
  const map: MapState = {
    outer: document.body,
    canvas,
    context: Object.create(null),
    lifetime: new Lifetime('test'),
    width: WIDTH,
    height: HEIGHT,
    pixelRatio: 1,
    scale: limits.home,
    offsetX: 0,
    offsetY: 0,
    limits,
    pan: { minX: 0, maxX: 0, minY: 0, maxY: 0 },
    walkers: [],
    selected: null,
    placing: null,
    draggedWorker: null,
    flight: null,
    time: 0,
    tutorialStep: -1,
    isDrawnIn3d: false,
    isWaitingFor3d: false,
    frame: 0,
  };
  updatePanBounds(map);
  centerOn(map, headquarters(facilitiesOf(S)) ?? { x: 0, y: 0 });
  setMapState(map);
  map.lifetime.add(() => {
    canvas.remove();
    setMapState(null);
  });
  return map;
}
