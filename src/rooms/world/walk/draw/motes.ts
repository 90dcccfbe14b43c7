// What drifts through the air of a place, and the sparks of a pickup.
import { between, pickOne } from '../../../../game/core/chance';
import { TAU } from '../../../../game/core/numbers';
import { own } from '../../../../game/core/own';
import type { Spot } from '../../../../game/meta/world/field';
import { fillDisc, type Pen } from '../../../../stage/fx2d/canvas';
import { fillPolygon } from '../../../../stage/fx2d/strokes';
import { type Exploration, type Mote, type Place, project } from '../state';

/**
 * Keeps short-lived particles in walk.motes, moves them by elapsed time and paints them with a
 * fade. stepMotes ages the list and may add one drifting mote suited to the place, while burstAt
 * adds a spray of sparks to the same list, so both kinds age and draw alike afterwards. Positions
 * and speeds are in canvas units: a mote does not follow the ground once it is made. drawMotes
 * changes nothing in the list, so without stepMotes the air would stand still.
 */
type Range = readonly [number, number];

interface Air {
  colours: readonly string[];
  size: Range;
  vx: Range;
  vy: Range;
  seconds: Range;
  shape: Mote['shape'];
  /** New motes a second. */
  rate: number;
}

// biome-ignore format: a row for each kind of air
const AIRS = {
  lava: { colours: ['#ff6820', '#ff9a30', '#ffcc20', '#ff3a08'], size: [1.5, 4.5], vx: [-22, 22], vy: [-75, -30], seconds: [0.6, 1.5], shape: 'circle', rate: 3.5 },
  water: { colours: ['#d8f0ff', '#eef8ff', '#ffffff', '#b8dcff'], size: [1, 3.5], vx: [-30, 30], vy: [20, 60], seconds: [1.2, 2.5], shape: 'circle', rate: 2.5 },
  tree: { colours: ['#5aaa38', '#78c448', '#c8a030', '#a8d468'], size: [3, 8], vx: [-60, 60], vy: [-5, 35], seconds: [2, 4.5], shape: 'leaf', rate: 1.2 },
  crystal: { colours: ['#d090ff', '#e8c0ff', '#a050e8', '#f0d8ff'], size: [1.5, 4], vx: [-25, 25], vy: [-60, -18], seconds: [0.4, 1.1], shape: 'spark', rate: 3 },
  rock: { colours: ['#c0c8d8', '#d8e0f0', '#e8ecff'], size: [1, 2.5], vx: [-14, 14], vy: [-30, -8], seconds: [0.4, 0.9], shape: 'circle', rate: 0.6 },
  shadow: { colours: ['#4a1870', '#6a2898', '#8050b8', '#200840'], size: [4, 10], vx: [-16, 16], vy: [-38, -10], seconds: [1.6, 3.2], shape: 'circle', rate: 1.5 },
} as const satisfies Record<string, Air>;
const SHADOWED_PLACES = ['shadowabyss', 'voidvale', 'voidsanctum'];
/**
 * At these speeds a spark flies between 28 and 72 units before it is gone (70 * 0.4 and 180 *
 * 0.4).
 */
const BURST = { count: 12, speed: [70, 180], size: [2.5, 5.5], seconds: 0.4 } as const;
const OPACITY = 0.55;

/**
 * Takes dt in seconds. A call adds one mote at most, so the rate holds only while rate * dt stays
 * below 1: over lava, dt 0.02 gives a chance of 0.07.
 */
export function stepMotes(walk: Exploration, dt: number): void {
  for (const mote of walk.motes) {
    mote.life -= dt;
    mote.x += mote.vx * dt;
    mote.y += mote.vy * dt;
  }
  // A new array replaces the old one, so a reference kept from before goes stale. Dropping spent
  // motes here also keeps the opacity in drawMotes above zero.
  walk.motes = walk.motes.filter(({ life }) => life > 0);
  const { colours, size, vx, vy, seconds, shape, rate } = airOf(walk.place);
  if (Math.random() >= rate * dt) return;
  const life = within(seconds);
  const spot = { x: Math.random() * walk.view.width, y: Math.random() * walk.view.height };
  walk.motes.push({
    ...spot,
    vx: within(vx),
    vy: within(vy),
    r: within(size),
    life,
    maxLife: life,
    colour: pickOne(Math.random, colours),
    shape,
  });
}

export function burstAt(walk: Exploration, spot: Spot, colour: string): void {
  for (let made = 0; made < BURST.count; made++) {
    const [angle, speed] = [Math.random() * TAU, within(BURST.speed)];
    const flight = { vx: Math.cos(angle) * speed, vy: Math.sin(angle) * speed };
    walk.motes.push({
      ...project(walk, spot),
      ...flight,
      r: within(BURST.size),
      life: BURST.seconds,
      maxLife: BURST.seconds,
      colour,
      shape: 'spark',
    });
  }
}

export function drawMotes({ pen, motes }: Exploration): void {
  for (const mote of motes) {
    // Fades evenly with age: 0.55 when new, 0.275 at half its life.
    pen.globalAlpha = (OPACITY * mote.life) / mote.maxLife;
    drawMote(pen, mote);
  }
  pen.globalAlpha = 1;
}

function drawMote(pen: Pen, { x, y, vx, r, colour, shape }: Mote): void {
  if (shape === 'circle') fillDisc(pen, colour, x, y, r);
  else if (shape === 'spark')
    fillPolygon(pen, colour, x, y - 1.6 * r, x + 0.5 * r, y, x, y + 0.96 * r, x - 0.5 * r, y);
  else {
    pen.beginPath();
    // The tilt comes from the sideways speed, which stays fixed for a mote, so a leaf keeps its
    // angle: vx 60 gives 2.4 radians.
    pen.ellipse(x, y, 1.9 * r, 0.65 * r, 0.04 * vx, 0, TAU);
    pen.fillStyle = colour;
    pen.fill();
  }
}

/**
 * The place's id goes before its first obstacle kind, and a kind without a row gets the air of
 * rock.
 */
function airOf({ id, obstacle }: Place): Air {
  return SHADOWED_PLACES.includes(id) ? AIRS.shadow : (own(AIRS, obstacle[0]) ?? AIRS.rock);
}

function within([low, high]: Range): number {
  return between(Math.random, low, high);
}
