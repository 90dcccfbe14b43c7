// What stands on the hall's floor and lies in the bag, on the 64 grid. Each stands on the grid's lower edge.
import { glint, line, mark, piece } from '../../../src/base/ui/icons/clay';
import { deep, INK, lit } from '../../../src/base/ui/icons/palette';
import { box, ellipse, paw, poly, starPath } from '../../../src/base/ui/icons/shapes';
import { around, bothSides, scaled, sparkle, transformed } from '../drawing';

/**
 * Draws the movable things, and the small motifs that the hall shares, as SVG text on a grid of
 * 64. Small functions make the parts that occur in several pictures or in two states, such as the
 * cog, the chest and the lever; the table at the end names each picture and gives its drawing.
 * Shapes are joined from back to front, since later ones cover earlier ones. Motifs are often
 * drawn at full size and then shrunk into place, so their middle at (32, 32) matters.
 */
export const BRASS = '#e8b23c';
const OAK = '#a5673a';
export const STONE = '#9089b0';
export const BONE = '#f3ead2';
export const NIGHT = '#1b1030';
/**
 * Spans 5 to 59 across and 21 to 43 down, centred on (32, 32). The banner, the wallpaper and the
 * little house place it by that middle.
 */
export const BAT =
  'M32 27L29 22L28 28C22 21 12 21 5 28C10 29 12 32 12 36C16 33 20 34 22 39C26 36 29 38 32 43C35 38 38 36 42 39C44 34 48 33 52 36C52 32 54 29 59 28C52 21 42 21 36 28L35 22z';
const IRON = '#5d5878';
const VELVET = '#c23a5c';
const BOLD = { line: 2, lift: 2.6 };
/**
 * Spread into new objects where one value must differ, so the shared settings stay as they are.
 */
export const FINE = { line: 1.2, lift: 1.6, rim: 0.6 };

export function flame(x: number, y: number, size: number): string {
  // Drawn with its foot at (0, 0) and its tip 25 above, so `x` and `y` place the foot and `size`
  // lets it grow upward. At size 0.5 it is 12.5 high.
  const tongue =
    'M0 0C-9 0 -11 -9 -6 -15C-5 -12 -3 -12 -3 -14C-3 -19 0 -22 2 -25C3 -18 10 -15 10 -8C10 -3 6 0 0 0z';
  const fire = piece(tongue, '#ff8a1f', FINE) + mark('M0 -1C-5 -1 -5 -7 0 -13C5 -8 6 -1 0 -1z', '#ffee9a');
  return transformed(`translate(${x} ${y}) scale(${size})`, fire);
}

function cog(colour: string): string {
  // Eight teeth, 45 degrees apart. Each reaches down to y 17 while the disc's edge is at 13, so
  // the disc painted next hides their inner ends.
  const teeth = around(8, () => piece(box(27, 5, 10, 12, 2), colour, BOLD));
  return (
    teeth +
    piece(ellipse(32, 32, 19), colour, { ...BOLD, line: 1 }) +
    line(ellipse(32, 32, 12), deep(colour), 2) +
    mark(ellipse(32, 32, 6))
  );
}

function skull(): string {
  const head = 'M32 6C47 6 55 16 55 28C55 36 51 41 45 43V55H19V43C13 41 9 36 9 28C9 16 17 6 32 6z';
  // The eye socket and the tooth line are given for the left and mirrored; the nose lies on the
  // middle line and is drawn once.
  return (
    piece(head, BONE, BOLD) +
    bothSides(mark(ellipse(22, 29, 6.5)) + line('M27 47V55', INK, 2.4)) +
    mark(poly('32,35 36,42 28,42', 1))
  );
}

function keyhole(x: number, y: number): string {
  return (
    piece(box(x - 5, y - 6, 10, 13, 3), BRASS, FINE) +
    mark(ellipse(x, y - 1, 1.8)) +
    line(`M${x} ${y}v3.5`, INK, 1.6)
  );
}

function gem(outline: string, colour: string): string {
  // The flat top is the same outline at 52% about the middle: the corner (59, 26) moves to about
  // (46, 29). It is painted after the facet lines and covers their inner parts.
  const table = scaled(0.52, 32, 32, mark(poly(outline, 1), lit(colour, 0.55)));
  // The outline must be `x,y` pairs with one space between them, because each piece of the split
  // goes straight into a path as the end of a line from the middle.
  const facets = outline.split(' ').map((corner) => line(`M32 32L${corner}`, lit(colour, 0.6), 1, 0.6));
  return (
    piece(poly(outline, 3), colour, { ...BOLD, line: 2.6 }) +
    facets.join('') +
    table +
    glint(25, 22) +
    sparkle(52, 11, 7)
  );
}

