// What is being placed, whether it may stand there, and the two ways out.
import { t } from '../../../game/core/texts';
import { cancelPlacing, commitPlacing, refusalText } from '../build/placement';
import type { Placing } from '../map/state';
import { type Board, box } from './board';

const COLOURS = { waits: '#b9dcd8', fits: '#86efac', fails: '#ff9d9d' };

export function drawPlacingBar(board: Board, placing: Placing): void {
  const { unit: u, width, height, edges } = board;
  const { what, label: name, spot, isValid } = placing;
  const isMove = what.kind === 'moved';
  const barWidth = Math.min(width - 24 * u, 340 * u);
  // Clears what stands above: on a wide screen the way back ends at 50 units, on a tall one the
  // wallet ends at 90.
  const top = edges.top + (width > height ? 50 : 96) * u;
  const bar = box((width - barWidth) / 2, top, barWidth, 52 * u);
  board.panel(bar);
  const title = isMove ? t('sanctuary.place.move', { name }) : t('sanctuary.place.place', { name });
  board.title(title, { x: width / 2, y: top + 17 * u }, 15, 'center', barWidth - 20 * u);
  // The state picks both the hint and its colour, so hints and COLOURS need the same keys. Without
  // a spot isValid does not count.
  const state = spot ? (isValid ? 'fits' : 'fails') : 'waits';
  // Functions, so that refusalText, which asks for the objection again, runs only in the failing
  // state.
  const hints = {
    waits: () => t('sanctuary.place.drag'),
    fits: () => (isMove ? t('sanctuary.place.ok-move') : t('sanctuary.place.ok-place')),
    fails: () => refusalText(placing),
  };
  const at = { x: width / 2, y: top + 37 * u };
  board.text(hints[state](), at, { colour: COLOURS[state], align: 'center', room: barWidth - 20 * u });

  const y = height - (18 + 44) * u - edges.bottom;
  board.button(
    box(width / 2 - 135 * u, y, 130 * u, 44 * u),
    t('sanctuary.place.cancel'),
    'plain',
    cancelPlacing,
  );
  const label = isMove ? t('sanctuary.place.btn-move') : t('sanctuary.place.btn-place');
  // Looks switched off when the spot does not fit but can still be pressed; commitPlacing then
  // does nothing.
  board.button(
    box(width / 2 + 5 * u, y, 130 * u, 44 * u),
    label,
    state === 'fits' ? 'next' : 'off',
    commitPlacing,
  );
}
