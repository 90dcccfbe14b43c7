// The controls over the map. What they show is read for every frame, and drawn only when it differs.
import './controls.css';
import '../common/chips.css';
import { S } from '../../../base/save';
import { renderInto } from '../../../base/ui/html';
import { classes } from '../../../base/ui/page';
import { onRender } from '../../../base/ui/redraw';
import { headquarters } from '../../../game/meta/sanctuary/placement';
import { facilitiesOf } from '../../../game/meta/sanctuary/records';
import { takeWaitingPlacement } from '../build/placement';
import { closeFacilitySheet, keepFacilityInSight, openSheetId, openSheetOnMap } from '../facility/sheet';
import { focusIsland, isOverview } from '../map/camera';
import type { MapLayer } from '../map/layers';
import type { MapState } from '../map/state';
import { advanceTutorial } from '../map/tutorial-step';
import { readFacts } from './facts';
import { controlsHTML } from './layout';
import { isTaught, placeRing } from './tutorial';

/**
 * This paces the reading of `facts`. The comparison with `shown` in `update` still runs for every
 * frame, on the last facts read.
 */
const READ_EVERY_MS = 1000;

export function mapControls(): MapLayer {
  let element: HTMLElement | undefined;
  let facts = readFacts();
  let shown = '';

  // Does nothing before `opened` has set `element`, so a redraw that comes early is harmless.
  function draw(map: MapState): void {
    if (!element) return;
    element.className = classes(
      'sc',
      map.selected !== null && 'is-beside-sheet',
      isTaught(map) && 'is-taught',
    );
    renderInto(element, controlsHTML(map, facts));
  }

  return {
    opened(map) {
      const root = map.outer.appendChild(document.createElement('div'));
      element = root;
      // No signature is ever an empty string, so the first `update` after opening is certain to
      // draw.
      shown = '';
      const readAgain = () => {
        facts = readFacts();
      };
      readAgain();
      map.lifetime.every(READ_EVERY_MS, readAgain);
      map.lifetime.add(
        onRender(() => {
          // A general redraw can follow a change that the signature doesn't cover, so this draws
          // without comparing. The facts are read first, or the new markup would show figures up
          // to a second old.
          readAgain();
          draw(map);
        }),
      );
      map.lifetime.add(() => {
        closeFacilitySheet();
        renderInto(root, null);
        root.remove();
      });
      takeWaitingPlacement(map);
    },
    resized: keepFacilityInSight,

    update(map) {
      // Goes before the signature: opening the headquarters' sheet can move the tutorial on, and
      // the new step has to be in what is compared.
      followSelection(map);
      // Whatever `controlsHTML` shows has to have a part in this, or a change to it stays unseen
      // until something else differs.
      const signature = JSON.stringify([signatureOf(map), facts]);
      if (signature !== shown) draw(map);
      shown = signature;
      // Comes after the drawing, because the ring is part of the markup that `draw` renders.
      if (element && isTaught(map)) placeRing(map, element);
    },
  };
}

/**
 * Holds only what is cheap enough to ask for in every frame. The tutorial's step counts only while
 * the guide is showing.
 */
function signatureOf(map: MapState) {
  const { selected, placing } = map;
  return [
    selected,
    placing?.spot,
    placing?.isValid,
    isTaught(map) && map.tutorialStep,
    focusIsland(map),
    isOverview(map),
    S.coins,
    S.dna,
  ];
}

/** A tap on a facility selects it, and its sheet follows. */
function followSelection(map: MapState): void {
  const shown = openSheetId();
  // The selection leads and the sheet follows: whatever sets `map.selected` to null closes an open
  // sheet at the next frame.
  if (map.selected === null) {
    if (shown !== undefined) closeFacilitySheet();
  } else if (map.selected !== shown) {
    const isHeadquarters = headquarters(facilitiesOf(S))?.id === map.selected;
    openSheetOnMap(map.selected);
    if (isHeadquarters) advanceTutorial(map, 1);
  }
}
