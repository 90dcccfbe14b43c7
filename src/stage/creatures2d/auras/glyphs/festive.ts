// Glyphs of the feasts: autumn's bats, pumpkins and ghosts, winter's sweets and bells, hearts and lanterns.
import { shadeColour } from '../../../../game/core/colour';
import { arc, type Easel, oval, white } from './easel';

const MIDDLE = [0, 0] as const;
const RIBBON = '#d62839';

/** `flap` runs from -1 (wings down) to 1 (up). */
export function bat(easel: Easel, flap: number): void {
  // y grows downwards, so wings up (`flap` 1) puts the tip at -0.9 and wings down at 0.9.
  const tip = -0.9 * flap;
  // The upper edge and the outermost curve follow the tip, while the scallops nearer the body stay
  // put, so the wing bends instead of turning stiffly. With `flap` at 1 the upper control point
  // lies at -1.33, with -1 at -0.07.
  const wing = `M0 -.2Q.8 ${0.7 * tip - 0.7} 1.75 ${tip}Q1.3 ${0.4 * tip + 0.05} 1.25 .42Q1 .15 .75 .5Q.4 .2 0 .45Z`;
  easel.bothSides(() => {
    easel.body(wing, easel.linear([0, tip - 0.4], [1.7, 0.5], easel.shaded(0.42, 0.6, -0.3)), 0.1);
    easel.line('M1.2 .33L.35 -.15L.73 .38', 0.06, 'rgba(200,170,255,.55)');
  });
  const fur = easel.tint(0.22);
  // Ears and head are one path, closed by the long way round a circle of radius 0.42. It is
  // painted after the wings and so covers their roots.
  const head = 'M-.39 -.16L-.38 -.72L-.12 -.38H.12L.38 -.72L.39 -.16A.42 .42 0 1 1 -.39 -.16Z';
  easel.body(
    head,
    easel.radial([-0.15, -0.2], MIDDLE, 0.5, [
      [0, shadeColour(fur, 0.35)],
      [1, fur],
    ]),
    0.1,
  );
  easel.bothSides(() => easel.fill(oval(0.15, -0.06, 0.09), '#ffd27a'));
  // A rim of light on the upper right of the head, from about -69 to 11 degrees.
  easel.line(arc(0.38, -1.2, 0.2), 0.06, 'rgba(200,170,255,.7)');
}

export function pumpkin(easel: Easel): void {
  // The outer ribs come first, so that the middle one overlaps both. Each rib has its own
  // highlight, 0.25 to the left of its centre.
  for (const [x, width] of [
    [-0.5, 0.55],
    [0.5, 0.55],
    [0, 0.62],
  ]) {
    const paint = easel.radial([x - 0.25, -0.35], [x, 0.05], 0.9, easel.shaded(0.45, 0.6, -0.45), 0.05);
    easel.body(oval(x, 0.05, width, 0.82), paint, 0.09);
  }
  easel.body('M-.14 -.72Q-.12 -1.02 .12 -1.15L.28 -1.02Q.12 -.92 .14 -.72Z', '#4c8a2e', 0.08);
  easel.bothSides(() => easel.fill('M.18 -.08H.5L.34 -.38Z', '#3a1a08'));
  easel.fill(grin(0.48, 0.2, 0.38, 0.55), '#3a1a08');
  easel.fill(oval(-0.55, -0.35, 0.12, 0.25, 0.4), white(0.4));
}

/** Stamped over the pumpkin with a flicker, so that the carving seems lit from inside. */
export function pumpkinFace(easel: Easel): void {
  // The fire is the same whatever the particle's colour. Its eyes and grin are slightly smaller
  // than the carved ones (half width 0.44 against 0.48), which leaves a dark edge around the
  // light. Both glyphs must keep the same extent, or the face would be scaled differently from the
  // pumpkin beneath it.
  const fire = easel.radial([0, 0.1], [0, 0.1], 0.6, [
    [0, '#fff6c0'],
    [0.6, '#ffc94a'],
    [1, '#ff8a1a'],
  ]);
  easel.bothSides(() => easel.fill('M.2 -.1H.46L.33 -.34Z', fire));
  easel.fill(grin(0.44, 0.22, 0.36, 0.5), fire);
}

