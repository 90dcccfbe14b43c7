// Glyphs of light, weather and plants.
import { withOpacity } from '../../../../game/core/colour';
import { arc, type Easel, oval, white } from './easel';

const MIDDLE = [0, 0] as const;

export function star(easel: Easel): void {
  // Four points at 1.5. The control points at 0.136 pull the edges close to the middle and make
  // the rays thin.
  const outline = 'M0 -1.5Q.136 -.136 1.5 0Q.136 .136 0 1.5Q-.136 .136 -1.5 0Q-.136 -.136 0 -1.5Z';
  const paint = easel.radial([-0.2, -0.2], MIDDLE, 1.5, [
    [0, '#ffffff'],
    [0.35, easel.tint(0.5)],
    [1, easel.tint(-0.25)],
  ]);
  easel.body(outline, paint, 0.09, 'rgba(42,23,16,.55)');
  easel.fill(oval(0, 0, 0.26), '#fff');
}

export function flake(easel: Easel): void {
  // A V whose corner sits on the arm at `at` and whose tips point outwards: `twigs(0.5, 0.28)`
  // reaches x 0.724 at 0.28 to either side.
  const twigs = (at: number, length: number) =>
    `M${at + 0.8 * length} ${-length}L${at} 0L${at + 0.8 * length} ${length}`;
  const arm = `M0 0H1${twigs(0.5, 0.28)}${twigs(0.75, 0.2)}`;
  // All six arms are painted in one layer before the next layer starts. Finishing arm by arm would
  // lay the dark border of one over the bright middle of its neighbours.
  easel.around(6, () => easel.line(arm, 0.3, 'rgba(40,90,160,.75)'));
  easel.around(6, () => easel.line(arm, 0.15, easel.colour));
  easel.around(6, () => easel.line(arm, 0.06, '#ffffff'));
  easel.fill(
    oval(0, 0, 0.2),
    easel.radial([-0.05, -0.05], MIDDLE, 0.25, [
      [0, '#fff'],
      [1, easel.colour],
    ]),
  );
}

export function leaf(easel: Easel): void {
  const outline = 'M-1.25 0Q-.2 -.75 1.25 0Q-.2 .75 -1.25 0Z';
  // Each pair of side veins leaves the midrib at `at` and ends 0.3 further towards the right tip.
  const sideVeins = [-0.5, 0, 0.5].map((at) => `M${at + 0.3} -.3L${at} 0L${at + 0.3} .3`).join('');
  easel.body(outline, easel.linear([-1, -0.6], [1, 0.6], easel.shaded(0.45, 0.55, -0.45)), 0.12);
  easel.line(`M-1.1 0H1.1${sideVeins}`, 0.08, easel.tint(-0.5));
  easel.line('M-.8 -.18Q-.1 -.45 .7 -.22', 0.07, 'rgba(255,255,230,.6)');
}

export function petal(easel: Easel): void {
  // The broad end is notched: its edge runs in to 0.72 between two corners at 1.
  const outline = 'M-1 0C-.6 -.75 .6 -.95 1 -.22L.72 0L1 .22C.6 .95 -.6 .75 -1 0Z';
  const paint = easel.radial([-0.7, 0], [0, -0.3], 1.3, [
    [0, '#fff6fa'],
    [0.45, easel.colour],
    [1, easel.tint(-0.25)],
  ]);
  easel.body(outline, paint, 0.08, easel.tint(-0.5));
  easel.line('M-.5 -.25Q0 -.55 .5 -.35', 0.07, white(0.75));
}

export function holly(easel: Easel): void {
  const blade =
    'M0 0Q.2 -.14 .3 -.4Q.52 -.22 .72 -.46Q.86 -.2 1.1 -.3Q1.14 -.08 1.35 0Q1.14 .08 1.1 .3Q.86 .2 .72 .46Q.52 .22 .3 .4Q.2 .14 0 0Z';
  // The leaves have a fixed green; the particle's colour goes to the berries alone.
  const green = easel.linear(
    [0.3, -0.45],
    [1, 0.45],
    [
      [0, '#6fe08e'],
      [0.5, '#1f9d55'],
      [1, '#0d5a2c'],
    ],
  );
  // The turn happens inside the mirroring, so it is mirrored too: both leaves tilt upwards, the
  // tip at about -0.46.
  easel.bothSides(() =>
    easel.turned(-0.35, () => {
      easel.body(blade, green, 0.08);
      easel.line('M.1 0H1.15', 0.05, 'rgba(220,255,220,.55)');
    }),
  );
  // Painted last, so that the berries cover the point where the leaves meet.
  for (const [x, y] of [
    [-0.2, -0.22],
    [0.22, -0.24],
    [0, 0.12],
  ]) {
    const paint = easel.radial([x - 0.08, y - 0.1], [x, y], 0.3, easel.shaded(0.6, 0.45, -0.45));
    easel.body(oval(x, y, 0.27), paint, 0.07);
    easel.fill(oval(x - 0.09, y - 0.1, 0.06), white(0.85));
  }
}

