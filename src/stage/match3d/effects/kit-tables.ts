// The colours and painted sprites of every element's look.
import type { PaintedSprite } from './particles/sprites';

/**
 * These five names are the columns of both colour tables, and paletteOf copies them one by one. A
 * new role therefore needs a number in every row of both tables and a line in paletteOf, or the
 * types no longer fit.
 */
export type ColorRole = 'hot' | 'mid' | 'dark' | 'accent' | 'smoke';
/**
 * 'none' is a value like the others, not a missing one. blowDecal turns it into 'scorch', so a
 * blow by gale, the one row that has it, still gets a mark.
 */
export type DecalKind = 'scorch' | 'frost' | 'wet' | 'moss' | 'sludge' | 'void' | 'none';
/**
 * Derived from the rows, so a new element there makes KIT_SPRITES fail to compile until it has a
 * row as well.
 */
export type KitId = keyof typeof ELEMENT_KITS;
/**
 * Each slot takes a PaintedSprite name, so a misspelt sprite is a type error here and not a wrong
 * picture at run time.
 */
export type KitSprites = Readonly<Record<'burst' | 'ring' | 'rune' | 'mark', PaintedSprite>>;
/**
 * Plain hex numbers, 0xRRGGBB. paletteOf passes each through colorOf, which keeps one Color per
 * number: 0xfff2c0, the hot tone of fire in both tables, becomes a single object that both
 * palettes hold. Changing that object in place would recolour every user of the number.
 */
export type PaletteRow = Readonly<Record<ColorRole, number>>;

/**
 * elementKit looks a name up among the table's own keys and falls back to the fire row, so that
 * row has to stay. The result keeps the name asked for as its id, even when the colours are those
 * of fire. It is cached at first use. `satisfies` checks each row but keeps the exact keys; a
 * Record<string, ...> annotation would widen KitId to string, and the check on KIT_SPRITES would
 * be lost. FX_PALETTES is a separate table with its own names and, in places, other shades:
 * water's mid is 0x38b6ff here and 0x3fb6ff there, so an edit in one does not reach the other.
 */
export const ELEMENT_KITS = {
  fire: { hot: 0xfff2c0, mid: 0xff8a28, dark: 0xb02808, accent: 0xffd060, smoke: 0x3a2a24, decal: 'scorch' },
  magma: { hot: 0xffe08a, mid: 0xff5a14, dark: 0x5a1408, accent: 0xffb030, smoke: 0x2a1c18, decal: 'scorch' },
  steam: { hot: 0xe4f2fc, mid: 0xb4d4ec, dark: 0x5f88ac, accent: 0xff9a50, smoke: 0xf2f8fd, decal: 'wet' },
  nature: { hot: 0xeaffc0, mid: 0x5fdc5a, dark: 0x1f6a2a, accent: 0xffb8d8, smoke: 0x4a6a3a, decal: 'moss' },
  venom: { hot: 0xf0ffc8, mid: 0x9aff3a, dark: 0x2a6a1a, accent: 0xd070ff, smoke: 0x3a5a2a, decal: 'moss' },
  earth: { hot: 0xf4dcae, mid: 0xc09058, dark: 0x5a3c20, accent: 0xffc870, smoke: 0xa89c80, decal: 'scorch' },
  mud: { hot: 0xe0cfa0, mid: 0x8a6a38, dark: 0x3a2810, accent: 0x9ab84a, smoke: 0x6a5a3a, decal: 'sludge' },
  shadow: { hot: 0xe6d0ff, mid: 0x8a5ae0, dark: 0x2a1450, accent: 0xff5ad8, smoke: 0x1a1426, decal: 'void' },
  ghost: { hot: 0xe8f8ff, mid: 0x9a7aff, dark: 0x2a1860, accent: 0xff9a3a, smoke: 0x1c1630, decal: 'void' },
  ink: { hot: 0xd8c0ff, mid: 0x6a44c8, dark: 0x14082e, accent: 0xff4aa0, smoke: 0x120a26, decal: 'void' },
  storm: { hot: 0xfff8c8, mid: 0xffe03a, dark: 0xb08a00, accent: 0x8fe4ff, smoke: 0x6a6a7a, decal: 'scorch' },
  gold: { hot: 0xffffff, mid: 0xffd24a, dark: 0xa86a10, accent: 0xfff2a0, smoke: 0x6a5a40, decal: 'scorch' },
  water: { hot: 0xd4f4ff, mid: 0x38b6ff, dark: 0x1450a0, accent: 0x9af0ff, smoke: 0xcfe8f8, decal: 'wet' },
  ice: { hot: 0xd6f2ff, mid: 0x52baf8, dark: 0x2456b8, accent: 0x9ce0ff, smoke: 0xe6f4ff, decal: 'frost' },
  frost: { hot: 0xdce8ff, mid: 0x80a8fa, dark: 0x3a48b8, accent: 0xffe880, smoke: 0xe4ecff, decal: 'frost' },
  astral: { hot: 0xffffff, mid: 0xb08aff, dark: 0x3a1c80, accent: 0xffe69a, smoke: 0x2a2048, decal: 'void' },
  lime: { hot: 0xf6ffa0, mid: 0xb6f03a, dark: 0x4a7a10, accent: 0xfff060, smoke: 0x5a6a3a, decal: 'moss' },
  ash: { hot: 0xf0ece8, mid: 0xa09a96, dark: 0x3a3634, accent: 0xff7a3a, smoke: 0x6a6662, decal: 'scorch' },
  iron: { hot: 0xf0f2f8, mid: 0x8a9aa0, dark: 0x3a4448, accent: 0xc9e060, smoke: 0x7a8286, decal: 'scorch' },
  gale: { hot: 0xe2fff0, mid: 0x8fdcb8, dark: 0x3a8068, accent: 0xb8e060, smoke: 0xb8c8bc, decal: 'none' },
} as const satisfies Record<string, PaletteRow & { decal: DecalKind }>;

