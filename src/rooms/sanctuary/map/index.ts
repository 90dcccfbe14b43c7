// The sanctuary's map: a screen that is one canvas, with the 3D view behind it and the given layers on top.
import './map.css';
import { html } from '../../../base/ui/html';
import type { Screen, Visit } from '../../../base/ui/navigation/types';
import { t } from '../../../game/core/texts';
import { arrive } from './arrival';
import type { Arrival, MapParts } from './layers';
import { openMap } from './open';
import { mapState, wakeMap } from './state';

export * from './camera';
export type { MapLayer } from './layers';
export { placeAt } from './placing';
export * from './state';
export { VIEW_EFFECTS } from './view3d';

export function sanctuaryMap(parts: MapParts): Screen {
  const arrivals = new WeakMap<Visit<undefined>, Arrival>();
  return {
    enter(visit) {
      arrivals.set(visit, arrive());
    },
    render: () => html`<div class="sanctuary-map">
      <canvas class="sanctuary-canvas" tabindex="0" role="application" aria-label=${t('sanctuary.title')}></canvas>
      ${parts.controls?.()}
    </div>`,
    afterRender(visit) {
      const arrival = arrivals.get(visit);
      // The canvas outlives every later drawing of the screen.
      if (!arrivals.delete(visit) || !arrival) return;
      openMap(visit.root, visit.lifetime, parts, arrival);
    },
    back() {
      const map = mapState();
      if (map?.placing) map.placing = null;
      else if (map && map.selected !== null) map.selected = null;
      else parts.doors.leave();
      wakeMap();
    },
  };
}
