// What the winter pass gives beside hats: effects, frames and auras, as they lie on its tracks.
import { presentDrawing } from '../../../src/base/ui/art/gift-drawings';
import { glint, line, mark, piece } from '../../../src/base/ui/icons/clay';
import { BLUE, CREAM, GOLD, GREEN, INK, RED, WOOD } from '../../../src/base/ui/icons/palette';
import { box, ellipse, paw, poly, starPath } from '../../../src/base/ui/icons/shapes';
import { FLAME } from '../../../src/base/ui/icons/silhouettes';
import { around, bothSides, glow, scaled, sparkle, transformed } from '../drawing';
import { family } from './family';

/**
 * Builds the prizes from a few shared parts. The snowflake serves as an aura's motif, as the
 * ornament of a frame and as the head of the trail, while orb and frame are grounds that take
 * finished markup and lay it on top. Drawings that need no arguments are listed by name; those
 * that need a colour or a dressing are wrapped in an arrow, so nothing is drawn until it is
 * called.
 */
const BOLD = { line: 2.2, lift: 2.4 };
const TRIM = { line: 1.3, lift: 1.3 };
const SNOW = '#f2fbff';
const SWEETS = [RED, GREEN, GOLD, BLUE];

export const WINTER_PRIZES = {
  ...family('icons/season2', 320, {
    'big-present': () => presentDrawing('legendary'),
    'ko-snowglobe': snowGlobe,
    'ko-giftpop': giftPop,
    'trail-snowsparkle': trail,
    'frame-frosted': () =>
      frame(
        '#8fd8f8',
        around(4, () => scaled(0.3, 3, 3, snowflake())),
      ),
    'frame-gingerbread': () => frame('#c07a3a', icing()),
    'frame-lantern': () => frame('#8a2c3c', [13, 32, 51].map(lantern).join('')),
  }),
  ...family('icons/aura', 320, {
    snowflake: () => orb('#2f6fc8', scaled(0.68, 32, 32, snowflake())),
    candycane: () => orb('#2a8a62', candyCane()),
    hearth: () => orb('#7a2c2c', hearth()),
    aurora: () => orb('#241c66', aurora()),
  }),
};

function snowflake(): string {
  const arm = 'M32 32V6M32 16l-7-5M32 16l7-5';
  // The ink arms are finished before the first white arm begins; outlining arm by arm would draw
  // dark edges across the white where they meet in the middle. Widths of 8.5 and 4.2 leave 2.15 of
  // ink on either side.
  return (
    around(6, () => line(arm, INK, 8.5)) +
    around(6, () => line(arm, SNOW, 4.2)) +
    piece(starPath(32, 32, 8, 8, 3, 1), '#9fe4ff', TRIM)
  );
}

/** Every aura is a ball of light with its motif inside. */
function orb(colour: string, motif: string): string {
  return piece(ellipse(32, 32, 26), colour, BOLD) + motif + sparkle(55, 11, 6) + sparkle(8, 51, 4);
}

function candyCane(): string {
  const cane = 'M37 52V23C37 11 22 11 22 23';
  // Relies on line() writing exactly stroke-linecap="round"; if that text changes, replace finds
  // nothing and the cane turns plain red. The round caps have to go, since at width 7 each would
  // reach 3.5 into a gap of 4.5 from both ends and close it.
  const stripes = line(cane, RED, 7).replace('stroke-linecap="round"', 'stroke-dasharray="4.5 4.5"');
  return transformed('rotate(18 32 32)', line(cane, INK, 10.5) + line(cane, SNOW, 7) + stripes);
}

function hearth(): string {
  // The log is turned about its own centre, (17 + 15, 44 + 3) = (32, 47), so it tilts without
  // leaving the middle line. The small pale flame follows the large one to become its core.
  return (
    glow(ellipse(32, 32, 25), '#ffae42', 0.2, 26) +
    bothSides(piece(box(17, 44, 30, 6, 3), WOOD, { ...TRIM, transform: 'rotate(14 32 47)' })) +
    scaled(0.64, 32, 22, piece(FLAME, '#ff7a24', BOLD)) +
    scaled(0.32, 32, 37, mark(FLAME, '#ffe680'))
  );
}