/**
 * Found by name, so the order of rows is free and need not match ELEMENT_KITS. kitSprites falls
 * back to fire just as elementKit does, so an unknown name gets colours and sprites that belong
 * together. The mark is chosen apart from the kit's decal: gale has decal 'none' and still names
 * 'ear_crack'.
 */
export const KIT_SPRITES: Readonly<Record<KitId, KitSprites>> = {
  fire: { burst: 'fire_burst', ring: 'fire_ring', rune: 'rune_fire', mark: 'fire_scorch' },
  magma: { burst: 'fire_burst', ring: 'fire_ring', rune: 'rune_fire', mark: 'fire_scorch' },
  ash: { burst: 'smoke_a', ring: 'ear_dustring', rune: 'rune_fire', mark: 'fire_scorch' },
  steam: { burst: 'smoke_a', ring: 'water_foam', rune: 'rune_water', mark: 'water_swirl' },
  water: { burst: 'water_foam', ring: 'water_foam', rune: 'rune_water', mark: 'water_swirl' },
  ice: { burst: 'ice_burst', ring: 'shock_ring', rune: 'rune_ice', mark: 'ice_crack' },
  frost: { burst: 'ice_burst', ring: 'storm_ring', rune: 'rune_ice', mark: 'ice_crack' },
  nature: { burst: 'nat_burst', ring: 'nat_ring', rune: 'nat_rune', mark: 'nat_moss' },
  lime: { burst: 'nat_burst', ring: 'nat_ring', rune: 'nat_rune', mark: 'nat_moss' },
  venom: { burst: 'nat_leaf', ring: 'nat_ring', rune: 'nat_rune', mark: 'nat_moss' },
  earth: { burst: 'ear_dust', ring: 'ear_dustring', rune: 'ear_rune', mark: 'ear_crack' },
  mud: { burst: 'ear_dust', ring: 'ear_dustring', rune: 'ear_rune', mark: 'ear_crack' },
  iron: { burst: 'ear_dust', ring: 'ear_dustring', rune: 'rune_storm', mark: 'ear_crack' },
  gale: { burst: 'smoke_a', ring: 'ear_dustring', rune: 'ear_rune', mark: 'ear_crack' },
  storm: { burst: 'storm_orb', ring: 'storm_ring', rune: 'rune_storm', mark: 'fire_scorch' },
  gold: { burst: 'fire_burst', ring: 'storm_ring', rune: 'rune_fire', mark: 'fire_scorch' },
  shadow: { burst: 'sha_vortex', ring: 'sha_ring', rune: 'sha_rune', mark: 'ear_crack' },
  ink: { burst: 'sha_vortex', ring: 'sha_ring', rune: 'sha_rune', mark: 'ear_crack' },
  ghost: { burst: 'sha_wisp', ring: 'sha_ring', rune: 'sha_rune', mark: 'ear_crack' },
  astral: { burst: 'ice_sparkle', ring: 'shock_ring', rune: 'sha_rune', mark: 'ear_crack' },
};

/** The colours of the budgeted motifs. */
export const FX_PALETTES = {
  fire: { hot: 0xfff2c0, mid: 0xff8a28, dark: 0xb02808, accent: 0xffd060, smoke: 0x3a2a24 },
  magma: { hot: 0xffe08a, mid: 0xff5a14, dark: 0x5a1408, accent: 0xffb030, smoke: 0x2a1c18 },
  water: { hot: 0xeaf8ff, mid: 0x3fb6ff, dark: 0x1560a8, accent: 0xa8f0ff, smoke: 0x9ac4de },
  ice: { hot: 0xd6f2ff, mid: 0x52baf8, dark: 0x2456b8, accent: 0xb4e8ff, smoke: 0xe6f4ff },
  nature: { hot: 0xeaffc0, mid: 0x5fdc5a, dark: 0x1f6a2a, accent: 0xffb8d8, smoke: 0x4a6a3a },
  storm: { hot: 0xffffe0, mid: 0xfacc15, dark: 0x9a6a08, accent: 0x9fe8ff, smoke: 0x555a66 },
  earth: { hot: 0xffe8c0, mid: 0xd49a5b, dark: 0x6a4020, accent: 0xf0d090, smoke: 0x6a5a48 },
  shadow: { hot: 0xe8dcff, mid: 0xa78bfa, dark: 0x2a1a50, accent: 0xff7ad8, smoke: 0x1a1426 },
  void: { hot: 0xf0e0ff, mid: 0x8a5ae0, dark: 0x12081f, accent: 0x5ae8ff, smoke: 0x0c0614 },
  steam: { hot: 0xe4f2fc, mid: 0xb4d4ec, dark: 0x5f88ac, accent: 0xff9a50, smoke: 0xf2f8fd },
} as const satisfies Record<string, PaletteRow>;
