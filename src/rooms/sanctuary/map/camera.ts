// Where the map is looked at: the zoom's limits, panning, flights, and the overview that zooming out leads to.
import { clamp, clamp01, lerp } from '../../../game/core/numbers';
import {
  ISLAND_IDS,
  type IslandId,
  islandAt,
  islandBounds,
  islandCenter,
  worldBounds,
} from '../../../game/meta/sanctuary/islands';
import { cheapest, distance, type Point, union } from '../../../game/meta/sanctuary/shapes';
import { type MapState, toMap } from './state';

export type Camera = Pick<
  MapState,
  | 'width'
  | 'height'
  | 'scale'
  | 'stretch'
  | 'offsetX'
  | 'offsetY'
  | 'limits'
  | 'pan'
  | 'flight'
  | 'isDrawnIn3d'
>;

/** The part of the home island that fills the screen at the usual zoom. */
const HOME_VIEW = { width: 1824, height: 1344 };
const UNITS_ACROSS = 720;
const CLOSEST = { perShortSide: 2.4, perHome: 1.6 };
const BAND = { height: 50, uprightHeight: 88, designWidth: 360, largest: 1.5 };
/** In shares of the usual zoom: where the overview begins to show, and where it is complete. */
const OVERVIEW = { from: 0.62, complete: 0.36 };
/**
 * Seen from any flatter the islands would be plates, and any taller they would look like towers. The 3D view draws them
 * apart instead, so that their cliffs show.
 */
const STRETCH = { least: 0.68, most: { flat: 1.8, solid: 1.1 } };
/** What stands out over the coasts of the outermost islands: their landmarks, and their cliffs and falls. */
const OVERHANG = { above: 540, below: 380 };
/** Around the islands, for the signs that hang there. */
const SIGN_ROOM = {
  sideways: { aside: 118, above: 0, below: 0 },
  upright: { aside: 14, above: 0, below: 44 },
};
const FLIGHT_SECONDS = 0.6;
const ALL_COASTS = union(ISLAND_IDS.map(islandBounds));

/** Sizes on the screen grow with it, from 1 on a phone to 1.5. */
export function screenUnit({ width, height }: Pick<Camera, 'width' | 'height'>): number {
  return clamp(Math.min(width, height) / BAND.designWidth, 1, BAND.largest);
}

