// Development page: /tools/cosmetics-view/?sheet=hats&hat=santa&every=3&cell=200
// Sheets: auras, hats, hats3d, sprites. Without `hat` the forms take turns through all eight.

import { urlSwitch } from '../../src/base/platform/address';
import { assetUrl } from '../../src/base/platform/assets';
import { connectPage } from '../../src/base/platform/page-services';
import { cachedImage } from '../../src/base/ui/art/image-cache';
import { own } from '../../src/game/core/own';
import { setFields } from '../../src/game/core/records';
import { SPECIES_IDS, type SpeciesId } from '../../src/game/rules/creatures';
import { auraFx } from '../../src/stage/creatures2d/auras';
import { stageIndexOf } from '../../src/stage/creatures2d/forms';
import { hats } from '../../src/stage/creatures2d/hats';
import { drawCreatureArtSprite, drawCreatureShadow } from '../../src/stage/creatures2d/sprite';
import { drawSquare } from '../../src/stage/creatures2d/sprite/figure';
import { ART_SQUARE } from '../../src/stage/creatures2d/sprite/sizes';
import type { ArtSpriteRecord } from '../../src/stage/creatures2d/sprite/types';
import type { Pen } from '../../src/stage/fx2d/canvas';
import { paintedArtPath } from '../../src/stage/kit3d/models/stills';
import { photograph } from './hats-3d';

/** Draws around the origin, which is the anchor of an art square. */
type Cell = { label: string; draw(pen: Pen, time: number): void };

/**
 * A missing, zero or non-numeric `cell` falls back to 200.
 */
const CELL = Number(urlSwitch('cell')) || 200;
const ART = 0.8 * CELL;
const STATES: Partial<ArtSpriteRecord>[] = [
  {},
  { aim: 3 },
  { vx: 90 },
  { hitFlash: 0.2 },
  { hidden: true },
  { deadT: 0.25 },
];

connectPage();
/**
 * There are three stages to a species, so `every=3` keeps stage 0 of each. Hats are dealt out
 * after the filter, so the forms that remain take consecutive hats.
 */
const worn = SPECIES_IDS.flatMap((sp) => [0, 1, 2].map((stage) => ({ sp, stage })))
  .filter((_, index) => index % (Number(urlSwitch('every')) || 1) === 0)
  .map((form, index) => ({ ...form, hat: urlSwitch('hat') ?? hats.ids[index % hats.ids.length] }));

/**
 * The entries are functions so that just the chosen sheet is built; `hats3d` has to load and
 * render its models first.
 */
const SHEETS = {
  auras: async () => auraFx.ids().map((id, index) => auraCell(id, SPECIES_IDS[index], index % 3)),
  hats: async () => worn.map(hatCell),
  // `Promise.all` keeps the order of `worn` whichever model finishes first, and a single failure
  // rejects the whole sheet.
  hats3d: () => Promise.all(worn.map(modelCell)),
  sprites: async () => STATES.map(spriteCell),
};
show(await (own(SHEETS, urlSwitch('sheet')) ?? SHEETS.auras)());

function artOf(species: SpeciesId, stage: number): HTMLImageElement {
  return cachedImage(assetUrl(paintedArtPath(species, stage)));
}

function auraCell(id: string, species: SpeciesId, stage: number): Cell {
  return {
    label: id,
    // The aura takes two passes, one beneath the figure and one with `front` above it, so their
    // order around `drawSquare` matters.
    draw(pen, time) {
      auraFx.draw(pen, id, 0, 0, ART, time);
      drawSquare(pen, artOf(species, stage), ART);
      auraFx.draw(pen, id, 0, 0, ART, time, { front: true });
    },
  };
}

function hatCell(record: (typeof worn)[number]): Cell {
  return {
    label: `${record.sp} ${record.stage}`,
    draw(pen, t) {
      drawSquare(pen, artOf(record.sp, record.stage), ART);
      hats.drawOnSprite(pen, record, ART, { t });
    },
  };
}

/**
 * The picture is taken once, before the cell exists, and each frame merely copies it. The origin
 * lies 0.62 of a cell down, so at 200 pixels the picture starts at 124 - 120 = 4 below the cell's
 * top.
 */
async function modelCell({ sp, stage, hat }: { sp: SpeciesId; stage: number; hat: string }): Promise<Cell> {
  const picture = await photograph(sp, stage, hat, CELL);
  return { label: `${sp} ${stage}`, draw: (pen) => pen.drawImage(picture, -CELL / 2, -0.6 * CELL) };
}

function spriteCell(state: Partial<ArtSpriteRecord>, index: number): Cell {
  // The state is spread last, so its fields win over those of the worn form.
  const record = { ...worn[index], isTeammate: true, ...state };
  return {
    label: JSON.stringify(state),
    draw(pen, t) {
      const options = {
        t,
        artFor: (species: SpeciesId, letter: string) => artOf(species, stageIndexOf(letter)),
      };
      // The shadow goes first so that the sprite covers it; both get the same position and scale,
      // which keeps them together.
      for (const draw of [drawCreatureShadow, drawCreatureArtSprite])
        draw(pen, 0, -0.2 * ART, (0.8 * ART) / ART_SQUARE.radii, record, options);
    },
  };
}

function show(cells: readonly Cell[]): void {
  // The grid is measured once, so a resized window needs a reload. At 1000 pixels wide and 200 to
  // a cell, 12 cells make 5 columns and 3 rows, a canvas 600 high.
  const columns = Math.floor(innerWidth / CELL);
  const size = { width: columns * CELL, height: Math.ceil(cells.length / columns) * CELL };
  const pen = document.body.appendChild(setFields(document.createElement('canvas'), size)).getContext('2d');
  if (!pen) throw new Error('no 2D canvas');
  const frame = (now: number) => {
    // Clears the canvas and also drops any pen state that the previous frame's cells left behind.
    pen.reset();
    pen.fillStyle = '#fff';
    cells.forEach(({ label, draw }, index) => {
      // Replaces the transform instead of adding to it, so offsets don't pile up from cell to
      // cell. Of 5 columns at 200 pixels, index 7 is column 2 of row 1, with its origin at (500,
      // 324).
      pen.setTransform(
        1,
        0,
        0,
        1,
        ((index % columns) + 0.5) * CELL,
        (Math.floor(index / columns) + 0.62) * CELL,
      );
      draw(pen, now / 1000);
      pen.fillText(label, 4 - CELL / 2, 0.37 * CELL);
    });
    requestAnimationFrame(frame);
  };
  requestAnimationFrame(frame);
}
