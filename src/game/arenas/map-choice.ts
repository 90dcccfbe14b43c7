// Chooses the arena of a match started on this device, and the picture behind its intro card.
// What it needs of the page is handed in; the choice travels to the peers inside the match options.

import { funFlags } from '../core/flags';
import { attempt } from '../core/report';
import { EXTRA } from './catalogue';
import { HEISTMAP } from './heist';
import { isMapId, MAP_IDS, type MapId } from './ids';
import { dailyMapId, dayNumber, legacyFallback, mapSwitches, todayMapId } from './rotation';

export interface MapParams {
  mapId: MapId;
  /** The capability that every peer must have to play `mapId`. */
  mapIdCap: 'mapPack';
  mapIdFallback: MapId;
  mapFeatures: boolean;
}

export interface MapChoiceServices {
  mapFeatureRules(id: MapId): { mapFeatures?: boolean } | null | undefined;
  /** Starts loading at the first request and gives the same record later. */
  terrImg(path: string): { complete: boolean; naturalWidth: number };
}

export interface MapChoicePage extends MapChoiceServices {
  urlSwitch(name: 'map' | 'heist'): string | null;
  readLastHeist(): string | null;
  storeLastHeist(id: string): void;
  now(): number;
  monotonicNow(): number;
  random(): number;
  winterDressingOn(): boolean;
}

export type MapChoice = ReturnType<typeof createMapChoice>;

const WINTER_ANSWER_LIFE_MS = 1000;
const PICTURE_NAMES = new Map([
  ...['oasis', 'canyons', 'commons', 'bramble', 'rubble', 'mirror', 'santa'].map((id): [string, string] => [
    id,
    id,
  ]),
  ['oasis-clash', 'oasis'],
]);
const WINTER_PICTURES = new Set([
  'oasis',
  'oasis-clash',
  'canyons',
  'commons',
  'bramble',
  'rubble',
  'mirror',
]);

export function createMapChoice(page: MapChoicePage) {
  const pictures = new Map<string, string | undefined>();
  for (const [id, name] of PICTURE_NAMES) pictures.set(id, `assets/terrain/maps/${name}_baked.webp`);
  for (const { id, art } of EXTRA) pictures.set(id, art);
  let winter = { on: false, askedAt: -Infinity };

  function pickShowdownMap(tag?: string): MapId {
    if (mapSwitches._forceMap || !funFlags.on('mapPool')) return knownMap(todayMapId(page.now()));
    const asked = page.urlSwitch('map');
    return isMapId(asked) ? asked : knownMap(dailyMapId(dayNumber(page.now()), tag));
  }

  function pickHeistKind(): string {
    if (!funFlags.on('mapPool')) return 'heist';
    const asked = page.urlSwitch('heist');
    const id =
      asked && HEISTMAP.ids().includes(asked) ? asked : anotherHeist(page.readLastHeist(), page.random());
    page.storeLastHeist(id);
    return HEISTMAP.kindOf(id);
  }

  function mapParams(tag?: string): MapParams {
    const mapId = pickShowdownMap(tag);
    const mapFeatures = Boolean(page.mapFeatureRules(mapId)?.mapFeatures);
    return { mapId, mapIdCap: 'mapPack', mapIdFallback: knownMap(legacyFallback(mapId)), mapFeatures };
  }

  /** The winter picture is given only once it has loaded, so a card never opens empty. */
  function bakedBgPath(id: string): string | undefined {
    const summer = pictures.get(id);
    if (!summer || !WINTER_PICTURES.has(id) || !winterMapsOn()) return summer;
    const snowed = summer.replace('_baked.webp', '_winter.webp');
    const image = page.terrImg(snowed);
    return image.complete && image.naturalWidth > 0 ? snowed : summer;
  }

  function winterMapsOn(): boolean {
    const now = page.monotonicNow();
    if (now - winter.askedAt >= WINTER_ANSWER_LIFE_MS) {
      const dressed = attempt('arenas.winter', () => page.winterDressingOn());
      winter = { on: dressed === true && funFlags.on('s2WinterMaps'), askedAt: now };
    }
    return winter.on;
  }

  return { pickShowdownMap, pickHeistKind, mapParams, bakedBgPath, winterMapsOn };
}

/** The catalogue also takes trial maps, which no match is started on. */
function knownMap(id: string): MapId {
  return isMapId(id) ? id : MAP_IDS[0];
}

function anotherHeist(last: string | null, chance: number): string {
  const pool = HEISTMAP.pool();
  const choices = pool.length > 1 ? pool.filter((id) => id !== last) : pool;
  return choices[Math.floor(chance * choices.length)] ?? HEISTMAP.idOf('heist');
}
