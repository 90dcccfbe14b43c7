// All controls of the map on its own canvas, for when page elements over it are switched off. Loaded only then.

import { mvNow } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { setFields } from '../../../game/core/records';
import { facilityOf } from '../../../game/meta/sanctuary/records';
import type { Point } from '../../../game/meta/sanctuary/shapes';
import { takeWaitingPlacement } from '../build/placement';
import { readFacts } from '../controls/facts';
import { toggleStreakTip } from '../controls/streak-tip';
import { isTaught } from '../controls/tutorial';
import { flyTo, screenUnit } from '../map/camera';
import type { MapLayer } from '../map/layers';
import type { MapState } from '../map/state';
import { Board, type Edges } from './board';
import { drawAtRest, drawWallet, drawWayBack } from './frame';
import { drawPlacingBar } from './placing-bar';
import { drawSheet } from './sheet';
import { drawTutorialCard } from './tutorial-card';

/**
 * Facts are read once a second and not for each frame, so what is drawn from them can lag by that
 * long.
 */
const READ_EVERY_MS = 1000;
const SHEET_SHARE = 0.5;
/** The map shows itself first. */
const TUTORIAL_FROM_FRAME = 5;

/**
 * Each frame builds a new board, and taps ask the last one drawn, so they hit what is on screen.
 * Before the first frame there is none, and no control is found.
 */
export function canvasControls(): MapLayer {
  let board: Board | undefined;
  let facts = readFacts();
  let edges: HTMLElement | undefined;
  let revealed: number | null = null;

  function openStreakTip(map: MapState, x: number, y: number): void {
    if (!edges) return;
    // The element that carries the device's padding also serves as the anchor of the tip. Moving
    // it does not disturb deviceEdges, which reads only the padding.
    setFields(edges.style, { left: `${x}px`, top: `${y}px` });
    toggleStreakTip(edges, map.lifetime);
  }

  return {
    opened(map) {
      edges = map.outer.appendChild(document.createElement('i'));
      edges.className = 'sanctuary-edges';
      map.lifetime.every(READ_EVERY_MS, () => {
        facts = readFacts();
      });
      takeWaitingPlacement(map);
    },

    update(map) {
      // Acts only when the selection changes, so the camera flies once and can then be moved
      // freely. Null is noted as well, so choosing the same facility again after closing shows it
      // again.
      if (map.selected === revealed) return;
      revealed = map.selected;
      const facility = revealed === null ? undefined : facilityOf(S, revealed);
      if (facility) showBesideSheet(map, facility);
    },

    drawScreen(map, pen) {
      board = new Board(pen, screenUnit(map), map.width, map.height, deviceEdges(edges), map.time);
      const isAtRest = map.selected === null && !map.placing;
      drawWallet(board, map.selected !== null);
      if (isAtRest) drawAtRest(board, map, facts, (x, y) => openStreakTip(map, x, y));
      if (map.placing) drawPlacingBar(board, map.placing);
      drawWayBack(board);
      drawSheet(board, map, mvNow());
      // Drawn last, because the topmost control is the one added last.
      if (isAtRest && isTaught(map) && map.frame > TUTORIAL_FROM_FRAME) drawTutorialCard(board, map);
    },

    controlAt: (_map, point) => board?.controlAt(point),
  };
}

/** In the middle of what the sheet leaves free. */
function showBesideSheet(map: MapState, { x, y }: Point): void {
  const { width, height, scale } = map;
  const isWide = width > height;
  // Aiming the camera half the sheet's size past the facility puts it in the middle of the free
  // half. With a width of 1000 and a scale of 2, aside is 125 on the map or 250 pixels, so the
  // facility appears 250 pixels from the left.
  const aside = isWide ? (SHEET_SHARE * width) / 2 / scale : 0;
  flyTo(map, { x: x + aside, y: isWide ? y : y + (SHEET_SHARE * height) / 2 / scale }, scale);
}

/** An element whose padding is the device's own edges. */
function deviceEdges(element: HTMLElement | undefined): Edges {
  if (!element) return { top: 0, bottom: 0, left: 0 };
  const { paddingTop, paddingBottom, paddingLeft } = getComputedStyle(element);
  const [top, bottom, left] = [paddingTop, paddingBottom, paddingLeft].map(
    (edge) => Number.parseFloat(edge) || 0,
  );
  return { top, bottom, left };
}
