// What the lobby's tiles show of the season passes and of a chest still to be opened.
import { glint, line, mark, piece } from '../../src/base/ui/icons/clay';
import { deep, GOLD, lit, RED, WOOD } from '../../src/base/ui/icons/palette';
import { box, ellipse, poly, starPath } from '../../src/base/ui/icons/shapes';
import { around, bothSides, scaled, sparkle, transformed } from './drawing';
import type { IconPicture } from './icon-pictures';

const BOLD = { line: 2, lift: 2.4 };
const TRIM = { line: 1.2, lift: 1.3 };
/**
 * Used for both the metal and the field in crest, so a change here keeps the rim in step. It runs
 * from y 13 to 59 and from x 15 to 49.
 */
const SHIELD = 'M32 13Q41 17 49 17V35Q49 50 32 59Q15 50 15 35V17Q23 17 32 13z';

export const HUB_PICTURES: Record<string, IconPicture> = {
  'assets/icons/shop/pass-crest.webp': { draw: shadowCrest, pixels: 256 },
  'assets/icons/shop/pass-crest-s2.webp': { draw: winterCrest, pixels: 256 },
  'assets/terrain/pickup/chest.webp': { draw: treasureChest, pixels: 192 },
};

/**
 * The field is the same shield at 0.8 about 32,36, halfway between its top and bottom. That leaves
 * 4.6 of metal above and below (13 becomes 17.6) and 3.4 at the sides (15 becomes 18.4).
 */
function crest(metal: string, field: string): string {
  return (
    piece(SHIELD, metal, BOLD) + scaled(0.8, 32, 36, piece(SHIELD, field, { ...TRIM, lift: -2.5, rim: 0 }))
  );
}

function shadowCrest(): string {
  const wing = 'M18 23C13 15 7 12 2.5 13C2.5 20 5 24 8 26L4 27C5 32 8 35 11 36L8.5 38C10 42 14 44 19 44z';
  // Two arcs join the same two points: the long way round at radius 11, then the short way back at
  // 9.5. The points lie about 17.4 apart, so a radius under 8.7 would be enlarged by SVG and the
  // crescent would change shape.
  const moon = 'M34 24A11 11 0 1 0 42 39.5A9.5 9.5 0 0 1 34 24z';
  // Wings and crown come before the crest, which covers their inner ends; moon and sparkle must
  // follow it or the field would hide them.
  return (
    bothSides(piece(wing, '#9a5cf0', BOLD) + line('M8 26L15 29M11 36L16 36', deep('#9a5cf0', 2.6), 1)) +
    piece(poly('23,17 21,6 27.5,10.5 32,3 36.5,10.5 43,6 41,17', 0.8), GOLD, BOLD) +
    crest(GOLD, '#3a2170') +
    piece(moon, '#fff0b8', TRIM) +
    sparkle(38.5, 31, 4) +
    glint(20.5, 20, 2, 0.9, -10)
  );
}

function winterCrest(): string {
  const ice = '#a8e6fa';
  const spikes = poly('18,22 6,8 8,23 2.5,24 9,33 4,38 19,46', 0.8);
  const arm = 'M32 32V11M32 19l-6-5M32 19l6-5';
  const flake = around(6, () => line(arm, '#fff', 3.6));
  // The flake is halved about the grid's centre and then lowered by 3, so it sits in the field.
  // The berry comes last and covers the gap at x 32 between the mirrored leaves.
  return (
    bothSides(piece(spikes, ice, BOLD) + line('M8 23L15 29M9 33L15 36', '#4a9ad8', 1)) +
    piece(starPath(32, 12, 10, 5, 5, 1), GOLD, BOLD) +
    crest('#e2ecf2', '#2560c8') +
    transformed('translate(0 3)', scaled(0.5, 32, 32, flake)) +
    bothSides(piece('M31 55C27 49 21 49 17 52C20 58 26 59 31 55z', '#2fa85a', TRIM)) +
    piece(ellipse(32, 55, 3.2), RED, TRIM)
  );
}

function treasureChest(): string {
  // One path holds two closed shapes, the strap over the lid and the one down the body, so both
  // get the same finish and are mirrored together. They meet at y 31.
  const strap = `M13 31C13 21 14 14 17 11H23C21 16 20 22 20 31z${box(13, 31, 7, 25, 1.5)}`;
  // Order matters: the plank lines run the full width and are then covered by the straps. The band
  // from y 29 to 34.5 hides the joint of lid and body, and the lock plate lies over the band.
  return (
    piece(poly('8,31 56,31 54,56 10,56', 3), WOOD, BOLD) +
    line('M11 41H53M11 48H53', deep(WOOD, 2.4), 0.9, 0.7) +
    piece('M7 32C7 19 13 12 23 12H41C51 12 57 19 57 32z', lit(WOOD, 0.25), BOLD) +
    line('M11 21H53', deep(WOOD, 2.4), 0.9, 0.7) +
    bothSides(piece(strap, GOLD, TRIM)) +
    piece(box(5.5, 29, 53, 5.5, 2), GOLD, TRIM) +
    piece(poly('25,25 39,25 39,39 32,44 25,39', 2), GOLD, BOLD) +
    mark(ellipse(32, 32, 2.4) + poly('31,33 33,33 33.8,39 30.2,39', 0.3)) +
    glint(28, 16.5, 3, 1.1, -4) +
    sparkle(56, 10, 5)
  );
}
