// What the lobby's rail and hubs and the player's card show: their icons, the seasons' badges and the auras.
import { ICONS } from '../../src/base/ui/icons';
import { glint, line, mark, piece } from '../../src/base/ui/icons/clay';
import { BLUE, CREAM, GOLD, GREEN, INK, RED } from '../../src/base/ui/icons/palette';
import { box, ellipse, poly, starPath } from '../../src/base/ui/icons/shapes';
import { around, bothSides, glow, scaled, sparkle, transformed } from './drawing';
import type { IconPicture } from './icon-pictures';
import { numeral } from './level-crests';

const BOLD = { line: 2.2, lift: 2.4 };
const TRIM = { line: 1.3, lift: 1.3 };
/**
 * Radius 32 around 32,32 reaches the edges of the 64 grid, so a glow laid on this disc spans the
 * whole picture.
 */
const DISC = ellipse(32, 32, 32);
/**
 * The prism aura indexes this modulo its length, so a colour can be added or taken out without
 * touching the index there.
 */
const SPECTRUM = ['#ff5c8a', '#ffb52a', '#fff05a', '#5fe88a', '#4fd0ff', '#b07cff'];

/**
 * Each key becomes a file name in HOME_PICTURES, so a new entry here is baked as one more aura.
 * The values are functions, so the shapes are put together only when a picture is drawn.
 */
const AURAS = {
  // Even rays pass 32 and odd ones 24 as their last value. Sixteen is an even count, so the last
  // ray still differs from the first.
  gold: () =>
    glow(DISC, '#ffb01c', 0.15, 28) +
    around(16, (index) => glow(poly('32,32 28.5,0 35.5,0', 0), '#ffe680', 0.3, index % 2 ? 24 : 32)) +
    around(5, () => sparkle(38, 9, 2.2)),
  // Both layers use nine flames, so each large red one is paired with a small amber one. Change
  // the two counts together.
  crimson: () =>
    glow(DISC, '#b80f2c', 0.35) +
    around(9, () => glow('M25 24C20 14 31 12 29 1C39 8 34 13 40 24z', '#ff4a2c', 0.55, 34)) +
    around(
      9,
      () =>
        glow('M33 24C32 18 39 17 40 10C44 17 39 20 39 26z', '#ffb03c', 0.45, 28) +
        mark(ellipse(41, 5, 0.6), '#ffc27a'),
    ),
  frost: () =>
    glow(DISC, '#3fa8f5', 0.25) +
    around(
      6,
      () =>
        glow(poly('32,1 36,13 32,32 28,13', 0), '#d9f7ff', 0.5, 38) +
        line('M32 17l-6-5M32 17l6-5', '#e8fbff', 0.9, 0.8),
    ) +
    around(6, () => sparkle(44, 11, 2.4, '#fff')),
  // A ray is 17.2 wide at a distance of 32, which is about 30 degrees, so twelve of them close the
  // circle without gaps. Twelve rays over six colours run through the spectrum twice.
  prism: () =>
    around(12, (index) => glow(poly('32,32 23.4,0 40.6,0', 0), SPECTRUM[index % SPECTRUM.length], 0.4)) +
    line(starPath(32, 32, 24, 14, 6, 0), '#fff', 0.5, 0.6) +
    around(6, () => sparkle(32, 8, 2.8, '#fff')),
  // The orbit and its bead share one transform, so the bead stays on the ring when the tilt
  // changes. The stars take y from 6, 10, 14 and size from 1.2, 2.2; the two cycles have different
  // lengths, so a pairing returns only after six stars.
  cosmic: () =>
    glow(DISC, '#4a24c8', 0.45) +
    around(3, () => glow('M32 32C16 26 20 4 44 3C28 10 27 22 38 28z', '#e87aff', 0.3, 33)) +
    transformed(
      'rotate(-22 32 32)',
      line(ellipse(32, 32, 28, 10), '#8fe8ff', 0.7, 0.8) + mark(ellipse(58, 28.5, 1.9), '#ffe08a'),
    ) +
    around(7, (index) => sparkle(32, 6 + (index % 3) * 4, 1.2 + (index % 2), '#fff')),
};

/**
 * The spread at the end runs while the module loads, so AURAS has to stand above it; the drawing
 * functions below are hoisted and may follow. Each aura gets a pale glow appended last, which
 * therefore lies over its rays.
 */
export const HOME_PICTURES: Record<string, IconPicture> = {
  'assets/icons/home/event.webp': { draw: ICONS.event, pixels: 128 },
  'assets/icons/home/missions.webp': { draw: ICONS.missions, pixels: 128 },
  'assets/icons/home/daily.webp': { draw: sunriseCalendar, pixels: 128 },
  'assets/icons/ui/rewards.webp': { draw: ICONS.gift, pixels: 128 },
  'assets/icons/ui/friends.webp': { draw: ICONS.friends, pixels: 128 },
  'assets/ui/rooms/group-a.webp': { draw: party, pixels: 192 },
  'assets/icons/ranks/season1.webp': { draw: sunMedal, pixels: 176 },
  'assets/icons/ranks/season2.webp': { draw: snowMedal, pixels: 176 },
  'assets/icons/ranks/haunted.webp': { draw: hauntedBadge, pixels: 176 },
  ...Object.fromEntries(
    Object.entries(AURAS).map(([name, aura]) => [
      `assets/icons/aura/${name}.webp`,
      { draw: () => aura() + glow(DISC, '#fffbf0', 0, 15), pixels: 256 },
    ]),
  ),
};

