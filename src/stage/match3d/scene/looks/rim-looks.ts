// The land around the play area, by map and mode.
import { own } from '../../../../game/core/own';
import { looseFlagOn } from '../../../kit3d/switches';
import { expandPlateArenas } from './plate-arenas';
import type { MapTable, RimLook } from './types';

/**
 * The literal keys survive `as const satisfies`, so `BASE_RIMS.duel` and its siblings are known to
 * exist and need no fallback, while each row is still checked against RimLook.
 */
const BASE_RIMS = {
  canyons: {
    kind: 'stone',
    bh: 30,
    bw: 46,
    cliff: 200,
    drop: 300,
    mist: 0xc88a58,
    mistK: 0.8,
    props: ['cactus_saguaro', 'rock_desert', 'cliffrock_a', 'cactus_cluster'],
    dense: 0.5,
  },
  coliseum: {
    kind: 'stone',
    bh: 30,
    bw: 46,
    cliff: 180,
    drop: 300,
    mist: 0xb89a70,
    mistK: 0.75,
    props: ['cactus_saguaro', 'rock_desert', 'cactus', 'stump'],
    dense: 0.5,
  },
  mirror: {
    kind: 'ice',
    bh: 38,
    bw: 50,
    cliff: 170,
    drop: 300,
    mist: 0xa8c4ee,
    mistK: 0.9,
    glow: 0x9ad0ff,
    props: ['frost_rock', 'frost_shards', 'frost_rock_cluster', 'crystal'],
    dense: 0.5,
  },
  bramble: {
    kind: 'hedge',
    bh: 34,
    bw: 50,
    cliff: 140,
    drop: 280,
    mist: 0x7a9a6a,
    mistK: 0.8,
    props: ['tree', 'tree', 'tree', 'rock'],
    dense: 1,
  },
  rubble: {
    kind: 'lava',
    bh: 28,
    bw: 46,
    cliff: 180,
    drop: 320,
    mist: 0x5a2c1c,
    mistK: 0.7,
    glow: 0xff5a1c,
    props: ['molten_rock', 'molten_rock_cluster', 'molten_stump', 'molten_shard'],
    dense: 0.5,
  },
  hollow: {
    kind: 'crystal',
    bh: 32,
    bw: 48,
    cliff: 190,
    drop: 300,
    mist: 0x5a4a98,
    mistK: 0.85,
    glow: 0x9a7aff,
    props: ['crystal', 'void_spire', 'clutter_mushroom', 'tree'],
    dense: 0.6,
  },
  passes: {
    kind: 'stone',
    bh: 30,
    bw: 46,
    cliff: 170,
    drop: 290,
    mist: 0x8a8a5a,
    mistK: 0.75,
    props: ['rock', 'tree', 'cliffrock_b', 'log'],
    dense: 0.8,
  },
  commons: {
    kind: 'fence',
    bh: 32,
    bw: 48,
    cliff: 150,
    drop: 290,
    mist: 0x8a6a40,
    mistK: 0.75,
    props: ['tree', 'tree', 'tree', 'rock'],
    dense: 1,
  },
  duel: {
    kind: 'stone',
    bh: 30,
    bw: 46,
    cliff: 160,
    drop: 290,
    mist: 0x8a8478,
    mistK: 0.7,
    props: ['rock', 'cliffrock_a', 'ruins', 'cliffrock_b'],
    dense: 0.6,
  },
} as const satisfies Record<string, RimLook>;

/**
 * `santa` points at the very same object as `mirror`, so writing to one would change both. The
 * MapTable type widens the keys to plain strings, which lets the expansion below ask for a base
 * that has no row.
 */
const MAP_RIMS: MapTable<RimLook> = { ...BASE_RIMS, santa: BASE_RIMS.mirror };

/**
 * A plate arena starts from its base map's rim, or from `duel` when that base has no row, and its
 * frame is spread last so that its mist wins. Everything the frame doesn't name, such as mistK and
 * the cliff height, stays as in the base.
 */
export const RIM_LOOKS = expandPlateArenas(MAP_RIMS, (arena) => ({
  ...(MAP_RIMS[arena.base] ?? BASE_RIMS.duel),
  ...arena.frame,
}));

/** `mode` is the match's kind of mode props. */
export function rimSpec(mapId: string, mode?: string | null): RimLook {
  const look = rimOfMode(mapId, mode);
  // Looks come straight out of shared tables, so the detail flag goes on a copy. Setting it in
  // place would leave it on after the switch is turned off.
  return looseFlagOn('mapRim3d') ? { ...look, detail: true } : look;
}

function rimOfMode(mapId: string, mode?: string | null): RimLook {
  // This comes before the lookup, so the mode gets the hedge on whatever map it is played.
  if (mode === 'bushwar') return BASE_RIMS.bramble;
  // A map id without a row gets the coliseum's rim, unlike a plate arena with an unlisted base,
  // which gets that of `duel`.
  const look = own(RIM_LOOKS, mapId) ?? BASE_RIMS.coliseum;
  if (mode !== 'heist') return look;
  if (mapId === 'heist-ring') return { ...BASE_RIMS.passes, props: ['rock', 'tree', 'tree', 'log'] };
  if (mapId === 'heist-garden') return BASE_RIMS.bramble;
  // Other heist maps keep their sizes, mist and glow and change only the band, the props and the
  // density. On `hollow`, for instance, bh stays 32 and cliff 190, but crystal becomes stone and
  // dense drops from 0.6 to 0.4.
  return { ...look, kind: 'stone', props: ['ruins', 'rock', 'ruins'], dense: 0.4 };
}
