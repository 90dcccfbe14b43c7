// The panel and the stick lie over a field that puts finds and creatures anywhere. While one is beneath, they let it
// through.
import { reducedMotion } from '../../../../base/ui/feel/motion';
import { clamp } from '../../../../game/core/numbers';
import type { Spot } from '../../../../game/meta/world/field';
import { PICKUP_SIZE, WILD_SIZE } from '../../../../stage/viewers/protocol/explore-art';
import { type Exploration, project } from '../state';
import type { Panel } from './panel';

type Covered = Pick<Exploration, 'covers' | 'chests' | 'roamers' | 'cam' | 'view' | 'tilt' | 'stick' | 't'>;

interface Box {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** The opacity of a cover that lets things through, and how long it takes to get there. */
const FADED = { opacity: 0.3, seconds: 0.25 };
/** How far a pickup reaches from its middle, less the edge that is not missed: in sizes. */
const PICKUP = 0.4;
/** The same of a creature with the tag over its head, in radii. */
const CREATURE = { aside: 1.4, above: 4.3, below: 0.8 };
/** Below the stick, in the units of the controls. */
const STICK_LABEL = 22;

export function fadeCovers(
  walk: Covered,
  { halfWidth, top, bottom }: Pick<Panel, 'halfWidth' | 'top' | 'bottom'>,
): void {
  const { covers, view, stick, t: now } = walk;
  const { move, baseR, s: scale } = view.controls;
  const step = reducedMotion() ? 1 : (now - covers.at) / FADED.seconds;
  const faded = (opacity: number, cover: Box) =>
    clamp(hidesSomething(walk, cover) ? FADED.opacity : 1, opacity - step, opacity + step);
  const middle = view.width / 2;
  covers.at = now;
  covers.panel = faded(covers.panel, { left: middle - halfWidth, right: middle + halfWidth, top, bottom });
  // The thumb finds it whole at once.
  covers.stick = stick
    ? 1
    : faded(covers.stick, {
        left: move.x - baseR,
        right: move.x + baseR,
        top: move.y - baseR,
        bottom: move.y + baseR + STICK_LABEL * scale,
      });
}

function hidesSomething(walk: Covered, cover: Box): boolean {
  for (const chest of walk.chests) {
    const half = PICKUP * PICKUP_SIZE[chest.kind];
    if (!chest.taken && isUnder(cover, project(walk, chest), half, half, half)) return true;
  }
  for (const roamer of walk.roamers) {
    const r = WILD_SIZE * roamer.r;
    const { aside, above, below } = CREATURE;
    if (isUnder(cover, project(walk, roamer), aside * r, above * r, below * r)) return true;
  }
  return false;
}

function isUnder(cover: Box, { x, y }: Spot, aside: number, above: number, below: number): boolean {
  const isBeside = x + aside < cover.left || x - aside > cover.right;
  return !isBeside && y + below > cover.top && y - above < cover.bottom;
}
