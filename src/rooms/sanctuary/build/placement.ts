// Placing a building or a decoration: from its choice in the menu to the spot where it stays.
import { mvNow } from '../../../base/platform/clock';
import { commit, S } from '../../../base/save';
import { go } from '../../../base/ui/navigation';
import { toast } from '../../../base/ui/overlays';
import { isOwnKey } from '../../../game/core/own';
import { t } from '../../../game/core/texts';
import { DECOR_WIDTHS, type FacilityType } from '../../../game/meta/sanctuary/catalogue';
import { build, move, placeDecoration } from '../../../game/meta/sanctuary/construction';
import { facilityName } from '../../../game/meta/sanctuary/footprints';
import { landingSpot } from '../../../game/meta/sanctuary/islands';
import { PLOTS, START_ZONE } from '../../../game/meta/sanctuary/land';
import { firstSpotFor } from '../../../game/meta/sanctuary/placement';
import type { Point } from '../../../game/meta/sanctuary/shapes';
import { showChange } from '../actions';
import { warnOfNoRoom } from '../enter';
import { centerOfView, centerOn, focusIsland } from '../map/camera';
import { objectionTo, placeAt } from '../map/placing';
import { type MapState, mapState, type Placing, wakeMap } from '../map/state';
import { advanceTutorial } from '../map/tutorial-step';

type What = Placing['what'];

/** Round the middle of the home island, for a thing that the search found no room for. */
const FALLBACKS: readonly Point[] = [
  START_ZONE,
  { x: 780, y: 980 },
  { x: 1380, y: 700 },
  { x: 1380, y: 980 },
  { x: 780, y: 700 },
];

let waiting: Placing | undefined;

/** From anywhere: without the map, the placement begins as soon as it is open. */
export function beginPlacing(what: What, label: string, spot: Point | null = null): void {
  const placing: Placing = { what, label, spot, isValid: spot !== null, isDragged: false };
  const map = mapState();
  if (map) start(map, placing);
  else {
    // Stored before go, so that the placement is already there when the opening map asks for it.
    waiting = placing;
    go('sanctuarymap');
  }
}

/** For the map, when it has opened. */
export function takeWaitingPlacement(map: MapState): void {
  if (waiting) start(map, waiting);
  waiting = undefined;
}

function start(map: MapState, placing: Placing): void {
  map.selected = null;
  // Must be set before chooseFirstSpot, which reads map.placing to see whether the middle of the
  // view will do, and through fallbackSpot to test other spots.
  map.placing = placing;
  if (placing.spot) centerOn(map, placing.spot);
  else chooseFirstSpot(map, placing.what);
  if (placing.what.kind === 'new') advanceTutorial(map, 2);
  wakeMap();
}

/**
 * Tries up to three places in turn. The middle of the view comes first, so that the thing has a
 * position even if the rest fails. For a new building a spot from firstSpotFor then replaces it,
 * even where the middle was valid, and the camera follows. Otherwise fallbackSpot is asked only if
 * the middle is not valid.
 */
function chooseFirstSpot(map: MapState, what: What): void {
  placeAt(map, centerOfView(map));
  const best = what.kind === 'new' && S.sancMap && firstSpotFor(S.sancMap, what.type, focusIsland(map));
  if (best) {
    placeAt(map, best);
    centerOn(map, best);
  } else if (!map.placing?.isValid) {
    const spot = fallbackSpot(map);
    if (spot) placeAt(map, spot);
  }
}

/**
 * On earth the fixed points are tried in their order and then the plots listed in the save; any
 * other island offers just its landing spot. The first one without an objection wins. Undefined
 * means that none passed, and the thing stays where it was.
 */
function fallbackSpot(map: MapState): Point | undefined {
  const { placing } = map;
  const island = focusIsland(map);
  const plots = PLOTS.filter(({ id }) => S.sancMap?.plots.includes(id));
  const spots = island === 'earth' ? [...FALLBACKS, ...plots] : [landingSpot(island)];
  return placing ? spots.find((spot) => objectionTo(placing, spot) === null) : undefined;
}

export function cancelPlacing(): void {
  const map = mapState();
  if (map) map.placing = null;
  wakeMap();
}

export function commitPlacing(): void {
  const map = mapState();
  const { placing } = map ?? {};
  // The button in the bar can be pressed in any state, so a placement without a spot or with an
  // invalid one stops here and stays open.
  if (!map || !placing?.spot || !placing.isValid) return;
  const { what, spot, label } = placing;
  // Cleared before the save is asked, so a refusal below ends the placement too and the thing must
  // be chosen again.
  map.placing = null;
  if (what.kind === 'new') buildHere(map, what.type, spot);
  else if (what.kind === 'moved') moveHere(what.facilityId, label, spot);
  else decorateHere(what.name, spot);
  showChange();
}

function buildHere(map: MapState, type: FacilityType, spot: Point): void {
  const outcome = commit((save) => build(save, type, spot, mvNow()));
  if (outcome.ok) {
    toast(t('sanctuary.toast.building', { name: facilityName(type) }));
    advanceTutorial(map, 3);
  } else if (outcome.reason === 'funds') {
    toast(t('sanctuary.toast.no-resources'));
  } else {
    // What has changed since the last frame now stands in the way.
    toast(t('sanctuary.why.off'));
  }
}

function moveHere(facilityId: number, label: string, spot: Point): void {
  const outcome = commit((save) => move(save, facilityId, spot, mvNow()));
  // A refused move ends without a message. noRoom, by contrast, comes with a move that was made,
  // so its warning follows the success toast.
  if (!outcome.ok) return;
  toast(t('sanctuary.toast.moved-label', { name: label }));
  if (outcome.noRoom) warnOfNoRoom();
}

function decorateHere(kind: string, spot: Point): void {
  if (!isOwnKey(DECOR_WIDTHS, kind)) return;
  const outcome = commit((save) => placeDecoration(save, kind, spot));
  if (outcome.ok) toast(t('sanctuary.toast.decor-placed'));
}

/** Why the thing may not stay where it is. */
export function refusalText(placing: Placing): string {
  const objection = placing.spot && objectionTo(placing, placing.spot);
  // Decorations get this one text whatever the objection, and so does a thing without a spot or
  // whose objection has gone.
  if (placing.what.kind === 'decoration' || !objection) return t('sanctuary.place.on-land');
  // The reason becomes part of the key, so a new reason needs its own text under sanctuary.why.
  if (objection.reason !== 'close') return t(`sanctuary.why.${objection.reason}`);
  const { type } = objection.neighbour;
  return t('sanctuary.why.close', {
    name: type === 'hq' ? t('sanctuary.why.a-building') : facilityName(type),
  });
}
