// Photographs the 3D arenas: the loading pictures, the map stills and their registry.
// Arguments narrow the work to keys that contain one of them: `npm run forge -- arena-stills duel_ oasis`.
import { existsSync, readFileSync } from 'node:fs';
import type { Page, Request } from 'playwright-core';
import sharp from 'sharp';
import { mapArt } from '../../src/base/ui/load-veil/map-art';
import { openDevPage } from '../../tools/dev-page';
import { publicPath, showProgress, writePublic } from '../kit/output';
import { finish, inSunlight } from './finish';
import { SHOTS, type Shot } from './shots';
import { DUEL_PREFIX } from './studio/order';

/**
 * A winter picture fills only the winter part, beside the still and name of the same arena.
 */
interface RegistryEntry {
  still: string;
  name: string;
  winter?: { still: string };
}

const STUDIO = '/forge/arena-stills/studio/';
const RENDERED = { width: 1600, height: 900 };
const LOADING = { width: 1280, quality: 72 };
const STILL = { width: 704, quality: 70 };
/** Of the event hall. */
const TILE = { width: 836, quality: 76 };
/** Cut from the middle of the rendered picture. */
const CARD = { width: 480, height: 752 };
const CARD_QUALITY = 80;
const QUIET_MS = 700;
const REGISTRY_PATH = '3d/maps3d/maps.json';

export async function make(args: string[]): Promise<void> {
  const wanted = SHOTS.filter(({ key }) => !args.length || args.some((part) => key.includes(part)));
  if (!wanted.length) throw new Error(`No picture's key contains ${args.join(' or ')}`);
  // A narrowed run adds to the registry on disk, so the other entries survive. A full run starts
  // empty, which drops entries whose shots are gone.
  const maps = args.length ? readRegistry() : {};
  const { page, problems, close } = await openDevPage(STUDIO, RENDERED);
  const faults: string[] = [];
  // Has to listen before the first build, or that build's requests would go uncounted.
  const allArrived = watchRequests(page);
  try {
    await page.waitForFunction(() => 'studio' in globalThis);
    for (const [index, shot] of wanted.entries()) {
      const { name, picture } = await photograph(page, shot, allArrived);
      // Emptying the shared list after each shot charges every problem to the picture during which
      // it came up.
      faults.push(...problems.splice(0).map((problem) => `${shot.key}: ${problem}`));
      // Events and cards have their subject high in the picture, where the usual blur would soften
      // it.
      const finished = await finish(picture, Boolean(shot.event ?? shot.card));
      if (shot.card) await writeCard(shot, finished);
      else await writePictures(shot, shot.event ? await inSunlight(finished, RENDERED) : finished);
      if (!shot.event) enter(maps, shot, name);
      showProgress('arena stills', index + 1, wanted.length);
    }
  } finally {
    // Runs after a failure too, so pictures already written still get their entries.
    await close();
    writePublic(REGISTRY_PATH, `${JSON.stringify({ maps }, null, 1)}\n`);
  }
  // Problems on the page don't stop the run; they make it end in an error once everything is
  // written.
  if (faults.length) throw new Error(`These pictures may be incomplete:\n${faults.join('\n')}`);
}

async function photograph(
  page: Page,
  { arena, winter, view, event, card }: Shot,
  allArrived: () => Promise<void>,
) {
  // The function runs in the page and can't see variables from here, so all it needs is passed as
  // an argument.
  const name = await page.evaluate(
    ([arena, winter, event, isCard]) => studio.build(arena, winter, event, isCard),
    [arena, winter, event, card !== undefined] as const,
  );
  await allArrived();
  const address = await page.evaluate((view) => studio.shoot(view), view);
  // The page answers with a data address; the picture is what follows the comma.
  return { name, picture: Buffer.from(address.split(',')[1], 'base64') };
}

/** Gives a function that waits until the page has asked for nothing for a while. */
function watchRequests(page: Page): () => Promise<void> {
  const open = new Set<Request>();
  let asked = 0;
  // Adding returns the set, which is truthy, so the count goes up with each request.
  page.on('request', (request) => open.add(request) && asked++);
  page.on('requestfinished', (request) => open.delete(request));
  page.on('requestfailed', (request) => open.delete(request));
  return async () => {
    // Starting at -1 forces at least one pause. It ends when nothing is open and the count stood
    // still during the last pause; a request that came and went within it, raising 12 to 13, costs
    // another round.
    for (let before = -1; open.size > 0 || before !== asked; ) {
      before = asked;
      await page.evaluate((ms) => new Promise((resolve) => setTimeout(resolve, ms)), QUIET_MS);
    }
  };
}

async function writePictures({ key, event, isTile }: Shot, picture: Buffer): Promise<void> {
  // Only the width is given, so the proportions stay: 1600 by 900 becomes 704 by 396.
  const webp = ({ width, quality }: typeof STILL) =>
    sharp(picture).resize(width).webp({ quality, effort: 6 }).toBuffer();
  if (mapArt.includes(key)) writePublic(`assets/loading/maps/${key}.webp`, await webp(LOADING));
  if (isTile) writePublic(`assets/worlds/events/${event}.webp`, await webp(TILE));
  if (!event) writePublic(`3d/maps3d/${key}.webp`, await webp(STILL));
}

async function writeCard(shot: Shot, picture: Buffer): Promise<void> {
  // With both sides given, sharp fills the format and crops the rest: the picture shrinks to about
  // 1337 by 752 and loses its left and right.
  const cut = await sharp(picture).resize(CARD).toBuffer();
  // Lit after the cut, so that the sun's glow is fitted to the card and not to the wide picture.
  const lit = await inSunlight(cut, CARD);
  writePublic(cardPath(shot), await sharp(lit).jpeg({ quality: CARD_QUALITY, mozjpeg: true }).toBuffer());
}

const cardPath = ({ card }: Shot): string => `assets/worlds/cards/${card}.jpg`;

function enter(maps: Record<string, RegistryEntry>, shot: Shot, name: string): void {
  // Paths count from the 3d folder, and the cards lie outside it.
  const still = shot.card ? `../${cardPath(shot)}` : `maps3d/${shot.key}.webp`;
  // Spreading the former entry lets the summer and winter shots of an arena come in either order
  // without erasing each other.
  for (const id of idsOf(shot))
    maps[id] = shot.winter ? { ...maps[id], winter: { still } } : { ...maps[id], still, name };
}

/** The screens ask for "duel:canyon" and, for the card of a region, "region:verdant"; the loading veil for a look's id. */
function idsOf({ key, arena, winter, card }: Shot): string[] {
  if (card) return [`region:${card}`];
  // Both spellings get the entry, "duel_canyon" and "duel:canyon". The arena counts here, not the
  // key, which differs for the tutorial.
  if (arena.startsWith(DUEL_PREFIX)) return [arena, arena.replace('_', ':')];
  // A winter shot such as "bramble_winter" goes under "bramble", where its summer picture is
  // entered.
  return [winter ? arena : key];
}

function readRegistry(): Record<string, RegistryEntry> {
  const path = publicPath(REGISTRY_PATH);
  return existsSync(path) ? JSON.parse(readFileSync(path, 'utf8')).maps : {};
}
