// Region and duel arenas: a base look on a painted ground plate of their own.
import type { MapTable, PlateArena } from './types';

/**
 * What a region may set for itself. Its id, plate and grade are filled in when the full list is
 * put together.
 */
type RegionRow = Pick<PlateArena, 'label' | 'base' | 'form' | 'formTint' | 'scale' | 'lodMin' | 'biome'>;

/**
 * The base names the map whose rows a region takes over in other tables, and the form is the style
 * of its walls. Each row is checked against the row type while the literal keys and values are
 * kept. A key becomes part of the arena's id, so renaming one changes that id.
 */
const REGIONS = {
  emberwild: { label: 'Emberwild Plains', base: 'rubble', form: 'basalt' },
  tidereef: {
    label: 'Tide Reef',
    base: 'coliseum',
    form: 'granite',
    formTint: 0xc6ccc4,
    biome: { fog: 0xa8c0bc },
  },
  verdant: { label: 'Verdant Hollow', base: 'bramble', form: 'thorn', scale: 0.8, lodMin: 1 },
  thunder: { label: 'Thunder Plateau', base: 'passes', form: 'granite', formTint: 0x7889b4 },
  stonepeak: { label: 'Stonepeak', base: 'passes', form: 'granite' },
  voidvale: { label: 'Voidvale', base: 'hollow', form: 'ruin', formTint: 0x6c64aa },
  glacier: { label: 'Glacier', base: 'mirror', form: 'crystal' },
  moltencore: { label: 'Molten Core', base: 'rubble', form: 'basalt' },
  shadowabyss: { label: 'Shadow Abyss', base: 'hollow', form: 'ruin', formTint: 0x5a4a8a },
  celestialrift: { label: 'Celestial Rift', base: 'mirror', form: 'crystal', formTint: 0xb4a0f0 },
  sunscar: { label: 'Sunscar', base: 'canyons', form: 'strata' },
  obsidianspires: { label: 'Obsidian Spires', base: 'rubble', form: 'basalt', formTint: 0x6a5a70 },
  typhoonreef: { label: 'Typhoon Reef', base: 'coliseum', form: 'granite', formTint: 0xc6ccc4 },
  ashenwastes: { label: 'Ashen Wastes', base: 'rubble', form: 'basalt', formTint: 0x9a9088 },
  primaljungle: { label: 'Primal Jungle', base: 'bramble', form: 'thorn', scale: 0.8, lodMin: 1 },
  blizzardvault: { label: 'Blizzard Vault', base: 'mirror', form: 'crystal' },
  dragonthrone: { label: "Dragon's Throne", base: 'rubble', form: 'basalt', formTint: 0xd09060 },
  voidsanctum: { label: 'Void Sanctum', base: 'hollow', form: 'ruin', formTint: 0x6c64aa },
  stormcolosseum: { label: 'Storm Colosseum', base: 'passes', form: 'granite', formTint: 0x7889b4 },
} as const satisfies Record<string, RegionRow>;

/**
 * Keyed like the regions above and joined to them by that key alone. A region without a row here
 * ends up with undefined bush sprites.
 */
const REGION_BUSHES: MapTable<readonly string[]> = {
  emberwild: ['molten_bush', 'burnt_bush'],
  tidereef: ['reef_coral', 'bush2'],
  verdant: ['bush', 'bush2', 'bush3'],
  thunder: ['crystal', 'storm_shards'],
  stonepeak: ['bush3', 'bush2'],
  voidvale: ['void_bush'],
  glacier: ['bush_snow', 'frost_shrub'],
  moltencore: ['molten_bush', 'burnt_bush'],
  shadowabyss: ['void_bush', 'void_crystal_cluster'],
  celestialrift: ['crystal', 'void_bush'],
  sunscar: ['agave', 'cactus_cluster'],
  obsidianspires: ['void_bush', 'void_spire'],
  typhoonreef: ['reef_coral', 'storm_shards'],
  ashenwastes: ['burnt_bush', 'molten_bush'],
  primaljungle: ['bush', 'bush2', 'bush3'],
  blizzardvault: ['bush_snow', 'bush2_snow', 'frost_shrub'],
  dragonthrone: ['molten_bush', 'molten_shard'],
  voidsanctum: ['void_bush', 'void_crystal_cluster'],
  stormcolosseum: ['storm_shards', 'bush3'],
};

/**
 * These rows are complete and are taken as they stand, so each writes out its own id. The ids have
 * to begin with duel_, because the lookup by name puts that in front. The tutorial is the one
 * arena here without a plate, and it names no form either.
 */
