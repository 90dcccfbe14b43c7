// The ids of arenas. One from an address, a save or a peer becomes one of these types through `isMapId`.

/** The showdown maps: what `compile` builds and a match's `mapId` names. */
export const MAP_IDS = [
  'canyons',
  'mirror',
  'oasis',
  'bramble',
  'rubble',
  'commons',
  'oasis-clash',
  'santa',
  'coliseum',
  'hollow',
  'passes',
] as const;

export type MapId = (typeof MAP_IDS)[number];

export function isMapId(id: unknown): id is MapId {
  return MAP_IDS.some((known) => known === id);
}

type DuelGround =
  | 'emberfield'
  | 'tidepool'
  | 'verdant'
  | 'stormpeak'
  | 'canyon'
  | 'nightfall'
  | 'frostspire'
  | 'neutralarena'
  | 'tutorial'
  | 'practice'
  | 'tame';
type RegionGround =
  | 'emberwild'
  | 'tidereef'
  | 'verdant'
  | 'thunder'
  | 'stonepeak'
  | 'voidvale'
  | 'glacier'
  | 'moltencore'
  | 'shadowabyss'
  | 'celestialrift'
  | 'sunscar'
  | 'obsidianspires'
  | 'typhoonreef'
  | 'ashenwastes'
  | 'primaljungle'
  | 'blizzardvault'
  | 'dragonthrone'
  | 'voidsanctum'
  | 'stormcolosseum';

/** What an arena can look like. Every map has a look of its own but "oasis-clash", which looks like "oasis". */
export type LookId =
  | Exclude<MapId, 'oasis-clash'>
  | 'duel'
  | `heist-${'temple' | 'ring' | 'garden'}`
  | `duel_${DuelGround}`
  | `region_${RegionGround}`;
