// The hats without an opening, painted in their pictures' own pixels.
import { glint, line, mark } from '../../../src/base/ui/icons/clay';
import { poly } from '../../../src/base/ui/icons/shapes';
import { TAU } from '../../../src/game/core/numbers';
import { bead, COLOURS, clay, holly, inside, pom, small, sparkle } from './materials';

/**
 * Paints three hats as strings of SVG, placed by fixed pixel coordinates instead of around an
 * opening. As parts are painted in the order they are joined, hoops, crowns and muffs come after
 * the pieces whose ends they hide.
 */
export function earmuffs(): string {
  const hoop = 'M48 200C40 10 322 10 316 196L288 196C290 50 74 50 78 200Z';
  // One slanted stroke is turned about (182, 196), near the middle of the hoop's curve, so the
  // stripes fan out along it.
  const stripes = [-68, -41, -14, 14, 41, 68].map(
    (degrees) => `<g transform="rotate(${degrees} 182 196)">${line('M176 100L188 30', COLOURS.snow, 15)}</g>`,
  );
  const muff = (x: number, y: number, radius: number) => pom(x, y, radius, '#ffc1dd', '#e06aa6', 1.42);
  return (
    clay(hoop, COLOURS.red, { lift: 7 }) + inside(hoop, ...stripes) + muff(310, 220, 36) + muff(62, 226, 43)
  );
}

export function antlers(): string {
  const antler =
    'M26 250C28 226 36 204 48 186C26 176 14 152 18 128Q22 110 38 116Q46 122 46 136Q50 152 66 160C78 142 84 124 84 104' +
    'C70 88 64 64 70 44Q78 26 92 36Q98 44 96 56Q98 72 108 80C122 68 132 54 136 38Q146 20 160 32Q166 42 160 56C150 82 134 100 116 112' +
    'C116 124 114 134 110 144Q132 146 146 130Q160 120 168 132Q172 144 160 154C142 172 118 178 94 174C76 198 64 226 62 256Z';
  const hoop = 'M84 326C84 186 316 186 316 326Q304 338 292 326C288 222 112 222 108 326Q96 338 84 326Z';
  // The antler is drawn to the right of x = 0. The scale acts before the shift, so a tine at 168
  // lands at 368, or at 32 when mirrored.
  const side = (sign: number) =>
    clay(antler, COLOURS.wood, { lift: 9, transform: `translate(200 0) scale(${sign} 1)` });
  return (
    side(-1) +
    side(1) +
    clay(hoop, COLOURS.green, { lift: 7 }) +
    holly(140, 244, 0.85) +
    pom(250, 236, 22, '#ff5560', '#b01830')
  );
}

export function northstar(): string {
  // Only the top leans; the foot stays around x at 300, where the crown covers it. For the first
  // shard, x = 82 and a lean of -16 put the tip at 66.
  const shard = (x: number, top: number, halfWidth: number, lean: number) => {
    const [tipX, shoulder] = [x + lean, top + 44];
    const outline = poly(
      [
        [tipX, top],
        [tipX + halfWidth, shoulder],
        [x + halfWidth, 300],
        [x - halfWidth, 300],
        [tipX - halfWidth, shoulder],
      ],
      3,
    );
    // The left half, from the tip down to the middle of the foot, is lightened to look like a cut
    // face.
    const facet = mark(
      `M${tipX} ${top}L${tipX - halfWidth} ${shoulder}L${x - halfWidth} 300H${x}Z`,
      '#fff',
      0.45,
    );
    return clay(outline, COLOURS.ice, { line: 5.5, lift: 5 }) + inside(outline, facet);
  };
  const crown = poly(
    '46,322 26,204 84,256 108,190 144,246 176,140 206,246 240,190 262,256 318,204 298,322 172,340',
    7,
  );
  const circlet = 'M42 290Q172 322 302 290Q314 310 298 330Q172 364 46 330Q30 310 42 290Z';
  const frost = line('M60 300Q172 328 284 300', '#fff', 6, 0.75);
  const jewel = poly('174,244 196,274 174,304 152,274', 3);
  // The star comes after the crown because it overlaps it: its lowest point is at 86 + 70 = 156,
  // below the crown's middle peak at 140.
  return (
    shard(82, 170, 19, -16) +
    shard(264, 170, 19, 16) +
    shard(138, 140, 20, -8) +
    shard(212, 140, 20, 8) +
    clay(crown, COLOURS.gold, { lift: 11, rim: 0.8 }) +
    clay(circlet, '#ffdd6b', { line: 5.5, lift: 8 }) +
    frost +
    small(jewel, '#4fb8ff') +
    glint(168, 266, 7, 3.5, -55) +
    [
      [28, 202],
      [108, 188],
      [240, 188],
      [316, 202],
    ]
      .map(([x, y]) => bead(x, y, 12, '#eaf8ff'))
      .join('') +
    [
      [78, 318],
      [126, 327],
      [220, 327],
      [268, 318],
    ]
      .map(([x, y]) => bead(x, y, 7, '#4fb8ff'))
      .join('') +
    star(180, 86, 70) +
    sparkle(88, 276, 13) +
    sparkle(258, 278, 10)
  );
}

/** Eight points, the four on the axes longer, each with a light and a dark side. */
function star(x: number, y: number, radius: number): string {
  // Repeats every four points: long tip, notch, short tip, notch. A radius of 70 gives 70, 25.2,
  // 46.2 and 25.2.
  const reaches = [1, 0.36, 0.66, 0.36];
  // Sine for x and minus cosine for y start at the top and go clockwise.
  const points = Array.from({ length: 16 }, (_, index) => {
    const [angle, reach] = [(TAU * index) / 16, radius * reaches[index % 4]];
    return [x + reach * Math.sin(angle), y - reach * Math.cos(angle)];
  });
  const outline = poly(points, 2);
  // Even points are tips. Each is joined to the centre and the notch after it, so the dark side is
  // always the clockwise one. The last tip is 14, so the next index never runs past 15.
  const darkSides = points.flatMap((tip, index) =>
    index % 2 ? [] : [mark(`M${x} ${y}L${tip}L${points[index + 1]}Z`, '#e8920c', 0.5)],
  );
  return (
    clay(outline, '#ffe680', { line: 5.5, lift: 3 }) +
    inside(outline, ...darkSides) +
    sparkle(x, y, 0.42 * radius)
  );
}
