// The heist arenas: the temple is built in, others are registered. An unknown id is always the temple,
// so a peer without a newer arena still plays on valid ground.

import { own } from '../../core/own';
import { register } from '../../core/registry';
import { GARDEN, HEIST_SIZE, LEGACY_HEIST_BUSHES, RING, TEMPLE, TEMPLE_DECOR } from '../data/heist';
import type { Point } from '../types';
import { buildGround, mirrored, rectWall } from './build';
import type { HeistArena, HeistDef, HeistTeam } from './types';

const TEMPLE_ID = 'temple';
const KIND_PREFIX = 'heist:';
const DEFAULT_TINT = '#10131a';

const definitions = new Map<string, HeistDef>();

export const HEISTMAP = {
  ...HEIST_SIZE,
  CELL: 60,
  build,
  coverOf,
  register: registerArena,
  ids,
  pool,
  idOf,
  kindOf,
  isKind,
  sizeOf,
};

declare module '../../core/registry' {
  interface Modules {
    HEISTMAP: typeof HEISTMAP;
  }
}
register('HEISTMAP', HEISTMAP);

registerArena(GARDEN);
registerArena(RING);

/** Builds afresh on every call. `legacyBush` is for peers that lack the newer bush layout. */
function build(id?: string, legacyBush = false): HeistArena {
  const definition = definitions.get(id ?? TEMPLE_ID);
  if (!definition) return buildTemple();
  return {
    id: definition.id,
    ...buildGround({ ...definition, bushes: bushesOf(definition, legacyBush) }),
    baked: definition.art,
    tint: definition.tint ?? DEFAULT_TINT,
    navLattice: Boolean(definition.navLattice),
    navStep: definition.navStep ?? 0,
    sym: definition.sym,
  };
}

/** What `build` gives of walls, pillars and bushes, without its search for the pads' directions. */
function coverOf(id: string, legacyBush: boolean): Pick<HeistArena, 'walls' | 'pillars' | 'bushes'> {
  const definition = definitions.get(id) ?? TEMPLE;
  return buildGround({ ...definition, bushes: bushesOf(definition, legacyBush), pads: [], padsCenter: [] });
}

function bushesOf({ id, bushes }: HeistDef, legacyBush: boolean): HeistDef['bushes'] {
  return (legacyBush ? own(LEGACY_HEIST_BUSHES, id) : undefined) ?? bushes;
}

/** Throws on an empty wall here, where its author sees it, and not later inside a match. */
function registerArena(definition: HeistDef): void {
  for (const { r, role } of [...definition.walls, ...(definition.wallsCenter ?? [])]) rectWall(r, role);
  definitions.set(definition.id, definition);
}

function ids(): string[] {
  return [TEMPLE_ID, ...definitions.keys()];
}

function pool(): string[] {
  return ids().filter((id) => id === TEMPLE_ID || definitions.get(id)?.enabled);
}

function idOf(kind: unknown): string {
  const id = typeof kind === 'string' && kind.startsWith(KIND_PREFIX) ? kind.slice(KIND_PREFIX.length) : '';
  return definitions.has(id) ? id : TEMPLE_ID;
}

function kindOf(id: string): string {
  return id === TEMPLE_ID ? 'heist' : KIND_PREFIX + id;
}

function isKind(kind: unknown): boolean {
  return typeof kind === 'string' && (kind === 'heist' || kind.startsWith(KIND_PREFIX));
}

function sizeOf(id?: string): { W: number; H: number } {
  const { W, H } = definitions.get(id ?? TEMPLE_ID) ?? HEIST_SIZE;
  return { W, H };
}

function buildTemple(): HeistArena {
  const statues = withSides(TEMPLE_DECOR.statues);
  return {
    ...buildGround(TEMPLE),
    decor: {
      statues: statues.map((statue) => (statue.side === 'B' ? { ...statue, face: -statue.face } : statue)),
      banners: withSides(TEMPLE_DECOR.banners),
      braziers: withSides(TEMPLE_DECOR.braziers),
    },
  };
}

function withSides<Item extends Point>(sideA: readonly Item[]): (Item & { side: HeistTeam })[] {
  return sideA.flatMap((item) => [
    { ...item, side: 'A' },
    { ...mirrored(TEMPLE, item), side: 'B' },
  ]);
}
