// Buildings drawn by hand. Their material tells the level, from a hut of planks to a golden palace, and their roof
// the kind of facility.
import { mixColours } from '../../../../game/core/colour';
import { clamp } from '../../../../game/core/numbers';
import { own } from '../../../../game/core/own';
import { baseBox } from '../../../../game/meta/sanctuary/footprints';
import type { Point } from '../../../../game/meta/sanctuary/shapes';
import { fillOval, INK, type Pen } from '../../../../stage/fx2d/canvas';
import { fillPolygon, strokeWith } from '../../../../stage/fx2d/strokes';

/**
 * What a level looks like. The facility's type adds only the colour of the roof, while the roof's
 * form comes from here.
 */
interface Material {
  wall: string;
  seams: 'planks' | 'courses' | 'none';
  roof: 'steep' | 'wide' | 'gable';
  columns: number;
  windows: number;
  /**
   * The basis for the colour of the door and of the windows.
   */
  light: string;
  trim: string;
}

/**
 * In the order of the levels: level 1 takes the first entry. A further entry raises the highest
 * level that has a look of its own, since the clamp below follows the length.
 */
const MATERIALS: readonly Material[] = [
  {
    wall: '#a8713f',
    seams: 'planks',
    roof: 'steep',
    columns: 0,
    windows: 0,
    light: '#5a3418',
    trim: '#7a4f2c',
  },
  {
    wall: '#a9a79f',
    seams: 'courses',
    roof: 'steep',
    columns: 0,
    windows: 2,
    light: '#bfe3f7',
    trim: '#6e6e6e',
  },
  {
    wall: '#b8523c',
    seams: 'courses',
    roof: 'wide',
    columns: 0,
    windows: 2,
    light: '#ffd98a',
    trim: '#7d2a1c',
  },
  { wall: '#5d6582', seams: 'none', roof: 'wide', columns: 2, windows: 4, light: '#6fd6ff', trim: '#c9d2ea' },
  {
    wall: '#e9e1d2',
    seams: 'none',
    roof: 'gable',
    columns: 3,
    windows: 0,
    light: '#ffe2a6',
    trim: '#ffffff',
  },
  {
    wall: '#e2a92b',
    seams: 'none',
    roof: 'gable',
    columns: 4,
    windows: 0,
    light: '#fff4c4',
    trim: '#ffe27a',
  },
];
const ROOFS = {
  hq: '#d8452f',
  training: '#e08a2c',
  research: '#2f8fd0',
  habitat: '#4da648',
  magiclibrary: '#8457c9',
  gemshrine: '#1fb5c4',
  explorergate: '#b5672a',
  prismforge: '#a78bfa',
  nursery: '#f2a7b8',
};
const LINE = 4;

/** Fills the facility's base box from top to bottom. */
export function drawStandInBuilding(pen: Pen, type: string, level: number, at: Point, time: number): void {
  // Levels outside the table take its nearest end: 0 gives the planks and 9 the golden walls.
  const material = MATERIALS[clamp(level, 1, MATERIALS.length) - 1];
  // A type without a colour of its own gets the roof of the HQ.
  const roof = own(ROOFS, type) ?? ROOFS.hq;
  const { width, height } = baseBox(level);
  pen.save();
  // From here on the origin is the middle of the foot, and up is negative. For a base box 100 high
  // the foot lies 46 below `at`, and the top of the roof 54 above it.
  pen.translate(at.x, at.y + 0.46 * height);
  pen.lineJoin = 'round';
  fillOval(pen, 'rgba(30,20,10,0.28)', 0.06 * width, 0, 0.6 * width, 0.15 * height);
  drawWalls(pen, material, 0.84 * width, 0.6 * height);
  drawColumns(pen, material, 0.84 * width, 0.6 * height);
  drawOpenings(pen, material, 0.84 * width, 0.6 * height, time);
  // Last, so that it covers the upper ends of walls and columns: the eaves are at 0.56 of the
  // height while the walls reach 0.6.
  drawRoof(pen, material, roof, width, -0.56 * height, -height);
  pen.restore();
}