interface Room {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** Where the islands may lie in the overview: below the controls, and with their signs around them. */
function overviewRoom({ width, height }: Pick<Camera, 'width' | 'height'>): Room {
  const unit = screenUnit({ width, height });
  const isUpright = height >= width;
  const { aside, above, below } = SIGN_ROOM[isUpright ? 'upright' : 'sideways'];
  return {
    left: aside * unit,
    right: width - aside * unit,
    top: ((isUpright ? BAND.uprightHeight : BAND.height) + above) * unit,
    bottom: height - below * unit,
  };
}

export function zoomLimits(width: number, height: number): MapState['limits'] {
  const perShortSide = Math.min(width, height) / UNITS_ACROSS;
  const home = Math.max(perShortSide, width / HOME_VIEW.width, height / HOME_VIEW.height);
  const { left, right, top, bottom } = overviewRoom({ width, height });
  const { x0, y0, x1, y1 } = ALL_COASTS;
  const flattest = (y1 - y0) * STRETCH.least + OVERHANG.above + OVERHANG.below;
  return {
    smallest: Math.min((right - left) / (x1 - x0), (bottom - top) / flattest),
    largest: Math.max(perShortSide * CLOSEST.perShortSide, home * CLOSEST.perHome),
    home,
  };
}

/** The islands are as wide as there is room for; then they are seen from as high up as makes them fill the height. */
function overviewStretch(camera: Pick<Camera, 'width' | 'height' | 'limits' | 'isDrawnIn3d'>): number {
  const { top, bottom } = overviewRoom(camera);
  const coasts = (bottom - top) / camera.limits.smallest - OVERHANG.above - OVERHANG.below;
  const most = STRETCH.most[camera.isDrawnIn3d ? 'solid' : 'flat'];
  return clamp(coasts / (ALL_COASTS.y1 - ALL_COASTS.y0), STRETCH.least, most);
}

/** The middle of the screen never leaves the world. Call it after every change of the zoom. */
export function updatePanBounds(camera: Camera): void {
  const { width, height, scale } = camera;
  const { x0, y0, x1, y1 } = worldBounds();
  camera.stretch = 1 + (overviewStretch(camera) - 1) * overviewBlend(camera);
  const scaleDown = scale * camera.stretch;
  camera.pan = {
    minX: width / 2 - x1 * scale,
    maxX: width / 2 - x0 * scale,
    minY: height / 2 - y1 * scaleDown,
    maxY: height / 2 - y0 * scaleDown,
  };
  panTo(camera, camera.offsetX, camera.offsetY);
}

export function panTo(camera: Camera, offsetX: number, offsetY: number): void {
  const { minX, maxX, minY, maxY } = camera.pan;
  camera.offsetX = clamp(offsetX, minX, maxX);
  camera.offsetY = clamp(offsetY, minY, maxY);
}

/** Zooms so that `anchor`, a map point, shows at `at`, a screen point. */
export function zoomTo(camera: Camera, scale: number, anchor: Point, at: Point): void {
  camera.scale = clamp(scale, camera.limits.smallest, camera.limits.largest);
  updatePanBounds(camera);
  panTo(camera, at.x - anchor.x * camera.scale, at.y - anchor.y * camera.scale * camera.stretch);
}

export function centerOfView(camera: Camera): Point {
  return toMap(camera, { x: camera.width / 2, y: camera.height / 2 });
}

export function centerOn(camera: Camera, { x, y }: Point): void {
  const { width, height, scale, stretch } = camera;
  panTo(camera, width / 2 - x * scale, height / 2 - y * scale * stretch);
}

/** From 0 up close to 1 where the whole world shows. */
export function overviewBlend({ scale, limits }: Pick<Camera, 'scale' | 'limits'>): number {
  const [from, complete] = [OVERVIEW.from * limits.home, OVERVIEW.complete * limits.home];
  return clamp01((from - scale) / (from - complete));
}

export function isOverview(camera: Pick<Camera, 'scale' | 'limits'>): boolean {
  return overviewBlend(camera) > 0.5;
}

/** The island that the player is looking at. */
export function focusIsland(camera: Camera): IslandId {
  const middle = centerOfView(camera);
  return islandAt(middle) ?? nearestIsland(middle);
}

function nearestIsland(point: Point): IslandId {
  return cheapest(ISLAND_IDS, (id) => distance(islandCenter(id), point)) ?? 'earth';
}

/** Replaces a flight that is under way. */
export function flyTo(camera: Camera, center: Point, scale: number, arrived?: () => void): void {
  camera.flight = {
    from: { center: centerOfView(camera), scale: camera.scale },
    to: { center, scale: clamp(scale, camera.limits.smallest, camera.limits.largest) },
    elapsed: 0,
    seconds: FLIGHT_SECONDS,
    arrived,
  };
}

export function stepFlight(camera: Camera, seconds: number): void {
  const { flight } = camera;
  if (!flight) return;
  flight.elapsed += seconds;
  const { from, to } = flight;
  const share = Math.min(1, flight.elapsed / flight.seconds);
  const eased = share < 0.5 ? 4 * share ** 3 : 1 - (2 - 2 * share) ** 3 / 2;
  camera.scale = share === 1 ? to.scale : from.scale * (to.scale / from.scale) ** eased;
  updatePanBounds(camera);
  centerOn(camera, {
    x: lerp(from.center.x, to.center.x, eased),
    y: lerp(from.center.y, to.center.y, eased),
  });
  if (share < 1) return;
  camera.flight = null;
  flight.arrived?.();
}

/** Home is seen from its HQ, the others from their middle. */
export function flyToIsland(camera: Camera, id: IslandId, hq?: Point): void {
  flyTo(camera, (id === 'earth' && hq) || islandCenter(id), camera.limits.home);
}

/** To the whole world. */
export function flyOut(camera: Camera): void {
  flyTo(camera, middleOfWorld(camera), camera.limits.smallest);
}

/** At once, as on a screen that has turned. */
export function showWholeWorld(camera: Camera): void {
  camera.scale = camera.limits.smallest;
  updatePanBounds(camera);
  centerOn(camera, middleOfWorld(camera));
}

/** The map point in the middle of the screen while the islands lie in the middle of their room. */
function middleOfWorld(camera: Camera): Point {
  const { x0, y0, x1, y1 } = ALL_COASTS;
  const { top, bottom } = overviewRoom(camera);
  const lower = (top + bottom - camera.height) / 2 / camera.limits.smallest;
  const landmarks = (OVERHANG.above - OVERHANG.below) / 2;
  return { x: (x0 + x1) / 2, y: (y0 + y1) / 2 - (lower + landmarks) / overviewStretch(camera) };
}

export function toggleOverview(camera: Camera, hq?: Point): void {
  if (isOverview(camera)) flyToIsland(camera, focusIsland(camera), hq);
  else flyOut(camera);
}
