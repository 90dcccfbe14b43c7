// The height of the land and the light on it: painted once for a whole field, and laid over its flat ground by the
// walk's canvas and by its 3D view alike. The sun stands in the upper left, and every ledge is seen from the south.
import { clamp, lerp, smoothstep, TAU } from '../../../game/core/numbers';
import { hashText, randomStream } from '../../../game/core/rng';
import { type Field, isPool, type Obstacle, type Spot } from '../../../game/meta/world/field';
import { newSurface, type Pen, withStops } from '../../fx2d/canvas';

type Land = Pick<Field, 'W' | 'H' | 'obstacles'> & { id: string };

interface HeightMap {
  columns: number;
  rows: number;
  /** From 0 to 1, row by row, `STEP` apart. */
  heights: Float32Array;
}

/** Where land drops to the south, in the units of the field. */
interface Drop extends Spot {
  level: number;
  /** From 0, where the ledge turns its side to the eye, to 1, where it faces it. */
  faces: number;
  /** The piece of the same ledge to its left. */
  before?: Drop;
}

/** How far it reaches beyond the field, in world units. */
export const RELIEF_MARGIN = 200;

/** Pixels for a world unit. */
const SCALE = 0.5;
const STEP = 6;
const LATTICE = 64;
/** World units of one wave, and its share of the height. */
const WAVES = [
  [430, 0.74],
  [150, 0.26],
];
const STEEPNESS = 1.6;
/** The land drops by a ledge at each of these heights. */
const LEVELS = [0.3, 0.54, 0.78];
/** How far a ledge may bend between two columns and still be one. */
const BEND = 5 * STEP;
/** See-through, so that each place's own ground colours them. */
const WALL = {
  height: 32,
  rim: 4,
  ink: 3,
  shade: 'rgba(18,22,64,.1)',
  lower: 'rgba(40,20,46,.3)',
  face: 'rgba(255,214,170,.26)',
  line: 'rgba(30,18,34,.7)',
  lit: 'rgba(255,250,222,.3)',
};
const STONES = { earth: 'rgba(112,70,56,.78)', slate: 'rgba(52,58,104,.7)' };
/** Where brown earth would be out of place. */
const SLATE_PLACES: ReadonlySet<string> = new Set([
  'blizzardvault',
  'celestialrift',
  'crystalcave',
  'dnalab',
  'glacier',
  'obsidianspires',
  'shadowabyss',
  'speedtrial',
  'stormcolosseum',
  'thunder',
  'typhoonreef',
  'voidsanctum',
  'voidvale',
]);
/** Pieces that face the eye less than this would be slivers. */
const LEAST_FACE = 0.16;
/** World units of one stone in the wall, and of one tuft that hangs over its rim. */
const STONE = 54;
const TUFT = { width: 44, drop: 13, drift: 61 };
/** A ledge rises from the ground, and sinks into it, over so many columns. */
const TAPER = 9;
/** From the foot of the wall down: layers that add up to a soft shade. */
const FOOT_SHADES = [26, 19, 12];
const LIGHT = { sun: [255, 246, 200], dusk: [20, 26, 74], opacity: 0.34 };
const CLIFF = { depth: 96, cracks: 70, haze: 'rgba(12,18,52,.5)' };
const CAST = { colour: 'rgba(18,20,58,.3)', aside: 0.85, down: 0.4, long: 1.45, wide: 0.62, turn: 0.42 };
const BANK = { dark: 'rgba(18,20,50,.34)', lit: 'rgba(255,244,206,.34)', radii: 1.42 };

