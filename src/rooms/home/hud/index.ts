// In landscape the lobby's top bar is one measured row, from the trainer card to the edge of PLAY.
// The sizes go to the style sheet as variables; in portrait they are taken back and the bar flows.
import { fontSizeOf } from '../../../base/ui/feel/fit-labels';
import { byId, findAll, rootHasClass } from '../../../base/ui/page';
import { funFlags } from '../../../game/core/flags';
import { type FittedLine, fitFonts, writeSizes } from './fit-fonts';
import { type FontRange, rowSizes } from './row-sizes';

/**
 * Measures the space of the top bar, has rowSizes divide it, writes the result to the lobby as
 * --lob-* variables and then fits the lines of text. layOutTopRow is the way in and does nothing
 * while the lobby or the trainer card is absent. Measuring on each call would be costly, so the
 * last signature and line elements are remembered and an unchanged row can be skipped. All sizes
 * are worked out before zoom and multiplied by it on the way out.
 */
type Row = ReturnType<typeof rowSizes>;

const LINES = {
  amount: '#duelCurr .mvsh-wal > b',
  rank: '.tcard .xptxt',
  name: '.tcard .tname',
  roadTitle: '.lob-road-title',
  roadCount: '.lob-road-count',
};
const SMALLEST_NAME = 10;
const COMPACT_PASS_BELOW = 84;
/** On a desktop the row grows with the rest of the look once 1rem is more than this many pixels. */
const ROW_REM = 12;

/**
 * The elements are kept beside the text because a new render can bring the same words in fresh
 * elements that have no fitted size yet.
 */
let last: { text: string; nodes: Element[] } | undefined;

export function layOutTopRow(): void {
  const lobby = byId('lobby');
  const card = lobby?.querySelector<HTMLElement>('.tcard');
  if (!lobby || !card) return;
  const lines = findAll(Object.values(LINES).join(), lobby);
  if (innerHeight > innerWidth) {
    lobby.classList.remove('lob-hud-row', 'lob-hud-sm');
    for (const line of lines) line.style.fontSize = '';
    // The inline font sizes are gone now, so the next landscape call has to measure again even if
    // nothing else has changed.
    last = undefined;
    return;
  }
  const text = signatureOf(lines);
  // Comparing by index is enough: a line that was added or removed also changes the signature,
  // which holds one text per line.
  const unchanged = last?.text === text && lines.every((line, index) => line === last?.nodes[index]);
  if (unchanged && funFlags.on('lobbyHudCache')) return;
  // Remembered only after a real measurement. While the card has no width, the next call tries
  // again.
  if (measureRow(lobby, card)) last = { text, nodes: lines };
}

/**
 * Holds what can move the row without touching its elements: window size, root classes, tablet
 * scale and the fonts' loading state, since a late font changes text widths. PLAY is in it because
 * its right edge bounds the row.
 */
function signatureOf(lines: HTMLElement[]): string {
  const play = byId('onlineBtn');
  const page = [innerWidth, innerHeight, document.documentElement.className, document.fonts?.status];
  const texts = lines.map((line) => line.textContent);
  return [...page, tabletScale(), play?.className, play?.textContent, ...texts].join('\u0001');
}

function measureRow(lobby: HTMLElement, card: HTMLElement): boolean {
  const { left, width } = card.getBoundingClientRect();
  if (!width) return false;
  const play = byId('onlineBtn')?.getBoundingClientRect();
  // The row ends 4 pixels past PLAY but at least 2 before the window's edge: with a window of 800
  // and PLAY ending at 797.6, 802 is cut to 798. Without a visible PLAY it stops 10 pixels short
  // of the edge.
  const right = play?.width ? Math.min(innerWidth - 2, Math.round(play.right) + 4) : innerWidth - 10;
  const scale = tabletScale();
  // A root font of 18 pixels gives a zoom of 1.5, and one below 12 leaves it at 1. On a tablet it
  // stays 1, because rowSizes already applies the tablet's scale and the row would otherwise grow
  // twice.
  const zoom = scale ? 1 : Math.max(1, fontSizeOf(document.documentElement) / ROW_REM);
  const chips = findAll('#duelCurr .mvsh-wal', lobby).length || 3;
  // The width is divided by zoom so that the limits in rowSizes hold at any zoom: 1200 pixels at
  // 1.5 are shared out as 800.
  const row = rowSizes({ width: (right - Math.round(left)) / zoom, chips, tabletScale: scale });

  const { height: h, text: tw, chip: std, icon: ic, gap, road, bell } = row;
  for (const [name, pixels] of Object.entries({ h, tw, std, ic, gap, road, bell, unit: 1 }))
    lobby.style.setProperty(`--lob-${name}`, `${pixels * zoom}px`);
  lobby.classList.add('lob-hud-row');
  lobby.classList.toggle('lob-hud-sm', row.small);
  lobby.querySelector('.passcard')?.classList.toggle('passcard-compact', row.chip < COMPACT_PASS_BELOW);
  // Comes last, since the variables and classes set above decide how wide the boxes are that the
  // text is measured against.
  fitLines(lobby, row, zoom);
  return true;
}

function fitLines(lobby: HTMLElement, { fonts }: Row, zoom: number): void {
  // Only the starting size is zoomed: [16, 11] at 1.5 starts at 24 and may still shrink to 11.
  const linesOf = (selector: string, [start, smallest]: FontRange): FittedLine[] =>
    findAll(selector, lobby).map((element) => ({ element, size: Math.round(start * zoom), smallest }));
  const names = findAll(LINES.name, lobby).map((element) => {
    // Without this, the size read next would be the one left by the previous fit, and a name that
    // once shrank could never grow back.
    element.style.fontSize = '';
    return { element, size: fontSizeOf(element), smallest: SMALLEST_NAME };
  });
  const amounts = linesOf(LINES.amount, fonts.amount);
  const others = (['rank', 'roadTitle', 'roadCount'] as const).flatMap((line) =>
    linesOf(LINES[line], fonts[line]),
  );
  fitFonts([...amounts, ...names, ...others]);
  // All wallet amounts take the size of the tightest one: fitted sizes of 16, 16 and 13 become 13
  // throughout. With no amounts the minimum is Infinity, but then there is nothing to write it to.
  const size = Math.min(...amounts.map((line) => line.size));
  writeSizes(amounts.map((line) => ({ ...line, size })));
}

/**
 * Undefined means "not a tablet" and is a different answer from 1: rowSizes picks the large row as
 * soon as a scale is given. On a tablet a missing, zero or unreadable --pad-r counts as 1.
 */
function tabletScale(): number | undefined {
  if (!rootHasClass('mv-pad')) return undefined;
  return Number(document.documentElement.style.getPropertyValue('--pad-r')) || 1;
}