const DUEL_ARENAS: readonly PlateArena[] = [
  {
    id: 'duel_emberfield',
    label: 'Ember Field',
    base: 'rubble',
    form: 'basalt',
    plate: true,
    grade: [1, 1, 1],
    ring: 0xff9a70,
  },
  {
    id: 'duel_tidepool',
    label: 'Tidepool Cove',
    base: 'coliseum',
    form: 'granite',
    formTint: 0xc6ccc4,
    plate: true,
    grade: [1, 0.92, 0.95],
    ring: 0xe8d8b8,
    biome: { fog: 0xa8c0bc },
    frame: { mist: 0x78a4a0, tint: 0xd8cfb6 },
  },
  {
    id: 'duel_verdant',
    label: 'Verdant Glade',
    base: 'bramble',
    form: 'thorn',
    scale: 0.62,
    lodMin: 1,
    plate: true,
    grade: [1, 0.95, 0.95],
    ring: 0xc0d8a0,
  },
  {
    id: 'duel_stormpeak',
    label: 'Storm Peak',
    base: 'passes',
    form: 'granite',
    formTint: 0x7889b4,
    plate: true,
    grade: [1, 0.95, 1],
    ring: 0xa0b4d8,
    biome: { fog: 0x8a96b0, floorTint: 0x9aa4b8, floor2Tint: 0x8890a8 },
    frame: { mist: 0x6a7a9a, tint: 0x9aa6bc },
  },
  {
    id: 'duel_canyon',
    label: 'Dust Canyon',
    base: 'canyons',
    form: 'strata',
    plate: true,
    grade: [1, 0.9, 0.94],
    ring: 0xf0d0a8,
  },
  {
    id: 'duel_nightfall',
    label: 'Nightfall Ruins',
    base: 'hollow',
    form: 'ruin',
    formTint: 0x6c64aa,
    plate: true,
    grade: [1.05, 1, 1],
    ring: 0xa89cd8,
  },
  {
    id: 'duel_frostspire',
    label: 'Frostspire',
    base: 'mirror',
    form: 'crystal',
    plate: true,
    grade: [0.9, 0.82, 0.9],
    ring: 0xa8c8f0,
  },
  {
    id: 'duel_neutralarena',
    label: 'Grand Arena',
    base: 'duel',
    form: 'granite',
    formTint: 0xcfd2d6,
    plate: true,
    grade: [0.97, 0.9, 0.94],
    ring: 0xffffff,
  },
  { id: 'duel_tutorial', label: 'Training Yard', base: 'duel', plate: false, grade: [1, 1, 1] },
  {
    id: 'duel_practice',
    label: 'Practice Yard',
    base: 'duel',
    form: 'granite',
    formTint: 0xcfd2d6,
    plate: true,
    grade: [0.97, 0.9, 0.94],
  },
  {
    id: 'duel_tame',
    label: 'Wild Meadow',
    base: 'duel',
    form: 'thorn',
    scale: 0.55,
    lodMin: 1,
    plate: true,
    grade: [1, 0.95, 0.95],
    ring: 0xc0d8a0,
  },
];

/**
 * Goes before a region's key to make its arena id: glacier becomes region_glacier.
 */
export const REGION_PREFIX = 'region_';

/**
 * Regions come first, then duels. The fixed fields follow the spread row, so they would win over a
 * row's own. The biome is merged rather than replaced: region_tidereef keeps its fog and gains its
 * bushes, and a region with no biome gets one with bushes only.
 */
export const PLATE_ARENAS: readonly PlateArena[] = [
  ...Object.entries<RegionRow>(REGIONS).map(
    ([key, row]): PlateArena => ({
      ...row,
      id: REGION_PREFIX + key,
      plate: true,
      grade: [1, 1, 1],
      biome: { ...row.biome, bushSprites: REGION_BUSHES[key] },
    }),
  ),
  ...DUEL_ARENAS,
];

/**
 * Takes the full id, prefix included. Null, undefined and any id that isn't in the list give
 * undefined, so callers can use this to ask whether a map is a plate arena.
 */
export function plateArena(id: string | null | undefined): PlateArena | undefined {
  return PLATE_ARENAS.find((arena) => arena.id === id);
}

/**
 * Takes the name without its prefix and always returns the id of a listed arena: canyon gives
 * duel_canyon. An unknown name falls back to the neutral arena, and so does null, which turns into
 * duel_null and matches nothing. A full id fails in the same way, since it would get the prefix
 * twice. The fallback's id has to stay in the list above.
 */
export function duelArenaId(name: string | null | undefined): string {
  return plateArena(`duel_${name}`)?.id ?? 'duel_neutralarena';
}

/** The table with a row for every plate arena that `rowOf` gives one; by default a copy of its base map's row. */
export function expandPlateArenas<Row>(
  table: MapTable<Row>,
  rowOf: (arena: PlateArena) => Row | undefined = (arena) => table[arena.base],
): MapTable<Row> {
  // The given table isn't changed, but the copy is shallow. By default an arena's row is the very
  // object its base map has, so a change to one would show in both.
  const expanded = { ...table };
  for (const arena of PLATE_ARENAS) {
    const row = rowOf(arena);
    // Only undefined means no row; null, zero or an empty string is stored. With undefined, a row
    // the table already had under that id stays, while anything else replaces it.
    if (row !== undefined) expanded[arena.id] = row;
  }
  return expanded;
}
