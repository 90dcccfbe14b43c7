// The reward chests, from a plank box to a winged shrine. All stand on one line and open along one seam,
// so that the one golden burst can take the place of any of them.
import { glint, line, mark, piece } from '../../src/base/ui/icons/clay';
import { CREAM, deep, GOLD, INK, lit, RED, WOOD } from '../../src/base/ui/icons/palette';
import { box, ellipse, poly, starPath } from '../../src/base/ui/icons/shapes';
import { bothSides, glow, sparkle } from './drawing';
import type { IconPicture } from './icon-pictures';

/**
 * For the large masses such as body and lid: a heavier line and more lift than the fittings get.
 */
const BOLD = { line: 1.7, lift: 2.4, rim: 0.6 };
/**
 * For metalwork and other small parts. Some callers spread it and thin the line further, to 0.7 or
 * 0.6, where 1 would crowd the shape.
 */
const TRIM = { line: 1, lift: 1.1, rim: 0.7 };
const IRON = '#8a96a8';
const SILVER = '#e2ecf2';
const AMBER = '#ffa324';
const PALE_GOLD = '#ffe680';
/**
 * The lower half that all five drawings share. Its top edge at y 36 is the seam, and it is
 * symmetrical about x 32 (11 + 53 = 64). Move it and every lid, band and lock has to move too.
 */
const BODY = poly('11,36 53,36 51.5,58 12.5,58', 2);

/**
 * Each key becomes part of a file name. The values are the functions themselves, not their
 * results; they can be named here before they are written because function declarations are
 * hoisted.
 */
const DRAWINGS = {
  'common-closed': plankBox,
  'rare-closed': strongbox,
  'epic-closed': hornedCoffer,
  'legendary-closed': wingedShrine,
  'legendary-opening4_burst': burst,
};

/**
 * Turns "common-closed" into assets/chests/chest-common-closed.webp, for example. Nothing is drawn
 * yet: draw is handed on to be called later.
 */
export const CHEST_PICTURES: Record<string, IconPicture> = Object.fromEntries(
  Object.entries(DRAWINGS).map(([name, draw]) => [`assets/chests/chest-${name}.webp`, { draw, pixels: 320 }]),
);

/**
 * Later pieces cover earlier ones, so the order is the depth. The lid's front board runs from y
 * 29.5 to 37 and hides the seam by one unit. The lock plate comes after it, since it reaches
 * across both halves.
 */
function plankBox(): string {
  const grain = deep(WOOD, 2.6);
  return (
    piece(BODY, WOOD, BOLD) +
    line('M12.5 44H51.5M13 51H51M23 37V44M42 44V51M27 51V57', grain, 0.7) +
    line('M15 41h5M44 40.5h5M18 47.5h7M33 54h8', grain, 0.5, 0.5) +
    piece(poly('15,23 49,23 54.5,30 9.5,30', 1.2), lit(WOOD, 0.25), BOLD) +
    line('M24 23.5L21.5 30M32 23.5V30M40 23.5L42.5 30', grain, 0.6, 0.8) +
    piece(box(9.5, 29.5, 45, 7.5, 1.2), WOOD, BOLD) +
    line('M17 33.5h7M39 32.5h8', grain, 0.5, 0.5) +
    bothSides(
      piece(poly('12,50 16,50 16,54 20,54 20,58 12.4,58', 0.8), IRON, TRIM) + rivets(IRON, [14.2, 56]),
    ) +
    piece(poly('28.5,31 35.5,31 35.5,41 32,43.5 28.5,41', 1.2), IRON, TRIM) +
    keyhole(37)
  );
}

/**
 * The ring handles come first so that the body covers them where they meet its sides. Each is
 * stroked twice, 3.4 wide in ink and 1.4 in silver, which leaves an outline of 1 on either edge. A
 * strap is one path made of two shapes, lid part and body part, meeting at y 36; the silver band
 * then covers the joint.
 */
