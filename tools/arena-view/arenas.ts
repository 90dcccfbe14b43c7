// Every arena that a mode can be played in, as the options that make the simulation lay it out.

import { HEISTMAP, mapIds } from '../../src/game/arenas';
import type { LookId } from '../../src/game/arenas/ids';
import type { DuelOptions } from '../../src/game/sim';
import type { MatchModeId } from '../../src/game/wire/match-modes';
import { heistMapId, lookIdOf, PLATE_ARENAS, REGION_PREFIX } from '../../src/stage/match3d/looks';

/**
 * `options` go to the simulation, while `mode` and `biome` tell the viewer which look and props to
 * build around it.
 */
export interface ArenaChoice {
  mode: MatchModeId;
  /** The id of its look. */
  biome: LookId;
  options: DuelOptions;
}

const DUEL_PREFIX = 'duel_';

/**
 * The keys are the names that the address and the page's menu use. Their order counts: the first
 * entry is the one shown when the address names no known arena.
 */
export function arenaChoices(): Map<string, ArenaChoice> {
  const choices = new Map<string, ArenaChoice>();
  for (const mapId of mapIds()) {
    choices.set(mapId, {
      mode: 'showdown',
      biome: lookIdOf(mapId),
      options: { mapId, rules: { mapFeatures: true } },
    });
  }
  for (const id of HEISTMAP.ids()) {
    const arenaKind = HEISTMAP.kindOf(id);
    const options = {
      arenaKind,
      arena: HEISTMAP.sizeOf(id),
      teamMode: true,
      rules: { heist: true, timed: true },
    };
    // The prefix keeps these keys apart from the plain map ids. A kind without a look of its own
    // falls back to the coliseum.
    choices.set(`heist-${id}`, { mode: 'heist', biome: heistMapId(arenaKind) ?? 'coliseum', options });
  }
  for (const { id } of PLATE_ARENAS.filter((arena) => arena.id.startsWith(DUEL_PREFIX))) {
    // The simulation wants the bare name behind `duel:`, so `duel_x` becomes `duel:x`, while the
    // key and the look keep the whole id.
    const options = { arenaKind: `duel:${id.slice(DUEL_PREFIX.length)}`, arena: { W: 1500, H: 900 } };
    choices.set(id, { mode: 'ranked', biome: id, options });
  }
  for (const { id } of PLATE_ARENAS.filter((arena) => arena.id.startsWith(REGION_PREFIX)))
    choices.set(id, { mode: 'duel', biome: id, options: { arena: { W: 1200, H: 1200 } } });
  // `set` returns the map itself, so the chain ends in the finished map. These four modes have one
  // fixed arena each.
  return choices
    .set('elementwar', {
      mode: 'elementwar',
      biome: 'coliseum',
      options: { elemZones: true, arena: { W: 2210, H: 2210 } },
    })
    .set('livingarena', {
      mode: 'livingarena',
      biome: 'commons',
      options: { mapId: 'commons', rules: { livingArena: true } },
    })
    .set('bushwar', {
      mode: 'bushwar',
      biome: 'bramble',
      options: { arenaKind: 'bushfield', arena: { W: 1500, H: 1500 } },
    })
    .set('mutation', {
      mode: 'mutation',
      biome: 'hollow',
      options: { rules: { mutation: true }, arena: { W: 1700, H: 1700 } },
    });
}
