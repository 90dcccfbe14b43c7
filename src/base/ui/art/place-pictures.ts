// Pictures of the terrain, the sanctuary and the missions. Start-up warms each set only when its screen exists.
import { MV } from '../../../game/core/registry';
import { assetUrl } from '../../platform/assets';
import { cachedImage, loadedImage } from './image-cache';

/** A sprite that is still waiting for its atlas is only `{ complete: false }`: ask again later. */
export type TerrainImage = HTMLImageElement | AtlasSprite | { complete: false };
/**
 * A canvas that carries the fields of a loaded image, so that callers can test and measure it like
 * an `HTMLImageElement`.
 */
type AtlasSprite = HTMLCanvasElement & { complete: true; naturalWidth: number; naturalHeight: number };

const ATLAS = 'assets/terrain/atlas-obstacles.webp';
/**
 * Line breaks separate names just as spaces do, since `words` splits at any white space.
 */
const GROUNDS = `emberwild tidereef verdant thunder stonepeak voidvale glacier moltencore shadowabyss celestialrift arena
  sunscar obsidianspires typhoonreef ashenwastes primaljungle blizzardvault dragonthrone voidsanctum stormcolosseum
  sanctuary coinrush dnalab speedtrial crystalcave`;
const OBSTACLES = `lava water tree rock crystal cactus crate log stump bush bush2 bush3 cactus_saguaro rock_desert
  clutter_flower_desert clutter_bone agave cactus_branching cactus_cluster clutter_pebbles_desert clutter_cracked_earth
  wall cliffrock_a cliffrock_b cliffrock_c cliffplant cliffcactus wall_b wall_c powercrate shard`;
const BORDER_STAMPS = 'cliff molten frost root';
const PICKUPS = 'chest gem coin dna egg';
const BANNERS = `assets/onboarding/starter-reveal.jpg assets/onboarding/loading-screen.jpg
  assets/ui/killstreak-banner.jpg assets/ui/killstreak-band.webp`;
const BUILDINGS = 'hq training research habitat magiclibrary gemshrine explorergate';
const SANCTUARY_SCENERY = `sanctuary-hero sky.jpg island-earth.jpg prismforge-1 nursery-1 sapling bush boulder signpost
  pond lantern totem flowerbed`;
const MISSION_COLOURS = 'red gold green teal blue purple';
const MISSION_ICONS = `back crest ic_combat ic_trophy ic_milestone ic_ko ic_crown ic_train ic_explore ic_claim ic_assign
  ic_sanctuary ic_land ic_dna ic_veteran ic_special`;

/**
 * Keyed by the full asset path, as listed in the atlas names. It stays empty until the atlas has
 * loaded and been cut.
 */
const sprites = new Map<string, AtlasSprite>();

export function terrainImgFor(path: string): TerrainImage {
  // The atlas is searched by the plain path, before `assetUrl` changes it. A path found there does
  // not request its own file, even while the atlas is still on its way.
  if (!MV.MV_ATLAS_OBSTACLES?.names.includes(path)) return cachedImage(assetUrl(path));
  startObstacleAtlas();
  return sprites.get(path) ?? { complete: false };
}

export function startObstacleAtlas(): void {
  if (!MV.MV_ATLAS_OBSTACLES) return;
  const atlas = cachedImage(assetUrl(ATLAS));
  // Many sprites ask for the atlas, but `??=` gives the shared image one handler, so it is cut
  // once per load. If it fails and the cache drops it, a later call gets a new image and sets the
  // handler again.
  atlas.onload ??= () => cutAtlas(atlas);
}

export function sancImg(name: string): HTMLImageElement {
  return cachedImage(sanctuaryAddress(name));
}

/**
 * Gives null until `sancImg` has asked for the picture and it has arrived.
 */
export function sancReady(name: string): HTMLImageElement | null {
  return loadedImage(sanctuaryAddress(name));
}

/** Buildings have three pictures: for levels 1 and 2, for 3 and 4, and for all above. */
export function sancBldgArt(type: string, level: number): HTMLImageElement | null {
  if (level <= 2) return sancReady(`${type}-1`);
  // Level 4 shows picture 3 and level 5 shows picture 6. Nothing is fetched here, so a building
  // that was not warmed gives null.
  return sancReady(`${type}-${level <= 4 ? 3 : 6}`);
}

export function preloadTerrainArt(): void {
  // Four kinds with four variants each make 16 names, such as `borderstamp_frost_2`, which lie in
  // the obstacle folder.
  const stamps = words(BORDER_STAMPS).flatMap((kind) =>
    [0, 1, 2, 3].map((index) => `borderstamp_${kind}_${index}`),
  );
  const folders = {
    ground: words(GROUNDS),
    obstacle: [...words(OBSTACLES), ...stamps],
    pickup: words(PICKUPS),
  };
  for (const [folder, names] of Object.entries(folders)) {
    // Goes through `terrainImgFor`, so that names held in the atlas start that one file instead of
    // their own.
    for (const name of names) terrainImgFor(`assets/terrain/${folder}/${name}.webp`);
  }
  for (const path of words(BANNERS)) terrainImgFor(path);
}

export function preloadSanctuaryArt(): void {
  // The numbers 1, 3 and 6 must match those that `sancBldgArt` asks for, or a building would never
  // find its picture.
  const buildings = words(BUILDINGS).flatMap((type) => [1, 3, 6].map((level) => `${type}-${level}`));
  for (const name of [...words(SANCTUARY_SCENERY), ...buildings]) sancImg(name);
}

export function preloadMissionsArt(): void {
  // These images are not put into the image cache. The request merely lets the browser have the
  // file at hand when the screen asks for it.
  for (const colour of words(MISSION_COLOURS))
    new Image().src = assetUrl(`assets/ui/missions/bg_${colour}.jpg`);
  for (const name of words(MISSION_ICONS)) new Image().src = assetUrl(`assets/icons/missions/${name}.webp`);
}

/** The names lie in the atlas row by row. */
function cutAtlas(atlas: HTMLImageElement): void {
  // Asked again because this runs later, as a load handler.
  if (!MV.MV_ATLAS_OBSTACLES) return;
  const { cell, cols, names } = MV.MV_ATLAS_OBSTACLES;
  for (const [index, name] of names.entries()) {
    const canvas = Object.assign(document.createElement('canvas'), { width: cell, height: cell });
    // With 5 columns and cells of 64, index 13 is column 3 of row 2, so it is cut from 192, 128.
    const [left, top] = [(index % cols) * cell, Math.floor(index / cols) * cell];
    canvas.getContext('2d')?.drawImage(atlas, left, top, cell, cell, 0, 0, cell, cell);
    sprites.set(
      name,
      Object.assign(canvas, { complete: true as const, naturalWidth: cell, naturalHeight: cell }),
    );
  }
}

function sanctuaryAddress(name: string): string {
  // A name with a dot keeps its own ending: `sky.jpg` stays as it is, while `pond` becomes
  // `pond.webp`.
  return assetUrl(`assets/sanctuary/${name}${name.includes('.') ? '' : '.webp'}`);
}

/**
 * A list must not begin or end with white space, or an empty name would come out and be requested
 * as a file.
 */
function words(list: string): string[] {
  return list.split(/\s+/);
}
