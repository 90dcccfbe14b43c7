// A sprite's cast shadow and rim light. The light goes only to the player's side and the three foes nearest to it.
import { funFlags } from '../../../game/core/flags';
import { clamp } from '../../../game/core/numbers';
import { own } from '../../../game/core/own';
import { deviceScale, type Pen } from '../../fx2d/canvas';
import { frameClock } from '../../fx2d/frame-clock';
import { identityOf } from './facing';
import { feetBelowAnchor, strikePose } from './figure';
import { shadowSize, shadowStrength } from './ground-shadow';
import { drawLayer, keptSilhouette, makeSilhouette, rimOf, type Silhouette } from './silhouettes';
import type { ArtSpriteRecord, Figure } from './types';

/**
 * One creature as drawn in a frame, kept so that the next frame can rank the foes by distance.
 */
interface Sighting {
  identity: unknown;
  x: number;
  y: number;
  isPlayer: boolean;
  isFriend: boolean;
}

const COLD = '206,232,255';
const LEAFY = '226,255,200';
const RIM_BY_BIOME = {
  canyons: '255,226,180',
  oasis: '255,232,190',
  cliff: '255,230,186',
  mirror: COLD,
  frost: COLD,
  ice: COLD,
  bramble: LEAFY,
  root: LEAFY,
  rubble: '255,206,170',
  molten: '255,200,160',
};
const USUAL_RIM = '255,236,206';
/**
 * Silhouette pixels for one side of the art square, as a share of its device pixels. A size of 118
 * at a scale of 2 gives 0.6 * 236 = 141.6, which becomes 144 for a kept silhouette; the steps of 8
 * let similar sizes share one.
 */
const DENSITY = { share: 0.6, least: 24, most: 200, step: 8 };
/** A point one side above the feet lands so far right of and below them. */
const CAST = { right: 0.55, down: 0.36, opacity: 0.3 };
const CRESCENT_OPACITY = 0.42;
const OPAQUE_ABOVE = 0.98;
const LIT_FOES = 3;

/**
 * Shared by all creatures. After a change, `rimOf` makes each silhouette's rim again when it is
 * next asked for.
 */
let rimColour = USUAL_RIM;
/**
 * While `litFoes` is undefined there is no ranking yet, and every foe is lit.
 */
const budget = { frame: -1, sightings: [] as Sighting[], litFoes: undefined as Set<unknown> | undefined };

export function setCreatureRimBiome(biome?: string): void {
  rimColour = own(RIM_BY_BIOME, biome ?? '') ?? USUAL_RIM;
}

/** Draws what lies behind the figure, and gives the function that draws the crescent over it. */
export function lightFigure(
  pen: Pen,
  figure: Figure,
  record: ArtSpriteRecord,
  shadow: { x: number; y: number; hidden: boolean },
): (() => void) | undefined {
  const scale = deviceScale(pen);
  const density = clamp(DENSITY.share * figure.size * scale, DENSITY.least, DENSITY.most);
  // With this flag, silhouettes are kept between calls and the number of lit foes is limited.
  // Without it each call makes its own silhouette and no foe is left out.
  const keeps = funFlags.on('rimPass');
  // Asked before any early return, because the question also records the sighting. A creature that
  // gets no light now must still be counted in the next ranking.
  const detailed = !keeps || hasFullDetail(pen, record, shadow, scale);
  const silhouette = keeps
    ? keptSilhouette(figure.image, Math.round(density / DENSITY.step) * DENSITY.step, figure.mirror)
    : makeSilhouette(figure.image, density, figure.mirror);
  if (!silhouette) return undefined;
  castShadow(pen, figure, silhouette, shadow.hidden);

  const drawnPlainly = pen.globalAlpha > OPAQUE_ABOVE && pen.globalCompositeOperation === 'source-over';
  // A faded, blended, hidden or fallen creature keeps its cast shadow but gets no rim.
  if (!detailed || !drawnPlainly || record.hidden || typeof record.deadT === 'number') return undefined;
  // The last argument turns device pixels into silhouette pixels: 144 / (2 * 118) is about 0.61.
  const rim = rimOf(silhouette, rimColour, silhouette.density / (scale * figure.size));
  if (!rim) return undefined;
  drawOnFigure(pen, figure, silhouette, rim.halo, 1);
  return () => drawOnFigure(pen, figure, silhouette, rim.crescent, CRESCENT_OPACITY);
}

function castShadow(pen: Pen, figure: Figure, silhouette: Silhouette, hidden: boolean): void {
  const feet = feetBelowAnchor(figure.image) * figure.size;
  const size = shadowSize(figure.lift);
  pen.save();
  pen.globalAlpha *= CAST.opacity * shadowStrength(figure.lift, hidden);
  // The origin is put at the feet with the bob taken out, so the shadow stays fixed to the ground.
  // Both axes shrink with the lift.
  pen.transform(size, 0, -CAST.right * size, -CAST.down * size, figure.x, figure.y - figure.bob + feet);
  // Moves the origin from the feet back up to the anchor, around which the figure is posed. The
  // feet then land exactly on the ground point, whatever the slant.
  pen.translate(0, -feet);
  strikePose(pen, figure, 1);
  drawLayer(pen, silhouette, silhouette.shadow, figure.size);
  pen.restore();
}

/**
 * Takes the same place and pose as the figure, so that the halo and the crescent line up with its
 * outline. The mirroring is already in the silhouette's pixels; mirroring the pen too would undo
 * it.
 */
function drawOnFigure(
  pen: Pen,
  figure: Figure,
  silhouette: Silhouette,
  layer: HTMLCanvasElement,
  opacity: number,
): void {
  pen.save();
  pen.globalAlpha *= opacity;
  pen.translate(figure.x, figure.y);
  strikePose(pen, figure, 1);
  drawLayer(pen, silhouette, layer, figure.size);
  pen.restore();
}

/** Decided from the frame before, since the creatures of this one arrive one by one. */
function hasFullDetail(
  pen: Pen,
  record: ArtSpriteRecord,
  { x, y }: { x: number; y: number },
  scale: number,
): boolean {
  // The first creature of a new frame closes the one before: its sightings are ranked, then the
  // list starts afresh.
  if (budget.frame !== frameClock.id()) {
    // The canvas middle in drawing units, used when no player was seen: 800 pixels at a scale of 2
    // give 200.
    const middle = { x: pen.canvas.width / (2 * scale), y: pen.canvas.height / (2 * scale) };
    budget.litFoes = budget.sightings.length ? nearestFoes(budget.sightings, middle) : undefined;
    budget.sightings = [];
    budget.frame = frameClock.id();
  }
  const identity = identityOf(record);
  const isFriend = Boolean(record.isPlayer || record.isTeammate);
  budget.sightings.push({ identity, x, y, isFriend, isPlayer: Boolean(record.isPlayer) });
  // Friends are lit whatever the ranking. A foe that was not drawn in the previous frame is not in
  // the set, so it waits a frame for its light.
  return isFriend || (budget.litFoes?.has(identity) ?? true);
}

function nearestFoes(sightings: readonly Sighting[], middle: { x: number; y: number }): Set<unknown> {
  const from = sightings.find(({ isPlayer }) => isPlayer) ?? middle;
  const distance = ({ x, y }: Sighting) => Math.hypot(x - from.x, y - from.y);
  // `filter` makes a new array, so sorting does not disturb the sightings.
  const foes = sightings
    .filter(({ isFriend }) => !isFriend)
    .sort((one, other) => distance(one) - distance(other));
  return new Set(foes.slice(0, LIT_FOES).map(({ identity }) => identity));
}
