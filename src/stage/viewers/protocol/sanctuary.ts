// What the sanctuary's map tells the 3D view behind it. The view never reads the save: all that it draws comes from
// these messages. Only the page reads the schemas. Places are map pixels, x to the right and y down.
import * as v from 'valibot';
import { ISLAND_IDS } from '../../../game/meta/sanctuary/islands';
import { SPECIES_IDS } from '../../../game/rules/creatures';

const number = v.pipe(v.number(), v.finite());
const spot = { x: number, y: number };
const corners = { x0: number, y0: number, x1: number, y1: number };
const island = v.picklist(ISLAND_IDS);
const pair = v.tuple([number, number]);
const seed = v.pipe(v.number(), v.integer());

const ISLAND = v.object({ id: island, owned: v.boolean(), coast: v.array(pair) });
/** Trodden ground; `k` is how bare it is, from 0 to 1. */
const CLEARING = v.object({ isl: island, ...spot, rx: number, ry: number, k: number });
const FALL = v.object({ ...spot, w: number, h: number });
const BRIDGE = v.object({
  a: island,
  b: island,
  ax: number,
  ay: number,
  bx: number,
  by: number,
  open: v.boolean(),
});
const FACILITY = v.object({
  id: v.string(),
  type: v.string(),
  lvl: number,
  /** The middle of its base, and its width as drawn. */
  x: number,
  by: number,
  w: number,
  /** Under construction; nobody works there; has just been placed. */
  con: v.boolean(),
  dim: v.boolean(),
  pop: v.optional(v.boolean()),
});
const OBSTACLE = v.object({
  id: v.string(),
  isl: island,
  kind: v.string(),
  ...spot,
  r: number,
  cleared: v.boolean(),
  seed,
});
const DECORATION = v.object({ n: v.string(), ...spot, w: number, seed });

export const SANCTUARY_SCENE = v.object({
  tier: v.optional(v.picklist(['low', 'medium', 'high'])),
  /** Of the player's day, in quarters. */
  hour: number,
  bounds: v.object(corners),
  islands: v.array(ISLAND),
  roads: v.array(v.array(pair)),
  clears: v.array(CLEARING),
  ponds: v.array(CLEARING),
  falls: v.array(FALL),
  bridges: v.array(BRIDGE),
  facilities: v.array(FACILITY),
  obstacles: v.array(OBSTACLE),
  decor: v.array(DECORATION),
  /** Where no scenery may stand. */
  keep: v.array(v.object(corners)),
  inner: v.array(v.object({ ...spot, rx: number, ry: number })),
});

/** The map point in the middle of the view, and the screen pixels of a map pixel. `far`: 1 shows the whole world. */
export const SANCTUARY_CAMERA = v.object({
  cx: number,
  cy: number,
  s: v.pipe(number, v.minValue(0.001)),
  /** So many times longer is a step down the map: above 1 the camera looks from higher up, below 1 from flatter. */
  stretch: v.optional(v.pipe(number, v.minValue(0.5), v.maxValue(2))),
  cw: number,
  ch: number,
  far: v.optional(number),
});

const WALKER = v.object({
  id: v.string(),
  sp: v.picklist(SPECIES_IDS),
  stage: v.picklist([0, 1, 2]),
  ...spot,
  mv: v.picklist([0, 1]),
  /** What it is busy with, where it looks, how high it hops, and what it works as. */
  act: v.optional(v.string()),
  fx: v.optional(number),
  fy: v.optional(number),
  lift: v.optional(number),
  job: v.optional(v.string()),
});
export const SANCTUARY_WALKERS = v.object({ w: v.array(WALKER) });

export const SANCTUARY_EFFECT = v.variant('fx', [
  v.object({ fx: v.picklist(['levelup', 'built', 'collect']), id: v.string() }),
  v.object({ fx: v.literal('clear'), ...spot }),
]);

export type SanctuaryScene = v.InferOutput<typeof SANCTUARY_SCENE>;
export type SanctuaryCamera = v.InferOutput<typeof SANCTUARY_CAMERA>;
export type SanctuaryWalker = v.InferOutput<typeof WALKER>;
export type SanctuaryEffect = v.InferOutput<typeof SANCTUARY_EFFECT>;
export type SceneIsland = v.InferOutput<typeof ISLAND>;
export type SceneClearing = v.InferOutput<typeof CLEARING>;
export type SceneFall = v.InferOutput<typeof FALL>;
export type SceneBridge = v.InferOutput<typeof BRIDGE>;
export type SceneFacility = v.InferOutput<typeof FACILITY>;
export type SceneObstacle = v.InferOutput<typeof OBSTACLE>;
export type SceneDecoration = v.InferOutput<typeof DECORATION>;