function drawWalls(pen: Pen, { wall, seams }: Material, width: number, height: number): void {
  const half = width / 2;
  // Fill, outline, fill again: the second fill hides the inner half of the outline, which is 8
  // wide, so that 4 remain outside the wall. The stroke relies on the path that the first fill
  // left behind.
  fillPolygon(pen, wall, -half, 0, -half, -height, half, -height, half, 0);
  strokeWith(pen, INK, 2 * LINE);
  fillPolygon(pen, wall, -half, 0, -half, -height, half, -height, half, 0);
  const shade = mixColours(wall, '#2a2040', 0.3);
  // The shaded strip takes the right side from 0.28 of the width to the edge at 0.5. The light
  // strip after it takes the left from -0.5 to -0.42.
  fillPolygon(pen, shade, 0.28 * width, 0, 0.28 * width, -height, half, -height, half, 0);
  fillPolygon(
    pen,
    mixColours(wall, '#fff3cf', 0.4),
    -half,
    0,
    -half,
    -height,
    -0.42 * width,
    -height,
    -0.42 * width,
    0,
  );
  if (seams === 'none') return;
  pen.beginPath();
  // Four seams cut the wall into five equal parts. On a wall 100 wide the planks meet at -30, -10,
  // 10 and 30; courses divide the height in the same way.
  for (let seam = 1; seam < 5; seam++) {
    if (seams === 'planks') {
      pen.moveTo(-half + (seam * width) / 5, 0);
      pen.lineTo(-half + (seam * width) / 5, -height);
    } else {
      pen.moveTo(-half, (-seam * height) / 5);
      pen.lineTo(half, (-seam * height) / 5);
    }
  }
  strokeWith(pen, mixColours(wall, INK, 0.35), 2);
}

function drawColumns(pen: Pen, { columns, trim }: Material, width: number, height: number): void {
  for (let column = 0; column < columns; column++) {
    // Spreads the columns from edge to edge: three on a width of 100 stand at -50, 0 and 50. A
    // single one goes to the middle, because the formula would divide zero by zero.
    const x = columns === 1 ? 0 : (column / (columns - 1) - 0.5) * width;
    fillPolygon(pen, trim, x - 5, 0, x - 5, -height, x + 5, -height, x + 5, 0);
    strokeWith(pen, INK, LINE / 2);
  }
}

function drawOpenings(
  pen: Pen,
  { windows, light, trim }: Material,
  width: number,
  height: number,
  time: number,
): void {
  // Half the width of the door, and also the radius of its arch. On walls 100 wide the door is 22
  // wide.
  const doorWidth = 0.11 * width;
  pen.beginPath();
  pen.moveTo(-doorWidth, 0);
  pen.lineTo(-doorWidth, -0.4 * height);
  pen.arc(0, -0.4 * height, doorWidth, Math.PI, 0);
  pen.lineTo(doorWidth, 0);
  // Where there are no windows the door is mixed with much less of the dark brown, so the light
  // shows there instead.
  pen.fillStyle = mixColours(light, '#3a2010', windows > 0 ? 0.75 : 0.25);
  pen.fill();
  strokeWith(pen, INK, LINE);
  for (let index = 0; index < windows; index++) {
    // Windows come in pairs, left then right, and each pair sits a row higher: 0 and 1 at 0.42 of
    // the height, 2 and 3 at 0.72.
    const row = Math.floor(index / 2);
    const x = (index % 2 === 0 ? -0.3 : 0.3) * width;
    const y = -(0.42 + 0.3 * row) * height;
    pen.beginPath();
    pen.roundRect(x - 6, y - 7, 12, 14, 3);
    // The share swings between 0 and 0.4. Adding the index shifts the phase, so that the windows
    // do not flicker in step.
    pen.fillStyle = mixColours(light, trim, 0.2 + 0.2 * Math.sin(2.2 * time + index));
    pen.fill();
    strokeWith(pen, INK, LINE / 2);
  }
}

function drawRoof(
  pen: Pen,
  { roof: form, trim }: Material,
  colour: string,
  width: number,
  eaves: number,
  top: number,
): void {
  // The eaves reach 0.52 of the full width to either side and the walls only 0.42, so the roof
  // juts out on both sides.
  const half = 0.52 * width;
  // Half the length of the flat top. For a width of 100 it is 4, 30 or 2, so only the wide form
  // has a broad top.
  const ridge = { steep: 0.04, wide: 0.3, gable: 0.02 }[form] * width;
  const outline = [-half, eaves, -ridge, top, ridge, top, half, eaves] as const;
  fillPolygon(pen, colour, ...outline);
  // The same outline trick as for the walls: the next fill covers the half of the line that lies
  // inside.
  strokeWith(pen, INK, 2 * LINE);
  fillPolygon(pen, colour, ...outline);
  fillPolygon(pen, mixColours(colour, '#2a2040', 0.35), ridge, top, half, eaves, 0.16 * width, eaves);
  fillPolygon(
    pen,
    mixColours(colour, '#fff3cf', 0.45),
    -half,
    eaves,
    -ridge,
    top,
    -ridge + 4,
    top,
    -0.4 * width,
    eaves,
  );
  // A beam 7 high along the eaves, from 3 above them to 4 below, hides where roof and wall meet.
  pen.fillStyle = form === 'gable' ? trim : mixColours(colour, INK, 0.45);
  pen.fillRect(-half, eaves - 3, 2 * half, 7);
}
