// Which showdown arenas there are: their builders, names, borders, dressing, and their compiled copies.
// Ids come from addresses and peers, so every table that is asked by id is a Map.

import { withFields } from '../core/records';
import { td } from '../core/texts';
import { BUILT_IN_LAYOUTS } from './built-in-layouts';
import { CLASSIC_DRESSINGS, EXTRA_ARENAS } from './extra-arenas';
import { polyWall } from './field';
import { copyPoints } from './geometry';
import { isMapId, type MapId } from './ids';
import type { BorderStyle, CompiledMap, MapDef, MapDressing, MapLayout } from './types';

interface MapEntry {
  readonly id: string;
  /** In the player's language at the moment it is read. */
  readonly name: string;
  readonly border: BorderStyle;
}

interface ExtraMapEntry extends MapEntry {
  readonly tags: readonly string[];
  readonly art: string | undefined;
  readonly enabled: boolean;
}

/**
 * A map is kept once per variant, so each way of compiling that gives a different result needs a
 * name of its own here.
 */
export type MapVariant = 'default' | 'noEdges' | 'legacyBush';

const DEFAULT_TAGS = ['ffa', 'team'];

/** The legacy maps. Their order is that of the legacy rotation and of the fallback for older peers. */
export const MAPS: readonly MapEntry[] = [
  namedEntry('canyons', 'Scattered Canyons', 'cliff'),
  namedEntry('mirror', 'Mirror Gardens', 'frost'),
  namedEntry('oasis', 'Oasis Lake', 'cliff'),
  namedEntry('bramble', 'Bramble Flats', 'root'),
  namedEntry('rubble', 'Rubble Maze', 'molten'),
];

/**
 * Filled by registerMap, in order of first registration.
 */
export const EXTRA: ExtraMapEntry[] = [];

export const MAP_BORDER = new Map<string, BorderStyle>([
  ...MAPS.map(({ id, border }): [string, BorderStyle] => [id, border]),
  ['oasis-clash', 'cliff'],
  ['commons', 'stone'],
  ['santa', 'frost'],
]);

export const EDGE = new Map<string, { tint: string }>([
  ['canyons', { tint: '#3a1f0e' }],
  ['mirror', { tint: '#262e43' }],
  ['oasis', { tint: '#422e14' }],
  ['oasis-clash', { tint: '#422e14' }],
  ['bramble', { tint: '#1d1906' }],
  ['rubble', { tint: '#16100f' }],
  ['commons', { tint: '#261e12' }],
  ['santa', { tint: '#2e3239' }],
]);

const builders = new Map<string, () => MapLayout>(Object.entries(BUILT_IN_LAYOUTS));
/**
 * The oasis and its clash are missing, so their lakes stay open water until solidWater adds them.
 */
const solidWaterMaps = new Set(['canyons', 'mirror', 'santa', 'bramble', 'rubble', 'commons']);
const classicDressing = new Map<string, MapDressing>();
/**
 * Compiled maps by id, then by variant. Whatever changes the input of a compilation has to delete
 * the id's copies, as registerMap, setClassicDressing and solidWater do; otherwise the old map
 * would still be handed out.
 */
const compiledCopies = new Map<string, Partial<Record<MapVariant, CompiledMap>>>();

// Runs on import and has to stay below the tables: registerMap writes to them, and a const cannot
// be touched before its declaration has run.
for (const definition of EXTRA_ARENAS) registerMap(definition);
for (const [id, dressing] of Object.entries(CLASSIC_DRESSINGS)) setClassicDressing(id, dressing);

/** Adds an arena, or replaces the one of that id in its place. */
export function registerMap(definition: MapDef): void {
  const { id, border, art, edge } = definition;
  // The layout is built when asked for, not at registration, and anew for each request.
  builders.set(id, () => layoutOfDefinition(definition));
  MAP_BORDER.set(id, border);
  if (edge) EDGE.set(id, edge);
  compiledCopies.delete(id);
  // An object spread would read the name getter once and freeze its text in the language of that
  // moment.
  const entry = withFields(namedEntry(id, definition.name, border), {
    tags: definition.tags ?? DEFAULT_TAGS,
    art,
    enabled: Boolean(definition.enabled),
  });
  const place = EXTRA.findIndex((known) => known.id === id);
  // With three entries an unknown id lands at index 3, while a known one keeps its index, so the
  // order of the list survives a replacement.
  EXTRA[place < 0 ? EXTRA.length : place] = entry;
}

export function setClassicDressing(id: string, dressing: MapDressing): void {
  classicDressing.set(id, dressing);
  compiledCopies.delete(id);
}

export function solidWater(id: string, on = true): void {
  if (on) solidWaterMaps.add(id);
  else solidWaterMaps.delete(id);
  compiledCopies.delete(id);
}

export function mapIds(): MapId[] {
  return [...builders.keys()].filter(isMapId);
}

/**
 * Looks through the registered arenas alone, so a legacy map has no path here.
 */
export function bakedArtPath(id: string): string | undefined {
  return EXTRA.find((entry) => entry.id === id)?.art;
}

/** A fresh, unscaled layout as it was authored. */
export function buildLayout(id: string): MapLayout | undefined {
  return builders.get(id)?.();
}

export function hasSolidWater(id: string): boolean {
  return solidWaterMaps.has(id);
}

export function classicDressingOf(id: string): MapDressing | undefined {
  return classicDressing.get(id);
}

export function compiledCopy(id: string, variant: MapVariant): CompiledMap | undefined {
  return compiledCopies.get(id)?.[variant];
}

/**
 * Joins the new variant to those already kept for the id. Spreading undefined adds nothing, so the
 * first variant needs no special case.
 */
export function keepCompiledCopy(map: CompiledMap, variant: MapVariant): void {
  compiledCopies.set(map.id, { ...compiledCopies.get(map.id), [variant]: map });
}

export function dropCompiledCopies(): void {
  compiledCopies.clear();
}

function namedEntry(id: string, english: string, border: BorderStyle): MapEntry {
  return {
    id,
    // A getter, so that a change of language shows at the next read without rebuilding the tables.
    get name() {
      return td(`map.name.${id}`, english);
    },
    border,
  };
}

/**
 * Points, bushes and water bodies are copied, so a caller may move them without touching the
 * definition. Ponds, dressing and features are passed on as the same objects: whoever scales them
 * must copy them first.
 */
function layoutOfDefinition(definition: MapDef): MapLayout {
  return {
    walls: definition.walls.map(({ x, y, r, poly }) => polyWall({ x, y, r }, copyPoints(poly))),
    water: definition.water.map(({ x, y, rx, ry, poly }) => ({
      x,
      y,
      rx,
      ry,
      ang: 0,
      poly: poly && copyPoints(poly),
    })),
    bushes: definition.bushes.map(({ x, y, r }) => ({ x, y, r })),
    spawns: copyPoints(definition.spawns),
    ponds: definition.ponds ?? [],
    dressing: definition.dressing,
    features: definition.features,
    baked: true,
  };
}
