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
