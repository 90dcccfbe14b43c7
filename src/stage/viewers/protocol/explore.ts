// What the host tells the explore viewer: the field once, and then every frame. Only the page reads these schemas.
import * as v from 'valibot';
import { SPECIES_IDS } from '../../../game/rules/creatures';

const number = v.pipe(v.number(), v.finite());
/** Becomes part of a picture's path. */
const name = v.pipe(v.string(), v.regex(/^\w+$/));
const spot = { x: number, y: number };
const round = { ...spot, r: number };

const ACTOR = v.object({
  ...round,
  vx: number,
  vy: number,
  aim: number,
  hitFlash: number,
  sp: v.picklist(SPECIES_IDS),
  stage: v.picklist([0, 1, 2]),
});

export const EXPLORE_INIT = v.object({
  region: v.object({ id: name, color: v.string(), fill: v.string(), clutter: v.array(name) }),
  W: number,
  H: number,
  obstacles: v.array(v.object({ ...round, kind: name })),
  decos: v.array(v.object({ ...round, seed: number })),
  chests: v.array(v.object({ ...spot, kind: v.picklist(['chest', 'gem', 'coin', 'dna']) })),
  /** Models for pickups, ready-made props, grown props, and living ponds. */
  uses: v.object({ pickups: v.boolean(), props: v.boolean(), grownProps: v.boolean(), liquids: v.boolean() }),
});

export const EXPLORE_FRAME = v.object({
  cam: v.object(spot),
  taken: v.array(v.boolean()),
  me: ACTOR,
  roamers: v.array(ACTOR),
});

export type ExploreViewInit = v.InferOutput<typeof EXPLORE_INIT>;
export type ExploreViewFrame = v.InferOutput<typeof EXPLORE_FRAME>;
export type ExploreActorState = v.InferOutput<typeof ACTOR>;
