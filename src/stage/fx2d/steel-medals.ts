// The stick in plain steel, for as long as its painted medals have not arrived. Drawn around 0 with a radius of 1.
import { TAU } from '../../game/core/numbers';
import { fillDisc, type Pen, type Sprite, type Stops, spriteCache, withStops } from './canvas';
import { fillPolygon, strokeArc, strokeWith, traceLine } from './strokes';

export type MedalName = 'stick_base' | 'stick_knob';

/** How much of half its square a medal's ring takes, painted or not. */
export const RING_SHARE = 118 / 128;
/**
 * The drawing has 192 pixels from middle to edge, of which the ring share takes 177. The rest is
 * room for the shadow disc, which reaches down to 1.01 + 0.05 = 1.06 radii, about 188 pixels.
 */
const SIDE = 384;
const STEEL: Stops = [
  [0, '#f5f8fc'],
  [0.3, '#b4bccb'],
  [0.55, '#5d6475'],
  [0.8, '#dde2ec'],
  [1, '#7f8798'],
];
const WELL: Stops = [
  [0, 'rgba(18,26,46,.30)'],
  [0.75, 'rgba(12,18,34,.42)'],
  [1, 'rgba(6,10,22,.62)'],
];
const JEWEL: Stops = [
  [0, '#dfe8f8'],
  [0.5, '#6b7fa6'],
  [1, '#1c263b'],
];
/**
 * Where the steel ring ends and the middle begins, as a share of the radius. The base so gets a
 * thin ring of 0.1, the knob a broad one of 0.24.
 */
const INNER = { stick_base: 0.9, stick_knob: 0.76 };
/**
 * Keep this even: light and dark facets take turns, and an odd number would put two dark ones side
 * by side where the circle closes.
 */
const FACETS = 14;

const sprite = spriteCache();

/**
 * The name is the only key besides the fixed side, so the painting must depend on nothing else.
 */
export function steelMedal(name: MedalName): Sprite {
  return sprite(name, SIDE, (pen) => {
    pen.translate(SIDE / 2, SIDE / 2);
    // From here on 1 is the medal's radius, and line widths shrink with it: a width of 0.025 comes
    // out at about 4.4 pixels.
    pen.scale((SIDE / 2) * RING_SHARE, (SIDE / 2) * RING_SHARE);
    pen.lineCap = 'round';
    pen.lineJoin = 'round';
    paintRing(pen, INNER[name]);
    if (name === 'stick_base') paintWell(pen, INNER[name]);
    else paintJewel(pen, INNER[name]);
  });
}

function paintRing(pen: Pen, inner: number): void {
  fillDisc(pen, 'rgba(0,0,0,.34)', 0, 0.05, 1.01);
  // A stroke spreads evenly to both sides of its path, so this one covers exactly the band from
  // inner to 1. For the knob that is a width of 0.24 around 0.88, from 0.76 to 1.
  strokeArc(pen, withStops(pen.createLinearGradient(-1, -1, 1, 1), STEEL), 1 - inner, 0, 0, (1 + inner) / 2);
  // Angles run clockwise from the right, so this arc lights the upper left and the next one shades
  // the lower right. A gap of a tenth of the circle stays between them at either end.
  strokeArc(pen, 'rgba(255,255,255,.6)', 0.025, 0, 0, 0.965, 0.95 * Math.PI, 1.75 * Math.PI);
  strokeArc(pen, 'rgba(0,0,0,.35)', 0.025, 0, 0, 0.965, -0.05 * Math.PI, 0.75 * Math.PI);
  strokeArc(pen, 'rgba(0,0,0,.22)', 0.014, 0, 0, (1 + inner) / 2);
  strokeArc(pen, 'rgba(6,8,14,.9)', 0.022, 0, 0, 0.992);
  strokeArc(pen, 'rgba(6,8,14,.85)', 0.02, 0, 0, inner);
}

function paintWell(pen: Pen, inner: number): void {
  const ringWidth = 1 - inner;
  // Keeps the tick inside the ring with a margin on both sides. For an inner edge of 0.9 it runs
  // from 0.982 in to 0.912 and is 0.09 wide at its foot.
  const [tickFoot, tickTip, tickHalf] = [1 - 0.18 * ringWidth, inner + 0.12 * ringWidth, 0.45 * ringWidth];
  fillDisc(
    pen,
    withStops(pen.createRadialGradient(0, -0.2 * inner, 0.1 * inner, 0, 0, inner), WELL),
    0,
    0,
    inner,
  );
  strokeArc(pen, 'rgba(200,220,255,.14)', 0.015, 0, 0, 0.62 * inner);
  // Each round paints the tick and chevron at the top, then turns the pen. Four quarter turns
  // bring the pen back to where it began.
  for (let quarter = 0; quarter < 4; quarter++) {
    fillPolygon(pen, 'rgba(210,225,245,.9)', -tickHalf, -tickFoot, tickHalf, -tickFoot, 0, -tickTip);
    // Outlines the triangle, whose path fillPolygon has left on the pen.
    strokeWith(pen, 'rgba(0,0,0,.45)', 0.01);
    traceLine(pen, -0.07, 0.035 - 0.8 * inner, 0, -0.04 - 0.8 * inner, 0.07, 0.035 - 0.8 * inner);
    strokeWith(pen, 'rgba(220,235,255,.38)', 0.028);
    pen.rotate(TAU / 4);
  }
}

function paintJewel(pen: Pen, inner: number): void {
  // The scale and the clip below hold only until restore; the last two rings are measured in the
  // medal's own radius again.
  pen.save();
  pen.scale(inner, inner);
  fillDisc(pen, withStops(pen.createRadialGradient(-0.28, -0.34, 0.05, 0, 0, 1.08), JEWEL), 0, 0, 1);
  // Clips to the disc just filled, so it has to come before any other path is begun.
  pen.clip();
  for (let facet = 0; facet < FACETS; facet++) {
    // A single point starts the path, and the arc then joins it with a straight line, which makes
    // a wedge. The point lies off the middle, so the facets look unevenly cut; the arc runs out to
    // 1.1 and the clip trims it.
    traceLine(pen, 0.04, 0.05);
    pen.arc(0, 0, 1.1, (facet * TAU) / FACETS + 0.2, ((facet + 1) * TAU) / FACETS + 0.2);
    pen.fillStyle = facet % 2 ? 'rgba(255,255,255,.056)' : 'rgba(0,0,0,.08)';
    pen.fill();
  }
  // Only the inner half of this stroke survives the clip, a dark rim 0.07 wide.
  strokeArc(pen, 'rgba(0,0,0,.4)', 0.14, 0, 0, 1);
  pen.beginPath();
  pen.ellipse(0, -0.45, 0.72, 0.46, 0, 0, TAU);
  pen.fillStyle = withStops(pen.createLinearGradient(0, -1, 0, 0), [
    [0, 'rgba(255,255,255,.3)'],
    [1, 'rgba(255,255,255,0)'],
  ]);
  pen.fill();
  pen.restore();
  strokeArc(pen, 'rgba(255,255,255,.28)', 0.03, 0, 0, 0.42 * inner);
  strokeArc(pen, 'rgba(0,0,0,.18)', 0.02, 0, 0, 0.42 * inner + 0.03);
}