export function ember(easel: Easel): void {
  const paint = easel.radial([0, 0.25], [0, 0.1], 1.3, [
    [0, '#fffbe6'],
    [0.3, easel.tint(0.5)],
    [0.75, easel.colour],
    [1, easel.tint(-0.3)],
  ]);
  // A large flame in the colour with a small pale one inside it. Neither is outlined, so the ember
  // looks like light and not like a solid thing.
  easel.fill(drop(-1.6, 0.85, 0.5), paint);
  easel.fill(drop(-0.7, 0.55, 0.225), 'rgba(255,252,230,.9)');
}

export function bubble(easel: Easel): void {
  const film = (offset: number, opacity: number) => [offset, withOpacity(easel.colour, opacity)] as const;
  // The inner radius of 0.55 keeps the centre evenly faint, at an opacity of 0.06. The film
  // thickens from there to 0.6 at the rim.
  const paint = easel.radial(MIDDLE, MIDDLE, 1, [film(0, 0.06), film(0.75, 0.22), film(1, 0.6)], 0.55);
  easel.body(oval(0, 0, 1), paint, 0.09, easel.colour);
  // A tinted reflection at the lower right, and then a stronger white one at the upper left.
  easel.line(arc(0.88, 0.3, 1.6), 0.08, 'rgba(255,170,230,.45)');
  easel.line(arc(0.66, -2.6, -1.7), 0.13, white(0.95));
  easel.fill(oval(0.42, 0.42, 0.09), '#fff');
}

export function gem(easel: Easel): void {
  // Four facets meet at (0, -0.35), lightest at the upper left and darkest at the lower right, as
  // if lit from that side.
  easel.fill('M0 -.35V-1.3L-.85 -.35Z', easel.tint(0.65));
  easel.fill('M0 -.35V-1.3L.85 -.35Z', easel.tint(0.25));
  easel.fill('M0 -.35V1.3L-.85 -.35Z', easel.tint(0.05));
  easel.fill('M0 -.35V1.3L.85 -.35Z', easel.tint(-0.4));
  // The transparent fill leaves the facets as they are; this call is here for the outline around
  // all four.
  easel.body('M0 -1.3L.85 -.35L0 1.3L-.85 -.35Z', 'transparent', 0.09);
  easel.line('M-.78 -.35H.78M0 -.35V1.15', 0.05, white(0.5));
  easel.fill('M-.12 -.95L-.5 -.5H-.2Z', '#fff');
}

/** Pointed above, round below. */
function drop(tip: number, bottom: number, radius: number): string {
  // The height at which the drop is widest and its lower half circle begins. A tip at -1.6, a
  // bottom at 0.85 and a radius of 0.5 give a waist of 0.35 and a shoulder of -0.625.
  const waist = bottom - radius;
  const shoulder = `${(tip + waist) / 2}`;
  return `M0 ${tip}Q${radius} ${shoulder} ${radius} ${waist}A${radius} ${radius} 0 0 1 ${-radius} ${waist}Q${-radius} ${shoulder} 0 ${tip}Z`;
}

export function bolt(easel: Easel): void {
  const outline = 'M.25 -1.45L-.7 .2H-.08L-.3 1.45L.7 -.3H.08L.5 -1.45Z';
  // The gradient runs straight down, from a light top to a darker point.
  easel.body(outline, easel.linear([0, -1.4], [0, 1.4], easel.shaded(0.6, 0.5, -0.3)), 0.14);
  easel.line('M.2 -1.2L-.4 0', 0.09, white(0.8));
}

export function moon(easel: Easel): void {
  // Two long arcs between the same two points: out along a radius of 1.06 around the middle, and
  // back along 0.86. The gap between them is the sickle.
  const sickle = 'M.3 -1.02A1.06 1.06 0 1 0 .98 .42A.86 .86 0 1 1 .3 -1.02Z';
  easel.body(sickle, easel.radial([-0.5, -0.3], MIDDLE, 1.3, easel.shaded(0.6, 0.6, -0.35)), 0.08);
  easel.line('M-.3 -.78A.85 .85 0 0 0 -.72 .42', 0.08, white(0.6));
}
