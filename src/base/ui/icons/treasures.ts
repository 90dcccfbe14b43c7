// Icons of what a player owns and wins.
import { glint, inkedLine, line, mark, piece } from './clay';
import { BLUE, GOLD, INK, lit, RED, WOOD } from './palette';
import { box, ellipse, paw, poly, starPath } from './shapes';
import { CROWN, EGG } from './silhouettes';

/**
 * The pale disc is slightly smaller than the dark one and shifted right and down, so a dark
 * crescent stays at the upper left and the middle looks sunken. With r = 20.5 the radii are 14.35
 * and 13.53.
 */
const coin = (cx: number, cy: number, r: number): string =>
  piece(ellipse(cx, cy, r), GOLD) +
  `<circle cx="${cx}" cy="${cy}" r="${r * 0.7}" fill="#f0a012"/>` +
  `<circle cx="${cx + 0.6}" cy="${cy + 1.2}" r="${r * 0.66}" fill="#ffd75a"/>`;

/**
 * Three strokes on one path: ink 16 wide, the shaded colour 9 and the light 4.6. That leaves 3.5
 * of ink and 2.2 of shade on each side.
 */
const strand = (path: string, shaded: string, light: string): string =>
  inkedLine(path, shaded, 9, 16) + line(path, light, 4.6);

/**
 * Like the other tables, this one holds functions rather than finished strings, because every
 * moulding needs gradient and clip ids of its own. Within an entry the order of the strings is the
 * order of depth.
 */