/** Covers the field and the margin around it. Null where there is no canvas to paint on. */
export function paintRelief({ id, W, H, obstacles }: Land): HTMLCanvasElement | null {
  const side = (length: number) => Math.round((length + 2 * RELIEF_MARGIN) * SCALE);
  const pen = newSurface(side(W), side(H));
  if (!pen) return null;
  const chance = randomStream(hashText(id));
  const map = heightMap(W, H, chance);
  pen.setTransform(SCALE, 0, 0, SCALE, RELIEF_MARGIN * SCALE, RELIEF_MARGIN * SCALE);
  lightLand(pen, map);
  raiseLedges(pen, map, SLATE_PLACES.has(id) ? STONES.slate : STONES.earth);
  for (const obstacle of obstacles) (isPool(obstacle) ? sinkPool : castShadow)(pen, obstacle);
  dropEdges(pen, W, H, chance);
  return pen.canvas;
}

function heightMap(W: number, H: number, chance: () => number): HeightMap {
  const lattice = Float32Array.from({ length: LATTICE * LATTICE }, chance);
  const [columns, rows] = [W, H].map((side) => Math.floor(side / STEP) + 1);
  const heights = new Float32Array(columns * rows);
  for (let row = 0; row < rows; row++) {
    for (let column = 0; column < columns; column++) {
      let sum = 0;
      for (const [wave, share] of WAVES)
        sum += share * noiseAt(lattice, (column * STEP) / wave, (row * STEP) / wave);
      heights[row * columns + column] = clamp(0.5 + (sum - 0.5) * STEEPNESS, 0, 1);
    }
  }
  return { columns, rows, heights };
}

function noiseAt(lattice: Float32Array, x: number, y: number): number {
  const [column, row] = [Math.floor(x), Math.floor(y)];
  const [across, down] = [smoothstep(0, 1, x - column), smoothstep(0, 1, y - row)];
  const value = (right: number, below: number) =>
    lattice[((row + below) % LATTICE) * LATTICE + ((column + right) % LATTICE)];
  return lerp(lerp(value(0, 0), value(1, 0), across), lerp(value(0, 1), value(1, 1), across), down);
}

/** High land lies in the sun, low land in the shade. */
function lightLand(pen: Pen, { columns, rows, heights }: HeightMap): void {
  const sheet = newSurface(columns, rows);
  if (!sheet) return;
  const picture = sheet.createImageData(columns, rows);
  for (const [at, height] of heights.entries()) {
    const rise = height - 0.5;
    picture.data.set([...(rise > 0 ? LIGHT.sun : LIGHT.dusk), 510 * Math.abs(rise) * LIGHT.opacity], 4 * at);
  }
  sheet.putImageData(picture, 0, 0);
  pen.drawImage(sheet.canvas, 0, 0, columns * STEP, rows * STEP);
}

/** A wall of stones under a rim that hangs over it in tufts, drawn with the dark line that all things have. */
function raiseLedges(pen: Pen, map: HeightMap, stone: string): void {
  const ledges = ledgesOf(map).filter(([, right]) => right.faces > LEAST_FACE);
  type Depth = (drop: Drop) => number;
  const band = (from: Depth, to: Depth, paint: string, isWanted = (_: Drop) => true) => {
    pen.fillStyle = paint;
    pen.beginPath();
    for (const [left, right] of ledges) {
      if (!isWanted(left)) continue;
      pen.moveTo(left.x, left.y + left.faces * from(left));
      pen.lineTo(right.x, right.y + right.faces * from(right));
      pen.lineTo(right.x, right.y + right.faces * to(right));
      pen.lineTo(left.x, left.y + left.faces * to(left));
    }
    pen.fill();
  };
  const { height, rim, ink } = WALL;
  const at = (depth: number) => () => depth;
  const foot: Depth = ({ x }) => height + 4 * Math.abs(Math.sin((Math.PI * x) / STONE));
  const tufts: Depth = ({ x }) =>
    TUFT.drop * Math.abs(Math.sin((Math.PI * x) / TUFT.width) * Math.cos(x / TUFT.drift));
  for (const depth of FOOT_SHADES) band(foot, at(height + depth), WALL.shade);
  band(tufts, foot, stone);
  band(at(0.6 * height), foot, WALL.lower);
  band(tufts, at(0.55 * height), WALL.face, ({ x }) => x % STONE >= 2 * STEP);
  band(foot, (drop) => foot(drop) + ink, WALL.line);
  band(tufts, (drop) => tufts(drop) + ink, WALL.line);
  band(at(-rim), tufts, WALL.lit);
}

