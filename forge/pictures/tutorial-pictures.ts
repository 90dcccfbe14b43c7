// The two tips before the tutorial: the storm's ring, and hiding in a bush.
import { glint, line, mark, piece } from '../../src/base/ui/icons/clay';
import { CREAM, GOLD, GREEN, INK, lit } from '../../src/base/ui/icons/palette';
import { ellipse, paw, poly } from '../../src/base/ui/icons/shapes';
import { around, bothSides } from './drawing';
import type { IconPicture } from './icon-pictures';

/**
 * Draws the two tutorial pictures on the 64 unit canvas and lists them under their asset paths.
 * Both build up from back to front, with thick outlines for the large shapes.
 */
const BOLD = { line: 2, lift: 2.4 };
const STORM = '#8a4fe0';

export const TUTORIAL_PICTURES: Record<string, IconPicture> = {
  'assets/ui/tutorial/dangerzone.webp': { draw: stormRing, pixels: 192 },
  'assets/ui/tutorial/hidebush.webp': { draw: eyesInBush, pixels: 192 },
};

function stormRing(): string {
  // Nine circles of radius 9, each 20 from the centre, stand about 13.7 apart and so overlap into
  // a closed ring. The green disc of radius 17 then covers their inner parts, which reach in to
  // 11.
  return (
    around(9, () => piece(ellipse(32, 12, 9), STORM, BOLD)) +
    piece(ellipse(32, 32, 17), GREEN, BOLD) +
    line(ellipse(32, 32, 15.2), CREAM, 1.4) +
    mark(paw(32, 33, 0.8), CREAM) +
    piece(poly('52,3 43,17 49,17 45,28 58,12 52,12', 0.6), GOLD, { line: 1.6, lift: 1 })
  );
}

function eyesInBush(): string {
  const leaves = '#3fa447';
  // The pupil sits one unit right of and below the centre of the white, so both eyes look inward
  // once mirrored.
  const eye =
    mark(ellipse(25, 36, 5, 6), '#fff') + mark(ellipse(26, 37, 2.6, 3.4), INK) + glint(25, 35.4, 1, 1);
  // The order does the hiding: leaves cover the foot of the ears, the dark hollow opens in the
  // leaves, and the front clumps come last, over the lower edge of the hollow.
  return (
    bothSides(piece(poly('15,24 15,6 28,17', 1.5), '#ff9a3c', BOLD)) +
    piece(ellipse(32, 27, 16, 14), leaves, BOLD) +
    bothSides(piece(ellipse(16, 39, 13), leaves, BOLD)) +
    mark(ellipse(32, 37, 15, 9), '#17381f') +
    bothSides(eye + piece(ellipse(20, 51, 11, 8), GREEN, BOLD)) +
    piece(ellipse(32, 52, 11, 9), lit(GREEN, 0.15), BOLD)
  );
}
