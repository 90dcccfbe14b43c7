// The aura painter. A caller draws the back pass, then the creature, then the front pass; every picture is a pure
// function of its arguments. Loading this file puts it on `MV.render`.

import { isHexColour } from '../../../game/core/colour';
import { sineHash } from '../../../game/core/noise';
import { TAU } from '../../../game/core/numbers';
import { isOwnKey, own } from '../../../game/core/own';
import { keysOf } from '../../../game/core/records';
import type { Pen } from '../../fx2d/canvas';
import { renderServices } from '../../render-services';
import { arcs, aurora, rim, spider } from './layers/around';
import { comet, helix, orbit, wisp } from './layers/circling';
import { drift, fall, rise, twinkle } from './layers/drifting';
import { emblem } from './layers/emblem';
import { flames, ground, lights } from './layers/feet';
import { drawParticle } from './particles';
import { AURA_RECIPES } from './recipes';
import { drawGlow, stroke, traceOval, WHITE } from './strokes';
import type { AuraFrame, AuraLayer, AuraOptions, AuraView, LayerKind, LayerKinds } from './types';

/**
 * The mapped type gives each painter the layer of its own kind, and a kind without a painter does
 * not compile.
 */
const PAINTERS: { [Kind in LayerKind]: (frame: AuraFrame, layer: LayerKinds[Kind]) => void } = {
  ground,
  lights,
  flames,
  orbit,
  wisp,
  comet,
  helix,
  rise,
  fall,
  drift,
  twinkle,
  rim,
  emblem,
  aurora,
  arcs,
  spider,
};
/** Heights from the anchor, in shares of the art square's side; `flat` is how a circle on the ground is seen. */
const VIEWS: Record<AuraView, { body: number; feet: number; head: number; flat: number }> = {
  portrait: { body: -0.08, feet: 0.36, head: -0.5, flat: 0.3 },
  match: { body: 0.02, feet: 0.14, head: -0.34, flat: 0.75 },
  floor: { body: 0, feet: 0, head: 0, flat: 1 },
};
/**
 * The `floor` view draws these kinds and the `match` view all others, so the two together make up
 * one `portrait`.
 */
const ON_THE_FLOOR: ReadonlySet<LayerKind> = new Set<LayerKind>(['ground', 'emblem']);
/**
 * The line grows with the side: 4.8 for a side of 200 at scale 1. Below a side of 75 the least
 * width applies.
 */
const LINE = { share: 0.024, least: 1.8 };
const REDUCED_PACE = 0.4;
const BURST_PARTICLES = 16;

export const auraFx = {
  draw,
  burst,
  // Takes any value, so a caller can ask about an id it has not checked.
  has: (id: unknown): boolean => isOwnKey(AURA_RECIPES, id),
  ids: (): string[] => keysOf(AURA_RECIPES),
};

declare module '../../render-services' {
  interface RenderServices {
    auraFx?: typeof auraFx;
  }
}
// Runs on import, so the painter is missing from `renderServices` until this module has been
// loaded.
renderServices.auraFx = auraFx;

/** (x, y) is the anchor of the art square, whose side is `size`. */
function draw(
  pen: Pen | null,
  id: string,
  x: number,
  y: number,
  size: number,
  time: number,
  options: AuraOptions = {},
): boolean {
  const recipe = own(AURA_RECIPES, id);
  // Written as `!(size > 0)` so that NaN is refused along with zero and negative sizes. The pen is
  // still untouched here, and false tells the caller that nothing was drawn.
  if (!recipe || !pen || !(size > 0)) return false;
  const frame = frameOf(pen, x, y, size, time, options);
  const { view = 'portrait' } = options;
  pen.save();
  // Layers are painted in the recipe's order, later ones on top. Outside `portrait`, a layer is
  // drawn when its being a floor kind agrees with the view being `floor`.
  for (const layer of recipe.layers)
    if (view === 'portrait' || ON_THE_FLOOR.has(layer.k) === (view === 'floor')) drawLayer(frame, layer);
  pen.restore();
  return true;
}

/** One picture of the celebration after a purchase; `progress` runs from 0 to 1. */
function burst(
  pen: Pen | null,
  id: string,
  x: number,
  y: number,
  size: number,
  progress: number,
  colour = WHITE,
): void {
  // A progress of 1 already draws nothing, so a finished burst leaves no last picture; NaN fails
  // these comparisons too.
  if (!pen || !(size > 0 && progress >= 0 && progress < 1)) return;
  // The burst's own clock runs from 0 to 2, and the empty options give it the heights of the
  // portrait view.
  const frame = frameOf(pen, x, y, size, 2 * progress, {});
  const { cx, cy } = frame;
  const left = 1 - progress;
  // Fast at first, then slowing: halfway through, `spread` is already 0.875.
  const spread = 1 - left ** 3;
  // The ring is stroked with the colour as given; the glow and the particles take white if it is
  // not a hex colour.
  const tint = isHexColour(colour) ? colour : WHITE;
  // An id without a recipe, or a recipe without a `burst`, gives stars.
  const shape = own(AURA_RECIPES, id)?.burst ?? 'star';
  pen.save();
  traceOval(frame, cx, cy, (0.2 + 0.45 * spread) * size, (0.22 + 0.5 * spread) * size);
  stroke(frame, colour, 2 * frame.lineWidth * left + 0.5, left);
  drawGlow(frame, tint, cx, cy, 0.55 * size * (1 - 0.5 * progress), 0.7 * left);
  for (let index = 0; index < BURST_PARTICLES; index++) {
    // Evenly spaced at 22.5 degrees, then shifted a little. The shift depends on the index and not
    // on `progress`, so a particle keeps its direction from one picture to the next.
    const angle = (TAU * index) / BURST_PARTICLES + 0.3 * sineHash(index, 41);
    const distance = size * (0.18 + 0.5 * spread * (0.7 + 0.5 * sineHash(index, 42)));
    // The cloud is slightly flattened and rises by up to a tenth of the side as it spreads.
    const [across, down] = [
      Math.cos(angle) * distance,
      Math.sin(angle) * distance * 0.9 - 0.1 * size * spread,
    ];
    // Indices divisible by 3 are white, which makes six of the sixteen.
    drawParticle(
      frame,
      shape,
      cx + across,
      cy + down,
      0.03 * size,
      index % 3 ? tint : WHITE,
      1.2 * left,
      index,
    );
  }
  pen.restore();
}

/**
 * The type parameter ties the layer to the painter looked up by its `k`.
 */
function drawLayer<Kind extends LayerKind>(frame: AuraFrame, layer: AuraLayer<Kind>): void {
  PAINTERS[layer.k](frame, layer);
}

function frameOf(
  pen: Pen,
  x: number,
  y: number,
  side: number,
  time: number,
  options: AuraOptions,
): AuraFrame {
  const { front = false, low = false, reducedMotion = false } = options;
  // A scale of 0 counts as not given and becomes 1, whereas an `alpha` of 0 below is kept.
  const scale = options.scale || 1;
  // For a side of 200 in `portrait`, the body's middle lies 16 above the anchor, the feet 72 below
  // it and the head 100 above.
  const { body, feet, head, flat } = VIEWS[options.view ?? 'portrait'];
  return {
    pen,
    side,
    front,
    low,
    reducedMotion,
    scale,
    cx: x,
    cy: y + body * side,
    feetY: y + feet * side,
    headY: y + head * side,
    flat,
    t: reducedMotion ? REDUCED_PACE * time : time,
    alpha: options.alpha ?? 1,
    lineWidth: Math.max(LINE.least, LINE.share * side * scale),
  };
}
