// Draws the arenas from above, as the game compiles them, so that a layout can be judged.

import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { createCanvas, type SKRSContext2D } from '@napi-rs/canvas';
import { type Circle, compile, HEISTMAP, mapIds, type Point } from '../../src/game/arenas';

/**
 * Packs arenas as panels onto numbered PNG sheets. A panel is a closure that builds its map only
 * when drawn, so drawSheets just moves the pen to a slot and calls it. Inside a panel, floor comes
 * first, since it sets the scale that lets later shapes use arena coordinates. Painting order is
 * stacking order, so spawns end up above walls and bushes.
 */
const PANEL = { width: 960, height: 534, columns: 2, perSheet: 6 };
const INK = {
  floor: '#ecdcb4',
  wall: '#7a5238',
  water: '#3fa7dc',
  bush: '#3c9a3ccc',
  spawn: '#e02020',
  prop: '#a89868',
  feature: '#a030d0',
};

type Panel = (pen: SKRSContext2D) => void;

export async function drawSheets(folder: string): Promise<void> {
  await mkdir(folder, { recursive: true });
  const panels = [...mapIds().map(showdownPanel), ...HEISTMAP.ids().map(heistPanel)];
  const { width, height, columns, perSheet } = PANEL;
  // Eight panels give two sheets, and the second keeps its full 1936 by 1626 pixels with four
  // slots bare.
  for (let first = 0; first < panels.length; first += perSheet) {
    const canvas = createCanvas(columns * (width + 8), (perSheet / columns) * (height + 8));
    const pen = canvas.getContext('2d');
    panels.slice(first, first + perSheet).forEach((panel, index) => {
      // floor rescales the pen, so without this save and restore each panel would inherit the
      // shift and scale of those before it.
      pen.save();
      pen.translate((index % columns) * (width + 8), Math.floor(index / columns) * (height + 8));
      panel(pen);
      pen.restore();
    });
    await writeFile(join(folder, `arenas-${first / perSheet + 1}.png`), canvas.toBuffer('image/png'));
  }
}

function showdownPanel(id: string): Panel {
  return (pen) => {
    const map = compile(id);
    if (!map) return;
    floor(pen, map);
    for (const wall of map.obstacles) fill(pen, wall.poly, INK.wall);
    // A body without a poly becomes an empty outline, which fills nothing.
    for (const shore of [...map.ponds, ...map.water.map((body) => body.poly ?? [])])
      fill(pen, shore, INK.water);
    for (const gate of map.features?.gates ?? []) fill(pen, gate.poly, `${INK.feature}44`);
    discs(pen, map.bushes, INK.bush);
    discs(pen, map.dressing?.props ?? [], INK.prop, 12);
    discs(pen, map.dressing?.react ?? [], INK.feature, 24);
    discs(pen, map.spawns, INK.spawn, 30);
  };
}

function heistPanel(id: string): Panel {
  return (pen) => {
    const arena = HEISTMAP.build(id);
    floor(pen, arena);
    pen.fillStyle = INK.wall;
    for (const { x, y, hw, hh } of arena.walls) pen.fillRect(x - hw, y - hh, 2 * hw, 2 * hh);
    discs(pen, arena.pillars, INK.wall);
    discs(pen, arena.bushes, INK.bush);
    discs(pen, [arena.vaults.A, arena.vaults.B], INK.water, arena.vaults.A.domeR);
    discs(pen, [...arena.pads, ...(arena.shrine ? [arena.shrine] : [])], `${INK.feature}66`);
    discs(pen, [...arena.spawns.A, ...arena.spawns.B], INK.spawn, 22);
    for (const lane of Object.values(arena.lanes)) stroke(pen, lane, INK.prop);
    for (const { x, y, dir } of arena.pads) {
      stroke(
        pen,
        [
          { x, y },
          { x: x + 200 * Math.cos(dir), y: y + 200 * Math.sin(dir) },
        ],
        INK.feature,
      );
    }
  };
}

/**
 * One factor for both axes keeps the proportions: an arena 1920 wide is drawn at half size.
 * Nothing clips the panel, so H times that factor has to fit PANEL.height.
 */
function floor(pen: SKRSContext2D, { W, H }: { W: number; H: number }): void {
  pen.scale(PANEL.width / W, PANEL.width / W);
  pen.fillStyle = INK.floor;
  pen.fillRect(0, 0, W, H);
}

/**
 * The first lineTo of an empty path acts as a moveTo. The path stays open: fill closes it by
 * itself, while stroke leaves the ends of lanes and arrows unjoined.
 */
function trace(pen: SKRSContext2D, points: readonly Point[]): void {
  pen.beginPath();
  for (const { x, y } of points) pen.lineTo(x, y);
}

function fill(pen: SKRSContext2D, outline: readonly Point[], colour: string): void {
  trace(pen, outline);
  pen.fillStyle = colour;
  pen.fill();
}

function stroke(pen: SKRSContext2D, path: readonly Point[], colour: string): void {
  trace(pen, path);
  pen.strokeStyle = colour;
  pen.lineWidth = 6;
  pen.stroke();
}

/**
 * A given radius overrides each place's own r; with neither, the radius is 0 and nothing shows.
 */
function discs(
  pen: SKRSContext2D,
  places: readonly (Point & Partial<Circle>)[],
  colour: string,
  radius?: number,
): void {
  pen.fillStyle = colour;
  for (const { x, y, r } of places) {
    pen.beginPath();
    pen.arc(x, y, radius ?? r ?? 0, 0, 2 * Math.PI);
    pen.fill();
  }
}
