// Builds one arena after another, without fighters, on the real stage, and draws each on request.
import { Fog, MathUtils, Vector3 } from 'three';
import { connectPage } from '../../../src/base/platform/page-services';
import { MAPS } from '../../../src/game/arenas';
import { setFields } from '../../../src/game/core/records';
import { hashText } from '../../../src/game/core/rng';
import type { EventId } from '../../../src/game/meta/world/events';
import { createDuel, type DuelOptions, type DuelState, type Point } from '../../../src/game/sim';
import { Stage } from '../../../src/stage/kit3d/stage';
import { prepareDressing } from '../../../src/stage/match3d/dressing';
import {
  arenaGrade,
  arenaLook,
  REGION_PREFIX,
  sceneryLook,
  setWinterForced,
} from '../../../src/stage/match3d/looks';
import { type ArenaBuilder, buildArena, modePropsKind } from '../../../src/stage/match3d/scene';
import { arenaChoices } from '../../../tools/arena-view/arenas';
import { EVENT_STAGES } from '../events/stages';
import { dressForCard } from './card-set';
import { dressForEvent } from './event-set';
import type { Viewpoint } from './order';

const PLAYERS = [0, 1].map((team) => ({ sp: 'blazelion' as const, lvl: 1, team }));
const CLEAR_MIDDLE = 200;
const RUNNING_ROOM = { aside: 170, behind: 120, before: 260 };
const FIELD_OF_VIEW = 30;
/** The haze begins and is complete at so many times the distance to the point looked at. */
const HAZE = { near: 1.1, far: 4 };
/** The arena lives for a moment before its picture is taken, so that whatever fades in has done so. */
const SETTLING = { steps: 30, seconds: 0.1 };

connectPage();
const canvas = document.body.appendChild(document.createElement('canvas'));
const stage = new Stage(canvas, 'high');
let built: { arena: ArenaBuilder; state: DuelState } | undefined;

globalThis.studio = { build, shoot };

async function build(name: string, winter: boolean, event?: EventId, isCard = false): Promise<string> {
  const choice = arenaChoices().get(name);
  if (!choice) throw new Error(`no such arena: ${name}`);
  const { biome, mode, options } = choice;
  built?.arena.dispose();
  setWinterForced(winter);
  await prepareDressing(biome, stage.quality);

  const state = emptyField(name, options);
  if (event) clearTheWay(event, state);
  const look = arenaLook(biome);
  const scenery = sceneryLook(look.id);
  // An event's own piece stands where the region has its landmark, before something low.
  if (event) setFields(scenery, { landmark: 'tussock', ...EVENT_STAGES[event].scenery });
  stage.setBiome(look, arenaGrade(look.id));
  built = {
    state,
    arena: buildArena(stage.scene, state, look, biome, stage.quality, modePropsKind(state, mode)),
  };
  if (event) built.arena.group.add(await dressForEvent(event, state, scenery));
  if (isCard) built.arena.group.add(dressForCard(state, scenery));
  // Some are seen up to the horizon, where the haze goes on.
  stage.scene.background = stage.scene.fog?.color ?? null;
  return MAPS.find(({ id }) => id === biome)?.name ?? look.label;
}

/** Without the marks where fighters start. A region's covers lie anew in every match, and a few are enough here. */
function emptyField(name: string, options: DuelOptions): DuelState {
  const isRegion = name.startsWith(REGION_PREFIX);
  const state = createDuel({ seed: isRegion ? hashText(name) : 1, players: PLAYERS, ...options });
  for (const fighter of state.fighters) fighter.dormant = true;
  if (!isRegion) return state;
  const { arena, W } = state;
  const isAside = ({ x }: Point) => Math.abs(x - W / 2) > CLEAR_MIDDLE;
  arena.obstacles = arena.obstacles.filter((obstacle) => obstacle.kind !== 'crate' && isAside(obstacle));
  arena.bushes = arena.bushes.filter((bush, index) => index % 2 === 0 && isAside(bush));
  return state;
}

/** Nothing stands in the middle of a creature in full run, or between it and the camera. */
function clearTheWay(event: EventId, { arena, W, H }: DuelState): void {
  const isClear = (thing: Point) =>
    EVENT_STAGES[event].runners.every(({ x, y }) => {
      const [aside, before] = [Math.abs(thing.x - x * W), thing.y - y * H];
      return aside > RUNNING_ROOM.aside || before < -RUNNING_ROOM.behind || before > RUNNING_ROOM.before;
    });
  arena.obstacles = arena.obstacles.filter(isClear);
  arena.bushes = arena.bushes.filter(isClear);
}

async function shoot(view: Viewpoint): Promise<string> {
  if (!built) throw new Error('no arena has been built');
  const { arena, state } = built;
  aimCamera(view, state);
  for (let step = 1; step <= SETTLING.steps; step++) {
    arena.occlusion(stage.camera, [], SETTLING.seconds);
    arena.update(step * SETTLING.seconds, [], state.ring, stage.sun);
  }
  await stage.compileScene();
  stage.invalidateShadows();
  stage.render(SETTLING.steps * SETTLING.seconds);
  return canvas.toDataURL();
}

function aimCamera({ x, y, distance, pitch, yaw, haze = HAZE.far }: Viewpoint, { W, H }: DuelState): void {
  const { camera, scene } = stage;
  const target = new Vector3(x * W, 0, y * H);
  camera.position
    .setFromSphericalCoords(distance, MathUtils.degToRad(90 - pitch), MathUtils.degToRad(yaw))
    .add(target);
  camera.lookAt(target);
  Object.assign(camera, { fov: FIELD_OF_VIEW, near: 0.1 * distance, far: HAZE.far * distance });
  camera.updateProjectionMatrix();
  camera.updateMatrixWorld();
  if (scene.fog instanceof Fog)
    Object.assign(scene.fog, { near: HAZE.near * distance, far: haze * distance });
  stage.follow(target);
}
