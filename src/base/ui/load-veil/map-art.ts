// Which loading picture belongs to which map.
import { own } from '../../../game/core/own';

export const DUELS = [
  'emberfield',
  'tidepool',
  'verdant',
  'stormpeak',
  'canyon',
  'nightfall',
  'frostspire',
  'neutralarena',
];
/**
 * A name may stand in both lists, as verdant does: the prefixes added in mapArt keep duel_verdant
 * and region_verdant apart.
 */
const REGIONS = [
  'emberwild',
  'tidereef',
  'verdant',
  'thunder',
  'stonepeak',
  'voidvale',
  'glacier',
  'moltencore',
  'shadowabyss',
  'celestialrift',
  'sunscar',
  'obsidianspires',
  'typhoonreef',
  'ashenwastes',
  'primaljungle',
  'blizzardvault',
  'dragonthrone',
  'voidsanctum',
  'stormcolosseum',
  'coinrush',
  'dnalab',
  'speedtrial',
  'crystalcave',
];

/**
 * The names of the pictures that exist, without folder or ending. art() gives an address only for
 * a name in this list.
 */
export const mapArt: readonly string[] = [
  ...['canyons', 'hollow', 'mirror', 'oasis', 'bramble', 'rubble', 'coliseum', 'passes'],
  ...['canyons_winter', 'mirror_winter', 'bramble_winter', 'rubble_winter'],
  ...DUELS.map((name) => `duel_${name}`),
  ...['heist_garden', 'heist_ring', 'heist_temple', 'tutorial_trainyard', 'santa'],
  ...REGIONS.map((name) => `region_${name}`),
];

const ALIASES = { heist: 'heist_temple', duel_tutorial: 'tutorial_trainyard' };
const WINTER_MAPS = ['canyons', 'mirror', 'bramble', 'rubble', 'oasis'];

/** The map's loading picture as a list of one, or an empty list when it has none. */
export function art(mapId: string | null | undefined, prefix = 'assets/', winter = false): string[] {
  // Only the first colon or hyphen turns into an underscore, so duel:tutorial becomes
  // duel_tutorial, the form that ALIASES is keyed by. A null id becomes an empty name, which
  // matches no picture.
  const plain = String(mapId ?? '').replace(/[:-]/, '_');
  const name = own(ALIASES, plain) ?? plain;
  // Maps outside WINTER_MAPS keep their plain picture in winter.
  const key = winter && WINTER_MAPS.includes(name) ? `${name}_winter` : name;
  return mapArt.includes(key) ? [`${prefix}loading/maps/${key}.webp`] : [];
}
