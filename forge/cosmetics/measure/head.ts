// Finds where a hat sits on a form's painted art, from the skull of the model that the art was rendered from.
import { clamp } from '../../../src/game/core/numbers';
import type { HatAnchor } from '../../../src/stage/creatures2d/hats/seats';
import type { Form } from '../../creatures/forms';
import { headAnchors } from '../../creatures/pictures/head-anchors';

/** A hat spans about one and a half anchor sizes, and looks best a little narrower than the skull. */
const SIZE = { ofSkull: 0.58, least: 0.068, most: 0.3323 };
/** The brim rests where the skull has become as wide as the hat: so far below its top, in skull widths. */
const SINK = 0.1;
const MOST_TILT = 0.45;

export async function anchorOf(form: Form): Promise<HatAnchor> {
  const { x, y, angle, size: skull, facing } = (await headAnchors(form)).figure;
  const sink = SINK * skull;
  return [
    x - Math.sin(angle) * sink,
    y + Math.cos(angle) * sink,
    clamp(angle, -MOST_TILT, MOST_TILT),
    clamp(skull * SIZE.ofSkull, SIZE.least, SIZE.most),
    facing,
  ];
}
