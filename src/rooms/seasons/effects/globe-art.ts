// The layers of the snow globe. Lengths are radii of its glass, around the glass's centre.
import { starPath } from '../../../base/ui/icons/shapes';
import { TAU } from '../../../game/core/numbers';
import { fillDisc, fillOval, type Pen, type Sprite } from '../../../stage/fx2d/canvas';
import { blend, fill, glow, radial, sprite, stroke } from './sprites';

/** Half a layer's side: the stand reaches well below the glass. */
export const LAYER_REACH = 1.5;

/**
 * Pixels for one radius of the glass; a layer is 2 * 1.5 * 128 = 384 pixels wide.
 */
const RADIUS_PX = 128;
const WOOD = ['#2e170a', '#6e3c1d', '#a8673a', '#7a4522', '#5a2f15', '#24120a'];
const GOLD = ['#6a4508', '#ffe39a', '#c99a2e', '#fff3c4', '#7a5410'];
// biome-ignore format: places in one line
const STARS = [[-0.5, -0.62, 1.6], [0.1, -0.78, 1.2], [0.42, -0.5, 1.8], [-0.2, -0.42, 1.1], [0.62, -0.18, 1.2], [-0.7, -0.2, 1.3]];
/**
 * Drawn around 0, 0 within 28 units, which leaves room for the stroke on a sheet of 64.
 */
const SHARDS = [
  'M0-28L17 15L-14 11z',
  'M-6-28L20-8L8 25L-17 8z',
  'M0-28L8 27L-10 22z',
  'M-22-14L20-22L11 17z',
];
/**
 * The painters are function declarations, which is why they can be named here above their own
 * code.
 */
const PAINTERS = { sky: paintSky, scene: paintScene, glass: paintGlass, stand: paintStand };

/**
 * All layers share one size and one centre, so stamped at the same spot they fit together. The
 * painters can work in radii because the pen is scaled first.
 */
export function globeLayer(name: keyof typeof PAINTERS): Sprite {
  return sprite(`globe-${name}`, 2 * LAYER_REACH * RADIUS_PX, (pen) => {
    pen.scale(RADIUS_PX, RADIUS_PX);
    // Sky and scene are cut just inside the glass's edge, so its rim covers their border. The
    // stand must stay uncut, as it lies largely below the glass.
    if (name !== 'stand') {
      pen.arc(0, 0, name === 'glass' ? 1.01 : 0.985, 0, TAU);
      pen.clip();
    }
    PAINTERS[name](pen);
  });
}

/**
 * Variants wrap round the four outlines, so variant 5 takes the second. The outline itself serves
 * as the sprite's name, which keeps the shards apart.
 */
export function glassShard(variant: number): Sprite {
  const outline = SHARDS[variant % SHARDS.length];
  return sprite(outline, 64, (pen) => {
    fill(
      pen,
      outline,
      blend(pen.createLinearGradient(-28, -28, 28, 28), '#f0faffd9', '#aad7fa66', '#78b4eb99'),
    );
    stroke(pen, outline, '#ffffffd9', 2.2);
  });
}

function paintSky(pen: Pen): void {
  fillDisc(pen, blend(pen.createLinearGradient(0, -1, 0, 1), '#122c56f0', '#2c5e98e0', '#8cbeece6'), 0, 0, 1);
  glow(pen, -0.3, -0.55, 0.7, '#8cffd238', '#8cffd200');
  // The sizes of the stars are in pixels, unlike their places, and are divided because the pen is
  // scaled: 1.6 * 1.4 / 128 is a radius of 0.0175.
  for (const [x, y, size] of STARS) fillDisc(pen, '#ffffffd9', x, y, (size * 1.4) / RADIUS_PX);
  fill(pen, 'M-1 .2Q-.55-.12-.15 .16Q.3-.2 1 .12V1H-1z', '#c4e0fc6b');
}

/**
 * Paints from back to front. The ground's top is at 0.78 - 0.46 = 0.32, so the cabin, whose foot
 * is at 0.42, stands in the snow.
 */
