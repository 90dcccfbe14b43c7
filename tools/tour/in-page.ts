// The half of the tour that runs in the app page, among the game's own modules.
import { mvAdoptPulledSave, storeOtherSave } from '../../src/base/save';
import { loadCatalog } from '../../src/base/texts/catalogs';
import { applyDom, loadAllTexts, setLang } from '../../src/base/texts/language';
import { coverMenus, currentView, go, render, screenIsReady } from '../../src/base/ui/navigation';
import { viewNames } from '../../src/base/ui/navigation/rooms';
import { closeLayers } from '../../src/base/ui/overlays';
import type { Tour } from '../../src/base/ui/testing/tour';
import { FIXTURE_TIME, FIXTURES } from '../../src/game/meta/testing/fixtures';

export { stakeOf } from '../../src/base/ui/taps';
export { findFaults } from './faults';
export { belongings, findTargets } from './targets';
export { currentView, viewNames };

/** A stop as plain data. */
export interface PlannedStop {
  file: string;
  name: string;
  now: number;
  save: string;
  switches?: string;
  taps?: readonly string[];
  waitsFor?: string;
}

const TOURS = import.meta.glob<Tour>('/src/**/*.tour.ts', { import: 'TOUR' });
const PICTURE_PATIENCE_MS = 20_000;

export async function planStops(file: string): Promise<PlannedStop[]> {
  return Object.entries(await tourOf(file)).map(([name, stop]) => {
    const { switches, taps, waitsFor } = stop;
    const now = Date.parse(stop.time ?? FIXTURE_TIME);
    const save = FIXTURES[stop.save ?? 'week'](now);
    stop.change?.(save, now);
    return { file, name, now, save: JSON.stringify(save), switches, taps, waitsFor };
  });
}

export async function openStop({ file, name }: PlannedStop): Promise<void> {
  await (await tourOf(file))[name].open();
}

/** Waits for code, fonts and pictures, and lets every entrance arrive. */
export async function settle(): Promise<void> {
  await arrive();
  const pictures = [...document.images].filter((image) => !image.complete && isInSight(image));
  // A browser without a window seldom looks which of the others have come into sight.
  for (const picture of pictures) picture.loading = 'eager';
  const patience = new Promise((resolve) => setTimeout(resolve, PICTURE_PATIENCE_MS));
  await Promise.race([Promise.allSettled(pictures.map((image) => image.decode())), patience]);
  await endEntrances();
  await fontsHaveCome();
}

/** Labels are fitted once more with the letters that have come, and those can ask for further ones. */
async function fontsHaveCome(): Promise<void> {
  do {
    await document.fonts.ready;
    // They are asked for only while a frame is drawn.
    for (let frame = 0; frame < 2; frame++) await nextFrame();
  } while (document.fonts.status === 'loading');
}

/** Draws what is showing anew in another language. What was made only once keeps its old words. */
export async function speak(language: string): Promise<void> {
  setLang(language);
  await loadCatalog(language);
  await loadAllTexts();
  applyDom(document);
  render();
}

/** Leaves the screen without entering another. */
export function leave(): void {
  coverMenus(true);
  closeLayers();
  // A walk gives the menus back as it closes.
  coverMenus(true);
}

/** As if the page had just started, in a fraction of the time. */
export async function returnTo(stop: PlannedStop): Promise<void> {
  leave();
  storeOtherSave(stop.save);
  mvAdoptPulledSave();
  coverMenus(false);
  go('home');
  await openStop(stop);
  for (const selector of stop.taps ?? []) {
    await arrive();
    document.querySelector<HTMLElement>(selector)?.click();
  }
  await arrive();
}

async function arrive(): Promise<void> {
  do await nextFrame();
  while (document.body.ariaBusy);
  await screenIsReady();
  await endEntrances();
}

async function endEntrances(): Promise<void> {
  for (const animation of document.getAnimations()) {
    if (Number.isFinite(animation.effect?.getComputedTiming().endTime)) animation.finish();
  }
  await nextFrame();
}

/** What moves without end costs more than all else, and nobody taps by it. */
export function holdStill(): void {
  for (const animation of document.getAnimations()) {
    if (!Number.isFinite(animation.effect?.getComputedTiming().endTime)) animation.pause();
  }
}

function tourOf(file: string): Promise<Tour> {
  return TOURS[`/${file}`]();
}

function isInSight(element: Element): boolean {
  const { top, left, right, bottom } = element.getBoundingClientRect();
  return element.checkVisibility() && top < innerHeight && left < innerWidth && right >= 0 && bottom >= 0;
}

function nextFrame(): Promise<unknown> {
  return new Promise(requestAnimationFrame);
}
