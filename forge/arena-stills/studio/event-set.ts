// Dresses an arena for an event: its set piece behind the wall, and what lies about within.
import { Group, MathUtils, Mesh, type Object3D, PointLight } from 'three';
import { randomStream } from '../../../src/game/core/rng';
import type { EventId } from '../../../src/game/meta/world/events';
import type { DuelState, Point } from '../../../src/game/sim';
import { CREATURE_ACTORS } from '../../../src/stage/kit3d/actor/creature-actors';
import { restingPose } from '../../../src/stage/kit3d/actor/pose';
import { loadModelScene } from '../../../src/stage/kit3d/models/model-loader';
import type { SceneryLook } from '../../../src/stage/match3d/looks';
import { formationMaterial } from '../../../src/stage/match3d/scenery/formation-material';
import { packParts } from '../../../src/stage/match3d/scenery/stonework/packing';
import { Sheet } from '../../../src/stage/match3d/scenery/stonework/sheet';
import { Workbench } from '../../../src/stage/match3d/scenery/stonework/workbench';
import { draught, SET_PIECES } from '../events/set-pieces';
import { EVENT_STAGES, type Runner } from '../events/stages';

/**
 * The set piece and the scattered pickups each start their own stream from this seed, so a change
 * in how many numbers one of them draws leaves the other as it was.
 */
const SEED = 5;
/**
 * `behind` is measured back from the arena's far edge at z = 0. `height` is the height aimed for,
 * and `largest` caps the scale that may be used to get there.
 */
const SET_PIECE = { behind: 430, base: 20, height: 500, largest: 5 };
/** Before the set piece, whose face looks away from the sun. */
const LAMP = { behind: 60, height: 330, intensity: 1.6, reach: 900 };
/**
 * `gap` lies between the centres of two pickups, `clear` between a pickup's centre and the rim of
 * an obstacle, bush or runner, and `margin` between a pickup and the field's edge.
 */
const PICKUPS = {
  count: 26,
  size: { chest: 92, coin: 66, gem: 62, dna: 84, draught: 74 },
  gap: 95,
  clear: 40,
  tries: 400,
  margin: 70,
};
/** Long enough for its run to be fully blended in. */
const RUN = { speed: 260, steps: 60, seconds: 1 / 60, room: 70 };
const CLAY = formationMaterial('temple', { value: 0 });

export async function dressForEvent(event: EventId, state: DuelState, scenery: SceneryLook): Promise<Group> {
  const set = new Group().add(setPiece(event, state, scenery));
  const { light, pickups, runners } = EVENT_STAGES[event];
  // The decay of 0 switches off the usual weakening with distance, so the light fades only through
  // its cut-off at `reach`. The set piece's origin is 430 - 60 = 370 units behind the lamp, well
  // inside 900.
  const lamp = new PointLight(light, LAMP.intensity, LAMP.reach, 0);
  lamp.position.set(state.W / 2, LAMP.height, -LAMP.behind);
  set.add(lamp);
  for (const [index, { x, y }] of freeSpots(state, runners).entries()) {
    const kind = pickups[index % pickups.length];
    const model = await pickupModel(kind, index);
    if (!model) throw new Error(`no model of a ${kind}`);
    model.position.set(x, 4, y);
    model.scale.setScalar(PICKUPS.size[kind]);
    model.rotation.y = 0.5 * Math.sin(3 * index);
    set.add(model);
  }
  // This runs before the runners join the group, so they keep the shadow settings their actors
  // came with. The lamp is no mesh and casts none.
  set.traverse((part) => {
    part.castShadow = part instanceof Mesh;
  });
  for (const runner of runners) set.add(await inFullRun(runner, state));
  return set;
}

async function inFullRun(
  { species, stage, x, y, turn, size, phase }: Runner,
  { W, H }: DuelState,
): Promise<Group> {
  const actor = CREATURE_ACTORS[species]({ stage });
  await actor.settled;
  const pose = { ...restingPose(), speed: RUN.speed, fwd: RUN.speed, mv: 1, fit: size };
  actor.root.position.set(x * W, 0, y * H);
  // An actor faces +x, and the camera stands at +z.
  actor.root.rotation.y = MathUtils.degToRad(turn - 90);
  actor.root.scale.setScalar(size);
  // A larger phase runs longer and so stops at another point of the stride: phase 0 gives 60
  // updates, or one second, and phase 0.5 gives 90. Runners with different phases don't move in
  // step.
  for (let step = 0; step < RUN.steps * (1 + phase); step++)
    actor.update({ ...pose, dt: RUN.seconds, t: step * RUN.seconds });
  return actor.root;
}

/**
 * A loaded scene is cloned because an object in three.js has one parent: adding the same one twice
 * would move it instead of showing it twice. An undefined result makes `dressForEvent` throw.
 */
async function pickupModel(kind: keyof typeof PICKUPS.size, index: number): Promise<Object3D | undefined> {
  if (kind === 'draught') return new Mesh(draught(index), CLAY);
  return (await loadModelScene(`/models/pickups/${kind}.glb`))?.clone();
}

function setPiece(event: EventId, { W }: DuelState, scenery: SceneryLook): Mesh {
  const bench = new Workbench(randomStream(SEED), false, scenery);
  const sheet = new Sheet();
  SET_PIECES[event](sheet, bench);
  const { geo } = packParts([...bench.parts, sheet.part()], 0);
  // A geometry's bounding box is null until computed, and the scale below is derived from it.
  geo.computeBoundingBox();
  const piece = new Mesh(geo, CLAY);
  piece.position.set(W / 2, SET_PIECE.base, -SET_PIECE.behind);
  // A piece 125 high is scaled by 500 / 125 = 4. One 80 high would need 6.25, is held to 5 and
  // ends 400 high.
  piece.scale.setScalar(Math.min(SET_PIECE.largest, SET_PIECE.height / (geo.boundingBox?.max.y ?? 1)));
  return piece;
}

/** Apart from one another and from what stands in the arena. */
function freeSpots({ W, H, arena }: DuelState, runners: readonly Runner[]): Point[] {
  const rng = randomStream(SEED);
  const { margin, tries, gap, clear, count } = PICKUPS;
  const spots: Point[] = [];
  // The number of attempts is bounded, so a crowded arena gets fewer pickups instead of an endless
  // loop.
  for (let attempt = 0; attempt < tries && spots.length < count; attempt++) {
    const spot = { x: margin + rng() * (W - 2 * margin), y: margin + rng() * (H - 2 * margin) };
    // Runners are placed in shares of the field, so they are turned into circles in world units
    // and tested like obstacles: a pickup keeps 70 + 40 = 110 from a runner's centre.
    const taken = runners.map(({ x, y }) => ({ x: x * W, y: y * H, r: RUN.room }));
    const isFree = [...arena.obstacles, ...arena.bushes, ...taken].every(
      (thing) => Math.hypot(thing.x - spot.x, thing.y - spot.y) >= thing.r + clear,
    );
    if (isFree && spots.every((other) => Math.hypot(other.x - spot.x, other.y - spot.y) >= gap))
      spots.push(spot);
  }
  return spots;
}