export function ghost(easel: Easel): void {
  // A half circle for the head, straight sides, and a hem of three curves that each dip towards
  // 0.85.
  const sheet = 'M-.6 -.2A.6 .6 0 0 1 .6 -.2V.5Q.4 .85 .2 .5Q0 .85 -.2 .5Q-.4 .85 -.6 .5Z';
  const paint = easel.radial([-0.2, -0.4], MIDDLE, 0.9, [
    [0, '#ffffff'],
    [0.55, easel.colour],
    [1, easel.tint(-0.35)],
  ]);
  easel.body(sheet, paint, 0.07, 'rgba(42,60,70,.5)');
  easel.bothSides(() => {
    easel.fill(oval(0.2, -0.2, 0.09, 0.13), '#2b2440');
    easel.fill(oval(0.34, 0.02, 0.08), 'rgba(255,140,170,.5)');
  });
}

export function candy(easel: Easel): void {
  // The wrapper's ends start at 0.85, inside the sweet's radius of 1, so the sweet must be painted
  // after them to hide the joints.
  easel.bothSides(() => {
    easel.body(
      'M.85 -.12L1.65 -.5Q1.4 0 1.65 .5L.85 .12Z',
      'rgba(235,245,255,.75)',
      0.08,
      'rgba(42,23,16,.6)',
    );
    easel.line('M1 0L1.45 -.18', 0.06, white(0.9));
  });
  const sweet = oval(0, 0, 1);
  easel.fill(sweet, '#fffaf4');
  // Each swirl takes 30 degrees of the rim, since (0.866, 0.5) is the point at 30 degrees. Six of
  // them, 60 degrees apart, leave equally wide pale stripes between.
  easel.around(6, () => easel.fill('M0 0Q.5 -.35 1 0A1 1 0 0 1 .866 .5Q.55 -.02 0 0Z', easel.colour));
  // Clear at 0.6 of the radius, so the stripes show through between the light upper left and the
  // darkened edge.
  const shading = easel.radial([-0.35, -0.4], MIDDLE, 1, [
    [0, white(0.45)],
    [0.6, white(0)],
    [1, 'rgba(60,10,20,.35)'],
  ]);
  easel.body(sweet, shading, 0.1);
  easel.fill(oval(-0.38, -0.45, 0.25, 0.12, -0.6), white(0.85));
}

export function bell(easel: Easel): void {
  const body = 'M-.35 -.75Q0 -.98 .35 -.75C.68 -.5 .5 .15 .88 .55H-.88C-.5 .15 -.68 -.5 -.35 -.75Z';
  // The clapper goes first: the body and then the rim cover its upper part, and what shows hangs
  // below the rim.
  easel.body(oval(0, 0.7, 0.2), easel.tint(-0.55), 0.07);
  easel.body(body, easel.linear([-0.8, 0], [0.8, 0], easel.shaded(0.55, 0.35, -0.5)), 0.1);
  easel.body(oval(0, 0.55, 0.88, 0.16), easel.tint(-0.35), 0.07);
  easel.line('M-.26 -.55Q-.4 -.25 -.45 .22', 0.1, white(0.75));
  // The bow's loops are mirrored, and the knot painted next hides where they meet.
  easel.bothSides(() => easel.body(oval(0.28, -0.95, 0.3, 0.16, -0.4), RIBBON, 0.07));
  easel.body(oval(0, -0.9, 0.11), '#ff6b6b', 0.07);
}

export function heart(easel: Easel): void {
  const outline = 'M0 .9C-1.5 -.1 -.7 -1.25 0 -.35C.7 -1.25 1.5 -.1 0 .9Z';
  easel.body(outline, easel.radial([-0.4, -0.45], MIDDLE, 1.1, easel.shaded(0.6, 0.4, -0.45)), 0.09);
  easel.fill(oval(-0.42, -0.38, 0.2, 0.12, -0.7), white(0.85));
  easel.line('M.45 -.52Q.72 -.42 .66 -.08', 0.06, 'rgba(255,220,235,.6)');
}

