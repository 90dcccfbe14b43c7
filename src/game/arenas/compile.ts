// Turns a map id into the arena a match is played on. Compiled once for each id and variant, then shared.

import { clamp } from '../core/numbers';
import { blockersOf, pushOutOfBlockers, relocateBadBushes } from './bushes';
import {
  buildLayout,
  classicDressingOf,
  compiledCopy,
  hasSolidWater,
  keepCompiledCopy,
  type MapVariant,
} from './catalogue';
import { applyEdges, holdVisibleOutline } from './edges';
import { FIELD, mapScale, polyWall } from './field';
import { copyPoints } from './geometry';
import type {
  CompiledMap,
  CompiledWall,
  CompileOptions,
  MapDressing,
  MapFeatureSet,
  MapLayout,
  Point,
  WaterBody,
} from './types';

/**
 * Returns a kept copy when there is one. Otherwise it builds a layout, edits it in place and turns
 * it into a scaled map that is kept for the next caller. The order matters: water becomes walls
 * before the edges are laid over the wall list, and pieces are settled in unscaled field units
 * before the scale is applied. The variant decides which steps run and which kept copy is found.
 */
const SPAWN_OVERRIDES = new Map([['canyons', [{ index: 1, x: 2010, y: 578 }]]]);
const CENTRE_MARGIN = 20;
const BUSH_SPAWN_CLEARANCE = 70;
/** Collision margin a wall gains for each unit of scale above 1. */
const GROW_PER_SCALE = 26;

/**
 * An id without a layout gives undefined, and nothing is kept for it. The scale is no part of the
 * lookup, which works because mapScale stays fixed after its first use.
 */
export function compile(id: string, options: CompileOptions = {}): CompiledMap | undefined {
  const variant = variantOf(options);
  const known = compiledCopy(id, variant);
  if (known) return known;
  const layout = buildLayout(id);
  if (!layout) return undefined;
  if (hasSolidWater(id)) makeWaterSolid(layout);
  layout.dressing ??= classicDressingOf(id);
  if (variant !== 'noEdges') refine(id, layout);
  settle(layout, variant);
  const map = scaled(id, layout, mapScale());
  keepCompiledCopy(map, variant);
  return map;
}

/**
 * When both options are set, noEdges wins.
 */
function variantOf({ noEdges, legacyBush }: CompileOptions): MapVariant {
  if (noEdges) return 'noEdges';
  return legacyBush ? 'legacyBush' : 'default';
}

function makeWaterSolid(layout: MapLayout): void {
  const shores = layout.water.flatMap(({ x, y, rx, ry, poly }) =>
    poly ? [polyWall({ x, y, r: Math.max(rx, ry) }, poly)] : [],
  );
  // All or nothing: with two bodies of which one has no outline, 1 < 2 returns and the layout
  // stays as it was.
  if (shores.length < layout.water.length) return;
  layout.walls.push(...shores);
  layout.ponds = [...(layout.ponds ?? []), ...shores.map((shore) => shore.poly)];
  // The shores are walls now; left in water too, each body would be a blocker twice in settle.
  layout.water = [];
}

function refine(id: string, layout: MapLayout): void {
  applyEdges(id, layout.walls);
  // Spawns move before settle runs, so bushes are relocated against the final positions. The index
  // check keeps an override from adding a spawn.
  for (const { index, x, y } of SPAWN_OVERRIDES.get(id) ?? []) {
    if (index < layout.spawns.length) layout.spawns[index] = { x, y };
  }
}

function settle({ walls, water, bushes, spawns }: MapLayout, variant: MapVariant): void {
  // Only centres are held, to 20..2860 across and 20..1580 down; outlines do not move with them.
  for (const piece of [...walls, ...water, ...bushes]) {
    piece.x = clamp(piece.x, CENTRE_MARGIN, FIELD.W - CENTRE_MARGIN);
    piece.y = clamp(piece.y, CENTRE_MARGIN, FIELD.H - CENTRE_MARGIN);
  }
  const blockers = blockersOf([...walls, ...water].flatMap(({ poly }) => (poly ? [poly] : [])));
  for (const bush of bushes) pushOutOfBlockers(bush, blockers);
  if (variant === 'noEdges') return;
  relocateBadBushes(bushes, blockers, spawns, variant === 'legacyBush' ? 0 : BUSH_SPAWN_CLEARANCE);
}

function scaled(id: string, layout: MapLayout, scale: number): CompiledMap {
  const map: CompiledMap = {
    id,
    W: Math.round(FIELD.W * scale),
    H: Math.round(FIELD.H * scale),
    obstacles: layout.walls.map((wall) => scaledWall(wall, scale)),
    bushes: layout.bushes.map(({ x, y, r }) => ({ x: x * scale, y: y * scale, r: r * scale })),
    water: layout.water.map((body) => scaledWater(body, scale)),
    spawns: copyPoints(layout.spawns, scale),
    ponds: (layout.ponds ?? []).map((pond) => copyPoints(pond, scale)),
    baked: true,
  };
  if (layout.dressing) map.dressing = scaledDressing(layout.dressing, scale);
  if (layout.features) map.features = scaledFeatures(layout.features, scale);
  return map;
}

function moved<Piece extends Point>(piece: Piece, scale: number): Piece {
  return { ...piece, x: piece.x * scale, y: piece.y * scale };
}

function scaledWall(wall: CompiledWall, scale: number): CompiledWall {
  const copy = { ...moved(wall, scale), r: wall.r * scale, poly: copyPoints(wall.poly, scale) };
  // A scale of 1.3 gives about 7.8; at scale 1 the field is left out.
  if (scale !== 1) copy.grow = GROW_PER_SCALE * (scale - 1);
  // The spread in moved skips the non-enumerable vis, so the copy must be given its own.
  if (wall.vis) holdVisibleOutline(copy, copyPoints(wall.vis, scale));
  return copy;
}

function scaledWater(body: WaterBody, scale: number): WaterBody {
  const copy = { ...moved(body, scale), rx: body.rx * scale, ry: body.ry * scale };
  if (body.poly) copy.poly = copyPoints(body.poly, scale);
  return copy;
}

/**
 * Only positions scale here; a prop's s is carried over unchanged.
 */
function scaledDressing(dressing: MapDressing, scale: number): MapDressing {
  return {
    ...dressing,
    props: dressing.props.map((prop) => moved(prop, scale)),
    react: dressing.react.map((prop) => moved(prop, scale)),
  };
}

function scaledFeatures(features: MapFeatureSet, scale: number): MapFeatureSet {
  // The lines below write in place, so they need a deep copy, or a second pass would scale the
  // layout's own features again. JSON keeps plain data only.
  const copy: MapFeatureSet = JSON.parse(JSON.stringify(features));
  for (const gate of copy.gates) gate.poly = copyPoints(gate.poly, scale);
  if (copy.clouds) copy.clouds.r *= scale;
  return copy;
}
