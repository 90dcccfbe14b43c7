// Photographs one island as the sanctuary's 3D view shows it, without buildings, framed as the 2D map lays it out.
import { type Object3D, WebGLRenderer } from 'three';
import { randomStream } from '../../src/game/core/rng';
import { newSaveRecord } from '../../src/game/meta/new-save';
import { enterSanctuary } from '../../src/game/meta/sanctuary/entering';
import { ISLANDS, type IslandId, onIsland } from '../../src/game/meta/sanctuary/islands';
import { inPlot, inStartZone, PLOTS } from '../../src/game/meta/sanctuary/land';
import { gridOver, grown, type Point, type Rect } from '../../src/game/meta/sanctuary/shapes';
import { FIXTURE_TIME } from '../../src/game/meta/testing/fixtures';
import { stillRendererSetup } from '../../src/stage/kit3d/still-light';
import { sanctuaryScene } from '../../src/stage/viewers/host/sanctuary-scene';
import type { SanctuaryScene } from '../../src/stage/viewers/protocol/sanctuary';
import { aimCamera } from '../../src/stage/viewers/sanctuary/camera';
import { installGrade } from '../../src/stage/viewers/sanctuary/grade';
import { Daylight } from '../../src/stage/viewers/sanctuary/light';
import {
  buildGroundCover,
  dressIsland,
  dressingDensity,
  SceneryLayer,
  sceneryGround,
} from '../../src/stage/viewers/sanctuary/scenery';
import { asDrawn, buildFalls, buildIsland } from '../../src/stage/viewers/sanctuary/terrain';
import { ViewStage } from '../../src/stage/viewers/sanctuary/view-stage';

declare global {
  /** `scale` is the picture's pixels for each map pixel. */
  var photographIsland: (id: IslandId, scale: number) => Promise<string>;
}

const EXPOSURE = 0.86;
/** A moment at which the falls look well. */
const MOMENT = 3;
/**
 * Also the side of each square that buildable returns, since a spot grows by half of it each way
 * and so meets its neighbours without a gap.
 */
const CLEAR_STEP = 60;

installGrade();
const canvas = document.createElement('canvas');
/**
 * One canvas and renderer serve all calls, so each photograph overwrites the last. The alpha
 * channel, with the clear colour's alpha of 0 below, leaves everything around the island
 * transparent.
 */
const renderer = new WebGLRenderer({ canvas, antialias: true, alpha: true, preserveDrawingBuffer: true });
stillRendererSetup(renderer);
renderer.setClearColor(0, 0);

// Resolves to a PNG data URL, which keeps the transparency. The only waiting is for the parts, so
// from the sizing to the reading of the canvas no other call can step in between.
globalThis.photographIsland = async (id, scale) => {
  const stage = new ViewStage(renderer, () => {});
  stage.uniforms.uTime.value = MOMENT;
  const light = new Daylight(stage, EXPOSURE);
  for (const part of await partsOf(id, freshScene(), stage)) stage.add(part, 'terrain');

  const { x0, y0, x1, y1 } = ISLANDS[id].rect;
  const middle = { cx: (x0 + x1) / 2, cy: (y0 + y1) / 2 };
  // One map unit becomes `scale` pixels: a rect 900 wide at scale 0.5 gives 450 pixels. The camera
  // gets the same scale, so the rect fills the canvas.
  const [width, height] = [x1 - x0, y1 - y0].map((side) => Math.round(side * scale));
  renderer.setSize(width, height, false);
  aimCamera(stage.camera, { ...middle, s: scale }, width, height);
  // Shadows are renewed once the parts are on the stage and before the render, which would
  // otherwise lack them.
  light.renewShadows({ x: middle.cx, y: middle.cy });
  renderer.render(stage.scene, stage.camera);
  return canvas.toDataURL();
};

/** What a player can clear is drawn by the map. */
async function partsOf(id: IslandId, scene: SanctuaryScene, stage: ViewStage): Promise<Object3D[]> {
  const { uniforms, detail, tier } = stage;
  const island = scene.islands.find((each) => each.id === id);
  // An id that the scene doesn't hold gives an empty picture, not an error.
  if (!island) return [];
  const ground = sceneryGround(scene);
  // Copied as owned, whatever the new save says, so that the scene itself stays as it was.
  const own = { ...island, owned: true };
  const land = asDrawn(own);
  const { group, ring } = buildIsland(own, { roads: [], clears: [], ponds: [] }, uniforms, detail);
  const layer = new SceneryLayer({ ...uniforms, detail, sway: false });
  dressIsland(layer, land, { ...ground, keep: buildable(id) }, dressingDensity(land, tier));
  // The layer is filled first, then prepared, and committed only once that has finished.
  await layer.prepare();
  layer.commit();
  const cover = buildGroundCover([land], ground, { uTime: uniforms.uTime, sway: false, tier });
  // The falls start from the ring that buildIsland returned. The map holds this island alone,
  // though the falls of the whole scene are passed.
  const rings = new Map([[id, ring]]);
  return [group, layer.root, cover.root, buildFalls(scene.falls, rings, uniforms)];
}

/** Wild growth keeps to the rim, as nobody can clear it from a picture. */
function buildable(id: IslandId): Rect[] {
  // On earth only the start zone and the plots count, elsewhere the whole island.
  const isLand = (spot: Point) =>
    id === 'earth' ? inStartZone(spot) || PLOTS.some((plot) => inPlot(plot, spot)) : onIsland(id, spot);
  // A spot at (120, 60) becomes the square from (90, 30) to (150, 90).
  return gridOver(ISLANDS[id].rect, CLEAR_STEP)
    .filter(isLand)
    .map(({ x, y }) => grown({ x0: x, y0: y, x1: x, y1: y }, CLEAR_STEP / 2));
}

/** Of a new player, before anything is built. */
function freshScene(): SanctuaryScene {
  const save = newSaveRecord('Robin', 'phone');
  // The fixed time and the fixed random seed give the same scene on every run.
  const now = Date.parse(FIXTURE_TIME);
  enterSanctuary(save, now, randomStream(1));
  if (!save.sancMap) throw new Error('entering made no map');
  return sanctuaryScene({ ...save.sancMap, facilities: [], decor: [] }, { now, tier: 'high' });
}
