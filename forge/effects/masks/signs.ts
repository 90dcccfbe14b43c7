// Masks of sigils, symbols and patterns.
import { type Brush, lens, lerp, Paint, polar, shape, TAU, wobble } from '../paint';
import { LIGHT, polygram, sigil, WHITE } from '../shapes';

/**
 * Draws line art with a Brush and tones it in one of two ways: rune for glowing sigils and
 * symbols, pane for patterns of flat cells. magic_04 alone calls cel directly, without a glow. The
 * round sigils hand sigil two callbacks, one for the centre and one that draws a mark at each
 * angle it is given. Angles run from the right and, with y growing downwards, -PI / 2 is the top.
 */
export const SIGN_MASKS = {
  magic_01: () =>
    rune(
      (brush) =>
        sigil(
          brush,
          12,
          (pen) => {
            pen.ring(0, 0, 0.3, 0.04);
            pen.tongue(0, 0.2, 0.42, 0.1, 0.03);
            // The tongues stand just outside the ring of 0.3. An unturned tongue points up, which
            // is the angle -PI / 2, so PI / 2 is added to make each one point outwards.
            for (let index = 0; index < 9; index++)
              pen.tongue(
                ...polar((index / 9) * TAU, 0.33),
                0.28,
                0.07,
                0.05,
                (index / 9) * TAU + Math.PI / 2,
              );
          },
          (pen, angle) => wedge(pen, angle, 0.68, 0.13, 0.05),
        ),
      1,
    ),
  magic_02: () =>
    rune(
      (brush) =>
        sigil(
          brush,
          8,
          (pen) => {
            polygram(pen, 8, 3, 0.63, 0.04);
            pen.ring(0, 0, 0.24, 0.05);
            pen.disc(0, 0, 0.1);
          },
          (pen, angle) => pen.disc(...polar(angle, 0.75), 0.05),
        ),
      2,
    ),
  magic_03: () =>
    rune(
      (brush) =>
        sigil(
          brush,
          24,
          (pen) => {
            pen.ring(0, 0, 0.18, 0.045);
            // Each ring spans radius 0.19 to 0.61. Neighbouring centres are about 0.35 apart, less
            // than two radii, so the rings interlace.
            for (let index = 0; index < 7; index++) pen.ring(...polar((index / 7) * TAU, 0.4), 0.21, 0.035);
          },
          (pen, angle, index) =>
            index % 2 ? wedge(pen, angle, 0.68, 0.08, 0.02) : wedge(pen, angle, 0.66, 0.16, 0.035),
        ),
      3,
    ),
  magic_04: () =>
    new Paint().cel(
      shape((brush) => {
        // Every third dot is large, which gives six large ones with two small ones between each
        // pair.
        for (let index = 0; index < 18; index++)
          brush.disc(...polar((index / 18) * TAU, 0.78), index % 3 ? 0.045 : 0.095);
        brush.ring(0, 0, 0.52, 0.03);
      }),
      ['#b0b0b0', WHITE],
      { cuts: [0.35] },
    ),
  magic_05: () =>
    rune((brush) => {
      brush.ring(0, 0, 0.86, 0.05);
      // The arms start at equal steps from the top and wind inwards from radius 0.78 to 0.14 over
      // 1.9 radians, each with a dot of its own.
      for (let index = 0; index < 5; index++) {
        const angle = (index / 5) * TAU - Math.PI / 2;
        brush.arcStroke({ from: angle, to: angle + 1.9, fromRadius: 0.78, toRadius: 0.14 }, lens(0.075, 0.6));
        brush.disc(...polar(angle + 0.75, 0.64), 0.045);
      }
    }, 5),
  symbol_01: () =>
    rune((brush) => {
      // This stroke and the next share their end points, so the two arcs close into an eye.
      brush.stroke(
        [
          [-0.86, 0],
          [0, -0.56],
          [0.86, 0],
        ],
        lens(0.07, 0.4),
      );
      brush.stroke(
        [
          [-0.86, 0],
          [0, 0.56],
          [0.86, 0],
        ],
        lens(0.07, 0.4),
      );
      brush.disc(0, 0, 0.26);
      // Cuts a narrow upright slit out of the disc, so it has to come after it.
      brush.cut(() => brush.disc(0, 0, 0.05, 0.19));
      // Five lashes fan out around the top, 0.36 radians apart. They start at radius 0.6 and end
      // at 0.8.
      for (let index = 0; index < 5; index++)
        wedge(brush, -Math.PI / 2 + (index - 2) * 0.36, 0.6, 0.2, 0.035);
    }, 6),
  symbol_02: () =>
    rune((brush) => {
      polygram(brush, 6, 1, 0.84, 0.07);
      for (let index = 0; index < 3; index++) {
        const angle = (index / 3) * TAU - Math.PI / 2;
        brush.line([[0, 0], polar(angle, 0.8)], 0.06);
        // A third of PI is half the angle between two spokes, so each disc sits midway between
        // them.
        brush.disc(...polar(angle + Math.PI / 3, 0.46), 0.1);
      }
      brush.disc(0, 0, 0.15);
    }, 7),
  window_01: () =>
    pane((brush) => {
      // One square is drawn around the origin and moved to four places. The offset of 0.43 less
      // the half side of 0.36 leaves a bar of 0.14 between the panes.
      for (const x of [-1, 1])
        for (const y of [-1, 1])
          brush.poly(
            [
              [-0.36, -0.36],
              [0.36, -0.36],
              [0.36, 0.36],
              [-0.36, 0.36],
            ],
            x * 0.43,
            y * 0.43,
          );
    }),
  window_02: () =>
    pane((brush) => {
      for (let index = 0; index < 8; index++) {
        // A share is about 0.785 radians and a pane covers 0.07 to 0.71 of it at the rim, so about
        // 0.14 stays open for the bar. The corner at 0.4 reaches further out and bends the rim.
        const angle = (index / 8) * TAU;
        brush.poly([
          polar(angle + 0.07, 0.86),
          polar(angle + 0.4, 0.9),
          polar(angle + 0.71, 0.86),
          polar(angle + 0.6, 0.34),
          polar(angle + 0.2, 0.34),
        ]);
      }
      brush.disc(0, 0, 0.24);
    }),
  window_03: () =>
    pane((brush) => {
      // The test keeps 25 cells that form a diamond in columns and rows. Placing them by
      // difference and sum turns the grid by 45 degrees, so on the mask they fill an upright
      // square.
      for (let column = -3; column <= 3; column++)
        for (let row = -3; row <= 3; row++)
          if (Math.abs(column) + Math.abs(row) < 4)
            brush.poly(
              [
                [0, -0.13],
                [0.13, 0],
                [0, 0.13],
                [-0.13, 0],
              ],
              (column - row) * 0.145,
              (column + row) * 0.145,
            );
    }),
  window_04: () => pane(hexes(0.19, 0.014)),
};

