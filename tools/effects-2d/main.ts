// Plays any species' super and special as the creature's page shows them on a device without 3D.
// `npm run dev`, then /tools/effects-2d/. For contact sheets as files see `sheets.ts`.

import { assetUrl } from '../../src/base/platform/assets';
import { Lifetime } from '../../src/base/platform/lifetime';
import { isSpeciesId, SPECIES_IDS, type SpeciesId } from '../../src/game/rules/creatures';
import { clearDecals } from '../../src/stage/fx2d/engine';
import { type EffectCanvas, layGround, loadArt, openCanvas, playMove } from '../../src/stage/fx2d/moves';
import { endEffects, runningEffects } from '../../src/stage/fx2d/player/host';

/**
 * `classic` is not a move of its own: `play` turns it into the super with the classic generation.
 * `reopen` steps through this list by index.
 */
export const MOVES = ['super', 'classic', 'special'] as const;
export type ShownMove = (typeof MOVES)[number];

export interface SheetJob {
  species: SpeciesId[];
  move: ShownMove;
  stage: number;
  /** Shares of its time. */
  moments: readonly number[];
}

/**
 * These hang on `window` so that a script outside the page can call them through `page.evaluate`.
 * `start` assigns them after the art is loaded and the canvas open, so their presence also tells
 * that the page is ready.
 */
declare global {
  interface Window {
    /** Answers a PNG data address: some moments of each species' move. */
    drawEffects2D?: (job: SheetJob) => Promise<string>;
    /** The milliseconds of each frame of a move, from its start to its end. */
    timeMove2D?: (sp: SpeciesId, move: ShownMove) => Promise<number[]>;
    /** Opens another canvas, plays a move on it and closes it, so many times. */
    reopenCanvas2D?: (times: number) => Promise<void>;
  }
}

const CELL = { width: 240, height: 180 };
const COLUMNS = 2;
const FRAME = 1 / 60;
/**
 * The zoom applies to every move played here, the seed just to those on contact sheets.
 */
const PLAY = { zoom: 0.7, seed: 7 };

const form = document.forms[0];
const place = document.querySelector<HTMLElement>('#stage') ?? document.body;
const life = new Lifetime('effects-2d');
form.querySelector('select')?.append(...SPECIES_IDS.map((id) => new Option(id)));
void start();

async function start(): Promise<void> {
  await loadArt();
  const canvas = await openCanvas(place, life);
  layGround(canvas, canvas.height / 2, canvas.height * 0.7);
  form.addEventListener('submit', (event) => {
    event.preventDefault();
    const choice = new FormData(form);
    const sp = choice.get('species');
    const move = MOVES.find((name) => name === choice.get('move')) ?? 'super';
    if (!isSpeciesId(sp)) return;
    // The form gives degrees and the move takes radians: 90 becomes about 1.571.
    const aim = (Number(choice.get('aim')) * Math.PI) / 180;
    // Not awaited, so the move starts at once even while the creature's picture is still being
    // decoded.
    void showCreature(sp);
    play(canvas, sp, move, { aim, stage: Number(choice.get('stage')) });
  });
  window.drawEffects2D = (job) => drawSheet(canvas, job);
  window.timeMove2D = timeMove;
  window.reopenCanvas2D = reopen;
}

/**
 * Splits the shown move into a kind and a generation, and centres it on the canvas. The caller's
 * options are spread last and win over the defaults. The result tells whether the move was played,
 * which `drawSheet` shows in the colour of its label.
 */
function play(
  canvas: EffectCanvas,
  sp: SpeciesId,
  move: ShownMove,
  options: { aim?: number; stage: number; hold?: number; seed?: number },
): boolean {
  const at = { x: canvas.width / 2, y: canvas.height / 2 };
  return playMove(canvas, move === 'special' ? 'special' : 'super', sp, at, {
    generation: move === 'classic' ? 'classic' : 'painted',
    part: 'whole',
    isShowcase: true,
    zoom: PLAY.zoom,
    parent: canvas.effects,
    decalParent: canvas.ground,
    ...options,
  });
}

