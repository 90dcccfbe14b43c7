// Region and duel arenas: a base look on a painted ground plate of their own.

import type { LookId } from '../../../game/arenas/ids';
import { entriesOf } from '../../../game/core/records';
import type { BaseLookId } from './base-looks';
import type { AmbientKind, ArenaLook, MapTable, TerrainStyle, Triple } from './types';

/**
 * `base` names the map whose rows the arena inherits in the tables; the other fields override or
 * add to that.
 */
interface PlateArena {
  id: LookId;
  label: string;
  base: BaseLookId;
  /** Style of its round covers and walls. */
  form?: TerrainStyle;
  formTint?: number;
  /** It has a ground plate of its own. */
  plate: boolean;
  /**
   * Brightness, saturation and contrast, in that order. FLOOR_GRADES takes this triple instead of
   * the base map's, so [1, 1, 1] means the plate is shown as painted before the quality and
   * readability factors.
   */
  grade: Triple;
  /** Colour of the centre ring; no ring without. */
  ring?: number;
  /**
   * Spread over the base look, so a field given here wins and one left out keeps the base's value.
   */
  biome?: Partial<Pick<ArenaLook, 'fog' | 'floorTint' | 'floor2Tint' | 'sunColor' | 'ambient'>>;
}

/**
 * The fields a region has to write itself. Its id, plate and grade are filled in by PLATE_ARENAS.
 */
type RegionRow = Pick<PlateArena, 'label' | 'base' | 'form' | 'formTint' | 'biome'>;

/** A region's own haze, sunlight and motes. */
function light(fog: number, sunColor: number, ambient: AmbientKind): PlateArena['biome'] {
  return { fog, sunColor, ambient };
}

/**
 * A key is more than a name: 'glacier' becomes the id 'region_glacier' and also the picture
 * /region-plates/glacier_ground.webp. Renaming one means renaming the id and the file with it.
 * `satisfies` checks the rows while `as const` keeps the exact keys for the types.
 */
const REGIONS = {
  emberwild: {
    label: 'Emberwild Plains',
    base: 'rubble',
    form: 'basalt',
    biome: light(0xe8904c, 0xffc890, 'embers'),
  },
  tidereef: {
    label: 'Tide Reef',
    base: 'coliseum',
    form: 'granite',
    formTint: 0x84b4b8,
    biome: light(0xa8e0e4, 0xfff8e8, 'dust'),
  },
  verdant: {
    label: 'Verdant Hollow',
    base: 'bramble',
    form: 'thorn',
    biome: light(0xa8cc84, 0xfff0b8, 'pollen'),
  },
  thunder: {
    label: 'Thunder Plateau',
    base: 'passes',
    form: 'granite',
    formTint: 0x7889b4,
    biome: light(0x545484, 0xdcd8ff, 'dust'),
  },
  stonepeak: {
    label: 'Stonepeak',
    base: 'passes',
    form: 'granite',
    biome: light(0xb4c8dc, 0xfff4e0, 'dust'),
  },
  voidvale: {
    label: 'Voidvale',
    base: 'hollow',
    form: 'ruin',
    formTint: 0x6c64aa,
    biome: light(0x5c4494, 0xe8d0ff, 'fireflies'),
  },
  glacier: { label: 'Glacier', base: 'mirror', form: 'crystal', biome: light(0xb8dcf8, 0xf0f8ff, 'dust') },
  moltencore: {
    label: 'Molten Core',
    base: 'rubble',
    form: 'basalt',
    biome: light(0x8c240c, 0xffa870, 'embers'),
  },
  shadowabyss: {
    label: 'Shadow Abyss',
    base: 'hollow',
    form: 'ruin',
    formTint: 0x5a4a8a,
    biome: light(0x383070, 0xa8b0ff, 'fireflies'),
  },
  celestialrift: {
    label: 'Celestial Rift',
    base: 'mirror',
    form: 'crystal',
    formTint: 0x9484e0,
    biome: light(0xb484d0, 0xffe4f4, 'fireflies'),
  },
  sunscar: { label: 'Sunscar', base: 'canyons', form: 'strata', biome: light(0xf8d088, 0xfff0c0, 'dust') },
  obsidianspires: {
    label: 'Obsidian Spires',
    base: 'rubble',
    form: 'basalt',
    formTint: 0x6a5a70,
    biome: light(0x9488ac, 0xe4dcf4, 'dust'),
  },
  typhoonreef: {
    label: 'Typhoon Reef',
    base: 'coliseum',
    form: 'granite',
    formTint: 0x7889b4,
    biome: light(0x648494, 0xc8e4f0, 'dust'),
  },
  ashenwastes: {
    label: 'Ashen Wastes',
    base: 'rubble',
    form: 'basalt',
    formTint: 0x9a9088,
    biome: light(0xa08c84, 0xf0dcd0, 'embers'),
  },
  primaljungle: {
    label: 'Primal Jungle',
    base: 'bramble',
    form: 'thorn',
    biome: light(0x54a078, 0xf0ffc0, 'fireflies'),
  },
  blizzardvault: {
    label: 'Blizzard Vault',
    base: 'mirror',
    form: 'crystal',
    biome: light(0xdce4f4, 0xdce8ff, 'dust'),
  },
  dragonthrone: {
    label: "Dragon's Throne",
    base: 'rubble',
    form: 'basalt',
    formTint: 0xd09060,
    biome: light(0x943830, 0xffd488, 'embers'),
  },
  voidsanctum: {
    label: 'Void Sanctum',
    base: 'hollow',
    form: 'ruin',
    formTint: 0x6c64aa,
    biome: light(0x48186c, 0xf0b8ff, 'fireflies'),
  },
  stormcolosseum: {
    label: 'Storm Colosseum',
    base: 'passes',
    form: 'granite',
    formTint: 0x7889b4,
    biome: light(0x445c80, 0xfff8c8, 'dust'),
  },
} as const satisfies Record<string, RegionRow>;