function paintScene(pen: Pen): void {
  fillOval(pen, radial(pen, -0.2, -0.9, 1.6, '#fff', '#e4f0fc', '#a9c6e6'), 0, 0.78, 1.1, 0.46);
  paintCabin(pen);
  paintFir(pen);
  paintSnowman(pen);
  fillOval(pen, '#f6faff', -0.1, 0.72, 0.95, 0.16);
}

function paintCabin(pen: Pen): void {
  fill(pen, 'M-.43 .02h.06v.14h-.06z', '#5a2a18');
  fill(
    pen,
    'M-.63 .18h.34v.24h-.34z',
    blend(pen.createLinearGradient(-0.63, 0, -0.29, 0), '#b4553a', '#7a2e1c'),
  );
  fill(pen, 'M-.684 .196L-.46-.04L-.236 .196z', '#4a2214');
  fill(pen, 'M-.705 .203L-.46-.08L-.215 .203Q-.324 .15-.46 .06Q-.596 .15-.705 .203z', '#f6fbff');
  // The light comes before the pane, so that pane and bar stay sharp on top of it.
  glow(pen, -0.4, 0.3, 0.2, '#ffd678bf', '#ffd67800');
  fill(pen, 'M-.44 .247h.088v.091h-.088z', '#ffd27a');
  stroke(pen, 'M-.396 .247v.091', '#7a2e1c', 0.01);
  fill(pen, 'M-.569 .42v-.149h.082v.149z', '#3a1a0c');
}

function paintFir(pen: Pen): void {
  fill(pen, 'M.085 .25h.07v.13h-.07z', '#4a2c14');
  // Three tiers from the bottom up, each narrower and 0.22 higher. Feet lie at 0.268, 0.048 and
  // -0.172 and tips 0.368 above them, so a tier's foot covers the tip of the one below.
  for (const [tier, half] of [0.29, 0.22, 0.15].entries()) {
    const foot = 0.268 - 0.22 * tier;
    // Four waves of half / 2 add up to the tier's full width, so the snow's lower edge runs
    // exactly from its left corner to its right one.
    const scallops = `q${half / 4} .055 ${half / 2} 0`.repeat(4);
    fill(pen, `M.12 ${foot - 0.368}V${foot}h${-half}z`, '#2f8a5a');
    fill(pen, `M.12 ${foot - 0.368}V${foot}h${half}z`, '#1b5e3c');
    fill(
      pen,
      `M${0.12 - half} ${foot}${scallops}l${-0.2 * half}-.064q${-0.8 * half} .05 ${-1.6 * half} 0z`,
      '#f4f9ff',
    );
  }
  glow(pen, 0.12, -0.56, 0.16, '#ffe68ccc', '#ffe68c00');
  // The star's path is given in hundredths: 12, -56 becomes 0.12, -0.56, just above the top tip.
  // The scale must be undone, because the snowman is painted next with the same pen.
  pen.save();
  pen.scale(0.01, 0.01);
  fill(pen, starPath(12, -56, 9, 4, 5, 0.4), '#ffd166');
  pen.restore();
}

function paintSnowman(pen: Pen): void {
  const ball = (y: number, radius: number) =>
    fillOval(pen, radial(pen, -0.3, -0.3, 1.3, '#fff', '#bcd3ec'), 0.6, y, radius, radius);
  // The balls reach from 0.4 to 0.6 and from 0.28 to 0.42, so they overlap, and the scarf at 0.4
  // covers the joint.
  ball(0.5, 0.1);
  ball(0.35, 0.07);
  fill(pen, 'M.53 .4h.14v.03h-.14zM.62 .4h.03v.08h-.03z', '#e63946');
  fill(pen, 'M.6 .34l.07 .01l-.07 .015z', '#f08a24');
  for (const x of [0.58, 0.625]) fillDisc(pen, '#1a1a1a', x, 0.32, 0.01);
}

