// How the lobby's top row shares out its width. Pure arithmetic in pixels.

export interface RowRoom {
  /**
   * Pixels before zoom, from the trainer card's left edge to the end of the row.
   */
  width: number;
  chips: number;
  /** The tablet's scale; absent elsewhere. */
  tabletScale?: number;
}

/**
 * fitFonts begins at the first number and never shrinks a line below the second.
 */
export type FontRange = readonly [start: number, smallest: number];

const AVATAR = 54;
const AVATAR_GAP = 8;
const TIGHT_GAP = 4;
const LARGE_FROM = 960;
const SMALL_BELOW = 700;
/** The road bar counts as this many chips when the row is shared out, and is at most this many wide. */
const ROAD_IN_CHIPS = { share: 1.7, most: 1.8 };

const SMALL_ROW = { height: 40, text: 84, gap: 4, bell: 36, widestChip: 54, largestIcon: 26 };
const USUAL_ROW = { height: 44, text: 96, gap: 5, bell: 40, widestChip: 74, largestIcon: 26 };
const USUAL_FONTS: Record<'amount' | 'rank' | 'roadTitle' | 'roadCount', FontRange> = {
  amount: [16, 11],
  rank: [12, 11],
  roadTitle: [12, 11],
  roadCount: [15, 10],
};

/**
 * Chips are sized first and the road takes its part of what they leave. For a width of 800 with 3
 * wallet chips, the usual row leaves 570 pixels for 4 slots and the road. A fair chip is about
 * 100, cut to 74; the road gets 1.8 × 74, rounded to 133, and the icon 26.
 */
export function rowSizes({ width, chips, tabletScale }: RowRoom) {
  const small = width < SMALL_BELOW;
  // A tablet takes the large row at any width. small still follows the width alone, so the
  // minimums and the road's share can be those of a small row even then.
  const large = tabletScale !== undefined || width >= LARGE_FROM ? largeRow(tabletScale) : undefined;
  const row = large ?? (small ? SMALL_ROW : USUAL_ROW);
  const narrowest = small ? { chip: 52, road: 86 } : { chip: 56, road: 94 };
  const card = AVATAR + AVATAR_GAP + row.text;
  // The season pass card is as wide as a chip.
  const slots = chips + 1;
  // What is left for chips and road after the card, the bell and the gaps; the gap beside the card
  // is 2 wider. In the example above: 800 - 158 - 7 - 45 - 20 = 570.
  const roomAt = (spacing: number) => width - card - (spacing + 2) - (row.bell + spacing) - slots * spacing;

  let { gap } = row;
  const fairChip = Math.floor(roomAt(gap) / (slots + ROAD_IN_CHIPS.share));
  let chip = Math.max(narrowest.chip, Math.min(row.widestChip, fairChip));
  // These two are functions because gap and chip change further down, and each call has to see
  // their current values.
  const leftOver = () => roomAt(gap) - slots * chip;
  const cappedRoad = () => Math.min(Math.round(ROAD_IN_CHIPS.most * chip), leftOver());
  // A small row gives the road everything that is left, while a wider one caps it and may leave
  // space unused.
  let road = small ? leftOver() : cappedRoad();
  // First remedy for a road that is too narrow: tighter gaps. With 4 slots, going from 5 to 4 wins
  // 6 pixels.
  if (road < narrowest.road && gap > TIGHT_GAP) {
    gap = TIGHT_GAP;
    road = cappedRoad();
  }
  // Second remedy: chips give way down to their minimum. The minimums win over the width: a small
  // row of 500 with 3 wallet chips keeps chips of 52 and a road of 86, which is 2 pixels more than
  // there is room for.
  if (road < narrowest.road) {
    chip = Math.max(narrowest.chip, Math.floor((roomAt(gap) - narrowest.road) / slots));
    road = Math.max(narrowest.road, leftOver());
  }
  const icon = iconSize(chip, row.largestIcon);
  const { height, text, bell } = row;
  return { small, height, text, bell, card, gap, chip, road, icon, fonts: large?.fonts ?? USUAL_FONTS };
}

function largeRow(tabletScale?: number) {
  // Only tablet sizes are scaled and rounded: at 0.9 a height of 58 becomes 52, while elsewhere it
  // is a fixed 54. The smallest font sizes below are left unscaled.
  const size = (onTablet: number, elsewhere: number) =>
    tabletScale === undefined ? elsewhere : Math.round(onTablet * tabletScale);
  const fonts: typeof USUAL_FONTS = {
    amount: [size(20, 18), 11],
    rank: [size(14, 14), 9],
    roadTitle: [size(13, 12), 7],
    roadCount: [size(20, 19), 10],
  };
  const height = size(58, 54);
  return {
    height,
    text: size(160, 150),
    gap: size(8, 8),
    bell: height,
    widestChip: size(104, 92),
    largestIcon: size(34, 32),
    fonts,
  };
}

/**
 * The row's largest icon caps the share: a chip of 74 would give 28 but gets 26 in the usual row.
 * A chip of 54 gives 18, which is also the minimum for narrow chips.
 */
function iconSize(chip: number, largest: number): number {
  const [smallest, share] = chip < 60 ? [18, 0.33] : [20, 0.38];
  return Math.max(smallest, Math.min(largest, Math.round(chip * share)));
}