/**
 * `sign` is a drawing on the full grid. It is flattened to .58 by .38 to lie on the disc, and its
 * middle lands at about (32, 45), close to the disc's own.
 */
function plate(sign: string): string {
  return (
    piece(ellipse(32, 48, 30, 14.5), '#4d4668', FINE) +
    piece(ellipse(32, 45.5, 27, 13), STONE, FINE) +
    transformed('translate(13.5 33) scale(.58 .38)', sign)
  );
}

function chest(isOpen: boolean): string {
  // Only the lid depends on the state. Both lids begin at y 23, so the two pictures share one
  // `top`, and the body painted later covers the lid's lower edge.
  const lid = isOpen
    ? piece(poly('10,23 54,23 58,40 6,40', 3), deep(OAK), FINE) +
      mark(poly('13,27 51,27 54,40 10,40', 2), NIGHT)
    : piece('M5 41V36C5 27 12 23 20 23H44C52 23 59 27 59 36V41z', OAK, FINE) +
      bothSides(piece(box(13, 23.5, 6, 17, 1), BRASS, FINE));
  const bands = bothSides(piece(box(13, 41, 6, 21, 1), BRASS, FINE));
  return (
    lid + piece(box(5, 40, 54, 22, 3), OAK, FINE) + line('M6 51H58', deep(OAK), 1) + bands + keyhole(32, 45)
  );
}

function lever(hasGear: boolean): string {
  // Painted before the housing, which hides the lower end of the rod.
  const handle =
    line('M32 44L17 13', INK, 7) +
    line('M32 44L17 13', '#cfdbe2', 3.4) +
    piece(ellipse(16, 11, 7.5), '#f2503f', BOLD);
  // At half size the cog's middle comes to (32, 44), exactly where the handle's rod ends. Without
  // the gear a dark socket with a small pin shows in that place.
  const axle = hasGear
    ? transformed('translate(16 28) scale(.5)', cog(BRASS))
    : mark(ellipse(32, 45, 9), NIGHT) + piece(ellipse(32, 45, 2.6), BRASS, FINE);
  return (
    handle + piece('M12 57C12 22 52 22 52 57z', IRON, BOLD) + piece(box(5, 55, 54, 7, 2), STONE, BOLD) + axle
  );
}

function fireBowl(inside: string): string {
  // `inside` goes between the bowl's far rim and its front, so whatever is passed in seems to sit
  // in the bowl with its foot hidden.
  return (
    bothSides(line('M22 48L15 61', INK, 6) + line('M22 48L15 61', BRASS, 3)) +
    piece(ellipse(32, 36, 27, 6), '#6f6a80', FINE) +
    inside +
    piece('M4 36Q32 46 60 36C58 49 46 55 32 55S6 49 4 36z', BRASS, FINE) +
    line('M13 46Q32 54 51 46', deep(BRASS), 1.4)
  );
}

function sleepingPanther(): string {
  const fur = '#57506b';
  return (
    piece(ellipse(37, 32, 17, 10), fur, FINE) +
    piece('M13 28L13 17L20 22H24L30 17L31 28C33 41 11 41 13 28z', fur, FINE) +
    line('M16 30q2 2 4 0M24 30q2 2 4 0', '#ffb347', 1.3) +
    line('M38 12h5l-5 6h5M47 4h7l-7 8h7', '#d9ccff', 1.6)
  );
}

function ghost(): string {
  const sheet = 'M12 56V28C12 0 52 0 52 28V56L45 50L39 58L32 51L25 58L19 50z';
  const face = bothSides(mark(ellipse(25, 26, 3, 4.5), NIGHT) + mark(ellipse(20, 34, 3, 1.8), '#ffb3d1'));
  return piece(sheet, '#e6f0ff', { ...BOLD, line: 0 }) + face + mark(ellipse(32, 36, 3, 3.6), NIGHT);
}

function cobweb(): string {
  // Directions from the corner at (0, 0), from straight right to straight down, as y grows
  // downward. The web therefore hangs in an upper left corner.
  const spokes = [0, 0.4, 0.8, 1.2, Math.PI / 2].map((angle) => [Math.cos(angle), Math.sin(angle)]);
  const ring = (reach: number) =>
    spokes.map(([x, y], index) => {
      // The first spoke has none before it and takes itself; the value goes unused there, as index
      // 0 only starts the ring with `M`.
      const [lastX, lastY] = spokes[Math.max(0, index - 1)];
      // Half the sum would be the midpoint between two spokes; 0.42 pulls the curve's control
      // point toward the corner, so the thread sags inward. For the first two spokes at reach 15
      // it is about (12.1, 2.5) instead of (14.4, 2.9).
      const sag = `${(x + lastX) * reach * 0.42} ${(y + lastY) * reach * 0.42}`;
      return `${index ? `Q${sag} ` : 'M'}${x * reach} ${y * reach}`;
    });
  const threads = [...spokes.map(([x, y]) => `M0 0L${x * 62} ${y * 62}`), ...[15, 28, 41, 54].flatMap(ring)];
  return line(threads.join(''), '#e9e2ff', 0.55, 0.8);
}

