// Icons of the places in the menus.
import { glint, inkedLine, line, mark, piece } from './clay';
import { BLUE, CREAM, GREEN, INK, RED, WOOD } from './palette';
import { box, ellipse, paw, poly, starPath } from './shapes';
import { EGG } from './silhouettes';

/**
 * Holds one drawing function for each place, all on the same 64 grid. Calling one moulds its
 * pieces afresh and returns them as a single string, with the backmost shape first. Pieces bring
 * their own outline and light, while marks and lines are flat and are not clipped to what lies
 * under them, so their coordinates must be kept inside the shape by hand.
 */
export const PLACES = {
  // The chimney comes before the roof, which hides its foot. The door ends at y = 57, level with
  // the foot of the wall.
  home: () =>
    piece(poly('13,28 51,28 49,57 15,57', 3), CREAM) +
    piece('M26 57V45C26 40 29 37 32 37C35 37 38 40 38 45V57z', WOOD, { line: 3, lift: 2 }) +
    piece(poly('41,8 49,8 49,24 41,20', 2), '#b98d73', { lift: 2 }) +
    piece(
      'M32 6C38 15 48 23 59 27C58 33 54 35 49 34C38 33 26 33 15 34C10 35 6 33 5 27C16 23 26 15 32 6z',
      RED,
      { lift: 4.5 },
    ) +
    line('M20 25L24 28M31 20V26M44 25L40 28', '#a32422', 2.6, 0.7),
  // Both ears share one path and lie behind the body. Each white spot sits 1.5 left of and 2.4
  // above the middle of its eye, so both eyes catch the light from the same side. The star on the
  // forehead has no outline, since it lies within the body.
  creatures: () =>
    piece('M21 27C10 25 5 16 6 6C17 6 26 12 27 23zM43 27C54 25 59 16 58 6C47 6 38 12 37 23z', '#58c98a') +
    line('M12 12L20 20M52 12L44 20', '#1f8a5c', 3) +
    piece(
      'M32 15C36 15 37 18 40 19C51 22 57 30 57 40C57 51 46 58 32 58C18 58 7 51 7 40C7 30 13 22 24 19C27 18 28 15 32 15z',
      '#ffab45',
      { lift: 4.5 },
    ) +
    mark(
      'M32 41C39 41 46 44 46 49.5C46 54.5 39 56.5 32 56.5C25 56.5 18 54.5 18 49.5C18 44 25 41 32 41z',
      '#ffeac2',
    ) +
    mark(ellipse(19.5, 37, 5, 6.2) + ellipse(44.5, 37, 5, 6.2)) +
    mark(ellipse(18, 34.6, 2) + ellipse(43, 34.6, 2), '#fff') +
    line('M27 48C29 51 35 51 37 48', INK, 3) +
    piece(starPath(32, 26, 6, 2.6, 4, 1), '#fff0bd', { line: 0, lift: 1 }),
  // Each stretch of land is drawn twice, dark green first and then light green about 2 higher, so
  // a dark edge stays visible along its lower side. The group lifts all the land by 1 and leaves
  // the sea where it is.
  world: () =>
    piece(ellipse(32, 32, 25), BLUE, { lift: 5 }) +
    `<g transform="translate(0 -1)">` +
    mark(
      'M11 26C15 14 25 9 33 10C36 14 31 17 33 21C37 25 30 29 26 28C23 32 28 37 24 42C19 44 11 36 11 26z',
      '#3f9c36',
    ) +
    mark(
      'M11 24C15 13 25 9 33 10C36 13 31 15 33 19C37 23 30 27 26 26C23 30 28 35 24 39C19 41 11 34 11 24z',
      '#86dd5a',
    ) +
    mark('M40 33C46 28 54 31 55 35C53 45 46 52 40 53C35 49 42 43 38 39z', '#3f9c36') +
    mark('M40 31C46 26 54 29 55 33C53 42 46 49 41 50C37 46 42 41 38 37z', '#86dd5a') +
    '</g>' +
    glint(20, 16, 5, 2.6),
  // The egg is scaled before it is moved: its x range of 11 to 53 becomes 16.25 to 47.75, and its
  // outline shrinks too. The spots lie outside that transform and use plain grid coordinates, so
  // they must be moved separately if the egg moves. The nest comes later and covers the egg's
  // lower end.
  nursery: () =>
    piece(EGG, '#ffe6b0', { transform: 'translate(8 -1) scale(.75)' }) +
    mark(ellipse(25, 18, 3.6, 4.2) + ellipse(38, 25, 4.4, 5) + ellipse(28, 30, 2.6), '#ff8f5a') +
    piece('M5 34C14 40 50 40 59 34C59 49 48 58 32 58C16 58 5 49 5 34z', WOOD, { lift: 4 }) +
    line('M12 42L23 49M22 42L36 51M35 43L48 49M52 41L42 53M16 50L28 45', '#70401d', 2.8, 0.75) +
    line('M10 39C20 43 30 43 38 42', '#f5c98f', 2.4),
  sanctuary: () =>
    piece(poly('27,36 37,36 40,58 24,58', 2), WOOD, { lift: 2 }) +
    piece(
      'M32 5C41 5 46 11 46 16C54 17 59 23 58 31C57 40 49 44 42 42C38 46 26 46 22 42C15 44 7 40 6 31C5 23 10 17 18 16C18 11 23 5 32 5z',
      GREEN,
      { lift: 5 },
    ) +
    mark(
      'M32 37C24 32 20 28 20 23C20 19 23 17 26 17C29 17 31 18 32 21C33 18 35 17 38 17C41 17 44 19 44 23C44 28 40 32 32 37z',
      '#fff4d0',
    ),
  // The pale stripes and the shadow repeat parts of the awning's scalloped edge, such as the curve
  // from 50,35 to 41,31. A change to the awning's path has to be made in them as well.
  shop: () =>
    piece(box(11, 28, 42, 29, 3), CREAM) +
    piece(box(17, 38, 13, 12, 2), BLUE, { line: 2.5, lift: 2 }) +
    piece(box(36, 38, 11, 19, 2), WOOD, { line: 2.5, lift: 2 }) +
    piece(
      'M12 8H52L59 26C59 32 54 35 50 35C46 35 43 33 41 31C39 33 36 35 32 35C28 35 25 33 23 31C21 33 18 35 14 35C10 35 5 32 5 26z',
      RED,
      { lift: 4 },
    ) +
    mark('M23 8H31L32 35C28 35 25 33 23 31L20 28z', '#fff0cf') +
    mark('M42 8H52L59 26C59 32 54 35 50 35C46 35 43 33 41 31z', '#fff0cf') +
    mark('M11.5 27C14 30 18 30 21 27L22 31C19 35 8 36 6 30z', '#9c1f23', 0.45),
  // The friend behind is finished, head and all, before the one in front begins, so the front
  // shoulders overlap the other body.
  friends: () =>
    piece('M28 56C28 44 34 38 43 38C52 38 58 45 58 56z', '#3b8fd6') +
    piece(ellipse(43, 25, 9.5), '#ffd9a8', { lift: 2.5 }) +
    piece('M5 58C5 44 12 36 23 36C34 36 41 44 41 58z', '#ff9a36', { lift: 4 }) +
    piece(ellipse(23, 21, 12), '#ffe3b8', { lift: 3 }) +
    mark('M11 20C11 11 16 8 23 8C31 8 35 12 35 20C29 21 25 18 23 14C20 18 16 20 11 20z', '#7a4423'),
  missions: () =>
    piece(poly('13,10 51,6 53,54 15,58', 3), CREAM) +
    piece(box(23, 3, 18, 11, 4), WOOD, { line: 3, lift: 2 }) +
    line('M22 26L26 30L33 21M22 43L26 47L33 38', '#37a043', 4.6) +
    line('M39 26H45M39 43H45', '#b08a63', 4),
  // The flag starts at x = 16 and covers part of the pole, whose ink is 12 wide around x = 14.
  event: () =>
    inkedLine('M14 8V58', '#d9a05f', 4.5, 12) +
    piece('M16 9C28 2 36 16 57 9L50 23L57 37C38 43 28 30 16 37z', '#ff6a4d', { lift: 4 }) +
    mark(starPath(33, 23, 8, 3.8, 5, 1), '#fff1c4'),
  // The pages have no outline because the blue cover under them already carries one and shows as a
  // border.
  book: () =>
    piece('M6 14C16 9 26 10 32 15C38 10 48 9 58 14V54C48 50 38 51 32 56C26 51 16 50 6 54z', '#3f8fe0', {
      lift: 2,
    }) +
    piece('M11 13C19 10 27 11 32 16C37 11 45 10 53 13V47C45 44 37 46 32 51C27 46 19 44 11 47z', CREAM, {
      line: 0,
      lift: 2,
    }) +
    line('M32 17V50', '#c9a266', 3) +
    mark(paw(21.5, 29, 0.8), '#c58d4a') +
    line('M39 24L47 22M39 31L47 29M39 38L47 36', '#c9a266', 3),
  // The darker panel uses the sheet's own corners at x = 23 and 41, so it reads as a fold. Move
  // those corners in both places.
  map: () =>
    piece(poly('6,13 23,8 41,14 58,9 58,50 41,56 23,50 6,55', 2.5), CREAM, { lift: 3 }) +
    mark('M23 8L41 14V56L23 50z', '#e2bd80', 0.75) +
    line('M14 42C18 34 26 44 31 36C35 30 40 34 43 29', '#f2503f', 4) +
    line('M45 18L53 26M53 18L45 26', '#f2503f', 4.5),
};
