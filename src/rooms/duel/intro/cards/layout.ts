// How wide the cards can be on a stage of a given size, and how they stand. Pure arithmetic in pixels.
import { clamp } from '../../../../game/core/numbers';
import type { CardIntroKind } from '../types';

export interface Room {
  width: number;
  height: number;
  gap: number;
}

interface Layout {
  cardWidth: number;
  /** How many cards of a group stand side by side. */
  columns: (size: number) => number;
  groupsPerRow: number;
  /** Between the two sides of a versus. */
  middle?: number;
}

/**
 * A card's height for each pixel of its width. Heights are divided by it to get the width they
 * allow.
 */
const TALL = 1.4;
const NARROWEST = 60;
/** What a team's box adds to its cards. */
const BOX = { width: 10, height: 12 };
const WIDEST = { oneRow: 280, rows: 220, duel: 320, versus: 260, teams: 200 };
const TWO_ROWS = { fromCards: 3, mustGain: 1.15 };

export function layOut(kind: CardIntroKind, sizes: readonly number[], room: Room): Layout {
  const layout = LAYOUTS[kind](sizes, room);
  // Whole pixels, and never under 60, even where the stage is too small for that and the cards
  // will not fit.
  return { ...layout, cardWidth: Math.max(NARROWEST, Math.floor(layout.cardWidth)) };
}

const LAYOUTS = { solo: crowd, found: crowd, versus, duos, trios };

function crowd([count]: readonly number[], { width, height, gap }: Room): Layout {
  let best = { cardWidth: 0, across: count };
  // Tries every number of rows and keeps the widest card. Ten cards on 1000 by 500 with a gap of
  // 12 get 89 in one row, 172 in two and 111 in three, so they stand five across.
  for (let rows = 1; rows <= count; rows++) {
    const across = Math.ceil(count / rows);
    const cardWidth = Math.min(
      (width - (across - 1) * gap) / across,
      (height - (rows - 1) * gap) / rows / TALL - 2,
      rows === 1 ? WIDEST.oneRow : WIDEST.rows,
    );
    // The margin of half a pixel lets fewer rows win when the widths are as good as equal.
    if (cardWidth > best.cardWidth + 0.5) best = { cardWidth, across };
  }
  return { cardWidth: best.cardWidth, columns: () => best.across, groupsPerRow: 1 };
}

function versus([left, right = 0]: readonly number[], { width, height, gap }: Room): Layout {
  const middle = clamp(0.09 * width, 54, 110);
  // Two groups have two gaps fewer than cards, since `middle` takes the place of the one between
  // them.
  const across = (cards: number, margin: number) => (width - middle - (cards - 2) * gap - margin) / cards;
  const half = (size: number) => Math.ceil(size / 2);
  const oneRow = Math.min(
    across(left + right, 20),
    (height - 14) / TALL,
    left + right <= 2 ? WIDEST.duel : WIDEST.versus,
  );
  const twoRows = Math.min(
    across(half(left) + half(right), 40),
    (height - 14 - gap - 10) / 2 / TALL,
    WIDEST.versus,
  );
  // Two rows must make the cards at least 15% wider. For 3 against 3 on 1000 by 600 with a gap of
  // 12, one row gives 140 and two give 201, which is more than 161, so each side stands in two
  // columns.
  const wraps = Math.max(left, right) >= TWO_ROWS.fromCards && twoRows > oneRow * TWO_ROWS.mustGain;
  // Upright, the sides stand over each other where a row of both would leave the screen.
  const stacked = Math.min(
    (width - BOX.width - (Math.max(left, right) - 1) * gap) / Math.max(left, right),
    ((height - middle) / 2 - BOX.height) / TALL,
    WIDEST.versus,
  );
  if (height > width) return { cardWidth: stacked, columns: (size) => size, groupsPerRow: 1, middle };
  return {
    cardWidth: wraps ? twoRows : oneRow,
    columns: wraps ? half : (size) => size,
    groupsPerRow: 2,
    middle,
  };
}

function duos(sizes: readonly number[], room: Room): Layout {
  const { width, height, gap } = room;
  // Upright, a team's cards lie side by side instead of under each other, as for trios.
  if (height > width) return trios(sizes, room);
  const [teams, members] = [sizes.length, Math.max(...sizes)];
  const cardWidth = Math.min(
    (width - (teams - 1) * gap - BOX.width * teams) / teams,
    (height - (members - 1) * gap - BOX.height) / members / TALL,
    WIDEST.teams,
  );
  return { cardWidth, columns: () => 1, groupsPerRow: teams };
}

function trios(sizes: readonly number[], { width, height, gap }: Room): Layout {
  const members = Math.max(...sizes);
  // The gap between teams counts double, that between cards once. Four teams of three, two to a
  // row on 1000 by 500 with a gap of 12, get (1000 - 24 - 20 - 48) / 6, about 151.
  const widthAt = (perRow: number) => {
    const rows = Math.ceil(sizes.length / perRow);
    return Math.min(
      (width - (perRow - 1) * 2 * gap - BOX.width * perRow - perRow * (members - 1) * gap) /
        (perRow * members),
      (height - (rows - 1) * gap - BOX.height * rows) / rows / TALL,
      WIDEST.teams,
    );
  };
  // One team to a row only on an upright stage where that makes the cards wider; otherwise two, or
  // one if there is just one team.
  const groupsPerRow = height > width && widthAt(1) > widthAt(2) ? 1 : Math.min(2, sizes.length);
  return { cardWidth: widthAt(groupsPerRow), columns: (size) => size, groupsPerRow };
}