/** On a tiny canvas, so that it is the script that takes the time, and not the pixels. */
async function timeMove(sp: SpeciesId, move: ShownMove): Promise<number[]> {
  // A lifetime of its own lets this canvas end without touching the one on the page. The loop
  // below asks for running effects without naming a canvas, so call this while nothing else is
  // playing.
  const lifetime = new Lifetime('effects-2d');
  const corner = document.createElement('div');
  corner.style.cssText = 'width: 40px; height: 30px';
  document.body.append(corner);
  const canvas = await openCanvas(corner, lifetime);
  play(canvas, sp, move, { stage: 2 });
  const times: number[] = [];
  while (runningEffects().size > 0) {
    const startedAt = performance.now();
    // Each step advances the move by a sixtieth of a second however long the drawing took, so a
    // move of one second gives about 60 entries.
    canvas.draw(FRAME);
    times.push(performance.now() - startedAt);
  }
  lifetime.end();
  corner.remove();
  return times;
}

/**
 * Species and moves step separately: round 4 takes the fifth species and, as 4 % 3 is 1,
 * `classic`. Twenty frames cover a third of a second, after which the lifetime ends before the
 * next canvas opens.
 */
async function reopen(times: number): Promise<void> {
  for (let time = 0; time < times; time++) {
    const lifetime = new Lifetime('effects-2d');
    const canvas = await openCanvas(place, lifetime);
    play(canvas, SPECIES_IDS[time % SPECIES_IDS.length], MOVES[time % MOVES.length], { stage: 2 });
    for (let frame = 0; frame < 20; frame++) canvas.draw(FRAME);
    lifetime.end();
  }
}

async function showCreature(sp: SpeciesId): Promise<HTMLImageElement> {
  const picture = new Image();
  picture.src = assetUrl(`assets/creatures/${sp}-a.webp`);
  // Once decoded, the picture has its natural size and can be drawn, which `drawSheet` relies on.
  // The old one stays in place until then, and remains if decoding fails.
  await picture.decode();
  for (const old of place.querySelectorAll('img')) old.remove();
  place.prepend(picture);
  return picture;
}

async function drawSheet(canvas: EffectCanvas, { species, move, stage, moments }: SheetJob): Promise<string> {
  const sheet = document.createElement('canvas');
  // Two species share a row, each with all its moments side by side. Three moments and 12 species
  // make 240 * 3 * 2 = 1440 by 180 * 6 = 1080 pixels.
  sheet.width = CELL.width * moments.length * COLUMNS;
  sheet.height = CELL.height * Math.ceil(species.length / COLUMNS);
  const pen = sheet.getContext('2d');
  if (!pen) return '';
  pen.font = 'bold 13px sans-serif';
  for (const [index, sp] of species.entries()) {
    const creature = await showCreature(sp);
    for (const [moment, hold] of moments.entries()) {
      // With three moments, species 3 at moment 1 lands at x = (1 * 3 + 1) * 240 = 960 and y = 1 *
      // 180 = 180.
      const x = ((index % COLUMNS) * moments.length + moment) * CELL.width;
      const y = Math.floor(index / COLUMNS) * CELL.height;
      const drawn = play(canvas, sp, move, { stage, hold, seed: PLAY.seed });
      // Plain sprites are fetched one by one.
      if (move === 'classic') await life.wait(50);
      // A step of zero draws the held moment without moving time on.
      canvas.draw(0);
      pen.fillStyle = index % 2 === 0 ? '#4d8a94' : '#d8c79a';
      pen.fillRect(x, y, CELL.width - 1, CELL.height - 1);
      const height = CELL.height * 0.45;
      const width = (height * creature.naturalWidth) / creature.naturalHeight;
      pen.drawImage(creature, x + (CELL.width - width) / 2, y + (CELL.height - height) / 2, width, height);
      pen.drawImage(canvas.element, x, y, CELL.width - 1, CELL.height - 1);
      // The canvas has been copied to the sheet by now. Clearing effects and decals here keeps
      // them out of the next cell, which uses the same canvas.
      endEffects();
      clearDecals();
      // The name is written at the first moment alone, so red means that the move was not played
      // there.
      pen.fillStyle = drawn ? '#fff' : '#f44';
      if (moment === 0) pen.fillText(sp, x + 4, y + 14);
    }
  }
  return sheet.toDataURL();
}
