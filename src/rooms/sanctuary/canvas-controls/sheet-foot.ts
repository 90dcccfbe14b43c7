// The foot of the drawn sheet: the work under way, the next level and its price, or that there is none.
import { S } from '../../../base/save';
import { fmtCurrency } from '../../../base/ui/format';
import { toast } from '../../../base/ui/overlays';
import { clamp01 } from '../../../game/core/numbers';
import { t } from '../../../game/core/texts';
import {
  type Cost,
  constructMsLeft,
  constructTotalMs,
  costFor,
  isPortal,
} from '../../../game/meta/sanctuary/catalogue';
import { facilitySkipCost } from '../../../game/meta/sanctuary/construction';
import type { Rect } from '../../../game/meta/sanctuary/shapes';
import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import { finishNow, startUpgrade } from '../actions';
import { canAfford, lackingFor } from '../common/figures';
import { upgradeGains } from '../common/gains';
import { countdownText, roughTime } from '../common/times';
import { perks, shortfallText } from '../facility/footer';
import { type Board, box } from './board';
import type { DrawnSheet } from './drawn-sheet';

/**
 * Heights in units, shared by footHeight and the drawing functions, so a change moves both.
 */
const LINE = 18;
const BUTTON = 40;
const TITLE = 24;

/** In units. */
export function footHeight(facility: Facility, now: number): number {
  const { type, level } = facility;
  // The cases and their order must match drawFoot, or the height would not fit what is drawn. Work
  // takes three lines and a button: 24 + 54 + 40 + 8 = 126.
  if (constructMsLeft(facility, now) > 0) return TITLE + 3 * LINE + BUTTON + 8;
  if (!costFor(type, level)) return TITLE + highestLines(type, level).length * LINE;
  // One line more than the gains, for the price. Two gains give 24 + 3 × 18 + 40 + 8 = 126.
  return TITLE + (upgradeGains(facility, now).length + 1) * LINE + BUTTON + 8;
}

export function drawFoot(sheet: DrawnSheet, room: Rect): void {
  const { facility, now } = sheet;
  const cost = costFor(facility.type, facility.level);
  // Asked first, since a facility being upgraded can still have a price for its level, and that
  // must not be offered meanwhile.
  if (constructMsLeft(facility, now) > 0) drawWork(sheet, room);
  else if (cost) drawNextLevel(sheet, cost, room);
  else drawHighest(sheet, room);
}

/**
 * Used for the height and for the drawing, so both count the same lines. A portal gets its perks
 * without the extra first line.
 */
function highestLines(type: string, level: number): string[] {
  return isPortal(type) ? perks(type, level) : [t('sanctuary.sheet.all-perks'), ...perks(type, level)];
}

function drawHighest({ board, facility }: DrawnSheet, { x0, x1, y0 }: Rect): void {
  board.title(t('sanctuary.sheet.max-level'), { x: x0, y: y0 + 12 * board.unit }, 15, 'left', x1 - x0);
  drawLines(board, highestLines(facility.type, facility.level), { x0, x1, y0 });
}

/** Under the title. */
function drawLines(board: Board, lines: readonly string[], { x0, x1, y0 }: Omit<Rect, 'y1'>): void {
  for (const [index, line] of lines.entries()) {
    // Texts are centred on their height, so each sits half a line down: the first at 33 units, the
    // second at 51.
    const at = { x: x0, y: y0 + (TITLE + (index + 0.5) * LINE) * board.unit };
    board.text(line, at, { size: 12, colour: '#a7f3a0', room: x1 - x0 });
  }
}

function drawWork({ board, facility, now }: DrawnSheet, { x0, x1, y0, y1 }: Rect): void {
  const { unit: u } = board;
  const left = constructMsLeft(facility, now);
  const share = clamp01(1 - left / constructTotalMs(facility));
  const title = facility.upgrading
    ? t('sanctuary.sheet.upgrading-to', { n: facility.level + 1 })
    : t('sanctuary.sheet.under-construction');
  board.title(title, { x: x0, y: y0 + 12 * u }, 15, 'left', x1 - x0);
  const y = y0 + (TITLE + LINE / 2) * u;
  // Rounded down, so that 99.6 percent reads 99 and not 100 while time is left.
  board.text(t('sanctuary.sheet.done', { n: Math.floor(share * 100) }), { x: x0, y });
  board.text(t('sanctuary.sheet.left', { time: countdownText(left) }), { x: x1, y }, { align: 'right' });
  const bar = y + LINE * 0.6 * u;
  board.plate(box(x0, bar, x1 - x0, 9 * u), '#0f3444', 4);
  // Never narrower than its height of 9 units, so the rounded ends keep their shape. On a bar of
  // 300 units, 1 percent would be only 3.
  board.plate(box(x0, bar, Math.max(9 * u, share * (x1 - x0)), 9 * u), '#ffb21e', 4);
  const note = facility.upgrading
    ? t('sanctuary.sheet.still-producing', { n: facility.level })
    : t('sanctuary.sheet.starts-when-built');
  board.text(note, { x: x0, y: bar + 20 * u }, { size: 12, room: x1 - x0 });
  const price = facilitySkipCost(facility, now);
  const label = `${t('sanctuary.sheet.finish')} · ${price}`;
  const button = box(x0, y1 - BUTTON * u, x1 - x0, BUTTON * u);
  board.button(button, label, S.gems >= price ? 'next' : 'off', () => finishNow(facility.id));
  // After the button, which would otherwise cover it; 8 units above and below centre its 24 in the
  // height of 40.
  board.picture('assets/icons/currencies/gems.webp', box(x0 + 8 * u, button.y0 + 8 * u, 24 * u, 24 * u));
}

function drawNextLevel(
  { board, facility, now, close }: DrawnSheet,
  cost: Cost,
  { x0, x1, y0, y1 }: Rect,
): void {
  const { unit: u } = board;
  const lacking = lackingFor(cost);
  const canPay = canAfford(cost);
  board.title(t('sanctuary.sheet.next-level', { n: facility.level + 1 }), { x: x0, y: y0 + 12 * u }, 15);
  const gains = upgradeGains(facility, now);
  drawLines(board, gains, { x0, x1, y0 });
  const y = y0 + (TITLE + (gains.length + 0.5) * LINE) * u;
  let x = x0;
  for (const currency of ['coins', 'dna'] as const) {
    const colour = lacking[currency] > 0 ? '#fca5a5' : '#fde68a';
    const path = `assets/icons/currencies/${currency}.webp`;
    // x moves on only past a price that is drawn, so a currency that costs nothing leaves no gap
    // and the time follows the last price.
    if (cost[currency] > 0)
      x = board.withIcon(path, fmtCurrency(cost[currency]), { x, y }, { colour }) + 14 * u;
  }
  board.text(roughTime(cost.ms), { x, y });
  // When something is lacking, the sheet stays open and a toast tells the shortfall. It closes
  // only after startUpgrade reports success.
  const upgrade = () => {
    if (!canPay) toast(shortfallText(lacking));
    else if (startUpgrade(facility.id)) close();
  };
  const button = box(x0, y1 - BUTTON * u, x1 - x0, BUTTON * u);
  board.button(button, t('sanctuary.sheet.upgrade'), canPay ? 'next' : 'off', upgrade);
}