function sunriseCalendar(): string {
  // The blue header repeats the page's upper edge, from x 9 to 55 at y 12 with corners of 6, and
  // has no line of its own. If the page's box changes, the header's path must follow.
  return (
    piece(box(9, 12, 46, 45, 6), CREAM) +
    piece('M9 25V18Q9 12 15 12H49Q55 12 55 18V25z', BLUE, { line: 0, lift: 2 }) +
    bothSides(piece(box(18, 6, 5, 12, 2.5), '#e2ecf2', BOLD)) +
    piece(starPath(32, 40.5, 14, 9, 8, 1), '#ff9a26', { line: 0, lift: 1.5 }) +
    piece(ellipse(32, 40.5, 7), GOLD, { line: 1.8, lift: 2 })
  );
}

function party(): string {
  // Later shapes cover earlier ones: coat, head, then hair over the brow. The eye is drawn once
  // and mirrored, while the mouth already lies evenly about x 32.
  const trainer = (coat: string, skin: string, hair: string) =>
    piece('M17 57C17 43 23 39 32 39S47 43 47 57z', coat, BOLD) +
    piece(ellipse(32, 28, 11), skin, BOLD) +
    piece('M21 27C19 13 45 13 43 27Q38 25 36 21Q29 26 21 27z', hair, TRIM) +
    bothSides(mark(ellipse(28, 30, 1.3, 1.8))) +
    line('M29.5 34Q32 36.3 34.5 34', INK, 1.2);
  // The smaller two come first so that the middle one overlaps them. Their fixed points, -48 and
  // 112, both lie 80 from the middle, so scaling by 0.82 moves their centres to 17.6 and 46.4.
  return (
    scaled(0.82, -48, 12, trainer(GREEN, '#b4744a', '#3a2a30')) +
    scaled(0.82, 112, 12, trainer(BLUE, '#ffd9b3', '#f2a13a')) +
    transformed('translate(0 2)', trainer(RED, '#f5bd8c', '#8a4a24'))
  );
}

/** Fills a circle, since the profile cuts it to one. */
function sunMedal(): string {
  // The dots sit 26.5 from the centre, between the red field's radius of 23 and the medal's 29.5.
  // The burst's 22.5 keeps it just inside that field, and the numeral shares the centre of the
  // gold star, 32,35.
  return (
    piece(ellipse(32, 32, 29.5), GOLD, BOLD) +
    around(20, () => mark(ellipse(32, 5.5, 0.9), '#b8700f')) +
    piece(ellipse(32, 32, 23), '#c82c3c', { ...TRIM, lift: -2.5, rim: 0 }) +
    mark(starPath(32, 32, 22.5, 14, 12, 0.3), '#ff7a3c') +
    piece(starPath(32, 35, 17.5, 11.5, 5, 2), GOLD, TRIM) +
    piece(poly('25,20 23,10.5 28.5,14 32,8 35.5,14 41,10.5 39,20', 0.6), '#ffe680', TRIM) +
    numeral(1, 32, 35, 1.15)
  );
}

function snowMedal(): string {
  const arm = 'M32 20V5M32 13l-5.5-4M32 13l5.5-4';
  // The arms are drawn twice, 6.2 wide in ink and then 3.2 wide in pale ice, which leaves an ink
  // edge of 1.5 on either side. The ink round is finished first, so no dark arm cuts across a pale
  // one.
  return (
    piece(starPath(32, 32, 26, 22, 6, 1), '#3a78e0', BOLD) +
    around(6, () => line(arm, INK, 6.2)) +
    around(6, () => line(arm, '#e6f8ff', 3.2)) +
    piece(starPath(32, 32, 17, 17, 3, 1.5), '#7fdcf5', BOLD) +
    numeral(2, 32, 32, 1.3) +
    glint(24, 23.5, 2.6, 1.2)
  );
}

function hauntedBadge(): string {
  const batWing = 'M20 22C14 14 7 14 2.5 19C6 22 6 26 4.5 30C9 30 10 33 10 38C14 36 17 38 19 42z';
  const ghost = 'M21 46V31C21 15 43 15 43 31V46L39 43L35.5 47L32 43L28.5 47L25 43z';
  // The wings go first so that the badge hides their inner ends. The badge's outline is written
  // out twice and both copies must change together: the dark one shrinks by 0.82 about 32,33,
  // taking its left side from 14 to 17.24 and leaving an orange rim.
  return (
    bothSides(piece(batWing, '#5a3a8f', { ...BOLD, line: 1.8 })) +
    piece('M32 4L50 18V44Q44 55 32 60Q20 55 14 44V18z', '#ff8a24', BOLD) +
    scaled(0.82, 32, 33, mark('M32 4L50 18V44Q44 55 32 60Q20 55 14 44V18z', '#2f1c52')) +
    piece(ghost, '#f0fff6', TRIM) +
    bothSides(mark(ellipse(27.7, 30, 2.1, 3))) +
    mark(ellipse(32, 37, 2, 2.6)) +
    sparkle(32, 14, 3, '#b8ff8a')
  );
}