/**
 * These rows are complete, since id, plate and grade differ from arena to arena. One with `plate:
 * false` gets the shared trainyard picture from `groundImageUrl`.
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
    formTint: 0x84b4b8,
    plate: true,
    grade: [1, 0.92, 0.95],
    ring: 0xe8d8b8,
    biome: { fog: 0xa8c0bc },
  },
  {
    id: 'duel_verdant',
    label: 'Verdant Glade',
    base: 'bramble',
    form: 'thorn',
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
  {
    id: 'duel_tutorial',
    label: 'Training Yard',
    base: 'duel',
    form: 'granite',
    plate: false,
    grade: [1, 1, 1],
  },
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
    plate: true,
    grade: [1, 0.95, 0.95],
    ring: 0xc0d8a0,
  },
];

/**
 * `groundImageUrl` tells a region by this prefix and cuts it off to find the file, so ids must be
 * built from this constant.
 */
export const REGION_PREFIX = 'region_';

/**
 * Regions and duel arenas in one shape, for the code that need not tell them apart. The type
 * argument widens the literal rows to RegionRow, so that optional fields can be read on each of
 * them.
 */
export const PLATE_ARENAS: readonly PlateArena[] = [
  ...entriesOf<Record<keyof typeof REGIONS, RegionRow>>(REGIONS).map(
    ([key, row]): PlateArena => ({
      ...row,
      id: `${REGION_PREFIX}${key}`,
      plate: true,
      grade: [1, 1, 1],
    }),
  ),
  ...DUEL_ARENAS,
];

export function plateArena(id: string | null | undefined): PlateArena | undefined {
  // Undefined for null, for an unknown id and for base maps such as 'canyons', which are not in
  // the list.
  return PLATE_ARENAS.find((arena) => arena.id === id);
}

/** The table with a row for every plate arena that `rowOf` gives one; by default a copy of its base map's row. */
export function expandPlateArenas<Row>(
  table: MapTable<Row>,
  rowOf: (arena: PlateArena) => Row | undefined = (arena) => table[arena.base],
): MapTable<Row> {
  // The copy keeps the caller's table unchanged, but only one level deep: by default 'duel_canyon'
  // holds the very same row object as 'canyons', so changing a row in place would change both
  // maps.
  const expanded = { ...table };
  for (const arena of PLATE_ARENAS) {
    // `rowOf` may find nothing. PAINTED_WATER has no 'duel' row, for example, so 'duel_tutorial'
    // gets none either and `paintedLook` falls back to the look's own water.
    const row = rowOf(arena);
    // Only undefined is skipped, so that no key stands without a value. A row the table already
    // has under an arena's own id is replaced.
    if (row !== undefined) expanded[arena.id] = row;
  }
  return expanded;
}