export function lantern(easel: Easel): void {
  const paper = easel.radial([-0.15, 0.1], [0, 0.05], 1, [
    [0, '#fff3c8'],
    [0.22, easel.tint(0.35)],
    [0.6, easel.colour],
    [1, easel.tint(-0.45)],
  ]);
  // One gradient serves both caps, as it runs only from left to right.
  const brass = easel.linear(
    [-0.42, 0],
    [0.42, 0],
    [
      [0, '#e9b949'],
      [1, '#7a4a08'],
    ],
  );
  easel.body(oval(0, 0, 0.75, 1), paper, 0.09);
  // Three ribs in a single stroke: straight down the middle, back up along the right, then down
  // along the left.
  easel.line('M0 -1V1Q.68 0 0 -1Q-.68 0 0 1', 0.06, 'rgba(90,30,10,.45)');
  easel.line('M0 1.12V1.45', 0.1, RIBBON);
  // The caps cover the ends of the paper and of its ribs. The lower one ends at 1.12, where the
  // ribbon begins.
  easel.body('M-.42 -1.12h.84v.24h-.84Z', brass, 0.07);
  easel.body('M-.36 .9h.72v.22h-.72Z', brass, 0.07);
}

/** Its upper edge zigzags between `top` and `teeth`; its lower edge comes to a point at `chin`. */
function grin(halfWidth: number, top: number, teeth: number, chin: number): string {
  // Even points lie at `top`, odd ones at `teeth`. A half width of 0.48 puts them at x -0.48,
  // -0.24, 0, 0.24 and 0.48, so two teeth hang down.
  const zigzag = [-1, -0.5, 0, 0.5, 1].map(
    (share, index) => `${share * halfWidth} ${index % 2 ? teeth : top}`,
  );
  // Both lower curves have their control points at the height of `chin`, so they run level where
  // they meet in the middle.
  return `M${zigzag.join('L')}Q${0.7 * halfWidth} ${chin} 0 ${chin}Q${-0.7 * halfWidth} ${chin} ${zigzag[0]}Z`;
}

/** A fir tree in three tiers. */
export function fir(easel: Easel): void {
  easel.body('M-.16 1H.16V1.5H-.16Z', '#7a4a26', 0.09);
  // From the lowest tier to the highest, each covering the tip of the one before; the lowest also
  // covers the top of the trunk.
  for (const [top, half] of [
    [0, 1.05],
    [-0.65, 0.82],
    [-1.35, 0.58],
  ]) {
    const tier = `M0 ${top}L${half} ${top + 1.1}Q0 ${top + 1.4} ${-half} ${top + 1.1}Z`;
    easel.body(tier, easel.linear([-half, top], [half, top + 1.1], easel.shaded(0.35, 0.5, -0.4)), 0.09);
  }
}

export function web(easel: Easel): void {
  const turns = Array.from({ length: 8 }, (_, spoke) => (spoke * Math.PI) / 4);
  const at = (radius: number, angle: number) => `${radius * Math.cos(angle)} ${radius * Math.sin(angle)}`;
  const spokes = turns.map((angle) => `M0 0L${at(1.05, angle)}`).join('');
  // Threads sag towards the middle.
  const thread = (radius: number) =>
    turns
      .map(
        (angle) =>
          `M${at(radius, angle)}Q${at(0.8 * radius, angle + Math.PI / 8)} ${at(radius, angle + Math.PI / 4)}`,
      )
      .join('');
  const drawn = spokes + [0.35, 0.65, 0.95].map(thread).join('');
  // The same path is stroked twice, wide and dark, then at half that width in the colour, which
  // leaves a dark border on both sides.
  easel.line(drawn, 0.11, 'rgba(42,23,16,.6)');
  easel.line(drawn, 0.055, easel.colour);
}
