// Solid things: a silhouette covered in strokes that know where the sun stands.
import { clamp, TAU } from '../../../src/game/core/numbers';
import { css, mix, type Tones } from './colour';
import type { Landmark } from './composition';
import { newSheet, type Painter, type Sheet } from './painter';

/**
 * Corner points as [x, y] pairs in order around the shape. The last corner joins back to the
 * first, so the first is not repeated at the end.
 */
export type Outline = number[][];

interface FormOptions {
  /** How much haze lies before it. */
  air?: number;
  /** A window cut through it. */
  hole?: Outline;
  /** Straight edges, for what was built. */
  built?: boolean;
  /** How patchy the paint is: 1 for rock, little for shell and cloth. */
  grain?: number;
}

/** Places "x,y x,y ..." around the foot of a landmark. */
export function outlineAt(place: Pick<Landmark, 'x' | 'y' | 'scale'>, points: string): Outline {
  // Offsets grow with the landmark's scale and y runs downward, so negative y stands above the
  // foot. At x 100, y 500 and scale 0.5, "-22,4" becomes [89, 502].
  return points.split(' ').map((point) => {
    const [x, y] = point.split(',').map(Number);
    return [place.x + x * place.scale, place.y + y * place.scale];
  });
}

/**
 * The form is built on a small sheet of its own, so the clipping and the haze below act on this
 * form alone and not on what the scene already holds. The finished sheet is then laid over the
 * scene.
 */
export function paintForm(
  painter: Painter,
  outline: Outline,
  [lit, dark]: Tones,
  options: FormOptions = {},
): void {
  const { air = 0, hole = [], built = false, grain = 1 } = options;
  // The box is measured from the outline alone, so a hole has to lie inside it. Rounded corners
  // stay inside the box too, because the curves never leave the hull of their points.
  const left = Math.floor(Math.min(...outline.map(([x]) => x)));
  const top = Math.floor(Math.min(...outline.map(([, y]) => y)));
  const width = Math.ceil(Math.max(...outline.map(([x]) => x))) - left + 1;
  const height = Math.ceil(Math.max(...outline.map(([, y]) => y))) - top + 1;
  // Where the sun stands relative to the middle of the form, full at 300 pixels. With the middle
  // at x 400 and the sun at 550 it is 0.5.
  const side = clamp((painter.sunX - left - width / 2) / 300, -1, 1);
  const sheet = newSheet(width, height);
  // After this shift the small sheet takes scene coordinates, so the outline and the strokes need
  // no conversion.
  sheet.translate(-left, -top);
  sheet.fillStyle = css(mix(dark, lit, 0.4));
  sheet.beginPath();
  for (const loop of [outline, hole]) trace(sheet, loop, built);
  // With even-odd filling, a loop inside the outline stays empty whichever way round its points
  // run.
  sheet.fill('evenodd');
  // From here paint lands only where the silhouette already has some, which keeps strokes out of
  // the hole and off the surroundings.
  sheet.globalCompositeOperation = 'source-atop';
  // One stroke for every 34 square pixels of the box, so a box of 170 by 100 gets 500.
  for (let count = 0; count < (width * height) / 34; count++) {
    const across = painter.spread(1);
    const down = painter.spread(1);
    const x = left + ((across + 1) * width) / 2;
    const y = top + ((down + 1) * height) / 2;
    const patch = (painter.rough(x / 24, y / 80) - 0.5) * 1.2 * grain;
    // With the sun far to the right, the right edge starts from 0.82 and the left from -0.02. At
    // grain 1 the fourth term vanishes; at 0.35 it adds 0.325 at the top and takes 0.065 at the
    // bottom.
    const light =
      0.4 + across * side * 0.42 + patch + (1 - grain) * (0.2 - down * 0.3) + painter.spread(0.06);
    // Strokes stand upright in the middle and fan out by up to half a radian toward the sides,
    // which makes the form look round.
    const angle = Math.PI / 2 - across * 0.5 + painter.spread(0.3);
    painter.stroke(
      sheet,
      { x, y, length: painter.between(9, 33), width: painter.between(3, 9), angle },
      css(mix(dark, lit, light), 0.7),
    );
  }
  // The sheet still paints atop, so the haze tints the form without filling the box around it.
  sheet.fillStyle = css(painter.haze, air);
  sheet.fillRect(left, top, width, height);
  painter.scene.drawImage(sheet.canvas, left, top);
}

/** The soft shade that sets a thing on the ground. */
export function paintFootShade({ scene }: Painter, x: number, y: number, rx: number, ry: number): void {
  // The gradient is drawn around a unit circle and stretched by the scale below, since a radial
  // gradient alone cannot be elliptical. The shade ends at 1.4 times the radii: rx 110 reaches 154
  // pixels.
  const shade = scene.createRadialGradient(0, 0, 0.5, 0, 0, 1.4);
  shade.addColorStop(0, 'rgba(24,26,50,.55)');
  shade.addColorStop(1, 'rgba(24,26,50,0)');
  scene.save();
  scene.translate(x, y);
  scene.scale(rx, ry);
  scene.fillStyle = shade;
  scene.beginPath();
  scene.arc(0, 0, 1.4, 0, TAU);
  scene.fill();
  scene.restore();
}

/** Grass along the near half of an ellipse, to hide where a thing meets the ground. */
export function paintGrassRim(painter: Painter, x: number, y: number, rx: number, ry: number): void {
  const [lit, shaded] = painter.ground;
  for (let count = 0; count < rx * 1.2; count++) {
    // Angles from 0 to half a turn have a sine of 0 or more, and y runs downward, so the blades
    // keep to the front edge.
    const angle = painter.chance() * Math.PI;
    const colour = css(mix(shaded, lit, painter.chance()), 0.9);
    const [bladeX, bladeY] = [x + Math.cos(angle) * rx, y + Math.sin(angle) * ry];
    const lean = painter.spread(0.7) - Math.PI / 2;
    painter.stroke(
      painter.scene,
      { x: bladeX, y: bladeY, length: painter.between(8, 25), width: painter.between(3, 6), angle: lean },
      colour,
    );
  }
}

function trace(sheet: Sheet, loop: Outline, straight: boolean): void {
  // A form without a hole passes an empty loop, and the midpoints below need at least one corner.
  if (!loop.length) return;
  // The curve runs from the middle of one side to the middle of the next with the corner between
  // as its control point, so corners are rounded off and the joints stay smooth.
  const halfway = (index: number): [number, number] => {
    const [from, to] = [loop[index % loop.length], loop[(index + 1) % loop.length]];
    return [(from[0] + to[0]) / 2, (from[1] + to[1]) / 2];
  };
  sheet.moveTo(...halfway(0));
  // The count runs through loop.length so that corner 0 comes last. A triangle goes by corners 1,
  // 2 and 0, back to the midpoint where it began.
  for (let index = 1; index <= loop.length; index++) {
    const [x, y] = loop[index % loop.length];
    if (straight) sheet.lineTo(x, y);
    else sheet.quadraticCurveTo(x, y, ...halfway(index));
  }
  sheet.closePath();
}
