// The 46 species in dex order. Names and descriptions are texts (`locales/en/catalogue.ts`), keyed by these ids.
import type { SpeciesRow } from '../species-types';

// biome-ignore format: one block of three lines a species reads best
export const SPECIES_ROWS = {
  blazelion: {
    type: 'fire', rarity: 'epic', em: '🦁', baseHp: 130, baseAtk: 34, dna: [55, 95], starter: true,
    abilities: [{ type: 'fire', power: 26, effect: 'dmg' }, { type: 'fire', power: 36, effect: 'dmg' }],
    megaPower: 70, shot: 'slash', superAim: 'cone',
  },
  aquaserpent: {
    type: 'water', rarity: 'rare', em: '🐍', evolvedEm: ['🐉', '🐉'], baseHp: 125, baseAtk: 35, dna: [50, 85], starter: true,
    abilities: [{ type: 'water', power: 26, effect: 'dmg' }, { type: 'water', power: 25, effect: 'shield' }],
    megaPower: 68, shot: 'lunge', superAim: 'wave',
  },
  thornstag: {
    type: 'nature', rarity: 'common', em: '🦌', baseHp: 140, baseAtk: 28, dna: [40, 72], starter: true,
    abilities: [{ type: 'nature', power: 24, effect: 'dmg' }, { type: 'nature', power: 30, effect: 'heal' }],
    megaPower: 66, shot: 'fork', superAim: 'ring',
  },
  voltfox: {
    type: 'storm', rarity: 'rare', em: '🦊', baseHp: 97, baseAtk: 32, dna: [55, 95],
    abilities: [{ type: 'storm', power: 26, effect: 'dmg' }, { type: 'storm', power: 28, effect: 'stun' }],
    megaPower: 72, shot: 'bounce', superAim: 'fan',
  },
  stonegolem: {
    type: 'earth', rarity: 'common', em: '🗿', baseHp: 168, baseAtk: 27, dna: [45, 80],
    abilities: [{ type: 'earth', power: 24, effect: 'dmg' }, { type: 'earth', power: 26, effect: 'shield' }],
    megaPower: 66, shot: 'heavy', superAim: 'ring',
  },
  nightraven: {
    type: 'shadow', rarity: 'rare', em: '🦅', baseHp: 101, baseAtk: 31, dna: [55, 95],
    abilities: [{ type: 'shadow', power: 26, effect: 'dmg' }, { type: 'shadow', power: 24, effect: 'shield' }],
    megaPower: 72, shot: 'feather', superAim: 'self',
  },
  embergecko: {
    type: 'fire', rarity: 'common', em: '🐲', evolvedEm: ['🐉', '🐉'], baseHp: 118, baseAtk: 32, dna: [45, 80],
    abilities: [{ type: 'fire', power: 24, effect: 'dmg' }, { type: 'fire', power: 26, effect: 'buff' }],
    megaPower: 68, shot: 'puff', superAim: 'fan',
  },
  frostbear: {
    type: 'ice', rarity: 'common', em: '🐻\u200d❄️', baseHp: 165, baseAtk: 31, dna: [45, 80],
    abilities: [{ type: 'water', power: 24, effect: 'dmg' }, { type: 'water', power: 34, effect: 'heal' }],
    megaPower: 66, shot: 'slash', superAim: 'circle',
  },
  leafmantis: {
    type: 'nature', rarity: 'rare', em: '🦗', baseHp: 87, baseAtk: 32, dna: [55, 95],
    abilities: [{ type: 'nature', power: 26, effect: 'dmg' }, { type: 'nature', power: 24, effect: 'shield' }],
    megaPower: 72, shot: 'blade', superAim: 'cone',
  },
  cryswolf: {
    type: 'storm', rarity: 'epic', em: '🐺', baseHp: 116, baseAtk: 32, dna: [60, 100],
    abilities: [{ type: 'storm', power: 26, effect: 'dmg' }, { type: 'storm', power: 26, effect: 'shield' }],
    megaPower: 74, shot: 'howl', superAim: 'ring360',
  },
  shadowpanther: {
    type: 'shadow', rarity: 'epic', em: '🐆', baseHp: 108, baseAtk: 37, dna: [65, 110],
    abilities: [{ type: 'shadow', power: 28, effect: 'dmg' }, { type: 'shadow', power: 26, effect: 'shield' }],
    megaPower: 76, shot: 'stalk', superAim: 'self',
  },
  celestdragon: {
    type: 'storm', rarity: 'legend', em: '🐉', evolvedEm: ['🐲', '🐲'], baseHp: 150, baseAtk: 42, dna: [90, 150], lore: true,
    abilities: [{ type: 'storm', power: 30, effect: 'dmg' }, { type: 'storm', power: 30, effect: 'shield' }],
    megaPower: 90, shot: 'meteor', superAim: 'circle',
  },
  magmabull: {
    type: 'fire', rarity: 'epic', em: '🐂', baseHp: 178, baseAtk: 43, dna: [65, 110], lore: true,
    abilities: [{ type: 'fire', power: 28, effect: 'dmg' }, { type: 'fire', power: 28, effect: 'shield' }],
    megaPower: 78, shot: 'stomp', superAim: 'line',
  },
  krakling: {
    type: 'water', rarity: 'epic', em: '🐙', baseHp: 129, baseAtk: 33, dna: [65, 110],
    abilities: [{ type: 'water', power: 26, effect: 'dmg' }, { type: 'water', power: 28, effect: 'heal' }],
    megaPower: 78, shot: 'ink', superAim: 'target',
  },
  steamdrake: {
    type: 'fire', rarity: 'rare', em: '🐲', evolvedEm: ['🐲', '🐉'], baseHp: 125, baseAtk: 33, dna: [50, 88], breed: true,
    abilities: [{ type: 'fire', power: 25, effect: 'dmg' }, { type: 'fire', power: 26, effect: 'buff' }],
    megaPower: 70, shot: 'twin', superAim: 'fan',
  },
  cinderfox: {
    type: 'fire', rarity: 'rare', em: '🦊', baseHp: 120, baseAtk: 39, dna: [50, 88], breed: true,
    abilities: [{ type: 'fire', power: 25, effect: 'dmg' }, { type: 'nature', power: 24, effect: 'shield' }],
    megaPower: 72, shot: 'embers', superAim: 'line',
  },
  boltpyrax: {
    type: 'storm', rarity: 'epic', em: '🦅', baseHp: 118, baseAtk: 38, dna: [60, 100], breed: true,
    abilities: [{ type: 'storm', power: 27, effect: 'dmg' }, { type: 'fire', power: 28, effect: 'buff' }],
    megaPower: 76, shot: 'pierce', superAim: 'circle',
  },
  lavabeast: {
    type: 'fire', rarity: 'epic', em: '🦎', baseHp: 162, baseAtk: 38, dna: [60, 105], breed: true,
    abilities: [{ type: 'fire', power: 27, effect: 'dmg' }, { type: 'earth', power: 28, effect: 'shield' }],
    megaPower: 74, shot: 'burst', superAim: 'ring360',
  },
  ashpanther: {
    type: 'shadow', rarity: 'rare', em: '🐆', baseHp: 123, baseAtk: 42, dna: [52, 90], breed: true,
    abilities: [{ type: 'shadow', power: 26, effect: 'dmg' }, { type: 'shadow', power: 24, effect: 'shield' }],
    megaPower: 74, shot: 'ashblast', superAim: 'self',
  },
  tidewolf: {
    type: 'water', rarity: 'rare', em: '🐺', baseHp: 122, baseAtk: 32, dna: [50, 85], breed: true,
    abilities: [{ type: 'water', power: 24, effect: 'dmg' }, { type: 'nature', power: 30, effect: 'heal' }],
    megaPower: 70, shot: 'wave', superAim: 'wave',
  },
  glacieraptor: {
    type: 'water', rarity: 'epic', em: '🦅', baseHp: 153, baseAtk: 47, dna: [60, 100], breed: true,
    abilities: [{ type: 'water', power: 26, effect: 'dmg' }, { type: 'water', power: 28, effect: 'shield' }],
    megaPower: 72, shot: 'frostclaw', superAim: 'circle',
  },
  mudgolem: {
    type: 'earth', rarity: 'rare', em: '🪨', baseHp: 164, baseAtk: 31, dna: [50, 85], breed: true,
    abilities: [{ type: 'earth', power: 24, effect: 'dmg' }, { type: 'earth', power: 30, effect: 'shield' }],
    megaPower: 68, shot: 'lob', superAim: 'ring360',
  },
  mistviper: {
    type: 'shadow', rarity: 'rare', em: '🐍', baseHp: 98, baseAtk: 34, dna: [52, 90], breed: true,
    abilities: [{ type: 'shadow', power: 26, effect: 'dmg' }, { type: 'shadow', power: 24, effect: 'shield' }],
    megaPower: 72, shot: 'spit', superAim: 'ring360',
  },
  voltstag: {
    type: 'storm', rarity: 'epic', em: '🦌', baseHp: 120, baseAtk: 36, dna: [60, 100], breed: true,
    abilities: [{ type: 'storm', power: 26, effect: 'dmg' }, { type: 'nature', power: 26, effect: 'shield' }],
    megaPower: 76, shot: 'bolt', superAim: 'fan',
  },
  irongrove: {
    type: 'earth', rarity: 'rare', em: '🌳', baseHp: 181, baseAtk: 37, dna: [50, 85], breed: true,
    abilities: [{ type: 'earth', power: 24, effect: 'dmg' }, { type: 'earth', power: 28, effect: 'shield' }],
    megaPower: 68, shot: 'vine', superAim: 'circle',
  },
  thornraven: {
    type: 'shadow', rarity: 'epic', em: '🐦', baseHp: 112, baseAtk: 38, dna: [60, 100], breed: true,
    abilities: [{ type: 'shadow', power: 26, effect: 'dmg' }, { type: 'shadow', power: 24, effect: 'shield' }],
    megaPower: 74, shot: 'spinedive', superAim: 'target',
  },
  boulderawk: {
    type: 'earth', rarity: 'rare', em: '🦅', baseHp: 109, baseAtk: 29, dna: [50, 88], breed: true,
    abilities: [{ type: 'earth', power: 25, effect: 'dmg' }, { type: 'earth', power: 26, effect: 'shield' }],
    megaPower: 70, shot: 'drop', superAim: 'ring360',
  },
  voidwyrm: {
    type: 'shadow', rarity: 'legend', em: '🐉', baseHp: 155, baseAtk: 47, dna: [90, 155], breed: true,
    abilities: [{ type: 'shadow', power: 30, effect: 'dmg' }, { type: 'shadow', power: 30, effect: 'shield' }],
    megaPower: 92, shot: 'rift', superAim: 'line',
  },
  gravemoth: {
    type: 'shadow', rarity: 'epic', em: '🦋', baseHp: 110, baseAtk: 36, dna: [62, 105], breed: true,
    abilities: [{ type: 'shadow', power: 24, effect: 'dmg' }, { type: 'shadow', power: 26, effect: 'shield' }],
    megaPower: 72, shot: 'dust', superAim: 'line',
  },
  scorchtalon: {
    type: 'fire', rarity: 'epic', em: '🦅', baseHp: 120, baseAtk: 36, dna: [62, 105], breed: true,
    abilities: [{ type: 'fire', power: 27, effect: 'dmg' }, { type: 'fire', power: 26, effect: 'buff' }],
    megaPower: 74, shot: 'dive', superAim: 'circle',
  },
  thundermane: {
    type: 'storm', rarity: 'epic', em: '🦁', baseHp: 106, baseAtk: 34, dna: [62, 105], breed: true,
    abilities: [{ type: 'storm', power: 28, effect: 'dmg' }, { type: 'storm', power: 27, effect: 'buff' }],
    megaPower: 76, shot: 'thunder', superAim: 'ring360',
  },
  emberveil: {
    type: 'shadow', rarity: 'rare', em: '🐆', baseHp: 111, baseAtk: 38, dna: [52, 90], breed: true,
    abilities: [{ type: 'shadow', power: 27, effect: 'dmg' }, { type: 'shadow', power: 24, effect: 'shield' }],
    megaPower: 72, shot: 'veil', superAim: 'self',
  },
  ashblaze: {
    type: 'fire', rarity: 'rare', em: '🐆', baseHp: 117, baseAtk: 39, dna: [52, 90], breed: true,
    abilities: [{ type: 'fire', power: 27, effect: 'dmg' }, { type: 'fire', power: 24, effect: 'shield' }],
    megaPower: 72, shot: 'blaze', superAim: 'self',
  },
  torrentdrake: {
    type: 'water', rarity: 'epic', em: '🐉', baseHp: 139, baseAtk: 34, dna: [62, 105], breed: true,
    abilities: [{ type: 'water', power: 26, effect: 'dmg' }, { type: 'water', power: 28, effect: 'shield' }],
    megaPower: 72, shot: 'torrent', superAim: 'fan',
  },
  briarblade: {
    type: 'nature', rarity: 'rare', em: '🦊', baseHp: 121, baseAtk: 41, dna: [52, 90], breed: true,
    abilities: [{ type: 'nature', power: 26, effect: 'dmg' }, { type: 'nature', power: 24, effect: 'shield' }],
    megaPower: 70, shot: 'thornvolley', superAim: 'line',
  },
  thornwolf: {
    type: 'nature', rarity: 'rare', em: '🐺', baseHp: 125, baseAtk: 36, dna: [52, 90], breed: true,
    abilities: [{ type: 'nature', power: 25, effect: 'dmg' }, { type: 'nature', power: 30, effect: 'heal' }],
    megaPower: 70, shot: 'clawslash', superAim: 'line',
  },
  shockglacer: {
    type: 'storm', rarity: 'epic', em: '🦊', baseHp: 118, baseAtk: 41, dna: [62, 105], breed: true,
    abilities: [{ type: 'storm', power: 27, effect: 'dmg' }, { type: 'storm', power: 28, effect: 'shield' }],
    megaPower: 74, shot: 'icebolt', superAim: 'fan',
  },
  swampserpent: {
    type: 'water', rarity: 'epic', em: '🐍', baseHp: 149, baseAtk: 32, dna: [62, 105], breed: true,
    abilities: [{ type: 'water', power: 25, effect: 'dmg' }, { type: 'water', power: 30, effect: 'shield' }],
    megaPower: 68, shot: 'swampshot', superAim: 'circle',
  },
  phantomfang: {
    type: 'shadow', rarity: 'rare', em: '🐍', baseHp: 114, baseAtk: 36, dna: [52, 90], breed: true,
    abilities: [{ type: 'shadow', power: 26, effect: 'dmg' }, { type: 'shadow', power: 26, effect: 'shield' }],
    megaPower: 70, shot: 'phantom', superAim: 'line',
  },
  sparkhorn: {
    type: 'storm', rarity: 'epic', em: '🦌', baseHp: 130, baseAtk: 34, dna: [62, 105], breed: true,
    abilities: [{ type: 'storm', power: 26, effect: 'dmg' }, { type: 'nature', power: 26, effect: 'shield' }],
    megaPower: 74, shot: 'surge', superAim: 'line',
  },
  rootkin: {
    type: 'earth', rarity: 'rare', em: '🌿', baseHp: 150, baseAtk: 31, dna: [52, 90], breed: true,
    abilities: [{ type: 'earth', power: 25, effect: 'dmg' }, { type: 'earth', power: 28, effect: 'shield' }],
    megaPower: 68, shot: 'seedline', superAim: 'circle',
  },
  briarwing: {
    type: 'nature', rarity: 'epic', em: '🐦', baseHp: 131, baseAtk: 46, dna: [62, 105], breed: true,
    abilities: [{ type: 'nature', power: 26, effect: 'dmg' }, { type: 'nature', power: 24, effect: 'shield' }],
    megaPower: 70, shot: 'wingblade', superAim: 'ring',
  },
  galestrike: {
    type: 'storm', rarity: 'epic', em: '🦅', baseHp: 113, baseAtk: 36, dna: [62, 105], breed: true,
    abilities: [{ type: 'storm', power: 27, effect: 'dmg' }, { type: 'storm', power: 26, effect: 'shield' }],
    megaPower: 72, shot: 'windblade', superAim: 'ring360',
  },
  voidgale: {
    type: 'shadow', rarity: 'legend', em: '🐦', baseHp: 130, baseAtk: 41, dna: [90, 155], breed: true,
    abilities: [{ type: 'shadow', power: 29, effect: 'dmg' }, { type: 'shadow', power: 28, effect: 'shield' }],
    megaPower: 90, shot: 'voidlance', superAim: 'circle',
  },
  gravemoss: {
    type: 'earth', rarity: 'epic', em: '🦋', baseHp: 138, baseAtk: 31, dna: [62, 105], breed: true,
    abilities: [{ type: 'earth', power: 25, effect: 'dmg' }, { type: 'earth', power: 28, effect: 'shield' }],
    megaPower: 70, shot: 'spore', superAim: 'ring360',
  },
  pyroclast: {
    type: 'fire', rarity: 'epic', em: '🦎', baseHp: 146, baseAtk: 34, dna: [62, 105], breed: true,
    abilities: [{ type: 'fire', power: 27, effect: 'dmg' }, { type: 'fire', power: 28, effect: 'shield' }],
    megaPower: 76, shot: 'magma', superAim: 'ring360',
  },
} as const satisfies Record<string, SpeciesRow>;

/**
 * The union of the row keys. It stays exact because the table uses `as const satisfies`, which
 * checks each row against SpeciesRow but keeps the literal keys; an annotation of Record<string,
 * SpeciesRow> would widen this to string. A new row therefore makes STAR_PROFILES fail to compile
 * until it has an entry too, while the Partial tables SPECIES_PROFILES and PRISM_SPECIES accept
 * the gap. Renaming a key also changes the text keys built from it, such as
 * `species.name.voltfox`, which must be renamed along with it. The type is gone at run time, so
 * unknown input goes through isSpeciesId.
 */
export type SpeciesId = keyof typeof SPECIES_ROWS;
