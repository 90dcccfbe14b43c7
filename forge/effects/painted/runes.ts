// The rune of each element.
import { type Brush, lens, Paint, polar, type Ramp, shape, shifted, TAU, wobble } from '../paint';
import { type Glyph, polygram, sigil } from '../shapes';
import { TONES } from './parts';

/**
 * Each entry gives runeArt its tones, a figure for the middle, a glyph that is repeated round it,
 * the number of glyphs, and a seed. The seed only serves the wobble of the lines, so changing it
 * leaves the design alone.
 */
export const RUNES = {
  rune_fire: () =>
    runeArt(
      TONES.fire,
      (brush) => {
        polygram(brush, 3, 1, 0.6, 0.05);
        brush.tongue(0, 0.26, 0.6, 0.15, 0.06);
        // A cut takes away from what the brush has drawn so far, so the hollow in the flame has to
        // follow the flame.
        brush.cut(() => brush.tongue(0, 0.2, 0.3, 0.065, 0.03));
      },
      (brush, angle) => brush.tongue(...polar(angle, 0.64), 0.17, 0.045, 0.03, angle + Math.PI / 2),
      12,
      3,
    ),
  rune_ice: () =>
    runeArt(
      TONES.ice,
      (brush) => {
        for (let index = 0; index < 6; index++) {
          // The quarter turn back makes the first arm point straight up. The six arms then repeat
          // every 60°.
          const angle = (index / 6) * TAU - Math.PI / 2;
          brush.line([polar(angle, 0), polar(angle, 0.56)], 0.05);
          // Two twigs leave each arm at 0.32, one to either side. They gain 0.18 * cos(0.9), about
          // 0.11, and so end at 0.43, below the arm's own end at 0.56.
          for (const side of [-1, 1])
            brush.line(
              [
                polar(angle, 0.32),
                shifted(
                  polar(angle, 0.32),
                  Math.cos(angle + side * 0.9) * 0.18,
                  Math.sin(angle + side * 0.9) * 0.18,
                ),
              ],
              0.04,
            );
        }
      },
      (brush, angle) =>
        brush.poly([
          polar(angle, 0.66),
          shifted(polar(angle, 0.74), -Math.sin(angle) * 0.035, Math.cos(angle) * 0.035),
          polar(angle, 0.83),
          shifted(polar(angle, 0.74), Math.sin(angle) * 0.035, -Math.cos(angle) * 0.035),
        ]),
      12,
      4,
    ),
  // Ticks and small bolts take turns round the rim. The number of glyphs has to stay even, or two
  // of the same kind would meet. The seed of each bolt follows its index, so that they differ.
  rune_storm: () =>
    runeArt(
      TONES.storm,
      (brush) => {
        brush.poly([
          [0.1, -0.54],
          [-0.3, 0.08],
          [-0.02, 0.08],
          [-0.12, 0.54],
          [0.3, -0.12],
          [0.03, -0.12],
        ]);
      },
      (brush, angle, index) =>
        index % 2
          ? tick(brush, angle, 0.64, 0.18, 0.022)
          : brush.bolt(polar(angle, 0.5), polar(angle, 0.83), 0.035, 0.05, index + 2, 3),
      10,
      5,
    ),
  rune_water: () =>
    runeArt(
      TONES.water,
      (brush) => {
        for (let index = 0; index < 3; index++) {
          // The three arms start 2.09 radians apart but each runs for 2.5, so the inner end of one
          // passes under the start of the next and they read as one whirl.
          const angle = (index / 3) * TAU;
          brush.arcStroke({ from: angle, to: angle + 2.5, fromRadius: 0.52, toRadius: 0.1 }, lens(0.07, 0.6));
        }
      },
      (brush, angle) =>
        brush.arcStroke(
          { from: angle - 0.17, to: angle + 0.17, fromRadius: 0.72, toRadius: 0.78 },
          lens(0.035),
        ),
      12,
      6,
    ),
  ear_rune: () =>
    runeArt(
      TONES.earth,
      (brush) => {
        // Two peaks with a valley between them, the right one higher: -0.42 against -0.34.
        brush.poly([
          [-0.5, 0.34],
          [-0.16, -0.34],
          [0, -0.06],
          [0.16, -0.42],
          [0.5, 0.34],
        ]);
        // Inside a cut, polygons take away instead of adding. These two hollow out the peaks and
        // leave an outline, with a wider base because they stop at 0.22 while the mountain goes
        // down to 0.34.
        brush.cut(() => {
          brush.poly([
            [-0.24, 0.22],
            [-0.14, 0],
            [0, 0.22],
          ]);
          brush.poly([
            [0.08, 0.22],
            [0.17, -0.08],
            [0.3, 0.22],
          ]);
        });
      },
      (brush, angle) =>
        brush.poly(
          [
            [-0.05, -0.045],
            [0.05, -0.045],
            [0.05, 0.045],
            [-0.05, 0.045],
          ],
          ...polar(angle, 0.74),
          angle,
        ),
      12,
      8,
    ),
  nat_rune: () =>
    runeArt(
      TONES.nature,
      (brush) => {
        for (let index = 0; index < 4; index++) {
          // The eighth of a turn puts the petals on the diagonals.
          const angle = (index / 4) * TAU + Math.PI / 4;
          brush.stroke([polar(angle, 0.06), polar(angle, 0.56)], lens(0.12, 0.9));
          // The vein begins at 0.14 and ends at 0.42, well inside the petal, so the cut never
          // opens its tip.
          brush.cut(() => brush.line([polar(angle, 0.14), polar(angle, 0.42)], 0.03));
        }
        // Drawn after the cuts, so the middle stays whole and joins the four petals.
        brush.disc(0, 0, 0.07);
      },
      (brush, angle) => brush.stroke([polar(angle - 0.09, 0.67), polar(angle + 0.09, 0.82)], lens(0.04)),
      14,
      9,
    ),
  // Each third glyph is an arc and the two between are dots. The number of glyphs has to be a
  // multiple of 3 for the pattern to close; 15 gives five arcs and ten dots.
  sha_rune: () =>
    runeArt(
      TONES.shadow,
      (brush) => {
        // The upper lid. It shares its corners with the lower one, so that the two close to an
        // eye.
        brush.stroke(
          [
            [-0.56, 0],
            [0, -0.38],
            [0.56, 0],
          ],
          lens(0.055, 0.4),
        );
        brush.stroke(
          [
            [-0.56, 0],
            [0, 0.38],
            [0.56, 0],
          ],
          lens(0.055, 0.4),
        );
        // The slit of the pupil. It ends at 0.24 and leaves room to the lids.
        brush.stroke(
          [
            [0, -0.24],
            [0, 0.24],
          ],
          lens(0.11),
        );
      },
      (brush, angle, index) =>
        index % 3
          ? brush.disc(...polar(angle, 0.74), 0.028)
          : brush.arcStroke(
              { from: angle - 0.16, to: angle + 0.16, fromRadius: 0.7, toRadius: 0.7 },
              lens(0.055),
            ),
      15,
      10,
    ),
};

/** A bright line in a deep one, so that it holds on grass and in light. */
function runeArt(
  ramp: Ramp,
  figure: (brush: Brush) => void,
  glyph: Glyph,
  glyphs: number,
  seed: number,
): Paint {
  // Figure and glyphs are one shape before the wobble, so it bends them all alike. The shape is
  // kept because both the paint and the glow need it.
  const lines = wobble(
    shape((brush) => sigil(brush, glyphs, figure, glyph, 0.84)),
    0.008,
    18,
    seed,
  );
  // Uses tones 1, 2 and 4, so a ramp needs five. The light tones fill the line, and the deeper one
  // serves for both outline and glow.
  return new Paint()
    .cel(lines, [ramp[2], ramp[4]], { cuts: [0.3], wander: 0 })
    .outline(ramp[1], 0.022)
    .glow(lines, ramp[1], 0.07, 0.5);
}

/**
 * Both ends share one angle, so the tick runs straight outwards. In the storm rune it goes from
 * 0.64 to 0.82, level with the ends of the bolts at 0.83.
 */
function tick(brush: Brush, angle: number, radius: number, length: number, width: number): void {
  brush.stroke([polar(angle, radius), polar(angle, radius + length)], lens(width));
}