function strongbox(): string {
  const paint = '#2f8fe8';
  return (
    bothSides(line(ellipse(8.5, 46, 3.2, 4), INK, 3.4) + line(ellipse(8.5, 46, 3.2, 4), SILVER, 1.4)) +
    piece(BODY, paint, BOLD) +
    line('M12 45H52M13 51.5H51', deep(paint, 2.6), 0.7) +
    piece('M9.5 36C9.5 23 14 16.5 23 16.5H41C50 16.5 54.5 23 54.5 36z', paint, BOLD) +
    line('M14 22.5H50M11 29H53', deep(paint, 2.6), 0.7) +
    bothSides(
      piece(
        `M15.5 36C15.5 26 16.5 19 19.5 16H25C22.5 20 21.5 27 21.5 36z${box(15.5, 36, 6, 22.5, 0.8)}`,
        SILVER,
        TRIM,
      ) + rivets(SILVER, [20, 22], [18.7, 29], [18.5, 43], [18.5, 50]),
    ) +
    piece(box(8.5, 33.5, 47, 4.5, 1.5) + box(11, 55, 42, 3.6, 1.2), SILVER, TRIM) +
    piece('M25.5 30H38.5V39Q38.5 44 32 47.5Q25.5 44 25.5 39z', SILVER, TRIM) +
    jewel(32, 38, 4.6, '#3fe8d0') +
    glint(30, 19.5, 3.2, 0.9, -2)
  );
}

/**
 * Horns and top gem are drawn before the lid, which hides their roots: the gem reaches down to y
 * 18, the lid begins at 14. The star and jewel come after the belt because they sit on it.
 */
function hornedCoffer(): string {
  const velvet = '#9440f0';
  return (
    bothSides(
      piece('M17 24C7 24 2.5 16 6 6.5C8.5 13 13 15.5 21 15.5z', CREAM, BOLD) +
        line('M7 18.5l3.5-3M11.5 21.5l2.5-4', '#c9a070', 0.7),
    ) +
    piece(BODY, velvet, BOLD) +
    line('M19 42h-1v9h9M45 42h1v9h-9', '#ff9ce8', 0.9) +
    piece(poly('32,5 36.5,12 32,18 27.5,12', 0.6), '#ff7ad8', TRIM) +
    piece(poly('8,36 11,22 21,14 43,14 53,22 56,36', 1.5), velvet, BOLD) +
    mark(poly('21,14.5 43,14.5 45,23 19,23', 0.5), lit(velvet, 0.45), 0.7) +
    bothSides(piece(poly('19.5,13.5 24,13.5 20.5,23 19.5,35 15,35 16,22', 0.6), GOLD, TRIM)) +
    piece(poly('11,21.5 53,21.5 53.7,24.5 10.3,24.5', 0.8), GOLD, TRIM) +
    plinth(GOLD) +
    piece(poly('4,35.7 9,33 55,33 60,35.7 55,38.5 9,38.5', 0.8), GOLD, TRIM) +
    piece(starPath(32, 37, 12.5, 8, 4, 1), GOLD, TRIM) +
    jewel(32, 37, 6.4, '#ff5cc8') +
    sparkle(43, 7.5, 2.8, '#ffd0f4')
  );
}

/**
 * Wings go behind the body and the crown behind the lid, whose top at y 15 covers the crown's base
 * at 17. Only left-hand shapes are written; bothSides supplies their partners.
 */
function wingedShrine(): string {
  // From the lowest feather to the highest, so each overlaps the one below it.
  const feathers = [
    'M15 44C8 46 3 42 2 37C7 38 11 37 15 35z',
    'M15 38C6 38 1.5 31 1.5 24C6 28 11 28 16 28z',
    'M15 31C5 28 1.5 19 3.5 9.5C7 16 12 19 19 21z',
  ];
  return (
    bothSides(feathers.map((feather) => piece(feather, '#fffaf0', { ...TRIM, line: 1.2 })).join('')) +
    piece(BODY, AMBER, BOLD) +
    bothSides(
      piece(box(17, 41.5, 9, 10, 1.5), '#d92c3c', { ...TRIM, line: 0.6 }) + sparkle(21.5, 46.5, 3, PALE_GOLD),
    ) +
    piece(poly('22,17 19.5,5.5 26.5,10 32,2.8 37.5,10 44.5,5.5 42,17', 0.8), GOLD, { ...BOLD, line: 1.3 }) +
    jewel(32, 10.5, 2.4, '#4fd8ff') +
    piece('M9 36C9 27 12 22 18 20C21 16.5 26 15 32 15S43 16.5 46 20C52 22 55 27 55 36z', AMBER, BOLD) +
    piece(
      'M14 33C14.5 27.5 16.5 25 21 23.5C24 20.5 27 19.5 32 19.5S40 20.5 43 23.5C47.5 25 49.5 27.5 50 33z',
      '#d92c3c',
      { ...TRIM, line: 0.7 },
    ) +
    bothSides(line('M18 31C18 26.5 24 25.5 24 29C24 30.5 22 30.5 21.7 29.5', PALE_GOLD, 0.9)) +
    plinth(PALE_GOLD) +
    piece(box(7, 33, 50, 5.5, 2), PALE_GOLD, TRIM) +
    bothSides(jewel(11.5, 35.7, 2.5, '#4fd8ff') + jewel(18.5, 35.7, 1.7, '#5fe87a')) +
    piece(starPath(32, 36.5, 12.5, 8.8, 10, 0.7), GOLD, TRIM) +
    jewel(32, 36.5, 7, RED) +
    sparkle(51, 6.5, 3.6) +
    sparkle(13.5, 5, 2.4) +
    sparkle(59, 49, 3)
  );
}

