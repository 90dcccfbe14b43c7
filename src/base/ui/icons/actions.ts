// Icons of the lobby and the results.
import { glint, inkedLine, line, mark, piece } from './clay';
import { BLUE, CREAM, GOLD, GREEN, RED, STEEL, WOOD } from './palette';
import { box, ellipse, poly } from './shapes';

/**
 * Shared by the narrow pieces, so that their outlines match.
 */
const SLIM = { line: 3, lift: 2 };
/**
 * Turns x into 64 - x within the 64 units of the drawing: the blade's tip at 58 lands at 6.
 */
const MIRRORED = 'translate(64 0) scale(-1 1)';

/**
 * SVG paints in the order of its text, so the guard covers the joint of blade and grip, and the
 * pommel lies over the grip's end. Its colour is all that tells two swords apart.
 */
const blade = (pommel: string): string =>
  piece(poly('58,5 57,17 27,46 19,38 47,7', 2), STEEL, SLIM) +
  line('M52 11L25 40', '#8ba3b3', 2) +
  piece(poly('9,52 19,42 23,46 13,56', 2), WOOD, SLIM) +
  piece(poly('11,35 16,32 33,49 30,54', 2.5), GOLD, SLIM) +
  piece(ellipse(9.5, 55, 4.4), pommel, SLIM);

/**
 * Each entry is a function, so its SVG text is put together only when it is called.
 */
export const ACTIONS = {
  // The mirrored sword comes first and lies beneath the other where they cross.
  swords: () => `<g transform="${MIRRORED}">${blade(BLUE)}</g>${blade(RED)}`,
  barbell: () =>
    inkedLine('M7 32H57', STEEL, 6) +
    piece(box(11, 16, 12, 32, 4) + box(41, 16, 12, 32, 4), '#ff8a4e', { lift: 3 }),
  // The line goes first, so that the three discs cover its ends and its bend.
  share: () =>
    inkedLine('M46 15L17 32L46 49', CREAM) +
    piece(ellipse(47, 15, 9) + ellipse(16, 32, 10) + ellipse(47, 49, 9), CREAM, { lift: 2.5 }),
  // The glass reaches down to 44 and the socket begins at 42; drawn later, the glass overlaps its
  // edge and leaves no gap.
  bulb: () =>
    piece(box(24, 42, 16, 15, 4), STEEL, SLIM) +
    piece('M23 44C23 38 14 35 14 24C14 13 22 6 32 6C42 6 50 13 50 24C50 35 41 38 41 44z', '#ffd83a') +
    line('M28 43V31L32 34L36 31V43', '#c97b0d', 2.6) +
    glint(23, 18, 5, 2.8, -50),
  list: () =>
    inkedLine('M25 15H54M25 32H54M25 49H54', CREAM, 6) +
    piece(ellipse(11, 15, 4) + ellipse(11, 32, 4) + ellipse(11, 49, 4), GOLD, { lift: 1.5 }),
  // Both links are drawn lying flat, from 6 to 34 and from 30 to 58, so they overlap by 4 units.
  // The group is then turned about the centre.
  link: () =>
    `<g transform="rotate(-45 32 32)">${inkedLine(box(6, 23, 28, 18, 9), STEEL)}${inkedLine(box(30, 23, 28, 18, 9), GOLD)}</g>`,
  chat: () =>
    piece('M19 9H45Q58 9 58 22V32Q58 45 45 45H31L16 57L18 45Q6 44 6 32V22Q6 9 19 9z', CREAM) +
    mark(ellipse(20, 27, 3.4) + ellipse(32, 27, 3.4) + ellipse(44, 27, 3.4)),
  addFriend: () =>
    piece('M6 56C6 42 14 36 25 36C36 36 44 42 44 56z', BLUE) +
    piece(ellipse(25, 22, 12), '#ffcf9e') +
    mark(ellipse(21, 23, 1.8) + ellipse(29, 23, 1.8)) +
    inkedLine('M49 29V49M39 39H59', GREEN, 6),
};
