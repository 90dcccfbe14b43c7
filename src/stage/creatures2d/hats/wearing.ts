// Whether a hat shows on a form's painted art, and where.
import { funFlags } from '../../../game/core/flags';
import { isOwnKey, own } from '../../../game/core/own';
import { formKey, type GivenStage } from '../forms';
import { HAT_ANCHORS } from '../measured/hat-anchors';
import { HAT_SCALE, type HatAnchor, type HatId, type HatPlacement, place, SEAT } from './seats';

/** In skull widths: the picture's pixels across and upright, and how far its seat lies below the anchor. */
const EARMUFFS = { across: 1 / 205, upright: 1 / 300, drop: 0.26 };

export function isShownHat(id: unknown): id is HatId {
  return isOwnKey(SEAT, id) && funFlags.on('s2Hats');
}

export function placeOnForm(id: HatId, species: string, stage: GivenStage): HatPlacement | null {
  return placeOnHead(id, own(HAT_ANCHORS, formKey(species, stage)));
}

export function placeOnHead(id: HatId, anchor: HatAnchor | undefined): HatPlacement | null {
  const placement = place(id, anchor);
  return anchor && placement && id === 'earmuffs' ? aroundSkull(placement, anchor) : placement;
}

/** Our creatures look at the player, so earmuffs must reach round the whole skull, however large it is. */
function aroundSkull(placement: HatPlacement, [x, y, angle, size]: HatAnchor): HatPlacement {
  const skull = size / HAT_SCALE.headShare;
  return {
    ...placement,
    x: x - Math.sin(angle) * EARMUFFS.drop * skull,
    y: y + Math.cos(angle) * EARMUFFS.drop * skull,
    s: EARMUFFS.across * skull,
    sy: EARMUFFS.upright * skull,
  };
}
