// The eight ranked arenas. Each but one changes attack, health and speed for the creatures of one element.
import { funFlags } from '../../core/flags';
import { hashSeed, makeRng, rng } from '../../core/rng';

/**
 * Chooses a ranked arena from a seed and turns it into settings for the simulation. A seed becomes
 * one draw, and the draw an index into this table, so adding, removing or reordering rows changes
 * the arena that a seed gives. The variant that avoids the last arena starts from the same choice
 * and moves on by a fixed step.
 */
export const MAPS = [
  { id: 'emberfield', name: 'Ember Field', bonusType: 'fire', atk: 1.05, def: 0.95, spd: 1 },
  { id: 'tidepool', name: 'Tidepool Cove', bonusType: 'water', atk: 1, def: 1.05, spd: 0.95 },
  { id: 'verdant', name: 'Verdant Glade', bonusType: 'nature', atk: 0.95, def: 1.05, spd: 1.05 },
  { id: 'stormpeak', name: 'Storm Peak', bonusType: 'storm', atk: 1.05, def: 1, spd: 1.05 },
  { id: 'canyon', name: 'Dust Canyon', bonusType: 'earth', atk: 1.05, def: 1.05, spd: 0.9 },
  { id: 'nightfall', name: 'Nightfall Ruins', bonusType: 'shadow', atk: 1.1, def: 0.95, spd: 1 },
  { id: 'frostspire', name: 'Frostspire', bonusType: 'ice', atk: 0.95, def: 1.1, spd: 0.95 },
  { id: 'neutralarena', name: 'Grand Arena', bonusType: null, atk: 1, def: 1, spd: 1 },
] as const;

export type RankedMap = (typeof MAPS)[number];

const ARENA = { W: 1500, H: 900 };
const PLAIN_ARENA = { W: 823, H: 1097 };
/** The letters "RANK". */
const MAP_SALT = 1_380_011_595;
const AVOIDING_STEP = 5;

export function mapById(id: unknown): RankedMap | undefined {
  return MAPS.find((map) => map.id === id);
}

/** The same on every device. */
export function pickMap(seed: string): RankedMap {
  // `^` yields a signed 32-bit number, and `>>> 0` makes it unsigned again before it seeds the
  // generator.
  const draw = rng(makeRng((hashSeed(seed || 'ranked') ^ MAP_SALT) >>> 0));
  return MAPS[Math.floor(draw * MAPS.length)];
}

export function pickMapAvoiding(seed: string, lastId?: string): RankedMap {
  const map = pickMap(seed);
  // A step of 5 among eight maps cannot end where it began: from the canyon at place 4 it goes to
  // (4 + 5) % 8 = 1, the tidepool.
  return map.id === lastId ? MAPS[(MAPS.indexOf(map) + AVOIDING_STEP) % MAPS.length] : map;
}

/** What the simulation is told of a map. */
export function groundOf({ id, name, bonusType, atk, def, spd }: RankedMap) {
  // The neutral arena has no bonus type, so it passes no modifiers at all.
  const mapMods = bonusType ? { name, bonusType, atk, def, spd } : undefined;
  return funFlags.on('rankedArenas')
    ? { mapMods, arena: ARENA, arenaKind: `duel:${id}` }
    : { mapMods, arena: PLAIN_ARENA };
}