export function house(): string {
  const pane = (x: number, y: number, size: number, colour: string) =>
    piece(box(x, y, size, size, 1), colour, FINE) +
    line(`M${x + size / 2} ${y}v${size}M${x} ${y + size / 2}h${size}`, NIGHT, 0.9);
  return (
    piece(ellipse(43, 18, 15), '#ffe27a', { ...FINE, line: 0 }) +
    transformed('translate(38 4) scale(.3)', mark(BAT, NIGHT)) +
    piece('M10 61V42H5L21 30V22H17L29 4L41 22H37V30L58 42H53V61z', '#54358c', { ...BOLD, line: 1.6 }) +
    line('M20 21L29 7L38 21M38 32L53 41', '#a583e8', 1.2) +
    pane(25, 24, 8, '#ffc62e') +
    pane(14, 45, 7, '#ffb347') +
    pane(42, 45, 7, '#c9863a') +
    mark('M26 61V50C26 42 37 42 37 50V61z', NIGHT) +
    mark(ellipse(34.5, 54, 1), BRASS)
  );
}

/** `top` is where the picture begins on the grid: a low thing must not catch taps in the air above it. */
export const THINGS: Record<string, { draw(): string; top?: number }> = {
  'items/key': {
    // Drawn level, then turned about the grid's middle, which keeps the shape's numbers simple.
    draw: () =>
      transformed(
        'rotate(-40 32 32)',
        piece('M22 28H59V45H53V40H49V45H43V36H22z', BRASS, BOLD) +
          piece(ellipse(15, 32, 13), BRASS, BOLD) +
          mark(ellipse(15, 32, 5)),
      ),
  },
  'items/gear': { draw: () => cog(BRASS) },
  'items/scroll': {
    // The rolls come last and cover the sheet's ends: the sheet runs from y 12 to 52, the rolls
    // from 6 to 16 and from 48 to 58.
    draw: () =>
      piece('M14 12H50V28L45 31L50 34L45 37L50 40V52H14z', '#ffe9b8', BOLD) +
      line('M21 24H42M21 31H37M21 38H39', '#9a6a3a', 2.2) +
      piece(box(8, 6, 48, 10, 5), '#e8c488', BOLD) +
      piece(box(8, 48, 48, 10, 5), '#e8c488', BOLD),
  },
  'items/torch': {
    // The iron collar is painted after the flame and hides its foot, which is at y 31 while the
    // collar starts at 29.
    draw: () =>
      transformed(
        'rotate(14 32 32)',
        piece(poly('26,32 38,32 35,61 29,61', 2), OAK, BOLD) +
          flame(32, 31, 1.15) +
          piece(box(22, 29, 20, 8, 3), IRON, BOLD),
      ),
  },
  'items/tome': {
    draw: () =>
      piece(box(14, 12, 40, 46, 4), BONE, BOLD) +
      piece(box(10, 6, 42, 46, 4), '#6b3fb5', BOLD) +
      line('M18 7V51', NIGHT, 1.6) +
      piece('M38 16A13 13 0 1 0 46 36A11 11 0 0 1 38 16z', BRASS, FINE) +
      sparkle(44, 24, 4),
  },
  'items/gem_red': { draw: () => gem('18,10 46,10 59,26 32,59 5,26', '#ff5a4a') },
  'items/gem_green': { draw: () => gem('21,5 43,5 53,16 53,48 43,59 21,59 11,48 11,16', '#4adf7a') },
  'items/gem_blue': { draw: () => gem('32,3 57,32 32,61 7,32', '#4a9bff') },
  'items/gem_purple': { draw: () => gem('32,4 58,46 48,59 16,59 6,46', '#b06aff') },
  'items/armchair': {
    // The middle button, at x 32, is its own mirror image, so it can be listed with the pairs.
    draw: () =>
      bothSides(piece(box(12, 54, 6, 8, 2), OAK, FINE)) +
      piece('M13 44V16C13 7 22 7 25 6Q32 0 39 6C42 7 51 7 51 16V44z', VELVET, FINE) +
      bothSides(mark(ellipse(24, 18, 1.2) + ellipse(32, 25, 1.2) + ellipse(24, 31, 1.2), deep(VELVET, 3))) +
      piece(box(10, 46, 44, 10, 3), deep(VELVET), FINE) +
      piece('M15 48V41Q22 38 28 39Q34 31 41 39Q47 39 49 41V48z', lit(VELVET, 0.2), FINE) +
      bothSides(piece('M8 55V40C1 36 4 28 11 28C18 28 18 34 17 40V55z', VELVET, FINE)) +
      sparkle(40, 36, 3.5),
  },
  'items/chest': { draw: () => chest(false), top: 21 },
  'items/chest_open': { draw: () => chest(true), top: 21 },
  'items/lever': { draw: () => lever(false) },
  'items/lever_geared': { draw: () => lever(true) },
  'items/plate_gear': { draw: () => plate(cog(BRASS)), top: 30 },
  'items/plate_skull': { draw: () => plate(skull()), top: 30 },
  'items/plate_star': { draw: () => plate(piece(starPath(32, 35, 33, 14), '#6ad6ff', BOLD)), top: 30 },
  'items/crate': {
    draw: () =>
      piece(poly('13,14 51,14 57,22 7,22', 1), lit(OAK, 0.35), FINE) +
      piece(box(7, 22, 50, 40, 2), '#c98a4b', FINE) +
      mark(box(13, 28, 38, 28, 1), deep(OAK)) +
      line('M22 28V56M32 28V56M42 28V56', INK, 0.8, 0.6) +
      piece(poly('13,51 46,28 51,28 51,33 18,56 13,56', 0.5), '#c98a4b', FINE),
    top: 12,
  },
  'items/barrel': {
    // Each hoop is stroked twice, in ink 6 wide and then in grey 3.6 wide, which leaves an ink
    // edge of 1.2 on both sides.
    draw: () =>
      piece('M15 10H49C57 24 57 46 49 59Q32 65 15 59C7 46 7 24 15 10z', OAK, FINE) +
      line('M24 12Q19 36 24 61M40 12Q45 36 40 61M32 12V62', deep(OAK, 2.6), 1) +
      line('M11 23Q32 30 53 23M11 46Q32 53 53 46', INK, 6) +
      line('M11 23Q32 30 53 23M11 46Q32 53 53 46', '#a9b0c8', 3.6) +
      piece(ellipse(32, 10, 17, 5), lit(OAK, 0.3), FINE),
  },
  'items/rock': {
    draw: () =>
      piece(poly('4,54 10,31 25,19 45,22 58,38 60,56 48,62 14,62', 4), STONE, { ...BOLD, line: 1.5 }) +
      mark(poly('13,32 26,22 43,25 34,36', 2), lit(STONE)) +
      line('M34 36L39 47L35 55M39 47L50 46', deep(STONE, 3), 1.4),
    top: 16,
  },
  'items/pedestal': {
    // The upper slab's highest point is y 22, 29 less its radius of 7, so a `top` of 20 cuts
    // nothing off. A taller drawing would need a smaller `top`.
    draw: () =>
      piece(ellipse(32, 56, 25, 6.5), deep(STONE), FINE) +
      piece('M20 32H44V53Q32 59 20 53z', STONE, FINE) +
      line('M26 38V53M32 39V54M38 38V53', deep(STONE), 1.3) +
      piece(ellipse(32, 29, 22, 7), lit(STONE), FINE) +
      line(ellipse(32, 28.5, 15, 4), BRASS, 1.4),
    top: 20,
  },
  'items/lantern': {
    // The ring is painted first, so the cap covers its lower part, and the moon and its sparkle
    // lie on the glass.
    draw: () =>
      line(ellipse(32, 9, 6), INK, 5) +
      line(ellipse(32, 9, 6), BRASS, 2.4) +
      piece(poly('16,23 48,23 45,56 19,56', 3), '#8fd8ff', BOLD) +
      piece('M34 28A11 11 0 1 0 42 45A9.5 9.5 0 0 1 34 28z', '#fff6c2', { ...FINE, line: 0 }) +
      sparkle(39, 35, 3.5) +
      piece(poly('26,12 38,12 53,24 11,24', 2), BRASS, BOLD) +
      piece(box(14, 54, 36, 8, 3), BRASS, BOLD),
  },
  'items/firebowl': { draw: () => fireBowl(sleepingPanther()) },
  'items/firebowl_lit': { draw: () => fireBowl(flame(18, 42, 0.9) + flame(46, 42, 1) + flame(32, 43, 1.6)) },
  'items/paw': { draw: () => line(paw(32, 33, 1.8), '#5dffc4', 7, 0.3) + mark(paw(32, 33, 1.8), '#8dffd6') },
  'deco/cobweb': { draw: cobweb },
  'deco/ghost': { draw: ghost },
  house: { draw: house },
};
