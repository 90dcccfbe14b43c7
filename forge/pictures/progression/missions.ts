// What a mission asks for, and the three tabs.
import { ICONS } from '../../../src/base/ui/icons';
import { glint, line, mark, piece } from '../../../src/base/ui/icons/clay';
import { BLUE, CREAM, GOLD, GREEN, INK, RED, STEEL, WOOD } from '../../../src/base/ui/icons/palette';
import { box, ellipse, paw, poly, starPath } from '../../../src/base/ui/icons/shapes';
import { SHIELD } from '../../../src/base/ui/icons/silhouettes';
import { around, bothSides, scaled, sparkle, transformed } from '../drawing';
import { family } from './family';

/**
 * Collects the mission icons under the file names of one folder, borrowing some from the shared
 * set and composing the rest here. The composed ones stack shapes from back to front on the
 * 64-unit grid, so the order of the terms decides what covers what. Where a term is a bare
 * function name, that name is also the file name.
 */
const BOLD = { line: 3, lift: 3 };
const TICK = 'M22 32L29.5 39.5L43 23';

export const MISSION_ICONS = family('icons/missions', 160, {
  ic_combat: ICONS.swords,
  ic_trophy: ICONS.trophy,
  ic_milestone: podium,
  ic_ko: knockOut,
  ic_train: ICONS.barbell,
  ic_explore: compass,
  ic_claim: ICONS.gift,
  // This scaling is from the top left corner, not the centre: the hammer's grid ends at 55, which
  // leaves the lower right for the paw badge.
  ic_assign: () => transformed('translate(0 1) scale(.86)', ICONS.hammer()) + pawPrint(),
  ic_sanctuary: ICONS.sanctuary,
  ic_land: plot,
  ic_dna: ICONS.dna,
  ic_special: () => piece(starPath(32, 32, 28, 19, 8, 2), '#b35cff') + scaled(0.6, 32, 31, ICONS.creatures()),
  crest,
  tab_daily: () =>
    piece(starPath(32, 32, 28, 19, 10, 2), '#ff9a26') +
    piece(ellipse(32, 32, 14), GOLD, BOLD) +
    glint(26, 26),
  tab_weekly: week,
  tab_ach: ICONS.medal,
});

function podium(): string {
  // The three steps share the ground line at 57. The middle one comes last and covers 4 units of
  // either neighbour, so no gap shows.
  return (
    piece(box(6, 40, 20, 17, 2.5), STEEL, BOLD) +
    piece(box(38, 45, 20, 12, 2.5), '#e0914e', BOLD) +
    piece(box(22, 32, 20, 25, 2.5), GOLD, BOLD) +
    line('M29.5 41L33 38.5V51', '#a85c08', 3) +
    piece(starPath(32, 17, 13, 6.5, 5, 2), '#ffe680', BOLD)
  );
}

function knockOut(): string {
  return (
    piece(starPath(32, 32, 29, 20, 9, 1.5), RED) +
    piece(ellipse(32, 32, 16), CREAM, { line: 2.5, lift: 2.5 }) +
    bothSides(line('M22.5 26L28.5 32M28.5 26L22.5 32', INK, 2.8)) +
    line('M26 40Q29 37 32 40T38 40', INK, 2.4)
  );
}

function compass(): string {
  // The needle's halves meet at the centre and turn together by 40 degrees; the hub comes last to
  // hide the joint.
  return (
    piece(ellipse(32, 32, 26), GOLD) +
    piece(ellipse(32, 32, 19), CREAM, { line: 2, lift: -2, rim: 0 }) +
    around(4, () => line('M32 15V18', WOOD, 2)) +
    transformed(
      'rotate(40 32 32)',
      piece(poly('32,13 38,32 26,32', 1), RED, { line: 1.6, lift: 1 }) +
        piece(poly('32,51 38,32 26,32', 1), BLUE, { line: 1.6, lift: 1 }),
    ) +
    mark(ellipse(32, 32, 2.6))
  );
}

function pawPrint(): string {
  return piece(ellipse(45, 45, 13), GREEN, BOLD) + mark(paw(45, 44.5, 0.8), CREAM);
}

function plot(): string {
  // The pole is stroked in ink first and then thinner in cream, which leaves an outline of 2.45
  // units on either side.
  return (
    piece(poly('7,38 57,38 48,51 32,59 15,51', 3), WOOD) +
    piece(ellipse(32, 37, 26, 9), GREEN, BOLD) +
    line('M28 36V7', INK, 7.5) +
    line('M28 36V7', CREAM, 2.6) +
    piece(poly('30,7 51,14 30,23', 1.5), RED, { line: 2.6, lift: 2 })
  );
}

function crest(): string {
  // The inner shield is scaled twice, 0.9 * 0.76 = 0.684, so its line of 2 ends at about 1.4.
  return (
    bothSides(piece('M18 16L4 13L7 23L4 30L9 35L8 42L20 42z', CREAM, { line: 2.4, lift: 2 })) +
    scaled(0.9, 32, 32, piece(SHIELD, GOLD, BOLD) + scaled(0.76, 32, 31, piece(SHIELD, GREEN, { line: 2 }))) +
    line(TICK, INK, 9) +
    line(TICK, CREAM, 4.6) +
    sparkle(51, 7, 5)
  );
}

function week(): string {
  // Four days in the first row, three in the second. Day 6 lands at x 33.5, y 41, and the free
  // eighth place, centred near 47, 45, holds the star.
  const days = Array.from({ length: 7 }, (_, day) =>
    box(13.5 + (day % 4) * 10, 30 + Math.floor(day / 4) * 11, 7, 7, 1.5),
  );
  return (
    piece(box(8, 12, 48, 45, 6), CREAM) +
    piece('M8 25V18Q8 12 14 12H50Q56 12 56 18V25z', RED, { line: 0, lift: 2 }) +
    bothSides(piece(box(18, 6, 5, 12, 2.5), STEEL, { line: 2.2, lift: 2 })) +
    mark(days.join(''), '#3f9e48') +
    mark(starPath(47, 45, 6, 2.8, 5, 0.6), '#f09a12')
  );
}