export const TREASURES = {
  coins: () =>
    coin(41, 23, 16) + coin(27, 37, 20.5) + mark(paw(27, 37, 1.02), '#a85c08') + glint(17, 26, 4.5, 2.4),
  // The facets are flat marks that share corners, with the girdle at y = 25 and the point at
  // 32,57. The outer left facets are not painted, so the moulded face shows there.
  gems: () =>
    piece(poly('18,9 46,9 58,25 32,57 6,25', 3), '#b35cff', { lift: 2 }) +
    mark('M18 9L22 25L32 9z', '#e9c8ff') +
    mark('M32 9L42 25L46 9z', '#c98cff') +
    mark('M22 25H42L32 57z', '#b969ff') +
    mark('M22 25L32 9L42 25z', '#f8eaff') +
    mark('M42 25H58L32 57z', '#7a2bd0') +
    glint(19, 19, 3.6, 2),
  // The rungs go first so that the strands cover their ends. The strands are mirror images that
  // cross at 32,32, where the second one passes in front.
  dna: () =>
    inkedLine('M17 15H47M22 23H42M22 41H42M17 49H47', '#fff0c0', 4.6, 11) +
    strand('M49 11C49 31 15 33 15 53', '#12806a', '#3ecfae') +
    strand('M15 11C15 31 49 33 49 53', '#1f9b4b', '#a4f47a'),
  pumpkin: () =>
    piece('M28 18Q30 10 26 5L34 3Q37 10 36 18z', '#63c94d', { lift: 1.5 }) +
    piece('M32 17C14 8 4 22 4 37C4 53 16 62 32 57C48 62 60 53 60 37C60 22 50 8 32 17z', '#ff9424') +
    mark(
      'M14 36L21 25L28 36zM36 36L43 25L50 36zM14 42L23 45L28 42L36 45L41 42L50 42Q46 54 32 54Q18 54 14 42z',
    ),
  // The handles and the stem run in under the cup, which is moulded after them and hides where
  // they join.
  trophy: () =>
    inkedLine('M17 15H8C8 27 13 33 21 33M47 15H56C56 27 51 33 43 33', '#e79a16') +
    piece(poly('27,36 37,36 38,50 26,50', 2), '#f0a21c') +
    piece(box(17, 48, 30, 10, 3), WOOD, { lift: 2.5 }) +
    piece('M15 7H49C50 27 45 41 32 41C19 41 14 27 15 7z', GOLD, { lift: 4 }) +
    mark(starPath(32, 22, 8, 3.8, 5, 1), '#b8690c') +
    glint(21, 17, 2.2, 5.5, 6),
  star: () => piece(starPath(32, 34, 29, 14.5, 5, 5), GOLD, { lift: 4.5 }) + glint(26, 22, 2.4, 5, 24),
  // The three balls form one path and sit 1 above the corners of `CROWN` at 8,18, 32,9 and 56,18.
  // They have to follow if that outline changes.
  crown: () =>
    piece(CROWN, GOLD, { lift: 4 }) +
    piece(ellipse(32, 40, 5, 5.5), RED, { line: 2, lift: 1.5 }) +
    mark(ellipse(19, 41, 2.8) + ellipse(45, 41, 2.8), '#2f86d6') +
    piece(ellipse(8, 17, 4) + ellipse(32, 8, 4.4) + ellipse(56, 17, 4), lit(GOLD, 0.3), {
      line: 3,
      lift: 1.5,
    }),
  // A mark is not clipped to the piece below, so the ends of the zigzag band follow the curve of
  // `EGG` by hand.
  egg: () =>
    piece(EGG, '#ffe7b8', { lift: 4.5 }) +
    mark(
      'M12 33L20 39L28 32L36 39L44 32L52.5 38C53 43 51 47 49 50L44 45L36 51L28 45L20 51L14.5 47C12 43 11 38 12 33z',
      '#ff8a4e',
    ) +
    glint(23, 20, 3, 6, 22),
  // The lid ends at y = 30 and the body starts at 28. The ink line, 4 wide around 30, covers that
  // overlap, and the lock then sits on top of the line.
  chest: () =>
    piece(box(7, 28, 50, 28, 4), WOOD, { lift: 4 }) +
    piece('M7 30C7 16 14 9 24 9H40C50 9 57 16 57 30z', '#d5894a', { lift: 4 }) +
    mark('M15 12.5L21 9.5V56H15zM43 9.5L49 12.5V56H43z', '#f6b62a') +
    mark('M15 48H21V56H15zM43 48H49V56H43z', '#b06d10') +
    line('M7 30H57', INK, 4) +
    piece(box(25, 23, 14, 16, 4), GOLD, { line: 3, lift: 2.5 }) +
    mark(`${ellipse(32, 29.5, 2.4)}M31 30H33L34 35H30z`, '#6b3a0c'),
  // The darker strips shade the ribbon's right side and the 3 units just under the lid, which ends
  // at y = 32. The bow comes last and covers the ribbon's top.
  gift: () =>
    piece(box(10, 28, 44, 29, 3), '#ff6f59') +
    piece(box(6, 19, 52, 13, 3), '#ff8a6b', { lift: 3 }) +
    mark('M27 19H37V57H27z', GOLD) +
    mark('M34 19H37V57H34zM27 32H37V35H27z', '#c97b0d') +
    piece('M32 19C25 19 14 17 15 10C16 4 27 6 32 19C37 6 48 4 49 10C50 17 39 19 32 19z', GOLD, { lift: 3 }),
  medal: () =>
    piece(poly('14,5 29,5 38,30 26,34', 2), BLUE) +
    piece(poly('50,5 35,5 26,30 38,34', 2), '#ff6a55') +
    piece(ellipse(32, 42, 16.5), GOLD, { lift: 3.5 }) +
    mark(starPath(32, 42, 9.5, 4.4, 5, 1), '#b8690c'),
  // The sheet, the star and the perforations sit in one group, so they tilt together by 14 degrees
  // against the clock. The notches are curves in the path itself, not holes.
  ticket: () =>
    `<g transform="rotate(-14 32 32)">${piece('M8 16H56C58 16 59 17 59 19V26C53 27 53 37 59 38V45C59 47 58 48 56 48H8C6 48 5 47 5 45V38C11 37 11 27 5 26V19C5 17 6 16 8 16z', '#ffa92e', { lift: 3.5 })}${mark(starPath(32, 32, 11, 5, 5, 1), '#fff4cf')}${line('M19 21V43M45 21V43', '#b5650c', 2.6, 0.7)}</g>`,
  // The inner star has no outline, so no ink ring parts it from the outer one.
  burst: () =>
    piece(starPath(32, 32, 28, 15, 8, 2), '#ffb52a', { lift: 3 }) +
    piece(starPath(32, 32, 16, 8, 8, 1.5), '#fff3c9', { line: 0, lift: 1.5 }),
};
