// The three newer arenas as definitions for the catalogue, and the ground props of the older maps.

import { mapValues } from '../core/records';
import { EXTRA_LAYOUTS } from './data/extra';
import { ARENA_FEATURES } from './data/features';
import { CLASSIC_PROPS } from './data/props';
import { unpackPoints, unpackProp } from './stored';
import type { BorderStyle, MapDef, MapDressing } from './types';

/**
 * Joins each newer arena's stored layout with its look and features into one definition, and gives
 * the older maps a dressing with ground props only. Both tables are built as the module loads, so
 * this constant has to be set above them.
 */
const COVER_VARIANTS = 8;

export const EXTRA_ARENAS: MapDef[] = [
  arena('coliseum', 'Sunken Coliseum', 'stone', '#1d2a12'),
  arena('hollow', 'Mushroom Hollow', 'root', '#140a30'),
  arena('passes', 'Splitrock Passes', 'cliff', '#1d2d15'),
];

export const CLASSIC_DRESSINGS = mapValues(
  CLASSIC_PROPS,
  (props): MapDressing => ({
    kind: 'none',
    glow: '#ffffff',
    cover: COVER_VARIANTS,
    gates: 0,
    props: props.map(unpackProp),
    react: [],
  }),
);

/**
 * The id must be a key of both data tables. Ponds are the last walls and share their outlines, so
 * stored.ponds must be at least 1: slice(-0) would take every wall. With 4 ponds among 32 walls,
 * these are walls 28 to 31.
 */
function arena(id: keyof typeof EXTRA_LAYOUTS, name: string, border: BorderStyle, tint: string): MapDef {
  const stored = EXTRA_LAYOUTS[id];
  const { look, reactive, features } = ARENA_FEATURES[id];
  const walls = stored.walls.map(({ x, y, r, outline }) => ({ x, y, r, poly: unpackPoints(outline) }));
  return {
    id,
    name,
    border,
    tags: ['ffa', 'team'],
    art: `assets/terrain/maps/${id}_baked.webp`,
    enabled: true,
    edge: { tint },
    walls,
    water: [],
    ponds: walls.slice(-stored.ponds).map((wall) => wall.poly),
    bushes: stored.bushes,
    spawns: unpackPoints(stored.spawns),
    dressing: { ...look, cover: COVER_VARIANTS, props: stored.props.map(unpackProp), react: reactive },
    features,
  };
}
