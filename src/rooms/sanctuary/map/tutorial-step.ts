// How far the first visit's tutorial has come. Each step ends once, by its card or by doing what it asks.
import { commit } from '../../../base/save';
import { type MapState, wakeMap } from './state';

export const LAST_STEP = 6;
const OVER = -1;

/** Does nothing unless the tutorial stands at `step`. */
export function advanceTutorial(map: MapState, step: number): void {
  if (map.tutorialStep !== step) return;
  map.tutorialStep = step < LAST_STEP ? step + 1 : OVER;
  commit(({ sancMap }) => {
    if (sancMap) sancMap.tutStep = map.tutorialStep;
    return { ok: true };
  });
  wakeMap();
}