function aurora(): string {
  const veil = (colour: string, down: number) =>
    transformed(
      `translate(0 ${down})`,
      line('M13 26C20 12 28 34 36 21S46 17 50 20', colour, 8, 0.35) +
        line('M13 28C20 14 28 36 36 23S46 19 50 22', colour, 3),
    );
  // The snowy ground comes after the veils and dips to y = 58, exactly where the orb of radius 26
  // around y = 32 ends.
  return (
    veil('#c48cff', -3) +
    veil('#5ef2c2', 6) +
    piece('M12 48L23 37L30 44L39 35L52 48Q44 58 32 58T12 48z', SNOW, TRIM) +
    sparkle(30, 13, 2.4)
  );
}

function snowGlobe(): string {
  // biome-ignore format: places in one line
  const flurry = [[19, 22], [27, 13], [42, 16], [47, 28], [17, 32], [39, 23]].map(([x, y]) => ellipse(x, y, 1.3));
  // The globe reaches down to y = 49 and the base starts at 46, so the base must come later to
  // seat the glass in it.
  return (
    piece(ellipse(32, 27, 22), '#58b4f0', BOLD) +
    mark('M13 38Q32 31 51 38Q44 49 32 49T13 38z', SNOW) +
    piece(poly('32,16 39,27 36,27 42,37 22,37 28,27 25,27', 1), GREEN, TRIM) +
    mark(flurry.join(''), SNOW) +
    piece(poly('17,46 47,46 52,59 12,59', 3), RED, BOLD) +
    mark(starPath(32, 52.5, 4.4, 2, 5, 0.4), GOLD) +
    glint(20, 15, 4.6, 1.8, -45)
  );
}

function giftPop(): string {
  // A turn of 18 degrees is half of 360 / 10, half the step between ten pieces. Colours repeat by
  // index % 4, so piece 9 is green and its neighbour, piece 0, is red.
  return (
    piece(starPath(32, 32, 28, 18, 10, 1), '#ffe680', BOLD) +
    around(10, (index) => transformed('rotate(18 32 32)', mark(box(30.5, 2, 3, 5, 0.6), SWEETS[index % 4]))) +
    transformed('rotate(-12 32 32)', scaled(0.86, 32, 2, presentDrawing('common')))
  );
}

function trail(): string {
  return (
    line('M8 55C26 56 20 34 42 26', '#7fd0ff', 13, 0.45) +
    piece(paw(13, 51, 0.66) + paw(28, 40, 0.8), SNOW, TRIM) +
    scaled(0.56, 62, 4, snowflake()) +
    sparkle(14, 30, 5) +
    sparkle(43, 50, 6)
  );
}

function frame(colour: string, dressing: string): string {
  // The opening runs from 17 to 47 inside a box from 8 to 56, which leaves a border 9 wide. The
  // dressing comes last, to lie on that border.
  return (
    piece(box(8, 8, 48, 48, 7), colour, BOLD) +
    piece(box(17, 17, 30, 30, 4), '#174759', { ...TRIM, lift: -2, rim: 0 }) +
    mark(paw(32, 33, 0.9), '#3b8796') +
    dressing
  );
}

function icing(): string {
  // The wave makes six steps of 5 from x = 17 and so ends at 47, the width of the frame's opening;
  // t mirrors the last curve, which makes it alternate. SWEETS holds four colours for the four
  // sides, so a fifth side would find none.
  return around(
    4,
    (side) =>
      line('M17 12.5q2.5-3 5 0t5 0t5 0t5 0t5 0t5 0', CREAM, 1.8) +
      piece(ellipse(11.5, 11.5, 4.4), SWEETS[side], TRIM),
  );
}

function lantern(x: number): string {
  // The middle lantern hangs 6 higher than its neighbours. It is known by its x alone, so the 32
  // here must match the one in the list of places for this frame.
  const y = x === 32 ? 11 : 17;
  return (
    piece(box(x - 2.6, y - 8, 5.2, 16, 1), GOLD, TRIM) +
    piece(ellipse(x, y, 7, 6.2), '#ff8a3c', TRIM) +
    mark(ellipse(x, y, 2.6, 5), '#ffe9a0') +
    line(`M${x} ${y + 9}v3`, GOLD, 1.6)
  );
}