function wedge(brush: Brush, angle: number, radius: number, length: number, width: number): void {
  // The triangle is laid out along the x axis and then turned about the origin by the angle. The
  // tip lies at radius + length, and width is half of the base: 0.68, 0.13 and 0.05 give a tip at
  // 0.81 on a base 0.1 wide.
  brush.poly(
    [
      [radius + length, 0],
      [radius, width],
      [radius, -width],
    ],
    0,
    0,
    angle,
  );
}

function rune(draw: (brush: Brush) => void, seed: number): Paint {
  // The wobbled field is made once and used for both the lines and the glow, so that the glow
  // follows the same unsteady edge.
  const lines = wobble(shape(draw), 0.006, 22, seed);
  return new Paint()
    .cel(lines, ['#bebebe', WHITE], { cuts: [0.35], wander: 0 })
    .glow(lines, WHITE, 0.05, 0.4);
}

function pane(cells: (brush: Brush) => void): Paint {
  return new Paint().cel(shape(cells), LIGHT, { cuts: [0.3, 0.68], wander: 0.05 });
}

/** A honeycomb whose cells shrink towards its edge. */
function hexes(radius: number, gap: number): (brush: Brush) => void {
  return (brush) => {
    // The range from -4 to 4 covers the circle for the radius of 0.19. At a radius of 0.1, column
    // 5 would lie at x = 0.75, still inside the limit, and would be missing.
    for (let column = -4; column <= 4; column++) {
      for (let row = -4; row <= 4; row++) {
        const x = 1.5 * radius * column;
        // Each column is moved by half a cell against its neighbour, as a honeycomb needs.
        const y = Math.sqrt(3) * radius * (row + column / 2);
        const distance = Math.hypot(x, y);
        // Six steps turn the blob into a hexagon. With a radius of 0.19 and a gap of 0.014, the
        // middle cell gets 0.176 * 1.05, about 0.185, and one at distance 0.33 about 0.159.
        if (distance < 0.8) brush.blob(x, y, () => (radius - gap) * lerp(1.05, 0.6, distance), 6);
      }
    }
  };
}
