// Path data for the simple forms icons are built from.

export function ellipse(cx: number, cy: number, rx: number, ry = rx): string {
  // Two half arcs, because an SVG arc that ends where it starts draws nothing. A radius of 11
  // around 32,32 starts at 21,32, goes 22 to the right and comes back.
  return `M${tenth(cx - rx)} ${tenth(cy)}a${rx} ${ry} 0 1 0 ${2 * rx} 0a${rx} ${ry} 0 1 0 ${-2 * rx} 0z`;
}

/** A polygon with softened corners. Points are pairs, or the text "x,y x,y ...". */
export function poly(points: string | number[][], radius = 4): string {
  const corners =
    typeof points === 'string'
      ? points
          .trim()
          .split(/\s+/)
          .map((pair) => pair.split(',').map(Number))
      : points;
  // Each corner becomes a curve from a point on the edge before it to a point on the edge after
  // it, with the corner itself as control point. The remainder closes the ring, so the first
  // corner's neighbour is the last. For a 10 by 10 box at 0,0 with radius 4 the path begins M0 4Q0
  // 0 4 0, then L6 0Q10 0 10 4.
  const segments = corners.map((corner, index) => {
    const before = corners[(index + corners.length - 1) % corners.length];
    const after = corners[(index + 1) % corners.length];
    const curve = `Q${corner[0]} ${corner[1]} ${stepToward(corner, after, radius)}`;
    // Only the first corner may move the pen; another M would split the outline into separate
    // shapes.
    return `${index ? 'L' : 'M'}${stepToward(corner, before, radius)}${curve}`;
  });
  return `${segments.join('')}z`;
}

export function box(x: number, y: number, width: number, height: number, radius = 4): string {
  return poly(`${x},${y} ${x + width},${y} ${x + width},${y + height} ${x},${y + height}`, radius);
}

/** The leaf cut of the whole game: two round corners, two tight ones. */
export function leafBox(x: number, y: number, size: number, big = size * 0.38, small = size * 0.14): string {
  const right = x + size;
  const bottom = y + size;
  return (
    `M${x + big} ${y}H${right - small}Q${right} ${y} ${right} ${y + small}V${bottom - big}` +
    `Q${right} ${bottom} ${right - big} ${bottom}H${x + small}Q${x} ${bottom} ${x} ${bottom - small}` +
    `V${y + big}Q${x} ${y} ${x + big} ${y}z`
  );
}

export function starPath(cx: number, cy: number, outer: number, inner: number, tips = 5, radius = 3): string {
  const corners = Array.from({ length: tips * 2 }, (_, index) => {
    // The quarter turn taken off makes the first tip point straight up. Five tips give ten
    // corners, 36 degrees apart, with tips at even places and notches at odd ones.
    const angle = (Math.PI * index) / tips - Math.PI / 2;
    const reach = index % 2 ? inner : outer;
    return [tenth(cx + Math.cos(angle) * reach), tenth(cy + Math.sin(angle) * reach)];
  });
  return poly(corners, radius);
}

export function paw(cx: number, cy: number, scale: number): string {
  return (
    ellipse(cx, cy + 4 * scale, 6 * scale, 5 * scale) +
    ellipse(cx - 8 * scale, cy - 2 * scale, 2.8 * scale, 3.6 * scale) +
    ellipse(cx, cy - 6.5 * scale, 2.9 * scale, 3.8 * scale) +
    ellipse(cx + 8 * scale, cy - 2 * scale, 2.8 * scale, 3.6 * scale)
  );
}

/** The point `distance` along an edge, but never past its middle. */
function stepToward(from: number[], to: number[], distance: number): string {
  // Two equal points have length 0; the 1 avoids a division by zero, and the result is the point
  // itself.
  const length = Math.hypot(to[0] - from[0], to[1] - from[1]) || 1;
  // Stopping at the middle keeps the curves at both ends of a short edge from crossing: a radius
  // of 4 on an edge of 6 becomes 3.
  const share = Math.min(distance, length / 2) / length;
  return `${tenth(from[0] + (to[0] - from[0]) * share)} ${tenth(from[1] + (to[1] - from[1]) * share)}`;
}

function tenth(value: number): number {
  return Math.round(value * 10) / 10;
}
