// A facility's sheet, drawn on the canvas: who works there, what it brings, and what comes next.
import { S } from '../../../base/save';
import { t } from '../../../game/core/texts';
import { isPortal, maxLevel, producing, slotsAt } from '../../../game/meta/sanctuary/catalogue';
import { facilityName } from '../../../game/meta/sanctuary/footprints';
import { facilityOf } from '../../../game/meta/sanctuary/records';
import type { Rect } from '../../../game/meta/sanctuary/shapes';
import { portalReady } from '../common/figures';
import { buildingPath } from '../common/looks';
import { facilityOutput } from '../common/outputs';
import { openPortal, portalName, portalNews } from '../common/portals';
import { type MapState, wakeMap } from '../map/state';
import { type Board, box } from './board';
import type { DrawnSheet } from './drawn-sheet';
import { drawFoot, footHeight } from './sheet-foot';
import { drawWorkerCard } from './worker-card';

/**
 * Lays out and paints the panel of the selected facility, all of it anew at each call. `drawSheet`
 * measures the panel, then passes one bundle of board, facility, time and `close` to the head, the
 * places and the foot, each with its own rectangle. A portal gets one button where other
 * facilities get worker cards. The selection in `map.selected` decides whether there is a sheet:
 * `close` sets it to null and wakes the map.
 */
const WIDEST = 400;
/**
 * Lengths in board units, as are those in `CARD`; they become canvas lengths only when multiplied
 * by `u`.
 */
const PAD = 12;
const HEAD = 54;
const CARD = { columns: 3, highest: 92, gap: 8 };

/** Beside the map on a wide screen, below it on a tall one. */
export function drawSheet(board: Board, map: MapState, now: number): void {
  // An id that no longer belongs to a facility ends like no selection: nothing is drawn.
  const facility = map.selected === null ? undefined : facilityOf(S, map.selected);
  if (!facility) return;
  const { unit: u, width, height, edges } = board;
  const isWide = width > height;
  // Four slots make two rows. The minimum of one keeps 100 units free where there are no slots,
  // which a portal's button of 56 and its line of news need.
  const rows = Math.max(1, Math.ceil(slotsAt(facility.type, facility.level) / CARD.columns));
  const foot = footHeight(facility, now) * u;
  // `foot` is scaled already and `edges.bottom` is added as it comes, so both stay outside the
  // multiplication.
  const wanted = (2 * PAD + HEAD + rows * (CARD.highest + CARD.gap)) * u + foot + edges.bottom;
  const sheetWidth = isWide ? Math.min(0.52 * width, WIDEST * u) : width;
  // On a tall screen the panel is as high as its content wants, up to the whole height; past that,
  // `drawPlaces` shrinks the cards.
  const sheetHeight = isWide ? height : Math.min(height, wanted);
  const room = box(width - sheetWidth, height - sheetHeight, sheetWidth, sheetHeight);
  board.panel(room);

  // Its height is zero because only the sides and the top matter here; the cards and the foot each
  // set their own `y1`.
  const inner = box(
    room.x0 + PAD * u,
    room.y0 + PAD * u + (isWide ? edges.top : 0),
    sheetWidth - 2 * PAD * u,
    0,
  );
  const close = () => {
    map.selected = null;
    wakeMap();
  };
  const sheet = { board, facility, now, close };
  drawHead(sheet, inner);
  // The cards get what the head and the foot leave. Two rows in an uncut panel on a tall screen
  // get 200 units, so each card comes out at 200 / 2 - 8 = 92, its full height.
  const cards = { ...inner, y0: inner.y0 + HEAD * u, y1: room.y1 - foot - edges.bottom - PAD * u };
  drawPlaces(sheet, cards);
  const footRoom = { ...inner, y0: cards.y1, y1: room.y1 - edges.bottom - PAD * u };
  drawFoot(sheet, footRoom);
}

function drawHead({ board, facility, now, close }: DrawnSheet, { x0, x1, y0 }: Rect): void {
  const { unit: u } = board;
  const { type, level } = facility;
  board.picture(buildingPath(type, level), box(x0, y0, 46 * u, 42 * u));
  const left = x0 + 54 * u;
  // Leaves 48 units on the right, so that a long name stays clear of the closing button, which is
  // 40 wide.
  const room = x1 - left - 48 * u;
  const isHighest = level >= maxLevel(type);
  const levelText = isHighest ? t('sanctuary.home.max') : t('prism.forge.lv', { n: level });
  board.title(`${facilityName(type)} · ${levelText}`, { x: left, y: y0 + 12 * u }, 18, 'left', room);
  const places = slotsAt(type, level);
  const working =
    places > 0
      ? `${t('sanctuary.home.working-count', { a: facility.assignedUids.length, b: places })} · `
      : '';
  const at = { x: left, y: y0 + 33 * u };
  board.text(working + facilityOutput(facility, now), at, { size: 12, colour: '#a7f3a0', room });
  board.button(box(x1 - 40 * u, y0, 40 * u, 40 * u), '×', 'plain', close);
}

function drawPlaces(sheet: DrawnSheet, room: Rect): void {
  const { unit: u } = sheet.board;
  const { type, level, assignedUids } = sheet.facility;
  if (isPortal(type)) {
    // Until the portal produces, this space stays empty, and the line in the head says that it is
    // under construction.
    if (producing(sheet.facility, sheet.now)) drawPortal(sheet, room);
    return;
  }
  const slots = slotsAt(type, level);
  const rows = Math.ceil(slots / CARD.columns);
  // Fewer slots than columns share the full width, so two cards are wider than three would be.
  const columns = Math.min(CARD.columns, slots);
  const gap = CARD.gap * u;
  const cardWidth = (room.x1 - room.x0 - (columns - 1) * gap) / columns;
  // Each row gives up one gap, the last one too. Without slots these divisions yield nothing
  // usable, but then the loop does not run.
  const cardHeight = Math.min(CARD.highest * u, (room.y1 - room.y0) / rows - gap);
  for (let slot = 0; slot < slots; slot++) {
    const x = room.x0 + (slot % columns) * (cardWidth + gap);
    const y = room.y0 + Math.floor(slot / columns) * (cardHeight + gap);
    // Past the last worker `at` gives undefined, which draws the place as free.
    drawWorkerCard(sheet, assignedUids.at(slot), box(x, y, cardWidth, cardHeight));
  }
}

function drawPortal({ board, facility, now, close }: DrawnSheet, { x0, x1, y0 }: Rect): void {
  const { unit: u } = board;
  const { type } = facility;
  const room = box(x0, y0, x1 - x0, 56 * u);
  // Clears the selection before the portal opens, so the sheet is not still selected behind it.
  board.button(room, portalName(type), 'next', () => {
    close();
    openPortal(type, 'sanctuarymap');
  });
  const n = portalReady(type, now);
  if (n === 0) return;
  const at = { x: (x0 + x1) / 2, y: room.y1 + 14 * u };
  board.text(portalNews(type, n), at, { align: 'center', colour: '#fde68a' });
}