function paintGlass(pen: Pen): void {
  // The gradient starts at 0.7 of the radius with a clear colour, so the middle stays transparent
  // and the scene shows through.
  const rim = blend(
    pen.createRadialGradient(0, 0, 0.7, 0, 0, 1),
    '#dcf0ff00',
    '#c8e8ff0a',
    '#d6eeff30',
    '#ffffffcc',
  );
  fillDisc(pen, rim, 0, 0, 1);
  // Angles run clockwise from the right, since heights grow downward: these two shines lie at the
  // upper left, the next two at the lower right.
  stroke(pen, arc(0.78, 1.06 * Math.PI, 1.44 * Math.PI), '#ffffff2e', 0.17);
  stroke(pen, arc(0.8, 1.1 * Math.PI, 1.36 * Math.PI), '#ffffffc7', 0.05);
  stroke(pen, arc(0.95, 0.12, 1.2), '#b0e2ffe6', 0.03);
  stroke(pen, arc(0.9, 0.25, 1.05), '#b0e2ff66', 0.06);
  glow(pen, -0.36, -0.62, 0.12, '#fff', '#ffffff00');
  glow(pen, 0, 0.8, 0.5, '#ffd68c61', '#ffd68c00');
  // Moves and turns the pen without putting it back, so anything painted after this would be
  // shifted too.
  pen.translate(0.46, -0.44);
  pen.rotate(0.62);
  fill(pen, 'M-.125-.085h.11v.17h-.11zM.015-.085h.11v.17h-.11z', '#ffffff42');
}

function paintStand(pen: Pen): void {
  // Colours run from the left edge to the right one, dark at both ends, which makes flat shapes
  // look round.
  const across = (half: number, colours: string[]) =>
    blend(pen.createLinearGradient(-half, 0, half, 0), ...colours);
  // Both long edges bow downward by 0.07, so a band seems to wrap round the front. With top 1.2
  // and height 0.08 its lower edge is at 1.28 at the sides and 1.35 in the middle.
  const band = (half: number, top: number, height: number) =>
    `M${-half} ${top}a${half} .07 0 0 0 ${2 * half} 0v${height}a${half} .07 0 0 1 ${-2 * half} 0z`;
  // The shadow is the lowest part and ends at 1.32 + 0.122 = 1.442, just within LAYER_REACH; a
  // deeper stand needs a larger reach.
  fillOval(pen, '#00000061', 0, 1.32, 1.02, 0.122);
  fill(pen, band(0.94, 1.2, 0.08), across(0.94, WOOD));
  fillOval(pen, '#b87a48', 0, 1.2, 0.94, 0.08);
  fill(pen, 'M-.64 .8Q-.68 1.05-.86 1.19a.86 .06 0 0 0 1.72 0Q.68 1.05 .64 .8z', across(0.86, WOOD));
  fill(pen, band(0.72, 0.95, 0.06), across(0.74, GOLD));
  // Nine beads from 18 to 162 degrees follow the bow of the gold band. Bead 4 is at x 0 and y 0.98
  // + 0.07 = 1.05, midway between the band's edges there, 1.02 and 1.08.
  for (let bead = 0; bead <= 8; bead++) {
    const angle = Math.PI * (0.1 + 0.1 * bead);
    fillDisc(pen, '#fff6d6', -Math.cos(angle) * 0.72, 0.98 + Math.sin(angle) * 0.07, 0.016);
  }
  fillOval(pen, across(1, GOLD), 0, 1.165, 0.2, 0.06);
  stroke(pen, 'M-.05 1.165h.1M-.025 1.13l.05 .07M.025 1.13l-.05 .07', '#503208d9', 0.012);
  // Comes last to hide the top edge of the wood, which starts at 0.8.
  fill(pen, band(0.66, 0.73, 0.08), across(0.66, GOLD));
}

/**
 * A path along a circle round the glass's centre, clockwise on the screen. The flags ask for the
 * shorter way, so `to` must lie less than half a turn after `from`.
 */
function arc(radius: number, from: number, to: number): string {
  const at = (angle: number) => `${Math.cos(angle) * radius} ${Math.sin(angle) * radius}`;
  return `M${at(from)}A${radius} ${radius} 0 0 1 ${at(to)}`;
}
