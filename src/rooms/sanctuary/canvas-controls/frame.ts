// The buttons round the map, drawn on its canvas: the way back, the streak, the wallet, the overview and what to build.
import { S } from '../../../base/save';
import { fmtCurrency } from '../../../base/ui/format';
import { go } from '../../../base/ui/navigation';
import { fmtPercent, t } from '../../../game/core/texts';
import { islandPrice, isOwned } from '../../../game/meta/sanctuary/islands';
import { headquarters } from '../../../game/meta/sanctuary/placement';
import { openBuildMenu } from '../build/menu';
import { canAfford } from '../common/figures';
import { type Facts, FEWEST_TO_COLLECT } from '../controls/facts';
import { collectEverything } from '../effects/collecting';
import { openIslandInfo } from '../islands/info';
import { offerIsland } from '../islands/purchase';
import { focusIsland, isOverview, toggleOverview } from '../map/camera';
import type { MapState } from '../map/state';
import { type Board, box } from './board';

const SIDE = 40;
const GAP = 10;
/**
 * In units: three slots of 66 and a margin of 6 at each end make a plate 210 wide.
 */
const WALLET = { slot: 66, height: 30, currencies: ['coins', 'gems', 'dna'] } as const;
const GLASS = 'rgba(14,48,62,0.85)';

/** Also shown beside an open sheet. */
export function drawWayBack(board: Board): void {
  const { unit: u, edges } = board;
  const room = box(GAP * u + edges.left, GAP * u + edges.top, SIDE * u, SIDE * u);
  board.button(room, '‹', 'calm', () => go('sanctuary'));
}

/** Beside an open sheet it moves to what the sheet leaves free. */
export function drawWallet(board: Board, isBesideSheet: boolean): void {
  const { unit: u, width, height, edges } = board;
  const roomWidth = (WALLET.slot * WALLET.currencies.length + 12) * u;
  const isWide = width > height;
  // Beside a sheet it starts 60 units from the left edge, just right of the way back. A tall
  // screen ignores this and keeps the wallet at its right edge.
  const middle = isBesideSheet ? edges.left + (2 * GAP + SIDE) * u : (width - roomWidth) / 2;
  const x = isWide ? middle : width - GAP * u - roomWidth;
  // On a wide screen the plate, 30 high, starts at 15 and so shares its middle line, 30 units
  // down, with the 40-unit button that starts at 10. On a tall one it starts at 60, a row below.
  const y = edges.top + (isWide ? GAP + 5 : 2 * GAP + SIDE) * u;
  board.plate(box(x, y, roomWidth, WALLET.height * u), GLASS, WALLET.height / 2);
  for (const [index, currency] of WALLET.currencies.entries()) {
    const at = { x: x + (6 + WALLET.slot * index) * u, y: y + (WALLET.height / 2) * u };
    board.withIcon(`assets/icons/currencies/${currency}.webp`, fmtCurrency(S[currency]), at, { size: 13 });
  }
}

export function drawAtRest(
  board: Board,
  map: MapState,
  facts: Facts,
  openStreakTip: (x: number, y: number) => void,
): void {
  drawStreak(board, facts, openStreakTip);
  const { unit: u, width, edges } = board;
  const side = SIDE * u;
  const y = GAP * u + edges.top;
  const infoX = width - GAP * u - side;
  board.button(box(infoX, y, side, side), 'i', 'calm', openIslandInfo);
  // The sign tells what a press does: plus leaves the overview, minus goes to it.
  board.button(box(infoX - GAP * u - side, y, side, side), isOverview(map) ? '+' : '−', 'calm', () =>
    toggleOverview(map, S.sancMap && headquarters(S.sancMap.facilities)),
  );
  drawBottom(board, map, facts);
}

function drawStreak(board: Board, { streak }: Facts, openTip: (x: number, y: number) => void): void {
  const { unit: u, width, height, edges } = board;
  const { day, percent } = streak;
  const label = day > 0 ? t('sanctuary.streak.day', { n: day }) : t('sanctuary.streak.label');
  const isWide = width > height;
  const x = edges.left + (isWide ? 2 * GAP + SIDE : GAP) * u;
  // Starts at 14 for its height of 32, which gives the same middle line as the wallet's.
  const y = edges.top + (isWide ? GAP + 4 : 2 * GAP + SIDE) * u;
  const room = box(x, y, (percent > 0 ? 104 : 74) * u, 32 * u);
  const middle = y + 16 * u;
  board.plate(room, day > 0 ? '#c2410c' : GLASS, 16);
  // The drawn width comes back, so the percentage starts 6 units after the label however long the
  // translation is.
  const textWidth = board.text(label, { x: x + 12 * u, y: middle }, { size: 14 });
  if (percent > 0)
    board.text(
      `+${fmtPercent(percent)}`,
      { x: x + 18 * u + textWidth, y: middle },
      { size: 12, colour: '#fde68a' },
    );
  // The whole plate can be pressed, and the tip opens at its lower left corner.
  board.area(room, () => openTip(room.x0, room.y1));
}

function drawBottom(board: Board, map: MapState, { stores }: Facts): void {
  const { unit: u, width, height, edges } = board;
  const bottom = height - 14 * u - edges.bottom;
  // Takes the width in units but y in pixels, as the lower edge of the button.
  const middle = (buttonWidth: number, y: number) =>
    box((width - buttonWidth * u) / 2, y - 46 * u, buttonWidth * u, 46 * u);
  if (stores >= FEWEST_TO_COLLECT) {
    const label = t('sanctuary.fx.collect-all', { n: stores });
    // Raised by 56 units, a button's 46 and a gap of 10, so it clears the button below. It comes
    // before the returns, so it also shows in the overview.
    board.button(middle(190, bottom - 56 * u), label, 'gain', () => collectEverything(map.canvas));
  }
  const island = focusIsland(map);
  if (isOverview(map) || !S.sancMap) return;
  if (island === 'earth' || isOwned(S.sancMap, island)) {
    board.button(middle(220, bottom), t('sanctuary.map.build-decorate'), 'next', openBuildMenu);
    return;
  }
  const price = islandPrice(S.sancMap);
  // Without a price there is nothing to offer, and the place stays empty.
  if (!price) return;
  const canPay = canAfford(price);
  const cost = `${fmtCurrency(price.coins)} · ${fmtCurrency(price.dna)} DNA`;
  // With too little in the wallet only the look changes; the press still reaches offerIsland.
  board.button(middle(260, bottom), `${t('sanctuary.world.unlock')}  ${cost}`, canPay ? 'next' : 'off', () =>
    offerIsland(island),
  );
}