/**
 * The open lid, the light and the coins are all laid down before BODY, so they seem to rise from
 * inside. Putting BODY earlier would leave the coins lying on its front.
 */
function burst(): string {
  // The first five lie at the seam, the other four fly. The test y > 30 tells them apart and gives
  // radius 4 or 2.7. A coin at y 35 spans 31 to 39, and the body hides what is below 36.
  const coins = [
    [19, 35],
    [45, 35],
    [25.5, 33],
    [38.5, 33],
    [32, 34],
    [14, 21],
    [50, 17],
    [41, 8],
    [22, 10],
  ];
  return (
    glow(starPath(32, 32, 36, 15, 12, 0.2), PALE_GOLD, 0.55) +
    piece('M13 36L9.5 19C9.5 14 14 12 20 12H44C50 12 54.5 14 54.5 19L51 36z', AMBER, BOLD) +
    mark('M16 36L13.5 20C13.5 17 16 16 20 16H44C48 16 50.5 17 50.5 20L48 36z', '#b85a10') +
    glow(poly('15,37 3,4 19,20 21,0 29,18 32,0 35,18 43,0 45,20 61,4 49,37', 0.2), '#ffe14d', 0.62, 36) +
    mark(starPath(32, 32, 19, 9, 10, 0.3), '#fffbe0') +
    coins.map(([x, y]) => piece(ellipse(x, y, y > 30 ? 4 : 2.7), GOLD, { ...TRIM, line: 0.7 })).join('') +
    piece(BODY, AMBER, BOLD) +
    line('M16 47H48', deep(AMBER, 2.6), 0.7) +
    plinth(PALE_GOLD) +
    piece(box(8.5, 35, 47, 4, 1.5), PALE_GOLD, TRIM) +
    piece('M26 35H38V42Q38 46 32 49Q26 46 26 42z', PALE_GOLD, TRIM) +
    keyhole(40.5) +
    sparkle(6, 28, 3.4) +
    sparkle(58, 27, 2.8) +
    sparkle(32, 6, 4)
  );
}

/** Corner posts and a base on two clawed feet. */
function plinth(metal: string): string {
  // The left foot. It ends at y 59.5, a little below the body's base at 58, and is drawn after the
  // post to cover its lower end.
  const foot = 'M10.5 52H19C19 56 18 59.5 15.5 59.5H8C6.5 59.5 7 55 10.5 52z';
  return (
    piece(box(12, 54, 40, 4, 1), metal, TRIM) +
    bothSides(
      piece(poly('10.5,37 15.5,37 15.5,55 11.5,55', 0.6), metal, TRIM) +
        piece(foot, metal, TRIM) +
        line('M10.8 57v2.3M14 57v2.3', INK, 0.7),
    )
  );
}

/**
 * Lift, facet and glint all scale with size, so a jewel of 1.7 and one of 7 look alike. At size 7
 * the lift is 2.45 and the inner facet reaches 3.85.
 */
function jewel(x: number, y: number, size: number, colour: string): string {
  // A three-pointed star whose inner and outer reach are equal has six corners at one distance, so
  // it comes out as a hexagon.
  const cut = (reach: number) => starPath(x, y, reach, reach, 3, 0.3);
  return (
    piece(cut(size), colour, { line: 0.7, lift: size * 0.35 }) +
    mark(cut(size * 0.55), lit(colour, 0.45)) +
    glint(x - size * 0.3, y - size * 0.35, size * 0.28, size * 0.15)
  );
}

/**
 * Stays on the centre line, x 32; y is the middle of the round hole. The slot runs 3.6 further
 * down, so keyhole(37) ends at 40.6, inside the plank box's lock plate.
 */
function keyhole(y: number): string {
  return mark(ellipse(32, y, 1.5)) + mark(poly(`31.3,${y} 32.7,${y} 33.1,${y + 3.6} 30.9,${y + 3.6}`, 0.2));
}

/**
 * Joins the dots into one path and marks them in one go, in a darker shade of their own metal.
 * Inside bothSides the caller gives one side's places.
 */
function rivets(metal: string, ...places: [x: number, y: number][]): string {
  return mark(places.map(([x, y]) => ellipse(x, y, 0.8)).join(''), deep(metal, 3.5));
}