/** Short pieces from column to column. */
function ledgesOf(map: HeightMap): [Drop, Drop][] {
  const pieces: [Drop, Drop][] = [];
  let before: Drop[] = [];
  for (let column = 0; column < map.columns; column++) {
    const drops = dropsIn(map, column);
    for (const drop of drops) {
      const joined = before.find(({ level, y }) => level === drop.level && Math.abs(y - drop.y) < BEND);
      if (!joined) continue;
      drop.faces = Math.min(1 - Math.abs(joined.y - drop.y) / BEND, joined.faces + 1 / TAPER);
      drop.before = joined;
      pieces.push([joined, drop]);
    }
    const goesOn = new Set(drops.map((drop) => drop.before));
    for (const drop of before) if (!goesOn.has(drop)) sinkIn(drop);
    before = drops;
  }
  return pieces;
}

function sinkIn(last: Drop): void {
  let drop: Drop | undefined = last;
  for (let count = 0; drop && count < TAPER; count++) {
    drop.faces = Math.min(drop.faces, count / TAPER);
    drop = drop.before;
  }
}

function dropsIn({ columns, rows, heights }: HeightMap, column: number): Drop[] {
  const drops: Drop[] = [];
  for (let row = 1; row < rows; row++) {
    const [above, here] = [heights[(row - 1) * columns + column], heights[row * columns + column]];
    for (const level of LEVELS) {
      if (above > level && here <= level)
        drops.push({
          level,
          faces: 0,
          x: column * STEP,
          y: (row - 1 + (above - level) / (above - here)) * STEP,
        });
    }
  }
  return drops;
}

function castShadow(pen: Pen, { x, y, r }: Obstacle): void {
  const { colour, aside, down, long, wide, turn } = CAST;
  pen.fillStyle = colour;
  pen.beginPath();
  pen.ellipse(x + aside * r, y + down * r, long * r, wide * r, turn, 0, TAU);
  pen.fill();
}

/** Its near bank catches the sun, the other one lies in shade. */
function sinkPool(pen: Pen, { x, y, r }: Obstacle): void {
  const reach = BANK.radii * r;
  const light = pen.createLinearGradient(x - reach, y - reach, x + reach, y + reach);
  pen.fillStyle = withStops(light, [
    [0.2, BANK.dark],
    [0.8, BANK.lit],
  ]);
  pen.beginPath();
  pen.ellipse(x, y, reach, reach, 0, 0, TAU);
  pen.fill();
}

/** The field is the top of a plateau: beyond it the land falls away. */
function dropEdges(pen: Pen, W: number, H: number, chance: () => number): void {
  const far = RELIEF_MARGIN;
  pen.beginPath();
  pen.rect(-far, -far, W + 2 * far, H + 2 * far);
  pen.rect(0, 0, W, H);
  pen.fillStyle = CLIFF.haze;
  pen.fill('evenodd');
  const wall = pen.createLinearGradient(0, H, 0, H + CLIFF.depth);
  pen.fillStyle = withStops(wall, [
    [0, 'rgba(34,24,58,.35)'],
    [0.6, 'rgba(20,14,44,.8)'],
    [1, 'rgba(12,10,34,0)'],
  ]);
  pen.fillRect(0, H, W, CLIFF.depth);
  pen.strokeStyle = 'rgba(16,10,36,.4)';
  for (let crack = 0; crack < CLIFF.cracks; crack++) {
    const x = ((crack + chance()) / CLIFF.cracks) * W;
    pen.lineWidth = lerp(2, 6, chance());
    pen.beginPath();
    pen.moveTo(x, H + 6);
    pen.lineTo(x + lerp(-8, 8, chance()), H + CLIFF.depth * lerp(0.3, 0.7, chance()));
    pen.stroke();
  }
}
